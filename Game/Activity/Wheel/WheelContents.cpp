/*
 * Fills and animates the ring of slots and the lights around it. The ring keeps the controller
 * given to InitData and asks it for the reward pool then and again in the middle of a reset, so
 * InitData has to come before any reset. The ring turns by tweens bound to itself, while each
 * light fades by tweens bound to that light, so the two can run side by side. A new ring turn or
 * light pattern first kills the tweens it replaces.
 */
#include "Game/Activity/Wheel/WheelContents.h"

#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/Wheel/BaseWheelDataController.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"

namespace Game {

UI_CLASS(WheelRewardContent);
UI_CLASS(WheelLightContent);

constexpr float IconUnits = 244, NormalIcon = 180, FragmentIcon = 240;
constexpr float GatherSeconds = 0.3f;

static void MoveSlot(const Handle<UIComponent>& slot, Vec2 to) {
    Tween::FromTo<Vec2>(slot.Life(), slot->Position(), to, GatherSeconds, [slot](Vec2 now) { slot->SetPosition(now); });
}

void WheelRewardContent::Constructed() {
    for (const Handle<UIObject>& child : FindNamedLike("RewardItem"))
        _listRewardItem.push_back(child.As<UIComponent>());
}

void WheelRewardContent::InitData(BaseWheelDataController& wheel) {
    _wheelDataController = &wheel;
    RefreshDisplay();
}

void WheelRewardContent::RefreshDisplay() {
    const std::vector<WheelActivityReward>& pool = _wheelDataController->InitCurrentRewardPool();
    // The loop below uses one index for both lists, so they must be equally long. On a mismatch
    // the slots keep what they showed before.
    if (pool.size() != _listRewardItem.size())
        return Log::Error(Format("The wheel shows {0} slots, but has {1}", _listRewardItem.size(), pool.size()));
    for (size_t i = 0; i < pool.size(); ++i) {
        const WheelActivityReward& slot = pool[i];
        auto icon = _listRewardItem[i]->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(_listRewardItem[i]->Need<UIText>("TextAmount"));
        // The scale is the wanted size over the icon's own units: 180 / 244 is about 0.74, and 240
        // / 244 about 0.98 for a fragment.
        icon->SetScale((Config<FragmentConfig>().QueryById(slot.Booster) ? FragmentIcon : NormalIcon) / IconUnits);
        // A Number of {5, 10} gives the text "5-10" along with the amount 5; a single value leaves
        // the range empty.
        std::string range = slot.Number.size() > 1 ? Format("{0}-{1}", slot.Number[0], slot.Number[1]) : "";
        icon->SetData(slot.Booster, slot.Number.front(), range).Detach();
    }
}

// Killing the running turn first keeps two tweens from setting the rotation against each other.
// With loops at -1 it goes on until it is killed.
void WheelRewardContent::Turn(float from, float to, float seconds, Ease ease, int loops) {
    Tween::KillAllOf(this);
    Tween::FromTo<float>(this, from, to, seconds, [this](float angle) { SetRotation(angle); })
        .SetEase(ease)
        .SetLoops(loops);
}

void WheelRewardContent::PlayIdleAnimation() {
    Turn(0, 360, 2.5f, Ease::Linear, -1);
}
// The end is an absolute angle, not one added to the present rotation: a target of 90 ends at
// 1170, so a ring that stands at 200 travels 970 degrees.
void WheelRewardContent::PlayLotteryDrawAnimation(float targetAngle, float duration) {
    Turn(Rotation(), targetAngle + 1080, duration, Ease::QuadOut);
}
void WheelRewardContent::PlayResultAnimation() {
    Tween::KillAllOf(this);
}

Task<> WheelRewardContent::PlayResetAnimation() {
    // Whole turns are dropped first, so 1170 becomes 90 and the ring goes on from there to 360,
    // which looks like 0. A ring that already stands at 0 skips this.
    if (float angle = std::fmod(Rotation(), 360.0f); angle != 0) {
        Turn(angle, 360, std::abs(angle) / 360, Ease::QuadInOut);
        co_await Seconds(std::abs(angle) / 360);
    }
    UIHolder::Put("Assets/Game/Effects/Effect_UI_Spin.prefab", Need("GraphCenter")).Detach();
    PlaySound(SoundEffect::ResetReward);
    co_await Milliseconds(200);

    // MoveSlot changes the positions, so this list is the only record of where the slots must
    // return to.
    std::vector<Vec2> places;
    for (const auto& slot : _listRewardItem) {
        places.push_back(slot->Position());
        // Half of the space left over centres the slot: a ring 600 wide and a slot 100 wide give
        // 250.
        MoveSlot(slot, (Size() - slot->Size()) / 2);
    }
    co_await Milliseconds(1000);
    // Gathering takes 0.3 seconds and the wait above a whole one, so the rewards change while the
    // slots lie together in the middle. The controller must have its new pool ready by now.
    RefreshDisplay();
    for (size_t i = 0; i < places.size(); ++i) MoveSlot(_listRewardItem[i], places[i]);
    // As long as GatherSeconds, so the task ends when the slots are back in place.
    co_await Milliseconds(300);
}

void WheelLightContent::Constructed() {
    for (const Handle<UIObject>& child : FindNamedLike("Light"))
        _listLightingImage.push_back(child.As<UIComponent>()->Need("Lighting"));
}

static Tween Fade(const Handle<UIObject>& light, float from, float to, float seconds) {
    return Tween::FromTo<float>(light.Life(), from, to, seconds, [light](float alpha) { light->SetAlpha(alpha); })
        .SetEase(Ease::ExpoInOut);
}

// Neighbours fade against each other: lights 0, 2, 4 start at 0 and rise to 1, while 1, 3, 5 start
// at 1 and fall to 0. Both then swing back and forth without end.
void WheelLightContent::Alternate(float seconds) {
    for (size_t i = 0; i < _listLightingImage.size(); ++i) {
        Tween::KillAllOf(_listLightingImage[i].Life());
        bool isOdd = i % 2 == 1;
        Fade(_listLightingImage[i], isOdd, !isOdd, seconds).SetLoops(-1, true);
    }
}

void WheelLightContent::PlayResultAnimation() {
    Tween::KillAllOf(this);
    for (const auto& light : _listLightingImage) {
        Tween::KillAllOf(light.Life());
        Fade(light, 0, 1, 0.1f).SetLoops(-1, true);
    }
    // Time for eleven fades of 0.1 seconds before the lights calm down. The delay is bound to this
    // object, so the KillAllOf(this) here and in PlayResetAnimation can cancel it; otherwise an
    // old result could start the idle pattern in the middle of a reset.
    Tween::Delay(
        1.1f, [this] { PlayIdleAnimation(); }, this);
}

void WheelLightContent::PlayResetAnimation() {
    Tween::KillAllOf(this);
    for (const auto& light : _listLightingImage) {
        Tween::KillAllOf(light.Life());
        // Starting from the present alpha avoids a jump, since the lights may be caught at any
        // brightness.
        Fade(light, light->Alpha(), 0, 0.2f);
    }
}

}  // namespace Game
