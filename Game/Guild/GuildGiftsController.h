// Hearts and gifts that guild members send one another.
#pragma once

namespace Game {

class GuildGiftsController {
public:
    void CheckRedPoint();  // asks the server whether something waits; the badges hear of the answer
};

}  // namespace Game
