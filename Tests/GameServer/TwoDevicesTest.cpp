// One player, two devices, and the server between them.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Engine/Core/MainThreadActions.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Http.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Login/ChooseIdentityWindow.h"
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/SaveProgressWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/Guild/EmojiConfig.h"
#include "Game/MailBox/MailManager.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/ServerAddress.h"
#include "Game/Store/Purchases.h"
#include "Game/Store/StoreClient.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "GameServer/Database.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Plays one person on a phone and a tablet, against a server in this process whose database the
// tests also read and change directly. A Device is one run of the game: it logs in when it is
// made, the end of its block ends the run, and another one with the same name is the next start
// from the same folder. The profiles and settings belong to the whole process, so only one Device
// lives at a time. Most tests upload progress from one, sign in on the other and check whose
// progress remains and whether the player is asked.
class TwoDevices : public testing::Test {
protected:
    // A start of the game on one of the devices, up to the login.
    struct Device : GameWindows {
        // The id is the name, so a restart is the same device to the server. Without a server the
        // address is port 1 of this computer, and the login has to end without an answer. All of
        // this is set before the login, which uses it.
        Device(TwoDevices& world, const std::string& name) : GameWindows(world.FolderOf(name)) {
            Phone.NetworkNow = NetworkKind::Local;
            Phone.UniqueId = name;
            Settings::Set("GameServer", world.Online ? world.Online->Address() : "http://127.0.0.1:1");
            Settings::Set("TestIdentities", "Ann,Ben");
            WaitFor(UserLogin::Instance()->Login());
        }
        // In real time, for the server's sake.
        void Live(int milliseconds) {
            // Live(500) takes at least half a second of real time and passes 500 frames, so both
            // the server's threads and the game's coroutines get on.
            for (int i = 0; i < milliseconds; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Frame::Step(Step);
            }
        }
        // Waits at least three seconds before it gives up. The task comes as a copy; the caller's
        // own still holds the result afterwards and can be asked by await_resume.
        template <class T>
        void WaitFor(Task<T> task) {
            for (int i = 0; i < 3000 && !task.IsDone(); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Frame::Step(Step);
            }
            EXPECT_TRUE(task.IsDone());
        }
        // Sets the level along with the gems, so the device has progress that would be lost and a
        // takeover can be recognised by more than the money.
        void WinGems(int count) {
            Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, count);
            Profile<RestaurantProfile>()->LevelId = 21001003;
        }
        int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
        void Upload() { WaitFor(SaveFileSynchronizer::Instance().TrySynchronize()); }
        // As the application does it when its window is closed: no frame comes any more.
        void Quit() {
            // The message may start an upload. Its answers are handled by running the main
            // thread's actions alone, for up to 2000 rounds; an upload that needed a frame to go
            // on would leave Http busy and fail here.
            Messages().DispatchMessage(MessageKey::Application_Quit);
            for (int i = 0; i < 2000 && !Http::IsQuiet(); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                MainThread::RunActions();
            }
            EXPECT_TRUE(Http::IsQuiet());
        }
        bool MustChoose() { return SaveFileSynchronizer::Instance().NeedToShowProgressWindow; }
        // The text of the window after a sign-in, kept because the button that follows closes it.
        std::string Told;
        // Signs in with another service as Ann.
        void SignInAsAnn() {
            // The login stays unfinished while the test plays the person who picks a name. The
            // first loop waits for a window of the game itself and only passes frames; the second
            // waits for the server's answer and must also sleep. Ann is item 0 of the list
            // "Ann,Ben".
            Task<> login = UserLogin::Instance()->LoginAsync(IdentityKind::Facebook, {});
            for (int i = 0; i < 300 && !Windows().FindUIView<ChooseIdentityWindow>(); ++i) Pass(Step);
            Tap(Find("ChooseIdentityWindow", "Names").As<UIList>()->ItemAt(0));
            for (int i = 0; i < 3000 && !Windows().IsShowingWindow("ConnectToThirdPlatformWindow"); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Pass(Step);
            }
            Save("Connected");
            Told = Find("ConnectToThirdPlatformWindow", "CompConnectToTarget/Tips")->Text();
            TouchIn("ConnectToThirdPlatformWindow", "CompConnectToTarget/BtnContinue");
        }
        void Choose(const char* button) {
            // The window asks twice: the button leads to a verification, and only the number typed
            // there lets OK go through. The second at the end leaves time for the takeover.
            WaitFor(SaveFileSynchronizer::Instance().OpenProgressReplaceWindow({}, true));
            Pass(1);
            Save("Progress");
            TouchIn("ProgressReplaceWindow", std::string("CompProgressReplace/") + button);
            Save("Confirm");
            Find("ProgressReplaceWindow", "CompVerification/InputVerification").As<UIInput>()->SetText("6500");
            TouchIn("ProgressReplaceWindow", "CompVerification/BtnVerificationOK");
            Live(1000);
        }
    };
    TwoDevices() {
        // An earlier run with the same process id may have left its folder.
        std::filesystem::remove_all(Folder);
        RestartServer();
    }
    ~TwoDevices() override {
        // The server closes its database before the folder goes. The settings outlive the test and
        // would otherwise reach the next one.
        Online.reset();
        std::filesystem::remove_all(Folder);
        Settings::Set("GameServer", "");
        Settings::Set("TestIdentities", "");
    }
    // Makes the folder as well, so asking for the path of a deleted one brings it back empty.
    std::string FolderOf(const std::string& device) const {
        std::filesystem::create_directories(Folder + "/" + device);
        return Folder + "/" + device;
    }

    // Ann's progress of one device in the cloud; answers its gems.
    int64_t PlayOnPhone() {
        Device phone(*this, "phone");
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
        return phone.Gems();
    }

    template <class Event>
    bool IsUploadedAfter(Device& device, Event happens) {
        // Only changed bytes count as an upload. The answer comes as soon as they differ; a "no"
        // takes the full 20 x 50 rounds, about a second.
        std::string before = Copy();
        happens();
        for (int i = 0; i < 20 && Copy() == before; ++i) device.Live(50);
        return Copy() != before;
    }
    // The copy as it lies on the server; another one may take its place.
    std::string Copy() {
        // Opens the database anew, beside the running server. With saves of several players it is
        // the oldest row; without any it is an empty string.
        return GameServer::Database(Folder + "/Server.db")
            .First<std::string>("SELECT Bytes FROM files WHERE Name = 'Save' ORDER BY rowid")
            .value_or("");
    }
    // Changes the saves of all players, so it suits tests in which only one has uploaded.
    void ReplaceCopy(const std::string& bytes) {
        GameServer::Database(Folder + "/Server.db").Run("UPDATE files SET Bytes = ? WHERE Name = 'Save'", bytes);
    }
    void RestartServer() {
        // The old server has to be gone before another opens the same folder. Players and saves
        // survive in it, but the address may change, so the setting is renewed, also for a game
        // that is running.
        Online.reset();
        Online = std::make_unique<GameServer::Server>(Folder);
        Settings::Set("GameServer", Online->Address());
    }

    const std::string Folder = std::filesystem::temp_directory_path() / ("two-devices-" + std::to_string(getpid()));
    // Empty while a test plays without a server; Device looks at it for the address.
    std::unique_ptr<GameServer::Server> Online;
};

TEST_F(TwoDevices, APlayerGoesOnWhereHeLeftOffOnAnother) {
    {
        Device phone(*this, "phone");
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
    }
    Device tablet(*this, "tablet");
    // Taken before the sign-in. Both games began fresh, so the phone has what the tablet starts
    // with and 1000 more.
    int64_t own = tablet.Gems();
    tablet.SignInAsAnn();
    // Ann already belongs to the phone's player, so the tablet enters that account instead of
    // linking her to its own.
    EXPECT_EQ(tablet.Told, StringUtils::GetLocalizedString("ACCOUNT_ALREADY_LINKED"));
    EXPECT_TRUE(tablet.MustChoose());
    SaveFileSynchronizer::Instance().OpenProgressReplaceWindow({}, true).Detach();
    // A device without progress takes the other's without a question, and starts over with it.
    tablet.Live(1500);
    EXPECT_GE(tablet.Gems(), own + 1000);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001003);
}

// Another service isn't needed for that.
TEST_F(TwoDevices, ACodeTakesTheKitchenAlong) {
    std::string code;
    auto openAccount = [](Device& device) {
        Windows().Open<SaveProgressWindow>().Detach();
        device.Pass(1);
        device.Save("Account");
        device.TouchIn("SaveProgressWindow", "CompSaveProgress/BtnOtherDevice");
        device.Live(500);
    };
    {
        Device phone(*this, "phone");
        // This copy is made before the gems are won, so the 1000 can reach the tablet only if
        // offering the code uploads again.
        phone.Upload();
        phone.WinGems(1000);  // the last copy knows nothing of them
        openAccount(phone);
        phone.Save("Code");
        // Read while the window exists. The code itself must outlive the phone's run, which ends
        // with this block.
        code = phone.Find("OtherDeviceWindow", "Panel/TextCode")->Text();
    }
    Device tablet(*this, "tablet");
    const int64_t own = tablet.Gems();
    openAccount(tablet);
    auto enter = [&](const std::string& typed) {
        tablet.Find("OtherDeviceWindow", "Panel/InputCode").As<UIInput>()->SetText(typed);
        tablet.TouchIn("OtherDeviceWindow", "Panel/BtnEnter");
        tablet.Live(1000);
    };
    // Always a wrong code: one that starts with 1 is met by 234567, any other by 123456. The
    // window must stay open and the progress untouched.
    enter(code.starts_with('1') ? "234567" : "123456");
    EXPECT_TRUE(Windows().IsShowingWindow("OtherDeviceWindow"));
    EXPECT_EQ(tablet.Gems(), own);
    enter(code);
    // From here on a code leads the same way as a sign-in: the same window, then the question
    // about the progress.
    tablet.TouchIn("ConnectToThirdPlatformWindow", "CompConnectToTarget/BtnContinue");
    EXPECT_TRUE(tablet.MustChoose());
    SaveFileSynchronizer::Instance().OpenProgressReplaceWindow({}, true).Detach();
    tablet.Live(1500);
    EXPECT_GE(tablet.Gems(), own + 1000);
}

TEST_F(TwoDevices, NobodyGuessesACode) {
    Device phone(*this, "phone");
    // Each call asks the server for a code and waits; the finished task then gives the answer.
    auto offered = [&] {
        auto offer = AccountApi::OfferCode({});
        phone.WaitFor(offer);
        return offer.await_resume()->Code;
    };
    std::string code = offered();
    auto opens = [&](const std::string& typed) {
        auto login = BackendAPICoroutines::Login(IdentityKind::OtherDevice, typed, true);
        phone.WaitFor(login);
        return static_cast<bool>(login.await_resume());
    };
    // Shows that the code was good, so that the refusals below mean something.
    EXPECT_TRUE(opens(code));
    // Five wrong ones, 11111 to 55555.
    for (char digit : std::string("12345")) EXPECT_FALSE(opens(std::string(5, digit)));
    EXPECT_FALSE(opens(code)) << "it has ended with so many mistakes";

    code = offered();
    // The clock is moved only after the new code was given, so its age is an hour when it is
    // tried.
    Online->Time = std::time(nullptr) + 3600;
    EXPECT_FALSE(opens(code)) << "it has run out";
}

TEST_F(TwoDevices, ALinkIsRemovedWhenThePlayerConfirmsButNeverTheLastWayIn) {
    Device phone(*this, "phone");
    phone.SignInAsAnn();
    EXPECT_EQ(phone.Told, StringUtils::GetLocalizedString("ACCOUNT_CONNECTED_DES"));
    // A reference, so the checks below see each change without asking again.
    bool& isLinked = UserLogin::Instance()->IsLinked(IdentityKind::Facebook);
    auto unlink = [&](const char* answer) {
        phone.TouchIn("SaveProgressWindow", "CompSaveProgress/BtnFacebookUnlink");
        phone.Save("Unlink");
        phone.TouchIn("CommonTipsWindow", answer);
        phone.Live(300);
    };
    Windows().Open<SaveProgressWindow>().Detach();
    phone.Pass(1);
    phone.Save("Linked");
    // The first answer declines, and nothing may change.
    unlink("CompCommonTips/BtnQuit");
    EXPECT_TRUE(isLinked);

    GameServer::Database data(Folder + "/Server.db");
    // With the device's identity moved to another player, Facebook is this player's last way in,
    // and even a confirmed removal must fail. The other player is added first so that the identity
    // points to somebody who exists.
    data.Run("INSERT INTO players (Id) VALUES ('another')");
    data.Run("UPDATE identities SET PlayerId = 'another' WHERE Kind = 0");  // where the device now belongs
    unlink("CompCommonTips/BtnConfirm");
    EXPECT_TRUE(isLinked);
    // Gives the device back; now a way in remains and the same confirmation succeeds.
    data.Run("UPDATE identities SET PlayerId = ? WHERE Kind = 0", UserLogin::Instance()->BackendId());
    unlink("CompCommonTips/BtnConfirm");
    EXPECT_FALSE(isLinked);
    EXPECT_FALSE(UserLogin::Instance()->IsFacebookAvailable());
    // Proves that the remaining way really leads in.
    phone.WaitFor(UserLogin::Instance()->Login());
    EXPECT_TRUE(UserLogin::Instance()->IsBackendLoggedIn()) << "by the device";
}

// The parameter says whose progress the player keeps: true for the tablet's own, false for the one
// in the cloud.
class EitherProgress : public TwoDevices, public testing::WithParamInterface<bool> {};

TEST_P(EitherProgress, IsKeptAsThePlayerChooses) {
    bool keepsOwn = GetParam();
    const int64_t onPhone = PlayOnPhone();
    int64_t onTablet = 0;
    {
        Device tablet(*this, "tablet");
        // 500 here and 1000 on the phone, so the gems tell afterwards which progress was kept.
        tablet.WinGems(500);
        onTablet = tablet.Gems();
        tablet.SignInAsAnn();
        EXPECT_EQ(Profile<PlayerProfile>()->FacebookId, "Ann");
        EXPECT_TRUE(tablet.MustChoose());
        tablet.Choose(keepsOwn ? "BtnLoadCurrent" : "BtnLoadServer");
    }
    // A second start, because the choice must have reached the disk and the question must not come
    // back.
    Device tablet(*this, "tablet");
    EXPECT_EQ(tablet.Gems(), keepsOwn ? onTablet : onPhone);
    EXPECT_FALSE(tablet.MustChoose()) << "it was answered";
}
INSTANTIATE_TEST_SUITE_P(, EitherProgress, testing::Values(true, false));

TEST_F(TwoDevices, WhoArrivesInTheTownIsAskedThereToo) {
    {
        Device phone(*this, "phone");
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
    }
    Device tablet(*this, "tablet");
    tablet.WinGems(500);
    // The newest city has no level yet, so the window has to name the first city, where level 3
    // was set by WinGems.
    Profile<CityProfile>()->OpenCity(Cities::Second);  // where nothing is won yet
    tablet.SignInAsAnn();
    // Stands for the arrival in the town: its queue of windows is filled first and then started,
    // and the question must be among them.
    ModalWindowTrigger town;
    tablet.WaitFor(town.InitializeWindowQueue_DialogueEnd());
    town.Trigger().Detach();
    tablet.Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("ProgressReplaceWindow"));
    // The mark is cleared once the window shows; otherwise the question could come a second time.
    EXPECT_FALSE(tablet.MustChoose()) << "he is being asked";
    auto levels = tablet.Find("ProgressReplaceWindow", "CompProgressReplace/CompCurrentDataContent/ItemList");
    EXPECT_EQ(levels.As<UIList>()->ItemAt(0).As<UIComponent>()->Need("TextNum")->Text(),
              "3 (" + Config<CityConfig>().GetCityNameById(Cities::First) + ")");
    tablet.Save("ProgressOfTwoTowns");
}

TEST_F(TwoDevices, OthersSeeTheHeroineOfTheProgressThatWasKept) {
    // Returns a reference into the profile, so an assignment dresses the heroine of whichever
    // Device runs at the moment.
    auto worn = []() -> auto& {
        return Profile<CharacterDressUpProfile>()->InUseItems;
    };
    // What the server shows to others, found through the Facebook identity (Kind 1). It is the
    // player whom Ann's sign-in leads to, not the one the tablet had before.
    auto seen = [this] {
        return GameServer::Database(Folder + "/Server.db")
            .First<std::vector<ClothingItem>>(
                "SELECT DressUps FROM players JOIN identities ON Id = PlayerId "
                "WHERE Kind = 1")
            .value();
    };
    {
        Device phone(*this, "phone");
        // Dressed before the sign-in, so that the server learns of it with the account.
        worn() = {{13080101}};
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
    }
    {
        Device tablet(*this, "tablet");
        worn() = {{13020135}, {13030150}};
        tablet.SignInAsAnn();
        tablet.Live(100);
        // For now the account shows the tablet's two pieces, although the cloud's progress has
        // one. Taking that progress must bring the one piece back.
        EXPECT_EQ(seen().size(), 2u);
        EXPECT_TRUE(SaveFileSynchronizer::Instance().OverwriteWithServerSave());
    }
    // The next start has to send the clothes that came with the progress.
    Device tablet(*this, "tablet");
    tablet.Live(100);
    // Ends the test when the list has another size, since the next line reads its first element.
    ASSERT_EQ(seen().size(), 1u);
    EXPECT_EQ(seen()[0].Id, 13080101);
}

TEST_F(TwoDevices, TwoPlayersSeeEachOthersHeroineAndPicture) {
    // Id is empty at first and filled in when the device has logged in; the second loop looks the
    // other player up by it.
    struct {
        const char* Device;
        Color Ground;
        int Clothes;
        std::string Id;
    } players[] = {{"phone", {0.9f, 0.1f, 0.1f, 1}, 13080101, {}}, {"tablet", {0.1f, 0.1f, 0.9f, 1}, 13020135, {}}};
    for (auto& player : players) {
        {
            // The first run only prepares the looks and saves them. The picture's path belongs to
            // the running device, so it is written while that device exists.
            Device device(*this, player.Device);
            Profile<CharacterDressUpProfile>()->InUseItems = {{player.Clothes}};
            WriteFile(AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix),
                      Image::Blank(220, 220, player.Ground).EncodePng());
            Profile<PlayerProfile>()->ShowLooksAnew();
            PersistentObjectLocator::Get<GameSave>().SaveFile();
        }
        // The next start of the same device must find the looks marked as new and send them.
        Device device(*this, player.Device);
        device.Live(500);
        player.Id = UserLogin::Instance()->BackendId();
        EXPECT_TRUE(Profile<PlayerProfile>()->UploadAvatarSuccess);
        PersistentObjectLocator::Get<GameSave>().SaveFile();
    }
    for (int i : {0, 1}) {
        // 1 - i is the other one: the phone looks at the tablet's player and the tablet at the
        // phone's.
        const auto& other = players[1 - i];
        Device device(*this, players[i].Device);
        GetUserProfileRequest request;
        request.UserId = other.Id;
        request.ProfileConstraints.ShowAvatarUrl = request.ProfileConstraints.ShowAppearance = true;
        auto asking = ServerHttpApi::GetUserProfile(request);
        device.WaitFor(asking);
        auto seen = asking.await_resume();
        // Without an answer or a piece of clothing the checks below would read what isn't there.
        ASSERT_TRUE(seen);
        ASSERT_EQ(seen->UserProfile.DressUps.size(), 1u);
        EXPECT_EQ(seen->UserProfile.DressUps[0].Id, other.Clothes);

        Handle<CommonAvatarItem> face = CommonAvatarItem::CreateInstance();
        UIRoot::Get().Add(face);
        // Fetches the other's picture and leaves it at the path that is read next.
        device.WaitFor(face->SetAvatar(other.Id, seen->UserProfile.AvatarUrl));
        Image picture = Image::Decode(ReadFile(AvatarHelper::GetAvatarSavePath(other.Id)).value_or(""));
        ASSERT_FALSE(picture.Pixels.empty());
        // Red and blue of the first pixel. 0.9 gives 229.5 and 0.1 gives 25.5, so a tolerance of
        // 10 forgives encoding and still tells the two grounds apart.
        EXPECT_NEAR(picture.Pixels[0], other.Ground.R * 255, 10);
        EXPECT_NEAR(picture.Pixels[2], other.Ground.B * 255, 10);
        Handle<UILoader> shown = face->Need<UILoader>("Avatar/LoaderAvatar");
        EXPECT_TRUE(shown->ContentUrl().empty()) << "it is the fetched picture";
        device.WaitFor(face->SetAvatar("", ""));
        EXPECT_EQ(shown->ContentUrl(), AvatarHelper::GetUnknownAvatarUrl()) << "who has no id isn't the player";
    }
}

TEST_F(TwoDevices, OfTwoPicturesTakenAtOnceOthersSeeTheNewer) {
    Device phone(*this, "phone");
    phone.SignInAsAnn();
    // First a red picture, then a blue one at the same path. The first upload isn't waited for, so
    // both are under way when the frames begin to pass.
    for (Color ground : {Color{0.9f, 0.1f, 0.1f, 1}, Color{0.1f, 0.1f, 0.9f, 1}}) {
        WriteFile(AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix),
                  Image::Blank(220, 220, ground).EncodePng());
        AvatarHelper::UploadAvatar().Detach();
    }
    phone.Live(100);
    EXPECT_TRUE(Profile<PlayerProfile>()->UploadAvatarSuccess);
    // Fetches the picture from the address in the profile, as another player would get it.
    auto fetching = Http::Fetch(Http::Get(ReachableAddress(Profile<PlayerProfile>()->CustomAvatarUrl)));
    phone.WaitFor(fetching);
    Image picture = Image::Decode(fetching.await_resume().Body);
    ASSERT_FALSE(picture.Pixels.empty());
    // More blue than red in the first pixel means the second picture has won.
    EXPECT_GT(picture.Pixels[2], picture.Pixels[0]);
}

TEST_F(TwoDevices, WhereAnInstallationComesFromIsToldOnceAndOfAPlayer) {
    std::string inviter, invited;
    {
        Device phone(*this, "phone");
        // The id of a real player, which the tablet's installation then names as its origin.
        inviter = UserLogin::Instance()->BackendId();
    }
    const std::string events = Folder + "/events.txt";
    Settings::Set("AnalyticsFile", events);
    Settings::Set("InstallReferrer", inviter);
    // Without a server nothing can be told about a player yet, so the first start has to leave it
    // for later. The second tells it, and the third must not repeat it.
    for (bool hasServer : {false, true, true}) {
        // The server is stopped or started before the Device is made, because the address is read
        // there. In the third turn it simply goes on.
        if (!hasServer)
            Online.reset();
        else if (!Online)
            RestartServer();
        Device tablet(*this, "tablet");
        AnalyticsServiceAdjust start;
        tablet.Live(300);
        invited = UserLogin::Instance()->BackendId();
    }
    Settings::Set("AnalyticsFile", "");
    Settings::Set("InstallReferrer", "");
    const std::string told = ReadFile(events).value_or("");
    EXPECT_NE(told.find("adjustAttribution"), std::string::npos);
    // The first and the last place being the same means that the word occurs exactly once; the
    // line above rules out that it is missing.
    EXPECT_EQ(told.find("adjustAttribution"), told.rfind("adjustAttribution"));
    GameServer::Database data(Folder + "/Server.db");
    EXPECT_EQ(data.First<int>("SELECT count(*) FROM referrals WHERE ReferralId = ?", invited), 1);
}

TEST_F(TwoDevices, ACopyThatCannotBeReadHarmsNeitherSide) {
    int64_t gems = 0;
    {
        Device phone(*this, "phone");
        phone.WinGems(1000);
        phone.Upload();
        gems = phone.Gems();
    }
    std::string whole = Copy();
    // The damage below begins at byte 500, so the copy must be long enough to be hit many times.
    ASSERT_GT(whole.size(), 1000u);
    std::string damaged = whole;
    // Bytes 500, 597, 694 and so on are replaced. The length stays right, so only the contents can
    // give it away.
    for (size_t i = 500; i < damaged.size(); i += 97) damaged[i] = '\x01';
    // Cut in half, damaged, empty, and not a save at all. Each is there before the phone starts,
    // plays and tries to upload over it.
    for (const std::string& copy : {whole.substr(0, whole.size() / 2), damaged, std::string(), std::string("<html>")}) {
        ReplaceCopy(copy);
        Device phone(*this, "phone");
        EXPECT_EQ(phone.Gems(), gems);
        EXPECT_FALSE(phone.MustChoose()) << "there is nothing to choose from";
        phone.Upload();
        EXPECT_EQ(Copy(), copy) << "it may be all that another device has left";
    }
    // With a readable copy in place the uploads must go on, so refusing the broken ones has left
    // nothing blocked.
    ReplaceCopy(whole);
    Device phone(*this, "phone");
    phone.WinGems(10);
    phone.Upload();
    EXPECT_NE(Copy(), whole) << "all is well again";
}

TEST_F(TwoDevices, AServerThatVanishesDuringAnUploadKeepsAWholeCopy) {
    Device phone(*this, "phone");
    phone.WinGems(1000);
    phone.Upload();
    int later = 0;
    // The server is taken away 0 to 11 ms after the upload began, to meet it at different stages.
    for (int delay = 0; delay < 12; ++delay) {
        std::string before = Copy();
        phone.WinGems(1);
        Task<bool> upload = SaveFileSynchronizer::Instance().TrySynchronize();
        phone.Live(delay);
        Online.reset();
        // The upload has to end even though its server is gone. Its result isn't checked, since
        // both outcomes are allowed.
        phone.WaitFor(upload);
        RestartServer();
        // Either the old one or the new one; and the next upload isn't in the way of this one.
        std::string after = Copy();
        // Counts the times the new copy had already arrived.
        if (after != before) ++later;
        EXPECT_GT(after.size(), 1000u);
        // The game may not have heard that its own copy arrived. It must recognise it and not take
        // it for another device's, and afterwards the won gem must be in the cloud.
        phone.Upload();
        phone.Upload();
        EXPECT_FALSE(phone.MustChoose()) << "after " << delay << " ms";
        EXPECT_NE(Copy(), before);
    }
    // If all twelve had arrived, no upload would have been interrupted and the checks above would
    // prove little.
    EXPECT_LT(later, 12) << "no upload has been cut short";
}

TEST_F(TwoDevices, APowerCutDuringTheTakeoverLeavesOneProgressOrTheOther) {
    const int64_t onPhone = PlayOnPhone();
    int64_t onTablet = 0;
    {
        Device tablet(*this, "tablet");
        tablet.WinGems(500);
        onTablet = tablet.Gems();
        tablet.SignInAsAnn();
        GameSave::StoreCacheFile(true);
        // Takes the phone's progress in memory only, as the equal gems show. The block then ends
        // before anything is saved.
        EXPECT_TRUE(PersistentObjectLocator::Get<GameSave>().TryOverwriteWithServerCache());
        EXPECT_EQ(tablet.Gems(), onPhone);
    }  // before it is written to the disk
    {
        Device tablet(*this, "tablet");
        EXPECT_EQ(tablet.Gems(), onTablet);
        EXPECT_TRUE(tablet.MustChoose()) << "the question is still open";
        // This time the progress is written, and the run ends at once, without the new start of
        // the game that normally follows.
        EXPECT_TRUE(SaveFileSynchronizer::Instance().OverwriteWithServerSave());
    }  // after it, and before the game has started over
    Device tablet(*this, "tablet");
    EXPECT_EQ(tablet.Gems(), onPhone);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001003);
    EXPECT_FALSE(tablet.MustChoose());
}

TEST_F(TwoDevices, WhoTakesTurnsWithHisDevicesIsAskedOnlyWhenBothWereUsed) {
    const int64_t onPhone = PlayOnPhone();
    {
        Device tablet(*this, "tablet");
        tablet.SignInAsAnn();
        // Takes the cloud's progress only if nothing is lost by it, and says whether it did. The
        // game then starts over, which the 1500 ms are for.
        EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData());
        tablet.Live(1500);
        tablet.WinGems(5);
        tablet.Upload();
    }
    {
        Device phone(*this, "phone");  // where nothing has been played since
        // The mark says only that the cloud has something else. Whether the player must be asked
        // is decided by the next call: the phone has won nothing since its upload, so it needn't.
        EXPECT_TRUE(phone.MustChoose());
        EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData());
        phone.Live(1500);
        EXPECT_EQ(phone.Gems(), onPhone + 5);
        EXPECT_FALSE(phone.MustChoose());
        phone.WinGems(7);
        phone.Upload();
    }
    Device tablet(*this, "tablet");
    // One gem before the question, and the takeover is refused. The tablet then has the 5 it won
    // earlier and this 1, onPhone + 6, without the phone's 7.
    tablet.WinGems(1);
    EXPECT_FALSE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData()) << "this gem would be lost";
    EXPECT_EQ(tablet.Gems(), onPhone + 6);
}

TEST_F(TwoDevices, WhoClosesTheGameOnOneGoesOnWithTheOtherUnasked) {
    int64_t gems = PlayOnPhone();
    {
        Device tablet(*this, "tablet");
        tablet.SignInAsAnn();
        EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData());
        tablet.Live(1500);
    }
    // The phone comes twice in a row, so a device is also followed by itself. With one gem per
    // turn the total is 5 higher at the end.
    for (const char* name : {"phone", "tablet", "phone", "phone", "tablet"}) {
        Device device(*this, name);
        // Where a message is to start the upload, the tests call Init first. After a takeover,
        // which starts the game over, it is called again.
        SaveFileSynchronizer::Instance().Init();
        if (device.MustChoose()) {
            EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData()) << "there is nothing to choose";
            device.Live(1500);
            SaveFileSynchronizer::Instance().Init();
        }
        EXPECT_EQ(device.Gems(), gems);
        device.WinGems(1);
        ++gems;
        device.Quit();
        const std::string copy = Copy();
        // Closing again without play must not send a new copy, or the other device would find a
        // change that isn't one.
        device.Quit();
        EXPECT_EQ(Copy(), copy) << "nothing has been played since";
    }
}

TEST_F(TwoDevices, APresentWhoseAnswerGotLostArrivesOnTheOneThatIsUsedNext) {
    // Two different amounts, so a wrong total tells which present is missing or paid twice.
    constexpr int InLetter = 5, OfGuild = 7;
    int64_t gems = PlayOnPhone();
    // Takes both kinds of present: all letters in the mailbox, and then the claims whose answers
    // are still owed.
    auto take = [&](Device& device) {  // whatever waits
        device.WaitFor(MailManager::Instance().GetMails());
        std::vector<int> letters;
        for (const auto& letter : MailManager::Instance().Mails()) letters.push_back(letter->MailId);
        device.WaitFor(MailManager::Instance().ClaimMail(letters));
        device.WaitFor(Claims::Look());
    };
    {
        Device phone(*this, "phone");
        // Emptied first, so that the letter added below is the only one and the gems don't change
        // for another reason.
        take(phone);  // the letter that welcomes her
        gems = phone.Gems();
        GameServer::Database data(Folder + "/Server.db");
        data.Run(
            "INSERT INTO mails (PlayerId, Subject, SendTime, ExpireTime, Rewards) "
            "VALUES (?, 'Soup', ?, '2999-01-01T00:00:00', ?)",
            UserLogin::Instance()->BackendId(), DateTime::UtcNow().ToIso(),
            "[{\"Id\":1100100,\"Amount\":" + std::to_string(InLetter) + "}]");
        phone.WaitFor(MailManager::Instance().GetMails());
        const int letter = MailManager::Instance().Mails().front()->MailId;
        // The cloud's copy is made before the presents are asked for and doesn't contain them.
        phone.Upload();

        MailManager::Instance().ClaimMail({letter}).Detach();
        ReadMailsRequest request;  // stands for whatever the server counts
        request.UserId = UserLogin::Instance()->BackendId();
        request.MailIds = {letter};
        Claims::Ask({.Brings = {{CurrencyConfig::Gem, OfGuild}}, .Channel = "Guild"}, ServerHttpApi::ReadMails, request)
            .Detach();
        // One counted claim and the letter's mark make 2: the server has booked both presents.
        auto counted = [&] {
            return *data.First<int>(
                "SELECT (SELECT count(*) FROM claims WHERE IsCounted) + "
                "(SELECT IsClaimed FROM mails WHERE MailId = ?)",
                letter);
        };
        // Sleeps without passing a frame. The server does its work, but the game has no chance to
        // handle the answers, as the unchanged gems show.
        for (int i = 0; i < 2000 && counted() < 2; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        ASSERT_EQ(counted(), 2);
        EXPECT_EQ(phone.Gems(), gems);
    }  // killed before it hears of it
    {
        Device phone(*this, "phone");
        EXPECT_FALSE(phone.MustChoose());
        // The phone starts and closes again without taking anything, so the presents are still
        // owed when the tablet comes.
        SaveFileSynchronizer::Instance().Init();
        phone.Quit();
    }
    {
        Device tablet(*this, "tablet");
        tablet.SignInAsAnn();
        EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData());
        tablet.Live(1500);
        // First the old total, without the presents; only then are they taken, and 5 + 7 = 12 gems
        // must arrive.
        EXPECT_EQ(tablet.Gems(), gems);
        take(tablet);
        EXPECT_EQ(tablet.Gems(), gems += InLetter + OfGuild);
        SaveFileSynchronizer::Instance().Init();
        tablet.Quit();
    }
    Device phone(*this, "phone");
    EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData()) << "there is nothing to choose";
    phone.Live(1500);
    // Asks once more on the device that had claimed them first. A present paid per device and not
    // per player would show here.
    take(phone);
    EXPECT_EQ(phone.Gems(), gems) << "it is paid once";
}

TEST_F(TwoDevices, WhatWasPlayedReachesTheCloudBeforeTheGameCanClose) {
    Device phone(*this, "phone");
    SaveFileSynchronizer::Instance().Init();
    auto isUploadedAfter = [&](auto happens) { return IsUploadedAfter(phone, happens); };
    auto pause = [] { Messages().DispatchMessage(MessageKey::Application_Pause, true); };
    // Empty statistics are enough: the message itself has to start the upload.
    auto win = [] {
        Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(),
                                   std::make_shared<LevelInfo>());
    };
    phone.WinGems(1);
    // The same message twice: it uploads after a change and stays silent without one.
    EXPECT_TRUE(isUploadedAfter(pause));
    EXPECT_FALSE(isUploadedAfter(pause)) << "nothing has been played since";
    phone.WinGems(1);
    EXPECT_TRUE(isUploadedAfter(win));
    phone.WinGems(1);
    EXPECT_TRUE(isUploadedAfter([&] { phone.Quit(); }));

    // What neither money nor a level shows.
    const int64_t later = TimeKit::GetServerUnixTime() + 3600;
    // Each entry changes one thing in the profiles and names it for the failure's text. Something
    // the game forgot to count as progress would not be uploaded and would be lost on the other
    // device.
    struct {
        const char* What;
        std::function<void()> Happens;
    } things[] = {
        {"season points", [] { Profile<BattlePassProfile>()->EventId = 3, Profile<BattlePassProfile>()->Score = 90; }},
        {"more of them", [] { Profile<BattlePassProfile>()->Score = 95; }},
        {"unlimited hearts", [&] { Profile<EnergyProfile>()->SuperEnergyEndTime = later; }},
        {"a name", [] { Profile<PlayerProfile>()->PlayerName = "Ann"; }},
        {"a picture", [] { Profile<PlayerProfile>()->AvatarId = 38000011; }},
        {"a face", [] { Profile<CharacterCustomizationProfile>()->InUseItems = {{14010102}}; }},
        {"a pet's collar", [] { Profile<PetDressUpProfile>()->InUseItems = {{}}; }},
        {"an emoji for the guild", [] { Profile<GuildChatEmojiProfile>()->OwnedEmojis = {7}; }},
        {"any purchase", [] { ++Profile<PurchaseProfile>()->Count; }},
    };
    for (const auto& thing : things) {
        thing.Happens();
        // Both checks are needed: the change must be noticed, and once it is uploaded it must no
        // longer count as new.
        EXPECT_TRUE(isUploadedAfter(pause)) << thing.What;
        EXPECT_FALSE(isUploadedAfter(pause)) << thing.What;
    }
    // A new season resets the points without any play. If that counted as progress, both devices
    // would claim to have been used.
    Profile<BattlePassProfile>()->EventId = 4;
    Profile<BattlePassProfile>()->Score = 0;
    Profile<BattlePassProfile>()->StartTime = "01/01/2030 00:00:00";
    EXPECT_FALSE(isUploadedAfter(pause)) << "a new season, which comes by itself";
}

// A store that takes the money without a question.
class WillingStore : public StoreClient {
public:
    bool IsReady() const override { return true; }
    std::string PriceText(const std::string&) const override { return "$1"; }
    double Price(const std::string&) const override { return 1; }
    // The purchase stays in the list until Finish is called, as with a store that waits until the
    // goods are delivered. The product's id also serves as the purchase's own.
    Task<bool> Buy(std::string productId) override {
        _unfinished.push_back({productId, productId});
        co_return true;
    }
    std::vector<StorePurchase> Unfinished() const override { return _unfinished; }
    // Clears the whole list whatever id is named, which suffices for a test that buys once.
    void Finish(const std::string&) override { _unfinished.clear(); }

private:
    std::vector<StorePurchase> _unfinished;
};

TEST_F(TwoDevices, WhatWasPaidIsInTheCloudAtOnce) {
    int64_t gems = 0;
    {
        Device phone(*this, "phone");
        SaveFileSynchronizer::Instance().Init();
        phone.SignInAsAnn();
        phone.Upload();
        Purchases::UseStore(std::make_shared<WillingStore>());
        // This upload may carry the state from before the purchase, so the purchase needs another
        // one after it and must not be content with the one under way.
        SaveFileSynchronizer::Instance().TrySynchronize().Detach();  // which began before it
        phone.WaitFor(Purchases::Buy("gems_1"));
        // The store is set for the whole process, so it is taken out before the test goes on.
        Purchases::UseStore(nullptr);
        phone.Live(500);
        gems = phone.Gems();
    }
    Device tablet(*this, "tablet");
    EXPECT_LT(tablet.Gems(), gems);
    tablet.SignInAsAnn();
    // Either way the cloud's progress is taken: without a question if that is possible, otherwise
    // as if the player had chosen it. The second call is made only when the first one refuses.
    EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData() ||
                SaveFileSynchronizer::Instance().OverwriteWithServerSave());
    EXPECT_EQ(tablet.Gems(), gems);
}

TEST_F(TwoDevices, WhoOnlyLooksIntoTheTownIsNoRival) {
    PlayOnPhone();
    std::string before;
    for (int day = 0; day < 3; ++day) {
        Device phone(*this, "phone");
        SaveFileSynchronizer::Instance().Init();
        // The game's clock and the server's move on together, so each turn is a visit on a new
        // day, with whatever the day changes by itself.
        TimeKit::SetServerTimeUtc(DateTime::UtcNow().AddDays(day));
        Online->Time = TimeKit::GetServerUnixTime();
        PersistentObjectLocator::Get<ActivityManager>().Init();
        Scene::Load("MainTown", false);
        phone.Live(3000);
        auto pause = [] { Messages().DispatchMessage(MessageKey::Application_Pause, true); };
        // The first visit may still bring something new to the cloud. The later ones only look,
        // and must not.
        EXPECT_EQ(IsUploadedAfter(phone, pause), day == 0) << "day " << day;
        if (day == 0) before = Copy();
        phone.Upload();
        SaveFileSynchronizer::Instance().TryUploadSave(false);
        // Neither of the two calls may even send a request when there is nothing new.
        EXPECT_TRUE(Http::IsQuiet()) << "he changes scenes often";
        PersistentObjectLocator::Get<GameSave>().SaveFile();
    }
    EXPECT_TRUE(Copy() == before);
    {
        Device tablet(*this, "tablet");
        tablet.SignInAsAnn();
        EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData());
        tablet.Live(1500);
        // The tablet really plays, so its copy is newer than what the phone has.
        tablet.WinGems(1);
        tablet.Upload();
        EXPECT_FALSE(Copy() == before);
        before = Copy();
    }
    Device phone(*this, "phone");
    EXPECT_TRUE(phone.MustChoose());
    // The phone's three visits must not count as progress of its own, or the player would be asked
    // here.
    EXPECT_TRUE(SaveFileSynchronizer::Instance().CheckImmediateUseServerData()) << "there is nothing to choose";
    phone.Live(1500);
    EXPECT_TRUE(Copy() == before) << "a start is no news";
}

TEST_F(TwoDevices, AFrameThatWasChosenWithoutANetworkStays) {
    {
        Device phone(*this, "phone");
        // The login had a server; only the choice of the frame is made without one. It is saved on
        // the device, still unsent.
        Online.reset();
        Profile<PlayerProfile>()->SetAvatarFrame(5, true);
        phone.Live(200);
        PersistentObjectLocator::Get<GameSave>().SaveFile();
    }
    RestartServer();
    // The first start has to send the frame and not take the server's old one. The second shows
    // that the server has kept it.
    for (int start = 0; start < 2; ++start) {
        Device phone(*this, "phone");
        phone.Live(500);
        EXPECT_EQ(Profile<PlayerProfile>()->AvatarFrame, 5);
        EXPECT_FALSE(Profile<PlayerProfile>()->IsAvatarFrameNew);
        PersistentObjectLocator::Get<GameSave>().SaveFile();
    }
}

TEST_F(TwoDevices, WhoIsKilledWhileHisSaveTravelsIsNotAskedWhichIsHis) {
    int arrived = 0;
    // Thirteen runs, ended 1, 4, 7 and so on up to 37 ms after the upload began. Each new start
    // checks what the run before has left, hence delay - 3 in the message.
    for (int delay = 1; delay < 40; delay += 3) {
        std::string before = Copy();
        {
            Device phone(*this, "phone");
            EXPECT_FALSE(phone.MustChoose()) << "after " << delay - 3 << " ms";
            phone.WinGems(1);
            // Taken again, because the start itself may have uploaded something.
            before = Copy();
            SaveFileSynchronizer::Instance().TrySynchronize().Detach();
            phone.Live(delay);
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(50));  // what is on its way arrives
        if (Copy() != before) ++arrived;
    }
    // At least one save must have arrived, or the case of a copy the game never heard of was not
    // met.
    EXPECT_GT(arrived, 0);
}

TEST_F(TwoDevices, AFullDiskKeepsNobodyFromHisProgress) {
    const int64_t onPhone = PlayOnPhone();
    Device tablet(*this, "tablet");
    // A file takes the place of the running tablet's folder, so every path below it fails to open,
    // whatever rights the test has.
    std::filesystem::remove_all(FolderOf("tablet"));
    std::ofstream(Folder + "/tablet") << "Below a file, nothing can be written.";
    tablet.SignInAsAnn();
    EXPECT_TRUE(tablet.MustChoose());
    SaveFileSynchronizer::Instance().OpenProgressReplaceWindow({}, true).Detach();
    tablet.Live(1500);
    // The takeover has to work from memory when nothing can be stored.
    EXPECT_EQ(tablet.Gems(), onPhone);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001003);
}

TEST_F(TwoDevices, ANewSignInReplacesTheLastOneOnlyWhenThePlayerWantsThat) {
    Device phone(*this, "phone");
    phone.SignInAsAnn();
    auto signInAsBen = [&](const char* answer) {
        // Signs out of Facebook on the device only. The server still links Ann to this player, so
        // Ben, item 1 of the list, raises the question whether he shall replace her.
        UserLogin::Instance()->LogOutFacebook();
        Task<> login = UserLogin::Instance()->LoginAsync(IdentityKind::Facebook, {});
        for (int i = 0; i < 300 && !Windows().FindUIView<ChooseIdentityWindow>(); ++i) phone.Pass(0.02);
        phone.Tap(phone.Find("ChooseIdentityWindow", "Names").As<UIList>()->ItemAt(1));
        for (int i = 0; i < 30 && !Windows().IsShowingWindow("CommonTipsWindow"); ++i) phone.Live(100);
        phone.Save("Relink");
        phone.TouchIn("CommonTipsWindow", answer);
        phone.Live(500);
    };
    // Joins all Facebook identities into one text, so an added one is noticed as well as a
    // replaced one.
    auto linked = [this] {
        return GameServer::Database(Folder + "/Server.db")
            .First<std::string>("SELECT group_concat(Token) FROM identities WHERE Kind = 1")
            .value_or("");
    };
    const std::string ann = linked();
    signInAsBen("CompCommonTips/BtnQuit");
    EXPECT_EQ(linked(), ann);
    // Who declines isn't signed in as Ben either.
    EXPECT_FALSE(UserLogin::Instance()->IsFacebookAvailable());
    signInAsBen("CompCommonTips/BtnConfirm");
    EXPECT_NE(linked(), ann);
}

TEST_F(TwoDevices, AnUploadNeverLandsInTheAccountThatWasEnteredMeanwhile) {
    {
        // The tablet's player uploads first, so his is the oldest save and Copy() keeps answering
        // with it.
        Device tablet(*this, "tablet");
        tablet.WinGems(1000);
        tablet.Upload();
    }
    std::string onTablet = Copy();
    Device phone(*this, "phone");
    for (int delay = 0; delay < 12; ++delay) {
        // Each turn returns to the phone's account, begins an upload there and enters the tablet's
        // after 0 to 11 ms. An upload that asked for the account only when it sends would
        // overwrite the tablet's save.
        phone.WaitFor(BackendAPICoroutines::Login(IdentityKind::Device, "phone", false));
        Task<bool> upload = SaveFileSynchronizer::Instance().TrySynchronize();
        phone.Live(delay);
        phone.WaitFor(BackendAPICoroutines::Login(IdentityKind::Device, "tablet", false));
        // Only a finished upload can no longer change the copy.
        phone.WaitFor(upload);
        ASSERT_EQ(Copy(), onTablet) << "after " << delay << " ms";
    }
}

TEST_F(TwoDevices, WhoStartedWithoutAServerCatchesUpLater) {
    // Before the Device is made, so that its login finds nobody.
    Online.reset();
    Device phone(*this, "phone");
    SaveFileSynchronizer::Instance().Init();
    EXPECT_FALSE(UserLogin::Instance()->IsBackendLoggedIn());
    phone.WinGems(1000);
    // The game keeps running and finds the server through the renewed setting. Nothing is in the
    // cloud until it moves on by itself.
    RestartServer();
    EXPECT_EQ(Copy(), "");
    // The change of scene is the occasion to catch up on the login and the upload. The test calls
    // neither, and gives them about three seconds.
    GoToScene("MainTown");
    for (int i = 0; i < 30 && Copy().empty(); ++i) phone.Live(100);
    EXPECT_NE(Copy(), "");
}

}  // namespace
}  // namespace Game
