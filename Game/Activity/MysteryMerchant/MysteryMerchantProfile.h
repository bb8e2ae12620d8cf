// On Wednesdays a merchant walks through the town with exactly one thing too many, another one each week, and a pack of
// gems and boosters that he sells as often as one likes. His hours stand in the table of events, by the device's clock.
// He has no entry in the menus: he is the door.
#pragma once

#include <optional>
#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Store/PackSale.h"

namespace Game {

class MysteryMerchantProfile : public Singleton<MysteryMerchantProfile>, public Object, public IActivity {
public:
    static constexpr const char* Name = "campaign_mystery_merchant";
    static constexpr float DisCount = 0.6f;

    // Whoever finds him for the first time in a week is told once.
    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    void SetPreviewOpened();

    std::optional<DateTime> EndDateTime(DateTime now) const;  // of the hours that he is here now; none: he isn't
    static std::string Thing(DateTime now);                   // what he has too many of this week: "Tuba"
    PackOrder Order() const;

    std::string GetActivityName() const override { return Name; }
    int GetLevelRequired() const override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_MysteryMerchant"}; }
    int GetMenuPriority() const override { return 0; }
    MenuType GetMenuType() const override { return MenuType::None; }
    bool CanDisplayMenu() const override { return false; }
    void OnClick(Handle<SideMenuButton> entry) override;
};

}  // namespace Game
