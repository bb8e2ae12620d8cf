/*
 * Finds the first registered Badge of a type and answers from it which subjects a node must
 * observe and whether it is lit. A type without a registered badge has no subjects and stays dark.
 */
#include "Game/Common/RedPoint/RedPointEventUtil.h"

#include "Game/Common/RedPoint/Badge.h"

namespace Game {

static const Badge* FindBadge(RedPointEventType type) {
    for (const Badge& badge : Registered<Badge>::All())
        if (badge.Type == type) return &badge;
    return nullptr;
}

std::vector<SubjectType> RedPointEventUtil::GetSubjectTypeList(RedPointEventType type) {
    const Badge* badge = FindBadge(type);
    return badge ? badge->Subjects : std::vector<SubjectType>();
}

bool RedPointEventUtil::CheckNoticState(RedPointEventType type, const Value& parameter) {
    const Badge* badge = FindBadge(type);
    return badge && badge->IsLit(type, parameter);
}

}  // namespace Game
