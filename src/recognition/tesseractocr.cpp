#include "recognition/tesseractocr.h"

#include "app/applog.h"
#include "recognition/lettersize.h"
#include "recognition/programrun.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/images/imageencoding.h"

#include <QFileInfo>
#include <QLocale>
#include <QProcess>
#include <QStandardPaths>

using FutureChain::observe;

namespace {

const QString languageOption = QStringLiteral("-l");

QString tesseractCode(const QString &localeName)
{
    const QLocale locale(localeName);
    if (locale.language() == QLocale::Chinese)
        return locale.script() == QLocale::TraditionalHanScript ? QStringLiteral("chi_tra") : QStringLiteral("chi_sim");
    return QLocale::languageToCode(locale.language(), QLocale::ISO639Part2T);
}

QStringList codesOfUser()
{
    QStringList codes;
    for (const QString &name : QLocale::system().uiLanguages())
        codes.append(tesseractCode(name));
    return codes;
}

// The first line of the list is a title.
QStringList installedLanguages(const ProgramOutcome &listing)
{
    QStringList names = QString::fromUtf8(listing.output).split(QLatin1Char('\n'), Qt::SkipEmptyParts).mid(1);
    const auto isNoLanguage = [](const QString &name) {
        return name == QLatin1String("osd") || name == QLatin1String("equ") || name.contains(QLatin1Char('/')) ||
               name.endsWith(QLatin1String("_vert"));
    };
    names.removeIf(isNoLanguage);
    return names;
}

// Tesseract misreads the small letters of usual windows. Larger ones than it needs take longer, and it then takes wide
// gaps between words for those between columns. By halves, as other steps blur the letters.
double growthForReading(int letterSize)
{
    constexpr int tinyLetters = 9;
    constexpr int smallLetters = 14;
    if (letterSize > smallLetters)
        return 1;
    return letterSize > tinyLetters ? 1.5 : 2;
}

QByteArray encodeForReading(const QImage &image)
{
    const double growth = growthForReading(letterSize(image));
    const QImage picture =
        growth > 1 ? image.scaled(growth * image.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : image;
    return encodeImageData(picture, DataEncoding::Raw);
}

OcrResult resultOf(const ProgramOutcome &outcome)
{
    if (outcome.exitCode == 0)
        return OcrResult::fromText(QString::fromUtf8(outcome.output).trimmed());
    const QString message = QString::fromUtf8(outcome.errors).trimmed();
    logging::error("tesseract ended with exit code {}, process error {}", outcome.exitCode, int(outcome.error));
    return OcrResult(message.isEmpty() ? TesseractOcr::tr("The program tesseract failed.") : message);
}

} // namespace

QStringList TesseractOcr::languagesToRead(const QStringList &installed, const QStringList &userLanguages)
{
    constexpr int many = 4;
    QStringList languages;
    for (const QString &code : userLanguages + QStringList{QStringLiteral("eng")}) {
        if (installed.contains(code) && !languages.contains(code))
            languages.append(code);
    }
    if (installed.size() > many && !languages.isEmpty())
        return languages;
    languages += installed;
    languages.removeDuplicates();
    return languages.mid(0, many);
}

size_t TesseractOcr::configurationHash() const
{
    const Settings *settings = Settings::instance();
    return qHash(settings->value(keys::ocrTesseractExecutable).toString() +
                     settings->value(keys::ocrTesseractOptions).toString(),
                 0);
}

QString TesseractOcr::executable()
{
    const QString path = Settings::instance()->value(keys::ocrTesseractExecutable).toString();
    if (!path.isEmpty() && askDisk(path, [path] { return QFileInfo(path).isFile(); }).value_or(false))
        return path;
    if (!path.isEmpty())
        logging::warn("The tesseract program isn't there: {}", path);
    return QStandardPaths::findExecutable(QStringLiteral("tesseract"));
}

QFuture<OcrResult> TesseractOcr::ocr(const QImage &image, const QString &)
{
    const QString program = executable();
    if (program.isEmpty()) {
        return makeFinishedFuture(OcrResult(tr("Install the package tesseract-ocr, or choose a web service in the "
                                               "preferences and enter your keys for it.")));
    }

    const QFuture<QByteArray> picture = runInBackground(WaitsFor::Nothing, encodeForReading, image);
    const auto read = [picture, this](const QStringList &words) {
        return observe(runProgram(words.constFirst(), words.mid(1), picture, this)).context(this, resultOf).future();
    };
    return observe(command(program, this)).context(this, read).future();
}

QFuture<QStringList> TesseractOcr::command(const QString &program, QObject *context)
{
    const QStringList words{program, QStringLiteral("stdin"), QStringLiteral("stdout")};
    const QStringList options =
        QProcess::splitCommand(Settings::instance()->value(keys::ocrTesseractOptions).toString());
    if (options.contains(languageOption))
        return makeFinishedFuture(words + options);
    const auto addLanguages = [words, options](const ProgramOutcome &listing) {
        const QStringList languages = languagesToRead(installedLanguages(listing), codesOfUser());
        const QStringList chosen{languageOption, languages.join(QLatin1Char('+'))};
        return words + (languages.isEmpty() ? QStringList() : chosen) + options;
    };
    const QFuture<ProgramOutcome> listing =
        runProgram(program, {QStringLiteral("--list-langs")}, makeFinishedFuture(QByteArray()), context);
    return observe(listing).context(context, addLanguages).future();
}
