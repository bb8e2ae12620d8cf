#include "Engine/Platform/InstallationId.h"

#include <unistd.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <random>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

bool IsId(const std::string& text) {
    return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

// Made of nothing: what the hardware could tell would follow the player to other programs.
std::string MakeId() {
    std::random_device random;
    std::string id(32, '0');
    for (char& digit : id) digit = "0123456789abcdef"[random() % 16];
    return id;
}

void Write(const std::string& file, const std::string& id) {
    std::string fresh = file + "." + std::to_string(getpid());
    bool isWritten = static_cast<bool>(std::ofstream(fresh) << id << '\n' << id << '\n' << std::flush);
    std::error_code error;
    if (isWritten) std::filesystem::rename(fresh, file, error);
    if (isWritten && !error) return;
    std::filesystem::remove(fresh, error);
    Log::Warn("The installation's id can't be kept in " + file, "Platform");
}

}  // namespace

std::string InstallationId(const std::string& folder) {
    const std::array files{folder + "/installation", folder + "/installation.copy"};
    std::array<std::string, 2> first, second;
    for (size_t i = 0; i < files.size(); ++i) {
        std::ifstream lines(files[i]);
        std::getline(lines, first[i]);
        std::getline(lines, second[i]);
    }
    auto isSure = [&](size_t i) { return IsId(first[i]) && first[i] == second[i]; };
    std::string id;
    for (size_t i : {0u, 1u})
        if (id.empty() && isSure(i)) id = first[i];
    for (const std::string& unsure : {first[0], first[1], second[0], second[1]})  // earlier versions wrote it once
        if (id.empty() && IsId(unsure)) id = unsure;
    if (id.empty()) id = MakeId();
    for (size_t i : {0u, 1u})
        if (!isSure(i) || first[i] != id) Write(files[i], id);
    return id;
}

}  // namespace Engine
