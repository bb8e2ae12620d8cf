// The platform's side of Http: it carries the requests out, and whatever it has to say it says on the main thread. Only
// the .cpp files of this folder include it.
#pragma once

#include "Engine/Data/Http.h"

namespace Engine::HttpTransfers {

void Begin(uint64_t id, HttpRequest request);  // Progress is set when somebody listens, but isn't for calling
void Cancel(uint64_t id);

// Http.cpp knows who waits for them.
void Progressed(uint64_t id, int64_t received, int64_t expected);
void Answered(uint64_t id, const HttpReply& reply);

}  // namespace Engine::HttpTransfers
