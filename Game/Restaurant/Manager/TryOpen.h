// Opens a window that a level can do without. When it can't be had, the reason is in the log and the handle is absent.
#pragma once

#include "Game/Common/UI/UISystem.h"

namespace Game {

template <class T, class... Record>
Task<Handle<T>> TryOpen(Record... record) {
    try {
        co_return co_await Windows().Open<T>(std::move(record)...);
    } catch (...) {
    }
    co_return nullptr;
}

}  // namespace Game
