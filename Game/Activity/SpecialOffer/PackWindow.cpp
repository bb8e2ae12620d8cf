/*
 * Shows one pack, counts down to its end and sells it. Initialize asks the derived window for its
 * pack once and keeps it in _pack; the price, the things, the countdown and the order that Buy
 * hands to SellPack all come from that copy. When the sale reports payment, OnPaid closes the
 * window. GoodsOf and ShowPrice use nothing of the window, so other code can call them too.
 */
#include "Game/Activity/SpecialOffer/PackWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/SpecialOffer/PackThing.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Prop/PropsIntroduceWindow.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIData.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(PackThing);

void PackThing::Initialize(const Reward& reward) {
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("Count"));
    icon->SetData(reward).Detach();
    // The lambda holds its own copy of the reward, since a tap comes long after the caller's
    // reference may be gone.
    OnClick.Set(this, [reward] { Windows().Open<PropsIntroduceWindow>({reward}).Detach(); });
    SetVisible(true);
}

// An unknown bundle gives an empty list. The sorting is done on a copy, so the configuration keeps
// its order, and it is stable: gem, A, gem, B becomes A, B, gem, gem.
std::vector<Reward> GoodsOf(int bundleId) {
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(bundleId);
    std::vector<Reward> goods = bundle ? bundle->BundledRewards : std::vector<Reward>();
    std::ranges::stable_partition(goods, [](const Reward& reward) { return reward.Id != CurrencyConfig::Gem; });
    return goods;
}

void ShowPrice(const Handle<UIComponent>& button, const std::string& productId, float discount) {
    // Without a discount, or before the store is ready, only the current price is written; the old
    // price and the discount text are left alone.
    const bool isReduced = Purchases::IsReady() && discount > 0;
    button->SelectPage("IsInitialized", isReduced ? "True" : "False");
    button->Need("CurPrizeText")->SetText(Purchases::PriceText(productId));
    if (!isReduced) return;
    button->Need("OldPrizeText")->SetText(PriceBefore(productId, discount));
    button->Need("DiscountText")->SetText(DiscountText(discount));
}

Task<> PackWindow::Initialize() {
    // This must come first: the price, the things and the countdown below all read _pack.
    _pack = Pack();
    auto root = Content()->Need<UIComponent>("RootNode");
    ShowPrice(root->Need<UIComponent>("BtnBuy"), _pack.Order.ProductId, _pack.Discount);
    root->Need("BtnBuy")->OnClick.Set(this, [this] { Buy().Detach(); });
    CloseWith(root->Need<UIButton>("BtnClose"));
    ShowThings();
    if (_pack.End) {
        // Called once by hand, because the timer's first call comes only after a second.
        // ShowTimeLeft reads the end without a check, so both calls stay inside this condition.
        ShowTimeLeft();
        Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    }
    UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab", root->Need("EffectGraph"), {3, 3, 3})
        .Detach();
    return {};
}

// Gems are counted together; everything else lies beside them. Some layouts have a place for each thing instead of a
// list, and then no more than those.
void PackWindow::ShowThings() {
    auto root = Content()->Need<UIComponent>("RootNode");
    int gems = 0;
    std::vector<Reward> things;
    // Several gem rewards add up to one number: 100 and 50 show as x150, and a pack without gems
    // shows x0.
    for (const Reward& reward : _pack.Order.Rewards)
        if (reward.Id == CurrencyConfig::Gem)
            gems += reward.Amount;
        else
            things.push_back(reward);
    root->Need("GemRewardCount")->SetText("x" + std::to_string(gems));
    std::vector<Handle<PackThing>> places = root->ChildrenOf<PackThing>();
    // Without fixed places each thing gets a new item in the list.
    if (places.empty())
        for (const Reward& thing : things)
            root->Need<UIList>("RewardList")->AddItem().As<PackThing>()->Initialize(thing);
    // The smaller count bounds the loop: with 3 places and 5 things the first 3 are shown, with 3
    // places and 2 things the last place stays as the layout has it. The order still holds all the
    // rewards.
    for (size_t i = 0; i < std::min(places.size(), things.size()); ++i) places[i]->Initialize(things[i]);
}

void PackWindow::ShowTimeLeft() {
    // Once the end has passed the span is negative and is held at 0; otherwise the fraction is
    // dropped, so 59.9 shows as 59.
    const auto left = static_cast<int64_t>(std::max(0.0, TimeKit::GetTimeSpanByDate(*_pack.End)));
    Content()->Need("RootNode/TimerText")->SetText(TimeKit::GetLeftTimeText(left));
}

Task<> PackWindow::Buy() {
    // A second tap while the first sale is still running does nothing.
    if (_isBuying) co_return;
    _isBuying = true;
    // The window may be gone before the sale ends, so both the callback and the code after the
    // wait check this handle before they touch it.
    Handle<PackWindow> self = this;
    co_await SellPack(_pack.Order,
                      {.Icon = Format("ui://{0}/PurchaseSuccess", ViewEntry().Package.Name), .Paid = [self] {
                           if (self) self->OnPaid();
                       }});
    if (self) self->_isBuying = false;
}

void PackWindow::OnPaid() {
    AutoCheckWindowQueue = false;  // what he has bought comes first
    Close();
}

void PackWindow::AskToGiveUp() {
    // The exchange sets the flag and returns its old value: the first call opens the question, and
    // a later one closes the window at once, even if the player chose to stay the first time.
    if (std::exchange(_hasAsked, true)) return Close();
    Windows()
        .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("ONE_TIME_OFFER_GIVE_UP_TITLE"),
                                 .Tips = StringUtils::GetLocalizedString("ONE_TIME_OFFER_GIVE_UP_DESCRIPTION"),
                                 .ShowConfirmButton = true,
                                 .ConfirmButtonTitle = StringUtils::GetLocalizedString("BUTTON_OK"),
                                 .ConfirmCallback =
                                     [self = Handle<PackWindow>(this)] {
                                         if (self) self->Close();
                                     },
                                 .ShowQuitButton = true,
                                 .QuitButtonTitle = StringUtils::GetLocalizedString("SAVE_CANCEL"),
                                 .ReverseTwoButton = true})
        .Detach();
}

}  // namespace Game
