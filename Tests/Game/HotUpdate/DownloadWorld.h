// Windows and a content server that does what a test tells it. It has a megabyte for each of two tags.
#pragma once

#include <atomic>
#include <set>
#include <thread>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Digest.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {

class DownloadWorld : public WindowWorld {
protected:
    DownloadWorld() {
        Server.AnswerTo = [this](const std::string& path) { return AnswerFor(path.substr(path.rfind('/') + 1)); };
        Settings::Set("ContentServer", Server.Url);
        AddContent("Download");
        Publish("Label_Guild", std::string(1 << 20, 'g'));
        Publish("Label_Sailing", std::string(1 << 20, 's'));
        WriteFile(Phone.ContentFolder + "/catalog.json", Catalog.ToText());
        Boot();
    }
    ~DownloadWorld() override {
        IsHeld = false;
        WaitForEnd();
        Settings::Set("ContentServer", "");
    }

    void Boot() { Finish(AssetsManager::Instance().Init(HotUpdaterConfigHelper::PackageSettings())); }
    void Publish(const std::string& tag, const std::string& bytes) {
        auto size = static_cast<int64_t>(bytes.size());
        Catalog.Entries.push_back(
            {.Address = tag + ".txt", .Bundle = static_cast<int>(Catalog.Bundles.size()), .Size = size});
        Catalog.Bundles.push_back({tag, size, Sha256(bytes), {tag}});
        Files[tag] = bytes;
    }

    void Wait(const std::function<bool()>& condition) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            Frame::Step(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition()) << "it took too long";
    }
    template <class T>
    void Finish(const Task<T>& task) {
        Wait([&] { return task.IsDone(); });
    }
    void WaitForEnd() {
        Wait([this] { return !Updates.IsHaveAssetDownloading(); });
    }
    template <class T>
    Handle<T> WaitFor() {  // a window that somebody else opens
        Wait([] { return Windows().IsShowingWindow(T::ClassViewName); });
        return Windows().FindUIView<T>();
    }

    AssetUpdateHelper& Updates = AssetUpdateHelper::Instance();
    AssetCatalog Catalog;
    // Read by the server: change them only while nothing is on its way.
    std::map<std::string, std::string> Files;    // what it has
    std::map<std::string, std::string> Answers;  // what it says instead
    std::set<std::string> Held;                  // what it keeps back until IsHeld is off
    std::atomic<bool> IsHeld = true;

private:
    std::string AnswerFor(const std::string& file) {
        while (IsHeld && Held.contains(file)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (auto answer = Answers.find(file); answer != Answers.end()) return answer->second;
        auto found = Files.find(file);
        return found == Files.end() ? Reply("404 Not Found", "") : Reply("200 OK", found->second);
    }

protected:
    LoopbackServer Server;  // last, so that its thread ends first
};

}  // namespace Game
