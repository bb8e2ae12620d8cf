#include "Game/Activity/BaseActivity.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

DateTime BaseActivity::StartDateTime() const {
    return DateTimeUtils::Convert2DateTime(StartTime);
}

DateTime BaseActivity::EndDateTime() const {
    return DateTimeUtils::Convert2DateTime(EndTime);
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

}  // namespace Game
