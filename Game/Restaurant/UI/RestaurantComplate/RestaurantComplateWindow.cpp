/*
 * Fills the shared milestone window for a restaurant with all its stars. Initialize finds the
 * restaurant's row, records the celebration and starts the effects; the base class calls Refresh
 * later, when the window is shown. A tap anywhere or on the button ends in CloseWindow.
 */
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

UI_CLASS(RestaurantComplateWindow);

Task<> RestaurantComplateWindow::Initialize(RestaurantComplateParam data) {
    FindRestaurant(data.BuildId);
    // Recorded on opening, so it stands however the window is left.
    Profile<RestaurantProfile>()->SetCelebrated(data.BuildId);
    Content()->OnClick.Add(this, &RestaurantComplateWindow::CloseWindow);
    Content()->Need("BtnClose")->OnClick.Add(this, &RestaurantComplateWindow::CloseWindow);
    ShowEffects();
    ShowStar().Detach();
    return {};
}

Task<> RestaurantComplateWindow::ShowStar() {
    Handle<SceneObject> star = co_await UIHolder::Put("Assets/Game/Restaurants/Common/Prefabs/GameClearStar.txt",
                                                      Content()->Need("BaseNode/AniPos"));
    if (auto skeleton = star ? star->GetInChildren<SkeletalAnimation>() : nullptr)
        skeleton->PlaySkeletonAnim("Show", false, "Idle", true);
}

void RestaurantComplateWindow::Refresh() {
    ShowRestaurant(StringUtils::GetLocalizedString("STAR_RATING_COLLECT_ALL_STARS_FROM_A_RESTAURANT",
                                                   StringUtils::GetLocalizedString(_data->TextId)));
}

void RestaurantComplateWindow::CloseWindow() {
    // The base class does this in OnHide too; here it silences the sound at the tap itself.
    EndFireworks();
    Close();
}

}  // namespace Game
