/*
 * Shows one restaurant with its building, belts and fireworks, on behalf of the windows derived
 * from it. Their Initialize calls FindRestaurant and ShowEffects; DoShowAnimation then calls their
 * Refresh, or closes the window if no row was found. The effects load in the background, so
 * _hasFireworks tells ShowFireworks whether EndFireworks has already run.
 */
#include "Game/Restaurant/UI/UnlockReward/RestaurantMilestoneWindow.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

static const std::string Effects = "Assets/Game/Effect/";

Handle<UIComponent> RestaurantMilestoneWindow::Middle() const {
    return Content()->Need<UIComponent>("BaseNode/CompMid");
}

void RestaurantMilestoneWindow::FindRestaurant(int id) {
    _data = Config<RestaurantConfig>().QueryById(id);
}

void RestaurantMilestoneWindow::ShowEffects() {
    for (const char* side : {"Left", "Right"})
        UIHolder::Put(Format("{0}Effect_ColorBelt/PE_ColorBelt_{1}.txt", Effects, side),
                      Content()->Need(std::string("ColorBelt_") + side))
            .Detach();
    ShowFireworks().Detach();
}

Task<> RestaurantMilestoneWindow::ShowFireworks() {
    Handle<SceneObject> effect =
        co_await UIHolder::Put(Effects + "Fireworks/Effect_Fireworks.txt", Content()->Need("FireWorks"));
    // The player may have moved on while the effect was loading; without the flag the looping
    // sound would start after EndFireworks.
    if (effect && _hasFireworks) _fireworksSound.Play(SoundEffect::FireworksLoopSound, {.Delay = 0.2f, .IsLoop = true});
}

void RestaurantMilestoneWindow::EndFireworks() {
    // May run twice, once at the tap and again from OnHide; the second time changes nothing.
    _hasFireworks = false;
    Content()->Need("FireWorks")->SetVisible(false);
    _fireworksSound.Stop();
}

void RestaurantMilestoneWindow::OnHide() {
    EndFireworks();
    UIWindowView::OnHide();
}

void RestaurantMilestoneWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    // Refresh is reached only with a row, so it and ShowRestaurant can use _data unchecked.
    if (_data) return Refresh();
    Log::Error("NO find RestaurantConfig");
    Close();
}

void RestaurantMilestoneWindow::ShowRestaurant(std::string name) {
    int city = Profile<RestaurantProfile>()->CurCityId();
    ToolkitUtils::CreateObjectToGGraph(
        Format("Assets/Game/MainCity/City_{0}/RestaurantBuilding_{1}.txt", city, _data->Id),
        Middle()->Need<UIGraph>("RootNode"), city == Cities::First ? 150.0f : 140.0f)
        .Detach();
    Middle()->SelectPage("Town", std::to_string(city));
    // Region 2 gets build_02_decorate_01 and build_02_decorate_02. Above PicturedRegions the loop
    // doesn't run at all and the layout's pictures stay.
    for (int i = 0; i < 2 && _data->Region <= PicturedRegions; ++i)
        if (Handle<UIObject> decoration = Middle()->Find("LoaderDecorate" + std::to_string(i)))
            decoration->SetIcon(
                Format("ui://RestaurantUnlockRewardPackage/build_0{0}_decorate_0{1}", _data->Region, i + 1));
    Middle()->Need("TextName")->SetText(std::move(name));
}

}  // namespace Game
