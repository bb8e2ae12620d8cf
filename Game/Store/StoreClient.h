// The store that takes real money, as little of it as the game needs. Platforms bring one; TestStore stands in for
// them. What was paid stays unfinished, also over restarts, until the game has said that the player has it.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct StorePurchase {
    std::string TransactionId, ProductId;
    RECORD(StorePurchase, TransactionId, ProductId)
};

class StoreClient {
public:
    virtual ~StoreClient() = default;
    virtual bool IsReady() const = 0;
    virtual std::string PriceText(
        const std::string& productId) const = 0;                   // as the player reads it; also when not ready
    virtual double Price(const std::string& productId) const = 0;  // 0: it isn't sold

    virtual Task<bool> Buy(std::string productId) = 0;  // false: not paid, for whatever reason
    virtual std::vector<StorePurchase> Unfinished() const = 0;
    virtual void Finish(const std::string& transactionId) = 0;
};

}  // namespace Game
