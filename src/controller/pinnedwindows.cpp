#include "controller/pinnedwindows.h"

void PinnedWindows::updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos)
{
    m_lastSnipPos = snipPos;
    m_lastCopyScale = dpr;
    m_lastCornerRadius = cornerRadius;
}
