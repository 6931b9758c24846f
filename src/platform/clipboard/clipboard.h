#pragma once

#include "utils/async/futurechain.h"

#include <QFuture>
#include <QImage>
#include <QMimeData>
#include <QObject>
#include <QPointer>
#include <QString>

#include <memory>

// The clipboard, taken for an image that is still being made: whoever asks for it waits, and doesn't get what was
// copied before. When it goes without the image, they are told that there is nothing.
class ExpectedImage : public QObject
{
    Q_OBJECT

public:
    ~ExpectedImage() override { settle(); }

    void deliver(std::unique_ptr<QMimeData> data) { m_isDelivered = put(std::move(data)); }
    bool isDelivered() const { return m_isDelivered; }
    void settle() { m_settled.complete(); } // the image is there, and everybody knows where it comes from
    QFuture<void> settled() const { return m_settled.future(); }

protected:
    virtual bool put(std::unique_ptr<QMimeData> data) = 0; // false when something else has been copied meanwhile

private:
    bool m_isDelivered = false;
    FutureChain::Deferred<void> m_settled = FutureChain::deferred<void>();
};

// The system's clipboard. All operations are called on the GUI thread.
class Clipboard : public QObject
{
    Q_OBJECT

public:
    struct Options
    {
        bool copyAsWindowsBitmap = false; // has no effect on this platform
        bool autoAlphaChannelRemoval = false;
        bool copyAsFile = false;                 // as a file in the temporary folder and as image data
        QString fileName;                        // a file that already holds the image; its bytes are copied
        std::shared_ptr<ExpectedImage> expected; // null for a copy that takes the clipboard once it is ready
    };

    static Clipboard *instance();

    virtual void setMimeData(QMimeData *data) = 0;          // takes the data over
    virtual const QMimeData *mimeData() = 0;                // valid until the next operation
    virtual bool hasGiven(const QMimeData *data) const = 0; // whether it comes from mimeData(); reads nothing
    virtual QFuture<void> setImage(const QImage &image, const Options &options) = 0; // finished once it is there
    // Takes the clipboard for an image that is to follow by setImage(). Null where others can't be kept waiting.
    std::shared_ptr<ExpectedImage> expectImage();
    void deliver(std::unique_ptr<QMimeData> data, const std::shared_ptr<ExpectedImage> &expected);
    QFuture<void> whenSettled() const; // ends when no image is expected any more
    virtual void setText(const QString &text);
    virtual bool ownsClipboard() = 0;

    QImage image();
    QString text();

    static QFuture<void> copyImageAsFile(const QImage &image, const Options &options);

protected:
    explicit Clipboard(QObject *parent);

    virtual ExpectedImage *makeRoomForImage() = 0;

private:
    QPointer<ExpectedImage> m_expected; // the last one
};
