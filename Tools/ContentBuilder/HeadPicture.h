#pragma once

#include <optional>
#include <string>

#include "Tools/ContentBuilder/Recipe.h"

// The head of somebody who has a skeleton: "Assets/Game/Restaurants/Customer/Student.skeleton/head". Nothing for any
// other path.
std::optional<std::string> ReadHeadOfSkeleton(Cooking& cooking, const std::string& path);
