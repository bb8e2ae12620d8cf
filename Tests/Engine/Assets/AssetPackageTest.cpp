/*
 * Plays through the life of downloadable game content: starting, loading, downloading, updating
 * and repairing, with whole and with damaged files. The fixture writes bundles, a catalog and a
 * signed version note into folders of a fake device, and the package reaches its server through a
 * file address. Tests spoil or replace these files between two starts, then look at which text an
 * address gives. The package object is shared by all tests, so each that uses it calls Start first
 * to read the present files.
 */
#include "Engine/Assets/AssetPackage.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Signature.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Device.h"

namespace Engine {
namespace {

// A game with one bundle delivered and one on a server, which is a folder here.
class Content : public testing::Test {
protected:
    Content() {
        // The fake device must be in use before the package starts, since its folders decide where
        // content and downloads lie.
        Device::Use(&_device);
        _server = _device.TemporaryFolder + "/server";
        AddBundle("Local.bundle", "Local", {{"Greeting.txt", "Good morning"}, {"UI/Icon.png", "no picture"}},
                  _device.ContentFolder);
        AddBundle("Extra.bundle", "Label_Extra", {{"Menu.txt", "Soup"}}, _server);
        Publish("1");
        // Written after Publish, because that sets the version which the delivered catalog must
        // carry too.
        WriteFile(_device.ContentFolder + "/catalog.json", _catalog.ToText());
    }
    // The fake device ends with the fixture, so nothing may go on pointing to it.
    ~Content() override { Device::Use(nullptr); }

    void AddBundle(const std::string& name, const std::string& tag,
                   std::vector<std::pair<std::string, std::string>> assets, const std::string& folder) {
        std::string bytes;
        for (const auto& [address, content] : assets) {
            // Bundle and offset are taken before the bundle and the bytes are added, so they point
            // at what comes next. In the local bundle the greeting has offset 0 and size 12, and
            // the icon therefore begins at 12.
            _catalog.Entries.push_back({.Address = address,
                                        .Bundle = static_cast<int>(_catalog.Bundles.size()),
                                        .Offset = static_cast<int64_t>(bytes.size()),
                                        .Size = static_cast<int64_t>(content.size())});
            bytes += content;
        }
        _catalog.Bundles.push_back({name, static_cast<int64_t>(bytes.size()), Sha256(bytes), {tag}});
        WriteFile(folder + "/" + name, bytes);
    }
    void Publish(const std::string& version) {
        _catalog.Version = version;
        WriteFile(_server + "/catalog-" + version + ".json", _catalog.ToText());
        // The signature covers the version together with the digest of the catalog, so neither can
        // be exchanged alone. The catalog in turn holds the digest of each bundle, and so the one
        // signature vouches for everything.
        std::string described = version + " " + Sha256(_catalog.ToText());
        WriteFile(_server + "/version", described + " " + Signature::Sign(described, _publisher));
    }

    bool Start() {
        return Finish(Package.Start({.ServerAddress = "file://" + _server,
                                     .NeededTag = "Local",
                                     .PublisherKey = Signature::PublicKeyOf(_publisher)}));
    }
    // Gives an empty text when the update is installed and a message otherwise.
    std::string Update() { return Finish(Package.UpdateCatalog(Finish(Package.FetchVersion()))); }
    // The greeting changes; its new bundle is on the server alone.
    void PublishAnotherGreeting(const std::string& version = "2") {
        // The catalog starts from nothing, so its bundle numbers begin at 0 again and the old
        // greeting isn't listed beside the new one.
        _catalog = {};
        AddBundle("Local2.bundle", "Local", {{"Greeting.txt", "Good evening"}}, _server);
        AddBundle("Extra.bundle", "Label_Extra", {{"Menu.txt", "Soup"}}, _server);
        Publish(version);
    }
    template <class T>
    T Finish(Task<T> task) {
        // Tasks go on only as frames are stepped, so the result is taken after Wait has driven
        // them to their end.
        Wait([&] { return task.IsDone(); });
        return task.await_resume();
    }
    void Wait(const std::function<bool()>& condition) {
        // Each turn gives the engine 10 ms of its own time and other threads 1 ms of real time.
        // After 2000 turns the test fails instead of hanging.
        for (int i = 0; i < 2000 && !condition(); ++i) {
            Frame::Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(condition()) << "it took too long";
    }
    std::string TextOf(const std::string& address) {
        auto asset = Finish(Package.Load<BytesAsset>(address));
        return asset ? asset->Bytes : "none";
    }
    std::shared_ptr<AssetDownload> FetchExtra() {
        auto download = Package.Download({"Label_Extra"});
        // Download by itself only works out what is lacking. Nothing is fetched before Begin.
        download->Begin();
        Wait([&] { return download->IsDone(); });
        return download;
    }

    AssetPackage& Package = AssetPackage::Default();
    FakeDevice _device;
    std::string _server, _publisher = Signature::NewPrivateKey();
    AssetCatalog _catalog;
    LogCapture _log;
};

TEST_F(Content, AddressesAreFoundWithAndWithoutTheirEnding) {
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
    EXPECT_EQ(TextOf("Greeting"), "Good morning");
    // An ending may be left out but not be a wrong one, and capitals count.
    EXPECT_EQ(TextOf("Greeting.png"), "none");
    EXPECT_EQ(TextOf("greeting.txt"), "none");
}

TEST_F(Content, ADamagedAssetIsReportedAndGivesNothing) {
    Start();
    // The bundle is whole and its digest right, but the bytes of this asset are no image.
    EXPECT_EQ(Finish(Package.Load<Texture>("UI/Icon.png")), nullptr);
    EXPECT_TRUE(_log.Has("UI/Icon.png"));
}

TEST_F(Content, AMissingGroupCanBeDownloadedAndStays) {
    Start();
    EXPECT_TRUE(Package.NeedsDownload("Label_Extra"));
    EXPECT_FALSE(Package.NeedsDownload("Local"));
    // A group that no bundle belongs to has nothing to fetch, so the answer is no and not an
    // error.
    EXPECT_FALSE(Package.NeedsDownload("Label_Unknown"));
    EXPECT_EQ(TextOf("Menu.txt"), "none");

    auto download = FetchExtra();
    EXPECT_FALSE(download->HasFailed());
    EXPECT_EQ(download->ReceivedBytes(), 4);
    EXPECT_EQ(TextOf("Menu.txt"), "Soup");
    // What is already on the device isn't counted again, so nothing remains to load.
    EXPECT_EQ(Package.Download({"Label_Extra"})->TotalBytes(), 0);
    Start();
    EXPECT_EQ(TextOf("Menu.txt"), "Soup");
}

TEST_F(Content, AForgedOrBrokenBundleIsNeverUsed) {
    // The first has the right length and just another letter, so only the digest gives it away.
    // The others are too short and empty.
    for (const char* wrong : {"Soap", "So", ""}) {
        WriteFile(_server + "/Extra.bundle", wrong);
        Start();
        EXPECT_TRUE(FetchExtra()->HasFailed());
        EXPECT_TRUE(Package.NeedsDownload("Label_Extra")) << wrong;
    }
}

TEST_F(Content, ABundleThatIsDamagedOnTheDeviceIsLoadedAgain) {
    Start();
    FetchExtra();
    for (const auto& file : std::filesystem::directory_iterator(_device.PersistentFolder + "/Downloads"))
        WriteFile(file.path().string(), "Soap");
    Start();
    EXPECT_EQ(TextOf("Menu.txt"), "none");
    EXPECT_TRUE(Package.NeedsDownload("Label_Extra"));
}

TEST_F(Content, WhatWasDeliveredDamagedIsNeverUsedAndCanBeRepaired) {
    const std::string local = _device.ContentFolder + "/Local.bundle",
                      catalog = _device.ContentFolder + "/catalog.json";
    // So far the local bundle was only delivered with the game. Repair needs a copy on the server
    // to fetch.
    WriteFile(_server + "/Local.bundle", *ReadFile(local));
    for (const std::string& file : {local, catalog}) {
        std::string text = *ReadFile(file);
        WriteFile(file, std::string(text.size(), '?'));
        // With the server's folder moved away, repair has no source and must say so.
        std::filesystem::rename(_server, _server + ".gone");
        EXPECT_FALSE(Start());
        EXPECT_EQ(TextOf("Greeting.txt"), "none");
        EXPECT_FALSE(Finish(Package.Repair()));
        std::filesystem::rename(_server + ".gone", _server);
        EXPECT_TRUE(Finish(Package.Repair()));
        EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
        // The delivered file is still damaged here, so this start lives on what the repair has
        // downloaded.
        EXPECT_TRUE(Start()) << "it stays repaired";
        EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
        // The delivered file is put back and the downloads removed, so that the second case begins
        // with one damage alone.
        WriteFile(file, text);
        std::filesystem::remove_all(_device.PersistentFolder + "/Downloads");
    }
}

TEST_F(Content, NewContentServesFromTheNextStartOn) {
    Start();
    PublishAnotherGreeting();
    EXPECT_EQ(Update(), "");
    // The running game keeps the content it started with, although the update is already
    // installed.
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
    Start();
    EXPECT_EQ(Package.Version(), "2");
    EXPECT_EQ(TextOf("Greeting.txt"), "Good evening");
    EXPECT_TRUE(Package.NeedsDownload("Label_Extra")) << "nobody asked for it";
}

// Whole and signed, but without what the game begins with.
TEST_F(Content, NewContentWithWhichTheGameDoesntStartGivesWayToTheDelivered) {
    Start();
    _catalog = {};
    AddBundle("Local2.bundle", "Local", {{"Other.txt", "?"}}, _server);
    Publish("2");
    EXPECT_EQ(Update(), "");
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "none");
    // Repair gives up the installed content and goes back to what was delivered.
    EXPECT_TRUE(Finish(Package.Repair()));
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
    // The version that was given up is refused when it is offered again, or the game would fall
    // into the same trouble at each update.
    EXPECT_NE(Update(), "") << "the same again";
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");

    // A later version isn't held back by that and is installed as usual.
    PublishAnotherGreeting("3");
    EXPECT_EQ(Update(), "");
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good evening");
}

TEST_F(Content, AnUpdateTakesNothingAwayThatThePlayerHas) {
    Start();
    FetchExtra();
    _catalog = {};
    AddBundle("Local.bundle", "Local", {{"Greeting.txt", "Good morning"}, {"UI/Icon.png", "no picture"}}, _server);
    AddBundle("Extra2.bundle", "Label_Extra", {{"Menu.txt", "Fish"}}, _server);
    Publish("2");
    EXPECT_EQ(Update(), "");
    Start();
    // The extra group was on the device before, so the update fetched its new bundle as well,
    // without a separate download.
    EXPECT_EQ(TextOf("Menu.txt"), "Fish");
}

TEST_F(Content, AnUpdateThatBreaksOffLeavesTheGameAsItIs) {
    std::string downloads = _device.PersistentFolder + "/Downloads";
    PublishAnotherGreeting();
    struct Case {
        const char* What;
        std::function<void()> Happens;
    };
    for (const Case& each :
         std::vector<Case>{{"the catalog is cut short", [&] { WriteFile(_server + "/catalog-2.json", "{"); }},
                           {"its content isn't there", [&] { std::filesystem::remove(_server + "/Local2.bundle"); }},
                           {"its content is forged", [&] { WriteFile(_server + "/Local2.bundle", "Good evenink"); }},
                           {"somebody else signed it",
                            [&] {
                                // The digest is right here and only the key is another, so nothing
                                // but the signature check can refuse it.
                                std::string described = "2 " + Sha256(_catalog.ToText());
                                WriteFile(_server + "/version",
                                          described + " " + Signature::Sign(described, Signature::NewPrivateKey()));
                            }},
                           {"the server is gone", [&] { std::filesystem::remove_all(_server); }}}) {
        // Puts whole content back on the server before each case, so that the cases don't add up.
        PublishAnotherGreeting();
        each.Happens();
        Start();
        EXPECT_NE(Update(), "") << each.What;
        Start();
        EXPECT_EQ(Package.Version(), "1") << each.What;
        EXPECT_EQ(TextOf("Greeting.txt"), "Good morning") << each.What;
    }
}

TEST_F(Content, WhereAnUpdateWasDamagedTheDeliveredContentServes) {
    Start();
    PublishAnotherGreeting();
    Update();
    // Downloads are stored under the digest of their content, which is how the test finds the
    // file.
    std::string bundle = _device.PersistentFolder + "/Downloads/" + Sha256("Good evening");
    ASSERT_TRUE(std::filesystem::exists(bundle));
    WriteFile(bundle, "Good evenink");
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
    // The same version can be installed again, since its damaged bundle is simply fetched anew.
    EXPECT_EQ(Update(), "");
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good evening");
}

TEST_F(Content, AnInstalledCatalogThatHasDecayedIsNotBelieved) {
    Start();
    PublishAnotherGreeting();
    Update();
    for (const auto& file : std::filesystem::directory_iterator(_device.PersistentFolder + "/Downloads")) {
        std::string text = *ReadFile(file.path());
        // Only the catalog contains the address, as the bundle holds just the greeting itself. The
        // changed name has the same 12 letters, so the catalog can still be read and only its
        // digest shows the change.
        if (size_t at = text.find("Greeting.txt"); at != std::string::npos)
            WriteFile(file.path(), text.replace(at, 12, "Greetimg.txt"));
    }
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good morning");
    EXPECT_EQ(Update(), "");
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good evening");
}

TEST_F(Content, ANewerApplicationBringsItsOwnContentAndOldDownloadsGo) {
    Start();
    PublishAnotherGreeting();
    Update();
    _catalog = {};
    AddBundle("Local3.bundle", "Local", {{"Greeting.txt", "Good night"}}, _device.ContentFolder);
    _catalog.Version = "3";
    // Replaces the delivered catalog as a new release of the game would. The server still offers
    // version 2.
    WriteFile(_device.ContentFolder + "/catalog.json", _catalog.ToText());
    Start();
    EXPECT_EQ(TextOf("Greeting.txt"), "Good night");
    // Neither the catalog nor the bundle of version 2 is of use any more, and the start clears
    // them away.
    EXPECT_TRUE(std::filesystem::is_empty(_device.PersistentFolder + "/Downloads"));
}

TEST_F(Content, ACatalogThatPointsElsewhereIsRefused) {
    for (auto spoil :
         std::vector<void (*)(AssetCatalog&)>{[](AssetCatalog& catalog) { catalog.Bundles[0].Name = "../Save"; },
                                              [](AssetCatalog& catalog) { catalog.Entries[0].Bundle = 7; },
                                              [](AssetCatalog& catalog) { catalog.Entries[0].Size = 1 << 20; },
                                              [](AssetCatalog& catalog) { catalog.Entries[0].Offset = -1; }}) {
        // Each case spoils a fresh copy, so every refusal has a single cause: a name that leaves
        // the folder, a bundle number of 7 where there are two, a size of 1048576 in a bundle of
        // 22 bytes, and an offset before its beginning.
        AssetCatalog spoiled = _catalog;
        spoil(spoiled);
        EXPECT_THROW(AssetCatalog::Read(spoiled.ToText()), std::runtime_error);
    }
}

}  // namespace
}  // namespace Engine
