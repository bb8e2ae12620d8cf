// Questions about short lists, such as a dish's ingredients. None of them changes its arguments.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Game/Engine.h"

namespace Game::ListExtensions {

template <class T>
bool IsNullOrEmpty(const std::vector<T>& list) {
    return list.empty();
}
// True when the index CAN be used. The name reads the other way.
template <class T>
bool IsInvalidIndex(const std::vector<T>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size());
}

// Every element of target is in the list, however often it stands there.
template <class T>
bool IsContainsAll(const std::vector<T>& list, const std::vector<T>& target) {
    return std::all_of(target.begin(), target.end(),
                       [&](const T& each) { return std::find(list.begin(), list.end(), each) != list.end(); });
}
// The same, and each element of the list serves only once.
template <class T>
bool IsTrueContainsAll(std::vector<T> list, const std::vector<T>& target) {
    return std::all_of(target.begin(), target.end(), [&](const T& each) {
        auto found = std::find(list.begin(), list.end(), each);
        if (found == list.end()) return false;
        list.erase(found);
        return true;
    });
}

// The same elements equally often, in any order.
inline bool SameAs(const std::vector<int>& a, const std::vector<int>& b) {
    return a.size() == b.size() && IsTrueContainsAll(b, a);
}
inline bool SameAs(const std::vector<int>& a, const std::vector<std::string>& b) {
    std::vector<std::string> texts;
    for (int number : a) texts.push_back(std::to_string(number));
    return a.size() == b.size() && IsTrueContainsAll(b, texts);
}

// Varied, but some orders are likelier than others; Random::Shuffle is fair.
template <class T>
std::vector<T> RandomSort(const std::vector<T>& list) {
    std::vector<T> sorted;
    for (const T& each : list) sorted.insert(Random::Shared().Coin() ? sorted.end() : sorted.begin(), each);
    return sorted;
}

}  // namespace Game::ListExtensions
