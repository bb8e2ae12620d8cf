// Who comes to eat. Special customers are those that behave in their own way.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(CustomerType, Normal, ElegantOldMan, JoggingWoman, HungryMan, DelivererMan, ToothGirl, Violinist, MadScientist)

struct CustomerEntry : DataEntry {
    CustomerType Type = CustomerType::Normal;
    int ActivateLevel = 0;
    int Probability = 0;   // weight among the special customers; a level's own weights count first
    int DeductPoints = 0;  // hit points that losing them costs in a wave challenge
    std::string TalkTextId;
    float WalkSpeed = 1;
    std::string Role;  // as whom lessons know this guest; who teaches in a restaurant doesn't eat there
    CLASS(CustomerEntry, DataEntry, Type, ActivateLevel, Probability, DeductPoints, TalkTextId, WalkSpeed, Role)
};

class CustomerConfig : public DataCollection<CustomerEntry> {
public:
    using CustomerType = Game::CustomerType;

    int GetType(int id) const;  // -1 for an unknown customer
    bool IsSpecial(int id) const { return GetType(id) > 0; }
    std::string GetTalkTextId(int id) const;
    int GetActivateLevel(int id) const;  // -1
    int GetProbability(int id) const;
    int GetDeductPoints(int id) const;
    float GetWalkSpeed(int id) const;  // 1
    std::vector<int> GetCustomersByType(CustomerType customerType) const;

    void Check(TableCheck& check) const override;

private:
    CLASS(CustomerConfig, DataCollection<CustomerEntry>)
};

}  // namespace Game
