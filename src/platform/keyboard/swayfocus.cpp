#include "platform/keyboard/swayfocus.h"

#include "platform/services/swaycommand.h"
#include "platform/x11/x11helpers.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QWidget>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <utility>

namespace {

enum MessageType : quint32 { RunCommand = 0, Subscribe = 2, GetTree = 4, Event = 0x80000000, InputEvent = 0x80000015 };

constexpr qsizetype headerSize = 14;
constexpr qsizetype numbersAt = 6;

QJsonObject focusedNode(const QJsonObject &node)
{
    if (node["focused"].toBool())
        return node;
    for (const char *kind : {"nodes", "floating_nodes"}) {
        const QJsonArray children = node[QLatin1String(kind)].toArray();
        for (const QJsonValue &child : children) {
            if (const QJsonObject inside = focusedNode(child.toObject()); !inside.isEmpty())
                return inside;
        }
    }
    return {};
}

int depthOf(const QJsonObject &node)
{
    int depth = 0;
    const QJsonArray children = node["nodes"].toArray();
    for (const QJsonValue &child : children)
        depth = std::max(depth, depthOf(child.toObject()) + 1);
    return depth;
}

// Relative to what is marked when sway reads it, and without moving the pointer as it does for a named window.
QByteArray wayToWindow(const QJsonObject &workspace)
{
    if (const int depth = depthOf(workspace))
        return QByteArray("focus child;").repeated(depth);
    return workspace["floating_nodes"].toArray().isEmpty() ? QByteArray() : "focus floating";
}

} // namespace

SwayFocus::SwayFocus()
{
    using namespace std::chrono_literals;
    m_pointerCheck.setSingleShot(true);
    m_pointerCheck.setInterval(100ms); // the X server hears of the pointer later
    m_pointerCheck.callOnTimeout(this, [this] {
        if (QWidget::find(windowUnderPointer()))
            markWindow();
    });
    connect(&m_sway, &QLocalSocket::readyRead, this, &SwayFocus::readMessages);
}

void SwayFocus::watch()
{
    m_isClosed = false;
    if (m_sway.state() != QLocalSocket::UnconnectedState)
        return;
    m_window.reset();
    m_isMarking = false;
    m_sway.connectToServer(qEnvironmentVariable("SWAYSOCK"));
    send(Subscribe, R"(["window", "workspace", "input"])");
    send(GetTree);
}

void SwayFocus::markWindow()
{
    if (m_window != 0 || m_wayToWindow.isEmpty())
        return;
    m_isMarking = true;
    send(RunCommand, std::exchange(m_wayToWindow, {}));
}

void SwayFocus::send(quint32 type, const QByteArray &text)
{
    if (!m_sway.isOpen())
        return; // other desktops have none
    m_sway.write(swayMessage(type, text));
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
            const QJsonObject focused = focusedNode(message);
            m_window = focused["type"] == QLatin1String("workspace") ? 0 : focused["id"].toInteger();
        } else if (type == RunCommand) {
            m_isMarking = false; // sway has told of it before
        } else if (type & Event && message["change"] == QLatin1String("focus")) {
            readFocus(message);
        } else if (type & Event && message["change"] == QLatin1String("close")) {
            m_isClosed |= message["container"]["id"].toInteger() == m_window;
        } else if (type == InputEvent || message["change"] == QLatin1String("reload")) {
            emit moved(false); // whenever it sets up a keyboard, for the window that has been marked all the time
        }
    }
}

// A workspace that the user turns to is followed by its window.
void SwayFocus::readFocus(const QJsonObject &event)
{
    const qint64 window = event["container"].toObject()["id"].toInteger();
    const std::optional<qint64> former = std::exchange(m_window, window);
    m_wayToWindow = wayToWindow(event["current"].toObject());
    if (!m_wayToWindow.isEmpty())
        m_pointerCheck.start();
    const bool isClosed = std::exchange(m_isClosed, false);
    const bool isElsewhere = window && former && former != window && !m_isMarking && !isClosed;
    if (isElsewhere)
        emit activated();
    emit moved(isElsewhere);
}
