/*
 * Fetches named rules as JSON, files each under the moment that sets it off, and fires them when
 * those moments come. Initialize subscribes to level results and scene changes and starts the
 * first fetch, whose text goes through ApplyRemoteSettings to Apply, which fills _eventTriggers.
 * Trigger counts a moment and hands the stored value of each rule that is due to its registered
 * RemoteRule.
 */
#include "Game/Common/RemoteConfig/RemoteConfigManager.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Http.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"

namespace Game {

static constexpr const char* Delivered = "Assets/Game/Common/RemoteConfig.json";

Task<> RemoteConfigManager::Initialize() {
    // A second call would otherwise subscribe again and count each level result twice.
    if (std::exchange(_isInitialized, true)) return {};
    using namespace MessageKey;
    Messages().RegisterMessage(LevelManager_LevelComplete, this, [this] { Trigger(RemoteTrigger::MissionCompletion); });
    Messages().RegisterMessage(LevelManager_GameFailed, this, [this] { Trigger(RemoteTrigger::MissionFailed); });
    OnGoToScene(this, [this](const std::string&) { FetchRemoteConfig().Detach(); });
    FetchRemoteConfig().Detach();
    return {};
}

// Getting the values

static Task<std::string> Fetch() {
    const std::string address = Settings::Get("RemoteConfig");
    if (!address.empty()) {
        HttpReply reply = co_await Http::Fetch(Http::Get(address));
        // A failed request yields an empty text, which leaves the values already applied in force;
        // the delivered file is read only when no address is set.
        if (!reply.IsDone()) Log::Warn("The remote configuration can't be had: " + reply.Error);
        co_return reply.IsDone() ? reply.Body : "";
    }
    auto values = co_await AssetPackage::Default().Load<BytesAsset>(Delivered);
    co_return values ? values->Bytes : "";
}

Task<> RemoteConfigManager::FetchRemoteConfig() {
    constexpr double SecondsValid = 180;
    // Each change of scene calls this, so it lets one request run at a time and asks for nothing
    // while the last text is fresh.
    if (_isFetching || Clock::UnscaledTime() < _askAgainAt) co_return;
    _isFetching = true;
    std::string text = co_await Fetch();
    _isFetching = false;
    if (text.empty()) co_return;
    // Set only after a text has come, so a failed request may be repeated at the next change of
    // scene. A text received at 100 seconds holds until 280, even if it then can't be parsed.
    _askAgainAt = Clock::UnscaledTime() + SecondsValid;
    std::string error;
    if (auto values = Json::TryParse(text, &error))
        ApplyRemoteSettings(*values);
    else
        Log::Error("The remote configuration can't be read: " + error);
}

// Understanding them

static int ReadNumber(const Json& value, const char* name) {
    const Json& number = value[name];
    // Both 3 and "3" are accepted; text that isn't a whole number throws, which ends
    // ApplyRemoteSettings.
    if (number.IsNumber()) return static_cast<int>(number.AsInt());
    if (std::optional<int32_t> read = ReadInt(number.AsText())) return *read;
    throw std::runtime_error(std::string(name) + " must be a whole number");
}

static const RemoteRule* RuleOf(const std::string& key) {
    // Several keys can share one rule: "Offer_2" finds the rule "Offer", and a key without an
    // underscore is taken whole.
    const std::string name = key.substr(0, key.find('_'));
    const auto& rules = Registered<RemoteRule>::All();
    auto rule = std::ranges::find(rules, name, &RemoteRule::Key);
    return rule == rules.end() ? nullptr : &*rule;
}

void RemoteConfigManager::ApplyRemoteSettings(const Json& values) {
    for (const Json::Member& member : values.Entries()) {
        try {
            Apply(member.Key, member.Value);
        } catch (const std::exception& error) {
            // The rest may depend on it.
            return Log::Error("[RemoteConfigManager] Key is " + member.Key + ",Error Message is " + error.what());
        }
    }
    // Waits until every entry is filed, so that the rules for GameStart are there to fire. A bad
    // entry returns above and leaves this to a later fetch; once done, newer values don't fire
    // GameStart again.
    if (!std::exchange(_hasStarted, true)) Trigger(RemoteTrigger::GameStart);
}

// Some services can only hold texts.
void RemoteConfigManager::Apply(const std::string& name, const Json& written) {
    const Json value = written.IsText() ? Json::Parse(written.AsText()) : written;
    const Json& moment = value["TriggerType"];
    // The moment may be given as a number or by name; a name that isn't known means GameStart.
    const auto named = moment.IsNumber() ? static_cast<RemoteTrigger>(moment.AsInt())
                                         : EnumValue<RemoteTrigger>(moment.AsText()).value_or(RemoteTrigger::GameStart);
    // Flag 0 removes an entry that earlier values have filed under this moment.
    if (ReadNumber(value, "flag") == 0) {
        _eventTriggers[named].erase(name);
        return;
    }
    int every = value["AutoShowTriggerCount"].IsNull() ? 0 : ReadNumber(value, "AutoShowTriggerCount");
    const RemoteRule* rule = RuleOf(name);
    // The rule may adjust the interval only for the key that is exactly its own; one with a suffix
    // keeps the number as written.
    if (rule && rule->Every && rule->Key == name) every = rule->Every(every);
    _eventTriggers[named][name] = {every, value};
}

void RemoteConfigManager::Trigger(RemoteTrigger moment) {
    const int count = ++_eventTriggerCount[moment];
    // Walks a copy, so a rule that changes the entries while it fires doesn't disturb the loop.
    for (const auto& [name, key] : std::map(_eventTriggers[moment])) {
        const RemoteRule* rule = RuleOf(name);
        // With Every at 3 the rule fires at counts 3, 6 and 9, and at 0 each time. The count runs
        // from the start of the game, not from the arrival of the rule.
        if (!rule || (key.Every > 0 && count % key.Every != 0)) continue;
        Guarded("following the remote configuration's " + name, [&] { rule->Fire(key.Value); });
    }
}

// ReturnMainScene is counted from this registered visit, not from a subscription in Initialize.
REGISTER(TownVisit{TownVisit::Building, []() -> Task<> {
                       RemoteConfigManager::Instance().Trigger(RemoteTrigger::ReturnMainScene);
                       return {};
                   }});

}  // namespace Game
