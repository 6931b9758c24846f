#include "ui/filters/stackblur.h"

#include "utils/async/jobpart.h"

#include <QThread>
#include <algorithm>
#include <array>
#include <vector>

namespace {

constexpr int maxRadius = 254;           // the last for which the sums fit into 32 bits
constexpr int sharedWorkPixels = 200000; // smaller images aren't worth the thread pool
constexpr int pixelBytes = 4;
constexpr int stripBytes = 16 * pixelBytes; // columns that are blurred together, one cache line

// Dividing a sum by (radius + 1)² is multiplying it and shifting the product.
struct Divisor
{
    explicit Divisor(int radius)
    {
        const quint32 weight = quint32(radius + 1) * quint32(radius + 1);
        shift = 9 + (31 - qCountLeadingZeroBits(weight));
        multiplier = quint32(((quint64(1) << shift) + weight - 1) / weight);
    }

    quint32 multiplier = 0;
    int shift = 0;
};

struct BlurInfo
{
    uchar *pixels = nullptr;
    qsizetype bytesPerLine = 0;
    int width = 0;
    int height = 0;
    int radius = 0;
    int jobCount = 1;
    int job = 0;
    std::vector<uchar> stack; // the 2 × radius + 1 pixels around the current one, as they were
};

// Blurs `count` positions that lie `step` bytes apart, `Width` neighbouring bytes at once. The weights fall from
// radius + 1 in the middle to 1 at both ends; beyond the first and last position their pixels go on.
template <int Width> void blurLine(uchar *first, qsizetype step, int count, int radius, uchar *stack)
{
    using Sums = std::array<quint32, Width>;
    const Divisor divisor(radius);
    const int stackSize = 2 * radius + 1;
    Sums sum = {};
    Sums incoming = {};
    Sums outgoing = {};

    for (int i = 0; i <= radius; ++i) {
        uchar *slot = stack + i * Width;
        for (int b = 0; b < Width; ++b) {
            slot[b] = first[b];
            sum[b] += quint32(first[b]) * quint32(i + 1);
            outgoing[b] += first[b];
        }
    }
    for (int i = 1; i <= radius; ++i) {
        const uchar *pixel = first + std::min(i, count - 1) * step;
        uchar *slot = stack + (radius + i) * Width;
        for (int b = 0; b < Width; ++b) {
            slot[b] = pixel[b];
            sum[b] += quint32(pixel[b]) * quint32(radius + 1 - i);
            incoming[b] += pixel[b];
        }
    }

    int middle = radius;
    uchar *target = first;
    const uchar *next = first + std::min(radius, count - 1) * step;
    for (int i = 0; i < count; ++i, target += step) {
        if (i + radius + 1 < count)
            next += step;
        int oldest = middle + stackSize - radius;
        if (oldest >= stackSize)
            oldest -= stackSize;
        if (++middle == stackSize)
            middle = 0;
        uchar *replaced = stack + oldest * Width;
        const uchar *passed = stack + middle * Width;

        std::array<uchar, Width> entering; // the line overlaps the target as far as the compiler knows
        std::copy_n(next, Width, entering.begin());
        std::array<uchar, Width> result;
        for (int b = 0; b < Width; ++b) {
            result[b] = uchar((sum[b] * divisor.multiplier) >> divisor.shift);
            sum[b] -= outgoing[b];
            outgoing[b] -= replaced[b];
            incoming[b] += entering[b];
            sum[b] += incoming[b];
        }
        std::copy_n(entering.begin(), Width, replaced);
        std::copy_n(result.begin(), Width, target);
        for (int b = 0; b < Width; ++b) {
            outgoing[b] += passed[b];
            incoming[b] -= passed[b];
        }
    }
}

void stackBlurRows(BlurInfo &info)
{
    const int end = int(qint64(info.job + 1) * info.height / info.jobCount);
    for (int y = int(qint64(info.job) * info.height / info.jobCount); y < end; ++y)
        blurLine<pixelBytes>(info.pixels + y * info.bytesPerLine, pixelBytes, info.width, info.radius,
                             info.stack.data());
}

void stackBlurColumns(BlurInfo &info)
{
    uchar *column = info.pixels + qint64(info.job) * info.width / info.jobCount * pixelBytes;
    uchar *const end = info.pixels + qint64(info.job + 1) * info.width / info.jobCount * pixelBytes;
    for (; end - column >= stripBytes; column += stripBytes)
        blurLine<stripBytes>(column, info.bytesPerLine, info.height, info.radius, info.stack.data());
    for (; column < end; column += pixelBytes)
        blurLine<pixelBytes>(column, info.bytesPerLine, info.height, info.radius, info.stack.data());
}

// A format with one byte for each channel whose colours may be added up.
QImage::Format workingFormat(const QImage &image)
{
    switch (image.format()) {
    case QImage::Format_RGB32:
    case QImage::Format_ARGB32_Premultiplied:
    case QImage::Format_RGBX8888:
    case QImage::Format_RGBA8888_Premultiplied:
        return image.format();
    default:
        return image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32;
    }
}

} // namespace

void stackBlur(QImage &image, double radius)
{
    const int pixelRadius = radius > 0 ? qRound(std::min(radius, double(maxRadius))) : 0; // it may be no number
    if (pixelRadius <= 0 || image.isNull())
        return;

    const QImage::Format format = image.format();
    image.convertTo(workingFormat(image));

    const bool isShared = qint64(image.width()) * image.height() > sharedWorkPixels;
    const int jobCount = isShared ? std::max(1, QThread::idealThreadCount()) : 1;
    BlurInfo whole;
    whole.pixels = image.bits();
    whole.bytesPerLine = image.bytesPerLine();
    whole.width = image.width();
    whole.height = image.height();
    whole.radius = pixelRadius;
    whole.jobCount = jobCount;
    whole.stack.resize(size_t(2 * pixelRadius + 1) * stripBytes);
    if (jobCount == 1) {
        stackBlurRows(whole);
        stackBlurColumns(whole);
    } else {
        std::vector<BlurInfo> jobs(size_t(jobCount), whole);
        for (int job = 0; job < jobCount; ++job)
            jobs[size_t(job)].job = job;
        finishInParts(jobs, stackBlurRows);
        finishInParts(jobs, stackBlurColumns);
    }

    if (format == QImage::Format_ARGB32 || format == QImage::Format_RGBA8888)
        image.convertTo(format);
}
