// What a step of the tutorial needs from the feature that it explains. The feature registers it, so that lessons know
// no kitchen and no shop:
//
//     REGISTER(GuidePreparation{{Lessons::TryingOn}, WaitForClothes});
//
// A preparation, a condition or a list's item without steps is for all of them.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

enum class GUIType : int;
struct GuideEntry;

// Before the step shows: guests take their seats, a list must have loaded.
struct GuidePreparation {
    std::vector<int> Steps;
    Task<> (*Prepare)(const GuideEntry& step);
};

// Whether a lesson makes sense now. One that doesn't waits for another time.
struct GuideCondition {
    std::vector<int> Steps;
    bool (*MayShow)();
};

// What the step's touch does where no highlight takes it.
struct GuideDeed {
    std::vector<int> Steps;
    void (*Do)();
};

// How a touch reaches a scene object of that kind.
struct GuideTouch {
    GUIType Kind;
    void (*Touch)(const Handle<SceneObject>& target, const GuideEntry& step);
};

// Whether a scene object of that kind would answer a touch now. A lesson whose hand finds nothing to do waits.
struct GuideAnswer {
    GUIType Kind;
    bool (*Answers)(const Handle<SceneObject>& target);
};

// The item of a list that a path's number or word means there.
struct GuideListItem {
    std::vector<int> Steps;
    Handle<UIObject> (*Find)(const Handle<UIComponent>& list, int number);
};

// A part that must be unfolded before what lies in it can be pointed at.
struct GuideFold {
    void (*Unfold)(const Handle<UIObject>& part);  // nothing for parts of another kind
};

// A target that no path can name.
struct GuideTarget {
    std::vector<int> Steps;
    Handle<UIObject> (*Find)();
};

// A text with something to fill in.
struct GuideText {
    std::vector<int> Steps;
    std::string (*Write)(int step, const std::string& key);
};

// Those for a step, and those for every one.
template <class Rule>
std::vector<const Rule*> GuideRules(int step) {
    std::vector<const Rule*> rules;
    for (const Rule& rule : Registered<Rule>::All())
        if (rule.Steps.empty() || std::ranges::count(rule.Steps, step)) rules.push_back(&rule);
    return rules;
}
template <class Rule>
const Rule* FindGuideRule(int step) {
    std::vector<const Rule*> rules = GuideRules<Rule>(step);
    return rules.empty() ? nullptr : rules.front();
}

}  // namespace Game
