#include "Engine/Text/TextLayout.h"

#include "Engine/Data/Utf8.h"
#include "Engine/Text/GlyphCache.h"
#include "Engine/Text/Markup.h"

namespace Engine {
namespace {

constexpr float BoldWidening = 0.024f, ItalicSlope = 0.2f;  // shares of the letter size

bool IsBlank(char32_t c) {
    return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200B || (c >= 0x2000 && c <= 0x200A && c != 0x2007);
}
// Takes no room and has no picture, whatever a font says.
bool IsInvisible(char32_t c) {
    return c < 0x20 || c == 0xAD || (c >= 0x200B && c <= 0x200F) || (c >= 0x2028 && c <= 0x202E) ||
           (c >= 0x2060 && c <= 0x2064) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF ||
           (c >= 0x1F3FB && c <= 0x1F3FF);
}
// Chinese and Japanese may wrap between any two of their letters.
bool WrapsAnywhere(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFF66) ||
           (c >= 0x20000 && c < 0x40000) || c == 0xFFFC || (c >= 0x1F300 && c < 0x1FB00);
}
bool MustNotBeginLine(char32_t c) {
    return std::u32string_view(U"!%),.:;?]}¢°’”‰′″℃、。々〉》」』】〕〗〞︰︱︳﹐､﹒﹔﹕﹖﹗﹚﹜﹞！），．：；？｜］｝～・ーぁぃぅぇぉっゃゅょゎ"
                               U"ァィゥェォッャュョヮヵヶ…—–").find(c) != std::u32string_view::npos;
}
bool MustNotEndLine(char32_t c) {
    return std::u32string_view(U"([{£¥‘“〈《「『【〔〖〝﹙﹛﹝＄（．［｛￡￥$").find(c) != std::u32string_view::npos;
}
bool MayWrapBetween(char32_t a, char32_t b) {
    if (IsBlank(b)) return false;  // blanks stay with the line that they end
    if (IsBlank(a)) return true;
    if (MustNotBeginLine(b) || MustNotEndLine(a)) return false;
    return a == '-' || a == 0xAD || a == 0x2013 || a == 0x2014 || WrapsAnywhere(a) || WrapsAnywhere(b);
}

Color Mix(Color from, Color to, float ratio) {
    return from + (to - from) * ratio;
}

}  // namespace

struct TextLayout::Mesh {
    // What is known of each character once its place is settled; its vertices are made when it is first drawn.
    struct Letter {
        Font::Face* Face = nullptr;
        uint32_t Index = 0;
        uint32_t Look = 0;
        float Size = 0;
        Vec2 Origin;  // on the baseline
        bool IsThickened = false;
    };
    struct Batch {
        std::shared_ptr<Texture> Page;
        bool IsPicture = false;
        size_t First = 0, Count = 0;  // quads, in the order of their letters
    };
    enum Layer { Shadow, Outline, Face, LayerCount };

    TextStyle Style;
    std::vector<Letter> Letters;
    std::vector<float> Advances;
    std::vector<TextLook> Looks;
    std::vector<std::shared_ptr<Font>> Fonts;  // whose faces the letters refer to

    uint32_t Generation = 0;  // of the glyph cache when the vertices were made; 0: not yet
    std::vector<Vertex> Vertices;
    std::vector<uint32_t> Glyphs;  // of each quad
    std::vector<Batch> Batches;
    float TransparentEdge = 0;  // around every letter

    void Keep(std::shared_ptr<Font> font) {
        if (std::find(Fonts.begin(), Fonts.end(), font) == Fonts.end()) Fonts.push_back(std::move(font));
    }
    void Build();
    void AddLetter(const Letter& letter, size_t glyph, Layer layer, bool asPicture);
    void AddLine(const Letter& letter, size_t glyph, Layer layer, float advance);
    void AddQuad(const GlyphCache::Glyph& picture, const Vertex (&corners)[4], size_t glyph);

private:
    bool _startsBatch = true;
};

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box, bool markup) {
    if (!_mesh) _mesh = std::make_unique<Mesh>();
    Mesh& mesh = *_mesh;
    mesh.Style = style;
    mesh.Generation = 0;
    mesh.Letters.clear();
    mesh.Advances.clear();
    mesh.Fonts.clear();
    _glyphs.clear();
    _pictures.clear();
    _links.clear();
    _plain.clear();

    MarkedText marked = ReadMarkup(text, style, markup);
    const auto& characters = marked.Characters;
    const size_t count = characters.size();
    mesh.Looks = std::move(marked.Looks);
    const auto& looks = mesh.Looks;

    // The fonts in use, plain and bold.
    Font::Face* fonts[2] = {};
    for (bool isBold : {false, true}) {
        if (const auto font = FindFont(style.Font, isBold)) fonts[isBold] = font->Data.get();
    }
    const float ascent = fonts[0] ? fonts[0]->Ascent : 1;
    const float descent = fonts[0] ? fonts[0]->Descent : 0.25f;

    // Every character's face and room, before anything has a place.
    const bool isSingleLine = style.SingleLine;
    mesh.Letters.resize(count);
    mesh.Advances.resize(count);
    _glyphs.resize(count);
    std::vector<Rect> inks(count);
    for (size_t i = 0; i < count; ++i) {
        const auto& character = characters[i];
        const TextLook& look = looks[character.Look];
        Mesh::Letter& letter = mesh.Letters[i];
        letter.Look = character.Look;
        letter.Size = look.Size;
        char32_t c = character.Letter;
        if (c == '\n' && isSingleLine) c = ' ';
        _glyphs[i].Letter = c;
        AppendUtf8(_plain, c);
        if (character.Picture >= 0) {
            mesh.Advances[i] = marked.Pictures[static_cast<size_t>(character.Picture)].Size.X + style.LetterSpacing;
            continue;
        }
        if (IsInvisible(c) && c != '\t') continue;
        Font::Face* const font = fonts[look.Bold];
        const bool asPicture = i + 1 < count && characters[i + 1].Letter == 0xFE0F;
        const FoundLetter found = FindLetter(font, c == '\t' || c == 0xA0 ? ' ' : c, asPicture);
        if (!found.Face) {
            mesh.Advances[i] = look.Size / 2 + style.LetterSpacing;
            continue;
        }
        if (i == 0 || found.Face != mesh.Letters[i - 1].Face) mesh.Keep(found.Face->Owner->shared_from_this());
        letter.Face = found.Face;
        letter.Index = found.Letter.Index;
        // A letter from a lighter fallback must not look thin among its neighbours.
        letter.IsThickened = (look.Bold || font->IsBold) && !found.Face->IsBold && !found.Face->HasColors;
        const Rect& ink = found.Letter.Ink;
        inks[i] = {ink.X * look.Size, ink.Y * look.Size, ink.Width * look.Size, ink.Height * look.Size};
        float advance = found.Letter.Advance * (c == '\t' ? 4 : 1);
        if (letter.IsThickened) advance += BoldWidening;
        mesh.Advances[i] = advance * look.Size + style.LetterSpacing;
        if (i > 0 && mesh.Letters[i - 1].Face == letter.Face && mesh.Letters[i - 1].Size == letter.Size)
            mesh.Advances[i - 1] += letter.Face->Kerning(mesh.Letters[i - 1].Index, letter.Index) * look.Size;
    }

    // Lines: as many characters as fit, then back to the last place where the language allows to wrap.
    struct Line {
        size_t First, End;  // with the blanks or the line break at its end
        float Width = 0;    // without them
        float Ascent = 0, Descent = 0;
    };
    std::vector<Line> lines;
    const bool wraps =
        !isSingleLine && box.X > 0 && (style.Sizing == TextSizing::Fixed || style.Sizing == TextSizing::Height);
    for (size_t first = 0; first < count || lines.empty();) {
        float width = 0, widthToWrap = 0;
        size_t end = first, wrap = first;
        for (; end < count; ++end) {
            const char32_t c = _glyphs[end].Letter;
            if (c == '\n') break;
            if (wraps && end > first && MayWrapBetween(_glyphs[end - 1].Letter, c)) wrap = end;
            const float room = mesh.Advances[end] - style.LetterSpacing;
            if (wraps && end > first && !IsBlank(c) && mesh.Advances[end] > 0 && width + room > box.X + 0.01f) {
                if (wrap > first) end = wrap;
                break;
            }
            width += mesh.Advances[end];
            if (!IsBlank(c)) widthToWrap = width;
        }
        // The width again, now that the end is known.
        width = 0;
        widthToWrap = 0;
        for (size_t i = first; i < end; ++i) {
            width += mesh.Advances[i];
            if (!IsBlank(_glyphs[i].Letter)) widthToWrap = width;
        }
        const bool isBroken = end < count && _glyphs[end].Letter == '\n';
        lines.push_back({first, end + isBroken, std::max(0.0f, widthToWrap - style.LetterSpacing)});
        first = end + isBroken;
        if (isBroken && first == count) lines.push_back({count, count});  // a last, empty line
        if (count == 0) break;
    }

    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.Width);
    float scale = 1;
    if (style.Sizing == TextSizing::Shrink && box.X > 0 && widest > box.X) scale = box.X / widest;

    float height = 0;
    for (Line& line : lines) {
        const auto include = [&](float size) {
            line.Ascent = std::max(line.Ascent, ascent * size);
            line.Descent = std::max(line.Descent, descent * size);
        };
        for (size_t i = line.First; i < line.End; ++i) {
            const float size = looks[characters[i].Look].Size;
            if (characters[i].Picture < 0) {
                include(size);
                continue;
            }
            // Pictures stand around the middle of the capital letters.
            const float half = marked.Pictures[static_cast<size_t>(characters[i].Picture)].Size.Y / 2;
            line.Ascent = std::max(line.Ascent, half + 0.35f * size);
            line.Descent = std::max(line.Descent, half - 0.35f * size);
        }
        if (line.First == line.End) include(looks.back().Size);
        height += (line.Ascent + line.Descent) * scale;
    }
    height += static_cast<float>(lines.size() - 1) * style.LineSpacing * scale;
    _size = {widest * scale, height};

    // Places.
    const bool hasOwnHeight = style.Sizing == TextSizing::Both || style.Sizing == TextSizing::Height || box.Y <= 0;
    const float boxWidth = style.Sizing == TextSizing::Both || box.X <= 0 ? _size.X : box.X;
    const float freeHeight = hasOwnHeight ? 0 : box.Y - height;
    float y = style.VerticalAlign == TextVerticalAlign::Top      ? 0
              : style.VerticalAlign == TextVerticalAlign::Middle ? freeHeight / 2
                                                                 : freeHeight;
    std::vector<int> linkPlaces(marked.Links.size(), -1);
    for (size_t number = 0; number < lines.size(); ++number) {
        const Line& line = lines[number];
        const float freeWidth = boxWidth - line.Width * scale;
        float x = style.Align == TextAlign::Left     ? 0
                  : style.Align == TextAlign::Center ? freeWidth / 2
                                                     : freeWidth;
        const float lineHeight = (line.Ascent + line.Descent) * scale;
        const float baseline = y + line.Ascent * scale;
        int lastLink = -1;
        for (size_t i = line.First; i < line.End; ++i) {
            Mesh::Letter& letter = mesh.Letters[i];
            Glyph& glyph = _glyphs[i];
            const float advance = mesh.Advances[i] *= scale;
            letter.Size *= scale;
            letter.Origin = {x, baseline};
            glyph.Line = static_cast<int>(number);
            glyph.Advance = {x, y, advance, lineHeight};
            const Rect& ink = inks[i];
            glyph.Box = {x + ink.X * scale, baseline + ink.Y * scale, ink.Width * scale, ink.Height * scale};
            if (characters[i].Picture >= 0) {
                auto& picture = marked.Pictures[static_cast<size_t>(characters[i].Picture)];
                const Vec2 size = picture.Size * scale;
                glyph.Box = {x, baseline - 0.35f * letter.Size - size.Y / 2, size.X, size.Y};
                _pictures.push_back({std::move(picture.Url), glyph.Box, i});
            }
            const int link = looks[characters[i].Look].Link;
            if (link >= 0 && glyph.Letter != '\n') {
                int& place = linkPlaces[static_cast<size_t>(link)];
                if (place < 0) {
                    place = static_cast<int>(_links.size());
                    _links.push_back({marked.Links[static_cast<size_t>(link)], {}});
                }
                auto& boxes = _links[static_cast<size_t>(place)].Boxes;
                if (lastLink == link) boxes.back() = boxes.back().Union(glyph.Advance);
                else boxes.push_back(glyph.Advance);
            }
            lastLink = link;
            x += advance;
        }
        y += lineHeight + style.LineSpacing * scale;
    }
}

void TextLayout::Mesh::AddQuad(const GlyphCache::Glyph& picture, const Vertex (&corners)[4], size_t glyph) {
    if (_startsBatch || Batches.back().Page != picture.Page)
        Batches.push_back({picture.Page, picture.IsPicture, Glyphs.size(), 0});
    _startsBatch = false;
    ++Batches.back().Count;
    Vertices.insert(Vertices.end(), std::begin(corners), std::end(corners));
    Glyphs.push_back(static_cast<uint32_t>(glyph));
}

void TextLayout::Mesh::AddLetter(const Letter& letter, size_t glyph, Layer layer, bool asPicture) {
    if (!letter.Face || letter.Face->HasColors != asPicture) return;
    const bool isLarge = letter.Size > GlyphCache::LargeFrom;
    const GlyphCache::Glyph& picture = GlyphCache::Find(*letter.Face, letter.Index, isLarge);
    if (!picture.Page) return;
    const TextLook& look = Looks[letter.Look];
    const Rect box{letter.Origin.X + picture.Box.X * letter.Size, letter.Origin.Y + picture.Box.Y * letter.Size,
                   picture.Box.Width * letter.Size, picture.Box.Height * letter.Size};

    float widening = letter.IsThickened ? BoldWidening : 0;
    if (layer != Face) widening += Style.OutlineWidth / letter.Size;
    const float steps = std::round(widening / GlyphCache::Reach(isLarge) * GlyphCache::WidenSteps);
    const float level = asPicture ? 0 : std::clamp(steps, 0.0f, GlyphCache::WidenSteps - 1.0f);

    Color top = White.WithAlpha(look.Top.A), bottom = top;
    if (layer == Shadow) {
        top = bottom = Style.ShadowTint;
    } else if (layer == Outline) {
        top = bottom = Style.OutlineTint;
    } else if (!asPicture) {
        // The gradient runs from the top of the capital letters to the baseline, so that all letters share it.
        const auto at = [&](float y) {
            return Mix(look.Top, look.Bottom, 1 - (letter.Origin.Y - y) / (0.72f * letter.Size));
        };
        top = look.Top == look.Bottom ? look.Top : at(box.Y);
        bottom = look.Top == look.Bottom ? look.Top : at(box.Bottom());
    }
    const Vec2 shift = layer == Shadow ? Style.ShadowOffset : Vec2{};
    const float slope = look.Italic && !asPicture ? ItalicSlope : 0;
    const float upper = shift.X + (letter.Origin.Y - box.Y) * slope;
    const float lower = shift.X + (letter.Origin.Y - box.Bottom()) * slope;
    const float hollow = layer == Outline ? 1 : 0;
    const Rect uv{picture.Uv.X + level, picture.Uv.Y + hollow, picture.Uv.Width, picture.Uv.Height};
    const float y = box.Y + shift.Y, end = box.Bottom() + shift.Y;
    const Vertex corners[] = {{{box.X + upper, y}, {uv.X, uv.Y}, top.Packed()},
                              {{box.Right() + upper, y}, {uv.Right(), uv.Y}, top.Packed()},
                              {{box.Right() + lower, end}, {uv.Right(), uv.Bottom()}, bottom.Packed()},
                              {{box.X + lower, end}, {uv.X, uv.Bottom()}, bottom.Packed()}};
    AddQuad(picture, corners, glyph);
}

void TextLayout::Mesh::AddLine(const Letter& letter, size_t glyph, Layer layer, float advance) {
    const TextLook& look = Looks[letter.Look];
    if (!look.Underline || advance <= 0) return;
    const GlyphCache::Glyph& solid = GlyphCache::Solid();
    const float grown = layer == Face ? 0 : Style.OutlineWidth;
    const Vec2 shift = layer == Shadow ? Style.ShadowOffset : Vec2{};
    const float x = letter.Origin.X - grown + shift.X, right = letter.Origin.X + advance + grown + shift.X;
    const float y = letter.Origin.Y + 0.1f * letter.Size - grown + shift.Y;
    const float bottom = letter.Origin.Y + 0.16f * letter.Size + grown + shift.Y;
    const uint32_t color =
        (layer == Shadow ? Style.ShadowTint : layer == Outline ? Style.OutlineTint : look.Bottom).Packed();
    const Vec2 uv = solid.Uv.Position();
    const Vertex corners[] = {{{x, y}, uv, color}, {{right, y}, uv, color}, {{right, bottom}, uv, color},
                              {{x, bottom}, uv, color}};
    AddQuad(solid, corners, glyph);
}

void TextLayout::Mesh::Build() {
    Vertices.clear();
    Glyphs.clear();
    Batches.clear();
    const bool isUsed[LayerCount] = {Style.ShadowOffset != Vec2{}, Style.OutlineWidth > 0, true};
    for (int layer = 0; layer < LayerCount; ++layer) {
        if (!isUsed[layer]) continue;
        _startsBatch = true;
        for (size_t i = 0; i < Letters.size(); ++i) {
            AddLine(Letters[i], i, static_cast<Layer>(layer), Advances[i]);
            AddLetter(Letters[i], i, static_cast<Layer>(layer), false);
        }
    }
    for (size_t i = 0; i < Letters.size(); ++i) AddLetter(Letters[i], i, Face, true);
    TransparentEdge = Letters.empty() ? 0 : std::numeric_limits<float>::max();
    for (const Letter& letter : Letters) {
        const float reach = GlyphCache::Reach(letter.Size > GlyphCache::LargeFrom) - BoldWidening;
        const float edge = letter.Size * reach - Style.OutlineWidth - 1;
        TransparentEdge = std::clamp(edge, 0.0f, TransparentEdge);
    }
    Generation = GlyphCache::Generation();
}

void TextLayout::Draw(DrawList& list, const Affine& place, Color tint, bool yUp, int visible,
                      const Effect& effect) const {
    static const auto material = std::make_shared<Material>("Text");
    if (!_mesh || visible == 0) return;
    Mesh& mesh = *_mesh;
    if (mesh.Generation != GlyphCache::Generation()) mesh.Build();
    const Affine laid = yUp ? place * Affine::Scaling({1, -1}) : place;

    std::span<const Vertex> vertices = mesh.Vertices;
    static std::vector<Vertex> changed;
    if (effect) {
        changed = mesh.Vertices;
        vertices = changed;
    }
    if (effect) {
        // The last quad of a letter is its face; those before, its shadow and outline, follow it.
        static std::vector<int> faces;
        faces.assign(_glyphs.size(), -1);
        for (size_t quad = 0; quad < mesh.Glyphs.size(); ++quad) faces[mesh.Glyphs[quad]] = static_cast<int>(quad);
        for (size_t glyph = 0; glyph < faces.size(); ++glyph) {
            if (faces[glyph] >= 0) effect({&changed[static_cast<size_t>(faces[glyph]) * 4], 4}, glyph);
        }
        for (size_t quad = 0; quad < mesh.Glyphs.size(); ++quad) {
            const auto face = static_cast<size_t>(faces[mesh.Glyphs[quad]]);
            if (face == quad) continue;
            for (size_t corner = 0; corner < 4; ++corner) {
                const Vertex &before = mesh.Vertices[face * 4 + corner], &after = changed[face * 4 + corner];
                Vertex& follower = changed[quad * 4 + corner];
                follower.Position += after.Position - before.Position;
                const uint32_t alphaBefore = before.Tint >> 24, alphaAfter = after.Tint >> 24;
                if (alphaBefore == alphaAfter || alphaBefore == 0) continue;
                const uint32_t alpha = std::min(255u, (follower.Tint >> 24) * alphaAfter / alphaBefore);
                follower.Tint = (follower.Tint & 0xffffff) | alpha << 24;
            }
        }
    }
    for (const Mesh::Batch& batch : mesh.Batches) {
        size_t count = batch.Count;
        if (visible > 0) {
            const auto first = mesh.Glyphs.begin() + static_cast<std::ptrdiff_t>(batch.First);
            count = static_cast<size_t>(
                std::lower_bound(first, first + static_cast<std::ptrdiff_t>(count), static_cast<uint32_t>(visible)) -
                first);
        }
        list.Quads(batch.Page.get(), batch.IsPicture ? nullptr : material.get(), laid,
                   vertices.subspan(batch.First * 4, count * 4), tint, batch.IsPicture ? 0 : mesh.TransparentEdge);
    }
}

}  // namespace Engine
