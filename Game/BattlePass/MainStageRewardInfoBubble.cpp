/*
 * Fills the bubble from one reward cell and places it next to that cell, within the parent's
 * width. The contents and the width have to be set before the position, which is worked out from
 * them.
 */
#include "Game/BattlePass/MainStageRewardInfoBubble.h"

#include <algorithm>

#include "Engine/Toolkit/UIPackage.h"
#include "Game/BattlePass/MainStageRewardItem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/DataModels/SeasonPass.h"

namespace Game {

UI_CLASS(MainStageRewardInfoBubble);

void MainStageRewardInfoBubble::ShowBeside(const Handle<MainRewardItem>& cell) {
    SelectPage("ShowType", cell->Reward().Type > 0 ? "GiftBox" : "Normal");
    Need("TextTitle")
        ->SetText(StringUtils::GetLocalizedString(cell->IsGrandChest() ? "SEASON_PASS_TIPS_GRAND_TREASURE_CHEST"
                                                                       : "SEASON_PASS_TIPS_MYSTERY_TREASURE_CHEST"));
    Need("TextDes")->SetText(StringUtils::GetLocalizedString("SEASON_PASS_TIPS_EARN_POINTS"));
    Show(cell->Reward().Rewards);
    SetWidth(std::max(Width(), AuthoredSize().X));  // the words need their room too

    const Handle<UIComponent> parent = Parent();
    // The middle of the cell's upper edge, in the parent's coordinates.
    const Vec2 place = cell->ToOther({cell->Width() / 2, 0}, *parent);
    const bool isTopRow = cell->RewardType() == BattlePassRewardType::Golden;
    // In a parent 1000 wide, a bubble of 400 over a cell centred at 100 would start at -100 and is
    // moved to 0; centred at 950, it goes from 750 to 600. The bubble must not be wider than its
    // parent. Below the golden row it hangs under the cell, for the others it stands above.
    SetPosition({std::clamp(place.X - Width() / 2, 0.0f, parent->Width() - Width()),
                 isTopRow ? place.Y + cell->Height() : place.Y - Height()});
}

}  // namespace Game
