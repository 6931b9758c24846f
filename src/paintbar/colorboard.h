#pragma once

#include <QColor>
#include <QList>
#include <QWidget>

#include <memory>

class ColorButton;
class Ui_colorboard;

// The colour chooser of the toolbar: a large swatch with the current colour and
// one or two rows of candidates to take it from. The preferences use it to edit
// the candidates.
class ColorBoard : public QWidget
{
    Q_OBJECT

public:
    explicit ColorBoard(QWidget *parent = nullptr);
    ~ColorBoard() override;

    bool candidatesEditable = false; // a click on a candidate edits it instead of choosing it

    QColor currentColor() const;
    void setCurrentColor(const QColor &color);
    QList<QColor> candidates() const;
    void setCandidates(const QList<QColor> &colors);
    QList<QColor> candidateColors() const; // the current colour, then the candidates
    bool setCandidateColors(const QList<QColor> &colors);
    void setAlphaEnabled(bool on); // off: the current colour is opaque
    void setScale(double scale);   // of the swatches
    void setDpiScale(double scale);

    static bool isValidCandidateSize(int count);
    static QList<int> validCandidateSizes();
    static bool hasTwoRows(int candidateCount);

signals:
    void pickingColor(bool picking);
    void colorChanged(const QColor &color);
    void candidateColorChanged(const QColor &color);
    void anyColorChanged(const QColor &color);
    void sizeChanged();

public slots:
    void retranslateUi();
    void setAlpha(int alpha);
    void stepAlpha(bool increase);
    void pickCustomColor();
    void updateSize();
    void onCandidateClicked();
    bool setCandidateSize(int count);

private:
    ColorButton *createCandidate();
    void editCandidate(ColorButton *candidate);

    std::unique_ptr<Ui_colorboard> m_ui;
    QList<ColorButton *> m_candidates; // row by row
    bool m_alphaEnabled = true;
    double m_scale = 1.0;
    double m_dpiScale; // the UI scale of the screen that shows the board
};
