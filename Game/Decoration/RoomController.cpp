/*
 * Brings in a room's furniture and shows whether the room is open. InitDecoration loads the
 * template if there is one, then collects the pieces and sets each by the save; until then
 * GetDecorationItemById finds nothing. Doors pass a tap on to the HomeController above them, and
 * masks ask their RoomController whether something must be downloaded.
 */
#include "Game/Decoration/RoomController.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/HomeController.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"

namespace Game {

REGISTER_CLASS(RoomController);
REGISTER_CLASS(RoomDoor);
REGISTER_CLASS(RoomMask);

std::string RoomController::Download() const {
    // Made from the city, not the room: each room of city 2 asks for Label_Home_2_Add.
    return Format("Label_Home_{0}_Add", Config<DecorationTaskStageRewardConfig>().GetCityIdByRoomId(Id));
}

bool RoomController::IsMissing() const {
    // Without a RootNodePath there is no template to miss, and once loading has begun the question
    // is settled by _content.
    return !RootNodePath.empty() && !_content && AssetUpdateHelper::Instance().IsAssetLack(Download());
}

bool RoomController::FetchMissing() const {
    return IsMissing() && UIWindowHelper::CheckAssetIsLackAndDownload({Download()});
}

Task<> RoomController::InitDecoration() {
    if (IsMissing()) co_return;
    if (!RootNodePath.empty()) {
        // The task itself is kept, so a second call during loading waits for the same template
        // instead of making another copy of the furniture.
        if (!_content) _content = AssetsManager::Instance().LoadAndInstanceAsync(RootNodePath, Owner());
        if (!co_await *_content) {
            _content.reset();  // the next visit tries again
            co_return;
        }
    }
    _decorations = GetObject().GetAllInChildren<DecorationItemBase>(true);
    for (const auto& piece : _decorations) piece->RefreshDisplay();
    TrySetActive(GetObject().Find("Lock"), !Profile<DecorationProfile>()->CheckRoomUnlock(Id));
}

Handle<DecorationItemBase> RoomController::GetDecorationItemById(int id) const {
    for (const auto& piece : _decorations)
        if (piece->Id == id) return piece;
    return nullptr;
}

Task<> RoomController::Unlock() {
    Handle<SceneObject> lock = GetObject().Find("Lock");
    if (!lock) co_return;
    PlaySound(SoundEffect::Unlock);
    if (auto sign = lock->Find("Sign"))
        co_await Tween::FromTo<float>(sign.Life(), 1, 0, 0.5f, [sign](float size) { sign->SetLocalScale(size); })
            .SetEase(Ease::BackIn)
            .WaitForEnd();
    std::vector<Handle<SpriteRenderer>> dark = lock->GetAllInChildren<SpriteRenderer>();
    std::vector<float> alphas;
    // The parts may differ in darkness, so each fades from its own value: one that starts at 0.6
    // is at 0.3 when the share is 0.5. Setting the share directly would make it jump.
    for (const auto& part : dark) alphas.push_back(part->Tint.A);
    co_await Tween::FromTo<float>(lock.Life(), 1, 0, 0.8f, [dark, alphas](float share) {
        for (size_t i = 0; i < dark.size(); ++i) dark[i]->Tint.A = alphas[i] * share;
    }).WaitForEnd();
    TrySetActive(lock, false);
}

void RoomDoor::Refresh() {
    GetObject().SetActive(Profile<DecorationProfile>()->CheckRoomUnlock(NextRoomId));
}

void RoomDoor::OnHeldDown() {
    PlaySound(SoundEffect::OpenDoor);
    GetObject().GetInParents<HomeController>()->MoveIntoNewRoom(NextRoomId).Detach();
}

void RoomMask::OnHeldDown() {
    // The download is asked about first; the tip about the lock comes only when FetchMissing gives
    // false.
    if (!GetObject().GetInParents<RoomController>()->FetchMissing())
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("TIPS_LOCKED"));
}

}  // namespace Game
