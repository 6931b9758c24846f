#include "slowsource.h"

#include <QApplication>
#include <QDrag>
#include <QLabel>
#include <QMimeData>

#include <cstdio>

namespace {

class SlowText : public QMimeData
{
public:
    SlowText() { setText("slow"); }

protected:
    QVariant retrieveData(const QString &format, QMetaType type) const override
    {
        std::puts("asked");
        std::fflush(stdout);
        std::getchar();
        return QMimeData::retrieveData(format, type);
    }
};

class Source : public QLabel
{
protected:
    void mousePressEvent(QMouseEvent *) override
    {
        auto *drag = new QDrag(this);
        drag->setMimeData(new SlowText);
        drag->exec(Qt::CopyAction);
    }
};

} // namespace

int runSlowSource(int argc, char **argv)
{
    const QApplication app(argc, argv);
    Source source;
    source.setWindowFlags(Qt::X11BypassWindowManagerHint);
    source.setGeometry(0, 0, 60, 60);
    source.show();
    std::puts("shown");
    std::fflush(stdout);
    return QApplication::exec();
}
