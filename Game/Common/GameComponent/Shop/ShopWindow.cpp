/*
 * Runs the shop window: its tabs, their buttons, the tips and what is shown after a purchase.
 * Initialize gathers the open tabs, listens to the messages of the cells and chooses the first
 * tab; from then on OnSelectChange alone changes _current. Cells never call the window's instance
 * but send messages or use the static ShowGoods and BuyInStore, which also work with no shop open.
 * _isConsumed gathers whether anything was bought and goes out with the closing message.
 */
#include "Game/Common/GameComponent/Shop/ShopWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopItems.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/GameComponent/Shop/ShopTabs.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/PropsInfoComponent.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Store/PackSale.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(ShopWindow);

Task<> ShopWindow::Initialize(ShopWindowParameter data) {
    for (const Handle<ShopTab>& tab : Content()->ChildrenOf<ShopTab>()) {
        // Hidden until chosen. A tab that is not open never enters _tabs, so it gets no button
        // either.
        tab->SetVisible(false);
        if (tab->IsShopOpen()) _tabs.push_back(tab);
    }
    // The order comes from the shop type and not from the layout. Every index used below, and the
    // 0 for the hot sale, refers to this order.
    std::ranges::stable_sort(_tabs, {}, [](const Handle<ShopTab>& tab) { return tab->ShopType(); });
    CloseWith(Content()->Need<UIButton>("TopRight/CloseBtn"));
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("TopRight/CurrencyHud");
    _currencyHud->SetData(std::vector<int>{Config<CurrencyConfig>().MaxUnlockedCityCoin(), CurrencyConfig::Gem});
    _currencyHud->HideAddButton();
    _energyHud = Content()->Need<CommonEnergyHudComponent>("EnergyHud");
    _energyHud->HideAddButton();
    _toolTips = Content()->Need<CommonBubbleTipsComponent>("ToolTips");
    _toolTips->SetVisible(false);
    _toolTips->Offset = {200, -10};  // above the middle of a button
    auto info = Content()->Need<PropsInfoComponent>("PropsInfo");
    info->SetAdditionalPosOffset({-20, 90});  // the booster's picture stays in sight
    // Any touch in the window puts away both the tip and the booster's description.
    OnTouchBegin.Add(*this, [this, info] {
        _toolTips->HideTips();
        info->Hide();
    });

    using namespace MessageKey;
    Messages().RegisterMessage(Shop_PurchaseSuccess, *this, [this](const ShopEntry*) { _isConsumed = true; });
    Messages().RegisterMessage(Shop_ShowTips, *this, [this](const std::string& text, const Handle<UIObject>& target) {
        _toolTips->ShowTips(text, target);
    });
    Messages().RegisterMessage(Shop_OpenHotSalePanel, *this, [this] {
        // The marked button and the shown tab are set separately, so both calls are needed to keep
        // them in step.
        Content()->Need<UIList>("PanelSwitch/List")->Select(0);
        OnSelectChange(0);
    });
    Messages().RegisterMessage(Shop_BoostItemInfoBtnClick, *this,
                               [info](const Handle<BoostItem>& cell, int booster) { info->Show(cell, booster); });
    Messages().RegisterMessage(Shop_GetRewardComplete, *this, [this] {
        // Only the visible tab needs it, as the others are listed anew when chosen. Nothing is
        // chosen yet while the window is being set up.
        if (_current) _current->OnGetReward();
    });
    // Comes last, since it needs the sorted tabs and already fills the first one, whose cells may
    // send messages.
    InitSwitch(data.OpenIndex);
    return {};
}

// The tabs

void ShopWindow::InitSwitch(int openIndex) {
    auto buttons = Content()->Need<UIList>("PanelSwitch/List");
    auto badge = [](ShopEnum type) {
        switch (type) {
            case ShopEnum::HotSaleShop: return RedPointEventType::ShopHotSaleTab;
            case ShopEnum::BoostShop: return RedPointEventType::ShopPropTab;
            case ShopEnum::PetShop: return RedPointEventType::ShopPetTab;
            case ShopEnum::MembershipShop: return RedPointEventType::ShopMembershipCard;
        }
        return RedPointEventType::None;
    };
    // Button i belongs to _tabs[i], and the click keeps just the number, so _tabs must not be
    // reordered or shortened afterwards.
    for (size_t i = 0; i < _tabs.size(); ++i) {
        const ShopEnum type = _tabs[i]->ShopType();
        auto button = buttons->AddItem().As<UIButton>();
        // The number of the type picks both picture and name: type 2 takes ico_02 and SHOP_TAB_2.
        button->Need<UILoader>("icon")->SetUrl(Format("ui://StorePackage/ico_0{0}", static_cast<int>(type)));
        button->SetText(StringUtils::GetLocalizedString(Format("SHOP_TAB_{0}", static_cast<int>(type))));
        button->OnClick.Add(*this, [this, i] { OnSelectChange(static_cast<int>(i)); });
        const auto& systems = Config<SystemUnlockConfig>();
        // Pets are the one tab that is shown while locked, with the level that opens it. Its
        // button is disabled and gets no badge.
        const bool isLocked = type == ShopEnum::PetShop && !systems.CheckUnlock(Systems::Pets);
        auto lock = button->Need<UIComponent>("CompTypeLock");
        lock->SetVisible(isLocked);
        if (isLocked) {
            const int level = Config<LevelConfig>().GetCityLvlById(systems.GetUnlockLevelUId(Systems::Pets));
            lock->Need("TextUnlockValue")->SetText(StringUtils::GetLocalizedString("TIPS_LOCKED_MINI", level));
            button->SetEnabled(false);
        } else if (auto point =
                       RedPointEventSystem::Instance().Init(badge(type), button, RedPointType::Normal, -70, 4)) {
            point->Notify();
        }
    }
    const int last = static_cast<int>(_tabs.size()) - 1;
    // Brings the wish of the caller into range: with four tabs, 7 opens the last one and -1 the
    // first.
    buttons->Select(std::clamp(openIndex, 0, last));
    OnSelectChange(std::clamp(openIndex, 0, last));
}

void ShopWindow::OnSelectChange(int index) {
    Handle<ShopTab> chosen = _tabs[static_cast<size_t>(index)];
    // A second tap on the same tab does nothing, so it neither restarts the appearance nor folds
    // the hot sale.
    if (chosen == _current) return;
    if (_current) {
        _current->SetVisible(false);
        // Ends the old tab's coroutines, which would otherwise go on for a tab that nobody sees.
        _current->HideList();
    }
    _current = chosen;
    _current->SetVisible(true);
    _current->RefreshView();
}

// What was bought

Task<> ShopWindow::ShowGoods(Granted goods, std::shared_ptr<CommonRewardWindowData> look) {
    // A purchase that brought nothing opens no empty reward window.
    if (goods.IsEmpty()) co_return;
    if (!look) look = std::make_shared<CommonRewardWindowData>();
    // An open shop lends its own currency and energy displays. Without one, look keeps what the
    // caller put in.
    if (auto shop = Windows().FindUIView<ShopWindow>()) {
        look->CurrencyHud = shop->_currencyHud;
        look->EnergyHud = shop->_energyHud;
    }
    co_await RewardHelper::Show(std::move(goods), std::move(look));
}

// Waits for the store and then shows what came of it. The product id is taken by value, because it
// is needed again after the wait, when the caller's string may be gone.
Task<> ShopWindow::BuyInStore(std::string productId, std::string icon) {
    Purchases::Outcome outcome = co_await Game::BuyInStore(productId, std::move(icon), [] {
        // Looks the window up only when called, since it may have been closed while the store was
        // busy.
        if (auto shop = Windows().FindUIView<ShopWindow>()) shop->_isConsumed = true;
    });
    auto look = std::make_shared<CommonRewardWindowData>();
    if (const ShopEntry* row = Config<ShopConfig>().QueryByProductId(productId)) {
        // Lets the reward window know the row's reward. The gift box is meant for bundles, so it
        // shows only if the id is found among them.
        look->RewardBundleId = row->Product.Reward.Id;
        look->IsShowGiftBox = Config<RewardBundleConfig>().QueryById(look->RewardBundleId) != nullptr;
    }
    co_await ShowGoods(std::move(outcome.Rewards), std::move(look));
}

// Coming and going

void ShopWindow::OnShown() {
    UIWindowView::OnShown();
    // The first time there is nothing to catch up on, and the guide gets its turn instead. Later
    // the tab is refreshed, because goods and money may have changed meanwhile. Initialize must
    // have chosen a tab by then.
    if (std::exchange(_wasShown, true)) return _current->OnGetReward();  // another window had covered it
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}
void ShopWindow::OnHide() {
    Profile<ShopProfile>()->SetEntered(true);
    UIWindowView::OnHide();
}
void ShopWindow::CloseWindow() {
    // Sent before closing, while the window still stands, with whether something was bought during
    // this visit.
    Messages().DispatchMessage(MessageKey::Shop_Close, _isConsumed);
    Close();
}

}  // namespace Game
