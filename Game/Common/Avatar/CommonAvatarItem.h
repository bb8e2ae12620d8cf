// A player's picture with its frame, wherever one is shown. It is put over a placeholder of the window's layout:
//
//     Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
//     avatar->SetParent(row->Need("GraphAvatar"));
//     avatar->SetAvatar(member.UserId, member.AvatarUrl).Detach();
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Avatar/AvatarChoice.h"

namespace Game {

class CommonAvatarItem : public UIComponent, public AvatarChoice {
public:
    static Handle<CommonAvatarItem> CreateInstance();
    void SetParent(Handle<UIObject> placeholder);  // takes its place, above it

    void SetAvatarFrame(int id, bool hideDefaultFrame);
    void SetSelfAvatarFrame(bool hideDefaultFrame);
    void HideAvatarFrame();
    void SetAvatarBg(const std::string& url, bool isShow);
    void SetMaskRadius(int radius);  // of the picture's corners

protected:
    LifeId Owner() const override { return LifeId(*this); }
    void Show(std::shared_ptr<Texture> picture) override;
    void Show(std::string url) override;
    bool IsPictureComing() const override;
    Task<Handle<SceneObject>> MakeAnimated(std::string address) override;
    void ShowAnimated(Handle<SceneObject> figure) override;
};

}  // namespace Game
