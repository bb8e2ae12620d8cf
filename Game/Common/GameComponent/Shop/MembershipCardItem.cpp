/*
 * Shows one membership card as a cell of the shop and lets the player buy it or claim the present
 * of the day. InitData hands over the card and sets what stays fixed; RefreshDisplay draws the
 * rest from the card's current state and is called again after each step that may change it. A
 * claim goes to the server through the card, but its goods come back by way of
 * MembershipInfo::TakePresents, not as a result of the call.
 */
#include "Game/Common/GameComponent/Shop/MembershipCardItem.h"

#include <cmath>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/Store/Purchases.h"

namespace Game {

UI_CLASS(MembershipCardItem);

void MembershipCardItem::Constructed() {
    AbstractShopItemBase::Constructed();
    Need("BtnClaim")->OnClick.Add(*this, [this] { Claim().Detach(); });
    Need("BtnBuy")->OnClick.Add(*this, [this] { Buy().Detach(); });
}

void MembershipCardItem::InitData(std::shared_ptr<MembershipItem> card) {
    _card = std::move(card);
    const bool isMonthly = _card->Type == MembershipType::Monthly;
    SelectPage("Type", EnumName(_card->Type));
    Need("TextType")
        ->SetText(StringUtils::GetLocalizedString(isMonthly ? "WEEKLY_MONTHLY_VIP_MONTHLY_MEMBERSHIP"
                                                            : "WEEKLY_MONTHLY_VIP_WEEKLY_MEMBERSHIP"));
    // Entry is null when the table has no row for this type. Then no price is set here, and
    // RefreshDisplay returns before it draws anything.
    if (_card->Entry) Need("BtnBuy")->SetText(Purchases::PriceText(_card->Entry->ProductId));
    RefreshDisplay();
}

void MembershipCardItem::RefreshDisplay() {
    if (!_card || !_card->Entry) return;
    const MembershipItemStatus status = _card->GetItemStatus();
    // The rate is a fraction and is rounded up to whole percents: 2.5 shows as 250%, and 0.125 as
    // 13%.
    Need("CompLabel/TextEarnRate")
        ->SetText(std::to_string(static_cast<int>(std::ceil(_card->Entry->RewardRate * 100))) + "%");
    Need("Worth/TextDiamondCount")->SetText(std::to_string(_card->GetTotalRewardWorth()));
    ListRewards();
    Need<UIList>("ListDes")->ReturnAll();
    // While the status is Loading the server hasn't confirmed the card yet, so the present of the
    // purchase isn't marked as received.
    const bool isRunning = status == MembershipItemStatus::WaitClaim || status == MembershipItemStatus::Claimed;
    Describe("WEEKLY_MONTHLY_VIP_INSTANTLY_GET", false, _card->Entry->GetBuyDiamondRewardAmount(), isRunning);
    Describe("WEEKLY_MONTHLY_VIP_DAILY_OTHER_REWARDS", true, _card->GetDayRewardWorth(), false);
    SelectPage("Status", EnumName(status));
    // The last day counts as 0 days remaining, so one is added: 0 shows as 1. A card that isn't
    // running gives -1, which becomes 0 and leaves the text empty.
    const int days = _card->GetDaysRemaining() + 1;
    Need("TextDaysRemaining")
        ->SetText(days > 0
                      ? StringUtils::GetLocalizedString("WEEKLY_MONTHLY_VIP_DAYS_REMAININGS") + std::to_string(days)
                      : "");
}

void MembershipCardItem::ListRewards() {
    auto list = Need<UIList>("ListRewards");
    list->ReturnAll();
    for (const Reward& reward : _card->GetDayRewards()) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("TextCount"));
        icon->SetData(reward).Detach();
    }
}

void MembershipCardItem::Describe(const char* textId, bool isWorth, int gems, bool isReceived) {
    auto row = Need<UIList>("ListDes")->AddItem().As<UIComponent>();
    row->Need("TextDes")->SetText(StringUtils::GetLocalizedString(textId));
    row->Need("TextWorth")->SetVisible(isWorth);
    row->Need("TextDiamondCount")->SetText(std::to_string(gems));
    row->SelectPage("Received", isReceived ? "True" : "False");
}

// A free function that holds the card by shared pointer and the cell by handle, because the cell
// may be gone before the server answers. The claim then still runs to its end, and only the redraw
// is left out.
static Task<> ClaimPresent(std::shared_ptr<MembershipItem> card, Handle<MembershipCardItem> cell) {
    if (NetworkHelper::TellIfOffline()) co_return;
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    co_await card->ClaimSubscriptionRewardsAsync();
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    if (cell) cell->RefreshDisplay();
    // The presents taken here are those of both cards. None at all means that no claim is known to
    // have counted, so the player is offered another try, which runs this whole function again.
    Granted presents = Profile<MembershipProfile>()->MembershipInfo().TakePresents();
    if (!presents.IsEmpty()) co_return co_await ShopWindow::ShowGoods(std::move(presents));
    CommonTipsWindowData again{.Title = StringUtils::GetLocalizedString("NETWORK_ABNORMAL_TIP"),
                               .Tips = StringUtils::GetLocalizedString("NETWORK_ABNORMAL_RETRY_TO_CONNECT"),
                               .ShowConfirmButton = true,
                               .ConfirmButtonTitle = StringUtils::GetLocalizedString("BUTTON_OK"),
                               .ConfirmCallback = [card, cell] { ClaimPresent(card, cell).Detach(); },
                               .ShowQuitButton = true,
                               .QuitButtonTitle = StringUtils::GetLocalizedString("SAVE_CANCEL")};
    co_await Windows().Open<CommonTipsWindow>(std::move(again));
}
Task<> MembershipCardItem::Claim() {
    return ClaimPresent(_card, this);
}

// A recorded purchase drops the card's server data, so the first refresh shows it as loading.
// CheckMembershipInfo then finds a bought card without data and asks the server, and the second
// refresh shows the answer.
Task<> MembershipCardItem::Buy() {
    co_await ShopWindow::BuyInStore(_card->Entry->ProductId, "ui://StorePackage/ico_05");
    RefreshDisplay();
    co_await Profile<MembershipProfile>()->CheckMembershipInfo();
    RefreshDisplay();
}

}  // namespace Game
