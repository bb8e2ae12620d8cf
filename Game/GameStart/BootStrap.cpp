/*
 * Runs the start of the program as one chain of steps in Run, where later steps use what earlier
 * ones have set up: packages first, then the global objects, the save, the languages, the
 * managers, the windows and the fonts. Boot wraps this so that callers share one run; the static
 * _booted and _booting hold its state across instances, and Forget resets them when a session
 * ends. Analytics stays apart: it waits for the login message, because it needs the backend id.
 */
#include "Game/GameStart/BootStrap.h"

#include <stdexcept>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Text/SpareLetters.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/CustomGift/CustomGiftManager.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Analytics/AnalyticsTracking.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Login/FacebookClient.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RemoteConfig/RemoteConfigManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/TroubleTexts.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Guide/GuideManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MailBox/MailManager.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(BootStrap);

REGISTER(SessionEnd{BootStrap::Forget});

void BootStrap::Forget() {
    _booted = false;
    _booting = {};
}

void BootStrap::OnCreate() {
    Messages().RegisterMessage(MessageKey::GameStartSceneController_Login, this,
                               &BootStrap::InitializeAnalyticsTracking);
}
// The registration refers to this object, so it must go when the object goes.
void BootStrap::OnDestroy() {
    Messages().RemoveMessage(MessageKey::GameStartSceneController_Login, this, &BootStrap::InitializeAnalyticsTracking);
}

Task<> BootStrap::Boot() {
    if (_booted) return {};
    // A run still under way is handed out as it is. One that is done although _booted is false has
    // failed, or never began, and is started again.
    if (_booting.IsDone()) _booting = Run();
    return _booting;
}

Task<> BootStrap::Run() {
    if (!co_await AssetsManager::Instance().Init(HotUpdaterConfigHelper::PackageSettings()))
        throw std::runtime_error("content that every player needs is missing or damaged");
    AssetUpdateHelper::Instance().TryUpdateCatalog().Detach();  // a slow server must not hold up the start
    DevicePerformanceUtil::ModifySettingsBasedOnPerformance();
    DateTimeUtils::InitDateCulture();
    co_await PersistentObjectsLoader->Initialize();
    co_await InstantiateGlobalObject();
    TimeKit::Initialize();
    InitializeSave();  // which may know better
    // Needs the save, because the current language comes from the settings profile.
    InitializeLanguage();
    InitializeManagers();
    co_await Windows().Initialize();
    UIRoot::Get().SetBarLook(UIPackage::Create<UIObject>("ui://CommonResUIPackage/ScreenBar"));
    co_await InstantiateFontAsset();
    PlatformUtils::RequestAttAuthorization();
    co_await RemoteConfigManager::Instance().Initialize();
    AdsProvider::Instance().Initialize();
    InitializeFacebook();
    // Set last, so a step that throws leaves it false and the next Boot runs the whole chain
    // again.
    _booted = true;
}

Task<> BootStrap::InstantiateGlobalObject() {
    if (SceneObject::FindActive("Global")) co_return;  // of a boot that failed later on
    auto global = co_await AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/Common/Prefabs/Global.prefab");
    // This is the name that the check above looks for when the boot is run again.
    global->SetName("Global");
}

// What a profile can't be must not leave the player without an answer.
static void BlameSave(void (*initialize)()) {
    try {
        initialize();
    } catch (const SaveTrouble&) {
        // Passes unchanged, so that its own message isn't wrapped into the one for unknown
        // trouble.
        throw;
    } catch (const std::exception& error) {
        throw SaveTrouble(Format("{0}\n\n({1})", TroubleTexts::Now().SaveUnknown, error.what()));
    }
}

void BootStrap::InitializeSave() {
    BlameSave([] { PersistentObjectLocator::Get<GameSave>().Initialize(); });
}

void BootStrap::InitializeLanguage() {
    AssetPackage& content = AssetPackage::Default();
    for (const std::string& language : Localization::AllLanguages()) {
        // A language whose package still has to be downloaded is left out, rather than fetched
        // during the start.
        if (content.NeedsDownload("Language_" + language)) continue;
        const std::string address = Localization::AddressOf(language);
        if (!content.Has(address)) continue;
        // The texts are read through a function that holds its own copy of the address, since the
        // loop's variable is gone after this round. If loading fails, it gives an empty string.
        Localization::LoadTexts(language, [&content, address] {
            auto texts = content.LoadNow<BytesAsset>(address);
            return texts ? texts->Bytes : "";
        });
    }
    Profile<GameSettingProfile>()->ResetCurLanguage();
}

void BootStrap::InitializeManagers() {
    // These managers start after the save has been read, and an error in one of them is reported
    // to the player as trouble with the save.
    BlameSave([] {
        GuideManager::Instance().Init();
        DialogueManager::Instance()->Initialize();
        EnergyManager::Instance().Init();
        CustomGiftManager::Instance().Init();
        MailManager::Instance().Init();
        PersistentObjectLocator::Get<ActivityManager>().Init();
        SaveFileSynchronizer::Instance().Init();
    });
}

Task<> BootStrap::InstantiateFontAsset() {
    // One after the other, not together: each font is added as a fallback when it has loaded, so
    // this list settles the order in which they are added.
    for (auto font : {SharedConsts::Font1, SharedConsts::Font2, SharedConsts::JPFont, SharedConsts::RobotoRegularFont})
        co_await RegisterFont(std::string(font));
    co_await RegisterFont(std::string(SharedConsts::RobotoBoldFont), "otf");
    SpareLetters::SetOfNames([] { return AssetPackage::Default().LoadNow<Font>("Font/Names.otf"); });
}

Task<> BootStrap::RegisterFont(std::string name, std::string suffix) {
    auto font = co_await AssetsManager::Instance().LoadAssetAsync<Font>("Font/" + name + "." + suffix);
    if (!font) throw std::runtime_error("The font " + name + " is missing");
    Font::Register(name, font);
    Font::AddFallback(font);

    // Their pictures are made here, so that no window has to wait for them.
    TextLayout letters;
    letters.Set("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ1234567890.:;'(!?)+-*/=", {.Font = name}, {},
                false);
    // Drawing into this list is what makes the letters' pictures; the list itself is dropped and
    // nothing of it reaches the screen.
    DrawList unseen;
    letters.Draw(unseen, {}, White);
}

void BootStrap::InitializeFacebook() {
    FacebookClient& client = FacebookClient::Instance();
    // In a later boot the SDK may still be up, and then it only has to be told that the app is
    // active.
    if (client.IsInitialized()) {
        client.ActivateApp();
        return;
    }
    client.Initialize([&client] {
        if (client.IsInitialized())
            client.ActivateApp();
        else
            Log::Warn("Failed to Initialize the Facebook SDK");
    });
}

void BootStrap::InitializeAnalyticsTracking() {
    // Runs on the login message, which is also sent when the wait for a slow login has run out.
    AnalyticsTracking::Instance().Initialize(LoginUtils::GetBackendId(), Profile<PlayerProfile>()->CountryCode);
}

}  // namespace Game
