/*
 * Shows a thrown skill on two screens. For the thrower, a small icon flies from his own skill node
 * to the other cook's picture, an effect plays there, and then an icon and a name stay for the
 * skill's duration. For the one who is hit, a message starts the other half: a big effect is
 * loaded into a layer picked by its order, starts acting, and flies in from the opponent's picture
 * while a warning flashes. Loading and waiting take time, so handles are tested again before they
 * are used.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffectContent.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffect.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {

REGISTER_CLASS(RestaurantPKHUDSkillIcon);
REGISTER_CLASS(RestaurantPKAvatarSkillEffect);
REGISTER_CLASS(RestaurantPKHUDSkillEffectContent);
REGISTER_CLASS(RestaurantPKSkillEffectContent);

namespace {

// The prefab is found by name alone: kind "BigSkill" and id 3 load ".../Skills/BigSkill_3". The
// callers here test the result before touching it.
Task<Handle<SceneObject>> Load(const char* kind, int skillId, Handle<SceneObject> parent) {
    return AssetsManager::Instance().LoadAndInstanceAsync(
        Format("RestaurantPK/Restaurant/Prefabs/Skills/{0}_{1}", kind, skillId), std::move(parent));
}

std::string NameOf(int skillId) {
    return StringUtils::GetLocalizedString(Format("DUEL_SKILL_{0}", skillId));
}

// From where it lies to its parent's middle, past a point halfway.
void FlyHome(const Handle<SceneObject>& object, Vec3 halfway, float seconds) {
    // The path is shared with the tween's callback, which goes on using it after this function has
    // returned.
    auto way = std::make_shared<SmoothPath>(std::vector<Vec3>{object->LocalPosition(), halfway, Vec3{}});
    Tween::FromTo<float>(object.Life(), 0, 1, seconds,
                         [object, way](float share) { object->SetLocalPosition(way->At(share)); });
}
void Grow(const Handle<SceneObject>& object, float from, float to, float seconds) {
    Tween::FromTo<float>(object.Life(), from, to, seconds, [object](float size) { object->SetLocalScale(size); });
}

}  // namespace

Task<Handle<SceneObject>> RestaurantPKHUDSkillIcon::Make(int skillId, Handle<SceneObject> parent) {
    return Load("SmallSkill", skillId, std::move(parent));
}

// On the screen of who throws

float RestaurantPKAvatarSkillEffect::PlayWork() {
    auto skeleton = GetObject().GetInChildren<SkeletalAnimation>();
    // Without a skeleton the answer is 0, so ShowSkillAnimation then asks for removal with no
    // delay.
    return skeleton ? skeleton->PlaySkeletonAnim("work", false) : 0;
}
void RestaurantPKAvatarSkillEffect::ShowSkillAnimation(int, float) {
    GetObject().DestroyAfter(PlayWork());
}

Task<> RestaurantPKHUDSkillEffectContent::ShowReleaseSkillEffect(int skillId, float value) {
    // The steps run in turn, but the second only starts the picture's effect and does not wait for
    // its end, so the icon may appear while that effect still plays.
    co_await ShowSkillFly(skillId);
    co_await AvatarSkillEffect(skillId, value);
    co_await ShowSkillIcon(skillId);
}

Task<> RestaurantPKHUDSkillEffectContent::ShowSkillFly(int skillId) {
    constexpr float Flight = 0.4f;
    Handle<SceneObject> icon = co_await RestaurantPKHUDSkillIcon::Make(skillId, SkillEffectNode);
    if (!icon) co_return;
    icon->SetPosition(RestaurantPKLevelManager::Duel()->Display()->SkillNode->SkillIconNode->Position());
    Handle<SceneObject> trail = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effects/Effect_UI_Tuowei_lanse.prefab", icon);
    if (trail) trail->SetLocalScale(100);
    co_await NextFrame();
    if (!icon) co_return;
    // The bend lies 100 below the straight line: a start at (200, -400) passes (100, -300) on its
    // way to zero.
    FlyHome(icon, icon->LocalPosition() / 2 - Vec3{0, 100}, Flight);
    Grow(icon, 1, 1.4f, 0.28f);
    co_await Seconds(Flight);
    if (icon) icon->Destroy();
}

Task<> RestaurantPKHUDSkillEffectContent::AvatarSkillEffect(int skillId, float value) {
    Handle<SceneObject> effect = co_await Load("AvatarSkillEffect", skillId, SkillEffectNode);
    if (!effect) co_return;
    // The earlier effect goes only once its successor has loaded, so a failed load leaves it in
    // place. The newcomer already sits under the same node and must be spared.
    for (const auto& old : SkillEffectNode->GetAllInChildren<RestaurantPKAvatarSkillEffect>())
        if (old->Owner() != effect) old->GetObject().Destroy();
    if (auto skill = effect->Get<RestaurantPKAvatarSkillEffect>()) skill->ShowSkillAnimation(skillId, value);
}

Task<> RestaurantPKHUDSkillEffectContent::ShowSkillIcon(int skillId) {
    const auto* skill = Config<RestaurantPKSkillConfig>().QueryById(skillId);
    Handle<SceneObject> icon = co_await RestaurantPKHUDSkillIcon::Make(skillId, SkillIconNode);
    if (!icon || !skill) co_return;
    for (const Handle<SceneObject>& old : SkillIconNode->Children())
        if (old != icon) old->Destroy();
    icon->SetLocalScale(skill->SkillType == RestaurantPKSkillType::BlackHole ? 0.4f : 0.7f);
    icon->DestroyAfter(skill->AnimDuration);
    SkillName->GetInChildren<CanvasText>(true)->Text = NameOf(skillId);
    SkillName->SetActive(true);
    // A timer left from the skill before would hide the new name too early. With 5 seconds each
    // and a second skill after 3, the first timer would end the second name after 2. The kill has
    // to come before the new delay, which hangs on the same life.
    Tween::KillAllOf(SkillName.Life());
    Tween::Delay(
        skill->AnimDuration, [name = SkillName] { name->SetActive(false); }, SkillName.Life());
}

// On the screen of who is hit

void RestaurantPKSkillEffectContent::Initialize() {
    Messages().RegisterMessage(MessageKey::RestaurantPK_OpponentReleasedSkill, this,
                               &RestaurantPKSkillEffectContent::OnOpponentReleasedSkill);
}

void RestaurantPKSkillEffectContent::OnOpponentReleasedSkill(const std::shared_ptr<MessageUseItem>& skill) {
    ShowSkill(skill->ItemId, skill->Value).Detach();
}

Task<> RestaurantPKSkillEffectContent::ShowSkill(int skillId, float value) {
    constexpr float Flight = 0.3f, Small = 0.3f;
    const auto* skill = Config<RestaurantPKSkillConfig>().QueryById(skillId);
    // A skill with flag -1 gets neither an effect nor a warning.
    if (!skill || skill->Flag == -1) co_return;
    Handle<SceneObject> effect = co_await Load("BigSkill", skillId, GetSkillEffectParent(skill->EffectOrder));
    if (!effect) co_return;
    effect->SetPosition(
        RestaurantPKLevelManager::Duel()->Display()->ScoreProgressBar->PlayerAvatar_Opponent->GetObject().Position());
    effect->SetLocalScale(Small);
    if (auto acting = effect->Get<RestaurantPKSkillEffect>()) acting->ShowScreenEffect(*skill, value);
    ShowComeUnderFireTips(skillId);
    co_await NextFrame();
    if (!effect) co_return;
    const Vec3 from = effect->LocalPosition();
    // The start is read a frame after placing. The bend takes most of the sideways way first: from
    // (400, 200) the path passes (60, 100).
    FlyHome(effect, {from.X * 0.15f, from.Y / 2, from.Z / 2}, Flight);
    Grow(effect, Small, 1, Flight);
}

Handle<SceneObject> RestaurantPKSkillEffectContent::GetSkillEffectParent(int order) {
    const std::string name = std::to_string(order);
    if (auto known = SkillEffectContent->Find(name)) return known;
    // Counts the layers with a lower order, which is the place of the new one among its siblings:
    // with "1" and "5" present, order 3 gets index 1. A name that is no number counts as equal, so
    // it is not below.
    const auto below = std::ranges::count_if(SkillEffectContent->Children(), [order](const Handle<SceneObject>& other) {
        return ReadInt(other->Name()).value_or(order) < order;
    });
    Handle<SceneObject> layer = SceneObject::Create(name, SkillEffectContent);
    layer->Add<CanvasRect>();
    layer->SetSiblingIndex(static_cast<int>(below));
    return layer;
}

void RestaurantPKSkillEffectContent::ShowComeUnderFireTips(int skillId) {
    Device::Current().Vibrate();
    // A second hit may come during the flashing; two tweens would then fight over the same alpha.
    Tween::KillAllOf(LightingTips.Life());
    LightingTips->GetObject().SetActive(true);
    Tween::FromTo<float>(LightingTips.Life(), 0, 1, 0.2f, [light = LightingTips](float alpha) {
        light->Tint.A = alpha;
    }).SetLoops(4, true);

    const auto* opponent = RestaurantPKLevelManager::Duel()->Match()->QueryOpponentData();
    SkillName->GetInChildren<CanvasText>(true)->Text =
        opponent && !opponent->DisplayName.empty()
            ? StringUtils::GetLocalizedString("DUEL_SKILL_HITS", opponent->DisplayName, NameOf(skillId))
            : NameOf(skillId);
    // Switching off first matters when the name is still showing from an earlier hit: activating
    // an active object changes nothing, so its clip would not start over.
    SkillName->SetActive(false);
    SkillName->SetActive(true);  // its clip shows it, and hides it again
}

}  // namespace Game
