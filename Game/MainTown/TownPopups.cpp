#include "Game/MainTown/TownPopups.h"

#include <algorithm>
#include <map>
#include <set>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/RestaurantEntry.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PersistentStateProfile.h"

namespace Game {

static constexpr int LevelThatShowsUpgrades = 21002051;

void ModalWindowQueue::Enqueue(ModalWindow window, int index, bool canRepeat) {
    if (!canRepeat && HasWindow(window.Name)) return;
    int count = PopupWindowsCount();
    if (index == AtEnd || index > count) index = count;
    Log::Debug(Format("添加一个自动弹出界面 windowName = {0}, index = {1}", window.Name, index));
    _popupWindows.insert(_popupWindows.begin() + index, std::move(window));
}

bool ModalWindowQueue::HasWindow(std::string_view name) const {
    return Windows().FindUIView(name) ||
           std::ranges::find(_popupWindows, name, &ModalWindow::Name) != _popupWindows.end();
}

void ModalWindowQueue::RemoveWindow(std::string_view name) {
    std::erase_if(_popupWindows, [name](const ModalWindow& window) { return window.Name == name; });
}

ModalWindow ModalWindowQueue::DequeueWindow() {
    if (_popupWindows.empty()) return {};
    ModalWindow next = std::move(_popupWindows.front());
    _popupWindows.erase(_popupWindows.begin());
    return next;
}

static Handle<ModalWindowTrigger> g_ofThisVisit;

// Also those that are won again: whoever has come to the last level plays on.
static int WonLevels() {
    return Profile<PlayerBehaviorProfile>()->WonLevels();
}

// One thing between two levels: what a won one teaches comes alone, also when it leads out of the town and back.
static int g_taughtAfter = -1;  // so many won levels

bool ModalWindowTrigger::TakeOffer() {
    return !g_ofThisVisit || !std::exchange(g_ofThisVisit->_hasOffered, true);
}

ModalWindowTrigger::ModalWindowTrigger() {
    g_ofThisVisit = this;
    using namespace MessageKey;
    Messages().RegisterMessage(UIView_OnViewDidClose, this, &ModalWindowTrigger::OnViewDidClose);
    Messages().RegisterMessage(ReceivingWindow_ClaimBox, this, &ModalWindowTrigger::OnUpgradesClaimed);
    Messages().RegisterMessage(ModalWindow_EnqueueLevelSelectWindow, this,
                               &ModalWindowTrigger::EnqueueLevelSelectWindow);
    Messages().RegisterMessage(MainTown_AfterGameWinCheckOpenWindow, this, &ModalWindowTrigger::OnGameWon);
    OnGoToScene(this, [this](const std::string&) { JumpSceneHandler(); });
    Messages().RegisterMessage(Guide_Close, this, [] { g_taughtAfter = WonLevels(); });
    Messages().RegisterMessage(ModalWindow_ClearQueue, this, &ModalWindowTrigger::ClearWindowQueue);
}

// What the town has last asked by itself, beside the invitations of events, which have their own numbers.
static constexpr int Sales = 1, Upgrades = 2, Offers = 3;

static std::shared_ptr<PersistentStateEntity> LastSale() {
    return Profile<PersistentStateProfile>()->FindOrCreateFileById(Sales, 0);
}
static bool MaySell() {
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::WelcomeOffer) &&
           !TimeKit::IsSameDay(TimeKit::GetDateTime(LastSale()->RecordTime), TimeKit::GetServerTimeUtc());
}
static void RememberSale() {
    LastSale()->RecordTime = TimeKit::GetServerUnixTime();
    Profile<PersistentStateProfile>()->SaveToCache();
}

// Whoever has won a level wants the next one, so invitations let some levels pass. When the game starts there is time.
static constexpr int LevelsBetweenOffers = 4;

static std::shared_ptr<PersistentStateEntity> LastOffer() {
    return Profile<PersistentStateProfile>()->FindOrCreateFileById(Offers, -LevelsBetweenOffers);
}
static bool MayOffer() {
    const Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const LevelInfo& last = ChosenLevel();
    if (last.LevelId() <= 0 || !last.Rules().PaysCityCoins || !progress->LastGameWin) return true;
    const int64_t since = WonLevels() - LastOffer()->RecordTime;
    const auto record = Profile<PlayerBehaviorProfile>()->GetMissionData(last.LevelId());
    const bool isNew = last.LevelId() == progress->LevelId && (!record || record->MissionCompletedCount < 2);
    const bool opensSomething =
        isNew && (progress->IsPassedAllLevelOnRegion(progress->MaxPassRegionId()) ||
                  std::ranges::any_of(Config<SystemUnlockConfig>().AllEntries(), [&](const SystemUnlockEntry& feature) {
                      return feature.Level == progress->LevelId;
                  }));
    return !opensSomething && g_taughtAfter != WonLevels() && (since < 0 || since >= LevelsBetweenOffers);
}
static bool IsLessonDue() {
    const std::string level = std::to_string(Profile<RestaurantProfile>()->LevelId);
    const std::vector<std::string> here{MainMapWindow::ClassViewName, level};
    auto isDue = [&here](const GuideEntry& lesson) {
        return lesson.TriggerType == TriggerGuideType::FirstInPanel && lesson.TriggerParam == here &&
               !Guides().CheckGuideComplete(lesson.Id) && !Profile<GuideProfile>()->HasSeen(lesson.Id);
    };
    return !DebugProfile::IsSkipAllGuide && std::ranges::any_of(Config<GuideConfig>().AllEntries(), isDue);
}

static void RememberOffer() {
    LastOffer()->RecordTime = WonLevels();
    Profile<PersistentStateProfile>()->SaveToCache();
}

Task<> ModalWindowTrigger::Ask(int firstTurn, int lastTurn) {
    if (IsLessonDue()) g_taughtAfter = WonLevels();
    const bool mayOffer = MayOffer();
    std::vector<const TownPopup*> due;
    for (const TownPopup& popup : Registered<TownPopup>::All())
        if (popup.Turn >= firstTurn && popup.Turn <= lastTurn) due.push_back(&popup);
    std::ranges::stable_sort(due, {}, &TownPopup::Turn);
    for (const TownPopup* popup : due) {
        int before = PopupWindowsCount();
        if (!popup->IsOwed && (!mayOffer || before > 0 || _hasOffered || (popup->IsSale() && !MaySell()))) continue;
        auto ask = [this, popup](KeepCaptures) -> Task<> { co_await popup->Enqueue(*this); };
        if (auto error = co_await ErrorOf(StartTask(ask))) LogError("asking what pops up in the town", error);
        if (popup->IsOwed || PopupWindowsCount() == before) continue;
        _hasOffered = true;
        RememberOffer();
        if (popup->IsSale()) RememberSale();
    }
}

Task<> ModalWindowTrigger::InitializeWindowQueue_DialogueEnd() {
    TouchHold hold;
    co_await Ask(0, TownPopup::AfterLessons - 1);
}
Task<> ModalWindowTrigger::InitializeWindowQueue_GuideEnd() {
    return Ask(TownPopup::AfterLessons, TownPopup::AfterLessons);
}

// Opening

Task<> ModalWindowTrigger::Trigger() {
    co_await Milliseconds(10);
    if (CanOpenWindow()) co_await OpenWindow();
}

Task<> ModalWindowTrigger::ShowAll() {
    auto listener = std::make_unique<Object>();
    co_await Answered([&](TaskSource<> ended) {
        Messages().RegisterMessage(MessageKey::ModalWindow_EndOfQueueCheck, LifeId(*listener),
                                   [ended] { ended.Set(); });
        Trigger().Detach();
    });
}

Task<> ModalWindowTrigger::OpenWindow() {
    ModalWindow next = _queue.DequeueWindow();
    if (next.Name.empty()) {
        Messages().DispatchMessage(MessageKey::ModalWindow_EndOfQueueCheck);
        co_return;
    }
    Log::Debug(Format("开始自动弹出界面 windowName = {0}, 剩余等待弹出界面数量 = {1}", next.Name, PopupWindowsCount()));
    bool isThere = false;
    {
        _isOpeningWindow = true;
        AtScopeEnd done([trigger = Handle<ModalWindowTrigger>(this)] {
            if (trigger) trigger->_isOpeningWindow = false;
        });
        try {
            isThere = co_await next.Open();
        } catch (...) {
            LogError("opening " + next.Name, std::current_exception());
        }
    }
    if (!isThere) co_await Trigger();  // nothing will close
}

bool ModalWindowTrigger::CanOpenWindow() const {
    if (Windows().IsOpening()) return false;
    auto isKept = [](const char* why) {
        Log::Debug(why);
        return false;
    };
    if (DialogueManager::Instance()->InDialogue()) return isKept("正在剧情中, 不打开自动弹窗");
    if (Guides().IsInGuide()) return isKept("正在引导中, 不打开自动弹窗");
    if (_isOpeningWindow) return isKept("有界面正在打开中, 不打开自动弹窗");
    Handle<UIWindowView> top = Windows().GetTopWindow();
    return !top || top.As<MainMapWindow>() || top.As<DecorationMainWindow>() || isKept("界面正在显示, 不打开自动弹窗");
}

void ModalWindowTrigger::OnViewDidClose(const Handle<IUIView>& view) {
    if (view && view->AutoCheckWindowQueue) Trigger().Detach();
}

void ModalWindowTrigger::JumpSceneHandler() {
    if (PopupWindowsCount() > 0) Log::Debug("跳转场景 清空自动弹窗");
    ClearWindowQueue();
}

// What levels and deliveries lead to

void ModalWindowTrigger::EnqueueLevelSelectWindow(const LevelParam& level) {
    // Its opener asks for stories and content first, and may decide against it.
    auto open = [level]() -> Task<bool> {
        UIWindowHelper::OpenLevelSelectWindow(level.levelId, level.levelType);
        co_return true;
    };
    _queue.Enqueue({LevelSelectWindow::ClassViewName, open}, ModalWindowQueue::AtEnd, false);
}

// The work table lets some levels pass before it offers itself again; a house's sign tells of upgrades all the time.
static constexpr int LevelsBetweenUpgrades = 8;

static std::shared_ptr<PersistentStateEntity> LastUpgrades() {
    return Profile<PersistentStateProfile>()->FindOrCreateFileById(Upgrades, -LevelsBetweenUpgrades);
}
static bool MayOfferUpgrades() {
    const int64_t since = WonLevels() - LastUpgrades()->RecordTime;
    return since < 0 || since >= LevelsBetweenUpgrades;
}
static void RememberUpgrades() {
    LastUpgrades()->RecordTime = WonLevels();
    Profile<PersistentStateProfile>()->SaveToCache();
}

void ModalWindowTrigger::OnUpgradesClaimed(const std::vector<std::shared_ptr<UpgradableEntityEntry>>& claimed) {
    std::map<int, int> moreIngredients;  // than devices, by restaurant
    for (const auto& upgrade : claimed) moreIngredients[upgrade->GetRestaurantId()] += upgrade->IsIngredient() ? 1 : -1;
    // Each goes to the front, so the last one here opens first.
    for (auto restaurant = moreIngredients.rbegin(); restaurant != moreIngredients.rend(); ++restaurant)
        EnqueueWindow<WorkTableUpgradeWindow>(
            {.RegionId = restaurant->first, .PageIndex = restaurant->second > 0 ? 1 : 0}, 0, true);
    RememberUpgrades();
}

// Whether coins have come for something that was too expensive when the upgrades last opened by themselves.
static bool CanPayMore(const RestaurantEntry& restaurant, int coins) {
    static LifeId progress;
    static std::set<int> offered;
    if (std::exchange(progress, Profile<RestaurantProfile>().Life()) != Profile<RestaurantProfile>().Life())
        offered.clear();
    std::set<int> payable;
    for (const auto* entities : {&restaurant.Devices, &restaurant.Ingredients})
        for (const auto& entity : *entities)
            if (entity->CanUpgrade(coins)) payable.insert(entity->Id * 10 + entity->Level);
    const bool isMore = !std::ranges::includes(offered, payable);
    if (isMore) offered = std::move(payable);
    return isMore;
}

void ModalWindowTrigger::OnGameWon(const LevelParam& next, int lastLevelId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(next.levelId);
    if (!level) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (!_queue.HasWindow(ReceivingWindow::ClassViewName) && RestaurantDoors::IsOnDevice(level->Region)) {
        int coins = Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());
        const bool hasMore = g_taughtAfter != WonLevels() && MayOfferUpgrades() &&
                             CanPayMore(*progress->GetRestaurantEntryByRegionId(level->Region), coins);
        if (hasMore || progress->LevelId == LevelThatShowsUpgrades) {
            EnqueueWindow<WorkTableUpgradeWindow>({.RegionId = level->Region, .IsFromLevelSelectWindow = true});
            RememberUpgrades();
        }
    }
    bool isNextOpen = Profile<BuildingProfile>()->CheckRestaurantBuildingUnlockByRegionId(level->Region);
    if (RulesOf(next.levelType).FollowsTown && lastLevelId != -1 && !isNextOpen)
        EnqueueWindow<LevelScoreWindow>(LevelScoreWindowData{Config<LevelConfig>().GetRegionById(lastLevelId)});
    else
        EnqueueLevelSelectWindow(next);
}

static bool HasDelivery() {
    return Profile<RestaurantProfile>()->CheckCanReceivingByCurCityId();
}
REGISTER(TownPopup::When<ReceivingWindow>(HasDelivery, TownPopup::AfterLessons).Owed());

static Task<> CelebrateCompleted(ModalWindowTrigger& town) {
    int completed = Profile<RestaurantProfile>()->GetShowComplateRestaurantId();
    if (completed > 0) town.EnqueueWindow<RestaurantComplateWindow>(RestaurantComplateParam{completed});
    return {};
}
REGISTER(TownPopup{CelebrateCompleted, 23, true});

}  // namespace Game
