// Writes the program's two sounds: makesounds SHUTTER.wav DONE.wav

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <vector>

namespace {

constexpr int sampleRate = 44100;
constexpr double fullScale = 32767;
constexpr double loudestPeak = 0.5;

using Samples = std::vector<double>;

struct Click
{
    double start; // seconds
    double length;
    double pitch; // Hz, the middle of the noise
    double loudness;
};

struct Note
{
    double start;
    double pitch;
    double loudness;
};

Samples silence(double seconds) { return Samples(size_t(seconds * sampleRate)); }

// Noise through a resonance, dying away: metal on metal.
void add(Samples &samples, const Click &click)
{
    constexpr double sharpness = 0.93;
    const double turn = 2 * std::numbers::pi * click.pitch / sampleRate;
    const double first = 2 * sharpness * std::cos(turn);
    const double second = -sharpness * sharpness;
    uint32_t random = 12345;
    double last = 0;
    double beforeLast = 0;
    for (size_t i = size_t(click.start * sampleRate); i < samples.size(); ++i) {
        const double time = double(i) / sampleRate - click.start;
        random = random * 1664525 + 1013904223;
        const double noise = double(random) / 0x80000000u - 1;
        const double value = noise * std::exp(-time / click.length) + first * last + second * beforeLast;
        beforeLast = last;
        last = value;
        samples[i] += click.loudness * value;
    }
}

// A soft bell: the overtones fade before the ground tone does.
void add(Samples &samples, const Note &note)
{
    constexpr double attack = 0.004;
    constexpr struct
    {
        double ratio, loudness, length;
    } partials[] = {{1, 1, 0.22}, {2, 0.35, 0.12}, {3.01, 0.12, 0.06}};
    for (size_t i = size_t(note.start * sampleRate); i < samples.size(); ++i) {
        const double time = double(i) / sampleRate - note.start;
        for (const auto &partial : partials) {
            samples[i] += note.loudness * partial.loudness * std::min(1.0, time / attack) *
                          std::exp(-time / partial.length) *
                          std::sin(2 * std::numbers::pi * note.pitch * partial.ratio * time);
        }
    }
}

void write(std::ofstream &file, uint32_t value, int bytes)
{
    for (int i = 0; i < bytes; ++i)
        file.put(char(value >> (8 * i)));
}

bool save(const char *path, const Samples &samples)
{
    constexpr int sampleSize = 2;
    constexpr double fadeOut = 0.02; // no click at the end
    double peak = 0;
    for (const double sample : samples)
        peak = std::max(peak, std::abs(sample));

    std::ofstream file(path, std::ios::binary);
    const auto dataSize = uint32_t(samples.size() * sampleSize);
    file << "RIFF";
    write(file, 36 + dataSize, 4);
    file << "WAVEfmt ";
    write(file, 16, 4);
    write(file, 1, 2); // PCM
    write(file, 1, 2); // mono
    write(file, sampleRate, 4);
    write(file, sampleRate * sampleSize, 4);
    write(file, sampleSize, 2);
    write(file, 8 * sampleSize, 2);
    file << "data";
    write(file, dataSize, 4);
    for (size_t i = 0; i < samples.size(); ++i) {
        const double fade = std::min(1.0, double(samples.size() - i) / (fadeOut * sampleRate));
        write(file, uint32_t(int32_t(std::lround(samples[i] / peak * loudestPeak * fade * fullScale))), sampleSize);
    }
    return bool(file.flush());
}

} // namespace

int main(int argc, char **argv)
{
    if (argc != 3)
        return 2;

    Samples shutter = silence(0.16);
    add(shutter, Click{0, 0.006, 2600, 0.8});
    add(shutter, Click{0.055, 0.012, 1700, 1});

    Samples done = silence(0.7);
    add(done, Note{0, 659.26, 0.8});
    add(done, Note{0.09, 987.77, 1});

    return save(argv[1], shutter) && save(argv[2], done) ? 0 : 1;
}
