// The hit points of a wave challenge: lost, won back, protected.
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(238, Challenge_LostAllHp)
// The guest's kind, hit points; the guest
NUMBERED_MESSAGE(239, Challenge_LostHpByLostCustomer, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(240, Challenge_ChangeHp, int)  // hit points there are now
NUMBERED_MESSAGE(241, Challenge_RestoreChallenge, int)  // hit points to go on with
NUMBERED_MESSAGE(242, Challenge_ChangeMaxHp, int)  // by how many
NUMBERED_MESSAGE(243, Challenge_AddShield)
NUMBERED_MESSAGE(268, Challenge_CustomerEncouragement, Vec3, float)  // from where; share of patience, 0 to 1
NUMBERED_MESSAGE(278, Challenge_AddHpByEnergyHormones, float, Vec3)  // hit points; from where
NUMBERED_MESSAGE(279, Challenge_TransformHpCoating, float)  // share of hit points that becomes a coating
NUMBERED_MESSAGE(280, Challenge_CostHpCoating, float)  // how much of it
NUMBERED_MESSAGE(281, Challenge_UpdateHpCoating, float)  // what is left of it
NUMBERED_MESSAGE(282, Challenge_TriggerEnergyHormones)
NUMBERED_MESSAGE(283, Challenge_CloseEnergyHormones)
}  // namespace MessageKey

}  // namespace Game
