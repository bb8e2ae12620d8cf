// The display of a wave challenge: hit points in place of a goal, the waves, the skills and limits of the run, its
// great power. It only shows them: the run's data have changed already when a light or a sign lands here.
#pragma once

#include <memory>
#include <vector>

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/UI/Common/LimitItem.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeHp.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/GameTarget/ParkBuffCountBar.h"

namespace Game {

class ChallengeRunTimeData;
class ProductHolder;
struct AmusementParkSkillEntry;

ENUM(LostHpReason, LostCustomer, ProductBurnt, ProductThrowAway, ServeWrongDish)

class ChallengeTargetHud : public GameTargetHud {
public:
    Handle<ParkBuffCountBar> BuffCountBar;
    Handle<Game::ChallengeHp> ChallengeHp;
    Handle<SceneObject> DamageIncreasedTrans;  // shown while faults cost more
    Handle<Game::ExclusivePropManager> ExclusivePropManager;
    Handle<CanvasImage> ImgClose;
    std::vector<Handle<LimitItem>> Limits;
    Handle<CanvasText> TextWave;

    using GameTargetHud::Initialize;
    void Initialize(const std::shared_ptr<ChallengeRunTimeData>& run);  // before the level's own set-up
    void UpdateWave();
    void ShowWillClosed();  // a wave is over; until …
    void RestWillClosed();
    void ShowRally(Callback callback);  // a light on the hit points, then the callback; the level goes on

    // The sign that names a loss at its place: all of it, and what the shield takes.
    Task<> ShowFlyLostHpReason(LostHpReason reason, int lostHp, int shieldHp, Handle<SceneObject> source);
    void ShowSkillActiveEffect(int skillId);

protected:
    void InitLimit() override;
    void PauseBtnOnClick() override;
    void RegisterMessages() override;
    void UpdateGoalValue() override;

private:
    // What cost hit points.
    void LostCustomer(int customerId, int value, Handle<SceneObject> source);
    void ProductBurnt(Handle<ProductHolder> plate, int value, Handle<SceneObject> source);
    void ProductThrowAway(Handle<ProductHolder> plate, int value, Handle<SceneObject> source);
    void ServeWrongDish(Handle<ProductHolder> plate, int value, Handle<SceneObject> source);
    void ShowLostDish(LostHpReason reason, BuffType limit, const Handle<ProductHolder>& plate,
                      Handle<SceneObject> source);

    // Hit points.
    void ChangeHp(int value);
    void ChangeMaxHp(int value);
    void UpdateShieldValue();
    void FlyToHp(Vec3 source, Callback landed);
    void ShowRevive();
    void CustomerEncouragement(Vec3 source, float ratio);
    void AddHpByEnergyHormones(float amount, Vec3 source);

    // Skills.
    void CheckCreateBuffItem(const AmusementParkSkillEntry& skill);
    void ShowBuffItem(BuffType type);
    void RefreshDamageState();
    void ShowExcitedHpEffect();
    void ShowMaintainerHpEffect();
    void ShowFlashPotActivityEffect(Vec3 source);
    void ShowNoBurntActivityEffect(Vec3 source);
    void CheckShowNoBurntEffect();
    void CheckShowBuffEffect(BuffType type, Handle<SceneObject> target, Callback callback);
    Task<> ShowKindCustomersEffect(Handle<SceneObject> customer);
    void ShowExclusivePropsRayLightEffect(bool setParent, Handle<SceneObject> target, Callback callback);

    // Limits. A temporary skill puts one out of force as long as it lasts.
    static BuffType GetLimitType(BuffType type, bool& state);
    Handle<LimitItem> LimitOf(BuffType limit) const;
    void CheckShowRefreshLimit(BuffType type, Vec3 source);
    void RefreshLimitDisable(BuffType limit, bool state);
    void LostBuff(BuffType type, int left);

    std::shared_ptr<ChallengeRunTimeData> _runTimeData;
    int _maxWaveNum = 0;

    CLASS(ChallengeTargetHud, GameTargetHud, BuffCountBar, ChallengeHp, DamageIncreasedTrans, ExclusivePropManager,
          ImgClose, Limits, TextWave)
};

}  // namespace Game
