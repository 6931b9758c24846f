#pragma once

#include <QList>
#include <QString>
#include <QUrl>

// The addresses of the web services that the program speaks to. Each can be replaced by an environment variable,
// which tests use for servers of their own.
enum class Service { Baidu, Tencent, Ocrspace, Website };

namespace serviceaddresses {

struct Entry
{
    const char *builtIn;
    const char *variable;
};

inline Entry entry(Service service)
{
    switch (service) {
    case Service::Baidu:
        return {"https://aip.baidubce.com", "CORVELLA_URL_BAIDU"};
    case Service::Tencent:
        return {"https://ocr.tencentcloudapi.com", "CORVELLA_URL_TENCENT"};
    case Service::Ocrspace:
        return {"https://api.ocr.space", "CORVELLA_URL_OCRSPACE"};
    case Service::Website:
        break;
    }
    return {"https://corvella.invalid", "CORVELLA_URL_WEBSITE"};
}

inline const char feedsVariable[] = "CORVELLA_URL_FEEDS";

} // namespace serviceaddresses

inline QUrl serviceAddress(Service service)
{
    const auto entry = serviceaddresses::entry(service);
    return QUrl(qEnvironmentVariable(entry.variable, QString::fromLatin1(entry.builtIn)));
}

inline const QString contactAddress = QStringLiteral("hello@corvella.invalid");

// Update feeds. Replaced addresses are exempt from the rules for hosts and https.
inline bool areFeedAddressesReplaced() { return qEnvironmentVariableIsSet(serviceaddresses::feedsVariable); }

inline QList<QUrl> updateFeedAddresses()
{
    const QString builtIn = QStringLiteral("https://updates1.corvella.invalid/feed.xml;"
                                           "https://updates2.corvella.invalid/feed.xml;"
                                           "https://updates3.corvella.invalid/feed.xml");
    QList<QUrl> addresses;
    const QString texts = qEnvironmentVariable(serviceaddresses::feedsVariable, builtIn);
    for (const QString &text : texts.split(QLatin1Char(';'), Qt::SkipEmptyParts))
        addresses.append(QUrl(text));
    return addresses;
}

// The name whose TXT records list further feeds, and the name server to ask: empty for the system's.
inline QString feedListDnsName()
{
    return qEnvironmentVariable("CORVELLA_DNS_NAME", QStringLiteral("updates.corvella.invalid"));
}

inline QString feedListDnsServer() { return qEnvironmentVariable("CORVELLA_DNS_SERVER"); }

// Hosts that may serve a feed: these and everything below them. The first is the program's own, whose servers are
// told the version.
inline const QStringList feedHostSuffixes = {
    QStringLiteral("corvella.invalid"), QStringLiteral("corvella-mirror1.invalid"),
    QStringLiteral("corvella-mirror2.invalid"), QStringLiteral("corvella-mirror3.invalid")};

// Equal to the suffix or a host below it, not one that merely ends in the same letters.
inline bool isHostBelow(const QString &host, const QString &suffix)
{
    return host == suffix || host.endsWith(QLatin1Char('.') + suffix);
}
