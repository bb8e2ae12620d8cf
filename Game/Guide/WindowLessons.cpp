// What lessons in windows point at: the item of a list by its id, the level that comes next, a window that still opens.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/ChristmasMap/RoadLessons.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/GuideTargets.h"
#include "Game/Guide/Lessons.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BoosterCombination.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsSynthesis.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItem.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {
namespace {

// The window was asked for by the touch before, or its player has closed it again: then the lesson goes on without it.
Task<> WaitForWindow(const GuideEntry& step) {
    using enum TriggerGuideType;
    const bool isOpening = step.TriggerType == FinishLastGuide || step.TriggerType == FirstInPanel;
    const std::string window = isOpening ? GuideTargets::WindowOf(step) : "";
    if (window.empty()) co_return;
    constexpr double Patience = 5, BeforeOpening = 1;
    const double begin = Clock::UnscaledTime();
    double busy = begin;
    co_await Until([=]() mutable {
        const double now = Clock::UnscaledTime();
        if (Windows().IsOpening() || Windows().FindUIView(window)) busy = now;
        return Windows().IsShowingWindow(window) || now - busy > BeforeOpening || now - begin > Patience;
    });
}
REGISTER(GuidePreparation{{}, WaitForWindow});

// Several doors of the town may open at once. Rosa shows one after each won level; those that can wait, do.
struct {
    LifeId Progress;
    int LevelId = 0;
} g_lastDoor;
REGISTER(GuidePreparation{{Lessons::WardrobeDoor, Lessons::Album, Lessons::Tasks, Lessons::HomeDoor, Lessons::GuildDoor,
                           Lessons::DuelDoor, Lessons::SeasonPass, Lessons::ActivityPass, Lessons::FeastEntry,
                           Lessons::RoadEntry, Lessons::CakeEntry, Lessons::FlowerEntry},
                          [](const GuideEntry&) -> Task<> {
                              Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
                              g_lastDoor = {progress.Life(), progress->LevelId};
                              return {};
                          }});
REGISTER(GuideCondition{{Lessons::GuildDoor, Lessons::DuelDoor, Lessons::SeasonPass, Lessons::ActivityPass,
                         Lessons::FeastEntry, Lessons::RoadEntry, Lessons::CakeEntry, Lessons::FlowerEntry},
                        [] {
                            Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
                            return g_lastDoor.Progress != progress.Life() || g_lastDoor.LevelId != progress->LevelId;
                        }});

template <class T, class Fits>
Handle<UIObject> FirstOf(const Handle<UIComponent>& list, Fits fits) {
    for (const Handle<T>& item : list->ChildrenOf<T>())
        if (fits(*item)) return item;
    return nullptr;
}

static int64_t Coins() {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());
}
// With the lesson's gift it is enough for one. Whoever has spent that waits until he has enough of his own.
REGISTER(GuideCondition{{Lessons::Combining}, [] {
                            constexpr int CoinsNeeded = 100;
                            if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::BoosterUpgrades))
                                return false;
                            if (!Profile<GuideProfile>()->HasGranted(Lessons::Combining)) return Coins() >= CoinsNeeded;
                            return BoosterCombination(Boosters::OrganicFood).CanBePaid() &&
                                   Profile<ConsumablesProfile>()->GetCount(Boosters::OrganicFood) >=
                                       BoosterCombination::Used;
                        }});
REGISTER(GuideCondition{{Lessons::FirstUpgrade}, [] {
                            auto griddle = Profile<RestaurantProfile>()->GetUpgradableEntryById(FirstKitchen::Griddle);
                            return !Profile<GuideProfile>()->HasGranted(Lessons::FirstUpgrade) || griddle->Level > 1 ||
                                   griddle->CanUpgrade(static_cast<int>(Coins()));
                        }});

REGISTER(GuideListItem{{}, [](const Handle<UIComponent>& list, int id) {
                           return FirstOf<WorkTableItem>(list, [id](const auto& item) { return item.Id() == id; });
                       }});
REGISTER(GuideListItem{{}, [](const Handle<UIComponent>& list, int id) {
                           return FirstOf<PropsItemComp>(list, [id](const auto& item) { return item.Id() == id; });
                       }});

REGISTER(GuideTarget{{Lessons::FirstLevelList}, []() -> Handle<UIObject> {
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
    if (auto window = Windows().FindUIView<CommonRewardWindow>()) rewards = window->RewardItemList();
    auto found = std::ranges::find_if(rewards, [](const auto& item) { return item && ((*item).*Fits)(); });
    return found == rewards.end() ? nullptr : *found;
}
REGISTER(GuideTarget{{Lessons::Pieces}, FirstReward<&CommonRewardItem::CheckIsFragment>});
REGISTER(GuideTarget{{Lessons::PiecesOfBooster, Lessons::WholeBooster},
                     FirstReward<&CommonRewardItem::CheckIsFragmentToConsumable>});

}  // namespace
}  // namespace Game
