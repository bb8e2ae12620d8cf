/*
 * Previews the booster that combining would give, plays its making, and then sends it to its place
 * in the list. FillInfo shows the next level in grey with the coloured icon transparent above the
 * same data; PlayUpgradeEffect starts the burst and, halfway through, Reveal swaps the grey icon
 * for the coloured one. The panel is separate: Show fills it and pops the icon, and the continue
 * button hides it and lets the icons fly to the target, which is filled when the last one lands.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/SynthesisResult.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsSynthesis.h"

namespace Game {

UI_CLASS(SynthesisResultComp);
UI_CLASS(UpgradeResultComp);

namespace {

constexpr const char* Burst = "Assets/Game/Effects/Upgrades/Synthesis.prefab";
constexpr const char* MaxFrame = "Assets/Game/Effects/Upgrades/MaxLevel.prefab";
constexpr Vec2 ArrivedIcon{320, 320};

// The setter is a member pointer, so one helper serves alpha, rotation and scale; the callback
// holds a handle to the part.
Tween Change(const Handle<UIObject>& part, float from, float to, float seconds, void (UIObject::*set)(float)) {
    return Tween::FromTo<float>(*part, from, to, seconds, [part, set](float value) { ((*part).*set)(value); });
}

}  // namespace

void SynthesisResultComp::Constructed() {
    _textLv = Need("TextLv");
    _icon = Need("IconLoader");
    _greyIcon = Need("GreyIconLoader");
    _burst = Need<UIGraph>("Burst");
    _maxFrame = Need<UIGraph>("MaxFrame");
    ClearSelection();
}

void SynthesisResultComp::FillInfo(const ConsumablesEntry& selected) {
    const ConsumablesEntry* next = Config<ConsumablesConfig>().GetNextLvEntity(selected.Id);
    // Without a next level the view stays as it was, including an earlier selection.
    if (!next) return;
    SelectPage("SelectState", 1);
    // The frame depends on the level that would be made, not on the selected one: if level 4 is
    // selected and 5 is the highest, it is shown.
    ShowMaxEffect(Config<ConsumablesConfig>().GetEntityIsMaxLevel(next->Id));
    _greyIcon->SetVisible(true);
    _textLv->SetVisible(true);
    // Tweens left from an earlier Reveal would go on changing the icon and overwrite the values
    // set below.
    Tween::KillAllOf(*_icon);
    _icon->SetAlpha(0);
    _icon->SetRotation(0);
    _icon->SetScale(1);
    for (const auto& icon : {_icon, _greyIcon}) icon->SetIcon(BoosterTexts::IconOf(next->Id));
    _textLv->SetText(BoosterTexts::LevelOf(*next));
}

void SynthesisResultComp::ClearSelection() {
    ShowMaxEffect(false);
    SelectPage("SelectState", 0);
}

// Loaded once, and only hidden afterwards.
Task<> SynthesisResultComp::LoadEffect(const char* effectPath, Handle<UIGraph> place) {
    if (!place->Content()) co_await ToolkitUtils::CreateObjectToGGraph(effectPath, place, 100);
}

void SynthesisResultComp::ShowMaxEffect(bool show) {
    _maxFrame->SetVisible(show);
    // Not waited for, so the rest of the selection appears without the frame having to be loaded.
    if (show) LoadEffect(MaxFrame, _maxFrame).Detach();
}

Task<> SynthesisResultComp::PlayUpgradeEffect() {
    _burst->SetContent(nullptr);  // its particles fly only once
    // The place was just emptied, so LoadEffect really loads again. It is detached to let the two
    // seconds count from here and not from the end of loading.
    LoadEffect(Burst, _burst).Detach();
    _burst->SetVisible(true);
    co_await Seconds(1);
    Reveal().Detach();
    co_await Seconds(1);
    _burst->SetVisible(false);
}

Task<> SynthesisResultComp::Reveal() {
    _greyIcon->SetVisible(false);
    _textLv->SetVisible(false);
    Change(_icon, 0, 1, 0.2f, &UIObject::SetAlpha);
    Change(_icon, 0, 360, 0.3f, &UIObject::SetRotation).SetEase(Ease::QuadOut);
    PlaySound(SoundEffect::Upgrade);
    // Growing and turning both take 0.3 seconds, so the icon starts to shrink back just as its
    // full turn ends.
    co_await Change(_icon, 1, 1.5f, 0.3f, &UIObject::SetScale).WaitForEnd();
    Change(_icon, 1.5f, 1, 0.15f, &UIObject::SetScale);
}

Vec2 UpgradeResultComp::IconPlace() {
    // The upper left corner that centres the icon: on a root of 1080 by 1920 it is (380, 800).
    return (UIRoot::Get().Size() - ArrivedIcon) / 2;
}

void UpgradeResultComp::Constructed() {
    _icon = Need("IconLoader");
    _countText = Need("CountText");
    Need("BtnContinue")->OnClick.Set(this, [this] { OnContinueBtnClick(); });
    SetVisible(false);
}

void UpgradeResultComp::Show(int propId, int amount, Handle<PropsItemComp> target) {
    _propId = propId;
    _amount = amount;
    _target = target;
    _icon->SetIcon(BoosterTexts::IconOf(propId));
    _countText->SetText(Format("x{0}", amount));
    SetVisible(true);
    PopIcon().Detach();
}

Task<> UpgradeResultComp::PopIcon() {
    // Held until the coroutine ends, about 0.65 seconds: 0.3 of waiting, 0.25 of growing and 0.1
    // of shrinking.
    TouchHold hold;
    co_await Seconds(0.3);
    // The layout may give the icon a scale other than 1, so the pop is relative: 0.5 rises to 0.8
    // and returns to 0.5.
    float rest = _icon->Scale().X;
    co_await Change(_icon, rest, rest * 1.6f, 0.25f, &UIObject::SetScale).WaitForEnd();
    co_await Change(_icon, rest * 1.6f, rest, 0.1f, &UIObject::SetScale).WaitForEnd();
}

void UpgradeResultComp::OnContinueBtnClick() {
    // The first click hides the panel, so a second one cannot send the booster twice.
    if (!IsVisible()) return;
    SetVisible(false);
    // Target and id are copied, because the members may hold another booster by the time the icons
    // land. The target may also have gone by then, hence the test inside.
    auto arrive = [target = _target, id = _propId] {
        if (!target) return;
        target->FillInfo(id);
        target->SetVisible(true);
    };
    if (!_target) return;
    IconFlyHelper::PlayIconFlyingAnim(IconPlace(), _target,
                                      {.IconData = _propId,
                                       .FlyCount = _amount,
                                       .FlyObjSize = ArrivedIcon,
                                       .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
                                       .TweenToScale = 0.7f,
                                       .LastFlightEndCallBack = arrive});
}

}  // namespace Game
