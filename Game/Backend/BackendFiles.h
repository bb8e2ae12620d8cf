// One file on its way to the player's account, or from there. Nothing is thrown: Error says what went wrong.
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

// In three steps: the old file stays until the new one is there as a whole. Only one runs at a time; another one is
// refused, not kept waiting.
class BackendFileUploader : public Object {
public:
    BackendFileUploader(std::string fileName, std::string bytes)
        : _fileName(std::move(fileName)), _fileData(std::move(bytes)) {}
    Task<> Upload();    // the uploader must live until it has ended
    std::string Error;  // empty after a success

private:
    Task<> UploadProcess();
    std::string _fileName, _fileData;
};

class BackendFileDownloader : public Object {
public:
    static constexpr const char* FileNotFound = "File Not Found!";

    explicit BackendFileDownloader(std::string fileName) : _fileName(std::move(fileName)) {}
    Task<> Download();
    std::string Error;  // FileNotFound only when the account certainly has no such file
    std::string FileString;

private:
    std::string _fileName;
};

}  // namespace Game
