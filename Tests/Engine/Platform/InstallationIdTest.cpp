/*
 * Checks that an installation keeps its id while one of its two files is still intact, and that a
 * new id is made and kept once both are gone.
 */
#include "Engine/Platform/InstallationId.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace Engine {
namespace {

TEST(InstallationId, OutlivesADamagedFile) {
    const std::string folder = std::filesystem::temp_directory_path() / ("installation-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    const std::string file = folder + "/installation", earlier = "0123456789abcdef0123456789abcdef";
    std::ofstream(file) << earlier << "\n";  // as earlier versions left it
    EXPECT_EQ(InstallationId(folder), earlier);
    std::string other = earlier;
    // This is still 32 hexadecimal digits, so only the disagreement between the two lines gives
    // the damage away.
    other[7] = 'a';
    for (const std::string& damaged :
         {other + "\n" + earlier + "\n", earlier + "\n" + other, std::string("?"), std::string()}) {
        // The files are damaged in turn, so each call must also repair the broken one. Otherwise
        // the next round would find neither intact.
        for (const char* name : {"/installation", "/installation.copy"}) {
            std::ofstream(folder + name) << damaged;
            EXPECT_EQ(InstallationId(folder), earlier) << name << ": " << damaged;
        }
    }
    for (const char* name : {"/installation", "/installation.copy"}) std::filesystem::remove(folder + name);
    const std::string fresh = InstallationId(folder);
    EXPECT_NE(fresh, earlier);
    EXPECT_EQ(InstallationId(folder), fresh);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Engine
