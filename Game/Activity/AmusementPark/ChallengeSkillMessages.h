// The skills that a player collects from wave to wave, and what they change.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class BuffType : int;

namespace MessageKey {
NUMBERED_MESSAGE(245, Challenge_AddMoodChangeRate)
NUMBERED_MESSAGE(246, Challenge_AddExtraWaitTime)
NUMBERED_MESSAGE(247, Challenge_ChangeFlashPotCount)
NUMBERED_MESSAGE(248, Challenge_ChangeNoBurnCount)
NUMBERED_MESSAGE(249, Challenge_ChangeMusicalPerformanceCount)
NUMBERED_MESSAGE(250, Challenge_ChangeNoThrowAwayCount)
NUMBERED_MESSAGE(251, Challenge_GetSkill, int)  // the skill
NUMBERED_MESSAGE(252, Challenge_LostBuff)
NUMBERED_MESSAGE(253, Challenge_SkillShown, int)  // the skill
NUMBERED_MESSAGE(258, Challenge_GetPet)
NUMBERED_MESSAGE(260, Challenge_GetDebuff)
NUMBERED_MESSAGE(266, Challenge_CostBuff, BuffType, int)  // how often it still works
}  // namespace MessageKey

}  // namespace Game
