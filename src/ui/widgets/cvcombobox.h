#pragma once

#include <QComboBox>

// A combo box for toolbars: it never takes the focus. An editable one may hold a
// number that is not in its list; the wheel then goes on to the numbers beside it.
class CvComboBox : public QComboBox
{
    Q_OBJECT

public:
    explicit CvComboBox(QWidget *parent = nullptr);

    int popupWidth = -1; // not positive: as wide as the box or the widest item
    QPoint popupOffset;
    bool invertWheel = false;

    void useAlignedStyle(); // the look of the toolbars: flat, with the list at the edge of the bar
    void setDpiScale(double scale);
    double dpiScale() const { return m_dpiScale; }
    void setEditReadOnly(bool readOnly);
    int findNearest(const QString &text) const; // the item itself, else the last number that isn't larger
    void setCurrentText(const QString &text);

    void showPopup() override;
    void hidePopup() override;

protected:
    bool event(QEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    bool pressArrow(const QMouseEvent *event);
    void updatePopupWidth();

    bool m_editReadOnly = false;
    int m_wheelAccumulator = 0;
    double m_dpiScale;
};

// Offers the font families of the system. All boxes share one list.
class CvFontComboBox : public CvComboBox
{
    Q_OBJECT

public:
    explicit CvFontComboBox(QWidget *parent = nullptr);

    void setCurrentFont(const QFont &font);
};
