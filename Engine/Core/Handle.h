// The one way to refer to something that can be destroyed. A Handle may outlive its object: from then on it tests as
// absent, equals every other absent handle, and using it throws AbsentObject, which ends the one hook, task or callback
// that did it and never the game. Keep handles in members, captures and coroutine frames; keep raw pointers nowhere.
#pragma once

#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace Engine {

class AbsentObject : public std::runtime_error {
public:
    explicit AbsentObject(const std::type_info& type);
};

// The base of everything that can be destroyed. Whoever owns an object calls EndLife when it counts as gone; its memory
// may be freed later.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    bool IsAlive() const { return _slot != 0; }

protected:
    void EndLife();  // every handle is absent from now on; a second call does nothing

private:
    template <class T>
    friend class Handle;
    friend class LifeId;
    uint32_t _slot = 0;
    uint32_t _generation = 0;
};

// Identity of one life, without its type: a key for maps, and the owner of tasks, tweens, timers and listeners.
class LifeId {
public:
    constexpr LifeId() = default;
    LifeId(const Object& object) : _slot(object._slot), _generation(object._generation) {}  // NOLINT: converts
    LifeId(const Object* object) {  // NOLINT: converts
        if (object) *this = LifeId(*object);
    }

    bool IsAlive() const { return _slot != 0 && Generations()[_slot] == _generation; }
    bool IsSet() const { return _slot != 0; }  // named something once, alive or not
    constexpr bool operator==(const LifeId&) const = default;
    constexpr auto operator<=>(const LifeId&) const = default;
    uint64_t Number() const { return uint64_t{_slot} << 32 | _generation; }

private:
    friend class Object;
    static const uint32_t* Generations();
    uint32_t _slot = 0;
    uint32_t _generation = 0;
};

template <class T>
class Handle {
public:
    using Target = T;

    constexpr Handle() = default;
    constexpr Handle(std::nullptr_t) {}  // NOLINT: converts
    Handle(T* object) : _object(object) {  // NOLINT: converts
        if (!object) return;
        if constexpr (std::derived_from<T, Object>) {
            _life = LifeId(static_cast<const Object*>(object));
        } else {
            // An interface: the object behind it must be one that can be destroyed.
            _life = LifeId(dynamic_cast<const Object*>(object));
        }
    }
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Handle(const Handle<U>& other)  // NOLINT: converts
        : _object(other.Get()), _life(_object ? other.Life() : LifeId()) {}

    T* Get() const { return _life.IsAlive() ? _object : nullptr; }
    explicit operator bool() const { return _life.IsAlive(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!_life.IsAlive()) throw AbsentObject(typeid(T));
        return *_object;
    }
    LifeId Life() const { return _life; }

    // The same object as another class or interface; absent when it is none.
    template <class U>
    Handle<U> As() const {
        return Handle<U>(dynamic_cast<U*>(Get()));
    }

    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Handle& a, std::nullptr_t) { return !a; }
    friend bool operator==(const Handle& a, const T* b) { return a.Get() == b; }

private:
    T* _object = nullptr;
    LifeId _life;
};

}  // namespace Engine

template <>
struct std::hash<Engine::LifeId> {
    size_t operator()(Engine::LifeId id) const noexcept { return std::hash<uint64_t>()(id.Number()); }
};
template <class T>
struct std::hash<Engine::Handle<T>> {
    size_t operator()(const Engine::Handle<T>& handle) const noexcept {
        return std::hash<Engine::LifeId>()(handle.Life());
    }
};
