// A store that takes no money: it asks whether to buy, to cancel or to fail, so that each outcome can be seen. Its
// prices stand in StoreProductConfig. Switched off it is the store of a device that has none.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Store/StoreClient.h"

namespace Game {

struct StoreProductEntry : DataEntry {
    std::string ProductId;
    double Price = 0;  // dollars
    CLASS(StoreProductEntry, DataEntry, ProductId, Price)
};

class StoreProductConfig : public DataCollection<StoreProductEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }
    CLASS(StoreProductConfig, DataCollection<StoreProductEntry>)
};

class TestStore : public StoreClient {
public:
    explicit TestStore(bool isThere) : _isThere(isThere) {}
    bool IsReady() const override { return _isThere; }
    std::string PriceText(const std::string& productId) const override;
    double Price(const std::string& productId) const override;
    Task<bool> Buy(std::string productId) override;
    std::vector<StorePurchase> Unfinished() const override;
    void Finish(const std::string& transactionId) override;

private:
    bool _isThere;
};

}  // namespace Game
