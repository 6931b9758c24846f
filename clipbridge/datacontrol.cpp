#include "datacontrol.h"

#include "pipes.h"

#include <QCoreApplication>
#include <QSocketNotifier>

#include <algorithm>
#include <cstring>

#include <fcntl.h>
#include <unistd.h>
#include <wayland-client.h>

namespace {

// The protocol. It has the same messages by both names.
extern const wl_interface deviceInterface;
extern const wl_interface sourceInterface;
extern const wl_interface offerInterface;
const wl_interface *noTypes[2] = {};
const wl_interface *sourceTypes[] = {&sourceInterface};
const wl_interface *offerTypes[] = {&offerInterface};
const wl_interface *deviceTypes[] = {&deviceInterface, &wl_seat_interface};

const wl_message managerRequests[] = {
    {"create_data_source", "n", sourceTypes}, {"get_data_device", "no", deviceTypes}, {"destroy", "", noTypes}};
const wl_interface managerInterfaces[] = {{"ext_data_control_manager_v1", 1, 3, managerRequests, 0, nullptr},
                                          {"zwlr_data_control_manager_v1", 1, 3, managerRequests, 0, nullptr}};
enum ManagerRequest { CreateSource = 0, GetDevice = 1 };

const wl_message deviceRequests[] = {
    {"set_selection", "?o", sourceTypes}, {"destroy", "", noTypes}, {"set_primary_selection", "?o", sourceTypes}};
const wl_message deviceEvents[] = {{"data_offer", "n", offerTypes},
                                   {"selection", "?o", offerTypes},
                                   {"finished", "", noTypes},
                                   {"primary_selection", "?o", offerTypes}};
const wl_interface deviceInterface = {"data_control_device", 1, 3, deviceRequests, 4, deviceEvents};
enum DeviceRequest { SetSelection = 0 };

const wl_message sourceRequests[] = {{"offer", "s", noTypes}, {"destroy", "", noTypes}};
const wl_message sourceEvents[] = {{"send", "sh", noTypes}, {"cancelled", "", noTypes}};
const wl_interface sourceInterface = {"data_control_source", 1, 2, sourceRequests, 2, sourceEvents};
enum SourceRequest { AddFormat = 0 };

const wl_message offerRequests[] = {{"receive", "sh", noTypes}, {"destroy", "", noTypes}};
const wl_message offerEvents[] = {{"offer", "s", noTypes}};
const wl_interface offerInterface = {"data_control_offer", 1, 2, offerRequests, 1, offerEvents};
enum OfferRequest { Receive = 0 };

void destroy(wl_proxy *proxy)
{
    constexpr uint32_t destroyRequest = 1; // of devices, sources and offers
    if (!proxy)
        return;
    wl_proxy_marshal(proxy, destroyRequest);
    wl_proxy_destroy(proxy);
}

template <typename Listener> void listen(wl_proxy *proxy, const Listener &listener, void *data)
{
    wl_proxy_add_listener(proxy, reinterpret_cast<void (**)()>(const_cast<Listener *>(&listener)), data);
}

} // namespace

void Copy::complete(const Data &data)
{
    if (std::exchange(m_isComplete, true))
        return;
    m_data = data;
    for (const auto &[format, pipe] : std::exchange(m_waiting, {}))
        send(format, pipe);
}

void Copy::send(const QByteArray &format, int pipe)
{
    if (m_isComplete)
        writeToPipe(pipe, m_data.value(format));
    else
        m_waiting.append({format, pipe});
}

struct DataControl::Offer
{
    explicit Offer(wl_proxy *offer) : proxy(offer) {}
    ~Offer() { destroy(proxy); }
    Q_DISABLE_COPY_MOVE(Offer)

    wl_proxy *const proxy;
    QList<QByteArray> formats;
};

// What the compositor tells
struct DataControlEvents
{
    using Offer = DataControl::Offer;

    static DataControl *control(void *data) { return static_cast<DataControl *>(data); }
    static Offer *offerOf(wl_proxy *proxy)
    {
        return proxy ? static_cast<Offer *>(wl_proxy_get_user_data(proxy)) : nullptr;
    }

    static void addGlobal(void *data, wl_registry *registry, uint32_t name, const char *interface, uint32_t)
    {
        DataControl *const self = control(data);
        const auto bind = [&](const wl_interface &type) {
            return static_cast<wl_proxy *>(wl_registry_bind(registry, name, &type, 1));
        };
        if (!self->m_seat && !std::strcmp(interface, wl_seat_interface.name))
            self->m_seat = bind(wl_seat_interface);
        for (const wl_interface &type : managerInterfaces) {
            if (!self->m_manager && !std::strcmp(interface, type.name))
                self->m_manager = bind(type);
        }
    }

    static void addOffer(void *, wl_proxy *, wl_proxy *proxy)
    {
        static constexpr struct
        {
            void (*addFormat)(void *, wl_proxy *, const char *);
        } listener = {
            [](void *data, wl_proxy *, const char *format) { static_cast<Offer *>(data)->formats << format; }};
        listen(proxy, listener, new Offer(proxy));
    }
    static void select(void *data, wl_proxy *, wl_proxy *proxy) { control(data)->replaceOffer(offerOf(proxy)); }
    static void selectPrimary(void *, wl_proxy *, wl_proxy *proxy) { delete offerOf(proxy); }

    static void send(void *data, wl_proxy *source, const char *format, int32_t pipe)
    {
        if (source == control(data)->m_source)
            control(data)->m_copy->send(format, pipe);
        else
            close(pipe);
    }
    static void cancel(void *data, wl_proxy *source) { control(data)->loseSource(source); }
};

DataControl::DataControl() : m_display(wl_display_connect(nullptr))
{
    if (!m_display)
        return;
    static constexpr wl_registry_listener registryListener = {DataControlEvents::addGlobal,
                                                              [](void *, wl_registry *, uint32_t) {}};
    wl_registry_add_listener(wl_display_get_registry(m_display), &registryListener, this);
    wl_display_roundtrip(m_display);
    if (!m_manager || !m_seat)
        return;

    static constexpr struct
    {
        void (*addOffer)(void *, wl_proxy *, wl_proxy *);
        void (*select)(void *, wl_proxy *, wl_proxy *);
        void (*finish)(void *, wl_proxy *);
        void (*selectPrimary)(void *, wl_proxy *, wl_proxy *);
    } deviceListener = {DataControlEvents::addOffer, DataControlEvents::select, [](void *, wl_proxy *) {},
                        DataControlEvents::selectPrimary};
    m_device = wl_proxy_marshal_constructor(m_manager, GetDevice, &deviceInterface, nullptr, m_seat);
    listen(m_device, deviceListener, this);
    wl_display_roundtrip(m_display);
    auto *const events = new QSocketNotifier(wl_display_get_fd(m_display), QSocketNotifier::Read, this);
    connect(events, &QSocketNotifier::activated, this, &DataControl::handleEvents);
}

DataControl::~DataControl()
{
    m_offer.reset();
    if (m_display)
        wl_display_disconnect(m_display);
}

void DataControl::handleEvents()
{
    if (wl_display_dispatch(m_display) < 0)
        return QCoreApplication::quit(); // the desktop has ended
    wl_display_flush(m_display);
}

void DataControl::replaceOffer(Offer *offer)
{
    m_offer.reset(offer);
    if (!m_source)
        emit copiedElsewhere();
}

void DataControl::loseSource(wl_proxy *source)
{
    if (source != m_source)
        return;
    destroy(std::exchange(m_source, nullptr));
    m_copy.reset();
    emit copiedElsewhere();
}

// The former source goes last: managers fill a clipboard that is empty for a moment with what was there before.
void DataControl::offer(const std::shared_ptr<Copy> &copy)
{
    static constexpr struct
    {
        void (*send)(void *, wl_proxy *, const char *, int32_t);
        void (*cancel)(void *, wl_proxy *);
    } sourceListener = {DataControlEvents::send, DataControlEvents::cancel};
    wl_proxy *source = nullptr;
    if (const QList<QByteArray> formats = copy->formats(); !formats.isEmpty()) {
        source = wl_proxy_marshal_constructor(m_manager, CreateSource, &sourceInterface, nullptr);
        listen(source, sourceListener, this);
        for (const QByteArray &format : formats)
            wl_proxy_marshal(source, AddFormat, format.constData());
    }
    wl_proxy_marshal(m_device, SetSelection, source);
    destroy(std::exchange(m_source, source));
    m_copy = source ? copy : nullptr;
    wl_display_flush(m_display);
}

QList<QByteArray> DataControl::formats() const
{
    if (m_source)
        return m_copy->formats();
    return m_offer ? m_offer->formats : QList<QByteArray>();
}

void DataControl::read(const QByteArray &format, const std::function<void(const QByteArray &)> &take)
{
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0)
        return take({});
    readFromPipe(ends[0], take);
    if (m_source)
        return m_copy->send(format, ends[1]);
    wl_proxy_marshal(m_offer->proxy, Receive, format.constData(), ends[1]);
    wl_display_flush(m_display);
    close(ends[1]);
}
