/*
 * Downloads single files from the test server and looks at what is left on the disk. The raw reply
 * is laid into Answers before each load, and Load waits for the end. A failed download must leave
 * the old file as it was, and the picture of a player may be stored only under a plain name.
 */
#include "Game/Common/Download/DownloadUtils.h"

#include "Tests/Game/HotUpdate/DownloadWorld.h"

namespace Game {
namespace {

class DownloadUtilsTest : public DownloadWorld {
protected:
    void Load(const std::string& temporary = {}) {
        Finish(DownloadUtils::DownloadAndSaveFile(Server.Url, Target, temporary));
    }
    std::string Target = Phone.PersistentFolder + "/p1.png", Temporary = Phone.PersistentFolder + "/p1Temp.png";
};

TEST_F(DownloadUtilsTest, AFileIsReplacedOnlyByAWholeOne) {
    for (const std::string& temporary : {std::string(), Temporary}) {
        WriteFile(Target, "old");
        // A body shorter than announced, an error page and an empty reply all have to fail. The
        // 404 matters because it brings a body too, which could be taken for the file.
        for (const std::string& broken :
             {Reply("200 OK", "half", 100), Reply("404 Not Found", "a page"), std::string()}) {
            Answers["x"] = broken;
            Load(temporary);
            EXPECT_EQ(ReadFile(Target), "old");
        }
        Answers["x"] = Reply("200 OK", "new");
        Load(temporary);
        EXPECT_EQ(ReadFile(Target), "new");
        // The temporary file must not stay behind, whether or not its path was given by the
        // caller.
        EXPECT_EQ(ReadFile(Temporary), std::nullopt);
    }
}

TEST_F(DownloadUtilsTest, APictureTakesTheNameOfAPlayerButNeverAPath) {
    Answers["x"] = Reply("200 OK", "picture");
    std::vector<std::string> called;
    // Only the first id is accepted. Slashes, dots, an empty id and letters beyond ASCII are
    // refused, and for these the callback is not called at all.
    for (const char* id : {"p-1_A", "../p2", "a/b", "", "p.3", "é"})
        Finish(
            DownloadUtils::DownLoadSinglePlayerPic(Server.Url, id, [&](std::string done) { called.push_back(done); }));
    EXPECT_EQ(called, std::vector<std::string>{"p-1_A"});
    EXPECT_EQ(ReadFile(Phone.PersistentFolder + "/p-1_A.png"), "picture");

    Answers["x"] = Reply("500 Broken", "");
    // A failure is logged without the query of the address, since the signature in it must not get
    // into the log.
    Finish(DownloadUtils::DownLoadSinglePlayerPic(Server.Url + "?signature=s3", "p4",
                                                  [&](std::string done) { called.push_back(done); }));
    EXPECT_EQ(called.size(), 1u);
    EXPECT_TRUE(Log.Has("下载好友头像失败"));
    EXPECT_FALSE(Log.Has("s3"));
}

}  // namespace
}  // namespace Game
