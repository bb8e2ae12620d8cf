/*
 * Finds the fragments that rewards are made of and passes won ones to the profile that collects
 * them. ConsumablesId is read according to Type: a pet's id for pet fragments, otherwise that of a
 * consumable. The queries return pointers into Entries and leave out what is disabled where they
 * choose for a random reward. Only QueryPetFragmentByQuality draws by itself, when the gift box
 * has a fixed number.
 */
#include "Game/Common/Prop/FragmentConfig.h"

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(FragmentConfig);

int FragmentEntry::Level() const {
    return Type == FragmentType::Consumable ? Config<ConsumablesConfig>().GetLv(ConsumablesId) : -1;
}

void FragmentEntry::OnRewarded(int amount, const Json&) const {
    if (Type == FragmentType::Pet)
        Profile<PetProfile>()->AddFragment(ConsumablesId, amount);
    else
        Profile<ConsumablesProfile>()->AddConsumablesFragmentAmount(*this, amount);
}

const FragmentEntry* FragmentConfig::QueryByConsumablesId(int id) const {
    for (const FragmentEntry& fragment : Entries)
        if (fragment.ConsumablesId == id) return &fragment;
    return nullptr;
}
// The first row in the table wins if several have the same type and quality.
const FragmentEntry* FragmentConfig::QueryFirstEntryByTypeAndQuality(FragmentType type, int quality) const {
    for (const FragmentEntry& fragment : Entries)
        if (fragment.Type == type && fragment.Quality == quality) return &fragment;
    return nullptr;
}

FragmentConfig::Rows FragmentConfig::QueryCanRandomPropFragment() const {
    Rows rows;
    for (const FragmentEntry& fragment : Entries) {
        if (fragment.Type != FragmentType::Consumable || fragment.CanRandom != 1) continue;
        // The fragment has no say in whether its booster is still offered, so the booster's row is
        // asked; a missing row also rules it out.
        const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(fragment.ConsumablesId);
        if (booster && booster->IsEnabled()) rows.push_back(&fragment);
    }
    return rows;
}

FragmentConfig::Rows FragmentConfig::QueryPetFragmentByQuality(int quality, int petGiftId) const {
    Rows rows;
    for (const FragmentEntry& fragment : Entries) {
        if (fragment.Type != FragmentType::Pet || fragment.Quality != quality) continue;
        const PetEntry* pet = Config<PetConfig>().QueryById(fragment.ConsumablesId);
        if (pet && pet->Flag != -1) rows.push_back(&fragment);
    }
    // Other gifts get all candidates. For the two boxes each draw is made from the full list, so
    // the same fragment can come twice: two draws of quality 1 from the smaller box may be one
    // pet. An empty list returns before anything is picked from it.
    int count = GetRandomCount(petGiftId, quality);
    if (count == -1 || rows.empty()) return rows;
    Rows drawn;
    for (int i = 0; i < count; ++i) drawn.push_back(Random::Shared().Pick(rows));
    return drawn;
}

// Gives 3 or 2 draws for quality 1 and a single one for other qualities; -1 means that the gift
// has no fixed number.
int FragmentConfig::GetRandomCount(int petGiftId, int quality) const {
    switch (petGiftId) {
        case RewardBundleConfig::LargePetGiftBoxId: return quality == 1 ? 3 : 1;
        case RewardBundleConfig::PetGiftBoxId: return quality == 1 ? 2 : 1;
        default: return -1;
    }
}

void FragmentConfig::Check(TableCheck& check) const {
    for (const FragmentEntry& fragment : Entries) {
        check.At(fragment);
        if (fragment.Type == FragmentType::Pet) {
            check.Needs<PetConfig>("ConsumablesId", fragment.ConsumablesId);
            check.Needs<CurrencyConfig>("CurrencyType", fragment.CurrencyType);
        } else {
            check.Needs<ConsumablesConfig>("ConsumablesId", fragment.ConsumablesId);
        }
        // AddConsumablesFragmentAmount divides by this quantity, so 0 must not get through.
        check.That(fragment.QueryDefaultQuantity() > 0, "needs a Quantity above 0");
        check.That(fragment.Probability >= 0, "can't have a Probability below 0");
    }
}

}  // namespace Game
