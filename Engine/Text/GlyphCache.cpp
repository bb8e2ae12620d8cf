/*
 * Draws a letter on first demand into a shared texture page and remembers where it lies. Find
 * looks it up by face, size class and index; on a miss, DrawOutline turns an outline into segments
 * and then distances, or DrawPicture copies a colour bitmap, and PlaceFor supplies the room. They
 * share the state behind Shared. Pages and entries are dropped together at the end of a frame and
 * the generation goes up, so whoever kept coordinates has to compare it before using them again.
 */
#include "Engine/Text/GlyphCache.h"

#include FT_OUTLINE_H

#include "Engine/Core/Frame.h"
#include "Engine/Graphics/AtlasPacker.h"

namespace Engine::GlyphCache {
namespace {

constexpr int LetterSize = 64;  // pixels on the page for a letter's size; twice as many for a large one
constexpr int Margin = 12;      // how far the distances reach, in pixels
static_assert(Margin == static_cast<int>(Reach(false) * LetterSize));
constexpr int PageSize = 1024, PicturePageSize = 512;
constexpr size_t MostPages = 32;

struct Page {
    std::shared_ptr<Texture> Content;
    PageSpace Space;
    bool IsPicture;
};

struct Cache {
    std::vector<Page> Pages;
    std::unordered_map<uint64_t, Glyph> Glyphs;
    // Starts at 1, so that a user of the cache can keep 0 for nothing made yet.
    uint32_t Generation = 1;
    bool HasLostFont = false;
};

Cache& Shared() {
    // Never destroyed, so destructors of other statics can still reach it while the program ends.
    static auto& cache = *new Cache;
    return cache;
}

// Only between two frames, because a list that was filled in this one still refers to the pages.
const PhaseHook g_limitPages(Phase::FrameEnd, [] {
    Cache& cache = Shared();
    // 32 pages are still allowed; the 33rd, or a lost font, empties everything.
    if (cache.Pages.size() <= MostPages && !cache.HasLostFont) return;
    cache.HasLostFont = false;
    cache.Pages.clear();
    cache.Glyphs.clear();
    ++cache.Generation;
});

struct Segment {
    Vec2 From, To;
};

// The outline as straight pieces in pixels, y down.
class Outline {
public:
    // FreeType hands over the contours piece by piece, and each callback starts from _at, where
    // the piece before ended. It also closes a contour with a line back to its start; the winding
    // count in Distances needs such closed loops. The callbacks return 0 because another value
    // would stop the walk.
    explicit Outline(FT_Outline& outline) {
        FT_Outline_Funcs functions{};
        functions.move_to = [](const FT_Vector* to, void* self) {
            static_cast<Outline*>(self)->_at = Point(to);
            return 0;
        };
        functions.line_to = [](const FT_Vector* to, void* self) {
            static_cast<Outline*>(self)->LineTo(Point(to));
            return 0;
        };
        functions.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* self) {
            auto& outline = *static_cast<Outline*>(self);
            // Copies, because _at moves with every piece that Curve adds.
            const Vec2 a = outline._at, b = Point(control), c = Point(to);
            outline.Curve(((a - b) + (c - b)).Length(), [=](float t) {
                return a * ((1 - t) * (1 - t)) + b * (2 * t * (1 - t)) + c * (t * t);
            });
            return 0;
        };
        functions.cubic_to = [](const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* self) {
            auto& outline = *static_cast<Outline*>(self);
            const Vec2 a = outline._at, b = Point(first), c = Point(second), d = Point(to);
            const float bend = std::max(((a - b) + (c - b)).Length(), ((b - c) + (d - c)).Length()) * 2;
            outline.Curve(bend, [=](float t) {
                const float s = 1 - t;
                return a * (s * s * s) + b * (3 * t * s * s) + c * (3 * t * t * s) + d * (t * t * t);
            });
            return 0;
        };
        FT_Outline_Decompose(&outline, &functions, this);
    }
    const std::vector<Segment>& Segments() const { return _segments; }

private:
    static Vec2 Point(const FT_Vector* p) {
        // FreeType counts in 64ths of a pixel with y up: a y of 96 becomes -1.5.
        return {static_cast<float>(p->x) / 64, static_cast<float>(-p->y) / 64};
    }
    void LineTo(Vec2 to) {
        // A piece without length would make Distances divide by zero.
        if (to != _at) _segments.push_back({_at, to});
        _at = to;
    }
    template <class At>
    void Curve(float bend, At at) {
        // A bend of 9 gives sqrt(36), so 6 pieces; from 64 on it stays at 16. The last t is
        // exactly 1, so the curve ends on its end point and the next piece joins without a gap.
        const int pieces = std::clamp(static_cast<int>(std::ceil(std::sqrt(bend * 4))), 1, 16);
        for (int i = 1; i <= pieces; ++i) LineTo(at(static_cast<float>(i) / static_cast<float>(pieces)));
    }

    Vec2 _at;
    std::vector<Segment> _segments;
};

// For each pixel the distance of its middle from the outline: 0 at Margin outside, 128 on it, 255 at Margin inside.
std::vector<uint8_t> Distances(const std::vector<Segment>& segments, Vec2 origin, int width, int height) {
    // Squared distances, beginning at 12 * 12 = 144. A pixel that no segment comes nearer to keeps
    // this and ends as 0 or 255.
    std::vector<float> squares(static_cast<size_t>(width) * height, Margin * Margin);
    for (const Segment& segment : segments) {
        const Vec2 a = segment.From - origin, along = segment.To - segment.From;
        const Vec2 b = a + along;
        const float perLength = 1 / (along.X * along.X + along.Y * along.Y);
        // Pixels farther than Margin from the segment's box can't fall below the starting value,
        // so they are left out.
        const auto low = [](float u, float v) { return std::max(0, static_cast<int>(std::min(u, v)) - Margin); };
        const auto high = [](float u, float v, int size) {
            return std::min(size, static_cast<int>(std::max(u, v)) + Margin + 1);
        };
        const int left = low(a.X, b.X), right = high(a.X, b.X, width);
        for (int y = low(a.Y, b.Y); y < high(a.Y, b.Y, height); ++y) {
            float* row = &squares[static_cast<size_t>(y) * width];
            const float dy = static_cast<float>(y) + 0.5f - a.Y;
            for (int x = left; x < right; ++x) {
                const float dx = static_cast<float>(x) + 0.5f - a.X;
                // Where on the segment the nearest point lies, 0 at its start and 1 at its end.
                // Without the limits this would measure to the endless line.
                const float nearest = std::min(std::max((dx * along.X + dy * along.Y) * perLength, 0.0f), 1.0f);
                const float offX = dx - nearest * along.X, offY = dy - nearest * along.Y;
                row[x] = std::min(row[x], offX * offX + offY * offY);
            }
        }
    }

    std::vector<uint8_t> result(squares.size());
    std::vector<std::pair<float, int>> crossings;
    for (int y = 0; y < height; ++y) {
        const float middle = static_cast<float>(y) + 0.5f + origin.Y;
        crossings.clear();
        for (const auto& [from, to] : segments) {
            // An end exactly at the middle counts as above it, so a contour that passes through
            // there is counted once. Level segments are skipped too, which keeps the division
            // below from meeting a height of 0.
            if ((from.Y <= middle) == (to.Y <= middle)) continue;
            const float x = from.X + (to.X - from.X) * (middle - from.Y) / (to.Y - from.Y);
            crossings.emplace_back(x - origin.X, to.Y > from.Y ? 1 : -1);
        }
        std::sort(crossings.begin(), crossings.end());
        size_t next = 0;
        // Inside is where the windings don't add up to 0. The hole of an o gets 1 - 1 = 0, while
        // overlapping strokes of one direction reach 2 and stay filled.
        int windings = 0;
        for (int x = 0; x < width; ++x) {
            for (; next < crossings.size() && crossings[next].first <= static_cast<float>(x) + 0.5f; ++next)
                windings += crossings[next].second;
            const size_t i = static_cast<size_t>(y) * width + x;
            const float distance = std::sqrt(squares[i]) * (windings != 0 ? 1.0f : -1.0f);
            // A pixel is worth 127.5 / 12 = 10.625 steps: 6 pixels inside give 191.25, stored as
            // 191.
            result[i] = static_cast<uint8_t>(std::clamp(127.5f + distance * (127.5f / Margin), 0.0f, 255.0f) + 0.5f);
        }
    }
    return result;
}

// Tries the pages of the right kind and opens a new one when none has room. It asks for two pixels
// more each way to keep neighbours apart, so callers limit a picture to the page size minus 2. The
// reference holds only until the next call, which may grow the vector.
Page& PlaceFor(int width, int height, bool isPicture, int& x, int& y) {
    auto& pages = Shared().Pages;
    for (Page& page : pages) {
        if (page.IsPicture == isPicture && page.Space.Place(width + 2, height + 2, x, y)) return page;
    }
    const int size = isPicture ? PicturePageSize : PageSize;
    pages.push_back({isPicture ? Texture::From(Image::Blank(size, size)) : Texture::Values(size, size),
                     PageSpace(size, size), isPicture});
    pages.back().Space.Place(width + 2, height + 2, x, y);
    return pages.back();
}

Rect UvOf(const Page& page, int x, int y, int width, int height) {
    const auto size = static_cast<float>(page.Content->Width());
    return {static_cast<float>(x) / size, static_cast<float>(y) / size, static_cast<float>(width) / size,
            static_cast<float>(height) / size};
}

Glyph DrawOutline(FT_Face face, uint32_t index, bool isLarge) {
    const int letterSize = isLarge ? LetterSize * 2 : LetterSize;
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(letterSize));
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE || face->glyph->outline.n_points == 0) return {};
    const Outline outline(face->glyph->outline);
    if (outline.Segments().empty()) return {};

    Vec2 low = outline.Segments().front().From, high = low;
    for (const Segment& segment : outline.Segments()) {
        // The ends are enough: in a closed contour, each start is also the end of another piece.
        low = {std::min(low.X, segment.To.X), std::min(low.Y, segment.To.Y)};
        high = {std::max(high.X, segment.To.X), std::max(high.Y, segment.To.Y)};
    }
    // Whole pixels with Margin all round: ink from 3.4 to 40.2 gives an origin of -9 and a width
    // of 41 + 9 + 12 = 62.
    const Vec2 origin{std::floor(low.X) - Margin, std::floor(low.Y) - Margin};
    const int width = static_cast<int>(std::ceil(high.X) - origin.X) + Margin;
    const int height = static_cast<int>(std::ceil(high.Y) - origin.Y) + Margin;
    if (width > PageSize - 2 || height > PageSize - 2) return {};

    int x = 0, y = 0;
    const Page& page = PlaceFor(width, height, false, x, y);
    page.Content->UpdateValues(x, y, width, height, Distances(outline.Segments(), origin, width, height));
    const float unit = 1 / static_cast<float>(letterSize);
    return {page.Content, UvOf(page, x, y, width, height),
            {origin.X * unit, origin.Y * unit, static_cast<float>(width) * unit, static_cast<float>(height) * unit}};
}

// Takes the bitmap at the size that the face is already set to; ColorScale turns its pixels into
// shares of the letter size.
Glyph DrawPicture(const Font::Face& face, uint32_t index) {
    if (FT_Load_Glyph(face.Data, index, FT_LOAD_COLOR) != 0) return {};
    const FT_GlyphSlot slot = face.Data->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || width < 1 || height < 1 || width > PicturePageSize - 2 ||
        height > PicturePageSize - 2)
        return {};
    Image image = Image::Blank(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const uint8_t* from = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch + x * 4;
            uint8_t* to = image.At(x, y);
            const int alpha = to[3] = from[3];
            // Swaps blue and red and divides the alpha out: 64 at alpha 128 becomes 64 * 255 / 128
            // = 127. Alpha 0 skips the loop and with it a division by zero.
            for (int c = 0; c < 3 && alpha; ++c)
                to[c] = static_cast<uint8_t>(std::min(255, from[2 - c] * 255 / alpha));  // they come premultiplied
        }
    }
    int x = 0, y = 0;
    const Page& page = PlaceFor(width, height, true, x, y);
    page.Content->Update(x, y, image);
    const float unit = face.ColorScale;
    return {page.Content,
            UvOf(page, x, y, width, height),
            {static_cast<float>(slot->bitmap_left) * unit, static_cast<float>(-slot->bitmap_top) * unit,
             static_cast<float>(width) * unit, static_cast<float>(height) * unit},
            true};
}

}  // namespace

// A failure is remembered too, as a glyph without a page, and isn't tried again until the cache is
// emptied. The map keeps its elements in place while it grows, so the reference outlasts further
// calls.
const Glyph& Find(Font::Face& face, uint32_t index, bool isLarge) {
    isLarge &= !face.HasColors;
    // Large letter 36 of face 5 becomes 0x580000024. The index has to stay below bit 31, which
    // holds the size class.
    const uint64_t key = uint64_t{face.Number} << 32 | uint64_t{isLarge} << 31 | index;
    auto [found, isNew] = Shared().Glyphs.try_emplace(key);
    if (isNew) found->second = face.HasColors ? DrawPicture(face, index) : DrawOutline(face.Data, index, isLarge);
    return found->second;
}

void Forget(const Font::Face& face) {
    Cache& cache = Shared();
    // Raises a flag only, since lists of this frame may still use the pages. Entries without a
    // page take no room and don't count.
    for (const auto& [key, glyph] : cache.Glyphs) cache.HasLostFont |= glyph.Page && key >> 32 == face.Number;
}

const Glyph& Solid() {
    // Find would use key 0 for letter 0 of a face numbered 0, so face numbers have to begin above
    // 0.
    auto [found, isNew] = Shared().Glyphs.try_emplace(0);
    if (isNew) {
        constexpr int Size = 4;
        int x = 0, y = 0;
        const Page& page = PlaceFor(Size, Size, false, x, y);
        page.Content->UpdateValues(x, y, Size, Size, std::vector<uint8_t>(Size * Size, 255));
        // The middle of the block, without extent, so that filtering meets 255 on all sides.
        found->second = {page.Content, UvOf(page, x + Size / 2, y + Size / 2, 0, 0), {}};
    }
    return found->second;
}

uint32_t Generation() {
    return Shared().Generation;
}

}  // namespace Engine::GlyphCache
