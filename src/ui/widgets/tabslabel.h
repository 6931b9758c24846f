#pragma once

#include <QLabel>
#include <QPointer>
#include <QStringList>

class QPropertyAnimation;

// A row of names with a highlight that slides to the current one.
class TabsLabel : public QLabel
{
    Q_OBJECT
    Q_PROPERTY(double backgroundPosition READ backgroundPosition WRITE setBackgroundPosition)

public:
    explicit TabsLabel(QWidget *parent = nullptr);

    void setTabs(const QStringList &tabs);
    void setCurrentTab(const QString &tab);
    void animateToCurrent();

    double backgroundPosition() const { return m_backgroundPosition; }
    void setBackgroundPosition(double position);

protected:
    void changeEvent(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void updateSize();

    QStringList m_tabs;
    int m_currentIndex = 0;
    double m_backgroundPosition = 0.0; // 0 first tab, 1 last tab
    QPointer<QPropertyAnimation> m_animation;
};
