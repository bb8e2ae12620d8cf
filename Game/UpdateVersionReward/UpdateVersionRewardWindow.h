// Thanks the player for updating the game, once for each newer version.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIHolder;
}

namespace Game {

class UpdateVersionRewardWindow : public Window<>, public IClosableWindow {
public:
    static bool IsDue();

    Task<> Initialize() override;
    void CloseWindow() override;  // whichever way it closes, the player has his reward
    WINDOW(UpdateVersionRewardWindow)

protected:
    void OnHide() override;

private:
    void SetTextContent();
    void SetReward();
    Task<> BuildCharacter();

    Handle<UIComponent> _panel;
    Handle<UIHolder> _heroine;  // lent to this window
    std::vector<Reward> _rewards;
    bool _isRewarded = false;
};

}  // namespace Game
