// The look of a device or an ingredient at the player's level of it. The level's set-up decides which ones are there
// and gives them their level; they may lie within one another.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class ClipAnimation;

class UpgradableEntity : public Component {
public:
    int _linkedId = 0;
    int DeviceId = 0;  // whose level the look may follow too
    bool IsPlayUnLockAnimation = true;
    bool IsPlayUpgradeAnimation = true;
    bool ForceInit = false;  // set up even while it isn't there
    bool DontControlVisable = false;

    int Level = 0;
    Vec3 InitScale{1, 1, 1};

    int LinkedId() const { return _linkedId; }
    int DishGroup() const;

    virtual void Initialize(int level);  // also sets up those below, each at its own level
    virtual void InitGraph() = 0;        // draws the look of Level
    void SetActive(bool active);
    void ResetGraphBeforeUpgrade();  // one level back

    virtual void PlayElasticAnimation();
    virtual void PlaySound() {}
    virtual void ShowUpgradeAnimation();
    virtual void PlayUnLockAnimation();
    virtual void PlayUsingAnimation() { PlayElasticAnimation(); }

protected:
    void OnEnable() override;
    virtual void ShowLevel(int level);
    virtual void OnGamePaused() {}
    virtual void OnGameRunning() {}
    // The part that bounces and sparkles; absent: it does neither.
    virtual Handle<SceneObject> ShownObject() const { return Owner(); }

private:
    Task<> BounceToNextLevel(Handle<SceneObject> part);
    Task<> ShowUnlockEffect();
    bool _hearsPauses = false;

    CLASS(UpgradableEntity, Component, _linkedId, DeviceId, IsPlayUnLockAnimation, IsPlayUpgradeAnimation, ForceInit,
          DontControlVisable)
    OPERATIONS(UpgradableEntity, PlayElasticAnimation, PlaySound, ShowUpgradeAnimation, PlayUsingAnimation)
};

// Sparkles over a place of the kitchen for that long, with the sound of something new.
Task<> ShowEffectOver(Handle<SceneObject> place, std::string name, float seconds);

class UpgradableEntitySprite : public UpgradableEntity {
public:
    Handle<SpriteRenderer> Render;
    std::vector<std::shared_ptr<Sprite>> Sprites;

    void InitGraph() override;

protected:
    Handle<SceneObject> ShownObject() const override;
    CLASS(UpgradableEntitySprite, UpgradableEntity, Render, Sprites)
};

// The plate on which dishes of a group are served.
class UpgradablePlateEntity : public UpgradableEntitySprite {
public:
    std::vector<int> DishIds;
    int DishGroupId = 0;
    CLASS(UpgradablePlateEntity, UpgradableEntitySprite, DishIds, DishGroupId)
};

class UpgradableEntitySkeleton : public UpgradableEntity {
public:
    ENUM_IN_CLASS(AnimationType, CtrByIngredient, CtrByDevice, CtrByIngredientAndDevice, None)

    AnimationType AnimType = AnimationType::CtrByIngredient;
    Handle<SkeletalAnimation> Render;  // idle, work, and whatever its events play
    bool CanFlashWork = false;
    bool IgnoreIdleLevel = false, IgnoreWorkLevel = false;

    void InitGraph() override;
    void PlayUsingAnimation() override;
    void PlayReadyAnimtion(int suffix);
    void PlayIdleAnimtion(int suffix);
    void PlayWorkAnimtion(int suffix);
    void PlayDoneAnimtion(int suffix);

protected:
    void ShowLevel(int level) override;
    void OnGamePaused() override;
    void OnGameRunning() override;
    Handle<SceneObject> ShownObject() const override;

private:
    void ReadFlashPot();
    void PlayIdle();
    Task<> PlayIdleWhenReady();
    std::string Suffix(bool ignoresLevel) const;

    float _timeScale = 1;
    bool _flashWork = false, _isWorking = false;

    CLASS(UpgradableEntitySkeleton, UpgradableEntity, AnimType, Render, CanFlashWork, IgnoreIdleLevel, IgnoreWorkLevel)
    OPERATIONS(UpgradableEntitySkeleton, PlayReadyAnimtion, PlayIdleAnimtion, PlayWorkAnimtion, PlayDoneAnimtion)
};

class UpgradableEntityAnimation : public UpgradableEntity {
public:
    Handle<SceneObject> ClipAnimation;  // the object with the ClipAnimation: idle1, work1 …

    void InitGraph() override;
    void PlayUsingAnimation() override;

protected:
    void OnGamePaused() override;
    void OnGameRunning() override;
    Handle<SceneObject> ShownObject() const override { return ClipAnimation; }

private:
    Handle<Game::ClipAnimation> Player() const;
    CLASS(UpgradableEntityAnimation, UpgradableEntity, ClipAnimation)
};

class UpgradableEntityRendererEnabled : public UpgradableEntity {
public:
    std::vector<Handle<StageRenderer>> Renderers;  // one for each level

    void InitGraph() override;
    void ShowUpgradeAnimation() override {}
    void PlayUnLockAnimation() override {}
    CLASS(UpgradableEntityRendererEnabled, UpgradableEntity, Renderers)
};

// Pieces over a device that go one by one with its levels.
class DeviceCover : public UpgradableEntity {
public:
    std::vector<Handle<SpriteRenderer>> Renders;
    int UnLockLinkId = -1;

    void InitGraph() override;
    void PlayElasticAnimation() override {}
    void ShowUpgradeAnimation() override {}
    void PlayUnLockAnimation() override {}
    void PlayUsingAnimation() override {}
    CLASS(DeviceCover, UpgradableEntity, Renders, UnLockLinkId)
};

}  // namespace Game
