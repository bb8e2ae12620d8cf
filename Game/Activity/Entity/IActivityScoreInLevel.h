// An event whose score comes from levels: some customers carry its badge.
#pragma once

#include <string>

namespace Game {

class IActivityScoreInLevel {
public:
    virtual ~IActivityScoreInLevel() = default;
    virtual std::string GetActivityName() const = 0;
    virtual bool ShowScoreInGame() const { return true; }
    virtual bool CheckCreateScore(float initialMoodRate) = 0;  // whether this customer gets one
};

}  // namespace Game
