// Opens the windows that more than one feature leads to, each after the same questions: is its content on the device,
// is a story due first, is there a network, has the event's data come. Missing content begins to load, and the player
// opens the feature again afterwards. Callers need no answer: whatever is to be said, the player is told.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

enum class GuildCenterPage : int;
enum class LevelType : int;
struct PetHomeWindowData;
struct ShopWindowParameter;

namespace UIWindowHelper {

inline constexpr float TipSeconds = 2;

void OpenLevelSelectWindow(int levelId, LevelType type = LevelType{}, bool isReplay = false);  // normal unless told
void OpenLevelSelectWindow();  // for the next level of the current city
void OpenLackStarLevelScoreWindow(int lastRegionId);
void OpenLackKeyLevelScoreWindow(int lastRegionId);

Task<> OpenShopWindow();
Task<> OpenShopWindow(ShopWindowParameter param);
void OpenPetHomeWindow();
void OpenPetHomeWindow(PetHomeWindowData data);
void OpenNewAvatarWindow(std::vector<int> avatarIds);  // one after another
void OpenDressUpTaskMainWindow();
void OpenAmusementParkWindow();
void OpenGuildWindow(GuildCenterPage defaultPage = GuildCenterPage{});

// By the name of the event, such as "smiley_rank". A name without a window opens nothing.
Task<> OpenActivityWindow(std::string eventName);
Task<> OpenActivityPreviewWindow(std::string eventName);
Task<> OpenServerActivityRankTopWindow(std::string eventName);

// True when something of these downloads is missing. It begins to load, and whoever asked opens nothing.
bool CheckAssetIsLackAndDownload(const std::vector<std::string>& assetLabels);
Task<> DisplayBusynessWindow(bool display);
void ShowTips(std::string_view tips, float duration = TipSeconds);  // in the middle of the screen; floats away

bool CanEscape();  // the back key may act now

}  // namespace UIWindowHelper
}  // namespace Game
