// Devices and ingredients that rise together: when the leading one gains a level, so do the others, which the upgrade
// list leaves out.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct AssociationGroup {
    int EntityId = 0;
    std::vector<int> AssociationIds;
    RECORD(AssociationGroup, EntityId, AssociationIds)
};

class UpgradeEntityIdAssociationConfig : public DataCollection<DataEntry> {
public:
    std::vector<AssociationGroup> AssociationGroups;  // the table has no rows of its own

    std::vector<int> GetAssociationIds(int entryId) const;
    bool CheckIdAssociationed(int entryId) const;  // it rises with another one

    void Check(TableCheck& check) const override;

private:
    CLASS(UpgradeEntityIdAssociationConfig, DataCollection<DataEntry>, AssociationGroups)
};

}  // namespace Game
