/*
 * Styles text fields by what they show: a cost by whether the player's currency covers it, a name
 * by whether its owner wears an avatar frame. For names, the overload with a record hands over to
 * the one with an id, which prefers the local player's own data and then picks gold or the field's
 * saved edge.
 */
#include "Game/Common/BasicInformation/TextFieldUitls.h"

#include "Engine/Data/Numbers.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game::TextFieldUitls {

void SetEnoughStyleText(Handle<UIText> textField, double costNum, int CurrencyId, int shadowOffset, int stroke,
                        std::string_view sourceColor) {
    // Having exactly the cost is enough: 50 of 50 can be paid.
    bool isEnough = costNum <= static_cast<double>(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyId));
    textField->SetTint(isEnough ? sourceColor : "#ff4d2b");
    textField->SetText(ToText(costNum));
    // Starts from the present edge, so that what isn't set here, such as the outline's tint,
    // stays.
    UITextEdge edge = textField->Edge();
    auto offset = static_cast<float>(isEnough ? shadowOffset : 0);
    edge.OutlineWidth = static_cast<float>(isEnough ? stroke : 0);
    edge.ShadowOffset = {offset, offset};
    textField->SetEdge(edge);
}

void CheckSetPlayerGoldName(Handle<UIText> textField, const UserProfile* userData,
                            const GTextFieldProfile& sourceTextFieldProfile, const std::string& specifyName) {
    // Without a record the id alone will do, as the other overload then takes name and frame from
    // the local profile. For the same reason specifyName has no effect on the local player.
    UserProfile player = userData ? *userData : UserProfile{.UserId = LoginUtils::GetBackendId()};
    CheckSetPlayerGoldName(textField, player.UserId, specifyName.empty() ? player.DisplayName : specifyName,
                           player.AvatarFrame, sourceTextFieldProfile);
}

void CheckSetPlayerGoldName(Handle<UIText> textField, const std::string& userId, std::string name, int avatarFrame,
                            const GTextFieldProfile& sourceTextFieldProfile) {
    if (userId == LoginUtils::GetBackendId()) {
        name = Profile<PlayerProfile>()->PlayerName;
        avatarFrame = Profile<PlayerProfile>()->AvatarFrame;
    }
    textField->SetMarkup(false);  // a name is no place for anybody's tags
    textField->SetText(std::move(name));
    if (avatarFrame != 0)
        SetGoldText(textField);
    else
        textField->SetEdge(sourceTextFieldProfile);
}

void SetGoldText(Handle<UIText> textField) {
    // Plain text is escaped before markup is turned on, so brackets in a name show as typed. Text
    // that already has markup keeps its tags.
    std::string text = textField->HasMarkup() ? textField->Text() : EscapeMarkup(textField->Text());
    textField->SetMarkup(true);
    textField->SetText("[color=#fef134,#febd11]" + text + "[/color]");
    UITextEdge edge = textField->Edge();
    edge.OutlineWidth = 3;
    edge.OutlineTint = *ReadHtmlColor("#a52d2c");
    edge.ShadowOffset = {};
    textField->SetEdge(edge);
}

}  // namespace Game::TextFieldUitls
