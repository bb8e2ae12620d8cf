// The amounts of all currencies that the player holds.
#pragma once

#include <cstdint>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class CurrencyProfile : public PersistentScriptableObject {
public:
    int64_t GetCurrencyNumById(int id);
    void AddCurrencyNumById(int id, int64_t amount, bool refreshHud = true);

    CLASS(CurrencyProfile, PersistentScriptableObject)
};

}  // namespace Game
