/*
 * Shows how an upgrade would be paid in coins and gems, and passes the player's consent on. The
 * window buys nothing itself: Confirm closes it and sends a message, and whoever listens does the
 * buying. The amounts come ready in the parameter and are only displayed.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeTipWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(UpgradeTipWindow);

Task<> UpgradeTipWindow::Initialize(UpgradeTipParam param) {
    Handle<UIComponent> base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(base->Need<UIButton>("BtnClose"));
    base->Need<UIButton>("BtnBuy")->OnClick.Add(this, &UpgradeTipWindow::Confirm);
    for (const char* coin : {"CoinImg", "CoinImg2"})
        base->Need(coin)->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", param.CoinId));
    base->Need("Value")->SetText(std::to_string(param.costCoin));
    // The coins stand before the gems as a sum, for example "62 +" and then "5".
    base->Need("Value1")->SetText(std::to_string(param.costCoin) + " +");
    base->Need("Value2")->SetText(std::to_string(param.costGem));
    // Decides only the text of the button; a click confirms in both cases, and the gems are not
    // checked again here.
    bool hasGems = Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, param.costGem);
    base->Need("BtnBuy/BtnTxt")
        ->SetText(StringUtils::GetLocalizedString(hasGems ? "BUTTON_UPGRADE" : "SHOP_BUY_TIPS_BUY"));
    return {};
}

// The button can still be touched while the window leaves.
void UpgradeTipWindow::Confirm() {
    if (IsClosing()) return;
    // Closing comes before the message, so that a further touch finds IsClosing set and the
    // upgrade is asked for once.
    Close();
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BasicInfoOnUpgrade);
}

}  // namespace Game
