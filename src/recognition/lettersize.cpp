#include "recognition/lettersize.h"

#include <QImage>
#include <QList>
#include <algorithm>
#include <cstdlib>

namespace {

constexpr int mostWidth = 128; // of a dozen letters: nearly always one rises above the others and one hangs down
constexpr int smallestLine = 6;
constexpr int largestLine = 48;

// How often each row of the column changes between light and dark
QList<int> changesInRows(const QImage &gray, int left, int width)
{
    constexpr int visibleChange = 24;
    QList<int> changes(gray.height());
    for (int y = 0; y < gray.height(); ++y) {
        const uchar *row = gray.constScanLine(y) + left;
        for (int x = 1; x < width; ++x)
            changes[y] += std::abs(row[x] - row[x - 1]) > visibleChange;
    }
    return changes;
}

// Borders of windows change all rows alike, so a line of letters begins where a row changes more often than most.
void addLineHeights(const QList<int> &changes, QList<int> &heights)
{
    QList<int> sorted = changes;
    const auto quietest = sorted.begin() + sorted.size() / 5;
    std::nth_element(sorted.begin(), quietest, sorted.end());
    int height = 0;
    for (qsizetype y = 0; y <= changes.size(); ++y) {
        if (y < changes.size() && changes[y] > *quietest) {
            ++height;
            continue;
        }
        if (height >= smallestLine && height <= largestLine)
            heights.append(height);
        height = 0;
    }
}

} // namespace

int letterSize(const QImage &image)
{
    const QImage gray = image.convertToFormat(QImage::Format_Grayscale8);
    const int columnWidth = qMin(gray.width(), mostWidth);
    QList<int> heights;
    for (int left = 0; left + columnWidth <= gray.width() && columnWidth > 0; left += columnWidth)
        addLineHeights(changesInRows(gray, left, columnWidth), heights);
    if (heights.isEmpty())
        return gray.height();
    const auto middle = heights.begin() + heights.size() / 2;
    std::nth_element(heights.begin(), middle, heights.end());
    return *middle;
}
