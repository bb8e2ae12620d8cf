// The goods of the clothing shop.
#pragma once

namespace Game {

class DressUpShopController {
public:
    bool CheckDisplayRedPoint() const;  // something new is on sale
};

}  // namespace Game
