/*
 * Keeps the remotely configured hours, odds and limits of the spiders' visits, and rolls the dice
 * for a level. SetSpiderData overwrites the fields and saves them. GetSpiders and
 * CheckCanShowSpider ask CheckIsActive before they roll, so outside the event neither yields a
 * spider.
 */
#include "Game/Activity/LittleSpider/LittleSpiderProfile.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"

namespace Game {

REGISTER_CLASS(LittleSpiderProfile);
REGISTER(UncountedProfile{LittleSpiderProfile::SimpleName});

// Numbers come as such or as texts.
static float NumberOf(const Json& value) {
    // A text that can't be read as a number counts as 0.
    return value.IsNumber() ? static_cast<float>(value.AsDouble()) : ReadFloat(value.AsText()).value_or(0);
}

void LittleSpiderProfile::SetSpiderData(const Json& value) {
    constexpr float Most = 20;
    StartTime = value["startTime"].AsText();
    EndTime = value["endTime"].AsText();
    PropId = static_cast<int>(value["propId"].IsNumber() ? value["propId"].AsInt()
                                                         : ReadInt(value["propId"].AsText()).value_or(0));
    SpiderOccurrenceProbability = NumberOf(value["SpiderOccurrenceProbability"]);
    ProbabilityOfCarryingItems = NumberOf(value["ProbabilityOfCarryingItems"]);
    // Clamped before the cast, which bounds the loop in GetSpiders: 50 becomes 20, -3 becomes 0.
    MaximumNumberOfSpidersPerLevel =
        static_cast<int>(std::clamp(NumberOf(value["MaximumNumberOfSpidersPerLevel"]), 0.0f, Most));
    SpiderAppearanceCooldownTime = static_cast<int>(NumberOf(value["SpiderAppearanceCooldownTime"]));
    SaveToCache();
}

bool LittleSpiderProfile::CheckIsActive() const {
    auto secondsUntil = [](const std::string& date) {
        return TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(date));
    };
    // Without an end there is no event, and no date is converted. The start second already counts,
    // the end second doesn't.
    return !EndTime.empty() && secondsUntil(EndTime) > 0 && secondsUntil(StartTime) <= 0 &&
           AssetUpdateHelper::Instance().IsExistsAsset("Label_Spider");
}

std::vector<bool> LittleSpiderProfile::GetSpiders() const {
    std::vector<bool> spiders;
    if (!CheckIsActive()) return spiders;
    // A slot is rolled first for whether a spider comes, and only then for its booster. With 5
    // slots and odds of 0.4 the result has 2 entries on average; it may be empty.
    for (int i = 0; i < MaximumNumberOfSpidersPerLevel; ++i)
        if (Random::Shared().Ratio() <= SpiderOccurrenceProbability)
            spiders.push_back(Random::Shared().Ratio() <= ProbabilityOfCarryingItems);
    return spiders;
}

bool LittleSpiderProfile::CheckCanShowSpider() const {
    return CheckIsActive() && Random::Shared().Coin();
}

}  // namespace Game
