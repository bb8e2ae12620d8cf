/*
 * Drives a particle system with steps of known length and checks how many particles live, when it
 * plays and where its vertices lie. The fixture keeps the object inactive while a test sets its
 * values, and Start then activates it, which sets the particles going. Counts follow from rate,
 * bursts and lifetime, and Drawn gives the vertices where a count says too little.
 */
#include "Engine/Animation/ParticleSystem.h"

#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

struct ParticleTest : StageTest {
    Handle<SceneObject> Object = SceneObject::Create("Effect");
    Handle<ParticleSystem> Particles;

    ParticleTest() {
        // The object is switched off before the component is added, so that nothing plays until
        // the test has made its settings.
        Object->SetActive(false);
        Particles = Object->Add<ParticleSystem>();
        // Without a steady rate, particles come just from what a test asks for, and counts can be
        // exact.
        Particles->Rate = 0;
    }
    void Start() { Object->SetActive(true); }
    std::vector<Vertex> Drawn() {
        DrawList list;
        Particles->Draw(list, Object->World(), White);
        // The vertices are copied out because the draw list ends with this function.
        return {list.Vertices().begin(), list.Vertices().end()};
    }
};

TEST_F(ParticleTest, ItStartsWithItsObjectAndRestartsWithIt) {
    Particles->Loop = false;
    Particles->Bursts = {{0, 5}, {0.5f, 3}};
    Particles->Life = {0.7f, 0.7f};
    Start();
    Step(0.1);
    EXPECT_EQ(Particles->Count(), 5);
    // At 0.6 s the first five are still within their 0.7 s and the three from 0.5 s have joined
    // them.
    for (int i = 0; i < 5; ++i) Step(0.1);
    EXPECT_EQ(Particles->Count(), 8);
    // At 1.6 s the second burst is gone too, as it ended at 1.2 s.
    for (int i = 0; i < 10; ++i) Step(0.1);
    EXPECT_EQ(Particles->Count(), 0);
    EXPECT_FALSE(Particles->IsPlaying());

    Object->SetActive(false);
    Object->SetActive(true);
    EXPECT_TRUE(Particles->IsPlaying());
    Step(0.1);
    EXPECT_EQ(Particles->Count(), 5);
}

TEST_F(ParticleTest, ItPausesAndStopsWithItsChildren) {
    Particles->Rate = 100;
    Particles->Life = {0.5f, 0.5f};
    auto child = SceneObject::Create("Smoke", Object)->Add<ParticleSystem>();
    Start();
    Step(0.1);
    int count = Particles->Count();
    // 100 per second for 0.1 s is 10, with one to spare for rounding in the time steps.
    EXPECT_NEAR(count, 10, 1);
    Particles->Pause();
    EXPECT_TRUE(child->IsPaused());
    Step(0.1);
    EXPECT_EQ(Particles->Count(), count);
    Particles->Play();
    EXPECT_TRUE(child->IsPlaying());
    Step(0.1);
    EXPECT_GT(Particles->Count(), count);
    Particles->Stop();
    EXPECT_FALSE(child->IsPlaying());
    EXPECT_GT(Particles->Count(), 0) << "those in the air live on";
    // 0.6 s outlasts the lifetime of 0.5 s, so even the youngest particle is gone.
    for (int i = 0; i < 6; ++i) Step(0.1);
    EXPECT_EQ(Particles->Count(), 0);
}

TEST_F(ParticleTest, ItsDurationChangesOnlyWhileStopped) {
    Start();
    LogCapture log;
    Particles->SetDuration(3);
    EXPECT_EQ(Particles->Duration, 1);
    EXPECT_EQ(log.Count(LogLevel::Warn), 1u);
    Particles->Stop();
    Particles->SetDuration(3);
    EXPECT_EQ(Particles->Duration, 3);
}

TEST_F(ParticleTest, ASeedGivesTheSamePictureEachTime) {
    Particles->Rate = 50;
    Particles->Spread = 360;
    Particles->Seed = 7;
    std::vector<Vertex> seen[2];
    for (auto& vertices : seen) {
        Start();
        for (int i = 0; i < 20; ++i) Step(0.05);
        vertices = Drawn();
        // Switching the object off makes the next Start begin anew, from the same seed.
        Object->SetActive(false);
    }
    // Two empty pictures would be equal as well, so there must be something to compare.
    ASSERT_GT(seen[0].size(), 100u);
    EXPECT_TRUE(std::ranges::equal(seen[0], seen[1], {}, &Vertex::Position, &Vertex::Position));
}

TEST_F(ParticleTest, ATrailStaysWhereItsObjectWas) {
    Particles->RatePerUnit = 2;
    Particles->Follow = false;
    Particles->Speed = {0, 0};
    // With neither size nor speed, each vertex lies exactly where its particle was born.
    Particles->Size = {0, 0};
    Start();
    Step();
    Object->SetPosition({10, 0, 0});
    Step();
    // 10 units at 2 per unit make 20 particles, one each half unit from 0.5 to 10. They are spread
    // along the way and not heaped at its end.
    EXPECT_EQ(Particles->Count(), 20);
    float left = 100, right = -100;
    for (const Vertex& vertex : Drawn()) {
        left = std::min(left, vertex.Position.X);
        right = std::max(right, vertex.Position.X);
    }
    EXPECT_NEAR(left, 0.5f, 0.01f);
    EXPECT_NEAR(right, 10, 0.01f);
}

}  // namespace
}  // namespace Engine
