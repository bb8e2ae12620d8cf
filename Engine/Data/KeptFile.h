// Small files that nobody would miss until they are wrong. Each carries its checksum, so that a change by accident is
// noticed, and has a copy beside it, which then takes its place.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

bool WriteKeptFile(const std::string& path, std::string_view text);
std::optional<std::string> ReadKeptFile(const std::string& path);  // nothing when neither can be used

// The first half alone, for what can be had anew. A text without a checksum is of an earlier version and taken as it
// is.
std::string WithChecksum(std::string_view text);
std::optional<std::string> CheckedText(std::string bytes);

}  // namespace Engine
