// The two kinds of named layers. An engine layer belongs to an object and decides which cameras see it; a sorting layer
// belongs to a renderer and decides what is drawn over what. Content names both by text.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "Engine/Core/Fields.h"

namespace Engine {

// There is room for 32 engine layers; a new name gets the next free number. "Default" is 0.
namespace Layers {
int Number(std::string_view name);
std::string Name(int number);
}  // namespace Layers

// Some of the engine layers; all of them unless said otherwise. Written as "all" or "Default UI".
struct LayerMask {
    uint32_t Bits = ~0u;

    static LayerMask Of(std::initializer_list<std::string_view> names);
    bool Has(int layer) const { return Bits >> (layer & 31) & 1; }
    bool operator==(const LayerMask&) const = default;
};

// From back to front: "Default", "OvProductLayer", "OvUILayer".
struct SortingLayer {
    int Number = 0;

    static SortingLayer Named(std::string_view name);  // an unknown name is logged and counts as "Default"
    std::string Name() const;
    bool operator==(const SortingLayer&) const = default;
};

template <>
struct DescribeType<LayerMask> {
    static const Type& Get();
};
template <>
struct DescribeType<SortingLayer> {
    static const Type& Get();
};

}  // namespace Engine
