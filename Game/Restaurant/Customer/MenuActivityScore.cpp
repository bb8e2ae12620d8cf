/*
 * Plays a badge's two animations and reports its score: Settle sends 1 when EventName matches the
 * ActivityName in the player's SmileyRankProfile, otherwise 0.
 */
#include "Game/Restaurant/Customer/MenuActivityScore.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

REGISTER_CLASS(MenuActivityScore);

Task<> MenuActivityScore::PlayGetAnimation() {
    co_await PlayAndWait(SkeletalAnimation, "show");
}

Task<> MenuActivityScore::PlayFadeAnimation(Handle<MenuActivityScore> badge) {
    co_await PlayAndWait(badge->SkeletalAnimation, "fade");
    // The badge may have gone during the animation, so the handle is asked again before its object
    // is destroyed.
    if (badge) badge->GetObject().Destroy();
}

int MenuActivityScore::SettleScore() const {
    return EventName == Profile<SmileyRankProfile>()->ActivityName ? 1 : 0;
}

void MenuActivityScore::Settle() {
    Messages().DispatchMessage(MessageKey::SmileyRank_GetScoreInGame, SettleScore(), this);
}

}  // namespace Game
