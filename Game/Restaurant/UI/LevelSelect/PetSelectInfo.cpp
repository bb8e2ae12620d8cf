/*
 * Fills the panel for the chosen pet and runs the small food panel that opens over it. SetPetData
 * is the way in: it stores the pet and refreshes each part from its config row, and the private
 * refresh steps then read the stored pet, not a parameter. Feeding runs from a food button through
 * the controller back into RefreshEnergy, which animates the gain. The flag _isShowPetFeedPanel
 * ties the halves together, since it decides whether the hunger tip may be seen. Init has to come
 * before SetPetData, because names and energy limits are asked of the controller.
 */
#include "Game/Restaurant/UI/LevelSelect/PetSelectInfo.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetHomeFeedPropItem.h"
#include "Game/PetHome/PetHomeLevelItem.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"

namespace Game {

UI_CLASS(PetSelectInfo);

namespace {

constexpr float FeedPanelSeconds = 0.15f, EnergySeconds = 0.3f;
constexpr const char* UnskilledKey = "PET_NO_SKILL";

}  // namespace

void PetSelectInfo::Constructed() {
    UIComponent::Constructed();
    _compPetName = Need<UIComponent>("ComPetName");
    _textPetName = Need("ComPetName/TextPetName");
    _petHomeLevelItem = Need<PetHomeLevelItem>("ComPetName/CompPetLevel");
    _levelLimitBg = Need("LevelLimitBg");
    _textLevelLimit = Need("TextLevelLimit");
    _listLevelLimit = Need<UIList>("ListLevelLimit");
    _textPetLock = Need("TextPetLock");
    _listSkill = Need<UIList>("ListSkill");
    _btnEnergy = Need<UIComponent>("BtnEnergy");
    _proBarEnergy = _btnEnergy->Need<UIProgressBar>("ProBarEnergy");
    _imageIncrease = _btnEnergy->Need("ImageIncrease");
    _textEnergyAdd = _btnEnergy->Need("TextEnergyAdd");
    _btnHungerTips = Need("BtnHungerTips");
    _compPetFeed = Need<UIComponent>("CompPetFeed");
    // The parts are numbered from one, so index 0 takes BtnFeed1 and index 2 takes BtnFeed3.
    for (size_t i = 0; i < _feedPropItems.size(); ++i)
        _feedPropItems[i] = _compPetFeed->Need<PetHomeFeedPropItem>("BtnFeed" + std::to_string(i + 1));
    // Matches _isShowPetFeedPanel, which starts as false; ShowFeed relies on the two agreeing.
    _compPetFeed->SetVisible(false);

    Handle<UIObject> unlock = Need("BtnUnlock");
    // Asked once, when the panel is constructed; a later change of the system's state does not
    // reach this button by itself.
    unlock->SetVisible(Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets));
    unlock->OnClick.Add(this, &PetSelectInfo::OnUnlockButtonClick);
    _btnEnergy->OnClick.Add(this, &PetSelectInfo::OnEnergyButtonClick);
    _btnHungerTips->OnClick.Add(this, &PetSelectInfo::OnHungerTipsButtonClick);
}

// The argument is moved into the member first, so the foods have to be read through the member.
void PetSelectInfo::Init(std::shared_ptr<PetInfoController> pets) {
    _petInfoController = std::move(pets);
    PetHomeFeedPropItem::SetFoods(_feedPropItems, _petInfoController->PetFeedProps,
                                  [this](PetHomeFeedPropItem& food) { OnFeedPropButtonClick(food); });
}

// The order matters. RefreshUnlock sets the lock text that RefreshSkill may use again for its own
// message, and RefreshPetFeed clears the panel flag that RefreshEnergy reads through
// RefreshHungerTips. For a pet without a row the new pet is stored, but the parts keep what they
// showed.
void PetSelectInfo::SetPetData(PetRef pet) {
    _currentPetInfo = std::move(pet);
    const PetEntry* row = _currentPetInfo->PetEntry();
    if (!row) return;  // an empty place
    PlayEatAudio(false);
    RefreshUnlock(*row);
    RefreshName(*row);
    RefreshPetFeed(*row);
    RefreshSkill(*row);
    RefreshEnergy(false);
}

void PetSelectInfo::RefreshUnlock(const PetEntry& row) {
    bool isUnlocked = _currentPetInfo->Unlocked;
    SelectPage("PetUnlock", isUnlocked ? "Unlock" : "Lock");
    _textPetLock->SetVisible(!isUnlocked);
    // The text is written for locked pets only; for an unlocked pet the part is hidden until
    // RefreshSkill needs it.
    if (!isUnlocked) _textPetLock->SetText(StringUtils::GetLocalizedString(row.ObtainSource));
}

void PetSelectInfo::RefreshName(const PetEntry& row) {
    ShowPetName(row);
    _petHomeLevelItem->SetData(_currentPetInfo->Level, row.Rarity);
    _petHomeLevelItem->SetVisible(_currentPetInfo->Unlocked);
    // ShowFeed hides the name, and RefreshPetFeed drops a running close instead of waiting for its
    // handler, so the name has to be brought back here.
    _compPetName->SetVisible(true);
}
void PetSelectInfo::ShowPetName(const PetEntry& row) {
    _textPetName->SetText(_currentPetInfo->Unlocked ? _petInfoController->QueryPetNameById(row.Id) : "???");
    // A larger pet gets a smaller Y, held between -910 and -600: size 1 gives -600, size 3 gives
    // -740, and size 6 would give -950 but stops at -910.
    _compPetName->SetY(static_cast<float>(std::clamp(-70 * row.Size - 530, -910, -600)));
}

// Rebuilds the skill rows for the pet's present level. A locked pet returns at once and leaves the
// rows of the former pet untouched.
void PetSelectInfo::RefreshSkill(const PetEntry& row) {
    if (!_currentPetInfo->Unlocked) return;
    SetLevelLimit(row);
    _listSkill->ReturnAll();
    auto skills = Config<PetSkillConfig>().QueryPetSkills(row.Id, _currentPetInfo->Level);
    // Skills with a TriggerParam of 0 go first, and both groups keep their own order: 30, 0, 20, 0
    // becomes 0, 0, 30, 20.
    std::ranges::stable_partition(skills, [](const PetSkillEntry* skill) { return skill->TriggerParam == 0; });
    for (const PetSkillEntry* skill : skills) {
        auto item = _listSkill->AddItem().As<UIComponent>();
        Handle<UIObject> text = item->Need("TextSkill");
        text->SetText(skill->GetSkillExplain());
        // The height can be taken only after the text is set, since it follows from the
        // explanation's length.
        item->SetHeight(text->Height());
    }
    _listSkill->EnsureBounds();
    if (!skills.empty()) return;
    Logger::Error(Format("宠物没有解锁任何技能 id = {0} level = {1}", row.Id, _currentPetInfo->Level));
    // The lock text serves a second time here, for an unlocked pet with nothing to list.
    // RefreshUnlock has hidden it just before, so it must be shown again.
    _textPetLock->SetText(StringUtils::GetLocalizedString(UnskilledKey));
    _textPetLock->SetVisible(true);
}

void PetSelectInfo::SetLevelLimit(const PetEntry& row) {
    // Gives back the former pet's icons; without this they would pile up with each pet.
    _listLevelLimit->ReturnAll();
    for (const std::string& goal : row.RecommendedLevels)
        _listLevelLimit->AddItem().As<UIComponent>()->Need("LoaderLevelType")->SetIcon(GoalIcons::Url("Goal_" + goal));
    bool hasAny = !row.RecommendedLevels.empty();
    _textLevelLimit->SetVisible(hasAny);
    _levelLimitBg->SetVisible(hasAny);
    if (hasAny) CheckLevelLimitWidth(static_cast<int>(row.RecommendedLevels.size()));
}
void PetSelectInfo::CheckLevelLimitWidth(int limitCount) {
    // Each icon takes 76 with 40 to spare, but never less than 200 in all: two icons give 192 and
    // so 200, three give 268.
    _levelLimitBg->SetWidth(static_cast<float>(std::max(76 * limitCount + 40, 200)));
}

// Energy

void PetSelectInfo::RefreshEnergy(bool isUseProp) {
    _btnEnergy->Transition("ShowEnergyAdd").Stop();
    _textEnergyAdd->SetVisible(false);
    _btnEnergy->SetTouchable(false);
    _btnHungerTips->SetVisible(false);
    if (!_currentPetInfo->Unlocked) return;

    int energy = _currentPetInfo->Energy, most = _petInfoController->QueryMaxEnergyById(_currentPetInfo->Id);
    _proBarEnergy->Need("title")->SetVisible(true);
    _proBarEnergy->Need("ImageInfinite")->SetVisible(false);
    _proBarEnergy->SetMax(most);
    _imageIncrease->SetVisible(energy < most);
    _btnEnergy->SetTouchable(energy < most);
    if (isUseProp) {
        PlayEatAudio(true);
        // The gain is the new energy less what the bar still shows, so it must be worked out
        // before the bar moves: a bar at 20 and an energy of 50 give "+30".
        _textEnergyAdd->SetText(Format("+{0}", energy - static_cast<int>(_proBarEnergy->Value())));
        _textEnergyAdd->SetVisible(true);
        _btnEnergy->Transition("ShowEnergyAdd").Play();
        _proBarEnergy->TweenTo(energy, EnergySeconds);
    } else {
        _proBarEnergy->SetValue(energy);
    }
    RefreshHungerTips();
}

void PetSelectInfo::RefreshHungerTips() {
    bool isHungry = _currentPetInfo->Unlocked && !_currentPetInfo->CheckEnergyEnoughOneTimeConsumption();
    _btnHungerTips->SetVisible(isHungry && !_isShowPetFeedPanel);
    UITransition& jump = Need<UIComponent>("BtnHungerTips/CompBase")->Transition("Jump");
    // Started only when it is not yet playing, so that repeated refreshes do not throw the jump
    // back to its beginning.
    if (isHungry && !jump.IsPlaying()) jump.Play({}, -1);
}

void PetSelectInfo::PlayEatAudio(bool isPlay) {
    // A pet without a row takes the same way as isPlay being false: the sound stops.
    const PetEntry* row = isPlay ? _currentPetInfo->PetEntry() : nullptr;
    if (row)
        _eatAudio.Play(row->EatSount(), {});
    else
        _eatAudio.Stop();
}

// Food

void PetSelectInfo::RefreshPetFeed(const PetEntry& row) {
    // The tween goes first; otherwise it would go on changing the scale and alpha of a panel that
    // is already closed.
    _feedTween.Kill();
    _isShowPetFeedPanel = false;
    _compPetFeed->SetVisible(false);
    CheckPetFeedPos(row);
}
void PetSelectInfo::CheckPetFeedPos(const PetEntry& row) {
    // Works like the name's place with its own limits: size 1 gives -850, size 3 gives -910, and
    // from size 5 on it stays at -970.
    _compPetFeed->SetY(static_cast<float>(std::clamp(-30 * row.Size - 820, -970, -850)));
}

void PetSelectInfo::ShowFeed(bool isTween) {
    if (_isShowPetFeedPanel) return;
    _isShowPetFeedPanel = true;
    _compPetName->SetVisible(false);
    _btnHungerTips->SetVisible(false);
    UpdateProp();
    _compPetFeed->SetVisible(true);
    MoveFeed(true, isTween);
}
// The flag falls at once, while the panel stays visible until the tween ends. A ShowFeed in
// between is therefore accepted and opens it again.
void PetSelectInfo::HideFeed(bool isTween) {
    if (!_isShowPetFeedPanel) return;
    _isShowPetFeedPanel = false;
    MoveFeed(false, isTween);
}

void PetSelectInfo::MoveFeed(bool isOpening, bool isTween) {
    auto show = [panel = _compPetFeed](float share) {
        panel->SetScale(share);
        panel->SetAlpha(share);
    };
    // Scale and alpha share one number, so alpha tells how far the panel has come. A close that
    // interrupts an opening at 0.4 runs from 0.4 to 0 without a jump; an opening begins at 0.
    float start = isOpening ? 0 : _compPetFeed->Alpha(), end = isOpening ? 1 : 0;
    // Dropping the former tween also drops its handler; a close still under way would otherwise
    // hide the panel that has just been opened again.
    _feedTween.Kill();
    _feedTween = Tween::FromTo<float>(_compPetFeed.Life(), start, end, FeedPanelSeconds, show);
    if (!isOpening)
        _feedTween.OnComplete([this] {
            _compPetFeed->SetVisible(false);
            _compPetName->SetVisible(true);
            RefreshHungerTips();
        });
    // Has to follow OnComplete: a close without tween needs the handler to hide the panel and
    // bring the name back.
    if (!isTween) _feedTween.Kill(true);
}

void PetSelectInfo::UpdateProp() {
    PetHomeFeedPropItem::UpdateCounts(_feedPropItems);
}

// The energy button is left out because its own click calls ShowFeed: closing on the touch would
// let the click open the panel again.
void PetSelectInfo::OnTouchBegin() {
    if (_isShowPetFeedPanel && !ToolkitUtils::CheckTouchTarget(_compPetFeed) &&
        !ToolkitUtils::CheckTouchTarget(_btnEnergy))
        HideFeed(true);
}

void PetSelectInfo::OnFeedPropButtonClick(const PetHomeFeedPropItem& food) {
    // When the food is not used, neither the bar nor the counts change and no message goes out.
    if (!_petInfoController->UseFeedProp(_currentPetInfo->Id, food.PropId)) return;
    RefreshEnergy(true);
    UpdateProp();
    Messages().DispatchMessage(MessageKey::LevelSelectedWindow_UsePetFeed);
}

void PetSelectInfo::OnEnergyButtonClick() {
    if (!_petInfoController->IsEnergyFull(_currentPetInfo->Id)) ShowFeed(true);
}
void PetSelectInfo::OnHungerTipsButtonClick() {
    ShowFeed(true);
}
void PetSelectInfo::OnUnlockButtonClick() {
    if (!_currentPetInfo->Unlocked)
        PetPurchaseWindow::Offer(_currentPetInfo->Id, PetPurchaseWindowOpenSource::LevelSelectWindowPetItem).Detach();
}

}  // namespace Game
