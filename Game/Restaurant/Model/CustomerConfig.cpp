/*
 * Looks up one guest's row by id for each question and gives a fixed fallback when the table has
 * no such row. The fallback differs by question, from -1 or 0 to an empty text, so callers can't
 * test for an unknown guest in one way.
 */
#include "Game/Restaurant/Model/CustomerConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(CustomerConfig);

// The -1 also makes IsSpecial false for an unknown guest, since that asks for a type above 0.
int CustomerConfig::GetType(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? static_cast<int>(customer->Type) : -1;
}

std::string CustomerConfig::GetTalkTextId(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? customer->TalkTextId : "";
}

int CustomerConfig::GetActivateLevel(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? customer->ActivateLevel : -1;
}

int CustomerConfig::GetProbability(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? customer->Probability : 0;
}

int CustomerConfig::GetDeductPoints(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? customer->DeductPoints : 0;
}

// An unknown guest gets the field's default speed of 1, not 0, which Check refuses.
float CustomerConfig::GetWalkSpeed(int id) const {
    const CustomerEntry* customer = QueryById(id);
    return customer ? customer->WalkSpeed : 1;
}

std::vector<int> CustomerConfig::GetCustomersByType(CustomerType customerType) const {
    std::vector<int> ids;
    for (const CustomerEntry& customer : Entries)
        if (customer.Type == customerType) ids.push_back(customer.Id);
    return ids;
}

void CustomerConfig::Check(TableCheck& check) const {
    for (const CustomerEntry& customer : Entries) {
        check.At(customer);
        // The range relies on the order of the enum: a type added after MadScientist fails here
        // until the upper bound moves.
        check.That(customer.Type >= CustomerType::Normal && customer.Type <= CustomerType::MadScientist,
                   "has a Type that no customer has");
        check.That(customer.WalkSpeed > 0, "needs a WalkSpeed above 0");
        check.That(customer.DeductPoints > 0, "needs DeductPoints: a guest who costs nothing wins wave challenges");
    }
}

}  // namespace Game
