#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ChallengeTargetHud);

void ChallengeTargetHud::Initialize(const std::shared_ptr<ChallengeRunTimeData>&) {
    NotBuilt("ChallengeTargetHud::Initialize");
}

void ChallengeTargetHud::ShowWillClosed() {
    NotBuilt("ChallengeTargetHud::ShowWillClosed");
}

void ChallengeTargetHud::RestWillClosed() {
    NotBuilt("ChallengeTargetHud::RestWillClosed");
}

void ChallengeTargetHud::ShowRally(Callback callback) {
    NotBuilt("ChallengeTargetHud::ShowRally");
    callback();
}

}  // namespace Game
