// Settling a ranking by hand is for its makers; here each settles by itself.
#include "Game/Server/DataModels/RankEvent.h"
#include "GameServer/Service.h"

namespace GameServer {

REGISTER(Answers(ServerHttpApi::SettleRankEvent, [](Call&, const auto&) -> ResultEmpty {
    throw Refusal(ServerErrorCodes::EventNotExistOrInactive, "it settles by itself");
}));

}  // namespace GameServer
