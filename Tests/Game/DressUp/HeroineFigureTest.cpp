// The player's heroine on pictures: as she looks now, without being taken from whoever has borrowed her.
#include "Engine/Data/Files.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/DressUp/HeroineFigure.h"
#include "Game/DressUp/LentHeroine.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

int Opaque(const Image& picture) {
    int count = 0;
    // Alpha is the last of a pixel's four bytes, so the walk starts at 3: in a picture of two
    // pixels it looks at bytes 3 and 7. An alpha of exactly 128 doesn't count, and an empty
    // picture gives 0.
    for (size_t i = 3; i < picture.Pixels.size(); i += 4) count += picture.Pixels[i] > 128;
    return count;
}

class HeroineOnPictures : public testing::Test, protected GameWindows {};

TEST_F(HeroineOnPictures, StandsInASceneWhileAWindowHasBorrowedHer) {
    Handle<UIGraph> place = new UIGraph;
    LentHeroine heroine;
    // The loan is complete before the page is made, so the figure has to appear while she is away
    // in the window.
    Task<bool> coming = heroine.ShowIn(place);
    while (!coming.IsDone()) Pass(Step);

    Handle<SceneObject> page = SceneObject::Create("Page");
    page->Add<HeroineFigure>()->Animation = "surprised";
    Pass(0.2);
    auto figure = page->GetInChildren<SkeletalAnimation>();
    ASSERT_TRUE(figure);
    EXPECT_TRUE(figure->PlayingAnimation().starts_with("surprised"));
    // Had the figure taken her for itself, the window's place would be empty now.
    EXPECT_TRUE(place->Content());
    page->Destroy();
    place->Dispose();
}

TEST_F(HeroineOnPictures, IsOnePictureForAllWhoShowHer) {
    Handle<UILoader> first = new UILoader, second = new UILoader;
    first->SetUrl("heroine://bust");
    second->SetUrl("heroine://bust");
    Pass(0.3);
    // Comes first because two missing sprites would be equal as well.
    ASSERT_TRUE(first->GetSprite());
    EXPECT_EQ(first->GetSprite(), second->GetSprite());
    first->Dispose();
    second->Dispose();
}

TEST_F(HeroineOnPictures, KeepsTheClothesOfTheNewspapersPhoto) {
    constexpr int Hat = 13080112;
    OffscreenDevice device(64, 64);
    auto opaque = [this](const char* url) {
        Handle<UILoader> loader = new UILoader;
        loader->SetUrl(url);
        Pass(1);
        // Held here so that its pixels can still be read after the loader is disposed.
        const std::shared_ptr<Sprite> picture = loader->GetSprite();
        loader->Dispose();
        return picture ? Opaque(picture->Picture->Read()) : 0;
    };
    // Measured before the photo's clothes are set, as the measure for both later pictures.
    const int dressed = opaque("heroine://bust");
    Profile<CharacterDressUpProfile>()->PhotoItems = {{.Id = Hat}};
    EXPECT_LT(opaque("heroine://photo"), dressed - 1000) << "nothing but the hat";
    // The bust is asked for again after the photo. If it had 9000 opaque pixels at first, the
    // photo must stay below 8000 and this one between 8500 and 9500.
    EXPECT_NEAR(opaque("heroine://bust"), dressed, 500) << "elsewhere she looks as she does now";
}

TEST_F(HeroineOnPictures, KeepsHerTallestHatWhole) {
    constexpr int CookHat = 13080105;
    OffscreenDevice device(64, 64);
    auto manager = MainCharacterSpawnManager::Instance();
    Task<> coming = manager->Initialize();
    while (!coming.IsDone()) Pass(Step);
    Task<> dressing = manager->ImmediateUseSkin(CookHat, false);
    while (!dressing.IsDone()) Pass(Step);
    for (const char* url : {"heroine://bust", "heroine://head"}) {
        Handle<UILoader> loader = new UILoader;
        loader->SetUrl(url);
        Pass(1);
        ASSERT_TRUE(loader->GetSprite()) << url;
        const Image picture = loader->GetSprite()->Picture->Read();
        const auto edge = static_cast<size_t>(picture.Width);  // pixels of the first or last line
        for (size_t line : {size_t{0}, static_cast<size_t>(picture.Height) - 1}) {
            int opaque = 0;
            // Even a faint alpha counts here, so that a softly cut edge is noticed too. In a
            // picture 100 wide and 80 high the last line is 79 and its first alpha byte is (79 *
            // 100 + 0) * 4 + 3 = 31603.
            for (size_t i = 0; i < edge; ++i) opaque += picture.Pixels[(line * edge + i) * 4 + 3] > 8;
            EXPECT_EQ(opaque > 0, line != 0) << url << ", line " << line;
        }
        loader->Dispose();
    }
}

TEST_F(HeroineOnPictures, WearsOnHerPortraitWhatAStoryHasGivenHer) {
    constexpr int Hat = 13080112;
    OffscreenDevice device(64, 64);
    const std::string portrait = AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix);
    auto manager = MainCharacterSpawnManager::Instance();
    Task<> coming = manager->Initialize();
    while (!coming.IsDone()) Pass(Step);
    // Writes the portrait once in her old clothes, so that there is a file to compare with.
    ASSERT_TRUE(CaptureAvatarController::Capture(manager->MainCharacterObj()));
    const auto before = ReadFile(portrait);
    Task<> dressing = manager->ImmediateUseSkin(Hat, false);
    while (!dressing.IsDone()) Pass(Step);
    // Capture isn't called again: the change of clothes itself has to renew the file.
    EXPECT_NE(ReadFile(portrait), before);
}

}  // namespace
}  // namespace Game
