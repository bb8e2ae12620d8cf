// Numbers and names that several features share.
#pragma once

#include <string>
#include <string_view>

#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Engine.h"

namespace Game::SharedConsts {

// The constants are inline, so all files that include this header share one definition of each.
inline constexpr int InvalidValue = -1;
inline constexpr int MaxRestaurantLv = 3;
inline constexpr int FreeGivePropCount = 3;
inline constexpr int ConversionRate = 10;
// One tick is thus 100 nanoseconds, and a millisecond has 10'000 of them. A product of seconds and
// this rate leaves the range of a 32-bit int after 214 seconds, so widen it to 64 bits first.
inline constexpr int TimeStampTicksRate = 10'000'000;  // ticks in a second
inline constexpr int MinAge = 13;
inline constexpr int MaxComboSoundIndex = 8;
inline constexpr int ExtraDefaultDiff = 3;
inline constexpr int ExtraLimitDiff = 6;
// A float, unlike the whole numbers above: results must be rounded on purpose where a count is
// needed.
inline constexpr float GemToDressCoinRatio = 15;
inline constexpr bool EnableRud = true;

// Ids of rows
inline constexpr int UnlockedCity = 34005;  // the last one that the game offers, as with those below
inline constexpr int UnlockedRestaurant = 35025;
inline constexpr int UnlockedLevel = 21025060;
inline constexpr int UnlockedRoom = 20018;
inline constexpr int DeliveryChallengeEventId = 480001;
inline constexpr int HungerChallengeEventId = 480002;

// Upper and lower case differ in meaning: MM is the month and mm the minutes, HH counts hours from
// 00 to 23.
inline constexpr std::string_view DateTimeFormat = "yyyy-MM-dd HH:mm:ss";  // saves have another one: DateTimeUtils

inline constexpr std::string_view SceneNameGameStart = "GameStart";
inline constexpr std::string_view SceneNameMainTown = "MainTown";
inline constexpr std::string_view SceneNameGameScene = "GameScene";
inline constexpr std::string_view SceneNameDressUp = "DressUp";
inline constexpr std::string_view SceneNameLoading = "Loading";
inline constexpr std::string_view SceneNameWorldMap = "WorldMap";
inline constexpr std::string_view SceneNameHome = "Home";
inline constexpr std::string_view SceneNameChristmasMap = "ChristmasMap";

// The suffixes bring their own dot, so they are appended straight to a bare name.
inline constexpr std::string_view PrefabSuffix = ".prefab";
inline constexpr std::string_view PngSuffix = ".png";
inline constexpr std::string_view JpgSuffix = ".jpg";
inline constexpr std::string_view AudioSuffix = ".mp3";
inline constexpr std::string_view HTTPPrefix = "https://";

inline constexpr std::string_view ChineseFont = "OPPOSans-B";
inline constexpr std::string_view Font1 = "CarterOne-Regular";
inline constexpr std::string_view Font2 = "MilkyNice-Clean";
inline constexpr std::string_view JPFont = "NotoSansJP-Regular";
inline constexpr std::string_view RobotoBoldFont = "ROBOTO-BOLD";
inline constexpr std::string_view RobotoRegularFont = "Roboto-Regular";

inline constexpr std::string_view SystemName = "android";  // as the game's servers know it
// Ends with a slash, so a file name can follow directly. It is a function because the folder is
// known only at run time.
inline std::string SavePath() {
    return Device::Current().PersistentFolder + "/";
}
// Looked up anew at each call, so a later Settings::Set takes effect. Empty when no source has the
// key.
inline std::string StoreUrl() {
    return Settings::Get("StoreUrl");
}  // of the game's store page

}  // namespace Game::SharedConsts
