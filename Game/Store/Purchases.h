// Buying with real money. Whoever has paid gets the goods once, also when the game is killed in between: they are
// granted and written down together, and only then is the store told. What an earlier run has left is handed over in
// the town.
//
//     Purchases::Outcome outcome = co_await Purchases::Buy(row.Product.ProductId);
//     if (outcome.IsBought) co_await RewardHelper::Show(outcome.Rewards);
//
// A feature that sells something says what a product gives:
//
//     REGISTER(ProductDelivery{[](const std::string& productId) { return GrantPass(productId); }});
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

class StoreClient;

struct ProductDelivery {
    std::optional<Granted> (*Deliver)(const std::string& productId);  // nothing when it is somebody else's
};

class PurchaseProfile : public PersistentScriptableObject {
public:
    std::vector<std::string> Delivered;  // transactions of which the store has yet to hear that
    int Count = 0;                       // of all purchases
    CLASS(PurchaseProfile, PersistentScriptableObject, Delivered, Count)
};

namespace Purchases {

struct Outcome {
    bool IsBought = false;
    Granted Rewards;
};

void UseStore(std::shared_ptr<StoreClient> store);  // none: the one that the settings name
bool IsReady();
std::string PriceText(const std::string& productId);
double Price(const std::string& productId);
Task<Outcome> Buy(std::string productId);
Granted DeliverUnfinished();

}  // namespace Purchases
}  // namespace Game
