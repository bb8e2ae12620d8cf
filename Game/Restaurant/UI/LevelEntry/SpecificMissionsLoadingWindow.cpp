/*
 * Shows a card with a title, a description and an animated picture for the level's special
 * mission, and lets a tap close it once the picture's entrance has played. Initialize loads the
 * picture, DoShowAnimation plays it and ends in AllowClosing, and this in turn makes CloseWindow
 * work. The picture's exit animation, if it has one, finally hides the window.
 */
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"

namespace Game {

UI_CLASS(SpecificMissionsLoadingWindow);

// Of hungry guests the layout tells itself.
static const char* DescriptionOf(SpecificMissionType mission) {
    switch (mission) {
        case SpecificMissionType::FastDelivery: return "RESTAURANT_STARTING_FAST_DELIVERY";
        case SpecificMissionType::RushHour: return "RESTAURANT_STARTING_RUSH_HOUR";
        case SpecificMissionType::HeartyBrunch: return "RESTAURANT_STARTING_HEARTY_BRUNCH";
        case SpecificMissionType::Common: return "RESTAURANT_STARTING_COMMON";
        default: return nullptr;
    }
}

Task<> SpecificMissionsLoadingWindow::Initialize() {
    // The entry can be null; the mission is then None and becomes Common just below.
    const auto& entry = PersistentObjectLocator::Get<LevelInfo>().LevelEntry();
    SpecificMissionType mission = entry ? entry->SpecificMissionType : SpecificMissionType::None;
    // A level with special guests may have no mission of its own.
    if (mission == SpecificMissionType::None) mission = SpecificMissionType::Common;
    Handle<UIText> title = Content()->Need<UIText>("TextTitle");
    title->SetVar("Des", StringUtils::GetLocalizedString("RESTAURANT_STARTING_TIPS1")).ApplyVars();
    Handle<UIText> description = Content()->Need<UIText>("TextDes");
    if (const char* key = DescriptionOf(mission)) description->SetText(StringUtils::GetLocalizedString(key));

    // The enumerator's name is part of the path, as in "SpecificMissions_Common.txt" for Common,
    // so names and assets have to change together.
    Handle<SceneObject> picture = co_await UIHolder::Put(
        "Assets/Game/Restaurants/Common/Prefabs/SpecificMissions/SpecificMissions_" + EnumName(mission) + ".txt",
        Content()->Need("SkeletonNode"));
    // If nothing loads, _picture stays empty, and both showing and hiding go on without an
    // animation.
    if (picture) _picture = picture->GetInChildren<SkeletalAnimation>();
    for (const Handle<UIText>& text : {title, description})
        Tween::FromTo<float>(text.Life(), text->Scale().X, 1, 0.2f, [text](float scale) { text->SetScale(scale); });
    PlaySound(SoundEffect::Tips1);
}

void SpecificMissionsLoadingWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    Handle<SpecificMissionsLoadingWindow> window = this;
    // Without its picture nothing would ever say that the card has been seen.
    if (!_picture || !_picture->IsExistAnimation("Show")) return AllowClosing();
    _picture->PlaySkeletonAnim("Show", false, "Idle", true, [window] {
        if (window) window->AllowClosing();
    });
}

// The tap handler is set here and not earlier, so a tap during the entrance does nothing. The flag
// also holds back calls of CloseWindow that do not come from a tap.
void SpecificMissionsLoadingWindow::AllowClosing() {
    _isCanClose = true;
    OnClick.Set(this, [this] { CloseWindow(); });
}

void SpecificMissionsLoadingWindow::CloseWindow() {
    if (!_isCanClose) return;
    // Keeps further taps during the exit animation from closing the window again.
    OnClick.Clear();
    Close();
}

void SpecificMissionsLoadingWindow::DoHideAnimation() {
    if (!_picture || !_picture->IsExistAnimation("Hide")) return HideImmediately();
    // The texts fade for 0.2 seconds beside the picture's exit; it is the end of the picture's
    // animation that hides the window.
    for (const char* name : {"TextTitle", "TextDes"}) {
        Handle<UIObject> text = Content()->Need(name);
        Tween::FromTo<float>(text.Life(), text->Alpha(), 0, 0.2f, [text](float alpha) { text->SetAlpha(alpha); });
    }
    _picture->PlaySkeletonAnim("Hide", false, [window = Handle<SpecificMissionsLoadingWindow>(this)] {
        if (window) window->HideImmediately();
    });
}

}  // namespace Game
