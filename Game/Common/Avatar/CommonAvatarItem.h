// A player's picture with its frame, wherever one is shown. It is put over a placeholder of the window's layout:
//
//     Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
//     avatar->SetParent(row->Need("GraphAvatar"));
//     avatar->SetAvatar(member.UserId, member.AvatarUrl).Detach();
//
// The latest request wins, also when an earlier picture arrives later.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class Texture;
}

namespace Game {

class CommonAvatarItem : public UIComponent {
public:
    static Handle<CommonAvatarItem> CreateInstance();
    void SetParent(Handle<UIObject> placeholder);  // takes its place, above it

    Task<> SetAvatar(std::string userId, std::string avatarUrl);        // anybody's
    Task<> SetAvatar(int avatarId, bool isReplacementMaterial = true);  // the player's own, a built-in one or a pet's
    Task<> SetSelfAvatar(bool isReplacementMaterial = true);
    void SetUnknownAvatar();

    void SetAvatarFrame(int id, bool hideDefaultFrame);
    void SetSelfAvatarFrame(bool hideDefaultFrame);
    void HideAvatarFrame();
    void SetAvatarBg(const std::string& url, bool isShow);
    void SetMaskRadius(int radius);  // of the picture's corners

private:
    void Show(std::shared_ptr<Texture> picture);
    void Show(const std::string& url);
    bool ShowFile(const std::string& path);  // false when there is none
    Task<> ShowFetched(std::string userId, std::string avatarUrl, int request);
    Task<> ShowBuiltIn(std::string suffix, int request);
    Task<> ShowAnimated(int id, int request);

    int _request = 0;
};

}  // namespace Game
