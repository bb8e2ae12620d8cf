#include "Game/Common/GameComponent/Shop/MagicWheelItem.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Activity/Wheel/MagicWheelWindow.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(MagicWheelItem);

bool MagicWheelItem::IsOffered() {
    return MagicActivityWheelDataController().IsActivation();
}

void MagicWheelItem::Init() {
    auto turn = Need<UIButton>("BtnMagicWheel");
    turn->OnClick.Set(*this, [] {
        const MagicActivityWheelDataController wheel;
        if (wheel.CheckIsUnlock()) return Windows().Open<MagicWheelWindow>().Detach();
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE", wheel.GetUnlockLvl()));
    });
    if (turn->Find("RedPoint")) return RefreshDisplay();  // the cell was used before
    if (auto badge = RedPointEventSystem::Instance().Init(RedPointEventType::ShopFreeItem_MagicWheel, turn,
                                                          RedPointType::Normal, -50, -20))
        badge->SetName("RedPoint");
    RefreshDisplay();
}

void MagicWheelItem::RefreshDisplay() {
    const MagicActivityWheelDataController wheel;
    auto turn = Need<UIButton>("BtnMagicWheel");
    turn->SelectPage("Price", !wheel.CheckIsUnlock() ? "Locked" : wheel.IsFree() ? "Free" : "Money");
    turn->Need<UILoader>("Icon")->SetUrl(wheel.QueryCostCurrencyUrl());
    TextFieldUitls::SetEnoughStyleText(turn->Need<UIText>("Text"), wheel.QueryCost(), wheel.QueryCostCurrencyId());
    if (auto badge = turn->Find<RedPointNodeBase>("RedPoint")) badge->Notify();
}

}  // namespace Game
