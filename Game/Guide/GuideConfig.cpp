/*
 * Turns the text parameters of tutorial steps into ids and checks the table for rows that can't
 * work. Check looks for links to rows that don't exist, for speakers who are also guests, and for
 * steps that wait for a touch which the player can't find.
 */
#include "Game/Guide/GuideConfig.h"

#include <algorithm>

#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(GuideConfig);

// Text that is no number becomes 0 instead of being left out, so the count stays: "101", "x" gives
// 101 and 0.
std::vector<int> GuideEntry::ExtendIds() const {
    std::vector<int> ids;
    for (const std::string& text : ExtendParam) ids.push_back(ReadInt(text).value_or(0));
    return ids;
}

int GuideEntry::FirstTriggerId() const {
    return TriggerParam.empty() ? 0 : ReadInt(TriggerParam.front()).value_or(0);
}

// Nobody comments on her own order.
static bool TeachesAmongGuests(const GuideEntry& guide) {
    // Only steps that start with a level can meet its guests; for any other trigger the level is
    // null and the answer is false.
    const LevelEntry* level = guide.TriggerType == TriggerGuideType::EnterGameScene
                                  ? Config<LevelConfig>().QueryById(guide.FirstTriggerId())
                                  : nullptr;
    return level && std::ranges::any_of(Config<RestaurantConfig>().QueryCustomerByRegionId(level->Region), [&](int id) {
               const CustomerEntry* guest = Config<CustomerConfig>().QueryById(id);
               return guest && !guest->Role.empty() && guest->Role == guide.Dialogue.RoleName;
           });
}

void GuideConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("32");
    for (const GuideEntry& guide : Entries) {
        check.At(guide);
        // Zero and negative values name no row, so they pass.
        check.That(guide.NextId <= 0 || QueryById(guide.NextId), "has a NextId that no row has");
        check.That(guide.GoesOnAt <= 0 || QueryById(guide.GoesOnAt), "has a GoesOnAt that no row has");
        check.That(!TeachesAmongGuests(guide), "is told by somebody who is a guest in that restaurant");
        for (int known : guide.AlsoTeaches) check.Needs<GuideConfig>("AlsoTeaches", known);
        // For a cooking mistake ExtendParam tells what lies on the place, not what a guest orders,
        // and SeatsGuests keeps it out of this test.
        if (guide.SeatsGuests()) check.Needs<DishConfig>("ExtendParam", guide.ExtendIds());
        for (const GuideServing& ready : guide.Served) check.Needs<DishConfig>("Served", ready.Dish);
        for (const GuideGift& gift : guide.Gifts) check.NeedsItem("Gifts", gift.Item);
        bool isTouch =
            guide.ActionType == GuideActionType::ClickButton || guide.ActionType == GuideActionType::DoubleClickButton;
        bool hasTarget = false;
        for (const HighLight& hole : guide.HighLights) {
            check.That(hole.HighLightSize.size() == 2, "needs a HighLightSize of width and height for each highlight");
            // One highlight that takes the touch is enough for the whole step.
            hasTarget |= hole.TriggerClick;
        }
        check.That(!isTouch || guide.CanClickMask || guide.MaskColor == MaskColor::Black,
                   "looks free, but takes only one touch: it needs MaskColor=Black or CanClickMask=yes");
        check.That(!isTouch || hasTarget, "waits for a touch, but no highlight has TriggerClick");
    }
}

}  // namespace Game
