// A picture's pixels as the device gets them, row by row: no more than the screen can show, and colours multiplied by
// their alpha, because only those blend and filter rightly.
#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Graphics/Texture.h"

namespace Engine {

class DevicePixels {
public:
    DevicePixels(const Image& picture, int width, int height);  // at most the picture's own size
    void Row(int y, uint8_t* to);
    // Two bytes for a pixel, for what is opaque. A fine grain takes the place of steps between colours.
    void ShortRow(int y, uint16_t* to);

private:
    void Shrink(int y, uint8_t* to);

    const Image& _picture;
    const int _width, _height;
    std::vector<float> _sums;
    std::vector<uint8_t> _row;
};

}  // namespace Engine
