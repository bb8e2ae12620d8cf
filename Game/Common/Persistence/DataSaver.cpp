/*
 * Holds one cache in memory for each file in the persistent folder and moves its text between
 * memory, disk and backup. CacheFile and CacheBackup read, StoreCacheFile writes, and all files
 * share one password. Text that the disk refused waits in Unwritten, which outlives the caches
 * that the end of a session drops.
 */
#include "Game/Common/Persistence/DataSaver.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Persistence/SavePassword.h"
#include "Game/Common/Utilities/Session.h"

namespace Game::DataSaver {
namespace {

std::string FolderNow() {
    return Device::Current().PersistentFolder + "/";
}

std::optional<SavePassword>& KnownPassword() {
    // Allocated and never destroyed, as are the two maps below, so they can still be used while
    // other statics are torn down at exit.
    static auto& password = *new std::optional<SavePassword>;
    return password;
}
const SavePassword& Password() {
    if (!KnownPassword()) KnownPassword().emplace(FolderNow() + DefaultSaveFile);
    return *KnownPassword();
}

auto& Caches() {
    static auto& caches = *new std::map<std::string, std::unique_ptr<KeyValueFile>>;
    return caches;
}

// What the disk has refused. A session that begins anew in this program goes on from it.
auto& Unwritten() {
    static auto& texts = *new std::map<std::string, std::string>;
    return texts;
}

REGISTER(SessionEnd{[] {
    Caches().clear();
    KnownPassword().reset();
}});

// Of the files whose names go on with a time. Later ones than the new one were made by a wrong clock, and go first.
void RemoveAllButTheLast(size_t count, const std::string& beginning, const std::string& newest) {
    std::vector<std::string> files;
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(FolderNow(), ignored))
        if (file.path().string().starts_with(beginning)) files.push_back(file.path().string());
    // False sorts before true, so names beyond the newest lead. With the newest from 2025, copies
    // of 2024, 2025 and 2031 come out as 2031, 2024, 2025.
    std::ranges::sort(files, {}, [&](const std::string& file) { return std::pair(file <= newest, file); });
    // With five files and a count of 3, the first two go. Adding to i instead of subtracting from
    // the size keeps the unsigned sum right for fewer files than count.
    for (size_t i = 0; i + count < files.size(); ++i) std::filesystem::remove(files[i], ignored);
}

KeyValueFile::Result Answer(KeyValueFile::Result result) {
    if (result == KeyValueFile::Result::Done) Password().Keep();
    return result;
}

}  // namespace

// The first call for a path makes a cache without loading the file; that is left to CacheFile. The
// reference holds until the session ends.
KeyValueFile& CacheOf(const std::string& path) {
    std::string file = FolderNow() + path;
    auto& cache = Caches()[file];
    if (!cache) cache = std::make_unique<KeyValueFile>(file, Password().Text());
    return *cache;
}

bool FileExists(const std::string& path) {
    return std::filesystem::exists(CacheOf(path).Path());
}

void DeleteFile(const std::string& path) {
    std::error_code ignored;
    std::filesystem::remove(CacheOf(path).Path(), ignored);
    // Otherwise the next CacheFile would bring the deleted content back from the refused text.
    Unwritten().erase(CacheOf(path).Path());
}

void DeleteKey(const std::string& key, const std::string& path) {
    CacheOf(path).Remove(key);
}

bool KeyExistsInCache(std::string_view key, const std::string& path) {
    return CacheOf(path).Find(key) != nullptr;
}

KeyValueFile::Result CacheFile(const std::string& path) {
    // Refused text is newer than what is on disk, so it comes first. If it can't be parsed, the
    // file is read after all.
    auto unwritten = Unwritten().find(CacheOf(path).Path());
    if (unwritten != Unwritten().end() && CacheOf(path).SetText(unwritten->second)) return KeyValueFile::Result::Done;
    return Answer(CacheOf(path).Load());
}

bool StoreCacheFile(const std::string& path) {
    KeyValueFile& cache = CacheOf(path);
    // The password comes first: if it can't be kept, the file is left untouched and the text
    // counts as refused.
    if (Password().Keep() && cache.Store()) {
        Unwritten().erase(cache.Path());
        return true;
    }
    Unwritten()[cache.Path()] = cache.ToText();
    return false;
}

void CreateBackup(const std::string& path) {
    CacheOf(path).MakeBackup();
}

KeyValueFile::Result CacheBackup(const std::string& path) {
    // Loaded into an object of its own, so a backup that fails leaves the cache as it was.
    KeyValueFile backup(CacheOf(path).BackupPath(), Password().Text());
    KeyValueFile::Result result = backup.Load();
    if (result == KeyValueFile::Result::Done) CacheOf(path).SetText(backup.ToText());
    return Answer(result);
}

void SetAside(const std::string& path) {
    CacheOf(path).SetAside();
    Unwritten().erase(CacheOf(path).Path());
}
void SetAsideBackup(const std::string& path) {
    KeyValueFile(CacheOf(path).BackupPath(), {}).SetAside();
}

void KeepCopies(const std::string& path) {
    for (const std::string& file : {CacheOf(path).Path(), CacheOf(path).BackupPath()}) {
        std::error_code ignored;  // there need not be a backup, nor room for another file
        // The time is written from year to millisecond in fixed widths, so sorting the names sorts
        // the copies by age.
        const std::string copy = file + ".kept-", newest = copy + DateTime::UtcNow().ToText("yyyyMMddHHmmssfff");
        std::filesystem::copy_file(file, newest, ignored);
        RemoveAllButTheLast(3, copy, newest);
    }
}

std::string FindInBackup(const std::string& key, const std::string& path) {
    KeyValueFile backup(CacheOf(path).BackupPath(), Password().Text());
    const std::string* text = backup.Load() == KeyValueFile::Result::Done ? backup.Find(key) : nullptr;
    return text ? *text : "";
}

std::string LoadRawBytesFromCache(const std::string& path) {
    return CacheOf(path).ToText();
}

void SaveRawWithCache(std::string_view text, const std::string& path) {
    if (!CacheOf(path).SetText(text)) throw std::runtime_error("The text of the save \"" + path + "\" is damaged");
}

}  // namespace Game::DataSaver
