/*
 * Lists the prizes of the wheel with their chances and reveals them one by one, 100 milliseconds
 * apart.
 */
#include "Game/Activity/Wheel/MagicWheelHelp.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Wheel/WheelActivityConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"

namespace Game {

UI_CLASS(MagicWheelHelp);
UI_CLASS(MagicWheelHelpItem);

// The slots are taken by value because the listing goes on across waits, while the caller's pool
// may be filled anew.
Task<> MagicWheelHelp::Show(std::vector<WheelActivityReward> slots) {
    const int listing = ++_listing;
    auto list = Need<UIList>("ListItem");
    list->ReturnAll();
    std::vector<Handle<MagicWheelHelpItem>> items;
    for (const WheelActivityReward& slot : slots) {
        auto item = list->AddItem().As<MagicWheelHelpItem>();
        item->InitData(slot);
        item->SetVisible(false);
        items.push_back(item);
    }
    for (const Handle<MagicWheelHelpItem>& item : items) {
        item->SetVisible(true);
        item->Transition("Show").Play();
        co_await Milliseconds(100);
        // A later Show has raised _listing and returned these items to the list, so the older run
        // must stop touching them.
        if (listing != _listing) co_return;
    }
}

void MagicWheelHelpItem::InitData(const WheelActivityReward& slot) {
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("TextProbability"));
    // The percentage comes from ShowProbability, while the draw weighs by Probability: changing
    // one leaves the other as it was. Of a range only the first number is shown.
    icon->SetData(slot.Booster, slot.Number.front(), Format("{0}%", slot.ShowProbability)).Detach();
}

}  // namespace Game
