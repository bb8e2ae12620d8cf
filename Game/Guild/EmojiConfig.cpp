#include "Game/Guild/EmojiConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(EmojiConfig);

void EmojiEntry::OnRewarded(int, const Json&) const {
    NotBuilt("EmojiEntry::OnRewarded");
}

}  // namespace Game
