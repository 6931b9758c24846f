#pragma once

#include <QFuture>
#include <QImage>
#include <QObject>
#include <QString>

class QMimeData;

// The system's clipboard. All operations are called on the GUI thread.
class Clipboard : public QObject
{
    Q_OBJECT

public:
    struct Options
    {
        bool copyAsWindowsBitmap = false; // has no effect on this platform
        bool autoAlphaChannelRemoval = false;
        bool copyAsFile = false; // as a file in the temporary folder and as image data
        QString fileName;        // a file that already holds the image; its bytes are copied
    };

    static Clipboard *instance();

    virtual void setMimeData(QMimeData *data) = 0;                                   // takes the data over
    virtual const QMimeData *mimeData() = 0;                                         // valid until the next operation
    virtual bool hasGiven(const QMimeData *data) const = 0; // whether it comes from mimeData(); reads nothing
    virtual QFuture<void> setImage(const QImage &image, const Options &options) = 0; // finished once it is there
    virtual void setText(const QString &text);
    virtual bool ownsClipboard() = 0;

    QImage image();
    QString text();

    static QFuture<void> copyImageAsFile(const QImage &image, const QString &fileName);

protected:
    explicit Clipboard(QObject *parent);
};
