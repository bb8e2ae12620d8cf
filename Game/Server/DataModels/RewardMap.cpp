/*
 * Lets the engine's record code treat a list of rewards as an object from item id to amount, with
 * the entries kept in their order.
 */
#include "Game/Server/DataModels/RewardMap.h"


using Game::Reward;

// Drops the const so that Each, which only reads, can share the cast with Insert and Clear.
static std::vector<Reward>& List(const void* rewards) {
    return *static_cast<std::vector<Reward>*>(const_cast<void*>(rewards));
}

const Engine::Type& Engine::DescribeType<Game::RewardMap>::Get() {
    static const MapType type = [] {
        MapType map(typeid(Game::RewardMap));
        map.Key = &TypeOf<int>();
        map.Element = &TypeOf<int>();
        map.Each = [](const void* rewards, const std::function<void(const std::string&, const void*)>& visit) {
            for (const Reward& reward : List(rewards)) visit(std::to_string(reward.Id), &reward.Amount);
        };
        // The pointer returned leads into the vector, so the amount must be stored before the next
        // Insert, which may move the elements. A repeated id makes a second entry.
        map.Insert = [](void* rewards, std::string_view key) -> void* {
            int64_t id = 0;
            if (!FieldParts::ReadNumberKey(key, id)) return nullptr;
            return &List(rewards).emplace_back(static_cast<int>(id), 0).Amount;
        };
        map.Clear = [](void* rewards) { List(rewards).clear(); };
        return map;
    }();
    return type;
}
