/*
 * Puts the current gift of one type into the town's menu. It keeps no gift of its own: status, end
 * time and click each ask CustomGiftManager anew, so an expired gift is gone at the next question.
 * When the shop window closes, its message makes the entry's data refresh.
 */
#include "Game/Activity/CustomGift/CustomGiftActivity.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/CustomGift/CustomGiftMessages.h"
#include "Game/Activity/CustomGift/CustomGiftShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

// After a purchase another one may take the place.
CustomGiftActivity::CustomGiftActivity(CustomGiftType type) : _type(type) {
    Messages().RegisterMessage(MessageKey::CustomGiftShopClose, LifeId(this), [this] {
        Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
    });
}

std::shared_ptr<CustomGiftData> CustomGiftActivity::Gift() const {
    auto gift = CustomGiftManager::Instance().TryGetGiftData(_type);
    return gift && gift->CheckIconActive() ? gift : nullptr;
}

ActivityStatus CustomGiftActivity::GetStatus() const {
    return Gift() ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

DateTime CustomGiftActivity::EndDateTime() const {
    auto gift = Gift();
    return gift ? DateTimeUtils::Convert2DateTime(gift->EndTime) : DateTime();
}

void CustomGiftActivity::OnClick(Handle<SideMenuButton>) {
    if (auto gift = Gift()) Windows().Open<CustomGiftShopWindow>(gift).Detach();
}

template <CustomGiftType Type>
static Handle<IActivity> Offer() {
    // The template gives each type a function with its own static object. It is built at the first
    // call and lives until the program ends, so the returned handle doesn't outlast it.
    static CustomGiftActivity offer(Type);
    return &offer;
}
REGISTER(GameActivity{Offer<CustomGiftType::WeekendGift>});
REGISTER(GameActivity{Offer<CustomGiftType::OneOffGift>});

}  // namespace Game
