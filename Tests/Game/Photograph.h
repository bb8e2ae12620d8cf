// The whole screen of a game without a window, for looking at: SAVE_PICTURES=/tmp TestGame --gtest_filter=...
#pragma once

#include <optional>

#include "Engine/Core/Frame.h"
#include "Engine/Graphics/GlDevice.h"
#include "Engine/Platform/Device.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Game {

inline void Photograph(const std::string& name) {
    if (!std::getenv("SAVE_PICTURES")) return;
    const Engine::Vec2 size = Engine::Device::Current().ScreenSize;
    std::optional<Engine::OffscreenDevice> device;  // unless the test has one
    if (!Engine::GlDevice::IsPresent()) device.emplace(static_cast<int>(size.X), static_cast<int>(size.Y));
    Engine::Frame::SetDrawing(true);
    Engine::Frame::Step(1.0 / 30);
    Engine::OffscreenDevice::Save(Engine::Renderer::ReadWindow(), name);
    Engine::Frame::SetDrawing(false);
}

}  // namespace Game
