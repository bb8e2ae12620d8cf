// What rides on a customer's bubble: the badge of an event, the skill of a duel. Whoever serves the customer well gets
// it.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class MenuActivityScore;
class RestaurantPKMenuSkill;

class BubbleBadges : public Component {
public:
    Handle<SceneObject> Root;  // of the bubble

    virtual bool IsDone() const = 0;  // nothing is left to wait for

    Task<> CheckActivityScore(float initialShare);
    Task<> CheckRestaurantPKSkill();
    void CheckSmileyRankScoreState(int hearts);
    void CheckSettleFinishMenuActivityScore(int hearts);
    void CheckSettleFinishMenuResPKSkill();

private:
    Handle<MenuActivityScore> _activityScore;
    Handle<RestaurantPKMenuSkill> _resPKSkill;
};

}  // namespace Game
