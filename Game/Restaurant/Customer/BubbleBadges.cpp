/*
 * Puts two badges on a customer's bubble, one for the running event and one for a skill of the
 * restaurant duel. Each is made by a Check method that removes the old badge, asks the level
 * whether one is wanted and loads it, and each is let go once it settles or fades. Loading takes
 * time, so the state is checked again after it.
 */
#include "Game/Restaurant/Customer/BubbleBadges.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"

namespace Game {

Task<> BubbleBadges::CheckActivityScore(float initialShare) {
    // Whoever came before may have left its badge here.
    if (_activityScore) _activityScore->GetObject().Destroy();
    // Emptied before the wait, so the test after loading sees only a badge that came meanwhile.
    _activityScore = nullptr;
    if (!Level()->Rules().CountsForEvents) co_return;
    auto activity = PersistentObjectLocator::Get<ActivityManager>().GetShowInGameActivity();
    if (!activity || !activity->CheckCreateScore(initialShare)) co_return;
    std::string address = "Assets/Game/Activity/ActivityNecessaryAssets/ActivityScore/Prefabs/";
    Handle<SceneObject> made =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(address + activity->GetActivityName(), Root);
    if (!made) co_return;
    // Another call was quicker and its badge stays; this one would be a second on the same bubble.
    if (_activityScore) co_return made->Destroy();
    _activityScore = made->Get<MenuActivityScore>();
    if (_activityScore) made->SetLocalPosition(Vec3(_activityScore->Pos));
}

void BubbleBadges::CheckSmileyRankScoreState(int hearts) {
    if (!_activityScore || hearts > 4) return;
    MenuActivityScore::PlayFadeAnimation(_activityScore).Detach();
    // The fading badge is no longer held, so it can't be settled afterwards.
    _activityScore = nullptr;
}

void BubbleBadges::CheckSettleFinishMenuActivityScore(int hearts) {
    if (!IsDone() || !_activityScore || hearts <= 3) return;
    _activityScore->Settle();
    // Let go at once, so that a second call doesn't settle it again.
    _activityScore = nullptr;
}

Task<> BubbleBadges::CheckRestaurantPKSkill() {
    if (_resPKSkill) _resPKSkill->GetObject().Destroy();
    _resPKSkill = nullptr;
    if (!Level()->CheckShowMenuSkill()) co_return;
    Handle<SceneObject> made = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "RestaurantPK/Restaurant/Prefabs/UI/ResPKMenuSkill", Root);
    if (!made) co_return;
    // As with the event's badge, the one that arrived first stays.
    if (_resPKSkill) co_return made->Destroy();
    _resPKSkill = made->Get<RestaurantPKMenuSkill>();
    if (_resPKSkill) _resPKSkill->InitializeUI();
}

void BubbleBadges::CheckSettleFinishMenuResPKSkill() {
    // Unlike the event's badge, this one doesn't depend on the hearts left.
    if (!IsDone() || !_resPKSkill) return;
    _resPKSkill->Settle();
    _resPKSkill = nullptr;
}

}  // namespace Game
