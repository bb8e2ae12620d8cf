/*
 * Turns a text into placed characters and draws them as textured quads. Set reads the markup and
 * takes the Typesetter through its steps: faces and advances, line breaks, line heights with a
 * shrinking scale, then positions. The results go to the layout's own lists and to the Mesh, whose
 * Letters and Advances share their index with the glyphs. Vertices are made later by Build, when
 * Draw finds none for the current generation of the glyph cache. Draw then hands the quads, or a
 * copy that an effect has changed, to the draw list.
 */
#include "Engine/Text/TextLayout.h"

#include "Engine/Data/Utf8.h"
#include "Engine/Text/GlyphCache.h"
#include "Engine/Text/Markup.h"

namespace Engine {
namespace {

constexpr float BoldWidening = 0.024f, ItalicSlope = 0.2f;  // shares of the letter size

bool IsBlank(char32_t c) {
    // 0x2007 and the no-break space 0xA0 are left out, so they offer no place to wrap of their
    // own. 0x200B offers one without taking room.
    return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200B || (c >= 0x2000 && c <= 0x200A && c != 0x2007);
}
// Takes no room and has no picture, whatever a font says.
bool IsInvisible(char32_t c) {
    // Below 0x20 lies the line break too, which therefore gets no advance. ChooseLetter makes an
    // exception for the tab.
    return c < 0x20 || c == 0xAD || (c >= 0x200B && c <= 0x200F) || (c >= 0x2028 && c <= 0x202E) ||
           (c >= 0x2060 && c <= 0x2064) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF ||
           (c >= 0x1F3FB && c <= 0x1F3FF);
}
// Chinese and Japanese may wrap between any two of their letters.
bool WrapsAnywhere(char32_t c) {
    // Inline pictures (0xFFFC) and emoji count as well, so a line may end beside them.
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFF66) ||
           (c >= 0x20000 && c < 0x40000) || c == 0xFFFC || (c >= 0x1F300 && c < 0x1FB00);
}
bool MustNotBeginLine(char32_t c) {
    return std::u32string_view(U"!%),.:;?]}¢°’”‰′″℃、。々〉》」』】〕〗〞︰︱︳﹐､﹒﹔﹕﹖﹗﹚﹜﹞！），．：；？｜］｝～〜・ー"
                               U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…—–").find(c) != std::u32string_view::npos;
}
bool MustNotEndLine(char32_t c) {
    return std::u32string_view(U"([{£¥‘“〈《「『【〔〖〝﹙﹛﹝＄（．［｛￡￥$").find(c) != std::u32string_view::npos;
}
bool MayWrapBetween(char32_t a, char32_t b) {
    if (IsBlank(b)) return false;  // blanks stay with the line that they end
    if (IsBlank(a)) return true;
    if (b == U'…' && (a == U'。' || a == U'！' || a == U'？')) return true;  // a new sentence hesitates
    // Comes after the test for blanks, so a sign that must not begin a line may still do so behind
    // a blank.
    if (MustNotBeginLine(b) || MustNotEndLine(a)) return false;
    return a == '-' || a == 0xAD || a == 0x2013 || a == 0x2014 || WrapsAnywhere(a) || WrapsAnywhere(b);
}
// How much shorter a line may be to end between these two: best where a thought ends. In Japanese, a new word mostly
// begins with another kind of letter.
float WorthOfEnd(char32_t a, char32_t b, bool isBlankBetween) {
    // In shares of the box width, on the scale of the cost in ReadableEnd: after a full stop, a
    // line may be 60% of the box shorter and still equal one that ends at worth 0. The first match
    // decides, so punctuation goes before the guesses by kind of letter.
    const auto isHiragana = [](char32_t c) { return c >= 0x3041 && c < 0x30A0; };
    const auto isKatakana = [](char32_t c) { return c >= 0x30A0 && c < 0x3100; };
    const auto isSign = [](char32_t c) { return c >= 0x4E00 && c < 0xA000; };
    const auto isOneOf = [](char32_t c, std::u32string_view all) { return all.find(c) != std::u32string_view::npos; };
    if (isOneOf(a, U"。！？.!?")) return 0.6f;
    if (isBlankBetween || isOneOf(a, U"、，；：")) return 0.45f;
    if (isOneOf(a, U"…」』）”》")) return isHiragana(b) ? 0 : 0.25f;
    if (isKatakana(a) && isKatakana(b)) return -0.5f;  // one word, from abroad
    if (isSign(a) && isSign(b)) return -0.2f;          // often one
    if (isHiragana(b) && b != U'お')                   // a word goes on, unless a particle has ended it
        return isOneOf(a, U"はがをにでともへの") ? 0.1f : -0.25f;
    if (!isHiragana(a) || isOneOf(a, U"おご")) return 0;  // polite words begin with these two
    return 0.25f;
}

Color Mix(Color from, Color to, float ratio) {
    return from + (to - from) * ratio;
}

}  // namespace

struct TextLayout::Mesh {
    // What is known of each character once its place is settled; its vertices are made when it is first drawn.
    struct Letter {
        // Null where no font gives a picture: control characters, inline pictures and letters that
        // weren't found.
        Font::Face* Face = nullptr;
        uint32_t Index = 0;
        uint32_t Look = 0;
        float Size = 0;
        Vec2 Origin;  // on the baseline
        bool IsThickened = false;
    };
    class Typesetter;
    struct Batch {
        std::shared_ptr<Texture> Page;
        bool IsPicture = false;
        size_t First = 0, Count = 0;  // quads, in the order of their letters
    };
    // From back to front; Build goes through them in this order.
    enum Layer { Shadow, Outline, Face, LayerCount };

    TextStyle Style;
    std::vector<Letter> Letters;
    // Unscaled until PlaceLine multiplies them by the scale.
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
    // Set anew for each layer, so that letter numbers only rise within a batch. The search in Draw
    // relies on this.
    bool _startsBatch = true;
};

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

// Gives the letters of a text their places, in the order of its steps.
class TextLayout::Mesh::Typesetter {
public:
    // _style refers to the mesh, so Set has to fill that in before the steps run.
    Typesetter(TextLayout& layout, MarkedText text, Vec2 box)
        : _layout(layout), _mesh(*layout._mesh), _style(_mesh.Style), _text(std::move(text)), _box(box) {}

    void ChooseLetters();  // each one's face and the room that it takes
    void BreakLines();
    void MeasureLines();  // with the scale at which they fit
    void PlaceLines();

private:
    struct Line {
        size_t First, End;  // with the blanks or the line break at its end
        float Width = 0;    // without them
        float Ascent = 0, Descent = 0;

        void MakeRoom(float ascent, float descent) {
            Ascent = std::max(Ascent, ascent);
            Descent = std::max(Descent, descent);
        }
    };

    size_t Count() const { return _text.Characters.size(); }
    // Asks the mesh, because Set has moved the looks out of the marked text.
    const TextLook& LookOf(size_t i) const { return _mesh.Looks[_text.Characters[i].Look]; }
    MarkedText::Picture* PictureAt(size_t i) {
        const int picture = _text.Characters[i].Picture;
        return picture < 0 ? nullptr : &_text.Pictures[static_cast<size_t>(picture)];
    }
    void ChooseLetter(size_t i);
    size_t EndOfLine(size_t first) const;
    size_t ReadableEnd(size_t first) const;
    size_t EndOfParagraph(size_t first) const;
    size_t CountLines(size_t first) const;  // of the rest of the paragraph
    float WidthOf(size_t first, size_t end) const;
    void PlaceLine(int number, float y);
    void PlaceLetter(size_t i, Vec2 origin);  // on the baseline
    void AddToLink(size_t i, bool continues);

    TextLayout& _layout;
    Mesh& _mesh;
    const TextStyle& _style;
    MarkedText _text;
    const Vec2 _box;

    Font::Face* _fonts[2] = {};  // plain and bold
    // What is drawn of each letter, measured from its origin on the baseline, before _scale.
    std::vector<Rect> _inks;
    std::vector<Line> _lines;
    // Stays 1 or gets smaller. MeasureLines sets it, so the steps before that work with unscaled
    // sizes.
    float _scale = 1;
    std::vector<int> _linkPlaces;  // among those of the layout
};

// Replaces the whole content. The steps build on one another: breaking needs the advances,
// measuring needs the lines, and placing needs the scale and the heights.
void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box, bool markup) {
    // Read before anything is cleared, so the text may be a view of this layout's own plain text.
    MarkedText marked = ReadMarkup(text, style, markup);
    if (!_mesh) _mesh = std::make_unique<Mesh>();
    _mesh->Style = style;
    _mesh->Looks = std::move(marked.Looks);
    // Cleared, not just resized later, because ChooseLetter returns early for some characters and
    // relies on untouched entries being empty.
    _mesh->Letters.clear();
    _mesh->Advances.clear();
    _mesh->Fonts.clear();
    // The cache begins at 1, so 0 makes the next Draw build the quads anew.
    _mesh->Generation = 0;
    _glyphs.clear();
    _pictures.clear();
    _links.clear();
    _plain.clear();

    Mesh::Typesetter setter(*this, std::move(marked), box);
    setter.ChooseLetters();
    setter.BreakLines();
    setter.MeasureLines();
    setter.PlaceLines();
}

void TextLayout::Mesh::Typesetter::ChooseLetters() {
    for (bool isBold : {false, true}) {
        if (const auto font = FindFont(_style.Font, isBold)) _fonts[isBold] = font->Data.get();
    }
    _mesh.Letters.resize(Count());
    _mesh.Advances.resize(Count());
    _layout._glyphs.resize(Count());
    _inks.resize(Count());
    for (size_t i = 0; i < Count(); ++i) ChooseLetter(i);
}

// Has to run from left to right, because it looks at the face of the letter before and adds the
// kerning to that one's advance.
void TextLayout::Mesh::Typesetter::ChooseLetter(size_t i) {
    const auto& characters = _text.Characters;
    const TextLook& look = LookOf(i);
    Mesh::Letter& letter = _mesh.Letters[i];
    letter.Look = characters[i].Look;
    letter.Size = look.Size;
    char32_t c = characters[i].Letter;
    // The blank is what gets stored, so the later steps, which read _glyphs, meet no line break in
    // a single-line text.
    if (c == '\n' && _style.SingleLine) c = ' ';
    _layout._glyphs[i].Letter = c;
    AppendUtf8(_layout._plain, c);
    float& advance = _mesh.Advances[i];
    if (const auto* picture = PictureAt(i)) {
        advance = picture->Size.X + _style.LetterSpacing;
        return;
    }
    // Advance and face stay empty, but the character keeps its entry, so that the indexes still
    // match.
    if (IsInvisible(c) && c != '\t') return;
    Font::Face* const font = _fonts[look.Bold];
    // 0xFE0F behind a character asks for its coloured form.
    const bool asPicture = i + 1 < Count() && characters[i + 1].Letter == 0xFE0F;
    // Dots and dashes have another height in Chinese and Japanese: they look like the letters beside them.
    Font::Face* own = font;
    if (c == U'…' || c == U'—') {
        if (i > 0 && (WrapsAnywhere(characters[i - 1].Letter) || characters[i - 1].Letter == c))
            own = _mesh.Letters[i - 1].Face;
        else if (i + 1 < Count() && WrapsAnywhere(characters[i + 1].Letter))
            own = FindLetter(font, characters[i + 1].Letter, false).Face;
    }
    // Tab and no-break space borrow the letter of the plain space; the tab then takes four times
    // its width.
    const FoundLetter found = FindLetter(own ? own : font, c == '\t' || c == 0xA0 ? ' ' : c, asPicture);
    if (!found.Face) {
        // A letter that no font has leaves a gap of half its size.
        advance = look.Size / 2 + _style.LetterSpacing;
        return;
    }
    const Mesh::Letter* const before = i > 0 ? &_mesh.Letters[i - 1] : nullptr;
    if (!before || found.Face != before->Face) _mesh.Keep(found.Face->Owner->shared_from_this());
    letter.Face = found.Face;
    letter.Index = found.Letter.Index;
    // A letter from a lighter fallback must not look thin among its neighbours.
    letter.IsThickened = (look.Bold || font->IsBold) && !found.Face->IsBold && !found.Face->HasColors;
    const Rect& ink = found.Letter.Ink;
    _inks[i] = {ink.X * look.Size, ink.Y * look.Size, ink.Width * look.Size, ink.Height * look.Size};
    // A thickened letter with an advance of 0.5 takes 0.524 * 50 = 26.2 at size 50, before the
    // spacing is added.
    const float width = found.Letter.Advance * (c == '\t' ? 4 : 1) + (letter.IsThickened ? BoldWidening : 0);
    advance = width * look.Size + _style.LetterSpacing;
    // The kerning lies between the two, so it goes to the advance already stored for the left one.
    // It needs the same face, because letter indexes mean nothing in another.
    if (before && before->Face == letter.Face && before->Size == letter.Size)
        _mesh.Advances[i - 1] += letter.Face->Kerning(before->Index, letter.Index) * look.Size;
}

// Cuts the text into lines without gaps between them; a line break belongs to the line that it
// ends. Even an empty text gets one line. With ab and a break behind it, the lines are 0 to 3 and
// the empty 3 to 3.
void TextLayout::Mesh::Typesetter::BreakLines() {
    for (size_t first = 0; first < Count() || _lines.empty();) {
        const size_t end = ReadableEnd(first);
        const bool isBroken = end < Count() && _layout._glyphs[end].Letter == '\n';
        _lines.push_back({first, end + isBroken, WidthOf(first, end)});
        first = end + isBroken;
        if (isBroken && first == Count()) _lines.push_back({first, first});  // a last, empty line
    }
}

// As many letters as fit, then back to the last place where the language allows to wrap.
size_t TextLayout::Mesh::Typesetter::EndOfLine(size_t first) const {
    // With any other sizing, a line runs on to its line break, however wide it gets.
    const bool wraps =
        !_style.SingleLine && _box.X > 0 && (_style.Sizing == TextSizing::Fixed || _style.Sizing == TextSizing::Height);
    float width = 0;
    size_t wrap = first;
    for (size_t end = first; end < Count(); ++end) {
        const char32_t c = _layout._glyphs[end].Letter;
        if (c == '\n') return end;
        const float advance = _mesh.Advances[end];
        if (wraps && end > first) {
            if (MayWrapBetween(_layout._glyphs[end - 1].Letter, c)) wrap = end;
            // Spacing behind the last letter doesn't count: with advances of 32, a spacing of 2
            // and a box of 94, the third letter ends at 64 + 30 = 94 and fits. The 0.01 absorbs
            // rounding.
            const bool isTooWide = width + (advance - _style.LetterSpacing) > _box.X + 0.01f;
            // Blanks may hang over the edge, and signs without an advance stay with their letter.
            // A word too long for the box is cut, but one letter is taken in any case, so
            // BreakLines moves on.
            if (isTooWide && !IsBlank(c) && advance > 0) return wrap > first ? wrap : end;
        }
        width += advance;
    }
    return Count();
}

// Not always as many as fit: centred lines are about equally long, and Chinese and Japanese ones, which could end
// anywhere, end where it reads well. Neither costs a line.
size_t TextLayout::Mesh::Typesetter::ReadableEnd(size_t first) const {
    const auto letter = [&](size_t i) { return _layout._glyphs[i].Letter; };
    const size_t last = EndOfLine(first);
    const bool isCentered = _style.Align == TextAlign::Center;
    // Keeps the end of a paragraph and a cut inside a word. Beyond this test the line was wrapped,
    // so _box.X is above 0 and can be divided by.
    if (last == Count() || letter(last) == '\n' || !MayWrapBetween(letter(last - 1), letter(last))) return last;
    if (!isCentered && IsBlank(letter(last - 1))) return last;

    const size_t lines = CountLines(last), paragraph = EndOfParagraph(last);
    // A centred paragraph that is 1000 wide and needs 3 lines aims at 333 for this one; otherwise
    // the full box is the aim.
    const float ideal = isCentered ? WidthOf(first, paragraph) / static_cast<float>(lines + 1) : _box.X;
    const auto cost = [&](size_t end) {
        const float lonely = paragraph - end < 4 ? 0.3f : 0;  // hardly a word on the last line
        // Goes back over the blanks, so the worth is judged by the last letter that is seen.
        size_t said = end - 1;
        while (said > first && IsBlank(letter(said))) --said;
        const float worth = WorthOfEnd(letter(said), letter(end), said + 1 < end);
        return std::abs(WidthOf(first, end) - ideal) / _box.X + lonely - worth;
    };
    size_t best = last;
    // Goes back only while the rest needs no more lines than after the longest possible line. At
    // equal cost the longer line stays.
    for (size_t end = last - 1; end > first && CountLines(end) <= lines; --end) {
        if (MayWrapBetween(letter(end - 1), letter(end)) && cost(end) < cost(best)) best = end;
    }
    return best;
}

size_t TextLayout::Mesh::Typesetter::EndOfParagraph(size_t first) const {
    while (first < Count() && _layout._glyphs[first].Letter != '\n') ++first;
    return first;
}

// Counts with EndOfLine, because ReadableEnd calls this function itself and would start the whole
// search again for each line.
size_t TextLayout::Mesh::Typesetter::CountLines(size_t first) const {
    size_t lines = 0;
    for (; first < Count() && (lines == 0 || _layout._glyphs[first].Letter != '\n'); ++lines) first = EndOfLine(first);
    return lines;
}

float TextLayout::Mesh::Typesetter::WidthOf(size_t first, size_t end) const {
    // Blanks at the end and the spacing behind the last letter are left out: a, b and a blank with
    // advances of 12, 12 and 7 and a spacing of 2 are 22 wide. For a line of blanks alone, the
    // limit turns -2 into 0.
    float width = 0, withoutBlanks = 0;
    for (size_t i = first; i < end; ++i) {
        width += _mesh.Advances[i];
        if (!IsBlank(_layout._glyphs[i].Letter)) withoutBlanks = width;
    }
    return std::max(0.0f, withoutBlanks - _style.LetterSpacing);
}

void TextLayout::Mesh::Typesetter::MeasureLines() {
    float widest = 0;
    for (const Line& line : _lines) widest = std::max(widest, line.Width);
    // A widest line of 400 in a box of 300 gives 0.75 for the whole text; one that fits isn't
    // enlarged.
    if (_style.Sizing == TextSizing::Shrink && _box.X > 0 && widest > _box.X) _scale = _box.X / widest;

    // The plain font gives the height for bold and fallback letters too, so these don't push the
    // lines apart.
    const float ascent = _fonts[0] ? _fonts[0]->Ascent : 1;
    const float descent = _fonts[0] ? _fonts[0]->Descent : 0.25f;
    float height = 0;
    for (Line& line : _lines) {
        for (size_t i = line.First; i < line.End; ++i) {
            const float size = LookOf(i).Size;
            // A picture 40 high among letters of size 40 reaches 20 + 14 = 34 above the baseline
            // and 20 - 14 = 6 below it.
            if (const auto* picture = PictureAt(i))  // stands around the middle of the capital letters
                line.MakeRoom(picture->Size.Y / 2 + 0.35f * size, picture->Size.Y / 2 - 0.35f * size);
            else
                line.MakeRoom(ascent * size, descent * size);
        }
        // An empty line has no letter to ask, so it takes the size that held at the end of the
        // text.
        const float lastSize = _mesh.Looks.back().Size;
        if (line.First == line.End) line.MakeRoom(ascent * lastSize, descent * lastSize);
        height += (line.Ascent + line.Descent) * _scale;
    }
    // BreakLines leaves at least one line, so the subtraction can't wrap around.
    height += static_cast<float>(_lines.size() - 1) * _style.LineSpacing * _scale;
    _layout._size = {widest * _scale, height};
}

void TextLayout::Mesh::Typesetter::PlaceLines() {
    const bool hasOwnHeight = _style.Sizing == TextSizing::Both || _style.Sizing == TextSizing::Height || _box.Y <= 0;
    // Negative when the text is taller than the box; with middle alignment it then sticks out
    // evenly at both ends.
    const float freeHeight = hasOwnHeight ? 0 : _box.Y - _layout._size.Y;
    float y = _style.VerticalAlign == TextVerticalAlign::Top      ? 0
              : _style.VerticalAlign == TextVerticalAlign::Middle ? freeHeight / 2
                                                                  : freeHeight;
    // -1 until the first letter of a link is placed. A link without letters therefore doesn't
    // reach the layout.
    _linkPlaces.assign(_text.Links.size(), -1);
    for (size_t number = 0; number < _lines.size(); ++number) {
        PlaceLine(static_cast<int>(number), y);
        y += (_lines[number].Ascent + _lines[number].Descent) * _scale + _style.LineSpacing * _scale;
    }
}

void TextLayout::Mesh::Typesetter::PlaceLine(int number, float y) {
    const Line& line = _lines[static_cast<size_t>(number)];
    // Without a given width, the lines are aligned within the widest of them.
    const float boxWidth = _style.Sizing == TextSizing::Both || _box.X <= 0 ? _layout._size.X : _box.X;
    const float freeWidth = boxWidth - line.Width * _scale;
    float x = _style.Align == TextAlign::Left ? 0 : _style.Align == TextAlign::Center ? freeWidth / 2 : freeWidth;
    for (size_t i = line.First; i < line.End; ++i) {
        Glyph& glyph = _layout._glyphs[i];
        glyph.Line = number;
        // Scales the stored advance in place, so each letter may pass here just once per Set. The
        // rectangle has the height of the line, not that of the ink.
        glyph.Advance = {x, y, _mesh.Advances[i] *= _scale, (line.Ascent + line.Descent) * _scale};
        PlaceLetter(i, {x, y + line.Ascent * _scale});
        AddToLink(i, i > line.First && LookOf(i).Link == LookOf(i - 1).Link);
        x += glyph.Advance.Width;
    }
}

void TextLayout::Mesh::Typesetter::PlaceLetter(size_t i, Vec2 origin) {
    Mesh::Letter& letter = _mesh.Letters[i];
    // Scaled from here on; AddLetter and Build choose the size class by this value.
    letter.Size *= _scale;
    letter.Origin = origin;
    Rect& box = _layout._glyphs[i].Box;
    const Rect& ink = _inks[i];
    box = {origin.X + ink.X * _scale, origin.Y + ink.Y * _scale, ink.Width * _scale, ink.Height * _scale};
    if (auto* picture = PictureAt(i)) {
        const Vec2 size = picture->Size * _scale;
        // The middle lies 0.35 of the letter size above the baseline, as in MeasureLines, so the
        // picture stays within the room made there.
        box = {origin.X, origin.Y - 0.35f * letter.Size - size.Y / 2, size.X, size.Y};
        // Moves the address out of the marked text, which works because each picture belongs to a
        // single character.
        _layout._pictures.push_back({std::move(picture->Url), box, i});
    }
}

// A link has a box in each line that it runs through.
void TextLayout::Mesh::Typesetter::AddToLink(size_t i, bool continues) {
    const int link = LookOf(i).Link;
    const Glyph& glyph = _layout._glyphs[i];
    // A line break is the last of its line, so no letter behind it can ask to continue a box that
    // wasn't made here.
    if (link < 0 || glyph.Letter == '\n') return;
    auto& links = _layout._links;
    int& place = _linkPlaces[static_cast<size_t>(link)];
    if (place < 0) {
        place = static_cast<int>(links.size());
        links.push_back({_text.Links[static_cast<size_t>(link)], {}});
    }
    auto& boxes = links[static_cast<size_t>(place)].Boxes;
    if (continues)
        boxes.back() = boxes.back().Union(glyph.Advance);
    else
        boxes.push_back(glyph.Advance);
}

void TextLayout::Mesh::AddQuad(const GlyphCache::Glyph& picture, const Vertex (&corners)[4], size_t glyph) {
    // The flag is tested first, because at the beginning there is no batch to compare with.
    if (_startsBatch || Batches.back().Page != picture.Page)
        Batches.push_back({picture.Page, picture.IsPicture, Glyphs.size(), 0});
    _startsBatch = false;
    ++Batches.back().Count;
    Vertices.insert(Vertices.end(), std::begin(corners), std::end(corners));
    Glyphs.push_back(static_cast<uint32_t>(glyph));
}

void TextLayout::Mesh::AddLetter(const Letter& letter, size_t glyph, Layer layer, bool asPicture) {
    // Build asks for plain and colour letters in separate passes; this skips the kind that isn't
    // wanted.
    if (!letter.Face || letter.Face->HasColors != asPicture) return;
    const bool isLarge = letter.Size > GlyphCache::LargeFrom;
    const GlyphCache::Glyph& picture = GlyphCache::Find(*letter.Face, letter.Index, isLarge);
    if (!picture.Page) return;
    const TextLook& look = Looks[letter.Look];
    const Rect box{letter.Origin.X + picture.Box.X * letter.Size, letter.Origin.Y + picture.Box.Y * letter.Size,
                   picture.Box.Width * letter.Size, picture.Box.Height * letter.Size};

    float widening = letter.IsThickened ? BoldWidening : 0;
    if (layer != Face) widening += Style.OutlineWidth / letter.Size;
    // An outline of 3 at size 64 is 0.047 of the letter, and 0.047 / 0.1875 * 32 gives 8 steps.
    // The limit below stops at 31.
    const float steps = std::round(widening / GlyphCache::Reach(isLarge) * GlyphCache::WidenSteps);
    const float level = asPicture ? 0 : std::clamp(steps, 0.0f, GlyphCache::WidenSteps - 1.0f);

    // A colour picture keeps its own colours and takes over only the alpha of the look.
    Color top = White.WithAlpha(look.Top.A), bottom = top;
    if (layer == Shadow) {
        top = bottom = Style.ShadowTint;
    } else if (layer == Outline) {
        top = bottom = Style.OutlineTint;
    } else if (!asPicture) {
        // The gradient runs from the top of the capital letters to the baseline, so that all letters share it.
        const auto at = [&](float y) {
            // At size 100 with the baseline at 200, y = 128 gives 0 and y = 200 gives 1. The edges
            // of the box can lie beyond both, and the ratio then leaves that range, so that the
            // colours in between come out right.
            return Mix(look.Top, look.Bottom, 1 - (letter.Origin.Y - y) / (0.72f * letter.Size));
        };
        top = look.Top == look.Bottom ? look.Top : at(box.Y);
        bottom = look.Top == look.Bottom ? look.Top : at(box.Bottom());
    }
    const Vec2 shift = layer == Shadow ? Style.ShadowOffset : Vec2{};
    const float slope = look.Italic && !asPicture ? ItalicSlope : 0;
    // Slants by moving the edges: with the baseline at 100, an upper edge at 40 goes 12 to the
    // right and a lower one at 110 goes 2 to the left.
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

// Each letter brings its own piece of the underline, as wide as its advance, so the pieces join
// under blanks as well.
void TextLayout::Mesh::AddLine(const Letter& letter, size_t glyph, Layer layer, float advance) {
    const TextLook& look = Looks[letter.Look];
    if (!look.Underline || advance <= 0) return;
    const GlyphCache::Glyph& solid = GlyphCache::Solid();
    const float grown = layer == Face ? 0 : Style.OutlineWidth;
    const Vec2 shift = layer == Shadow ? Style.ShadowOffset : Vec2{};
    const float x = letter.Origin.X - grown + shift.X, right = letter.Origin.X + advance + grown + shift.X;
    // At size 50 the line runs from 5 to 8 below the baseline; an outline of 2 widens that to 3 to
    // 10.
    const float y = letter.Origin.Y + 0.1f * letter.Size - grown + shift.Y;
    const float bottom = letter.Origin.Y + 0.16f * letter.Size + grown + shift.Y;
    const uint32_t color =
        (layer == Shadow ? Style.ShadowTint : layer == Outline ? Style.OutlineTint : look.Bottom).Packed();
    const Vec2 uv = solid.Uv.Position();
    const Vertex corners[] = {{{x, y}, uv, color}, {{right, y}, uv, color}, {{right, bottom}, uv, color},
                              {{x, bottom}, uv, color}};
    AddQuad(solid, corners, glyph);
}

// Goes layer by layer through the whole text, not letter by letter, so that no shadow or outline
// covers the face of a neighbour.
void TextLayout::Mesh::Build() {
    Vertices.clear();
    Glyphs.clear();
    Batches.clear();
    const bool isUsed[LayerCount] = {Style.ShadowOffset != Vec2{}, Style.OutlineWidth > 0, true};
    for (int layer = 0; layer < LayerCount; ++layer) {
        if (!isUsed[layer]) continue;
        _startsBatch = true;
        for (size_t i = 0; i < Letters.size(); ++i) {
            // The line goes before the letter, because Draw takes the last quad of a letter for
            // its face.
            AddLine(Letters[i], i, static_cast<Layer>(layer), Advances[i]);
            AddLetter(Letters[i], i, static_cast<Layer>(layer), false);
        }
    }
    // Colour letters come last and get neither shadow nor outline. Their pages are separate, so
    // AddQuad begins a new batch by itself.
    for (size_t i = 0; i < Letters.size(); ++i) AddLetter(Letters[i], i, Face, true);
    TransparentEdge = Letters.empty() ? 0 : std::numeric_limits<float>::max();
    for (const Letter& letter : Letters) {
        const float reach = GlyphCache::Reach(letter.Size > GlyphCache::LargeFrom) - BoldWidening;
        // At size 64 with an outline of 2, 64 * 0.1635 - 2 - 1 leaves about 7.46. The smallest
        // value of all letters holds for the whole text.
        const float edge = letter.Size * reach - Style.OutlineWidth - 1;
        TransparentEdge = std::clamp(edge, 0.0f, TransparentEdge);
    }
    Generation = GlyphCache::Generation();
}

void TextLayout::Draw(DrawList& list, const Affine& place, Color tint, bool yUp, int visible,
                      const Effect& effect) const {
    static const auto material = std::make_shared<Material>("Text");
    // A negative number shows the whole text.
    if (!_mesh || visible == 0) return;
    Mesh& mesh = *_mesh;
    // A new generation makes the stored coordinates void, so the quads have to be made again
    // before they are used.
    if (mesh.Generation != GlyphCache::Generation()) mesh.Build();
    const Affine laid = yUp ? place * Affine::Scaling({1, -1}) : place;

    std::span<const Vertex> vertices = mesh.Vertices;
    // Kept between calls to save allocations, but shared by all layouts: two threads must not draw
    // with an effect at once, and an effect must not draw another such text itself.
    static std::vector<Vertex> changed;
    if (effect) {
        changed = mesh.Vertices;
        vertices = changed;
        // The last quad of a letter is its face; those before, its shadow and outline, follow it.
        static std::vector<int> faces;
        // -1 stays for characters without a quad. Later quads overwrite earlier ones in the loop
        // below, so the last one remains.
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
                // Moves by what the effect added to the same corner of the face, so a shadow keeps
                // its offset.
                follower.Position += after.Position - before.Position;
                const uint32_t alphaBefore = before.Tint >> 24, alphaAfter = after.Tint >> 24;
                // An alpha of 0 before leaves nothing to scale by and would be divided by below.
                if (alphaBefore == alphaAfter || alphaBefore == 0) continue;
                // When the face fades from 255 to 51, a shadow of 200 goes to 200 * 51 / 255 = 40.
                const uint32_t alpha = std::min(255u, (follower.Tint >> 24) * alphaAfter / alphaBefore);
                follower.Tint = (follower.Tint & 0xffffff) | alpha << 24;
            }
        }
    }
    for (const Mesh::Batch& batch : mesh.Batches) {
        size_t count = batch.Count;
        if (visible > 0) {
            const auto first = mesh.Glyphs.begin() + static_cast<std::ptrdiff_t>(batch.First);
            // Counts the quads whose character lies below visible: 3 shows the characters 0, 1 and
            // 2, including any that have no picture.
            count = static_cast<size_t>(
                std::lower_bound(first, first + static_cast<std::ptrdiff_t>(count), static_cast<uint32_t>(visible)) -
                first);
        }
        // Picture pages hold colours instead of distances, so they go without the text material
        // and promise no transparent edge.
        list.Quads(batch.Page.get(), batch.IsPicture ? nullptr : material.get(), laid,
                   vertices.subspan(batch.First * 4, count * 4), tint, batch.IsPicture ? 0 : mesh.TransparentEdge);
    }
}

}  // namespace Engine
