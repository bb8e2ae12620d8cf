// The offer after an advert between two screens: for a day the player can buy rest from them, with a present. It begins
// once in a run at most, and is over for good when he has bought it.
#pragma once

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Store/PackSale.h"

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;

class RemoveAdProfile : public Singleton<RemoveAdProfile>, public Object, public IActivity, public ISideMenuTime {
public:
    static constexpr const char* Name = "campaign_remove_ad";
    static constexpr float DisCount = 0.5f;

    void Initialize() override;
    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;  // once in its time
    void SetOpened();
    PackOrder Order() const;

    std::string GetActivityName() const override { return Name; }
    int GetLevelRequired() const override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_RemoveAd"}; }
    DateTime StartDateTime() const override;
    DateTime EndDateTime() const override;

private:
    void OnAdsClick(AdType type, AdPlacement placement);
    bool IsInActivityTime() const;
    bool _hasBegun = false;  // in this run
};

}  // namespace Game
