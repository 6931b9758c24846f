#pragma once

#include <QByteArray>
#include <QList>
#include <QStringList>

// The message in which a later start hands its command line to the running instance. The first argument, which for
// others is the program, is the folder in which the command was given.
//
// plain    the arguments in UTF-8 with a line feed between them
// framed   byte 0, the length of the rest (64 bits, big-endian), then each argument in UTF-8 with a byte 0 behind it
//
// A connection may cut a long message in pieces and a line feed may be part of an argument: such lists are framed.
QByteArray packArguments(const QStringList &arguments);
QStringList unpackArguments(const QByteArray &message); // reads both forms

// What the running instance answers when it begins with the command, and once it is done. Behind a failure comes what
// went wrong, in UTF-8 with a byte 0 at its end.
inline const QByteArray takenAnswer = QByteArrayLiteral("+");
inline const QByteArray doneAnswer = QByteArrayLiteral("0");
inline const QByteArray failedAnswer = QByteArrayLiteral("1");

// Puts together what one connection delivers.
class ForwardedMessageCollector
{
public:
    QList<QByteArray> add(const QByteArray &bytes); // the messages that are complete now

private:
    QByteArray m_pending;
};
