#include "pipes.h"

#include "platform/clipboard/foreignformats.h"

#include <QDeadlineTimer>
#include <QObject>
#include <QSocketNotifier>
#include <QTimer>

#include <algorithm>
#include <array>
#include <cerrno>

#include <fcntl.h>
#include <unistd.h>

namespace {

// Deletes itself when everything has been transferred, or when that can't be.
class Transfer : public QObject
{
public:
    Transfer(int pipe, QSocketNotifier::Type type) : m_pipe(pipe), m_notifier(pipe, type)
    {
        fcntl(pipe, F_SETFL, fcntl(pipe, F_GETFL) | O_NONBLOCK);
        connect(&m_notifier, &QSocketNotifier::activated, this, &Transfer::goOn);
    }

protected:
    virtual void goOn() = 0;

    void end()
    {
        m_notifier.setEnabled(false);
        close(m_pipe); // at once: the other side waits for the end
        deleteLater();
    }
    static bool isToWait() { return errno == EAGAIN || errno == EINTR; }

    const int m_pipe;

private:
    QSocketNotifier m_notifier;
};

class Writing : public Transfer
{
public:
    // In a large pipe a picture lies at once. KWin 6 hands X11 programs broken ones when a part comes late.
    Writing(int pipe, const QByteArray &data) : Transfer(pipe, QSocketNotifier::Write), m_data(data)
    {
        constexpr int largestPipe = 1024 * 1024;
        fcntl(pipe, F_SETPIPE_SZ, largestPipe);
    }

protected:
    void goOn() override
    {
        const ssize_t count = write(m_pipe, m_data.constData() + m_written, size_t(m_data.size() - m_written));
        if (count >= 0)
            m_written += count;
        if (m_written == m_data.size() || (count < 0 && !isToWait()))
            end();
    }

private:
    const QByteArray m_data;
    qsizetype m_written = 0;
};

class Reading : public Transfer
{
public:
    Reading(int pipe, const std::function<void(const QByteArray &)> &take)
        : Transfer(pipe, QSocketNotifier::Read), m_take(take)
    {
        m_patience.setSingleShot(true);
        m_patience.callOnTimeout(this, [this] { finish({}); });
        m_patience.start(longestSilence);
    }

protected:
    void goOn() override
    {
        std::array<char, 65536> part;
        const ssize_t count = read(m_pipe, part.data(), part.size());
        if (count < 0 && isToWait())
            return;
        if (count <= 0)
            return finish(count == 0 ? m_data : QByteArray());
        m_data.append(part.data(), count);
        m_patience.start(std::min<qint64>(longestSilence, m_end.remainingTime()));
        if (m_data.size() > largestForeignCopy)
            finish({});
    }

private:
    void finish(const QByteArray &data)
    {
        m_patience.stop();
        m_take(data);
        end();
    }

    static constexpr int longestSilence = 5000;  // ms
    static constexpr int longestReading = 18000; // soon after that nobody waits for it any longer

    const std::function<void(const QByteArray &)> m_take;
    QByteArray m_data;
    QTimer m_patience;
    const QDeadlineTimer m_end{longestReading};
};

} // namespace

void writeToPipe(int pipe, const QByteArray &data) { new Writing(pipe, data); }

void readFromPipe(int pipe, const std::function<void(const QByteArray &)> &take) { new Reading(pipe, take); }
