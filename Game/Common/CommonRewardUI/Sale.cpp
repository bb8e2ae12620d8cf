#include "Game/Common/CommonRewardUI/Sale.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

std::optional<Granted> Sell(const Sale& sale) {
    auto isOfUse = [](const Reward& good) { return RewardHelper::IsOfUse(good.Id); };
    if ((!sale.Goods.empty() && std::ranges::none_of(sale.Goods, isOfUse)) || (sale.IsOffered && !sale.IsOffered()) ||
        !Profile<CurrencyProfile>()->SubCurrencyNumById(sale.CurrencyId, sale.Price, sale.Reason))
        return std::nullopt;
    if (sale.Mark) Guarded("writing down a purchase", sale.Mark);
    return RewardHelper::Grant(sale.Goods, sale.Channel.empty() ? sale.Reason.Channel : sale.Channel, sale.PetGiftId);
}

Task<bool> SellAndShow(Sale sale, SaleView view) {
    std::optional<Granted> bought = Sell(sale);
    if (!bought) co_return false;
    TouchHold hold;
    co_await FlyMoney(sale.CurrencyId, view.Purse, view.PriceIcon);
    if (view.Paid) view.Paid();
    if (!view.Look) view.Look = std::make_shared<CommonRewardWindowData>();
    view.Look->CurrencyHud = view.Purse;
    co_await RewardHelper::Show(std::move(*bought), view.Look);
    co_return true;
}

Task<> FlyMoney(int currencyId, Handle<CommonCurrencyHudComponent> purse, Handle<UIObject> priceIcon, int icons) {
    if (!purse || !purse->CheckHudHasCurrencyById(currencyId) || !priceIcon) co_return;
    const bool isGem = Config<CurrencyConfig>().GetCurrencyType(currencyId) == CurrencyType::Gem;
    TaskSource<> landed;
    IconFlyHelper::PlayIconFlyingAnim(
        purse->GetAssignCurrencyIconById(currencyId), priceIcon,
        {.IconData = currencyId,
         .FlyCount = icons,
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
