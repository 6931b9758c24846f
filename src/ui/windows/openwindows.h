#pragma once

#include <QList>
#include <QObject>
#include <QRect>

class FrameWatch;
class QWidget;

// Where the program's own windows are that a window manager looks after: preferences, help, dialogs. It keeps them
// below the capture window and the pinned windows, which leave open what these cover. One for the program.
class OpenWindows : public QObject
{
    Q_OBJECT

public:
    struct Area
    {
        QRect rect; // global, with the frame
        bool isModal;
        bool isActive;
        bool operator==(const Area &) const = default;
    };

    static OpenWindows *instance();
    const QList<Area> &areas() const { return m_areas; }
    void leaveOut(const QList<const QWidget *> &windows); // the screen shows what they cover, until the next call

signals:
    void changed();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    explicit OpenWindows(QObject *parent);
    void update();

    FrameWatch *m_frames;
    QList<const QWidget *> m_leftOut; // only compared
    QList<Area> m_areas;
};
