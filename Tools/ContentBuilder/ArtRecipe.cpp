// Things that look round, glossy and good to eat. Food.art becomes a sprite for each of its pictures. Whoever draws
// says only what a thing is made of: outline, light from the upper left and shade come by themselves.
//
//     shapes ../../Common/Textures/Crates.art      # takes over what another text draws, whole pictures too
//     shape Bun
//         blob -52,6 -48,-14 48,-14 52,6 color=$crust grain=0.2
//         ellipse at=0,6 size=9x5 color=#fff3dc scatter=14      # many, over what was drawn last
//     picture Burger_{1..3} 160x120
//         use Bun at=0,-20 scale=0.9 crust={#f2ad58,#ffbd5e,#c9824a}
//     picture Sky 800x400 full=yes alone=yes                    # meant to reach its border; shares no atlas with others
//     icon 🍔 128x128                                             # wherever a picture is called 🍔
//
// ellipse, box, blob and line take at= size= radius= turn= width= sharp= mirror= as in skeletons, and besides
//     color= shade=         runs from one to the other over the shape's height
//     edge= outline=        the line around it; by itself a darker tone of the colour
//     round=                how far the edge bends away: 0 is flat paper, a large number a ball
//     gloss=                a wet highlight, 0 to 1
//     grain=                crumbs and pores, 0 to 1
//     wood=                 fibres along the longer side, 0 to 1
//     lift=                 how high it lies over what was drawn before, for its soft shadow there: 0 none, 1 usual
//     inside=yes            painted only onto the last shape that isn't
//     soft=                 without an edge, fading out over so many pixels: shadows, steam, glow
//     ring=                 only a line so wide along the outline
//     radius=               of a blob: so much larger all around, which makes sharp=yes corners round
//
// Rooms and landscapes are one picture: Loading.painting becomes Loading.jpg. Its shapes are flat paint until they say
// edge=: then they have body, light and a shadow on what lies behind them (lift=4).
//
//     shapes ../Role/Cloth.art
//     painting 1880x768 scale=0.5                  # the size in pixels; 0, 0 is in the middle
//         drawing Sky
//             box size=4000x2000 color=#8fd8f5 shade=#fff3d2
//         bone window at=300,0 scale=1.2
//             use Curtain
#include "Tools/ContentBuilder/ArtRecipe.h"

#include "Engine/Animation/Drawing.h"
#include "Engine/Animation/Keys.h"

using namespace Engine;

namespace {

constexpr float EdgeWidth = 3.2f;
constexpr float Far = 1e6f;

float Smooth(float from, float to, float value) {
    value = Clamp01((value - from) / (to - from));
    return value * value * (3 - 2 * value);
}

// Shade leans towards a warm violet and light towards cream; plain darker and lighter colours look dirty and chalky.
Color Shaded(Color color, float by) {
    Color dark{color.R * 0.60f, color.G * 0.34f, color.B * 0.36f, color.A};
    return Lerp(color, dark, by);
}
Color Lit(Color color, float by) {
    return Lerp(color, Color{1, 0.97f, 0.84f, color.A}, by);
}

// The same at every run: crumbs must not wander from build to build.
float Noise(int x, int y) {
    uint32_t hash = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
    hash = (hash ^ (hash >> 13)) * 1274126177u;
    return static_cast<float>((hash ^ (hash >> 16)) & 0xffff) / 65535.0f;
}
float SmoothNoise(float x, float y) {
    int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
    float u = Smooth(0, 1, x - std::floor(x)), v = Smooth(0, 1, y - std::floor(y));
    return Lerp(Lerp(Noise(column, row), Noise(column + 1, row), u),
                Lerp(Noise(column, row + 1), Noise(column + 1, row + 1), u), v);
}

// A value for every pixel.
struct Grid {
    int Width, Height;
    std::vector<float> Values;
    Grid(int width, int height, float value)
        : Width(width), Height(height), Values(static_cast<size_t>(width) * static_cast<size_t>(height), value) {}
    float& At(int x, int y) {
        return Values[static_cast<size_t>(y) * static_cast<size_t>(Width) + static_cast<size_t>(x)];
    }
    float Near(int x, int y) { return At(std::clamp(x, 0, Width - 1), std::clamp(y, 0, Height - 1)); }

    // The mean of a square around each pixel, twice: round enough.
    void Blur(int reach) {
        for (int pass = 0; reach > 0 && pass < 2; ++pass) {
            BlurRows(reach);
            BlurColumns(reach);
        }
    }

private:
    static float* Row(std::vector<float>& values, int width, int y) {
        return values.data() + static_cast<size_t>(y) * static_cast<size_t>(width);
    }
    void BlurRows(int reach) {
        std::vector<float> line(static_cast<size_t>(Width));
        for (int y = 0; y < Height; ++y) {
            float* row = Row(Values, Width, y);
            std::copy_n(row, Width, line.begin());
            const float* from = line.data();
            float sum = 0;
            for (int k = -reach; k <= reach; ++k) sum += from[std::clamp(k, 0, Width - 1)];
            for (int x = 0; x < Width; ++x) {
                row[x] = sum / static_cast<float>(2 * reach + 1);
                sum += from[std::min(x + reach + 1, Width - 1)] - from[std::max(x - reach, 0)];
            }
        }
    }
    // Row by row, too: going down column by column would wait for memory at each pixel.
    void BlurColumns(int reach) {
        std::vector<float> before = Values, sums(static_cast<size_t>(Width));
        for (int k = -reach; k <= reach; ++k) {
            const float* row = Row(before, Width, std::clamp(k, 0, Height - 1));
            for (int x = 0; x < Width; ++x) sums[static_cast<size_t>(x)] += row[x];
        }
        for (int y = 0; y < Height; ++y) {
            float *row = Row(Values, Width, y), *sum = sums.data();
            const float* next = Row(before, Width, std::min(y + reach + 1, Height - 1));
            const float* last = Row(before, Width, std::max(y - reach, 0));
            for (int x = 0; x < Width; ++x) {
                row[x] = sum[x] / static_cast<float>(2 * reach + 1);
                sum[x] += next[x] - last[x];
            }
        }
    }
};

float SquareOfDistance(Vec2 a, Vec2 b, Vec2 point) {
    Vec2 way = b - a, from = point - a;
    float length = way.X * way.X + way.Y * way.Y;
    float ratio = length > 0 ? Clamp01((from.X * way.X + from.Y * way.Y) / length) : 0;
    Vec2 away = from - way * ratio;
    return away.X * away.X + away.Y * away.Y;
}

// How far the pixels' middles are from an outline, negative inside. Whoever asks needs it only as far as the reach:
// most of a large shape lies farther from its edge and is settled block by block.
void FillDistances(Grid& distance, const Outline& outline, int left, int top, float reach) {
    constexpr int Block = 16;
    constexpr float ToCorner = Block * 0.7072f;
    auto middle = [&](int x, int y) {
        return Vec2{static_cast<float>(x + left) + 0.5f, static_cast<float>(y + top) + 0.5f};
    };
    for (int y = 0; y < distance.Height; ++y) {
        std::vector<float> crossings;
        const float height = middle(0, y).Y;
        for (size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
            Vec2 a = outline[i], way = outline[last] - a;
            if ((a.Y > height) != (outline[last].Y > height)) crossings.push_back(way.X * (height - a.Y) / way.Y + a.X);
        }
        std::ranges::sort(crossings);
        size_t passed = 0;
        for (int x = 0; x < distance.Width; ++x) {
            while (passed < crossings.size() && crossings[passed] <= middle(x, y).X) ++passed;
            distance.At(x, y) = (crossings.size() - passed) % 2 ? -1.0f : 1.0f;
        }
    }
    std::vector<float> squares(outline.size());
    std::vector<size_t> near;
    for (int fromY = 0; fromY < distance.Height; fromY += Block) {
        for (int fromX = 0; fromX < distance.Width; fromX += Block) {
            const Vec2 center = middle(fromX, fromY) + Vec2{1, 1} * (Block / 2 - 0.5f);
            for (size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++)
                squares[i] = SquareOfDistance(outline[i], outline[last], center);
            const float least = std::sqrt(*std::ranges::min_element(squares));
            const bool isFar = least > reach + ToCorner;
            near.clear();
            for (size_t i = 0; i < squares.size() && !isFar; ++i)
                if (squares[i] <= (least + 2 * ToCorner) * (least + 2 * ToCorner)) near.push_back(i);
            for (int y = fromY; y < std::min(fromY + Block, distance.Height); ++y) {
                // Line by line for a whole row of pixels, which the processor does several at a time.
                float row[Block];
                std::ranges::fill(row, isFar ? reach * reach : Far * Far);
                const Vec2 first = middle(fromX, y);
                for (size_t i : near) {
                    const Vec2 a = outline[i], b = outline[i ? i - 1 : outline.size() - 1];
                    for (int x = 0; x < Block; ++x)
                        row[x] = std::min(row[x], SquareOfDistance(a, b, {first.X + static_cast<float>(x), first.Y}));
                }
                const int width = std::min(Block, distance.Width - fromX);
                for (int x = 0; x < width; ++x) distance.At(fromX + x, y) *= std::sqrt(row[x]);
            }
        }
    }
}

// Whether a shape, or one inside it, asks for such a word of its user.
bool Wants(const TextLine& line, const std::string& word, const Drawings::ShapesByName& shapes, int depth = 0) {
    if (std::ranges::count(line.Pairs, word, &TextLine::Pair::Value)) return true;
    if (line.Is("use") && depth <= 8)
        if (auto shape = shapes.find(line.Word(1));
            shape != shapes.end() && Wants(shape->second, word, shapes, depth + 1))
            return true;
    return std::ranges::any_of(line.Children, [&](const TextLine& child) { return Wants(child, word, shapes, depth); });
}

class Painter {
public:
    // Whole rooms are painted once, and in them only what has an edge is a body; the rest is flat paint.
    explicit Painter(Vec2 size, float scale, bool isRoom = false)
        : _finer(isRoom ? 1 : 2),
          _isRoom(isRoom),
          _scale(scale * static_cast<float>(_finer)),
          _width(static_cast<int>(std::round(size.X * scale)) * _finer),
          _height(static_cast<int>(std::round(size.Y * scale)) * _finer),
          _pixels(static_cast<size_t>(_width) * static_cast<size_t>(_height), Transparent),
          _last(_width, _height, 0) {}

    using Words = Drawings::Words;
    using Shapes = Drawings::ShapesByName;

    // Paints nothing and only finds out how far everything reaches.
    void MeasureInto(Rect& reach) { _reach = &reach; }

    void Draw(const std::vector<TextLine>& lines, const Affine& place, const Words& words, const Shapes& shapes,
              int depth = 0) {
        for (const TextLine& written : lines) {
            TextLine line = written;
            for (TextLine::Pair& pair : line.Pairs) {
                if (!pair.Value.starts_with("$")) continue;
                auto word = std::ranges::find(words, pair.Value.substr(1), &TextLine::Pair::Key);
                if (word == words.end())
                    line.Report("nobody says what " + pair.Value + " is");
                else
                    pair.Value = word->Value;
            }
            if (line.Is("bone") || line.Is("drawing")) {
                Affine there = place * Affine::From(line["at"].AsVec2({}), line["turn"].AsFloat(0),
                                                    line["scale"].AsVec2({1, 1}));
                Draw(line.Children, there, words, shapes, depth);
                continue;
            }
            if (!line.Is("use")) {
                DrawShape(line, place);
                line.ReportUnused();
                continue;
            }
            auto shape = shapes.find(line.Word(1));
            if (shape == shapes.end() || depth > 8) {
                line.Report("there is no shape " + line.Word(1) + " above this line");
                continue;
            }
            Vec2 scale = line["scale"].AsVec2({1, 1});
            Affine there = place * Affine::From(line["at"].AsVec2({}), line["turn"].AsFloat(0), scale);
            for (const TextLine::Pair& pair : line.Pairs)
                if (!pair.Asked && !Wants(shape->second, "$" + pair.Key, shapes))
                    line.Report(line.Word(1) + " knows no " + pair.Key);
            Words inner = line.Pairs;
            inner.insert(inner.end(), shape->second.Pairs.begin(), shape->second.Pairs.end());
            inner.insert(inner.end(), words.begin(), words.end());
            Draw(shape->second.Children, there, inner, shapes, depth + 1);
        }
    }

    Image ToImage() const {
        Image image = Image::Blank(_width / _finer, _height / _finer, Transparent);
        for (int y = 0; y < image.Height; ++y) {
            for (int x = 0; x < image.Width; ++x) {
                Color sum = Transparent;
                for (int i = 0; i < _finer * _finer; ++i)
                    sum = sum + _pixels[Index(x * _finer + i % _finer, y * _finer + i / _finer)];
                const float alpha = sum.A / static_cast<float>(_finer * _finer);
                uint32_t packed = sum.A > 0 ? (sum * (1 / sum.A)).WithAlpha(alpha).Packed() : 0;
                for (int channel = 0; channel < 4; ++channel)
                    image.At(x, y)[channel] = static_cast<uint8_t>(packed >> (8 * channel));
            }
        }
        return image;
    }

private:
    struct Look {
        Color Top, Bottom, Edge;
        float EdgeWidth, Round, Gloss, Grain, Wood, Soft, Ring, Grow, Lift;
        bool IsInside;
    };

    size_t Index(int x, int y) const {
        return static_cast<size_t>(y) * static_cast<size_t>(_width) + static_cast<size_t>(x);
    }

    Look ReadLook(const TextLine& line) const {
        Look look;
        look.Soft = line["soft"].AsFloat(0) * _scale;
        look.Ring = line["ring"].AsFloat(0) * _scale;
        look.Grow = line.Is("blob") ? line["radius"].AsFloat(0) * _scale : 0;
        look.IsInside = line["inside"].AsBool(false) || line.Has("scatter");
        look.Top = line["color"].AsColor(White);
        look.Bottom = line["shade"].AsColor(look.Top);
        look.Edge = line["outline"].AsColor(Shaded(look.Bottom, 0.9f).WithAlpha(1));
        bool isBody = !look.IsInside && look.Soft == 0 && look.Ring == 0 && look.Top.A == 1 && !line.Is("line") &&
                      (!_isRoom || line.Has("edge"));
        look.EdgeWidth = line["edge"].AsFloat(isBody || line.Has("outline") ? EdgeWidth : 0) * _scale;
        look.Round = line["round"].AsFloat(isBody ? 16 : 0) * _scale;
        look.Gloss = line["gloss"].AsFloat(0);
        look.Grain = line["grain"].AsFloat(0);
        look.Wood = line["wood"].AsFloat(0);
        look.Lift = line["lift"].AsFloat(isBody && look.EdgeWidth > 0 ? _isRoom ? 4 : 1 : 0);
        return look;
    }

    void DrawShape(const TextLine& line, const Affine& place) {
        Outline outline = ReadShape(line).Around;
        if (outline.empty()) return;
        Look look = ReadLook(line);
        Affine toPicture =
            Affine{_scale, 0, 0, -_scale, static_cast<float>(_width) / 2, static_cast<float>(_height) / 2} * place;
        auto paint = [&](bool isMirrored) {
            Outline moved;
            for (Vec2 point : outline) moved.push_back(toPicture * Vec2{isMirrored ? -point.X : point.X, point.Y});
            Paint(moved, look);
        };
        int count = std::min(line["scatter"].AsInt(0), 10000);
        const bool isMirrored = line["mirror"].AsBool(false);
        if (_reach) {
            if (look.IsInside) return;
            float around = std::max(look.EdgeWidth, std::max(look.Soft, look.Ring)) + look.Grow + 1;
            for (Vec2 point : outline) {
                Vec2 at = place * point;
                *_reach = _reach->Union({at.X - around, at.Y - around, 2 * around, 2 * around});
                if (isMirrored) *_reach = _reach->Union({-at.X - around, at.Y - around, 2 * around, 2 * around});
            }
            return;
        }
        if (count > 0) return Scatter(outline, toPicture, look, count);
        if (isMirrored) paint(true);
        paint(false);
    }

    // Evenly spread over the last shape, each turned another way.
    void Scatter(const Outline& outline, const Affine& toPicture, const Look& look, int count) {
        int left = _width, right = 0, top = _height, bottom = 0;
        for (int y = _lastTop; y < _lastBottom; ++y) {
            for (int x = 0; x < _width; ++x) {
                if (_last.At(x, y) < 0.5f) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
        }
        Vec2 middle = toPicture * Vec2{};
        for (int i = 1; i <= count; ++i) {
            auto part = [&](float step) { return std::fmod(0.5f + static_cast<float>(i) * step, 1.0f); };
            Vec2 at{Lerp(static_cast<float>(left), static_cast<float>(right), part(0.7548777f)),
                    Lerp(static_cast<float>(top), static_cast<float>(bottom), part(0.5698403f))};
            Affine there = Affine::From(at, Noise(i, 7) * 120 - 60, {1, 1});
            Outline moved;
            for (Vec2 point : outline) moved.push_back(there * (toPicture * point - middle));
            Paint(moved, look);
        }
    }

    void Paint(const Outline& outline, const Look& look) {
        Vec2 least = outline[0], most = outline[0];
        for (Vec2 p : outline) {
            least = {std::min(least.X, p.X), std::min(least.Y, p.Y)};
            most = {std::max(most.X, p.X), std::max(most.Y, p.Y)};
        }
        float lift = look.Lift * _scale;
        float reach = std::max(look.EdgeWidth * 1.4f, std::max(look.Soft, look.Ring)) + look.Grow + 3 + lift * 11;
        int left = std::max(static_cast<int>(least.X - reach), 0), top = std::max(static_cast<int>(least.Y - reach), 0);
        int right = std::min(static_cast<int>(most.X + reach) + 1, _width);
        int bottom = std::min(static_cast<int>(most.Y + reach) + 1, _height);
        if (left >= right || top >= bottom) return;

        Grid distance(right - left, bottom - top, 0);
        FillDistances(distance, outline, left, top,
                      reach + std::max(look.Round, 14 * _scale) + look.Ring / 2 + look.Grow);
        float deepest = 0;
        for (float& away : distance.Values) {
            away = look.Ring > 0 ? std::abs(away) - look.Ring / 2 : away - look.Grow;
            deepest = std::max(deepest, -away);
        }
        // How high the surface stands: a quarter circle from the edge inwards.
        float round = std::min(look.Round, deepest);
        Grid height(distance.Width, distance.Height, 0);
        if (round > 0) {
            for (size_t i = 0; i < height.Values.size(); ++i) {
                float way = 1 - Clamp01(-distance.Values[i] / round);
                height.Values[i] = std::sqrt(1 - way * way) * round;
            }
            height.Blur(static_cast<int>(round * 0.16f));
        }

        lift *= Clamp01(deepest / (14 * _scale));  // small things lie flat
        if (lift > 0) CastShadow(distance, left, top, lift, look.EdgeWidth);
        if (!look.IsInside && look.Soft == 0) {
            std::fill(_last.Values.begin() + static_cast<ptrdiff_t>(Index(0, _lastTop)),
                      _last.Values.begin() + static_cast<ptrdiff_t>(Index(0, _lastBottom)), 0.0f);
            _lastTop = top, _lastBottom = bottom;
        }
        const float nothing = std::max(look.Soft, 0.5f + look.EdgeWidth * 1.4f);  // from there on outwards
        for (int y = 0; y < distance.Height; ++y) {
            for (int x = 0; x < distance.Width; ++x) {
                float away = distance.At(x, y);
                if (away >= nothing) continue;
                float cover = look.Soft > 0 ? Smooth(look.Soft, -look.Soft, away) : Clamp01(0.5f - away);
                float edge = look.EdgeWidth <= 0 ? 0
                             : away <= -0.5f     ? 1
                                                 : Clamp01(0.5f - away + Swollen(look.EdgeWidth, distance, x, y));
                if (cover <= 0 && edge <= 0) continue;
                float& last = _last.At(x + left, y + top);
                if (look.IsInside)
                    cover *= last, edge *= last;
                else if (look.Soft == 0)
                    last = cover;
                float down = Clamp01((static_cast<float>(y + top) - least.Y) / std::max(most.Y - least.Y, 1.0f));
                Color color = Lerp(look.Top, look.Bottom, down);
                if (look.Grain > 0) color = Grained(color, look.Grain, x + left, y + top);
                if (look.Wood > 0) color = Veined(color, look.Wood, x + left, y + top, most - least);
                if (round > 0) color = Lighted(color, height, x, y, look.Gloss);
                if (edge > 0 && color.A * cover < 1) Blend(x + left, y + top, look.Edge, edge * (look.Top.A < 1 ? 1 - cover : 1));
                Blend(x + left, y + top, color, cover);
            }
        }
    }

    // Fibres along the longer side.
    Color Veined(Color color, float wood, int x, int y, Vec2 size) const {
        float along = static_cast<float>(x) / _scale, across = static_cast<float>(y) / _scale;
        if (size.Y > size.X) std::swap(along, across);
        float fibre = SmoothNoise(along / 110, across / 3) * 0.5f +
                      SmoothNoise(along / 60 + 31, across / 11 + SmoothNoise(along / 90, 7) * 2) * 0.5f - 0.5f;
        return fibre > 0 ? Lit(color, fibre * wood) : Shaded(color, -fibre * wood * 1.5f);
    }

    // What lies higher darkens what was drawn before, to the lower right and never beyond it.
    void CastShadow(Grid& distance, int left, int top, float lift, float edge) {
        const int dx = static_cast<int>(lift * 2.5f), dy = static_cast<int>(lift * 4);
        for (int y = 0; y < distance.Height; ++y) {
            for (int x = 0; x < distance.Width; ++x) {
                Color& pixel = _pixels[Index(x + left, y + top)];
                if (pixel.A <= 0) continue;
                float shade = Smooth(lift * 6, -lift * 3, distance.Near(x - dx, y - dy) - edge) * 0.42f;
                if (shade > 0) pixel = Shaded(pixel, shade);
            }
        }
    }

    // Thinner towards the light, thicker away from it.
    static float Swollen(float width, Grid& distance, int x, int y) {
        float nx = distance.Near(x + 1, y) - distance.Near(x - 1, y);
        float ny = distance.Near(x, y + 1) - distance.Near(x, y - 1);
        float length = std::sqrt(nx * nx + ny * ny);
        return length > 0 ? width * (1 + 0.38f * (nx * 0.5f + ny * 0.86f) / length) : width;
    }

    Color Grained(Color color, float grain, int x, int y) const {
        float u = static_cast<float>(x) / _scale, v = static_cast<float>(y) / _scale;
        float pores = SmoothNoise(u / 3, v / 3) * 0.6f + SmoothNoise(u / 9, v / 9) * 0.4f - 0.5f;
        return pores > 0 ? Lit(color, pores * grain) : Shaded(color, -pores * grain * 1.6f);
    }

    static Color Lighted(Color color, Grid& height, int x, int y, float gloss) {
        // Towards the eye is z, up is y.
        float nx = (height.Near(x - 1, y) - height.Near(x + 1, y)) / 2;
        float ny = (height.Near(x, y + 1) - height.Near(x, y - 1)) / 2;
        float length = std::sqrt(nx * nx + ny * ny + 1);
        constexpr float Lx = -0.48f, Ly = 0.62f, Lz = 0.62f;
        float light = (nx * Lx + ny * Ly + Lz) / length - Lz;
        color = light > 0 ? Lit(color, light * 1.25f) : Shaded(color, -light * 0.52f);
        // What the ground throws back: a thin warm rim on the side away from the light.
        float rim = Smooth(0.50f, 0.85f, (nx * 0.55f - ny * 0.83f) / length);
        color = Lerp(color, Color{1, 0.86f, 0.70f, color.A}, rim * 0.22f);
        if (gloss > 0) {
            constexpr float Hx = -0.27f, Hy = 0.34f, Hz = 0.90f;
            float shine = Smooth(0.955f, 0.985f, (nx * Hx + ny * Hy + Hz) / length);
            // Flat tops shine nowhere: only where the surface really bends towards the light.
            shine *= Smooth(0.08f, 0.22f, (-nx * 0.6f + ny * 0.8f) / length);
            color = Lerp(color, White.WithAlpha(std::max(color.A, gloss * shine)), gloss * shine);
        }
        return color;
    }

    void Blend(int x, int y, Color color, float cover) {
        float alpha = color.A * cover;
        Color& pixel = _pixels[Index(x, y)];
        pixel = (color * alpha).WithAlpha(alpha) + pixel * (1 - alpha);
    }

    int _finer;  // painted so many times larger, for smooth edges
    bool _isRoom;
    float _scale;
    int _width, _height;
    std::vector<Color> _pixels;  // times their alpha
    Grid _last;                  // where the last body covers the picture
    int _lastTop = 0, _lastBottom = 0;
    Rect* _reach = nullptr;
};

}  // namespace

std::vector<TextLine> WrittenOut(const TextLine& line) {
    auto members = [&](const std::string& text, size_t& from, size_t& to) {
        std::vector<std::string> found;
        from = text.find('{'), to = text.find('}', from);
        if (from == std::string::npos || to == std::string::npos) return found;
        std::string between = text.substr(from + 1, to - from - 1);
        if (size_t dots = between.find(".."); dots != std::string::npos) {
            int last = std::atoi(between.c_str() + dots + 2);
            const int first = std::atoi(between.c_str());
            if (last - first > 1000) return line.Report("a series has at most 1000 members"), found;
            for (int i = first; i <= last; ++i) found.push_back(std::to_string(i));
            return found;
        }
        for (std::string_view part : SplitAt(between, ',')) found.emplace_back(part);
        return found;
    };
    size_t from = 0, to = 0, count = std::max<size_t>(members(line.Word(1), from, to).size(), 1);
    std::vector<TextLine> lines(count, line);
    auto fill = [&](TextLine& own, size_t i) {
        auto choose = [&](std::string& text) {
            std::vector<std::string> all = members(text, from, to);
            if (all.empty()) return;
            if (all.size() != count) line.Report(text + " must have " + std::to_string(count) + " members");
            text = text.substr(0, from) + all[std::min(i, all.size() - 1)] + text.substr(to + 1);
        };
        auto chooseAll = [&](auto& self, TextLine& in) -> void {
            for (std::string& word : in.Words) choose(word);
            for (TextLine::Pair& pair : in.Pairs) choose(pair.Value);
            for (TextLine& child : in.Children) self(self, child);
        };
        chooseAll(chooseAll, own);
    };
    for (size_t i = 0; i < count; ++i) fill(lines[i], i);
    return lines;
}

Drawings::Drawings(Cooking& cooking, std::string_view text, const std::string& name, const std::string& folder,
                   std::initializer_list<std::string_view> kinds) {
    TextTree tree = TextTree::Parse(text, name);
    for (const TextLine& line : tree.Lines()) {
        if (line.Is("shapes")) {
            std::string path = folder + line.Word(1);
            if (auto other = cooking.ReadFile(path))
                Take(Drawings(cooking, *other, "Content/" + path, path.substr(0, path.rfind('/') + 1), kinds));
            else
                line.Report("there is no " + line.Word(1));
        } else if (line.Is("shape")) {
            Shapes.insert_or_assign(line.Word(1), line);
        } else if (std::ranges::count(kinds, line.Word(0))) {
            std::ranges::move(WrittenOut(line), std::back_inserter(Pictures));
        } else {
            std::string known;
            for (std::string_view kind : kinds) known += ", " + std::string(kind);
            line.Report("there are only shapes, shape" + known + " here");
        }
    }
    Trees.push_back(std::move(tree));
}

void Drawings::Take(Drawings other) {
    Shapes.merge(other.Shapes);
    for (const TextLine& picture : other.Pictures) Shapes.emplace(picture.Word(1), picture);
    std::ranges::move(other.Trees, std::back_inserter(Trees));
}

// Absurd sizes would end the builder without a word.
static bool IsPaintable(const TextLine& line, Vec2 pixels) {
    const bool isPaintable = std::min(pixels.X, pixels.Y) >= 1 && std::max(pixels.X, pixels.Y) <= 8192;
    if (!isPaintable) line.Report("a picture is 1 to 8192 pixels wide and high");
    return isPaintable;
}

// Where paint reaches the border it was cut; what fills the whole picture, such as a wallpaper, means to.
static std::string CutSides(const Image& picture) {
    constexpr uint8_t Visible = 24;
    std::string cut;
    bool isFull = true;
    auto look = [&](const char* side, int count, auto at) {
        int painted = 0;
        for (int i = 0; i < count; ++i) painted += at(i)[3] > Visible;
        isFull = isFull && painted == count;
        if (painted > 0) cut += (cut.empty() ? "" : ", ") + std::string(side);
    };
    look("left", picture.Height, [&](int i) { return picture.At(0, i); });
    look("top", picture.Width, [&](int i) { return picture.At(i, 0); });
    look("right", picture.Height, [&](int i) { return picture.At(picture.Width - 1, i); });
    look("bottom", picture.Width, [&](int i) { return picture.At(i, picture.Height - 1); });
    return isFull ? "" : cut;
}

Image Drawings::DrawRoom(const TextLine& room) const {
    const Vec2 size = room[1].AsVec2();
    const float scale = room["scale"].AsFloat(1);
    if (!IsPaintable(room, size) || !IsPaintable(room, size / scale)) return Image::Blank(1, 1);
    Painter painter(size / scale, scale, true);
    painter.Draw(room.Children, Affine{}, room.Pairs, Shapes);
    return painter.ToImage();
}

Image Drawings::Draw(const TextLine& picture, float scale) const {
    const Vec2 size = picture[2].AsVec2();
    if (!IsPaintable(picture, size * scale)) return Image::Blank(1, 1);
    Painter painter(size, scale, picture["room"].AsBool(false));
    painter.Draw(picture.Children, Affine{}, picture.Pairs, Shapes);
    return painter.ToImage();
}

Image Drawings::DrawWhole(const TextLine& picture) const {
    Image drawn = Draw(picture, 1);
    if (std::string sides = picture["full"].AsBool(false) ? "" : CutSides(drawn); !sides.empty())
        picture.Report(picture.Word(1) + " is cut off (" + sides +
                       "); make the picture larger, or say full=yes if it shall reach its border");
    return drawn;
}

Drawings::Cut Drawings::CutOut(const std::vector<Layer>& layers, float longerSide) {
    auto draw = [&](Painter& painter, const Affine& place) {
        for (const Layer& layer : layers)
            painter.Draw(layer.Shapes->Children, place, layer.Words->Pairs, layer.Of->Shapes);
    };
    Rect reach;
    Painter measuring({1, 1}, 1);
    measuring.MeasureInto(reach);
    draw(measuring, Affine{});
    if (reach.Empty()) return {};
    Vec2 middle = reach.Center(), size{std::ceil(reach.Width / 2) * 2 + 4, std::ceil(reach.Height / 2) * 2 + 4};
    Painter painter(size, longerSide > 0 ? longerSide / std::max(size.X, size.Y) : 1);
    draw(painter, Affine::Translation(Vec2{} - middle));
    return {painter.ToImage(), middle};
}

void Drawings::TakeErrors(Cooking& cooking) const {
    for (const TextTree& tree : Trees)
        for (const std::string& error : tree.Errors()) cooking.Fail(error);
}

namespace {

const Recipe g_art(".art", [](Cooking& cooking) {
    Drawings drawings(cooking, cooking.Source(), cooking.ErrorName());
    for (const TextLine& picture : drawings.Pictures) {
        const std::string address = cooking.Folder() + picture.Word(1) + ".png";
        Image drawn = drawings.DrawWhole(picture);
        if (picture.Is("icon")) continue;  // whoever names it draws it as large as it is needed
        if (picture["alone"].AsBool(false)) {
            cooking.Add({.Address = address, .Bytes = drawn.EncodeWebP()});
            continue;
        }
        cooking.Add({.Address = address,
                     .Picture = std::move(drawn),
                     .PixelsPerUnit = picture["unit"].AsFloat(100),
                     .Pivot = picture["pivot"].AsVec2({0.5f, 0.5f})});
    }
    drawings.TakeErrors(cooking);
});

const Recipe g_paintings(".painting", [](Cooking& cooking) {
    Drawings drawings(cooking, cooking.Source(), cooking.ErrorName(), {}, {"painting"});
    if (drawings.Pictures.size() != 1)
        return cooking.Fail(cooking.ErrorName() + ": needs one painting, such as painting 1880x768");
    cooking.Add({.Address = cooking.Folder() + cooking.Stem() + ".jpg",
                 .Bytes = drawings.DrawRoom(drawings.Pictures[0]).EncodeWebP()});
    drawings.TakeErrors(cooking);
});

}  // namespace

std::optional<std::string> ReadPicture(Cooking& cooking, const std::string& path) {
    const size_t at = path.rfind('@'), slash = path.rfind('/', at);
    const bool isEmoji = path.starts_with("emoji/");
    if (at == std::string::npos || slash == std::string::npos ||
        (!isEmoji && !std::string_view(path).substr(0, slash).ends_with("art")))
        return cooking.ReadFile(path);
    std::string name = path.substr(slash + 1, at - slash - 1);
    std::string art = isEmoji ? "UI/Common/Icons.art" : path.substr(0, slash);
    Drawings drawings(cooking, cooking.ReadFile(art).value_or(""), "Content/" + art, art.substr(0, art.rfind('/') + 1));
    // What follows an emoji's first character only varies it.
    auto picture = std::ranges::find_if(drawings.Pictures, [&](const TextLine& line) {
        return isEmoji ? line.Is("icon") && name.starts_with(line.Word(1)) : line.Is("picture") && line.Word(1) == name;
    });
    if (picture == drawings.Pictures.end()) return std::nullopt;
    Vec2 authored = (*picture)[2].AsVec2();
    float size = static_cast<float>(std::atof(path.c_str() + at + 1));
    std::string bytes = drawings.Draw(*picture, size / std::max(authored.X, authored.Y)).EncodePng();
    drawings.TakeErrors(cooking);
    return bytes;
}
