/*
 * Runs the real ContentBuilder program on a small game in a temporary folder and compares what it
 * prints and writes with what is expected. The fixture lays down English texts, a letter and one
 * story. A test adds translations, calls Run, and looks into the returned output or into files of
 * the folder. The folder is shared by all steps of a test: what was written earlier still lies
 * there at the next Run.
 */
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
        Write("");
        WriteFile(_folder + "/GameServer/Letters.txt", "Welcome\n    EN \"Hello\" \"Come in, {0}\"\n");
        WriteFile(Stories + "Home/Silence.script", "title: Silence\n");
    }
    ~Languages() override { fs::remove_all(_folder); }

    // The game's texts, with what other languages have for the first one and the last one.
    void Write(const std::string& hello, const std::string& dog = "") const {
        WriteFile(Texts + "Common.txt", "# Greetings\nHELLO \"Hello, [b]{0}[/b]\"\n" + hello + "BYE \"Bye\"\n");
        WriteFile(Texts + "Pets.txt", "DOG \"Dog\"\n" + dog);
    }
    // What the builder says, in the order of its lines.
    std::string Run(const std::string& arguments) const {
        // The builder is looked for beside the test's own executable, so it doesn't matter where
        // the tests are started.
        const std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "ContentBuilder";
        const std::string command = "cd " + _folder + " && " + program + " " + arguments + " >Said 2>&1";
        const int result = std::system(command.c_str());
        // An exit status other than 0 adds "failed" at the end, so an empty result means both
        // silence and success.
        return ReadFile(_folder + "/Said").value_or("") + (result ? "failed" : "");
    }

    // Must stay the first member: the two paths below are built from it, and members are
    // initialised in the order they are declared. The process id keeps test processes that run
    // side by side apart.
    const std::string _folder = fs::temp_directory_path() / ("ContentLanguages" + std::to_string(getpid()));
    const std::string Texts = _folder + "/Content/Assets/Game/Localisation/";
    const std::string Stories = _folder + "/Content/Assets/Game/Dialogue/ScriptProject/Scripts/";
};

TEST_F(Languages, WhatOneLacksIsListedWithItsEnglishPlace) {
    Write("    German \"Hallo [b]{0}[/b]\"\n", "    German \"Hund\"\n    Chinese \"狗\"\n");
    WriteFile(Stories + "German.script", "title: Silence\n");
    const std::string said = Run("Content Out Server");
    // German lacks BYE and Welcome; Chinese lacks HELLO, BYE, Welcome and the story: 2 + 4 = 6.
    EXPECT_NE(said.find("6 things are left to do"), said.npos) << said;
    const std::string left = ReadFile(_folder + "/ContentToDo.txt").value_or("");
    for (const char* sentence :
         {"Localisation/Common.txt:2: Chinese lacks HELLO\n", "Localisation/Common.txt:4: German lacks BYE\n",
          "Home/Silence.script: Chinese lacks this story\n", "GameServer/Letters.txt:1: German lacks Welcome\n"})
        EXPECT_NE(left.find(sentence), left.npos) << sentence << left;
}

TEST_F(Languages, WhatIsWrongEndsTheBuildWithItsLine) {
    Write("    French \"Bonjour, [b]{1}[/b]\"\n", "    French \"[i]Chien\"\n");
    WriteFile(_folder + "/GameServer/Translations.French.txt",
              "Letters\n    Welcome \"Bonjour\"\n    Farewell \"Salut\" \"{0}\"\n");
    const std::string said = Run("Content Out Server");
    for (const char* mistake :
         {"Common.txt:3: HELLO lacks {0}", "Common.txt:3: HELLO has {1}", "Pets.txt:2: DOG has [i]", "Translations.French.txt:2: Welcome must have 2 texts",
          "Translations.French.txt:3: GameServer/Letters.txt has no Farewell", "nothing was packed"})
        EXPECT_NE(said.find(mistake), said.npos) << mistake << "\n" << said;

    // Both files are replaced, but Translations.French.txt stays as it was, so its mistakes are
    // still there in the second run.
    Write("    Frensh \"Salut\"\n", "    French \"Chien\"\n    French \"Toutou\"\n");
    const std::string spelt = Run("Content Out Server");
    for (const char* mistake : {"Common.txt:3: write a language and its text", "Pets.txt:3: DOG is written twice in French"})
        EXPECT_NE(spelt.find(mistake), spelt.npos) << mistake << "\n" << spelt;
}

TEST_F(Languages, TranslatorsGetTheirWorkInTheFormOfItsFiles) {
    WriteFile(_folder + "/New.txt", "BYE \"Salut\"\n");
    EXPECT_EQ(Run("--add French New.txt"), "");
    EXPECT_EQ(ReadFile(Texts + "Common.txt"),
              "# Greetings\nHELLO \"Hello, [b]{0}[/b]\"\nBYE \"Bye\"\n    French \"Salut\"\n");
    WriteFile(Stories + "Home/TheKey.script", "title: TheKey\nShowLetterBox\n: There is a key.\n-> Take it\n");
    WriteFile(Stories + "French.script", "title: TheKey\n-> Prends-la\n");
    const std::string said = Run("--language French");
    for (const char* part :
         {"# Greetings\nHELLO \"Hello, [b]{0}[/b]\"\n\n# Pets.txt\nDOG \"Dog\"\n",
          "Letters\n    Welcome \"Hello\" \"Come in, {0}\"\n", "title: Silence\n", "French.script:2: no option stands in ", "failed"})
        EXPECT_NE(said.find(part), said.npos) << part << "\n" << said;
    EXPECT_EQ(said.find("BYE"), said.npos) << "it is translated";
}

}  // namespace
