/*
 * Checks how a row is found by its id across several tables, and how a table is found by its
 * class. Table builds a small table from pairs of id and length, SetTable hands it to the
 * GameConfig of the test world, and the lookups then go through that object or, with Config,
 * straight to one table.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"

#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

struct SpoonEntry : DataEntry {
    int Length = 0;
    CLASS(SpoonEntry, DataEntry, Length)
};
class SpoonConfig : public DataCollection<SpoonEntry> {
    CLASS(SpoonConfig, DataCollection<SpoonEntry>)
};
class ForkConfig : public DataCollection<SpoonEntry> {
    CLASS(ForkConfig, DataCollection<SpoonEntry>)
};

template <class T>
std::shared_ptr<T> Table(std::vector<std::pair<int, int>> rows) {
    std::vector<SpoonEntry> entries;
    for (auto [id, length] : rows) {
        entries.emplace_back().Id = id;
        entries.back().Length = length;
    }
    auto table = std::make_shared<T>();
    table->SetEntries(std::move(entries));
    return table;
}

class Tables : public SaveWorld {
protected:
    GameConfig& All = PersistentObjectLocator::Get<GameConfig>();
};

TEST_F(Tables, AnIdLeadsToItsRowByItsFirstTwoDigits) {
    All.SetTable(Table<SpoonConfig>({{98000001, 5}, {98000002, 7}, {98000002, 9}, {7, 1}}));
    ASSERT_NE(All.QueryById<SpoonEntry>(98000002), nullptr);
    EXPECT_EQ(All.QueryById<SpoonEntry>(98000002)->Length, 7) << "the first of two equal ids";
    EXPECT_EQ(All.QueryById(98000009), nullptr);
    EXPECT_EQ(All.QueryById(97000001), nullptr);
    // Row 7 is in the table, but a single digit cannot lead there, so just the table itself finds
    // it.
    EXPECT_EQ(All.QueryById(7), nullptr);
    EXPECT_EQ(Config<SpoonConfig>().QueryById(7)->Length, 1);
}

TEST_F(Tables, AreFoundByTheirExactClass) {
    EXPECT_EQ(All.Get<SpoonConfig>(), nullptr);
    All.SetTable(Table<SpoonConfig>({{98000001, 5}}));
    All.SetTable(Table<ForkConfig>({{98000001, 6}}));
    EXPECT_EQ(All.Get<DataCollection<SpoonEntry>>(), nullptr);
    EXPECT_EQ(Config<ForkConfig>().QueryById(98000001)->Length, 6);
    // Both tables hold 98000001; the whole config answers with 5 from the one set first, not with
    // 6.
    EXPECT_EQ(All.QueryById<SpoonEntry>(98000001)->Length, 5) << "the earlier table owns the prefix";
    EXPECT_TRUE(Log.Has("ForkConfig"));
    EXPECT_EQ(Table<ForkConfig>({{7, 1}})->IdPrefix(), "NA");
}

}  // namespace
}  // namespace Game
