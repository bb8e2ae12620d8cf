#include "Game/Common/Persistence/DataSaver.h"

#include <filesystem>
#include <map>
#include <memory>

#include "Engine/Data/Digest.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game::DataSaver {
namespace {

std::string FolderNow() {
    return Device::Current().PersistentFolder + "/";
}

// The password is a setting of the deployment. Where none is set, this installation gets one of its own, once.
std::string EncryptionPassword() {
    std::string password = Settings::Get("SavePassword");
    if (password.empty()) {
        password = ToHex(RandomBytes(16));
        Settings::Keep("SavePassword", password);
    }
    return password;
}

auto& Caches() {
    static auto& caches = *new std::map<std::string, std::unique_ptr<KeyValueFile>>;
    return caches;
}

REGISTER(SessionEnd{[] { Caches().clear(); }});

}  // namespace

KeyValueFile& CacheOf(const std::string& path) {
    std::string file = FolderNow() + path;
    auto& cache = Caches()[file];
    if (!cache) cache = std::make_unique<KeyValueFile>(file, EncryptionPassword());
    return *cache;
}

bool FileExists(const std::string& path) {
    return std::filesystem::exists(CacheOf(path).Path());
}

void DeleteFile(const std::string& path) {
    std::error_code ignored;
    std::filesystem::remove(CacheOf(path).Path(), ignored);
}

void DeleteKey(const std::string& key, const std::string& path) {
    CacheOf(path).Remove(key);
}

bool KeyExistsInCache(std::string_view key, const std::string& path) {
    return CacheOf(path).Find(key) != nullptr;
}

KeyValueFile::Result CacheFile(const std::string& path) {
    return CacheOf(path).Load();
}

void StoreCacheFile(const std::string& path) {
    if (!CacheOf(path).Store()) throw std::runtime_error("The file " + CacheOf(path).Path() + " can't be written");
}

void CreateBackup(const std::string& path) {
    CacheOf(path).MakeBackup();
}

KeyValueFile::Result RestoreBackup(const std::string& path) {
    return CacheOf(path).RestoreBackup();
}

std::string LoadRawBytesFromCache(const std::string& path) {
    return CacheOf(path).ToText();
}

void SaveRawWithCache(std::string_view text, const std::string& path) {
    if (!CacheOf(path).SetText(text)) throw std::runtime_error("The text of the save \"" + path + "\" is damaged");
}

}  // namespace Game::DataSaver
