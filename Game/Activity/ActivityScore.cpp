#include "Game/Activity/ActivityScore.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"

namespace Game {

REGISTER_CLASS(ActivityScore);

void ActivityScore::OnStart() {
    Root->Alpha = 0;
    if (!Level() || !Level()->Rules().CountsForEvents) return;
    auto events = std::dynamic_pointer_cast<ActivityManager>(PersistentObjectLocator::Find("ActivityManager"));
    auto activity = events ? events->GetShowInGameActivity() : nullptr;
    if (activity) Initialize(activity).Detach();
}

Task<> ActivityScore::Initialize(Handle<IActivityScoreInLevel> activity) {
    _profile = activity;
    ScoreText->Text = "0";
    Root->Alpha = 1;
    Icon->SetEnabled(false);  // until it has a picture
    Messages().RegisterMessage(
        MessageKey::SmileyRank_GetScoreInGame, this,
        [this](int, const Handle<MenuActivityScore>& badge) { ShowGetScoreEffect(badge).Detach(); });
    const std::string folder = "Assets/Game/Activity/ActivityNecessaryAssets/ActivityScore/Texture/";
    Icon->Sprite = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(folder + "icon_" +
                                                                             activity->GetActivityName() + ".png");
    Icon->SetEnabled(Icon->Sprite != nullptr);
}

Task<> ActivityScore::ShowGetScoreEffect(Handle<MenuActivityScore> badge) {
    constexpr float FlightSeconds = 0.3f, ShakeSeconds = 0.4f;
    if (!badge) co_return;
    Handle<SceneObject> flyer = badge->Owner();
    flyer->SetParent(GetObject().Parent(), KeepPlace::World);
    badge->SkeletalAnimation->SetSortingLayer(110, "OvUILayer");  // over the display
    co_await badge->PlayGetAnimation();
    if (!flyer) co_return;
    co_await Tween::FromTo<Vec3>(flyer.Life(), flyer->Position(), IconNode->Position(), FlightSeconds,
                                 [flyer](Vec3 at) { flyer->SetPosition(at); })
        .WaitForEnd();
    if (flyer) flyer->Destroy();
    Shake(IconNode.Life(), ShakeSeconds, 1, 10, 90, [node = IconNode](Vec3 offset) {
        node->SetLocalScale(Vec3{1, 1, 1} + offset * 0.3f);
    }).OnComplete([node = IconNode] { node->SetLocalScale(1); });
    UpdateValue();
}

void ActivityScore::UpdateValue() {
    auto scored = _profile.As<IActivityScore>();
    if (!scored) return;
    const int from = std::exchange(_lastScore, scored->ScoreInGame());
    _counting.Kill();
    _counting = Tween::FromTo<int>(*this, from, _lastScore, 1, [this](int score) {
                    ScoreText->Text = std::to_string(score);
                }).SetEase(Ease::QuartOut);
}

}  // namespace Game
