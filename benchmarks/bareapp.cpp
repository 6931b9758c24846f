#include <QApplication>
#include <QSystemTrayIcon>

// What a program with widgets costs before it does anything; with an argument it also shows an icon in the tray.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    if (argc < 2)
        return 0;
    QPixmap pixmap(16, 16);
    pixmap.fill(Qt::blue);
    QSystemTrayIcon icon{QIcon(pixmap)};
    icon.show();
    return QApplication::exec();
}
