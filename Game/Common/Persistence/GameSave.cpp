/*
 * Owns the player's progress as a set of profile objects and moves them between memory, the save
 * cache and the file. LoadContent must come first: it builds each profile twice, as a live object
 * and as start values. Initialize then loads the live ones, falling back from the file to the
 * backup and then to the start values. Stores write the cache, into which the live profiles are
 * collected first when asked. A downloaded save is tried on separate server copies before it may
 * replace the live profiles.
 */
#include "Game/Common/Persistence/GameSave.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/FittingRecords.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/Persistence/SaveNotice.h"
#include "Game/Common/Persistence/SavedTimes.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/TroubleTexts.h"

namespace Game {

REGISTER_CLASS(GameSave);
REGISTER_CLASS(MetaProfile);
REGISTER(UncountedProfile{MetaProfile::SimpleName});

namespace {

constexpr const char* ServerSaveFileName = "ServerSave";

template <class T>
std::shared_ptr<T> Create(const ClassRegistry::Entry& entry) {
    return std::shared_ptr<T>(dynamic_cast<T*>(entry.Create()));
}

}  // namespace

void PersistentScriptableObject::LoadIntoFromCache() {
    PersistentObjectLocator::Get<GameSave>().LoadInto(*this, DataSaver::DefaultSaveFile);
}

void PersistentScriptableObject::LoadIntoFromServerCache() {
    PersistentObjectLocator::Get<GameSave>().LoadInto(*this, ServerSaveFileName);
}

void PersistentScriptableObject::Save(bool toFile) {
    // A server copy must not write over the player's own entry, so its changes stay in the server
    // cache whatever toFile says.
    if (_isServerCopy) {
        SaveToServerCache();
        return;
    }
    DataSaver::SaveToCache(Key(), *this, DataSaver::DefaultSaveFile);
    // Without toFile the change is only in the cache and reaches the disk with the next store.
    if (toFile) GameSave::StoreCacheFile();
}

void PersistentScriptableObject::SaveToServerCache() {
    DataSaver::SaveToCache(Key(), *this, ServerSaveFileName);
}

Task<> GameSave::LoadContent() {
    // Both lists are filled here and moved into the members at the end, so a loading that fails
    // midway leaves the earlier profiles in place.
    Profiles live, defaults;
    for (const ClassRegistry::Entry* entry : ClassRegistry::AllOf(PersistentScriptableObject::DescribeRecord())) {
        if (!entry->Create) continue;
        std::string address = "Assets/Game/Save/" + entry->Type->Name + ".txt";
        std::shared_ptr<PersistentScriptableObject> start;
        if (co_await AssetsManager::Instance().CheckAssetExist(address))
            start = std::dynamic_pointer_cast<PersistentScriptableObject>(
                co_await AssetsManager::Instance().LoadAssetAsync<DataObject>(address));
        // Without an asset, or with one of another class, the values of a newly created object
        // serve as start values.
        if (!start) start = Create<PersistentScriptableObject>(*entry);
        live.push_back(Create<PersistentScriptableObject>(*entry));
        CopyFields(start->GetType(), start->Self(), live.back()->Self());
        defaults.push_back(std::move(start));
    }
    _live = std::move(live);
    _defaults = std::move(defaults);
}

// Takes effect once. If Load throws, the flag stays false and a later call tries again. The
// profiles listen before the version check, so a message sent from OnUpdated would reach them.
void GameSave::Initialize() {
    if (_initialized) return;
    if (Autoload) Load();
    for (const auto& profile : _live)
        if (auto* receiver = dynamic_cast<IMessageReceiver*>(profile.get())) receiver->RegisterMessages();
    CheckVersionCorrected();
    Get<MetaProfile>()->BeginSession();
    RegisterMessages();
    _initialized = true;
}

void GameSave::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::Application_Quit, this, &GameSave::OnQuit);
    Messages().RegisterMessage(MessageKey::Application_Pause, this, &GameSave::OnPause);
    Messages().RegisterMessage(MessageKey::Application_Focus, this, &GameSave::OnFocus);
    _aheadAtStart = SavedTimes::Ahead(_live);
    Messages().RegisterMessage(MessageKey::GameSave_ClockSetRight, this, [this](int64_t before) {
        SavedTimes::Follow(_live, _aheadAtStart, before, SavedTimes::Now());
    });
}

void GameSave::OnPause(bool paused) {
    // Saves on the way out and on the way back; a phone may end a sleeping game without another
    // call.
    SaveFile();
    if (!paused) WakeUp().Detach();
}

// A phone's clock may have been set while the game slept. So a long sleep ends a session: only what is written after it
// is in doubt.
Task<> GameSave::WakeUp() {
    constexpr int64_t Nap = 300;  // seconds
    const int64_t before = SavedTimes::Now();
    // Taken before the frame brings the new time, but used only if the sleep turns out to be long.
    SavedTimes::Times ahead = SavedTimes::Ahead(_live);
    co_await NextFrame();  // brings the time that has passed
    // From 1000 to 1200 is 200 seconds and the session goes on; from 1000 to 1300 reaches the
    // limit and begins a new one. A clock that went back gives a negative difference and also
    // changes nothing.
    if (SavedTimes::Now() - before < Nap) co_return;
    Get<MetaProfile>()->BeginSession();
    _aheadAtStart = std::move(ahead);
}

// A file that can't be used is moved aside before anything is stored in its place. Throws when
// progress may still exist but can't be opened, or when not even the start values can be loaded.
void GameSave::Load() {
    using enum KeyValueFile::Result;
    KeyValueFile::Result file = TryLoadProfiles(DataSaver::CacheFile(DataSaver::DefaultSaveFile));
    if (file == Done) return;
    Log::Warn("[GameSave] 读取存档失败，尝试读取备份存档");
    KeyValueFile::Result backup = TryLoadProfiles(DataSaver::CacheBackup(DataSaver::DefaultSaveFile));
    if (backup != Done) {
        // Beginning anew would write over progress that is still there.
        if (file == WrongPassword || backup == WrongPassword)
            throw SaveTrouble(TroubleTexts::Now().SaveLocked);
        if (file == CannotRead || backup == CannotRead)
            throw SaveTrouble(TroubleTexts::Now().SaveClosed);
    }
    // This also moves a file with a wrong password or one that can't be read, provided that the
    // backup could be loaded.
    if (file != Absent) DataSaver::SetAside(DataSaver::DefaultSaveFile);
    if (backup == Done) {
        // Writes the backup's progress as the main file again, so the next start doesn't depend on
        // the backup.
        StoreCacheFile();
        return;
    }
    if (backup != Absent) DataSaver::SetAsideBackup(DataSaver::DefaultSaveFile);
    Log::Warn("[GameSave] 读取存档备份失败，尝试重建存档");
    if (!TryCreateFile()) throw std::runtime_error("加载过程存档出现异常");
    // On a first start both are absent, and the player is told nothing.
    if (file != Absent || backup != Absent) ShowSaveNotice("TIPS_SAVE_DAMAGED").Detach();
}

// What was read counts only when every profile can take it.
KeyValueFile::Result GameSave::TryLoadProfiles(KeyValueFile::Result read) {
    // Passed on unchanged, because Load treats an absent, a locked and a damaged file differently.
    if (read != KeyValueFile::Result::Done) {
        if (read != KeyValueFile::Result::Absent)
            Log::Error("[GameSave] 读取本地存档解析出现异常: the file is damaged or has another password");
        return read;
    }
    try {
        // The attempt with the main file may have set this before the backup gets its turn.
        _isPartlyRead = false;
        LoadLiveProfiles();
        SavedTimes::Mend(_live, SavedTimes::Now());
        KeepWhatIsOfNoUse();
        return KeyValueFile::Result::Done;
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] 读取本地存档解析出现异常") + error.what());
        // An error from a single profile makes the whole file count as damaged, which sends Load
        // on to the backup.
        return KeyValueFile::Result::Damaged;
    }
}

// The next store leaves out what this version doesn't know.
void GameSave::KeepWhatIsOfNoUse() {
    // Must run before CheckVersionCorrected, which replaces the recorded version by the running
    // one. A save written by 2.5 and opened by 2.4 is copied; one from 2.3 is copied only if it
    // was partly read. A version that can't be read doesn't count as newer.
    auto writer = Version::Read(Get<MetaProfile>()->ClientVersion), running = Version::Read(Device::Current().Version);
    if (!_isPartlyRead && !(writer && running && *writer > *running)) return;
    DataSaver::KeepCopies(DataSaver::DefaultSaveFile);
    if (_isPartlyRead) ShowSaveNotice("TIPS_SAVE_PARTLY_READ").Detach();
}

bool GameSave::TryCreateFile() {
    try {
        DataSaver::DeleteFile(DataSaver::DefaultSaveFile);
        // DeleteFile leaves the cache alone, so entries of the unusable save would otherwise
        // remain beside the start values.
        DataSaver::CacheOf(DataSaver::DefaultSaveFile).Clear();
        for (const auto& profile : _defaults)
            DataSaver::SaveToCache(profile->Key(), *profile, DataSaver::DefaultSaveFile);
        LoadLiveProfiles();
        // The result is not checked: when the disk refuses, StoreCacheFile begins to retry by
        // itself and the game goes on from memory.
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
    // A missing entry is filled with the start values in the same cache and then read back. If
    // CanRecover is false, the read below throws out_of_range, which the handler for RecordError
    // doesn't catch, so the whole load fails.
    if (!DataSaver::KeyExistsInCache(key, path) && profile.CanRecover) {
        if (!start) throw std::runtime_error("There are no start values for the profile " + key);
        DataSaver::SaveToCache(key, *start, path);
    }
    try {
        DataSaver::LoadIntoFromCache(key, profile, path);
        profile.FixErrorData();
    } catch (const RecordError&) {
        // The cloud's copy stays as it is until a version reads it that can.
        if (path != DataSaver::DefaultSaveFile) throw;
        ReadWhatFits(profile);
    }
}

// Lays three sources over each other: start values, the backup's entry, then the current entry. A
// field that doesn't fit in the current entry thus keeps the backup's value, or the start value if
// the backup has none that fits.
void GameSave::ReadWhatFits(PersistentScriptableObject& profile) {
    const std::string& key = profile.Key();
    _isPartlyRead = true;
    // The read that failed may have filled some fields already, so the profile is reset first.
    if (Handle<PersistentScriptableObject> start = GetDefaultByKey(key))
        CopyFields(start->GetType(), start->Self(), profile.Self());
    std::string earlier = DataSaver::FindInBackup(key, DataSaver::DefaultSaveFile);
    if (!earlier.empty()) FromJsonTextWhatFits(earlier, profile.GetType(), profile.Self());
    // Find can't return null here: a missing entry would have thrown another error before this
    // method was called.
    for (const std::string& reason : FromJsonTextWhatFits(*DataSaver::CacheOf(DataSaver::DefaultSaveFile).Find(key),
                                                          profile.GetType(), profile.Self()))
        Log::Warn("[GameSave] " + key + ": " + reason);
    profile.FixErrorData();
}

void GameSave::CheckVersionCorrected() {
    Handle<MetaProfile> meta = Get<MetaProfile>();
    // Read before the update below overwrites it. A save without a version yields the running one,
    // so its profiles see no older version.
    Version recorded = meta->GetClientVersion();
    // The new version is in the cache before the correction stores it, so a killed process never corrects twice.
    meta->UpdateClientVersion();
    // Called at every start, even when the version is unchanged, so each profile has to judge by
    // the recorded version whether there is anything to do.
    for (const auto& profile : _live) profile->OnUpdated(recorded);
}

PersistentScriptableObject* GameSave::FindIn(const Profiles& profiles, std::string_view className) {
    for (const auto& profile : profiles)
        if (profile->ClassName() == className) return profile.get();
    return nullptr;
}

Handle<PersistentScriptableObject> GameSave::GetDefaultByKey(std::string_view key) const {
    // The key is compared with class names, so a profile whose key differs from its class name
    // would find no start values.
    return FindIn(_defaults, key);
}

bool GameSave::StoreCacheFile(bool saveToCache) {
    auto& save = PersistentObjectLocator::Get<GameSave>();
    // The times are noted before the profiles are collected. SetSaveTime puts its profile into the
    // cache itself, so the save time is stored even when saveToCache is false.
    SavedTimes::Note(save._live);
    if (Handle<MetaProfile> meta = save.Get<MetaProfile>()) meta->SetSaveTime();
    if (saveToCache) save.SaveToCache();
    bool isStored = DataSaver::StoreCacheFile(DataSaver::DefaultSaveFile);
    // Only one retry loop runs at a time; further failures rely on it, since it writes whatever
    // the cache holds by then.
    if (!isStored && save._retrying.IsDone()) save._retrying = save.KeepTrying();
    return isStored;
}

// A full disk ends no purchase and no level: the game plays on from memory. But what is there only is lost with it.
Task<> GameSave::KeepTrying() {
    constexpr double Interval = 15;
    constexpr int TriesBetweenNotices = 12;
    for (int i = 0;; ++i) {
        // The notice comes at once and then after every 12 tries of 15 seconds, which is every
        // three minutes.
        if (i % TriesBetweenNotices == 0) ShowSaveNotice("TIPS_CANNOT_SAVE").Detach();
        co_await UnscaledSeconds(Interval);
        // Calls DataSaver directly, because this class's own StoreCacheFile would collect and
        // stamp the profiles again.
        if (DataSaver::StoreCacheFile(DataSaver::DefaultSaveFile)) co_return;
    }
}

void GameSave::SaveToCache() {
    for (const auto& profile : _live) profile->SaveToCache();
}

void GameSave::SaveFile() {
    StoreCacheFile(true);
    DataSaver::CreateBackup(DataSaver::DefaultSaveFile);
}

void GameSave::StoreCacheFileAndTryUpload(bool isForceUpload) {
    // If the disk refuses, neither the listeners nor the backup follow. Otherwise the listeners
    // run within the dispatch, before the backup is made.
    if (!StoreCacheFile(true)) return;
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
        // Replaces the server copies only after each profile has been read, so a failure leaves no
        // half-filled set.
        Profiles loaded;
        for (const auto& profile : _live) {
            auto copy = Create<PersistentScriptableObject>(*ClassRegistry::Find(profile->ClassName()));
            copy->CanRecover = profile->CanRecover;
            // Set before loading, so that a Save called while the data is being fixed already goes
            // to the server cache.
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
    // Made from the text as it was downloaded. The server cache may differ from it by now, because
    // missing entries are filled with start values there.
    return CalculateSignature(_serverData);
}

bool GameSave::TryOverwriteWithServerCache() {
    // Brings the latest state of the live profiles into the cache, so that the text kept next is
    // complete.
    SaveToCache();
    std::string before = LoadRawBytesFromCache();  // to go back to when a profile of the copy can't be read
    Handle<MetaProfile> meta = Get<MetaProfile>();
    // Belongs to this device, but loading the copy overwrites it, so it is kept aside and put back
    // after the mending.
    const int64_t clockBehind = meta->ClockBehind;
    try {
        for (const auto& profile : _live) profile->LoadIntoFromServerCache();
    } catch (const std::exception& error) {
        Log::Error(std::string("[GameSave] OverwriteWithServerCache发生异常") + error.what());
        // Some live profiles may already hold the copy's values, so the cache is restored first
        // and then all of them are loaded again from it.
        DataSaver::SaveRawWithCache(before, DataSaver::DefaultSaveFile);
        LoadLiveProfiles();
        return false;
    }
    meta->ClockBehind = 0;  // the copy's is the other device's, whose clock may have been wrong
    SavedTimes::Mend(_live, SavedTimes::Now());
    meta->ClockBehind = clockBehind;
    // The new progress is now in the save cache; the disk gets it with the next store.
    SaveToCache();
    OnSynchronized(GetServerSignature());
    return true;
}

void GameSave::OnSynchronized(const std::string& signature) {
    Log::Info("保存 signature 到本地 = " + signature);
    Get<MetaProfile>()->UpdateParentSignature(signature);
}

void MetaProfile::BeginSession() {
    // Drops starts recorded while the clock was ahead. At 1000, the starts 800, 900 and 1200
    // become 800, 900 and 1000, so the newest stays last and the first is the one to forget.
    std::erase_if(SessionStarts, [](int64_t start) { return start > SavedTimes::Now(); });
    SessionStarts.push_back(SavedTimes::Now());
    if (SessionStarts.size() > RememberedSessions) SessionStarts.erase(SessionStarts.begin());
    SaveToCache();
}

void MetaProfile::SetSaveTime() {
    SaveTime = DateTime::UtcNow().ToText();
    SaveToCache();
}

DateTime MetaProfile::GetSaveTime() const {
    if (auto time = DateTime::Read(SaveTime)) return *time;
    // Tries a second form of the text; if neither fits, the result is a default DateTime and no
    // error.
    return DateTime::ReadDeviceForm(SaveTime).value_or(DateTime());
}

DateTime MetaProfile::GetPlayedTime() const {
    return DateTime::Read(PlayedTime).value_or(GetSaveTime());
}

Version MetaProfile::GetClientVersion() {
    // An empty version is replaced by the running one, while a text that is no version throws.
    if (ClientVersion.empty()) UpdateClientVersion();
    if (auto version = Version::Read(ClientVersion)) return *version;
    throw std::runtime_error("The save's client version \"" + ClientVersion + "\" is none");
}

// Without its version a save is only one of which nobody knows how old it is.
void MetaProfile::FixErrorData() {
    // Cleared, it lets GetClientVersion fill in the running version where the unreadable text
    // would make it throw.
    if (!Version::Read(ClientVersion)) ClientVersion.clear();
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
