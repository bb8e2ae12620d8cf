#include "Game/Common/Avatar/CommonAvatarItem.h"

#include "Engine/Data/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(CommonAvatarItem);

Handle<CommonAvatarItem> CommonAvatarItem::CreateInstance() {
    return UIPackage::Create<CommonAvatarItem>("ui://CommonResUIPackage/CommonAvatar");
}

void CommonAvatarItem::SetParent(Handle<UIObject> placeholder) {
    Handle<UIComponent> parent = placeholder->Parent();
    parent->Insert(this, parent->IndexOf(*placeholder) + 1);
    SetScale(placeholder->Width() / Width());
    SetPosition(placeholder->Position());
}

Task<> CommonAvatarItem::SetAvatar(std::string userId, std::string avatarUrl) {
    if (userId == LoginUtils::GetBackendId()) return SetSelfAvatar();
    const int request = ++_request;
    SetUnknownAvatar();
    if (auto id = ReadInt64(avatarUrl)) {
        const AvatarEntry* row = Config<AvatarConfig>().QueryById(static_cast<int>(*id));
        if (!row) return {};
        return row->IsAnimated ? ShowAnimated(row->Id, request) : ShowBuiltIn(std::to_string(row->Id), request);
    }
    ShowFile(AvatarHelper::GetAvatarSavePath(userId));
    return ShowFetched(std::move(userId), std::move(avatarUrl), request);
}

Task<> CommonAvatarItem::ShowFetched(std::string userId, std::string avatarUrl, int request) {
    co_await AvatarHelper::CheckDownloadAvatar(userId, avatarUrl);
    if (request == _request) ShowFile(AvatarHelper::GetAvatarSavePath(userId));
}

Task<> CommonAvatarItem::SetSelfAvatar(bool isReplacementMaterial) {
    return SetAvatar(Profile<PlayerProfile>()->AvatarId, isReplacementMaterial);
}

Task<> CommonAvatarItem::SetAvatar(int avatarId, bool) {
    const int request = ++_request;
    const std::string own = AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix);
    switch (static_cast<AvatarType>(avatarId)) {
        case AvatarType::Facebook:
        case AvatarType::Download:
            if (ShowFile(AvatarHelper::GetAvatarSavePath(LoginUtils::GetBackendId()))) return {};
            [[fallthrough]];
        case AvatarType::Custom:
            if (!ShowFile(own)) Show(AvatarHelper::GetDefaultCustomAvatarUrl());
            return {};
        default: break;
    }
    const DataEntry* row = PersistentObjectLocator::Get<GameConfig>().QueryById(avatarId);
    if (const auto* pet = dynamic_cast<const PetEntry*>(row))
        return ShowFile(AvatarHelper::AvatarPath(pet->ArtResources)) ? Task<>()
                                                                     : ShowBuiltIn(pet->ArtResources, request);
    SetUnknownAvatar();
    const auto* avatar = dynamic_cast<const AvatarEntry*>(row);
    if (!avatar) return {};
    return avatar->IsAnimated ? ShowAnimated(avatarId, request) : ShowBuiltIn(std::to_string(avatarId), request);
}

void CommonAvatarItem::SetUnknownAvatar() {
    Show(AvatarHelper::GetUnknownAvatarUrl());
}

void CommonAvatarItem::Show(std::shared_ptr<Texture> picture) {
    auto loader = Need<UILoader>("Avatar/LoaderAvatar");
    loader->SetTexture(std::move(picture));
    loader->SetVisible(true);
    Need("Avatar/GraphAvatar")->SetVisible(false);
}
void CommonAvatarItem::Show(const std::string& url) {
    auto loader = Need<UILoader>("Avatar/LoaderAvatar");
    loader->SetUrl(url);
    loader->SetVisible(true);
    Need("Avatar/GraphAvatar")->SetVisible(false);
}
bool CommonAvatarItem::ShowFile(const std::string& path) {
    std::shared_ptr<Texture> picture = AvatarHelper::LoadAvatar(path);
    if (picture) Show(picture);
    return picture != nullptr;
}

Task<> CommonAvatarItem::ShowBuiltIn(std::string suffix, int request) {
    std::string url = co_await AvatarHelper::GetLocalStaticAvatarUrl(suffix);
    if (!url.empty() && request == _request) Show(url);
}

Task<> CommonAvatarItem::ShowAnimated(int id, int request) {
    auto place = Need<UIHolder>("Avatar/GraphAvatar");
    auto figure = co_await ToolkitUtils::CreateObjectToGoWrapper("Avatar/Prefabs/" + std::to_string(id), place, 100);
    if (!figure || request != _request) co_return;
    place->SetVisible(true);
    Need("Avatar/LoaderAvatar")->SetVisible(false);
}

// Frames

void CommonAvatarItem::SetAvatarFrame(int id, bool hideDefaultFrame) {
    auto frame = Need<UILoader>("LoaderFrame");
    if (id == 0 && hideDefaultFrame) return HideAvatarFrame();
    std::string url = "ui://CommonResUIPackage/AvatarFrame_" + std::to_string(id);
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
    if (isShow) ground->SetUrl(url);
    ground->SetVisible(isShow);
}
void CommonAvatarItem::SetMaskRadius(int radius) {
    auto mask = Need<UIGraph>("Avatar/AvatarMask");
    const float corner = static_cast<float>(radius);
    mask->DrawRoundRect(0, Black, White, {corner, corner, corner, corner});
}

}  // namespace Game
