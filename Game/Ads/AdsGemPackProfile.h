// A pack of gems for watching adverts.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class AdsGemPackProfile : public BaseActivity {
public:
    AdsGemPackProfile() { ActivityName = "ads_gem_pack"; }
    void WatchAds();

    // Says what it gives while it can be had, else when it comes again.
    MenuCaption GetMenuCaption() const override { return IsReady() ? MenuCaption::Description : MenuCaption::TimeLeft; }
    std::string GetMenuIconAnimation() const override { return IsReady() ? "idle" : "idle2"; }

    CLASS(AdsGemPackProfile, BaseActivity)

private:
    bool IsReady() const { return GetStatus() == ActivityStatus::IsActive; }
};

}  // namespace Game
