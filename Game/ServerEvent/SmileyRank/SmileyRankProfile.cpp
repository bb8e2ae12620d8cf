#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

REGISTER_CLASS(SmileyRankProfile);

}  // namespace Game
