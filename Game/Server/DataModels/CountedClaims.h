// What became of requests whose answers the game never heard. It names them by their own ids (Game/Claims).
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

inline constexpr std::string_view ClaimPrefix = "claim-";  // of such an id, which the server remembers for long

struct GetCountedClaimsRequest : ClientRequest {
    std::vector<std::string> Ids;
    RECORD_FROM(GetCountedClaimsRequest, ClientRequest, Ids)
};

// Whatever isn't among them hasn't been done and never will be, even if its request still arrives.
struct GetCountedClaimsResult {
    std::vector<std::string> Counted;
    RECORD(GetCountedClaimsResult, Counted)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetCountedClaimsRequest, GetCountedClaimsResult> GetCountedClaims{
    "/claim/GetCountedClaims"};
}  // namespace ServerHttpApi

}  // namespace Game
