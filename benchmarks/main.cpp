/*
 * Runs the benchmarks chosen on the command line, all under one QApplication.
 */
#include "utils/system/freememory.h"

#include <QApplication>
#include <QLoggingCategory>
#include <benchmark/benchmark.h>

int main(int argc, char **argv)
{
    returnFreeMemory();                                              // as the program does
    QLoggingCategory::setFilterRules("*.debug=false\n*.info=false"); // the figures are to be read
    // Takes Qt's own options out of the arguments, so that they are not reported as unrecognized
    // below.
    QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
