// What the game server answers beside its records: nothing at all, or what went wrong.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Json.h"
#include "Game/Engine.h"

namespace Game {

struct ResultEmpty {
    RECORD(ResultEmpty)
};

// The reasons that ErrorCode gives.
ENUM(ServerErrorCodes, Unknown = 100, TeamNotExist, TeamFull, RequirementNotMet, UserAlreadyInAnotherTeam, TeamNotOpen,
     EventNotExistOrInactive, UserNotInTeam, AlreadyCheckedIn, ReachHelpRequestLimit, UserNotTeamCheckInYet,
     UserNotJoinEvent, TeamEventDataNotFound)

struct ResultError {
    int HttpCode = 0;  // the server's own or that of its answer; 0 when none came
    std::string ErrorMessage;
    int ErrorCode = 0;  // 0 when the way there failed
    RECORD(ResultError, HttpCode, ErrorMessage, ErrorCode)
};

// The envelope of every answer.
struct HttpResponse {
    int Code = 0;  // 200: it is done
    std::string Status;
    Json Data;
    std::string ErrorMessage;
    int ErrorCode = 0;
    RECORD(HttpResponse, Code, Status, Data, ErrorMessage, ErrorCode)
};

}  // namespace Game
