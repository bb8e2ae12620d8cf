/*
 * Sets the frame rate and quality level by the device's performance class, compares versions and
 * asks git about the working copy. CompareVersion reads three numbers itself, while CheckVersion
 * leaves the reading to Version and weighs the application's own version. RunGitCommand starts git
 * as a child process whose two output streams land in temporary files, waits for its end and only
 * then reads them.
 */
#include "Game/Common/Utilities/DeviceUtility.h"

#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdio>
#include <optional>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Version.h"
#include "Game/Common/Utilities/MathUtils.h"

extern char** environ;

namespace Game {
namespace {

// The first three numbers of "1.10.0+45".
std::optional<std::array<int, 3>> ReadVersion(std::string_view text) {
    // "1.10.0+45" is eaten from the front: "1", then "10", then "0", which ends at the "+", so 45
    // is never looked at.
    std::array<int, 3> numbers{};
    for (int& number : numbers) {
        // Without a separator the search gives npos; cut to the length it takes the whole rest,
        // and end + 1 below can't wrap round to 0.
        size_t end = std::min(text.find_first_of(".+"), text.size());
        auto read = ReadInt(text.substr(0, end));
        if (!read) return std::nullopt;
        number = *read;
        // Skips the separator too. After the last number there is none, and removing more than is
        // left would be undefined.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return numbers;
}

// What a process writes. A file takes any amount, where a pipe would have to be emptied meanwhile.
class Output {
public:
    ~Output() {
        if (_file) std::fclose(_file);
    }
    int Descriptor() const { return fileno(_file); }
    std::string Read() const {
        std::string text;
        // The child writes through a duplicate of this descriptor and so moves the shared position
        // to the end of the text.
        std::rewind(_file);
        for (int c; (c = std::fgetc(_file)) != EOF;) text += static_cast<char>(c);
        return text;
    }

private:
    std::FILE* _file = std::tmpfile();
};

}  // namespace

void DevicePerformanceUtil::ModifySettingsBasedOnPerformance() {
    static constexpr const char* Names[] = {"Low", "Mid", "High"};
    DevicePerformanceLevel level = GetDevicePerformanceLevel();
    Log::Info("------------------------Device Level is " + std::string(Names[static_cast<int>(level)]) +
               "-----------------");
    SetQualitySettings(level);
}

void DevicePerformanceUtil::SetQualitySettings(DevicePerformanceLevel level) {
    // A weak device draws at every second refresh of its screen.
    Device::Current().SetFrameRate(level == DevicePerformanceLevel::Low ? 30 : -1);
    QualityLevel = level;
}

// Compares number by number from the left: "1.10.0" is higher than "1.9.0", though as text it
// would sort lower. Equal versions give false; so does an empty one, without a log entry.
bool DeviceUtility::CompareVersion(std::string_view remote, std::string_view local) {
    if (remote.empty() || local.empty()) return false;
    auto remoteNumbers = ReadVersion(remote), localNumbers = ReadVersion(local);
    if (remoteNumbers && localNumbers) return *remoteNumbers > *localNumbers;
    Log::Error("[DeviceUtils]: 比较版本号异常！");
    return false;
}

std::string DeviceUtility::RetrieveCommitShortHashFromGit() {
    std::string hash = RunGitCommand({"rev-parse", "--short=7", "--verify", "HEAD"});
    // Git ends its answer with a line break, which would otherwise become part of the hash.
    std::erase_if(hash, [](char c) { return c == '\n' || c == '\r' || c == ' '; });
    Log::Info("Current Commit: " + hash);
    return hash;
}

std::string DeviceUtility::RunGitCommand(const std::vector<std::string>& arguments) {
    std::string command = "git";
    // Each argument reaches git as a word of its own with no shell between, so blanks and quotes
    // need no escaping. The words point into the caller's strings, which outlive the call.
    std::vector<char*> words{command.data()};
    std::string written;
    for (const std::string& argument : arguments) {
        words.push_back(const_cast<char*>(argument.c_str()));
        written += " " + argument;
    }
    // The list of words has no count; this null ends it.
    words.push_back(nullptr);

    Output output, errors;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output.Descriptor(), 1);
    posix_spawn_file_actions_adddup2(&actions, errors.Descriptor(), 2);
    pid_t process = 0;
    int failure = posix_spawnp(&process, "git", &actions, nullptr, words.data(), environ);
    // Stands before the check so that the actions are released whether or not git started.
    posix_spawn_file_actions_destroy(&actions);
    if (failure) {
        const char* reason = "Git is not set-up correctly, required to be on PATH, and to be a git project.";
        Log::Error(reason);
        throw std::runtime_error(reason);
    }
    // Until git has ended the files may hold half an answer. The exit code isn't kept: the texts
    // decide below.
    waitpid(process, nullptr, 0);

    std::string answer = output.Read(), error = errors.Read();
    // An empty answer counts as failure, so a command that succeeds silently, such as "add",
    // throws as well. What git wrote as errors beside a real answer is only logged.
    if (answer.empty() || answer == "no-git" || answer.find("fatal") != std::string::npos)
        throw std::runtime_error("Command: git" + written + " Failed\n" + answer + error);
    if (!error.empty()) Log::Error("Git Error: " + error);
    return answer;
}

int MathUtils::CheckVersion(std::string_view text) {
    auto version = Version::Read(text);
    auto own = Version::Read(Device::Current().Version);
    if (!version || !own) {
        // Names the text if that is unreadable, otherwise the application's own version, which
        // must then be the cause.
        Log::Error("CheckVersion Error,ex.Message is : \"" + std::string(version ? Device::Current().Version : text) +
                   "\" is no version");
        return -1;
    }
    return *own > *version ? 1 : *own < *version ? -1 : 0;
}

}  // namespace Game
