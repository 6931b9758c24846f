#include "recognition/barcodedecoder.h"

#include "utils/async/pools.h"

#include <QCoreApplication>

namespace {

QPoint scaledPoint(const QPoint &point, double factor)
{
    return {int(std::round(point.x() * factor)), int(std::round(point.y() * factor))};
}

QRect scaledRect(const QRect &rect, double factor)
{
    const QPoint size = scaledPoint({rect.width(), rect.height()}, factor);
    return {scaledPoint(rect.topLeft(), factor), QSize(size.x(), size.y())};
}

QRect wholeOf(const QImage &image) { return scaledRect(image.rect(), 1 / image.devicePixelRatio()); }

QList<Barcodes::Result> readPart(const QImage &image, const QRect &part)
{
    const QImage copy = part == image.rect() ? image : image.copy(part);
    return Barcodes::decodeImage(copy, 1);
}

} // namespace

BarcodeDecoder::BarcodeDecoder(QObject *parent) : QObject(parent)
{
    connect(&m_reading, &QFutureWatcherBase::finished, this, &BarcodeDecoder::onRequestFinished);
}

BarcodeDecoder *BarcodeDecoder::instance()
{
    static auto *decoder = new BarcodeDecoder(QCoreApplication::instance());
    return decoder;
}

QFuture<BarcodeDecoder::Result> BarcodeDecoder::read(const QImage &image)
{
    static qulonglong lastId = 0; // other ids are addresses
    const auto answer = FutureChain::deferred<Result>();
    enqueue({++lastId, image, wholeOf(image), answer});
    return answer.future();
}

void BarcodeDecoder::decodeImage(qulonglong id, const QImage &image) { decodeImage(id, image, wholeOf(image)); }

void BarcodeDecoder::decodeImage(qulonglong id, const QImage &image, const QRect &region)
{
    enqueue({id, image, region, {}});
}

void BarcodeDecoder::enqueue(const Request &request)
{
    m_queue.removeIf([&request](const Request &waiting) { return waiting.id == request.id; });
    m_queue.append(request);
    consumeRequest();
}

void BarcodeDecoder::decodePixmap(qulonglong id, const QPixmap &pixmap, const QRect &region)
{
    decodeImage(id, pixmap.toImage(), region);
}

void BarcodeDecoder::consumeRequest()
{
    if (m_current.id != 0 || m_queue.isEmpty())
        return;
    m_current = m_queue.takeFirst();
    const QRect part = scaledRect(m_current.region, m_current.image.devicePixelRatio());
    static auto *const pool = new WorkerPool(1); // a very large image can take seconds
    m_reading.setFuture(runIn(pool, readPart, m_current.image, part));
}

void BarcodeDecoder::onRequestFinished()
{
    Result answer;
    answer.results = m_reading.result();
    if (!answer.results.isEmpty())
        answer.region = m_current.region;
    const double factor = 1 / m_current.image.devicePixelRatio();
    for (Barcodes::Result &result : answer.results) {
        for (QPoint &corner : result.position)
            corner = scaledPoint(corner, factor) + m_current.region.topLeft();
    }
    if (m_current.answer)
        m_current.answer->complete(answer);
    else
        emit newResult(answer, m_current.id);
    m_current = {};
    consumeRequest();
}
