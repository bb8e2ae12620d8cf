#include "Game/Common/CommonRewardUI/GemPayment.h"

#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

constexpr int FlyingGems = 5;

Task<bool> PayWithFlyingGems(Handle<UIObject> source, Handle<UIObject> target, std::function<bool()> pay, float scale) {
    struct Payment {
        bool IsPaid = false, IsOver = false;
    };
    auto payment = std::make_shared<Payment>();
    IconFlyHelper::PlayIconFlyingAnim(
        source, target,
        {.IconData = CurrencyConfig::Gem,
         .FlyCount = FlyingGems,
         .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
         .TweenToScale = scale,
         .TrailingEffectColor = IconFlyTrailingColor::Blue,
         .EveryFlightEndCallBack = [target] { ToolkitUtils::DOShakeScale(target, 1.5f, 0.1f); },
         .FirstFlightEndCallBack =
             [target, payment, pay] {
                 PlaySound(SoundEffect::FlyGold1);
                 payment->IsPaid = target && pay();
             },
         .LastFlightEndCallBack = [payment] { payment->IsOver = true; }});
    co_await While([payment] { return !payment->IsOver; });
    co_return payment->IsPaid;
}

}  // namespace Game
