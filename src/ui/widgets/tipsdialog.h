#pragma once

#include <QPoint>
#include <QWidget>

class QLabel;
class QPushButton;

// A small pop-up that shows one tip beside the mouse pointer until the next click,
// wherever that is. It deletes itself.
class TipsDialog : public QWidget
{
    Q_OBJECT

public:
    TipsDialog(const QString &text, double scale);

    static void popup(const QString &text, const QObject *subject = nullptr); // it closes with the subject

signals:
    void done();

public slots:
    void updateButtonFrame();
    void updateIcon();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void moveEvent(QMoveEvent *event) override;

private:
    void setupUi(const QString &text);

    QPushButton *m_button = nullptr;
    int m_frame = 0;
    double m_scale;
    QPoint m_pressPos;
    QPoint m_windowPos;
    bool m_isClickedAway = false;
};
