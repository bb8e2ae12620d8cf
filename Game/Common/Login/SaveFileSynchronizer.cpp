#include "Game/Common/Login/SaveFileSynchronizer.h"

#include "Engine/Core/Log.h"
#include "Game/Backend/BackendFiles.h"
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {
namespace {

constexpr const char* SaveFileName = "Save";
constexpr double SynchronizeInterval = 900;
constexpr const char* Channel = "CloudSave";

GameSave& Save() {
    return PersistentObjectLocator::Get<GameSave>();
}

}  // namespace

void SaveFileSynchronizer::Init() {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, this, &SaveFileSynchronizer::OnJumpScene);
    Messages().RegisterMessage(MessageKey::GameSave_Stored, this, &SaveFileSynchronizer::OnStored);
}

void SaveFileSynchronizer::TryUploadSave(bool isForceUpload) {
    if (!NetworkHelper::CheckConnections() || !UserLogin::Instance()->IsBackendLoggedIn()) return;
    if (!isForceUpload && DateTime::UtcNow() - _lastSynchronizeTime < SynchronizeInterval) return;
    // While the player chooses, what he looks at must stay.
    if (_synchronizing.IsDone() && !Windows().FindUIView<ProgressReplaceWindow>()) _synchronizing = TrySynchronize();
}

Task<bool> SaveFileSynchronizer::TrySynchronize() {
    try {
        co_return co_await Synchronize();
    } catch (const std::exception& error) {
        Log::Error(std::string("the synchronisation failed: ") + error.what(), Channel);
    }
    co_return false;
}

Task<bool> SaveFileSynchronizer::Synchronize() {
    BackendFileDownloader download(SaveFileName);
    co_await download.Download();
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
    _lastSynchronizeTime = DateTime::UtcNow();
    GameSave::StoreCacheFile(true);
    co_return true;
}

Task<bool> SaveFileSynchronizer::UploadToServer() {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    bool isUploaded = co_await TryUploadSaveFile();
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    co_return isUploaded;
}

bool SaveFileSynchronizer::OverwriteWithServerSave() {
    if (!Save().TryOverwriteWithServerCache()) return false;
    NeedToShowProgressWindow = false;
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
