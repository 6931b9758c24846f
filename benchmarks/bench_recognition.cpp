/*
 * Measures reading text and barcodes from a generated page, each against the bare tool: the
 * tesseract command and the ZXing library. Text is read by a worker that returns a future, so the
 * benchmark keeps the event loop running and also notes how long it stood still. A further
 * benchmark asks for the same image again and expects the result to be there at once. Rounds
 * without a result are reported as errors, so that a failure can't pass for a fast run.
 */
#include "process.h"
#include "recognition/barcodereader.h"
#include "recognition/ocrworker.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/readableimages.h"

#define ZX_USE_UTF8
#include <ZXing/ReadBarcode.h>
#include <benchmark/benchmark.h>

#include <QApplication>
#include <QElapsedTimer>
#include <QPainter>
#include <QProcess>
#include <QTimer>

namespace {

// A window full of text, and one with a code in it
QImage page(bool hasCode)
{
    QString text;
    for (int i = 0; i < 40; ++i)
        text += QStringLiteral("Line %1: the quick brown fox jumps over the lazy dog near the river bank.\n").arg(i);
    const QImage letters = textPage(text, 13);
    QImage image(1280, 800, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.drawImage(0, 0, letters);
    // Drawn after the text, so that the code covers the letters beneath it.
    if (hasCode)
        painter.drawImage(900, 300, qrCode("https://corvella.invalid/bench"));
    return image;
}

void useTesseract()
{
    initSettings();
    Settings::instance()->setValue(keys::ocrPlaySound, false);
    // An environment variable also reaches the tesseract process that text_reference() starts.
    qputenv("OMP_THREAD_LIMIT", "1"); // for both
}

void text_reference(benchmark::State &state)
{
    useTesseract();
    // The command reads its input from a file. It is written once before the loop, so saving it
    // isn't timed, but the start of the shell and of the program is.
    const QString file = QDir::tempPath() + "/bench-page.png";
    page(false).save(file);
    for (auto _ : state)
        QProcess::execute("sh", {"-c", "tesseract " + file + " stdout -l eng+deu >/dev/null 2>&1"});
    QFile::remove(file);
}

// `pause` is the longest time for which the windows stood still.
void text(benchmark::State &state)
{
    useTesseract();
    const QImage picture = page(false);
    qint64 pause = 0;
    QElapsedTimer sinceTick;
    QTimer ticks;
    // The timer should fire each millisecond. If the event loop is blocked for 40 ms, the next
    // tick comes that much later and restart() returns about 40, which stays as the largest value.
    QObject::connect(&ticks, &QTimer::timeout, &ticks, [&] { pause = std::max(pause, sinceTick.restart()); });
    ticks.start(1);
    for (auto _ : state) {
        const QImage image = picture.copy(); // unknown to the cache
        // Started again for each round, so that the copy of the picture doesn't count as a pause.
        sinceTick.start();
        const QFuture<OcrResult> reading = OcrWorker::instance()->recognize(image);
        while (!reading.isFinished())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        // The future is finished here, so result() doesn't block.
        if (reading.result().text.isEmpty())
            state.SkipWithError("no text");
    }
    state.counters["pause_ms"] = double(pause);
}

void repeatedText(benchmark::State &state)
{
    useTesseract();
    const QImage image = page(false);
    // The first reading is waited for in full, so that the rounds below ask for something already
    // known.
    const QFuture<OcrResult> first = OcrWorker::instance()->recognize(image);
    while (!first.isFinished())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    for (auto _ : state) {
        // No event is handled between the request and the test, so the future has to be finished
        // when it is returned.
        if (!OcrWorker::instance()->recognize(image).isFinished())
            state.SkipWithError("not known");
    }
}

void barcode_reference(benchmark::State &state)
{
    const QImage image = page(true);
    ZXing::DecodeHints options;
    options.setTryCode39ExtendedMode(true);
    options.setMaxNumberOfSymbols(1);
    for (auto _ : state) {
        // Format_RGB32 lies in memory as blue, green, red and an unused byte on little-endian
        // machines. A row is 1280 * 4 = 5120 bytes without padding, so no row stride has to be
        // given.
        const ZXing::ImageView view(image.constBits(), image.width(), image.height(), ZXing::ImageFormat::BGRX);
        benchmark::DoNotOptimize(ZXing::ReadBarcodes(view, options));
    }
}

void barcode(benchmark::State &state)
{
    const QImage image = page(true);
    for (auto _ : state) {
        if (Barcodes::decodeImage(image, 1).isEmpty())
            state.SkipWithError("no code");
    }
}

} // namespace

// The names are given here because the functions have shorter ones than the reports should show.
BENCHMARK(text_reference)->Name("BM_recognize_text_reference")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(text)->Name("BM_recognize_text")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(repeatedText)->Name("BM_recognize_text_again")->UseRealTime();
BENCHMARK(barcode_reference)->Name("BM_read_barcode_reference")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(barcode)->Name("BM_read_barcode")->UseRealTime()->Unit(benchmark::kMillisecond);
