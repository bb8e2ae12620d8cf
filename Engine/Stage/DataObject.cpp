/*
 * Turns the text of an authored data object into an instance and keeps it under its address, so
 * that later reads of that address get the same one and their text is not looked at. A first read
 * parses, creates through the class registry, registers, fills the fields and enables, in that
 * order. EndAll empties the register and disables what stood in it.
 */
#include "Engine/Stage/DataObject.h"

#include <map>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Stage/TemplateReader.h"

namespace Engine {
namespace {

std::map<std::string, std::shared_ptr<DataObject>>& All() {
    static auto& all = *new std::map<std::string, std::shared_ptr<DataObject>>;
    return all;
}

}  // namespace

std::shared_ptr<DataObject> DataObject::Read(std::string_view text, const std::string& address) {
    if (auto known = All().find(address); known != All().end()) return known->second;
    TextTree tree = TextTree::Parse(text, address);
    std::shared_ptr<DataObject> made;
    if (tree.Lines().size() == 1) {
        const TextLine& line = tree.Lines()[0];
        const ClassRegistry::Entry* entry = ClassRegistry::Find(line.Word(0));
        std::unique_ptr<Reflected> created(entry && entry->Create ? entry->Create() : nullptr);
        // Until release() the new object still belongs to created, so one of a registered class
        // that is no DataObject is deleted here.
        if (auto* data = dynamic_cast<DataObject*>(created.get())) {
            created.release();
            made.reset(data);
            made->Address = address;
            All()[address] = made;  // its fields may lead back to it
            TemplateReader().ReadFields(line, made->GetType(), made->Self());
        } else {
            line.Report("no class of data objects is registered as " + line.Word(0));
        }
    } else {
        Log::Error(address + ": must hold one data object and nothing beside it", "Content");
    }
    tree.LogErrors();
    // A failed read registers nothing, so the next read of that address parses its text again.
    if (made) Guarded("enabling the data object " + address, [&] { made->OnEnable(); });
    return made;
}

void DataObject::EndAll() {
    // The register is emptied before the first hook runs, so an OnDisable that calls Read can't
    // disturb this loop.
    for (const auto& [address, data] : std::exchange(All(), {}))
        Guarded("disabling the data object " + address, [&] { data->OnDisable(); });
}

}  // namespace Engine
