// The pictures that the player can send to his guild, set by set. A tap on one sends it.
#pragma once

#include <functional>
#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

enum class EmojiGroup : int;

class CompEmojiList : public UIComponent {
public:
    using Send = std::function<void(std::string emoji)>;
    void Initialize(Send send);  // and shows the first set
    void RefreshKindList();
    void RefreshEmojiList(EmojiGroup group);

private:
    Send _send;
};

}  // namespace Game
