// Leads the player's first hours, step by step. Others ask whether it is busy before they show something of their own.
#pragma once

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class GuideManager : public Singleton<GuideManager> {
public:
    void Init();                                     // once, when the save is loaded
    bool IsInGuide() const;                          // a step is being shown
    bool CheckForceGuideFinishedById(int guideId) const;  // the forced steps have passed this one
    // At the start of the game: jumps to the scene that the next forced step needs. False when none needs one.
    bool CheckAndPreSetForceGuideScene();
};

}  // namespace Game
