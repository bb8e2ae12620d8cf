// A request for hearts in the guild's inbox: who has helped, and which hearts still wait to be taken.
#pragma once

#include <functional>
#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonAvatarItem;
struct TeamMessage;

// The place of one helper.
class CompHelpPlayer : public UIComponent {
public:
    void Initialize(const std::string& userId, bool isClaimed);
    void Clear();

private:
    Handle<CommonAvatarItem> _avatar;
};

class CompGuildHelpItem : public UIComponent {
public:
    using Claim = std::function<void(int msgId, Handle<UIObject> source)>;  // hearts fly from the source
    void Initialize(const TeamMessage& message, Claim claim);
};

}  // namespace Game
