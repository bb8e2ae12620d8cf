/*
 * Shows what a lost level has come to: the goal and any broken limit, the pet, the heroine, and a
 * heart that is lost, whole or mended. The window connects the buttons and then lets the component
 * fill itself from the current level and from the heart data handed in. The heart is played
 * separately, from DoShowAnimation on, and needs that data to be set by then. Closing returns from
 * the level, while replay opens the level selection and leaves this window where it is.
 */
#include "Game/Restaurant/UI/GameFail/GameLevelFailWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/LevelExit.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameFail/LevelFailure.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(GameLevelFailComponent);
UI_CLASS(GameLevelFailWindow);

constexpr float PetUnits = 125, HeartUnits = 80, LightUnits = 100;
constexpr float FishingShift = 300;  // of the one button that a fishing level has

void GameLevelFailComponent::Constructed() {
    _btnReplay = Need("BtnReplay");
    _btnClose = Need("BtnClose");
    _petPos = Need<UIGraph>("PetPos");
    _graphHeart = Need<UIGraph>("GraphHeart");
    _deskImage = Need("Desk");
    _goalList = Need<UIList>("GoalAndLimitList");
    _imageHeartBg = Need("ImageHeartBg");
}

// The goal is added before the limit because the list keeps the order of adding. The pet is
// awaited, but the heroine is not, so her loading does not hold up the window.
Task<> GameLevelFailComponent::Initialize(GameLevelFailWindowData heart) {
    _levelManager = Level();
    _heart = heart;
    SelectPage("DifferentBG", _levelManager->LevelInfo()->Diff());
    _imageHeartBg->SetVisible(false);
    InitLevelGoal();
    InitLevelFailReason();
    CheckReplayButtonStatus();
    OfferUpgrade();
    co_await BuildPet();
    _heroine.ShowIn(Need<UIGraph>("RudPos"), "GameFail").Detach();
}

void GameLevelFailComponent::SetButtonAction(Callback close, Callback play) {
    _btnClose->OnClick.Add(this, std::move(close));
    _btnReplay->OnClick.Add(this, std::move(play));
}

// The desk shows only together with a pet. It is hidden first and stays so if the level was played
// without one or the pet could not be created.
Task<> GameLevelFailComponent::BuildPet() {
    int pet = _levelManager->LevelInfo()->PetId;
    _deskImage->SetVisible(false);
    if (pet <= 0) co_return;
    _pet = co_await PetDressUpController::Create(pet, _petPos, PetUnits);
    _deskImage->SetVisible(_pet != nullptr);
    // A pet that has just saved the heart has no reason to look sad.
    if (_pet && !_heart.IsRecoverEnergy) _pet->PlayDepressedAnimation(true);
}

void GameLevelFailComponent::InitLevelGoal() {
    std::vector<int> goals = _levelManager->LevelInfo()->LevelGoalValue();
    // A level without goal values counts as having a goal of 0, which any result from 0 up has
    // reached.
    int reached = _levelManager->LevelGoalReached(), goal = goals.empty() ? 0 : goals.front();
    AddGoal(GoalIcons::UrlOf(*_levelManager->LevelInfo()), reached < goal)
        ->Need("GoalText")
        ->SetText(Format(reached < goal ? "[color=#EB2626]{0}[/color]/{1}" : "{0}/{1}", reached, goal));
}

void GameLevelFailComponent::InitLevelFailReason() {
    // Only a named limit gets a row of its own. AddGoal makes each row a goal, so the slot type is
    // changed here afterwards.
    if (const char* limit = BrokenLimit(_levelManager->Result()))
        AddGoal(GoalIcons::Url(limit), true)->SelectPage("SlotType", "Limit");
}

// Returns the new row so that the caller can add what differs: a text for the goal, another slot
// type for the limit.
Handle<UIComponent> GameLevelFailComponent::AddGoal(const std::string& icon, bool isFailed) {
    Handle<UIComponent> item = _goalList->AddItem().As<UIComponent>();
    item->SelectPage("SlotType", "Goal");
    item->SelectPage("Status", isFailed ? 1 : 0);
    item->Need<UILoader>("IconLoader")->SetUrl(icon);
    return item;
}

void GameLevelFailComponent::CheckReplayButtonStatus() {
    if (_levelManager->Rules().CanBeTriedAgain) return;
    _btnReplay->SetVisible(false);
    // Fills the gap left by replay: a button at 200 moves to 500. The shift is relative, so this
    // may run only once for each window.
    _btnClose->SetX(_btnClose->X() + FishingShift);
}

// Whoever has saved coins for something better may have lost for want of it.
void GameLevelFailComponent::OfferUpgrade() {
    const LevelInfo& level = *_levelManager->LevelInfo();
    if (!level.Rules().PaysCityCoins) return;  // nothing to upgrade with
    const int region = level.Region(), city = Config<RestaurantConfig>().GetCityIdByRegionId(region);
    const int coin = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::CityCoin, city);
    const auto coins = static_cast<int>(Profile<CurrencyProfile>()->GetCurrencyNumById(coin));
    // The upgrade is offered only after its lesson is finished and if the coins of this region's
    // own city pay for at least one improvement.
    const bool isOffered =
        Guides().CheckForceGuideFinishedById(Lessons::FirstUpgrade) &&
        Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(region)->CheckAnyEntryUpgradable(coins);
    Need("BtnUpgrade")->SetVisible(isOffered);
    // The region is captured by value, as the reference to the level ends with this method.
    Need("BtnUpgrade")->OnClick.Set(this, [region] {
        Windows()
            .Open<WorkTableUpgradeWindow>(
                WorkTableUpgradeWindowParameter{.RegionId = region, .IsFromLevelSelectWindow = true})
            .Detach();
    });
}

void GameLevelFailComponent::DoShowAnimation() {
    ShowHeart().Detach();
}

// Strictly one after the other: the roles come in, the heart appears, and only then may the pet
// mend it, since mending needs the heart's animation and place.
Task<> GameLevelFailComponent::ShowHeart() {
    co_await Transition("ShowRole").PlayToEnd();
    co_await InitLostHeartAnim();
    if (_heart.IsRecoverEnergy) co_await ShowRecoverEnergy();
}

Task<> GameLevelFailComponent::InitLostHeartAnim() {
    Handle<SceneObject> heart = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Restaurants/Common/Prefabs/LostHeart.txt", _graphHeart, HeartUnits);
    // Without the heart its background stays hidden too, and _heartAnim stays empty, which
    // ShowRecoverEnergy allows for.
    if (!heart) co_return;
    _heartAnim = heart->GetInChildren<SkeletalAnimation>();
    // A heart that was at stake opens, even if the pet saves it, because ShowRecoverEnergy then
    // plays the mending. If none was at stake, it stays whole.
    if (_heartAnim) _heartAnim->PlaySkeletonAnim(_heart.HasPaidHeart ? "open" : "whole", false);
    _imageHeartBg->SetVisible(true);
}

// A light flies from the pet to the heart and mends it.
Task<> GameLevelFailComponent::ShowRecoverEnergy() {
    co_await Seconds(1);
    // A carrier for the light, made for this one flight. It starts at the pet and takes no
    // touches, so it cannot block the buttons it passes over.
    Handle<UIGraph> place = new UIGraph;
    place->SetTouchable(false);
    place->SetPosition(_petPos->Position());
    Add(place);
    Handle<SceneObject> light = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkill_Blue.txt", place, LightUnits);
    if (light) {
        TrySetActive(light->Find("Step_1"), true);
        // The light's first step burns during the flight of 0.3 seconds, the second begins on
        // arrival. The flight is tied to the life of the carrier that it moves.
        co_await Tween::FromTo<Vec2>(place.Life(), place->Position(), _graphHeart->Position(), 0.3f, [place](Vec2 at) {
            place->SetPosition(at);
        }).WaitForEnd();
        // Tested again, since the light may have gone during the flight.
        if (light) TrySetActive(light->Find("Step_1/Step_2"), true);
    }
    // Outside the test for the light, so the heart is mended even if the light could not be
    // loaded.
    if (_heartAnim) _heartAnim->PlaySkeletonAnim("recover", false);
    co_await Seconds(0.6);
    // The wait before this leaves the light visible for 0.6 seconds after its arrival; then the
    // carrier is no longer needed.
    place->Dispose();
}

Task<> GameLevelFailWindow::Initialize(GameLevelFailWindowData data) {
    _levelFailComp = Content()->Need<GameLevelFailComponent>("GameFailPanel");
    Messages().DispatchMessage(MessageKey::LevelManager_LevelFailed);
    if (Handle<GameTargetHud> display = Level()->TargetHud) display->FadeOut();
    // Connected before the wait below, so the player can leave while the pet is still loading.
    _levelFailComp->SetButtonAction([this] { CloseWindow(); }, [this] { OnPlay(); });
    co_await _levelFailComp->Initialize(data);
    PlaySound(SoundEffect::Failure);
}

void GameLevelFailWindow::CloseWindow() {
    // Only the first press gets through; a second would return from the level twice.
    if (std::exchange(_isLeaving, true)) return;
    CloseImmediately();
    ReturnFromLevel(PersistentObjectLocator::Get<LevelInfo>());
}

// It stays open below, for those who come back without having played.
void GameLevelFailWindow::OnPlay() {
    // Does not set _isLeaving, so closing still works after the level selection has been shut
    // again.
    if (_isLeaving) return;
    const auto& level = PersistentObjectLocator::Get<LevelInfo>();
    UIWindowHelper::OpenLevelSelectWindow(level.LevelId(), level.LevelType);
}

}  // namespace Game
