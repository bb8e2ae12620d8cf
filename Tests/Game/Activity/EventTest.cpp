#include "Engine/Core/Frame.h"
#include "Engine/Data/Json.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

struct Feast : ServerActivity {
    explicit Feast(std::string name = "soup_festival") {
        ActivityName = std::move(name);
        All().push_back(this);
    }
    ~Feast() override { std::erase(All(), this); }
    static std::vector<Feast*>& All() {
        static std::vector<Feast*> all;
        return all;
    }
    int Guests = 0;
    int QueryId = -1;
    int GetQueryId() const override { return QueryId; }
    std::vector<Reward> TakeUncollected() override { return {}; }

protected:
    void UpdateLocalData(const InGameEvent& event) override {
        const auto config = event.ConvertConfig<StageOnly>();  // throws when it is damaged
        ServerActivity::UpdateLocalData(event);
        Guests = config.Guests;
    }

private:
    struct StageOnly {
        int Guests = 0;
        RECORD(StageOnly, Guests)
    };
};

const bool g_hasRoom = [] {
    for (size_t i = 0; i < 4; ++i)
        Registered<GameActivity>(
            {[i]() -> Handle<IActivity> { return i < Feast::All().size() ? Feast::All()[i] : nullptr; }});
    return true;
}();

class Events : public EconomyWorld {
protected:
    Events() {
        Use<ActivityConfig>("410901 soup_festival DeadTime=30");
        PersistentObjectLocator::Register(std::make_shared<ActivityManager>());
    }
    static InGameEvent Run(int id, double from, double to, const std::string& config = R"({"guests":5})") {
        const int64_t now = TimeKit::GetServerUnixTime();
        return {.ActivityName = "soup_festival",
                .EventId = id,
                .StartTime = now + static_cast<int64_t>(from),
                .EndTime = now + static_cast<int64_t>(to),
                .Config = Json::Parse(config)};
    }
    static constexpr double Hour = 3600;
};

TEST_F(Events, ARunBeginsAnewWithItsIdAndEndsWithItsTime) {
    Feast feast;
    auto told = Count(MessageKey::ServerActivity_RefreshData);
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::Unavailable);

    InGameEvent first = Run(1, -Hour, Hour);
    feast.OnServerDataFetched(&first);
    feast.Score = 40;
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::IsActive);
    EXPECT_EQ(*told, 1);

    InGameEvent longer = Run(1, -Hour, 3 * Hour);  // changed in the middle, and sent twice
    feast.OnServerDataFetched(&longer);
    feast.OnServerDataFetched(&longer);
    EXPECT_EQ(feast.Score, 40);
    EXPECT_EQ(*told, 1);
    PassTime(2 * Hour);
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::IsActive);
    PassTime(2 * Hour);
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::Unavailable);

    InGameEvent next = Run(2, -Hour, Hour);
    feast.OnServerDataFetched(&next);
    EXPECT_EQ(feast.Score, 0);
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::IsActive) << "the new run shows at once";
    feast.OnServerDataFetched(nullptr);
    EXPECT_EQ(feast.EventId, 2) << "no answer takes nothing away";
    feast.RequirementToJoin = 1;
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::Unavailable);
}

TEST_F(Events, TheServerIsAskedAgainWhenWhatItSaidIsOld) {
    Feast feast;
    InGameEvent event = Run(1, -Hour, 5 * Hour);
    EXPECT_TRUE(feast.NeedUpdateData());
    feast.OnServerDataFetched(&event);
    PassTime(30 * 60);
    EXPECT_FALSE(feast.NeedUpdateData());
    PassTime(60);
    EXPECT_TRUE(feast.NeedUpdateData());

    Feast other("another_festival");  // without a row: once in a run, until it is over
    other.OnServerDataFetched(&event);
    PassTime(3 * Hour);
    EXPECT_FALSE(other.NeedUpdateData());
    PassTime(3 * Hour);
    EXPECT_TRUE(other.NeedUpdateData());
}

class EventsOnline : public Events {
protected:
    EventsOnline() { Settings::Set("GameServer", Peer.Url.substr(0, Peer.Url.rfind('/'))); }
    ~EventsOnline() override { Settings::Set("GameServer", ""); }

    void Answer(const std::vector<InGameEvent>& events) {
        GetInGameEventsResult result{.InGameEvents = events};
        Peer.Answer = Engine::Reply("200 OK", R"({"code":200,"data":)" + ToJsonText(result, FieldNames::Wire) + "}");
    }
    void ComeToTown() {
        Task<> asking = PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData();
        for (int i = 0; i < 5000 && !asking.IsDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.001);
        }
        EXPECT_TRUE(asking.IsDone());
    }
    Engine::LoopbackServer Peer;
};

TEST_F(EventsOnline, ADamagedRecordIsTheTroubleOfItsOwnEvent) {
    Feast broken("broken_festival"), feast, unknown("unknown_festival");
    InGameEvent damaged = Run(7, -Hour, Hour, R"({"guests":"many"})");
    damaged.ActivityName = "broken_festival";
    Answer({damaged, Run(1, -Hour, Hour)});
    ComeToTown();
    EXPECT_EQ(broken.EventId, -1);
    EXPECT_TRUE(broken.NeedUpdateData()) << "it is asked about again";
    EXPECT_EQ(feast.Guests, 5);
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::IsActive);
    EXPECT_TRUE(unknown.IsDataFetched);
    EXPECT_FALSE(unknown.IsSuccessfullyFetchedData);
}

TEST_F(EventsOnline, TheTownWaitsTwoSecondsAndALateAnswerStillCounts) {
    Feast feast;
    Clock::SetScale(0);  // a paused game must not hold the town up
    Answer({Run(1, -Hour, Hour)});
    Task<> asking = PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData();
    EXPECT_FALSE(asking.IsDone());
    for (int i = 0; i < 250 && !asking.IsDone(); ++i) Frame::Step(0.01);
    EXPECT_TRUE(asking.IsDone());
    Clock::SetScale(1);
    for (int i = 0; i < 5000 && feast.EventId != 1; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.001);
    }
    EXPECT_EQ(feast.GetStatus(), ActivityStatus::IsActive);
}

}  // namespace
}  // namespace Game
