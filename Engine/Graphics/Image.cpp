#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include "Engine/Graphics/Texture.h"

namespace Engine {
namespace {

constexpr int LargestSide = 8192;

// The decoder knows more formats, none of which the game uses: bytes from outside only reach these two.
bool IsPng(const std::string& bytes) {
    return bytes.starts_with("\x89PNG\r\n\x1a\n");
}
bool IsWholeJpeg(const std::string& bytes) {
    // A cut-off photo would decode with a grey rest.
    return bytes.starts_with("\xff\xd8\xff") && bytes.rfind("\xff\xd9") != std::string::npos;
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

Image Image::Decode(const std::string& bytes) {
    if (!IsPng(bytes) && !IsWholeJpeg(bytes)) return {};
    if (bytes.size() > static_cast<size_t>(std::numeric_limits<int>::max())) return {};
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    const int size = static_cast<int>(bytes.size());
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(data, size, &width, &height, &channels)) return {};
    if (width < 1 || height < 1 || width > LargestSide || height > LargestSide) return {};

    std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(data, size, &width, &height, &channels, 4), stbi_image_free);
    if (!pixels) return {};
    return {width, height, {pixels.get(), pixels.get() + static_cast<size_t>(width) * height * 4}};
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

void Image::Paste(const Image& source, int x, int y) {
    const int left = std::max(x, 0), right = std::min(x + source.Width, Width);
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + source.Height, Height); ++row)
        std::memcpy(At(left, row), source.At(left - x, row - y), static_cast<size_t>(right - left) * 4);
}

}  // namespace Engine
