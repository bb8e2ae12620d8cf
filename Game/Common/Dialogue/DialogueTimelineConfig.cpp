#include "Game/Common/Dialogue/DialogueTimelineConfig.h"

namespace Game {

REGISTER_CLASS(DialogueTimelineConfig);

}  // namespace Game
