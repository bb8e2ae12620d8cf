#include "Game/Restaurant/Customer/MenuActivityScore.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"

namespace Game {

REGISTER_CLASS(MenuActivityScore);

Task<> MenuActivityScore::PlayGetAnimation() {
    co_await PlayAndWait(SkeletalAnimation, "show");
}

Task<> MenuActivityScore::PlayFadeAnimation(Handle<MenuActivityScore> badge) {
    co_await PlayAndWait(badge->SkeletalAnimation, "fade");
    if (badge) badge->GetObject().Destroy();
}

int MenuActivityScore::SettleScore() const {
    return EventName == "smiley_rank" ? 1 : 0;
}

void MenuActivityScore::Settle() {
    Messages().DispatchMessage(MessageKey::SmileyRank_GetScoreInGame, SettleScore(), this);
}

}  // namespace Game
