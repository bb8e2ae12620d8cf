// What lessons in the town need: the camera on a house, a finger that reaches it, folded buttons unfolded.
#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Core/Log.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainHud/LeftSystemButtonMenu.h"
#include "Game/MainTown/TownBuilding.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Model/Places.h"

namespace Game {
namespace {

// No coroutine: the task is handed back at once and completes when the camera's callback fires.
// The callback holds its own copy of the source, since the local one is gone by then.
Task<> LookAtFirstRestaurant(const GuideEntry&) {
    TaskSource<> arrived;
    Messages().DispatchMessage(MessageKey::MainTown_MoveCameraToTarget, Restaurants::First,
                               [arrived] { arrived.Set(); });
    return arrived.GetTask();
}
REGISTER(GuidePreparation{{Lessons::Town, Lessons::FirstHouse, Lessons::Upgrades}, LookAtFirstRestaurant});

// The highlight may name a part inside the house, so the search climbs the parents. Without a
// house the touch is only logged and does nothing.
REGISTER(GuideTouch{GUIType::Building, [](const Handle<SceneObject>& target, const GuideEntry&) {
                        if (auto house = target->GetInParents<TownBuilding>()) return house->PointerClick();
                        Log::Warn("The lesson's finger finds no house on " + target->Name());
                    }});
// Here the parents aren't searched: the highlight must name the very object that carries the
// button.
REGISTER(GuideTouch{GUIType::SceneUi, [](const Handle<SceneObject>& target, const GuideEntry&) {
                        if (auto button = target->Get<CanvasButton>()) return button->Click();
                        Log::Warn("The lesson's finger finds no button on " + target->Name());
                    }});

// A part of another kind is left as it is.
REGISTER(GuideFold{[](const Handle<UIObject>& part) {
    if (auto menu = part.As<LeftSystemButtonMenu>()) menu->Show(false);
}});

}  // namespace
}  // namespace Game
