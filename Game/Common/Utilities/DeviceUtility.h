// The device, what it can bear, and versions.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Platform/Device.h"
#include "Game/Engine.h"

namespace Game {

using DevicePerformanceLevel = PerformanceClass;

namespace DevicePerformanceUtil {

inline DevicePerformanceLevel QualityLevel = DevicePerformanceLevel::Low;  // as chosen at the start

inline DevicePerformanceLevel GetDevicePerformanceLevel() {
    return Device::Current().PerformanceClass();
}
void ModifySettingsBasedOnPerformance();  // once, at the start
void SetQualitySettings(DevicePerformanceLevel level);

}  // namespace DevicePerformanceUtil

namespace DeviceUtility {

// Whoever knows it can log in as this player: never show or send it in the clear.
inline std::string DeviceIdentifier() {
    return Device::Current().UniqueId;
}

// Whether the remote version is the higher one. A "+" may part a build number off, which doesn't count.
bool CompareVersion(std::string_view remote, std::string_view local);

// Only the packages of another platform carry these.
inline std::string BuildNumber() {
    return {};
}
inline std::string RetrieveCommitShortHashFromPlist() {
    return {};
}
inline void UpdateBundleVersion() {}

// For developers at their desk. A git that fails throws what it said.
std::string RetrieveCommitShortHashFromGit();
std::string RunGitCommand(const std::vector<std::string>& arguments);

}  // namespace DeviceUtility

namespace PlatformUtils {
inline void RequestAttAuthorization() {}  // only another platform asks the player for it
}  // namespace PlatformUtils

}  // namespace Game
