/*
 * Compresses pictures to JPEG in memory with libjpeg and can put the result into a file.
 * JpegEncoder::encode brings the pixels into a layout the library reads and owns everything that
 * needs releasing, while compress makes the library calls. An error in the library ends in fail,
 * which jumps back into compress; that returns false, and encode cleans up and returns no bytes.
 */
#include "utils/images/jpegencoder.h"

#include "app/applog.h"
#include "utils/files/pathutils.h"

#include <QScopeGuard>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <jpeglib.h>

namespace {

// A QRgb is one 32-bit number with alpha on top, so its bytes lie in memory as blue, green, red,
// alpha on little-endian machines and the other way round on big-endian ones. The X makes the
// library skip the alpha byte.
constexpr J_COLOR_SPACE pixelOrder = QSysInfo::ByteOrder == QSysInfo::LittleEndian ? JCS_EXT_BGRX : JCS_EXT_XRGB;

// The library ends the process on an error unless it is led elsewhere.
struct ErrorManager : jpeg_error_mgr
{
    std::jmp_buf failed;
};

// The library knows only the base struct, so the cast holds only while codec->err points to an
// ErrorManager.
[[noreturn]] void fail(j_common_ptr codec) { std::longjmp(static_cast<ErrorManager *>(codec->err)->failed, 1); }

// No object with a destructor may live in this function: an error jumps out of it.
bool compress(jpeg_compress_struct &codec, ErrorManager &errors, const QImage &image, int quality, bool downsample,
              const char *comment, unsigned char **bytes, unsigned long *size)
{
    codec.err = jpeg_std_error(&errors);
    errors.error_exit = fail;
    // The jump target must be set before the first library call that can fail, and creating the
    // codec is already one.
    if (setjmp(errors.failed)) {
        *bytes = nullptr; // may be freed already: the library tells a new place only at the end
        return false;
    }
    jpeg_create_compress(&codec);
    // With a null pointer and a size of 0 the library allocates the memory itself, and the caller
    // has to free it.
    jpeg_mem_dest(&codec, bytes, size);
    const bool colored = image.format() != QImage::Format_Grayscale8;
    codec.image_width = JDIMENSION(image.width());
    codec.image_height = JDIMENSION(image.height());
    codec.input_components = colored ? 4 : 1;
    codec.in_color_space = colored ? pixelOrder : JCS_GRAYSCALE;
    jpeg_set_defaults(&codec);
    jpeg_set_quality(&codec, quality, TRUE);
    // This must follow jpeg_set_defaults, which sets factors of its own. With 2 the brightness has
    // twice the resolution of the colours in both directions; grey pictures have no colours to
    // reduce.
    codec.comp_info[0].h_samp_factor = codec.comp_info[0].v_samp_factor = downsample && colored ? 2 : 1;
    jpeg_start_compress(&codec, TRUE);
    // The library takes markers only between the start and the first row.
    if (comment)
        jpeg_write_marker(&codec, JPEG_COM, reinterpret_cast<const JOCTET *>(comment), unsigned(std::strlen(comment)));
    // The library advances next_scanline itself with each row it takes.
    while (codec.next_scanline < codec.image_height) {
        auto *line = const_cast<JSAMPROW>(image.constScanLine(int(codec.next_scanline)));
        jpeg_write_scanlines(&codec, &line, 1);
    }
    jpeg_finish_compress(&codec);
    return true;
}

} // namespace

QByteArray JpegEncoder::encode(const QImage &source, quint8 quality, bool downsample, const char *comment)
{
    if (source.isNull() || std::max(source.width(), source.height()) > int(JPEG_MAX_DIMENSION))
        return {};
    const bool isReadable = source.format() == QImage::Format_RGB32 || source.format() == QImage::Format_ARGB32;
    QImage image = isReadable ? source : source.convertToFormat(QImage::Format_RGB32);
    // A colour picture with only grey pixels is stored with one channel instead of three.
    if (image.isGrayscale())
        image.convertTo(QImage::Format_Grayscale8);

    // Zeroed, so that destroying it does nothing when the codec was never created, as after a
    // failed conversion.
    jpeg_compress_struct codec{};
    ErrorManager errors;
    unsigned char *bytes = nullptr;
    unsigned long size = 0;
    const auto release = qScopeGuard([&] {
        jpeg_destroy_compress(&codec);
        std::free(bytes);
    });
    if (image.isNull() ||
        !compress(codec, errors, image, std::clamp<int>(quality, 1, 100), downsample, comment, &bytes, &size)) {
        logging::error("A picture of {} x {} pixels can't be written as JPEG", source.width(), source.height());
        return {};
    }
    // The bytes are copied into the result before the guard frees them.
    return {reinterpret_cast<const char *>(bytes), qsizetype(size)};
}

bool JpegEncoder::saveJpeg(const QString &path, const QImage &image, quint8 quality, bool downsample,
                           const char *comment)
{
    if (path.isEmpty())
        return false;
    const QByteArray bytes = encode(image, quality, downsample, comment);
    return !bytes.isEmpty() && replaceFile(path, bytes);
}
