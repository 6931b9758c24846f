#pragma once

#include <QByteArray>
#include <optional>
#include <vector>

// The steps that main takes before the controller exists.

// What the framework is to find in the environment while the application object is built. Programs that the user's
// commands start later are to find the values of the desktop session again.
class FrameworkEnvironment
{
public:
    FrameworkEnvironment();
    void restore();

private:
    struct Variable
    {
        QByteArray name;
        std::optional<QByteArray> formerValue;
    };

    void replace(const char *name, const std::optional<QByteArray> &value);

    std::vector<Variable> m_variables;
};

bool hasDisplay();
void initAppGlobals();
void logStartupDiagnostics();
void applyGpuAcceleration();
void installAppStyle();
