/*
 * Lists the season's point packs and runs the purchase of the one that is tapped. The work has two
 * halves: DeliverPoints is registered as a delivery and turns a product id into granted points,
 * while Purchase waits for the store's outcome and only presents the rewards in it. Purchase
 * itself therefore grants nothing, and must not, or the points would count twice.
 */
#include "Game/BattlePass/BattlePassScoreSaleWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Audio/SEManager.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Store/PackSale.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(BattlePassScoreSaleWindow);

// The points count at once, whatever becomes of the window.
static std::optional<Granted> DeliverPoints(const std::string& productId) {
    // The pack is looked up again by its id, since a delivery has no window to ask.
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    const std::vector<SeasonPassScoreSale>& packs = pass->Season().ScoreSale;
    auto pack = std::ranges::find(packs, productId, &SeasonPassScoreSale::ProductId);
    // An id that isn't among this season's packs is answered with no grant at all, which differs
    // from an empty one.
    if (pack == packs.end()) return std::nullopt;
    // A pack with AddMax grants the whole maximum, not what is missing: with a maximum of 900 and
    // 300 already earned, it is still 900. A ladder without a maximum gives 0.
    const int points = pack->AddMax ? pass->Stages().MaxScore().value_or(0) : pack->AddScore;
    return RewardHelper::Grant({{CurrencyConfig::SeasonPassPoints, points, CurrencyEntry::Paid}},
                               BattlePassScoreSaleWindow::ClassViewName);
}
REGISTER(ProductDelivery{DeliverPoints});

Task<> BattlePassScoreSaleWindow::Initialize(BattlePassScoreSaleWindowData data) {
    _windowData = std::move(data);
    CloseWith(Content()->Need<UIButton>("CompPanel/BtnClose"));
    auto list = Content()->Need<UIList>("CompPanel/ListItem");
    int index = 0;
    // The index counts all packs, also one with AddMax, whose page is named otherwise. A plain
    // pack, an AddMax pack and a plain pack get the pages 0, Max and 2.
    for (const SeasonPassScoreSale& pack : Profile<BattlePassProfile>()->Season().ScoreSale)
        ShowPack(*list->AddItem().As<UIComponent>(), index++, pack);
    return {};
}

void BattlePassScoreSaleWindow::ShowPack(UIComponent& item, int index, const SeasonPassScoreSale& pack) {
    item.SelectPage("Type", pack.AddMax ? "Max" : std::to_string(index));
    item.Need("TextOldAddScore")->SetText(std::to_string(pack.OldAddScore));
    item.Need("TextAddScore")
        ->SetText(pack.AddMax ? StringUtils::GetLocalizedString("UPGRADE_MAX") : std::to_string(pack.AddScore));
    auto button = item.Need<UIButton>("BtnPurchase");
    button->SetText(Purchases::PriceText(pack.ProductId));
    // The handler keeps its own copy of the pack, so it doesn't depend on the season's list
    // staying as it is.
    button->OnClick.Set(*this, [this, pack] { Purchase(pack).Detach(); });
}

// The pack is taken by value because it is read again after the wait for the store.
Task<> BattlePassScoreSaleWindow::Purchase(SeasonPassScoreSale pack) {
    Purchases::Outcome outcome = co_await BuyInStore(pack.ProductId);
    // Without a purchase, or without rewards from it, the window stays open and the player can
    // choose again.
    if (!outcome.IsBought || outcome.Rewards.IsEmpty()) co_return;
    auto shown = std::make_shared<CommonRewardWindowData>();
    // This window closes before the reward window does, so the caller's handler is handed on to
    // that one.
    shown->CloseCallBack = _windowData.ScoreFlyEndHandler;
    if (Handle<UIObject> target = _windowData.ScoreFlyTarget) {
        shown->IsHaveFlyTargetPos = true;
        shown->FlyTargetPos = target->ToRoot(Vec2{});
        shown->TargetScale = 0.55f;
        // The target is tested again when a flight ends, as it may have gone since the flight was
        // set up. The sound plays either way.
        shown->FlyTargetEveryFlightEndCallBack = [target] {
            PlaySound(SoundEffect::FlyGold1);
            if (target) ToolkitUtils::DOShakeScale(target, 1.2f, 0.1f);
        };
    }
    // The amount of 1 is never meant to be read: the text takes its place, so the player sees the
    // same word as on the pack and not the number granted.
    if (pack.AddMax) {
        DisplayReward full(CurrencyConfig::SeasonPassPoints, 1);
        full.SpecifiedAmountText = StringUtils::GetLocalizedString("UPGRADE_MAX");
        shown->SpecifiedRewardText = {full};
    }
    RewardHelper::Show(outcome.Rewards, shown).Detach();
    Close();
}

}  // namespace Game
