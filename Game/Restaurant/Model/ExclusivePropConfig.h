// The prop of a wave challenge that charges with every completed order.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(ExclusiveProp, None, SuperDiningCar, EnergyHormones, PeaceOfMind)

struct ExclusivePropEntry : DataEntry {
    int EventId = 0;
    ExclusiveProp Type = ExclusiveProp::None;
    float Duration = 0;   // seconds; 0 or less: it acts once
    float MaxEnergy = 0;  // what it takes to trigger it
    float Param1 = 0, Param2 = 0, Param3 = 0;
    CLASS(ExclusivePropEntry, DataEntry, EventId, Type, Duration, MaxEnergy, Param1, Param2, Param3)
};

class ExclusivePropConfig : public DataCollection<ExclusivePropEntry> {
public:
    float AddValue = 0;            // energy of an order
    std::vector<float> ComboRate;  // what multiplies it, by combo level

    std::string IdPrefix() const override { return "ExclusivePropConfig"; }  // no id alone leads here
    const ExclusivePropEntry* QueryByName(ExclusiveProp type, int eventId) const;

    void Check(TableCheck& check) const override;

private:
    CLASS(ExclusivePropConfig, DataCollection<ExclusivePropEntry>, AddValue, ComboRate)
};

}  // namespace Game
