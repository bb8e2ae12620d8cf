#include "Game/DressUp/Shop/ClothingPurchase.h"

#include "Engine/Toolkit/UILoader.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

static Task<> ExplainDressCoins(FirstType explained) {
    auto firsts = Profile<FirstProfile>();
    if (firsts->CheckFirstFinishedStatus(explained)) co_return;
    TouchHold hold;
    co_await Milliseconds(500);  // after the words about the missing money
    firsts->SetFirstFinishedStatus(explained);
    co_await Windows().Open<ClothingTokenHelpWindow>();
}

bool ClothingPurchase::CanPay(int currencyId, int price, FirstType explained) {
    const CurrencyType type = Config<CurrencyConfig>().GetCurrencyType(currencyId);
    if (type == CurrencyType::Gem) return HasGemsOrOpensShop(price);
    if (Profile<CurrencyProfile>()->CheckCurrencyNumById(currencyId, price, true)) return true;
    if (type == CurrencyType::DressCoin) ExplainDressCoins(explained).Detach();
    return false;
}

bool ClothingPurchase::Buy(const SkinEntry& skin, int price, const std::string& channel) {
    if (skin.CheckIsOwned() ||
        !Profile<CurrencyProfile>()->SubCurrencyNumById(skin.CurrencyId, price, {channel, skin.Id, 1}))
        return false;
    skin.OnRewardedAndNotAddDisplayed();
    return true;
}

Task<> ClothingPurchase::FlyMoney(int currencyId, Handle<CommonCurrencyHudComponent> purse,
                                  Handle<UIObject> priceIcon) {
    if (!purse || !purse->CheckHudHasCurrencyById(currencyId) || !priceIcon) co_return;
    const bool isGem = Config<CurrencyConfig>().GetCurrencyType(currencyId) == CurrencyType::Gem;
    TaskSource<> landed;
    IconFlyHelper::PlayIconFlyingAnim(
        purse->GetAssignCurrencyIconById(currencyId), priceIcon,
        {.IconData = currencyId,
         .FlyCount = 5,
         .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
         .IsTweenToTargetSize = true,
         .TrailingEffectColor = isGem ? IconFlyTrailingColor::Blue : IconFlyTrailingColor::White,
         .EveryFlightEndCallBack =
             [priceIcon] {
                 PlaySound(SoundEffect::FlyGold1);
                 ToolkitUtils::DOShakeScale(priceIcon, 1.2f, 0.1f);
             },
         .LastFlightEndCallBack = [landed] { landed.Set(); }});
    co_await std::move(landed).GetTask();
    co_await Milliseconds(300);
}

}  // namespace Game
