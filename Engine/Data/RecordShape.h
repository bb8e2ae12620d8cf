// What the readers and writers of records share: the typed way into a value, and a record's fields ready for searching.
// For the files beside this one only.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"

namespace Engine::RecordParts {

using Kind = Type::Kind;

template <class T>
const T& As(const Type& type) {
    return static_cast<const T&>(type);
}
template <class T>
T& In(void* value) {
    return *static_cast<T*>(value);
}
template <class T>
const T& In(const void* value) {
    return *static_cast<const T*>(value);
}

std::string StartSmall(std::string_view name);

// What readers and writers need of a record type, worked out once.
struct Shape {
    struct Member {
        const Field* Declared;
        const Type* Content;
        bool Saved;
        std::string Key, WireKey;  // as they stand in JSON: "Name":
    };
    std::vector<Member> Members;

    // Most texts hold the fields in their declared order, so the search begins where the last one ended.
    const Member* Find(std::string_view name, size_t& expected) const;
};
const Shape& ShapeOf(const RecordType& record);

}  // namespace Engine::RecordParts
