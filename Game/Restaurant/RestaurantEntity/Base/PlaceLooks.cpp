/*
 * Switches a place's objects to fit its state, with substitutes where a state has no objects of
 * its own.
 */
#include "Game/Restaurant/RestaurantEntity/Base/PlaceLooks.h"

#include "Game/Common/Utilities/GameObjectExtensions.h"

namespace Game {

void PlaceLooks::Hide() const {
    for (const auto& object : RenderGOs) TrySetActive(object, false);
}

void PlaceLooks::Show(WorkState state) const {
    // All lists go dark before one lights up, so an object that is in several lists ends up
    // visible if the chosen list has it.
    for (const auto* objects : {&WorkGOs, &IdleGOs, &CookedObjs, &BurnObjs})
        for (const auto& object : *objects) TrySetActive(object, false);
    for (const auto& object : ShownAs(state)) TrySetActive(object, true);
}

// Without CookedObjs, finished food looks idle, but burning food looks like work.
const std::vector<Handle<SceneObject>>& PlaceLooks::ShownAs(WorkState state) const {
    switch (state) {
        case WorkState::Idle: break;
        case WorkState::Work: return WorkGOs;
        case WorkState::Cooked: return CookedObjs.empty() ? IdleGOs : CookedObjs;
        case WorkState::Burning: return CookedObjs.empty() ? WorkGOs : CookedObjs;
        case WorkState::Burn: return BurnObjs.empty() ? IdleGOs : BurnObjs;
    }
    return IdleGOs;
}

}  // namespace Game
