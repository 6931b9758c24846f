/*
 * Gives monitors with changing XWAYLAND numbers a lasting name. The name is chosen the first time
 * a number is seen and kept in m_firstNames; m_known remembers where each monitor was last.
 */
#include "utils/system/monitornames.h"

#include <algorithm>

namespace {

bool isNumbered(const Monitor &monitor) { return monitor.name.startsWith(u"XWAYLAND"); }

// With another scale it may have come back with another geometry.
QString takeLikeliest(QList<Monitor> &missing, const Monitor &monitor)
{
    if (missing.isEmpty())
        return monitor.name;
    const auto isThere = [&monitor](const Monitor &other) { return other.geometry == monitor.geometry; };
    const auto found = std::find_if(missing.cbegin(), missing.cend(), isThere);
    // Taking the entry out keeps two new monitors from getting the same name.
    return missing.takeAt(found == missing.cend() ? 0 : found - missing.cbegin()).name;
}

} // namespace

void MonitorNames::replaceIn(QList<Monitor> &monitors)
{
    const auto isNamed = [](const QString &name) {
        return [name](const Monitor &other) { return other.name == name; };
    };
    // Names of connected monitors are removed before any is given out. If XWAYLAND0 went and
    // XWAYLAND5 came without a connector, the new one is called XWAYLAND0.
    QList<Monitor> missing = m_known;
    for (const Monitor &monitor : std::as_const(monitors))
        missing.removeIf(isNamed(firstNameOf(monitor.name)));
    for (Monitor &monitor : monitors) {
        if (!isNumbered(monitor))
            continue;
        if (!m_firstNames.contains(monitor.name))
            m_firstNames.insert(monitor.name,
                                monitor.connector.isEmpty() ? takeLikeliest(missing, monitor) : monitor.connector);
        monitor.name = firstNameOf(monitor.name);
        m_known.removeIf(isNamed(monitor.name));
        m_known << monitor;
    }
}
