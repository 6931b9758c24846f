#pragma once

#include "platform/clipboard/clipboard.h"

// Reaches the clipboard through Qt.
class LinuxClipboard : public Clipboard
{
    Q_OBJECT

public:
    explicit LinuxClipboard(QObject *parent);

    void setMimeData(QMimeData *data) override;
    const QMimeData *mimeData() override;
    QFuture<void> setImage(const QImage &image, const Options &options) override;
    bool ownsClipboard() override;
};
