/*
 * Reads files in one go and replaces them through a neighbour with ".new" behind its name.
 * WriteFile locks that neighbour, fills it, flushes it to the disk and renames it over the target.
 * The lock lasts until the file is closed, so writers of one path take turns.
 */
#include "Engine/Data/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        // write may take only a part of the content, so the loop goes on with what is left.
        ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        content.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

// Whoever else writes the same file at the same moment, another program too, waits until this one has closed it.
int OpenAlone(const std::string& path) {
    while (true) {
        // There is no O_TRUNC because another writer may still be filling this file; WriteFile
        // empties it once it holds the lock.
        int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
        if (file < 0) return file;
        flock(file, LOCK_EX);
        struct stat mine {
        }, there{};
        // While this one waited, the holder may have renamed the file, and the lock then sits on
        // the finished target. Writing there would change it in place, so a different inode means
        // trying again.
        bool isStillThere = fstat(file, &mine) == 0 && stat(path.c_str(), &there) == 0 && mine.st_ino == there.st_ino;
        if (isStillThere) return file;
        close(file);  // the one before has given it its final name
    }
}

// A new name is only safe on the disk once its folder is.
void FlushFolder(const std::filesystem::path& folder) {
    int handle = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;
    fsync(handle);
    close(handle);
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    std::string content;
    struct stat info {};
    if (fstat(file, &info) == 0 && info.st_size > 0) content.reserve(static_cast<size_t>(info.st_size) + 1);
    char buffer[65536];
    ssize_t got = 0;
    while ((got = read(file, buffer, sizeof(buffer))) != 0) {
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) break;
        content.append(buffer, static_cast<size_t>(got));
    }
    close(file);
    return got == 0 ? std::optional(std::move(content)) : std::nullopt;
}

bool WriteFile(const std::string& path, std::string_view content) {
    std::filesystem::path folder = std::filesystem::path(path).parent_path();
    std::error_code ignored;
    if (!folder.empty()) std::filesystem::create_directories(folder, ignored);

    std::string temporary = path + ".new";
    int file = OpenAlone(temporary);
    // fsync comes before rename, or a power cut could leave the new name with incomplete content.
    bool isDone = file >= 0 && ftruncate(file, 0) == 0 && WriteAll(file, content) && fsync(file) == 0 &&
                  std::rename(temporary.c_str(), path.c_str()) == 0;
    // unlink and close may overwrite errno.
    int reason = errno;
    // Removed while the lock is held; after close the name could already belong to the next
    // writer.
    if (file >= 0 && !isDone) unlink(temporary.c_str());
    if (file >= 0) close(file);
    if (isDone) {
        FlushFolder(folder);
        return true;
    }
    Log::Error("Cannot write " + path + ": " + std::strerror(reason));
    return false;
}

}  // namespace Engine
