// Finds what a step's path means: "LevelSelectWindow/CompLevelSelect/BtnPlay", with numbers for the items of lists.
#pragma once

#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

struct GuideEntry;
struct HighLight;

namespace GuideTargets {

Handle<UIObject> Find(const GuideEntry& step, const HighLight& light);  // absent, and logged, when it leads nowhere

}  // namespace GuideTargets
}  // namespace Game
