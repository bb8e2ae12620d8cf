// Events in which players are ranked by what they have scored.
#pragma once

#include <string>

namespace GameServer {

struct Call;

// Whoever has taken his prize has done with that run, and wants to hear of the next one.
bool HasTakenPrize(Call& call, int eventId);
// He has scored and not taken it yet.
bool AwaitsPrize(Call& call, int eventId);

}  // namespace GameServer
