// The player's smiles so far, with a gift for each full page.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"

namespace Game {

class CommonGift;
class SmileyRankProfile;

class StampBar : public UIComponent {
public:
    void Initialize(Handle<SmileyRankProfile> profile);
    bool HaveWaitClaimReward() const;
    Task<> CheckGetStageReward();  // the first that waits; ends when the player has seen what was in it
    void TakeAll();                // that wait, to be shown one after the other
    Task<> ShowTaken();

    // Each page is as long as any other, however many smiles it takes. From 0 to 1.
    static float ShareOf(const SmileyRankProfile& profile);

private:
    static constexpr float MinX = 66, MaxX = 1104, GiftPosY = 51;

    std::vector<Handle<CommonGift>> _gifts;
    std::vector<std::pair<Handle<CommonGift>, Granted>> _taken;
};

}  // namespace Game
