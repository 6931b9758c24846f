/*
 * Feeds options by name and value to the static PasterOptions::setOption and reads the typed
 * result back from the one shared instance. Nothing resets that instance between the tests, so a
 * value set in one is still there in the next.
 */
#include "paster/pasteroptions.h"
#include "settings/mouseactioncode.h"
#include "ui/theme/themer.h"

#include <QSignalSpy>
#include <QTest>

class TestPasterOptions : public QObject
{
    Q_OBJECT

private slots:
    // As the settings hand them over
    void takesMouseActions()
    {
        PasterOptions::setOption("mouse_action_for_close", 2);
        QCOMPARE(m_options->closeAction, (PasterOptions::MouseAction{Qt::NoModifier, MouseGesture::LeftDoubleClick}));
        PasterOptions::setOption("mouse_action_for_thumbnail", 48);
        QCOMPARE(m_options->thumbnailAction,
                 (PasterOptions::MouseAction{Qt::ShiftModifier, MouseGesture::LeftDoubleClick}));
        PasterOptions::setOption("mouse_action_for_opacity", 11);
        QCOMPARE(m_options->opacityModifiers, Qt::ControlModifier);

        // Leaves the double click set by the first call in place, whereas the unknown 22 below
        // replaces it with a default action.
        PasterOptions::setOption("mouse_action_for_close", -1); // not set
        QCOMPARE(m_options->closeAction.gesture, int(MouseGesture::LeftDoubleClick));
        PasterOptions::setOption("mouse_action_for_close", 22); // no such gesture
        QCOMPARE(m_options->closeAction, PasterOptions::MouseAction());
    }

    void keepsColorWhenNewOneIsInvalid()
    {
        PasterOptions::setOption("shadow_color", QColor(10, 20, 30));
        // The text names no colour, so 10, 20, 30 must stay, both here and in Themer, which has to
        // show the same value.
        PasterOptions::setOption("shadow_color", QString("no colour"));
        QCOMPARE(m_options->shadowColor(), QColor(10, 20, 30));
        QCOMPARE(Themer::shadowColor(), QColor(10, 20, 30));
    }

    void announcesNewMaximumOnce()
    {
        // The count is 1 only if the maximum was something other than 900 before the first call.
        QSignalSpy changes(m_options, &PasterOptions::maxImageSizeChanged);
        PasterOptions::setOption("max_window_size", 900);
        PasterOptions::setOption("max_window_size", 900);
        QCOMPARE(changes.size(), 1);
    }

private:
    PasterOptions *m_options = PasterOptions::instance();
};

QTEST_MAIN(TestPasterOptions)
#include "tst_pasteroptions.moc"
