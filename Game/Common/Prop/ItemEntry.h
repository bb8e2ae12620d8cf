// Everything that the player can be given is an item: a row of the table that its id names. The row knows how to hand
// itself over:
//
//     GameConfig().QueryById<ItemEntry>(1100100)->OnRewarded(5);
//
// Features don't call OnRewarded for what the player earns or buys; they grant through RewardHelper.
#pragma once

#include <string>

#include "Engine/Data/Json.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

class IRewardable {
public:
    virtual ~IRewardable() = default;
    virtual void OnRewarded(int amount, const Json& param = {}) const = 0;
};

struct ItemEntry : DataEntry, IRewardable {
    std::string TextId;
    std::string DescriptionId;

    std::string NameText() const;  // in the player's language
    virtual std::string IconUrl() const;
    virtual std::string Describe() const;
    virtual int Level() const { return -1; }

    // The icon that belongs to an id, whatever item that is.
    static std::string IconUrlOf(int id);

    CLASS(ItemEntry, DataEntry, TextId, DescriptionId)
};

}  // namespace Game
