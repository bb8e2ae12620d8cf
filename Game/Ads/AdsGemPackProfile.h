// Ten gems for one advert a day.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class AdsGemPackProfile : public BaseActivity {
public:
    static constexpr int RewardGems = 10;
    std::string WatchAdsTime;  // of the last one that was paid

    AdsGemPackProfile() { ActivityName = "ads_gem_pack"; }
    void WatchAds();

    ActivityStatus GetStatus() const override;
    DateTime EndDateTime() const override;  // the next midnight
    bool CanDisplayMenu() const override { return IsReady(); }
    MenuCaption GetMenuCaption() const override { return MenuCaption::Description; }
    bool BubbleEnabled() const override { return IsReady(); }  // as many gems as it gives
    std::string ShowBubbleText() const override { return std::to_string(RewardGems); }

    CLASS(AdsGemPackProfile, BaseActivity, WatchAdsTime)

private:
    bool IsReady() const { return GetStatus() == ActivityStatus::IsActive; }
    void WatchAdsComplate();
};

}  // namespace Game
