/*
 * Hands GuideParam and GuideTarget to the guide manager as a trigger of the CustomCondition type.
 */
#include "Game/Guide/TriggeredGuide.h"

#include "Game/Guide/GuideManager.h"

namespace Game {

REGISTER_CLASS(TriggeredGuide);

void TriggeredGuide::CheckGuideTrigger() {
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({GuideParam}, {}, GuideTarget);
}

}  // namespace Game
