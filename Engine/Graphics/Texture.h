// A picture that can be drawn. The object is stable while its pixels on the device may be dropped and come back by
// themselves when it is next drawn, so a scene change can free memory without asking who still shows it.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"

namespace Engine {

// Pixels in memory: red, green, blue, alpha, straight, the TOP row first.
struct Image {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    bool IsEmpty() const { return Pixels.empty(); }
    // PNG or JPEG bytes; an empty image when they are damaged or larger than 8192 on a side.
    static Image Decode(const std::string& bytes);
    std::string EncodePng() const;
    std::string EncodeJpeg(int quality = 75) const;
};

class Texture : public Asset {
public:
    // Decodes now, uploads when first drawn. `reload` gives the image again after the device dropped it.
    static std::shared_ptr<Texture> From(Image image, std::function<Image()> reload = {});
    static std::shared_ptr<Texture> Solid();  // one white pixel
    static std::shared_ptr<Texture> Target(int width, int height);  // drawn into; see Renderer::Draw

    ~Texture() override;
    int Width() const { return _width; }
    int Height() const { return _height; }
    Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }

    // New content for everyone who shows it.
    void Replace(Image image);
    void Update(int x, int y, const Image& part);
    // Frees the device's copy; it comes back at the next use.
    void Unload();
    Image Read() const;

    uint32_t DeviceName();  // uploads when needed; 0 without a device
    uint32_t Number() const { return _number; }  // for sorting and batching

private:
    Texture();
    int _width = 0, _height = 0;
    uint32_t _number = 0;
    uint32_t _deviceName = 0;
    uint32_t _frameBuffer = 0;
    Image _image;
    std::function<Image()> _reload;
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

    Rect Uv() const;
};

}  // namespace Engine
