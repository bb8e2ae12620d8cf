// A skill that has hit the player: it plays over his kitchen and does there what it is for.
#pragma once

#include <vector>

#include "Engine/Canvas/CanvasText.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffectContent.h"

namespace Game {

class CustomerEntity;
struct RestaurantPKSkillEntry;

class RestaurantPKSkillEffect : public Component {
public:
    void ShowScreenEffect(const RestaurantPKSkillEntry& skill, float value);

protected:
    virtual Task<> PlayScreenEffectAnimation() { return {}; }

    static bool GameIsRunning();
    void SkillCommonAnimation();  // what moves in it lasts as long as the skill
    void PlaySound(SoundEffect sound, float delay = 0);

    const RestaurantPKSkillEntry* SkillEntry = nullptr;
    float SkillValue = 0;

    CLASS(RestaurantPKSkillEffect, Component)
};

// Ink on the glass
class RestaurantPKCuttlefishSkillEffect : public RestaurantPKSkillEffect {
    Task<> PlayScreenEffectAnimation() override;
    CLASS(RestaurantPKCuttlefishSkillEffect, RestaurantPKSkillEffect)
};

// Takes finished dishes from the counter
class RestaurantPKTornadoSkillEffect : public RestaurantPKSkillEffect {
    Task<> PlayScreenEffectAnimation() override;
    CLASS(RestaurantPKTornadoSkillEffect, RestaurantPKSkillEffect)
};

// Drinks guests' patience
class RestaurantPKDemonSkillEffect : public RestaurantPKSkillEffect {
public:
    Handle<SceneObject> HeartObj;

private:
    Task<> PlayScreenEffectAnimation() override;
    void ShowAbsorbHeart(CustomerEntity& customer);
    Task<> ShowHeartFlyEffect(Vec3 from, int index, int seat);
    CLASS(RestaurantPKDemonSkillEffect, RestaurantPKSkillEffect, HeartObj)
};

// A black hole carries points from one cook to the other, in uneven portions. Each side counts only its own.
class BlackHolePoints {
public:
    static constexpr float Interval = 0.1f, Flight = 0.5f;  // seconds
    static std::vector<int> Portions(int points, float seconds);
};

class RestaurantPKBlackHoleSkillEffect : public RestaurantPKSkillEffect {
public:
    Handle<SceneObject> GoalNode;  // the hole
    Handle<SceneObject> ScoreNode;
    Handle<SceneObject> GoalObj, ScoreObj;  // what flies

private:
    Task<> PlayScreenEffectAnimation() override;
    void ShowAbsorbScoreAnimation(int points);
    CLASS(RestaurantPKBlackHoleSkillEffect, RestaurantPKSkillEffect, GoalNode, ScoreNode, GoalObj, ScoreObj)
};

// Its other end, at the picture of the one who is robbed
class RestaurantPKAvatarBlackHoleSkillEffect : public RestaurantPKAvatarSkillEffect {
public:
    Handle<SceneObject> ScoreNode, GoalObj, ScoreObj;

    void ShowSkillAnimation(int skillId, float value) override;
    void ShowOneGoalFlyEffect();
    void ShowGain(int points);

private:
    CLASS(RestaurantPKAvatarBlackHoleSkillEffect, RestaurantPKAvatarSkillEffect, ScoreNode, GoalObj, ScoreObj)
};

}  // namespace Game
