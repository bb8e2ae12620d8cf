/*
 * Works out what one analytics service gets from a record: whether it gets the event at all, under
 * which name and with which parameters. NamesFor finds the service's word in the names text, and
 * the other methods read their part of it. An event only points at its record, so it must not
 * outlive it.
 */
#include "Game/Analytics/AnalyticsEvent.h"

#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {

// Cuts the text up to the separator off.
static std::string_view Next(std::string_view& text, char separator) {
    // Without a separator find returns npos, which becomes the text's size: the whole text is the
    // part and nothing remains.
    const size_t end = std::min(text.find(separator), text.size());
    std::string_view part = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    return part;
}

std::string_view AnalyticsEvent::NamesFor(AnalyticsService service) const {
    const std::string name = EnumName(service);
    for (std::string_view rest = _names; !rest.empty();) {
        std::string_view word = Next(rest, ' ');
        if (word == "!" + name) return "!";
        // The "=" stays in front, which tells a renamed event from "!" and from a service that
        // isn't mentioned. For UGS, "UGS=adShown(adType)" gives "=adShown(adType)". The result
        // points into _names, not into the local name.
        if (word.starts_with(name + "=")) return word.substr(name.size());
    }
    return {};
}

std::vector<AnalyticsService> AnalyticsEvent::Services() const {
    std::vector<AnalyticsService> services;
    // A service that isn't mentioned gets the event too; only "!" keeps it out.
    for (AnalyticsService service : EnumValues<AnalyticsService>())
        if (NamesFor(service) != "!") services.push_back(service);
    return services;
}

std::string AnalyticsEvent::GetDefaultEventName() const {
    // EventAdShown gives AdShown. The record's name has to contain "Event".
    return _type.Name.substr(_type.Name.find("Event") + 5);
}

std::string AnalyticsEvent::EventNameByService(AnalyticsService service) const {
    std::string_view names = NamesFor(service);
    if (!names.starts_with('=')) return GetDefaultEventName();
    names.remove_prefix(1);
    const std::string name(Next(names, '('));
    // "=(first,second)" renames parameters only, and the event keeps its default name.
    if (name.empty()) return GetDefaultEventName();
    return name.starts_with('@') ? Settings::Get(name.substr(1), name.substr(1)) : name;
}

static Value ValueOf(const Field& field, const void* record) {
    const void* value = field.In(record);
    switch (field.GetType().TypeKind) {
        case Type::Kind::Int32: return *static_cast<const int*>(value);
        case Type::Kind::Bool: return *static_cast<const bool*>(value);
        case Type::Kind::Float: return *static_cast<const float*>(value);
        case Type::Kind::Double: return *static_cast<const double*>(value);
        case Type::Kind::String: return *static_cast<const std::string*>(value);
        default: return {};
    }
}

AnalyticsParameters AnalyticsEvent::ParamsByService(AnalyticsService service) const {
    std::string_view names = NamesFor(service);
    // Drops the event's name: "=adShown(adType,adPlacement)" leaves "adType,adPlacement)", and the
    // next line takes the bracket off.
    Next(names, '(');
    if (names.ends_with(')')) names.remove_suffix(1);
    AnalyticsParameters parameters;
    for (const Field& field : _type.Fields) {
        // Taken for each field, even one that is then left out, or the names after it would slip
        // to the wrong fields. Once the names run out this is empty and fields keep their own.
        const std::string_view name = Next(names, ',');
        if (name == "-") continue;
        Value value = ValueOf(field, _record);
        if (value.IsEmpty()) {
            Log::Warn(_type.Name + "." + std::string(field.Name) + " is of a kind that no service takes", "Analytics");
        } else if (const auto* text = value.As<std::string>(); !text || !text->empty()) {
            // An empty string is left out without a warning; zero and false are sent.
            parameters.emplace_back(name.empty() ? field.Name : name, std::move(value));
        }
    }
    const char* version = service == AnalyticsService::UGS         ? "clientVersion"
                          : service == AnalyticsService::AppsFlyer ? "client_version"
                                                                   : "ClientVersion";
    parameters.emplace_back(version, Device::Current().Version);
    return parameters;
}

}  // namespace Game
