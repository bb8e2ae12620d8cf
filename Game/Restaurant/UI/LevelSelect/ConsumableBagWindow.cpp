#include "Game/Restaurant/UI/LevelSelect/ConsumableBagWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/UI/Common/PropItemComponent.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

namespace Game {

UI_CLASS(ConsumableBagWindow);

constexpr int CombinePage = 2;

Task<> ConsumableBagWindow::Initialize(ConsumableBagParameter data) {
    _parameter = data;
    Handle<UIComponent> bag = Content()->Need<UIComponent>("CompConsumableBag");
    _listProps = bag->Need<UIList>("ConsumableBagList/List");
    CloseWith(bag->Need<UIButton>("BtnClose"));
    RefreshUI();
    return {};
}

void ConsumableBagWindow::RefreshUI() {
    _listProps->ReturnAll();
    auto boosters = Config<ConsumablesConfig>().GetItemsByTypes(static_cast<EffectType>(_parameter.Effect));
    std::ranges::sort(boosters, {}, &ConsumablesEntry::Id);
    if (!boosters.empty())
        Content()->Need("CompConsumableBag/Title")->SetText(StringUtils::GetLocalizedString(boosters.front()->TextId));
    for (const ConsumablesEntry* booster : boosters) {
        auto owned = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster->Id);
        bool canUse = owned->Count > 0 || owned->IsUnlimitedUse();
        bool isSelected = _parameter.CheckSelectFunc && _parameter.CheckSelectFunc(booster->Id);
        auto item = _listProps->AddItem().As<PropItemComponent>();
        item->Initialize(*booster, owned->Count, _parameter.InRestaurant, isSelected).Detach();
        item->Need("TextEffect")->SetText(booster->Describe());
        item->OnClick.Set(this, [this, booster, canUse] { Pick(*booster, canUse); });
    }
}

void ConsumableBagWindow::Pick(const ConsumablesEntry& booster, bool canUse) {
    if (IsClosing()) return;
    const bool isMade = booster.Lv > 1 && !_parameter.InRestaurant &&
                        Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::BoosterUpgrades);
    if (canUse)
        UseProp(booster.Id, booster.Effect);
    else if (isMade)
        OpenPropUpgradeWindow();
    else
        UIWindowHelper::ShowTips(booster.Describe());
}

void ConsumableBagWindow::UseProp(int propId, EffectType effectType) {
    CloseWindow();
    Messages().DispatchMessage(MessageKey::ConsumableBag_UseProp, propId, effectType);
}

void ConsumableBagWindow::OpenPropUpgradeWindow() {
    CloseWindow();
    // A restaurant of an event has nothing to upgrade, and before a duel there may be none yet.
    const LevelInfo& level = ChosenLevel();
    if (level.Region() < 1 || !level.Rules().OffersUpgrades) return GoToManager::GotoCompound();
    System()
        .Open<WorkTableUpgradeWindow>(
            WorkTableUpgradeWindowParameter{.RegionId = level.Region(), .PageIndex = CombinePage})
        .Detach();
}

}  // namespace Game
