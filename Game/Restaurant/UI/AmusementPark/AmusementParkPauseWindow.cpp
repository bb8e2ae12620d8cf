/*
 * Lists the debuffs and growth skills of the current run and offers to continue or to give up. All
 * list items share one tip: a click fills and places it, and a single tween grows it, waits and
 * shrinks it again. Both ways out pass through CloseWindow, which sets the level running; giving
 * up then also reports the level as abandoned and stops the challenge.
 */
#include "Game/Restaurant/UI/AmusementPark/AmusementParkPauseWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"

namespace Game {

UI_CLASS(AmusementParkPauseWindow);

constexpr Vec2 BubblePlace{-140, -188};  // from a skill's corner

// Null when the current level isn't run by an AmusementParkManager.
static Handle<AmusementParkManager> Run() {
    return Level().As<AmusementParkManager>();
}

Task<> AmusementParkPauseWindow::Initialize() {
    _baseNode = Content()->Need<UIComponent>("BaseNode");
    _compSkillDes = _baseNode->Need<UIComponent>("SkillTips");
    _compSkillDes->SetVisible(false);
    CloseWith(_baseNode->Need<UIButton>("BtnClose"));
    _baseNode->Need<UIButton>("BtnContinue")->OnClick.Add(this, &AmusementParkPauseWindow::CloseWindow);
    _baseNode->Need<UIButton>("BtnBack")->OnClick.Add(this, &AmusementParkPauseWindow::OnCancel);
    Content()->OnTouchBegin.Add(this, [this] { HideSkillDes(0); });
    // The buttons are wired by now, so without a run the window can still be closed; its lists
    // just get no skills.
    if (!Run()) return {};

    for (const auto& [type, buff] : Run()->GetBuffs(SkillGroup::Debuff))
        if (type != BuffType::LoseHalfOfEnergy) AddSkill(_baseNode->Need<UIList>("GListDebuff"), buff);
    for (const auto& [type, buff] : Run()->GetBuffs(SkillGroup::Growth))
        AddSkill(_baseNode->Need<UIList>("GListGrowsSkills"), buff);
    return {};
}

void AmusementParkPauseWindow::AddSkill(const Handle<UIList>& list, const std::shared_ptr<BuffEntity>& buff) {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(buff->Id);
    if (!skill) return;
    Handle<UIComponent> item = list->AddItem().As<UIComponent>();
    item->Need<UILoader>("Icon")->SetUrl(SkillDescription::IconOf(*skill));
    // Marks how often a growth skill was taken, if it can be taken more than once: a limit of 3
    // and a count of 2 give two marks, a limit of 1 gives none.
    int taken = buff->Group == SkillGroup::Growth && skill->LimitTimes > 1 ? buff->Count : 0;
    item->Need<UIList>("Number")->SetCount(taken);
    // The text is fixed now, but the place is worked out at the click, so the tip appears where
    // the item is then.
    item->OnClick.Set(this, [this, item, text = Describe(*buff, *skill)] {
        ShowSkillDes(text, item->ToOther(BubblePlace, *_baseNode));
    });
}

std::string AmusementParkPauseWindow::Describe(const BuffEntity& buff, const AmusementParkSkillEntry& skill) const {
    if (buff.BuffType == BuffType::ChangePet) return SkillDescription::OfPet(skill, buff.Value);
    return SkillDescription::Of(skill, buff.Value, buff.Value2);
}

void AmusementParkPauseWindow::ShowSkillDes(std::string text, Vec2 position) {
    // A hide still waiting from the last tip would otherwise shrink this one. The flag must be
    // reset too, or a hide cut short would make HideSkillDes ignore later calls.
    _tweenerSkillDes.Kill();
    _isInHiding = false;
    _compSkillDes->Need("Text")->SetText(std::move(text));
    _compSkillDes->SetPosition(position);
    _compSkillDes->SetVisible(true);
    // Growing takes 0.2 seconds, then the tip stays for 2 and shrinks in 0.1.
    _tweenerSkillDes = Tween::FromTo<float>(this, 0, 1, 0.2f, [this](float scale) {
                           _compSkillDes->SetScale(scale);
                       }).OnComplete([this] { HideSkillDes(2); });
}

void AmusementParkPauseWindow::HideSkillDes(float delay) {
    // The flag is set when the shrinking starts, not while the delay runs. So a touch with delay 0
    // can replace the 2 second wait, but can't restart a shrink under way from full size.
    if (!_compSkillDes->IsVisible() || _isInHiding) return;
    _tweenerSkillDes.Kill();
    _tweenerSkillDes = Tween::FromTo<float>(this, 1, 0, 0.1f, [this](float scale) { _compSkillDes->SetScale(scale); })
                           .SetDelay(delay)
                           .OnStart([this] { _isInHiding = true; })
                           .OnComplete([this] { _compSkillDes->SetVisible(false); });
}

void AmusementParkPauseWindow::CloseWindow() {
    // Several buttons lead here; the level's status is changed for the first call only.
    if (std::exchange(_isClosed, true)) return;
    if (Level()) Level()->ChangeStatus(LevelStatus::Running);
    Close();
}

void AmusementParkPauseWindow::OnCancel() {
    // Must be asked before CloseWindow, which sets the flag itself. After an earlier close,
    // nothing is abandoned.
    if (_isClosed) return;
    CloseWindow();
    Handle<LevelManager> level = Level();
    if (!level) return;
    Messages().DispatchMessage(MessageKey::LevelManager_GameAbandoned, level->LevelStatistics, level->LevelInfo());
    Messages().DispatchMessage(MessageKey::Challenge_StopChallenge);
}

}  // namespace Game
