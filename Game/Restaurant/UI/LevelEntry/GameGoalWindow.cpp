/*
 * Shows a level's goal, its limits, the heroine and the pet, then closes itself 1.1 seconds after
 * it has been shown and sends the icons and the pet over to the display of the level. Initialize
 * gathers the icon loaders in _icons and the pet in _petGo, and the hide animation passes them on
 * to FlyGoal and FlyPet. The flying pet is moved to the UI root, so it can still land when this
 * window has gone. Two messages tell the level when the pet and the first icon have arrived.
 */
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"

namespace Game {

UI_CLASS(GameGoalWindow);

namespace {

// FlightSeconds is shared by the pet and the icons, so both kinds of flight take equally long.
constexpr float PetUnits = 137.5f, FlightSeconds = 1;

// Gives an empty handle when the display is not active, so FlyPet and FlyGoal test the result
// before they use it.
Handle<GameTargetHud> Hud() {
    Handle<SceneObject> display = SceneObject::FindActive("Canvas/Medium/TargetHud");
    return display ? display->Get<GameTargetHud>() : nullptr;
}

// Everything that flies outlives the window, so it belongs to the root.
struct PetFlight {
    Handle<UIComponent> Flyer;
    Handle<UIHolder> Pet;
    Handle<SceneObject> Light;
    // In the root's coordinates, since Flyer is a child of the root.
    Vec2 Target;
    float Scale = 1;
};

// Takes the flight by value because the coroutine needs the handles after its waits. The flyer
// travels for the full second, while the pet inside of it has its final size after 0.9 seconds,
// just before landing.
Task<> Fly(PetFlight flight) {
    Vec2 from = flight.Flyer->Position();
    Tween::FromTo<Vec2>(flight.Flyer.Life(), from, flight.Target, FlightSeconds, [flyer = flight.Flyer](Vec2 now) {
        flyer->SetPosition(now);
    }).SetEase(Ease::QuadIn);
    Tween::FromTo<float>(flight.Pet.Life(), 1, flight.Scale, 0.9f, [pet = flight.Pet](float scale) {
        pet->SetScale(scale);
    }).SetEase(Ease::QuadIn);
    // This moves the pet within the flyer, so it adds to the flyer's own path: the pet ends at
    // Target plus 75 in y.
    Tween::FromTo<float>(flight.Pet.Life(), 0, 75, 0.9f, [pet = flight.Pet](float y) {
        pet->SetY(y);
    }).SetEase(Ease::Linear);
    co_await Seconds(FlightSeconds);
    // The pet, the light and the flyer may each have been destroyed during the waits, so they are
    // tested again here.
    if (flight.Pet) flight.Pet->SetVisible(false);
    if (flight.Light) TrySetActive(flight.Light->Find("Step_1/Step_2"), true);
    // Sent even if the pet or the light is gone by now, so that a listener does not wait in vain.
    Messages().DispatchMessage(MessageKey::LevelManager_FlyPetEnd);
    // Leaves the landing effect 0.4 seconds on the screen before the flyer is disposed of.
    co_await Seconds(0.4);
    if (flight.Flyer) flight.Flyer->Dispose();
}

}  // namespace

Task<> GameGoalWindow::Initialize() {
    const auto& level = PersistentObjectLocator::Get<LevelInfo>();
    _panel = Content()->Need<UIComponent>("CompPanel");
    _panel->Controller("Bg")->Select(level.Diff());
    _panel->Controller("State")->Select(1);

    Handle<UILoader> goal = _panel->Need<UILoader>("LoaderGoal");
    goal->SetUrl(GoalIcons::UrlOf(level));
    // The goal has to be the first entry: FlyGoal pairs icons and targets by index and ties its
    // message to index 0. ShowLimits appends the others, so it is called afterwards.
    _icons.push_back(goal);
    _panel->Need("TextGoal")->SetText(GoalIcons::SentenceOf(level));
    ShowLimits(level);
    // DoHideAnimation looks at the visibility of this chest to choose how the window leaves.
    // Without stars the chest stays as the layout has it.
    if (level.Rules().HasStars)
        Content()
            ->Need("GuildChestComp")
            ->SetVisible(Profile<GuildChestsProfile>()->GetStatus() == ActivityStatus::IsActive);
    co_await ShowHeroine();
    co_await BuildPet(level.PetId);
}

void GameGoalWindow::ShowLimits(const LevelInfo& level) {
    auto add = [this](const std::string& icon, const std::string& text) {
        Handle<UIObject> item = _panel->Need<UIList>("Limits")->AddItem();
        Handle<UILoader> picture = item.As<UIComponent>()->Need<UILoader>("Icon");
        picture->SetUrl(icon);
        item.As<UIComponent>()->Need("Text")->SetText(text);
        _icons.push_back(picture);
    };
    // Three limits leave no room for the time or the number of guests.
    if (level.GetLimitCount() <= 2) {
        bool isTimed = level.SideGoalType() == SideGoal::Time;
        // The icon's name contains the enumerator's name, as in "Goal_Time" for SideGoal::Time, so
        // renaming an enumerator also needs a renamed icon.
        add(GoalIcons::Url("Goal_" + EnumName(level.SideGoalType())),
            isTimed ? StringUtils::GetLocalizedString("LEVEL_LIMITED_TIME", level.LimitTimer())
                    : StringUtils::GetLocalizedString("LEVEL_LIMITED_CUSTOMERS", level.CustomerNum));
    }
    auto addLimit = [add](bool isThere, const char* icon, const char* key) {
        if (isThere) add(GoalIcons::Url(icon), StringUtils::GetLocalizedString(key));
    };
    // The order of these calls is the order of the rows and of _icons, and so decides which target
    // on the display an icon flies to.
    addLimit(level.NoAwayVisitors(), "Limit_NoAwayVistors", "LEVEL_LIMITATION_TURN_AWAY_CUSTOMER");
    addLimit(level.NoTrash(), "Limit_NoTrash", "LEVEL_LIMITATION_THROW_AWAY_FOOD");
    addLimit(level.NoBurn(), "Limit_NoBurn", "LEVEL_LIMITATION_BURN_FOOD");
}

Task<> GameGoalWindow::ShowHeroine() {
    if (co_await _heroine.ShowIn(Content()->Need<UIGraph>("RudSkeletonRoot"), "GameWin"))
        _heroine.MakeRoomForWings(Content()->Width());
}

// An id of 0 or less means that the level has no pet. Then, and also when creation fails, _petGo
// stays empty, HasPet says false and FlyPet returns at once.
Task<> GameGoalWindow::BuildPet(int petId) {
    if (petId <= 0) co_return;
    auto pet = co_await PetDressUpController::Create(petId, Content()->Need<UIGraph>("PetPlace"), PetUnits);
    if (!pet) co_return;
    _petGo = pet->Pet();
    pet->PlayFeedAnimation(true);
}

void GameGoalWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    PlaySound(SoundEffect::WindowOpen);
}

// The countdown ends in Close and not in CloseWindow, which is empty in this class and would leave
// the window open.
void GameGoalWindow::OnShown() {
    UIWindowView::OnShown();
    Tween::Delay(
        1.1f, [this] { Close(); }, this);  // whoever pressed Play has just read it
}

void GameGoalWindow::DoHideAnimation() {
    // Without the chest the flights start together with the usual hide animation. With it a
    // transition of its own plays and the flights follow 0.1 seconds later.
    if (!Content()->Need("GuildChestComp")->IsVisible()) {
        FlyToDisplay();
        return UIWindowView::DoHideAnimation();
    }
    Tween::Delay(
        0.1f, [this] { FlyToDisplay(); }, this);
    // This path skips the base class's animation, so the end of the transition has to hide the
    // window. The handle covers the case that the window is gone by then.
    Content()->Transition("HideWithChefHat").Play([window = Handle<GameGoalWindow>(this)] {
        if (window) window->HideImmediately();
    });
}

void GameGoalWindow::FlyToDisplay() {
    Guarded("flying the pet to the display", [this] { FlyPet(); });
    // Set once FlyPet has returned, whether it sent a pet off or found none to send.
    StartFlyPet = true;
    Guarded("flying the goals to the display", [this] { FlyGoal(); });
}

void GameGoalWindow::FlyPet() {
    Handle<GameTargetHud> hud = Hud();
    if (!_petGo || !hud || !hud->PetManager || !hud->PetManager->PetIcon) return;
    Handle<UIGraph> place = Content()->Need<UIGraph>("PetPlace");
    Handle<UIComponent> flyer = new UIComponent;
    flyer->SetTouchable(false);
    // The flyer starts where the pet stands now, so the pet does not jump when it changes its
    // parent.
    flyer->SetPosition(place->ToRoot(Vec2{}));
    UIRoot::Get().Add(flyer);

    // Takes the pet out of the window's graph; left in there, it would disappear with the window.
    Handle<UIHolder> pet = place->TakeContent().As<UIHolder>();
    Handle<UIHolder> light = new UIHolder;
    flyer->Add(light);
    flyer->Add(pet);
    // From here on HasPet says false, and a second call would return at the first test.
    _petGo = nullptr;
    int size = 1;
    // Bigger pets shrink more: size 1 gives 0.25 + 0.0125 * 4 = 0.3, size 5 gives 0.25. A pet
    // without a row counts as size 1.
    if (const PetEntry* row = Config<PetConfig>().QueryById(PersistentObjectLocator::Get<LevelInfo>().PetId))
        size = row->Size;
    PetFlight flight{.Flyer = flyer,
                     .Pet = pet,
                     .Target = UIRoot::Get().FromScene(hud->PetManager->PetIcon->GetObject().Parent()->Position().XY()),
                     .Scale = 0.25f + 0.0125f * static_cast<float>(5 - size)};
    // The flight waits until the light has loaded or failed to load. The task is detached and may
    // outlast the window, so it captures the handles by value and not this.
    StartTask([flight, light](KeepCaptures) mutable -> Task<> {
        flight.Light = co_await UIHolder::Put(
            "Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkill_Blue.txt", light);
        if (flight.Light) TrySetActive(flight.Light->Find("Step_1"), true);
        if (flight.Flyer) co_await Fly(flight);
    }).Detach();
}

// The display shows its own icons when the first of these has landed.
void GameGoalWindow::FlyGoal() {
    Handle<GameTargetHud> hud = Hud();
    if (!hud) return;
    // Icons and targets are matched by index; whatever one side has more than the other stays
    // where it is.
    size_t count = std::min(_icons.size(), hud->GoalTargets().size());
    for (size_t i = 0; i < count; ++i) {
        const Handle<CanvasImage>& target = hud->GoalTargets()[i];
        if (!target) continue;
        Rect box = target->GetRect().WorldBox();
        // Both edges are converted to root coordinates and their difference is the target's width
        // there: edges at 400 and 480 give 80.
        Vec2 corner = UIRoot::Get().FromScene({box.X, box.Bottom()});
        float width = UIRoot::Get().FromScene({box.Right(), box.Y}).X - corner.X;
        Vec2 from = _icons[i]->ToRoot(Vec2{});
        // The path bends by 150 units towards the side on which the target lies. The icon shrinks
        // or grows to the target's width: 160 wide with a target of 80 gives a scale of 0.5. The
        // lower bound of 1 avoids a division by zero for a loader without width.
        IconFlyConfig flight{.IconData = _icons[i]->Icon(),
                             .FlyObjSize = _icons[i]->ActualSize(),
                             .FlyTime = FlightSeconds,
                             .Midpoint = {0.5f, 0.5f},
                             .MidpointOffsetPos = {corner.X > from.X ? 150.0f : -150.0f, 0},
                             .TweenMoveType = Ease::QuadIn,
                             .TweenToScale = width / std::max(_icons[i]->ActualSize().X, 1.0f),
                             .HoldsTouch = false};
        if (i == 0)
            flight.FirstFlightEndCallBack = [] {
                Messages().DispatchMessage(MessageKey::LevelManager_FlyGoalTargetEnd);
            };
        IconFlyHelper::PlayIconFlyingAnim(from, corner, std::move(flight));
        // The flying icon takes the place of this one, which would otherwise be seen twice.
        _icons[i]->SetVisible(false);
    }
}

}  // namespace Game
