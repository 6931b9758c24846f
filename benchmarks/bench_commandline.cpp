#include "app/commandline.h"
#include "app/commandtext.h"

#include <QCommandLineParser>
#include <benchmark/benchmark.h>

namespace {

const QString text = QStringLiteral("snip --area 10 20 300 200 --delay 1.5 --no-shadow -o clipboard;pin");

void BM_parse_command_text(benchmark::State &state)
{
    for (auto _ : state) {
        const CommandLine line(argumentsOfCommand(text), false);
        benchmark::DoNotOptimize(line.valid);
    }
}
BENCHMARK(BM_parse_command_text)->Unit(benchmark::kMicrosecond);

// The framework's parser, which knows only the options of one command.
void BM_parse_command_text_reference(benchmark::State &state)
{
    for (auto _ : state) {
        QCommandLineParser parser;
        parser.addOptions({{"area", "", "x"}, {"delay", "", "s"}, {"no-shadow", ""}, {{"o", "output"}, "", "targets"}});
        benchmark::DoNotOptimize(parser.parse(text.split(QChar(u' '))));
    }
}
BENCHMARK(BM_parse_command_text_reference)->Unit(benchmark::kMicrosecond);

} // namespace
