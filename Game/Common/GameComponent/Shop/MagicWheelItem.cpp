/*
 * Leads from the shop to the wheel's window and shows whether the next turn is locked, free or
 * paid. The items ask a controller made on the spot each time, so what they show follows its
 * current answers. Init wires the button, draws once and starts a timer that refreshes every
 * second while the item is on stage. The big item adds the list of prizes to the small one's
 * refresh.
 */
#include "Game/Common/GameComponent/Shop/MagicWheelItem.h"

#include <utility>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Activity/Wheel/MagicWheelWindow.h"
#include "Game/Activity/Wheel/WheelContents.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(MagicWheelSmallItem);
UI_CLASS(MagicWheellBigItem);

bool MagicWheelSmallItem::IsOffered() {
    return MagicActivityWheelDataController().IsActivation();
}

void MagicWheelSmallItem::Init() {
    Need("BtnMagicWheel")->OnClick.Set(*this, [] {
        // Asked at the moment of the tap, so a wheel unlocked since Init opens; a locked one only
        // names the level it needs.
        const MagicActivityWheelDataController wheel;
        if (wheel.CheckIsUnlock()) return Windows().Open<MagicWheelWindow>().Detach();
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE", wheel.GetUnlockLvl()));
    });
    Need<WheelLightContent>("CompMoveLight")->PlayIdleAnimation();
    RefreshDisplay();
    // The turns are taken in another window, and the next free one comes by itself.
    Timer::Cancel(_timer);
    _timer = Timer::Register(1,
                             [this] {
                                 // The timer runs on while the item is off stage, but then draws
                                 // nothing.
                                 if (IsOnStage()) RefreshDisplay();
                             },
                             {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void MagicWheelSmallItem::RefreshDisplay() {
    const MagicActivityWheelDataController wheel;
    auto turn = Need<UIButton>("BtnMagicWheel");
    // Locked is asked first, so a free turn isn't promised before the wheel can be opened.
    turn->SelectPage("Price", !wheel.CheckIsUnlock() ? "Locked" : wheel.IsFree() ? "Free" : "Money");
    turn->Need("Level")->SetText(StringUtils::GetLocalizedString("TIPS_LOCKED_MINI", wheel.GetUnlockLvl()));
    turn->Need<UILoader>("Icon")->SetUrl(wheel.QueryCostCurrencyUrl());
    TextFieldUitls::SetEnoughStyleText(turn->Need<UIText>("Text"), wheel.QueryCost(), wheel.QueryCostCurrencyId());
    Mark(turn, RedPointEventType::ShopFreeItem_MagicWheel);
}

void MagicWheellBigItem::RefreshDisplay() {
    MagicWheelSmallItem::RefreshDisplay();
    MagicActivityWheelDataController wheel;
    // The exchange stores the new answer and returns the old one. If they are equal the list
    // stays, so the prizes aren't built anew every second, only when a free turn comes or goes.
    if (std::exchange(_listsFreeTurn, wheel.IsFree()) == wheel.IsFree()) return;
    auto prizes = Need<UIList>("PropList");
    // The old cells go back first, or the new prizes would be added behind them.
    prizes->ReturnAll();
    for (const WheelActivityReward& slot : wheel.InitCurrentRewardPool()) {
        // Each slot needs at least one number, as front() has no meaning on an empty list.
        const Reward least(slot.Booster, slot.Number.front());
        // Numbers 2 and 5 give "2-5"; a single number gives "x" and the display amount that
        // RewardHelper makes of it.
        const std::string amount = slot.Number.size() > 1 ? Format("{0}-{1}", least.Amount, slot.Number[1])
                                                          : Format("x{0}", RewardHelper::GetDisplayAmount(least));
        auto cell = prizes->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("Text"));
        icon->SetData(least, Format("[color=#ffe71d,#ff7e2f]{0}[/color]", amount)).Detach();
    }
}

}  // namespace Game
