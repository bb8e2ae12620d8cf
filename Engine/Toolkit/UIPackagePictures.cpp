/*
 * Paints one picture from one line of layout text and works out how it may be stretched.
 * PaintPicture chooses the way: it decodes a file, fits a drawn emoji into the wanted size, or
 * paints a shape. A shape is a function that gives a point's distance from its edge, and Paint
 * turns that number into soft borders, edges, light and shadow, so a new shape needs only a new
 * distance. Letters are rendered with FreeType and scaled onto a finished body. Everything ends in
 * Blend, one pixel at a time, so the order of painting decides what lies on top.
 */
#include "Engine/Toolkit/UIPackagePictures.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <cmath>
#include <fstream>

#include "Engine/Data/Utf8.h"

namespace Engine {

namespace {

// An ease from 0 to 1 that is flat at both ends: 0.25 gives about 0.16, 0.5 stays 0.5.
float Smooth(float value) {
    value = Clamp01(value);
    return value * value * (3 - 2 * value);
}

// Straight colours, the new one on top.
void Blend(Image& image, int x, int y, Color top) {
    // Besides saving work, this keeps alpha above zero for the division in mix: a clear colour on
    // a clear pixel would divide by 0.
    if (top.A <= 0) return;
    uint8_t* pixel = image.At(x, y);
    // What the old pixel still contributes. Half clear paint on an opaque pixel gives below 0.5
    // and alpha 1; on an empty pixel below is 0, so the new colour is taken unmixed with alpha
    // 0.5.
    float below = pixel[3] / 255.0f * (1 - top.A), alpha = top.A + below;
    auto mix = [&](int channel, float value) {
        return static_cast<uint8_t>((value * top.A + pixel[channel] / 255.0f * below) / alpha * 255 + 0.5f);
    };
    pixel[0] = mix(0, top.R);
    pixel[1] = mix(1, top.G);
    pixel[2] = mix(2, top.B);
    pixel[3] = static_cast<uint8_t>(alpha * 255 + 0.5f);
}

// The distance of a point from an edge: negative inside.
using Distance = std::function<float(Vec2)>;

// A radius beyond half the shorter side is cut to that half, so a huge one makes a circle of a
// square and a pill of a longer box: 100 by 40 gets 20.
Distance RoundBox(Rect box, float radius) {
    radius = std::min({radius, box.Width / 2, box.Height / 2});
    return [box, radius](Vec2 point) {
        // Folds all four corners into one and measures from the centre of its rounding. In a 100
        // by 100 box with radius 20 the middle gives q = -30,-30 and so the distance -50.
        Vec2 q{std::abs(point.X - box.Center().X) - box.Width / 2 + radius,
               std::abs(point.Y - box.Center().Y) - box.Height / 2 + radius};
        return Vec2{std::max(q.X, 0.0f), std::max(q.Y, 0.0f)}.Length() + std::min(std::max(q.X, q.Y), 0.0f) - radius;
    };
}

// The distance to the nearest line less half the width, which also gives the lines round ends and
// joints.
Distance Strokes(std::vector<std::pair<Vec2, Vec2>> lines, float width) {
    return [lines = std::move(lines), width](Vec2 point) {
        float nearest = 1e9f;
        for (const auto& [a, b] : lines) {
            Vec2 way = b - a, from = point - a;
            float length = way.X * way.X + way.Y * way.Y;
            // Length is squared here, so the ratio needs no root. Clamping it keeps the nearest
            // point on the line between its ends; a line without length counts as a point.
            float ratio = length > 0 ? Clamp01((from.X * way.X + from.Y * way.Y) / length) : 0;
            nearest = std::min(nearest, (from - way * ratio).Length());
        }
        return nearest - width / 2;
    };
}

// A filled outline with corners rounded by the radius.
Distance Polygon(std::vector<Vec2> points, float radius) {
    std::vector<std::pair<Vec2, Vec2>> sides;
    // The remainder joins the last point to the first and so closes the outline.
    for (size_t i = 0; i < points.size(); ++i) sides.emplace_back(points[i], points[(i + 1) % points.size()]);
    // Lines of width 0 give the plain distance to the outline; the sign comes from counting the
    // sides to the right of the point, where an odd count means inside.
    return [points, edge = Strokes(sides, 0), radius](Vec2 point) {
        bool inside = false;
        for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
            Vec2 a = points[i], b = points[last];
            // The first test skips level sides, so b.Y - a.Y is never 0 in the division.
            if ((a.Y > point.Y) != (b.Y > point.Y) && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        // Taking off the radius moves the edge outwards, so the shape grows by that much on every
        // side.
        return edge(point) * (inside ? -1.0f : 1.0f) - radius;
    };
}

// Signs in a square from -1 to 1.
std::optional<Distance> Sign(std::string_view name, Vec2 center, float size) {
    // Y runs downwards as in the image. With size 100 around 64,64, at(0.6, -0.6) is 94,34.
    auto at = [&](float x, float y) { return center + Vec2{x, y} * (size / 2); };
    float thick = size * 0.24f;
    if (name == "cross")
        return Strokes({{at(-0.6f, -0.6f), at(0.6f, 0.6f)}, {at(0.6f, -0.6f), at(-0.6f, 0.6f)}}, thick);
    if (name == "check")
        return Strokes({{at(-0.65f, 0.05f), at(-0.2f, 0.5f)}, {at(-0.2f, 0.5f), at(0.65f, -0.5f)}}, thick);
    if (name == "plus") return Strokes({{at(-0.7f, 0), at(0.7f, 0)}, {at(0, -0.7f), at(0, 0.7f)}}, thick);
    if (name == "minus") return Strokes({{at(-0.7f, 0), at(0.7f, 0)}}, thick);
    if (name == "left") return Strokes({{at(0.3f, -0.65f), at(-0.35f, 0)}, {at(-0.35f, 0), at(0.3f, 0.65f)}}, thick);
    if (name == "right") return Strokes({{at(-0.3f, -0.65f), at(0.35f, 0)}, {at(0.35f, 0), at(-0.3f, 0.65f)}}, thick);
    if (name == "up") return Strokes({{at(-0.65f, 0.3f), at(0, -0.35f)}, {at(0, -0.35f), at(0.65f, 0.3f)}}, thick);
    if (name == "down") return Strokes({{at(-0.65f, -0.3f), at(0, 0.35f)}, {at(0, 0.35f), at(0.65f, -0.3f)}}, thick);
    if (name == "menu")
        return Strokes({{at(-0.65f, -0.55f), at(0.65f, -0.55f)},
                        {at(-0.65f, 0), at(0.65f, 0)},
                        {at(-0.65f, 0.55f), at(0.65f, 0.55f)}},
                       thick * 0.9f);
    if (name == "play") return Polygon({at(-0.45f, -0.6f), at(0.6f, 0), at(-0.45f, 0.6f)}, size * 0.07f);
    if (name == "pause")
        return Strokes({{at(-0.35f, -0.55f), at(-0.35f, 0.55f)}, {at(0.35f, -0.55f), at(0.35f, 0.55f)}}, thick * 1.1f);
    if (name == "star" || name == "heart") {
        std::vector<Vec2> points;
        for (int i = 0; i < (name == "star" ? 10 : 40); ++i) {
            if (name == "star") {
                // Ten points, by turns far and near, starting with the tip at the top: at i = 0 y
                // is 0.06 - 0.86 = -0.8.
                float angle = Pi * static_cast<float>(i) / 5, reach = i % 2 ? 0.42f : 0.86f;
                points.push_back(at(std::sin(angle) * reach, 0.06f - std::cos(angle) * reach));
            } else {
                float t = 2 * Pi * static_cast<float>(i) / 40, s = std::sin(t);
                // This curve has y upwards, so the sign is turned below. At t = 0 it gives 5,
                // which becomes -0.3, the notch; halfway round it gives -17, which becomes 0.8,
                // the lower tip.
                float y = 13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t);
                points.push_back(at(16 * s * s * s / 20, -y / 20 - 0.05f));
            }
        }
        return Polygon(std::move(points), size * 0.05f);
    }
    return std::nullopt;
}

// Measures are in pixels. A part whose width, strength or shadow alpha is zero is not painted, so
// the defaults give a plain white body.
struct Look {
    Color Top = White, Bottom = White;
    float EdgeWidth = 0;
    Color Edge = Transparent;
    float Rim = 0;  // a second edge inside the first
    Color RimTint = Transparent;
    float Lip = 0;  // the darker front side at the bottom that makes a thing look thick
    Color LipTint = Transparent;
    float Gloss = 0;  // strength of the light on the upper half
    Vec2 ShadowOffset;
    float ShadowBlur = 0;
    Color Shadow = Transparent;
};

// One colour is both first and last and gives an even fill; of three or more, those in between are
// ignored.
std::pair<Color, Color> Gradient(const TextItem& item, Color other) {
    auto parts = item.Parts();
    if (parts.empty()) return {other, other};
    Color top = parts.front().AsColor(), bottom = parts.back().AsColor();
    return {top, bottom};
}

// "6,#803010": a measure and a colour.
void ReadLine(const TextItem& item, float& width, Color& tint) {
    auto parts = item.Parts();
    // An absent entry leaves width and colour as they were, which for a new Look means no line.
    if (parts.empty()) return;
    width = std::clamp(parts.front().AsFloat(), 0.0f, 200.0f);
    tint = parts.size() > 1 ? parts.back().AsColor() : Black;
}

Look ReadLook(const TextLine& line) {
    Look look;
    std::tie(look.Top, look.Bottom) = Gradient(line["fill"], White);
    ReadLine(line["edge"], look.EdgeWidth, look.Edge);
    ReadLine(line["rim"], look.Rim, look.RimTint);
    ReadLine(line["lip"], look.Lip, look.LipTint);
    look.Gloss = line["gloss"].AsFloat(0);
    auto shadow = line["shadow"].Parts();  // offset down, blur, colour
    if (shadow.size() == 3) {
        look.ShadowOffset = {0, shadow[0].AsFloat()};
        // Paint divides by the blur, so it must not reach 0.
        look.ShadowBlur = std::max(1.0f, shadow[1].AsFloat());
        look.Shadow = shadow[2].AsColor();
    } else if (!shadow.empty()) {
        line["shadow"].ReportUnfit("the way down, the blur and the colour: 8,16,#00000060");
    }
    return look;
}

// Paints a body with its shadow below it and its edges inside the outline.
void Paint(Image& image, const Distance& outline, const Rect& body, const Look& look, bool isSymmetric) {
    // A symmetric picture is computed only up to its middle column and then mirrored. The outline
    // must therefore be centred across the image; shadows keep to this because they move only
    // downwards.
    const int columns = isSymmetric ? (image.Width + 1) / 2 : image.Width;
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < columns; ++x) {
            Vec2 point{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            float distance = outline(point);
            // The shadow goes in first and reaches just 2 pixels under the body, enough to lie
            // beneath its soft border without showing through a translucent fill further in.
            if (look.Shadow.A > 0 && distance > -2) {
                float away = outline(point - look.ShadowOffset);
                // Half strength at the shadow's own outline, none one blur outside it, full one
                // blur inside. With blur 16, a point 8 pixels outside gets Smooth(0.25), about
                // 0.16.
                float strength = Smooth(0.5f - away / (2 * look.ShadowBlur));
                Blend(image, x, y, look.Shadow.WithAlpha(look.Shadow.A * strength));
            }
            // The border is one pixel wide: full from half a pixel inside, half on the edge,
            // nothing from half a pixel outside.
            float cover = Clamp01(0.5f - distance);
            if (cover <= 0) continue;
            // The gradient ends where the lip begins; the lower limit of 1 guards the division
            // when the lip is as tall as the body.
            float down = Clamp01((point.Y - body.Y) / std::max(1.0f, body.Height - look.Lip));
            Color tint = Lerp(look.Top, look.Bottom, down);
            if (look.Lip > 0) {
                // The face is the body moved up by the lip; what it leaves free at the bottom is the front side.
                float face = Clamp01(0.5f - outline({point.X, point.Y + look.Lip}) - look.EdgeWidth);
                // With a lip of 10 and no edge, a point 5 above the bottom looks 5 pixels outside
                // and gets the lip's colour; one 15 above looks 5 inside and keeps the fill.
                if (point.Y > body.Center().Y) tint = Lerp(look.LipTint, tint, face);
            }
            if (look.Gloss > 0) {
                float inset = look.EdgeWidth + look.Rim + 5;
                // The light starts 5 pixels inside the edge and rim, fades out between 40 and 46
                // percent of the way down, and weakens on the way: gloss 0.5 at 20 percent gives
                // 0.4.
                float light =
                    Clamp01((-distance - inset) / 2) * Smooth((0.46f - down) / 0.06f) * look.Gloss * (1 - down);
                tint = Lerp(tint, White.WithAlpha(tint.A), light);
            }
            if (look.Rim > 0) {
                // This tints everything out to the border, and the edge painted next covers the
                // outer part. Edge 6 and rim 3 leave the rim visible from 6 to 9 pixels inside.
                float rim = Clamp01(distance + look.EdgeWidth + look.Rim + 0.5f);
                tint = Lerp(tint, look.RimTint.WithAlpha(tint.A), rim * look.RimTint.A);
            }
            if (look.EdgeWidth > 0) tint = Lerp(tint, look.Edge, Clamp01(distance + look.EdgeWidth + 0.5f));
            Blend(image, x, y, tint.WithAlpha(tint.A * cover));
        }
        // In a width of 5, three columns are computed; column 3 copies column 1 and column 4
        // copies column 0.
        for (int x = columns; x < image.Width; ++x) std::copy_n(image.At(image.Width - 1 - x, y), 4, image.At(x, y));
    }
}

void ScaleInto(Image& image, const Image& source, const Rect& box) {
    if (source.IsEmpty()) return;
    for (int y = std::max(0, static_cast<int>(box.Y)); y < std::min(image.Height, static_cast<int>(box.Bottom()));
         ++y) {
        for (int x = std::max(0, static_cast<int>(box.X)); x < std::min(image.Width, static_cast<int>(box.Right()));
             ++x) {
            // The mean of what the pixel covers, four by four, so that smaller pictures stay smooth.
            float sum[4] = {};
            for (int i = 0; i < 16; ++i) {
                float u = (static_cast<float>(x) + (static_cast<float>(i % 4) + 0.5f) / 4 - box.X) / box.Width;
                float v = (static_cast<float>(y) + (static_cast<float>(i / 4) + 0.5f) / 4 - box.Y) / box.Height;
                int fromX = static_cast<int>(u * static_cast<float>(source.Width));
                int fromY = static_cast<int>(v * static_cast<float>(source.Height));
                // Samples beside the source add nothing but still count among the sixteen, so the
                // border fades out.
                if (fromX < 0 || fromY < 0 || fromX >= source.Width || fromY >= source.Height) continue;
                const uint8_t* pixel = source.At(fromX, fromY);
                // Colours are weighted by their alpha, so clear pixels do not stain the mean.
                // Eight opaque red samples and eight clear ones give pure red with alpha 0.5.
                for (int c = 0; c < 3; ++c) sum[c] += static_cast<float>(pixel[c] * pixel[3]);
                sum[3] += pixel[3];
            }
            if (sum[3] <= 0) continue;
            Blend(image, x, y,
                  {sum[0] / sum[3] / 255, sum[1] / sum[3] / 255, sum[2] / sum[3] / 255, sum[3] / 16 / 255});
        }
    }
}

struct FreeType {
    FT_Library Library = nullptr;
    FreeType() { FT_Init_FreeType(&Library); }
    ~FreeType() { FT_Done_FreeType(Library); }
};

// The first font that opens wins; the list must end with a null pointer. The library is static
// because a face is usable only while its library lives.
FT_Face OpenFace(const char* const* paths) {
    static FreeType freeType;
    FT_Face face = nullptr;
    for (; *paths; ++paths)
        if (FT_New_Face(freeType.Library, *paths, 0, &face) == 0) return face;
    return nullptr;
}

Image PaintLetters(const std::string& text, float height) {
    static const char* const paths[] = {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf",
                                        "/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf",
                                        "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", nullptr};
    // Searched for once: a failure is remembered too, and letters then come out as an empty image.
    static FT_Face face = OpenFace(paths);
    if (!face) return {};
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(height));
    // A generous canvas, cut down at the end: two characters at height 96 get 234 by 144 pixels.
    Image image = Image::Blank(static_cast<int>(height * 1.2f * static_cast<float>(CharacterCount(text))) + 4,
                               static_cast<int>(height * 1.5f));
    int pen = 0, top = image.Height, bottom = 0;
    for (char32_t letter : Characters(text)) {
        // A character that cannot be loaded is left out and takes no room.
        if (FT_Load_Char(face, letter, FT_LOAD_RENDER) != 0) continue;
        const FT_GlyphSlot glyph = face->glyph;
        // The baseline lies at 1.1 times the height, and bitmap_top counts upwards from it.
        int y0 = static_cast<int>(height * 1.1f) - glyph->bitmap_top;
        for (int y = 0; y < static_cast<int>(glyph->bitmap.rows); ++y) {
            for (int x = 0; x < static_cast<int>(glyph->bitmap.width); ++x) {
                int atX = pen + glyph->bitmap_left + x, atY = y0 + y;
                if (atX < 0 || atY < 0 || atX >= image.Width || atY >= image.Height) continue;
                float alpha = glyph->bitmap.buffer[y * glyph->bitmap.pitch + x] / 255.0f;
                Blend(image, atX, atY, White.WithAlpha(alpha));
            }
        }
        top = std::min(top, std::max(0, y0));
        bottom = std::max(bottom, std::min(image.Height, y0 + static_cast<int>(glyph->bitmap.rows)));
        // FreeType gives the advance in 64ths of a pixel.
        pen += static_cast<int>(glyph->advance.x >> 6);
    }
    if (pen <= 0 || bottom <= top) return {};
    // Cut closely above and below, but as wide as the pen went, so the font's own spacing at the
    // sides remains.
    Image cut = Image::Blank(std::min(pen, image.Width), bottom - top);
    for (int y = 0; y < cut.Height; ++y)
        std::copy_n(image.At(0, top + y), static_cast<size_t>(cut.Width) * 4, cut.At(0, y));
    return cut;
}

bool IsSize(const std::string& word) {
    // "128x64" is a size; "box" has an x too, but its other letters rule it out.
    return word.find('x') != std::string::npos && word.find_first_not_of("-.0123456789x") == std::string::npos;
}

Vec2 SizeOf(const TextLine& line, Vec2 other) {
    constexpr float Largest = 2048;
    Vec2 size = line["size"].AsVec2(other);
    // A bare size after the kind beats "size=", and the last one wins.
    for (size_t i = 3; i < line.Words.size(); ++i)
        if (IsSize(line.Word(i))) size = line[static_cast<int>(i)].AsVec2();
    size = {std::round(size.X), std::round(size.Y)};
    if (std::min(size.X, size.Y) >= 1 && std::max(size.X, size.Y) <= Largest) return size;
    line.Report("a picture is 1 to 2048 pixels wide and high");
    return other;
}

// What a sign, letter or emoji shows: "of=cross", or the word after its kind.
std::string SubjectOf(const TextLine& line) {
    const std::string& word = line.Word(3);
    // A size standing in the subject's place is not taken for the subject, which is then empty
    // unless "of=" names it.
    return line["of"].AsText(IsSize(word) ? "" : word);
}

}  // namespace

// A fault in the line is reported and painting goes on. A file that cannot be read or decoded
// leaves Content empty; the other ways always give an image.
UIPaintedPicture PaintPicture(const TextLine& line,
                              const std::function<std::optional<std::string>(const std::string& path)>& readFile) {
    UIPaintedPicture painted;
    const std::string& kind = line.Word(2);
    // "file=" wins over whatever kind is written.
    if (line.Has("file")) {
        auto bytes = readFile ? readFile(line["file"].AsText()) : std::nullopt;
        if (bytes) painted.Content = Image::Decode(*bytes);
        if (painted.Content.IsEmpty()) line.Report("there is no picture at " + line["file"].AsText());
    } else if (kind == "emoji") {
        const Vec2 size = SizeOf(line, {136, 128});
        // The reader is asked for a drawing of the shorter side: without a size that is 128, as in
        // "emoji/smile@128".
        const std::string path = "emoji/" + SubjectOf(line) + "@" + std::to_string(std::lround(std::min(size.X, size.Y)));
        auto drawn = readFile ? readFile(path) : std::nullopt;
        const Image emoji = drawn ? Image::Decode(*drawn) : Image();
        if (emoji.IsEmpty()) line.Report("nobody has drawn " + SubjectOf(line) + "; give it an icon in Icons.art");
        painted.Content = Image::Blank(static_cast<int>(size.X), static_cast<int>(size.Y));
        if (!emoji.IsEmpty()) {
            // The largest scale at which the whole drawing fits. One of 64 by 64 in 136 by 128
            // doubles to 128 by 128 and is put 4 pixels from the left.
            float scale = std::min(size.X / static_cast<float>(emoji.Width), size.Y / static_cast<float>(emoji.Height));
            Vec2 box = Vec2{static_cast<float>(emoji.Width), static_cast<float>(emoji.Height)} * scale;
            if (scale == 1)
                painted.Content.Paste(emoji, 0, 0);
            else
                ScaleInto(painted.Content, emoji, {(size.X - box.X) / 2, (size.Y - box.Y) / 2, box.X, box.Y});
        }
    } else if (kind == "box" || kind == "circle" || kind == "sign" || kind == "letter") {
        Vec2 size = SizeOf(line, {128, 128});
        painted.Content = Image::Blank(static_cast<int>(size.X), static_cast<int>(size.Y));
        Look look = ReadLook(line);
        float room = look.Shadow.A > 0 ? look.ShadowBlur : 0;
        // Leaves room for the blur on all sides, less above and more below because the shadow
        // moves down. For 128 by 128 with "8,16" the body starts at 16,8 and is 96 by 96, leaving
        // 24 below.
        Rect body{room, std::max(0.0f, room - look.ShadowOffset.Y), size.X - 2 * room, 0};
        body.Height = size.Y - body.Y - (room > 0 ? room + look.ShadowOffset.Y : 0);
        // Circles and letters get a radius that RoundBox cuts to half the shorter side.
        float radius = line["radius"].AsFloat(kind == "box" ? 24 : 10000);
        if (kind == "sign") {
            auto sign =
                Sign(SubjectOf(line), body.Center(), std::min(body.Width, body.Height) - 2 * look.EdgeWidth);
            if (!sign) line.Report("a sign is cross, check, plus, minus, left, right, up, down, menu, play, pause, star or heart");
            // Paint puts the edge inside the outline, so the sign is made smaller by the edge and
            // its outline then widened by it; the strokes keep their full thickness within.
            float edge = look.EdgeWidth;
            // Not mirrored, since signs such as check and left differ between their halves. An
            // unknown sign leaves the image clear.
            if (sign) Paint(painted.Content, [&](Vec2 point) { return (*sign)(point) - edge; }, body, look, false);
        } else {
            Paint(painted.Content, RoundBox(body, radius), body, look, true);
        }
        if (kind == "box") {
            float side = std::min(radius, std::min(body.Width, body.Height) / 2) + room + 2;
            // Left, top, right, bottom. The bottom corner ends higher up because the lip and the
            // moved shadow lie below it: radius 24 and lip 10 give 26 above and 36 below.
            float slices[] = {side, side, side, side + look.Lip + look.ShadowOffset.Y};
            // The middle that stretches keeps at least two pixels.
            slices[0] = slices[2] = std::min(side, std::floor(size.X / 2) - 1);
            // When both do not fit, they share the height in proportion. A box 40 high with radius
            // 24 and lip 10 wants 22 and 32, and gets 15 and 23, which leaves 2.
            if (slices[1] + slices[3] > size.Y - 2) {
                slices[1] = std::floor((size.Y - 2) * slices[1] / (slices[1] + slices[3]));
                slices[3] = size.Y - 2 - slices[1];
            }
            std::copy(std::begin(slices), std::end(slices), painted.NineSlice);
        }
        if (kind == "letter") {
            std::string text = SubjectOf(line);
            Image letters = PaintLetters(text, 96);
            if (!letters.IsEmpty()) {
                // The letters fill at most half the body's height and 70 percent of its width,
                // whichever is reached first.
                float scale = std::min(body.Height * 0.5f / static_cast<float>(letters.Height),
                                       body.Width * 0.7f / static_cast<float>(letters.Width));
                // Placed half a lip above the body's centre, which is the middle of the visible
                // face.
                Vec2 box = Vec2{static_cast<float>(letters.Width), static_cast<float>(letters.Height)} * scale;
                ScaleInto(painted.Content, letters,
                          {body.Center().X - box.X / 2, body.Center().Y - look.Lip / 2 - box.Y / 2, box.X, box.Y});
            }
        }
    } else {
        line.Report("a picture is a box, circle, sign, letter or emoji, or it names a file=");
        painted.Content = Image::Blank(8, 8, White);
    }
    // Done last, so written slices replace those worked out for a box; with a wrong count of
    // numbers the earlier ones stay.
    if (line.Has("slice")) {
        auto edges = line["slice"].AsFloats();
        if (edges.size() == 1) edges.assign(4, edges[0]);
        if (edges.size() != 4)
            line["slice"].ReportUnfit("one number or left,top,right,bottom");
        else
            std::copy(edges.begin(), edges.end(), painted.NineSlice);
    }
    return painted;
}

}  // namespace Engine
