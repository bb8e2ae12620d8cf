// Owns every saved profile and the copies of the player's progress: the encrypted file "Save", its backup, and the last
// copy from the cloud. Profiles write themselves into the cache after each change; the cache reaches the disk when the
// application quits, pauses or changes focus, and whenever a feature asks for it, best with StoreAtFrameEnd().
//
//     Profile<CurrencyProfile>()->AddCurrencyNumById(1100100, 5);
#pragma once

#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Data/KeyValueFile.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"

namespace Engine {
class Version;
}

namespace Game {

// The save can't be used as it is. The text is a sentence for the player, who may begin a new game.
class SaveTrouble : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

class GameSave : public DataObject, public ILoadsContent, public Object {
public:
    bool Autoload = true;

    Task<> LoadContent() override;  // makes a live and a default object of every profile class
    void Initialize();              // once: loads the save, then lets the profiles listen
    // From the file, its backup, or a new player's values. Throws SaveTrouble when there is progress that can't be
    // read. A single value that can't costs only itself: the backup's takes its place, or else a new player's. Whatever
    // is lost stays in files beside the save, and the player is told.
    void Load();
    void CheckVersionCorrected();

    // The live profile of exactly this class, or absent.
    template <class T>
    Handle<T> Get() const {
        return Handle<T>(dynamic_cast<T*>(FindIn(_live, T::SimpleName)));
    }
    // The same of the last copy from the cloud.
    template <class T>
    Handle<T> GetServer() const {
        return Handle<T>(dynamic_cast<T*>(FindIn(_server, T::SimpleName)));
    }
    Handle<PersistentScriptableObject> GetDefaultByKey(std::string_view key) const;

    // To the disk; first takes in all live profiles if asked to. Where the disk refuses, the player is told once, and
    // the save tries again by itself.
    static bool StoreCacheFile(bool saveToCache = false);
    void SaveToCache();
    void SaveFile();  // and the backup
    void StoreCacheFileAndTryUpload(bool isForceUpload = true);
    bool TryCreateFile();  // begins anew with a new player's values

    static std::string LoadRawBytesFromCache();
    static std::string CalculateSignature(std::string_view bytes);
    void PrepareForDownloadServerData();
    bool TryLoadServerData(std::string text);
    std::string GetServerSignature() const;
    bool TryOverwriteWithServerCache();  // all profiles or none
    void OnSynchronized(const std::string& signature);

    // For profiles: their entry into the object, from a new player's values when it is missing and may be; then the
    // profile repairs itself.
    void LoadInto(PersistentScriptableObject& profile, const std::string& path);

private:
    using Profiles = std::vector<std::shared_ptr<PersistentScriptableObject>>;
    static PersistentScriptableObject* FindIn(const Profiles& profiles, std::string_view className);
    KeyValueFile::Result TryLoadProfiles(KeyValueFile::Result read);
    Task<> KeepTrying();
    Task<> WakeUp();
    void LoadLiveProfiles();
    void ReadWhatFits(PersistentScriptableObject& profile);
    void KeepWhatIsOfNoUse();
    void RegisterMessages();
    void OnQuit() { SaveFile(); }
    void OnPause(bool paused);
    void OnFocus(bool) { SaveFile(); }

    bool _initialized = false;
    Task<> _retrying;  // while the disk refuses
    bool _isPartlyRead = false;
    Profiles _live, _defaults, _server;
    std::set<int64_t> _aheadAtStart;  // saved times that were to come when the session began
    std::string _serverData;

    CLASS(GameSave, DataObject, Autoload)
};

// The live profile of a class; the shortest way to the player's progress.
template <class T>
Handle<T> Profile() {
    return PersistentObjectLocator::Get<GameSave>().Get<T>();
}

}  // namespace Game
