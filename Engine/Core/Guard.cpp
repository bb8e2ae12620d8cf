/*
 * Rethrows the stored error to learn its type, then logs one sentence, with what() for standard
 * exceptions and a fixed phrase for others.
 */
#include "Engine/Core/Guard.h"

#include <string>

#include "Engine/Core/Log.h"

namespace Engine {

void LogError(std::string_view during, const std::exception_ptr& error) {
    std::string text = "An error ended " + std::string(during) + ": ";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        text += exception.what();
    } catch (...) {
        text += "of an unknown kind";
    }
    Log::Error(text);
}

}  // namespace Engine
