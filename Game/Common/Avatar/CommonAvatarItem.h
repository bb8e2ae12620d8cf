// A player's picture with its frame, wherever one is shown.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Engine.h"

namespace Game {

class CommonAvatarItem : public UIComponent {
public:
    static Handle<CommonAvatarItem> CreateInstance() {  // absent until it is built
        NotBuilt("CommonAvatarItem::CreateInstance");
        return nullptr;
    }
    void SetParent(Handle<UIObject>) { NotBuilt("CommonAvatarItem::SetParent"); }  // takes that place
    Task<> SetAvatar(int, bool) {  // an avatar's id, and whether its materials are its own
        NotBuilt("CommonAvatarItem::SetAvatar");
        return {};
    }
    Task<> SetSelfAvatar(bool) {  // the player's own
        NotBuilt("CommonAvatarItem::SetSelfAvatar");
        return {};
    }
    void SetMaskRadius(int) { NotBuilt("CommonAvatarItem::SetMaskRadius"); }  // of the picture's corners
    void HideAvatarFrame() { NotBuilt("CommonAvatarItem::HideAvatarFrame"); }
    void SetAvatarBg(std::string, bool) { NotBuilt("CommonAvatarItem::SetAvatarBg"); }  // its URL, and whether it shows
};

}  // namespace Game
