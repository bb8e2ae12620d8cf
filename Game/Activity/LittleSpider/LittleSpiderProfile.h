// When little spiders visit levels, and what they bring. The remote configuration says so; the last word counts until
// the next one.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Engine {
class Json;
}

namespace Game {

class LittleSpiderProfile : public PersistentScriptableObject {
public:
    std::string StartTime, EndTime;
    int PropId = 0;  // the booster that some of them carry
    float SpiderOccurrenceProbability = 0, ProbabilityOfCarryingItems = 0;
    int MaximumNumberOfSpidersPerLevel = 0;
    int SpiderAppearanceCooldownTime = 0;  // seconds between two

    void SetSpiderData(const Json& value);
    bool CheckIsActive() const;
    std::vector<bool> GetSpiders() const;  // of one level: true carries the booster
    bool CheckCanShowSpider() const;       // every second time that one could come

    CLASS(LittleSpiderProfile, PersistentScriptableObject, StartTime, EndTime, PropId, SpiderOccurrenceProbability,
          ProbabilityOfCarryingItems, MaximumNumberOfSpidersPerLevel, SpiderAppearanceCooldownTime)
};

}  // namespace Game
