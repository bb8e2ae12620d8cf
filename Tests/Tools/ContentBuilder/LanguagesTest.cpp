#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "Engine/Data/Files.h"

namespace {

namespace fs = std::filesystem;
using Engine::ReadFile;
using Engine::WriteFile;

TEST(Languages, WhatOneLacksIsListedWithItsEnglishFile) {
    const std::string folder = fs::temp_directory_path() / ("ContentLanguages" + std::to_string(getpid()));
    const std::string texts = folder + "/Content/Assets/Game/Localisation/";
    WriteFile(texts + "English.txt", "HELLO \"Hello\"\nBYE \"Bye\"\n");
    WriteFile(texts + "EnglishPets.txt", "DOG \"Dog\"\n");
    WriteFile(texts + "German.txt", "HELLO \"Hallo\"\nDOG \"Hund\"\n");
    WriteFile(texts + "ChinesePets.txt", "DOG \"狗\"\n");
    std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "ContentBuilder";
    std::string command =
        program + " " + folder + "/Content " + folder + "/Out " + folder + "/Server >" + folder + "/Said";
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(ReadFile(folder + "/ContentToDo.txt"),
              "Content/Assets/Game/Localisation/English.txt: Chinese lacks HELLO\n"
              "Content/Assets/Game/Localisation/English.txt: Chinese lacks BYE\n"
              "Content/Assets/Game/Localisation/English.txt: German lacks BYE\n");
    EXPECT_NE(ReadFile(folder + "/Said")->find("3 things are left to do"), std::string::npos);
    fs::remove_all(folder);
}

}  // namespace
