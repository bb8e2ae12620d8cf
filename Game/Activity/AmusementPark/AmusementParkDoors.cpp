#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

void UIWindowHelper::OpenAmusementParkWindow() {
    if (CheckAssetIsLackAndDownload(Config<AmusementParkConfig>().GetAllLabel())) return;
    OpenAfterStory("ClickAmusementParkButton", OpenWindow<ActivityCenterWindow>);
}

void GoToManager::GotoAmusementPark() {
    UIWindowHelper::OpenAmusementParkWindow();
}

REGISTER(HudFeature{"BtnAmusementPark", Systems::WaveChallenges, UIWindowHelper::OpenAmusementParkWindow,
                    RedPointEventType::AmusementPark});

// Whoever comes from a run finds himself where he left the town. Else it shows itself once when a challenge has begun.
static bool IsInviting(bool afterRun) {
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::WaveChallenges) && park->AnyActivityActived() &&
           park->CanAutoOpenWindow() && park->NeedAutoOpenWindow == afterRun;
}
REGISTER(TownPopup::When<ActivityCenterWindow>([] { return IsInviting(true); }).Owed());
REGISTER(TownPopup::When<ActivityCenterWindow>([] { return IsInviting(false); }, 42));  // after all others

static bool IsAnyNew() {
    if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::WaveChallenges)) return false;
    if (RedPointEventUtil::CheckNoticState(RedPointEventType::RestaurantPK)) return true;
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    park->CheckEvent();
    return std::any_of(park->Events.begin(), park->Events.end(),
                       [](const auto& event) { return event->CheckNeedShowRedPoint(); });
}
REGISTER(Badge{RedPointEventType::AmusementPark, {}, IsAnyNew});

REGISTER(Badge{RedPointEventType::AmusementParkActivityItem, {}, [](RedPointEventType, const Value& eventId) {
                   const int* id = eventId.As<int>();
                   return id && Profile<AmusementParkProfile>()->QueryByEventId(*id)->CheckNeedShowRedPoint();
               }});

}  // namespace Game
