// Leads the player's first hours, step by step. Others ask whether it is busy before they show something of their own.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

// What may set off a guide.
ENUM(TriggerGuideType, FirstInPanel = 0, EnterGameScene = 1, FoodBurned = 3, CustomCondition = 9, CookingStepError = 10,
     ProductNotComplete = 11, ChangeSideNotComplate = 15)

class GuideManager : public Singleton<GuideManager> {
public:
    void Init();             // once, when the save is loaded
    bool IsInGuide() const;  // a step is being shown
    bool CheckGuideIsPlayingById(int guideId) const;
    bool CheckIsCookingStepErrorGuide() const;
    bool CheckGuideComplete(int guideId) const;
    void Complete(int guideId, bool isSkip);  // as if it had been shown
    // Starts the first guide that waits for this; none while one is running. A custom condition has a list of texts.
    void CheckGuideTrigger(TriggerGuideType type, Value param = {}, Callback callback = {}, Value param2 = {});
    bool CheckForceGuideFinishedById(int guideId) const;  // the forced steps have passed this one
    // At the start of the game: jumps to the scene that the next forced step needs. False when none needs one.
    bool CheckAndPreSetForceGuideScene();
};

}  // namespace Game
