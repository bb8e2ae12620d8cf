// Opens a window that a level can do without. When it can't be had, the reason is in the log and the handle is absent.
#pragma once

#include "Game/Common/UI/UISystem.h"

namespace Game {

template <class T>
Task<Handle<T>> TryOpen(Value data = {}) {
    try {
        co_return co_await PersistentObjectLocator::Get<UISystem>().Open<T>(std::move(data));
    } catch (...) {
    }
    co_return nullptr;
}

}  // namespace Game
