/*
 * Checks what players write before others read it, and throws a Refusal where it can't stay.
 * LoadWords must have filled the shared list before RefuseBadWords is of use; RefuseNoName needs
 * no list.
 */
#include "GameServer/Words.h"

#include <algorithm>

#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "GameServer/Service.h"

namespace GameServer {

// Never freed, so the list can be used until the process ends.
static BadWords& Words() {
    static auto& words = *new BadWords;
    return words;
}

void LoadWords() {
    // Several servers in one process share the list, and only the first fills it.
    if (!Words().Words.empty()) return;
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("BadWords.txt"));
    for (const Engine::TextLine& line : tree.Lines()) Engine::FromText(line, 1, Words());
    tree.LogErrors();
}

// Blanks of all widths, marks that show nothing themselves, and letters that are empty.
static bool IsInvisible(char32_t c) {
    // Both ends of a range belong to it.
    constexpr std::pair<char32_t, char32_t> Ranges[] = {
        {0, 0x20},         {0x7F, 0xA0},       {0xAD, 0xAD},       {0x34F, 0x34F},     {0x61C, 0x61C},
        {0x115F, 0x1160},  {0x1680, 0x1680},   {0x17B4, 0x17B5},   {0x180B, 0x180F},   {0x2000, 0x200F},
        {0x2028, 0x202F},  {0x205F, 0x206F},   {0x2800, 0x2800},   {0x3000, 0x3000},   {0x3164, 0x3164},
        {0xFE00, 0xFE0F},  {0xFEFF, 0xFEFF},   {0xFFA0, 0xFFA0},   {0xFFF0, 0xFFFB},   {0xE0000, 0xE0FFF}};
    return std::ranges::any_of(Ranges, [c](auto range) { return c >= range.first && c <= range.second; });
}
void RefuseNoName(const std::string& text) {
    const std::u32string characters = Engine::Characters(text);
    // Control characters, line separators and direction marks are refused wherever they stand.
    // Other invisible ones only matter if there is nothing else: "a b" passes, three blanks don't,
    // nor does an empty text.
    const bool changesOthers = std::ranges::any_of(characters, [](char32_t c) {
        return c < ' ' || (c >= 0x7F && c < 0xA0) || (c >= 0x2028 && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069);
    });
    if (changesOthers || std::ranges::all_of(characters, IsInvisible) || !Engine::IsUtf8(text))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "this is no name");
}
// A text is bad if the filter would change anything in it.
void RefuseBadWords(const std::string& text) {
    if (Words().Mask(text) != text) throw Refusal(ServerErrorCodes::RequirementNotMet, "others would not like to read that");
}

}  // namespace GameServer
