#pragma once

#include <QProcess>
#include <QTemporaryFile>

// A panel along the lower edge with the tray icons of X11 programs. On newer systems it sometimes crashes when an icon
// goes, and starts again.
class TrayPanel
{
public:
    TrayPanel()
    {
        if (m_configuration.open())
            m_configuration.write("panel_items = S\npanel_position = bottom left horizontal\npanel_size = 100% 26\n");
        m_configuration.close();
        m_process.setStandardErrorFile(QProcess::nullDevice());
        QObject::connect(&m_process, &QProcess::finished, &m_process, [this] { start(); });
        start();
    }
    ~TrayPanel()
    {
        m_process.disconnect();
        m_process.kill();
        m_process.waitForFinished();
    }

private:
    void start() { m_process.start("tint2", {"-c", m_configuration.fileName()}); }

    QTemporaryFile m_configuration;
    QProcess m_process;
};
