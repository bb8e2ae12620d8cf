/*
 * Fills and runs a window for a lost level: its goal and limit, a heart, the choice of a pet, and
 * buttons to leave, upgrade or try again. GameFailComponent shows how the current level ended and
 * passes close and play on through callbacks, while GameFailWindow decides what they lead to. Both
 * ways out meet in Leave, which lets only the first of them through.
 */
#include "Game/Restaurant/UI/GameFail/GameFailWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Activity/ActivityTagComponent.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameFail/LevelFailure.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

namespace Game {

UI_CLASS(GameFailComponent);
UI_CLASS(GameFailWindow);

constexpr float HeartUnits = 100;

// Texts and buttons are set before the only wait, so they do not depend on the heart having
// loaded.
Task<> GameFailComponent::Initialize(Callback close, Callback play) {
    const LevelInfo& level = *Level()->LevelInfo();
    Need("TextTitle")->SetText(level.Rules().PaysCityCoins ? level.Rules().Title(level) : "");
    SelectPage("DifferentBG", level.Diff());
    ShowGoal();
    ShowLimit();
    Need("BtnClose")->OnClick.Add(this, std::move(close));
    Need("BtnPlay")->OnClick.Add(this, std::move(play));
    // Only the region is captured, by value, so a later press does not depend on the local
    // reference to the level.
    Need("BtnUpdate")->OnClick.Add(this, [region = level.Region()] {
        Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = region}).Detach();
    });
    co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Restaurants/Common/Prefabs/LostHeart.txt",
                                                Need<UIGraph>("GraphHeart"), HeartUnits);
}

void GameFailComponent::ShowGoal() {
    const LevelManager& level = *Level();
    std::vector<int> goals = level.LevelInfo()->LevelGoalValue();
    // A level without goal values counts as having a goal of 0.
    int reached = level.LevelGoalReached(), goal = goals.empty() ? 0 : goals.front();
    Need<UILoader>("LoaderGoal")->SetUrl(GoalIcons::UrlOf(*level.LevelInfo()));
    Need("TextGoalValue")
        ->SetText(Format(reached > goal ? "{0}/{1}" : "[color=#FF0000]{0}[/color]/{1}", reached, goal));
}

// Without a broken limit it was the time, unless there were no more guests.
void GameFailComponent::ShowLimit() {
    const LevelManager& level = *Level();
    SelectPage("GoalGroup", level.Result() == LevelResult::CustomerOverFail ? "Goal" : "GoalAndLimit");
    const char* limit = BrokenLimit(level.Result());
    Need<UILoader>("LoaderLimit")->SetUrl(GoalIcons::Url(limit ? limit : "Goal_Time"));
    // The time shows only if it was what ran out and the level has a timer at all. What is left is
    // then 0, so a limit of 90 reads "0/90".
    Need("TextLimitValue")->SetVisible(!limit && level.LevelInfo()->LimitTimer() > 0);
    Need("TextLimitValue")->SetText(Format("[color=#FF0000]0[/color]/{0}", level.LevelInfo()->LimitTimer()));
}

// The component comes first, then the pets and the activity; the sound plays once all of them are
// ready.
Task<> GameFailWindow::Initialize() {
    Messages().DispatchMessage(MessageKey::LevelManager_LevelFailed);
    _petSelectComp = Content()->Need<PetSelectComponent>("CompPetSelect");
    co_await Content()
        ->Need<GameFailComponent>("GameFailComp")
        ->Initialize([this] { CloseWindow(); }, [this] { OnPlay(); });
    co_await _petSelectComp->Initialize();
    co_await Content()->Need<ActivityTagComponent>("ActivityTag")->Initialize();
    PlaySound(SoundEffect::Failure);
}

void GameFailWindow::CloseWindow() {
    Leave(SharedConsts::SceneNameMainTown);
}

// Without the energy for another try the player gets the window for more, and this one stays open
// below, so play can be pressed again afterwards. A refused choice of pet also keeps it open.
void GameFailWindow::OnPlay() {
    if (_isLeaving) return;
    if (!EnergyManager::Instance().IsCanEnterRestaurant()) return Windows().Open<MoreEnergyWindow>().Detach();
    if (_petSelectComp->CheckSelectPet()) Leave(SharedConsts::SceneNameGameScene);
}

void GameFailWindow::Leave(std::string_view scene) {
    // Sets the flag and reads its old value in one step, so a second press cannot change the scene
    // twice.
    if (std::exchange(_isLeaving, true)) return;
    _petSelectComp->RemoveMessage();
    CloseImmediately();
    GoToScene(scene);
}

}  // namespace Game
