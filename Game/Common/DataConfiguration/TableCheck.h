// What a table class wants to be true of its rows, beyond their types. It is asked when the content is built, with all
// tables there, so that a wrong row is found by its author and not by a player:
//
//     void DishConfig::Check(TableCheck& check) const {
//         check.IdsBeginWith("24");
//         for (const DishEntry& dish : Entries) {
//             check.At(dish);
//             check.Needs<IngredientConfig>("Ingredients", dish.Ingredients);
//             check.That(dish.Cmplx > 0, "needs a complexity above 0");
//         }
//     }
//
// Unknown fields, wrong values and ids that stand twice are reported for every table without being asked for.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Game/Common/DataConfiguration/GameConfig.h"

namespace Game {

class TableCheck {
public:
    // Whom the following sentences are about: a row, or an element of a list that the table has beside its rows.
    void At(const DataEntry& row);
    void AtElement(std::string_view list, size_t index);

    void Report(std::string_view sentence);
    void That(bool isRight, std::string_view sentence);
    void Covers(std::string_view list, size_t length, int needed);  // a list that is read up to that element
    void NeedsItem(std::string_view field, int id);                 // something that the player can be given
    void IdsBeginWith(std::string_view digits);

    // A row of that table with the id. While a table has no rows at all, its feature has no content yet.
    template <class Table>
    void Needs(std::string_view field, int id) {
        const Table& table = Config<Table>();
        if (table.Count() > 0 && !table.QueryById(id)) ReportUnknown(field, id, "no " + table.ClassName());
    }
    template <class Table>
    void Needs(std::string_view field, const std::vector<int>& ids) {
        for (int id : ids) Needs<Table>(field, id);
    }

private:
    friend class AuthoredTables;
    void ReportUnknown(std::string_view field, int id, const std::string& table);

    const TextTree* _text = nullptr;
    std::unordered_map<const void*, const TextLine*> _lines;  // by the row as its own class
    std::vector<std::pair<int, const TextLine*>> _ids;
    const TextLine* _line = nullptr;
    std::string _subject;
};

}  // namespace Game
