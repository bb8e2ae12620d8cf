// What lessons in windows point at: the item of a list by its id, the level that comes next, a window that still opens.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsSynthesis.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItem.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {
namespace {

// The window was asked for by the touch before, or its player has closed it again: then the lesson goes on without it.
template <class T>
Task<> WaitFor(const GuideEntry&) {
    constexpr double Patience = 5;
    co_await Milliseconds(500);
    double end = Clock::UnscaledTime() + Patience;
    co_await Until([end] {
        Handle<T> window = Windows().FindUIView<T>();
        return (window && window->IsShowing()) || Clock::UnscaledTime() > end;
    });
}
REGISTER(GuidePreparation{{3210041}, WaitFor<LevelScoreWindow>});
REGISTER(GuidePreparation{{3210042, 3220168}, WaitFor<LevelSelectWindow>});
REGISTER(GuidePreparation{{3220007, 3220272}, WaitFor<WorkTableUpgradeWindow>});

template <class T, class Fits>
Handle<UIObject> FirstOf(const Handle<UIComponent>& list, Fits fits) {
    for (const Handle<T>& item : list->ChildrenOf<T>())
        if (fits(*item)) return item;
    return nullptr;
}

// With Rosa's gift it is enough for one.
REGISTER(GuideCondition{{3220147}, [] {
                            constexpr int Combining = 401016, CoinsNeeded = 100;
                            return Profile<SystemProfile>()->QuerySystemIsUnlockById(Combining) &&
                                   Profile<CurrencyProfile>()->GetCurrencyNumById(
                                       Config<CurrencyConfig>().CurrentCityCoin()) >= CoinsNeeded;
                        }});

REGISTER(GuideListItem{{3220007, 3220273, 3220275}, [](const Handle<UIComponent>& list, int id) {
                           return FirstOf<WorkTableItem>(list, [id](const auto& item) { return item.Id() == id; });
                       }});
REGISTER(GuideListItem{{3220148}, [](const Handle<UIComponent>& list, int id) {
                           return FirstOf<PropsItemComp>(list, [id](const auto& item) { return item.Id() == id; });
                       }});
REGISTER(GuideListItem{
    {3220292, 3220296, 3220299, 3220302, 3220320, 3220685, 3220688}, [](const Handle<UIComponent>& list, int id) {
        return FirstOf<PropSlotComponent>(list, [id](const auto& slot) { return slot.PropId() == id; });
    }});
REGISTER(GuideListItem{{3220424}, [](const Handle<UIComponent>& list, int id) {
                           EffectType effect = Config<ConsumablesConfig>().GetEffectType(id);
                           return FirstOf<PropSlotComponent>(
                               list, [effect](const auto& slot) { return slot.EffectType() == effect; });
                       }});

REGISTER(GuideTarget{{3210041}, []() -> Handle<UIObject> {
                         Handle<LevelScoreWindow> window = Windows().FindUIView<LevelScoreWindow>();
                         const LevelEntry* next =
                             Config<LevelConfig>().QueryById(Profile<RestaurantProfile>()->GetNextLevelId(true));
                         if (!window || !next) return nullptr;
                         return window->Content()->Need<UIList>("Root/Levels")->ItemAt(next->RegionLvl - 1);
                     }});

// Among the rewards that the player has just received, wherever he sees them.
template <bool (CommonRewardItem::*Fits)() const>
Handle<UIObject> FirstReward() {
    std::vector<Handle<CommonRewardItem>> rewards;
    if (auto window = Windows().FindUIView<CommonRewardWindow>())
        rewards = window->RewardItemList();
    else if (auto win = Windows().FindUIView<GameWinWindow>())
        rewards = win->RewardItemList;
    auto found = std::ranges::find_if(rewards, [](const auto& item) { return item && ((*item).*Fits)(); });
    return found == rewards.end() ? nullptr : *found;
}
REGISTER(GuideTarget{{3220352}, FirstReward<&CommonRewardItem::CheckIsFragment>});
REGISTER(GuideTarget{{3220353, 3220355}, FirstReward<&CommonRewardItem::CheckIsFragmentToConsumable>});

}  // namespace
}  // namespace Game
