#pragma once

#include <QString>

QString markdownToHtml(const QString &markdown); // for the framework's text browser
