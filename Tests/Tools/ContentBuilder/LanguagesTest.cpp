#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "Engine/Data/Files.h"

namespace {

namespace fs = std::filesystem;
using Engine::ReadFile;
using Engine::WriteFile;

class Languages : public testing::Test {
protected:
    Languages() {
        fs::remove_all(_folder);
        WriteFile(Texts + "English.txt", "# Greetings\nHELLO \"Hello, [b]{0}[/b]\"\nBYE \"Bye\"\n");
        WriteFile(Texts + "EnglishPets.txt", "DOG \"Dog\"\n");
        WriteFile(_folder + "/GameServer/Letters.txt", "Welcome\n    EN \"Hello\" \"Come in, {0}\"\n");
        WriteFile(Stories + "Home/Silence.script", "title: Silence\n");
    }
    ~Languages() override { fs::remove_all(_folder); }

    // What the builder says, in the order of its lines.
    std::string Run(const std::string& arguments) const {
        const std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "ContentBuilder";
        const std::string command = "cd " + _folder + " && " + program + " " + arguments + " >Said 2>&1";
        const int result = std::system(command.c_str());
        return ReadFile(_folder + "/Said").value_or("") + (result ? "failed" : "");
    }

    const std::string _folder = fs::temp_directory_path() / ("ContentLanguages" + std::to_string(getpid()));
    const std::string Texts = _folder + "/Content/Assets/Game/Localisation/";
    const std::string Stories = _folder + "/Content/Assets/Game/Dialogue/ScriptProject/Scripts/";
};

TEST_F(Languages, WhatOneLacksIsListedWithItsEnglishPlace) {
    WriteFile(Texts + "German.txt", "HELLO \"Hallo [b]{0}[/b]\"\nDOG \"Hund\"\n");
    WriteFile(Texts + "ChinesePets.txt", "DOG \"狗\"\n");
    WriteFile(Stories + "German.script", "title: Silence\n");
    const std::string said = Run("Content Out Server");
    EXPECT_NE(said.find("6 things are left to do"), said.npos) << said;
    const std::string left = ReadFile(_folder + "/ContentToDo.txt").value_or("");
    for (const char* sentence :
         {"Localisation/English.txt:2: Chinese lacks HELLO\n", "Localisation/English.txt:3: German lacks BYE\n",
          "Home/Silence.script: Chinese lacks this story\n", "GameServer/Letters.txt:1: German lacks Welcome\n"})
        EXPECT_NE(left.find(sentence), left.npos) << sentence << left;
}

TEST_F(Languages, WhatIsWrongEndsTheBuildWithItsLine) {
    WriteFile(Texts + "French.txt", "HELLO \"Bonjour, [b]{1}[/b]\"\nBYEBYE \"Salut\"\nDOG \"[i]Chien\"\n");
    WriteFile(_folder + "/GameServer/Translations.French.txt",
              "Letters\n    Welcome \"Bonjour\"\n    Farewell \"Salut\" \"{0}\"\n");
    const std::string said = Run("Content Out Server");
    for (const char* mistake :
         {"French.txt:1: HELLO lacks {0}", "French.txt:1: HELLO has {1}", "French.txt:2: there is no English text BYEBYE",
          "French.txt:3: DOG has [i]", "Translations.French.txt:2: Welcome must have 2 texts",
          "Translations.French.txt:3: GameServer/Letters.txt has no Farewell", "nothing was packed"})
        EXPECT_NE(said.find(mistake), said.npos) << mistake << "\n" << said;
}

TEST_F(Languages, TranslatorsGetTheirWorkInTheFormOfItsFiles) {
    WriteFile(Texts + "French.txt", "BYE \"Salut\"\n");
    WriteFile(Stories + "Home/TheKey.script", "title: TheKey\nShowLetterBox\n: There is a key.\n-> Take it\n");
    WriteFile(Stories + "French.script", "title: TheKey\n-> Prends-la\n");
    const std::string said = Run("--language French");
    for (const char* part :
         {"# Greetings\nHELLO \"Hello, [b]{0}[/b]\"\n\n# EnglishPets.txt\nDOG \"Dog\"\n",
          "Letters\n    Welcome \"Hello\" \"Come in, {0}\"\n", "title: Silence\n", "French.script:2: no option stands in ", "failed"})
        EXPECT_NE(said.find(part), said.npos) << part << "\n" << said;
    EXPECT_EQ(said.find("BYE"), said.npos) << "it is translated";
}

}  // namespace
