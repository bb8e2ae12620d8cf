#include "Game/Common/Login/SaveFileSynchronizer.h"

#include <algorithm>
#include <vector>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Json.h"
#include "Game/Backend/BackendFiles.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/MailBox/MailProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerDataUploader.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {
namespace {

constexpr const char* SaveFileName = "Save";
constexpr double SynchronizeInterval = 900;
constexpr const char* Channel = "CloudSave";

GameSave& Save() {
    return PersistentObjectLocator::Get<GameSave>();
}

Task<bool> OrFalse(Task<bool> work) {
    try {
        co_return co_await work;
    } catch (const std::exception& error) {
        Log::Error(std::string("an error ended it: ") + error.what(), Channel);
    }
    co_return false;
}

// What the player has that he would miss, each as a short sign. Another account has never agreed with this device.
class Possessions {
public:
    static Possessions Now() {
        Save().SaveToCache();
        Possessions all;
        const KeyValueFile& save = DataSaver::CacheOf(DataSaver::DefaultSaveFile);
        for (const std::string& profile : save.Keys())
            if (!std::ranges::count(Registered<UncountedProfile>::All(), profile, &UncountedProfile::Name))
                all.AddProfile(profile, *save.Find(profile));
        for (const auto& currency : Profile<CurrencyProfile>()->Currencies)
            if (currency->Amount != 0) all.Add("currency", currency->Id, currency->Amount);
        for (const auto& item : Profile<ConsumablesProfile>()->Entries)
            if (item->Count != 0 || item->FragmentAmount != 0 || !item->UnlimitedUseEndTime.empty())
                all.Add("item", item->Id, item->Count, item->FragmentAmount, item->UnlimitedUseEndTime);
        auto hearts = Profile<EnergyProfile>();
        all.Add("hearts", hearts->SuperEnergyEndTime, hearts->SuperEnergyCacheDuration, hearts->EnergyCacheNum);
        auto player = Profile<PlayerProfile>();
        all.Add("player", player->PlayerName, player->AvatarId, player->HomePetId, player->LevelPetId,
                player->DisableAds);
        all.Add("styling", Profile<DressUpTaskProfile>()->SystemTasks);
        // A present whose answer got lost waits for whichever device is used next.
        for (const OpenClaim& claim : Profile<ClaimsProfile>()->Open) all.Add("claim", claim.Id);
        for (int letter : Profile<MailProfile>()->AskedFor) all.Add("letter", letter);
        all.Add("won", Save().Get<MetaProfile>()->PlayedTime);
        return all;
    }
    bool AreAllIn(const std::string& agreed) const {
        return std::ranges::all_of(_signs,
                                   [&](const std::string& sign) { return agreed.find(sign) != std::string::npos; });
    }
    std::string ToText() const {
        std::string text;
        for (const std::string& sign : _signs) text += sign;
        return text;
    }

private:
    // Of an event only how far the player is: its dates and rules come from the server.
    void AddProfile(const std::string& name, const std::string& text) {
        const Json saved = Json::Parse(text);
        const Json *event = saved.Find("EventId"), *score = saved.Find("Score");
        if (!event || !score)
            Add(name, text);
        else if (score->AsInt() > 0)
            Add(name, event->AsInt(), score->AsInt());
    }
    template <class... Parts>
    void Add(std::string thing, const Parts&... parts) {
        thing += " of " + UserLogin::Instance()->BackendId();
        ((thing += " " + ToJsonText(parts)), ...);
        _signs.push_back(GameSave::CalculateSignature(thing).substr(0, 8) + " ");
    }
    std::vector<std::string> _signs;
};

bool HasPlayed() {
    return !Possessions::Now().AreAllIn(Save().Get<MetaProfile>()->AgreedProgress);
}

}  // namespace

void SaveFileSynchronizer::Init() {
    OnGoToScene(this, [this](const std::string&) { OnJumpScene(); });
    Messages().RegisterMessage(MessageKey::GameSave_Stored, this, &SaveFileSynchronizer::OnStored);
    Messages().RegisterMessage(MessageKey::Application_Pause, this, &SaveFileSynchronizer::OnPause);
    Messages().RegisterMessage(MessageKey::Application_Quit, this, [this] { OnPause(true); });
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, [this] { OnLevelWon(); });
}

// The phone may end the game at any moment from now on.
void SaveFileSynchronizer::OnPause(const bool& isPaused) {
    if (isPaused && HasPlayed()) TryUploadSave(true);
}

void SaveFileSynchronizer::OnLevelWon() {
    Save().Get<MetaProfile>()->PlayedTime = DateTime::UtcNow().ToText();
    UploadWhatWasWon().Detach();
}
Task<> SaveFileSynchronizer::UploadWhatWasWon() {
    constexpr double UntilAllIsGranted = 3;
    co_await UnscaledSeconds(UntilAllIsGranted);
    TryUploadSave(true);
}

void SaveFileSynchronizer::OnJumpScene() {
    // Who began to play without a network gets into his account as soon as there is one; the save follows.
    if (!UserLogin::Instance()->IsBackendLoggedIn() && NetworkHelper::CheckConnections() && ServerExchange::HasServer())
        UserLogin::Instance()->Login().Detach();
    else
        TryUploadSave(false);
}

void SaveFileSynchronizer::TryUploadSave(bool isForceUpload) {
    if (!NetworkHelper::CheckConnections() || !UserLogin::Instance()->IsBackendLoggedIn()) return;
    if (!isForceUpload && Clock::UnscaledTime() < _nextSynchronizeTime) return;
    if (!_synchronizing.IsDone()) {  // with what there was when it began
        if (isForceUpload && _following.IsDone()) _following = UploadOnceMore();
        return;
    }
    // While the player chooses, what he looks at must stay.
    if (!Windows().FindUIView<ProgressReplaceWindow>()) TrySynchronize().Detach();
}
Task<> SaveFileSynchronizer::UploadOnceMore() {
    co_await _synchronizing;
    TryUploadSave(true);
}

Task<bool> SaveFileSynchronizer::TrySynchronize() {
    while (!_synchronizing.IsDone()) co_await _synchronizing;  // it may be about the account before this one
    _synchronizing = OrFalse(Synchronize());
    co_return co_await _synchronizing;
}

Task<bool> SaveFileSynchronizer::Synchronize() {
    std::string account = UserLogin::Instance()->BackendId();
    BackendFileDownloader download(SaveFileName);
    co_await download.Download();
    // What was found out about one account's copy is no reason to replace another's.
    if (UserLogin::Instance()->BackendId() != account) co_return false;
    if (download.Error == BackendFileDownloader::FileNotFound) co_return co_await TryUploadSaveFile();
    if (!download.Error.empty()) {
        Log::Warn("no copy has arrived: " + download.Error, Channel);
        co_return false;
    }
    std::string there = GameSave::CalculateSignature(download.FileString);
    Handle<MetaProfile> meta = Save().Get<MetaProfile>();
    // It has arrived, though this device never heard so.
    if (there == meta->TravellingSignature) Save().OnSynchronized(there);
    if (there == meta->ParentSignature) {
        NeedToShowProgressWindow = false;
        if (HasPlayed()) co_return co_await TryUploadSaveFile();
        // The player's other device would take a copy without news for a rival's progress.
        _nextSynchronizeTime = Clock::UnscaledTime() + SynchronizeInterval;
        co_return true;
    }
    Save().PrepareForDownloadServerData();
    // One that can't be read may be of a newer version, or damaged on its way: it is all that another device has.
    if (download.FileString.empty() || !Save().TryLoadServerData(std::move(download.FileString))) {
        Log::Warn("the cloud's copy can't be read and stays as it is", Channel);
        co_return false;
    }
    NeedToShowProgressWindow = true;
    co_return false;
}

Task<bool> SaveFileSynchronizer::TryUploadSaveFile() {
    GameSave::StoreCacheFile(true);
    std::string bytes = GameSave::LoadRawBytesFromCache(), progress = Possessions::Now().ToText();
    std::string signature = GameSave::CalculateSignature(bytes);
    Handle<MetaProfile> meta = Save().Get<MetaProfile>();
    meta->TravellingSignature = signature;
    meta->SaveToFile();  // before the cloud has it, whatever happens to this device on the way
    BackendFileUploader upload(SaveFileName, std::move(bytes));
    co_await upload.Upload();
    if (!upload.Error.empty()) co_return false;
    meta->AgreedProgress = progress;
    Save().OnSynchronized(signature);
    _nextSynchronizeTime = Clock::UnscaledTime() + SynchronizeInterval;
    GameSave::StoreCacheFile(true);
    co_return true;
}

Task<bool> SaveFileSynchronizer::UploadToServer() {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    bool isUploaded = co_await OrFalse(TryUploadSaveFile());
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    co_return isUploaded;
}

bool SaveFileSynchronizer::OverwriteWithServerSave() {
    GameSave::StoreCacheFile(true);
    DataSaver::KeepCopies(DataSaver::DefaultSaveFile);  // for whoever took the wrong one
    if (!Save().TryOverwriteWithServerCache()) return false;
    NeedToShowProgressWindow = false;
    // Until now others saw this device's heroine and results.
    Profile<PlayerProfile>()->ShowLooksAnew();
    PlayerDataUploader::ForgetUploads();
    AvatarHelper::DeleteAllCaptiveAvatarAssets();
    Save().Get<MetaProfile>()->AgreedProgress = Possessions::Now().ToText();
    GameSave::StoreCacheFile(true);
    return true;
}

Task<> SaveFileSynchronizer::OpenProgressReplaceWindow(Callback onClose, bool isCanImmediateUseServerData) {
    if (isCanImmediateUseServerData && CheckImmediateUseServerData()) co_return;  // the game starts over
    co_await Windows().Open<ProgressReplaceWindow>({std::move(onClose)});
}

bool SaveFileSynchronizer::CheckImmediateUseServerData() {
    auto there = Save().GetServer<RestaurantProfile>();
    if (!there) return false;
    bool isNewHere = Profile<RestaurantProfile>()->LevelId == 0 && there->LevelId != 0;
    if (!isNewHere && HasPlayed()) return false;
    if (!OverwriteWithServerSave()) return false;
    Log::Info("a device with nothing to lose takes the cloud's progress", Channel);
    Session::BeginAnew();
    return true;
}

}  // namespace Game
