#pragma once

#include <limits>

// The z values of the capture window's overlays: always above the annotations.
namespace overlayorder {
inline constexpr double tips = std::numeric_limits<double>::max();
inline constexpr double crossLines = 0.96 * tips;
inline constexpr double mask = 0.97 * tips;
inline constexpr double controls = 0.98 * tips;
inline constexpr double markers = 0.99 * tips;
} // namespace overlayorder
