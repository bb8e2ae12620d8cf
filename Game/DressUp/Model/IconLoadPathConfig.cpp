#include "Game/DressUp/Model/IconLoadPathConfig.h"

namespace Game {

REGISTER_CLASS(IconLoadPathConfig);

std::string IconLoadPathConfig::QueryPackageName(int id) const {
    if (_iconPaths.empty())
        for (const DressUpIconPathEntry& row : Entries)
            for (int icon : row.IconIds) _iconPaths.emplace(icon, row.PackageName);
    auto found = _iconPaths.find(id);
    return found == _iconPaths.end() ? "" : found->second;
}

}  // namespace Game
