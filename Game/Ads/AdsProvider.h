// Shows adverts. One of each kind is always kept ready; ask for it before you offer anything. The game is silent behind
// an advert, but goes on: whoever held the player's touch would otherwise never let go of it.
//
//     if (!AdsProvider::Instance().IsRewardedAdReady(placement)) return;
//     AdsProvider::Instance().ShowRewardedAd(placement, [] { GiveHeart(); }, [] { ... });
//
// How often a place may offer one is AdProfile's business.
#pragma once

#include <array>
#include <memory>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class AdNetwork;

class AdsProvider : public Object, public Singleton<AdsProvider> {
public:
    ~AdsProvider() override;
    void Initialize();  // once, at the boot
    void Initialize(std::shared_ptr<AdNetwork> network);

    bool IsRewardedAdReady(AdPlacement placement);
    // Skipped also means that the player saw no advert at all. Who asks again before the first one is over takes its
    // place: only the last callbacks are called.
    void ShowRewardedAd(AdPlacement placement, Callback completed, Callback skipped = {});

    static void TellOffered(AdPlacement placement);  // where a button for a video has come up

    bool IsInterstitialAdReady(AdPlacement placement);
    void ShowInterstitialAd(AdPlacement placement, Callback closed = {});
    bool IsShowing() const { return _isShowing; }

    void ShowDebugger();  // for developers: which kinds are to be had

private:
    struct Supply {
        bool IsReady = false, IsLoading = false;
        double AskAgainAt = 0;  // unscaled time
    };
    Supply& Of(AdType type) { return _supplies[static_cast<size_t>(type)]; }
    bool IsReady(AdType type);
    Task<> Load(AdType type, double delay = 0);
    void Ask(AdType type, AdPlacement placement, Callback completed, Callback skipped);
    Task<> Show(AdType type);

    std::shared_ptr<AdNetwork> _network;
    std::array<Supply, 2> _supplies;
    bool _isShowing = false;
    AdPlacement _curAdPlacement{};
    Callback _completed, _skipped;  // of the last request
};

}  // namespace Game
