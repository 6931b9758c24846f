#pragma once

#include <QAbstractNativeEventFilter>
#include <QList>

// Holds back what other programs ask of the clipboard, in all formats or in one, until the data is ready. An answer
// can't wait: it would stop the whole program.
class HeldRequests : public QAbstractNativeEventFilter
{
public:
    explicit HeldRequests(const char *format = nullptr);
    ~HeldRequests() override;
    Q_DISABLE_COPY_MOVE(HeldRequests)

    void release(); // lets them and all later ones be answered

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

    static void repeat(const Request &request);

    quint32 m_selection = 0;
    quint32 m_target = 0; // 0: all
    QList<Request> m_requests;
};
