#include "Game/Common/DataConfiguration/AuthoredTables.h"

#include <unordered_set>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Packed.h"
#include "Engine/Data/Records.h"

namespace Game {
namespace {

const AssetReader g_tables(typeid(AbstractDataCollection),
                           [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
                               return AuthoredTables::Unpack(bytes, address);
                           });

std::string StemOf(const std::string& file) {
    std::string name = file.substr(file.rfind('/') + 1);
    return name.substr(0, name.find('.'));
}

// A feature's rows may stand in a file of their own beside the table's: ActivityConfig.SoupFestival.txt.
bool IsFeature(const std::string& file) {
    std::string name = file.substr(file.rfind('/') + 1);
    return name.find('.') != name.rfind('.');
}

// The rows of any table, by its class's field list.
struct Rows {
    explicit Rows(AbstractDataCollection& table) {
        const Field& entries = *table.GetType().FindField("Entries");
        List = &static_cast<const ListType&>(entries.GetType());
        Content = entries.In(table.Self());
    }
    void* At(size_t index) const { return List->At(Content, index); }
    void* Append() const { return List->Append(Content); }
    const ListType* List;
    void* Content;
};

}  // namespace

std::shared_ptr<AbstractDataCollection> AuthoredTables::Create(const std::string& file) {
    const ClassRegistry::Entry* entry = ClassRegistry::Find(StemOf(file));
    if (!entry || !entry->Create || !entry->Type->Is(AbstractDataCollection::DescribeRecord())) return nullptr;
    return std::shared_ptr<AbstractDataCollection>(dynamic_cast<AbstractDataCollection*>(entry->Create()));
}

std::vector<AuthoredTables::Part> AuthoredTables::Split(std::string_view text, const std::string& file) {
    constexpr std::string_view Head = "table ";
    std::vector<Part> parts;
    std::string above;
    for (size_t at = 0; at < text.size();) {
        const size_t end = std::min(text.find('\n', at), text.size());
        const std::string_view line = text.substr(at, end - at);
        above += '\n';
        if (line.starts_with(Head))
            parts.push_back({std::string(line.substr(Head.size())), above});
        else if (!parts.empty())
            parts.back().Text += std::string(line) + "\n";
        at = end + 1;
    }
    if (parts.empty()) parts.push_back({StemOf(file), std::string(text), !IsFeature(file)});
    return parts;
}

void AuthoredTables::Read(std::string_view text, const std::string& file) {
    for (const Part& part : Split(text, file)) {
        std::shared_ptr<AbstractDataCollection> table = Find(part.Table);
        Source& source = _sources.emplace_back(
            Source{TextTree::Parse(part.Text, file), table ? table : Create(part.Table), {}, part.IsWhole});
        if (source.Table) ReadLines(source);
    }
}

void AuthoredTables::ReadLines(Source& source) {
    AbstractDataCollection& table = *source.Table;
    std::shared_ptr<AbstractDataCollection> beginning = Create(table.ClassName());
    Rows rows(table), pattern(*beginning);
    const Type& row = *rows.List->Element;
    pattern.Append();
    for (const TextLine& line : source.Text.Lines()) {
        if (line.Is("each")) {
            if (line.Words.size() > 1) line.Report("each is followed by fields only, such as Region=1");
            pattern.List->Clear(pattern.Content);
            Engine::FromText(line, line.Words.size(), row, pattern.Append());
        } else if (ReadInt(line.Word(0))) {
            void* added = rows.Append();
            CopyFields(row, pattern.At(0), added);
            Engine::FromText(line, 0, row, added);
            source.RowLines.push_back(&line);
        } else if (const Field* field = table.GetType().FindField(line.Word(0)); field && !line.Is("Entries")) {
            if (!source.IsWhole) line.Report(line.Word(0) + " belongs in " + table.ClassName() + ".txt");
            Engine::FromText(line, 1, field->GetType(), field->In(table.Self()));
        } else {
            line.Report("begins neither with a row's id nor with a field of " + table.ClassName());
        }
    }
    table.Index();
}

void AuthoredTables::Check() {
    auto config = std::make_shared<GameConfig>();
    for (const ClassRegistry::Entry* entry : ClassRegistry::AllOf(AbstractDataCollection::DescribeRecord())) {
        if (!entry->Create) continue;
        auto table = Find(entry->Type->Name);
        config->SetTable(table ? table : Create(entry->Type->Name));
    }
    PersistentObjectLocator::Register(config);

    std::unordered_set<const AbstractDataCollection*> checked;
    for (const Source& first : _sources) {
        const AbstractDataCollection* table = first.Table.get();
        if (!table || !checked.insert(table).second) continue;
        TableCheck check;
        Rows rows(*first.Table);
        const Field& id = *static_cast<const RecordType*>(rows.List->Element)->FindField("Id");
        std::unordered_map<int, const TextLine*> known;
        std::string prefix = table->IdPrefix();
        size_t row = 0;
        for (const Source& source : _sources) {
            if (source.Table.get() != table) continue;
            if (!check._text || source.IsWhole) check._text = &source.Text;
            for (const TextLine* line : source.RowLines) {
                const void* content = rows.At(row++);
                int number = *static_cast<const int*>(id.In(content));
                auto [former, isNew] = known.emplace(number, line);
                const TextLine& other = *former->second;
                if (!isNew)
                    line->Report(std::to_string(number) + " is taken by " +
                                 (other.FileName() == line->FileName() ? "line " + std::to_string(other.Number)
                                                                       : other.Place()));
                // A prefix that is no number takes part in no lookup by id alone, and neither does a missing one.
                if (ReadInt(prefix) && IdPrefixOf(number) != prefix)
                    line->Report(std::to_string(number) + " does not begin with " + prefix +
                                 " like the table's first id");
                check._lines[content] = line;
                check._ids.emplace_back(number, line);
            }
        }
        table->Check(check);
    }
}

std::vector<std::string> AuthoredTables::Errors() const {
    std::vector<std::string> errors;
    for (const Source& source : _sources) {
        if (!source.Table) errors.push_back(source.Text.Name() + ": no table class is registered under this name");
        errors.insert(errors.end(), source.Text.Errors().begin(), source.Text.Errors().end());
    }
    return errors;
}

void AuthoredTables::ThrowFirstError() const {
    if (auto errors = Errors(); !errors.empty()) throw std::invalid_argument(errors.front());
}

std::shared_ptr<AbstractDataCollection> AuthoredTables::Find(std::string_view className) const {
    for (const Source& source : _sources)
        if (source.Table && source.Table->ClassName() == className) return source.Table;
    return nullptr;
}

std::string AuthoredTables::Pack(const AbstractDataCollection& table) {
    return Engine::Pack(table.GetType(), static_cast<const Reflected&>(table).Self());
}

std::shared_ptr<AbstractDataCollection> AuthoredTables::Unpack(std::string_view bytes, const std::string& file) {
    std::shared_ptr<AbstractDataCollection> table = Create(file);
    if (!table) throw std::out_of_range("no table class is registered as " + StemOf(file));
    Engine::Unpack(bytes, table->GetType(), table->Self());
    table->Index();
    return table;
}

void TableCheck::At(const DataEntry& row) {
    auto line = _lines.find(dynamic_cast<const void*>(&row));
    if (line == _lines.end()) throw std::logic_error("TableCheck::At must name a row of the table that is checked");
    _line = line->second;
    _subject = std::to_string(row.Id);
}

void TableCheck::AtElement(std::string_view list, size_t index) {
    auto line =
        std::find_if(_text->Lines().begin(), _text->Lines().end(), [=](const TextLine& each) { return each.Is(list); });
    if (line == _text->Lines().end()) throw std::logic_error("TableCheck::AtElement must name a list of the table");
    _line = index < line->Children.size() ? &line->Children[index] : &*line;
    _subject = std::string(list);
}

void TableCheck::Report(std::string_view sentence) {
    _line->Report(_subject + " " + std::string(sentence));
}

void TableCheck::That(bool isRight, std::string_view sentence) {
    if (!isRight) Report(sentence);
}

void TableCheck::ReportUnknown(std::string_view field, int id, const std::string& table) {
    Report("names " + std::to_string(id) + " in " + std::string(field) + ", which " + table + " has");
}

void TableCheck::Covers(std::string_view list, size_t length, int needed) {
    if (static_cast<int>(length) < needed)
        Report("needs " + std::to_string(needed) + " elements in " + std::string(list) + ", not " +
               std::to_string(length));
}

void TableCheck::IdsBeginWith(std::string_view digits) {
    for (const auto& [id, line] : _ids)
        if (!std::to_string(id).starts_with(digits))
            line->Report(std::to_string(id) + " must begin with " + std::string(digits));
}

}  // namespace Game
