// Two ways to end what the story view animates early: stop now and leave everything as it is, or jump to the end.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct CancellationToken {
    CancellationToken() = default;                                        // never cancelled
    CancellationToken(CancelSource asap) : ASAPToken(std::move(asap)) {}  // NOLINT: converts
    CancellationToken(CancelSource asap, CancelSource lazy) : ASAPToken(std::move(asap)), LazyToken(std::move(lazy)) {}

    bool CancellationRequested() const { return ASAPToken.IsCancelled() || LazyToken.IsCancelled(); }
    bool CancelASAP() const { return ASAPToken.IsCancelled(); }
    bool CancelLazy() const { return LazyToken.IsCancelled() && !ASAPToken.IsCancelled(); }
    CancelSource CreateLinkedTokenSource() const { return CancelSource::LinkedTo(ASAPToken, LazyToken); }

    CancelSource ASAPToken, LazyToken;
};

}  // namespace Game
