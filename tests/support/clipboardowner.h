#pragma once

#include <QProcess>

// Another program that has copied a text. It takes the clipboard from the test.
class ClipboardOwner
{
public:
    explicit ClipboardOwner(const QByteArray &text);
    ~ClipboardOwner();
    Q_DISABLE_COPY_MOVE(ClipboardOwner)

    void hang();
    void hangFor(int msecs);

private:
    QProcess m_program;
};
