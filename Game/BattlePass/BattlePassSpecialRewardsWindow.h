// Presents what only a season brings, one after the other: the frame for the player's picture, more hearts. The player
// has them already.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/BattlePass/SeasonStages.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

enum class ConsumableType : int;

struct BattlePassSpecialRewardsWindowData {
    BattlePassRewardType RewardType = BattlePassRewardType::Golden;
    int Stage = 0;
};

class SpecialRewardsItem : public UIComponent {
public:
    void SetData(ConsumableType kind);
    std::string Description() const;
    Task<> ShowAppearAnimation();
    Task<> ShowMoveAnimation(bool toLeft);  // makes room for the next one
    void PlayFlyInBagAnimation();

private:
    void CountHeart();
    ConsumableType _kind{};
    int _currentEnergy = 5;
};

class BattlePassSpecialRewardsWindow : public Window<BattlePassSpecialRewardsWindowData>, public IClosableWindow {
public:
    Task<> Initialize(BattlePassSpecialRewardsWindowData data) override;
    void CloseWindow() override { OnContinueButtonClick(); }
    WINDOW(BattlePassSpecialRewardsWindow)

protected:
    void OnShown() override;

private:
    void OnContinueButtonClick();
    void ShowNext();  // or ends after the last one
    Task<> PlayAnimation();
    Task<> PlayFlyItemInBagAnimation();

    Handle<UIComponent> _panel;
    std::vector<Handle<SpecialRewardsItem>> _items;
    size_t _shownCount = 0;
};

}  // namespace Game
