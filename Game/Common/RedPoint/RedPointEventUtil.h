// What the features have said about their badges (Badge.h).
#pragma once

#include <vector>

#include "Engine/Core/Value.h"
#include "Game/Common/RedPoint/RedPointEventType.h"

namespace Game::RedPointEventUtil {

std::vector<SubjectType> GetSubjectTypeList(RedPointEventType type);
// The parameter is the day for ReturnTaskDayPage and the event's id for AmusementParkActivityItem; without it these two
// are dark.
bool CheckNoticState(RedPointEventType type, const Value& parameter = {});

}  // namespace Game::RedPointEventUtil
