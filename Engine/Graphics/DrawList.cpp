/*
 * Collects what is drawn in a frame and joins it into few draw calls without changing what covers
 * what. The drawing methods take room with Reserve, fill it and pass it to Add, which lengthens
 * the last command, hands a new one to Append, or keeps it as a piece while a sorted section is
 * open. Indices first lie in _drawn in the order of the calls; Assemble lays them out by command
 * once Commands or Indices asks. Clear begins a new frame, and the clip and mask depth in force
 * are written into the commands. Sections, clips and masks nest, so each must be closed after
 * those inside it.
 */
#include "Engine/Graphics/DrawList.h"

#include <bit>

namespace Engine {
namespace {

using Command = DrawList::Command;
using MaskStep = DrawList::MaskStep;

// Plain coloured shapes join the draw call of any texture: the shader paints this coordinate white.
constexpr Rect SolidUv{-16, -16, 0, 0};

// Color::Packed for all four at once: every sprite needs it in every frame.
uint32_t Pack(Color color) {
    using Floats = float __attribute__((ext_vector_type(4)));
    using Bytes = uint8_t __attribute__((ext_vector_type(4)));
    // Bounded first, because a float outside a byte's range has no defined conversion. The added
    // half rounds to the nearest.
    const Floats bounded = __builtin_elementwise_min(
        __builtin_elementwise_max(Floats{color.R, color.G, color.B, color.A}, Floats(0.0f)), Floats(1.0f));
    return std::bit_cast<uint32_t>(__builtin_convertvector(bounded * 255.0f + 0.5f, Bytes));
}

// Multiplies the four bytes one by one, with 255 standing for 1, and rounds: 128 times 128 gives
// 64. A white tint changes nothing and is skipped.
uint32_t Times(uint32_t color, uint32_t tint) {
    if (tint == 0xffffffff) return color;
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const uint32_t product = (color >> shift & 255) * (tint >> shift & 255) + 128;
        result |= (product + (product >> 8)) >> 8 << shift;
    }
    return result;
}

// Orders floats as their bits; what is farther away comes first.
uint32_t FarFirst(float depth) {
    const uint32_t bits = std::bit_cast<uint32_t>(depth + 0.0f);  // both zeros are one depth
    // The bits of positive floats rise with the value, those of negative ones with the distance
    // from 0. So negative ones are inverted and positive ones put above them. The last inversion
    // lets the greater depth come first: depth 1 gives 0x407FFFFF, depth 2 the smaller 0x3FFFFFFF.
    const uint32_t ascending = bits & 0x80000000 ? ~bits : bits | 0x80000000;
    return ~ascending;
}

// How many commands a new piece may pass on its way back to one that it can join.
constexpr size_t LookBack = 12;

// All state must be equal, but a command without a picture goes with any, since its vertices don't
// read one. Join then takes over the picture that the other brings.
bool CanJoin(const Command& last, const Command& next) {
    return last.Paint == next.Paint && last.Clip == next.Clip && last.MaskDepth == next.MaskDepth &&
           last.Step == next.Step && (last.Picture == next.Picture || !last.Picture || !next.Picture);
}
void Join(Command& last, const Command& next) {
    last.IndexCount += next.IndexCount;
    if (next.Picture) last.Picture = next.Picture;
}

template <class T>
T* Grow(std::vector<T>& list, size_t& count, size_t more) {
    // The list's size is the room there is, and count is what is in use. The first 4 vertices make
    // room for 1028. Growing can move the list, so earlier pointers into it end here, and the new
    // places may hold values of an earlier frame until the caller writes them.
    if (count + more > list.size()) list.resize(std::max(list.size() * 2, count + more + 1024));
    T* place = list.data() + count;
    count += more;
    return place;
}

// Needs at least one vertex. The edge is taken off on all four sides, so that transparent borders
// that overlap don't count as covering each other.
Rect LocalBounds(std::span<const Vertex> vertices, float edge) {
    Vec2 low = vertices[0].Position, high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.X, vertex.Position.X), std::min(low.Y, vertex.Position.Y)};
        high = {std::max(high.X, vertex.Position.X), std::max(high.Y, vertex.Position.Y)};
    }
    return {low.X + edge, low.Y + edge, high.X - low.X - 2 * edge, high.Y - low.Y - 2 * edge};
}

}  // namespace

// Pieces of all open sections lie in one list, the inner ones behind the outer ones. An inner
// section that ends becomes part of the one around it; the outermost one hands everything to
// Append.
struct DrawList::Sorting {
    // High holds layer and order, Low depth and sequence, packed so that two comparisons of
    // numbers put them all in order.
    struct Key {
        uint64_t High = 0, Low = 0;
        bool operator==(const Key&) const = default;
    };
    struct Piece {
        Key At;
        Command What;
    };
    // The number of the piece decides between equal keys, so they stay in the order of drawing
    // although std::sort promises no such thing.
    struct Entry {
        Key At;
        uint32_t Piece;
        bool operator<(const Entry& o) const {
            if (At.High != o.At.High) return At.High < o.At.High;
            if (At.Low != o.At.Low) return At.Low < o.At.Low;
            return Piece < o.Piece;
        }
    };
    // What EndSorted needs to go back: where the section's pieces begin, the key of the section
    // around it, and the mask depth at which SetKey is allowed.
    struct Section {
        size_t FirstPiece;
        Key Outer;
        uint8_t MaskDepth;
    };

    std::vector<Piece> Pieces, Sorted;
    std::vector<Section> Open;
    Key Current;
    std::vector<Entry> Entries;
    // How the sections of the last frame were ordered: a scene changes little from frame to frame.
    std::vector<std::vector<uint32_t>> LastOrders;
    // Sections are recognised from frame to frame by the order in which they end. Clear sets this
    // back to 0 but keeps LastOrders.
    size_t NextOrder = 0;

    // Puts the order of the pieces from `first` on into Entries; false when they are in order already.
    bool Sort(size_t first);
};

bool DrawList::Sorting::Sort(size_t first) {
    const size_t count = Pieces.size() - first;
    if (LastOrders.size() <= NextOrder) LastOrders.emplace_back();
    std::vector<uint32_t>& last = LastOrders[NextOrder++];
    // Pieces that come in order need no entries. After false, Entries still holds something older
    // and must not be read.
    bool isSorted = true;
    for (size_t i = first + 1; i < Pieces.size() && isSorted; ++i) {
        const Key &before = Pieces[i - 1].At, &key = Pieces[i].At;
        isSorted = before.High < key.High || (before.High == key.High && before.Low <= key.Low);
    }
    if (isSorted) return false;

    Entries.resize(count);
    // With another number of pieces the old order says nothing, so it starts as 0, 1, 2 and so on.
    // Otherwise it already names every piece exactly once, which the sorting keeps true.
    if (last.size() != count) {
        last.resize(count);
        for (uint32_t i = 0; i < count; ++i) last[i] = i;
    }
    // The keys are of this frame, only the order is of the last.
    for (size_t i = 0; i < count; ++i) Entries[i] = {Pieces[first + last[i]].At, last[i]};

    // Insertion sort is quick when little has moved, but slow for a new order. It may shift eight
    // entries for each piece on average, 800 for 100 pieces; when that is used up before the end,
    // std::sort does the rest.
    size_t movesLeft = count * 8;
    size_t next = 1;
    for (; next < count && movesLeft; ++next) {
        const Entry entry = Entries[next];
        size_t place = next;
        for (; place > 0 && entry < Entries[place - 1]; --place) Entries[place] = Entries[place - 1];
        Entries[place] = entry;
        movesLeft -= std::min(movesLeft, next - place);
    }
    if (next < count) std::sort(Entries.begin(), Entries.end());

    for (size_t i = 0; i < count; ++i) last[i] = Entries[i].Piece;
    return true;
}

const std::shared_ptr<Material>& Material::Default() {
    static const auto material = std::make_shared<Material>();
    return material;
}

// A bare pointer is enough, because the static in Default holds the material.
DrawList::DrawList() : _plain(Material::Default().get()), _sorting(std::make_unique<Sorting>()) {}
DrawList::~DrawList() = default;

// The memory of vertices and indices is kept for the next frame; only the counts return to 0.
void DrawList::Clear() {
    _commands.clear();
    _pieces.clear();
    _bounds.clear();
    _isAssembled = false;
    _clips.clear();
    _openClips.clear();
    _vertexCount = _drawnCount = 0;
    _clip = -1;
    _maskDepth = 0;
    _maskStep = MaskStep::None;
    _sorting->Pieces.clear();
    _sorting->Open.clear();
    _sorting->NextOrder = 0;
}

// Both pointers hold only until the next Reserve, so the room must be filled and passed to Add
// before more is taken.
inline DrawList::Room DrawList::Reserve(size_t vertexCount, size_t indexCount) {
    const auto first = static_cast<uint32_t>(_vertexCount);
    Vertex* vertices = Grow(_vertices, _vertexCount, vertexCount);
    return {vertices, Grow(_drawn, _drawnCount, indexCount), first, static_cast<uint32_t>(indexCount)};
}

DrawList::Bounds DrawList::BoundsOf(const Affine& place, const Rect& rect) {
    const Rect around = place.Bounds(rect);
    return {around.X, around.Y, around.Right(), around.Bottom()};
}

inline void DrawList::Add(const Room& room, const Texture* texture, const Material* material, const Bounds& bounds) {
    // Found from the pointer, which is why _drawn must not have grown since Reserve.
    const auto firstIndex = static_cast<uint32_t>(room.Indices - _drawn.data());
    if (_sorting->Open.empty() && !_commands.empty()) {
        // Mostly it just goes on with the last command.
        Command& last = _commands.back();
        // The last piece may belong to an earlier command, because Append looks back. Only when it
        // belongs to the last one, and its indices end where the new ones begin, can both simply
        // become longer.
        Piece& piece = _pieces.back();
        if (last.Picture == texture && last.Paint == material && last.Clip == _clip && last.MaskDepth == _maskDepth &&
            last.Step == _maskStep && piece.Command + 1 == _commands.size() &&
            piece.FirstIndex + piece.IndexCount == firstIndex) {
            last.IndexCount += room.IndexCount;
            piece.IndexCount += room.IndexCount;
            _bounds.back().Include(bounds);
            _isAssembled = false;
            return;
        }
    }
    const Command command{texture, material, _clip, _maskDepth, _maskStep, firstIndex, room.IndexCount};
    Sorting& sorting = *_sorting;
    if (sorting.Open.empty()) return Append(command, &bounds);

    // Joins only within its own section. A piece from before FirstPiece belongs to the section
    // around it and is sorted at another time.
    if (sorting.Pieces.size() > sorting.Open.back().FirstPiece) {
        auto& [key, last] = sorting.Pieces.back();
        if (key == sorting.Current && last.FirstIndex + last.IndexCount == firstIndex && CanJoin(last, command))
            return Join(last, command);
    }
    sorting.Pieces.push_back({sorting.Current, command});
}

// Without bounds, it stays behind everything that was there before.
void DrawList::Append(const Command& command, const Bounds* bounds) {
    // Large enough to overlap whatever is drawn, so nothing can pass it in either direction.
    constexpr Bounds Everywhere{-1e9f, -1e9f, 1e9f, 1e9f};
    const Bounds& own = bounds ? *bounds : Everywhere;
    _isAssembled = false;
    size_t chosen = _commands.size();
    // Goes back over commands that don't touch the new piece, since their order can't be seen. If
    // A is followed by B with another texture elsewhere, a third piece with A's texture joins A. A
    // mask change or another mask state ends the search, because pixels before it were drawn under
    // other conditions.
    for (size_t i = _commands.size(), steps = 0; i-- > 0 && steps < LookBack; ++steps) {
        const Command& earlier = _commands[i];
        const bool isMaskChange = earlier.Step == MaskStep::AddAll || earlier.Step == MaskStep::RemoveAll;
        if (isMaskChange || earlier.MaskDepth != command.MaskDepth || earlier.Step != command.Step) break;
        // Asked before the overlap: a piece may cover the command that it joins, as its indices
        // come after those already there.
        if (CanJoin(earlier, command)) {
            chosen = i;
            break;
        }
        const Bounds& other = _bounds[i];
        if (own.Left < other.Right && other.Left < own.Right && own.Top < other.Bottom && other.Top < own.Bottom) break;
    }
    if (chosen == _commands.size()) {
        _commands.push_back(command);
        _bounds.push_back(own);
    } else {
        Join(_commands[chosen], command);
        _bounds[chosen].Include(own);
    }
    // Pieces record which run of _drawn belongs to which command. A run that goes on without a gap
    // in the same command needs no new one.
    if (!_pieces.empty()) {
        Piece& last = _pieces.back();
        if (last.Command == chosen && last.FirstIndex + last.IndexCount == command.FirstIndex) {
            last.IndexCount += command.IndexCount;
            return;
        }
    }
    _pieces.push_back({static_cast<uint32_t>(chosen), command.FirstIndex, command.IndexCount});
}

void DrawList::Assemble() const {
    if (_isAssembled) return;
    _isAssembled = true;
    // The counts first become starts: commands with 6 and 12 indices begin at 0 and 6. Each count
    // is then set to 0 and grows back while the pieces are copied, telling where the next one
    // goes. So it ends as it was, and this can be repeated after more has been drawn.
    uint32_t next = 0;
    for (Command& command : _commands) {
        command.FirstIndex = next;
        next += command.IndexCount;
        command.IndexCount = 0;
    }
    if (_indices.size() < next) _indices.resize(_drawn.size());
    for (const Piece& piece : _pieces) {
        Command& command = _commands[piece.Command];
        std::copy_n(_drawn.data() + piece.FirstIndex, piece.IndexCount,
                    _indices.data() + command.FirstIndex + command.IndexCount);
        command.IndexCount += piece.IndexCount;
    }
}

// Pieces of an open sorted section are not among them; they arrive with the outermost EndSorted.
const std::vector<Command>& DrawList::Commands() const {
    Assemble();
    return _commands;
}

std::span<const uint32_t> DrawList::Indices() const {
    Assemble();
    // _indices may be longer than what this frame uses, so the end of the last command sets the
    // length.
    return {_indices.data(), _commands.empty() ? 0 : _commands.back().FirstIndex + _commands.back().IndexCount};
}

void DrawList::Quad(const Texture* texture, const Material* material, const Affine& place, const Rect& rect,
                    const Rect& uv, Color tint) {
    if (!material) material = _plain;
    // Without texture and with the plain material the picture stays null, which lets it join
    // commands of any texture. Other materials get the solid texture.
    const bool isSolid = !texture && material == _plain;
    if (!texture && !isSolid) texture = Texture::Solid().get();
    const Rect& from = isSolid ? SolidUv : uv;

    const Room room = Reserve(4, 6);
    const uint32_t packed = Pack(tint);
    const Vec2 corner = place * Vec2{rect.X, rect.Y};
    // Rectangles become parallelograms, so one corner and two sides give all four corners.
    const Vec2 right = place.Direction({rect.Width, 0}), down = place.Direction({0, rect.Height});
    room.Vertices[0] = {corner, {from.X, from.Y}, packed};
    room.Vertices[1] = {corner + right, {from.X + from.Width, from.Y}, packed};
    room.Vertices[2] = {corner + right + down, {from.X + from.Width, from.Y + from.Height}, packed};
    room.Vertices[3] = {corner + down, {from.X, from.Y + from.Height}, packed};
    const uint32_t i = room.First;
    const uint32_t indices[] = {i, i + 1, i + 2, i, i + 2, i + 3};
    std::copy_n(indices, 6, room.Indices);
    // The bounds follow from the signs of the two sides, without comparing four corners. With
    // sides of 10 and -4 along x, they reach from -4 to 10 around the corner.
    const auto less = [](float a, float b) { return std::min(a, 0.0f) + std::min(b, 0.0f); };
    const auto more = [](float a, float b) { return std::max(a, 0.0f) + std::max(b, 0.0f); };
    Add(room, texture, material,
        {corner.X + less(right.X, down.X), corner.Y + less(right.Y, down.Y), corner.X + more(right.X, down.X),
         corner.Y + more(right.Y, down.Y)});
}

void DrawList::Slices(const Sprite& sprite, const Material* material, const Affine& place, const Rect& rect, Color tint,
                      float edgeScale) {
    const Texture* texture = sprite.Picture.get();
    const Rect uv = sprite.Uv();
    const Vec2 texel{uv.Width / sprite.Region.Width, uv.Height / sprite.Region.Height};
    const auto& [left, top, right, bottom] = sprite.NineSlice;
    // Edges that do not fit shrink together.
    const float across = std::min(1.0f, std::abs(rect.Width) / std::max((left + right) * edgeScale, 0.001f));
    // Borders of 20 and 20 on a height of 30 are scaled by 0.75 to 15 each. The small lower bound
    // avoids dividing by 0 when there are no borders.
    const float down = std::min(1.0f, std::abs(rect.Height) / std::max((top + bottom) * edgeScale, 0.001f));
    const float scaleX = edgeScale * across, scaleY = edgeScale * down;
    const float x[] = {0, left * scaleX, rect.Width - right * scaleX, rect.Width};
    const float y[] = {0, top * scaleY, rect.Height - bottom * scaleY, rect.Height};
    // Measured in the picture, so they don't shrink with the borders: a smaller border shows the
    // same pixels closer together.
    const float u[] = {0, left * texel.X, uv.Width - right * texel.X, uv.Width};
    const float v[] = {0, top * texel.Y, uv.Height - bottom * texel.Y, uv.Height};

    // Four by four corners are shared by nine fields of two triangles each, which makes 54
    // indices.
    const Room room = Reserve(16, 54);
    const uint32_t packed = Pack(tint);
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            room.Vertices[row * 4 + column] = {
                place * Vec2{rect.X + x[column], rect.Y + y[row]}, {uv.X + u[column], uv.Y + v[row]}, packed};
        }
    }
    uint32_t* index = room.Indices;
    for (uint32_t row = 0; row < 3; ++row) {
        for (uint32_t column = 0; column < 3; ++column) {
            // A row has four corners, so i + 4 lies below i and i + 5 diagonally across.
            const uint32_t i = room.First + row * 4 + column;
            for (uint32_t corner : {i, i + 1, i + 5, i, i + 5, i + 4}) *index++ = corner;
        }
    }
    Add(room, texture, material ? material : _plain, BoundsOf(place, rect));
}

void DrawList::Fill(const Sprite& sprite, const Material* material, const Affine& place, const Rect& rect, Color tint,
                    float edgeScale) {
    if (!sprite.Picture) return;
    // Slices divides by the size of the region, so an empty one takes the plain way.
    if (sprite.IsSliced() && sprite.Region.Width > 0 && sprite.Region.Height > 0)
        return Slices(sprite, material, place, rect, tint, edgeScale);
    if (sprite.UntrimmedSize == sprite.Region.Size())
        return Quad(sprite.Picture.get(), material, place, rect, sprite.Uv(), tint);
    const Vec2 full = sprite.FullSize();
    // A trimmed picture covers only its part of the rectangle. With a full width of 100 drawn 50
    // wide, the scale is 0.5: an offset of 10 and a region of 60 become 5 and 30.
    const Vec2 scale{full.X > 0 ? rect.Width / full.X : 1, full.Y > 0 ? rect.Height / full.Y : 1};
    const Rect visible{rect.X + sprite.TrimOffset.X * scale.X, rect.Y + sprite.TrimOffset.Y * scale.Y,
                       sprite.Region.Width * scale.X, sprite.Region.Height * scale.Y};
    Quad(sprite.Picture.get(), material, place, visible, sprite.Uv(), tint);
}

void DrawList::Draw(const Sprite& sprite, const Material* material, const Affine& place, Color tint, Vec2 size) {
    const float unit = 1 / (sprite.PixelsPerUnit > 0 ? sprite.PixelsPerUnit : 100);
    // A size of zero stands for the picture's own, measured in units.
    if (size == Vec2{}) size = sprite.FullSize() * unit;
    // Pictures run down from their top: the same rectangle with the y axis turned.
    const Affine turned{place.A, place.B, -place.C, -place.D, place.X, place.Y};
    // The pivot counts from the bottom, but this rectangle from the top. With pivot (0.5, 0) and
    // size 2 by 4 it begins at (-1, -4) and ends at y 0, so the middle of the lower edge lies on
    // the place.
    const Rect around{-sprite.Pivot.X * size.X, -(1 - sprite.Pivot.Y) * size.Y, size.X, size.Y};
    Fill(sprite, material, turned, around, tint, unit);
}

void DrawList::Triangles(const Texture* texture, const Material* material, const Affine& place,
                         std::span<const Vertex> vertices, std::span<const uint16_t> indices, Color tint) {
    if (vertices.empty() || indices.empty()) return;
    if (!material) material = _plain;
    const bool isSolid = !texture && material == _plain;
    if (!texture && !isSolid) texture = Texture::Solid().get();
    const Room room = Reserve(vertices.size(), indices.size());
    const uint32_t packed = Pack(tint);
    for (size_t i = 0; i < vertices.size(); ++i) {
        const Vertex& vertex = vertices[i];
        // Without a picture the vertices' own coordinates give way to the one that is painted
        // white; their tints still count.
        room.Vertices[i] = {place * vertex.Position, isSolid ? SolidUv.Position() : vertex.Uv,
                            Times(vertex.Tint, packed)};
    }
    // The mesh counts its vertices from 0, the list through the whole frame. So every index is
    // moved by the number of the first vertex and widened to 32 bits.
    for (size_t i = 0; i < indices.size(); ++i) room.Indices[i] = room.First + indices[i];
    Add(room, texture, material, BoundsOf(place, LocalBounds(vertices, 0)));
}

void DrawList::Quads(const Texture* texture, const Material* material, const Affine& place,
                     std::span<const Vertex> vertices, Color tint, float transparentEdge) {
    // Four vertices make a quad; up to three left over at the end are not drawn.
    const size_t count = vertices.size() / 4;
    if (!count) return;
    if (!texture) texture = Texture::Solid().get();
    const Room room = Reserve(count * 4, count * 6);
    const uint32_t packed = Pack(tint);
    for (size_t i = 0; i < count * 4; ++i)
        room.Vertices[i] = {place * vertices[i].Position, vertices[i].Uv, Times(vertices[i].Tint, packed)};
    for (size_t i = 0; i < count; ++i) {
        const auto corner = room.First + static_cast<uint32_t>(i) * 4;
        const uint32_t indices[] = {corner, corner + 1, corner + 2, corner, corner + 2, corner + 3};
        std::copy_n(indices, 6, room.Indices + i * 6);
    }
    Add(room, texture, material ? material : _plain,
        BoundsOf(place, LocalBounds(vertices, transparentEdge)));
}

void DrawList::BeginSorted() {
    Sorting& sorting = *_sorting;
    sorting.Open.push_back({sorting.Pieces.size(), sorting.Current, _maskDepth});
    // This is the lowest key there is, so what is drawn before the first SetKey comes first in the
    // section.
    sorting.Current = {};
}

void DrawList::SetKey(const SortKey& key) {
    Sorting& sorting = *_sorting;
    // A mask and what it masks must stay together.
    if (sorting.Open.empty() || _maskStep != MaskStep::None || _maskDepth != sorting.Open.back().MaskDepth) return;
    // Turning the sign bit puts negative numbers below positive ones: -1 becomes 0x7FFFFFFF and 0
    // becomes 0x80000000.
    const auto ascending = [](int value) { return static_cast<uint32_t>(value) ^ 0x80000000u; };
    // Layer decides before order, then depth with the farthest first, and last the sequence.
    sorting.Current = {uint64_t{ascending(key.Layer)} << 32 | ascending(key.Order),
                       uint64_t{FarFirst(key.Depth)} << 32 | key.Sequence};
}

void DrawList::EndSorted() {
    Sorting& sorting = *_sorting;
    if (sorting.Open.empty()) return;
    const Sorting::Section section = sorting.Open.back();
    sorting.Open.pop_back();
    // What follows belongs to the outer section again and needs the key that was set there before.
    sorting.Current = section.Outer;
    const size_t first = section.FirstPiece;
    const bool isChanged = sorting.Sort(first);
    if (!sorting.Open.empty()) {
        if (isChanged) {
            sorting.Sorted.clear();
            // Copied through a second list, because pieces written in place would overwrite others
            // that are still to be read.
            for (const auto& entry : sorting.Entries) sorting.Sorted.push_back(sorting.Pieces[first + entry.Piece]);
            std::copy(sorting.Sorted.begin(), sorting.Sorted.end(),
                      sorting.Pieces.begin() + static_cast<std::ptrdiff_t>(first));
        }
        // All pieces get the outer key. Equal keys keep their order, so the inner section moves as
        // one block when the outer one is sorted.
        for (size_t i = first; i < sorting.Pieces.size(); ++i) sorting.Pieces[i].At = section.Outer;
        return;
    }

    if (isChanged) {
        // This is the outermost section, whose pieces begin at 0, so entries index the list
        // directly. Without bounds, a piece can join the command right before it but can't pass
        // one, and the sorted order holds.
        for (const auto& entry : sorting.Entries) Append(sorting.Pieces[entry.Piece].What, nullptr);
    } else {
        for (const auto& piece : sorting.Pieces) Append(piece.What, nullptr);
    }
    sorting.Pieces.clear();
}

void DrawList::PushClip(const Rect& rect) {
    _openClips.push_back({_clip, false});
    // A clip lies within the one around it. Closed clips stay in the list until Clear, because
    // commands name them by number.
    _clips.push_back(_clip < 0 ? rect : _clips[static_cast<size_t>(_clip)].Intersect(rect));
    _clip = static_cast<int>(_clips.size()) - 1;
}

void DrawList::PushClip(const Rect& rect, const Affine& place) {
    // Unturned or turned by a quarter, the rectangle still equals its bounds and a plain clip is
    // enough. At other angles its shape is drawn as a mask.
    const bool isUpright = (place.B == 0 && place.C == 0) || (place.A == 0 && place.D == 0);
    if (isUpright) return PushClip(place.Bounds(rect));
    BeginMask();
    Quad(nullptr, nullptr, place, rect, {}, White);
    UseMask();
    // The clip itself is unchanged here; the entry tells PopClip to end a mask as well.
    _openClips.push_back({_clip, true});
}

void DrawList::PopClip() {
    if (_openClips.empty()) return;
    const OpenClip closed = _openClips.back();
    _openClips.pop_back();
    if (closed.IsMask) EndMask();
    _clip = closed.Outer;
}

void DrawList::ChangeMask(MaskStep step) {
    // It has no indices and marks only the point at which the mask changes. In a sorted section it
    // gets the current key like any piece, so it keeps its place between what is drawn before and
    // after it.
    const Command command{nullptr, nullptr, _clip, _maskDepth, step, 0, 0};
    if (_sorting->Open.empty()) Append(command, nullptr);
    else _sorting->Pieces.push_back({_sorting->Current, command});
}

void DrawList::BeginMask(bool reversed) {
    if (!reversed) {
        // The shapes of the mask are drawn at the outer depth; UseMask raises it once they are
        // complete.
        _maskStep = MaskStep::Add;
        return;
    }
    // Reversed, the whole area is added first and the shapes are then taken out. The change
    // carries the old depth, the shapes the new one, so the depth rises between the two.
    ChangeMask(MaskStep::AddAll);
    ++_maskDepth;
    _maskStep = MaskStep::Remove;
}

void DrawList::UseMask() {
    // A reversed mask has raised the depth already in BeginMask.
    if (_maskStep == MaskStep::Add) ++_maskDepth;
    _maskStep = MaskStep::None;
}

void DrawList::EndMask() {
    // Also closes a mask for which UseMask was not called, so that its step doesn't stay in force.
    // The change below still carries the inner depth: a single mask sends RemoveAll with depth 1
    // and then returns to 0.
    UseMask();
    if (_maskDepth == 0) return;
    ChangeMask(MaskStep::RemoveAll);
    --_maskDepth;
}

}  // namespace Engine
