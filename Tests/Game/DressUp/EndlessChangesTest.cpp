// Clothes changed again and again, while pictures come late or not at all: she looks as the save says, and the memory
// stays as it is. CHANGES=10000 for a long evening before the mirror.
#include <gtest/gtest.h>

#include <malloc.h>

#include <filesystem>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

namespace Files = std::filesystem;

// Works on a folder of links instead of the real content, so the clothes package can vanish and
// return in the middle of a run while the file itself stays where it is.
class EndlessChanges : public testing::Test, protected RunningGame {
protected:
    static constexpr int Width = 200, Height = 360;

    EndlessChanges() {
        for (const auto& file : Files::directory_iterator(Phone.ContentFolder)) {
            Files::create_symlink(file.path(), _content / file.path().filename());
            if (file.path().filename().string().starts_with("DressUp")) _clothes = file.path();
        }
        Phone.ContentFolder = _content;
        Finish(StartContent());
        for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
            if (!row.IsOutfit()) _skins.push_back(&row);
        for (const CustomizationEntry& row : Config<CustomizationConfig>().AllEntries()) _skins.push_back(&row);
        for (const SkinEntry* skin : _skins) Profile<ClosetProfile>()->AddItem(skin->Id, false, false);
        // Outfits join the list after the closet was filled, so she tries them on without their
        // having been added to it.
        for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
            if (row.IsOutfit()) _skins.push_back(&row);
    }
    // remove_all deletes the links themselves and does not follow them into the content.
    ~EndlessChanges() override { Files::remove_all(_content); }

    static Task<> StartContent() { co_await AssetPackage::Default().Start({}); }
    // The disk refuses it for a while.
    void LetClothesCome(bool doCome) {
        const Files::path link = _content / _clothes.filename();
        // Removed in both cases, since create_symlink throws if the link is already there.
        Files::remove(link);
        if (doCome) Files::create_symlink(_clothes, link);
    }
    void Finish(Task<> task) {
        for (int i = 0; i < 900 && !task.IsDone(); ++i) Frame::Step(Step);
        ASSERT_TRUE(task.IsDone());
        task.await_resume();
    }
    static Handle<SceneObject> MakeHeroine() {
        auto load = AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
        while (!load.IsDone()) Frame::Step(Step);
        return load.await_resume();
    }
    static Image PictureOf(CharacterDressUpController& dressing) {
        constexpr float Units = 28;
        // Both heroines start the same animation and a frame of no length follows, so they are
        // compared in the same pose.
        dressing.SkeletalAnimation()->PlaySkeletonAnim("idle_zhanli", true);
        Frame::Step(0);
        DrawList list;
        SceneObject& heroine = *dressing.CharacterObject();
        // Puts her origin at x = 200 / 2 = 100 and y = 10 wherever she stands, with 28 pixels to a
        // unit: a point one unit along x is drawn at x = 128.
        DrawSubtree(list, heroine,
                    Affine{Units, 0, 0, Units, Width / 2.0f, 10} *
                        Affine::Translation(Vec2{} - heroine.LocalPosition().XY()));
        Renderer::BeginFrame();  // what nobody needs any more goes
        Renderer::Clear(White);
        Renderer::Draw(list, {{Width / 2.0f, Height / 2.0f}, {Width, Height}});
        return Renderer::ReadWindow();
    }
    // The share of points that a person would see to differ.
    static double Difference(const Image& one, const Image& other) {
        // Four bytes make a point. Alpha is ignored, and a point counts when its most different
        // channel is off by more than 60. Of 200 * 360 = 72000 points the limit of 0.004 below
        // allows fewer than 288.
        size_t points = 0;
        for (size_t i = 0; i < one.Pixels.size(); i += 4) {
            int most = 0;
            for (size_t c = 0; c < 3; ++c) most = std::max(most, std::abs(one.Pixels[i + c] - other.Pixels[i + c]));
            points += most > 60;
        }
        return static_cast<double>(points) * 4 / static_cast<double>(one.Pixels.size());
    }
    // Counts bytes that malloc has handed out and not got back, so freed memory the allocator
    // keeps does not look like growth.
    static double Megabytes() { return static_cast<double>(mallinfo2().uordblks) / 1e6; }

    std::vector<const SkinEntry*> _skins;

private:
    Files::path _content = Files::temp_directory_path() / ("Clothes" + std::to_string(getpid()));
    // Initialised after _content, whose folder it creates before the constructor's body puts links
    // into it.
    bool _isMade = Files::create_directories(_content);
    Files::path _clothes;
};

TEST_F(EndlessChanges, SheAlwaysWearsWhatTheSaveSays) {
    const char* wanted = std::getenv("CHANGES");
    const int changes = wanted ? std::atoi(wanted) : 400, between = 50;
    OffscreenDevice device(Width, Height);
    CharacterDressUpController heroine(MakeHeroine());
    Finish(heroine.BuildCharacterByProfile());
    double before = 0;
    for (int i = 1; i <= changes; ++i) {
        const SkinEntry* skin = Random::Shared().Pick(_skins);
        // The package may be gone when the change starts and, on a coin's toss, for a frame more.
        // It is back before the test waits for the change to end.
        if (Random::Shared().Range(0, 10) == 0) LetClothesCome(false);
        Task<> change = heroine.ChangeSkinByDressUp(*skin, Random::Shared().Range(0, 4) > 0, 0);
        if (Random::Shared().Coin()) Pass(Step);
        LetClothesCome(true);
        if (Random::Shared().Range(0, 5)) Finish(change);  // else the next change comes before this one has ended
        if (i % between != 0) continue;
        // Saving also takes off what is not hers, so she and the save can agree before they are
        // compared.
        Finish(heroine.SaveData());
        Finish(heroine.ChangeSkinByDressUp(*heroine.InUseCustomizationItems().front().QueryEntry(), true));
        // A second heroine built from the save is the measure for the one who went through the
        // changes.
        CharacterDressUpController fresh(MakeHeroine());
        Finish(fresh.BuildCharacterByProfile());
        const Image now = PictureOf(heroine), saved = PictureOf(fresh);
        EXPECT_LT(Difference(now, saved), 0.004) << "after " << i;
        if (HasFailure()) {
            OffscreenDevice::Save(now, "Worn");
            OffscreenDevice::Save(saved, "Saved");
            break;
        }
        // Destroyed so that the comparison figures do not pile up and count as growth.
        fresh.CharacterObject()->Destroy();
        // With 400 changes the last reading is at change 100, after a time of warming up; from
        // there 60 megabytes more are allowed.
        if (i <= changes / 4) before = Megabytes();
    }
    EXPECT_LT(Megabytes(), before + 60);
}

}  // namespace
}  // namespace Game
