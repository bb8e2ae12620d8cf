// Towns after the first wait on the content server.
#pragma once

#include <gtest/gtest.h>

#include <thread>

#include "Engine/Core/Frame.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

namespace Game {

// Asks for the asset packages of a town and steps frames until none is lacking and no download is
// running, for at most 1000 rounds. The asset package must have been started before; the short
// sleeps give the real transfer time between frames.
inline void FetchTown(int city) {
    const std::vector<std::string> content = HotUpdaterConfigHelper::GetCityAssetKeys(city, false);
    AssetUpdateHelper& helper = AssetUpdateHelper::Instance();
    helper.CheckUpdateAsset(content).Detach();
    for (int i = 0; i < 1000 && (helper.IsAssetLack(content) || helper.IsHaveAssetDownloading()); ++i) {
        Frame::Step(1.0 / 30);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    ASSERT_FALSE(helper.IsAssetLack(content));
}

}  // namespace Game
