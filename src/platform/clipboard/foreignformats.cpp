#include "platform/clipboard/foreignformats.h"

#include "utils/system/mimetypes.h"

#include <QStringDecoder>

const QList<ForeignFormat> &foreignFormats()
{
    static const QList<ForeignFormat> formats{
        {mimetypes::uriList, {"text/uri-list", "text/x-moz-url"}},
        {mimetypes::html, {"text/html"}},
        {mimetypes::plainText, {"UTF8_STRING", "text/plain;charset=utf-8", "text/plain", "STRING"}},
        {mimetypes::color, {"application/x-color"}},
        {mimetypes::colorSpace, {mimetypes::colorSpace.toLatin1()}},
        {mimetypes::copyMark, {mimetypes::copyMark.toLatin1()}},
        {mimetypes::image,
         {"image/png", "image/bmp", "image/x-bmp", "image/tiff", "image/webp", "image/jpeg", "image/gif"}}};
    return formats;
}

// Browsers send UTF-16, some with and some without a mark.
static QByteArray asUtf8(QByteArray data)
{
    if (data.size() > 1 && (!data[0] != !data[1] || data.startsWith("\xff\xfe") || data.startsWith("\xfe\xff"))) {
        QStringDecoder decoder(data[0] ? QStringDecoder::Utf16LE : QStringDecoder::Utf16BE);
        if (data.startsWith("\xff\xfe") || data.startsWith("\xfe\xff"))
            decoder = QStringDecoder(QStringDecoder::Utf16);
        data = QString(decoder(data)).toUtf8();
    }
    if (data.endsWith('\0'))
        data.chop(1);
    return data;
}

QByteArray decodeForeign(const QByteArray &name, const QByteArray &data)
{
    if (name.startsWith("image/") || name == mimetypes::color.toLatin1())
        return data;
    if (name == "text/x-moz-url")
        return asUtf8(data).split('\n').first(); // its title follows
    return name == "STRING" ? QString::fromLatin1(data).toUtf8() : asUtf8(data);
}
