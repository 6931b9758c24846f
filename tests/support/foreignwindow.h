#pragma once

#include <QProcess>
#include <QRect>
#include <QWidget>

// A window of another program with a smaller one inside, at 10 pixels from its corner.
class ForeignWindow
{
public:
    ForeignWindow(const QString &title, const QRect &rect);
    ~ForeignWindow();

    WId id() const { return m_id; }
    WId innerId() const { return m_innerId; }
    QRect rect() const; // with the frame that the window manager put around it
    QRect innerRect() const;
    bool isMapped() const;
    void freeze();
    void close();

private:
    QProcess m_process;
    WId m_id = 0;
    WId m_innerId = 0;
};
