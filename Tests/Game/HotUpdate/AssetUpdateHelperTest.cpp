/*
 * Drives the update helper against a local content server whose answers each test chooses. A
 * request makes the helper announce the start, fetch the label's bundle and announce the end,
 * while the fixture writes both messages down. The tests then wait until nothing is downloading
 * and ask which labels are still lacking. Around this path they try broken answers, a silent
 * server, a failing listener, the kinds of network and a new catalog that counts only from the
 * next start.
 */
#include "Game/HotUpdate/AssetUpdateHelper.h"

#include "Engine/Data/Signature.h"
#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/Download/NoWifiDownloadWindow.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Tests/Game/HotUpdate/DownloadWorld.h"

namespace Game {
namespace {

class AssetUpdateTest : public DownloadWorld {
protected:
    AssetUpdateTest() {
        Messages().RegisterMessage(MessageKey::DownLoad_StartDownload, Life, [this] { Note("start"); });
        Messages().RegisterMessage(MessageKey::DownLoad_EndDownload, Life, [this] { Note("end"); });
    }
    // Adds the helper's state at the very moment of the message. "start running end idle "
    // therefore proves the order, that each message came once, and that the state had changed
    // before the message went out.
    void Note(const std::string& what) { Story += what + (Updates.IsHaveAssetDownloading() ? " running " : " idle "); }
    Object Life;
    std::string Story;
};

TEST_F(AssetUpdateTest, AMissingGroupIsFetchedAndAnnounced) {
    EXPECT_FALSE(Updates.IsAssetLack({}));
    EXPECT_FALSE(Updates.IsAssetLack("Label_Unknown"));
    // One lacking label is enough for the whole list. A label that the catalog doesn't know is not
    // lacking, since there is nothing to fetch for it.
    EXPECT_TRUE(Updates.IsAssetLack({"Label_Unknown", "Label_Guild"}));
    EXPECT_FALSE(Updates.CheckAssetIsLackAndDownload("Label_Unknown"));

    // The label is named twice but fetched once: the total below is 1, for the one megabyte of its
    // file.
    EXPECT_TRUE(Updates.CheckAssetIsLackAndDownload({"Label_Guild", "Label_Guild"}, false));
    auto loader = Updates.GetDownLoader("Label_Guild");
    ASSERT_TRUE(loader);
    EXPECT_EQ(loader->TotalDownloadSize(), 1);
    EXPECT_EQ(loader->Speed(), "0.00KB/S");
    EXPECT_TRUE(loader->IsContains({}));
    // Label_Sailing is not on its way, and one label of the two is not enough.
    EXPECT_FALSE(Updates.CheckAssetIsUpdating({"Label_Guild", "Label_Sailing"}));
    WaitForEnd();
    EXPECT_EQ(Story, "start running end idle ");
    EXPECT_FALSE(loader->IsUpdating());
    EXPECT_FALSE(loader->IsContains({}));
    EXPECT_TRUE(Updates.IsExistsAsset("Label_Guild"));
    EXPECT_TRUE(Updates.IsAssetLack("Label_Sailing"));
}

TEST_F(AssetUpdateTest, WhateverGoesWrongTheDownloadEndsAndCanBeRepeated) {
    const std::string& whole = Files["Label_Guild"];
    // In turn: a refusal, a body shorter than its announced length, something that isn't HTTP, the
    // right length with the wrong bytes, and nothing at all. The fourth can be told only by its
    // content, for which the catalog holds a SHA-256.
    for (const std::string& answer :
         {Reply("404 Not Found", ""), Reply("200 OK", "half", whole.size()), std::string("nonsense"),
          Reply("200 OK", std::string(whole.size(), 'x')), std::string()}) {
        Answers["Label_Guild"] = answer;
        Story.clear();
        Updates.CheckUpdateAsset("Label_Guild").Detach();
        WaitForEnd();
        EXPECT_EQ(Story, "start running end idle ");
        EXPECT_TRUE(Log.Has("Update Failed!!!!!"));
        EXPECT_TRUE(Updates.IsAssetLack("Label_Guild")) << answer.substr(0, 40);
    }
    // Without an entry in Answers the server sends the real file again. The same label now
    // arrives, so the five failures have left nothing behind that blocks it.
    Answers.clear();
    Updates.CheckUpdateAsset("Label_Guild").Detach();
    WaitForEnd();
    EXPECT_TRUE(Updates.IsExistsAsset("Label_Guild"));
}

TEST_F(AssetUpdateTest, AServerThatFallsSilentIsGivenUp) {
    Held = {"Label_Guild"};
    auto download = AssetPackage::Default().Download({"Label_Guild"});
    // Asks the package directly, to set its own limits. One second without retries fits into Wait,
    // which gives up after 5000 rounds of at least a millisecond each.
    download->Begin({.Retries = 0, .StallSeconds = 1});
    Wait([&] { return download->IsDone(); });
    EXPECT_TRUE(download->HasFailed());
}

TEST_F(AssetUpdateTest, AListenerThatFailsHidesNeitherTheDownloadNorItsEnd) {
    // Comes on top of the fixture's own listener for the same message, whose note must still be in
    // the story at the end.
    Messages().RegisterMessage(MessageKey::DownLoad_StartDownload, Life,
                               [] { throw std::runtime_error("a broken window"); });
    Updates.CheckUpdateAsset("Label_Guild").Detach();
    // No frame has passed since the call, so the start is announced, and the error caught and
    // logged, within the call itself.
    EXPECT_TRUE(Log.Has("CheckUpdateAsset Error : a broken window"));
    EXPECT_TRUE(Updates.IsHaveAssetDownloading());
    WaitForEnd();
    EXPECT_EQ(Story, "start running end idle ");
}

TEST_F(AssetUpdateTest, WhoAskedForItIsToldThatItFailed) {
    // The window that reports the failure needs its package before it can open.
    AddContent("CommonWindowPackage");
    Answers["Label_Guild"] = Reply("404 Not Found", "");
    Updates.DownloadAsset("Label_Guild", false).Detach();
    EXPECT_TRUE(WaitFor<NetOffLineWindow>());
}

TEST_F(AssetUpdateTest, OnlyOneDownloadRunsAtATime) {
    // Keeps the first download on its way until IsHeld is off, so the second request surely meets
    // it.
    Held = {"Label_Guild"};
    Updates.CheckUpdateAsset("Label_Guild").Detach();
    Updates.DownloadAsset("Label_Sailing").Detach();
    EXPECT_EQ(Updates.DownLoaders.size(), 1u);
    EXPECT_TRUE(WaitFor<DownloadWindow>()) << "it shows the one that runs";
    IsHeld = false;
    WaitForEnd();
    // The second request was not put in a queue: its label is still lacking after the first has
    // ended.
    EXPECT_TRUE(Updates.IsAssetLack("Label_Sailing"));
}

TEST_F(AssetUpdateTest, WithoutANetworkNothingBegins) {
    Phone.NetworkNow = NetworkKind::None;
    Updates.DownloadAsset("Label_Guild").Detach();
    Pass(0.2);
    // Neither message was sent, so this is not a download that began and failed.
    EXPECT_EQ(Story, "");
}

TEST_F(AssetUpdateTest, MobileDataIsUsedOnlyWhenThePlayerAgrees) {
    Phone.NetworkNow = NetworkKind::MobileData;
    Localization::LoadTexts("English", "TIPS_MOBILE_DATA_NETWORK \"Load {0}?\"");
    // Three ways to refuse and one to agree. The third destroys the window without any answer, and
    // the request must end even then. Agreeing has to come last, because it fetches the label and
    // would leave a later round nothing to ask about.
    const std::vector<std::pair<std::function<void(NoWifiDownloadWindow&)>, bool>> answers{
        {[](NoWifiDownloadWindow& prompt) { prompt.CloseWindow(); }, false},
        {[](NoWifiDownloadWindow& prompt) { prompt.Content()->Need("BaseNode/BtnNo")->FireClick(); }, false},
        {[](NoWifiDownloadWindow&) { Windows().DestroyAllWindows(); }, false},
        {[](NoWifiDownloadWindow& prompt) { prompt.Content()->Need("BaseNode/BtnYes")->FireClick(); }, true}};
    for (const auto& [answer, isAgreed] : answers) {
        Task<> request = Updates.CheckUpdateAsset("Label_Guild");
        auto prompt = WaitFor<NoWifiDownloadWindow>();
        EXPECT_EQ(prompt->Content()->Need("BaseNode/TextDesc")->Text(), "Load 1.00MB?");
        // A request made while the prompt is open starts nothing and is not remembered: the label
        // is still lacking at the end.
        Updates.CheckUpdateAsset("Label_Sailing").Detach();
        Pass(0.3);
        EXPECT_EQ(Story, "");
        answer(*prompt);
        // The request ends once the choice is made and the download has begun, not when it is
        // complete; so after a yes the helper is still busy here.
        Finish(request);
        EXPECT_EQ(Updates.IsHaveAssetDownloading(), isAgreed);
        // The old prompt must be gone, or the next round's WaitFor could find it instead of the
        // new one.
        Wait([&] { return !prompt; });
    }
    WaitForEnd();
    EXPECT_TRUE(Updates.IsExistsAsset("Label_Guild"));
    EXPECT_TRUE(Updates.IsAssetLack("Label_Sailing")) << "nobody was asked about it";
}

TEST_F(AssetUpdateTest, NewContentIsFetchedInSilenceForTheNextStart) {
    std::string key = Signature::NewPrivateKey();
    // The public half of the key goes into the content folder before Boot; the private half stays
    // here to sign the new version.
    WriteFile(Phone.ContentFolder + "/Publisher.key", Signature::PublicKeyOf(key));
    Boot();
    // This changes only the server's side: the catalog.json on the device was written earlier and
    // doesn't know the label.
    Publish("Label_Puzzle", "new");
    Catalog.Version = "2";
    std::string version = "2 " + Sha256(Catalog.ToText());
    // The file reads "2", the catalog's digest and a signature over both. The digest is taken
    // after the last change to the catalog, since any later one would no longer match it.
    Files["version"] = version + " " + Signature::Sign(version, key);
    Files["catalog-2.json"] = Catalog.ToText();

    Phone.NetworkNow = NetworkKind::MobileData;
    Finish(Updates.TryUpdateCatalog());
    Boot();
    // False means that the label is unknown even after a restart: on mobile data no new catalog
    // was taken.
    EXPECT_FALSE(Updates.IsAssetLack("Label_Puzzle")) << "nobody was asked about mobile data";

    Phone.NetworkNow = NetworkKind::Local;
    Finish(Updates.TryUpdateCatalog());
    // The new catalog has been fetched, but the running game keeps the one it started with; only
    // after the next Boot is the label known, and thus lacking.
    EXPECT_FALSE(Updates.IsAssetLack("Label_Puzzle"));
    Boot();
    EXPECT_TRUE(Updates.IsAssetLack("Label_Puzzle"));
}

TEST_F(AssetUpdateTest, OneComputerServesItselfFromTheFolderBesideTheContent) {
    Settings::Set("ContentServer", "");
    WriteFile(Phone.ContentFolder + "/../ContentServer/Label_Guild", Files["Label_Guild"]);
    // The settings are handed over when the package is initialised, and the fixture has already
    // done that with its server's address, so it must happen again.
    Boot();
    Updates.CheckUpdateAsset("Label_Guild").Detach();
    WaitForEnd();
    EXPECT_TRUE(Updates.IsExistsAsset("Label_Guild"));
}

// The unit changes exactly at 1024 of the smaller one. Bytes and kilobytes have one decimal, the
// larger units two: 36983275 / 1048576 is 35.27. A float can't hold that number exactly and takes
// 36983276, which doesn't alter the text.
TEST(AssetUpdateText, SizesTakeTheLargestFittingUnit) {
    for (auto [bytes, text] : std::initializer_list<std::pair<float, const char*>>{{0, "0.0B"},
                                                                                   {1023, "1023.0B"},
                                                                                   {1024, "1.0KB"},
                                                                                   {1048576, "1.00MB"},
                                                                                   {36983275, "35.27MB"},
                                                                                   {1073741824, "1.00GB"}})
        EXPECT_EQ(AssetUpdateHelper::TransferSizeToE(bytes), text);
}

}  // namespace
}  // namespace Game
