/*
 * Sells the guild's packs in a window and ties the offer to the game through the registrations
 * below. Each card starts its purchase with SellPack; the PackSold entry lowers the pack's count
 * and has the profile report the sale to the guild, while the card's own Paid callback redraws it
 * and lets the window close itself. The counts live only in GuildGiftProfile, so cards and window
 * read them afresh each time. Reports that are still waiting are tried again when the town has
 * settled.
 */
#include "Game/Activity/GuildGift/GuildPayGiftWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "Game/Activity/SpecialOffer/PackThing.h"
#include "Game/Activity/SpecialOffer/PackWindow.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

UI_CLASS(GuildPayGiftWindow);
UI_CLASS(GuildGiftCard);

REGISTER(GameActivity{[] { return Handle<IActivity>(&GuildGiftProfile::Instance()); }});
REGISTER(EventWindow::Named(GuildGiftProfile::Name, OpenWindowOnline<GuildPayGiftWindow>));
REGISTER(TownPopup::When<GuildPayGiftWindow>([] { return GuildGiftProfile::Instance().CanAutoOpenWindow(); }, 16));
// The colour's value is the index into the counts: an order for guild_pack_13 is Purple and lowers
// the second one. An order for another product changes nothing.
REGISTER(PackSold{GuildGiftProfile::Name, [](const PackOrder& order) {
                      GuildGiftProfile& profile = GuildGiftProfile::Instance();
                      for (const GuildPack& pack : GuildGiftProfile::Packs) {
                          if (order.ProductId != pack.ProductId) continue;
                          const auto rank = static_cast<size_t>(pack.Color);
                          profile.SetPurchasableNumber(static_cast<int>(rank), profile.PurchasableNumbers()[rank] - 1);
                          profile.Report(pack.Product);
                      }
                  }});

// Detached, so that the visit to the town doesn't wait for the network.
static Task<> SendLateReports() {
    GuildGiftProfile::Instance().SendReports().Detach();
    return {};
}
REGISTER(TownVisit{TownVisit::Settled, SendLateReports});

Task<> GuildPayGiftWindow::Initialize() {
    auto root = Content()->Need<UIComponent>("RootNode");
    Callback closeIfSoldOut = [self = Handle<GuildPayGiftWindow>(this)] {
        // Closes only when the largest count is below 1: with 0, 0 and 1 left the window stays.
        if (self && std::ranges::max(GuildGiftProfile::Instance().PurchasableNumbers()) < 1) self->Close();
    };
    auto cards = root->Need<UIList>("list_cards");
    for (const GuildPack& pack : GuildGiftProfile::Packs)
        cards->AddItem().As<GuildGiftCard>()->Initialize(pack, closeIfSoldOut);
    CloseWith(root->Need<UIButton>("BtnClose"));
    ShowTimeLeft();
    // The first text is set above, as this one comes a second later. The callback holds a bare
    // pointer, hence the link to the window.
    Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    GuildGiftProfile::Instance().SetOpened();
    return {};
}

void GuildPayGiftWindow::ShowTimeLeft() {
    const double left = TimeKit::GetTimeSpanByDate(GuildGiftProfile::Instance().EndDateTime());
    // A window left open past the end shows zero, not a negative time.
    Content()->Need("RootNode/TimerText")->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(std::max(0.0, left))));
}

void GuildGiftCard::Initialize(const GuildPack& pack, Callback bought) {
    // Keeps a pointer, so the pack must outlive the card; the entries of the static Packs do.
    _pack = &pack;
    _bought = std::move(bought);
    SelectPage("Color", EnumName(pack.Color));
    ShowGifts("self_reward", pack.BuyersBundle);
    ShowGifts("partner_reward", pack.PartnersBundle);
    ShowPrice(Need<UIComponent>("BtnBuy"), pack.ProductId, pack.Discount);
    Need("BtnBuy")->OnClick.Set(this, [this] { BuyPack().Detach(); });
    RefreshRemainPurchasableNumber();
}

void GuildGiftCard::ShowGifts(std::string_view side, int bundleId) {
    auto list = Need<UIList>(side);
    for (const Reward& reward : GoodsOf(bundleId)) list->AddItem().As<PackThing>()->Initialize(reward);
}

void GuildGiftCard::RefreshRemainPurchasableNumber() {
    const int left = GuildGiftProfile::Instance().PurchasableNumbers()[static_cast<size_t>(_pack->Color)];
    Need("text_times")
        ->SetText(StringUtils::GetLocalizedString("GUILD_INTERFACE_GUILD_PACK_12") + std::to_string(left));
    Need("BtnBuy")->SetTouchable(left > 0);
    Need("BtnBuy")->SetGreyed(left < 1);
}

Task<> GuildGiftCard::BuyPack() {
    // A second tap during a running purchase ends here. The flag falls again when SellPack
    // returns, paid or not.
    if (_isBuying) co_return;
    _isBuying = true;
    Handle<GuildGiftCard> self = this;
    // The callback has its own copy of _bought, so the window's check runs even when the card is
    // gone by then.
    co_await SellPack({.ProductId = _pack->ProductId,
                       .Offer = GuildGiftProfile::Name,
                       .Rewards = GoodsOf(_pack->BuyersBundle),
                       .Channel = GuildPayGiftWindow::ClassViewName},
                      {.Icon = "ui://GuildPayGiftPackage/PurchaseSuccess", .Paid = [self, bought = _bought] {
                           GuildGiftProfile::TellMenus();  // a purchase takes its entry away; more may be left
                           if (self) self->RefreshRemainPurchasableNumber();
                           bought();
                       }});
    if (self) self->_isBuying = false;
}

}  // namespace Game
