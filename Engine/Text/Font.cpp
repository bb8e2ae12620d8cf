/*
 * Opens fonts through FreeType, keeps the registered ones in one shared registry, and finds for
 * each character a face that can draw it, along with its measures. A font counts only after
 * Prepare has accepted its face. FindLetter then asks one source after another, from the wanted
 * font to those that cost more to load, and takes the first whose glyph index isn't 0. Every face
 * remembers the letters it was asked for, also those it lacks, so repeated searches are cheap.
 */
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Text/FontFace.h"
#include "Engine/Text/GlyphCache.h"
#include "Engine/Text/SpareLetters.h"

namespace Engine {
namespace {

// A font that is loaded only when a letter first needs it.
struct Spare {
    SpareLetters::Load Load;
    std::shared_ptr<Font> Letters;

    Font::Face* Face() {
        // The loader is taken out before it runs, so it runs once at most. If it brings no font,
        // later calls give null without trying again.
        if (auto load = std::exchange(Load, nullptr)) Letters = load();
        return Letters ? Letters->Data.get() : nullptr;
    }
};

struct Registry {
    std::vector<std::pair<std::string, std::shared_ptr<Font>>> Fonts;  // the first one is the default
    std::vector<std::shared_ptr<Font>> Fallbacks;
    Spare OfLanguage, OfNames;

    // Finds exact names only; Font::Find adds the step to the default font.
    std::shared_ptr<Font> Find(std::string_view name) const {
        for (const auto& [known, font] : Fonts) {
            if (known == name) return font;
        }
        return nullptr;
    }
};

Registry& Fonts() {
    static auto& fonts = *new Registry;  // texts of static objects end late
    return fonts;
}

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// Sets up what FreeType opened; false when it is of no use.
bool Prepare(Font::Face& face) {
    // Numbers begin at 1 and aren't reused when a face goes away; 0 stays with faces that were
    // never prepared.
    static uint32_t lastNumber = 0;
    face.Number = ++lastNumber;
    FT_Face data = face.Data;
    FT_Select_Charmap(data, FT_ENCODING_UNICODE);
    if (!data->charmap) return false;
    face.IsBold = data->style_flags & FT_STYLE_FLAG_BOLD;
    if (FT_IS_SCALABLE(data)) {
        // The size of the em square divides all measures of outlines, so zero can't be accepted.
        if (data->units_per_EM == 0) return false;
        const auto em = static_cast<float>(data->units_per_EM);
        face.Ascent = static_cast<float>(data->ascender) / em;
        // FreeType counts the descender downwards as negative, hence the sign. With 1000 units, an
        // ascender of 800 and a descender of -200 become 0.8 and 0.2.
        face.Descent = static_cast<float>(-data->descender) / em;
        return true;
    }
    // A font without outlines needs one of its fixed sizes selected before glyphs can be loaded;
    // the first is taken. Ascent and Descent keep their defaults for it.
    if (data->num_fixed_sizes < 1 || FT_Select_Size(data, 0) != 0) return false;
    face.HasColors = true;
    // Such pictures are drawn larger than letters of their size; bring them down to the line.
    face.ColorScale = 1.17f / static_cast<float>(std::max<FT_Short>(data->available_sizes[0].width, 1));
    return true;
}

bool IsMeantAsPicture(char32_t letter) {
    // The second range holds the regional indicators, which form flags in pairs.
    return (letter >= 0x1F300 && letter < 0x1FB00) || (letter >= 0x1F1E6 && letter < 0x1F200);
}

}  // namespace

Font::Font() : Data(std::make_unique<Face>()) {
    Data->Owner = this;
}
Font::~Font() = default;

Font::Face::~Face() {
    // The cache must let go of the face while it is still whole. Bytes is destroyed only after
    // this body, so FreeType's memory outlives FT_Done_Face.
    GlyphCache::Forget(*this);
    if (Data) FT_Done_Face(Data);
}

std::shared_ptr<Font> Font::Load(std::string name, std::string bytes, int inCollection) {
    std::shared_ptr<Font> font(new Font);
    font->Address = std::move(name);
    Face& face = *font->Data;
    // FreeType doesn't copy the bytes but reads from them as long as the face lives. They are
    // moved to their final place before their address is taken and must not change afterwards.
    face.Bytes = std::move(bytes);
    const auto* data = reinterpret_cast<const FT_Byte*>(face.Bytes.data());
    const auto size = static_cast<FT_Long>(face.Bytes.size());
    if (FT_New_Memory_Face(Library(), data, size, inCollection, &face.Data) == 0 && Prepare(face)) return font;
    Log::Error("The font " + font->Address + " is damaged or of an unknown kind", "Text");
    return nullptr;
}

std::shared_ptr<Font> Font::Open(std::string name, const std::string& path, int inCollection) {
    std::shared_ptr<Font> font(new Font);
    font->Address = std::move(name);
    Face& face = *font->Data;
    // FreeType reads from the file itself, so Bytes stays empty and large fonts don't fill the
    // memory.
    if (FT_New_Face(Library(), path.c_str(), inCollection, &face.Data) == 0 && Prepare(face)) return font;
    Log::Error("The font " + font->Address + " cannot be read from " + path, "Text");
    return nullptr;
}

void Font::Register(std::string name, std::shared_ptr<Font> font) {
    if (!font) return;
    for (auto& [known, old] : Fonts().Fonts) {
        if (known != name) continue;
        // Replaced in its old place, so a default font that is registered anew remains the
        // default.
        old = std::move(font);
        return;
    }
    Fonts().Fonts.emplace_back(std::move(name), std::move(font));
}

void Font::AddFallback(std::shared_ptr<Font> font) {
    if (font) Fonts().Fallbacks.push_back(std::move(font));
}

std::shared_ptr<Font> Font::Find(std::string_view name) {
    if (auto font = Fonts().Find(name)) return font;
    return Fonts().Fonts.empty() ? nullptr : Fonts().Fonts.front().second;
}

void SpareLetters::SetOfLanguage(Load load) {
    // A new loader also drops the font that the earlier one brought.
    Fonts().OfLanguage = {std::move(load), nullptr};
}
void SpareLetters::SetOfNames(Load load) {
    Fonts().OfNames = {std::move(load), nullptr};
}

void Font::ForgetAll() {
    Fonts() = {};
}

std::shared_ptr<Font> FindFont(std::string_view name, bool isBold) {
    if (isBold) {
        // An unknown name leads to the bold form of the default font: if that is "Text", it looks
        // for "Text Bold". The check for an empty registry keeps front() from being called on
        // nothing. Without a bold form the search below gives the regular font.
        const bool isKnown = Fonts().Find(name) || Fonts().Fonts.empty();
        std::string bold(isKnown ? name : std::string_view(Fonts().Fonts.front().first));
        if (auto font = Fonts().Find(bold += " Bold")) return font;
    }
    return Font::Find(name);
}

const Font::Face::Letter& Font::Face::Find(char32_t letter) {
    // The references handed out stay valid when more letters are added, because an unordered_map
    // doesn't move its elements.
    auto [found, isNew] = _letters.try_emplace(letter);
    if (!isNew) return found->second;
    Letter& result = found->second;
    result.Index = FT_Get_Char_Index(Data, letter);
    const FT_Int32 flags = HasColors ? FT_LOAD_COLOR | FT_LOAD_BITMAP_METRICS_ONLY : FT_LOAD_NO_SCALE;
    // A glyph that can't be loaded is remembered with index 0 and so counts as lacking.
    if (FT_Load_Glyph(Data, result.Index, flags) != 0) {
        result = {};
        return result;
    }
    // Outlines are measured in font units, pictures in 64ths of their pixels.
    const float scale = HasColors ? ColorScale / 64 : 1 / static_cast<float>(Data->units_per_EM);
    const FT_Glyph_Metrics& metrics = Data->glyph->metrics;
    result.Advance = static_cast<float>(metrics.horiAdvance) * scale;
    // FreeType measures the bearing upwards from the baseline while y runs down here: 700 of 1000
    // units gives a top edge of -0.7.
    result.Ink = {static_cast<float>(metrics.horiBearingX) * scale, static_cast<float>(-metrics.horiBearingY) * scale,
                  static_cast<float>(metrics.width) * scale, static_cast<float>(metrics.height) * scale};
    return result;
}

float Font::Face::Kerning(uint32_t left, uint32_t right) const {
    // Takes glyph indices, not characters. Unscaled values are in font units and are divided like
    // the other measures.
    FT_Vector shift{};
    if (!FT_HAS_KERNING(Data) || FT_Get_Kerning(Data, left, right, FT_KERNING_UNSCALED, &shift) != 0) return 0;
    return static_cast<float>(shift.x) / static_cast<float>(Data->units_per_EM);
}

// Names may hold letters that no delivered font has. Phones and computers have fonts for them, too large to keep in
// the memory.
const std::vector<std::shared_ptr<Font>>& DeviceFonts() {
    // Runs once, at the first letter that gets this far; files that don't exist are passed over.
    static const auto& fonts = *new auto([] {
        std::vector<std::shared_ptr<Font>> found;
        for (const char* folder : {"/system/fonts/", "/usr/share/fonts/opentype/noto/", "/usr/share/fonts/truetype/noto/"})
            for (const char* file : {"NotoSansCJK-Regular.ttc", "NotoColorEmoji.ttf"})
                if (std::string path = std::string(folder) + file; std::filesystem::exists(path))
                    if (auto font = Font::Open(file, path)) found.push_back(std::move(font));
        return found;
    }());
    return fonts;
}

FoundLetter FindLetter(Font::Face* font, char32_t letter, bool asPicture) {
    const auto& fallbacks = Fonts().Fallbacks;
    // Fallbacks with colors come even before the wanted font here, which may have a plain outline
    // for the same character. If none of them has it, the usual search follows.
    if (asPicture || IsMeantAsPicture(letter)) {
        for (const auto& fallback : fallbacks) {
            if (!fallback->Data->HasColors) continue;
            if (const auto& found = fallback->Data->Find(letter); found.Index) return {fallback->Data.get(), found};
        }
    }
    if (font) {
        if (const auto& found = font->Find(letter); found.Index) return {font, found};
    }
    // Neither a line's end nor a picture's place is worth loading a font.
    const bool isOfAsia = letter >= 0x2E80 && letter < 0xFFF0;
    if (Font::Face* own = isOfAsia ? Fonts().OfLanguage.Face() : nullptr) {
        if (const auto& found = own->Find(letter); found.Index) return {own, found};
    }
    for (const auto& fallback : fallbacks) {
        if (const auto& found = fallback->Data->Find(letter); found.Index) return {fallback->Data.get(), found};
    }
    // Without a wanted font the search ends before the device's fonts are opened, and the result
    // has no face.
    if (!font) return {};
    for (const auto& other : DeviceFonts()) {
        if (const auto& found = other->Data->Find(letter); found.Index) return {other->Data.get(), found};
    }
    // Asked last, so its loader runs only if the device has no font for the letter either.
    if (Font::Face* names = isOfAsia ? Fonts().OfNames.Face() : nullptr) {
        if (const auto& found = names->Find(letter); found.Index) return {names, found};
    }
    // The box has index 0 like any lacking letter, but it comes with a face and, if the font can
    // load it, with measures, so the text keeps a gap for it.
    return {font, font->Missing()};
}

}  // namespace Engine
