/*
 * Turns the configured pattern, or the default one where that yields no name, into a file name,
 * then fits in the scale and the suffix of the image.
 */
#include "utils/files/defaultfilename.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/filenamepattern.h"
#include "utils/images/imagedecoration.h"

#include <QImage>

static QString nameFromSetting(const QVariant &pattern)
{
    return expandFileNamePattern(pattern.toString(), false, true, true, true);
}

QString defaultOutputFileName(const QImage &image, const QString &suffix)
{
    QString name = nameFromSetting(Settings::instance()->value(keys::outputFileNamePattern));
    if (name.isEmpty())
        name = nameFromSetting(Settings::instance()->defaultValue(keys::outputFileNamePattern));

    const int ratio = int(image.devicePixelRatio());
    if (ratio > 1)
        name.insert(name.lastIndexOf(u'.'), QStringLiteral("@%1x").arg(ratio));

    QString ending = suffix;
    if (!ending.isEmpty() && !ending.startsWith(u'.'))
        ending.prepend(u'.');
    const QString png = QStringLiteral(".png");
    // Without a wanted suffix "a.jpg" becomes "a.png" here, as JPEG would lose the transparency.
    if (ending.isEmpty() && !name.endsWith(png, Qt::CaseInsensitive) && hasTransparentPixel(image))
        ending = png;
    if (!ending.isEmpty() && !name.endsWith(ending, Qt::CaseInsensitive))
        name.replace(name.lastIndexOf(u'.'), name.size(), ending);
    return name;
}
