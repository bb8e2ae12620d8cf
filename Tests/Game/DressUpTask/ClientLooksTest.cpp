// Who comes to be styled can be told from everybody else. To look at them, as they come and as they are dressed:
//
//     SAVE_PICTURES=/tmp TestGame --gtest_filter=Clients.Sheet
#include <gtest/gtest.h>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/StageRenderer.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUpTask/DailyContest.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Checks the tables behind the styling clients and draws them for the eye. One group of tests
// steps the bare game: it compares what the clients hold, looks at the clothes of clients, tasks
// and contests, and paints sheets of figures without any window. The other group, further down,
// runs with windows, looks for the painted backgrounds and photographs the course of each task.
// The two picture tests are skipped unless SAVE_PICTURES is set. Loading is asynchronous, so
// frames are stepped until a task is done before its result is used.
class Clients : public testing::Test, protected RunningGame {
protected:
    template <class T>
    T Finish(Task<T> task) {
        while (!task.IsDone()) Frame::Step(Step);
        // The result exists only once the task is done, so it is taken after the loop.
        return task.await_resume();
    }
};

TEST_F(Clients, EachHoldsSomethingThatNobodyElseHas) {
    auto figure = Finish(AssetsManager::Instance().LoadAssetAsync<SkeletonData>(
        "Assets/Game/DressUp/Role/MainCharacter.skeleton"));
    ASSERT_TRUE(figure);
    std::set<int> held;
    for (const DressUpTaskNpcEntry& client : Config<DressUpTaskNpcConfig>().AllEntries()) {
        // Starts as null for each client, so one without a belonging stops the test here instead
        // of being judged by the previous client's. Of several belongings the last one counts.
        const CustomizationEntry* thing = nullptr;
        for (const CustomizationItem& item : client.CustomizationItems)
            if (item.QueryCategory() == "belonging") thing = item.QueryEntry();
        ASSERT_TRUE(thing) << client.Name;
        // insert reports false in second when the id is already in the set, which means that an
        // earlier client holds the same thing.
        EXPECT_TRUE(held.insert(thing->Id).second) << client.Name;
        EXPECT_TRUE(figure->FindSkin(thing->TargetSkin())) << client.Name;
        // The number of the skin picks the animation: a thing with Skin 3 needs
        // "with_belonging_3".
        EXPECT_TRUE(figure->FindAnimation("with_belonging_" + std::to_string(thing->Skin)))
            << client.Name << " has nothing to hold it with";
    }
}

TEST_F(Clients, EverybodyIsDressedAboveAndBelow) {
    // A contest needs some client to be built for. The first one serves for all of them, as only
    // the clothes matter here.
    const DressUpTaskNpcEntry& client = Config<DressUpTaskNpcConfig>().AllEntries().front();
    std::vector<ClientLook> looks;
    for (const DressUpTaskNpcEntry& each : Config<DressUpTaskNpcConfig>().AllEntries())
        looks.push_back({each.QueryClothingItems(), {}});
    for (const DressUpTaskEntry& task : Config<DressUpTaskConfig>().AllEntries())
        looks.push_back(task.QueryDUTaskNpcDressUpData());
    for (const auto& candidate : DailyContest::GetAllClothingRandomData(DailyTaskDifficulty::Difficult)) {
        if (candidate.Classification != DailyContest::RandomClassification::Main) continue;
        DressUpDailyTaskData contest;
        contest.NpcId = client.Id;
        for (const ClothingEntry* piece : candidate.Clothings) contest.NpcClothingIds.push_back(piece->Id);
        looks.push_back(contest.NpcLook());
    }
    // Guards against empty tables, with which the loop below would pass without looking at
    // anything.
    EXPECT_GT(looks.size(), 200u);
    for (const ClientLook& look : looks) {
        // Becomes a line such as "top pants shoes ", which is searched for words and also serves
        // as the message on failure. A dress or an outfit counts as both halves.
        std::string worn;
        for (const ClothingItem& item : look.Clothing)
            worn += Config<ClothingConfig>().QueryById(item.Id)->Category + " ";
        auto wears = [&](const char* category) { return worn.find(category) != std::string::npos; };
        const bool isWhole = wears("dress") || wears("outfit");
        EXPECT_TRUE(isWhole || wears("top")) << worn;
        EXPECT_TRUE(isWhole || wears("pants")) << worn;
    }
}

TEST_F(Clients, Sheet) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    // Units is the scale, in pixels for one unit of the figure. With 8 columns and 3 rows a sheet
    // is 2400 by 1680 pixels and has room for 24 clients; more would need another row, both in the
    // device's height and in the placing below.
    constexpr float Units = 44, Width = 300, Height = 560;
    constexpr int Columns = 8;
    // A gown, short sleeves with a bag, long sleeves: what may get in the way of what she holds.
    const std::vector<std::vector<int>> looks = {{},
                                                 {13040106, 13070106, 13080402},
                                                 {13020108, 13030110, 13070105, 13080503, 13080106},
                                                 {13020105, 13030102, 13050105, 13080601, 13070109}};
    const auto& clients = Config<DressUpTaskNpcConfig>().AllEntries();
    for (size_t look = 0; look < looks.size(); ++look) {
        OffscreenDevice device(Columns * static_cast<int>(Width), 3 * static_cast<int>(Height));
        const Vec2 size = Renderer::WindowSize();
        for (size_t i = 0; i < clients.size(); ++i) {
            Handle<SceneObject> figure =
                Finish(AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath));
            CharacterDressUpController dressing(figure);
            std::vector<ClothingItem> clothes = clients[i].ClothingItems;
            // Look 0 keeps the client's own clothes. The others replace them entirely, so that
            // nothing of hers is mixed in.
            if (look > 0) clothes.clear();
            for (int id : looks[look]) clothes.push_back({id});
            Finish(dressing.BuildCharacter(clothes, clients[i].CustomizationItems));
            // Comes after the figure is built and before the idle animation starts, with the same
            // items that the figure was built from.
            DUTaskFigure::TakeBearing(*figure, clients[i].CustomizationItems);
            dressing.PlayIdleAnimation();
            // A frame of no length: the figure is brought up to date, but no time passes between
            // one client and the next.
            Frame::Step(0);
            // Puts the figure in the middle of its column, 12 above the bottom of its row. Client
            // 9 is in column 1 and row 2 - 1 = 1, so x is 300 * 1.5 = 450 and y is 560 + 12 = 572.
            const Affine place{Units,
                               0,
                               0,
                               Units,
                               Width * (static_cast<float>(i % Columns) + 0.5f),
                               Height * static_cast<float>(2 - i / Columns) + 12};
            DrawList list;
            // Takes away the figure's own position, so that the place in the sheet alone decides
            // where it stands.
            DrawSubtree(list, *figure, place * Affine::Translation(Vec2{} - figure->LocalPosition().XY()));
            Renderer::Draw(list, {size * 0.5f, size});
            figure->Destroy();
        }
        OffscreenDevice::Save(Renderer::ReadWindow(), "Clients_" + std::to_string(look));
    }
}

// The same in the windows: how she comes, is dressed and is shown, for each story.
class ClientsInWindows : public testing::Test, protected GameWindows {};

TEST_F(ClientsInWindows, EachStoryPlaysInAPlaceThatIsPainted) {
    // Several stories may share a place; the set has each of them loaded once.
    std::set<std::string> places;
    for (const DressUpTaskEntry& entry : Config<DressUpTaskConfig>().AllEntries())
        if (!entry.BackgroundAssetName.empty()) places.insert(entry.BackgroundAssetName);
    EXPECT_GE(places.size(), 4u);
    for (const std::string& place : places) {
        // The name is cut at its first underscore. From "a_b" come the package
        // "DressUpTaskBackground_b_Package" and, inside it, the picture "Background_a".
        const size_t cut = place.find('_');
        ASSERT_NE(cut, std::string::npos) << place;
        const std::string package = "DressUpTaskBackground_" + place.substr(cut + 1) + "_Package";
        Task<Handle<UIPackage>> load = ToolkitUtils::AddPackage("UI/DressUpTask/", package);
        while (!load.IsDone()) Frame::Step(Step);
        EXPECT_TRUE(UIPackage::Exists("ui://" + package + "/Background_" + place.substr(0, cut))) << place;
    }
}

TEST_F(ClientsInWindows, Pictures) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    Profile<ClosetProfile>()->DebugAddAllAvailablelothing();
    auto tasks = Profile<DressUpTaskProfile>();
    for (const DressUpTaskEntry& entry : Config<DressUpTaskConfig>().AllEntries()) {
        // The last two digits of the id name the pictures: 5900017 gives "Client_17_".
        const std::string name = "Client_" + std::to_string(entry.Id % 100) + "_";
        auto task = std::make_shared<DressUpTaskData>();
        task->Id = entry.Id;
        // Made the only task, so that the list has no other client to show.
        tasks->SystemTasks = {task};
        Open<DressUpTaskMainWindow>();
        Pass(1.5);
        Save(name + "comes");
        auto wardrobe = Open<DressUpTaskWardrobeWindow>({task});
        Pass(0.5);
        Save(name + "chooses");
        // What is moved below is show; task itself remains valid for the question about its kind
        // that follows.
        DressUpTaskScoreWindowData show{wardrobe->HandOver(), task};
        if (task->IsPKTask())
            Open<DressUpTaskDoubleScoreWindow>(std::move(show));
        else
            Open<DressUpTaskSingleScoreWindow>(std::move(show));
        Pass(task->IsPKTask() ? 8 : 7);
        Save(name + "isShown");
        Windows().DestroyAllWindows();
        Pass(0.5);
    }
}

}  // namespace
}  // namespace Game
