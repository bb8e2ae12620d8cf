// A player as the others see him. The server fills what was asked for.
#pragma once

#include <string>
#include <vector>

#include "Game/DressUp/Model/WornItems.h"

namespace Game {

struct UserProfile {
    std::string UserId;
    std::string DisplayName;
    std::string AvatarUrl;
    int AvatarFrame = 0;  // 0: none
    std::string CountryCode;
    int Position = 0;  // in a ranking, from 1
    std::vector<ClothingItem> DressUps;
    std::vector<CustomizationItem> MakeUps;
    int PetId = 0;
    std::vector<PetClothingItem> PetDressUps;
    int Levels = 0;  // the highest one passed
    int Stars = 0;
    RECORD(UserProfile, UserId, DisplayName, AvatarUrl, AvatarFrame, CountryCode, Position, DressUps, MakeUps, PetId,
           PetDressUps, Levels, Stars)
};

struct LeaderboardUserProfile : UserProfile {
    int Score = 0;
    RECORD_FROM(LeaderboardUserProfile, UserProfile, Score)
};

}  // namespace Game
