/*
 * Draws one region's card from the map profile and keeps it up to date. SetData has to come first,
 * because it sets the region that the other methods ask the profile about. Refresh then reads
 * progress and state anew and sets a timer that calls Refresh again when the event's time is up.
 * The building loads in the background meanwhile, so its animation is chosen both at each Refresh
 * and once it has arrived.
 */
#include "Game/MiniMapActivity/EventRestaurantCard.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/MiniMapMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(EventRestaurantCard);

static Handle<MiniMapProfile> Map() {
    return Profile<MiniMapProfile>();
}

void EventRestaurantCard::Constructed() {
    for (const char* door : {"RegionBtn", "BuyBtn"}) Need(door)->OnClick.Set(this, [this] { Enter(); });
    Need("ClaimBtn")->OnClick.Set(this, [this] { ClaimWhatIsLeft(); });
}

void EventRestaurantCard::SetData(int region) {
    _region = region;
    Need("BuyBtn")->SetIcon(FeastLook::KeyUrlOf(region));
    Need("Name")->SetText(FeastLook::TitleOf(region));
    Refresh();
    PutBuilding().Detach();
}

void EventRestaurantCard::Refresh() {
    auto progress = Need<UIProgressBar>("Progress");
    progress->SetMax(MiniMapProfile::LevelCount(_region));
    progress->SetValue(Map()->GetProgress(_region));
    SelectPage("RegionState", EnumName(Map()->GetRegionState(_region)));
    Need("ClaimBtn")
        ->SetVisible(Map()->GetRegionState(_region) == RegionState::WaitClaim && Map()->CheckHaveReward(_region));
    PlayBuilding();
    WaitForEnd();
}

Task<> EventRestaurantCard::PutBuilding() {
    Handle<SceneObject> building = co_await ToolkitUtils::CreateObjectToGGraph(
        Format("Assets/Game/Activity/MiniMap/MiniMapRestaurants/MiniMapRestaurant_{0}/Prefab/Restaurant_{0}.prefab",
               MiniMapProfile::RestaurantOf(_region)),
        Need<UIGraph>("RegionBtn/RestaurantGraph"), 100);
    // Until this is set, PlayBuilding does nothing. The call below makes up for the Refresh that
    // came before the building was there.
    if (building) _building = building->GetInChildren<SkeletalAnimation>(true);
    PlayBuilding();
}

void EventRestaurantCard::PlayBuilding() {
    const bool isOpen = Map()->GetRegionState(_region) == RegionState::Opening;
    if (_building) _building->PlaySkeletonAnim(isOpen ? "idle" : "lock", true);
}

// The event may end while the player looks at it.
void EventRestaurantCard::WaitForEnd() {
    // Every Refresh comes through here, so the earlier timer goes first and no more than one runs
    // for the card.
    Timer::Cancel(std::exchange(_end, nullptr));
    const double left = Map()->GetEndRemainTime();
    // The timer fires just after the end: with 12.4 seconds left it waits 12 + 1 = 13. When
    // nothing is left, no new one is set, which ends the chain of refreshes.
    if (left > 0)
        _end =
            Timer::Register(std::floor(left) + 1, [this] { Refresh(); }, {.UsesRealTime = true, .LinkedObject = this});
}

void EventRestaurantCard::Enter() {
    if (Map()->GetRegionState(_region) == RegionState::Opening)
        Messages().DispatchMessage(MessageKey::MiniMap_ShowMiniMapRestaurantPanel, _region);
}

void EventRestaurantCard::ClaimWhatIsLeft() {
    const Granted presents = Map()->ClaimWhatIsLeft(_region, "MiniMapClaimAll");
    // The profile has changed by now, so the card behind the window already shows it.
    Refresh();
    if (!presents.IsEmpty()) ShowUntilClosed(presents).Detach();
}

}  // namespace Game
