// The guild's daily check-in.
#pragma once

namespace Game {

class GuildCheckInController {
public:
    void CheckRedPoint();  // asks the server whether something waits; the badges hear of the answer
};

}  // namespace Game
