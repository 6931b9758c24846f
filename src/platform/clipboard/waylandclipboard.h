#pragma once

#include "platform/clipboard/linuxclipboard.h"

#include <QDBusMessage>
#include <QMimeData>
#include <QProcess>
#include <memory>

// Wayland shows its clipboard only to the program in front, and this one is none for it. A helper program of ours reads
// and writes it instead, as long as it runs.
class WaylandClipboard : public LinuxClipboard
{
    Q_OBJECT

public:
    explicit WaylandClipboard(QObject *parent);
    ~WaylandClipboard() override;

    static QString helperPath();

    void setMimeData(QMimeData *data) override;
    const QMimeData *mimeData() override;
    bool hasGiven(const QMimeData *data) const override;
    bool ownsClipboard() override;

protected:
    ExpectedImage *makeRoomForImage() override;

private:
    friend class WaylandExpectedImage;

    void passOn();
    bool send(const QMimeData &data, int expectedSerial = 0); // false when something else has been copied meanwhile
    bool waitForHelper();
    bool isHelperRunning() const;
    bool isHelperListening() const;
    static QDBusMessage callHelper(const QString &method, const QVariantList &arguments);

    std::unique_ptr<QMimeData> m_data; // as last read
    int m_readSerial = -1;             // of m_data
    int m_writtenSerial = -1;
    bool m_isStale = true; // the last read has failed
    int m_copyCount = 0;
    std::unique_ptr<QProcess> m_helper;
    bool m_isHelperReady = false;
};
