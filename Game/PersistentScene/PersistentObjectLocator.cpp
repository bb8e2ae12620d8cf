/*
 * Keeps a single map from class name to object, which Register fills, the header's templates
 * search and Clear empties at the end of the session.
 */
#include "Game/PersistentScene/PersistentObjectLocator.h"

#include <map>

#include "Game/Common/Utilities/Session.h"

namespace Game {
namespace {

auto& Managers() {
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    // std::less<> allows a search by string_view without building a string.
    static auto& managers = *new std::map<std::string, std::shared_ptr<DataObject>, std::less<>>;
    return managers;
}

}  // namespace

void PersistentObjectLocator::Register(std::shared_ptr<DataObject> object) {
    if (!object) throw std::invalid_argument("An absent object can't be registered");
    // Only the first registration hooks up Clear; after Clear has emptied the map, the next one
    // does so again.
    if (Managers().empty()) Session::OnEnd(Clear);
    Managers()[object->ClassName()] = std::move(object);
}

std::shared_ptr<DataObject> PersistentObjectLocator::Find(std::string_view className) {
    auto found = Managers().find(className);
    return found == Managers().end() ? nullptr : found->second;
}

void PersistentObjectLocator::ReportMissing(std::string_view className) {
    throw std::out_of_range("No " + std::string(className) + " is registered; the persistent objects load during the boot");
}

void PersistentObjectLocator::Clear() {
    Managers().clear();
}

}  // namespace Game
