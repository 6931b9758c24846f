#pragma once

#include "platform/clipboard/heldrequests.h"

#include <QByteArray>
#include <QFuture>
#include <QHash>
#include <QMimeData>

// An image that this program has copied, as others get it through the X server. It may still be made: until it is
// there, they wait for whatever they ask. It is offered in the formats that programs take, which are encoded on the
// thread pool: PNG at once, the rest when somebody asks for it.
class CopiedImage : public QMimeData
{
    Q_OBJECT

public:
    CopiedImage();
    ~CopiedImage() override;

    void fill(const QMimeData &source); // once: the image and what was copied with it
    QByteArray mark() const { return m_mark; }

    QStringList formats() const override;
    bool hasFormat(const QString &mimeType) const override;

protected:
    QVariant retrieveData(const QString &mimeType, QMetaType preferredType) const override;

private:
    bool isReady(const QByteArray &name);
    bool isEncoded(const QString &format);

    const QByteArray
        m_mark; // Others may take the clipboard over with all that it holds. This tells where it comes from.
    bool m_isFilled = false;
    QHash<QString, QFuture<QByteArray>> m_encoded;
    HeldRequests m_requests;
};
