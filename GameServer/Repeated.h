// An answer may get lost, and then the same request comes again. Each that changes something has an id: what was answered
// to it is kept for a while, also over a restart, and given again. Of what a game calls a claim, it is known for long
// whether it was counted.
#pragma once

#include <optional>
#include <string>

namespace GameServer {

struct Call;
struct WebRequest;

std::optional<std::string> RememberedAnswer(Call& call, const WebRequest& request);
void Remember(Call& call, const WebRequest& request, const std::string& answer);  // in the transaction that it belongs to

}  // namespace GameServer
