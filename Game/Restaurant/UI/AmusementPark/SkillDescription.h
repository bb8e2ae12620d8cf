// How the skills of wave challenges are told to the player.
#pragma once

#include <string>

#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"

namespace Game::SkillDescription {

std::string IconOf(const AmusementParkSkillEntry& skill);
std::string Of(const AmusementParkSkillEntry& skill, int value, int value2);
std::string OfPet(const AmusementParkSkillEntry& skill, int petId);  // of the skill that brings another pet

}  // namespace Game::SkillDescription
