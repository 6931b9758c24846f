#pragma once

#include <QString>

QString buildUserAgent();
QString websiteUrl();        // in the user's language
QString localizedLinkText(); // the address of the help pages in the user's language
bool isWebUrl(const QString &text, QString *scheme = nullptr);
QString randomAlphabetString(int count); // letters a to z
