#include "../clipbridge/pipes.h"

#include <QTest>

#include <fcntl.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <unistd.h>

class TestPipes : public QObject
{
    Q_OBJECT

private slots:
    void pictureComesInOneGo();
};

// KWin 6 hands X11 programs broken pictures when they come in parts.
void TestPipes::pictureComesInOneGo()
{
    const QByteArray picture(300000, 'p');
    int ends[2];
    QCOMPARE(pipe2(ends, O_CLOEXEC), 0);
    writeToPipe(ends[1], picture);
    pollfd reader{ends[0], POLLIN, 0};
    QTRY_VERIFY(poll(&reader, 1, 0) == 1);
    int ready = 0;
    QCOMPARE(ioctl(ends[0], FIONREAD, &ready), 0);
    QCOMPARE(ready, picture.size());
    QVERIFY(reader.revents & POLLHUP); // and that is all
    close(ends[0]);
}

QTEST_MAIN(TestPipes)
#include "tst_pipes.moc"
