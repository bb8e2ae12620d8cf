// An advert network that is always in reach and sells nothing: it shows short cards of this game's own world. To see
// what the game does when something goes wrong, start it with --setting Adverts=
//     none    never has an advert
//     fail    has one that doesn't come up
//     break   breaks off in the middle
#pragma once

#include "Game/Ads/AdNetwork.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class TestAdverts : public AdNetwork {
public:
    Task<bool> Load(AdType type) override;
    Task<AdOutcome> Show(AdType type, AdPlacement placement) override;
};

}  // namespace Game
