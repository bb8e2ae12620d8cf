// Who stands on a stage of the styling windows.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/DressUp/Model/WornItems.h"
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
// A client's years bend her, and what she holds keeps one arm busy whatever she does. The figure has a clip for each look
// that does so, with_face_4 or with_belonging_12; she must play something anew afterwards.
void TakeBearing(const SceneObject& figure, const std::vector<CustomizationItem>& looks);

}  // namespace DUTaskFigure
}  // namespace Game
