/*
 * Keeps the terms of the fashion sale and answers what is sold and for how long. The server's
 * event comes in through UpdateLocalData, which stores the requirement and the clothes and saves
 * them. GetStatus combines the times with the player's progress, and the other queries build on
 * it, so outside a sale they give zero, an empty list or false.
 */
#include "Game/FashionSale/FashionSaleProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinResourceHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Offers.h"

namespace Game {

REGISTER_CLASS(FashionSaleProfile);

FashionSaleProfile::FashionSaleProfile() {
    ActivityName = "fashion_sale";
}

ActivityStatus FashionSaleProfile::GetStatus() const {
    const bool isOn = !EndTime.empty() && Profile<RestaurantProfile>()->MaxPassLvl() >= RequirementToJoin &&
                      GetStartRemainTime() <= 0 && GetEndRemainTime() > 0;
    return isOn ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

int FashionSaleProfile::QueryRemainTime() const {
    return GetStatus() == ActivityStatus::IsActive ? static_cast<int>(GetEndRemainTime()) : 0;
}

void FashionSaleProfile::UpdateLocalData(const InGameEvent& event) {
    // Compared before the base class handles the event, while EventId still belongs to the sale
    // known so far. The same event coming again leaves requirement and clothes as they were.
    const bool isNew = event.EventId != EventId;
    FashionSaleConfig config;
    if (isNew) config = event.ConvertConfig<FashionSaleConfig>();  // before anything is forgotten
    ServerActivity::UpdateLocalData(event);
    if (isNew) {
        RequirementToShow = RequirementToJoin = config.Requirement;
        ClothingIds = config.ClothingIds;
    }
    SaveToCache();
}

void FashionSaleProfile::ClearTempData() {
    ServerActivity::ClearTempData();
    _previewWindowIsShowed = false;
}
void FashionSaleProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    ClothingIds.clear();
}

std::vector<int> FashionSaleProfile::QueryMarketableClothingIds() const {
    if (GetStatus() != ActivityStatus::IsActive) return {};
    std::vector<int> ids = ClothingIds;
    std::erase_if(ids, [](int id) {
        const ClothingEntry* row = Config<ClothingConfig>().QueryById(id);
        // Ids without a row are dropped here, and CheckAutoOpenPreviewWindow relies on that when
        // it uses the row directly.
        if (!row) return true;
        SkinResourceHelper& art = SkinResourceHelper::Instance();
        // An outfit's art goes by its collection, a single piece's by its own id.
        return row->IsOutfit() ? !art.CheckAssetExist(row->Collection) : !art.CheckAssetExist(id);
    });
    return ids;
}

bool FashionSaleProfile::CheckAutoOpenPreviewWindow() const {
    if (_previewWindowIsShowed || !AutoOpenWindow || !IsAssetExists()) return false;
    return std::ranges::any_of(QueryMarketableClothingIds(),
                               [](int id) { return !Config<ClothingConfig>().QueryById(id)->CheckIsOwned(); });
}

}  // namespace Game
