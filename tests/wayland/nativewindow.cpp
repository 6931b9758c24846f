// A program that speaks Wayland itself, as most do. Its window covers the screen with a picture in which every place
// has a colour of its own, and it writes a line when it has painted that, when it gets or loses the focus, for each key
// and for each click.

#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QRasterWindow>
#include <cstdio>

class Window : public QRasterWindow
{
protected:
    void paintEvent(QPaintEvent *) override
    {
        QImage image(size(), QImage::Format_RGB32);
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x)
                image.setPixel(x, y, qRgb(x % 256, y % 256, 16 * (x / 256) + y / 256));
        }
        QPainter(this).drawImage(0, 0, image);
        tell("painted");
    }
    void focusInEvent(QFocusEvent *) override { tell("focus"); }
    void focusOutEvent(QFocusEvent *) override { tell("left"); }
    void mousePressEvent(QMouseEvent *) override { tell("press"); }
    void keyPressEvent(QKeyEvent *event) override { tell("key " + QByteArray::number(event->key())); }

private:
    static void tell(const QByteArray &line)
    {
        std::puts(line.constData());
        std::fflush(stdout);
    }
};

int main(int argc, char **argv)
{
    qputenv("QT_QPA_PLATFORM", "wayland");
    QGuiApplication application(argc, argv);
    Window window;
    window.setFlag(Qt::FramelessWindowHint);
    window.showMaximized();
    return QGuiApplication::exec();
}
