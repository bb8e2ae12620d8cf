// A plain manager that exists once, made at its first use.
#pragma once

namespace Game {

template <class T>
class Singleton {
public:
    static T& Instance() {
        // Made under a lock; a constructor that fails leaves it unmade, and the next call tries again.
        static T& instance = *new T;
        return instance;
    }

protected:
    Singleton() = default;
    ~Singleton() = default;
};

}  // namespace Game
