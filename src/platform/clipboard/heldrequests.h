#pragma once

#include <QAbstractNativeEventFilter>
#include <QByteArray>
#include <QList>

#include <functional>

// Holds back what other programs ask of the clipboard as long as the data aren't ready. An answer can't wait: it would
// stop the whole program.
class HeldRequests : public QAbstractNativeEventFilter
{
public:
    using IsReady = std::function<bool(const QByteArray &name)>; // of what is asked for

    explicit HeldRequests(const IsReady &isReady);
    ~HeldRequests() override;
    Q_DISABLE_COPY_MOVE(HeldRequests)

    void repeat(); // when more has become ready

    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    struct Request
    {
        quint32 owner;
        quint32 requestor;
        quint32 selection;
        quint32 target;
        quint32 property;
        quint32 time;
    };

    static void send(const Request &request);

    const IsReady m_isReady;
    quint32 m_selection = 0;
    QList<Request> m_requests;
};
