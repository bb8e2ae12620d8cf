#include "Game/Common/Prop/FunctionalItemConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

REGISTER_CLASS(FunctionalItemConfig);

void FunctionalItemEntry::OnRewarded(int, const Json&) const {
    if (Id < FunctionalItemConfig::FirstRestaurantKeyId || Id > FunctionalItemConfig::LastRestaurantKeyId) return;
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    if (map->CheckIsActive()) map->SetRestaurantKayByRestaurantIndex(Id - FunctionalItemConfig::FirstRestaurantKeyId);
}

void FunctionalItemConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("61");
}

}  // namespace Game
