// Two devices of one player compare what he has, and a profile counts as a whole: if it differs, one of them has
// played. One that changes by itself, with the day or the server's word, or holds nothing that anybody would miss, says
// so beside its class:
//
//     REGISTER(UncountedProfile{AdProfile::SimpleName});
#pragma once

#include <string_view>

#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct UncountedProfile {
    std::string_view Name;
};

}  // namespace Game
