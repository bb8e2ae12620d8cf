#include "Game/Activity/BaseActivity.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

DateTime BaseActivity::StartDateTime() const {
    return DateTimeUtils::Convert2DateTime(StartTime);
}

DateTime BaseActivity::EndDateTime() const {
    return DateTimeUtils::Convert2DateTime(EndTime);
}

double BaseActivity::GetStartRemainTime() const {
    return TimeKit::GetTimeSpanByDate(StartDateTime());
}
double BaseActivity::GetEndRemainTime() const {
    return TimeKit::GetTimeSpanByDate(EndDateTime());
}

bool BaseActivity::IsAssetExists() const {
    return AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels());
}

void BaseActivity::ClearData() {
    ClearTempData();
    ClearProfileData();
}
void BaseActivity::ClearProfileData() {
    EventId = -1;
    StartTime = EndTime = "";
    Score = RequirementToJoin = 0;
}

int BaseActivity::GetMenuPriority() const {
    return Config<ActivityConfig>().GetSortPriority(GetActivityName());
}

MenuType BaseActivity::GetMenuType() const {
    return Config<ActivityConfig>().GetMenuTypeByActivityName(GetActivityName());
}

bool BaseActivity::CanDisplayMenu() const {
    ActivityStatus status = GetStatus();
    return status != ActivityStatus::Unavailable && status != ActivityStatus::IsMissedThisEvent;
}

void BaseActivity::OnClick(Handle<SideMenuButton>) {
    switch (GetStatus()) {
        case ActivityStatus::Unavailable:
        case ActivityStatus::IsActive:
        case ActivityStatus::IsJustShow: UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach(); break;
        case ActivityStatus::NoQualifyJoin:
        case ActivityStatus::IsWaitJoin: UIWindowHelper::OpenActivityPreviewWindow(GetActivityName()).Detach(); break;
        case ActivityStatus::SettledAndWaitReceiveRewards:
            UIWindowHelper::OpenServerActivityRankTopWindow(GetActivityName()).Detach();
            break;
        case ActivityStatus::InSettle:
            UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("ICON_TIPS_RESULTS"));
            break;
        default: break;
    }
}

// Events of the server

bool ServerActivity::NeedUpdateData() const {
    return !IsDataFetched || GetEndRemainTime() <= 0;
}

void ServerActivity::OnServerDataFetched(const InGameEvent* event) {
    IsDataFetched = true;
    if (!event) return;
    UpdateLocalData(*event);
    IsDataFetched = IsSuccessfullyFetchedData = true;  // a new event has cleared both
}

void ServerActivity::UpdateLocalData(const InGameEvent& event) {
    const bool isNew = event.EventId != EventId;
    if (isNew) ClearData();
    EventId = event.EventId;
    UpgradeDateTime(event);
    if (isNew) Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
}

void ServerActivity::UpgradeDateTime(const InGameEvent& event) {
    StartTime = DateTimeUtils::ToUnifiedString(TimeKit::GetDateTime(event.StartTime));
    EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetDateTime(event.EndTime));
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
