/*
 * Replays what newly won fragments did to a pet. The fragments must already be counted in its
 * PetItem: Initialize takes the reward off again to find the old count and level, and the page is
 * first filled with those. Once shown, ShowPetUpgradeLevel runs the card, the pet and the page in
 * turn, then lets the fragments, energy and skills grow to the present level. BtnContinue appears
 * last, and the window can't be closed by CloseWindow before that.
 */
#include "Game/PetHome/PetUpgradeLevelWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/PetHome/PetFragmentBar.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetReveal.h"

namespace Game {

UI_CLASS(PetUpgradeLevelWindow);

static constexpr float FigureScale = 270;

Task<> PetUpgradeLevelWindow::Initialize(PetUpgradeLevelWindowData data) {
    _data = std::move(data);
    const FragmentEntry* fragment = Config<FragmentConfig>().QueryById(_data.FragmentId);
    _petId = fragment ? fragment->ConsumablesId : 0;
    _pets = std::make_shared<PetInfoController>();
    _petItem = _pets->QueryPetItemById(_petId);
    // With 30 fragments now and a reward of 20, the old count is 10. A reward larger than the
    // count gives 0 instead of a negative number.
    _oldCount = std::max(_petItem->FragmentCount - _data.RewardFragmentAmount, 0);
    _oldLevel = _petItem->GetLevelByFragmentCount(_oldCount);
    _page = Content()->Need<UIComponent>("CompPetUpgradeLevel");
    _bar = _page->Need<PetFragmentBar>("CompPetFragment");
    ShowInitialPage();
    return {};
}

// As it was before the fragments came.
void PetUpgradeLevelWindow::ShowInitialPage() {
    const PetEntry* row = _pets->QueryPetEntryById(_petId);
    // A level below 1 means that the pet wasn't unlocked before, so these fragments have won it.
    _page->Need("TextTitle")->SetText(StringUtils::GetLocalizedString(_oldLevel < 1 ? "PET_NEW_ONE" : "PET_LEVEL_UP"));
    _page->Need("TextPetName")->SetText(_pets->QueryPetNameById(_petId));
    if (row) _page->Need("LoaderPetQuality")->SetIcon(Format("ui://CommonResUIPackage/icon_Rarity_{0}", row->Rarity));
    _bar->SetData(_petItem, true);
    _bar->ShowFragments(_oldCount);
    ShowEnergyOf(_oldLevel);
    _skills.SetData(*_page->Need<UIList>("ListSkillContent"), _petId, _oldLevel, "PetUpgradeLevelPackage");
    _page->SetVisible(false);
    Content()->Need("BtnContinue")->SetVisible(false);
    Content()->Need("BtnContinue")->OnClick.Add(*this, [this] { CloseWindow(); });
}
void PetUpgradeLevelWindow::ShowEnergyOf(int level) {
    const PetEntry* row = _pets->QueryPetEntryById(_petId);
    // A locked pet shows the energy of level 1. Going from 0 to 1 therefore leaves the maximum as
    // it was, and Grow doesn't play.
    const int most = row ? row->QueryEnergyByLevel(std::max(level, 1)) : 0;
    auto bar = _page->Need<UIProgressBar>("CompPetEnergy/ProBarEnergy");
    if (most > bar->Max() && bar->Max() > 0) _page->Need<UIComponent>("CompPetEnergy")->Transition("Grow").Play();
    bar->SetMax(most);
    bar->SetValue(most);
}

void PetUpgradeLevelWindow::OnShown() {
    UIWindowView::OnShown();
    ShowPetUpgradeLevel().Detach();
}
void PetUpgradeLevelWindow::CloseWindow() {
    // The visible button is the sign that the show is over, so a close request before that is
    // ignored.
    if (!Content()->Need("BtnContinue")->IsVisible() || IsClosing()) return;
    Close();
}
// Also when the window is taken away: whoever waits for it must go on.
void PetUpgradeLevelWindow::OnDispose() {
    // The callback is taken out of the data before it is called, so it can't run a second time.
    if (Callback closed = std::exchange(_data.CloseCallBack, {})) closed();
    UIWindowView::OnDispose();
}

Task<> PetUpgradeLevelWindow::ShowPetUpgradeLevel() {
    // A failure in the reveal is logged and the rest goes on. Otherwise BtnContinue would never
    // appear and CloseWindow would keep refusing.
    try {
        co_await ShowPet();
    } catch (const std::exception& error) {
        Logger::Error(Format("PetUpgradeLevelWindow ShowPetUnlockEffect Error = {0}", error.what()));
    }
    TouchHold hold;
    // ShowPet has normally done this already, but it may have thrown before it got there.
    _page->SetVisible(true);
    // Runs beside the skills' effects. Its bar movements take 0.8 seconds together, within the
    // wait below.
    CountUpFragments().Detach();
    _skills.PlayUpgradeLevelEffect(_petId, _petItem->Level);
    co_await Milliseconds(1000);
    Content()->Need("BtnContinue")->SetVisible(true);
}

Task<> PetUpgradeLevelWindow::ShowPet() {
    TouchHold hold;
    co_await Content()
        ->Need<PetReveal>("CompPetReveal")
        ->Play(_petId, _data.SourceFragmentLoader, _oldLevel < 1, _data.CardMoveCallBack);
    _pet = co_await PetDressUpController::Create(_petId, Content()->Need<UIGraph>("GraphPet"), FigureScale);
    Content()->Transition("ShowPet").Play();
    const PetEntry* row = _pets->QueryPetEntryById(_petId);
    if (_pet && row) _pet->PlayInteractAnimation([sound = row->HappySount()](int) { PlaySound(sound); });
    co_await Milliseconds(1000);
    _page->SetVisible(true);
    co_await _page->Transition("Show").PlayToEnd();
}

Task<> PetUpgradeLevelWindow::CountUpFragments() {
    const int newLevel = _petItem->Level;
    // One step for each level gained, and one more for the part of the next level unless the pet
    // is at its highest. From level 1 to 3 that makes three steps of about 0.27 seconds, or two of
    // 0.4 if 3 is the highest.
    const int steps = newLevel - _oldLevel + (_petItem->IsMaxLevel() ? 0 : 1);
    const float cycle = 0.8f / static_cast<float>(std::max(steps, 1));
    int count = _oldCount;
    for (int level = _oldLevel; level < newLevel; ++level) {
        // What the level still lacks: if it consumes 20 and 5 of them are there, 15 are missing.
        // Adding them brings count exactly to the start of the next level.
        const int missing = _petItem->GetLevelUpgradeConsumeByLevel(level) -
                            _petItem->GetCurrentLevelHaveFragmentCountByFragmentCount(count);
        co_await _bar->ProBarFragment()->TweenTo(_petItem->GetLevelUpgradeConsumeByLevel(level), cycle).WaitForEnd();
        count += missing;
        _bar->ShowFragments(count);
        ShowEnergyOf(level + 1);
    }
    if (!_petItem->IsMaxLevel())
        co_await _bar->ProBarFragment()->TweenTo(_petItem->CurrentLevelFragmentCount(), cycle).WaitForEnd();
    _bar->PlayLevelUpEffect();
}

}  // namespace Game
