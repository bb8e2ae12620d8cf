// The server's tables, in plain SQL that any database would take. Values are always bound, never written into the text.
//
//     data.Run("UPDATE players SET Name = ? WHERE Id = ?", name, id);
//     std::vector<Mail> mails = data.Read<Mail>("SELECT * FROM mails WHERE PlayerId = ?", id);
//
// A row fills a record by the names of its columns, no two of which may be the same; lists and records lie in their columns as JSON.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "Engine/Core/Fields.h"

struct sqlite3;
struct sqlite3_stmt;

namespace GameServer {

struct DatabaseError : std::runtime_error {
    using runtime_error::runtime_error;
    bool IsDamaged = false;  // the file, for good
};

// A value on its way in.
struct Bound {
    std::variant<std::nullptr_t, int64_t, double, std::string_view> Value;

    Bound(std::nullptr_t) : Value(nullptr) {}  // NOLINT: converts
    template <class T>
    requires std::is_integral_v<T> || std::is_enum_v<T> Bound(T number)  // NOLINT: converts
        : Value(static_cast<int64_t>(number)) {}
    Bound(double number) : Value(number) {}                     // NOLINT: converts
    Bound(std::string_view text) : Value(text) {}               // NOLINT: converts
    Bound(const std::string& text) : Value(text) {}             // NOLINT: converts
    Bound(const char* text) : Value(std::string_view(text)) {}  // NOLINT: converts
};

class Database {
public:
    explicit Database(const std::string& file);  // ":memory:" for one that nobody keeps; looks for damage
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    template <class... Values>
    int Run(const char* sql, const Values&... values) {  // how many rows have changed
        return Change(sql, {Bound(values)...});
    }
    template <class T, class... Values>
    std::vector<T> Read(const char* sql, const Values&... values) {
        std::vector<T> rows;
        Each(sql, {Bound(values)...}, [&rows](const Row& row) { row.Fill(Engine::TypeOf<T>(), &rows.emplace_back()); });
        return rows;
    }
    template <class T, class... Values>
    std::optional<T> First(const char* sql, const Values&... values) {
        std::vector<T> rows = Read<T>(sql, values...);
        return rows.empty() ? std::nullopt : std::optional<T>(std::move(rows.front()));
    }
    void Execute(const char* script);  // several statements without values

    // Everything that happens until Commit, or nothing of it.
    class Transaction {
    public:
        explicit Transaction(Database& data) : _data(data) { _data.Execute("BEGIN IMMEDIATE"); }
        ~Transaction() {
            if (!_isDone) _data.Undo();
        }
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        void Commit() {
            _data.Execute("COMMIT");
            _isDone = true;
        }

    private:
        Database& _data;
        bool _isDone = false;
    };

private:
    struct Row {
        sqlite3_stmt* Statement;
        // A whole record, or the first column when it is a single value.
        void Fill(const Engine::Type& type, void* value) const;
        void FillColumn(int column, const Engine::Type& type, void* value) const;
    };
    int Change(const char* sql, const std::vector<Bound>& values);
    void Each(const char* sql, const std::vector<Bound>& values, const std::function<void(const Row&)>& visit);
    sqlite3_stmt* Prepare(const char* sql, const std::vector<Bound>& values);
    void Undo() noexcept;
    [[noreturn]] void Fail(const char* sql) const;
    void Close() noexcept;

    sqlite3* _file = nullptr;
    std::unordered_map<std::string_view, sqlite3_stmt*> _statements;  // by their texts, which are literals
};

}  // namespace GameServer
