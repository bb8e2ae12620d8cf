// What the heroine wears after one choice and another.
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

// A heroine who starts in Top and Skirt with Bob on her head, and configs small enough to follow
// each change by hand.
class Dressing : public SaveWorld {
protected:
    static constexpr int Top = 13020001, Blouse = 13020002, Skirt = 13030001, Dress = 13040001, Borrowed = 13040002,
                         Bag = 13080001, Outfit = 13010001, Gown = 13010002, Bob = 14050001, Bun = 14050002;

    Dressing() {
        Start();
        // A dress excludes top and pants. These two have a default that steps in when nothing else
        // is left; dress and handbag have none.
        Use<ClothingCategoryConfig>(R"(
            1 top DefaultItemId=13020135
            2 pants DefaultItemId=13030150
            3 dress ExclusiveCategories=top,pants
            4 handbag)");
        Use<ClothingConfig>(R"(
            13020001 Category=top
            13020002 Category=top IsLongSleeve=1
            13020135 Category=top
            13030001 Category=pants
            13030150 Category=pants
            13040001 Category=dress
            13040002 Category=dress
            13080001 Category=handbag
            13010001 Category=outfit Collection=13020002,13030001,14050002,15050002
            13010002 Category=outfit Collection=13040001)");
        Use<CustomizationConfig>(R"(
            14050001 Category=hair UseCommonColor=yes
            14050002 Category=hair UseCommonColor=yes
            14070001 Category=body)");
        Use<CustomizationCategoryConfig>("1 hair 14050001\n2 body 14070001");
        Use<CustomizationColorConfig>(R"(
            15050001 Category=hair ColorIndex=0 ColorStr=#111111
            15050002 Category=hair ColorIndex=1 ColorStr=#222222)");
        // Borrowed, Outfit and Gown are left out: they can be put on but are not hers.
        for (int id : {Top, Blouse, Skirt, Dress, Bag, Bob, Bun, 14070001})
            Profile<ClosetProfile>()->AddItem(id, false, false);
        Profile<CharacterCustomizationProfile>()->InUseItems = {{Bob, 0}, {14070001, -1}};
        Profile<CharacterDressUpProfile>()->InUseItems = {{Top}, {Skirt}};
        // Comes last, because she is built from the profiles filled above.
        Run(Heroine.BuildCharacterByProfile());
    }
    void Run(Task<> task) {
        for (int i = 0; i < 10 && !task.IsDone(); ++i) Frame::Step(0.1);
        task.await_resume();
    }
    void PutOn(int id) { Run(Heroine.ChangeSkinByDressUp(*Row(id), true)); }
    void TakeOff(int id) { Run(Heroine.ChangeSkinByDressUp(*Row(id), false)); }
    static const SkinEntry* Row(int id) { return PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id); }
    // Sorted, so the expected lists do not depend on the order in which things were put on.
    std::vector<int> Wears() {
        std::vector<int> ids;
        for (const ClothingItem& item : Heroine.InUseClothingItems()) ids.push_back(item.Id);
        std::ranges::sort(ids);
        return ids;
    }
    int Hair() { return Heroine.DressUpData().InUseCustomizationItems.Get("hair")->Id; }
    using Ids = std::vector<int>;

    // Declared before the controller, which is constructed with it.
    Handle<SceneObject> Figure = SceneObject::Create("Heroine");
    CharacterDressUpController Heroine{Figure};
};

// Dress pushes out Top and Skirt, which are remembered. Blouse ends the dress and Skirt returns,
// but Top does not, as Blouse has its place. Without Blouse, Top is back, and without Top the
// default 13020135 steps in.
TEST_F(Dressing, WhatADressPushesOutComesBack) {
    PutOn(Dress);
    EXPECT_EQ(Wears(), Ids{Dress});
    PutOn(Blouse);
    EXPECT_EQ(Wears(), (Ids{Blouse, Skirt})) << "the skirt comes back, the old top's place is taken";
    TakeOff(Blouse);
    EXPECT_EQ(Wears(), (Ids{Top, Skirt}));
    TakeOff(Top);
    EXPECT_EQ(Wears(), (Ids{13020135, Skirt})) << "nobody goes out without a top";
}

TEST_F(Dressing, AnOutfitAndBack) {
    // Its collection brings Blouse, Skirt, the hair Bun and the colour 15050002, which is #222222.
    PutOn(Outfit);
    EXPECT_EQ(Wears(), (Ids{Blouse, Skirt}));
    EXPECT_EQ(Hair(), Bun);
    EXPECT_EQ(Heroine.GetCustomColorByCategory("hair"), Color::Bytes(0x22, 0x22, 0x22)) << "in the outfit's colour";
    PutOn(Gown);
    EXPECT_EQ(Wears(), Ids{Dress});
    EXPECT_EQ(Hair(), Bob) << "the bun belonged to the outfit before";
    // Gown has no hair in its collection, so Bob had come back with it. Taking it off restores the
    // whole outfit, Bun included.
    TakeOff(Gown);
    EXPECT_EQ(Wears(), (Ids{Blouse, Skirt}));
    EXPECT_EQ(Hair(), Bun);
}

TEST_F(Dressing, AHeadAlwaysHasHair) {
    PutOn(Bun);
    TakeOff(Bun);
    EXPECT_EQ(Hair(), Bob);
    // Bob is the default of its category, so taking it off leaves it on.
    TakeOff(Bob);
    EXPECT_EQ(Hair(), Bob);
}

TEST_F(Dressing, HerClothesChooseHerPose) {
    EXPECT_EQ(Heroine.GetAnimationSuffix(), "_zhanli");
    // Blouse is the top with long sleeves and changes the suffix; adding Bag changes it once more.
    PutOn(Blouse);
    EXPECT_EQ(Heroine.GetAnimationSuffix(), "_chayao");
    PutOn(Bag);
    EXPECT_EQ(Heroine.GetAnimationSuffix(), "_nabaochayao");
}

TEST_F(Dressing, OnlyWhatIsHersIsSaved) {
    auto saved = [] { return Profile<CharacterDressUpProfile>()->InUseItems.front().Id; };
    GuideManager::Instance().Init();
    // At this guide step even Dress, which is in her closet, is worn without being saved.
    Profile<GuideProfile>()->ForceGuideId = 3210012;
    PutOn(Dress);
    Run(Heroine.SaveData());
    EXPECT_EQ(saved(), Top) << "the lesson's dress is not kept";
    Profile<GuideProfile>()->ForceGuideId = 3210021;
    // Borrowed is not in the closet. Saving keeps the Dress worn before it and also puts that back
    // on her.
    PutOn(Borrowed);
    EXPECT_EQ(Wears(), Ids{Borrowed});
    Run(Heroine.SaveData());
    EXPECT_EQ(saved(), Dress);
    EXPECT_EQ(Wears(), Ids{Dress});
}

}  // namespace
}  // namespace Game
