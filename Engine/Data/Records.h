// Saves, loads and copies everything that has a field list (Engine/Core/Fields.h), alone or in lists, maps and
// optionals.
//
//     std::string saved = ToJsonText(profile);
//     FromJsonText(saved, profile);              // into the same object
//     Reward copy = DeepCopy(reward);
//
// What the list leaves out keeps its value in the target. References to scene objects and assets are never saved.
#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Json.h"

namespace Engine {

class TextLine;

// "rewards[2].amount must be a number": a value of the wrong kind, or a text that is no JSON.
class RecordError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class FieldNames {
    AsDeclared,
    Wire  // field names and map keys begin with a small letter, as the servers expect them
};

// A scene object or an asset, or a list, map or optional of them.
bool IsLink(const Type& type);

// Every field is written, an absent one as null, enums as numbers. Equal content gives equal bytes.
std::string ToJsonText(const Type& type, const void* value, FieldNames names = FieldNames::AsDeclared);
template <class T>
std::string ToJsonText(const T& value, FieldNames names = FieldNames::AsDeclared) {
    if constexpr (std::derived_from<T, Reflected>)
        return ToJsonText(value.GetType(), static_cast<const Reflected&>(value).Self(), names);
    else
        return ToJsonText(TypeOf<T>(), &value, names);
}

// Names match in any case and unknown ones are ignored. A field that is missing or null keeps what it has, but a null
// list, map or text becomes empty and a null optional absent. Lists and maps are replaced as a whole. Throws
// RecordError; the fields before the wrong one have then changed already.
void FromJson(const Json& json, const Type& type, void* value);
template <class T>
void FromJson(const Json& json, T& value) {
    if constexpr (std::derived_from<T, Reflected>)
        FromJson(json, value.GetType(), value.Self());
    else
        FromJson(json, TypeOf<T>(), &value);
}
void FromJsonText(std::string_view text, const Type& type, void* value);
template <class T>
void FromJsonText(std::string_view text, T& value) {
    if constexpr (std::derived_from<T, Reflected>)
        FromJsonText(text, value.GetType(), value.Self());
    else
        FromJsonText(text, TypeOf<T>(), &value);
}

// Nothing of the copy is shared with the original, except assets and the scene objects that handles name.
void CopyFields(const Type& type, const void* from, void* to);
template <class T>
T DeepCopy(const T& value) {
    T copy{};
    CopyFields(TypeOf<T>(), &value, &copy);
    return copy;
}

// Finds what a text in authored data refers to: a Reference or an Asset. False when there is no such thing. The value
// stays where it is as long as its record does, so that a name may also be looked up later.
using FindLink = std::function<bool(const Type& type, void* value, std::string_view name, const TextLine& line)>;

// Authored settings and table rows. Pairs set fields, and so do child lines that begin with a field's name; plain words
// fill the fields in their order. Names match in any case.
//
//     dish 24010007 "Grilled steak" price=12 needs=1,2,3 size=140x110
//         rewards                      a list: a line for each element, or the words of this line
//             1100200 50
//             id=1100300 amount=5
//         texts "Well, well" "Oh"
//         prices 7=12 30=40            a map
//         bubble color=#ff4d2b         a record
//
// In one value, commas part the elements and colons the fields: rewards=1100200:50,1100300:5. Mistakes are reported to
// the line's tree and leave the field as it was. The first firstWord words are the caller's own.
void FromText(const TextLine& line, size_t firstWord, const Type& type, void* value, const FindLink& find = {});
template <class T>
void FromText(const TextLine& line, size_t firstWord, T& value, const FindLink& find = {}) {
    if constexpr (std::derived_from<T, Reflected>)
        FromText(line, firstWord, value.GetType(), value.Self(), find);
    else
        FromText(line, firstWord, TypeOf<T>(), &value, find);
}

}  // namespace Engine
