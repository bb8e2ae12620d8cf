/*
 * Checks the order, removal and lifetime of listeners on the one MessageManager that the tests
 * share. Diaries register for messages and write what reaches them into a common list of lines,
 * which is then compared as a whole. A diary can also run a function in the middle of a quit
 * message, which is how the tests change the registrations while a message is under way.
 */
#include "Game/Activity/LittleSpider/LittleSpiderMessages.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/SceneJumpMessages.h"
#include "Game/Common/UI/WindowMessages.h"

#include <gtest/gtest.h>

namespace Game {
namespace MessageKey {
// A message is declared with the type it carries, here outside the headers of the game, to show
// that a feature can add its own without touching the manager.
MESSAGE(SoupFestival_Cooked, int)
}
namespace {

// A receiver that writes down each message with its own name in front, so that one list shows who
// was reached and in what order. It is an Object because registrations are tied to the life of
// one.
class Diary : public Object {
public:
    explicit Diary(std::vector<std::string>& lines, std::string name = "") : _lines(lines), _name(std::move(name)) {}
    void OnPause(bool paused) { _lines.push_back(_name + (paused ? "paused" : "running")); }
    void OnJump(const std::string& scene) { _lines.push_back(_name + "to " + scene); }
    void OnQuit() {
        _lines.push_back(_name + "quit");
        // The function is taken out before it runs, so it acts on the first quit alone, and a
        // later message finds nothing to run.
        if (auto during = std::exchange(During, nullptr)) during();
    }
    std::function<void()> During;

private:
    // Just a reference: the list must outlive the diary, as the fixture's Lines does for diaries
    // made inside a test.
    std::vector<std::string>& _lines;
    std::string _name;
};

class MessagesTest : public testing::Test {
protected:
    // The manager outlives the test, so registrations left behind are removed here and can't reach
    // the next one.
    ~MessagesTest() override { Bus.RemoveMessage(); }
    MessageManager& Bus = MessageManager::Instance();
    std::vector<std::string> Lines;
    using Expected = std::vector<std::string>;
};

TEST_F(MessagesTest, ReachListenersInTheOrderOfTheirRegistration) {
    Diary first(Lines, "1 "), second(Lines, "2 ");
    Bus.RegisterMessage(MessageKey::SceneController_JumpScene, &first, &Diary::OnJump);
    Bus.RegisterMessage(MessageKey::SceneController_JumpScene, &second, &Diary::OnJump);
    Bus.DispatchMessage(MessageKey::SceneController_JumpScene, "MainTown");
    Bus.DispatchMessage(MessageKey::Application_Pause, true);  // nobody listens
    EXPECT_EQ(Lines, (Expected{"1 to MainTown", "2 to MainTown"}));
}

TEST_F(MessagesTest, OneRemovalTakesOneOfTwoEqualRegistrations) {
    Diary diary(Lines);
    for (int i = 0; i < 2; ++i) Bus.RegisterMessage(MessageKey::Application_Pause, &diary, &Diary::OnPause);
    Bus.RemoveMessage(MessageKey::Application_Pause, &diary, &Diary::OnPause);
    Bus.DispatchMessage(MessageKey::Application_Pause, false);
    EXPECT_EQ(Lines, Expected{"running"});
    // One registration is left, so the first of these removals takes it and the second finds
    // nothing, which must do no harm.
    Bus.RemoveMessage(MessageKey::Application_Pause, &diary, &Diary::OnPause);
    Bus.RemoveMessage(MessageKey::Application_Pause, &diary, &Diary::OnPause);
    EXPECT_EQ(Bus.ListenerCount(MessageKey::Application_Pause), 0u);
}

TEST_F(MessagesTest, AReceiverCanLeaveAllAtOnce) {
    Diary first(Lines, "1 "), second(Lines, "2 ");
    for (Diary* diary : {&first, &second}) {
        Bus.RegisterMessage(MessageKey::Application_Pause, diary, &Diary::OnPause);
        // A lambda can't be named again for a removal, so it is found through the receiver it was
        // registered with.
        Bus.RegisterMessage(MessageKey::Application_Quit, diary, [diary] { diary->OnQuit(); });
    }
    // The first diary leaves in the middle of the first quit, which still reaches the second. The
    // next quit and the pause then find the second alone, since its leaving covered both messages.
    first.During = [&] { Bus.RemoveMessage(&first); };
    Bus.DispatchMessage(MessageKey::Application_Quit);
    Bus.DispatchMessage(MessageKey::Application_Quit);
    Bus.DispatchMessage(MessageKey::Application_Pause, false);
    EXPECT_EQ(Lines, (Expected{"1 quit", "2 quit", "2 quit", "2 running"}));
}

TEST_F(MessagesTest, ARunningMessageKeepsItsListeners) {
    Diary first(Lines, "1 "), second(Lines, "2 "), third(Lines, "3 ");
    // While the first listener runs, the second is removed and a third added. The running message
    // still goes to first and second; the change shows from the next one on, which reaches first
    // and third.
    first.During = [&] {
        Bus.RemoveMessage(MessageKey::Application_Quit, &second, &Diary::OnQuit);
        Bus.RegisterMessage(MessageKey::Application_Quit, &third, &Diary::OnQuit);
    };
    Bus.RegisterMessage(MessageKey::Application_Quit, &first, &Diary::OnQuit);
    Bus.RegisterMessage(MessageKey::Application_Quit, &second, &Diary::OnQuit);
    Bus.DispatchMessage(MessageKey::Application_Quit);
    EXPECT_EQ(Lines, (Expected{"1 quit", "2 quit"}));
    Lines.clear();
    Bus.DispatchMessage(MessageKey::Application_Quit);
    EXPECT_EQ(Lines, (Expected{"1 quit", "3 quit"}));
}

TEST_F(MessagesTest, AFailingListenerEndsTheMessageAndStaysRegistered) {
    Diary first(Lines, "1 "), second(Lines, "2 ");
    // The exception passes through DispatchMessage to the caller, so the second diary isn't
    // reached. Both registrations survive it, and the next message would go to both.
    first.During = [] { throw std::runtime_error("full"); };
    Bus.RegisterMessage(MessageKey::Application_Quit, &first, &Diary::OnQuit);
    Bus.RegisterMessage(MessageKey::Application_Quit, &second, &Diary::OnQuit);
    EXPECT_THROW(Bus.DispatchMessage(MessageKey::Application_Quit), std::runtime_error);
    EXPECT_EQ(Lines, Expected{"1 quit"});
    EXPECT_EQ(Bus.ListenerCount(MessageKey::Application_Quit), 2u);
}

TEST_F(MessagesTest, AListenerFallsSilentWithItsReceiver) {
    auto diary = std::make_unique<Diary>(Lines);
    Bus.RegisterMessage(MessageKey::Application_Quit, diary.get(), &Diary::OnQuit);
    // The diary goes without removing itself. The dispatch must not call into it, and no
    // registration may be left afterwards.
    diary = nullptr;
    Bus.DispatchMessage(MessageKey::Application_Quit);
    EXPECT_EQ(Bus.ListenerCount(MessageKey::Application_Quit), 0u);
}

TEST_F(MessagesTest, AFeatureHasMessagesOfItsOwn) {
    Object life;
    int bowls = 0;
    Bus.RegisterMessage(MessageKey::SoupFestival_Cooked, &life, [&](int count) { bowls += count; });
    Bus.DispatchMessage(MessageKey::SoupFestival_Cooked, 3);
    // Another feature's message must leave the count at 3.
    Bus.DispatchMessage(MessageKey::LittleSpider_MoveSpiderItemToPool, nullptr);
    EXPECT_EQ(bowls, 3);
}

}  // namespace
}  // namespace Game
