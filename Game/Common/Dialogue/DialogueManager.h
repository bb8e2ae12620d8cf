// Plays the stories: one at a time, each when its moment has come.
//
//     DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::OnClickLevelBtn>(levelId, open);
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "Engine/Core/Value.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

// What has just happened.
ENUM(TriggerDialogueType, BeginCGEnd = 1, PassLevelEnterCityScene, UnlockRestaurant, EnterGameScene, EnterHome,
     DecorationTaskFinish, DecorationTaskStart, EnterCityScene, OnClickLevelBtn, HomeFirstReturnCityScene,
     DialogueComplete, GameWinWindowClose, EnterDressUpScene, FirstEnterPanel, OnButtonClick, GuideComplete,
     DUTaskDialogue, CustomCondition)

// What goes with it.
template <TriggerDialogueType Type>
struct StoryParameterOf {
    using Is = std::monostate;
};
template <TriggerDialogueType Type>
requires(Type == TriggerDialogueType::DecorationTaskFinish || Type == TriggerDialogueType::DecorationTaskStart ||
         Type == TriggerDialogueType::OnClickLevelBtn || Type == TriggerDialogueType::GameWinWindowClose ||
         Type == TriggerDialogueType::GuideComplete) struct StoryParameterOf<Type> {
    using Is = int;  // the task, the level, the lesson
};
template <>
struct StoryParameterOf<TriggerDialogueType::OnButtonClick> {
    using Is = std::vector<std::string>;
};
template <>
struct StoryParameterOf<TriggerDialogueType::CustomCondition> {
    using Is = std::string;
};

class DialogueManager : public MonoSingleton<DialogueManager> {
public:
    void Initialize();  // once, when the save is loaded
    bool InDialogue() const;
    bool IsDialogueRecaps() const;  // the story that plays is seen again from the album

    // True when a story begins; complete is called at its end. False when none is due; complete is then never called.
    template <TriggerDialogueType Type>
    bool CheckDialogueTrigger(typename StoryParameterOf<Type>::Is what = {}, Callback complete = {},
                              float startDelay = 0) {
        if constexpr (std::is_same_v<decltype(what), std::monostate>)
            return CheckDialogueTrigger(Type, Value(), std::move(complete), startDelay);
        else
            return CheckDialogueTrigger(Type, Value(std::move(what)), std::move(complete), startDelay);
    }
    void PlayDialogue(int dialogueId, Callback complete = {});

private:
    bool CheckDialogueTrigger(TriggerDialogueType trigger, Value param, Callback complete, float startDelay);

    CLASS(DialogueManager, Component)
};

}  // namespace Game
