#include "platform/clipboard/clipboard.h"
#include "process.h"
#include "utils/files/backgroundsave.h"
#include "utils/images/jpegencoder.h"
#include "utils/images/pngencoder.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QLinearGradient>
#include <QPainter>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

namespace {

// A desktop with a wallpaper and windows full of text
const QImage &screenshot()
{
    static const QImage image = [] {
        QImage picture(3840, 2160, QImage::Format_ARGB32_Premultiplied);
        QPainter painter(&picture);
        QLinearGradient sky(0, 0, 3840, 2160);
        sky.setColorAt(0, QColor(20, 60, 140));
        sky.setColorAt(1, QColor(220, 140, 90));
        painter.fillRect(picture.rect(), sky);
        for (const QRect &window : {QRect(100, 100, 1700, 1900), QRect(1900, 200, 1800, 1200)}) {
            painter.fillRect(window, Qt::white);
            for (int y = window.top() + 30; y < window.bottom(); y += 22)
                painter.drawText(window.left() + 20, y,
                                 QString("The quick brown fox jumps over line %1. ").arg(y).repeated(6));
        }
        return picture;
    }();
    return image;
}

const QTemporaryDir &folder()
{
    static const QTemporaryDir dir;
    return dir;
}

// The longest time in which the event loop didn't turn until the future had finished
template <typename T> double longestPause(const std::function<QFuture<T>()> &start)
{
    QElapsedTimer turn;
    turn.start();
    const QFuture<T> future = start();
    qint64 longest = 0;
    do {
        QCoreApplication::processEvents();
        longest = std::max(longest, turn.nsecsElapsed());
        turn.restart();
    } while (!future.isFinished());
    return double(longest) / 1e9;
}

void savePng(benchmark::State &state)
{
    const QString path = folder().filePath("reference.png");
    const QImage image = screenshot().convertToFormat(QImage::Format_RGB32);
    for (auto _ : state)
        image.save(path);
}

} // namespace

static void BM_save_jpeg(benchmark::State &state)
{
    const QString path = folder().filePath("screen.jpg");
    const QImage image = screenshot().convertToFormat(QImage::Format_RGB32);
    for (auto _ : state)
        JpegEncoder::saveJpeg(path, image, 70, false, nullptr);
}
BENCHMARK(BM_save_jpeg)->Unit(benchmark::kMillisecond);

static void BM_save_jpeg_reference(benchmark::State &state) { savePng(state); }
BENCHMARK(BM_save_jpeg_reference)->Unit(benchmark::kMillisecond);

static void BM_encodePng(benchmark::State &state)
{
    const QImage image = screenshot().convertToFormat(QImage::Format_RGB32);
    for (auto _ : state)
        benchmark::DoNotOptimize(PngEncoder::encode(image));
}
BENCHMARK(BM_encodePng)->Unit(benchmark::kMillisecond)->UseRealTime();

static void BM_encodePng_reference(benchmark::State &state)
{
    const QImage image = screenshot().convertToFormat(QImage::Format_RGB32);
    for (auto _ : state) {
        QByteArray png;
        QBuffer buffer(&png);
        image.save(&buffer, "png");
    }
}
BENCHMARK(BM_encodePng_reference)->Unit(benchmark::kMillisecond)->UseRealTime();

// The pauses of the program stand beside the time that saving takes in all.
static void BM_pause_while_saving(benchmark::State &state)
{
    initSettings();
    const QString path = folder().filePath("screen.png");
    for (auto _ : state)
        state.SetIterationTime(longestPause<bool>([&] { return backgroundSave(screenshot(), path, false, false); }));
}
BENCHMARK(BM_pause_while_saving)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

static void BM_pause_while_saving_reference(benchmark::State &state) { savePng(state); }
BENCHMARK(BM_pause_while_saving_reference)->Unit(benchmark::kMillisecond);

static void BM_pause_while_copying(benchmark::State &state)
{
    initSettings();
    Clipboard::Options options;
    options.autoAlphaChannelRemoval = true;
    for (auto _ : state) {
        state.SetIterationTime(
            longestPause<void>([&] { return Clipboard::instance()->setImage(screenshot(), options); }));
    }
}
BENCHMARK(BM_pause_while_copying)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

static void BM_pause_while_copying_reference(benchmark::State &state) { savePng(state); }
BENCHMARK(BM_pause_while_copying_reference)->Unit(benchmark::kMillisecond);
