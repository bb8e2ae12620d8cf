/*
 * Fills a cook's card with name, avatar and figure; the avatar loads detached, so whoever awaits
 * the returned task waits for the figure alone.
 */
#include "Game/RestaurantPK/Match/CookPlayerInfo.h"

#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/RestaurantPK/Lobby/DuelFigure.h"
#include "Game/Server/DataModels/Matchmaking.h"

namespace Game {

UI_CLASS(CookPlayerInfo);

// Makes a new avatar item on every call instead of reusing one already on the card.
static Handle<CommonAvatarItem> AvatarOn(const UIComponent& card) {
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(card.Need("CompAvatar/GraphAvatar"));
    avatar->HideAvatarFrame();
    avatar->SetMaskRadius(128);
    return avatar;
}

Task<> CookPlayerInfo::InitializeSelfUI(int petId) {
    Need("TextPlayerName")->SetText(StringUtils::GetLocalizedString("GUILD_TITLE_YOU"));
    AvatarOn(*this)->SetSelfAvatar().Detach();
    return Need<DuelFigure>("Figure")->ShowSelf(petId);
}

Task<> CookPlayerInfo::InitializeOpponentUI(const MatchmakingPlayer* opponent) {
    Need("TextPlayerName")->SetText(opponent && !opponent->DisplayName.empty() ? opponent->DisplayName : "???");
    Handle<DuelFigure> figure = Need<DuelFigure>("Figure");
    if (!opponent) return figure->ShowUnknown();
    AvatarOn(*this)->SetAvatar(opponent->UserId, opponent->AvatarUrl).Detach();
    return figure->ShowRival(*opponent);
}

}  // namespace Game
