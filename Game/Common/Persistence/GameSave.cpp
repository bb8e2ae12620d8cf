#include "Game/Common/Persistence/GameSave.h"

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(GameSave);
REGISTER_CLASS(MetaProfile);

namespace {

constexpr const char* ServerSaveFileName = "ServerSave";

template <class T>
std::shared_ptr<T> Create(const ClassRegistry::Entry& entry) {
    return std::shared_ptr<T>(dynamic_cast<T*>(entry.Create()));
}

}  // namespace

void PersistentScriptableObject::LoadIntoFromCache() {
    PersistentObjectLocator::Get<GameSave>().LoadInto(*this, DataSaver::DefaultSaveFile);
    FixErrorData();
}

void PersistentScriptableObject::LoadIntoFromServerCache() {
    PersistentObjectLocator::Get<GameSave>().LoadInto(*this, ServerSaveFileName);
    FixErrorData();
}

void PersistentScriptableObject::Save(bool toFile) {
    if (_isServerCopy) {
        SaveToServerCache();
        return;
    }
    DataSaver::SaveToCache(Key(), *this, DataSaver::DefaultSaveFile);
    if (toFile) GameSave::StoreCacheFile();
}

void PersistentScriptableObject::SaveToServerCache() {
    DataSaver::SaveToCache(Key(), *this, ServerSaveFileName);
}

Task<> GameSave::LoadContent() {
    Profiles live, defaults;
    for (const ClassRegistry::Entry* entry : ClassRegistry::AllOf(PersistentScriptableObject::DescribeRecord())) {
        if (!entry->Create) continue;
        std::string address = "Assets/Game/Save/" + entry->Type->Name + ".txt";
        std::shared_ptr<PersistentScriptableObject> start;
        if (co_await AssetsManager::Instance().CheckAssetExist(address))
            start = std::dynamic_pointer_cast<PersistentScriptableObject>(
                co_await AssetsManager::Instance().LoadAssetAsync<DataObject>(address));
        if (!start) start = Create<PersistentScriptableObject>(*entry);
        live.push_back(Create<PersistentScriptableObject>(*entry));
        CopyFields(start->GetType(), start->Self(), live.back()->Self());
        defaults.push_back(std::move(start));
    }
    _live = std::move(live);
    _defaults = std::move(defaults);
}

void GameSave::Initialize() {
    if (_initialized) return;
    if (Autoload) Load();
    for (const auto& profile : _live)
        if (auto* receiver = dynamic_cast<IMessageReceiver*>(profile.get())) receiver->RegisterMessages();
    CheckVersionCorrected();
    RegisterMessages();
    _initialized = true;
}

void GameSave::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::Application_Quit, this, &GameSave::OnQuit);
    Messages().RegisterMessage(MessageKey::Application_Pause, this, &GameSave::OnPause);
    Messages().RegisterMessage(MessageKey::Application_Focus, this, &GameSave::OnFocus);
}

void GameSave::Load() {
    if (TryLoadIntoFromOriginal()) return;
    Log::Warn("[GameSave] 读取存档失败，尝试读取备份存档");
    if (TryLoadIntoFromBackup()) return;
    Log::Warn("[GameSave] 读取存档备份失败，尝试重建存档");
    if (TryCreateFile()) return;
    throw std::runtime_error("加载过程存档出现异常");
}

bool GameSave::TryLoadIntoFromOriginal() {
    if (!DataSaver::FileExists(DataSaver::DefaultSaveFile)) return false;
    try {
        if (DataSaver::CacheFile(DataSaver::DefaultSaveFile) != KeyValueFile::Result::Done)
            throw std::runtime_error("the file is damaged or has another password");
        LoadLiveProfiles();
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] 读取本地存档解析出现异常") + error.what());
        // What follows writes over the file; somebody may still be able to read it.
        DataSaver::CacheOf(DataSaver::DefaultSaveFile).SetAside();
        return false;
    }
}

bool GameSave::TryLoadIntoFromBackup() {
    KeyValueFile& save = DataSaver::CacheOf(DataSaver::DefaultSaveFile);
    switch (DataSaver::RestoreBackup(DataSaver::DefaultSaveFile)) {
        case KeyValueFile::Result::Done: return TryLoadIntoFromOriginal();
        case KeyValueFile::Result::Absent: return false;
        default: {
            Log::Error("[GameSave] 恢复备份存档时出现异常: the backup is damaged or has another password");
            std::error_code ignored;
            std::filesystem::copy_file(save.BackupPath(), save.BackupPath() + ".unreadable",
                                       std::filesystem::copy_options::overwrite_existing, ignored);
            return false;
        }
    }
}

bool GameSave::TryCreateFile() {
    try {
        DataSaver::DeleteFile(DataSaver::DefaultSaveFile);
        DataSaver::CacheOf(DataSaver::DefaultSaveFile).Clear();
        for (const auto& profile : _defaults)
            DataSaver::SaveToCache(profile->Key(), *profile, DataSaver::DefaultSaveFile);
        LoadLiveProfiles();
        StoreCacheFile();
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] 无法重建存档 Error: ") + error.what());
        return false;
    }
}

void GameSave::LoadLiveProfiles() {
    for (const auto& profile : _live) profile->LoadIntoFromCache();
}

void GameSave::LoadInto(PersistentScriptableObject& profile, const std::string& path) {
    const std::string& key = profile.Key();
    Handle<PersistentScriptableObject> start = GetDefaultByKey(key);
    // What an entry doesn't say must not stay from the progress that was there before.
    if (start) CopyFields(start->GetType(), start->Self(), profile.Self());
    if (!DataSaver::KeyExistsInCache(key, path) && profile.CanRecover) {
        if (!start) throw std::runtime_error("There are no start values for the profile " + key);
        DataSaver::SaveToCache(key, *start, path);
    }
    DataSaver::LoadIntoFromCache(key, profile, path);
}

void GameSave::CheckVersionCorrected() {
    Handle<MetaProfile> meta = Get<MetaProfile>();
    Version recorded = meta->GetClientVersion();
    // The new version is in the cache before the correction stores it, so a killed process never corrects twice.
    meta->UpdateClientVersion();
    for (const auto& profile : _live) profile->OnUpdated(recorded);
}

PersistentScriptableObject* GameSave::FindIn(const Profiles& profiles, std::string_view className) {
    for (const auto& profile : profiles)
        if (profile->ClassName() == className) return profile.get();
    return nullptr;
}

Handle<PersistentScriptableObject> GameSave::GetDefaultByKey(std::string_view key) const {
    return FindIn(_defaults, key);
}

void GameSave::StoreCacheFile(bool saveToCache) {
    auto& save = PersistentObjectLocator::Get<GameSave>();
    if (Handle<MetaProfile> meta = save.Get<MetaProfile>()) meta->SetSaveTime();
    if (saveToCache) save.SaveToCache();
    DataSaver::StoreCacheFile(DataSaver::DefaultSaveFile);
}

void GameSave::SaveToCache() {
    for (const auto& profile : _live) profile->SaveToCache();
}

void GameSave::SaveFile() {
    StoreCacheFile(true);
    DataSaver::CreateBackup(DataSaver::DefaultSaveFile);
}

void GameSave::StoreCacheFileAndTryUpload(bool isForceUpload) {
    StoreCacheFile(true);
    Messages().DispatchMessage(MessageKey::GameSave_Stored, isForceUpload);
    DataSaver::CreateBackup(DataSaver::DefaultSaveFile);
}

std::string GameSave::LoadRawBytesFromCache() {
    return DataSaver::LoadRawBytesFromCache(DataSaver::DefaultSaveFile);
}

std::string GameSave::CalculateSignature(std::string_view bytes) {
    return Md5(bytes);
}

void GameSave::PrepareForDownloadServerData() {
    _server.clear();
    _serverData.clear();
}

bool GameSave::TryLoadServerData(std::string text) {
    try {
        _serverData = std::move(text);
        DataSaver::SaveRawWithCache(_serverData, ServerSaveFileName);
        Profiles loaded;
        for (const auto& profile : _live) {
            auto copy = Create<PersistentScriptableObject>(*ClassRegistry::Find(profile->ClassName()));
            copy->CanRecover = profile->CanRecover;
            copy->_isServerCopy = true;
            copy->LoadIntoFromServerCache();
            loaded.push_back(std::move(copy));
        }
        _server = std::move(loaded);
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] SaveAndLoadServerData出现异常") + error.what());
        return false;
    }
}

std::string GameSave::GetServerSignature() const {
    return CalculateSignature(_serverData);
}

bool GameSave::TryOverwriteWithServerCache() {
    SaveToCache();
    std::string before = LoadRawBytesFromCache();  // to go back to when a profile of the copy can't be read
    try {
        for (const auto& profile : _live) profile->LoadIntoFromServerCache();
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] OverwriteWithServerCache发生异常") + error.what());
        DataSaver::SaveRawWithCache(before, DataSaver::DefaultSaveFile);
        LoadLiveProfiles();
        return false;
    }
    SaveToCache();
    OnSynchronized(GetServerSignature());
    return true;
}

void GameSave::OnSynchronized(const std::string& signature) {
    Log::Info("保存 signature 到本地 = " + signature);
    Get<MetaProfile>()->UpdateParentSignature(signature);
}

void MetaProfile::SetSaveTime() {
    SaveTime = DateTime::UtcNow().ToText();
    SaveToCache();
}

DateTime MetaProfile::GetSaveTime() const {
    if (auto time = DateTime::Read(SaveTime)) return *time;
    return DateTime::ReadDeviceForm(SaveTime).value_or(DateTime());
}

Version MetaProfile::GetClientVersion() {
    if (ClientVersion.empty()) UpdateClientVersion();
    if (auto version = Version::Read(ClientVersion)) return *version;
    throw std::runtime_error("The save's client version \"" + ClientVersion + "\" is none");
}

void MetaProfile::UpdateClientVersion() {
    const std::string& running = Device::Current().Version;
    Log::Info("MetaProfile.ClientVersion = " + ClientVersion + ",  NewVersion = " + running);
    ClientVersion = running;
    SaveToCache();
}

void MetaProfile::UpdateParentSignature(std::string signature) {
    ParentSignature = std::move(signature);
    SaveToCache();
}

}  // namespace Game
