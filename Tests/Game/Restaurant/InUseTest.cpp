// What was built and never reaches a player is found here. Each part, column and window gets its place, or its reason
// below.
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Packed.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

namespace fs = std::filesystem;
using Names = std::set<std::string>;
using Reasons = std::map<std::string, std::string>;

// Gathers the first capture group of each match of wanted, so that pattern must have one. The kind
// is searched in the whole path, and a file that can't be read counts as empty. Folders are
// relative to the working directory, and names found twice are kept once.
Names FindAll(const fs::path& folder, const std::regex& kind, const std::regex& wanted) {
    Names found;
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file() || !std::regex_search(file.path().string(), kind)) continue;
        // The matches point into this string, so it has to live as long as the loop over them.
        const std::string content = Engine::ReadFile(file.path()).value_or("");
        for (std::sregex_iterator match(content.begin(), content.end(), wanted), end; match != end; ++match)
            found.insert((*match)[1]);
    }
    return found;
}

// Checks both ways: a name without a reason fails, and so does a reason whose name has come into
// use or was removed. The list therefore can't grow stale, and whoever puts a listed part to use
// must delete its entry too.
void ExpectReasons(const Names& unused, const Reasons& waiting) {
    for (const std::string& each : unused)
        EXPECT_TRUE(waiting.contains(each)) << each << " is used nowhere, and nobody says why";
    for (const auto& [each, reason] : waiting)
        EXPECT_TRUE(unused.contains(each)) << each << " is used or gone: it needs no reason any more";
}

// Takes all names registered in the code, strikes out those that content or code mentions, and
// compares the rest with the reasons.
TEST(InUse, EveryComponentIsInASceneOrAddedByCode) {
    const char *NoSteps = "food that is made in steps shows its ring and its picture",
               *NoSharing = "each device of the two kitchens serves one other",
               *DrawnAsPictures = "food on the devices is drawn as pictures, which tell raw from burnt best",
               *SkeletonDoesIt = "skeletons move what moves in the two kitchens",
               *ForScenes = "a scene's author may want it";
    const Reasons waiting{
        {"MultipleProductAnimationEffect", NoSteps},
        {"MultipleProductAnimationSkeleton", NoSteps},
        {"MultipleProductAnimationSkeletonDisorder", NoSteps},
        {"MultipleProductAnimationSkeletonFoodDrive", NoSteps},
        {"ContainerMultipleClickControl", NoSteps},
        {"TargetDistributor", NoSharing},
        {"TargetGroup", NoSharing},
        {"ServeByLevelProductContainer", NoSharing},
        {"ProductAnimationSkeletonSpecialParameters", DrawnAsPictures},
        {"ProductAnimationSkeletonWithIndex", DrawnAsPictures},
        {"UpgradableEntitySkeleton", DrawnAsPictures},
        {"UpgradableEntityAnimation", DrawnAsPictures},
        {"CookingAnimationWithAnimation", SkeletonDoesIt},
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
        {"BGMAssistant", "each scene's controller chooses its music"},
        {"CameraAdapter", "cameras follow the screen by themselves"},
        {"DebugCheckProfiler", "developers put it into a scene that they measure"},
        {"LogManager", "the log's levels are a setting"},
        {"MapSkeletonAnimCtrl", ForScenes},
        {"MatchSkeletonController", ForScenes},
        {"RestaurantPKHUDSkillIcon", "a duel's small icons move by themselves"},
        {"ScenesBridge", "the home has a scene of its own"},
        {"ShieldToolkitBtn", "all buttons belong to windows, which keep touches to themselves"},
        {"UISkeletalAnimation", "windows play skeletons in their layouts"},
    };
    // In content a name counts when it begins with a capital and stands at the start of the text
    // or a line, after a colon, or after "as=". So "Button: Image" yields both words. In code, a
    // part counts when it is added or is the base of another class.
    const std::regex code("\\.cpp$"), content("\\.(txt|parts|kitchen|scene|prefab)$"),
        registered("REGISTER_CLASS\\((\\w+)\\)"), named("(?:^|\n|:|as=) *([A-Z]\\w+)"),
        added("(?:\\bAdd<|GetOrAdd<|LevelStage::Of<|: public (?:MonoSingleton<)?)(\\w+)");  // or others stand on it
    Names parts = FindAll("Game", code, registered);
    // REGISTER_CLASS is also used for classes that are no components, such as the configs below.
    // The registry tells them apart by type, and names it doesn't know are dropped as well.
    std::erase_if(parts, [](const std::string& name) {
        const auto* entry = ClassRegistry::Find(name);
        return !entry || !entry->Type->Is(Component::DescribeRecord());
    });
    // A low count means that the search itself has gone wrong, for instance after a change of the
    // macro's name, and not that parts were removed.
    EXPECT_GT(parts.size(), 150u);
    // The patterns also catch words that are no parts. They do no harm, since erasing a name that
    // isn't in the set changes nothing.
    for (const Names& used : {FindAll("Content", content, named), FindAll("Game", std::regex("\\.(cpp|h)$"), added)})
        for (const std::string& part : used) parts.erase(part);
    ExpectReasons(parts, waiting);
}

// A window is opened by whoever names it, also by a text for the window system.
TEST(InUse, EveryWindowOfALevelIsOpened) {
    // Windows are declared in the restaurant but may be opened from anywhere in the game, so the
    // second search covers a wider folder than the first.
    const std::regex code("\\.(cpp|h)$");
    Names windows = FindAll("Game/Restaurant", code, std::regex("\\bWINDOW\\((\\w+)\\)"));
    EXPECT_GT(windows.size(), 20u);
    // Any function whose name begins with one of these words and takes the window as its template
    // argument counts, such as Open<GameGoalWindow>.
    for (const std::string& opened :
         FindAll("Game", code, std::regex("(?:Enqueue\\w*|Open\\w*|Show\\w*|GoTo\\w*)<(\\w+)>")))
        windows.erase(opened);
    ExpectReasons(windows, {
                               {"GameFailWindow", "another one follows a lost level, with a choice of boosters"},
                               {"GameLeaveWindowOld", "the newer one shows the heart that is lost"},
                           });
}

class Columns : public testing::Test, protected RunningGame {
protected:
    // Gives null for a table that has no asset, which the caller skips. Otherwise it steps the
    // frames itself until the loading is done, and only then takes the result.
    std::shared_ptr<AbstractDataCollection> Read(const std::string& table) {
        const std::string address = "Assets/Game/Config/" + table + ".txt";
        if (!AssetPackage::Default().Has(address)) return nullptr;
        auto reading = AssetsManager::Instance().LoadAssetAsync<AbstractDataCollection>(address);
        while (!reading.IsDone()) Frame::Step(Step);
        return reading.await_resume();
    }
};

// Finds columns in which no row differs from a freshly made one. They are named by row type and
// column, such as DeviceEntry.Flag, and need a reason like the unused parts.
TEST_F(Columns, AreFilledBySomeRow) {
    Names unused;
    for (const std::string& name :
         FindAll("Game/Restaurant", std::regex("\\.cpp$"), std::regex("REGISTER_CLASS\\((\\w+Config)\\)"))) {
        std::shared_ptr<AbstractDataCollection> table = Read(name);
        // Without rows, all columns would look unused, which says nothing about them.
        if (!table || table->Count() == 0) continue;
        // A second, empty table of the same class supplies the row to compare with. It owns that
        // row, so it must live until all columns are checked.
        std::unique_ptr<Reflected> empty(ClassRegistry::Find(name)->Create());
        const Field* entries = table->GetType().FindField("Entries");
        // The casts are unchecked: a table registered under a name ending in Config must have a
        // field Entries that is a list of records.
        const auto& list = static_cast<const ListType&>(entries->GetType());
        void *rows = entries->In(table->Self()), *plain = list.Append(entries->In(empty->Self()));
        const auto& row = static_cast<const RecordType&>(*list.Element);
        for (const Field& column : row.Fields) {
            // Columns have many types, so both values are packed and their packed forms compared.
            // This works for lists and records as well as for numbers.
            auto content = [&](void* of) { return Pack(column.GetType(), column.In(of)); };
            // One differing row is enough. With a usual value of 0 and rows of 0, 0 and 5, the
            // third row settles it and the search stops.
            bool isFilled = false;
            for (size_t i = 0; i < table->Count() && !isFilled; ++i)
                isFilled = content(list.At(rows, i)) != content(plain);
            if (!isFilled) unused.insert(row.Name + "." + std::string(column.Name));
        }
    }
    const char* SamePlace = "all rows have the usual value";
    ExpectReasons(unused, {
                              {"DeviceEntry.Flag", SamePlace},
                              {"DishEntry.Dishes", "no dish is made of other dishes"},
                              {"DishGroupEntry.Weight", "better devices are asked for more often, which is wanted"},
                              {"ExclusivePropEntry.Param2", "one figure is enough for what these boosters do"},
                              {"ExclusivePropEntry.Param3", "one figure is enough for what these boosters do"},
                              {"LevelEntry.DiffControl", "only the levels of events and extra levels are drawn by it"},
                              {"LevelEntry.ExpenseSwitch", "coins on the counter are half of the fun"},
                              {"LevelEntry.Flag", SamePlace},
                              {"LevelEntry.LevelType", SamePlace},
                              {"LevelEntry.UpgradeRecom", "the cheapest missing upgrade is recommended"},
                              {"RestaurantDataEntry.UnLockStar", "keys open restaurants"},
                          });
}

}  // namespace
}  // namespace Game
