// All tables of the game, by class or by an entry's id alone. A table whose content is missing is there and empty.
//
//     const DishEntry* dish = Config<DishConfig>().QueryById(24010007);
#pragma once

#include <memory>
#include <typeindex>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"

namespace Game {

class GameConfig : public DataObject, public ILoadsContent {
public:
    // Reads the rows of every table class that the program knows.
    Task<> LoadContent() override;
    // Replaces the table of the same class, or adds it behind the others.
    void SetTable(std::shared_ptr<AbstractDataCollection> table);

    // The table of exactly this class, or null.
    template <class T>
    T* Get() const {
        return dynamic_cast<T*>(Find(typeid(T)));
    }
    // The first table whose prefix begins the id's digits, or null.
    AbstractDataCollection* GetCollection(int id) const;
    const DataEntry* QueryById(int id) const;
    [[noreturn]] static void ReportMissing(std::string_view table);
    template <class T>
    const T* QueryById(int id) const {
        return dynamic_cast<const T*>(QueryById(id));
    }

private:
    AbstractDataCollection* Find(const std::type_info& type) const;
    void Index();

    std::vector<std::shared_ptr<AbstractDataCollection>> _tables, _replaced;
    std::unordered_map<std::type_index, AbstractDataCollection*> _byClass;
    std::unordered_map<std::string, AbstractDataCollection*> _byPrefix;

    CLASS(GameConfig, DataObject)
};

template <class T>
T& Config() {
    if (T* table = PersistentObjectLocator::Get<GameConfig>().Get<T>()) return *table;
    GameConfig::ReportMissing(T::SimpleName);
}

}  // namespace Game
