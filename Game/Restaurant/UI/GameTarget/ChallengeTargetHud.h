// The display of a wave challenge: hit points in place of a goal, the waves, the skills and the great power of the run.
#pragma once

#include <memory>

#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"

namespace Game {

class ChallengeRunTimeData;

class ChallengeTargetHud : public GameTargetHud {
public:
    using GameTargetHud::Initialize;
    void Initialize(const std::shared_ptr<ChallengeRunTimeData>& run);  // before the level's own set-up
    void ShowWillClosed();                                              // a wave is over; until …
    void RestWillClosed();
    void ShowRally(Callback callback);  // a light on the hit points, then the callback

    CLASS(ChallengeTargetHud, GameTargetHud)
};

}  // namespace Game
