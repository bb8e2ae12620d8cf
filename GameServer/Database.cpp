/*
 * Runs SQL on one SQLite connection and turns rows into records. Run ends in Change, Read and
 * First in Each, and both get their statement from Prepare, which keeps it for the next call with
 * the same text. Rows go through Row::Fill, which matches columns to fields by name. SQLite's
 * errors on these paths go through Fail, which tells a damaged file from an ordinary mistake.
 */
#include "GameServer/Database.h"

#include <sqlite3.h>

#include <unordered_set>

#include "Engine/Data/Records.h"
#include "Engine/Data/Utf8.h"

namespace GameServer {

using Engine::Type;

Database::Database(const std::string& file) {
    if (sqlite3_open(file.c_str(), &_file) != SQLITE_OK) {
        // SQLite usually gives a handle even when opening fails. It holds the reason and has to be
        // closed too.
        std::string reason = sqlite3_errmsg(_file);
        sqlite3_close(_file);
        throw DatabaseError("cannot open " + file + ": " + reason);
    }
    // The destructor doesn't run when a constructor throws, so the connection is closed here.
    try {
        // SQLite sets foreign_keys for each connection, so the REFERENCES in the tables count only
        // because of this line.
        Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
        // Gives "ok" or the first problem found.
        const std::string found = First<std::string>("PRAGMA quick_check(1)").value_or("");
        if (found == "ok") return;
        DatabaseError damage(file + " is damaged: " + found);
        damage.IsDamaged = true;
        throw damage;
    } catch (...) {
        Close();
        throw;
    }
}

Database::~Database() {
    Close();
}
void Database::Close() noexcept {
    // The statements go first, because sqlite3_close refuses while any is left.
    for (auto& [text, statement] : _statements) sqlite3_finalize(statement);
    sqlite3_close(_file);
}

void Database::Fail(const char* sql) const {
    DatabaseError error(std::string(sqlite3_errmsg(_file)) + " in: " + sql);
    // The low byte is the primary code. SQLITE_CORRUPT_VTAB, 267, becomes 11, which is
    // SQLITE_CORRUPT.
    const int code = sqlite3_errcode(_file) & 0xff;
    error.IsDamaged = code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
    throw error;
}

void Database::Execute(const char* script) {
    if (sqlite3_exec(_file, script, nullptr, nullptr, nullptr) != SQLITE_OK) Fail(script);
}
void Database::Undo() noexcept {
    // The result is ignored: this runs in a destructor, and SQLite may have rolled back by itself
    // already.
    sqlite3_exec(_file, "ROLLBACK", nullptr, nullptr, nullptr);
}

// Two tables may have one, and a record would silently get the wrong value.
static std::string RepeatedColumn(sqlite3_stmt* statement) {
    std::unordered_set<std::string> names;
    for (int column = 0; column < sqlite3_column_count(statement); ++column)
        if (const char* name = sqlite3_column_name(statement, column); !names.insert(name).second) return name;
    return {};
}

// The map keeps a view of sql, not a copy, so the text must outlive the database, as literals do.
sqlite3_stmt* Database::Prepare(const char* sql, const std::vector<Bound>& values) {
    sqlite3_stmt*& statement = _statements[sql];
    if (!statement) {
        if (sqlite3_prepare_v2(_file, sql, -1, &statement, nullptr) != SQLITE_OK) Fail(sql);
        if (const std::string name = RepeatedColumn(statement); !name.empty()) {
            // Empties the kept slot too, or the next call would use a finalized statement.
            sqlite3_finalize(std::exchange(statement, nullptr));
            throw DatabaseError("two columns are called " + name + " in: " + sql);
        }
    }
    // A visitor that threw leaves its statement halfway. For the same reason a visitor mustn't run
    // the SQL that is being read, as this would start it over.
    sqlite3_reset(statement);
    if (static_cast<int>(values.size()) != sqlite3_bind_parameter_count(statement))
        throw DatabaseError(std::string("another number of values than question marks in: ") + sql);
    int place = 0;
    for (const Bound& bound : values) {
        ++place;
        if (auto* number = std::get_if<int64_t>(&bound.Value)) sqlite3_bind_int64(statement, place, *number);
        if (auto* number = std::get_if<double>(&bound.Value)) sqlite3_bind_double(statement, place, *number);
        // A null pointer would bind NULL, so an empty view is given "" instead. SQLITE_TRANSIENT
        // makes SQLite copy the text.
        if (auto* text = std::get_if<std::string_view>(&bound.Value))
            sqlite3_bind_text(statement, place, text->data() ? text->data() : "", static_cast<int>(text->size()),
                              SQLITE_TRANSIENT);
        if (std::holds_alternative<std::nullptr_t>(bound.Value)) sqlite3_bind_null(statement, place);
    }
    return statement;
}

// Takes a single step and drops a row that comes back. An UPDATE that matches nothing returns 0,
// which callers use to notice it.
int Database::Change(const char* sql, const std::vector<Bound>& values) {
    sqlite3_stmt* statement = Prepare(sql, values);
    int result = sqlite3_step(statement);
    sqlite3_reset(statement);
    if (result != SQLITE_DONE && result != SQLITE_ROW) Fail(sql);
    return sqlite3_changes(_file);
}

void Database::Each(const char* sql, const std::vector<Bound>& values, const std::function<void(const Row&)>& visit) {
    sqlite3_stmt* statement = Prepare(sql, values);
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) visit({statement});
    sqlite3_reset(statement);
    if (result != SQLITE_DONE) Fail(sql);
}

void Database::Row::Fill(const Type& type, void* value) const {
    if (type.TypeKind != Type::Kind::Record) return FillColumn(0, type, value);
    const auto& record = static_cast<const Engine::RecordType&>(type);
    // Columns without a field are passed over, and fields without a column keep their values.
    for (int column = 0; column < sqlite3_column_count(Statement); ++column)
        if (const Engine::Field* field = record.FindField(sqlite3_column_name(Statement, column)))
            FillColumn(column, field->GetType(), field->In(value));
}

void Database::Row::FillColumn(int column, const Type& type, void* value) const {
    if (sqlite3_column_type(Statement, column) == SQLITE_NULL) return;
    std::string text(reinterpret_cast<const char*>(sqlite3_column_text(Statement, column)),
                     static_cast<size_t>(sqlite3_column_bytes(Statement, column)));
    switch (type.TypeKind) {
        case Type::Kind::String: *static_cast<std::string*>(value) = std::move(text); break;
        case Type::Kind::Text: Engine::FromJson(Engine::Json(text), type, value); break;
        // Read as a number, since SQLite stores truth as 0 or 1, which isn't a JSON bool.
        case Type::Kind::Bool: *static_cast<bool*>(value) = sqlite3_column_int(Statement, column) != 0; break;
        default: Engine::FromJsonText(text, type, value);  // numbers are JSON too
    }
}

}  // namespace GameServer
