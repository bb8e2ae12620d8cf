/*
 * Plays the skills of a duel on the player's screen: those that hit him, and the black hole that
 * brings him points. ShowScreenEffect stores the skill and its value and starts the subclass's own
 * coroutine. Wind and demon wait for their trigger time, check that the level still runs and then
 * only send a message; what happens in the restaurant is up to the receivers. The black holes
 * change the score themselves, through the duel's match. They cut the total into portions, and
 * each is booked with its own flying picture: a loss when it departs, a gain when it arrives.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffect.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"

namespace Game {

REGISTER_CLASS(RestaurantPKSkillEffect);
REGISTER_CLASS(RestaurantPKCuttlefishSkillEffect);
REGISTER_CLASS(RestaurantPKTornadoSkillEffect);
REGISTER_CLASS(RestaurantPKDemonSkillEffect);
REGISTER_CLASS(RestaurantPKBlackHoleSkillEffect);
REGISTER_CLASS(RestaurantPKAvatarBlackHoleSkillEffect);

static constexpr const char* Work = "work";

void RestaurantPKSkillEffect::ShowScreenEffect(const RestaurantPKSkillEntry& skill, float value) {
    Log::Info(Format("skill {0} hits the player, {1}", skill.Id, value), "Duel");
    // Both fields must be set before the coroutine starts, as it reads them at once and again
    // after its waits. Only a pointer to the skill is kept, so the entry has to outlive this
    // effect.
    SkillEntry = &skill;
    SkillValue = value;
    GetObject().DestroyAfter(skill.AnimDuration);
    PlayScreenEffectAnimation().Detach();
}

bool RestaurantPKSkillEffect::GameIsRunning() {
    // The effects ask this after their waits, when the level may have ended or be gone altogether;
    // hence the test of Level() first.
    return Level() && Level()->IsRunning();
}

// Small differences aren't worth a changed pace.
static void PlayFor(const Handle<SkeletalAnimation>& skeleton, float seconds) {
    constexpr float Tolerance = 0.3f;
    const float length = skeleton->GetAnimationTime(Work);
    // An animation of 3 seconds that has to fit into 2 runs at 1.5 times its pace; one of 2.2
    // seconds keeps its own. The seconds divide here, so they must be above 0.
    skeleton->SetTimeScale(std::abs(length - seconds) > Tolerance ? length / seconds : 1);
    skeleton->PlaySkeletonAnim(Work, false);
}
void RestaurantPKSkillEffect::SkillCommonAnimation() {
    for (const auto& skeleton : GetObject().GetAllInChildren<SkeletalAnimation>())
        PlayFor(skeleton, SkillEntry->AnimDuration);
}

void RestaurantPKSkillEffect::PlaySound(SoundEffect sound, float delay) {
    // The delayed call comes back without a delay, so whether the level runs is decided when the
    // sound is due, not when it is planned.
    if (delay > 0) return (void)Common::DelayCallLinkObj(*this, delay, [this, sound] { PlaySound(sound); });
    // The qualifier is needed: inside the class the plain name means this method, which would call
    // itself without end.
    if (GameIsRunning()) Game::PlaySound(sound);
}

// Ink

Task<> RestaurantPKCuttlefishSkillEffect::PlayScreenEffectAnimation() {
    static constexpr std::array<std::array<Vec2, 3>, 6> Places{{{{{-926, -200}, {993, -276}, {0, 0}}},
                                                                {{{-749, 119}, {858, 170}, {0, -204}}},
                                                                {{{-632, -275}, {770, -285}, {0, 219}}},
                                                                {{{-804, -184}, {815, -158}, {0, -188}}},
                                                                {{{-750, -338}, {851, 303}, {0, 38}}},
                                                                {{{-750, 286}, {851, -376}, {0, 38}}}}};
    Handle<SceneObject> cuttlefish = GetObject().Find("Cuttlefish"), ink = GetObject().Find("Ink");
    // One of the six layouts is picked as a whole, so the three places always belong together. An
    // ink object with fewer children uses the first places only, and children beyond the third
    // stay where they are.
    const auto& places = Random::Shared().Pick(Places);
    for (int i = 0; i < std::min(ink->ChildCount(), 3); ++i)
        ink->Child(i)->SetLocalPosition(Vec3(places[static_cast<size_t>(i)]));
    cuttlefish->SetActive(true);
    PlaySound(SoundEffect::ResPKSkill_CuttlefishHide);
    for (float delay : {1.0f, 1.6f, 2.2f}) PlaySound(SoundEffect::ResPKSkill_CuttlefishJump, delay);
    // The ink appears 0.2 seconds before the cuttlefish's animation is over.
    const float swim = cuttlefish->GetInChildren<SkeletalAnimation>()->PlaySkeletonAnim(Work, false) - 0.2f;
    co_await Seconds(swim);
    ink->SetActive(true);
    PlaySound(SoundEffect::ResPKSkill_ShowInk);
    // The object's life has been counting since ShowScreenEffect, so the splashes only have what
    // is left of it. If the cuttlefish swims for 2.5 seconds and the skill lasts 6, they are paced
    // for 3.5.
    for (const auto& splash : ink->GetAllInChildren<SkeletalAnimation>())
        PlayFor(splash, SkillEntry->AnimDuration - swim);
}

// Wind

Task<> RestaurantPKTornadoSkillEffect::PlayScreenEffectAnimation() {
    SkillCommonAnimation();
    PlaySound(SoundEffect::ResPKSkill_ShowTornado);
    co_await Seconds(SkillEntry->EffectTriggerTime);
    if (GameIsRunning()) Messages().DispatchMessage(MessageKey::RestaurantPK_TriggerTornadoSkill);
}

// The demon

Task<> RestaurantPKDemonSkillEffect::PlayScreenEffectAnimation() {
    SkillCommonAnimation();
    PlaySound(SoundEffect::ResPKSkill_DemonShow);
    PlaySound(SoundEffect::ResPKSkill_DemonVampirism, 0.7f);
    PlaySound(SoundEffect::ResPKSkill_DemonLaughter, 3.3f);
    co_await Seconds(SkillEntry->EffectTriggerTime);
    // Level() is used right below, so it has to be tested again after the wait.
    if (!GameIsRunning()) co_return;
    // The hearts are only a picture of the loss. They are counted before the message goes out, so
    // they leave from where the bars stood before any receiver reacts. The message is sent once
    // for all customers, even if no bubble is open.
    for (const Handle<CustomerEntity>& customer : Level()->CustomerManager->GetWaitingCustomers())
        if (customer->Menu->IsOpening()) ShowAbsorbHeart(*customer);
    Messages().DispatchMessage(MessageKey::RestaurantPK_TriggerDemonSkill, SkillEntry->EffectParam);
}

// They leave from where they stand in the bar.
void RestaurantPKDemonSkillEffect::ShowAbsorbHeart(CustomerEntity& customer) {
    const Rect bubble = customer.Menu->LoadBar->GetObject().Get<CanvasRect>()->WorldBox();
    const Vec3 bar{bubble.X + bubble.Width / 2, bubble.Bottom()};  // its upper end
    // Even a count of 0 sends one heart, and more than 5 are treated as 5, which keeps the
    // starting points below within the bar.
    const int hearts = std::clamp(customer.SettleHeartNum(), 1, 5);
    const int seat = customer.SeatIndex();
    if (hearts == 1) {
        ShowHeartFlyEffect(bar - Vec3{0, 1.6f}, 1, seat).Detach();
    } else {
        // The fuller the bar, the higher the two start. With 5 hearts they leave 0.025 and 0.725
        // below the upper end, with 2 hearts 1.075 and 1.775; the gap between them stays 0.7.
        const auto left = static_cast<float>(hearts);
        ShowHeartFlyEffect(bar - Vec3{0, 0.35f * (4.5f - left) + 0.2f}, 2, seat).Detach();
        ShowHeartFlyEffect(bar - Vec3{0, 0.35f * (6.5f - left) + 0.2f}, 1, seat).Detach();
    }
    PlaySound(SoundEffect::ResPKSkill_ShowHeart);
    PlaySound(SoundEffect::ResPKSkill_HeartFly, 0.92f);
}

Task<> RestaurantPKDemonSkillEffect::ShowHeartFlyEffect(Vec3 from, int index, int seat) {
    Handle<SceneObject> heart = HeartObj->Clone(Owner());
    heart->SetLocalScale(1);
    heart->SetPosition(from);
    heart->SetActive(true);
    heart->GetInChildren<SkeletalAnimation>()->PlaySkeletonAnim(Work, false);
    // One after the other, not all at once.
    const int turn = seat == 1 ? 100 : seat == 3 ? 50 : seat == 4 ? 150 : 0;
    // The seat and the index spread the departures. The first heart of seat 1 waits 100 + 80 + 870
    // = 1050 milliseconds, and the second of seat 3 waits 50 + 160 + 870 = 1080. Of one customer's
    // two hearts the upper has index 2 and follows 80 milliseconds after the lower.
    co_await Milliseconds(turn + 80 * index + 870);
    const float seconds = seat == 2 || seat == 3 ? 0.3f : 0.4f;
    // The goal is in the coordinates of the parent, this effect's own object, so all hearts meet
    // at the same point whatever seat they come from.
    Tween::FromTo<Vec3>(heart.Life(), heart->LocalPosition(), Vec3{0, 110}, seconds, [heart](Vec3 place) {
        heart->SetLocalPosition(place);
    }).OnComplete([heart] { heart->Destroy(); });
}

// The black hole

std::vector<int> BlackHolePoints::Portions(int points, float seconds) {
    // There is one portion for each interval begun, and at least one, so the division below never
    // meets 0.
    const int count = std::max(1, static_cast<int>(std::ceil(seconds / Interval)));
    // The average is rounded, and a half goes to the even number: 10 points in 4 portions give 2.
    // It is at least 1, so a few points among many portions go out singly and the rest of the
    // portions are 0.
    const int usual = std::max(1, HalfToEven(static_cast<double>(points) / count)), half = usual / 2;
    std::vector<int> portions;
    for (int i = 1; i <= count; ++i) {
        int portion = usual + Random::Shared().Range(-half, half + 1);
        // No portion exceeds what is left, and the last takes the remainder, so the sum is exactly
        // the points given. With 100 points in 4 portions each is 25 give or take 12; after 37 and
        // 37 at most 26 are left for the third, and the last may get 0.
        if (portion > points || i == count) portion = points;
        points -= portion;
        portions.push_back(portion);
    }
    return portions;
}

static Handle<SceneObject> OwnGoal() {
    return RestaurantPKLevelManager::Duel()->Display()->ScoreProgressBar->ScoreItem_Self->GoalImage->Owner();
}

static void FadeAway(const Handle<CanvasText>& text) {
    // The fade starts at 0.15 seconds, just before the rise of 0.2 seconds is over, and the text
    // is removed at 0.35.
    Tween::FromTo<float>(text.Life(), 1, 0, 0.2f, [text](float alpha) { text->Tint.A = alpha; })
        .SetDelay(0.15f)
        .OnComplete([text] { text->GetObject().Destroy(); });
}
static void ShowScoreText(const Handle<SceneObject>& original, const Handle<SceneObject>& parent, float startsBelow,
                          std::string words, float rise) {
    Handle<SceneObject> score = original->Clone(parent);
    score->SetLocalScale(1);
    // The goal's place is known in the world, but the movement is given in the parent's units.
    // Setting one and reading the other back converts between them, so the parent must be set
    // first.
    score->SetPosition(OwnGoal()->Position());
    score->SetActive(true);
    const Vec3 from = score->LocalPosition() - Vec3{0, startsBelow};
    Tween::FromTo<Vec3>(score.Life(), from, from + Vec3{0, rise}, 0.2f,
                        [score](Vec3 place) { score->SetLocalPosition(place); });
    Handle<CanvasText> text = score->GetInChildren<CanvasText>();
    text->Text = std::move(words);
    FadeAway(text);
}

static Handle<SceneObject> MakeGoal(const Handle<SceneObject>& original, const Handle<SceneObject>& parent) {
    Handle<SceneObject> goal = original->Clone(parent);
    goal->SetLocalScale(1);
    // The picture is taken from the player's own score, so what flies matches the goal of this
    // level.
    goal->Need<CanvasImage>("GoalImage")->Sprite = OwnGoal()->Get<CanvasImage>()->Sprite;
    goal->SetActive(true);
    PlaySound(SoundEffect::Bubble);
    return goal;
}
// It swells on the way and is gone when it arrives.
static void SwellAndShrink(const Handle<SceneObject>& goal, float size, Ease ease) {
    auto scale = [goal](float from, float to) {
        return Tween::FromTo<float>(goal.Life(), from, to, 0.2f, [goal](float now) { goal->SetLocalScale(now); });
    };
    // This takes 0.2 + 0.1 + 0.2 = 0.5 seconds and starts together with the flight, which has its
    // own length in BlackHolePoints::Flight. Whoever changes one should look at the other.
    Sequence(goal.Life()).Append(scale(1, size)).Wait(0.1f).Append(scale(size, 0).SetEase(ease)).Start();
}

Task<> RestaurantPKBlackHoleSkillEffect::PlayScreenEffectAnimation() {
    SkillCommonAnimation();
    co_await Seconds(SkillEntry->EffectTriggerTime);
    // The score is read after the wait, because the player may have earned more meanwhile. It
    // limits the loss: a skill worth 120 takes only 80 from a player who has 80.
    const int own = RestaurantPKLevelManager::Duel()->SelfRestaurantTotalScore();
    for (int portion :
         BlackHolePoints::Portions(std::min(static_cast<int>(SkillValue), own), SkillEntry->EffectDuration)) {
        // The match can end between two portions; those still to come are then not taken.
        if (!GameIsRunning()) co_return;
        ShowAbsorbScoreAnimation(portion);
        co_await Seconds(BlackHolePoints::Interval);
    }
}

void RestaurantPKBlackHoleSkillEffect::ShowAbsorbScoreAnimation(int points) {
    RestaurantPKLevelManager::Duel()->Match()->AddSelfSkillScore(-points);
    ShowScoreText(ScoreObj, ScoreNode, 0, Format("-{0}", points), -80);
    Handle<SceneObject> goal = MakeGoal(GoalObj, GoalNode);
    goal->SetPosition(OwnGoal()->Position());
    const Vec3 from = goal->LocalPosition();
    // The path is in the parent's units and ends at its origin. Its middle is shifted sideways by
    // up to 200, so the pictures don't all follow one line.
    const Vec3 halfway = from / 2 + Vec3{static_cast<float>(Random::Shared().Range(-200, 200)), 0};
    auto way = std::make_shared<SmoothPath>(std::vector<Vec3>{from, halfway, Vec3{}});
    Tween::FromTo<float>(goal.Life(), 0, 1, BlackHolePoints::Flight, [goal, way](float share) {
        goal->SetLocalPosition(way->At(share));
    }).OnComplete([goal] { goal->Destroy(); });
    SwellAndShrink(goal, 1.8f, Ease::QuadIn);
}

// A newer skill may take the picture away; the points come all the same.
static Task<> CarryPoints(Handle<RestaurantPKAvatarBlackHoleSkillEffect> effect, const RestaurantPKSkillEntry& skill,
                          int points) {
    // This is a free function with its own handle to the effect, because as a method it would
    // depend on a picture that can vanish before the last portion.
    auto duel = RestaurantPKLevelManager::Duel();
    // The coroutine is bound to the duel's life before its first wait, as that is the object it
    // needs all the way.
    co_await EndsWith(duel);
    co_await Seconds(skill.EffectTriggerTime);
    for (int portion : BlackHolePoints::Portions(points, skill.EffectDuration)) {
        if (!duel->IsRunning()) co_return;
        if (effect) effect->ShowOneGoalFlyEffect();
        // The points are booked when the picture would land, and the call hangs on the duel rather
        // than on the effect. The effect is tested once more inside, since it can disappear during
        // the flight.
        Common::DelayCallLinkObj(duel.Life(), BlackHolePoints::Flight, [effect, duel, portion] {
            duel->Match()->AddSelfSkillScore(portion);
            if (effect) effect->ShowGain(portion);
        });
        co_await Seconds(BlackHolePoints::Interval);
    }
}

void RestaurantPKAvatarBlackHoleSkillEffect::ShowSkillAnimation(int skillId, float value) {
    const auto& skill = *Config<RestaurantPKSkillConfig>().QueryById(skillId);
    // The picture stays for the longer of its own animation and the skill's duration. The id has
    // to exist in the configuration.
    GetObject().DestroyAfter(std::max(PlayWork(), skill.AnimDuration));
    CarryPoints(this, skill, static_cast<int>(value)).Detach();
}

void RestaurantPKAvatarBlackHoleSkillEffect::ShowOneGoalFlyEffect() {
    Handle<SceneObject> goal = MakeGoal(GoalObj, Owner());
    const Vec3 from = goal->Position(), to = OwnGoal()->Position();
    // This path is in world units, unlike that of the other black hole, hence the small shift of
    // -1.5 to 0.5. Start and end lie under different parents, and world positions spare the
    // conversion.
    const Vec3 halfway = (from + to) / 2 + Vec3{0, Random::Shared().Range(-1.5f, 0.5f)};
    auto way = std::make_shared<SmoothPath>(std::vector<Vec3>{from, halfway, to});
    Tween::FromTo<float>(goal.Life(), 0, 1, BlackHolePoints::Flight, [goal, way](float share) {
        goal->SetPosition(way->At(share));
    }).OnComplete([goal] { goal->Destroy(); });
    SwellAndShrink(goal, 1.4f, Ease::SineIn);
}

void RestaurantPKAvatarBlackHoleSkillEffect::ShowGain(int points) {
    // The gain starts 20 below the goal and ends 40 above it, whereas a loss starts at the goal
    // and sinks by 80.
    ShowScoreText(ScoreObj, ScoreNode, 20, Format("+{0}", points), 60);
}

}  // namespace Game
