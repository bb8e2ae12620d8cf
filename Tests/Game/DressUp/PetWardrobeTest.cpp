// The dog is dressed in the wardrobe, by taps.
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

class PetWardrobe : public testing::Test, protected GameWindows {
protected:
    static constexpr int Dog = Pets::First, RedScarf = 16020029, BlueScarf = 16020101, Beret = 16010102;

    static std::set<int> Worn() {
        std::set<int> ids;
        for (const PetClothingItem& item : Profile<PetDressUpProfile>()->QueryUseItemsByPetId(Dog)) ids.insert(item.Id);
        return ids;
    }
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
    EXPECT_EQ(Worn(), std::set<int>{RedScarf});
    Choose(BlueScarf);
    Choose(Beret);
    Photograph("PetWardrobe");
    TouchIn("DressUpWindow", "BtnExit");
    Pass(1);
    EXPECT_EQ(Worn(), (std::set<int>{BlueScarf, Beret})) << "one scarf is enough";
}

}  // namespace
}  // namespace Game
