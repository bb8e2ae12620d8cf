/*
 * Keeps the names it has already logged in a set for the whole process, so repeated calls stay
 * silent.
 */
#include "Game/Common/Utilities/NotBuilt.h"

#include <set>
#include <string>

#include "Engine/Core/Log.h"

namespace Game {

void NotBuilt(std::string_view operation) {
    static std::set<std::string, std::less<>> told;
    if (told.emplace(operation).second)
        Engine::Log::Debug(std::string(operation) + " belongs to a feature that is not built yet");
}

}  // namespace Game
