#pragma once

#include <QElapsedTimer>
#include <QObject>
#include <QRect>

class QWidget;

// Keeps a widget at the geometry that its owner sets, whatever the window manager
// does to it. Owned by the widget.
class GeometryGuard : public QObject
{
    Q_OBJECT

public:
    explicit GeometryGuard(QWidget *widget);

    bool eventFilter(QObject *watched, QEvent *event) override;

public slots:
    void setGeometry(const QRect &geometry);

private:
    void restoreLater();

    QWidget *m_widget;
    QRect m_geometry;
    bool m_restorePending = false;
    int m_recentRestores = 0;
    QElapsedTimer m_sinceRestore;
};
