#pragma once

#include "recognition/ocrresult.h"

#include <QFuture>
#include <QImage>
#include <QObject>

#include <memory>

class BaiduOcr;
class OcrProviderBase;
class Ocrspace;
class TencentOcr;
class TesseractOcr;

// Reads the text in images with the program or web service of the settings: one image at a time, the newest first.
// The tray icon shows that it works; a sound, and after a failure a notice, tells the end. Ends with the application.
class OcrWorker : public QObject
{
    Q_OBJECT

public:
    ~OcrWorker() override;

    static OcrWorker *instance(); // null once the process is ending

    OcrProviderBase *provider(int index) const; // null for an unknown index
    QFuture<OcrResult> recognize(const QImage &image);
    QFuture<OcrResult> recognizeWith(const QImage &image, int index);

    static void playSound(bool success);

private:
    struct Request
    {
        int provider = 0;
        qint64 image = 0;
        size_t configuration = 0;

        bool operator==(const Request &other) const = default;
    };
    struct Answer
    {
        Request request;
        OcrResult result;
    };

    explicit OcrWorker(QObject *parent);

    const Answer *findAnswer(const Request &request) const;
    void keepAnswer(const Request &request, const OcrResult &result);
    void endWork(const OcrResult &result);
    void onSettingUpdated(const QString &key);

    const std::unique_ptr<BaiduOcr> m_baidu;
    const std::unique_ptr<TencentOcr> m_tencent;
    const std::unique_ptr<Ocrspace> m_ocrspace;
    const std::unique_ptr<TesseractOcr> m_tesseract;
    QList<Answer> m_answers; // the oldest first
    QFuture<OcrResult> m_current;
    int m_workNumber = 0; // of the current recognition
};
