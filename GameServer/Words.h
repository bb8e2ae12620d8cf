// The game's word filter, for what one player writes and others read.
#pragma once

#include <string>

namespace GameServer {

void LoadWords();  // on the main thread, before anybody asks
void RefuseBadWords(const std::string& text);
void RefuseNoName(const std::string& text);  // nothing that others could see, or that changes the text beside it

}  // namespace GameServer
