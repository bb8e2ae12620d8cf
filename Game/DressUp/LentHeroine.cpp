/*
 * Places the manager's single heroine in a window and returns her afterwards. ShowIn takes her
 * from the previous borrower through a static handle that all instances share, and GiveBack, also
 * run by the destructor, sends her home.
 */
#include "Game/DressUp/LentHeroine.h"

#include <algorithm>

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"

namespace Game {

LentHeroine::LentHeroine() = default;
LentHeroine::~LentHeroine() {
    GiveBack();
}

Task<bool> LentHeroine::ShowIn(Handle<UIGraph> place, std::string animation, float units) {
    static Handle<LentHeroine> borrower;
    if (borrower) borrower->GiveBack();
    // Set before the wait, so that the latest caller wins: an earlier one finds another borrower
    // when it wakes and returns false.
    borrower = this;
    Handle<MainCharacterSpawnManager> manager = MainCharacterSpawnManager::Instance();
    Handle<SceneObject> heroine = manager ? co_await manager->Spawn(true) : nullptr;
    if (!heroine || !place || borrower != this) co_return false;
    if (auto skeleton = heroine->GetInChildren<SkeletalAnimation>(); skeleton && !animation.empty())
        skeleton->PlaySkeletonAnim(animation, true);
    heroine->SetLocalPosition({});
    _heroine = heroine;
    _holder = new UIHolder(heroine, UIHolder::Owner::Caller);
    _holder->SetUnits({units, units});
    place->SetContent(_holder);
    co_return true;
}

void LentHeroine::MakeRoomForWings(float windowWidth) {
    auto dressing = MainCharacterSpawnManager::Instance()->GetCharacterDressUpController();
    if (!_holder || !_heroine || !dressing) return;
    if (std::ranges::none_of(dressing->InUseClothingItems(), [](const ClothingItem& item) {
            return item.QueryCategory() == "backpart" || item.QueryCategory() == "floating";
        }))
        return;
    // Widths up to 2960 leave her at 0, 3200 gives -240, and from 3320 on it stays -360. The
    // division turns this into her own units.
    _heroine->SetLocalPosition({std::clamp(2960 - windowWidth, -360.0f, 0.0f) / _holder->Units().X, 0, 0});
}

void LentHeroine::GiveBack() {
    // Whoever has already lost her stops here, so a late destructor can't take her from the next
    // borrower.
    if (!std::exchange(_heroine, nullptr)) return;
    if (_holder) _holder->Detach();
    MainCharacterSpawnManager::Instance()->RecycleSpawn(false).Detach();
}

}  // namespace Game
