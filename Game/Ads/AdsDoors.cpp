#include "Game/Activity/EventWindow.h"
#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

static void WithAdvert(AdPlacement placement, void (*open)()) {
    if (!IsServerInReach()) return OpenUnlessOffline(false, open);
    if (AdsProvider::Instance().IsRewardedAdReady(placement)) return open();
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_VIDEO_LOADING"));
}
REGISTER(EventWindow{"ads_times_reward",
                     [] { WithAdvert(AdPlacement::AdsRewardTime, OpenWindow<AdsTimesRewardWindow>); }});
REGISTER(EventWindow{"ads_gem_pack",
                     [] { WithAdvert(AdPlacement::AdsGemPack, [] { Profile<AdsGemPackProfile>()->WatchAds(); }); }});

}  // namespace Game
