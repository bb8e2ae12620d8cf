// Thanks the player for updating the game, once for each newer version.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Game {

class UpdateVersionRewardWindow : public Window<>, public IClosableWindow {
public:
    static bool IsDue();

    Task<> Initialize() override;
    void CloseWindow() override;  // whichever way it closes, the player has his reward
    WINDOW(UpdateVersionRewardWindow)

private:
    void SetTextContent();
    void SetReward();

    Handle<UIComponent> _panel;
    LentHeroine _heroine;
    std::vector<Reward> _rewards;
    bool _isRewarded = false;
};

}  // namespace Game
