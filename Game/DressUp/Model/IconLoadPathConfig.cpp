#include "Game/DressUp/Model/IconLoadPathConfig.h"

namespace Game {

REGISTER_CLASS(IconLoadPathConfig);

std::string IconLoadPathConfig::QueryPackageName(int id) const {
    if (_iconPaths.empty())
        for (const DressUpIconPathEntry& row : Entries)
            for (int icon : row.IconIds) _iconPaths.emplace(icon, row.PackageName);
    for (int beginning = id; beginning > 0; beginning /= 10)
        if (auto found = _iconPaths.find(beginning); found != _iconPaths.end()) return found->second;
    return "";
}

}  // namespace Game
