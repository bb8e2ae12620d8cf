/*
 * Turns a skill's raw numbers into the icon address and the sentence on its card. The numbers may
 * already include what the run holds; here they are just brought into the form the text expects.
 */
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"

#include "Engine/Data/Format.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetConfig.h"

namespace Game::SkillDescription {

std::string IconOf(const AmusementParkSkillEntry& skill) {
    return Format("ui://AmusementParkPackage/skill_{0}", skill.AssetId);
}

std::string Of(const AmusementParkSkillEntry& skill, int value, int value2) {
    float first = static_cast<float>(value);
    // Stored in hundredths: 150 is told as 1.5.
    if (skill.BuffType == BuffType::CustomerEncouragement) first /= 100;
    // Even with a value of 0 they happen once in a hundred times.
    if (skill.BuffType == BuffType::HappySharing || skill.BuffType == BuffType::AllYouCanEat ||
        skill.BuffType == BuffType::SoulFood)
        first += 1;
    // The seconds come from a constant, whatever the caller passed.
    if (skill.BuffType == BuffType::CloseCall) value2 = CloseCallSeconds;
    // A second value below 1 is left out, and the text gets one argument.
    return value2 >= 1 ? StringUtils::GetLocalizedString(skill.DesId, first, value2)
                       : StringUtils::GetLocalizedString(skill.DesId, first);
}

std::string OfPet(const AmusementParkSkillEntry& skill, int petId) {
    // The number told is the pet's own TriggerParam, or 0 if the pet has no such skill.
    const PetSkillEntry* active = Config<PetSkillConfig>().GetPetActiveSkill(petId, 1);
    return StringUtils::GetLocalizedString(skill.DesId, active ? active->TriggerParam : 0);
}

}  // namespace Game::SkillDescription
