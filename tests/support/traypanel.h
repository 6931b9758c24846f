#pragma once

#include <QProcess>
#include <QTemporaryFile>

// A panel along the lower edge with the tray icons of X11 programs
class TrayPanel
{
public:
    TrayPanel()
    {
        if (m_configuration.open())
            m_configuration.write("panel_items = S\npanel_position = bottom left horizontal\npanel_size = 100% 26\n");
        m_configuration.close();
        m_process.setStandardErrorFile(QProcess::nullDevice());
        m_process.start("tint2", {"-c", m_configuration.fileName()});
    }
    ~TrayPanel()
    {
        m_process.kill();
        m_process.waitForFinished();
    }

private:
    QTemporaryFile m_configuration;
    QProcess m_process;
};
