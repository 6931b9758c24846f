#pragma once

#include <QString>

inline const QString noticeTitle = QStringLiteral("Corvella"); // of all notices of the controller
