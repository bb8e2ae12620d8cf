// What the game server answers when there is nothing to say, or when something went wrong.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct ResultEmpty {
    RECORD(ResultEmpty)
};

struct ResultError {
    int HttpCode = 0;
    std::string ErrorMessage;
    int ErrorCode = 0;
    RECORD(ResultError, HttpCode, ErrorMessage, ErrorCode)
};

}  // namespace Game
