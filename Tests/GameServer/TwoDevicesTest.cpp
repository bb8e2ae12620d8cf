// One player, two devices, and the server between them.
#include <unistd.h>

#include <filesystem>

#include "Engine/Toolkit/UIInput.h"
#include "Game/Common/Login/ChooseIdentityWindow.h"
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class TwoDevices : public testing::Test {
protected:
    // A start of the game on one of the devices, up to the login.
    struct Device : GameWindows {
        Device(TwoDevices& world, const std::string& name) : GameWindows(world.FolderOf(name)) {
            Phone.NetworkNow = NetworkKind::Local;
            Phone.UniqueId = name;
            Settings::Set("GameServer", world.Online.Address());
            Settings::Set("TestIdentities", "Ann,Ben");
            WaitFor(UserLogin::Instance()->Login());
        }
        // In real time, for the server's sake.
        void Live(int milliseconds) {
            for (int i = 0; i < milliseconds; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Frame::Step(Step);
            }
        }
        template <class T>
        void WaitFor(Task<T> task) {
            for (int i = 0; i < 3000 && !task.IsDone(); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Frame::Step(Step);
            }
            EXPECT_TRUE(task.IsDone());
        }
        void WinGems(int count) {
            Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, count);
            Profile<RestaurantProfile>()->LevelId = 21001003;
        }
        int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
        void Upload() { WaitFor(SaveFileSynchronizer::Instance().TrySynchronize()); }
        bool MustChoose() { return SaveFileSynchronizer::Instance().NeedToShowProgressWindow; }
        // Signs in with another service as Ann.
        void SignInAsAnn() {
            Task<> login = UserLogin::Instance()->LoginAsync(IdentityKind::Facebook, {});
            for (int i = 0; i < 300 && !Windows().FindUIView<ChooseIdentityWindow>(); ++i) Pass(Step);
            Tap(Find("ChooseIdentityWindow", "Names").As<UIList>()->ItemAt(0));
            for (int i = 0; i < 3000 && !Windows().IsShowingWindow("ConnectToThirdPlatformWindow"); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Pass(Step);
            }
            Save("Connected");
            TouchIn("ConnectToThirdPlatformWindow", "CompConnectToTarget/BtnContinue");
        }
        void Choose(const char* button) {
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
    TwoDevices() { std::filesystem::remove_all(Folder); }
    ~TwoDevices() override {
        std::filesystem::remove_all(Folder);
        Settings::Set("GameServer", "");
        Settings::Set("TestIdentities", "");
    }
    std::string FolderOf(const std::string& device) const {
        std::filesystem::create_directories(Folder + "/" + device);
        return Folder + "/" + device;
    }

    GameServer::Server Online;
    const std::string Folder = std::filesystem::temp_directory_path() / ("two-devices-" + std::to_string(getpid()));
};

TEST_F(TwoDevices, APlayerGoesOnWhereHeLeftOffOnAnother) {
    {
        Device phone(*this, "phone");
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
    }
    Device tablet(*this, "tablet");
    int64_t own = tablet.Gems();
    tablet.SignInAsAnn();
    EXPECT_TRUE(tablet.MustChoose());
    SaveFileSynchronizer::Instance().OpenProgressReplaceWindow({}, true).Detach();
    // A device without progress takes the other's without a question, and starts over with it.
    tablet.Live(1500);
    EXPECT_GE(tablet.Gems(), own + 1000);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001003);
}

class EitherProgress : public TwoDevices, public testing::WithParamInterface<bool> {};

TEST_P(EitherProgress, IsKeptAsThePlayerChooses) {
    bool keepsOwn = GetParam();
    int64_t onPhone = 0, onTablet = 0;
    {
        Device phone(*this, "phone");
        phone.SignInAsAnn();
        phone.WinGems(1000);
        phone.Upload();
        onPhone = phone.Gems();
    }
    {
        Device tablet(*this, "tablet");
        tablet.WinGems(500);
        onTablet = tablet.Gems();
        tablet.SignInAsAnn();
        EXPECT_TRUE(tablet.MustChoose());
        tablet.Choose(keepsOwn ? "BtnLoadCurrent" : "BtnLoadServer");
    }
    Device tablet(*this, "tablet");
    EXPECT_EQ(tablet.Gems(), keepsOwn ? onTablet : onPhone);
    EXPECT_FALSE(tablet.MustChoose()) << "it was answered";
}
INSTANTIATE_TEST_SUITE_P(, EitherProgress, testing::Values(true, false));

}  // namespace
}  // namespace Game
