#pragma once

#include "app/broadcaster.h"

inline const QString noticeTitle = QStringLiteral("Corvella"); // of all notices of the controller

inline void showNotice(const Bubble &bubble) { emit Broadcaster::instance()->requestBubble(bubble); }
