#pragma once

#include "annotate/toolbox.h"
#include "app/destination.h"
#include "paintbar/barplacement.h"
#include "paintbar/toolmemory.h"

#include <QPointer>
#include <QRect>
#include <QWidget>

#include <functional>
#include <memory>

class ColorBoard;
class ColorButton;
class CvLabel;
class CvLineEdit;
class CvSlider;
class MenuButton;
class OutputOptionsWidget;
class QDataStream;
class QComboBox;
class QHBoxLayout;
class QKeyEvent;
class QMenu;
class QPushButton;
class Ui_paintbar0;
class Ui_paintbar1;
class WheelableButton;

// The annotation toolbar of a view. It remembers the parameters of every tool and
// drives the scene with those of the current one. The widget itself shows nothing:
// it owns the state of two bar windows, the tool bar and the parameter bar, which
// are children of the view. Owned by the view.
class PaintBar : public QWidget, public ToolBox
{
    Q_OBJECT

public:
    PaintBar(QWidget *host, Qt::WindowFlags flags);
    ~PaintBar() override;

    bool useAvailableGeometry = false; // keep clear of the desktop's panels
    bool isWanted = false;             // the view shows the bars, or will when it can

    // The current tool and what it draws with
    Shape currentShape() const override { return m_currentShape; }
    ToolStyle toolStyle(Shape tool) const override;
    const ToolParams &currentParams() const { return m_memory.tool(m_currentShape); }
    const ToolParams &toolParams(Shape tool) const { return m_memory.tool(tool); }
    QFont textFont() const { return m_memory.font; }
    double penWidthAt(Shape tool, int slot) const; // a slot out of range: the selected one
    bool usesPenWidth() const override;
    bool currentShapeHasFill() const override;
    QColor currentBackgroundColor() const;
    QColor currentOutlineColor() const;
    int currentAlpha() const; // for a colour chosen for the current tool
    int currentEffectLevel() const;
    QString effectLevelText() const;
    bool isSyncingFromItem() const override { return m_syncingFromItem; }
    void setKeepTool(bool on); // choosing the current tool again keeps it

    void setPenWidthAt(Shape tool, int slot, double width);
    void setCandidateColors(const QList<QColor> &colors);
    void pickCustomOutlineColor();
    void pickCustomBackgroundColor();
    void syncParamsFromItem(const PaintItem *item) override;

    // The whole state
    ToolMemory memory() const;
    ToolMemory memoryForPin() const; // no tool, but also the decoration that is forced for this capture
    void takeMemory(const ToolMemory &memory);
    void saveParams(QDataStream &stream) const;
    void loadParams(QDataStream &stream, uint version);
    void copyParamsFrom(const PaintBar *source, bool resetTool);

    // Decoration of the next output
    static bool offersOutputOptions();
    bool isShadowForOutputEnabled() const;
    bool isBorderForOutputEnabled() const;
    ImageDecoration outputDecoration() const;
    void requestOutput(DestinationFlags flags);

    // The two bar windows
    QWidget *toolBarWindow() const { return m_toolBar; }
    QWidget *paramBarWindow() const { return m_paramBar; }
    bool isShown() const override;
    bool containsCursor() const;
    QList<QRect> barGeometries() const; // of the bars that are shown, global
    QRect toolBarGlobalRect() const;
    QRect paramBarGlobalRect() const;
    void setBarsOpacity(double opacity);
    void raiseBars();
    void finishBarFades(); // shows the wanted bars at once
    void hideCancelButton();
    void hidePinButton();
    void hideDoneButton();

    bool handleKeyPress(QKeyEvent *event) override;
    bool handleKeyRelease(QKeyEvent *event) override;

signals:
    void undoClicked();
    void redoClicked();
    void outputRequest(DestinationFlags flags);
    void outputRequest(const Destination &destination);
    void editToggled(bool editing);
    void shapeChanged(Shape shape);
    void shapeAboutToChange(Shape newShape);
    void penSlotChanged(int slot);
    void penWidthChanged(double width);
    void penRadiusChanged(int radius);
    void lineModeChanged(bool on);
    void colorChanged(const QColor &color);
    void backgroundColorChanged(const QColor &color);
    void outlineColorChanged(const QColor &color);
    void outlineWidthChanged(double width);
    void penStyleChanged(Qt::PenStyle style);
    void fontChanged(const QFont &font);
    void fillModeChanged(FillMode mode);
    void outlineModeChanged(OutlineMode mode);
    void shapeFlagsChanged(ShapeFlags flags);
    void pickingColor(bool picking);
    void paintBoardChanged();
    void parameterChanged();
    void effectLevelChanged(int level);
    void effectChanged(Effect effect);
    void shapeStylesChanged(ShapeStyles styles);
    void subShapeChanged(SubShape subShape);
    void shadowToggled(bool on);
    void dpiChanged(double scale);
    void shiftModifierChanged(bool pressed);

public slots:
    void setShape(Shape shape) override;
    void setShape(int shape);
    void resetShape();
    void setShapeByIndex(int index) override;
    void setToNextShape(int step) override;
    bool switchSubShape() override;

    void selectPen(int slot);
    void setPenWidth(double width) override;
    void setPenWidth(Shape tool, double width) override;
    void stepPenWidth(bool increase) override;
    void setPenRadius(int radius);
    void setPenRadius(Shape tool, int radius) override;
    void stepPenRadius(bool increase);
    void setOutlineWidth(double width);
    void setOutlineWidth(Shape tool, double width);
    void setPenStyle(Qt::PenStyle style);
    void setPenStyle(Shape tool, Qt::PenStyle style);
    void setPenStyle(int index); // an entry of the combo box
    void setSubShape(int subShape);
    void setSubShape(SubShape subShape);
    void setSubShape(Shape tool, SubShape subShape);
    void setShapeFlag(ShapeFlag flag, bool on);
    void setShapeFlags(ShapeFlags flags);
    void setShapeFlags(Shape tool, ShapeFlags flags);
    void setShapeStyles(int styles);
    void setShapeStyles(Shape tool, ShapeStyles styles);
    void setArrowStartStyle(int index);
    void setArrowEndStyle(int index);
    void setMagnifyStyle(int index);
    void setLineMode(bool on) override;
    void enableUndo(bool on);
    void enableRedo(bool on);

    void setColor(const QColor &color);
    void setAlpha(int alpha);
    void stepAlpha(bool increase);
    void setColorWithAutoAlpha(const QColor &color);
    void updateCurrentColor(const QColor &color);
    void setFillMode(FillMode mode);
    void setOutlineMode(OutlineMode mode);
    void toggleOutline();
    void setCustomOutlineColor(const QColor &color);
    void setCustomBackgroundColor(const QColor &color);
    void setBackgroundColorAlpha(int alpha);

    void setEffect(Effect effect);
    void switchEffect();
    void setEffectLevel(int level) override;
    void increaseEffectLevel(int steps) override;
    void setFontFamily(const QString &family);
    void setFontBold(bool bold);
    void setFontItalic(bool italic);
    void setFontScale(const QString &text);

    // 0 off, 1 on, above 1 on with that width, negative: what the user had chosen
    void setShadowWidthForOutput(int width);
    void setBorderWidthForOutput(int width);
    void enableShadowForOutput(bool on);
    void enableBorderForOutput(bool on);

    void show(bool animation = true);
    void hide();
    void hideBars(bool reset, bool animation);
    // The annotated area, the frame around it and the gap to it, and what the bars should not cover.
    void updatePaintRect(const QRect &global, int borderWidth, int gap, const QRect &avoidanceGeometry = {});
    void adjustBarPositions();
    void updateShiftIcons(); // held Shift draws squares and circles

    void retranslateUi();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    static constexpr double outlineSteps = 5; // of the outline width in each unit

    static int effectLevelOf(const ToolParams &params);
    ToolParams &params() { return m_memory.tool(m_currentShape); }
    ToolParams &params(Shape tool) { return m_memory.tool(tool); }

    // Construction
    void setupBarWindow(QWidget *bar);
    void setupPenButtons();
    void setupRadiusPopup();
    void setupTextBackgroundPopup();
    void setupTextOutlinePopup();
    void setupFontScales();
    void setupPenStyles();
    void setupArrowStyles();
    void setupMagnifyStyles();
    void setupOutputOptions();
    void setupToolButtons();
    void connectParameterWidgets();
    void connectPenButtons();
    void connectFillButtons();
    void connectStyleWidgets();
    void connectTextWidgets();
    void connectEffectWidgets();
    void connectParameterSignals();
    void setupColorBoard();
    void updateTooltips();
    void showTipBadges();
    void applyThemeColor(const QColor &color);

    // Popups of the parameter bar
    static QMenu *createPopup(QWidget *bar);
    QHBoxLayout *addPopupRow(QMenu *menu, const QMargins &margins);
    CvSlider *createSlider(int singleStep, int pageStep);
    CvLabel *createCaption(CvSlider *slider, MenuButton *button);
    CvLineEdit *createNumberEdit(CvSlider *slider);
    QList<ColorButton *> addSwatchRow(QMenu *menu, const std::function<void(int)> &choose);
    void attachPopup(MenuButton *button, QMenu *popup, CvSlider *slider, CvLineEdit *edit);

    void setArrowHeads(int heads, bool atStart);
    void pickColor(const QString &title, const QColor &former, void (PaintBar::*apply)(const QColor &));

    void takeToolParams(Shape tool, const ToolParams &params);

    // Widgets follow the state
    void checkWidgetStates();
    void checkPenButtons();
    void checkPopupSliders();
    void checkToolWidgets();
    void updateWidgetVisibility();
    void refreshIcons();
    void setupIconSignals();
    void updateRectFillIcon();
    void updateEllipseFillIcon();
    void updateRectIcon();
    void updateEllipseIcon();
    void updateBackgroundIcon();
    bool isSceneFocused() const;
    void updateArrowToggle();
    void updatePenStyleIcons();
    void updateArrowStyleIcons();
    void updateMagnifyStyleIcons();
    void updateFontScaleWidget();
    void updateEffectLevelWidget();
    void updateBackgroundColorButtons();
    void updateOutlineColorButtons();
    void updateOutputOptionsButton();
    void updateBarStyle();
    void updateSlidersStyle();
    void updateComboBoxStyle();
    QPixmap getEffectPreview() const;
    void updateEffectPreview();
    void updateEffectTooltip();
    void updateFillTooltip();
    void updatePenButton(int slot);
    QString sliderStyleSheet(bool rounded, int width) const;
    int barIconSize() const;
    double iconCornerRadius() const;

    // Placement
    int barSpacing() const;
    void setBarScale(double scale);
    void layoutBars();
    void placeToolBar(bool withParamBar);
    void placeParamBar();
    QRect screenRectAt(const QPoint &point) const;
    void showParamBar();
    void hideParamBar();

    std::unique_ptr<Ui_paintbar0> m_toolBarForm;
    std::unique_ptr<Ui_paintbar1> m_paramBarForm;
    QWidget *m_hostWidget;
    QPointer<QWidget> m_toolBar; // children of the host
    QPointer<QWidget> m_paramBar;
    QMenu *m_outputOptionsMenu = nullptr;
    OutputOptionsWidget *m_outputOptions = nullptr;
    CvLabel *m_radiusLabel = nullptr;
    CvLabel *m_textRadiusLabel = nullptr;
    CvLabel *m_backgroundAlphaLabel = nullptr;
    CvLabel *m_outlineWidthLabel = nullptr;
    CvSlider *m_radiusSlider = nullptr;
    CvSlider *m_textRadiusSlider = nullptr;
    CvSlider *m_backgroundAlphaSlider = nullptr;
    CvSlider *m_outlineWidthSlider = nullptr;
    ColorBoard *m_colorBoard = nullptr;
    QList<QPushButton *> m_toolButtons;    // in the order of shapeToolOrder
    QList<WheelableButton *> m_penButtons; // one for each pen slot
    QList<ColorButton *> m_outlineColorButtons;
    QList<ColorButton *> m_backgroundColorButtons;

    Shape m_currentShape = Shape::NoShape;
    ToolMemory m_memory = defaultToolMemory(); // without what the widgets hold
    bool m_lineMode = false;
    bool m_loadingParams = false;
    bool m_syncingFromItem = false;
    bool m_keepTool = false;
    bool m_checkingWidgets = false; // widgets are made to follow the state

    BarSurroundings m_surroundings;
    BarSide m_barSide = BarSide::Below;

    QColor m_themeColor;
    double m_barScale;
};
