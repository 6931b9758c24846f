/*
 * Measures the program with many pinned images: starting with them, saving them and switching to
 * another group. A fixture starts the controller with an emptied data folder, pins generated
 * pictures and saves them, so that a later start finds them on the disk. The references do the
 * bare work on the same files, decoding the pictures or writing the same bytes. For the switch the
 * longest single round of the event loop is reported instead of the whole duration.
 */
#include "controller/corvella.h"
#include "paster/paster.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "process.h"
#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"
#include "utils/images/imagefile.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QSaveFile>

#include <benchmark/benchmark.h>

#include <functional>
#include <memory>

// Starting with pinned images, keeping them and exchanging them.

namespace {

const QSize pictureSize(760, 420); // 25 of them fill the screen of the benchmarks

// The number shifts the red gradient, so that pictures with different numbers differ. The largest
// red value for number 0 is 759 * 3 / 16 = 142, and green and blue stay lower, so nothing
// overflows a channel.
QImage photo(int number)
{
    QImage image(pictureSize, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto *line = reinterpret_cast<QRgb *>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x)
            line[x] = qRgb((x * 3 + number) / 16, (y * 5) / 16, (x ^ y) & 0x3f);
    }
    return image;
}

void waitFor(const std::function<bool()> &isDone)
{
    while (!isDone())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 20);
}

// The program with so many pins, all on the disk
class Pins
{
public:
    explicit Pins(int count, const QSize &size = pictureSize)
    {
        initSettings();
        // Must come before the controller is made, or it would start with what an earlier run has
        // left there.
        QDir(QFileInfo(historyFilePath()).path()).removeRecursively();
        start();
        // Five columns and five rows: pin 7 goes to column 2 and row 1, at (1520, 420). Pin 25
        // starts again at the upper left, so 50 pins lie in pairs.
        for (int i = 0; i < count; ++i)
            windows()->pasteImage(photo(i).copy(QRect({}, size)), {.pos = {760 * (i % 5), 420 * (i / 5 % 5)}});
        controller->saveData();
    }
    ~Pins() { controller.reset(); }

    // The new controller is built before the assignment frees an old one. Reset the old one first,
    // or two of them exist for a moment.
    void start()
    {
        controller = std::make_unique<Corvella>();
        windows()->setProperty("flash_after_switch", false);
        waitFor([this] { return groups()->whenSwitched().isFinished(); });
    }
    // Looked up on each call, because a restart replaces the controller and a kept pointer would
    // dangle.
    PinnedWindows *windows() const { return controller->findChild<PinnedWindows *>(); }
    ImageGroups *groups() const { return controller->findChild<ImageGroups *>(); }

    std::unique_ptr<Corvella> controller;
};

void BM_startWithPins(benchmark::State &state)
{
    Pins pins(int(state.range(0)));
    for (auto _ : state) {
        state.PauseTiming();
        // Ending the old program is not part of a start and stays untimed.
        pins.controller.reset();
        state.ResumeTiming();
        pins.start();
    }
}
BENCHMARK(BM_startWithPins)->Arg(20)->Unit(benchmark::kMillisecond)->Iterations(3);

// Only decodes the pictures, one after the other.
void BM_startWithPins_reference(benchmark::State &state)
{
    const Pins pins(int(state.range(0)));
    const QDir folder(pins.windows()->folder());
    const QStringList names = folder.entryList({"pin-*"}, QDir::Files);
    for (auto _ : state) {
        for (const QString &name : names)
            benchmark::DoNotOptimize(loadImageFile(folder.filePath(name)));
    }
}
BENCHMARK(BM_startWithPins_reference)->Arg(20)->Unit(benchmark::kMillisecond)->Iterations(3);

void BM_savePins(benchmark::State &state)
{
    const Pins pins(int(state.range(0)), {200, 100});
    for (auto _ : state)
        pins.groups()->saveNow();
}
BENCHMARK(BM_savePins)->Arg(50)->Unit(benchmark::kMillisecond);

void BM_savePins_reference(benchmark::State &state)
{
    const Pins pins(int(state.range(0)), {200, 100});
    // Takes the bytes that the pins themselves have saved, so that both benchmarks write the same
    // amount. The file is replaced through a temporary one that is renamed on commit.
    const QByteArray bytes = readFileContents(pins.windows()->folder() + "/group.dat");
    for (auto _ : state) {
        QSaveFile file(pins.windows()->folder() + "/group.dat");
        file.open(QIODevice::WriteOnly);
        file.write(bytes);
        file.commit();
    }
}
BENCHMARK(BM_savePins_reference)->Arg(50)->Unit(benchmark::kMillisecond);

// The longest time in which no event is handled while another group comes up
void BM_groupSwitchPause(benchmark::State &state)
{
    const Pins pins(int(state.range(0)));
    pins.groups()->createGroup("Other");
    int target = 1;
    for (auto _ : state) {
        pins.groups()->switchToGroup(target);
        const QFuture<void> switched = pins.groups()->whenSwitched();
        qint64 longest = 0;
        QElapsedTimer timer;
        // Each pass times one round of event handling. If the rounds take 2, 30 and 5 ms, the
        // result is 30 ms.
        while (!switched.isFinished()) {
            timer.start();
            QCoreApplication::processEvents();
            longest = std::max(longest, timer.nsecsElapsed());
        }
        state.SetIterationTime(double(longest) / 1e9);
        // Alternates between 1 and 0, so that each round really changes the group.
        target = 1 - target;
    }
}
BENCHMARK(BM_groupSwitchPause)->Arg(20)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(6);

} // namespace
