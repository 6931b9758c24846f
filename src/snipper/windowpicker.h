#pragma once

#include <QElapsedTimer>
#include <QObject>
#include <QPoint>
#include <QRect>

class QTimer;
class ThreadedWindowDetector;

// Finds the window, or the element of a window, that lies under the cursor while an area is being chosen.
class WindowPicker : public QObject
{
    Q_OBJECT

public:
    explicit WindowPicker(ThreadedWindowDetector *detector, QObject *parent = nullptr);

    void start(bool elements); // for a new capture
    // To be called whenever the cursor may have moved, and when this is due: asks only if there may be a new answer.
    void follow(const QPoint &cursor, const QRect &shown);
    void askAgain(const QPoint &cursor);        // for a cursor that comes back from something else
    void askForFirstArea(const QPoint &cursor); // of the capture, when elements are wanted
    void askForClick(const QPoint &cursor);     // a quick hand clicks before the pause is over
    bool isClickOpen() const { return m_isClickOpen; }
    void toggleElements() { m_elements = !m_elements; }
    bool stepLevel(int steps); // from a window into its elements, or among them; false when there is nowhere to go

signals:
    void found(const QRect &area);
    void foundFirstArea(const QRect &area);
    void clickAnswered(); // after the area, if there is one
    void due();

private:
    enum Request : int { HoverRequest = 1, FirstAreaRequest = 2, ClickRequest = 3 }; // that the detector answers

    void ask(const QPoint &cursor, const QRect &shown);
    void handleDetectedRect(const QRect &rect, int requestId);
    void onWindowDetectorReady(bool isReady);

    ThreadedWindowDetector *m_detector;
    QTimer *m_pause;          // between two questions
    QTimer *m_firstAreaDelay; // until the first area is told
    QElapsedTimer m_sinceStart;
    QRect m_firstArea;
    bool m_elements = true;
    bool m_askedForElements = false; // the last time
    bool m_isOutdated = false;       // what the last answer said
    bool m_isClickOpen = false;      // its answer is still to come
    int m_levelSteps = 0;
    int m_repeats = 0; // that are still to come
    QPoint m_lastCursor;
};
