// Texts that look different when it matters: a cost that the player can't pay, and the golden name of a player who
// wears an avatar frame.
#pragma once

#include <string>

#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

struct UserProfile;

// How the layout made a field that is used for names: taken when its window is built, it puts the field back after it
// has shown a golden name.
struct GTextFieldProfile : UITextEdge {
    GTextFieldProfile() = default;
    explicit GTextFieldProfile(const Handle<UIText>& textField) : UITextEdge(textField->Edge()) {}
};

namespace TextFieldUitls {

// With outline and shadow in its own colour when the player can pay it, else plainly red.
void SetEnoughStyleText(Handle<UIText> textField, double costNum, int CurrencyId = CurrencyConfig::Gem,
                        int shadowOffset = 3, int stroke = 3, std::string_view sourceColor = "#ffffff");

// The local player's name and frame always come from his own profile. No record means the local player.
void CheckSetPlayerGoldName(Handle<UIText> textField, const UserProfile* userData,
                            const GTextFieldProfile& sourceTextFieldProfile, const std::string& specifyName = {});
void CheckSetPlayerGoldName(Handle<UIText> textField, const std::string& userId, std::string name, int avatarFrame,
                            const GTextFieldProfile& sourceTextFieldProfile);
void SetGoldText(Handle<UIText> textField);  // what it shows now

}  // namespace TextFieldUitls
}  // namespace Game
