// What the display shows, and what it does for the level. What flies over it stands in GameTargetHudFlights.cpp.
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Core/Answered.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/LittleSpider/LittleSpiderMessages.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/AutoServedOrderMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Manager/LevelEnding.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffectMessages.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

REGISTER_CLASS(GameTargetHud);

namespace {

constexpr float LastSeconds = 10;
constexpr float NoSeconds = 0.1f;  // the time is as good as up
// In canvas units, that is after the pixels were divided by the canvas scale.
constexpr float LargestInset = 120;

// A missing image or picture is no error here: the image keeps what it shows.
void SetPicture(const Handle<CanvasImage>& image, const std::string& folder, const std::string& name) {
    if (!image) return;
    if (std::shared_ptr<Sprite> picture = HudParts::PictureIn(folder, name)) image->Sprite = std::move(picture);
}

Task<> ShowPauseWindow(Handle<LevelManager> level) {
    auto window = co_await TryOpen<RestaurantPauseWindow>();
    if (!window && level) level->ChangeStatus(LevelStatus::Running);  // nothing else would let the level go on
}

// Without it the player is asked again: the level must neither go on for nothing nor stand still for ever.
bool SpendBooster(int id) {
    if (Profile<ConsumablesProfile>()->UseConsumable(id, BoosterUsedLocation::LevelFail)) return true;
    Log::Error(Format("The level can't go on with the booster {0}: the player has none", id));
    LevelEnding::OfferToContinue().Detach();
    return false;
}

}  // namespace

// A second call does nothing. The goal is set up before the messages are registered, because their
// handlers use _curGoalItem, which is empty until InitGoal has run.
void GameTargetHud::Initialize() {
    if (Initialized) return;
    CheckScreenAdaptation();
    ComboBrand->Initialize();
    PetManager->Initialize();
    // The order of these three calls is the order of the icons in _goalTargets.
    InitGoal();
    InitSideGoal();
    InitLimit();
    InitDiffBg();
    ToolBar->Initialize();
    int place = 1;  // the first one is the pause
    for (const Handle<ShortcutToolItem>& tool : ToolBar->ToolItems()) {
        if (ToolRows == 0) break;
        auto rect = tool->GetObject().Get<CanvasRect>();
        // Columns are filled from top to bottom and go to the left. With two rows and a step of
        // 100, place 1 gives column 0, row 1 and stands at (0, -50); place 2 gives column 1, row 0
        // and stands at (-100, 50).
        const int column = place / ToolRows, row = place % ToolRows;
        rect->AnchorMin = rect->AnchorMax = {0.5f, 1};
        rect->Position = {static_cast<float>(-column) * ToolStep, (0.5f - static_cast<float>(row)) * ToolStep};
        ++place;
    }
    // Passing the level's own kind gets through the test in UpdateSideGoal, so the number, and in
    // a timed level the countdown, are right before the first message comes.
    UpdateSideGoal(Level()->LevelInfo()->SideGoalType());
    Initialized = true;
    ButtonExtensions::AddListener(
        PauseBtn->OnClick, *this, [this] { PauseBtnOnClick(); }, SoundEffect::ClickButton);
    TrySetActive(ExtraGold, false);
    if (SpiderLoadBase) SpiderLoadBase->InitSpider();
    RegisterMessages();
}

void GameTargetHud::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::ExpenseEntity_GetExpense, this, &GameTargetHud::GetExpense);
    // Four different messages lead to the same method. Each brings the kind it changed, and a kind
    // that isn't this level's side goal is dropped there.
    Messages().RegisterMessage(MessageKey::LevelStatistics_AddLeftCustomerCount, this, &GameTargetHud::UpdateSideGoal);
    Messages().RegisterMessage(MessageKey::LevelStatistics_AddIntervalTime, this, &GameTargetHud::UpdateSideGoal);
    Messages().RegisterMessage(MessageKey::LevelStatistics_AddExtraCustomer, this, &GameTargetHud::UpdateSideGoal);
    Messages().RegisterMessage(MessageKey::LevelStatistics_AddExtraLimitTimer, this, &GameTargetHud::UpdateSideGoal);
    Messages().RegisterMessage(MessageKey::ComboBrand_FlyGold, this, &GameTargetHud::FlyComboCoin);
    Messages().RegisterMessage(MessageKey::CustomerEntity_FlyGoalTarget, this, &GameTargetHud::FlyGoalTarget);
    Messages().RegisterMessage(MessageKey::OrderEntity_CompleteOrderEnd, this, &GameTargetHud::FlyGoalTarget);
    using FromPet = void (GameTargetHud::*)(bool, Handle<SceneObject>, Callback);
    // ShowRayLightEffect has two overloads, so the cast must name the one meant: the one without a
    // source place, whose light starts at the pet.
    Messages().RegisterMessage(MessageKey::PetSkill_ShowPetSkillEffect, this,
                               static_cast<FromPet>(&GameTargetHud::ShowRayLightEffect));
    Messages().RegisterMessage(MessageKey::LevelManager_AutoServeOrder, this, &GameTargetHud::CheckShowAutoServe);
    Messages().RegisterMessage(MessageKey::PetSkill_AddLimitTime, this, &GameTargetHud::CheckAddLimitTime);
    Messages().RegisterMessage(MessageKey::PetSkill_AddGetCoinWhenServing, this, &GameTargetHud::CheckExtraGoldUp);
    Messages().RegisterMessage(MessageKey::LevelStatistics_AddFreezingTime, this, &GameTargetHud::ActiveTimeFreezer);
    Messages().RegisterMessage(MessageKey::LevelManager_UsePropResume, this, &GameTargetHud::UsePropResume);
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, this, &GameTargetHud::CheckCountdownSound);
    Messages().RegisterMessage(MessageKey::LevelManager_FlyGoalTargetEnd, this,
                               &GameTargetHud::FlyGoalTargetEndHandler);
    Messages().RegisterMessage(MessageKey::LevelManager_StartSettlement, this, &GameTargetHud::ForceSettlement);
    Messages().RegisterMessage(MessageKey::LittleSpider_ClickSpider, this, &GameTargetHud::ClickSpider);
    Messages().RegisterMessage(MessageKey::LittleSpider_MoveSpiderItemToPool, this, &GameTargetHud::SpiderItemToPool);
}

void GameTargetHud::OnUpdateHud() {
    PetManager->OnUpdatePet();
    if (SpiderLoadBase) SpiderLoadBase->CheckSpiderGenerated();
}
void GameTargetHud::ClickSpider(Handle<SceneObject> spider) {
    if (SpiderLoadBase) SpiderLoadBase->SpiderOnClick(spider);
}
void GameTargetHud::SpiderItemToPool(Handle<SceneObject> spider) {
    if (SpiderLoadBase) SpiderLoadBase->MoveSpiderItemToPool(spider);
}
void GameTargetHud::CheckPrePetEffect() {
    PetManager->CheckPrePetEffect();
}
void GameTargetHud::ForceChangePetLeftEnergy(int value) {
    PetManager->ForceChangePetLeftEnergy(value);
}
void GameTargetHud::RestPetEnergy() {
    PetManager->RestPetEnergy();
}

// Runs at the start and again when the screen changes, so it must be able to run many times
// without moving the sides further each time.
void GameTargetHud::CheckScreenAdaptation() {
    Device& device = Device::Current();
    device.ScreenChanged.AddOnce({this, &GameTargetHud::CheckScreenAdaptation});
    Handle<Canvas> canvas = GetObject().GetInParents<Canvas>();
    float scale = canvas ? canvas->ScaleFactor() : 1;
    // A shallow notch counts wherever it is, a deep one where it is.
    auto shift = [&](const char* node, float pixels, float deep, float way, float& shifted) {
        Handle<SceneObject> side = GetObject().Find(node);
        // On a screen 2000 wide at scale 1, with a safe area from 300 to 2000, the left side gets
        // its full 300, since the notch is there. The right side has nothing deep of its own and
        // gets the same 300 cut to 120.
        float inset = std::max({std::min(pixels / scale, LargestInset), deep / scale, 0.0f});
        // Moves by the difference to the inset applied before and remembers the new one: after 40,
        // an inset of 60 moves the side by 20 more, and an unchanged one by nothing.
        if (side) side->Get<CanvasRect>()->Position.X += way * (inset - std::exchange(shifted, inset));
    };
    shift("RightNode", device.ScreenSize.X - device.SafeArea.Width, device.ScreenSize.X - device.SafeArea.Right(), -1,
          _shiftedRight);
    shift("LeftNode", device.SafeArea.X, device.SafeArea.X, 1, _shiftedLeft);
}

// Goals.

Handle<SceneObject> GameTargetHud::GoalItemTrans() const {
    return _curGoalItem ? _curGoalItem->Owner() : nullptr;
}
// This and CurGoalTrans need InitGoal to have run; GoalItemTrans answers null before that.
Vec3 GameTargetHud::CurGoalPos() const {
    return _curGoalItem->Pos();
}
Handle<SceneObject> GameTargetHud::CurGoalTrans() const {
    return _curGoalItem->ImgGoal->Owner();
}

// A level with stars uses the item that takes all thresholds, any other the plain item with the
// first threshold, or 0 if there is none. _curGoalItem keeps the chosen one, so the other methods
// needn't ask which it is.
void GameTargetHud::InitGoal() {
    std::shared_ptr<Sprite> picture = HudParts::PictureIn(TargetSA, GoalIcons::NameOf(*Level()->LevelInfo()));
    std::vector<int> thresholds = Level()->LevelInfo()->LevelGoalValue();
    int reached = Level()->LevelGoalReached();
    if (Level()->Rules().HasStars) {
        LevelScoreGoalItem->GetObject().SetActive(true);
        LevelScoreGoalItem->Initialize(std::move(picture), reached, std::move(thresholds));
        _curGoalItem = LevelScoreGoalItem;
    } else {
        GoalItem->GetObject().SetActive(true);
        GoalItem->Initialize(std::move(picture), reached, thresholds.empty() ? 0 : thresholds.front(), false);
        _curGoalItem = GoalItem;
    }
    if (Level()->Rules().ShowsGoal) Add2GoalTargets(_curGoalItem->ImgGoal);
}

// Customers are handed over as the number still to come, time as the seconds already gone: with a
// limit of 60 and 45.5 left, 45.5 is cut to 45 and the item starts at 15.
void GameTargetHud::InitSideGoal() {
    SideGoal kind = Level()->LevelInfo()->SideGoalType();
    std::shared_ptr<Sprite> picture = HudParts::PictureIn(TargetSA, "Goal_" + EnumName(kind));
    if (kind == SideGoal::Customer) {
        SideGoalItem->Initialize(std::move(picture), Level()->RemainingCustomerCount(),
                                 Level()->LevelInfo()->CustomerNum, false);
    } else {
        int limit = Level()->LevelInfo()->LimitTimer();
        SideGoalItem->Initialize(std::move(picture), limit - static_cast<int>(Level()->RemainingTime()), limit, true);
    }
    // With three limits or more the side goal is no landing place for the intro, and its icon
    // therefore stays visible from the start.
    if (Level()->Rules().ShowsGoal && Level()->LevelInfo()->GetLimitCount() <= 2)
        Add2GoalTargets(SideGoalItem->ImgGoal);
}

// Without limits the panel keeps its own width and the line is hidden.
void GameTargetHud::InitLimit() {
    TrySetActive(RootTrans->GetObject().Find("Line"), Level()->LevelInfo()->HaveLimit());
    if (!Level()->LevelInfo()->HaveLimit()) return;
    RootTrans->SetWidth(LimitedWidth);
    // The name becomes part of a picture's name, here Limit_NoAwayVistors, so its spelling must
    // match the picture and not the method above.
    if (Level()->LevelInfo()->NoAwayVisitors()) CreateLimit("NoAwayVistors");
    if (Level()->LevelInfo()->NoTrash()) CreateLimit("NoTrash");
    if (Level()->LevelInfo()->NoBurn()) CreateLimit("NoBurn");
    // Counted after the icons were made: three or more are drawn at 0.8 of their size.
    LimitRoot->SetLocalScale(LimitRoot->ChildCount() >= 3 ? 0.8f : 1);
    LimitRoot->SetActive(true);
}

void GameTargetHud::CreateLimit(const std::string& name) {
    Handle<SceneObject> limit = LimitGo->Instantiate(LimitRoot);
    Handle<CanvasImage> icon = limit->Need<CanvasImage>("Icon");
    SetPicture(icon, TargetSA, "Limit_" + name);
    limit->SetActive(true);
    if (Level()->Rules().ShowsGoal) Add2GoalTargets(icon);
}

void GameTargetHud::InitDiffBg() {
    // Diff counts from 0 and the pictures from 1: a Diff of 1 takes bg_02, pet_bg_02,
    // progress_goal_02_bg and progress_target_02_bg.
    int grade = Level()->LevelInfo()->Diff() + 1;
    SetPicture(RootBg, DiffBgSA, Format("bg_0{0}", grade));
    SetPicture(PetBg, DiffBgSA, Format("pet_bg_0{0}", grade));
    SetPicture(ProgressGoalBg, DiffBgSA, Format("progress_goal_0{0}_bg", grade));
    SetPicture(ProgressTargetBg, DiffBgSA, Format("progress_target_0{0}_bg", grade));
}

// Only the tint hides the icon; its object stays active. FlyGoalTargetEndHandler later sets plain
// white, not the tint the icon had before.
void GameTargetHud::Add2GoalTargets(Handle<CanvasImage> icon) {
    icon->Tint = White.WithAlpha(0);
    _goalTargets.push_back(icon);
}

void GameTargetHud::FlyGoalTargetEndHandler() {
    for (const Handle<CanvasImage>& icon : _goalTargets)
        if (icon) icon->Tint = White;
}

void GameTargetHud::UpdateGoalValue() {
    _curGoalItem->UpdateValue(Level()->LevelGoalReached()).Detach();
}

// The time left can fall below zero and is shown as 0 then. Only the time branch goes on to the
// countdown and the freezer's lesson.
void GameTargetHud::UpdateSideGoal(SideGoal kind) {
    if (kind != Level()->LevelInfo()->SideGoalType()) return;
    if (kind == SideGoal::Customer)
        return SideGoalItem->RefreshValue(static_cast<float>(Level()->RemainingCustomerCount()));
    float seconds = std::max(0.0f, Level()->RemainingTime());
    SideGoalItem->RefreshValue(seconds);
    OnUpdateSideTimeGoal(seconds);
}

// The last seconds.

void GameTargetHud::OnUpdateSideTimeGoal(float seconds) {
    if (seconds <= 1) CheckTimeFreezerGuide();
    CheckCountdown(seconds);
}

// Called again with every time update of the last second, so it leaves early when the lesson is
// done, the goal is reached or the booster is still locked.
void GameTargetHud::CheckTimeFreezerGuide() {
    if (!Level()->Rules().HelpsPlayer) return;
    auto& guides = Guides();
    if (guides.CheckGuideComplete(Lessons::TimeFreezer) || Level()->IsCompleteGoal()) return;
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(Boosters::TimeFreezer);
    if (!booster || !booster->IsUnlocked()) return;
    guides.CheckGuideTrigger<TriggerGuideType::CustomCondition>({"TimeFreezer"});
    // The trigger needn't have started this lesson, so the level is held only if it is really
    // playing.
    if (guides.CheckGuideIsPlayingById(Lessons::TimeFreezer)) WaitForLesson().Detach();
}

// A lesson that comes at once stops the level itself, and lets it go on. Another one finds it standing.
Task<> GameTargetHud::WaitForLesson() {
    if (!Level()->ChangeStatus(LevelStatus::Paused)) co_return;
    co_await Until([] { return !Guides().CheckGuideIsPlayingById(Lessons::TimeFreezer); });
    const bool isFlying = Level()->LevelStatistics->IsFreezingTime();  // the level goes on when the light has landed
    if (!isFlying) Level()->ChangeStatus(LevelStatus::Running);
}

// Shown while more than 0.1 and at most 10 seconds are left. It can also end because time was
// added: 4 seconds raised to 19 hide it and stop the sound.
void GameTargetHud::CheckCountdown(float seconds) {
    bool isShown = Countdown->IsActiveSelf(), isLast = seconds > NoSeconds && seconds <= LastSeconds;
    // Written even while hidden, hence the search among inactive children too, so the right number
    // is there when it appears. Rounding up shows 9.2 as 10 and 0.3 as 1.
    if (Handle<CanvasText> number = Countdown->GetInChildren<CanvasText>(true))
        number->Text = std::to_string(static_cast<int>(std::ceil(seconds)));
    // Everything below happens only when the state changes; otherwise the animation and the sound
    // would start again with each update.
    if (isShown == isLast) return;
    Countdown->SetActive(isLast);
    if (isLast) {
        CountdownAni->Play();
        CheckCountdownSound();
    } else {
        SideGoalItem->ImgGoal->GetObject().SetLocalScale(1);
        _countDownSound.Stop();
    }
}

// It begins anew after each pause.
void GameTargetHud::CheckCountdownSound() {
    float seconds = Level()->RemainingTime();
    if (seconds > NoSeconds && seconds <= LastSeconds) _countDownSound.Play(SoundEffect::CountDown);
}

// Pause, another chance, the end.

void GameTargetHud::PauseBtnOnClick() {
    // The level is paused before the window begins to open, so a second click during the loading
    // finds it not running and is ignored.
    if (!Level()->IsRunning()) return;
    Level()->ChangeStatus(LevelStatus::Paused);
    ShowPauseWindow(Level()).Detach();
}

// Boosters that add time or customers go through AddLimit, which spends them after their flight.
// The others are spent here first, and only then does the level run again, the customers recover
// and the burnt food get cleaned away.
void GameTargetHud::UsePropResume(int boosterId) {
    EffectType effect = Config<ConsumablesConfig>().GetEffectType(boosterId);
    if (effect == EffectType::AddTime || effect == EffectType::AddCustomer) return AddLimit(boosterId).Detach();
    if (!SpendBooster(boosterId)) return;
    Level()->ChangeStatus(LevelStatus::Running);
    Messages().DispatchMessage(MessageKey::OneMoreTime_RecoverAllCustomer, Vec3{}, true);
    CleanBurntProduct();
}

Task<> GameTargetHud::AddLimit(int boosterId) {
    // Lives until the coroutine ends, on the early return as well, and holds touches for that
    // long.
    TouchHold hold;
    const UIRoot& root = UIRoot::Get();
    Vec2 icon = root.FromScene(SideGoalItem->Pos().XY());
    // The landing callback sets what is awaited here, so the icon isn't shaken, nor the booster
    // spent, before the picture has arrived.
    co_await Answered([&](TaskSource<> landed) {
        IconFlyHelper::PlayIconFlyingAnim(root.Size() / 2 - Vec2{110, 110}, icon - Vec2{58.7f, 53},
                                          {.IconData = boosterId,
                                           .FlyObjSize = Vec2{220, 220},
                                           .FlyTime = 0.6f,
                                           .TweenToScale = 0.6f,
                                           .LastFlightEndCallBack = [landed] { landed.Set(); }});
    });
    HudParts::ShakeScale(SideGoalItem->ImgGoal->Owner(), 0.2f);
    co_await Seconds(0.2);
    // If nothing could be spent, the level is left standing, because SpendBooster has already made
    // the offer again.
    if (!SpendBooster(boosterId)) co_return;
    bool isTime = Level()->LevelInfo()->SideGoalType() == SideGoal::Time;
    // The value is read after the booster was spent, so what it added is in the number. The level
    // goes on only when the item has finished refreshing.
    co_await SideGoalItem->DynamicRefresh(isTime ? Level()->RemainingTime()
                                                 : static_cast<float>(Level()->RemainingCustomerCount()));
    Level()->ChangeStatus(LevelStatus::Running);
}

void GameTargetHud::CleanBurntProduct() {
    for (const Handle<ProductContainer>& place : Level()->Kitchen().GetAllBurntContainer())
        ShowRayLightEffect(Vec3{}, false, place->EffectHitTrans, [place] {
            // Tested again at the landing: during the flight the container may have gone or been
            // emptied, and then neither a fresh product may be removed nor the work started twice.
            if (!place || !place->IsBurnt()) return;
            place->RemoveProduct();
            place->StartWork();
        });
}

void GameTargetHud::FadeOut() {
    // A group fades only what belongs to the canvas, not the boosters on their buttons.
    Tween::FromTo<float>(this, 1, 0, 0.3f,
                         [group = GetObject().GetOrAdd<CanvasGroup>(),
                          boosters = GetObject().GetAllInChildren<Skeleton>()](float alpha) {
                             group->Alpha = alpha;
                             // The list was made once when the fading began, so a booster that
                             // disappears during the 0.3 seconds has to be skipped.
                             for (const Handle<Skeleton>& booster : boosters)
                                 if (booster) booster->Tint = White.WithAlpha(alpha);
                         });
}

// What a light brings counts for the result. One that lands may send another.
void GameTargetHud::ForceSettlement() {
    while (!_flyTweeners.empty()) {
        // The list is swapped out before the landings run, since one that adds a light to
        // _flyTweeners would otherwise change the vector being walked through. If three are in the
        // air and one of them sends another, the first round ends three and the second ends one;
        // the loop stops after a round that adds none.
        std::vector<Tween> flying = std::exchange(_flyTweeners, {});
        for (Tween& landing : flying) landing.Kill(true);
    }
}

}  // namespace Game
