// The furniture of the homes: a row for each piece, in the room where it stands.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

// How a piece looks: one of its own skins, from 0 on, or one of these.
struct SkinIndex {
    static constexpr int Broken = -2;
    static constexpr int Old = -1;
    static constexpr int BrokenByStory = 20;
};

struct DecorationEntry : DataEntry {
    int CityId = 0;
    int RoomId = 0;
    std::vector<int> Skins;   // what each costs; 0: free
    int CurrencyId = 0;       // gems, unless it is given
    bool DefBroken = false;   // always looks broken
    bool DefDisplay = false;  // stands there from the beginning, old
    bool AllowPress = false;  // the player may change it
    int ArtResources = 0;     // the number of its pictures

    int SkinCount() const { return static_cast<int>(Skins.size()); }
    bool HasSkin(int index) const { return index >= 0 && index < SkinCount(); }
    int PaidIn() const;
    std::string IconUrlByIndex(int index) const;
    std::string PictureOf(int index) const;  // in the room

    CLASS(DecorationEntry, DataEntry, CityId, RoomId, Skins, CurrencyId, DefBroken, DefDisplay, AllowPress,
          ArtResources)
};

class DecorationConfig : public DataCollection<DecorationEntry> {
public:
    int GetFirstRoomOnCity(int cityId) const;  // -1: it has no home
    int HomeOfPlayer() const;                  // the city where he lives: this one, or the last one that has a home
    std::string IdPrefix() const override { return ClassName(); }  // its ids are found here only
    void Check(TableCheck& check) const override;

    CLASS(DecorationConfig, DataCollection<DecorationEntry>)
};

}  // namespace Game
