/*
 * Puts a still picture or an animated figure into one layout, with a frame around it and a ground
 * behind it. The choice between the two is made by AvatarChoice, which reaches this class through
 * the overridden methods. Loader and graph share the same spot, so whichever is filled is shown
 * and the other is hidden.
 */
#include "Game/Common/Avatar/CommonAvatarItem.h"

#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(CommonAvatarItem);

Handle<CommonAvatarItem> CommonAvatarItem::CreateInstance() {
    return UIPackage::Create<CommonAvatarItem>("ui://CommonResUIPackage/CommonAvatar");
}

void CommonAvatarItem::SetParent(Handle<UIObject> placeholder) {
    Handle<UIComponent> parent = placeholder->Parent();
    // One place after the placeholder in the parent's order, hence drawn above it. The width alone
    // sets the scale, for both directions: a placeholder 110 wide and an item 220 wide give 0.5,
    // whatever the heights are.
    parent->Insert(this, parent->IndexOf(*placeholder) + 1);
    SetScale(placeholder->Width() / Width());
    SetPosition(placeholder->Position());
}

void CommonAvatarItem::Show(std::shared_ptr<Texture> picture) {
    auto loader = Need<UILoader>("Avatar/LoaderAvatar");
    loader->SetTexture(std::move(picture));
    loader->SetVisible(true);
    Need("Avatar/GraphAvatar")->SetVisible(false);
}
void CommonAvatarItem::Show(std::string url) {
    auto loader = Need<UILoader>("Avatar/LoaderAvatar");
    loader->SetUrl(std::move(url));
    loader->SetVisible(true);
    Need("Avatar/GraphAvatar")->SetVisible(false);
}

bool CommonAvatarItem::IsPictureComing() const {
    return Need<UILoader>("Avatar/LoaderAvatar")->IsLoading();
}

Task<Handle<SceneObject>> CommonAvatarItem::MakeAnimated(std::string address) {
    // The figure is made without a parent here; the holder takes it up once it is shown.
    return AssetsManager::Instance().LoadAndInstanceAsync(std::move(address));
}
void CommonAvatarItem::ShowAnimated(Handle<SceneObject> figure) {
    auto place = Need<UIGraph>("Avatar/GraphAvatar");
    place->SetContent(new UIHolder(figure));
    place->SetVisible(true);
    Need("Avatar/LoaderAvatar")->SetVisible(false);
}

// Frames

void CommonAvatarItem::SetAvatarFrame(int id, bool hideDefaultFrame) {
    auto frame = Need<UILoader>("LoaderFrame");
    // Id 0 is the default frame, which a caller may ask to leave out; other ids are shown
    // regardless of the flag.
    if (id == 0 && hideDefaultFrame) return HideAvatarFrame();
    std::string url = "ui://CommonResUIPackage/AvatarFrame_" + std::to_string(id);
    // A positive id without a picture of its own gets the common one. For 0 or less there is no
    // such substitute, and the loader keeps the address it had.
    if (!UIPackage::Exists(url) && id > 0) url = "ui://CommonResUIPackage/AvatarFrame_CommonGolder";
    if (UIPackage::Exists(url)) frame->SetUrl(url);
    frame->SetVisible(true);
}
void CommonAvatarItem::SetSelfAvatarFrame(bool hideDefaultFrame) {
    SetAvatarFrame(Profile<PlayerProfile>()->AvatarFrame, hideDefaultFrame);
}
void CommonAvatarItem::HideAvatarFrame() {
    Need("LoaderFrame")->SetVisible(false);
}
void CommonAvatarItem::SetAvatarBg(const std::string& url, bool isShow) {
    auto ground = Need<UILoader>("Avatar/LoaderBg");
    // The address counts for showing alone; when hiding, the loader keeps its former one.
    if (isShow) ground->SetUrl(url);
    ground->SetVisible(isShow);
    Need("AvatarBg_Shadow")->SetVisible(isShow);  // without a ground it would look like a second head
}
void CommonAvatarItem::SetMaskRadius(int radius) {
    auto mask = Need<UIGraph>("Avatar/AvatarMask");
    const float corner = static_cast<float>(radius);
    mask->DrawRoundRect(0, Black, White, {corner, corner, corner, corner});
}

}  // namespace Game
