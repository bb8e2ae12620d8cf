// The identities that the local server vouches for: the player chooses one of a few names, as he would sign in
// elsewhere. The setting "TestIdentities" lists them; without it there is no other service, and the buttons say so.
#include <filesystem>
#include <map>
#include <sstream>

#include "Engine/Core/Answered.h"
#include "Engine/Data/Files.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Login/ChooseIdentityWindow.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {
namespace {

class ChosenIdentity : public IdentityProvider {
public:
    explicit ChosenIdentity(IdentityKind kind) : _kind(kind) {}

    bool IsSupported() const override { return !Settings::Get("TestIdentities").empty(); }
    bool IsSignedIn() const override { return IsSupported() && !Name().empty(); }
    std::string UserId() const override { return Name(); }
    std::string Name() const override { return ReadFile(File()).value_or(_unwritten[File()]); }
    std::string PictureUrl() const override { return {}; }
    std::string Token() const override { return "test:" + Name(); }

    Task<Outcome> SignIn() override {
        if (!IsSupported()) co_return Outcome::Failed;
        std::string name = co_await Answered<std::string>([](TaskSource<std::string> choice) {
            Windows()
                .Open<ChooseIdentityWindow>(
                    {.Names = Names(), .OnChosen = [choice](const std::string& name) { choice.Set(name); }})
                .Detach();
        });
        if (name.empty()) co_return Outcome::Cancelled;
        // A full disk is no reason not to get at the progress that is elsewhere.
        _unwritten[File()] = WriteFile(File(), name) ? "" : name;
        co_return Outcome::SignedIn;
    }
    void SignOut() override {
        std::error_code ignored;
        std::filesystem::remove(File(), ignored);
        _unwritten.erase(File());
    }

private:
    static std::vector<std::string> Names() {
        std::istringstream list(Settings::Get("TestIdentities"));
        std::vector<std::string> names;
        for (std::string name; std::getline(list, name, ',');) names.push_back(name);
        return names;
    }
    std::string File() const { return Device::Current().PersistentFolder + "/" + EnumName(_kind) + "Identity.txt"; }
    IdentityKind _kind;
    mutable std::map<std::string, std::string> _unwritten;  // until this program ends
};

}  // namespace

IdentityProvider& IdentityProvider::Of(IdentityKind kind) {
    static ChosenIdentity facebook(IdentityKind::Facebook), apple(IdentityKind::Apple);
    return kind == IdentityKind::Apple ? apple : facebook;
}

}  // namespace Game
