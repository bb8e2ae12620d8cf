// When a badge is lit, said by the feature that it stands for:
//
//     REGISTER(Badge{RedPointEventType::MainMailBtn, {SubjectType::ENET_MainMailBtn}, HasNewMail});
//
// The feature announces by RedPointEventSystem::NotifySubject that one of the subjects may have changed. A badge or a
// subject that RedPointEventType.h doesn't know is named in the feature: constexpr auto Soup = BadgeNamed("Soup");
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Value.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct Badge {
    using Test = std::function<bool(RedPointEventType type, const Value& parameter)>;

    Badge(RedPointEventType type, std::vector<SubjectType> subjects, Test isLit)
        : Type(type), Subjects(std::move(subjects)), IsLit(std::move(isLit)) {}
    Badge(RedPointEventType type, std::vector<SubjectType> subjects, std::function<bool()> isLit)
        : Badge(type, std::move(subjects), [isLit](RedPointEventType, const Value&) { return isLit(); }) {}

    RedPointEventType Type;
    std::vector<SubjectType> Subjects;  // in the order in which badges join them
    Test IsLit;
};

}  // namespace Game
