#pragma once

#include <QBasicTimer>
#include <QLabel>
#include <QRect>

// The program's own tool tip: at most one for each owner widget, without focus and
// without mouse input. It expires by itself.
class TipLabel : public QLabel
{
    Q_OBJECT

public:
    ~TipLabel() override;

    // Shows, changes or (with an empty text) hides the owner's tip. No display time
    // means one that follows from the length of the text. Leaving the rectangle, in
    // coordinates of the owner, hides the tip.
    static void showText(const QPoint &globalPos, const QString &text, QWidget *owner = nullptr,
                         int msecDisplayTime = -1, const QRect &rect = {});

public slots:
    void hideTipImmediately();

protected:
    void closeEvent(QCloseEvent *event) override;
    void timerEvent(QTimerEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;

private:
    TipLabel(const QString &text, QWidget *owner, int msecDisplayTime);

    void setTipText(const QString &text, int msecDisplayTime);
    void setActiveRect(const QRect &rect);
    void placeAt(QPoint pos);
    void hideSoon();
    void unregister();

    QWidget *m_widget;
    QRect m_rect;
    QBasicTimer m_hideTimer;
    QBasicTimer m_expireTimer;
};
