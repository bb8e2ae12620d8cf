// A real store tells the game server by itself what was bought. The test store does it with this operation.
#pragma once

#include <string>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct TestPurchaseRequest : ClientRequest {
    std::string ProductId, TransactionId;
    RECORD_FROM(TestPurchaseRequest, ClientRequest, ProductId, TransactionId)
};

namespace ServerHttpApi {
inline constexpr ServerOperation<TestPurchaseRequest, ResultEmpty> TellTestPurchase{"/store/TestPurchase"};
}  // namespace ServerHttpApi

}  // namespace Game
