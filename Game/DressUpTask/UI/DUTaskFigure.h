// Who stands on a stage of the styling windows.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Engine.h"

namespace Game {

class CharacterDressUpController;
struct DressUpTaskData;

namespace DUTaskFigure {

inline constexpr float BesideResult = -430;  // from the middle, while the result is told

// The heroine as she was dressed, looking to the other side.
void PutHeroine(CharacterDressUpController& character, Handle<UIGraph> place, float units);
// The task's client in her own clothes, or a person of the stories. Ends when she is there, and also when she can't
// come. Units are design units to the figure's own unit.
Task<> PutClient(const DressUpTaskData& task, Handle<UIGraph> place, float units);

}  // namespace DUTaskFigure
}  // namespace Game
