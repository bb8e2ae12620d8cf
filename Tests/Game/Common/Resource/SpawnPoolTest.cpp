/*
 * Checks the pools that keep scene objects for reuse. The fixture builds a pool with one prefab
 * named Coin, and the tests spawn and return instances under various limits and timers. A returned
 * instance is switched off and waits in the pool; one beyond the limit is destroyed, which empties
 * the handles to it.
 */
#include "Engine/Stage/Stage.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Resource/PoolManager.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

class Pools : public SaveWorld {
protected:
    ~Pools() override { Stage::Clear(); }

    Handle<SpawnPool> PoolOf(PrefabPool settings, const std::string& name = "Coins") {
        settings.Prefab = SceneObject::Create("Coin");
        // Kept in the fixture so that a test can look into the list of waiting instances.
        Kind = std::make_shared<PrefabPool>(settings);
        PoolManager::Instance()->CreatePool(name);
        Handle<SpawnPool> pool = PoolManager::Instance()->GetSpawnPool(name);
        pool->AddPrefab(Kind);
        return pool;
    }
    std::shared_ptr<PrefabPool> Kind;
};

TEST_F(Pools, InstancesAreReusedInTheOrderOfTheirReturn) {
    auto pool = PoolOf({});
    auto first = pool->Spawn("Coin"), second = pool->Spawn("Coin");
    EXPECT_EQ(first->Name(), "Coin");
    first->SetLocalScale(3);
    pool->Despawn(first);
    pool->Despawn(second);
    pool->Despawn(second);  // once is enough
    EXPECT_FALSE(first->IsActive());
    // The instance returned first comes out first, with the scale of 3 set back to 1.
    EXPECT_EQ(pool->Spawn("Coin"), first);
    EXPECT_EQ(first->LocalScale().X, 1);
    EXPECT_EQ(pool->Spawn("Coin"), second);
    EXPECT_FALSE(pool->Spawn("Banknote"));
}

TEST_F(Pools, LimitsHoldForWhatIsUsedAndForWhatIsKept) {
    auto pool = PoolOf({.SpawnMaxLimit = 2, .DespawnMaxLimit = 1});
    auto first = pool->Spawn("Coin"), second = pool->Spawn("Coin");
    EXPECT_FALSE(pool->Spawn("Coin"));
    pool->Despawn(first);
    // Returning by name picks the instance still in use. The pool already keeps its one allowed
    // spare, so this one is destroyed, and the short pass lets that happen.
    pool->Despawn("Coin");
    Pass(0.02);
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
}

TEST_F(Pools, AReturnByItselfConcernsOnlyItsOwnUse) {
    auto pool = PoolOf({.AutoDespawnTime = 1});
    auto coin = pool->Spawn("Coin");
    Pass(0.6);
    pool->Despawn(coin);
    // This reuses the same coin and starts a new second. At 1.2 seconds in all, the second use is
    // only 0.6 old.
    pool->Spawn("Coin");
    Pass(0.6);
    EXPECT_TRUE(coin->IsActive()) << "the first use would have ended now";
    Pass(0.6);
    EXPECT_FALSE(coin->IsActive());
}

TEST_F(Pools, WhatIsNotNeededGoesLittleByLittle) {
    PoolOf({.InitDespawnCount = 3, .TidyDespawnTime = 2, .TidyCount = 1, .TidyDespawnMinCount = 1});
    // One spare goes every 2 seconds until the minimum of 1 is left, so the last two counts are
    // equal.
    for (size_t left : {3, 2, 1, 1}) {
        EXPECT_EQ(Kind->Despawned.size(), left);
        Pass(2.02);
    }
}

TEST_F(Pools, InstancingLooksIntoThePoolOfTheAddress) {
    auto pool = PoolOf({}, "Effects/Coin.prefab");
    // The result is taken without waiting, since a pool named like the address can answer at once.
    auto coin = AssetsManager::Instance().LoadAndInstanceAsync("Effects/Coin.prefab").await_resume();
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin->Parent(), pool->Owner());
    // Removing the pool also destroys the coin that is still in use.
    EXPECT_TRUE(PoolManager::Instance()->RemovePool(pool));
    Pass(0.02);
    EXPECT_FALSE(coin);
    EXPECT_FALSE(PoolManager::Instance()->RemovePool("Effects/Coin.prefab"));
}

}  // namespace Game
