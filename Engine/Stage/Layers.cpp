/*
 * Translates between the names of layers that content uses and the numbers and bits that code
 * uses. Engine layers get numbers as their names are first asked for, while the list of sorting
 * layers is fixed. The two type descriptions at the end print and read both kinds as text for
 * authored fields.
 */
#include "Engine/Stage/Layers.h"

#include <vector>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

// The place in the list is the layer's number. Names are only added at the end, so a number once
// given out stays right.
std::vector<std::string>& LayerNames() {
    static auto& names = *new std::vector<std::string>{"Default"};
    return names;
}
// The order is the drawing order, from back to front.
const std::vector<std::string>& SortingNames() {
    static const auto& names = *new std::vector<std::string>{"Default", "OvProductLayer", "OvUILayer"};
    return names;
}
int IndexIn(const std::vector<std::string>& names, std::string_view name) {
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return static_cast<int>(i);
    return -1;
}

}  // namespace

// Asking is enough to register: the first new name gets 1, the next one 2. So numbers depend on
// the order of asking and hold for this run alone.
int Layers::Number(std::string_view name) {
    auto& names = LayerNames();
    int number = IndexIn(names, name);
    if (number >= 0) return number;
    // The limit is the width of LayerMask::Bits, one bit for each layer.
    if (names.size() == 32) {
        Log::Error("There are 32 layers already, so \"" + std::string(name) + "\" counts as Default");
        return 0;
    }
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string Layers::Name(int number) {
    // A negative number becomes a huge index here, so it fails the range check and is printed as a
    // number.
    auto index = static_cast<size_t>(number);
    return index < LayerNames().size() ? LayerNames()[index] : std::to_string(number);
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask{0};
    // With "UI" as layer 1, "Default" and "UI" give 1 | 2 = 3. Names not seen before are
    // registered on the way.
    for (std::string_view name : names) mask.Bits |= 1u << Layers::Number(name);
    return mask;
}

SortingLayer SortingLayer::Named(std::string_view name) {
    int number = IndexIn(SortingNames(), name);
    if (number < 0) Log::Error("There is no sorting layer \"" + std::string(name) + "\"; Layers.cpp lists them");
    return {std::max(number, 0)};
}
std::string SortingLayer::Name() const {
    auto index = static_cast<size_t>(Number);
    return index < SortingNames().size() ? SortingNames()[index] : "Default";
}

const Type& DescribeType<LayerMask>::Get() {
    static const TextType type = [] {
        TextType text(typeid(LayerMask));
        text.Print = [](const void* value) {
            const auto& mask = *static_cast<const LayerMask*>(value);
            // An empty mask prints as an empty text, which Read turns back into no layers.
            if (mask == LayerMask{}) return std::string("all");
            std::string names;
            for (int i = 0; i < 32; ++i)
                if (mask.Has(i)) names += (names.empty() ? "" : " ") + Layers::Name(i);
            return names;
        };
        text.Read = [](void* value, std::string_view names) {
            auto& mask = *static_cast<LayerMask*>(value);
            mask = names == "all" ? LayerMask{} : LayerMask{0};
            while (names != "all" && !names.empty()) {
                // For "Default UI" blank is 7: "Default" is taken and "UI" is left, which the next
                // turn takes whole. A blank at the very start is dropped, so doubled blanks do no
                // harm.
                size_t blank = names.find(' ');
                if (blank != 0) mask.Bits |= 1u << Layers::Number(names.substr(0, blank));
                names.remove_prefix(blank == std::string_view::npos ? names.size() : blank + 1);
            }
            return true;
        };
        return text;
    }();
    return type;
}

const Type& DescribeType<SortingLayer>::Get() {
    static const TextType type = [] {
        TextType text(typeid(SortingLayer));
        text.Print = [](const void* value) { return static_cast<const SortingLayer*>(value)->Name(); };
        text.Read = [](void* value, std::string_view name) {
            int number = IndexIn(SortingNames(), name);
            // Unlike Named, an unknown name leaves the value as it was and reports failure to the
            // caller.
            if (number >= 0) static_cast<SortingLayer*>(value)->Number = number;
            return number >= 0;
        };
        return text;
    }();
    return type;
}

}  // namespace Engine
