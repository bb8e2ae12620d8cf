/*
 * Works out what a furniture row costs in and where its pictures are, finds the nearest city that
 * has a room, and checks the rules these methods count on.
 */
#include "Game/Decoration/DecorationConfig.h"

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(DecorationConfig);

int DecorationEntry::PaidIn() const {
    return CurrencyId ? CurrencyId : CurrencyConfig::Gem;
}

std::string DecorationEntry::IconUrlByIndex(int index) const {
    // ArtResources 7 and index 2 give 7 * 100 + 2 + 1 = 703: indices start at 0, icon names at 1.
    return Format("ui://DecorateIconRes_{0}Package/Furniture_{1}", CityId, ArtResources * 100 + index + 1);
}

std::string DecorationEntry::PictureOf(int index) const {
    // A negative index goes in unchanged, so -1 gives "-1", while index 2 gives "03".
    const std::string look = index < 0 ? std::to_string(index) : Format("0{0}", index + 1);
    return Format("Assets/Game/Decoration/Home_{0}/Room_{1}/Textures/Furniture_{2}{3}.png", CityId, RoomId,
                  ArtResources, look);
}

int DecorationConfig::GetFirstRoomOnCity(int cityId) const {
    int first = -1;
    for (const DecorationEntry& piece : Entries)
        if (piece.CityId == cityId && (first < 0 || piece.RoomId < first)) first = piece.RoomId;
    return first;
}

int DecorationConfig::HomeOfPlayer() const {
    const int here = Profile<RestaurantProfile>()->CurCityId();
    // Goes back city by city until one has a room. If none has, the current city is returned, so
    // the result may be a city without rooms.
    for (int city = here; city > 0; city = Config<CityConfig>().GetPreCityId(city))
        if (GetFirstRoomOnCity(city) > 0) return city;
    return here;
}

void DecorationConfig::Check(TableCheck& check) const {
    for (const DecorationEntry& piece : Entries) {
        check.At(piece);
        check.Needs<CityConfig>("CityId", piece.CityId);
        // HomeOfPlayer takes only a room id above 0 for a room that was found.
        check.That(piece.RoomId > 20000, "needs a RoomId above 20000");
        // A price of 0 is allowed: ChangeDecorateWindow gives such a skin away.
        for (int price : piece.Skins) check.That(price >= 0, "has a skin that pays the player");
    }
}

}  // namespace Game
