/*
 * Shows a box as open or closed and hands out its presents through the profile, which knows
 * whether they were claimed. SetData must run before Claim, as it sets the gift to ask for and the
 * number of keys that picks the picture.
 */
#include "Game/MiniMapActivity/KeyGift.h"

#include "Engine/Data/Format.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(KeyGift);

void KeyGift::SetData(int gift, int keys, Callback onTouched) {
    _gift = gift;
    _keys = keys;
    Need("KeyCountText")->SetText(std::to_string(keys));
    Need("GiftBtn")->OnClick.Set(*this, std::move(onTouched));
    Refresh();
}

void KeyGift::Refresh() {
    const bool isClaimed = Profile<MiniMapProfile>()->KeyCollectGiftHasClaimed(_gift);
    Need("GiftBtn")->SetIcon(Format("ui://CommonResIconPackage/gift{0}_{1}", isClaimed ? "_open" : "", _keys));
    SelectPage("GiftBoxState", isClaimed ? 1 : 0);
}

Task<> KeyGift::Claim() {
    const Granted presents = Profile<MiniMapProfile>()->ClaimKeyGift(_gift, "MiniMapGiftBox");
    // Nothing was granted, so no window opens and the box stays as it is.
    if (presents.IsEmpty()) co_return;
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->GiftBoxEnterPos = ToRoot(Vec2());
    look->GiftBoxEnterScale = 0.6f;
    look->GiftType = static_cast<GiftType>(_keys);
    // Comes before the wait, so that the box is already open behind the window.
    Refresh();
    co_await ShowUntilClosed(presents, look);
}

}  // namespace Game
