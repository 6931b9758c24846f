#include "utils/images/emptyimage.h"

#include "utils/system/largepages.h"

namespace {

constexpr auto format = QImage::Format_ARGB32_Premultiplied;
constexpr qsizetype bytesPerPixel = 4;
constexpr qsizetype largeBytes = 4 * 1024 * 1024; // the pages of smaller ones may come from earlier pictures

} // namespace

QImage emptyImage(const QSize &size)
{
    const qsizetype bytesPerLine = size.width() * bytesPerPixel;
    if (!size.isEmpty() && bytesPerLine * size.height() >= largeBytes) {
        if (auto memory = reserveLargePages(size_t(bytesPerLine) * size_t(size.height()))) {
            auto *const pixels = static_cast<uchar *>(memory.get());
            const auto release = [](void *holder) { delete static_cast<std::shared_ptr<void> *>(holder); };
            return QImage(pixels, size.width(), size.height(), bytesPerLine, format, release,
                          new std::shared_ptr<void>(std::move(memory)));
        }
    }
    QImage image(size, format);
    image.fill(Qt::transparent);
    return image;
}
