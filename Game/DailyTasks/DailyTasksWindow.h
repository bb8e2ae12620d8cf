// Daily tasks, weekly tasks and achievements, a page each. It opens on the first page that has something to claim.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonRewardTip;
struct Reward;

ENUM(PageType, DailyTaskPage, WeeklyTaskPage, AchievementPage)

struct DailyTasksWindowParameter {
    std::optional<PageType> DefaultPage;
};

class DailyTasksWindow : public Window<DailyTasksWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(DailyTasksWindowParameter data) override;
    void CloseWindow() override;
    WINDOW(DailyTasksWindow)

protected:
    void OnShown() override;

private:
    void RefreshPage();
    void ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> anchor);
    void HideRewardTips();
    void OnGetReward(const std::vector<Reward>& rewards, const std::string& channel, const Value& source);

    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<CommonRewardTip> _rewardTip;
};

}  // namespace Game
