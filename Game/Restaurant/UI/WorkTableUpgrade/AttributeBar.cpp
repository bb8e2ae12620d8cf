/*
 * Shows one attribute of a device or ingredient as a filled bar with its present and next value.
 * Initialize puts the bar at rest on a level, and ShowUpgrade lets it grow from the fill it has to
 * that of a new level. When the growth ends, UpgradeComplete exchanges the texts and fades them
 * in. They share the level, the values and the suffix that Initialize stores, so it has to run
 * before ShowUpgrade.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/AttributeBar.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(AttributeBar);

namespace {

constexpr const char* SliderEffect = "Assets/Game/Effects/Upgrades/Slider.prefab";
constexpr float EffectScale = 100, FillSeconds = 1, FadeSeconds = 0.3f;

void FadeIn(const Handle<UIObject>& part) {
    Tween::FromTo<float>(*part, 0, 1, FadeSeconds, [part](float alpha) { part->SetAlpha(alpha); });
}

}  // namespace

void AttributeBar::Constructed() {
    _imgBar = Need<UIImage>("ImgBar");
    _imgAddBar = Need<UIImage>("ImgAddBar");
    _imgLock = Need("ImgLock");
    _imgCanUpgrade = Need("ImgCanUpgrade");
    _imgArrow = Need("ImgArrow");
    _loaderIcon = Need<UILoader>("Icon");
    _textValue = Need<UIText>("TextValue");
    _textNextValue = Need<UIText>("TextNextValue");
    _labelText = Need<UIText>("LabelText");
    _effectRoot = Need("EffectRoot");
}

float AttributeBar::FillOf(int level) const {
    // Where the bar's picture is divided.
    constexpr float Thirds[] = {0.34f, 0.66f, 1};
    // Level 2 of 3 fills 0.66, as the picture is divided, while level 2 of 5 fills an even 0.4. A
    // level past the last one is held at a full bar.
    if (_maxLevel == Levels) return Thirds[std::clamp(level, 1, Levels) - 1];
    return std::clamp(static_cast<float>(level) / static_cast<float>(std::max(_maxLevel, 1)), 0.0f, 1.0f);
}

std::string AttributeBar::ValueAt(int level) const {
    if (_values.empty()) return "";
    // Levels count from 1, the vector from 0. With the values 10, 8, 6, level 2 reads index 1 and
    // gives 8, and level 4 is held at the last value, 6.
    size_t index = std::clamp<size_t>(static_cast<size_t>(std::max(level, 1)), 1, _values.size()) - 1;
    return std::to_string(_values[index]) + _suffix;
}

// Those of two levels have the pages after those of three.
void AttributeBar::ShowPage() {
    // Of two levels, level 1 selects page 3 and level 2 page 4. Otherwise level 2 selects page 1,
    // and levels above 3 stay on page 2.
    SelectPage("LevelType", _maxLevel == 2 ? Levels + _curLevel - 1 : std::clamp(_curLevel, 1, Levels) - 1);
}

void AttributeBar::ShowNext(bool isShown) {
    for (const Handle<UIObject>& part :
         {_imgCanUpgrade, _imgArrow, Handle<UIObject>(_textNextValue), Handle<UIObject>(_imgAddBar)})
        part->SetVisible(isShown);
}

void AttributeBar::SetNextValues() {
    _textNextValue->SetText(ValueAt(_curLevel + 1));
    _imgAddBar->SetFillAmount(FillOf(_curLevel + 1));
}

void AttributeBar::Initialize(const std::string& url, const std::string& labelText, std::vector<int> values,
                              int curLevel, int maxLevel, std::string suffix) {
    Reset();
    _values = std::move(values);
    _curLevel = curLevel;
    _maxLevel = maxLevel;
    _suffix = std::move(suffix);
    _labelText->SetText(labelText);
    _loaderIcon->SetUrl(url);
    _imgLock->SetVisible(false);
    _textValue->SetText(ValueAt(curLevel));
    _imgBar->SetFillAmount(FillOf(curLevel));
    ShowPage();
    SetNextValues();
    ShowNext(curLevel < maxLevel);
    // The list hands out the same bars again, so a bar that already has its effect keeps it
    // instead of loading another.
    if (Handle<UIGraph> place = _effectRoot.As<UIGraph>(); !place->Content())
        ToolkitUtils::CreateObjectToGGraph(SliderEffect, place, EffectScale).Detach();
}

void AttributeBar::Reset() {
    for (const Handle<UIObject>& part : {Handle<UIObject>(_imgBar), Handle<UIObject>(_textValue), _imgArrow,
                                         Handle<UIObject>(_textNextValue), Handle<UIObject>(_imgAddBar)}) {
        // The tweens have to end before the alpha is set, or a fade that still runs would
        // overwrite it. The growth of the fill is tied to _imgBar and ends here too.
        Tween::KillAllOf(*part);
        part->SetAlpha(1);
    }
    _effectRoot->SetVisible(false);
}

void AttributeBar::ShowUpgrade(int newLevel) {
    Reset();
    _curLevel = newLevel;
    ShowNext(newLevel < _maxLevel);
    // The texts still hold the old level, so they stay invisible while the bar grows, until
    // UpgradeComplete has replaced them.
    for (const Handle<UIObject>& part :
         {Handle<UIObject>(_textValue), _imgArrow, Handle<UIObject>(_textNextValue), Handle<UIObject>(_imgAddBar)})
        part->SetAlpha(0);
    ShowPage();
    _effectRoot->SetVisible(true);
    Tween::FromTo<float>(*_imgBar, _imgBar->FillAmount(), FillOf(newLevel), FillSeconds,
                         [this](float fill) {
                             _imgBar->SetFillAmount(fill);
                             RefreshEffectPos();
                         })
        .SetEase(Ease::Linear)
        .SetUnscaled()
        .OnComplete([this] { UpgradeComplete(); });
}

// It rides on the end of what is filled.
void AttributeBar::RefreshEffectPos() {
    // With a bar at x 20 that is 200 wide and half filled, the effect stands at 20 + 100 - 10 =
    // 110.
    _effectRoot->SetPosition(
        {_imgBar->X() + _imgBar->Width() * _imgBar->FillAmount() - 10, _imgBar->Y() + _imgBar->Height() / 2});
}

void AttributeBar::UpgradeComplete() {
    _effectRoot->SetVisible(false);
    _textValue->SetText(ValueAt(_curLevel));
    FadeIn(_textValue);
    // On the last level ShowUpgrade has hidden the parts for the next one, so there is nothing
    // more to fade in.
    if (_curLevel >= _maxLevel) return;
    SetNextValues();
    FadeIn(_imgArrow);
    FadeIn(_textNextValue);
    FadeIn(_imgAddBar);
}

}  // namespace Game
