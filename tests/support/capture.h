#pragma once

#include "snipper/snipper.h"

#include <QPixmap>
#include <QWidget>

// Covers all screens with a picture in which every place has a colour of its own.
class KnownDesktop : public QWidget
{
public:
    KnownDesktop();

    void setPicture(const QImage &picture);
    bool waitUntilShown() const; // it can be read from the screen
    QImage picture(const QRect &rect) const { return m_picture.copy(rect); }
    static QImage pictureOf(const QSize &size, int blue);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QImage m_picture;
};

// Counts the pixels that a widget paints.
class PaintCounter : public QObject
{
public:
    explicit PaintCounter(QWidget *widget) { widget->installEventFilter(this); }

    qint64 pixels = 0;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
};

// A capture window with its settings, and a hand on the mouse.
class DrivenSnipper : public Snipper
{
public:
    DrivenSnipper();

    bool waitFor(State state);
    bool waitUntilSent(); // what has left its capture
    void press(const QPoint &pos, Qt::MouseButton button = Qt::LeftButton);
    void move(const QPoint &pos);
    void release(Qt::MouseButton button = Qt::LeftButton);
    void drag(const QRect &area);
};
