#pragma once

#include "platform/clipboard/clipboard.h"

#include <QMimeData>
#include <QTimer>

#include <memory>

class CopiedImage;

// Reaches the clipboard through Qt, except for what other programs have put there.
class LinuxClipboard : public Clipboard
{
    Q_OBJECT

public:
    explicit LinuxClipboard(QObject *parent);

    void setMimeData(QMimeData *data) override;
    const QMimeData *mimeData() override;
    bool hasGiven(const QMimeData *data) const override;
    QFuture<void> setImage(const QImage &image, const Options &options) override;
    bool ownsClipboard() override;

protected:
    ExpectedImage *makeRoomForImage() override;

private:
    void offer(CopiedImage *image);

    std::unique_ptr<QMimeData> m_foreign; // of another program; null when it has to be read
    bool m_isForeignOutdated = false;
    int m_readingCount = 0;
    QTimer m_release;
    QByteArray m_lastMark; // of the image that was copied last
};
