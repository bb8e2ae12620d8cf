// The ways in which a level can be lost, each with what is said about it and what cures it.
#pragma once

namespace Game {

enum class EffectType : int;
enum class LevelResult : int;

struct LevelFailure {
    LevelResult Result;
    const char* Limit;  // the picture of the limit that was broken; null for a goal that was missed
    const char* Text;
    EffectType Cure;
};

const LevelFailure* FindFailure(LevelResult result);  // null for all other results
const char* BrokenLimit(LevelResult result);          // the picture, or null

}  // namespace Game
