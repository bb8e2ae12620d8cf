/*
 * Holds the kitchen classes in the sources against the names in the authored content, by searching
 * text rather than running a kitchen. One search collects class names from the registration macros
 * in two source folders, another collects capitalised names from the content files. A class must
 * then turn up in the content or in a list of reasons, but not in both. The folders are relative
 * paths, so the test has to run where Game and Content can be found.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "Engine/Data/Files.h"

namespace Game {
namespace {

namespace fs = std::filesystem;
using Names = std::set<std::string>;

// Walks the folder with its subfolders and keeps what group 1 of the pattern caught, so `wanted`
// needs a capture group. The set folds repeated names into one. A file that can't be read counts
// as empty, but a folder that doesn't exist makes the iterator throw.
Names FindAll(const fs::path& folder, const std::regex& kind, const std::regex& wanted) {
    Names found;
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file() || !std::regex_search(file.path().string(), kind)) continue;
        // The match iterators point into this string, so it needs a name and must outlive the loop
        // below.
        const std::string content = Engine::ReadFile(file.path()).value_or("");
        for (std::sregex_iterator match(content.begin(), content.end(), wanted), end; match != end; ++match)
            found.insert((*match)[1]);
    }
    return found;
}

// Whoever writes a part of a kitchen wants to see it there. What no kitchen has yet, waits here with its reason.
TEST(DevicesInUse, EveryPartOfAKitchenIsInOneOrSaysWhyNot) {
    const char *NoSteps = "neither kitchen has food that is made in steps",
               *NoSharing = "each device of the two kitchens serves one other",
               *DrawnAsPictures = "food on the devices is drawn as pictures, which tell raw from burnt best",
               *SkeletonDoesIt = "skeletons move what moves in the two kitchens";
    const std::map<std::string, std::string> waiting{
        {"MultipleStepProductStateMachine", NoSteps},
        {"SameIngredientMultipleStepProductStateMachine", NoSteps},
        {"MultipleAddedProductStateMachine", NoSteps},
        {"MultipleProductAnimationEffect", NoSteps},
        {"MultipleProductAnimationSkeleton", NoSteps},
        {"MultipleProductAnimationSkeletonDisorder", NoSteps},
        {"MultipleProductAnimationSkeletonFoodDrive", NoSteps},
        {"ContainerMultipleClickControl", NoSteps},
        {"TargetDistributor", NoSharing},
        {"TargetGroup", NoSharing},
        {"ServeByLevelProductContainer", NoSharing},
        {"IngredientContainerRandomTarget", NoSharing},
        {"ProductAnimation", "the others stand on it"},
        {"ProductAnimationSkeleton", DrawnAsPictures},
        {"ProductAnimationSkeletonSpecialParameters", DrawnAsPictures},
        {"ProductAnimationSkeletonWithIndex", DrawnAsPictures},
        {"ProductAnimationEffect", DrawnAsPictures},
        {"ProductAnimationProductGroup", DrawnAsPictures},
        {"UpgradableEntitySkeleton", DrawnAsPictures},
        {"UpgradableEntityAnimation", DrawnAsPictures},
        {"CookingAnimation", "the others stand on it"},
        {"CookingAnimationWithAnimation", SkeletonDoesIt},
        {"CookingAnimationWithSkeleton", "a list does the same and goes on while the food cooks"},
        {"ClipAnimation", SkeletonDoesIt},
        {"CookingParticleTimeScale", "steam rises as fast from a better device"},
        {"CookingParticleSimulationSpeed", "steam rises as fast from a better device"},
        {"DynamicPositionProductContainer", "ContainerPosition spreads places out by level"},
        {"MoveAbledIngredient", "no ladle has to go to its pot"},
        {"HideGameobjectInWorking", "nothing has to make room for food"},
        {"IngredientChangeSprites", "food rises on other food, but looks the same"},
        {"TouchColiderVisableCtr", "no place lies below another one"},
        {"ContainerObjActiveCtrl", "nothing comes and goes with a place"},
        {"CustomClick", "all that can be touched has a job of its own"},
        {"ProductEntityTypeConfig", "served food looks alike on the counter and on order cards"},
    };
    // A used name starts with a capital and stands at the start of a line, after a colon or after
    // `as=`. From `ProductManager ProductHolder=Prototypes/Holder` this takes ProductManager but
    // not ProductHolder, and `.:ProductCooking OnEnterCooking` gives ProductCooking.
    const std::regex code("\\.cpp$"), content("\\.(txt|parts|kitchen|scene|prefab)$"),
        registered("REGISTER_CLASS\\((\\w+)\\)"), named("(?:^|\n|:|as=) *([A-Z]\\w+)");
    Names parts = FindAll("Game/Restaurant/RestaurantEntity", code, registered);
    parts.merge(FindAll("Game/Restaurant/Touch", code, registered));
    const Names used = FindAll("Content", content, named);
    // With a wrong folder or pattern the set would be empty, and the loop below would pass without
    // checking anything.
    EXPECT_GT(parts.size(), 50u);
    // Unequal truth values mean exactly one of the two holds. Once a kitchen names TargetGroup,
    // say, both are true and this fails until its line leaves the list.
    for (const std::string& part : parts)
        EXPECT_NE(used.contains(part), waiting.contains(part))
            << part << (used.contains(part) ? " is in a kitchen now" : " is in no kitchen, and nobody says why");
    // Keeps the list from outliving its classes: a renamed or removed class must lose its entry
    // too.
    for (const auto& [part, reason] : waiting) EXPECT_TRUE(parts.contains(part)) << part << " is gone";
}

}  // namespace
}  // namespace Game
