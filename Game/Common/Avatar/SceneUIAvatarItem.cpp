/*
 * Shows a player's picture on scene images, either as a sprite or as an animated figure under its
 * own root. AvatarChoice decides which and calls the overridden methods. Since sprites load
 * asynchronously, a counter tells which request is the latest, and a result that comes too late is
 * dropped.
 */
#include "Game/Common/Avatar/SceneUIAvatarItem.h"

#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(SceneUIAvatarItem);

Task<> SceneUIAvatarItem::SetAvatar(std::string userId, std::string avatarUrl) {
    // Kept before the arguments are moved on, because the retry asks again with the same pair.
    _currentUserId = userId;
    _currentAvatarUrl = avatarUrl;
    return AvatarChoice::SetAvatar(std::move(userId), std::move(avatarUrl));
}

void SceneUIAvatarItem::CheckLoadAvatarIsFailed() {
    if (IsLacking()) SetAvatar(_currentUserId, _currentAvatarUrl).Detach();
}

void SceneUIAvatarItem::Show(std::shared_ptr<Sprite> picture) {
    // A failed load leaves what is shown as it was.
    if (!picture || !ImageAvatar) return;
    ImageAvatar->Sprite = std::move(picture);
    ImageAvatar->GetObject().SetActive(true);
    if (_animatedAvatarObj) _animatedAvatarObj->Destroy();
}
void SceneUIAvatarItem::Show(std::shared_ptr<Texture> picture) {
    ++_turn;
    Show(Sprite::Whole(std::move(picture)));
}
void SceneUIAvatarItem::Show(std::string url) {
    constexpr std::string_view Prefix = "atlas://";
    if (url.starts_with(Prefix)) url.erase(0, Prefix.size());
    LoadPicture(std::move(url), ++_turn).Detach();
}
Task<> SceneUIAvatarItem::LoadPicture(std::string address, int turn) {
    auto picture = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(address);
    // If this load began as turn 4 and a texture was shown meanwhile, the counter stands at 5 and
    // the sprite is ignored.
    if (turn == _turn) Show(picture);
}

Task<Handle<SceneObject>> SceneUIAvatarItem::MakeAnimated(std::string address) {
    return AssetsManager::Instance().LoadAndInstanceAsync(std::move(address), AnimatedAvatarRoot);
}
void SceneUIAvatarItem::ShowAnimated(Handle<SceneObject> figure) {
    ++_turn;
    if (_animatedAvatarObj) _animatedAvatarObj->Destroy();
    _animatedAvatarObj = figure;
    if (AnimatedAvatarRoot) AnimatedAvatarRoot->SetActive(true);
    if (ImageAvatar) ImageAvatar->GetObject().SetActive(false);
}

Task<> SceneUIAvatarItem::SetAvatarFrame(std::string path) {
    if (!AvatarFrame) co_return;
    auto picture = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(path);
    // The image is tested again, as it may have gone during the wait.
    if (!picture || !AvatarFrame) co_return;
    AvatarFrame->Sprite = picture;
    AvatarFrame->GetObject().SetActive(true);
}
void SceneUIAvatarItem::HideAvatarFrame() {
    if (AvatarFrame) AvatarFrame->GetObject().SetActive(false);
}

}  // namespace Game
