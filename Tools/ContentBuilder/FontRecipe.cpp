// Fonts that the system has, cut down to the letters that the game can need:
//
//     Title.ttf file=/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf
//     Languages/Korean.otf file=….ttc face=1 language=Korean
//     Names.otf file=….ttc names=yes
//
// The first kind has whole alphabets of few letters, and of the rest what stands in some text for everybody. A language has
// the letters of its own texts, in the shapes that its readers know: a collection keeps them as faces. The last kind has
// what people of all languages are called by.

#include <hb-subset.h>
#include <iconv.h>

#include <set>

#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

constexpr char32_t Alphabets[][2] = {
    {0x0020, 0x024F},  // Latin
    {0x0300, 0x052F},  // marks above letters, Greek, Cyrillic
    {0x1E00, 0x1EFF},  // Latin with two marks
    {0x2000, 0x22FF},  // punctuation, currencies, arrows, signs of arithmetic
    {0x25A0, 0x26FF},  // simple shapes
    {0x3000, 0x30FF},  // Japanese syllables
    {0xFF00, 0xFFEF},  // wide letters
};
constexpr char32_t FirstBeyondEurope = 0x2E80;

using Letters = std::set<char32_t>;

void AddLetters(Letters& letters, std::string_view text) {
    for (size_t at = 0; at < text.size();) letters.insert(DecodeUtf8(text, at));
}

Letters LettersOfAll(Cooking& cooking) {
    Letters letters;
    for (const std::string& source : cooking.Sources())
        if (const std::string language = Languages::Of(source); language.empty() || language == "English")
            AddLetters(letters, Languages::PartFor("English", source, cooking.ReadFile(source).value_or("")));
    for (const auto& [first, last] : Alphabets)
        for (char32_t letter = first; letter <= last; ++letter) letters.insert(letter);
    return letters;
}

// Its European letters are in every font; the dots and dashes of Chinese and Japanese stand higher than theirs.
Letters LettersOf(const std::string& language, Cooking& cooking) {
    Letters letters;
    std::set<std::string> folders{std::string(Languages::Texts), std::string(Languages::Legal),
                                  std::string(Languages::Stories)};
    for (const std::string& source : cooking.Sources())
        if (source.starts_with(Languages::Stories)) folders.insert(source.substr(0, source.rfind('/') + 1));
    for (const std::string& folder : folders)
        for (const std::string& source : cooking.SourcesOf(folder))
            if (folder == Languages::Texts || Languages::Of(source) == language)
                AddLetters(letters, Languages::PartFor(language, source, cooking.ReadFile(source).value_or("")));
    for (const char* file : {"Letters", "Notices", "Neighbours", "Guilds"})
        AddLetters(letters, cooking.ReadFile(std::string("../GameServer/") + file + ".txt").value_or(""));
    AddLetters(letters, cooking.ReadFile("../GameServer/Translations." + language + ".txt").value_or(""));
    for (char32_t letter = 0x3000; letter <= 0x303F; ++letter) letters.insert(letter);
    for (char32_t letter = 0xFF00; letter <= 0xFFEF; ++letter) letters.insert(letter);
    letters.erase(letters.begin(), letters.lower_bound(FirstBeyondEurope));
    letters.insert({U'…', U'—'});
    return letters;
}

// What the national standards of two bytes hold to be usual: the first of a standard's rows.
Letters LettersOfNames() {
    struct Standard {
        const char* Name;
        int FirstRow, LastRow, FirstColumn;
    };
    constexpr Standard Standards[] = {
        {"GB2312", 0xB0, 0xD7, 0xA1}, {"EUC-JP", 0xB0, 0xCF, 0xA1}, {"EUC-KR", 0xB0, 0xC8, 0xA1}, {"BIG5", 0xA4, 0xC6, 0x40}};
    Letters letters;
    for (const Standard& standard : Standards) {
        iconv_t reader = iconv_open("UTF-8", standard.Name);
        for (int row = standard.FirstRow; row <= standard.LastRow; ++row)
            for (int column = standard.FirstColumn; column < 0xFF; ++column) {
                char letter[] = {static_cast<char>(row), static_cast<char>(column)}, text[8];
                char *from = letter, *to = text;
                size_t left = sizeof(letter), room = sizeof(text);
                if (iconv(reader, &from, &left, &to, &room) != static_cast<size_t>(-1))
                    AddLetters(letters, {text, sizeof(text) - room});
                iconv(reader, nullptr, nullptr, nullptr, nullptr);
            }
        iconv_close(reader);
    }
    letters.erase(letters.begin(), letters.lower_bound(FirstBeyondEurope));
    return letters;
}

std::string CutDown(const std::string& bytes, unsigned inCollection, const Letters& letters) {
    hb_blob_t* file = hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* whole = hb_face_create(file, inCollection);
    hb_subset_input_t* wanted = hb_subset_input_create_or_fail();
    hb_set_t* kept = hb_subset_input_unicode_set(wanted);
    for (char32_t letter : letters) hb_set_add(kept, letter);
    hb_subset_input_set_flags(wanted, HB_SUBSET_FLAGS_NO_HINTING);
    // Joined and replaced letters, which the game doesn't set.
    for (hb_tag_t table : {HB_TAG('G', 'S', 'U', 'B'), HB_TAG('G', 'P', 'O', 'S'), HB_TAG('G', 'D', 'E', 'F')})
        hb_set_add(hb_subset_input_set(wanted, HB_SUBSET_SETS_DROP_TABLE_TAG), table);

    std::string result;
    if (hb_face_t* part = hb_subset_or_fail(whole, wanted)) {
        hb_blob_t* content = hb_face_reference_blob(part);
        unsigned size = 0;
        const char* data = hb_blob_get_data(content, &size);
        result.assign(data, size);
        hb_blob_destroy(content);
        hb_face_destroy(part);
    }
    hb_subset_input_destroy(wanted);
    hb_face_destroy(whole);
    hb_blob_destroy(file);
    return result;
}

const Recipe g_fonts(".font", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    const Letters ofAll = LettersOfAll(cooking);
    for (const TextLine& line : tree.Lines()) {
        std::string file = line["file"].AsText();
        std::optional<std::string> bytes = cooking.ReadFile(file);
        if (!bytes) {
            line.Report("there is no font file " + file + "; install the package it belongs to");
            continue;
        }
        const std::string language = line["language"].AsText("");
        const bool isForNames = line["names"].AsBool(false);
        const Letters letters = isForNames ? LettersOfNames() : language.empty() ? ofAll : LettersOf(language, cooking);
        std::string part = CutDown(*bytes, static_cast<unsigned>(line["face"].AsInt(0)), letters);
        if (part.empty()) line.Report(file + " is no font whose letters can be chosen");
        line.ReportUnused();
        cooking.Add({.Address = cooking.Folder() + line.Word(0), .Bytes = std::move(part)});
    }
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
});

}  // namespace
