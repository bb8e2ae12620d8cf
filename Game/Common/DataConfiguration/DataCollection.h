// Tables of authored rows. A row has an id of five to eight digits whose first two name its table, so that any id can be
// looked up alone. A table is a class of its own, written beside its rows:
//
//     struct DishEntry : DataEntry {
//         std::string Name;
//         int Price = 0;
//         CLASS(DishEntry, DataEntry, Name, Price)
//     };
//     class DishConfig : public DataCollection<DishEntry> {
//         CLASS(DishConfig, DataCollection<DishEntry>)
//     };
//     REGISTER_CLASS(DishConfig);  // in the .cpp file
//
// Its rows stand in Content/Assets/Game/Config/DishConfig.txt. They are read-only and stay at their place as long as the
// program runs: keep pointers to them freely, and change a DeepCopy.
//
//     each Price=12                       # what the rows below begin with, until the next such line
//     24010007 "Grilled steak"            # words fill the fields in their order, the id first
//     24010008 "Sausage" Price=14
//     Discounts 1 0.9 0.8                 # a field of the table itself
//
// Lists and records in rows are written as Engine/Data/Records.h shows. What a class wants to be true of its rows stands
// in its Check; the content builder reports every mistake with file and line and packs the rows for the game.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

struct DataEntry : Reflected {
    int Id = 0;
    CLASS(DataEntry, void, Id)
};

// The record with that id in a saved list, or null.
template <class T>
std::shared_ptr<T> FindById(const std::vector<std::shared_ptr<T>>& records, int id) {
    for (const auto& record : records)
        if (record->Id == id) return record;
    return nullptr;
}

class TableCheck;

class AbstractDataCollection : public DataObject {
public:
    // The first two digits of the first row's id; "NA" when there are none.
    virtual std::string IdPrefix() const = 0;
    virtual const DataEntry* Query(int id) const = 0;
    virtual size_t Count() const = 0;
    virtual void Clear() = 0;
    virtual void Index() = 0;                // after its fields were read
    virtual void Check(TableCheck&) const {}  // when the content is built: see TableCheck.h
    CLASS(AbstractDataCollection, DataObject)
};

std::string IdPrefixOf(int firstId);

template <class T>
class DataCollection : public AbstractDataCollection {
public:
    using Entry = T;
    const std::vector<T>& AllEntries() const { return Entries; }

    // The first row with that id, or null.
    const T* QueryById(int id) const {
        auto found = _byId.find(id);
        return found == _byId.end() ? nullptr : &Entries[found->second];
    }
    const DataEntry* Query(int id) const override { return QueryById(id); }
    std::string IdPrefix() const override { return Entries.empty() ? "NA" : IdPrefixOf(Entries.front().Id); }
    size_t Count() const override { return Entries.size(); }
    void Clear() override { SetEntries({}); }

    void SetEntries(std::vector<T> entries) {
        Entries = std::move(entries);
        Index();
    }
    void Index() override {
        _byId.clear();
        _byId.reserve(Entries.size());
        for (size_t i = 0; i < Entries.size(); ++i) _byId.try_emplace(Entries[i].Id, i);
        OnEntriesLoaded();
    }

protected:
    virtual void OnEntriesLoaded() {}  // for indexes of a table's own

    std::vector<T> Entries;

private:
    std::unordered_map<int, size_t> _byId;

    CLASS(DataCollection, AbstractDataCollection, Entries)
};

}  // namespace Game
