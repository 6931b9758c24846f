#pragma once

#include <QEventLoop>
#include <QMimeData>
#include <QObject>
#include <QPointer>
#include <QVariantMap>

#include <memory>

// A picture that is still being made. Whoever asks for it waits, also when it loses its place meanwhile.
class ExpectedPicture : public QMimeData
{
    Q_OBJECT

public:
    ~ExpectedPicture() override { deliver({}); }

    void deliver(const QByteArray &png); // empty: there is none

    bool hasFormat(const QString &format) const override { return formats().contains(format); }
    QStringList formats() const override;

protected:
    QVariant retrieveData(const QString &format, QVariant::Type type) const override;

private:
    struct Delivery
    {
        QByteArray png;
        bool isDone = false;
        QList<QEventLoop *> waiting;
    };

    const std::shared_ptr<Delivery> m_delivery = std::make_shared<Delivery>();
};

// What the clipboard holds has a serial, so that a caller who knows it already isn't sent it again.
class ClipboardService : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.Corvella.ClipboardService")

public:
    ClipboardService();

public slots:
    int expectImage();                           // returns the serial by which the picture is to follow
    int setMimeData(const QVariantMap &content); // returns its serial; 0: it came too late for the one that it names
    QVariantMap mimeData(int knownSerial);       // only the serial when that is the current one

private:
    int put(QMimeData *data);

    int m_serial = 1;
    bool m_isOwnChange = false;
    QPointer<ExpectedPicture> m_expected;
};
