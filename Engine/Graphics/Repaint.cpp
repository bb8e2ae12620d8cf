/*
 * Finds the parts of the window that differ from the last frame and the triangles needed to paint
 * them. The window is cut into tiles, and each has a number into which the background and the
 * triangles that may touch it are mixed in drawing order; tiles whose number changed are joined
 * into areas. A frame runs Begin, Add for the lists in drawing order, Changed once, and then
 * Choose with the place a list had in that order. Add also notes which tiles lie under an opaque
 * quad, so that Choose can leave out what it hides.
 */
#include "Engine/Graphics/Repaint.h"

#include <bit>

#include "Engine/Graphics/GlDevice.h"

namespace Engine {
namespace {

using MaskStep = DrawList::MaskStep;

constexpr int TileSize = 64;
constexpr size_t MostAreas = 12;
constexpr float PlainUv = -15;  // DrawList gives shapes without a picture a place left of it

// The order of mixing counts, so two overlapping shapes that trade places change the tile. The
// shift brings high bits down, because a multiplication carries only upwards.
uint64_t Mix(uint64_t number, uint64_t more) {
    number = (number ^ more) * 0x9e3779b97f4a7c15u;
    return number ^ number >> 29;
}

uint64_t Bits(Vec2 value) {
    return std::bit_cast<uint64_t>(value);
}

// Also for places that are far away or no number at all.
int TileAt(float pixel, int count) {
    // Gives -1 to count, so what lies outside stays outside the tiles 0 to count - 1: pixel 130 is
    // in tile 2, a huge one gives count. The constant has to be the first argument of std::max,
    // which then returns -1 for NaN; the cast to int would otherwise be undefined.
    return static_cast<int>(std::min(std::max(-1.0f, std::floor(pixel / TileSize)), static_cast<float>(count)));
}

}  // namespace

// Pixels count from the top, so a view with y upwards gets a negative scale. A view of 8 x 6
// around 0 in 800 x 600 has the scale (100, -100) and the offset (400, 300), which puts (1, 1) at
// (500, 200).
PixelPlace::PixelPlace(const View& view, int width, int height) {
    const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    Scale = {size.X / std::max(view.Size.X, 1e-6f), size.Y / std::max(view.Size.Y, 1e-6f)};
    if (!view.YDown) Scale.Y = -Scale.Y;
    Offset = size / 2 - view.Center * Scale;
}

void DrawnList::Copy(const DrawList& list, const View& view) {
    Commands = list.Commands();
    Vertices.assign(list.Vertices().begin(), list.Vertices().end());
    Indices.assign(list.Indices().begin(), list.Indices().end());
    Clips.assign(list.Clips().begin(), list.Clips().end());
    Seen = view;
}

// A negative Clip stands for the whole target. The two corners may come out swapped when y is
// flipped, so they are sorted; edges go to the nearest pixel, 10.4 to 20.6 becoming 10 to 21, and
// stay within the target.
PixelRect DrawnList::ClipOf(const DrawList::Command& command, int width, int height) const {
    if (command.Clip < 0) return {0, 0, width, height};
    const Rect& clip = Clips[static_cast<size_t>(command.Clip)];
    const PixelPlace place(Seen, width, height);
    const Vec2 a = place * clip.Position(), b = place * (clip.Position() + clip.Size());
    const auto pixel = [](float at, int size) {
        return static_cast<int>(std::lround(std::min(std::max(0.0f, at), static_cast<float>(size))));
    };
    return {pixel(std::min(a.X, b.X), width), pixel(std::min(a.Y, b.Y), height), pixel(std::max(a.X, b.X), width),
            pixel(std::max(a.Y, b.Y), height)};
}

// Columns and rows are rounded up: a width of 800 gives 13 columns, the last one 32 pixels wide.
// Tiles start with the background, so another colour changes those that no quad covers.
void Repaint::Begin(int width, int height, uint64_t background) {
    if (width != _width || height != _height) Forget();
    _width = width;
    _height = height;
    _columns = (width + TileSize - 1) / TileSize;
    _rows = (height + TileSize - 1) / TileSize;
    _now.assign(static_cast<size_t>(_columns) * _rows, background);
    // 0 means not covered: IsHidden compares with <=, so it hides nothing.
    _cover.assign(_now.size(), 0);
    _lists = 0;
}

// Needs one entry in looks for each command, in the same order. Corners are mixed by their place
// in pixels, so a view and vertices that move together without changing the picture cause no
// painting.
void Repaint::Add(const DrawnList& list, const std::vector<uint64_t>& looks) {
    const PixelPlace place(list.Seen, _width, _height);
    _places.resize(list.Vertices.size());
    _corners.resize(list.Vertices.size());
    for (size_t i = 0; i < list.Vertices.size(); ++i) {
        const Vertex& vertex = list.Vertices[i];
        _places[i] = place * vertex.Position;
        _corners[i] = Mix(Mix(Bits(_places[i]), Bits(vertex.Uv)), vertex.Tint);
    }

    if (_touched.size() <= _lists) _touched.emplace_back();
    std::vector<Tiles>& touched = _touched[_lists++];
    // Right smaller than Left marks a triangle that touches no tile; those skipped below keep this
    // mark, and Choose passes over them.
    touched.assign(list.Indices.size() / 3, Tiles{1, 1, 0, 0});
    for (size_t number = 0; number < list.Commands.size(); ++number) {
        const DrawList::Command& command = list.Commands[number];
        const PixelRect clip = list.ClipOf(command, _width, _height);
        if (clip.IsEmpty()) continue;
        const int left = clip.Left / TileSize, right = (clip.Right - 1) / TileSize;
        const int top = clip.Top / TileSize, bottom = (clip.Bottom - 1) / TileSize;
        const uint64_t look =
            Mix(Mix(looks[number], static_cast<uint64_t>(clip.Left) << 32 | static_cast<uint32_t>(clip.Right)),
                static_cast<uint64_t>(clip.Top) << 32 | static_cast<uint32_t>(clip.Bottom));
        if (command.IndexCount == 0) {  // a change of the mask, which holds everywhere
            for (uint64_t& tile : _now) tile = Mix(tile, look);
            continue;
        }
        const bool canCover =
            command.Paint == Material::Default().get() && command.MaskDepth == 0 && command.Step == MaskStep::None;
        for (uint32_t i = command.FirstIndex; i < command.FirstIndex + command.IndexCount; i += 3) {
            const uint32_t* corner = &list.Indices[i];
            // Comes before the quad's own triangles are mixed in, because Cover starts the tile
            // numbers afresh; afterwards it would wipe out the quad itself.
            if (canCover && i + 3 < command.FirstIndex + command.IndexCount) Cover(list, command, clip, i);
            const Vertex *a = &list.Vertices[corner[0]], *b = &list.Vertices[corner[1]], *c = &list.Vertices[corner[2]];
            if ((a->Tint | b->Tint | c->Tint) >> 24 == 0) continue;  // nobody sees it
            const Vec2 p = _places[corner[0]], q = _places[corner[1]], r = _places[corner[2]];
            const int x0 = std::max(left, TileAt(std::min({p.X, q.X, r.X}), _columns));
            const int x1 = std::min(right, TileAt(std::max({p.X, q.X, r.X}), _columns));
            const int y0 = std::max(top, TileAt(std::min({p.Y, q.Y, r.Y}), _rows));
            const int y1 = std::min(bottom, TileAt(std::max({p.Y, q.Y, r.Y}), _rows));
            if (x1 < x0 || y1 < y0) continue;
            touched[i / 3] = {static_cast<uint8_t>(x0), static_cast<uint8_t>(y0), static_cast<uint8_t>(x1),
                              static_cast<uint8_t>(y1)};
            const uint64_t triangle =
                Mix(Mix(Mix(look, _corners[corner[0]]), _corners[corner[1]]), _corners[corner[2]]);
            // Takes all tiles of the triangle's bounding box, even those a slanted side leaves
            // out. That can only cause some needless painting.
            for (int y = y0; y <= y1; ++y) {
                uint64_t* row = &_now[static_cast<size_t>(y) * _columns];
                for (int x = x0; x <= x1; ++x) row[x] = Mix(row[x], triangle);
            }
        }
    }
}

// For an upright opaque quad, starts the numbers of the tiles wholly inside it afresh, so changes
// below it no longer count, and notes the quad as their cover. Returning early is harmless: the
// tiles then merely keep what lies below.
void Repaint::Cover(const DrawnList& list, const DrawList::Command& command, const PixelRect& clip,
                    uint32_t firstIndex) {
    const uint32_t* corner = &list.Indices[firstIndex];
    if (corner[0] != corner[3] || corner[2] != corner[4]) return;  // as DrawList makes its quads
    const Vec2 a = _places[corner[0]], b = _places[corner[1]], c = _places[corner[2]], d = _places[corner[5]];
    const float left = std::min(a.X, c.X), right = std::max(a.X, c.X);
    const float top = std::min(a.Y, c.Y), bottom = std::max(a.Y, c.Y);
    if (right - left < TileSize / 2 || bottom - top < TileSize / 2) return;
    const auto isAt = [](Vec2 place, float x, float y) {
        return std::abs(place.X - x) < 0.01f && std::abs(place.Y - y) < 0.01f;
    };
    if (!(isAt(b, c.X, a.Y) && isAt(d, a.X, c.Y)) && !(isAt(b, a.X, c.Y) && isAt(d, c.X, a.Y))) return;  // turned

    // A pixel is painted when its middle is inside.
    const auto first = [](float from, int clipped) {
        return (std::max(static_cast<int>(std::ceil(std::max(from, 0.0f) - 0.4f)), clipped) + TileSize - 1) / TileSize;
    };
    // Rounds down, to one past the last whole tile: 127.7 gives 2, 127.5 gives 1. At the window's
    // edge the narrower last tile counts as well, so 900 in a width of 800 gives 13.
    const auto end = [](float to, int clipped, int size) {
        const int last = std::min(static_cast<int>(std::floor(std::min(to, static_cast<float>(size)) + 0.4f)), clipped);
        return last >= size ? (size + TileSize - 1) / TileSize : last / TileSize;
    };
    const int x0 = first(left, clip.Left), x1 = end(right, clip.Right, _width);
    const int y0 = first(top, clip.Top), y1 = end(bottom, clip.Bottom, _height);
    if (x0 >= x1 || y0 >= y1) return;

    Vec2 from{1e9f, 1e9f}, to{-1e9f, -1e9f};
    for (const uint32_t each : {corner[0], corner[1], corner[2], corner[5]}) {
        const Vertex& vertex = list.Vertices[each];
        if (vertex.Tint >> 24 != 255) return;
        from = {std::min(from.X, vertex.Uv.X), std::min(from.Y, vertex.Uv.Y)};
        to = {std::max(to.X, vertex.Uv.X), std::max(to.Y, vertex.Uv.Y)};
    }
    // Somewhere the quad shows its picture, so that part has to be opaque too. Uv 0.25 to 0.75 of
    // a picture 256 wide is the part from 64 with a width of 128.
    if (to.X >= PlainUv) {
        const Vec2 size = command.Picture ? command.Picture->Size() : Vec2{1, 1};
        if (!command.Picture ||
            !GlDevice::IsOpaque(*command.Picture,
                                {from.X * size.X, from.Y * size.Y, (to.X - from.X) * size.X, (to.Y - from.Y) * size.Y}))
            return;
    }
    for (int y = y0; y < y1; ++y) {
        for (int x = x0; x < x1; ++x) {
            const size_t tile = static_cast<size_t>(y) * _columns + x;
            _now[tile] = 1;
            // The list is in the upper half and the index in the lower, so numbers grow in drawing
            // order and one comparison tells what came later.
            _cover[tile] = static_cast<uint64_t>(_lists - 1) << 32 | firstIndex;
        }
    }
}

// True if all tiles shared by the triangle and the area have a cover drawn later. A cover's first
// triangle has the same number and its second a higher one, so with <= a quad does not hide
// itself.
bool Repaint::IsHidden(const Tiles& tiles, const PixelRect& area, uint64_t number) const {
    const int right = std::min<int>(tiles.Right, (area.Right - 1) / TileSize);
    const int bottom = std::min<int>(tiles.Bottom, (area.Bottom - 1) / TileSize);
    for (int y = std::max<int>(tiles.Top, area.Top / TileSize); y <= bottom; ++y) {
        for (int x = std::max<int>(tiles.Left, area.Left / TileSize); x <= right; ++x)
            if (_cover[static_cast<size_t>(y) * _columns + x] <= number) return false;
    }
    return true;
}

// Another number of tiles than last time means that the whole window is painted. The tiles are
// remembered here, so a second call in a frame would find no change: the result has to be painted.
const std::vector<PixelRect>& Repaint::Changed() {
    _areas.clear();
    if (_last.size() != _now.size()) {
        _areas.push_back({0, 0, _width, _height});
    } else {
        std::vector<bool> isChanged(_now.size());
        for (size_t i = 0; i < _now.size(); ++i) isChanged[i] = _now[i] != _last[i];
        FindAreas(isChanged);
    }
    _last = _now;
    return _areas;
}

// Runs of tiles in a row, joined with what lies above while that costs little; then the closest ones until few are
// left.
void Repaint::FindAreas(const std::vector<bool>& isChanged) {
    const auto area = [](const PixelRect& r) { return (r.Right - r.Left) * (r.Bottom - r.Top); };
    const auto around = [](const PixelRect& a, const PixelRect& b) {
        return PixelRect{std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right),
                         std::max(a.Bottom, b.Bottom)};
    };
    for (int y = 0; y < _rows; ++y) {
        for (int x = 0; x < _columns; ++x) {
            if (!isChanged[static_cast<size_t>(y) * _columns + x]) continue;
            const int first = x;
            while (x < _columns && isChanged[static_cast<size_t>(y) * _columns + x]) ++x;
            // Joins a run to an area that ends right above it if their sides differ by one tile at
            // most in total: columns 2 to 5 below 2 to 6 become one area 2 to 6.
            const auto above = std::ranges::find_if(_areas, [=](const PixelRect& each) {
                return each.Bottom == y && std::abs(each.Left - first) + std::abs(each.Right - x) <= 1;
            });
            if (above == _areas.end())
                _areas.push_back({first, y, x, y + 1});
            else
                *above = around(*above, {first, y, x, y + 1});
        }
    }
    // What is joined may reach over others, which it then takes in too.
    const auto join = [&](size_t i, size_t j) {
        PixelRect joined = around(_areas[i], _areas[j]);
        // The higher index goes first, so that the lower one still points to its area.
        _areas.erase(_areas.begin() + static_cast<std::ptrdiff_t>(std::max(i, j)));
        _areas.erase(_areas.begin() + static_cast<std::ptrdiff_t>(std::min(i, j)));
        for (size_t k = 0; k < _areas.size();) {
            if (_areas[k].Intersect(joined).IsEmpty()) {
                ++k;
                continue;
            }
            joined = around(joined, _areas[k]);
            _areas.erase(_areas.begin() + static_cast<std::ptrdiff_t>(k));
            // The joined area has grown and may now reach areas already passed, so the search
            // starts over.
            k = 0;
        }
        _areas.push_back(joined);
    };
    while (_areas.size() > 1) {
        size_t first = 0, second = 0;
        int least = 1 << 30;
        for (size_t i = 0; i < _areas.size(); ++i) {
            for (size_t j = i + 1; j < _areas.size(); ++j) {
                const bool overlap = !_areas[i].Intersect(_areas[j]).IsEmpty();  // shadows there would be painted twice
                // Counts the tiles that joining would add. Two single tiles with one between them
                // waste 1 and are joined; with three between them they waste 3 and stay apart,
                // unless there are more than MostAreas. Overlaps come first through the large
                // negative number.
                const int waste =
                    overlap ? -1000000 : area(around(_areas[i], _areas[j])) - area(_areas[i]) - area(_areas[j]);
                if (waste < least) {
                    least = waste;
                    first = i;
                    second = j;
                }
            }
        }
        if (least > 2 && _areas.size() <= MostAreas) break;
        join(first, second);
    }
    // Up to here areas were counted in tiles; now they become pixels, cut off at the window's
    // edge.
    for (PixelRect& each : _areas) {
        each = {each.Left * TileSize, each.Top * TileSize, std::min(each.Right * TileSize, _width),
                std::min(each.Bottom * TileSize, _height)};
    }
}

// Valid after Changed, whose areas it reads. Triangles are gathered by command and then by area,
// so the order of commands is kept, and one that reaches into two areas is listed in both.
void Repaint::Choose(const DrawnList& list, size_t number, std::vector<uint32_t>& indices,
                     std::vector<DrawnList::Part>& parts) const {
    indices.clear();
    parts.clear();
    const std::vector<Tiles>& touched = _touched[number];
    for (uint32_t command = 0; command < list.Commands.size(); ++command) {
        const uint32_t first = list.Commands[command].FirstIndex, count = list.Commands[command].IndexCount;
        const bool canBePlain = list.Commands[command].Paint == Material::Default().get();
        const bool isSolid = list.Commands[command].Picture == Texture::Solid().get();
        for (uint32_t area = 0; area < _areas.size(); ++area) {
            const PixelRect& pixels = _areas[area];
            const int left = pixels.Left / TileSize, right = (pixels.Right - 1) / TileSize;
            const int top = pixels.Top / TileSize, bottom = (pixels.Bottom - 1) / TileSize;
            const size_t partsBefore = parts.size();
            for (uint32_t i = first; i < first + count; i += 3) {
                const Tiles& tiles = touched[i / 3];
                if (tiles.Right < tiles.Left || tiles.Right < left || tiles.Left > right || tiles.Bottom < top ||
                    tiles.Top > bottom)
                    continue;
                if (IsHidden(tiles, pixels, static_cast<uint64_t>(number) << 32 | i)) continue;
                const uint32_t* corners = &list.Indices[i];
                // Without a picture to read, Submit can use its Plain material. The first corner
                // speaks for the whole triangle; a change from plain to not plain starts a new
                // part.
                const bool isPlain = canBePlain && (isSolid || list.Vertices[corners[0]].Uv.X < PlainUv);
                if (parts.size() == partsBefore || parts.back().IsPlain != isPlain)
                    parts.push_back({command, area, static_cast<uint32_t>(indices.size()), 0, isPlain});
                indices.insert(indices.end(), corners, corners + 3);
                parts.back().IndexCount += 3;
            }
            // A mask step over the whole target has no triangles but still needs a part for each
            // area, since Submit limits drawing to the area of the part.
            if (count == 0) parts.push_back({command, area, 0, 0});
        }
    }
}

}  // namespace Engine
