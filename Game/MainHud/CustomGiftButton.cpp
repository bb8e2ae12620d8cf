/*
 * Binds one gift to a side menu button with a countdown, and announces the gift's title when that
 * countdown ends.
 */
#include "Game/MainHud/CustomGiftButton.h"

#include "Game/Activity/CustomGift/CustomGiftManager.h"
#include "Game/Activity/CustomGift/CustomGiftMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

UI_CLASS(CustomGiftButton);

Task<> CustomGiftButton::Initialize(std::shared_ptr<CustomGiftData> gift) {
    _data = gift;
    // The end time is set before the wait, so it is known while InitUI is still running.
    SetEndTime(DateTimeUtils::Convert2DateTime(gift->EndTime));
    co_await InitUI(EnumName(gift->Type));
    PlayIcon("idle");
}

void CustomGiftButton::TimeEndAction() {
    Messages().DispatchMessage(MessageKey::CustomGiftTimeEnd, _data->Title);
}

}  // namespace Game
