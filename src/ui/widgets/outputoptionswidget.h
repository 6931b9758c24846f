#pragma once

#include <QColor>
#include <QWidget>

#include <memory>

class ColorButton;
class Ui_outputoptionswidget;

// Chooses shadow and border of exported images. Widths and colours are settings, so
// all instances agree; whether the two are on is the owner's to keep.
class OutputOptionsWidget : public QWidget
{
    Q_OBJECT

public:
    explicit OutputOptionsWidget(QWidget *parent = nullptr);
    ~OutputOptionsWidget() override;

    bool isShadowEnabled() const;
    bool isBorderEnabled() const;
    bool isShadowChosen() const; // by the user, whatever is forced for now
    bool isBorderChosen() const;
    int shadowWidth() const;
    int borderWidth() const;
    QColor shadowColor() const;
    QColor borderColor() const;

    void setTitleHidden(bool hidden);
    void setMetricsDevice(QPaintDevice *device); // measures the check boxes

signals:
    void pickingColor(bool picking);
    void shadowToggled(bool on);
    void borderToggled(bool on);

public slots:
    void retranslateUi();

    // A temporary state can't be changed by the user and is given back by maybeRestore.
    void enableShadow(bool on, bool temporary = false);
    void maybeRestoreShadow();
    void setShadowWidth(int width);
    void setShadowColor(const QColor &color);
    void pickCustomShadowColor();

    void enableBorder(bool on, bool temporary = false);
    void maybeRestoreBorder();
    void setBorderWidth(int width);
    void setBorderColor(const QColor &color);
    void pickCustomBorderColor();

    void updateSize(double scale = 1.0);

protected:
    bool event(QEvent *event) override;

private:
    void setupColorButton(ColorButton *button, const QString &key);
    void pickColor(ColorButton *button, const QString &title);

    std::unique_ptr<Ui_outputoptionswidget> m_ui;
    bool m_savedShadowChecked = false;
    bool m_shadowTemporary = false;
    bool m_savedBorderChecked = false;
    bool m_borderTemporary = false;
};
