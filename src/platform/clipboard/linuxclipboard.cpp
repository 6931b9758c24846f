#include "platform/clipboard/linuxclipboard.h"

#include "platform/clipboard/imagemimedata.h"
#include "utils/async/futurechain.h"
#include "utils/images/imagedecoration.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QThreadPool>
#include <QtConcurrentRun>
#include <memory>

static QImage prepared(const QImage &image, bool removeAlpha)
{
    return removeAlpha && !hasTransparentPixel(image) ? image.convertToFormat(QImage::Format_RGB32) : image;
}

LinuxClipboard::LinuxClipboard(QObject *parent) : Clipboard(parent) {}

void LinuxClipboard::setMimeData(QMimeData *data)
{
    const auto image = data->imageData().value<QImage>();
    if (!image.isNull()) {
        const std::unique_ptr<QMimeData> source(data);
        data = new ImageMimeData(*source, image);
    }
    QGuiApplication::clipboard()->setMimeData(data);
}

// An owner that has stopped costs a time-out with each question. Once it has named its formats, they are known.
const QMimeData *LinuxClipboard::mimeData()
{
    const QMimeData *data = QGuiApplication::clipboard()->mimeData();
    return data && !data->formats().isEmpty() ? data : nullptr;
}

bool LinuxClipboard::ownsClipboard() { return QGuiApplication::clipboard()->ownsClipboard(); }

QFuture<void> LinuxClipboard::setImage(const QImage &image, const Options &options)
{
    if (image.isNull())
        return makeFinishedFuture();

    const auto preparing =
        QtConcurrent::run(QThreadPool::globalInstance(), prepared, image, options.autoAlphaChannelRemoval);
    const auto prepare = FutureChain::observe(preparing);
    if (options.copyAsFile) {
        const QString fileName = options.fileName;
        return prepare.subscribe([fileName](const QImage &ready) { return copyImageAsFile(ready, fileName); }).future();
    }
    const auto put = [](const QImage &ready) {
        auto *data = new QMimeData;
        data->setImageData(ready);
        instance()->setMimeData(data);
    };
    return prepare.subscribe(put).future();
}
