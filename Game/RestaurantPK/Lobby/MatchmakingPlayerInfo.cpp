/*
 * Fills a cook's card with texts, background and figure. For the player the data come from his
 * profiles, for an opponent first from placeholders and then from the match data. The texts are
 * set before the figure loads, so name and score can be read while it is still coming.
 */
#include "Game/RestaurantPK/Lobby/MatchmakingPlayerInfo.h"

#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/RestaurantPK/Lobby/DuelFigure.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(MatchmakingPlayerInfo);

void MatchmakingPlayerInfo::ShowBackground(const char* transition) {
    for (const Handle<UIComponent>& part : Need<UIComponent>("CompBg/CompBg")->ChildrenOf<UIComponent>())
        part->Transition(transition).Play({}, -1);
}

void MatchmakingPlayerInfo::RefreshUI(const std::string& name, int score, int rank) {
    Info()->Need("TextPlayerName")->SetText(name);
    Info()->Need("TextScore")->SetText(score < 0 ? "-" : std::to_string(score));
    Info()->Need("TextRank")->SetText(rank < 1 ? "-" : std::to_string(rank));
}

Task<> MatchmakingPlayerInfo::ShowSelf() {
    Info()->SelectPage("Type", "Self");
    ShowBackground("Show2");
    Handle<RestaurantPKProfile> season = Profile<RestaurantPKProfile>();
    RefreshUI(Profile<PlayerProfile>()->GetPlayerName(), season->Score, season->GetSelfRank());
    // The pet must have been chosen by now. The figure's task is returned as it is, so the caller
    // waits for the loading itself.
    return Need<DuelFigure>("CompInfo")->ShowSelf(RestaurantPKManager::Instance().PlayerSelectedPetId);
}

Task<> MatchmakingPlayerInfo::ShowUnknown() {
    Info()->SelectPage("Type", "Opponent");
    ShowBackground("Show");
    RefreshUI("???", -1, 0);
    return Need<DuelFigure>("CompInfo")->ShowUnknown();
}

Task<> MatchmakingPlayerInfo::UpdateOpponent(MatchmakingPlayer opponent) {
    // Ranks in match data count from 0, so 4 is shown as 5. A rank of 0 is the first place only if
    // there is a score; with a score of 0 it means no rank and becomes "-".
    const bool hasRank = opponent.Score > 0 || opponent.Rank >= 1;
    // Has to come before the next call, which moves the opponent's data away.
    RefreshUI(opponent.DisplayName, opponent.Score, hasRank ? opponent.Rank + 1 : 0);
    co_await Need<DuelFigure>("CompInfo")->ShowRival(std::move(opponent));
    PlaySound(SoundEffect::ResPKMatchmakingSuccess);
}

}  // namespace Game
