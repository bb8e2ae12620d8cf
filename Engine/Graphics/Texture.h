// A picture that can be drawn. The object is stable while its pixels on the device may be dropped and come back by
// themselves when it is next drawn, so a scene change can free memory without asking who still shows it.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"

namespace Engine {

// Pixels in memory: red, green, blue, alpha, straight, the TOP row first.
struct Image {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    static Image Blank(int width, int height, Color fill = Transparent);
    bool IsEmpty() const { return Pixels.empty(); }
    // PNG, JPEG or WebP bytes; an empty image when they are damaged or larger than 8192 on a side.
    static Image Decode(const std::string& bytes);
    // Of such bytes, without reading them all; nothing when that can't be told.
    static std::optional<std::pair<int, int>> SizeOf(const std::string& bytes);
    std::string EncodePng() const;
    std::string EncodeJpeg(int quality = 75) const;
    std::string EncodeWebP() const;  // a quarter of a PNG; edges stay exact, and what differs inside no eye can see

    uint8_t* At(int x, int y) { return &Pixels[(static_cast<size_t>(y) * Width + x) * 4]; }
    const uint8_t* At(int x, int y) const { return &Pixels[(static_cast<size_t>(y) * Width + x) * 4]; }
    // Copies the part of `source` that fits.
    void Paste(const Image& source, int x, int y);
};

class Texture : public Asset {
public:
    // Uploads when first drawn. `reload` gives the image again after the device dropped it; without it the texture
    // keeps the image in memory. Nothing when the image is empty and cannot be reloaded.
    static std::shared_ptr<Texture> From(Image image, std::function<Image()> reload = {});
    // Nothing but its size until it is first drawn: much of what comes in a package is never shown.
    static std::shared_ptr<Texture> Later(int width, int height, std::function<Image()> load);
    static std::shared_ptr<Texture> Solid();  // one white pixel
    static std::shared_ptr<Texture> Target(int width, int height);  // drawn into; see Renderer::Draw
    static std::shared_ptr<Texture> Values(int width, int height);  // one byte for a pixel, which shaders read as red

    ~Texture() override;
    int Width() const { return _width; }
    int Height() const { return _height; }
    Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    // How high the screen is on which it shows all its pixels. On a lower one the device gets fewer of them; for everyone
    // else its size stays the same.
    void SetPaintedFor(float screenHeight) { _paintedFor = screenHeight; }

    // New content for everyone who shows it, also of another size.
    void Replace(Image image);
    // Changes a part; what lies outside the texture is left out. From then on the texture keeps its image in memory.
    void Update(int x, int y, const Image& part);
    void UpdateValues(int x, int y, int width, int height, std::span<const uint8_t> values);
    // Frees the device's copy; it comes back at the next use. A target's picture exists nowhere else, so it stays.
    void Unload();
    Image Read() const;

    uint32_t Number() const { return _number; }  // for sorting and batching

private:
    enum class Kind : uint8_t { Picture, Target, Values };
    Texture(Kind kind, int width, int height);
    void MarkChanged(int x, int y, int width, int height);

    Kind _kind;
    int _width = 0, _height = 0;
    uint32_t _number = 0;
    mutable uint32_t _version = 0;  // another one whenever its pixels changed
    mutable Image _image;  // with one byte for a pixel when it holds values
    std::function<Image()> _reload;
    float _paintedFor = 0;  // 0: any screen
    struct OnDevice {
        uint32_t Name = 0, FrameBuffer = 0, Stencil = 0;
        uint32_t Life = 0;  // of the device that gave the names
        float Share = 1;    // of the picture's width and height, in pixels
        int ChangedLeft = 0, ChangedTop = 0, ChangedRight = 0, ChangedBottom = 0;
    };
    mutable OnDevice _device;
    friend class GlDevice;
};

// A part of a texture with its place around a pivot. In scenes it is drawn at Size / PixelsPerUnit.
class Sprite : public Asset {
public:
    static std::shared_ptr<Sprite> Whole(std::shared_ptr<Texture> texture, float pixelsPerUnit = 100);

    std::shared_ptr<Texture> Picture;
    Rect Region;               // pixels from the texture's top left
    Vec2 Pivot{0.5f, 0.5f};    // share of the untrimmed size, from the bottom left
    float PixelsPerUnit = 100;
    Vec2 UntrimmedSize;        // equals the region's size unless transparent edges were cut off
    Vec2 TrimOffset;           // of the region in the untrimmed picture, from its top left
    float NineSlice[4] = {};   // fixed edges left, top, right, bottom in pixels; all 0: stretched as a whole

    Rect Uv() const {
        if (!Picture) return {0, 0, 1, 1};
        const float across = 1 / Picture->Size().X, down = 1 / Picture->Size().Y;
        return {Region.X * across, Region.Y * down, Region.Width * across, Region.Height * down};
    }
    Vec2 FullSize() const { return UntrimmedSize.X > 0 ? UntrimmedSize : Region.Size(); }
    bool IsSliced() const { return NineSlice[0] + NineSlice[1] + NineSlice[2] + NineSlice[3] > 0; }
};

// Sprites that were packed together, by name.
class SpriteAtlas : public Asset {
public:
    std::map<std::string, std::shared_ptr<Sprite>, std::less<>> Sprites;
    std::shared_ptr<Sprite> Find(std::string_view name) const {
        auto found = Sprites.find(name);
        return found == Sprites.end() ? nullptr : found->second;
    }
};

}  // namespace Engine
