#include "Game/Activity/RemoveAd/RemoveAdProfile.h"

#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/RemoveAd/RemoveAdWindow.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

static constexpr int Pack = 1700186, DurationMinutes = 24 * 60;
static constexpr const char* File = "RemoveAdOffer";

void RemoveAdProfile::Initialize() {
    Messages().RegisterMessage(MessageKey::Ads_AdsClick, this, &RemoveAdProfile::OnAdsClick);
}

void RemoveAdProfile::OnAdsClick(AdType type, AdPlacement) {
    if (_hasBegun || type != AdType::Interstitial || IsInActivityTime()) return;
    if (Profile<PlayerBehaviorProfile>()->AdsExemptions ||
        !Config<SystemUnlockConfig>().CheckUnlock(Systems::Adverts) ||
        !AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels()))
        return;
    _hasBegun = true;
    DataSaver::Save("LastStartTime", TimeKit::GetServerTimeUtc(), File);
    DataSaver::Save("HaveWindowOpened", false, File);
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, Name);
}

DateTime RemoveAdProfile::StartDateTime() const {
    return DataSaver::Load("LastStartTime", DateTime(), File);
}
DateTime RemoveAdProfile::EndDateTime() const {
    return StartDateTime().AddMinutes(DurationMinutes);
}

bool RemoveAdProfile::IsInActivityTime() const {
    const DateTime now = TimeKit::GetServerTimeUtc();
    return now >= StartDateTime() && now <= EndDateTime();
}

ActivityStatus RemoveAdProfile::GetStatus() const {
    const bool isOn = !Profile<PlayerBehaviorProfile>()->AdsExemptions && IsInActivityTime();
    return isOn ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

bool RemoveAdProfile::CanAutoOpenWindow() {
    return GetStatus() == ActivityStatus::IsActive && !DataSaver::Load("HaveWindowOpened", false, File) &&
           AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels());
}
void RemoveAdProfile::SetOpened() {
    DataSaver::Save("HaveWindowOpened", true, File);
}

int RemoveAdProfile::GetLevelRequired() const {
    return Config<LevelConfig>().GetTotalLvById(Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::Adverts));
}

PackOrder RemoveAdProfile::Order() const {
    return {.ProductId = "remove_ad_pack",
            .Offer = Name,
            .Rewards = GoodsOf(Pack),
            .Channel = RemoveAdWindow::ClassViewName};
}

}  // namespace Game
