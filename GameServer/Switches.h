#pragma once

namespace GameServer {

// What only friends may do, since it proves nothing.
struct Switches {
    bool TestIdentities = true;  // "test:Rosa" signs in as Rosa
    bool TestPurchases = true;   // the game's own store says what was paid for
};

}  // namespace GameServer
