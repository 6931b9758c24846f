/*
 * Turns the first emission of a signal that is named by text into the result of a future.
 * observe() looks the signal up in the sender's meta object and hands it to a proxy on the heap.
 * The proxy holds the result, completes it from the event loop and deletes itself, or goes with
 * the sender.
 */
#include "utils/async/signalfuture.h"

#include <QMetaMethod>
#include <QRegularExpression>

namespace FutureChain {
namespace {

// Has one slot, unknown to the meta object compiler, that takes the arguments of any signal.
class SignalProxy : public QObject
{
public:
    SignalProxy(const QMetaMethod &signal, const Deferred<QVariant> &result) : m_signal(signal), m_result(result) {}

    bool bind(QObject *sender)
    {
        m_connection = QMetaObject::connect(sender, m_signal.methodIndex(), this, slotIndex(), Qt::QueuedConnection);
        return bool(m_connection);
    }

    int qt_metacall(QMetaObject::Call call, int id, void **arguments) override
    {
        // The base class takes the number of its own methods off the id: with n of them, the slot
        // is connected as n and arrives here as 0. For other calls the caller gets back what is
        // left of the id.
        id = QObject::qt_metacall(call, id, arguments);
        if (id != 0 || call != QMetaObject::InvokeMetaMethod)
            return id;
        disconnect(m_connection);
        deleteLater();
        m_result.complete(firstArgument(arguments));
        return -1;
    }

private:
    static int slotIndex() { return QObject::staticMetaObject.methodCount(); }

    QVariant firstArgument(void **arguments) const
    {
        if (m_signal.parameterCount() == 0)
            return {};
        const QMetaType type = m_signal.parameterMetaType(0);
        // arguments[0] is kept for a return value, so the signal's first argument is at 1. A
        // QVariant is copied as it is, or else it would be wrapped in a second one.
        if (type == QMetaType::fromType<QVariant>())
            return *static_cast<const QVariant *>(arguments[1]);
        return QVariant(type, arguments[1]);
    }

    QMetaMethod m_signal;
    Deferred<QVariant> m_result;
    QMetaObject::Connection m_connection;
};

} // namespace

Observable<QVariant> observe(QObject *sender, const QString &signal)
{
    static const QRegularExpression codePrefix(QStringLiteral("^[0-9]*"));

    Deferred<QVariant> result = deferred<QVariant>();
    const QFuture<QVariant> future = result.future();
    // So "2finished(int)" becomes "finished(int)", the form in which the meta object knows it.
    const QString signature = QString(signal).remove(codePrefix);
    const int index = sender->metaObject()->indexOfSignal(signature.toUtf8().constData());
    if (index < 0) {
        qWarning() << "FutureChain::Private::Proxy: No such signal: " << signature;
        result.cancel();
        return Observable<QVariant>(future);
    }

    auto *proxy = new SignalProxy(sender->metaObject()->method(index), result);
    if (!proxy->bind(sender))
        qWarning("FutureChain::Private::Proxy: Failed to bind signal");
    QObject::connect(sender, &QObject::destroyed, proxy, [proxy] { delete proxy; });
    return Observable<QVariant>(future);
}

} // namespace FutureChain
