// What stands still isn't painted twice. The window's picture is looked at as tiles; each has a number that is made of
// everything drawn there, in its order. Where the number is the one of the last frame, the pixels are still right. What
// lies below something opaque counts for nothing and isn't painted.
#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Graphics/DrawList.h"

namespace Engine {

// From a list's units to pixels from the target's top left.
struct PixelPlace {
    Vec2 Scale, Offset;
    PixelPlace(const View& view, int width, int height);
    Vec2 operator*(Vec2 unit) const { return unit * Scale + Offset; }
};

struct PixelRect {
    int Left = 0, Top = 0, Right = 0, Bottom = 0;
    bool IsEmpty() const { return Right <= Left || Bottom <= Top; }
    PixelRect Intersect(const PixelRect& o) const {
        return {std::max(Left, o.Left), std::max(Top, o.Top), std::min(Right, o.Right), std::min(Bottom, o.Bottom)};
    }
};

// A list of this frame, copied: the original is filled anew before the whole frame is known.
struct DrawnList {
    // A part of a command that lies in one of the changed areas.
    struct Part {
        uint32_t Command, Area;
        uint32_t FirstIndex, IndexCount;
        bool IsPlain = false;  // coloured shapes without a picture, which are painted far quicker
    };
    std::vector<DrawList::Command> Commands;
    std::vector<Vertex> Vertices;
    std::vector<uint32_t> Indices;
    std::vector<Rect> Clips;
    View Seen;

    void Copy(const DrawList& list, const View& view);
    PixelRect ClipOf(const DrawList::Command& command, int width, int height) const;
};

class Repaint {
public:
    // The picture begins with this colour everywhere.
    void Begin(int width, int height, uint64_t background);
    // `looks` has a number for each command, which changes with its material and its picture.
    void Add(const DrawnList& list, const std::vector<uint64_t>& looks);
    // The areas to paint anew, which don't overlap. Everything after a change of size or Forget.
    const std::vector<PixelRect>& Changed();
    void Forget() { _last.clear(); }
    // The parts of that list which lie in the changed areas, by command; `indices` gets what they refer to.
    void Choose(const DrawnList& list, size_t number, std::vector<uint32_t>& indices,
                std::vector<DrawnList::Part>& parts) const;

private:
    struct Tiles {
        uint8_t Left, Top, Right, Bottom;  // the last ones included; nothing when Right < Left
    };
    void FindAreas(const std::vector<bool>& isChanged);
    // Two triangles that hide what was drawn before them begin the tiles behind them anew.
    void Cover(const DrawnList& list, const DrawList::Command& command, const PixelRect& clip, uint32_t firstIndex);
    bool IsHidden(const Tiles& tiles, const PixelRect& area, uint64_t number) const;

    int _width = 0, _height = 0, _columns = 0, _rows = 0;
    std::vector<uint64_t> _now, _last;         // of each tile
    std::vector<uint64_t> _cover;              // by tile: all triangles of a lower number are hidden
    std::vector<std::vector<Tiles>> _touched;  // of each list, by triangle
    size_t _lists = 0;
    std::vector<PixelRect> _areas;  // in pixels
    std::vector<uint64_t> _corners;
    std::vector<Vec2> _places;
};

}  // namespace Engine
