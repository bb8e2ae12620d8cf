// How skills look. Each is told on both screens: the one who throws it sees it fly to the other cook's picture and stay
// there while it works; on the other screen it comes from that picture, large, and acts (RestaurantPKSkillEffect.h).
#pragma once

#include <memory>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct MessageUseItem;

// A skill's small picture.
class RestaurantPKHUDSkillIcon : public Component {
public:
    static Task<Handle<SceneObject>> Make(int skillId, Handle<SceneObject> parent);  // absent when there is none
    CLASS(RestaurantPKHUDSkillIcon, Component)
};

// What a skill does to the other cook's picture.
class RestaurantPKAvatarSkillEffect : public Component {
public:
    virtual void ShowSkillAnimation(int skillId, float value);

protected:
    float PlayWork();  // answers its seconds
    CLASS(RestaurantPKAvatarSkillEffect, Component)
};

// Beside the other cook's picture
class RestaurantPKHUDSkillEffectContent : public Component {
public:
    Handle<SceneObject> SkillEffectNode;  // in the middle of the picture
    Handle<SceneObject> SkillIconNode;    // beside it
    Handle<SceneObject> SkillName;        // has a CanvasText, as below

    Task<> ShowReleaseSkillEffect(int skillId, float value);

private:
    Task<> ShowSkillFly(int skillId);
    Task<> AvatarSkillEffect(int skillId, float value);
    Task<> ShowSkillIcon(int skillId);

    CLASS(RestaurantPKHUDSkillEffectContent, Component, SkillEffectNode, SkillIconNode, SkillName)
};

// Over the kitchen of who is hit
class RestaurantPKSkillEffectContent : public Component {
public:
    Handle<CanvasImage> LightingTips;        // warns
    Handle<SceneObject> SkillEffectContent;  // has a child for each order, the highest on top
    Handle<SceneObject> SkillName;

    void Initialize();

private:
    void OnOpponentReleasedSkill(const std::shared_ptr<MessageUseItem>& skill);
    Task<> ShowSkill(int skillId, float value);
    Handle<SceneObject> GetSkillEffectParent(int order);
    void ShowComeUnderFireTips(int skillId);

    CLASS(RestaurantPKSkillEffectContent, Component, LightingTips, SkillEffectContent, SkillName)
};

}  // namespace Game
