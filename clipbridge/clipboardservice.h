#pragma once

#include <QObject>
#include <QVariantMap>

// What the clipboard holds has a serial, so that a caller who knows it already isn't sent it again.
class ClipboardService : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.Corvella.ClipboardService")

public:
    ClipboardService();

public slots:
    int setMimeData(const QVariantMap &content); // returns its serial
    QVariantMap mimeData(int knownSerial);       // only the serial when that is the current one

private:
    int m_serial = 1;
    bool m_isOwnChange = false;
};
