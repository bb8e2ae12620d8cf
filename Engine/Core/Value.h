// Any copyable value together with its exact type; may be empty. Asking for another type gives nothing: an int is no
// enum and no int64, and a derived record is not its base. Windows, triggers and events pass their arguments in it.
#pragma once

#include <any>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace Engine {

class Value {
public:
    Value() = default;
    template <class T>
        requires(!std::is_same_v<std::decay_t<T>, Value>)
    Value(T&& value) {  // NOLINT: converts
        using Plain = std::decay_t<T>;
        if constexpr (std::is_same_v<Plain, const char*> || std::is_same_v<Plain, char*>) {
            _content = std::string(value);
        } else if constexpr (!std::is_same_v<Plain, std::nullptr_t>) {
            _content = std::forward<T>(value);
        }
    }

    bool IsEmpty() const { return !_content.has_value(); }
    explicit operator bool() const { return _content.has_value(); }
    const std::type_info& Type() const { return _content.type(); }

    template <class T>
    bool Is() const {
        return _content.type() == typeid(T);
    }
    // The value itself when it is exactly a T, else null.
    template <class T>
    const T* As() const {
        return std::any_cast<T>(&_content);
    }
    template <class T>
    T* As() {
        return std::any_cast<T>(&_content);
    }
    template <class T>
    T Or(T other) const {
        const T* value = As<T>();
        return value ? *value : std::move(other);
    }

private:
    std::any _content;
};

}  // namespace Engine
