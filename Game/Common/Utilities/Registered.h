// How a feature joins what everybody stands on, without being named there: its own .cpp file adds an entry before the
// game begins.
//
//     REGISTER(Badge{RedPointEventType::MainMailBtn, {SubjectType::ENET_MainMailBtn}, HasNewMail});
//
// Whoever owns the kind of entry reads Registered<Badge>::All(). The entries of different files come in no certain
// order.
#pragma once

#include <vector>

namespace Game {

template <class Entry>
class Registered {
public:
    explicit Registered(Entry entry) { Own().push_back(std::move(entry)); }
    static const std::vector<Entry>& All() { return Own(); }

private:
    static std::vector<Entry>& Own() {
        static auto& entries = *new std::vector<Entry>;
        return entries;
    }
};

#define REGISTERED_NAME(line) g_registered##line
#define REGISTER_ON(line, ...) static const ::Game::Registered REGISTERED_NAME(line)(__VA_ARGS__)
#define REGISTER(...) REGISTER_ON(__COUNTER__, __VA_ARGS__)

}  // namespace Game
