// The steps of GuideConfig that code asks for. What a step needs of a guest, a gift or its successor stands in its row.
#pragma once

namespace Game::Lessons {

// The first hour. It can be left and taken up again at the first look, the first level and the town.
inline constexpr int FirstLook = 3210001, FirstName = 3210012, FirstLevel = 3210014, FirstBun = 3210016,
                     FirstPayment = 3210020, FirstMoney = 3210021, Town = 3210022, FirstHouse = 3210028,
                     LastOfTown = FirstHouse - 1, FirstLevelList = 3210041;

// In the kitchen
inline constexpr int FirstPet = 3220029, PetSkill = 3220093, Thief = 3220226, Unhappy = 3220354, TimeFreezer = 3220423,
                     Firewood = 3220583;
inline constexpr int MoreTime = 3220065, MoreGuests = 3220066, SecondChance = 3220067;  // a lost level's offers

// At the work table
inline constexpr int Upgrades = 3220005, FirstUpgrade = 3220007, Food = 3220272, Delivery = 3220276,
                     Combining = 3220147;

// Clothes
inline constexpr int Wardrobe = 3220096, ClothingShopDoor = 3220238, ClothingShop = 3220242, TryingOn = 3220243,
                     BuyingDress = 3220244, NewDress = 3220324, NewDressOn = 3220369;

// Rewards and the shop
inline constexpr int Pieces = 3220352, PiecesOfBooster = 3220353, WholeBooster = 3220355, ShopBooster = 3220074,
                     ShopVideo = 3220451;

// Other places
inline constexpr int Album = 3220366, AlbumOpen = 3220019, Recaps = 3220367, HomeChoice = 3220257, HomeChange = 3220256, Tasks = 3220279,
                     HomeDoor = 3220254, WardrobeDoor = 3220095,
                     SeasonPass = 3220566, SeasonPassOpen = 3220567, SeasonPassLock = 3220571,
                     ActivityPass = 3220506, Duel = 3220893, DuelDoor = 3220891, GuildDoor = 3220970, GuildHome = 3220971, GuildTournament = 3220559,
                     CakeEntry = 3220697, FlowerEntry = 3220698;

}  // namespace Game::Lessons
