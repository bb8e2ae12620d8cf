// Shows the heroine in whatever she can wear, to be looked at:
//
//     SAVE_PICTURES=/tmp TestGame --gtest_filter=Wardrobe.Sheets
#include <gtest/gtest.h>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/DressUp/SeatedSkin.h"
#include "Game/PetHome/PetConfig.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// Draws people's and pets' clothes into large pictures, one cell for each combination, and saves
// them for the eye; the tests are skipped unless SAVE_PICTURES is set. An offscreen device is made
// in the size of the grid, a controller dresses the figure, and frames are stepped until its tasks
// are done. The figure is then drawn into its cell by a transform that scales it and moves it
// there. Cells are drawn one after another into the same window, which is read once when the grid
// is full. No picture is compared with another.
constexpr float Units = 60, Width = 320, Height = 720;  // pixels

class Wardrobe : public testing::Test, protected RunningGame {
protected:
    // Steps frames until the prefab has loaded, since the task gets on only as the game runs.
    // Whoever calls this has to destroy the object.
    Handle<SceneObject> MakeHeroine() {
        auto load = AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
        while (!load.IsDone()) Frame::Step(Step);
        return load.await_resume();
    }
    // Gives a task 600 steps at most, so that one which hangs fails the test instead of stopping
    // it. The result is taken only after the task is known to be done.
    void Finish(Task<> task) {
        for (int i = 0; i < 600 && !task.IsDone(); ++i) Frame::Step(Step);
        ASSERT_TRUE(task.IsDone());
        task.await_resume();
    }
    // Each dress in each of her poses, and sitting.
    void SaveSheet(const std::string& name, const std::vector<const SkinEntry*>& skins) {
        // At least one column, because an empty list would ask for a picture of no width. Three
        // skins give 960 by 2880 pixels: three columns of 320 and four poses of 720.
        OffscreenDevice device(static_cast<int>(Width * static_cast<float>(std::max<size_t>(skins.size(), 1))),
                               static_cast<int>(4 * Height));
        Handle<SceneObject> heroine = MakeHeroine();
        CharacterDressUpController dressing(heroine);
        const Vec2 size = Renderer::WindowSize();
        for (size_t i = 0; i < skins.size(); ++i) {
            DrawList list;
            // Back to the clothes of the profile before each column, or the dress before would
            // still be on her.
            Finish(dressing.BuildCharacterByProfile());
            Finish(dressing.ChangeSkinByDressUp(*skins[i], true));
            int row = 0;
            for (const char* pose : {"idle_zhanli", "idle_chayao", "idle_nabaochayao", "SitDownDrinkLoop_zhanli"}) {
                dressing.SkeletalAnimation()->PlaySkeletonAnim(pose, true);
                auto figure = heroine->GetInChildren<Skeleton>();
                // Kept for the way back, and kept alive by this pointer while she wears the seated
                // skin.
                const std::shared_ptr<Skin> worn = figure->OwnSkin;
                if (std::string_view(pose).starts_with("Sit")) figure->Wear(SeatedSkin(*figure));
                // A step of no time: a frame runs, but the pose that has just begun gets no
                // further.
                Frame::Step(0);
                // Her point in the cell: the middle across and 12 pixels above the lower bound.
                // For the second skin x is 320 * 1.5 = 480; y goes down from 720 * 3 + 12 = 2172
                // for the first pose to 12 for the last.
                Affine place{Units,
                             0,
                             0,
                             Units,
                             Width * (static_cast<float>(i) + 0.5f),
                             Height * static_cast<float>(4 - ++row) + 12};
                // Her own position is taken off first, so that she stands in the cell wherever the
                // prefab was put.
                DrawSubtree(list, *heroine, place * Affine::Translation(Vec2{} - heroine->LocalPosition().XY()));
                // Undone before the next pose, and before the next dress is put on.
                figure->Wear(worn);
            }
            Renderer::Draw(list, {size * 0.5f, size});  // at once: what she takes off may leave the memory
        }
        OffscreenDevice::Save(Renderer::ReadWindow(), name);
        heroine->Destroy();
    }
};

TEST_F(Wardrobe, Sheets) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    std::map<std::string, std::vector<const SkinEntry*>> sheets;
    // Rows are kept by address, so both loops go by reference: a copy would be gone after its
    // turn. Clothes and customizations of the same category would share a sheet.
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries()) sheets[row.Category].push_back(&row);
    for (const CustomizationEntry& row : Config<CustomizationConfig>().AllEntries())
        sheets[row.Category].push_back(&row);
    for (const auto& [category, rows] : sheets) SaveSheet("Sheet_" + category, rows);
}

// What is worn over something else, on everything that can lie below it.
TEST_F(Wardrobe, Layers) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    // Picks the rows of one category from the clothes alone, again by address, so they stay the
    // table's own.
    auto of = [](std::string_view category) {
        std::vector<const SkinEntry*> rows;
        for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
            if (row.Category == category) rows.push_back(&row);
        return rows;
    };
    for (auto [over, under] : {std::pair{"coat", "top"}, {"coat", "dress"}, {"socks", "pants"}, {"socks", "dress"}}) {
        const auto columns = of(under), rows = of(over);
        // What lies below makes the columns, what is worn over it the rows: five tops and three
        // coats give 1600 by 2160 pixels.
        OffscreenDevice device(static_cast<int>(Width) * static_cast<int>(columns.size()),
                               static_cast<int>(Height) * static_cast<int>(rows.size()));
        Handle<SceneObject> heroine = MakeHeroine();
        CharacterDressUpController dressing(heroine);
        const Vec2 size = Renderer::WindowSize();
        for (size_t x = 0; x < columns.size(); ++x)
            for (size_t y = 0; y < rows.size(); ++y) {
                Finish(dressing.BuildCharacterByProfile());
                // The lower piece goes on first and the upper one after it, both over the
                // profile's clothes, which have just been restored so that the cell before leaves
                // nothing behind.
                Finish(dressing.ChangeSkinByDressUp(*columns[x], true));
                Finish(dressing.ChangeSkinByDressUp(*rows[y], true));
                dressing.SkeletalAnimation()->PlaySkeletonAnim("idle_zhanli", true);
                Frame::Step(0);
                DrawList list;
                // Here y grows with the row, unlike in the sheets of poses: row 0 stands at 12 and
                // row 2 at 720 * 2 + 12 = 1452.
                const Affine place{
                    Units, 0, 0, Units, Width * (static_cast<float>(x) + 0.5f), Height * static_cast<float>(y) + 12};
                DrawSubtree(list, *heroine, place * Affine::Translation(Vec2{} - heroine->LocalPosition().XY()));
                Renderer::Draw(list, {size * 0.5f, size});
            }
        OffscreenDevice::Save(Renderer::ReadWindow(), std::string("Layers_") + over + "_" + under);
        heroine->Destroy();
    }
}

TEST_F(Wardrobe, PetSheets) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    // Pets get square cells and a larger scale than the heroine: 90 pixels to a unit instead of
    // 60.
    constexpr float PetUnits = 90, Side = 300;
    for (const PetEntry& row : Config<PetConfig>().AllEntries()) {
        std::vector<const PetClothingEntry*> clothes;
        for (const PetClothingEntry& piece : Config<PetClothingConfig>().AllEntries())
            if (piece.PetId == row.Id) clothes.push_back(&piece);
        // A pet without clothes has no sheet; its picture would have no width.
        if (clothes.empty()) continue;
        OffscreenDevice device(static_cast<int>(Side) * static_cast<int>(clothes.size()), static_cast<int>(Side));
        const Vec2 size = Renderer::WindowSize();
        for (size_t i = 0; i < clothes.size(); ++i) {
            // A fresh pet for each piece, destroyed after drawing, so no cell shows clothes from
            // the one before.
            auto load = AssetsManager::Instance().LoadAndInstanceAsync(row.QueryAssetPath());
            while (!load.IsDone()) Frame::Step(Step);
            Handle<SceneObject> pet = load.await_resume();
            PetDressUpController dressing(row.Id, pet);
            Finish(dressing.BuildCharacter({{clothes[i]->Id, row.Id}}, {}));
            DrawList list;
            // The third piece stands at x = 300 * 2.5 = 750, the middle of its cell.
            DrawSubtree(list, *pet, Affine{PetUnits, 0, 0, PetUnits, Side * (static_cast<float>(i) + 0.5f), 12});
            Renderer::Draw(list, {size * 0.5f, size});
            pet->Destroy();
        }
        OffscreenDevice::Save(Renderer::ReadWindow(), "Sheet_" + row.ArtResources);
    }
}

}  // namespace
}  // namespace Game
