// The hit points of a wave challenge, with a gauge of the shields that the run has collected. The gauge shows from the
// first shield on.
#pragma once

#include "Engine/Animation/ClipPlayer.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetItem.h"

namespace Game {

class ChallengeHp : public GameTargetItem {
public:
    static constexpr int ShieldUnitWidth = 59;

    Handle<SceneObject> HpTrans;  // lights and signs meet the bar here
    Handle<SceneObject> ShieldGo, ShieldLight, ShieldQuad;
    Handle<CanvasImage> ShieldFrame;
    Handle<ClipPlayer> ShieldFrameAnimator;
    Handle<SceneObject> DamageGo;  // copied for each number that floats away
    Handle<CanvasImage> ShieldEffectIcon;
    Handle<CanvasRect> ShieldRectTransform, ShieldLoadBar;

    bool ActivityShield = false;  // a shield has been shown

    using GameTargetItem::Initialize;
    void Initialize(int current, int max, bool showSuffix);
    Vec3 Pos() const { return HpTrans->Position(); }
    void UpdateMaxValue(int value);
    void UpdateShieldValue();
    void ActivateShield();
    void ShowDamage(int damage);
    void ShowShieldEffect();

private:
    Tween _shieldTweener;
    float _shieldOriginCount = 0;  // that the gauge shows

    CLASS(ChallengeHp, GameTargetItem, HpTrans, ShieldGo, ShieldLight, ShieldQuad, ShieldFrame, ShieldFrameAnimator,
          DamageGo, ShieldEffectIcon, ShieldRectTransform, ShieldLoadBar)
};

}  // namespace Game
