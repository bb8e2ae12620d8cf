// Which skills a run is offered between two waves: drawn by weight from a pool of the challenge, without those that it
// has no use for, and never two of a kind.
#include <algorithm>
#include <set>

#include "Engine/Core/Random.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {
namespace {

// Temporary skills are offered two at a time, the other groups three.
constexpr size_t MostSkills = 3, MostTemporarySkills = 2;

struct WeightData {
    int Id = 0, Weight = 0;
};

BuffType KindOf(int skillId) {
    return Config<AmusementParkSkillConfig>().GetSkillType(skillId);
}

// Walks through the entries and takes off their weights until nothing is left. With weights 10, 30
// and 60, a draw of 35 leaves 25 after the first and ends at the second. The list mustn't be
// empty, and the result points into it.
const WeightData& RandomWithWeight(const std::vector<WeightData>& entries) {
    int sum = 0;
    for (const WeightData& entry : entries) sum += entry.Weight;
    // When no weight is positive there is nothing to draw from, and 0 leads to the first entry if
    // all weights are zero.
    int rest = sum > 0 ? Random::Shared().Range(0, sum) : 0;
    for (const WeightData& entry : entries)
        if ((rest -= entry.Weight) <= 0) return entry;
    return entries.front();
}

std::set<BuffType> UselessSkills(const AmusementParkManager& run, SkillGroup group) {
    std::set<BuffType> useless{BuffType::ChangeRestaurant};  // offered whenever it is possible, never by chance
    auto excludeIf = [&useless](bool isUseless, BuffType type) {
        if (isUseless) useless.insert(type);
    };
    for (const auto& [type, buff] : run.GetBuffs(SkillGroup::None)) excludeIf(buff->ReachUpperLimit(), type);
    excludeIf(ChosenLevel().PetId > 0, BuffType::ChangePet);
    excludeIf(run.IsFullBlood(), BuffType::EnergyDrink);
    // The conditions below concern only the temporary group.
    if (group != SkillGroup::Temporary) return useless;
    // Excited heals but raises every loss while it is held, so it is offered only when hit points
    // are short.
    excludeIf(!run.IsLessHalfBlood(), BuffType::Excited);
    // Help against what isn't forbidden.
    auto isHeld = [&run](BuffType limit) { return run.GetBuffByType(limit) != nullptr; };
    excludeIf(!isHeld(BuffType::DoNotThrowFood), BuffType::NoThrowAway);
    excludeIf(!isHeld(BuffType::DoNotBurnAnything), BuffType::NoBurnt);
    excludeIf(!isHeld(BuffType::DoNotServeWrong), BuffType::ServeWrongDish);
    excludeIf(!isHeld(BuffType::DoNotLostAnyCustomer), BuffType::KindCustomers);
    return useless;
}

}  // namespace

std::vector<int> AmusementParkConfig::GetSkillsByEventId(int eventId, int poolIndex, SkillGroup group) const {
    Handle<AmusementParkManager> run = Level().As<AmusementParkManager>();
    const AmusementParkEntry* event = QueryById(eventId);
    const auto* pools = event ? event->PoolsOf(group) : nullptr;
    // This also guarantees at least one pool, without which the clamp below would have no valid
    // range.
    if (!run || !pools || pools->empty()) return {};
    // An index beyond the last pool keeps using the last one: 7 with three pools gives the third.
    const auto& pool = (*pools)[std::clamp(poolIndex, 0, static_cast<int>(pools->size()) - 1)];

    std::vector<WeightData> candidates;
    // The two lists belong together by position; an id without a weight is left out.
    for (size_t i = 0; i < pool.Pool.size() && i < pool.Weight.size(); ++i)
        candidates.push_back({pool.Pool[i], pool.Weight[i]});
    // Exclusive props are drawn unfiltered.
    if (group != SkillGroup::ExclusiveProp)
        std::erase_if(candidates, [useless = UselessSkills(*run, group)](const WeightData& entry) {
            return useless.contains(KindOf(entry.Id));
        });

    std::vector<int> offered;
    const size_t most = group == SkillGroup::Temporary ? MostTemporarySkills : MostSkills;
    // Ends early when the candidates run out, so the offer may be shorter or empty.
    while (offered.size() < most && !candidates.empty()) {
        // The id is copied, since the erasing below moves the entries that the reference points
        // to.
        const int drawn = RandomWithWeight(candidates).Id;
        offered.push_back(drawn);
        std::erase_if(candidates, [kind = KindOf(drawn)](const WeightData& entry) { return KindOf(entry.Id) == kind; });
    }

    // Moving makes sense only while fewer restaurants have been used than are unlocked.
    const bool canMove = group == SkillGroup::Debuff && run->CanChangeRestaurant() &&
                         run->UsedRestaurantCount() < static_cast<int>(GetUnlockedRestaurantsId(eventId).size());
    // Searched in the whole pool, because the candidates have lost this kind to the filter.
    auto move = std::ranges::find(pool.Pool, BuffType::ChangeRestaurant, KindOf);
    if (canMove && move != pool.Pool.end()) {
        // It takes the place of the last one drawn, so the offer doesn't grow beyond three.
        if (offered.size() == MostSkills) offered.pop_back();
        offered.push_back(*move);
    }
    return offered;
}

}  // namespace Game
