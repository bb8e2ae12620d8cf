#include "Game/Guide/GuideConfig.h"

#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(GuideConfig);

std::vector<int> GuideEntry::ExtendIds() const {
    std::vector<int> ids;
    for (const std::string& text : ExtendParam) ids.push_back(ReadInt(text).value_or(0));
    return ids;
}

int GuideEntry::FirstTriggerId() const {
    return TriggerParam.empty() ? 0 : ReadInt(TriggerParam.front()).value_or(0);
}

void GuideConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("32");
    for (const GuideEntry& guide : Entries) {
        check.At(guide);
        check.That(guide.NextId <= 0 || QueryById(guide.NextId), "has a NextId that no row has");
        bool isTouch =
            guide.ActionType == GuideActionType::ClickButton || guide.ActionType == GuideActionType::DoubleClickButton;
        bool hasTarget = false;
        for (const HighLight& hole : guide.HighLights) {
            check.That(hole.HighLightSize.size() == 2, "needs a HighLightSize of width and height for each highlight");
            hasTarget |= hole.TriggerClick;
        }
        check.That(!isTouch || hasTarget, "waits for a touch, but no highlight has TriggerClick");
    }
}

}  // namespace Game
