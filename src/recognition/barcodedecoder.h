#pragma once

#include "recognition/barcodereader.h"
#include "utils/async/futurechain.h"

#include <QFutureWatcher>
#include <QObject>
#include <QPixmap>
#include <QRect>

#include <optional>

// Reads barcodes from images on a thread of its own, one image after the other, and answers with the id that the
// asking component gave. Of its waiting requests only the newest stays. Owned by the application object.
class BarcodeDecoder : public QObject
{
    Q_OBJECT

public:
    struct Result
    {
        QRect region; // that was searched; invalid when nothing was found
        QList<Barcodes::Result> results;
    };

    static BarcodeDecoder *instance();

    QFuture<Result> read(const QImage &image); // for who asks once

public slots:
    // The region and the answer are in the image's own units: pixels divided by its device pixel ratio.
    void decodeImage(qulonglong id, const QImage &image);
    void decodeImage(qulonglong id, const QImage &image, const QRect &region);
    void decodePixmap(qulonglong id, const QPixmap &pixmap, const QRect &region);

signals:
    void newResult(const BarcodeDecoder::Result &result, qulonglong id);

private:
    struct Request
    {
        qulonglong id = 0; // 0 for none
        QImage image;
        QRect region;
        std::optional<FutureChain::Deferred<Result>> answer; // else by the signal
    };

    explicit BarcodeDecoder(QObject *parent);

    void enqueue(const Request &request);
    void consumeRequest();
    void onRequestFinished();

    QFutureWatcher<QList<Barcodes::Result>> m_reading;
    QList<Request> m_queue;
    Request m_current;
};
