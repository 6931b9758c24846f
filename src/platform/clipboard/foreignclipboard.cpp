#include "platform/clipboard/foreignclipboard.h"

#include "app/applog.h"
#include "platform/clipboard/foreignformats.h"
#include "platform/x11/eventtype.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imagefile.h"
#include "utils/system/mimemap.h"

#include <QAbstractNativeEventFilter>
#include <QColor>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QImage>
#include <QList>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <optional>

#include <poll.h>
#include <xcb/xcb.h>

namespace {

struct Free
{
    void operator()(void *memory) const { std::free(memory); }
};
template <typename T> std::unique_ptr<T, Free> owned(T *reply) { return std::unique_ptr<T, Free>(reply); }

// Asks the owner of a selection for its content, one target after the other.
class SelectionReader
{
public:
    SelectionReader(const QByteArray &selection, xcb_timestamp_t time);
    ~SelectionReader() { xcb_disconnect(m_connection); }
    Q_DISABLE_COPY_MOVE(SelectionReader)

    QList<QByteArray> targets();
    QByteArray read(const QByteArray &target);
    bool isSilent() const { return m_isSilent; }
    xcb_atom_t atom(const QByteArray &name) const;

private:
    using Event = std::unique_ptr<xcb_generic_event_t, Free>;
    static constexpr int longestReading = 18000; // ms; soon after that nobody waits for it any longer

    Event waitFor(quint8 type);
    QByteArray takeProperty(xcb_atom_t *type = nullptr);
    QByteArray takeParts();

    xcb_connection_t *const m_connection = xcb_connect(nullptr, nullptr);
    xcb_window_t m_window = XCB_NONE;
    const xcb_timestamp_t m_time;
    xcb_atom_t m_selection = XCB_NONE;
    xcb_atom_t m_property = XCB_NONE;
    const QDeadlineTimer m_end{longestReading}; // some owners would send for ever
    bool m_isSilent = false;                    // the owner has left a question unanswered
};

SelectionReader::SelectionReader(const QByteArray &selection, xcb_timestamp_t time) : m_time(time)
{
    if (xcb_connection_has_error(m_connection)) {
        m_isSilent = true;
        return;
    }
    const xcb_screen_t *screen = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data;
    const quint32 events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    m_window = xcb_generate_id(m_connection);
    m_selection = atom(selection);
    m_property = atom("CORVELLA_CLIPBOARD");
    xcb_create_window(m_connection, XCB_COPY_FROM_PARENT, m_window, screen->root, 0, 0, 1, 1, 0,
                      XCB_WINDOW_CLASS_INPUT_ONLY, XCB_COPY_FROM_PARENT, XCB_CW_EVENT_MASK, &events);
}

xcb_atom_t SelectionReader::atom(const QByteArray &name) const
{
    const auto request = xcb_intern_atom(m_connection, 0, quint16(name.size()), name.constData());
    const auto reply = owned(xcb_intern_atom_reply(m_connection, request, nullptr));
    return reply ? reply->atom : xcb_atom_t(XCB_NONE);
}

SelectionReader::Event SelectionReader::waitFor(quint8 type)
{
    constexpr int patience = 5000; // ms
    const QDeadlineTimer end = std::min(QDeadlineTimer(patience), m_end);
    xcb_flush(m_connection);
    while (!xcb_connection_has_error(m_connection) && !m_end.hasExpired()) {
        if (Event event = owned(xcb_poll_for_event(m_connection))) {
            if (x11EventType(event.get()) == type)
                return event;
            continue;
        }
        pollfd connection{xcb_get_file_descriptor(m_connection), POLLIN, 0};
        if (poll(&connection, 1, int(end.remainingTime())) == 0)
            break;
    }
    m_isSilent = true;
    return nullptr;
}

QByteArray SelectionReader::takeProperty(xcb_atom_t *type)
{
    constexpr quint32 everything = 0x1fffffff;
    const auto request =
        xcb_get_property(m_connection, 1, m_window, m_property, XCB_GET_PROPERTY_TYPE_ANY, 0, everything);
    const auto reply = owned(xcb_get_property_reply(m_connection, request, nullptr));
    if (!reply)
        return {};
    if (type)
        *type = reply->type;
    return {static_cast<const char *>(xcb_get_property_value(reply.get())), xcb_get_property_value_length(reply.get())};
}

// Large data come in parts. Each is there when the property has a new value, the last one is empty.
QByteArray SelectionReader::takeParts()
{
    QByteArray whole;
    while (const Event event = waitFor(XCB_PROPERTY_NOTIFY)) {
        const auto *change = reinterpret_cast<const xcb_property_notify_event_t *>(event.get());
        if (change->atom != m_property || change->state != XCB_PROPERTY_NEW_VALUE)
            continue;
        const QByteArray part = takeProperty();
        if (part.isEmpty())
            return whole;
        whole += part;
        if (whole.size() > largestForeignCopy) {
            m_isSilent = true;
            break;
        }
    }
    return {};
}

QByteArray SelectionReader::read(const QByteArray &target)
{
    if (m_isSilent)
        return {};
    xcb_convert_selection(m_connection, m_window, m_selection, atom(target), m_property, m_time);
    const Event event = waitFor(XCB_SELECTION_NOTIFY);
    if (!event || reinterpret_cast<const xcb_selection_notify_event_t *>(event.get())->property == XCB_NONE)
        return {};
    xcb_atom_t type = XCB_NONE;
    const QByteArray data = takeProperty(&type);
    return type == atom("INCR") ? takeParts() : data;
}

QList<QByteArray> SelectionReader::targets()
{
    const QByteArray atoms = read("TARGETS");
    QList<xcb_get_atom_name_cookie_t> requests;
    for (qsizetype i = 0; i + qsizetype(sizeof(xcb_atom_t)) <= atoms.size(); i += sizeof(xcb_atom_t))
        requests << xcb_get_atom_name(m_connection, *reinterpret_cast<const xcb_atom_t *>(atoms.constData() + i));
    QList<QByteArray> names;
    for (const xcb_get_atom_name_cookie_t request : std::as_const(requests)) {
        if (const auto reply = owned(xcb_get_atom_name_reply(m_connection, request, nullptr)))
            names << QByteArray(xcb_get_atom_name_name(reply.get()), xcb_get_atom_name_name_length(reply.get()));
    }
    return names;
}

QVariant color(const QByteArray &data)
{
    quint16 parts[4]; // red, green, blue and alpha
    if (data.size() != sizeof(parts))
        return {};
    memcpy(parts, data.constData(), sizeof(parts));
    return QColor::fromRgba64(parts[0], parts[1], parts[2], parts[3]);
}

QVariant valueOf(const QString &format, const QByteArray &target, const QByteArray &data)
{
    if (format == mimetypes::image)
        return imageFromData(data);
    if (format == mimetypes::color)
        return color(data);
    return decodeForeign(target, data);
}

// Without names of targets their owner is asked for them.
QVariantMap readSelection(const QByteArray &selection, const QList<QByteArray> &names, xcb_timestamp_t time)
{
    SelectionReader reader(selection, time);
    const QList<QByteArray> offered = names.isEmpty() ? reader.targets() : names;
    QVariantMap map;
    for (const auto &[format, targets] : foreignFormats()) {
        for (const QByteArray &target : targets) {
            const QByteArray data = offered.contains(target) ? reader.read(target) : QByteArray();
            if (data.isEmpty())
                continue;
            map.insert(format, valueOf(format, target, data));
            break;
        }
    }
    if (reader.isSilent())
        logging::warn("The program that offers something to paste doesn't answer");
    return map;
}

std::unique_ptr<QMimeData> readInBackground(const QByteArray &selection, const QList<QByteArray> &names = {},
                                            xcb_timestamp_t time = XCB_CURRENT_TIME)
{
    const auto reading = runInBackground(WaitsFor::Others, readSelection, selection, names, time);
    return std::unique_ptr<QMimeData>(mimeDataFromVariantMap(waitForResult(reading)));
}

// Who drags something hands it over only to those who name the time of the drop.
class DropWatcher : public QAbstractNativeEventFilter
{
public:
    static inline xcb_timestamp_t lastDrop = XCB_CURRENT_TIME;

    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override
    {
        const auto *event = static_cast<const xcb_client_message_event_t *>(message);
        if (x11EventType(event) == XCB_CLIENT_MESSAGE && event->type == m_drop)
            lastDrop = event->data.data32[2];
        return false;
    }

private:
    const xcb_atom_t m_drop = SelectionReader("XdndSelection", XCB_CURRENT_TIME).atom("XdndDrop");
};

} // namespace

std::unique_ptr<QMimeData> readForeignClipboard() { return readInBackground("CLIPBOARD"); }

void expectForeignDrop()
{
    static DropWatcher *const watcher = new DropWatcher;             // never destroyed
    QCoreApplication::instance()->installNativeEventFilter(watcher); // once, however often
}

std::unique_ptr<QMimeData> readForeignDrop(const QStringList &formats)
{
    QList<QByteArray> names{"UTF8_STRING"}; // which Qt calls plain text
    for (const QString &format : formats)
        names << format.toLatin1();
    return readInBackground("XdndSelection", names, DropWatcher::lastDrop);
}
