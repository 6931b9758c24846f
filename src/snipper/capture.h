#pragma once

#include "app/destination.h"
#include "recognition/barcodedecoder.h"
#include "snipper/sniphistory.h"
#include "snipper/snipoptions.h"
#include "utils/images/anchor.h"

#include <QElapsedTimer>
#include <QPixmap>
#include <QRect>

#include <memory>
#include <optional>

// One capture, from its start to its end. The capture window makes it anew for each; an answer that may come later
// than the end holds it weakly.
struct Capture
{
    bool hasBegun() const { return sinceStart.isValid(); }
    bool isWhiteboard() const;
    bool isQuickSuperSnip() const { return options.type == SnipType::SuperSnip && outputsWhenSelected(); }
    bool outputsWhenSelected() const; // the automatic destination takes the area as soon as it is fixed
    bool isGivenUp() const;           // at its end: what it was started for hasn't been done
    // A capture that was started for some targets and held for annotation serves them with whatever the user asks for.
    Destination mergedDestination(const Destination &destination) const;
    bool isSending() const;
    QFuture<void> allSent() const; // ends with the last output

    SnipOptions options;
    Destination autoDestination;   // given at the start
    Destination outputDestination; // of the last output
    QList<QFuture<void>> outputs;
    qint64 snipTime = 0; // when the command came, else when it started
    QElapsedTimer sinceStart;
    bool active = false; // it has appeared, or a silent snip runs

    // The screens
    QRect desktopRect;
    QRect windowRect; // covers the desktop
    QPixmap screenshot;
    QPixmap screenshotBeforeRefresh; // not null while the screens are refreshed
    BarcodeDecoder::Result decodedResult;

    // The selection
    QRect area;
    QPoint cursorPos; // inside the desktop
    QPoint pressPos;
    QRect areaAtPress;
    Qt::MouseButtons pressedButtons;
    AnchorPos resizeType = AnchorPos::Inside;
    bool centerResize = false;
    bool spaceMove = false;
    AnchorPos resizeTypeBeforeSpace = AnchorPos::Inside;
    QRect areaBeforeSpace; // areaAtPress of the resize
    int wheelAccumulator = 0;
    bool touched = false; // by a mouse button
    bool ignoreNextClick = false;
    bool isClickOpen = false; // the area below it is still being looked for
    bool guideToggle = false;
    bool magnifierEnabled = true;
    QElapsedTimer sinceEscape; // on a whiteboard

    // Dialogs
    int childWindowCount = 0;
    bool endsAfterDialog = false; // its output is done, but a dialog is open
    bool disableControlsLater = false;
    bool barWantedBeforeResize = false;

    // Earlier snips
    bool historyPaused = false; // an earlier area is shown, detection waits
    int historyPosition = 0;    // of the record that is shown, 0: the live screens
    std::shared_ptr<ShownSnip> shown = std::make_shared<ShownSnip>();

    // The end
    bool awaitsRecord = false;            // it is being sent, and the history doesn't know of it yet
    bool hasSentItself = false;           // to the automatic destination
    bool hasCopiedText = false;           // the colour or the code that it was started for
    QString whyGivenUp = QStringLiteral("the snip was given up");
    std::optional<SnipOptions> successor; // the capture that follows by itself
};
