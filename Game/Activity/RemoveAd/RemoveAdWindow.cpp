#include "Game/Activity/RemoveAd/RemoveAdWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RemoveAd/RemoveAdProfile.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

UI_CLASS(RemoveAdWindow);

REGISTER(GameActivity{[] { return Handle<IActivity>(&RemoveAdProfile::Instance()); }});
REGISTER(EventWindow::Named(RemoveAdProfile::Name, OpenWindow<RemoveAdWindow>));
REGISTER(TownPopup::When<RemoveAdWindow>([] { return RemoveAdProfile::Instance().CanAutoOpenWindow(); }, 10));
REGISTER(PackSold{RemoveAdProfile::Name,
                  [](const PackOrder&) { Profile<PlayerBehaviorProfile>()->SetAdsExemptionsState(true); }});

Task<> RemoveAdWindow::Initialize() {
    co_await PackWindow::Initialize();
    RemoveAdProfile::Instance().SetOpened();
}

OfferedPack RemoveAdWindow::Pack() const {
    const RemoveAdProfile& offer = RemoveAdProfile::Instance();
    return {.Order = offer.Order(), .Discount = RemoveAdProfile::DisCount, .End = offer.EndDateTime()};
}

}  // namespace Game
