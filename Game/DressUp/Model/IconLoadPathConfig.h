// Which package of icons holds the icon of which item. Only large collections have rows here; the icons of everything
// else are always loaded.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DressUpIconPathEntry : DataEntry {
    std::string PackageName;
    std::vector<int> IconIds;  // or the digits that they begin with
    CLASS(DressUpIconPathEntry, DataEntry, PackageName, IconIds)
};

class IconLoadPathConfig : public DataCollection<DressUpIconPathEntry> {
public:
    std::string QueryPackageName(int id) const;                             // empty when no row lists it
    std::string IdPrefix() const override { return "IconLoadPathConfig"; }  // its rows are no items

private:
    mutable std::unordered_map<int, std::string> _iconPaths;  // made by the first question

    CLASS(IconLoadPathConfig, DataCollection<DressUpIconPathEntry>)
};

}  // namespace Game
