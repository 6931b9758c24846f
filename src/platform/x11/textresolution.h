#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

class QScreen;

// Desktops write the resolution of texts, and with it their scale, into the resources of the X server. The framework
// reads it there at the start only: this passes on what the desktop writes later.
class TextResolution : public QObject, QAbstractNativeEventFilter
{
public:
    explicit TextResolution(QObject *parent);

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    void follow();
    void tell(QScreen *screen) const;

    unsigned long m_resources = 0; // the name of the property of the root window
    int m_dpi;                     // that the framework knows of
    bool m_hasChanged = false;     // since the start: the framework has the former one for each new screen
};
