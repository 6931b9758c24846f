#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QWidget>

// A question to the window manager that changes nothing. By its answer the manager has seen all that the program did
// before, and has done its own part.
class ManagerQuestion : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    ManagerQuestion();
    void ask();

signals:
    void answered(); // after the last one

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    const WId m_window; // is never shown
    int m_openQuestions = 0;
};
