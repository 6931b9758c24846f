#pragma once

#include <QByteArray>
#include <QHash>
#include <QList>
#include <QObject>

#include <functional>
#include <memory>
#include <utility>

struct wl_display;
struct wl_proxy;

// What this program offers: data by the names of their formats. Whoever asks before they are there waits for them.
class Copy
{
public:
    using Data = QHash<QByteArray, QByteArray>;

    explicit Copy(const QList<QByteArray> &formats) : m_formats(formats) {} // the data follow
    explicit Copy(const Data &data) : m_formats(data.keys()), m_data(data), m_isComplete(true) {}
    ~Copy() { complete({}); }
    Q_DISABLE_COPY_MOVE(Copy)

    QList<QByteArray> formats() const { return m_formats; }
    void complete(const Data &data);
    void send(const QByteArray &format, int pipe);

private:
    const QList<QByteArray> m_formats;
    Data m_data;
    bool m_isComplete = false;
    QList<std::pair<QByteArray, int>> m_waiting; // formats and pipes
};

// The clipboard of a Wayland desktop, which shows it to programs without a window by a protocol of its own. That has
// two names, the newer one first.
class DataControl : public QObject
{
    Q_OBJECT

public:
    DataControl();
    ~DataControl() override;

    bool isAvailable() const { return m_device; }

    void offer(const std::shared_ptr<Copy> &copy); // takes the clipboard; without formats it is emptied
    bool hasCopy() const { return m_source; } // what was offered is on the clipboard
    QList<QByteArray> formats() const;
    void read(const QByteArray &format, const std::function<void(const QByteArray &data)> &take);

signals:
    void copiedElsewhere();

private:
    friend struct DataControlEvents;
    struct Offer;

    void handleEvents();
    void replaceOffer(Offer *offer);
    void loseSource(wl_proxy *source);

    wl_display *const m_display;
    wl_proxy *m_manager = nullptr;
    wl_proxy *m_seat = nullptr;
    wl_proxy *m_device = nullptr;
    wl_proxy *m_source = nullptr; // of what this program offers, as long as it has the clipboard
    std::shared_ptr<Copy> m_copy;
    std::unique_ptr<Offer> m_offer; // of whoever has the clipboard
};
