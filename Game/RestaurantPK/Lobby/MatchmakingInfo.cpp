/*
 * Leads the middle of the lobby from waiting, through the search, to the restaurant that was
 * found. ShowSearch and HideSearch frame the search animation, and SetMatchmakingData ends it
 * itself before it shows the restaurant and then the VS sign. The cancel button stops nothing
 * here: it only sends a message, and its visibility also answers whether cancelling is possible.
 */
#include "Game/RestaurantPK/Lobby/MatchmakingInfo.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

UI_CLASS(MatchmakingInfo);

void MatchmakingInfo::Constructed() {
    UIComponent::Constructed();
    Need("TextMatchmakingTime")->SetText("");
    Need("CompSearching")->SetVisible(false);
    SelectPage("MatchmakingStatus", "Wait");
    SetCancelButtonVisibleStatus(false);
    Need("BtnCancel")->OnClick.Add(*this, [](UIEvent&) {
        Messages().DispatchMessage(MessageKey::RestaurantPK_StopMatchingButtonClick);
    });
}

void MatchmakingInfo::ShowSearch() {
    auto pan = Need<UIComponent>("CompSearching");
    pan->SetVisible(true);
    pan->Transition("Search").Play({}, -1);
}
void MatchmakingInfo::HideSearch() {
    // Stopped as well as hidden, so the transition doesn't run on out of sight.
    Need<UIComponent>("CompSearching")->Transition("Search").Stop();
    Need("CompSearching")->SetVisible(false);
}

void MatchmakingInfo::SetMatchmakingTime(int seconds) {
    Need("TextMatchmakingTime")
        ->SetText(StringUtils::GetLocalizedString("RESTAURANT_PVP_ACTIVITY_ELAPSED_TIME", seconds));
}

Task<> MatchmakingInfo::SetMatchmakingData(int regionId) {
    HideSearch();
    co_await ShowRestaurant(regionId);
    co_await ShowVS();
}

Task<> MatchmakingInfo::ShowRestaurant(int regionId) {
    constexpr float Scale = 110;
    const auto& restaurants = Config<RestaurantConfig>();
    // Set before the page changes, so the Success page doesn't open with an old name.
    Need("TextRestaurant")->SetText(restaurants.GetNameByRegionId(regionId));
    SelectPage("MatchmakingStatus", "Success");
    // The path needs the city's and the restaurant's own ids, not the region's: city 2 and
    // restaurant 5 give City_2/RestaurantBuilding_5.txt.
    co_await ToolkitUtils::CreateObjectToGGraph(
        Format("Assets/Game/MainCity/City_{0}/RestaurantBuilding_{1}.txt", restaurants.GetCityIdByRegionId(regionId),
               restaurants.GetIdByRegionId(regionId)),
        Need<UIGraph>("GraphRes"), Scale);
    // Awaited, so the VS sign starts only after the building has appeared.
    co_await Transition("ShowRes").PlayToEnd();
}

Task<> MatchmakingInfo::ShowVS() {
    constexpr double LookAtIt = 3;
    PlaySound(SoundEffect::DUTaskVS);
    // Not awaited: the three seconds below decide when the method ends, however long the animation
    // is.
    Transition("ShowVS").Play();
    co_await Seconds(LookAtIt);
}

}  // namespace Game
