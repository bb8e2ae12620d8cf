/*
 * Explains the unlocked boosters of the current level in a panel that swings in and out.
 * Initialize first picks and sorts the boosters, then builds a row for each and fits the panel's
 * height to them. ShowHelp and HideHelp share Swing, which turns down a call while the last swing
 * is still going on.
 */
#include "Game/Restaurant/UI/LevelSelect/BoostsHelpComponent.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

UI_CLASS(BoostsHelpComponent);

Task<> BoostsHelpComponent::Initialize() {
    InitData();
    InitUI();
    return {};
}

void BoostsHelpComponent::InitData() {
    _entryList = PersistentObjectLocator::Get<LevelInfo>().GetBoosters();
    std::erase_if(_entryList, [](const ConsumablesEntry* booster) { return !booster->IsUnlocked(); });
    // Sorting by id gives the rows a fixed order, whatever order the level names its boosters in.
    std::ranges::sort(_entryList, {}, &ConsumablesEntry::Id);
}

void BoostsHelpComponent::InitUI() {
    // Empties the list first, so that a second call does not append the same rows again.
    Need<UIList>("PropList")->ReturnAll();
    if (_entryList.empty()) return;
    for (const ConsumablesEntry* booster : _entryList) CreateItem(*booster);
    float rows = static_cast<float>(_entryList.size());
    // One row has a height of its own, as the formula would give just 195. Two rows give 410, five
    // give 1055, and six would give 1270 but are held at 1200.
    SetHeight(rows == 1 ? 325 : std::min(215 * rows - 20, 1200.0f));
}

void BoostsHelpComponent::CreateItem(const ConsumablesEntry& booster) {
    auto row = Need<UIList>("PropList")->AddItem().As<UIComponent>();
    row->Need<CommonRewardIconItem>("CompRewardIcon")->SetData(booster.UrlOfEffect());
    row->Need("PropName")->SetText(StringUtils::GetLocalizedString(booster.TextId));
    const std::string words = GetDescText(booster.Effect);
    // Effects that GetDescText does not know come back empty, and the booster's own description is
    // used.
    row->Need("PropDesc")->SetText(words.empty() ? booster.Describe() : words);
    // A line follows each row but the last. The comparison is by address, so the booster passed in
    // must be the object that _entryList points to and not a copy.
    row->Need("Line")->SetVisible(&booster != _entryList.back());
}

std::string BoostsHelpComponent::GetDescText(EffectType effect) {
    using StringUtils::GetLocalizedString;
    switch (effect) {
        case EffectType::OrganicFood: return GetLocalizedString("ITEM_HELP_TIPS_ORGANIC_FOOD_1");
        case EffectType::FlashPot: return GetLocalizedString("ITEM_HELP_TIPS_INSTANT_COOKING_1");
        case EffectType::NoBurnt: return GetLocalizedString("ITEM_HELP_TIPS_NON-STICK_PAN");
        case EffectType::MusicalPerformance: return GetLocalizedString("ITEM_HELP_TIPS_VIOLIN");
        case EffectType::NoThrowAway: return GetLocalizedString("ITEM_HELP_TIPS_PAPER_BAG");
        case EffectType::TimeFreezer: return GetLocalizedString("ITEM_HELP_TIPS_TIME_FREEZE");
        case EffectType::AutoPickup: return GetLocalizedString("ITEM_HELP_TIPS_COIN_MAGNET");
        case EffectType::AutoServer: return GetLocalizedString("ITEM_HELP_TIPS_AUTOMATIC_SERVING");
        default: return "";
    }
}

bool BoostsHelpComponent::ShowHelp() {
    return Swing(true, 0.2f);
}
bool BoostsHelpComponent::HideHelp() {
    return Swing(false, 0.3f);
}

bool BoostsHelpComponent::Swing(bool isIn, float fadeSeconds) {
    // Sets the flag and reads its old value in one step. False tells the caller that nothing was
    // started.
    if (std::exchange(_isPlaying, true)) return false;
    // Shown before the tweens start, as the way in could not be seen otherwise; on the way out the
    // panel is hidden at the end.
    if (isIn) SetVisible(true);
    float from = isIn ? 0 : 1, to = isIn ? 1 : 0;
    // The flag falls when the scaling ends after 0.25 seconds, but fading out takes 0.3. A new
    // swing may thus begin with the old fade still running, and both would set the alpha.
    _fade.Kill();  // it takes longer on the way out
    _fade = Tween::FromTo<float>(*this, from, to, fadeSeconds, [this](float alpha) { SetAlpha(alpha); });
    Tween::FromTo<float>(*this, from, to, 0.25f, [this](float scale) { SetScale(scale); }).OnComplete([this, isIn] {
        SetVisible(isIn);
        _isPlaying = false;
    });
    return true;
}

}  // namespace Game
