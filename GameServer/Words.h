// The game's word filter, for what one player writes and others read.
#pragma once

#include <string>

namespace GameServer {

void LoadWords();  // on the main thread, before anybody asks
void RefuseBadWords(const std::string& text);

}  // namespace GameServer
