// A timed event as the game server knows it, said by the event itself: its name and the record that its configuration
// is. GameServer/Calendar.txt says when it takes place.
//
//     REGISTER(EventKind::Of<SoupProfile, SoupConfig>());  // SoupConfig stands under `config` in the calendar
//     REGISTER(EventKind::Of<SoupProfile>());              // there is nothing to configure
#pragma once

#include <functional>
#include <string>

#include "Engine/Data/Records.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct EventKind {
    std::function<std::string()> Name;
    std::string (*ReadConfig)(const Engine::TextLine& line) = nullptr;  // as the game gets it, in JSON

    template <class Profile, class Config = void>
    static EventKind Of() {
        return {[] { return Profile().GetActivityName(); }, Reader<Config>()};
    }
    // Without a profile.
    template <class Config = void>
    static EventKind Named(const char* name) {
        return {[name] { return std::string(name); }, Reader<Config>()};
    }

private:
    template <class Config>
    static auto Reader() -> std::string (*)(const Engine::TextLine&) {
        if constexpr (std::is_void_v<Config>)
            return nullptr;
        else
            return [](const Engine::TextLine& line) {
                Config config;
                Engine::FromText(line, 1, config);
                return Engine::ToJsonText(config, Engine::FieldNames::Wire);
            };
    }
};

}  // namespace Game
