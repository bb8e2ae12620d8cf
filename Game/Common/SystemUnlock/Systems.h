// The features of SystemUnlockConfig that code asks for.
#pragma once

namespace Game::Systems {

// Gives names to the ids that are passed to the unlock table, 401xxx in this group and 402xxx in
// the next. All begin with 40, as the table's own check demands, and each must match a row there.
inline constexpr int WorldMap = 401001, Achievements = 401003, Pets = 401004, Home = 401005, WaveChallenges = 401006,
                     Guild = 401007, ClothingShop = 401010, Decoration = 401012, BoosterUpgrades = 401016,
                     Album = 401017, DailyTasks = 401018, Adverts = 401019, ShopAdverts = 401020, Rankings = 401021,
                     Community = 401022, Wardrobe = 401023, Styling = 401024, Mailbox = 401025, UpdateGift = 401026, GuildLeague = 401027;

// Presents and offers
inline constexpr int SignIn = 402001, Wheel = 402004, WelcomeOffer = 402007, ComfortGift = 402014, GemPack = 402015,
                     GiftShop = 402018, MysteryMerchant = 402022;

}  // namespace Game::Systems
