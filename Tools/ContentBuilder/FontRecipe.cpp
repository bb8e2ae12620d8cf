// Fonts that the system has, cut down to the letters that the game can need:
//
//     Title.ttf file=/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf
//
// These are whole alphabets of few letters, whatever the texts say, and of the rest what stands in some text. Names may
// hold others; for those the game asks the device.

#include <hb-subset.h>

#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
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

std::u32string LettersOfTexts(Cooking& cooking) {
    std::string texts;
    for (const std::string& source : cooking.Sources()) texts += cooking.ReadFile(source).value_or("");
    std::u32string letters = Characters(texts);
    std::ranges::sort(letters);
    letters.erase(std::unique(letters.begin(), letters.end()), letters.end());
    return letters;
}

std::string CutDown(const std::string& bytes, const std::u32string& letters) {
    hb_blob_t* file = hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* whole = hb_face_create(file, 0);
    hb_subset_input_t* wanted = hb_subset_input_create_or_fail();
    hb_set_t* kept = hb_subset_input_unicode_set(wanted);
    for (const auto& [first, last] : Alphabets) hb_set_add_range(kept, first, last);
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
    std::u32string letters = LettersOfTexts(cooking);
    for (const TextLine& line : tree.Lines()) {
        std::string file = line["file"].AsText();
        std::optional<std::string> bytes = cooking.ReadFile(file);
        if (!bytes) {
            line.Report("there is no font file " + file + "; install the package it belongs to");
            continue;
        }
        std::string part = CutDown(*bytes, letters);
        if (part.empty()) line.Report(file + " is no font whose letters can be chosen");
        cooking.Add({.Address = cooking.Folder() + line.Word(0), .Bytes = std::move(part)});
    }
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
});

}  // namespace
