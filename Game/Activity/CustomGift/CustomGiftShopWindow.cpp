/*
 * Shows a gift with its own picture and button places, and sells it. The town asks for the gift
 * that fits the last level's result and queues the window; the menu entry can open it too. Buy
 * notes the sale with CustomGiftManager before SellPack starts, and MarkSold reports it as paid
 * without needing the window. Closing sends the message on which the menu entry refreshes.
 */
#include "Game/Activity/CustomGift/CustomGiftShopWindow.h"

#include <algorithm>
#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/CustomGift/CustomGiftActivity.h"
#include "Game/Activity/CustomGift/CustomGiftMessages.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Store/PackSale.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(CustomGiftShopWindow);

static Task<> OfferGift(ModalWindowTrigger& town) {
    if (auto gift = CustomGiftManager::Instance().GiftAfterLevel()) town.EnqueueWindow<CustomGiftShopWindow>(gift);
    return {};
}
REGISTER(TownPopup{OfferGift, 20});

static void MarkSold(const PackOrder& order) {
    CustomGiftManager::Instance().GiftPurchased(order.ProductId);
}
// These names must equal what EnumName gives for the gift's type, as Buy passes that as the Offer.
REGISTER(PackSold{"WeekendGift", MarkSold});
REGISTER(PackSold{"OneOffGift", MarkSold});

static void Place(const UIComponent& root, const char* part, const std::vector<float>& position) {
    // With fewer than two numbers the part stays where the window's design has put it.
    if (position.size() >= 2) root.Need(part)->SetPosition({position[0], position[1]});
}

Task<> CustomGiftShopWindow::Initialize(std::shared_ptr<CustomGiftData> gift) {
    // Without a gift an empty one stands in, so the methods below can read _gift without a test.
    _gift = gift ? std::move(gift) : std::make_shared<CustomGiftData>();
    auto root = Content()->Need<UIComponent>("Root");
    if (auto picture = FileUtils::LoadTexture(_gift->ImagePath()))
        root->Need<UILoader>("ImageBG")->SetSprite(Sprite::Whole(picture));
    Place(*root, "ButtonBuy", _gift->Layout.PayButtonPos);
    Place(*root, "ButtonClose", _gift->Layout.CloseButtonPos);
    Place(*root, "TextCountDown", _gift->Layout.CountDownPos);
    CloseWith(root->Need<UIButton>("ButtonClose"));
    root->Need("ButtonBuy")->OnClick.Set(this, [this] { Buy().Detach(); });

    root->Need("ButtonBuy/TextCurrentPrice")->SetText(Purchases::PriceText(_gift->ProductId));
    // Discount is in percent and the helpers get a fraction: 50 becomes 0.5.
    root->Need("ButtonBuy/TextOriginalPrice")->SetText(PriceBefore(_gift->ProductId, _gift->Discount / 100));
    root->Need("CompDiscount/TextDiscount")->SetText(DiscountText(_gift->Discount / 100));
    Content()
        ->Need<CommonCurrencyHudComponent>("CompCurrencyHud")
        ->SetData(std::vector{int{CurrencyConfig::Gem}, Config<CurrencyConfig>().CurrentCityCoin()}, true);
    ShowTimeLeft();
    Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    // For a OneOffGift that was due to show itself, this notes the time, from which its stay in
    // the menu and the wait for the next show are counted. For a WeekendGift it changes nothing.
    CustomGiftManager::Instance().CustomGiftShopOpen(_gift->Title);
    return {};
}

void CustomGiftShopWindow::ShowTimeLeft() {
    const double left = TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(_gift->EndTime));
    Content()->Need("Root/TextCountDown")->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(std::max(0.0, left))));
}

Task<> CustomGiftShopWindow::Buy() {
    // A second tap while the first purchase is still awaited ends here. The flag falls again at
    // the end, so a purchase that failed can be tried once more.
    if (_isBuying) co_return;
    _isBuying = true;
    CustomGiftManager::Instance().BeginPurchase(*_gift);
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = true;
    // The window may be closed while the sale runs, so the code after the wait goes through this
    // handle and tests it, instead of using this.
    Handle<CustomGiftShopWindow> self = this;
    co_await SellPack({.ProductId = _gift->ProductId,
                       .Offer = EnumName(_gift->Type),
                       .Rewards = _gift->Rewards,
                       .Channel = ClassViewName},
                      {.Paid =
                           [self] {
                               if (!self) return;
                               self->AutoCheckWindowQueue = false;
                               self->CloseWindow();
                           },
                       .Look = look});
    if (self) self->_isBuying = false;
}

void CustomGiftShopWindow::CloseWindow() {
    Close();
    Messages().DispatchMessage(MessageKey::CustomGiftShopClose);
}

}  // namespace Game
