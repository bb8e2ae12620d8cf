/*
 * Shows one gift box on the way of check-in points and sends its stage's points when tapped.
 * Initialize must come first, since SetGiftState compares progress with the stage and the claimed
 * state it stores.
 */
#include "Game/Guild/CompProgressGiftItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(CompProgressGiftItem);

void CompProgressGiftItem::Initialize(int stagePoint, int index, int pointMax, bool hasClaimed) {
    StagePoint = stagePoint;
    _hasClaimed = hasClaimed;
    // Only four pictures are used: index 0 takes the first, 7 the fourth.
    _picture = std::clamp(index, 1, 4);
    Need("Image")->SetVisible(stagePoint != pointMax);
    Need("Text")->SetText(std::to_string(stagePoint));
    Need("BoxImage")->OnClick.Set(this, [this] {
        Messages().DispatchMessage(MessageKey::GuildSystem_ClaimCheckInStageGift, StagePoint, Need("BoxImage"));
    });
    ShowBox();
}

void CompProgressGiftItem::ShowBox() {
    auto box = Need("BoxImage");
    box->SetTouchable(!_hasClaimed);
    // Picture 2 gives gift_2 while closed and gift_open_2 once claimed.
    box->SetIcon(Format("ui://CommonResIconPackage/gift{0}_{1}", _hasClaimed ? "_open" : "", _picture));
}

// One box after the other wobbles.
void CompProgressGiftItem::SetGiftState(int checkinProgress, int index) {
    UITransition& spring = Transition("Spring");
    // Also ends a wobble begun earlier, when the box has been claimed or the progress falls short.
    if (_hasClaimed || checkinProgress < StagePoint) return spring.Stop();
    // The index staggers the boxes: 0 starts after 0.1, 2 after 0.4.
    spring.Play({}, -1, static_cast<float>(index) * 0.15f + 0.1f);
}

void CompProgressGiftItem::SetGiftClaimed() {
    _hasClaimed = true;
    Transition("Spring").Stop();
    ShowBox();
}

}  // namespace Game
