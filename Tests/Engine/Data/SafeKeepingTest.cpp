/*
 * Exercises how data is kept on disk: digests, packing, whole-file writes, files with a spare
 * copy, and a store of keys and values locked by a password. The disk tests share a fixture whose
 * folder has a random name, so runs do not meet each other's files. Most follow one path: write
 * through the normal calls, put damaged bytes over the file with WriteFile, then read again and
 * compare with what is expected on disk or in memory.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <future>
#include <random>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/KeptFile.h"
#include "Engine/Data/KeyValueFile.h"

namespace Engine {
namespace {

using Result = KeyValueFile::Result;

// A folder of its own for each test.
class SafeKeeping : public testing::Test {
protected:
    // The members below are initialised before this body runs, so Folder already has its name
    // here.
    SafeKeeping() { std::filesystem::create_directories(Folder); }
    ~SafeKeeping() override { std::filesystem::remove_all(Folder); }
    std::string Folder = std::filesystem::temp_directory_path() / ("keeping-" + ToHex(RandomBytes(8)));
    // Nothing here creates "inner", so the first WriteFile to Path has to make the missing folder
    // itself.
    std::string Path = Folder + "/inner/Save";
};

TEST(Digest, KnownAnswers) {
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Sha256(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_NE(RandomBytes(16), RandomBytes(16));
}

TEST_F(SafeKeeping, DigestOfAFileEqualsThatOfItsBytes) {
    std::string bytes = RandomBytes(200000);
    ASSERT_TRUE(WriteFile(Path, bytes));
    EXPECT_EQ(Digest::OfFile(Path, Digest::Kind::Sha256), Sha256(bytes));
    EXPECT_FALSE(Digest::OfFile(Folder + "/none", Digest::Kind::Md5));
}

TEST(Deflate, PacksAndRefusesWhatIsDamagedOrTooLarge) {
    std::string text;
    // The text repeats after 100 numbers, 690 bytes each time, which gives 345000 bytes in all.
    // That is why a twentieth, 17250 bytes, is a fair limit for the packed size.
    for (int i = 0; i < 50000; ++i) text += "dish " + std::to_string(i % 100);
    std::string packed = Deflate(text);
    EXPECT_LT(packed.size(), text.size() / 20);
    EXPECT_EQ(Inflate(packed), text);
    EXPECT_EQ(Inflate(Deflate("")), "");
    // The second argument limits the unpacked size: one byte less than the text needs, and nothing
    // is returned.
    EXPECT_FALSE(Inflate(packed, text.size() - 1));
    EXPECT_FALSE(Inflate(packed.substr(0, packed.size() / 2)));
    EXPECT_FALSE(Inflate("\xFF\xFF\xFF"));
}

TEST_F(SafeKeeping, AKeptFileIsReadAsItWasWrittenOrNotAtAll) {
    ASSERT_TRUE(WriteKeptFile(Path, "12 coins"));
    std::string whole = *ReadFile(Path), changed = whole;
    // Swaps a single digit and keeps the length, so only a check of the content can notice it.
    changed.replace(changed.find("12"), 2, "92");
    for (const std::string& damaged : {changed, whole.substr(0, 40), std::string()}) {
        WriteFile(Path, damaged);
        EXPECT_EQ(ReadKeptFile(Path), "12 coins") << damaged;
    }
    WriteFile(Path, changed);
    // With the file and its ".copy" both changed there is nothing left to fall back on, so the
    // read gives no value instead of a wrong one.
    WriteFile(Path + ".copy", changed);
    EXPECT_FALSE(ReadKeptFile(Path));
    // Text without the marks of a kept file is returned as it stands, even though a damaged copy
    // still lies beside it.
    WriteFile(Path, "of an earlier version");
    EXPECT_EQ(ReadKeptFile(Path), "of an earlier version");
}

TEST_F(SafeKeeping, AWriteThatFailsLeavesTheOldFile) {
    ASSERT_TRUE(WriteFile(Path, "old"));
    // The new content goes to this name first, so the failure comes before the old file is
    // touched.
    std::filesystem::create_directory(Path + ".new");  // stands where the new content would be written
    LogCapture log;
    EXPECT_FALSE(WriteFile(Path, "new"));
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    EXPECT_EQ(ReadFile(Path), "old");
}

TEST_F(SafeKeeping, TwoWhoWriteTheSameFileAtOnceNeverMixIt) {
    LogCapture log;
    auto write = [this](char letter) {
        for (size_t i = 1; i < 300; ++i)
            if (!WriteFile(Path, std::string(i * 100, letter))) return false;
        return true;
    };
    // Forces a real second thread; a deferred call would run only in get(), after the other writer
    // had finished.
    std::future<bool> other = std::async(std::launch::async, write, 'a');
    EXPECT_TRUE(write('b'));
    EXPECT_TRUE(other.get());
    std::string text = *ReadFile(Path);
    // Both writers end with 299 * 100 = 29900 letters. Whoever came last decides the letter, and a
    // mixture would differ in length or in some letter.
    EXPECT_EQ(text, std::string(29900, text.at(0)));
    EXPECT_FALSE(std::filesystem::exists(Path + ".new"));
}

TEST_F(SafeKeeping, StoredValuesComeBackAndTheFileShowsNothing) {
    KeyValueFile save(Path, "password");
    EXPECT_EQ(save.Load(), Result::Absent);
    save.Set("Coins", R"({"amount":"treasure"})");
    save.Set("Älter", "5");
    ASSERT_TRUE(save.Store());
    std::string first = *ReadFile(Path);
    EXPECT_EQ(first.find("treasure"), std::string::npos);
    ASSERT_TRUE(save.Store());
    EXPECT_NE(ReadFile(Path), first);  // never the same key stream twice

    KeyValueFile again(Path, "password");
    ASSERT_EQ(again.Load(), Result::Done);
    EXPECT_EQ(*again.Find("Coins"), R"({"amount":"treasure"})");
    EXPECT_EQ(again.Keys(), (std::vector<std::string>{"Coins", "Älter"}));
    EXPECT_EQ(KeyValueFile(Path, "other").Load(), Result::WrongPassword);
}

TEST_F(SafeKeeping, EveryDamageIsNoticedAndChangesNothingInMemory) {
    KeyValueFile save(Path, "password");
    save.Set("A", "1");
    ASSERT_TRUE(save.Store());
    std::string good = *ReadFile(Path);
    save.Set("A", "2");
    // Memory holds "2" while the good file holds "1", so a failed load that altered anything would
    // show at the end.
    auto load = [&](std::string_view bytes) {
        WriteFile(Path, bytes);
        return save.Load();
    };
    for (size_t i = 0; i < good.size(); ++i) {
        std::string damaged = good;
        // Flips one bit, so the byte surely differs from the good one, whatever it was.
        damaged[i] = static_cast<char>(damaged[i] ^ 4);
        EXPECT_EQ(load(damaged), Result::Damaged) << "byte " << i;
    }
    // An empty file counts as damaged, not as absent.
    for (size_t length : {size_t{0}, size_t{20}, good.size() - 1})
        EXPECT_EQ(load(good.substr(0, length)), Result::Damaged);
    EXPECT_EQ(load(RandomBytes(500)), Result::Damaged);
    EXPECT_EQ(*save.Find("A"), "2");
    EXPECT_EQ(load(good), Result::Done);
    EXPECT_EQ(*save.Find("A"), "1");
}

TEST_F(SafeKeeping, TheBackupIsOnlyMadeOfAGoodFileAndBringsItBack) {
    KeyValueFile save(Path, "password");
    save.Set("A", "1");
    EXPECT_EQ(save.RestoreBackup(), Result::Absent);
    ASSERT_TRUE(save.Store());
    ASSERT_TRUE(save.MakeBackup());
    WriteFile(Path, "broken");
    // Refusing a broken file keeps the earlier good backup from being overwritten.
    EXPECT_FALSE(save.MakeBackup());
    save.Clear();
    // Moves the broken file out of the way, which is why the next Load finds none.
    EXPECT_TRUE(save.SetAside());
    EXPECT_EQ(save.Load(), Result::Absent);
    // Restoring fills the memory, cleared above, and also puts the file back, as the last Load
    // shows.
    EXPECT_EQ(save.RestoreBackup(), Result::Done);
    EXPECT_EQ(*save.Find("A"), "1");
    EXPECT_EQ(save.Load(), Result::Done);
}

TEST_F(SafeKeeping, ThePlainTextIsTheSameForTheSameContentAndIsTakenWholeOrNotAtAll) {
    KeyValueFile save(Path, "password"), copy(Path, "password");
    save.Set("B", "[1]");
    // Set in the opposite order to copy; the text lists keys sorted, so both come out equal.
    save.Set("A", R"("x")");
    copy.Set("A", R"("x")");
    copy.Set("B", "[1]");
    std::string text = save.ToText();
    EXPECT_EQ(text, "{\n\"A\":\"x\",\n\"B\":[1]\n}");
    EXPECT_EQ(copy.ToText(), text);
    // Tries each shorter beginning, up to the one that lacks just the closing brace.
    for (size_t length = 0; length < text.size(); ++length) EXPECT_FALSE(copy.SetText(text.substr(0, length)));
    copy.Clear();
    EXPECT_TRUE(copy.SetText(text));
    EXPECT_EQ(copy.ToText(), text);
    // A value must be complete JSON by itself; Set throws otherwise.
    EXPECT_THROW(save.Set("C", "{"), std::invalid_argument);
    EXPECT_EQ(KeyValueFile(Path, "").ToText(), "{\n}");
}

}  // namespace
}  // namespace Engine
