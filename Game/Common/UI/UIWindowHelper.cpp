#include "Game/Common/UI/UIWindowHelper.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Avatar/NewAvatarWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsComponent.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/BusynessWindow.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUpTask/DressUpTaskMainWindow.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildSearchWindow.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/PetHome/PetHomeWindow.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {
namespace {

UISystem& Windows() {
    return PersistentObjectLocator::Get<UISystem>();
}

void Choose(int levelId, LevelType type) {
    auto& level = PersistentObjectLocator::Get<LevelInfo>();
    level.LevelType = type;
    level.SetLevelId(levelId);
}

// The level's restaurant is offered and on the device, and no story comes first.
bool CheckCanOpenLevelSelectWindow(int levelId, LevelType type) {
    switch (type) {
        case LevelType::Extra:
        case LevelType::Activity:
        case LevelType::VorazFishing:
        case LevelType::ChampionRank: return true;
        default: break;
    }
    int restaurant = Config<RestaurantConfig>().GetIdByRegionId(Config<LevelConfig>().GetRegionById(levelId));
    if (restaurant > SharedConsts::UnlockedRestaurant) {
        Log::Error("餐厅锁");
        return false;
    }
    std::vector<std::string> labels{HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurant)};
    if (levelId > HotUpdaterConfigHelper::AddAssetsStartLevel) labels.push_back(HotUpdaterConfigHelper::ExtendLabel);
    if (UIWindowHelper::CheckAssetIsLackAndDownload(labels)) return false;

    auto openAfterwards = [levelId] { UIWindowHelper::OpenLevelSelectWindow(levelId); };
    if (!DialogueManager::Instance()->CheckDialogueTrigger(TriggerDialogueType::OnClickLevelBtn, levelId,
                                                           openAfterwards))
        return true;
    Choose(levelId, LevelType::Normal);
    return false;
}

// The id of the story by which a styling task begins.
std::optional<int> FirstStoryOf(const DressUpTaskData& task) {
    for (const DialogueText& text : task.TaskEntry()->StartDialogueTexts)
        if (text.Type == DialogueType::Video) return ReadInt(text.Text);
    return std::nullopt;
}

// The player waits behind the busy window, which goes however the question ends.
Task<bool> FetchGuild() {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    AtScopeEnd answered([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
    co_await Milliseconds(500);
    TaskSource<bool> hasCome;
    GuildManager::Instance().GetPlayerGuildData([hasCome] { hasCome.Set(true); }, [hasCome] { hasCome.Set(false); });
    co_return co_await hasCome.GetTask();
}

Task<> OpenGuild(GuildCenterPage page) {
    if (UIWindowHelper::CheckAssetIsLackAndDownload({HotUpdaterConfigHelper::GuildLabel})) co_return;
    if (!co_await FetchGuild())
        NetworkHelper::CheckNetError(true);
    else if (GuildManager::Instance().PlayerHasGuild())
        co_await Windows().Open<GuildCenterWindow>(GuildCenterWindowParameter{page});
    else
        co_await Windows().Open<GuildSearchWindow>();
}

}  // namespace

bool UIWindowHelper::CheckAssetIsLackAndDownload(const std::vector<std::string>& assetLabels) {
    TouchHold hold;
    Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowStarted);
    AtScopeEnd ended([&] { Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowEnded); });
    return AssetUpdateHelper::Instance().CheckAssetIsLackAndDownload(assetLabels);
}

void UIWindowHelper::OpenLevelSelectWindow(int levelId, LevelType type, bool isReplay) {
    if (type == LevelType::Normal) {
        int region = Config<LevelConfig>().GetRegionById(levelId);
        if (!Profile<BuildingProfile>()->CheckRestaurantBuildingUnlockByRegionId(region)) {
            NewModuleUnlockWindowData data{.Id = region, .NewModuleType = NewModuleType::Restaurant};
            Windows().Open<NewModuleUnlockWindow>(data).Detach();
            return;
        }
    }
    Log::Info("UIWindowHelper --> OpenLevelSelectWindow");
    if (!CheckCanOpenLevelSelectWindow(levelId, type)) return;
    Choose(levelId, type);
    Windows().Open<LevelSelectWindow>(LevelSelectWindowData{isReplay}).Detach();
}

void UIWindowHelper::OpenLevelSelectWindow() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (!progress->IsPassedAllLevelOnCurrentCity()) return OpenLevelSelectWindow(progress->GetNextLevelId(false));
    int lastRegion = Config<RestaurantConfig>().GetMaxRegionOnCity(progress->CurCityId());
    OpenLevelSelectWindow(progress->GetExtraLevelOnRegion(lastRegion), LevelType::Extra);
}

void UIWindowHelper::OpenLackStarLevelScoreWindow(int lastRegionId) {
    int region = Profile<RestaurantProfile>()->GetLackStarRegionId(lastRegionId);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

void UIWindowHelper::OpenLackKeyLevelScoreWindow(int lastRegionId) {
    int region = Profile<RestaurantProfile>()->GetLackKeyRegionId(lastRegionId, true);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

Task<> UIWindowHelper::OpenShopWindow() {
    return OpenShopWindow({});
}

Task<> UIWindowHelper::OpenShopWindow(ShopWindowParameter param) {
    co_await Windows().Open<ShopWindow>(param);
}

void UIWindowHelper::OpenPetHomeWindow() {
    Windows().Open<PetHomeWindow>().Detach();
}

void UIWindowHelper::OpenPetHomeWindow(PetHomeWindowData data) {
    Windows().Open<PetHomeWindow>(data).Detach();
}

void UIWindowHelper::OpenNewAvatarWindow(std::vector<int> avatarIds) {
    if (avatarIds.empty()) return;
    int first = avatarIds.front();
    avatarIds.erase(avatarIds.begin());
    auto openNext = [avatarIds] { OpenNewAvatarWindow(avatarIds); };
    Windows().Open<NewAvatarWindow>(NewAvatarWindowData{first, openNext}).Detach();
}

void UIWindowHelper::OpenDressUpTaskMainWindow() {
    Handle<DressUpTaskProfile> tasks = Profile<DressUpTaskProfile>();
    if (CheckAssetIsLackAndDownload(tasks->GetAllLabel())) return;
    std::shared_ptr<DressUpTaskData> task = tasks->QueryFirstHaveDialogueNewTask();
    std::optional<int> story = task ? FirstStoryOf(*task) : std::nullopt;
    if (!story) return Windows().Open<DressUpTaskMainWindow>().Detach();
    task->UpdateTaskStatus(DressUpTaskStatus::Activated);
    DialogueManager::Instance()->PlayDialogue(*story, [task] {
        Windows().Open<DressUpTaskMainWindow>(DressUpTaskMainWindowData{task, true}).Detach();
    });
}

void UIWindowHelper::OpenGuildWindow(GuildCenterPage defaultPage) {
    OpenGuild(defaultPage).Detach();
}

Task<> UIWindowHelper::DisplayBusynessWindow(bool display) {
    if (display)
        co_await Windows().Open<BusynessWindow>();
    else
        Messages().DispatchMessage(MessageKey::BusynessWindow_CloseWindow);
}

void UIWindowHelper::ShowTips(std::string_view tips, float duration) {
    constexpr float FloatingSeconds = 0.6f;  // of the time, the tip is on its way out
    if (tips.find_first_not_of(" \t\r\n") == std::string_view::npos) return;
    auto tip = UIPackage::Create<CommonTipsComponent>("ui://CommonResUIPackage/TipsComponent");
    if (!tip) return;
    UIRoot& root = UIRoot::Get();
    root.ShowPopup(*tip);
    tip->SetPosition((root.Size() - tip->Size()) * 0.5f);
    tip->Init(std::string(tips), duration - FloatingSeconds);
    Common::DelayCallLinkObj(*tip, duration, [tip] { tip->Dispose(); });
}

bool UIWindowHelper::CanEscape() {
    if (DialogueManager::Instance()->InDialogue()) {
        Log::Error("正在剧情中");
        return false;
    }
    if (GuideManager::Instance().IsInGuide()) {
        Log::Info("正在引导中");
        return false;
    }
    const std::string& scene = Scene::Active().Name();
    auto isIn = [&](std::string_view name) { return scene.find(name) != std::string::npos; };
    if (isIn(SharedConsts::SceneNameGameStart) || !isIn(SharedConsts::SceneNameGameScene)) return true;
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) {
        Log::Info("相机还未创建完成");
        return false;
    }
    if (camera->IsMoving()) Log::Info("相机正在移动");
    return !camera->IsMoving();
}

}  // namespace Game
