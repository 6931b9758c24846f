#pragma once

#include <QByteArray>
#include <QCryptographicHash>
#include <QList>
#include <QRectF>
#include <QString>
#include <QStringList>

class QTextLayout;

// Lays the text out without a width limit, line below line, and returns its size at (0, 0).
QRectF layoutTextSize(QTextLayout &layout);

// True when the text contains a match of one of the wildcard patterns.
bool matchesAnyWildcard(const QString &text, const QStringList &patterns, Qt::CaseSensitivity sensitivity);

// The keys as the user's language calls them: "Strg + C" in place of "Ctrl + C".
QString localizedKeys(QString keys);

QByteArray hashOfByteArrays(const QList<QByteArray> &parts, QCryptographicHash::Algorithm algorithm);
