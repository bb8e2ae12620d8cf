/*
 * Produces one row of a picture at a time, in its own size or a smaller one, with colours
 * multiplied by alpha. Row multiplies directly when the size is the same and otherwise leaves it
 * to Shrink, which averages down the columns first and then along the row. ShortRow takes the
 * result of Row and packs it into 16 bits with a grain. The buffers are kept between rows, so one
 * object can't serve two threads at once.
 */
#include "Engine/Graphics/DevicePixels.h"

#include <array>
#include <cmath>

namespace Engine {
namespace {

// How much of the pixel `at` lies between the two.
float Covered(int at, float from, float to) {
    // For pixel 2 and a range from 2.5 to 5 it is 0.5. The two must overlap, or the result is
    // negative.
    return std::min(static_cast<float>(at + 1), to) - std::max(static_cast<float>(at), from);
}

// The order in which the pixels of a square turn lighter, so that no pattern is seen. Above 0, below 1.
constexpr int GrainSize = 8;
// The lowest bits of x and y weigh most in the order, so neighbours get values far apart: (0, 0)
// has order 0 and (1, 0) has 32 of 64.
constexpr auto Grain = [] {
    std::array<std::array<float, GrainSize>, GrainSize> grain{};
    for (int y = 0; y < GrainSize; ++y) {
        for (int x = 0; x < GrainSize; ++x) {
            int order = 0;
            for (int bit = 1; bit < GrainSize; bit *= 2) {
                const int right = (x & bit) != 0, down = (y & bit) != 0;
                order = order * 4 + (right ^ down) * 2 + down;
            }
            grain[y][x] = (static_cast<float>(order) + 0.5f) / (GrainSize * GrainSize);
        }
    }
    return grain;
}();

}  // namespace

DevicePixels::DevicePixels(const Image& picture, int width, int height)
    : _picture(picture), _width(width), _height(height) {}

void DevicePixels::Row(int y, uint8_t* to) {
    if (_width != _picture.Width || _height != _picture.Height) return Shrink(y, to);
    const uint8_t* from = _picture.At(0, y);
    for (int x = 0; x < _width; ++x, from += 4, to += 4) {
        const uint32_t alpha = from[3];
        for (int i = 0; i < 3; ++i) {
            // Divides by 255 with rounding but without a division: 255 * 255 + 128 is 65153,
            // adding its upper part 254 gives 65407, and the shift leaves 255.
            const uint32_t product = from[i] * alpha + 128;
            to[i] = static_cast<uint8_t>((product + (product >> 8)) >> 8);
        }
        to[3] = static_cast<uint8_t>(alpha);
    }
}

// Each pixel is the mean of what it covers.
void DevicePixels::Shrink(int y, uint8_t* to) {
    const float across = static_cast<float>(_picture.Width) / static_cast<float>(_width);
    const float down = static_cast<float>(_picture.Height) / static_cast<float>(_height);
    // One sum of four channels for each column of the picture, filled anew for every row asked
    // for.
    _sums.assign(static_cast<size_t>(_picture.Width) * 4, 0);
    const float top = static_cast<float>(y) * down, bottom = top + down;
    for (int row = static_cast<int>(top); row < _picture.Height && static_cast<float>(row) < bottom; ++row) {
        // Divided by the whole area here, so that with the width added below the weights make 1.
        // At half size each of the four pixels counts a quarter.
        const float weight = Covered(row, top, bottom) / (down * across);
        const uint8_t* from = _picture.At(0, row);
        float* sum = _sums.data();
        for (int x = 0; x < _picture.Width; ++x, from += 4, sum += 4) {
            // Colours are weighted by alpha before they are added, so transparent pixels leave no
            // trace of their colour.
            const float alpha = static_cast<float>(from[3]) * weight, share = alpha / 255;
            sum[0] += static_cast<float>(from[0]) * share;
            sum[1] += static_cast<float>(from[1]) * share;
            sum[2] += static_cast<float>(from[2]) * share;
            sum[3] += alpha;
        }
    }
    for (int x = 0; x < _width; ++x, to += 4) {
        const float left = static_cast<float>(x) * across, right = left + across;
        // The half rounds to the nearest when the sum is cut to a byte.
        float pixel[4] = {0.5f, 0.5f, 0.5f, 0.5f};
        for (int column = static_cast<int>(left); column < _picture.Width && static_cast<float>(column) < right;
             ++column) {
            const float weight = Covered(column, left, right);
            for (int i = 0; i < 4; ++i) pixel[i] += _sums[static_cast<size_t>(column) * 4 + i] * weight;
        }
        for (int i = 0; i < 4; ++i) to[i] = static_cast<uint8_t>(std::min(pixel[i], 255.0f));
    }
}

void DevicePixels::ShortRow(int y, uint16_t* to) {
    _row.resize(static_cast<size_t>(_width) * 4);
    Row(y, _row.data());
    const uint8_t* from = _row.data();
    for (int x = 0; x < _width; ++x, from += 4) {
        const float grain = Grain[y % GrainSize][x % GrainSize];
        // The grain decides whether a value between two steps goes up. With 31 steps, 100 becomes
        // 12.16, so about one pixel in six gets 13 and the others 12. As the grain stays below 1,
        // 255 gives 31 and doesn't spill into the next colour's bits.
        const auto step = [&](int value, int steps) {
            return static_cast<int>(static_cast<float>(value * steps) * (1 / 255.0f) + grain);
        };
        to[x] = static_cast<uint16_t>(step(from[0], 31) << 11 | step(from[1], 63) << 5 | step(from[2], 31));
    }
}

}  // namespace Engine
