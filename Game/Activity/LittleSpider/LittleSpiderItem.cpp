/*
 * Plays one spider's visit as a chain of animations: down, a while of idling, up. A tap breaks the
 * chain with an animation of its own. Either way Hide ends the visit, switching the object off and
 * announcing it for the pool, from which Visit can start it again.
 */
#include "Game/Activity/LittleSpider/LittleSpiderItem.h"

#include "Game/Activity/LittleSpider/LittleSpiderMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ButtonExtensions.h"

namespace Game {

REGISTER_CLASS(LittleSpiderItem);

void LittleSpiderItem::OnCreate() {
    ButtonExtensions::AddListener(
        Touch->OnClick, *this, [this] { OnTap().Detach(); }, SoundEffect::SpiderOnClick);
    // A pause stops the animation, and with it the steps of Visit that wait for it.
    OnLevelPause(this, [this](bool stands) { SpiderAnim->SetTimeScale(stands ? 0 : 1); });
}

void LittleSpiderItem::OnLateUpdate() {
    Handle<Skeleton> skeleton = SpiderAnim->SkeletonAnimation();
    const int bone = skeleton && skeleton->Data ? skeleton->Data->FindBone("spider") : -1;
    if (bone < 0) return;
    // The bone's place is scaled as the skeleton is: at scale 0.5, a bone at -200 puts the body at
    // -100.
    const Vec2 place = (skeleton->Player().BonePlace(bone) * Vec2{}) * SpiderAnim->GetObject().LocalScale().X;
    Body->SetLocalPosition(Vec3(place));
}

Task<> LittleSpiderItem::Visit(bool hasProp, int propId) {
    _haveProp = hasProp;
    GetObject().SetActive(true);
    Touch->Interactable = true;
    PropPos->SetActive(hasProp);
    // A spider from the pool may still have its icon; a second one would lie on top.
    if (hasProp && PropPos->ChildCount() == 0) SkeletonIconHelper::SetUISkeletonIcon(PropPos, propId, 1.2f).Detach();
    PlaySound(SoundEffect::SpiderShow);
    // When a tap's animation takes over, OnTap does the hiding, so the spider goes to the pool
    // once.
    if (!co_await PlayAndWait(SpiderAnim, hasProp ? "kaixin_DOWN" : "xialuo")) co_return;  // it was scared
    if (!co_await PlayAndWait(SpiderAnim, hasProp ? "kaixin_idle" : "idle1")) co_return;
    Touch->Interactable = false;
    if (!co_await PlayAndWait(SpiderAnim, hasProp ? "kaixin_UP" : "idle1_UP")) co_return;
    Hide();
}

Task<> LittleSpiderItem::OnTap() {
    Touch->Interactable = false;
    // The exchange gives the present once. The message goes out before PropPos is switched off.
    if (std::exchange(_haveProp, false)) Messages().DispatchMessage(MessageKey::LittleSpider_ClickSpider, PropPos);
    PropPos->SetActive(false);
    co_await PlayAndWait(SpiderAnim, "chijing");
    Hide();
}

void LittleSpiderItem::Hide() {
    GetObject().SetActive(false);
    Messages().DispatchMessage(MessageKey::LittleSpider_MoveSpiderItemToPool, Owner());
}

}  // namespace Game
