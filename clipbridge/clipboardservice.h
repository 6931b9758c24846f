#pragma once

#include "datacontrol.h"

#include <QDBusContext>
#include <QDBusUnixFileDescriptor>
#include <QObject>

#include <memory>

// What the clipboard holds has a serial, so that a caller who knows it already isn't sent it again.
class ClipboardService : public QObject, protected QDBusContext
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.Corvella.ClipboardService")

public:
    ClipboardService();

    bool isAvailable() const { return m_clipboard.isAvailable(); }
    void endAfterCopy(); // ends the program once something else has been copied, at once without a copy

public slots:
    int expectImage(); // returns the serial by which the picture is to follow
    // Returns the serial of the content; 0: it came too late for the expected one. Without that, 0 is expected.
    int setMimeData(int expectedSerial, const QDBusUnixFileDescriptor &content);
    // Answers with the serial, and with the content unless that is known.
    int mimeData(int knownSerial);

private:
    DataControl m_clipboard;
    int m_serial = 1;
    std::weak_ptr<Copy> m_expected; // a picture that is still being made
};
