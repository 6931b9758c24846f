#include "platform/keyboard/swayfocus.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRect>

#include <cstring>
#include <utility>

namespace {

enum MessageType : quint32 { RunCommand = 0, Subscribe = 2, GetTree = 4, Event = 0x80000000 };

// Before each message: "i3-ipc", the length of what follows, and the type.
constexpr qsizetype headerSize = 14;
constexpr qsizetype numbersAt = 6;

// Of those that fit, the one that lies above the others.
template <typename Condition> QJsonObject lastNode(const QJsonObject &node, const Condition &fits)
{
    QJsonObject found = fits(node) ? node : QJsonObject();
    for (const char *kind : {"nodes", "floating_nodes"}) {
        const QJsonArray children = node[QLatin1String(kind)].toArray();
        for (const QJsonValue &child : children) {
            if (const QJsonObject inside = lastNode(child.toObject(), fits); !inside.isEmpty())
                found = inside;
        }
    }
    return found;
}

bool isWindowAt(const QJsonObject &node, const QPoint &point)
{
    const QJsonObject rect = node["rect"].toObject();
    return node["visible"].toBool() && // only windows have this
           QRect(rect["x"].toInt(), rect["y"].toInt(), rect["width"].toInt(), rect["height"].toInt()).contains(point);
}

} // namespace

SwayFocus::SwayFocus() { connect(&m_sway, &QLocalSocket::readyRead, this, &SwayFocus::readMessages); }

void SwayFocus::watch()
{
    m_pointer.reset();
    if (m_sway.state() != QLocalSocket::UnconnectedState)
        return;
    m_window.reset();
    m_sway.connectToServer(qEnvironmentVariable("SWAYSOCK"));
    send(Subscribe, R"(["window", "workspace"])");
    send(GetTree);
}

void SwayFocus::leaveTo(const QPoint &pointer)
{
    m_pointer = pointer;
    send(GetTree);
}

void SwayFocus::send(quint32 type, const QByteArray &text)
{
    if (!m_sway.isOpen())
        return; // other desktops have none
    const quint32 numbers[] = {quint32(text.size()), type};
    m_sway.write("i3-ipc" + QByteArray(reinterpret_cast<const char *>(numbers), sizeof(numbers)) + text);
}

void SwayFocus::readMessages()
{
    while (m_sway.isOpen() && m_sway.bytesAvailable() >= headerSize) {
        quint32 numbers[2];
        std::memcpy(numbers, m_sway.peek(headerSize).constData() + numbersAt, sizeof(numbers));
        const auto [length, type] = numbers;
        if (m_sway.bytesAvailable() < headerSize + length)
            return;
        m_sway.skip(headerSize);
        const QJsonObject message = QJsonDocument::fromJson(m_sway.read(length)).object();
        if (type == GetTree) {
            readTree(message);
        } else if (type == RunCommand && m_pointer) {
            m_sway.abort();
        } else if (type & Event) {
            const qint64 window = message["container"].toObject()["id"].toInteger();
            if (message["change"] == QLatin1String("close") && window == m_window)
                m_isClosed = true;
            else if (message["change"] == QLatin1String("focus"))
                follow(window);
        }
    }
}

void SwayFocus::follow(qint64 window)
{
    const std::optional<qint64> former = std::exchange(m_window, window);
    const bool isElsewhere = former && former != window;
    if (!std::exchange(m_isClosed, false) && isElsewhere && window != 0)
        emit activated();
    emit moved(isElsewhere);
}

void SwayFocus::readTree(const QJsonObject &tree)
{
    const QJsonObject focused = lastNode(tree, [](const QJsonObject &node) { return node["focused"].toBool(); });
    const bool isWindow = focused["type"] != QLatin1String("workspace");
    m_window = isWindow ? focused["id"].toInteger() : 0;
    if (!m_pointer)
        return;
    const QJsonObject pointed =
        lastNode(tree, [this](const QJsonObject &node) { return isWindowAt(node, *m_pointer); });
    if (isWindow || pointed.isEmpty()) {
        m_sway.abort();
        return;
    }
    m_window = pointed["id"].toInteger();
    send(RunCommand, "[con_id=" + QByteArray::number(*m_window) + "] focus");
}
