// What an analytics event says to which service. A record's fields are the parameters, and one line beside it tells who
// knows them by other names:
//
//     struct EventAdShown {
//         std::string AdType, AdPlacement;
//         ANALYTICS_EVENT(EventAdShown, "!AppsFlyer UGS=adShown(adType,adPlacement)", AdType, AdPlacement)
//     };
//
// "!Service" gets nothing. "Service=name(first,second)" names the event and its parameters in the fields' order; an
// empty name leaves the field's own, "-" leaves the parameter out, "@Name" is a token that the service has issued,
// which is a setting.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Value.h"
#include "Game/Engine.h"

namespace Game {

ENUM(AnalyticsService, Adjust, Firebase, GameAnalytics, UGS, AppsFlyer)

using AnalyticsParameters = std::vector<std::pair<std::string, Value>>;

#define ANALYTICS_EVENT(Name, names, ...)            \
    static constexpr std::string_view Names = names; \
    RECORD(Name __VA_OPT__(, ) __VA_ARGS__)

class AnalyticsEvent {
public:
    template <class Record>
    AnalyticsEvent(const Record& record)  // NOLINT: converts
        : _type(Record::DescribeRecord()), _record(&record), _names(Record::Names) {}

    std::vector<AnalyticsService> Services() const;
    std::string EventNameByService(AnalyticsService service) const;
    std::string GetDefaultEventName() const;  // the record's without "Event"
    // The record's own fields, then the application's version. Kinds that no service takes are left out.
    AnalyticsParameters ParamsByService(AnalyticsService service) const;

private:
    // What stands in the names for one service: "=adShown(adType,adPlacement)", "!" or nothing.
    std::string_view NamesFor(AnalyticsService service) const;

    const Engine::RecordType& _type;
    const void* _record;
    std::string_view _names;
};

}  // namespace Game
