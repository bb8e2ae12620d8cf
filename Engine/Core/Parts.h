// A large class made of members with one job each. Content sees none of that: it writes the parts' fields as if they
// were the owner's own.
//
//     class Looks {                       // a part: an ordinary record
//         ...
//         RECORD(Looks, Frames, Speed)
//     };
//     class Lamp : public Component {
//     public:
//         Looks Shine;
//         CLASS(Lamp, Component, Price)
//         PARTS_AND_OPERATIONS(Lamp, (Shine), TurnOn, TurnOff)
//     };
#pragma once

#include <bit>

#include "Engine/Core/Fields.h"

namespace Engine::FieldParts {

template <class Owner, class Part>
void AddPart(RecordType& owner, Part Owner::* member) {
    const auto place = std::bit_cast<std::ptrdiff_t>(member);  // which is all that it holds
    for (Field field : Part::DescribeRecord().Fields) {
        field.Shift += place;
        owner.Add(field);
    }
}

}  // namespace Engine::FieldParts

#define ENGINE_ADD_PART(name) ::Engine::FieldParts::AddPart<Described>(list.Record, &Described::name);
#define ENGINE_UNWRAP(...) __VA_ARGS__

// Beside CLASS, instead of OPERATIONS.
#define PARTS_AND_OPERATIONS(Name, Parts, ...)                               \
public:                                                                      \
    using OperationsOf = Name;                                               \
    template <class Described>                                               \
    static void AddOperations(::Engine::FieldParts::List<Described>& list) { \
        ENGINE_EACH(ENGINE_ADD_PART, ENGINE_UNWRAP Parts)                    \
        ENGINE_EACH(ENGINE_ADD_OPERATION, __VA_ARGS__)                       \
    }
