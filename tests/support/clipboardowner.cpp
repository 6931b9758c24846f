/*
 * Runs xclip as a foreign clipboard owner that can be stopped and resumed by signals.
 */
#include "support/clipboardowner.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QTest>
#include <QTimer>
#include <csignal>

ClipboardOwner::ClipboardOwner(const QByteArray &text)
{
    const QClipboard *clipboard = QGuiApplication::clipboard();
    // Owning the clipboard first makes its loss below a sign that xclip has taken over.
    QGuiApplication::clipboard()->setText(QStringLiteral("own"));
    QTRY_VERIFY(clipboard->ownsClipboard());
    m_program.start(QStringLiteral("xclip"), {"-selection", "clipboard", "-quiet"});
    m_program.write(text);
    m_program.closeWriteChannel();
    QTRY_VERIFY(!clipboard->ownsClipboard());
}

ClipboardOwner::~ClipboardOwner()
{
    m_program.kill();
    m_program.waitForFinished();
}

void ClipboardOwner::hang() { QCOMPARE(::kill(pid_t(m_program.processId()), SIGSTOP), 0); }

void ClipboardOwner::hangFor(int msecs)
{
    hang();
    // The process is the timer's context, so destroying the owner cancels the signal.
    QTimer::singleShot(msecs, &m_program, [this] { ::kill(pid_t(m_program.processId()), SIGCONT); });
}
