/*
 * Keeps the saved state of the homes and answers questions about it: skins worn, rubbish cleared
 * and rooms opened. Changes go through the methods here, which write to the cache after they have
 * altered a list or a value. Lists of ids take each number once, so repeating a change does no
 * harm. Questions about rooms also ask the tables, since the save doesn't know to which city a
 * room belongs.
 */
#include "Game/Decoration/DecorationProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationTaskConfig.h"

namespace Game {

REGISTER_CLASS(DecorationProfile);

static bool Has(const std::vector<int>& numbers, int number) {
    return std::ranges::find(numbers, number) != numbers.end();
}

std::shared_ptr<DecorationItem> DecorationProfile::GetDecorationItemById(int id) const {
    return FindById(Profile, id);
}

// A new item starts with the old look, -1, which is also entered as worn. Creating one has an
// effect in the home: a piece with a saved item counts as standing there.
std::shared_ptr<DecorationItem> DecorationProfile::GetOrCreateItem(int id) {
    if (auto item = GetDecorationItemById(id)) return item;
    auto item = std::make_shared<DecorationItem>();
    item->Id = id;
    item->SkinList = {item->SkinIndex};
    Profile.push_back(item);
    SaveToCache();
    return item;
}

bool DecorationProfile::CheckHasSkin(int id, int skinIndex) const {
    auto item = GetDecorationItemById(id);
    return item && Has(item->SkinList, skinIndex);
}

// The old look is the answer when there is no item or when it has worn nothing but -1 and broken
// looks.
int DecorationProfile::LastWholeSkin(int id) const {
    auto item = GetDecorationItemById(id);
    if (!item) return SkinIndex::Old;
    auto last = std::find_if(item->SkinList.rbegin(), item->SkinList.rend(),
                             [](int skin) { return skin >= 0 && skin != SkinIndex::BrokenByStory; });
    return last == item->SkinList.rend() ? SkinIndex::Old : *last;
}

void DecorationProfile::UpdateDecorationItem(int id, int skinIndex, bool isCanClick) {
    auto item = GetOrCreateItem(id);
    item->SkinIndex = skinIndex;
    item->IsCanClick = isCanClick;
    // Only a skin it has never worn counts as a deed; going back to an earlier one doesn't.
    if (!Has(item->SkinList, skinIndex)) {
        item->SkinList.push_back(skinIndex);
        Did(Deed::GotFurniture);
    }
    SaveToCache();
    if (skinIndex == SkinIndex::BrokenByStory) return;
    // The old look and the broken ones don't count: a list of -1, 0, 2 and 20 gives 2.
    const auto owned = std::ranges::count_if(item->SkinList, [](int skin) { return skin >= 0 && skin <= 10; });
    Messages().DispatchMessage(MessageKey::Decoration_GetSkin, id, skinIndex, static_cast<int>(owned));
}

void DecorationProfile::Open(int id) {
    GetOrCreateItem(id)->IsCanClick = true;
    SaveToCache();
}

void DecorationProfile::ClearDecoration(int id) {
    if (!CheckHasClearDecorationById(id)) HasClearDecoration.push_back(id);
    SaveToCache();
}

bool DecorationProfile::CheckHasClearDecorationById(int id) const {
    return Has(HasClearDecoration, id);
}

void DecorationProfile::TryUnlockRoom(int roomId) {
    if (!Has(HasUnlockedRoom, roomId)) HasUnlockedRoom.push_back(roomId);
    SaveToCache();
}

static int FirstRoom() {
    const auto& home = Config<DecorationConfig>();
    return home.GetFirstRoomOnCity(home.HomeOfPlayer());
}

bool DecorationProfile::CheckRoomUnlock(int roomId) const {
    return Has(HasUnlockedRoom, roomId) || roomId == FirstRoom();
}

// The save holds rooms of all cities, so those of other homes are passed over. With none opened
// here, the first room remains.
int DecorationProfile::GetMaxUnlockedRoom() const {
    const int city = Config<DecorationConfig>().HomeOfPlayer();
    int last = FirstRoom();
    for (int room : HasUnlockedRoom)
        if (Config<DecorationTaskStageRewardConfig>().GetCityIdByRoomId(room) == city) last = std::max(last, room);
    return last;
}

// After a move the saved room still belongs to the former city, and the furthest open room of the
// new home takes its place. A room without a row has city -1 and is treated alike.
int DecorationProfile::GetSelectRoom() const {
    const int city = Config<DecorationTaskStageRewardConfig>().GetCityIdByRoomId(SelectRoom);
    return city == Config<DecorationConfig>().HomeOfPlayer() ? SelectRoom : GetMaxUnlockedRoom();
}

void DecorationProfile::SetSelectRoom(int roomId) {
    SelectRoom = roomId;
    SaveToCache();
}

// HasUnlockedRoom and SelectRoom are left as they are.
void DecorationProfile::ResetProfile() {
    HasClearDecoration.clear();
    Profile.clear();
    SaveToCache();
}

}  // namespace Game
