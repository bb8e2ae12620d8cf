// The files in which the game keeps what it knows: a cache in memory for each path, written to disk on demand. "Save"
// is the player's progress; "ServerSave" holds a downloaded copy of it and never reaches the disk.
#pragma once

#include <string>
#include <string_view>

#include "Engine/Data/KeyValueFile.h"
#include "Engine/Data/Records.h"
#include "Game/Engine.h"

namespace Game::DataSaver {

inline constexpr const char* DefaultSaveFile = "Save";

KeyValueFile& CacheOf(const std::string& path);

bool FileExists(const std::string& path);
void DeleteFile(const std::string& path);
void DeleteKey(const std::string& key, const std::string& path);
bool KeyExistsInCache(std::string_view key, const std::string& path);

KeyValueFile::Result CacheFile(const std::string& path);  // reads the file; on failure the cache stays as it was
bool StoreCacheFile(const std::string& path);             // false when the disk refuses
void CreateBackup(const std::string& path);
KeyValueFile::Result CacheBackup(const std::string& path);  // as CacheFile does, from the backup
// Keep a file that can't be used under another name, where the next store does not destroy it.
void SetAside(const std::string& path);
void SetAsideBackup(const std::string& path);
// The same where the game goes on with what it could read of them. The last three stay.
void KeepCopies(const std::string& path);
// One entry of the backup; empty when there is none.
std::string FindInBackup(const std::string& key, const std::string& path);

// The whole cache as text: what the cloud stores and what its signature is made of.
std::string LoadRawBytesFromCache(const std::string& path);
void SaveRawWithCache(std::string_view text, const std::string& path);  // throws when the text is damaged

template <class T>
void SaveToCache(const std::string& key, const T& value, const std::string& path) {
    CacheOf(path).Set(key, ToJsonText(value));
}
template <class T>
void LoadIntoFromCache(const std::string& key, T& value, const std::string& path) {
    const std::string* text = CacheOf(path).Find(key);
    if (!text) throw std::out_of_range("The save \"" + path + "\" has no entry " + key);
    FromJsonText(*text, value);
}

// Small things of features that are no progress, each in a file of its own: written at once, and the default whenever
// file, key or type don't fit.
template <class T>
bool Save(const std::string& key, const T& value, const std::string& path) {
    SaveToCache(key, value, path);
    return StoreCacheFile(path);
}
template <class T>
T Load(const std::string& key, T other, const std::string& path) {
    if (CacheOf(path).Keys().empty()) CacheFile(path);
    if (!KeyExistsInCache(key, path)) return other;
    T value{};
    try {
        LoadIntoFromCache(key, value, path);
        return value;
    } catch (const RecordError&) {
        return other;
    }
}

}  // namespace Game::DataSaver
