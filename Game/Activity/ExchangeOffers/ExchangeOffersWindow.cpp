/*
 * Fills the event store when it opens: one CompCommodity for each row on offer that is priced in
 * event coins. The purse at the top shows the same currency and is handed to each item for its
 * sales. After that the items look after themselves.
 */
#include "Game/Activity/ExchangeOffers/ExchangeOffersWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/ExchangeOffers/CompCommodity.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Guide/GuideManager.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(ExchangeOffersWindow);

Task<> ExchangeOffersWindow::Initialize() {
    auto purse = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    purse->SetData(std::vector{int{CurrencyConfig::EventCoin}});
    auto panel = Content()->Need<UIComponent>("Panel");
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    // Pointers to rows of the table, which the items go on using after this list is gone.
    const auto things = Config<ExchangeShopConfig>().GetEventStoreItems(CurrencyConfig::EventCoin);
    for (const ExchangeEntry* row : things)
        panel->Need<UIList>("PropsList")->AddItem().As<CompCommodity>()->Initialize(*row, purse);
    panel->Need("Empty")->SetVisible(things.empty());
    return {};
}

void ExchangeOffersWindow::OnShown() {
    // The base class goes first, so the guide is asked about a window that has been through its
    // own showing.
    UIWindowView::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

}  // namespace Game
