#include "Game/Activity/ActivityManager.h"

#include <algorithm>
#include <cstdlib>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER_CLASS(ActivityManager);

void ActivityManager::Init() {
    for (const Handle<IActivity>& activity : Activities())
        Guarded("starting an event", [&] { activity->Initialize(); });
}

Task<> ActivityManager::GetAllServerActivityData() {
    constexpr double PatienceSeconds = 2;
    if (!ServerExchange::HasServer() || !NetworkHelper::CheckConnections()) co_return;
    GetInGameEventRequest request = ServerActivity::Question();
    Events asking;
    for (const Handle<IActivity>& activity : Activities()) {
        auto scheduled = activity.As<IActivityServer>();
        if (!scheduled || !scheduled->NeedUpdateData()) continue;
        asking.push_back(activity);
        request.QueryEvents[activity->GetActivityName()] = scheduled->GetQueryId();
    }
    if (asking.empty()) co_return;

    Task<> answer = AskAbout(std::move(asking), std::move(request));
    const double end = Clock::UnscaledTime() + PatienceSeconds;
    co_await Until([answer, end] { return answer.IsDone() || Clock::UnscaledTime() >= end; });
}

// Who starts the game with his clock set ahead would find the days of all events open; with one that is behind he would
// be faster than everybody else.
static void CorrectClock(int64_t serverTime) {
    constexpr int64_t Tolerated = 300;
    if (DebugProfile::IsClockAhead || serverTime <= 0) return;
    const int64_t before = TimeKit::GetServerUnixTime();
    if (std::abs(before - serverTime) > Tolerated) TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(serverTime));
    Messages().DispatchMessage(MessageKey::GameSave_ClockSetRight, before);
}

Task<> ActivityManager::AskAbout(Events asking, GetInGameEventRequest request) {
    auto answer = co_await ServerHttpApi::GetInGameEvents(request);
    if (!answer) co_return;
    CorrectClock(answer->ServerTime);
    TakeOver(asking, answer->InGameEvents);
}

// A record that can't be read is the trouble of its own event alone.
void ActivityManager::TakeOver(const Events& asking, const std::vector<InGameEvent>& events) {
    for (const Handle<IActivity>& activity : asking) {
        if (!activity) continue;
        auto event = std::ranges::find(events, activity->GetActivityName(), &InGameEvent::ActivityName);
        Guarded("taking over an event", [&] {
            activity.As<IActivityServer>()->OnServerDataFetched(event == events.end() ? nullptr : &*event);
        });
    }
    FetchAssets(asking, events);
}

// Beside the game, so that an event is there when the player first taps it. Not over mobile data.
void ActivityManager::FetchAssets(const Events& asking, const std::vector<InGameEvent>& events) {
    if (!NetworkHelper::IsWifi()) return;
    AssetTags labels;
    for (const Handle<IActivity>& activity : asking)
        if (activity &&
            std::ranges::find(events, activity->GetActivityName(), &InGameEvent::ActivityName) != events.end())
            for (const std::string& label : activity->GetAssetLabels())
                if (std::ranges::find(labels, label) == labels.end()) labels.push_back(label);
    if (!labels.empty()) AssetUpdateHelper::Instance().CheckAssetIsLackAndDownload(labels, false);
}

static Task<> AskForEvents() {
    return PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData();
}
REGISTER(TownVisit{TownVisit::Building, AskForEvents});

// Two of the same priority go by name, since files register in no certain order.
std::vector<Handle<IActivity>> ActivityManager::Activities() const {
    std::vector<Handle<IActivity>> activities;
    for (const GameActivity& registered : Registered<GameActivity>::All())
        if (Handle<IActivity> activity = registered.Get()) activities.push_back(activity);
    std::ranges::sort(activities, {}, [](const Handle<IActivity>& activity) {
        return std::pair(activity->GetMenuPriority(), activity->GetActivityName());
    });
    return activities;
}

std::vector<Handle<IActivity>> ActivityManager::Shown(MenuType menu) const {
    std::vector<Handle<IActivity>> shown = Activities();
    std::erase_if(shown, [menu](const Handle<IActivity>& activity) {
        return activity->GetMenuType() != menu || !activity->CanDisplayMenu();
    });
    return shown;
}

Handle<IActivityScoreInLevel> ActivityManager::GetShowInGameActivity() const {
    auto activity = GetActivity<IActivityScoreInLevel>();
    return activity && activity->ShowScoreInGame() ? activity : nullptr;
}

std::vector<Handle<IActivityScore>> ActivityManager::GetAllShowInGameWinActivity() const {
    std::vector<Handle<IActivityScore>> scored;
    for (const Handle<IActivity>& activity : Activities())
        if (auto found = activity.As<IActivityScore>();
            found && found->ShowInGameWinWindow() && found->ScoreInGame() > 0)
            scored.push_back(found);
    return scored;
}

}  // namespace Game
