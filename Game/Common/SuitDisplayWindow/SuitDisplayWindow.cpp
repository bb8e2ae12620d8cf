/*
 * Fills a list with one item for each id. Every item looks up its outfit and loads its figure in a
 * detached task, so Initialize returns without waiting for them and the figures may appear in any
 * order.
 */
#include "Game/Common/SuitDisplayWindow/SuitDisplayWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/OutfitFigure.h"

namespace Game {

UI_CLASS(CompSuitItem);
UI_CLASS(SuitDisplayWindow);

Task<> SuitDisplayWindow::Initialize(SuitDisplayParamters data) {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    auto list = Content()->Need<UIList>("ListSuit");
    for (int id : data.RewardIds) list->AddItem().As<CompSuitItem>()->ShowClothing(id).Detach();
    return {};
}

Task<> CompSuitItem::ShowClothing(int rewardId) {
    const ClothingEntry* outfit = Config<ClothingConfig>().QueryById(rewardId);
    if (!outfit) co_return;
    SelectPage("Rarity", outfit->Rarity);
    Need("TextName")->SetText(StringUtils::GetLocalizedString(outfit->TextId));
    Handle<UIObject> loading = Need("LoadingAni");
    // The sign stands for the figure alone: it goes before the light is loaded, so the outfit
    // isn't hidden behind it meanwhile. Rarity and name are set before the first wait and show at
    // once.
    loading->SetVisible(true);
    Transition("Loading").Play({}, -1);
    co_await OutfitFigure::Show(Need<UIGraph>("GraphExclusiveReward"), *outfit);
    loading->SetVisible(false);
    Transition("Loading").Stop();
    co_await OutfitFigure::ShowLight(Need<UIGraph>("GraphEffect"), *outfit);
}

}  // namespace Game
