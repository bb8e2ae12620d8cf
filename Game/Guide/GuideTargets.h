// Finds what a step's path means: "LevelSelectWindow/CompLevelSelect/BtnPlay", with numbers for the items of lists.
#pragma once

#include <string>

#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

struct GuideEntry;
struct HighLight;

namespace GuideTargets {

Handle<UIObject> Find(const GuideEntry& step, const HighLight& light);  // absent, and logged, when it leads nowhere

// The window that the step's first light lies on; empty when it needs none.
std::string WindowOf(const GuideEntry& step);
bool MissesWindow(const GuideEntry& step);

}  // namespace GuideTargets
}  // namespace Game
