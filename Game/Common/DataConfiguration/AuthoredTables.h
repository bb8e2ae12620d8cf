// Tables as people write them: read, checked against one another and packed for the game, which only unpacks. The form
// of the texts is told in DataCollection.h.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

class AuthoredTables {
public:
    // A file holds the rows of one table, which it is named after, or of several, each below its line "table DishConfig".
    struct Part {
        std::string Table, Text;  // the text's lines have the numbers that they have in the file
        bool IsWhole = false;     // the table's own file, in which its fields stand, too
    };
    static std::vector<Part> Split(std::string_view text, const std::string& file);

    // Mistakes are kept for Errors.
    void Read(std::string_view text, const std::string& file);
    // Lets every table look at its rows. The tables are from then on the registered configuration.
    void Check();

    std::vector<std::string> Errors() const;
    std::shared_ptr<AbstractDataCollection> Find(std::string_view className) const;

    static std::string Pack(const AbstractDataCollection& table);
    // Throws RecordError when the bytes are damaged, std::out_of_range when the program has no such class.
    static std::shared_ptr<AbstractDataCollection> Unpack(std::string_view bytes, const std::string& file);

    // A few rows without a file, for tests; a mistake throws.
    template <class Table>
    static std::shared_ptr<Table> FromText(std::string_view text) {
        AuthoredTables tables;
        tables.Read(text, std::string(Table::SimpleName) + ".txt");
        tables.ThrowFirstError();
        return std::dynamic_pointer_cast<Table>(tables.Find(Table::SimpleName));
    }

private:
    struct Source {
        TextTree Text;
        std::shared_ptr<AbstractDataCollection> Table;
        std::vector<const TextLine*> RowLines;
        bool IsWhole;
    };
    static std::shared_ptr<AbstractDataCollection> Create(const std::string& file);
    static void ReadLines(Source& source);
    void ThrowFirstError() const;

    std::vector<Source> _sources;
};

}  // namespace Game
