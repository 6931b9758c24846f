#pragma once

#include "datacontrol.h"

#include <QDBusContext>
#include <QObject>
#include <QVariantMap>

#include <memory>

// What the clipboard holds has a serial, so that a caller who knows it already isn't sent it again.
class ClipboardService : public QObject, protected QDBusContext
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.Corvella.ClipboardService")

public:
    ClipboardService();

    bool isAvailable() const { return m_clipboard.isAvailable(); }

public slots:
    int expectImage();                           // returns the serial by which the picture is to follow
    int setMimeData(const QVariantMap &content); // returns its serial; 0: it came too late for the one that it names
    QVariantMap mimeData(int knownSerial);       // only the serial when that is the current one

private:
    DataControl m_clipboard;
    int m_serial = 1;
    std::weak_ptr<Copy> m_expected; // a picture that is still being made
};
