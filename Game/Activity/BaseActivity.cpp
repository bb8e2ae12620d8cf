/*
 * Decides when a timed activity is shown, what a click on its entry opens, and how its data is
 * reset for the next event. For activities fed by the server, GetNewEvent passes the answer to
 * OnServerDataFetched, and UpdateLocalData clears the old event if the id has changed before it
 * takes the new dates. GetStatus works from those dates, and both the menu and OnClick follow the
 * status. Temporary flags and saved progress are cleared separately, and derived classes extend
 * both steps.
 */
#include "Game/Activity/BaseActivity.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Guard.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/PersistentStateProfile.h"

namespace Game {

int BaseActivity::MaxPassLvl() const {
    return std::max(0, Profile<RestaurantProfile>()->MaxPassLvl());
}
int BaseActivity::ScoreId() const {
    return Config<ActivityConfig>().GetCurrencyTypeByActivityName(GetActivityName());
}

DateTime BaseActivity::StartDateTime() const {
    return DateTimeUtils::Convert2DateTime(StartTime);
}

DateTime BaseActivity::EndDateTime() const {
    return DateTimeUtils::Convert2DateTime(EndTime);
}

// Seconds, positive while the moment still lies ahead.
double BaseActivity::GetStartRemainTime() const {
    return TimeKit::GetTimeSpanByDate(StartDateTime());
}
double BaseActivity::GetEndRemainTime() const {
    return TimeKit::GetTimeSpanByDate(EndDateTime());
}

bool BaseActivity::IsAssetExists() const {
    return AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels());
}

// Hands over what the player has earned but not yet taken, so that it outlives the event.
void BaseActivity::KeepUncollected() {
    if (const std::vector<Reward> left = TakeUncollected(); !left.empty()) Profile<LeftPresentsProfile>()->Keep(left);
}

void BaseActivity::ClearData() {
    // Has to come first: afterwards the event's id, dates and score are gone.
    KeepUncollected();
    ClearTempData();
    ClearProfileData();
}
void BaseActivity::ClearTempData() {
    LastScore = 0;
    // A new event may open its window by itself again.
    AutoOpenWindow = true;
    IsGetJoinInReward = false;
}
void BaseActivity::ClearProfileData() {
    EventId = -1;
    StartTime = EndTime = "";
    Score = RequirementToJoin = 0;
}

// The progress keeps the end of the event that has last invited its player.
static std::shared_ptr<PersistentStateEntity> LastInvitation(const BaseActivity& event) {
    const int id = Config<ActivityConfig>().GetIdByActivityName(event.GetActivityName());
    return Profile<PersistentStateProfile>()->FindOrCreateFileById(id);
}
void BaseActivity::Initialize() {
    // The same end means that the player was already invited to this very event in an earlier
    // session. Another event has a different end and invites anew.
    if (!EndTime.empty() && LastInvitation(*this)->RecordTime == EndDateTime().UnixSeconds()) AutoOpenWindow = false;
}
void BaseActivity::ChangeAutoOpenWindow(bool state) {
    AutoOpenWindow = state;
    // Allowing the window again, or having no event, stores -1 in place of an end.
    LastInvitation(*this)->RecordTime = state || EndTime.empty() ? -1 : EndDateTime().UnixSeconds();
    Profile<PersistentStateProfile>()->SaveToCache();
}

// Fills in a missing name: from EventName if there is one, else from a newly made object of the
// same class, whose default it takes. Nothing is saved when neither has a name.
void BaseActivity::FixErrorData() {
    if (!ActivityName.empty()) return;
    ActivityName = EventName;
    if (ActivityName.empty())  // saved before the event had a name
        if (auto* entry = ClassRegistry::Find(ClassName()); entry && entry->Create)
            if (std::unique_ptr<Reflected> fresh(entry->Create()); auto* event = dynamic_cast<BaseActivity*>(fresh.get()))
                ActivityName = event->ActivityName;
    if (!ActivityName.empty()) SaveToCache();
}

bool BaseActivity::CanDisplayMenu() const {
    ActivityStatus status = GetStatus();
    return status != ActivityStatus::Unavailable && status != ActivityStatus::IsMissedThisEvent;
}

// Missing assets come first, since the windows need them; such a click only starts the download.
// The windows open on their own, and nothing here waits for them.
void BaseActivity::OnClick(Handle<SideMenuButton>) {
    if (UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels())) return;
    switch (GetStatus()) {
        case ActivityStatus::Unavailable:
        case ActivityStatus::IsActive:
        case ActivityStatus::IsJustShow: UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach(); break;
        case ActivityStatus::NoQualifyJoin:
        case ActivityStatus::IsWaitJoin: UIWindowHelper::OpenActivityPreviewWindow(GetActivityName()).Detach(); break;
        case ActivityStatus::InSettle: ShowSettleTips(); break;
        case ActivityStatus::SettledAndWaitReceiveRewards: OpenRankTopWindow(); break;
        case ActivityStatus::IsMissedThisEvent: OpenMissEventWindow(); break;
        case ActivityStatus::WaitingActive:
        case ActivityStatus::SettledButNoReward: break;
    }
}

void BaseActivity::ShowSettleTips() {
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("GUILD_TITLE_COUNTING"));
}

void BaseActivity::OpenRankTopWindow() {
    UIWindowHelper::OpenServerActivityRankTopWindow(GetActivityName()).Detach();
}

// The event ended while its entry stood in the town. Once the player knows, the entry goes.
void BaseActivity::OpenMissEventWindow() {
    Callback close = [self = Handle<BaseActivity>(this)] {
        // Asked again on closing, because a new event may have arrived while the window was open.
        // The handle covers the case that the activity itself is gone by then.
        if (self && !self->CanDisplayMenu()) CloseEntry(*self);
    };
    Windows()
        .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TITLE"),
                                 .Tips = StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TIPS"),
                                 .HideCloseButton = true,
                                 .CloseCallback = close,
                                 .ShowConfirmButton = true,
                                 .ConfirmButtonTitle = StringUtils::GetLocalizedString("BUTTON_OK")})
        .Detach();
}

// Events of the server

ActivityStatus ServerActivity::GetStatus() const {
    // The empty end is tested first, so that no date is made from it.
    const bool isRunning = !EndTime.empty() && CanJoinIn() && GetEndRemainTime() > 0;
    return isRunning ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

// Asks again when nothing was fetched yet, when the data is older than the activity's dead time,
// or when the event is over and the last answer is more than ten minutes old. With a dead time of
// 30, an answer from 31 minutes ago is too old.
bool ServerActivity::NeedUpdateData() const {
    constexpr double MinutesAfterEnd = 10;  // the next one may have begun; a phone may keep the game alive for days
    if (!IsDataFetched) return true;
    // The last update lies in the past and gives a negative span, hence the absolute value.
    const double minutes = std::abs(TimeKit::GetTimeSpanByDate(LastUpdateTime)) / 60;
    const int deadTime = Config<ActivityConfig>().GetDeadTimeByActivityName(GetActivityName());
    // A negative dead time turns off the refresh by age.
    return (deadTime >= 0 && minutes > deadTime) || (GetEndRemainTime() <= 0 && minutes > MinutesAfterEnd);
}

// Without an event the question still counts as answered, which stops NeedUpdateData from asking
// at once, but not as a success.
void ServerActivity::OnServerDataFetched(const InGameEvent* event) {
    // Remembered now, because taking over the event replaces it.
    const int lastEvent = EventId;
    if (event) {
        UpdateLocalData(*event);
        IsSuccessfullyFetchedData = true;
    }
    IsDataFetched = true;  // only now, since a new event clears both
    LastUpdateTime = TimeKit::GetServerTimeUtc();
    if (EventId != lastEvent) Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
}

void ServerActivity::UpdateLocalData(const InGameEvent& event) {
    // Before the new id is set, since clearing resets it to -1. With the same id the score stays
    // and only the dates are renewed.
    if (event.EventId != EventId) ClearData();
    EventId = event.EventId;
    UpgradeDateTime(event);
}

void ServerActivity::UpgradeDateTime(const InGameEvent& event) {
    StartTime = DateTimeUtils::ToUnifiedString(TimeKit::GetDateTime(event.StartTime));
    EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetDateTime(event.EndTime));
}

GetInGameEventRequest ServerActivity::Question() {
    GetInGameEventRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.LevelPlayed = std::max(0, Profile<RestaurantProfile>()->MaxPassLvl());
    return request;
}

Task<> ServerActivity::GetNewEvent() {
    // On each early return IsDataFetched stays as it was, so an activity that has never had an
    // answer will ask again.
    if (!ServerExchange::HasServer()) co_return;
    GetInGameEventRequest request = Question();
    request.QueryEvents[GetActivityName()] = -1;
    // The activity has to live until the answer arrives, because the code after this still uses
    // it.
    auto answer = co_await ServerHttpApi::GetInGameEvents(request);
    if (!answer) co_return;
    for (const InGameEvent& event : answer->InGameEvents)
        if (event.ActivityName == GetActivityName())
            Guarded("taking over an event", [&] { OnServerDataFetched(&event); });
}

void ServerActivity::ClearTempData() {
    BaseActivity::ClearTempData();
    IsDataFetched = IsSuccessfullyFetchedData = false;
}
void ServerActivity::ClearProfileData() {
    BaseActivity::ClearProfileData();
    IsJoined = false;
    RequirementToShow = -1;
}

}  // namespace Game
