#include "Tests/Game/RunningGame.h"

#include <filesystem>
#include <limits>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Files.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Stage/Template.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Resource/ContentSources.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Debug/Developers.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"

namespace Game {

// Some events wait on the server until they begin. This player has come to all of them.
static void HaveFetchedEvents(const FakeDevice& phone) {
    namespace fs = std::filesystem;
    const fs::path content = phone.ContentFolder, downloads = phone.PersistentFolder + "/Downloads";
    std::error_code isThere;
    fs::create_directories(downloads, isThere);
    static const AssetCatalog catalog = AssetCatalog::Read(ReadFile(content / "catalog.json").value_or(""));
    for (const AssetCatalog::Bundle& bundle : catalog.Bundles)
        if (!bundle.Name.starts_with("Label_City_") && !fs::exists(content / bundle.Name))
            fs::create_symlink(content.parent_path() / "ContentServer" / bundle.Name, downloads / bundle.Digest,
                               isThere);
}

RunningGame::RunningGame(const std::string& saves) {
    Device::Use(&Phone);
    if (!saves.empty()) Phone.PersistentFolder = saves;
    Phone.ContentFolder = BuiltContent();
    HaveFetchedEvents(Phone);
    Phone.NetworkNow = NetworkKind::None;
    Settings::Load();
    Settings::Set("SavePassword", "secret");
    Random::Shared().Seed(1);
    DebugProfile::IsSkipAllGuide = true;  // tests of lessons want them
    Frame::SetDrawing(false);
    Renderer::SetWindowSize(static_cast<int>(Phone.ScreenSize.X), static_cast<int>(Phone.ScreenSize.Y));
    // What a frame loads must not depend on how busy the computer is.
    AssetPackage::Default().SetFrameBudget(std::numeric_limits<double>::infinity());
    InstallContentSources();
    Task<> boot = Boot();
    for (int i = 0; i < 500 && !boot.IsDone(); ++i) Frame::Step(Step);
    boot.await_resume();                                                      // fails as the boot did
    for (const DialogueEntry& story : Config<DialogueConfig>().AllEntries())  // tests of stories play them
        Profile<DialogueProfile>()->Completed(story.Id);
    DialogueManager::Instance()->Initialize();
    // Today's present is taken; tests of the calendar clear it.
    Profile<DailySignProfile>()->LastDate = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
}

RunningGame::~RunningGame() {
    for (int i = 0; i < 100 && SceneController::IsOnTheWay(); ++i) Frame::Step(Step);  // the next game stands still else
    Session::End();
    Frame::Step(Step);  // what has ended is freed, or the next game would find this one's save in it
    ForgetContent();
    UIPackage::RemoveAll();
    UIRoot::Get().SetBarLook(nullptr);  // hung up by the first scene
    Localization::SetLanguage("English");
    DebugProfile::IsSkipAllGuide = false;
    Frame::SetDrawing(true);
    Device::Use(nullptr);
}

std::string RunningGame::BuiltContent() {
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (!std::filesystem::exists(folder / "Content/catalog.json") && folder.has_relative_path())
        folder = folder.parent_path();
    return folder / "Content";
}

void RunningGame::ForgetContent() {
    Template::SetResolver(nullptr);
    Phone.ContentFolder = Phone.TemporaryFolder;
    WriteFile(Phone.ContentFolder + "/catalog.json", AssetCatalog().ToText());
    AssetPackage::Default().Start({}).Detach();
}

Task<> RunningGame::Boot() {
    co_await AssetPackage::Default().Start({});
    auto boot = co_await AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/GameStart/Prefab/Boot.prefab");
    PersistentObjectsLoader::Initialized = false;  // of an earlier game in this process
    co_await boot->Get<PersistentObjectsLoader>()->Initialize();
    co_await AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/Common/Prefabs/Global.prefab");
    TimeKit::Initialize();
    // From noon on, also over several games, so that no test meets midnight unless it wants to.
    TimeKit::SetServerTimeUtc(DateTime::UtcNow().Date().AddSeconds(12 * 3600 + 0.5 + Clock::FixedTime()));
    PersistentObjectLocator::Get<GameSave>().Initialize();
    EnergyManager::Instance().Init();
    EnergyManager::Instance().Reset();  // it still knows the hearts of an earlier game in this process
    co_await Windows().Initialize();
    for (auto font : {SharedConsts::Font1, SharedConsts::Font2})
        Font::Register(std::string(font), co_await AssetsManager::Instance().LoadAssetAsync<Font>(
                                              "Font/" + std::string(font) + ".ttf"));
}

void RunningGame::Enter(int levelId, LevelType type) {
    EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
    Developers::ChooseLevel(levelId, type);
    Windows().DestroyAllWindows();  // as every change of the scene does
    LoadLevel();
}

void RunningGame::LoadLevel() {
    const Handle<LevelManager> before = Level();
    Scene::Load("GameScene", false);
    for (int i = 0; i < 600 && !(Level() && Level() != before && Level()->IsRunning()); ++i) Frame::Step(Step);
}

void RunningGame::Pass(double seconds) {
    for (; seconds > 0; seconds -= Step) Frame::Step(Step);
}

void RunningGame::Tap(Vec2 screen) {
    for (TouchPhase phase : {TouchPhase::Down, TouchPhase::Up}) {
        RawInput::OfFrame().Touches = {{.Phase = phase, .Position = screen, .Time = Clock::UnscaledTime()}};
        Frame::Step(Step);
        RawInput::OfFrame().Clear();
    }
}

void RunningGame::PressBack() {
    RawInput::OfFrame().Keys = {{.Key = Key::Back}};
    Frame::Step(Step);
    RawInput::OfFrame().Clear();
}

void RunningGame::Tap(const SceneObject& object) {
    Vec3 place = object.Position();
    Tap(Camera::Main()->ToScreen({place.X, place.Y}));
}

}  // namespace Game
