/*
 * Looks up which entries rise along with a leading one, and checks the table for unknown ids and
 * for entries that one rise would reach twice. The check follows GetAssociationIds from entry to
 * entry, so it sees chains across groups as well.
 */
#include "Game/Restaurant/Model/UpgradeEntityIdAssociationConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

REGISTER_CLASS(UpgradeEntityIdAssociationConfig);

// The first group with this leading id wins; an entry that leads nothing gets an empty list.
std::vector<int> UpgradeEntityIdAssociationConfig::GetAssociationIds(int entryId) const {
    for (const AssociationGroup& group : AssociationGroups)
        if (group.EntityId == entryId) return group.AssociationIds;
    return {};
}

bool UpgradeEntityIdAssociationConfig::CheckIdAssociationed(int entryId) const {
    return std::any_of(AssociationGroups.begin(), AssociationGroups.end(), [=](const AssociationGroup& group) {
        return std::find(group.AssociationIds.begin(), group.AssociationIds.end(), entryId) !=
               group.AssociationIds.end();
    });
}

void UpgradeEntityIdAssociationConfig::Check(TableCheck& check) const {
    const auto& config = PersistentObjectLocator::Get<GameConfig>();
    for (size_t number = 0; number < AssociationGroups.size(); ++number) {
        check.AtElement("AssociationGroups", number);
        std::vector<int> risen{AssociationGroups[number].EntityId};  // and whatever rises with it in turn
        // The list grows while it is walked, hence the index instead of iterators. With 1 leading
        // 2 and 2 leading 1, the second 1 is reported but not added, so even a circle comes to an
        // end.
        for (size_t i = 0; i < risen.size(); ++i) {
            check.That(config.QueryById<UpgradableEntry>(risen[i]) != nullptr,
                       "names " + std::to_string(risen[i]) + ", which is neither a device nor an ingredient");
            for (int id : GetAssociationIds(risen[i])) {
                bool isNew = std::find(risen.begin(), risen.end(), id) == risen.end();
                check.That(isNew, "raises " + std::to_string(id) + " more than once");
                if (isNew) risen.push_back(id);
            }
        }
    }
}

}  // namespace Game
