#include "recognition/ocrworker.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "recognition/baiduocr.h"
#include "recognition/ocrspace.h"
#include "recognition/tencentocr.h"
#include "recognition/tesseractocr.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/system/soundplayer.h"

#include <QApplication>
#include <QPointer>

namespace {

// The values of the setting
enum ProviderIndex { FormerBaidu = 0, Baidu = 1, Tesseract = 2, Tencent = 3, OcrSpace = 4 };

void setTrayStatus(TrayStatus status)
{
    if (Broadcaster *broadcaster = Broadcaster::instance())
        emit broadcaster->trayStatusChanged(status);
}

// The language of the settings. With another interface the service may not know it any more; its first choice then
// stands in.
QString languageFor(int index, const OcrProviderBase *provider)
{
    const QMap<int, QString> settings{{FormerBaidu, keys::ocrBaiduLang},
                                      {Baidu, keys::ocrBaiduLang},
                                      {Tencent, keys::ocrTencentLang},
                                      {OcrSpace, keys::ocrOcrspaceLang}};
    if (!settings.contains(index))
        return {};
    const QString language = Settings::instance()->value(settings.value(index)).toString();
    const QStringList known = provider->languages();
    return known.contains(language) ? language : known.value(0);
}

} // namespace

OcrWorker::OcrWorker(QObject *parent)
    : QObject(parent), m_baidu(std::make_unique<BaiduOcr>()), m_tencent(std::make_unique<TencentOcr>()),
      m_ocrspace(std::make_unique<Ocrspace>()), m_tesseract(std::make_unique<TesseractOcr>())
{
    connect(Settings::instance(), &Settings::settingUpdated, this, &OcrWorker::onSettingUpdated);
}

OcrWorker::~OcrWorker() = default;

OcrWorker *OcrWorker::instance()
{
    static const QPointer<OcrWorker> worker(new OcrWorker(QCoreApplication::instance()));
    return worker;
}

OcrProviderBase *OcrWorker::provider(int index) const
{
    switch (index) {
    case FormerBaidu:
    case Baidu:
        return m_baidu.get();
    case Tesseract:
        return m_tesseract.get();
    case Tencent:
        return m_tencent.get();
    case OcrSpace:
        return m_ocrspace.get();
    default:
        return nullptr;
    }
}

QFuture<OcrResult> OcrWorker::recognize(const QImage &image)
{
    return recognizeWith(image, Settings::instance()->value(keys::ocrProvider).toInt());
}

QFuture<OcrResult> OcrWorker::recognizeWith(const QImage &image, int index)
{
    OcrProviderBase *provider = this->provider(index);
    if (!provider) {
        logging::info("No text recognition has the number {}", index);
        playSound(false);
        return makeFinishedFuture(OcrResult());
    }
    const Request request{index, image.cacheKey(), provider->configurationHash()};
    if (const Answer *answer = findAnswer(request)) {
        logging::info("The text of this image is known");
        playSound(true);
        return makeFinishedFuture(answer->result);
    }

    m_current.cancel();
    const int number = ++m_workNumber;
    setTrayStatus(TrayStatus::Busy);
    logging::info("Reading the text of an image with provider {}", index);
    const auto finish = [=, this](const OcrResult &result) {
        keepAnswer(request, result);
        if (number == m_workNumber)
            endWork(result);
        return result;
    };
    const auto giveUp = [=, this] {
        if (number != m_workNumber)
            return;
        if (m_current.isCanceled())
            setTrayStatus(TrayStatus::Normal); // nobody waits for the text any more
        else
            endWork(OcrResult(tr("The text recognition broke off.")));
    };
    m_current =
        FutureChain::observe(provider->ocr(image, languageFor(index, provider))).context(this, finish, giveUp).future();
    return m_current;
}

const OcrWorker::Answer *OcrWorker::findAnswer(const Request &request) const
{
    const auto isAsked = [&](const Answer &answer) { return answer.request == request; };
    const auto found = std::find_if(m_answers.cbegin(), m_answers.cend(), isAsked);
    return found == m_answers.cend() ? nullptr : &*found;
}

void OcrWorker::keepAnswer(const Request &request, const OcrResult &result)
{
    constexpr int mostAnswers = 25;
    if (result.text.isEmpty())
        return;
    m_answers.removeIf([&](const Answer &answer) { return answer.request == request; });
    m_answers.append({request, result});
    if (m_answers.size() > mostAnswers)
        m_answers.removeFirst();
}

void OcrWorker::endWork(const OcrResult &result)
{
    constexpr int noticeTime = 8000;
    setTrayStatus(TrayStatus::Normal);
    playSound(!result.text.isEmpty());
    if (!result.text.isEmpty()) {
        logging::info("The text was read: {} characters", result.text.size());
    } else if (result.errorMessage.isEmpty()) {
        logging::info("No text was found in the image");
        showBubble({tr("Text not recognized"),
                    tr("No text was found in the image."),
                    QSystemTrayIcon::Information,
                    noticeTime,
                    {}});
    } else {
        logging::error("The text can't be read: {}", result.errorMessage);
        showBubble({tr("Text not recognized"), result.errorMessage, QSystemTrayIcon::Warning, noticeTime, {}});
    }
}

void OcrWorker::playSound(bool success)
{
    const Settings *settings = Settings::instance();
    if (!settings->value(keys::ocrPlaySound).toBool())
        return;
    if (success)
        SoundPlayer::instance()->playAsync(soundPath(settings->value(keys::ocrSoundFile).toString()));
    else
        QApplication::beep();
}

void OcrWorker::onSettingUpdated(const QString &key)
{
    if (key.startsWith(QLatin1String("OCR/baidu_")))
        m_baidu->reset();
}
