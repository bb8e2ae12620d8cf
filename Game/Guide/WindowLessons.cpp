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
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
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
    if (!isOpening || step.HighLights.empty() || step.HighLights[0].GUIType != GUIType::Toolkit) co_return;
    const std::string& path = step.HighLights[0].TargetPath;
    if (path.empty()) co_return;  // whoever gives the lesson points at something himself
    const std::string name = path.substr(0, path.find('/'));
    if (!Windows().FindUIView(name) && UIRoot::Get().Find(name)) co_return;  // lies below all windows
    constexpr double Patience = 5;
    double end = Clock::UnscaledTime() + Patience;
    co_await Until([=] { return Windows().IsShowingWindow(name) || Clock::UnscaledTime() > end; });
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

// With the lesson's gift it is enough for one.
REGISTER(GuideCondition{{Lessons::Combining}, [] {
                            constexpr int CoinsNeeded = 100;
                            return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::BoosterUpgrades) &&
                                   Profile<CurrencyProfile>()->GetCurrencyNumById(
                                       Config<CurrencyConfig>().CurrentCityCoin()) >= CoinsNeeded;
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
REGISTER(GuideTarget{{Lessons::PiecesOfBooster}, FirstReward<&CommonRewardItem::CheckIsFragmentToConsumable>});

}  // namespace
}  // namespace Game
