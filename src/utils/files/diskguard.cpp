#include "utils/files/diskguard.h"

#ifdef NDEBUG

void expectWaiting(const QString &) {}
void guardWindows(bool) {}
WaitingAllowed::WaitingAllowed(const char *) {}
WaitingAllowed::~WaitingAllowed() = default;

#else

static thread_local bool drawsWindows = false;
static thread_local int allowances = 0;

void expectWaiting(const QString &path)
{
    const bool isBuiltIn = path.isEmpty() || path.startsWith(u':');
    if (drawsWindows && allowances == 0 && !isBuiltIn)
        qFatal("The thread that draws the windows may have to wait for %s", qPrintable(path));
}

void guardWindows(bool isOn) { drawsWindows = isOn; }
WaitingAllowed::WaitingAllowed(const char *) { ++allowances; }
WaitingAllowed::~WaitingAllowed() { --allowances; }

#endif

QFileInfo lookAt(const QString &path)
{
    expectWaiting(path);
    return QFileInfo(path);
}
