/*
 * Sells a locked pet for gems by selling the fragments that its first upgrade step consumes. Offer
 * opens the window, Initialize works out the fragments and their price, and OnPurchaseButtonClick
 * checks, takes the gems and adds the fragments. What follows depends on the opening source:
 * PetHomeWindow gets a message and shows the feast itself, while for the others ShowPet opens
 * PetUpgradeLevelWindow from here. Both CloseWindow and LeaveAtOnce go through TellClosed, since
 * the opener goes on only when it hears PetPurchaseWindow_OnClose.
 */
#include "Game/PetHome/PetPurchaseWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/PetHome/PetUpgradeLevelWindow.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(PetPurchaseWindow);

Task<> PetPurchaseWindow::Offer(int petId, PetPurchaseWindowOpenSource openSource) {
    auto window = co_await TryOpen<PetPurchaseWindow>(PetPurchaseWindowData{petId, openSource});
    if (!window) Messages().DispatchMessage(MessageKey::PetPurchaseWindow_OnClose, openSource);
}

Task<> PetPurchaseWindow::Initialize(PetPurchaseWindowData data) {
    constexpr int PetsInShop = 2;
    _data = data;
    const PetEntry* pet = Config<PetConfig>().QueryById(data.PetId);
    _fragmentId = PetInfoController().QueryFragmentIdById(data.PetId);
    // A pet without a row or without upgrade steps costs 0 fragments, which makes the price 0 as
    // well and leaves the purchase button disabled.
    _fragmentCost = pet && !pet->UpgradeConsume.empty() ? pet->UpgradeConsume.front() : 0;
    // A piece is looked up by the pet's rarity, so pets of one rarity pay the same for a piece.
    // With a piece at 20 gems and 10 fragments needed, the price is 200.
    const ConsumablesEntry* piece =
        pet ? Config<ConsumablesConfig>().GetFirstEntryByEffectAndEffectParam(EffectType::PetFragment, pet->Rarity)
            : nullptr;
    _price = piece ? piece->Price * _fragmentCost : 0;

    _body = Content()->Need<UIComponent>("CompPetPurchase");
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _currencyHud->SetData({CurrencyConfig::Gem});
    ShowPetPicture(data.PetId, _body->Need<UILoader>("LoaderPetIcon")).Detach();
    _body->Need("TextFragmentAmount")->SetText(Format("×{0}", _fragmentCost));
    _body->Need("TextGetFragment")->SetText(StringUtils::GetLocalizedString("PET_PIECES_GET_MULTIPLE", _fragmentCost));
    CloseWith(_body->Need<UIButton>("BtnClose"));
    _body->Need("BtnOpenStore")->OnClick.Add(*this, [] {
        UIWindowHelper::OpenShopWindow({.OpenIndex = PetsInShop}).Detach();
    });
    auto purchase = _body->Need<UIButton>("BtnPurchasePet");
    purchase->SetEnabled(_price > 0);
    purchase->OnClick.Add(*this, [this] { OnPurchaseButtonClick().Detach(); });
    RefreshPrice();
    return {};
}

void PetPurchaseWindow::RefreshPrice() {
    TextFieldUitls::SetEnoughStyleText(_body->Need<UIText>("BtnPurchasePet/title"), _price, CurrencyConfig::Gem, 0, 3);
}
void PetPurchaseWindow::DoShowAnimation() {
    // The pet may have been won between opening and showing, and then the window leaves without
    // offering it.
    if (Profile<PetProfile>()->CheckContainsPet(_data.PetId)) return LeaveAtOnce().Detach();
    UIWindowView::DoShowAnimation();
    // The gems may have changed since Initialize, so the price is styled anew at each show.
    RefreshPrice();
}

void PetPurchaseWindow::TellClosed() {
    // The exchange raises the flag and returns its old value, so a second close sends no second
    // message.
    if (!std::exchange(_hasTold, true))
        Messages().DispatchMessage(MessageKey::PetPurchaseWindow_OnClose, _data.OpenSource);
}
void PetPurchaseWindow::CloseWindow() {
    TellClosed();
    Close();
}
Task<> PetPurchaseWindow::LeaveAtOnce() {
    // DoShowAnimation starts this task, and the wait for a frame lets that call return before the
    // window closes.
    co_await NextFrame();
    TellClosed();
    CloseImmediately();
}

Task<> PetPurchaseWindow::OnPurchaseButtonClick() {
    Handle<PetProfile> pets = Profile<PetProfile>();
    // Ownership is checked before the gems, so that an owner is neither charged nor sent to the
    // shop.
    if (pets->CheckContainsPet(_data.PetId)) co_return CloseWindow();  // a present may have brought it meanwhile
    if (!HasGemsOrOpensShop(_price)) co_return;
    {
        // The braces end the hold before ShowPet, which waits until the player has closed another
        // window by touch.
        TouchHold hold;
        // The fragments are added inside the sale by Mark. When Sell returns false, no gems fly,
        // nothing is announced and the window stays open.
        if (!Sell({.Price = _price, .Reason = {ClassViewName, _data.PetId, _fragmentCost}, .Mark = [&] {
                       pets->AddFragment(_data.PetId, _fragmentCost);
                   }}))
            co_return;
        co_await FlyMoney(CurrencyConfig::Gem, _currencyHud, _body->Need("BtnPurchasePet/LoaderCurrency"));
    }
    // The pets' home shows the feast itself.
    if (_data.OpenSource != PetPurchaseWindowOpenSource::PetHomeWindow) co_return co_await ShowPet();
    Messages().DispatchMessage(MessageKey::PetPurchaseWindow_OnPurchased, _data.PetId);
    CloseWindow();
}

Task<> PetPurchaseWindow::ShowPet() {
    // The source is set by CloseCallBack, which the feast window calls when it is disposed of, so
    // the wait below ends however that window goes.
    TaskSource<> seen;
    // The body can be hidden in CardMoveCallBack because PetReveal has measured the loader's place
    // by then.
    auto feast = co_await Windows().Open<PetUpgradeLevelWindow>(
        PetUpgradeLevelWindowData{.SourceFragmentLoader = _body->Need<UILoader>("LoaderPetIcon"),
                                  .FragmentId = _fragmentId,
                                  .RewardFragmentAmount = _fragmentCost,
                                  .CloseCallBack = [seen] { seen.Set(); },
                                  .CardMoveCallBack = [body = _body] { body->SetVisible(false); }});
    if (feast) co_await std::move(seen).GetTask();
    co_await LeaveAtOnce();
}

}  // namespace Game
