/*
 * Builds the texts that present the program and its website, and tells web addresses from other
 * text. The website's address comes from serviceAddress() without a closing slash, so that a path
 * can be appended. The Chinese pages go by the default QLocale, which loadTranslations() sets,
 * while the user agent takes its language from the settings.
 */
#include "utils/text/webtext.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/serviceaddresses.h"

#include <QCoreApplication>
#include <QLocale>
#include <QOperatingSystemVersion>
#include <QRandomGenerator>
#include <QRegularExpression>
#include <QSysInfo>
#include <bit>

namespace {

bool isChineseLocale() { return QLocale().language() == QLocale::Chinese; }

QString operatingSystemText()
{
    static const auto current = QOperatingSystemVersion::current();
    if (current.name().isEmpty())
        return QSysInfo::prettyProductName();
    return QStringLiteral("%1 %2.%3").arg(current.name()).arg(current.majorVersion()).arg(current.minorVersion());
}

QString websiteBase() { return serviceAddress(Service::Website).toString(QUrl::StripTrailingSlash); }

} // namespace

QString buildUserAgent()
{
    // One call with several arguments fills all places in a single pass, so a percent sign in a
    // value isn't taken for a place.
    return QStringLiteral("Corvella/%1 (%2; %3; %4; %5; %6)%7")
        .arg(QCoreApplication::applicationVersion(), operatingSystemText(), QSysInfo::currentCpuArchitecture(),
             QLocale::system().name(), QStringLiteral("Qt " QT_VERSION_STR),
             Settings::instance()->value(keys::language).toString(), QString());
}

QString websiteUrl() { return websiteBase() + (isChineseLocale() ? QStringLiteral("/zh-cn") : QString()); }

QString localizedLinkText()
{
    return QStringLiteral("%1/%2").arg(websiteBase(),
                                       isChineseLocale() ? QStringLiteral("zh-cn/docs") : QStringLiteral("docs"));
}

bool isWebUrl(const QString &text, QString *scheme)
{
    const QUrl url(text, QUrl::StrictMode);
    if (text.isEmpty() || !url.isValid() || url.isLocalFile())
        return false;
    // Set to an empty text when there is no scheme; after the return above the caller's value
    // stays as it was.
    if (scheme)
        *scheme = url.scheme();
    if (!url.scheme().isEmpty())
        return true;
    // Without a scheme only "www." or a path tell a host from a file name such as notes.txt.
    static const QRegularExpression address(
        QStringLiteral("^(?:www\\.[\\w-]+(?:\\.[\\w-]+)*|(?:[\\w-]+\\.)+[A-Za-z]{2,}(?=/))(?:/\\S*)?$"));
    return address.match(text).hasMatch();
}

QString randomAlphabetString(int count)
{
    constexpr char16_t alphabet[] = u"abcdefghijklmnopqrstuvwxyz";
    constexpr int size = std::size(alphabet) - 1;
    // 26 letters round up to 32, so the mask is 31. Values from 26 to 31 are drawn again below;
    // taking a remainder would favour the letters a to f.
    constexpr quint64 mask = std::bit_ceil(unsigned(size)) - 1;

    QString text;
    while (text.size() < count) {
        const quint64 index = QRandomGenerator64::global()->generate() & mask;
        if (index < size)
            text.append(QChar(alphabet[index]));
    }
    return text;
}
