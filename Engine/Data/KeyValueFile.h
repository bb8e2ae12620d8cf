// A file of keys with JSON texts, encrypted with a password. All work happens in memory; the disk is touched only by
// Load, Store and the backup. A store is complete or did not happen, and a changed or foreign file is never read as
// data.
//
//     KeyValueFile save(folder + "/Save", password);
//     if (save.Load() != KeyValueFile::Result::Done) save.RestoreBackup();
//     save.Set("CoinProfile", ToJsonText(coins));
//     save.Store();
//
// The password comes from the build's settings, never from the source.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class KeyValueFile {
public:
    enum class Result { Done, Absent, Damaged, WrongPassword, CannotRead };

    KeyValueFile(std::string path, std::string_view password);

    const std::string* Find(std::string_view key) const;  // null when absent; valid until the key changes
    void Set(std::string_view key, std::string json);     // throws std::invalid_argument when the text is no JSON
    bool Remove(std::string_view key);
    void Clear() { _values.clear(); }
    std::vector<std::string> Keys() const;

    // Whatever the answer, the memory changes only when it is Done.
    Result Load();
    bool Store();

    // The whole content as plain UTF-8 text, the same bytes for the same content.
    std::string ToText() const;
    bool SetText(std::string_view text);  // false, and nothing changes, when the text is damaged

    // The backup is made only of a file that can be read, so that a damaged one never replaces the last good one.
    bool MakeBackup() const;
    Result RestoreBackup();  // copies a readable backup over the file and loads it
    // Keeps a file that cannot be read under another name, where the next store does not destroy it.
    bool SetAside() const;
    std::string BackupPath() const { return _path + ".backup"; }
    const std::string& Path() const { return _path; }

private:
    using Values = std::map<std::string, std::string, std::less<>>;
    static std::optional<Values> Read(std::string_view text);
    Result Open(const std::string& path, std::string& text, std::string& bytes) const;

    std::string _path;
    std::string _password;
    mutable std::string _salt;  // of the file; a new key takes time, so it stays
    Values _values;
};

}  // namespace Engine
