/*
 * Sends spiders into a level and gives the player what they carry. InitSpider draws up the list,
 * one flag per spider for whether it has a present; CheckSpiderGenerated takes from its front, at
 * most one per cooldown, and GeneratedSpider brings each out after a delay. A tapped present is
 * granted at once in SpiderOnClick, and FlyProp then shows it flying to its slot. Spiders that are
 * done wait in a pool for the next visit.
 */
#include "Game/Activity/LittleSpider/LittleSpiderLoadBase.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Game/Activity/LittleSpider/LittleSpiderItem.h"
#include "Game/Activity/LittleSpider/LittleSpiderProfile.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"

namespace Game {

REGISTER_CLASS(LittleSpiderLoadBase);

// They stay away until the player has learnt what their present is for; before that, lessons fill the screen.
void LittleSpiderLoadBase::InitSpider() {
    Handle<LittleSpiderProfile> profile = Profile<LittleSpiderProfile>();
    const ConsumablesEntry* present = Config<ConsumablesConfig>().QueryById(profile->PropId);
    // An unknown or locked present leaves the list empty, and CheckSpiderGenerated then does
    // nothing.
    _spiders = present && present->IsUnlocked() ? profile->GetSpiders() : std::vector<bool>();
}

void LittleSpiderLoadBase::CheckSpiderGenerated() {
    if (_spiders.empty() || Clock::Time() < _nextGenerateTime) return;
    Handle<LittleSpiderProfile> profile = Profile<LittleSpiderProfile>();
    // At least a second, even if the cooldown is 0. It is set before the check below, so a refusal
    // costs a whole cooldown too, but the spider stays on the list.
    _nextGenerateTime = Clock::Time() + std::max(profile->SpiderAppearanceCooldownTime, 1);
    if (!profile->CheckCanShowSpider()) return;
    const bool hasProp = _spiders.front();
    _spiders.erase(_spiders.begin());
    GeneratedSpider(hasProp).Detach();
}

Task<> LittleSpiderLoadBase::GeneratedSpider(bool hasProp) {
    constexpr float Nearest = 430, Farthest = 560;  // between the goals and what stands at the sides
    co_await Seconds(5);
    // Also ends when the level is gone, hence the second look at it below.
    co_await Until([] { return !Level() || Level()->Status() != LevelStatus::Paused; });
    if (!Level() || Level()->Status() == LevelStatus::Finish || !Spider) co_return;
    Handle<SceneObject> spider;
    // Passes over pooled spiders whose objects no longer exist.
    while (!spider && !_spiderItemPool.empty()) {
        spider = _spiderItemPool.back();
        _spiderItemPool.pop_back();
    }
    if (!spider) spider = Spider->Instantiate(Owner());
    const float fromMiddle = Random::Shared().Range(Nearest, Farthest);
    // Lands between 430 and 560 from the middle, on either side.
    spider->SetLocalPosition({Random::Shared().Coin() ? fromMiddle : -fromMiddle, 0});
    spider->Get<LittleSpiderItem>()->Visit(hasProp, Profile<LittleSpiderProfile>()->PropId).Detach();
}

// It is the player's with the tap; the flight only shows where it went.
void LittleSpiderLoadBase::SpiderOnClick(Handle<SceneObject> prop) {
    const int propId = Profile<LittleSpiderProfile>()->PropId;
    // Granted before the returns below, so a missing bar or slot costs only the flight.
    RewardHelper::Grant({{propId, 1}}, "LittleSpider");
    if (!PropBase || !prop) return;
    for (const Handle<ShortcutToolItem>& slot : PropBase->ToolItems())
        if (slot && slot->CheckPropId(propId)) return FlyProp(prop, slot->GetObject().Position()).Detach();
}

Task<> LittleSpiderLoadBase::FlyProp(Handle<SceneObject> place, Vec3 target) {
    constexpr float FlightSeconds = 0.8f;
    Handle<SceneObject> icon =
        co_await SkeletonIconHelper::SetUISkeletonIcon(Owner(), Profile<LittleSpiderProfile>()->PropId, 1.2f);
    // Loading the icon takes time, in which the starting place may have vanished.
    if (!icon || !place) co_return;
    const Vec3 from = place->Position();
    // The middle point lies to the right of the start wherever the target is. From (0, 0) to
    // (-400, 200) it is (200, 100), a bow; to (400, 200) the same point gives a straight line.
    const SmoothPath path(
        {from, {from.X + std::abs(target.X - from.X) / 2, (from.Y + target.Y) / 2, target.Z}, target});
    const Vec3 size = icon->LocalScale();
    co_await Tween::FromTo<float>(icon.Life(), 0, 1, FlightSeconds,
                                  [icon, path, size](float share) {
                                      icon->SetPosition(path.At(share));
                                      // Shrinks to half its size: halfway through it is at 0.75.
                                      icon->SetLocalScale(size * (1 - share / 2));
                                  })
        .SetEase(Ease::QuadIn)
        .WaitForEnd();
    if (icon) icon->Destroy();
    // Sent on landing, though the present was his since the tap.
    Messages().DispatchMessage(MessageKey::ShortcutTool_CountChanged);
    PlaySound(SoundEffect::DUTaskShowScore);
}

void LittleSpiderLoadBase::MoveSpiderItemToPool(Handle<SceneObject> spider) {
    // LittleSpiderItem::Hide has switched the spider off before it announces it; Visit switches it
    // on again.
    _spiderItemPool.push_back(spider);
}

}  // namespace Game
