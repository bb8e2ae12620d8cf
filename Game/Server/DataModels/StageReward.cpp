/*
 * Describes StageReward so that its one list of rewards can be read from either of two fields:
 * RewardsList, as a list, and Rewards, as an object from item id to amount. Both fields lead to
 * the same vector.
 */
#include "Game/Server/DataModels/StageReward.h"

namespace Game {
namespace {

// The list under its other name: what is read there is added to it, and nothing is ever written there.
struct RewardsGivenAsMap {
    static const Type& Get() {
        static const MapType type = [] {
            MapType map(typeid(RewardsGivenAsMap));
            map.Key = &TypeOf<int>();
            map.Element = &TypeOf<int>();
            map.Each = [](const void*, const auto&) {};
            map.Insert = [](void* rewards, std::string_view key) -> void* {
                int64_t id = 0;
                if (!FieldParts::ReadNumberKey(key, id)) return nullptr;
                return &static_cast<std::vector<Reward>*>(rewards)->emplace_back(static_cast<int>(id), 0).Amount;
            };
            // Emptying the list here would also drop what had been read under RewardsList.
            map.Clear = [](void*) {};
            return map;
        }();
        return type;
    }
};

}  // namespace

const RecordType& StageReward::DescribeRecord() {
    static const RecordType type(typeid(StageReward), "StageReward", [](RecordType& made) {
        FieldParts::List<StageReward> list{made};
        list.Add<&StageReward::Stage>("Stage");
        list.Add<&StageReward::Requirement>("Requirement");
        list.Add<&StageReward::RewardsList>("RewardsList");
        // The accessor has to give the address of a vector of Reward, for Insert casts the bare
        // pointer back to exactly that.
        made.Add(Field{"Rewards", &RewardsGivenAsMap::Get, [](void* record) -> void* {
                           return &static_cast<StageReward*>(record)->RewardsList;
                       }});
    });
    return type;
}

}  // namespace Game
