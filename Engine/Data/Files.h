// Whole files in one call. A write happens completely or not at all: whatever breaks off, the file holds its old
// content or the new one.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

std::optional<std::string> ReadFile(const std::string& path);       // nothing when it is absent or cannot be read
bool WriteFile(const std::string& path, std::string_view content);  // makes missing folders; a failure is logged

}  // namespace Engine
