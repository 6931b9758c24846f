#pragma once

#include "paintview/scenebutton.h"
#include "recognition/barcodedecoder.h"

#include <QSize>
#include <QUrl>

class QTimer;

// The buttons beside the selected area of the capture window.

enum class PixelUnit : int { Px = 1, Dip = 2, Pt = 3 };

// Shows the size of the area.
class ResolutionButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    explicit ResolutionButton(QGraphicsScene *scene);

    QSize toDisplayUnit(const QSize &size) const;
    QSize displaySize() const { return toDisplayUnit(m_nativeSize); }
    QSize fromDisplayUnit(const QSize &size) const;

public slots:
    void updateTitle();
    void setNativeSize(const QSize &size);
    void setPixelUnit(PixelUnit unit);

private:
    double displayFactor() const;

    QSize m_nativeSize;
    PixelUnit m_pixelUnit = PixelUnit::Px;
};

// Chooses the unit of the size beside it.
class PixelUnitButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    PixelUnitButton(QGraphicsScene *scene, ResolutionButton *resolutionButton);

    PixelUnit pixelUnit() const { return m_pixelUnit; }
    void paintSeparator(QPainter *painter, const ButtonStyle &style) override;

signals:
    void pixelUnitChanged(PixelUnit newUnit);

public slots:
    void showMenu(); // returns when it is closed
    void setPixelUnit(PixelUnit unit);
    void onMouseWheeled(int delta);

private:
    ResolutionButton *m_resolutionButton;
    PixelUnit m_pixelUnit = PixelUnit(0);
};

// Switches rounded corners of the area.
class RoundedCornerButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    explicit RoundedCornerButton(QGraphicsScene *scene);

    int iconCount() const override { return 1; }
    void paint(QPainter *painter, const ButtonStyle &style) override;

signals:
    void adjustRadius(int delta);

public slots:
    void updateTooltip();
    void onMouseWheeled(int delta);
};

// The corner radius, with two arrows to change it. Only there while corners are rounded.
class PlusMinusButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    PlusMinusButton(QGraphicsScene *scene, RoundedCornerButton *roundedCornerButton);

    int value() const { return m_value; }
    int bounded(int value) const { return qBound(m_minimum, value, m_maximum); }
    void setValue(int value);
    void setRange(int minimum, int maximum); // applies it to the value

    int iconCount() const override { return 1; }
    Qt::CursorShape cursorShape() const override;
    bool isShown() const override;
    void paint(QPainter *painter, const ButtonStyle &style) override;
    void paintSeparator(QPainter *painter, const ButtonStyle &style) override;

signals:
    void valueChanged(int newValue);

public slots:
    void adjustValue(int delta);
    void onPressed();
    void onReleased();
    void onLongPressed(double speedRate);
    void onMouseMoved();

private:
    bool isCursorOverArrows() const;
    bool isCursorInUpperHalf() const;
    void paintArrows(QPainter *painter, const ButtonStyle &style, const QRectF &zone) const;

    RoundedCornerButton *m_roundedCornerButton;
    int m_value = 0;
    int m_minimum = 0;
    int m_maximum = 100;
    double m_arrowsWidth = 0.0; // as painted last
    bool m_spinsUp = false;
    bool m_spinning = false;
};

// Keeps the proportions of the area.
class LockAspectRatioButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    explicit LockAspectRatioButton(QGraphicsScene *scene);

    int iconCount() const override { return 1; }
    void paint(QPainter *painter, const ButtonStyle &style) override;
};

// Takes the screenshot again. Turns while that goes on.
class RefreshButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    explicit RefreshButton(QGraphicsScene *scene);

    int iconCount() const override { return 1; }
    void paint(QPainter *painter, const ButtonStyle &style) override;

    void startAnimation();
    void stopAnimation();

public slots:
    void updateAnimation();

private:
    QTimer *m_timer = nullptr; // only while it turns
    double m_angle;
};

// The text of a barcode in the area. A press copies it; with Ctrl, a press opens it when it is a web address.
class BarcodeButton : public BaseGraphicsButton
{
    Q_OBJECT

public:
    explicit BarcodeButton(QGraphicsScene *scene);

    void setResult(const BarcodeDecoder::Result &result);

    int iconCount() const override { return 2; }
    bool isShown() const override;
    void paint(QPainter *painter, const ButtonStyle &style) override;

public slots:
    void openBarcode();
    void clear();
    void handleModiferChange(Qt::KeyboardModifier mod, bool pressed);
    void onHoveringChanged();

private:
    QString firstText() const;
    bool isCtrlHeld() const;
    void updateTooltip();

    QList<Barcodes::Result> m_results;
    QUrl m_address; // that the first text stands for, when it may be opened
};

// The web address that a decoded text stands for and that may be opened; empty for everything else.
QUrl openableAddress(const QString &text, const QStringList &allowedSchemes);
// The part of a decoded text that fits on a button.
QString barcodeTitle(const QString &text);
