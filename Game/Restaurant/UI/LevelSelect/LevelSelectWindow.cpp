#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityTagComponent.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/Restaurant/UI/LevelSelect/BoostsHelpComponent.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectComponent.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"

namespace Game {

UI_CLASS(LevelSelectWindow);

namespace {

constexpr float Away = 2000, Overshoot = 150, SlideSeconds = 0.375f;
constexpr const char* DecorationLabel = "Label_UIDecoration";

int RestaurantOfLevel() {
    return Config<RestaurantConfig>().GetIdByRegionId(ChosenLevel().Region());
}

Tween Move(LifeId slide, Handle<UIObject> part, float to, float seconds) {
    return Tween::FromTo<float>(slide, part->X(), to, seconds, [part](float x) { part->SetX(x); })
        .SetEase(Ease::Linear);
}

}  // namespace

Task<> LevelSelectWindow::Initialize(LevelSelectWindowData data) {
    _isRePlay = data.IsReplay;
    ConstructUI();
    LoadDecoration().Detach();
    Profile<RestaurantProfile>()->SetGameResult(false);
    ChosenLevel().LevelBuffs.Reset();
    _levelSelectComp->Initialize([this] { CloseWindow(); }, [this] { OnPlay(); });
    co_await _petSelectComp->Initialize();
    co_await _activityTagComp->Initialize();
    co_await _boostsHelpComp->Initialize();
    RegisterMessages();
}

void LevelSelectWindow::ConstructUI() {
    _levelSelectComp = Content()->Need<LevelSelectComponent>("CompLevelSelect");
    _petSelectComp = Content()->Need<PetSelectComponent>("CompPetSelect");
    _activityTagComp = Content()->Need<ActivityTagComponent>("ActivityTag");
    _boostsHelpComp = Content()->Need<BoostsHelpComponent>("CompBoostsHelp");
    _energyHud = Content()->Need<CommonEnergyHudComponent>("EnergyHud");
    _propToolTipComponent = Content()->Need<PropToolTipComponent>("ToolTips");
    _propToolTipComponent->SetVisible(false);
    if (Profile<PetProfile>()->QueryUnlockPetIds().empty()) {  // the level has the window for itself
        _petSelectComp->SetVisible(false);
        _levelSelectComp->SetX((Content()->Width() - _levelSelectComp->Width()) / 2);
    }
    _touchPad = Content()->Need("TouchPad");
    _touchPad->SetVisible(false);
    _touchPad->OnClick.Add(this, &LevelSelectWindow::HideBoostsHelp);
    _levelSelectComp->Need("BtnBoostsHelp")->OnClick.Add(this, &LevelSelectWindow::ShowBoostsHelp);
    Content()->OnTouchBegin.Add(this, &LevelSelectWindow::HideTips);
}

Task<> LevelSelectWindow::LoadDecoration() {
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    if (map->GetStatus() != ActivityStatus::IsActive || !map->CheckIsNeedShowDecoration()) co_return;
    if (AssetUpdateHelper::Instance().IsAssetLack(DecorationLabel)) co_return;
    co_await ToolkitUtils::AddPackage("UI/Extend/UIDecoration/", "UIDecorationPackage");
    for (auto [loader, picture] : {std::pair{"LoaderDecorationProspect1", "DecorationLevelPanel1"},
                                   {"LoaderDecorationProspect2", "DecorationLevelPanel2"},
                                   {"LoaderDecorationBG", "DecorationLevelPanel3"}})
        _levelSelectComp->Need<UILoader>(loader)->SetUrl(std::string("ui://UIDecorationPackage/") + picture);
}

void LevelSelectWindow::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelSelect_ShowPropTips, this, &LevelSelectWindow::ShowTips);
    Messages().RegisterMessage(MessageKey::PetPropPurchase_PurchaseProp, this, &LevelSelectWindow::UpdatePetProp);
}
void LevelSelectWindow::UnregisterMessages() {
    Messages().RemoveMessage(this);
}

// Coming and going

void LevelSelectWindow::DoShowAnimation() {
    Content()->Transition("FadeIn").Play();
    _energyHud->Show(ShowAnimType::TopEntry);
    SlideIn().Detach();
}

// The pets come from the left, the panel from the right and a little too far.
Task<> LevelSelectWindow::SlideIn() {
    _slide = std::make_unique<Slide>();
    LifeId slide(*_slide);
    co_await EndsWith(slide);
    TouchHold hold;
    for (auto [side, rest] : {std::pair<Handle<UIObject>, float>{_petSelectComp, _petSelectComp->InitPos.X},
                              {_activityTagComp, _activityTagComp->InitPos.X}}) {
        side->SetX(rest - Away);
        Move(slide, side, rest, SlideSeconds);
    }
    float rest = _levelSelectComp->InitPos.X;
    _levelSelectComp->SetX(rest + Away);
    co_await Move(slide, _levelSelectComp, rest - Overshoot, SlideSeconds).WaitForEnd();
    co_await Move(slide, _levelSelectComp, rest, SlideSeconds / 3).SetEase(Ease::QuadOut).WaitForEnd();
    hold.Release();
    OnShown();
}

void LevelSelectWindow::DoHideAnimation() {
    Content()->Transition("FadeOut").Play();
    _propToolTipComponent->HideTips();
    _boostsHelpComp->HideHelp();
    _energyHud->Hide(HideAnimType::TopExit);
    _petSelectComp->SetShowingStatus(false);
    SlideOut().Detach();
}

Task<> LevelSelectWindow::SlideOut() {
    _slide = std::make_unique<Slide>();
    LifeId slide(*_slide);
    co_await EndsWith(slide);
    TouchHold hold;
    Move(slide, _petSelectComp, _petSelectComp->InitPos.X - Away, SlideSeconds);
    Move(slide, _activityTagComp, _activityTagComp->InitPos.X - Away, SlideSeconds);
    co_await Move(slide, _levelSelectComp, _levelSelectComp->InitPos.X + Away, SlideSeconds).WaitForEnd();
    HideImmediately();
}

void LevelSelectWindow::OnShown() {
    UIWindowView::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
        {ClassViewName, std::to_string(ChosenLevel().LevelId())});
    _petSelectComp->SetShowingStatus(true);
    _petSelectComp->CheckReplenishEnergyGuide();
}

// The window that covered it may have sold boosters, pets and their food.
void LevelSelectWindow::CustomizeShow() {
    UIWindowView::CustomizeShow();
    _levelSelectComp->RefreshPropList();
    _petSelectComp->CheckPlayPetUnlockEffect().Detach();
    UpdatePetProp();
}

void LevelSelectWindow::CloseWindow() {
    if (IsClosing()) return;
    UnregisterMessages();
    Close();
    if (_isRePlay) GoToScene(SharedConsts::SceneNameMainTown);
}

// Playing

bool LevelSelectWindow::TellIfOver(int levelId, LevelType type) {
    const auto isOver = RulesOf(type).IsOver;
    if (!isOver || !isOver(levelId)) return false;
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TIPS"));
    return true;
}

void LevelSelectWindow::OnPlay() {
    if (TellIfOver(ChosenLevel().LevelId(), ChosenLevel().LevelType)) return;
    if (!EnergyManager::Instance().IsCanEnterRestaurant()) return Windows().Open<MoreEnergyWindow>().Detach();
    // First, because choosing the pet costs its energy.
    if (CheckAssets() && _petSelectComp->CheckSelectPet()) EnterLevel();
}

bool LevelSelectWindow::CheckAssets() const {
    std::string label = HotUpdaterConfigHelper::RestaurantLabel + std::to_string(RestaurantOfLevel());
    if (!AssetsManager::Instance().CheckAssetNeedDownload(label)) return true;
    Logger::Error("资源缺失");
    UIWindowHelper::CheckAssetIsLackAndDownload({label});
    return false;
}

void LevelSelectWindow::EnterLevel() {
    MainTownSceneController::BuildingId = RestaurantOfLevel();
    Messages().DispatchMessage(MessageKey::LevelSelect_OnPlay);
    UnregisterMessages();
    Profile<RestaurantProfile>()->SetLastLevelId(ChosenLevel().LevelId());
    UseBoosters();
    GoToScene(SharedConsts::SceneNameGameScene);
}

void LevelSelectWindow::UseBoosters() {
    for (int booster : std::vector(_levelSelectComp->UsedProps())) {
        if (!Profile<ConsumablesProfile>()->UseConsumable(booster, BoosterUsedLocation::LevelStart)) continue;
        ChosenLevel().LevelBuffs.AddBuff(booster, false);
        Messages().DispatchMessage(MessageKey::LevelManager_UsePropInLevel, ChosenLevel().LevelId(), booster);
    }
}

// Tips and help

// The bubble stands above a slot's middle; goals and limits have other widths.
void LevelSelectWindow::ShowTips(const std::string& text, Handle<UIObject> target) {
    constexpr float SlotWidth = 200;
    _propToolTipComponent->ShowTips(text, target, {(target->Width() - SlotWidth) / 2, 0});
}

void LevelSelectWindow::HideTips() {
    _propToolTipComponent->HideTips();
    if (!ToolkitUtils::CheckTouchTarget(_levelSelectComp->BtnPlay())) _petSelectComp->OnTouchBegin();
}

void LevelSelectWindow::ShowBoostsHelp() {
    Handle<UIObject> button = _levelSelectComp->Need("BtnBoostsHelp");
    if (!_boostsHelpComp->ShowHelpBtn())
        return _propToolTipComponent->ShowTips(StringUtils::GetLocalizedString("ABOUT_TO_UNLOCK"), button, {-50, -22});
    constexpr float Edge = 60;  // to the end of the screen, when there is much to say
    Vec2 corner = button->ToOther({}, *Content()), size = _boostsHelpComp->Size();
    _boostsHelpComp->SetPosition(
        {corner.X - (size.X + 100), std::min(corner.Y - (size.Y / 2 - 35), Content()->Height() - size.Y - Edge)});
    if (_boostsHelpComp->ShowHelp()) _touchPad->SetVisible(true);
}

void LevelSelectWindow::HideBoostsHelp() {
    if (_boostsHelpComp->HideHelp()) _touchPad->SetVisible(false);
}

void LevelSelectWindow::UpdatePetProp() {
    _petSelectComp->UpdateProp();
}

}  // namespace Game
