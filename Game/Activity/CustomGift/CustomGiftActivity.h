// The entry of an offer whose pictures come from a server: the town shows one of each kind.
#pragma once

#include "Game/Activity/CustomGift/CustomGiftManager.h"
#include "Game/Activity/Entity/IActivity.h"

namespace Game {

class CustomGiftActivity : public Object, public IActivity, public ISideMenuTime {
public:
    explicit CustomGiftActivity(CustomGiftType type);

    ActivityStatus GetStatus() const override;
    std::string GetActivityName() const override { return EnumName(_type); }  // and so its icon's
    int GetMenuPriority() const override { return 100; }                      // behind the events
    MenuType GetMenuType() const override { return MenuType::Right; }
    bool CanDisplayMenu() const override { return GetStatus() == ActivityStatus::IsActive; }
    void OnClick(Handle<SideMenuButton> entry) override;
    DateTime StartDateTime() const override { return {}; }
    DateTime EndDateTime() const override;

private:
    std::shared_ptr<CustomGiftData> Gift() const;
    CustomGiftType _type;
};

}  // namespace Game
