/*
 * Brings one merchant into the town on arrival and moves him from spot to spot. ComeToTown loads
 * him under a random child of the places node and gives him the other children as free spots; from
 * then on a looped timer runs WalkOn, which trades his spot for a free one and lets him arrive
 * again. Taps are matched against his own object. HideAfterSale reaches him through g_inTown, so
 * its caller needs no reference to him.
 */
#include "Game/Activity/MysteryMerchant/MysteryMerchantRole.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Collider.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantProfile.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

REGISTER_CLASS(MysteryMerchantRole);

// Empty until ComeToTown has loaded him, so it is tested before use.
static Handle<MysteryMerchantRole> g_inTown;

Task<> MysteryMerchantRole::ComeToTown() {
    Handle<SceneObject> places = SceneObject::FindActive("MysteryMerchantPosNode");
    if (!places || MysteryMerchantProfile::Instance().GetStatus() != ActivityStatus::IsActive) co_return;
    std::vector<Handle<SceneObject>> spots = places->Children();
    if (spots.empty()) co_return;
    Handle<SceneObject> merchant = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/MysteryMerchant/Prefabs/MysteryMerchant.prefab", Random::Shared().Pick(spots));
    if (!merchant) co_return;
    g_inTown = merchant->Get<MysteryMerchantRole>();
    // The spot he stands on isn't free. From here on _freeSpots keeps its size, since WalkOn only
    // exchanges entries; with a single spot it is empty and he stays where he is.
    std::erase(spots, merchant->Parent());
    g_inTown->_freeSpots = std::move(spots);
    g_inTown->Arrive();
    g_inTown->Wander();
}
REGISTER(TownVisit{TownVisit::Arrived, MysteryMerchantRole::ComeToTown});

void MysteryMerchantRole::OnCreate() {
    GetObject().Get<Skeleton>()->Player().SetAttachment("thing",
                                                        MysteryMerchantProfile::Thing(TimeKit::GetLocalTime()));
    Fingers::Tap().Add(this, &MysteryMerchantRole::OnTap);
}

void MysteryMerchantRole::Wander() {
    // A turn skipped for an open window isn't made up for: the next chance comes a full
    // StaySeconds later.
    _wandering = Timer::Register(StaySeconds,
                                 [this] {
                                     if (!Windows().FindUIView<MysteryMerchantWindow>())
                                         WalkOn().Detach();  // he doesn't leave a customer
                                 },
                                 {.IsLooped = true, .LinkedObject = this});
}

Task<> MysteryMerchantRole::WalkOn() {
    if (_freeSpots.empty()) co_return;
    // He may be destroyed while the animation plays, so the handle is tested before a member is
    // touched again.
    Handle<MysteryMerchantRole> self = this;
    GetObject().Get<Collider>()->SetEnabled(false);
    Bubble->SetActive(false);
    // Hidden after a sale, he has no leaving to show and moves at once.
    if (GetObject().IsActive()) co_await PlayAndWait(GetObject().Get<SkeletalAnimation>(), "leave");
    if (!self) co_return;
    // A reference into the list, so the exchange below writes the old spot over the new one.
    // Standing on A with B and C free, picking C moves him to C and leaves B and A.
    Handle<SceneObject>& next = Random::Shared().Pick(_freeSpots);
    Handle<SceneObject> last = Spot();
    GetObject().SetParent(std::exchange(next, last), KeepPlace::Local);
    Arrive();
}

// Undoes both ways of being away: the collider and bubble that WalkOn switched off, and the whole
// object that HideAfterSale hid.
void MysteryMerchantRole::Arrive() {
    GetObject().SetActive(true);
    GetObject().Get<Collider>()->SetEnabled(true);
    Bubble->SetActive(true);
    GetObject().Get<SkeletalAnimation>()->PlaySkeletonAnim("come", false, "idle", true);
}

void MysteryMerchantRole::OnTap(Finger& finger) {
    Handle<Camera> camera = Camera::Main();
    const bool isAlone = Fingers::Count() == 0;  // it has just left the glass
    if (finger.StartedOverUI() || finger.IsOverUI() || !isAlone || !camera || !UITouchController::IsEnabled()) return;
    // Looks through everything under the finger, so a collider that overlaps his doesn't swallow
    // the tap.
    auto hits = Collider::PickAll(camera->ToWorld(finger.Position()));
    if (std::ranges::none_of(hits, [this](const auto& hit) { return &hit->GetObject() == &GetObject(); })) return;
    GetObject().Get<SkeletalAnimation>()->PlaySkeletonAnim("click", false, "idle", true);
    MysteryMerchantProfile::Instance().OnClick(nullptr);
}

// The next time that he walks on, he is somewhere else.
void MysteryMerchantRole::HideAfterSale() {
    if (!g_inTown) return;
    g_inTown->GetObject().SetActive(false);
    // The running period is dropped for a fresh one. Otherwise a sale 25 seconds into it would
    // bring him back after 5.
    Timer::Cancel(g_inTown->_wandering);
    g_inTown->Wander();
}

}  // namespace Game
