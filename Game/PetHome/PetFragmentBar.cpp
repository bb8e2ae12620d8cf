/*
 * Shows a count of fragments as a level and as progress within that level. Everything passes
 * through ShowFragments, which works out both from the total, so the bar can show an earlier count
 * as well as the present one. SetData has to come first, because the other methods read the pet
 * that it stores.
 */
#include "Game/PetHome/PetFragmentBar.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetHomeLevelItem.h"

namespace Game {

UI_CLASS(PetFragmentBar);

void PetFragmentBar::Constructed() {
    UIComponent::Constructed();
    _proBarFragment = Need<UIProgressBar>("ProBarFragment");
}

void PetFragmentBar::SetData(PetRef pet, bool isUnlocked) {
    _petItem = std::move(pet);
    _petUnlock = isUnlocked;
    RefreshPetLevelAndFragment(true);
}
void PetFragmentBar::RefreshPetLevelAndFragment(bool isLatest) {
    ShowFragments(isLatest ? _petItem->FragmentCount : _petItem->LastFragmentCount);
}

void PetFragmentBar::ShowFragments(int fragmentCount) {
    const PetEntry* row = _petItem->PetEntry();
    // Without a row in the table the bar stays as it was, and OnLevelShown isn't called.
    if (!row) return;
    _level = _petItem->GetLevelByFragmentCount(fragmentCount);
    _proBarFragment->SetMax(_petItem->GetLevelUpgradeConsumeByLevel(_level));
    _proBarFragment->SetValue(_petItem->GetCurrentLevelHaveFragmentCountByFragmentCount(fragmentCount));
    if (_level == row->MaxLevel)
        _proBarFragment->Need("title")->SetText(StringUtils::GetLocalizedString("UPGRADE_MAX"));
    Need("LoaderPetFragmentQuality")->SetIcon(Format("ui://CommonResUIPackage/Fragment_Quality_{0}", row->Rarity));
    // Exactly one of the two is visible: the frame for a locked pet, the level for an unlocked
    // one.
    Need("LoaderPetFragmentQuality")->SetVisible(!_petUnlock);
    Need("CompPetLevel")->SetVisible(_petUnlock);
    if (_petUnlock) Need<PetHomeLevelItem>("CompPetLevel")->SetData(_level, row->Rarity);
    if (OnLevelShown) OnLevelShown(_level);
}

// Several levels at once fill the old step and then show where the pet stands now.
Task<> PetFragmentBar::PlayFragmentIncreaseAnimation() {
    const int shown = _petItem->LastFragmentCount;  // the window is about to forget it
    if (shown == _petItem->FragmentCount) co_return;
    ShowFragments(shown);
    co_await Milliseconds(500);
    const int oldLevel = _petItem->GetLevelByFragmentCount(shown);
    const bool isHigher = oldLevel < _petItem->Level;
    // If the pet had 3 of 10 pieces and now has 4 in the next level, the bar fills from 3 to 10,
    // switches to the new level and then runs from 0 to 4. Without a new level it just moves to
    // the present count.
    co_await _proBarFragment
        ->TweenTo(isHigher ? _petItem->GetLevelUpgradeConsumeByLevel(oldLevel) : _petItem->CurrentLevelFragmentCount(),
                  0.5f)
        .WaitForEnd();
    RefreshPetLevelAndFragment(true);
    if (!isHigher || _petItem->IsMaxLevel()) co_return;
    _proBarFragment->SetValue(0);
    // Not awaited: the task ends while this last stretch is still running.
    _proBarFragment->TweenTo(_petItem->CurrentLevelFragmentCount(), 0.3f);
}

void PetFragmentBar::PlayLevelUpEffect() {
    Transition("LevelUp").Play();
}

}  // namespace Game
