// A plain manager that exists once, made at its first use. It belongs to the session: the next player gets a new one.
#pragma once

#include <atomic>
#include <mutex>

#include "Game/Common/Utilities/Session.h"

namespace Game {

template <class T>
class Singleton {
public:
    static T& Instance() {
        if (T* instance = _instance.load(std::memory_order_acquire)) return *instance;
        return Make();
    }

protected:
    Singleton() = default;
    ~Singleton() = default;

private:
    // A constructor that fails leaves it unmade, and the next call tries again.
    static T& Make() {
        static std::recursive_mutex making;
        std::lock_guard lock(making);
        if (!_instance) {
            _instance = new T;
            Session::OnEnd([] { delete _instance.exchange(nullptr); });
        }
        return *_instance;
    }
    static inline std::atomic<T*> _instance;
};

}  // namespace Game
