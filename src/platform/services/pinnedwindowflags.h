#pragma once

#include <Qt>

// Keep a pinned window above all others, and let it have the keyboard after a click, in this kind of session.
Qt::WindowFlags pinnedWindowFlags();
