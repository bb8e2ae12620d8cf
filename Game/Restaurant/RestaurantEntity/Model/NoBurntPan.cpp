#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"

#include <algorithm>

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

REGISTER_CLASS(NoBurntPan);

namespace {

bool FoodIsSafe() {
    return PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckBuffEnable(EffectType::NoBurnt);
}

}  // namespace

void NoBurntPan::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelBuffData_CheckBuffNoBurnt, this, &NoBurntPan::UpdateBurntState);
    Messages().RegisterMessage(MessageKey::LevelBuffData_LostBuff, this, &NoBurntPan::LostBuff);
}

void NoBurntPan::Initialize(int index) {
    _index = std::min(index, static_cast<int>(Sprites.size()) - 1);
    UpdateBurntState();
}

// In the wave challenges the display says when.
void NoBurntPan::UpdateBurntState() {
    if (!Level()->Rules().DisplayAppliesSkills) ShowEffect();
}

void NoBurntPan::ShowEffect() {
    if (!FoodIsSafe()) {
        TrySetActive(Entity, false);
        return;
    }
    Entity->Sprite = AtLevel(Sprites, _index + 1);
    TrySetActive(Entity, true);
    ShowEnterAnimation();
}

void NoBurntPan::ShowEnterAnimation() {
    Handle<SceneObject> cover = Entity->Owner();
    if (ShowEntryMove) {
        Tween::KillAllOf(cover.Life());
        cover->SetLocalPosition(EnterPos);
        cover->SetLocalScale(0);
        Tween::FromTo<float>(cover.Life(), 0, 1, 0.3f, [cover](float scale) {
            cover->SetLocalScale(scale);
        }).SetDelay(0.3f);
        Tween::FromTo<Vec3>(cover.Life(), EnterPos, {}, 0.3f, [cover](Vec3 place) { cover->SetLocalPosition(place); })
            .SetDelay(0.3f)
            .OnComplete([cover] { Common::DOCustomShake(cover, 1.3f, 0.4f); });
    }
    if (TrySetActive(PsGo, true)) Common::DelayCallLinkObj(this, 1, [this] { TrySetActive(PsGo, false); });
}

void NoBurntPan::LostBuff(EffectType type, bool) {
    if (type == EffectType::NoBurnt && !FoodIsSafe()) TrySetActive(Entity, false);
}

}  // namespace Game
