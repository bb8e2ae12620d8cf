// Clients of the styling contests who turn up in stories. A story names the contest where others have a picture.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/DressUp/Model/WornItems.h"
#include "Game/Engine.h"

namespace Game::StylingClient {

struct Look {
    std::vector<ClothingItem> Clothing;
    std::vector<CustomizationItem> Customization;
};

std::optional<Look> LookOf(const std::string& contest);  // none when this is no contest
std::optional<Look> LookOfToday();
Task<std::string> LoadAvatar(std::string contest);  // the picture's address; empty when this is no contest

}  // namespace Game::StylingClient
