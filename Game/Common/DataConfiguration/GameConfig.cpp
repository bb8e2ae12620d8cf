/*
 * Builds the set of config tables and finds them by class or by the first two digits of an id.
 * LoadContent and SetTable both change _tables first and then call Index, which rebuilds the two
 * maps of raw pointers that the lookups read. QueryById picks a table by prefix and then asks that
 * table for the row.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(GameConfig);

// 24010007 gives "24"; 7 gives "NA", which Index removes from the map, so such an id finds no
// table.
std::string IdPrefixOf(int firstId) {
    std::string digits = std::to_string(firstId);
    return digits.size() < 2 ? "NA" : digits.substr(0, 2);
}

Task<> GameConfig::LoadContent() {
    std::vector<std::shared_ptr<AbstractDataCollection>> tables;
    for (const ClassRegistry::Entry* entry : ClassRegistry::AllOf(AbstractDataCollection::DescribeRecord())) {
        if (!entry->Create) continue;
        std::string address = "Assets/Game/Config/" + entry->Type->Name + ".txt";
        std::shared_ptr<AbstractDataCollection> table;
        if (co_await AssetsManager::Instance().CheckAssetExist(address))
            table = co_await AssetsManager::Instance().LoadAssetAsync<AbstractDataCollection>(address);
        // Without content a feature finds no rows instead of no table.
        if (!table) table.reset(dynamic_cast<AbstractDataCollection*>(entry->Create()));
        tables.push_back(std::move(table));
    }
    // Rows are referred to as long as the program runs, also those that a download replaces.
    _replaced.insert(_replaced.end(), _tables.begin(), _tables.end());
    // Swapped in only after every load has finished, so lookups made during the awaits still see
    // the former tables.
    _tables = std::move(tables);
    Index();
}

void GameConfig::SetTable(std::shared_ptr<AbstractDataCollection> table) {
    auto same = std::ranges::find(_tables, &table->GetType(), [](const auto& each) { return &each->GetType(); });
    if (same != _tables.end()) {
        // Must happen before the erase, which destroys the element that same points to.
        _replaced.push_back(std::move(*same));
        _tables.erase(same);
    }
    _tables.push_back(std::move(table));
    Index();
}

void GameConfig::Index() {
    _byClass.clear();
    _byPrefix.clear();
    for (const auto& table : _tables) {
        _byClass.emplace(*table->GetType().Cpp, table.get());
        // The first table in _tables keeps a shared prefix; later ones are still found by class.
        auto [owner, isFree] = _byPrefix.try_emplace(table->IdPrefix(), table.get());
        if (!isFree && table->Count() > 0 && owner->first != "NA")
            Log::Warn("Ids of " + table->ClassName() + " begin like those of " + owner->second->ClassName() +
                      "; its rows are not found by their id alone");
    }
    _byPrefix.erase("NA");
}

// Matches the exact type only; asking for a base class gives null.
AbstractDataCollection* GameConfig::Find(const std::type_info& type) const {
    auto found = _byClass.find(type);
    return found == _byClass.end() ? nullptr : found->second;
}

void GameConfig::ReportMissing(std::string_view table) {
    throw std::out_of_range("There is no table " + std::string(table) + "; register its class");
}

AbstractDataCollection* GameConfig::GetCollection(int id) const {
    auto found = _byPrefix.find(IdPrefixOf(id));
    return found == _byPrefix.end() ? nullptr : found->second;
}

const DataEntry* GameConfig::QueryById(int id) const {
    const AbstractDataCollection* table = GetCollection(id);
    return table ? table->Query(id) : nullptr;
}

}  // namespace Game
