#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UIWindowHelper.h"

namespace Game {

static constexpr int WaveChallengeSystem = 401006;

void UIWindowHelper::OpenAmusementParkWindow() {
    if (CheckAssetIsLackAndDownload(Config<AmusementParkConfig>().GetAllLabel())) return;
    OpenAfterStory("ClickAmusementParkButton", OpenWindow<ActivityCenterWindow>);
}

void GoToManager::GotoAmusementPark() {
    UIWindowHelper::OpenAmusementParkWindow();
}

bool RedPointEventUtil::CheckAmusementPark() {
    if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(WaveChallengeSystem)) return false;
    if (CheckRestaurantPK()) return true;
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    park->CheckEvent();
    return std::any_of(park->Events.begin(), park->Events.end(),
                       [](const auto& event) { return event->CheckNeedShowRedPoint(); });
}
REGISTER(Badge{RedPointEventType::AmusementPark, {}, RedPointEventUtil::CheckAmusementPark});

bool RedPointEventUtil::CheckAmusementParkActivityItem(const Value& eventId) {
    const int* id = eventId.As<int>();
    return id && Profile<AmusementParkProfile>()->QueryByEventId(*id)->CheckNeedShowRedPoint();
}
REGISTER(Badge{RedPointEventType::AmusementParkActivityItem, {}, [](RedPointEventType, const Value& eventId) {
                   return RedPointEventUtil::CheckAmusementParkActivityItem(eventId);
               }});

}  // namespace Game
