// Configurations of offers. A requirement is a number of passed levels.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct PiggyBankProduct {
    std::string ProductId;
    int Requirement = 0;  // gems that must be in the bank
    RECORD(PiggyBankProduct, ProductId, Requirement)
};

struct PiggyBankConfig {
    int Requirement = 0;
    std::vector<PiggyBankProduct> Products;
    RECORD(PiggyBankConfig, Requirement, Products)
};

struct FashionSaleConfig {
    int Requirement = 0;
    std::vector<int> ClothingIds;
    RECORD(FashionSaleConfig, Requirement, ClothingIds)
};

}  // namespace Game
