// Tells a test where a beginner would touch the page now, and how far he has come. The game that players get has nothing
// of this.
#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/GameStart/GameStartWindow.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Phone/Engine/Platform/Page.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Plays by the ScriptedPlayer's rules, but its taps only leave a place in Finger for the page to
// touch.
class Beginner : public ScriptedPlayer {
public:
    std::optional<Vec2> Look() {
        // Without this, an old place would be answered when nothing is to be touched now.
        Finger.reset();
        if (!UITouchController::IsEnabled()) return {};
        // The first that returns true ends the search, so a lesson goes before windows, and
        // windows before play. True with no finger means to wait.
        AnswerLesson() || Begin() || GoOn() || (Level() && Level()->IsRunning() && Act());
        return Finger;
    }

private:
    bool AnswerLesson() {
        Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
        if (!lesson) return false;
        for (const char* pad : {"TouchPad", "SpareTouchPad"}) {
            Handle<UIObject> place = lesson->Content()->Need(pad);
            if (!place->IsVisible()) continue;
            Tap(place);
            return true;
        }
        // During a guide without a visible pad this is still true, which keeps the later steps
        // from touching anything.
        return Guides().IsInGuide();
    }
    bool Begin() {
        auto screen = SceneObject::FindComponent<GameStartWindow>();
        if (!screen || !screen->PlayButton->GetObject().IsActive()) return false;
        Vec3 place = screen->PlayButton->GetObject().Position();
        Finger = Camera::Main()->ToScreen({place.X, place.Y});
        return true;
    }
    // Windows that stand in the way, with what leads past them
    bool GoOn() {
        // The order decides when several fit. An empty path means the window's whole content.
        // ModifyNameWindow stands here twice: its button goes first, and while that isn't shown
        // and enabled, the field for the name is touched.
        static constexpr std::pair<const char*, const char*> Ways[] = {
            {"CommonRewardWindow", ""},
            {"BeginCGWindow", "BtnSkip"},
            {"DialogueWindow", ""},
            {"ModifyNameWindow", "CompModifyName/BtnOK"},
            {"ModifyNameWindow", "CompModifyName/InputTextName"},
            {"DressUpWindow", "BtnContinue"},
            {"GameWinWindow", "CompPanel/BtnContinue"},
            {"LevelSelectWindow", "CompLevelSelect/BtnPlay"},
            {"MainMapWindow", "CompBottomRight/BtnLevel"},
        };
        for (const auto& [window, path] : Ways) {
            if (!Windows().IsShowingWindow(window)) continue;
            Handle<UIWindowView> view = Windows().FindUIView(window);
            Handle<UIObject> part = view ? *path ? view->Content()->Find(path) : Handle<UIObject>(view->Content()) : nullptr;
            // A part that isn't ready doesn't end the search; the next row gets its turn.
            if (!part || !part->IsShown() || !part->IsEnabled()) continue;
            Tap(part);
            return true;
        }
        return false;
    }
};

// Each step waits for the one before: the guild is joined and its data and chat are fetched before
// the socket starts and the greeting goes out.
Task<> JoinAndGreet(int guild) {
    GuildManager& guilds = GuildManager::Instance();
    co_await guilds.GuildJoinRequest(guild);
    co_await guilds.GetPlayerGuildData();
    co_await guilds.GetGuildChatData();
    GuildWebSocketHandle::Instance().SocketInit(LoginUtils::GetBackendId());
    co_await guilds.GuildChatSendMessage(MsgTypes::TEXT, "Hello from the phone");
}

Task<> FindRival() {
    RestaurantPKEvent& session = RestaurantPKManager::Instance().ResPKEvent();
    if (!co_await session.StartMatchmaking()) co_return;
    // The scene must not load before the match has its level. The condition holds its own copy of
    // the match while it waits.
    co_await Until([match = session.RuntimeData] { return match->LevelEntry != nullptr; });
    ChosenLevel().LevelType = LevelType::RestaurantPK;
    ChosenLevel().SetLevelId(1);
    Scene::Load("GameScene", false);
}

// Takes the text by value, because it is needed after the wait, when a caller's text could be
// gone. The wait moves the failure out of the starting call.
Task<> Fail(std::string why) {
    co_await NextFrame();
    throw std::runtime_error(why);
}

// Outlives the task, so that the page can ask for it in a later call; it is empty until both
// failures have been awaited.
std::string g_failure;
Task<> FailTogether() {
    g_failure.clear();
    try {
        co_await All({Fail("burnt"), Fail("spilt")});
    } catch (const std::exception& error) {
        g_failure = error.what();
    }
}

}  // namespace
}  // namespace Game

// Each answer is a text that stands until the next question.
template <class Look>
static const char* Answer(const char* question, Look look) {
    // Each question brings a lambda of its own type and so has a text of its own: asking how far
    // he is leaves the last place to touch intact.
    static std::string text;
    text.clear();
    Engine::Guarded(question, [&] { text = look(); });
    return text.c_str();
}

// Where on the screen, or nothing while there is nothing to do
FOR_PAGE(whereToTouch) const char* WhereToTouch() {
    static Game::Beginner beginner;
    // The answer is two numbers with a space between, such as "120.500000 48.000000".
    return Answer("looking for what to touch", [] {
        const auto finger = beginner.Look();
        return finger ? std::to_string(finger->X) + " " + std::to_string(finger->Y) : "";
    });
}

FOR_PAGE(howFar) const char* HowFar() {
    using namespace Game;
    return Answer("looking how far he is", [] {
        const std::string scene = Engine::Scene::Active().Name();
        const auto window = Windows().GetTopWindow();
        const auto running = LevelManager::Instance();
        // Before the game proper the profile isn't asked, and the answer says won=0.
        const bool hasProgress = !scene.empty() && scene != "GameStart";
        // Reads like "GameScene - won=3 level=4 frame=512"; a dash stands for no window or no
        // running level.
        return scene + " " + (window ? window->ViewName() : "-") +
               " won=" + std::to_string(hasProgress ? Profile<RestaurantProfile>()->LevelId : 0) +
               " level=" + (running && running->IsRunning() ? std::to_string(running->LevelInfo()->LevelId()) : "-") +
               " frame=" + std::to_string(Engine::Frame::Number());
    });
}

// Earns that much and saves; answers with all he has, or with nothing where the storage refuses.
FOR_PAGE(earn) const char* Earn(int coins) {
    using namespace Game;
    return Answer("earning", [coins] {
        const int kind = Config<CurrencyConfig>().CurrentCityCoin();
        Profile<CurrencyProfile>()->AddCurrencyNumById(kind, coins);
        // The coins are added before this, and a refused save doesn't take them back; only the
        // answer stays empty.
        const bool isKept = GameSave::StoreCacheFile(true);
        return isKept ? std::to_string(Profile<CurrencyProfile>()->GetCurrencyNumById(kind)) : "";
    });
}

// Two tasks fail, and a loop that waits for both tells the first failure.
FOR_PAGE(fail) void Fail() {
    // The task is let go and ends in a later frame, so the page has to ask for the failure
    // afterwards.
    Engine::Guarded("failing", [] { Game::FailTogether().Detach(); });
}
FOR_PAGE(failure) const char* Failure() {
    // Points straight at the kept text, which the next call of fail clears.
    return Game::g_failure.c_str();
}

FOR_PAGE(greet) void Greet(int guild) {
    Engine::Guarded("greeting the guild", [guild] { Game::JoinAndGreet(guild).Detach(); });
}
// Whether somebody has said that since then
FOR_PAGE(hasHeard) bool HasHeard(char* bytes, int size) {
    const Engine::FromPage wanted(bytes, size);
    // Without a cache nothing has been heard, so the answer is false.
    const auto chat = Game::GuildManager::Instance().GuildChatCache;
    return chat && std::ranges::any_of(chat->ChatList(), [&](const auto& message) {
        // Only text messages are read as such; one of another kind, or one that can't be read,
        // never matches.
        const auto said = message->MsgType == Game::MsgTypes::TEXT ? Game::ReadContent<Game::MsgText>(*message) : std::nullopt;
        return said && said->Text == wanted.Text();
    });
}

// Returns at once while the search goes on; the page learns the end by asking duelEnd.
FOR_PAGE(duel) void Duel() {
    Engine::Guarded("finding a rival", [] { Game::FindRival().Detach(); });
}
// His own and the other one's score, once both are final
FOR_PAGE(duelEnd) const char* DuelEnd() {
    return Answer("looking how the duel ended", [] {
        const auto match = Game::RestaurantPKManager::Instance().RuntimeData();
        // An empty answer means not yet. It is written as std::string because both returns of a
        // lambda must have one type.
        if (!match || !match->IsLevelEnd) return std::string();
        return std::to_string(match->SelfRestaurantScore()) + " " + std::to_string(match->OpponentRestaurantScore());
    });
}
