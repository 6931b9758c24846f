/*
 * Answers for a platform without a share sheet: isAvailable() is false, and show() returns a
 * future that has already finished with false, so that a caller waiting for it goes on at once.
 */
#include "platform/services/shareui.h"

#include <QCoreApplication>
#include <QPromise>

class ShareUI_linux : public ShareUI
{
    Q_OBJECT

public:
    explicit ShareUI_linux(QObject *parent) : ShareUI(parent) {}
};

ShareUI::ShareUI(QObject *parent) : QObject(parent) {}

bool ShareUI::isAvailable() { return false; }

ShareUI *ShareUI::instance()
{
    static auto *const shareUi = new ShareUI_linux(QCoreApplication::instance());
    return shareUi;
}

QFuture<bool> ShareUI::show(QImage)
{
    QPromise<bool> promise;
    promise.start();
    promise.addResult(false);
    promise.finish();
    return promise.future();
}

#include "shareui.moc"
