#include "Game/Common/Login/SaveFileSynchronizer.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Game/Backend/BackendFiles.h"
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"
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

}  // namespace

void SaveFileSynchronizer::Init() {
    OnGoToScene(this, [this](const std::string&) { OnJumpScene(); });
    Messages().RegisterMessage(MessageKey::GameSave_Stored, this, &SaveFileSynchronizer::OnStored);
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
    // While the player chooses, what he looks at must stay.
    if (_synchronizing.IsDone() && !Windows().FindUIView<ProgressReplaceWindow>()) TrySynchronize().Detach();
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
    Save().PrepareForDownloadServerData();
    // One that can't be read may be of a newer version, or damaged on its way: it is all that another device has.
    if (download.FileString.empty() || !Save().TryLoadServerData(std::move(download.FileString))) {
        Log::Warn("the cloud's copy can't be read and stays as it is", Channel);
        co_return false;
    }
    NeedToShowProgressWindow = Save().GetServerSignature() != Save().Get<MetaProfile>()->ParentSignature;
    if (NeedToShowProgressWindow) co_return false;
    co_return co_await TryUploadSaveFile();
}

Task<bool> SaveFileSynchronizer::TryUploadSaveFile() {
    GameSave::StoreCacheFile(true);
    std::string bytes = GameSave::LoadRawBytesFromCache();
    std::string signature = GameSave::CalculateSignature(bytes);
    BackendFileUploader upload(SaveFileName, std::move(bytes));
    co_await upload.Upload();
    if (!upload.Error.empty()) co_return false;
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
    if (!Save().TryOverwriteWithServerCache()) return false;
    NeedToShowProgressWindow = false;
    // Until now others saw this device's heroine and results.
    Profile<PlayerProfile>()->ShowLooksAnew();
    PlayerDataUploader::ForgetUploads();
    GameSave::StoreCacheFile(false);
    return true;
}

Task<> SaveFileSynchronizer::OpenProgressReplaceWindow(Callback onClose, bool isCanImmediateUseServerData) {
    if (isCanImmediateUseServerData && CheckImmediateUseServerData()) co_return;  // the game starts over
    co_await Windows().Open<ProgressReplaceWindow>({std::move(onClose)});
}

bool SaveFileSynchronizer::CheckImmediateUseServerData() {
    auto there = Save().GetServer<RestaurantProfile>();
    if (Profile<RestaurantProfile>()->LevelId != 0 || !there || there->LevelId == 0) return false;
    if (!OverwriteWithServerSave()) return false;
    Log::Info("a device without progress takes the cloud's", Channel);
    Session::BeginAnew();
    return true;
}

}  // namespace Game
