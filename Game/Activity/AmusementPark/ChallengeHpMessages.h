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
NUMBERED_MESSAGE(239, Challenge_LostHpByLostCustomer, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(240, Challenge_ChangeHp, int)
NUMBERED_MESSAGE(241, Challenge_RestoreChallenge, int)
NUMBERED_MESSAGE(242, Challenge_ChangeMaxHp, int)
NUMBERED_MESSAGE(243, Challenge_AddShield)
NUMBERED_MESSAGE(268, Challenge_CustomerEncouragement, Vec3, float)
NUMBERED_MESSAGE(278, Challenge_AddHpByEnergyHormones, float, Vec3)
NUMBERED_MESSAGE(279, Challenge_TransformHpCoating, float)
NUMBERED_MESSAGE(280, Challenge_CostHpCoating, float)
NUMBERED_MESSAGE(281, Challenge_UpdateHpCoating, float)
NUMBERED_MESSAGE(282, Challenge_TriggerEnergyHormones)
NUMBERED_MESSAGE(283, Challenge_CloseEnergyHormones)
}  // namespace MessageKey

}  // namespace Game
