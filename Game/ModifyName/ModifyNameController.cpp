/*
 * Holds the rules for names and hands an accepted one on, for the player or for a pet depending on
 * PetId. While the text is being typed, InputValidate cleans it and TextWidthLimit shortens it. On
 * confirmation Objection applies the remaining rules, and SaveName should follow only when that
 * returned an empty string, since it doesn't check them itself.
 */
#include "Game/ModifyName/ModifyNameController.h"

#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UIInput.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

// The minimum counts bytes of UTF-8 and the maximum counts characters: a name of two Chinese
// characters has 6 bytes for the first test but only 2 letters for the second.
static constexpr size_t FewestBytes = 3, MostLetters = 25;

std::string ModifyNameController::QueryTitleText() const {
    return StringUtils::GetLocalizedString(IsModifyPetName() ? "TIPS_PET_NAME" : "TIPS_YOUR_NAME");
}
std::string ModifyNameController::QueryInputPromptText() const {
    return "[color=#CFA255]" +
           StringUtils::GetLocalizedString(IsModifyPetName() ? "TIPS_ENTER_NAME" : "TIPS_ENTER_YOUR_NAME") + "[/color]";
}
std::string ModifyNameController::QueryName() const {
    return IsModifyPetName() ? Profile<PetProfile>()->QueryPetNameById(PetId) : Profile<PlayerProfile>()->PlayerName;
}

std::string ModifyNameController::InputValidate(const std::string& text) {
    std::string kept;
    char32_t before = U' ';
    for (char32_t letter : Characters(text)) {
        bool isBlank = letter == U' ' || letter == U'\t' || letter == U'\n' || letter == 0x3000;
        // A blank is kept only after something else has been kept and not right after another
        // blank, so "  Li   Mei!" becomes "Li Mei". One blank at the end survives, or nobody could
        // type a second word.
        if (isBlank ? !kept.empty() && before != U' ' : IsLetterOrDigit(letter)) AppendUtf8(kept, letter);
        before = isBlank ? U' ' : letter;
    }
    return kept;
}

void ModifyNameController::TextWidthLimit(UIInput& input) const {
    std::string text = input.Text();
    // The field measures its own text, so each shortened version must be set before the next test.
    // Whole characters are dropped, never single bytes, which would break the UTF-8.
    while (!text.empty() && input.TextWidth() > QueryInputMaxWidth()) {
        text = Substring(text, 0, CharacterCount(text) - 1);
        input.SetText(text);
    }
}

bool ModifyNameController::IsLongEnough(const std::string& name) {
    return name.size() >= FewestBytes;
}

std::string ModifyNameController::Objection(const std::string& name) const {
    using StringUtils::GetLocalizedString;
    // The first broken rule decides the message, so the order of the tests matters to what the
    // player reads.
    if (!IsLongEnough(name)) return GetLocalizedString("TIPS_NOT_LESS_CHARACTERS", FewestBytes);
    if (CharacterCount(name) > MostLetters) return GetLocalizedString("TIPS_NAME_LENGTH", MostLetters);
    if (BWFObjectManager::HasPunctuation(name)) return GetLocalizedString("TIPS_NAME_NO_SPECIAL _CHARACTERS");
    if (BWFObjectManager::Instance().HasBadWord(name)) return GetLocalizedString("TIPS_NAME_SHIELDING_WORDS");
    // Only a pet's name is tested for being in use; the player's isn't.
    if (IsModifyPetName() && !Profile<PetProfile>()->CheckPetNameIsCanUse(PetId, name))
        return GetLocalizedString("TIPS_NAME_USED");
    return {};
}

void ModifyNameController::SaveName(const std::string& name) const {
    if (name.empty()) return;
    if (!IsModifyPetName()) {
        Handle<PlayerProfile> player = Profile<PlayerProfile>();
        // An unchanged player name ends here without a message. For a pet the message goes out
        // even when the name is the same.
        if (player->PlayerName == name) return;
        player->SetPlayerName(name, true);
    }
    Messages().DispatchMessage(MessageKey::ModifyName_SaveName, name);  // the pets' home keeps a pet's
}

}  // namespace Game
