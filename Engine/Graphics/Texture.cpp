/*
 * Holds the memory side of textures, while GlDevice handles the copy on the device. Pixels come
 * from the kept image or from a reload function, and each change goes into the image first and is
 * then noted by MarkChanged as a new version and a grown rectangle. A texture with a reload
 * function may drop its image; one without must keep it, as nothing else could bring it back.
 */
#include "Engine/Graphics/Texture.h"

#include <atomic>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/GlDevice.h"

namespace Engine {

Texture::Texture(Kind kind, int width, int height) : _kind(kind), _width(width), _height(height) {
    // Atomic, so textures made on several threads still get different numbers; the first one is 1.
    static std::atomic<uint32_t> last = 0;
    _number = ++last;
}

Texture::~Texture() {
    GlDevice::Free(*this);
}

std::shared_ptr<Texture> Texture::From(Image image, std::function<Image()> reload) {
    if (image.IsEmpty() && reload) image = reload();
    if (image.IsEmpty()) return nullptr;
    std::shared_ptr<Texture> texture(new Texture(Kind::Picture, image.Width, image.Height));
    texture->_image = std::move(image);
    texture->_reload = std::move(reload);
    if (texture->_reload) GlDevice::Expect(texture);
    return texture;
}

std::shared_ptr<Texture> Texture::Later(int width, int height, std::function<Image()> load) {
    std::shared_ptr<Texture> texture(new Texture(Kind::Picture, width, height));
    texture->_reload = std::move(load);
    return texture;
}

std::shared_ptr<Texture> Texture::Solid() {
    static const std::shared_ptr<Texture> solid = From(Image::Blank(1, 1, White));
    return solid;
}

std::shared_ptr<Texture> Texture::Target(int width, int height) {
    // At least 1 by 1, so a size of 0 by 0 still gives a target.
    return std::shared_ptr<Texture>(new Texture(Kind::Target, std::max(width, 1), std::max(height, 1)));
}

std::shared_ptr<Texture> Texture::Values(int width, int height) {
    std::shared_ptr<Texture> texture(new Texture(Kind::Values, width, height));
    // One byte a pixel, 4 by 2 taking 8, so Image::At and Paste, which count four, don't fit it.
    texture->_image = {width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height)};
    return texture;
}

void Texture::Replace(Image image) {
    if (image.IsEmpty() || _kind != Kind::Picture) return;
    // Freed while the old size still stands; with an equal size the device's copy stays.
    if (image.Width != _width || image.Height != _height) GlDevice::Free(*this);
    _width = image.Width;
    _height = image.Height;
    _image = std::move(image);
    // The old function would bring the old picture back.
    _reload = nullptr;
    _paintedFor = 0;
    MarkChanged(0, 0, _width, _height);
}

void Texture::Update(int x, int y, const Image& part) {
    if (part.IsEmpty() || _kind != Kind::Picture) return;
    // A part needs the whole picture around it, so Read must run before _reload is cleared.
    if (_image.IsEmpty()) _image = Read();
    if (_image.IsEmpty()) return;
    _reload = nullptr;
    _paintedFor = 0;
    _image.Paste(part, x, y);
    MarkChanged(x, y, part.Width, part.Height);
}

void Texture::UpdateValues(int x, int y, int width, int height, std::span<const uint8_t> values) {
    // A block that sticks out is refused as a whole, not cut as in Update.
    if (_kind != Kind::Values || x < 0 || y < 0 || width < 0 || height < 0 || x + width > _width ||
        y + height > _height || values.size() < static_cast<size_t>(width) * height)
        return;
    for (int row = 0; row < height; ++row) {
        std::copy_n(values.begin() + static_cast<std::ptrdiff_t>(row) * width, width,
                    _image.Pixels.begin() + static_cast<std::ptrdiff_t>(y + row) * _width + x);
    }
    MarkChanged(x, y, width, height);
}

void Texture::MarkChanged(int x, int y, int width, int height) {
    ++_version;
    OnDevice& device = _device;
    // A rectangle without width means none is noted yet; otherwise both are joined: 0 to 4 and 6
    // to 8 give 0 to 8.
    const bool isFirst = device.ChangedRight <= device.ChangedLeft;
    const int left = std::max(x, 0), top = std::max(y, 0);
    const int right = std::min(x + width, _width), bottom = std::min(y + height, _height);
    if (left >= right || top >= bottom) return;
    device.ChangedLeft = isFirst ? left : std::min(device.ChangedLeft, left);
    device.ChangedTop = isFirst ? top : std::min(device.ChangedTop, top);
    device.ChangedRight = isFirst ? right : std::max(device.ChangedRight, right);
    device.ChangedBottom = isFirst ? bottom : std::max(device.ChangedBottom, bottom);
}

void Texture::Unload() {
    if (_kind == Kind::Target) return;
    GlDevice::Free(*this);
    // Without a reload function the image is the only source left, so it stays.
    if (_reload) _image = {};
}

Image Texture::Read() const {
    if (_kind == Kind::Values) return {};
    if (!_image.IsEmpty()) return _image;
    if (_reload) {
        // Handed out without being stored; Update puts it into _image itself.
        Image image = _reload();
        if (image.IsEmpty()) Log::Warn("The picture " + Address + " could not be loaded again", "Graphics");
        return image;
    }
    return GlDevice::IsPresent() ? GlDevice::Read(*this) : Image::Blank(_width, _height);
}

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<Texture> texture, float pixelsPerUnit) {
    if (!texture) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    sprite->Region = {0, 0, texture->Size().X, texture->Size().Y};
    sprite->UntrimmedSize = texture->Size();
    sprite->PixelsPerUnit = pixelsPerUnit;
    // Moved last, since the lines above still read its size.
    sprite->Picture = std::move(texture);
    return sprite;
}

}  // namespace Engine
