// No guest's order may be taken for another one. To look at all dishes of each kitchen, as they stand in bubbles:
//
//     SAVE_PICTURES=/tmp TestGame --gtest_filter=DishLooks.*
#include "Engine/Stage/Camera.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {
namespace {

constexpr int Width = 200, Height = 160;  // of a dish's picture, as many pixels as a large phone shows
constexpr float PixelsPerUnit = 100;

class DishLooks : public InKitchen {
protected:
    static Image Photograph(int dish) {
        Handle<SceneObject> bubble = SceneObject::Create("Bubble");
        bubble->SetLocalScale(0.009f);
        bubble->SetPosition({1000, 0, 0});  // where nothing else stands
        Level()->ProductManager->CreateOrder(dish, 0, bubble);
        auto camera = SceneObject::Create("Camera", bubble)->Add<Camera>();
        camera->HalfHeight = Height / PixelsPerUnit / 2;
        auto picture = Texture::Target(Width, Height);
        camera->RenderInto(*picture, Color::Bytes(255, 250, 240));
        bubble->SetActive(false);
        return picture->Read();
    }
    // In squares that an eye still sees.
    struct Squares {
        static constexpr int Side = 2, Across = Width / Side, Down = Height / Side;
        explicit Squares(const Image& picture) {
            for (int y = 0; y < Down * Side; ++y)
                for (int x = 0; x < Across * Side; ++x)
                    for (int i = 0; i < 3; ++i) Colors[y / Side][x / Side][i] += picture.At(x, y)[i];
        }
        int Colors[Down][Across][3] = {};
    };
    // How many squares of two rows have clearly different colours.
    static int Differing(const Squares& one, int row, const Squares& other, int otherRow) {
        constexpr int Clear = 60 * Squares::Side * Squares::Side;
        int count = 0;
        for (int x = 0; x < Squares::Across; ++x) {
            const int *a = one.Colors[row][x], *b = other.Colors[otherRow][x];
            const int red = a[0] - b[0], green = a[1] - b[1], blue = a[2] - b[2];
            count += red * red + green * green + blue * blue > Clear * Clear;
        }
        return count;
    }
    // A hidden slice lifts what lies on it; that alone makes no other burger.
    static int Difference(const Squares& low, const Squares& high) {
        constexpr int Highest = 10;
        int lying[Squares::Down + 1] = {};  // from this row down
        for (int y = Squares::Down - 1; y >= 0; --y) lying[y] = lying[y + 1] + Differing(low, y, high, y);
        int least = lying[0];
        for (int lift = 1; lift <= Highest; ++lift)
            for (int y = 0, lifted = 0; y < Squares::Down; ++y) {
                lifted += Differing(low, std::min(y + lift, Squares::Down - 1), high, y);
                least = std::min(least, lifted + lying[y + 1]);
            }
        return least;
    }
};

TEST_F(DishLooks, TellThemApart) {
    constexpr int Enough = 140, Columns = 6;
    OffscreenDevice device(1920, 1080);
    for (const auto& [levelId, kind] : LevelsOfAll()) {
        Enter(levelId, kind);
        ASSERT_TRUE(Level()) << levelId;
        const int region = Level()->LevelInfo()->Region();
        const std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevel(region, levelId);
        const int count = static_cast<int>(dishes.size());
        EXPECT_GT(count, 2) << levelId;
        Image sheet = Image::Blank(Width * Columns, Height * ((count + Columns - 1) / Columns), White);
        std::vector<Squares> seen;
        for (int dish : dishes) {
            const Image picture = Photograph(dish);
            const int place = static_cast<int>(seen.size());
            sheet.Paste(picture, place % Columns * Width, place / Columns * Height);
            const Squares& mine = seen.emplace_back(picture);
            for (int other = 0; other < place; ++other) {
                const Squares& its = seen[static_cast<size_t>(other)];
                const int difference = std::min(Difference(mine, its), Difference(its, mine));
                EXPECT_GT(difference, Enough) << "guests' orders of dish " << dish << " and "
                                              << dishes[static_cast<size_t>(other)] << " look alike";
            }
        }
        OffscreenDevice::Save(sheet, "Dishes" + std::to_string(region));
    }
}

}  // namespace
}  // namespace Game
