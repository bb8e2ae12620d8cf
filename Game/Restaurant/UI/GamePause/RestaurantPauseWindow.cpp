/*
 * Runs the pause menu of a level: booster slots, sound switches, and the ways to go on, start
 * again or leave. Booster choices arrive as messages and are only collected in _newUsedProps;
 * OnClose spends them and resumes the level, while CloseWindow empties the list first. Restart and
 * back both pass through Leave, which asks for confirmation if something would be lost, and then
 * through Abandon, which settles the loss before closing. Resume and Abandon both remove the
 * message handlers registered at the start.
 */
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/LevelExit.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/Restaurant/UI/GamePause/GameLeaveWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"

namespace Game {

UI_CLASS(RestaurantPauseWindow);

namespace {

constexpr int NoBooster = -1;

EffectType EffectOf(int propId) {
    return Config<ConsumablesConfig>().GetEffectType(propId);
}

// While something keeps the start window from opening, nothing but a paused level would be left.
Task<> ReturnUnlessReplaying() {
    // Windows open asynchronously, so whether the start window is showing can be judged only once
    // nothing is opening any more.
    co_await While([] { return Windows().IsOpening(); });
    if (Level() && !Windows().IsShowingWindow(LevelSelectWindow::ClassViewName)) ReturnFromLevel(ChosenLevel());
}

}  // namespace

Task<> RestaurantPauseWindow::Initialize() {
    // Must be found before the messages are registered and the touches wired, since both handlers
    // use it.
    _propToolTipComponent = Content()->Need<PropToolTipComponent>("ToolTips");
    _propToolTipComponent->SetVisible(false);
    RegisterMessages();
    InitButtons();
    InitSwitches();
    InitPropList();
    return {};
}

void RestaurantPauseWindow::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelSelect_ShowPropTips, this, &RestaurantPauseWindow::ShowTips);
    Messages().RegisterMessage(MessageKey::ConsumableBag_UseProp, this, &RestaurantPauseWindow::UseProp);
}

void RestaurantPauseWindow::UnregisterMessages() {
    Messages().RemoveMessage(this);
}

void RestaurantPauseWindow::InitButtons() {
    Handle<UIButton> close = Content()->Need<UIButton>("BtnClose"), restart = Content()->Need<UIButton>("BtnRestart"),
                     back = Content()->Need<UIButton>("BtnBack"), goOn = Content()->Need<UIButton>("BtnContinue");
    ToolkitUtils::SetCloseBtnSoundEffect(close);
    close->OnClick.Add(this, &RestaurantPauseWindow::CloseWindow);
    goOn->OnClick.Add(this, &RestaurantPauseWindow::OnClose);
    restart->OnClick.Add(this, &RestaurantPauseWindow::OnReStart);
    back->OnClick.Add(this, &RestaurantPauseWindow::OnBackToMap);
    Content()->OnTouchBegin.Add(this, [this] { _propToolTipComponent->HideTips(); });
    // The first level can't be started again from here. Its restart button is hidden, and the two
    // others move by 130 each in opposite directions to make up for the gap.
    if (ChosenLevel().LevelId() != Levels::First) return;
    restart->SetVisible(false);
    back->SetX(back->X() + 130);
    goOn->SetX(goOn->X() - 130);
}

void RestaurantPauseWindow::InitSwitches() {
    Handle<GameSettingProfile> settings = Profile<GameSettingProfile>();
    Handle<UIButton> music = Content()->Need<UIButton>("MusicToggle"), voice = Content()->Need<UIButton>("VoiceToggle");
    // The stored state is set before the handlers are added, so showing it can't run them and
    // write the settings again.
    music->SetSelected(settings->MusicEnabled);
    voice->SetSelected(settings->SoundEffectEnabled);
    music->OnSelectedChanged.Add(*this, [settings, music] {
        settings->SetMusicIndex(music->IsSelected());
        // The setting is kept even when no manager is placed; one that exists is also told at
        // once.
        if (BGMManager::IsPlaced()) BGMManager::Instance()->ChangeState(music->IsSelected());
    });
    voice->OnSelectedChanged.Add(*this, [settings, voice] {
        settings->SetVoiceIndex(voice->IsSelected());
        if (SEManager::IsPlaced()) SEManager::Instance()->ChangeState(voice->IsSelected());
    });
}

void RestaurantPauseWindow::OnShown() {
    UIWindowView::OnShown();
    if (std::ranges::any_of(_propsItemList, [](const auto& slot) { return slot->IsUnlock(); }))
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName, "FirstUnlockSlot"});
}

// Boosters

void RestaurantPauseWindow::InitPropList() {
    for (const ConsumablesEntry* booster : ChosenLevel().GetBoosters()) AddSlot(booster->Id, booster->Effect);
    AddSlot(NoBooster, EffectType::None);
}

void RestaurantPauseWindow::AddSlot(int propId, EffectType effect) {
    auto slot = Content()->Need<UIList>("CompPropSelectList/PropList")->AddItem().As<PropSlotComponent>();
    _propsItemList.push_back(slot);
    // An effect that is already active fills its slot from the start, and the slot gets no
    // callbacks for taking it back.
    if (auto active = ChosenLevel().LevelBuffs.QueryByEffectType(effect)) {
        // A skill acts like a booster but isn't one.
        bool isBooster = EffectOf(active->Id) == effect;
        // The id of the active buff is used only if the configuration gives it this same effect;
        // otherwise the slot keeps the booster it was made for.
        return slot->Initialize(isBooster ? active->Id : propId, true, SlotStatus::Filled);
    }
    slot->SetCallBack([this](int id, EffectType type) { CancelUse(id, type); },
                      [this](int id) { return CheckPropHasUsed(id); });
    slot->Initialize(propId, true, SlotStatus::Empty);
}

Handle<PropSlotComponent> RestaurantPauseWindow::SlotOf(EffectType effect) const {
    auto found = std::ranges::find(_propsItemList, effect, [](const auto& slot) { return slot->EffectType(); });
    return found == _propsItemList.end() ? nullptr : *found;
}

// Choosing a booster again takes it back, and choosing another of the same effect replaces the
// first. Whether it was chosen must be read before the erase, which drops each id of that effect,
// this one included. If 5 and 7 share an effect and the list holds 5, choosing 7 leaves only 7,
// and choosing 7 again leaves none.
void RestaurantPauseWindow::UseProp(int propId, EffectType effect) {
    Handle<PropSlotComponent> slot = SlotOf(effect);
    bool isTakenBack = CheckPropHasUsed(propId);
    std::erase_if(_newUsedProps, [effect](int id) { return EffectOf(id) == effect; });
    if (!isTakenBack) _newUsedProps.push_back(propId);
    if (slot) slot->Refresh(propId, isTakenBack ? SlotStatus::Empty : SlotStatus::Filled, isTakenBack).Detach();
}

// Called back by the slot, so only the list changes here and the slot isn't refreshed.
void RestaurantPauseWindow::CancelUse(int propId, EffectType) {
    std::erase(_newUsedProps, propId);
}
bool RestaurantPauseWindow::CheckPropHasUsed(int propId) const {
    return std::ranges::count(_newUsedProps, propId) > 0;
}

void RestaurantPauseWindow::ShowTips(const std::string& text, const Handle<UIObject>& target) {
    _propToolTipComponent->ShowTips(text, target);
}

// Going on

void RestaurantPauseWindow::CloseWindow() {
    // With the list empty, OnClose resumes the level without spending anything.
    _newUsedProps.clear();
    OnClose();
}

void RestaurantPauseWindow::OnClose() {
    if (IsClosing()) return;
    bool freezesTime = false;
    // The member is emptied before the first booster is spent, so no later call can spend the same
    // choices again. A time freezer is only noted here, and only if it was really spent; its
    // message waits until the level has been set running.
    for (int propId : std::exchange(_newUsedProps, {}))
        if (SpendProp(propId) && EffectOf(propId) == EffectType::TimeFreezer) freezesTime = true;
    Resume();
    if (freezesTime) Messages().DispatchMessage(MessageKey::LevelManager_TriggerTimeFreezer);
}

// One that was spent elsewhere meanwhile does nothing.
bool RestaurantPauseWindow::SpendProp(int propId) {
    // The stock is charged first. If that fails, no sound, buff or message follows, and the caller
    // goes on to the next booster.
    if (!Profile<ConsumablesProfile>()->UseConsumable(propId, BoosterUsedLocation::LevelPause)) return false;
    PlaySound(SoundEffect::UseBooster);
    ChosenLevel().LevelBuffs.AddBuff(propId, true);
    Messages().DispatchMessage(MessageKey::LevelManager_UsePropInLevel, ChosenLevel().LevelId(), propId);
    return true;
}

void RestaurantPauseWindow::Resume() {
    if (Level()) Level()->ChangeStatus(LevelStatus::Running);
    // Removed before closing, so no further booster choice reaches a window that is on its way
    // out.
    UnregisterMessages();
    Close();
}

// Leaving

Task<> RestaurantPauseWindow::Leave(void (RestaurantPauseWindow::*way)()) {
    if (IsClosing()) co_return;
    // Both must hold: a player with unlimited hearts is still asked if leaving would cost activity
    // score.
    const bool costsNothing =
        EnergyManager::Instance().IsUseSuperEnergy && !Profile<DizivezuveFunProfile>()->IsLoseScoreWhenExit();
    if (costsNothing) co_return (this->*way)();
    TouchHold hold;
    // The callback runs after this coroutine may have ended, so it carries a handle and checks it
    // rather than relying on the window still being there.
    Callback leave = [window = Handle<RestaurantPauseWindow>(this), way] {
        if (window) (window.Get()->*way)();
    };
    co_await System().Open<GameLeaveWindow>(leave);
}

// Everything that the player loses.
void RestaurantPauseWindow::SetFailData() {
    Did(Deed::LeftLevel);
    if (Handle<LevelManager> level = Level())
        Messages().DispatchMessage(MessageKey::LevelManager_LevelQuited, level->LevelStatistics, level->LevelInfo());
    ChosenLevel().LevelBuffs.Reset();
    EnergyManager::Instance().ExitRestaurant(true);
    ChosenLevel().GameResult = GameResult::Exit;
}

bool RestaurantPauseWindow::Abandon() {
    // Leave has checked this already, but the player's answer may come much later. Checking again
    // keeps the loss from being settled twice.
    if (IsClosing()) return false;
    SetFailData();
    UnregisterMessages();
    CloseImmediately();
    return true;
}

void RestaurantPauseWindow::ReStart() {
    if (!Abandon()) return;
    // Abandon has closed the window, so from here on no member is used, only what lives outside
    // it.
    UIWindowHelper::OpenLevelSelectWindow(ChosenLevel().LevelId(), ChosenLevel().LevelType, true);
    ReturnUnlessReplaying().Detach();
}

void RestaurantPauseWindow::BackToMap() {
    if (!Abandon()) return;
    if (SEManager::IsPlaced()) SEManager::Instance()->FadeOut(0.2f);
    // The chosen level already carries the Exit result that SetFailData gave it.
    ReturnFromLevel(ChosenLevel());
}

// On true the pet's energy has already been paid and enterLevel isn't run, so the caller goes on
// by itself. On false the caller must wait, as enterLevel is handed on to the tips window.
bool RestaurantPauseWindow::CheckSelectPet(Callback enterLevel) {
    int petId = ChosenLevel().PetId;
    // An id of 0 or less means that no pet comes along, so no energy is needed.
    if (petId <= 0) return true;
    PetRef pet = Profile<PetProfile>()->QueryPetItemById(petId);
    // A pet that isn't found in the profile is treated like a hungry one, and the player is asked.
    if (pet && pet->CheckEnergyEnoughOneTimeConsumption()) {
        Profile<PetProfile>()->ConsumePetEnergy(petId);
        return true;
    }
    auto enter = [enterLevel](int chosen) {
        // Stored before enterLevel runs, so the level begins with the new choice. A choice of 0
        // means no pet and costs no energy.
        ChosenLevel().PetId = chosen;
        if (chosen != 0) Profile<PetProfile>()->ConsumePetEnergy(chosen);
        if (enterLevel) enterLevel();
    };
    Windows().Open<PetEnergyNotEnoughTipsWindow>(PetEnergyNotEnoughTipsWindowData{petId, enter}).Detach();
    return false;
}

}  // namespace Game
