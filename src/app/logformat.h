#pragma once

#include <fmt/format.h>

#include <QPoint>
#include <QRect>
#include <QSize>
#include <QString>
#include <QStringList>
#include <iosfwd>

std::ostream &operator<<(std::ostream &stream, const QRect &rect);
std::ostream &operator<<(std::ostream &stream, const QRectF &rect);
std::ostream &operator<<(std::ostream &stream, const QPoint &point);
std::ostream &operator<<(std::ostream &stream, const QPointF &point);
std::ostream &operator<<(std::ostream &stream, const QSize &size);
std::ostream &operator<<(std::ostream &stream, const QSizeF &size);
std::ostream &operator<<(std::ostream &stream, const QString &text);
std::ostream &operator<<(std::ostream &stream, const QStringList &texts);

// Lets a log line hold values of the framework. The formatting itself is compiled once, in applog.cpp.
template <typename T> struct StreamedFormatter
{
    constexpr auto parse(fmt::format_parse_context &context) { return context.begin(); }
    fmt::format_context::iterator format(const T &value, fmt::format_context &context) const;
};

template <> struct fmt::formatter<QRect> : StreamedFormatter<QRect>
{
};
template <> struct fmt::formatter<QRectF> : StreamedFormatter<QRectF>
{
};
template <> struct fmt::formatter<QPoint> : StreamedFormatter<QPoint>
{
};
template <> struct fmt::formatter<QPointF> : StreamedFormatter<QPointF>
{
};
template <> struct fmt::formatter<QSize> : StreamedFormatter<QSize>
{
};
template <> struct fmt::formatter<QSizeF> : StreamedFormatter<QSizeF>
{
};
template <> struct fmt::formatter<QString> : StreamedFormatter<QString>
{
};
template <> struct fmt::formatter<QStringList> : StreamedFormatter<QStringList>
{
};
