// The moments at which a story may begin, and what goes with each.
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// Only the first number is written out and the rest follow by place: UnlockRestaurant is 3,
// CustomCondition 18. A name put in between shifts all those behind it.
ENUM(TriggerDialogueType, BeginCGEnd = 1, PassLevelEnterCityScene, UnlockRestaurant, EnterGameScene, EnterHome,
     DecorationTaskFinish, DecorationTaskStart, EnterCityScene, OnClickLevelBtn, HomeFirstReturnCityScene,
     DialogueComplete, GameWinWindowClose, EnterDressUpScene, FirstEnterPanel, OnButtonClick, GuideComplete,
     DUTaskDialogue, CustomCondition)

template <TriggerDialogueType Type>
struct StoryParameterOf {
    using Is = std::monostate;
};
// One int goes with each of these moments; WordOf writes it out for comparison with the table.
template <TriggerDialogueType Type>
    requires(Type == TriggerDialogueType::DecorationTaskFinish || Type == TriggerDialogueType::DecorationTaskStart ||
             Type == TriggerDialogueType::OnClickLevelBtn || Type == TriggerDialogueType::DialogueComplete ||
             Type == TriggerDialogueType::GameWinWindowClose || Type == TriggerDialogueType::GuideComplete)
struct StoryParameterOf<Type> {
    using Is = int;  // the task, the level, the story, the lesson
};
// A click brings several words, which FindDue compares as a whole and in any order.
template <>
struct StoryParameterOf<TriggerDialogueType::OnButtonClick> {
    using Is = std::vector<std::string>;
};
// The text itself is the word that a story must name.
template <>
struct StoryParameterOf<TriggerDialogueType::CustomCondition> {
    using Is = std::string;
};

}  // namespace Game
