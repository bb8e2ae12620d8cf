// Plays the stories: one at a time, each when its moment has come.
#pragma once

#include "Engine/Core/Value.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

// What has just happened, and what goes with it: nothing, an id, or a list of texts.
ENUM(TriggerDialogueType, BeginCGEnd = 1, PassLevelEnterCityScene, UnlockRestaurant, EnterGameScene, EnterHome,
     DecorationTaskFinish, DecorationTaskStart, EnterCityScene, OnClickLevelBtn, HomeFirstReturnCityScene,
     DialogueComplete, GameWinWindowClose, EnterDressUpScene, FirstEnterPanel, OnButtonClick, GuideComplete,
     DUTaskDialogue, CustomCondition)

class DialogueManager : public MonoSingleton<DialogueManager> {
public:
    void Initialize();  // once, when the save is loaded
    bool InDialogue() const;
    bool IsDialogueRecaps() const;  // the story that plays is seen again from the album

    // True when a story begins; complete is called at its end. False when none is due; complete is then never called.
    bool CheckDialogueTrigger(TriggerDialogueType trigger, Value param = {}, Callback complete = {},
                              float startDelay = 0);
    void PlayDialogue(int dialogueId, Callback complete = {});

    CLASS(DialogueManager, Component)
};

}  // namespace Game
