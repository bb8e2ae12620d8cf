// Pictures from outside reach the decoders here, so these are the libraries that get security updates.
#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>
#include <png.h>
#include <stb/stb_image_write.h>
#include <webp/decode.h>
#include <webp/encode.h>

#include "Engine/Graphics/Texture.h"

namespace Engine {
namespace {

// MakeRoom checks this before it allocates, so a header that claims a huge picture costs no
// memory. At the limit a picture takes 8192 * 8192 * 4 bytes, which is 256 MiB.
constexpr unsigned LargestSide = 8192;
constexpr int MostJpegScans = 100;  // a small file could ask for hours of work

// The decoders call this between reading the header and decoding pixels. Sizes are compared while
// unsigned, so a negative one cast by DecodeWebP becomes huge and is refused, and the casts to int
// stay in range.
bool MakeRoom(Image& image, unsigned width, unsigned height) {
    if (width < 1 || height < 1 || width > LargestSide || height > LargestSide) return false;
    image = Image::Blank(static_cast<int>(width), static_cast<int>(height));
    return true;
}

// The format is set between the two reads, so that the second one converts whatever the file holds
// to RGBA. A row stride of 0 means rows without gaps, which is how Pixels lies. The reader is
// freed on success and failure alike.
bool DecodePng(const std::string& bytes, Image& image) {
    png_image reader{};
    reader.version = PNG_IMAGE_VERSION;
    bool isGood = png_image_begin_read_from_memory(&reader, bytes.data(), bytes.size()) != 0;
    reader.format = PNG_FORMAT_RGBA;
    isGood = isGood && MakeRoom(image, reader.width, reader.height) &&
             png_image_finish_read(&reader, nullptr, image.Pixels.data(), 0, nullptr) != 0;
    png_image_free(&reader);
    return isGood;
}

// Manager has to stay the first member: error_exit gets a pointer to it and casts that back to the
// whole struct to find Exit.
struct JpegErrors {
    jpeg_error_mgr Manager;
    std::jmp_buf Exit;
};

// The library leaves by a jump, so nothing in here may need a destructor.
bool DecodeJpeg(const std::string& bytes, Image& image) {
    jpeg_decompress_struct reader{};
    JpegErrors errors{};
    reader.err = jpeg_std_error(&errors.Manager);
    errors.Manager.error_exit = [](j_common_ptr failed) {
        std::longjmp(reinterpret_cast<JpegErrors*>(failed->err)->Exit, 1);
    };
    errors.Manager.output_message = [](j_common_ptr) {};
    // The library calls the monitor while it works through the file; at scan 101 decoding ends
    // through error_exit, as for a broken file.
    jpeg_progress_mgr progress{};
    progress.progress_monitor = [](j_common_ptr running) {
        if (reinterpret_cast<j_decompress_ptr>(running)->input_scan_number > MostJpegScans)
            running->err->error_exit(running);
    };
    // setjmp returns 0 when it is set and 1 after the jump. It stands before
    // jpeg_create_decompress because that can fail too; destroying a reader that is still zeroed
    // does nothing.
    if (setjmp(errors.Exit)) {
        jpeg_destroy_decompress(&reader);
        return false;
    }
    jpeg_create_decompress(&reader);
    // jpeg_create_decompress clears the struct apart from err and client_data, so progress has to
    // be set after it.
    reader.progress = &progress;
    jpeg_mem_src(&reader, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&reader, TRUE);
    // jpeg_read_header fills in a default colour space, so the choice has to come after it. This
    // one writes four bytes a pixel, with the alpha at 255.
    reader.out_color_space = JCS_EXT_RGBA;
    if (!MakeRoom(image, reader.image_width, reader.image_height))
        errors.Manager.error_exit(reinterpret_cast<j_common_ptr>(&reader));
    jpeg_start_decompress(&reader);
    while (reader.output_scanline < reader.output_height) {
        JSAMPROW row = image.At(0, static_cast<int>(reader.output_scanline));
        jpeg_read_scanlines(&reader, &row, 1);
    }
    jpeg_finish_decompress(&reader);
    jpeg_destroy_decompress(&reader);
    return true;
}

bool DecodeWebP(const std::string& bytes, Image& image) {
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    int width = 0, height = 0;
    return WebPGetInfo(data, bytes.size(), &width, &height) != 0 &&
           MakeRoom(image, static_cast<unsigned>(width), static_cast<unsigned>(height)) &&
           WebPDecodeRGBAInto(data, bytes.size(), image.Pixels.data(), image.Pixels.size(), width * 4) != nullptr;
}

void Append(void* text, void* data, int size) {
    static_cast<std::string*>(text)->append(static_cast<const char*>(data), static_cast<size_t>(size));
}

}  // namespace

Image Image::Blank(int width, int height, Color fill) {
    Image image{width, height, {}};
    image.Pixels.resize(static_cast<size_t>(width) * height * 4);
    const uint32_t packed = fill.Packed();
    if (packed) {
        for (size_t i = 0; i < image.Pixels.size(); i += 4) std::memcpy(&image.Pixels[i], &packed, 4);
    }
    return image;
}

// The first bytes pick the decoder. Unknown or broken input gives an empty Image, even if some
// pixels were decoded before the failure.
Image Image::Decode(const std::string& bytes) {
    Image image;
    bool isGood = false;
    if (bytes.starts_with("\x89PNG")) {
        isGood = DecodePng(bytes, image);
    } else if (bytes.starts_with("\xff\xd8") && bytes.rfind("\xff\xd9") != std::string::npos) {
        isGood = DecodeJpeg(bytes, image);  // one that was cut off would come with a grey rest
    } else if (bytes.starts_with("RIFF")) {
        isGood = DecodeWebP(bytes, image);
    }
    return isGood ? image : Image{};
}

// Reads just the header, and just that of a WebP: a PNG or JPEG gives nothing, as broken data
// does.
std::optional<std::pair<int, int>> Image::SizeOf(const std::string& bytes) {
    int width = 0, height = 0;
    if (!bytes.starts_with("RIFF") ||
        !WebPGetInfo(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), &width, &height))
        return {};
    return std::pair(width, height);
}

std::string Image::EncodePng() const {
    std::string bytes;
    if (!IsEmpty()) stbi_write_png_to_func(Append, &bytes, Width, Height, 4, Pixels.data(), Width * 4);
    return bytes;
}

std::string Image::EncodeJpeg(int quality) const {
    std::string bytes;
    if (!IsEmpty()) stbi_write_jpg_to_func(Append, &bytes, Width, Height, 4, Pixels.data(), quality);
    return bytes;
}

std::string Image::EncodeWebP() const {
    WebPConfig settings;
    WebPPicture picture;
    if (IsEmpty() || !WebPConfigInit(&settings) || !WebPPictureInit(&picture)) return "";
    settings.quality = 80;
    settings.method = 5;  // the next one saves another twentieth and takes ten times as long
    settings.use_sharp_yuv = 1;  // else outlines take on the colour of what they surround
    // Keeps the imported pixels in ARGB, so that WebPEncode converts them to YUV itself, with the
    // sharp method chosen above.
    picture.use_argb = 1;
    picture.width = Width;
    picture.height = Height;
    std::string bytes;
    picture.custom_ptr = &bytes;
    picture.writer = [](const uint8_t* data, size_t size, const WebPPicture* whole) {
        static_cast<std::string*>(whole->custom_ptr)->append(reinterpret_cast<const char*>(data), size);
        return 1;
    };
    // A failed encoder may already have written some pieces, so they are thrown away.
    if (!WebPPictureImportRGBA(&picture, Pixels.data(), Width * 4) || !WebPEncode(&settings, &picture)) bytes.clear();
    WebPPictureFree(&picture);
    return bytes;
}

// Copies without blending and cuts off what lies outside. With x = -3, a source 10 wide and a
// target 5 wide, left is 0 and right is 5, and the copy starts at column 3 of the source.
void Image::Paste(const Image& source, int x, int y) {
    const int left = std::max(x, 0), right = std::min(x + source.Width, Width);
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + source.Height, Height); ++row)
        std::memcpy(At(left, row), source.At(left - x, row - y), static_cast<size_t>(right - left) * 4);
}

}  // namespace Engine
