#include "utils/images/colorvalues.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QDataStream>
#include <QFont>
#include <QIODevice>
#include <QPainter>
#include <QRegularExpression>

#include <algorithm>
#include <functional>

namespace {

constexpr int maxFormats = 4;
constexpr int ownColorSpace = 1;

const QStringList formatNames{"RGB", "HEX", "HSV", "HSB", "HSL", "HSI"};

int toDegrees(float hueFraction)
{
    return qMax(0, qRound(hueFraction * 360.0)); // achromatic colours have a hue of -1
}

int toPercent(double fraction) { return qRound(fraction * 100.0); }

QColor hexColor(const QString &text)
{
    static const QRegularExpression pattern("^#(?:[0-9a-f]{3,4}|[0-9a-f]{6}|[0-9a-f]{8})\\z",
                                            QRegularExpression::CaseInsensitiveOption);
    if (!pattern.match(text).hasMatch())
        return {};
    const bool isShort = text.size() <= 5;
    const int digits = isShort ? 1 : 2;
    const QString rgb = text.right(3 * digits); // what stands before is the alpha value
    const auto component = [&](int index) {
        return rgb.mid(index * digits, digits).toInt(nullptr, 16) * (isShort ? 17 : 1);
    };
    return QColor(component(0), component(1), component(2));
}

QColor colorFromMatch(const QRegularExpressionMatch &match, const std::function<int(const QString &, bool *)> &read)
{
    int values[3];
    const QString names[3] = {"r", "g", "b"};
    for (int i = 0; i < 3; ++i) {
        bool ok = false;
        values[i] = read(match.captured(names[i]), &ok);
        if (!ok || values[i] < 0 || values[i] > 255)
            return {};
    }
    return QColor(values[0], values[1], values[2]);
}

QColor fractionalColor(const QString &text)
{
    // Without a decimal point these are whole numbers, of which "1, 0, 0" is nearly black.
    static const QRegularExpression pattern(
        R"(^\s*\(?(?=.*\.)\s*(?<r>\d*\.?\d+f?)\s*,\s*(?<g>\d*\.?\d+f?)\s*,\s*(?<b>\d*\.?\d+f?)\s*\)?\s*$)",
        QRegularExpression::CaseInsensitiveOption);
    const QRegularExpressionMatch match = pattern.match(text);
    if (!match.hasMatch())
        return {};
    return colorFromMatch(match, [](QString number, bool *ok) {
        const double fraction = number.remove(QChar(u'f'), Qt::CaseInsensitive).toDouble(ok);
        return qRound(qMin(fraction, 1000.0) * 255);
    });
}

QColor integerColor(const QString &text)
{
    static const QRegularExpression plain(R"(^\s*(?<r>\d+)\s*,\s*(?<g>\d+)\s*,\s*(?<b>\d+)\s*$)");
    static const QRegularExpression inBrackets(
        R"(^\s*(?:rgb)?\s*\(\s*(?<r>\d+)\s*,\s*(?<g>\d+)\s*,\s*(?<b>\d+)\s*\)\s*;?\s*$)",
        QRegularExpression::CaseInsensitiveOption);
    QRegularExpressionMatch match = plain.match(text);
    if (!match.hasMatch())
        match = inBrackets.match(text);
    if (!match.hasMatch())
        return {};
    return colorFromMatch(match, [](const QString &number, bool *ok) { return number.toInt(ok); });
}

int shownColorSpace() { return Settings::instance()->value(keys::interfaceColorSpace).toInt(); }

struct CardRow
{
    QString label;
    QStringList values;
};

QList<CardRow> cardRows(const QColor &color)
{
    int h, s, x;
    const auto hueRow = [&](const QString &label) {
        return CardRow{label, {QString("%1° ").arg(h), QString("%1% ").arg(s), QString("%1% ").arg(x)}};
    };
    const auto number = [](int value) { return QString("%1 ").arg(value); };
    const auto fraction = [](double value) { return QString("%1 ").arg(value, 0, 'f', 2); };

    QList<CardRow> rows;
    rows << CardRow{" RGB", {number(color.red()), number(color.green()), number(color.blue())}};
    rows << CardRow{" 0–1", {fraction(color.redF()), fraction(color.greenF()), fraction(color.blueF())}};
    toHsvValues(color, &h, &s, &x);
    rows << hueRow(" HSV");
    toHslValues(color, &h, &s, &x);
    rows << hueRow(" HSL");
    toHsiValues(color, &h, &s, &x);
    rows << hueRow(" HSI");
    return rows;
}

double luma(const QColor &color) { return 0.2126 * color.redF() + 0.7152 * color.greenF() + 0.0722 * color.blueF(); }

} // namespace

QStringList colorValueFormatNames(const QList<ColorValue> &values)
{
    QStringList names;
    for (const ColorValue value : values)
        names << formatNames.value(int(value) - 1);
    return names;
}

QList<ColorValue> colorValueFormatsFromText(const QString &text)
{
    QList<ColorValue> values;
    for (const QString &part : text.split(u',')) {
        const qsizetype index = formatNames.indexOf(part.toUpper());
        const auto value = ColorValue(index + 1);
        if (index >= 0 && !values.contains(value))
            values << value;
        if (values.size() == maxFormats)
            break;
    }
    return values;
}

void toHsvValues(const QColor &color, int *hue, int *saturation, int *value)
{
    if (!hue || !saturation || !value)
        return;
    const QColor hsv = color.toHsv();
    *hue = toDegrees(hsv.hueF());
    *saturation = toPercent(hsv.saturationF());
    *value = toPercent(hsv.valueF());
}

void toHslValues(const QColor &color, int *hue, int *saturation, int *lightness)
{
    if (!hue || !saturation || !lightness)
        return;
    const QColor hsl = color.toHsl();
    *hue = toDegrees(hsl.hslHueF());
    *saturation = toPercent(hsl.hslSaturationF());
    *lightness = toPercent(hsl.lightnessF());
}

void toHsiValues(const QColor &color, int *hue, int *saturation, int *intensity)
{
    if (!hue || !saturation || !intensity)
        return;
    float r, g, b;
    color.getRgbF(&r, &g, &b);
    const float mean = (r + g + b) / 3;
    *hue = toDegrees(color.toHsl().hslHueF());
    *intensity = qRound(mean * 100);
    *saturation = mean > 0 ? qRound((1 - std::min({r, g, b}) / mean) * 100) : 0;
}

QColor parseColorText(const QString &given)
{
    constexpr qsizetype longestColor = 200; // any text may be asked about
    const QString text = given.trimmed();   // copied lines have an end
    if (text.size() > longestColor)
        return {};
    QColor color = hexColor(text);
    if (!color.isValid())
        color = fractionalColor(text);
    if (!color.isValid())
        color = integerColor(text);
    return convertColorSpace(color, shownColorSpace(), ownColorSpace);
}

QColor convertColorSpace(const QColor &color, int, int) { return color; }

QColor colorForColorSpace(const QColor &color, int) { return color; }

QColor pickedColorForColorSpace(const QColor &color, int) { return color; }

QImage colorCardImage(const QColor &color)
{
    const int labelWidth = scaled(38);
    const int valueWidth = scaled(40);
    const int rowHeight = scaled(20);
    const QSize size(labelWidth + 3 * valueWidth, 7 * rowHeight);

    QImage card(int(size.width() * appDevicePixelRatio), int(size.height() * appDevicePixelRatio),
                QImage::Format_RGB32);
    card.setDevicePixelRatio(appDevicePixelRatio);
    card.fill(Qt::white);
    QPainter painter(&card);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.fillRect(0, 0, size.width(), rowHeight, colorForColorSpace(color, ownColorSpace));

    QFont font("Consolas");
    font.setStyleHint(QFont::Monospace, QFont::StyleStrategy(QFont::PreferQuality | QFont::PreferAntialias));
    font.setPixelSize(scaled(13));
    painter.setFont(font);
    painter.setPen(Qt::black);

    const QColor shown = convertColorSpace(color, ownColorSpace, shownColorSpace());
    int y = rowHeight;
    const auto drawLabel = [&](const QString &label) {
        painter.drawText(QRect(0, y, labelWidth, rowHeight), Qt::AlignLeft | Qt::AlignVCenter | Qt::TextDontClip,
                         label);
    };
    for (const CardRow &row : cardRows(shown)) {
        drawLabel(row.label);
        for (int i = 0; i < row.values.size(); ++i)
            painter.drawText(QRect(labelWidth + i * valueWidth, y, valueWidth, rowHeight),
                             Qt::AlignRight | Qt::AlignVCenter | Qt::TextDontClip, row.values[i]);
        y += rowHeight;
    }
    drawLabel(" HEX");
    painter.drawText(QRect(labelWidth, y, 3 * valueWidth, rowHeight), Qt::AlignCenter,
                     shown.name(QColor::HexRgb).toUpper());
    return card;
}

QColor withAlpha(QColor color, int alpha)
{
    color.setAlpha(alpha);
    return color;
}

bool isDarkColor(const QColor &color) { return luma(color) <= 0.76; }

QColor contrastingTextColor(const QColor &background)
{
    return withAlpha(isDarkColor(background) ? QColor(255, 255, 255) : QColor(32, 32, 32), background.alpha());
}

QColor readableTextColor(const QColor &background)
{
    const bool isDark = luma(background) <= 0.66 && qGray(background.rgb()) < 89;
    return withAlpha(isDark ? Qt::white : Qt::black, background.alpha());
}

QColor readColor(QDataStream &stream)
{
    char spec = 0; // comes first
    if (stream.device()->peek(&spec, 1) == 1 && uchar(spec) > QColor::ExtendedRgb)
        stream.setStatus(QDataStream::ReadCorruptData);
    QColor color;
    if (stream.status() == QDataStream::Ok)
        stream >> color;
    return color;
}
