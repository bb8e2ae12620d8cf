// A bubble with what is in a chest or a gift. It hides after a while, or when another one shows. Whoever shows it puts
// it beside what was touched.
#pragma once

#include <string>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonRewardTip : public UIComponent {
public:
    enum class ShowState { Hide, Show };
    static constexpr float DelayHideTime = 3;  // seconds of game time
    bool IsShow() const { return _showState == ShowState::Show; }
    bool IsHide() const { return _showState == ShowState::Hide; }

    void Initialized(const std::vector<Reward>& rewards) { SetRewardList(rewards); }  // without showing it
    void SetRewardList(const std::vector<Reward>& rewards);
    void SetRewardList(const std::vector<RangedReward>& rewards);
    void SetCellSpacing(float gap);

    void Show(int rewardId, int count = 1, bool playAnim = true);
    void Show(const std::vector<Reward>& rewards, bool playAnim = true);  // nothing happens without any
    void Show(const std::vector<RangedReward>& rewards, bool playAnim = true);
    void Show(bool playAnim = true);  // with the rewards that it has
    void Hide(bool playAnim = true);
    void ImmediatelyHide();

protected:
    void Constructed() override;

private:
    struct Cell {
        Reward Shown;
        std::string Amount;
    };
    void SetCells(const std::vector<Cell>& cells);
    void DelayHide();
    void OnOtherTipShow(Handle<CommonRewardTip> tip);
    void HideByMissage();

    ShowState _showState = ShowState::Hide;
    Handle<UIList> _listReward;
    Tween _countdown;
};

}  // namespace Game
