// Records as bytes that load at once, for what a build has read of authored texts and found right. The bytes name their
// fields: a program that is older or newer than they are skips what it doesn't know and keeps its defaults for the
// rest. References to scene objects and assets are left out, as in saves.
#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Fields.h"

namespace Engine {

std::string Pack(const Type& type, const void* value);               // equal content gives equal bytes
void Unpack(std::string_view bytes, const Type& type, void* value);  // throws RecordError when they are damaged

template <class T>
std::string Pack(const T& value) {
    return Pack(TypeOf<T>(), &value);
}
template <class T>
void Unpack(std::string_view bytes, T& value) {
    Unpack(bytes, TypeOf<T>(), &value);
}

}  // namespace Engine
