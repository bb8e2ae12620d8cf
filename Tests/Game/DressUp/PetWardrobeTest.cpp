// Pets are dressed in the wardrobe, by taps.
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// Dresses pets the way a player does and then asks the profile what they wear. A test gives the
// player the pet, makes it the home pet, and only then loads the scene, opens the pet tab, taps
// cells and leaves by the exit button. Worn is compared as a set, so the order in the profile
// doesn't matter. The second fixture repeats this for a list of pets with clothes taken from the
// configuration.
class PetWardrobe : public testing::Test, protected GameWindows {
protected:
    static constexpr int Dog = Pets::First, RedScarf = 16020029, BlueScarf = 16020101, Beret = 16010102;

    static std::set<int> Worn(int pet = Dog) {
        std::set<int> ids;
        for (const PetClothingItem& item : Profile<PetDressUpProfile>()->QueryUseItemsByPetId(pet)) ids.insert(item.Id);
        return ids;
    }
    // An id that isn't in the list is passed over silently; the later comparison of what is worn
    // brings it to light.
    void Choose(int id) {
        auto list = Find("DressUpWindow", "CompDressUp/SkinList").As<UIList>();
        for (const auto& cell : list->ChildrenOf<DressUpWindowSkinItem>())
            if (cell->SkinEntry()->Id == id) Tap(cell);
        Pass(1);
    }
};

TEST_F(PetWardrobe, TheDogWearsWhatItIsGiven) {
    Profile<PetProfile>()->AddFragment(Dog, 10);
    Profile<PlayerProfile>()->SetHomePetId(Dog);
    Scene::Load("DressUp", false);
    TouchIn("DressUpWindow", "CompChooseDressUpType/BtnPetClothing");
    Pass(1);
    // Nothing has been tapped yet: the dog comes with this scarf, so the next choice has something
    // to replace.
    EXPECT_EQ(Worn(), std::set<int>{RedScarf});
    Choose(BlueScarf);
    Choose(Beret);
    Photograph("PetWardrobe");
    TouchIn("DressUpWindow", "BtnExit");
    Pass(1);
    // The blue scarf took the place of the red one, while the beret, being of another kind, was
    // added: {red}, then {blue}, then {blue, beret}.
    EXPECT_EQ(Worn(), (std::set<int>{BlueScarf, Beret})) << "one scarf is enough";
}

class PetsClothes : public PetWardrobe, public testing::WithParamInterface<int> {};

TEST_P(PetsClothes, FitEachPet) {
    const int pet = GetParam();
    std::map<std::string, int> last;  // the dearest piece of each kind
    for (const PetClothingEntry& piece : Config<PetClothingConfig>().AllEntries())
        if (piece.PetId == pet) piece.OnRewarded(), last[piece.Category] = piece.Id;
    std::set<int> pieces;
    for (const auto& [category, id] : last) pieces.insert(id);
    // Keeps the test from passing with little or nothing to put on.
    ASSERT_GE(pieces.size(), 3u);
    Profile<PetProfile>()->AddFragment(pet, 50);
    Profile<PlayerProfile>()->SetHomePetId(pet);
    Scene::Load("DressUp", false);
    TouchIn("DressUpWindow", "CompChooseDressUpType/BtnPetClothing");
    Pass(1);
    for (int id : pieces) Choose(id);
    Photograph("PetClothes" + std::to_string(pet));
    TouchIn("DressUpWindow", "BtnExit");
    Pass(1);
    // Equal in both directions: each chosen piece is on, and nothing the pet wore before is left.
    EXPECT_EQ(Worn(pet), pieces);
}
INSTANTIATE_TEST_SUITE_P(All, PetsClothes,
                         testing::Values(26001001, 26001002, 26002001, 26002002, 26003001, 26003002));

}  // namespace
}  // namespace Game
