/*
 * Packs a command line into one message, takes it apart again and finds the message borders in
 * what a connection delivers. Short lists without line feeds go as plain text, all others in a
 * frame that tells its length. The first byte alone decides between the two forms, for the
 * collector as for unpackArguments().
 */
#include "app/forwardedarguments.h"

#include <QtEndian>

#include <algorithm>

namespace {

constexpr qsizetype plainLimit = 16 * 1024;
constexpr char frameMark = '\0';
constexpr qsizetype headerSize = 1 + sizeof(quint64);

bool isFramed(const QByteArray &bytes) { return bytes.startsWith(frameMark); }

QByteArray frame(const QStringList &arguments)
{
    QByteArray body;
    for (const QString &argument : arguments)
        body += argument.toUtf8() + '\0';

    // Fills the whole header with byte 0, then writes the length behind the mark: "a" and "bc"
    // give a body of 5 bytes and a message of 14.
    QByteArray message(headerSize, frameMark);
    qToBigEndian(quint64(body.size()), message.data() + 1);
    return message + body;
}

} // namespace

QByteArray packArguments(const QStringList &arguments)
{
    const bool hasLineFeed = std::any_of(arguments.cbegin(), arguments.cend(),
                                         [](const QString &argument) { return argument.contains(QChar(u'\n')); });
    if (!hasLineFeed) {
        const QByteArray plain = arguments.join(QChar(u'\n')).toUtf8();
        if (plain.size() < plainLimit)
            return plain;
    }
    return frame(arguments);
}

QStringList unpackArguments(const QByteArray &message)
{
    if (!isFramed(message))
        return QString::fromUtf8(message).split(QChar(u'\n'));

    QStringList arguments;
    for (qsizetype start = headerSize; start < message.size();) {
        qsizetype end = message.indexOf('\0', start);
        // A last argument without its closing byte is still taken.
        if (end < 0)
            end = message.size();
        arguments << QString::fromUtf8(message.constData() + start, end - start);
        start = end + 1;
    }
    return arguments;
}

QList<QByteArray> ForwardedMessageCollector::add(const QByteArray &bytes)
{
    QList<QByteArray> messages;
    m_pending += bytes;
    while (!m_pending.isEmpty()) {
        // Plain text has no length, so all that is pending counts as one message.
        if (!isFramed(m_pending)) {
            messages << std::exchange(m_pending, {});
            break;
        }
        if (m_pending.size() < headerSize)
            break;
        const quint64 bodySize = qFromBigEndian<quint64>(m_pending.constData() + 1);
        // Compared without a sign, before the length is converted, so a huge one just keeps the
        // bytes waiting.
        if (quint64(m_pending.size() - headerSize) < bodySize)
            break;
        messages << m_pending.first(headerSize + qsizetype(bodySize));
        m_pending.remove(0, headerSize + qsizetype(bodySize));
    }
    return messages;
}
