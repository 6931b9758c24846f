#pragma once

#include <Qt>

// Keep a pinned window above all others if it is to be there, and let it have the keyboard after a click, in this kind
// of session.
Qt::WindowFlags pinnedWindowFlags(bool isTopmost = true);
