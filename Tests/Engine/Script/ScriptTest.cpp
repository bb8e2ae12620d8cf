/*
 * Compiles short stage scripts, plays them and compares the diary of what was presented, or
 * compares the compiler's messages. Theatre is the view that shows lines and options and also the
 * object whose methods the script commands call. The fixture compiles a scene, packs and unpacks
 * the project, hands it to the runner and steps frames, since commands may wait for several of
 * them. Tests that need control over the timing switch IsQuick off and answer for the audience
 * themselves.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Packed.h"
#include "Engine/Script/ScriptCompiler.h"
#include "Engine/Script/ScriptRunner.h"

namespace Engine {
namespace {

// A stage that keeps a diary. The audience goes on at once unless it is told to be slow.
class Theatre : public Object, public ScriptView {
public:
    void RunLine(const ScriptLine& line, std::function<void()> finished) override {
        Say(line.Speaker + (line.Mood.empty() ? "" : "(" + line.Mood + ")") + ": " + line.Text);
        // The callback is kept so that a slow test can report the end of the line later, even too
        // late.
        Finished = std::move(finished);
        // The line must be finished before the next is requested, because a wish during an
        // unfinished line merely interrupts it.
        if (IsQuick) Finished(), Runner->RequestNextLine();
    }
    void OnLineStatusChanged(const ScriptLine& line) override { LastStatus = line.Status; }
    void RunOptions(std::vector<ScriptOption> options, std::function<void(int)> chosen) override {
        std::string all;
        for (const ScriptOption& option : options) all += "[" + option.Line.Text + "]";
        Say(all);
        // Choice is a position in the list, while the runner wants the id of the option. at()
        // throws if a test chooses an option that does not exist.
        chosen(options.at(static_cast<size_t>(Choice)).DialogueOptionID);
    }
    void DialogueComplete() override { Say("the end"); }

    void Enter(std::string who, int seat, bool hat) { Say(who + std::to_string(seat) + (hat ? " with hat" : "")); }
    Task<> Sing() {
        Say("la");
        // The pause spans several frames, so a runner that did not wait would let the next line
        // slip in between "la" and "laa".
        co_await Frames(3);
        Say("laa");
    }
    void Trip() { throw std::runtime_error("the carpet"); }

    void Say(const std::string& what) { Diary += what + "\n"; }
    std::string Diary;
    std::function<void()> Finished;
    ScriptLineStatus LastStatus{};
    int Choice = 0;
    bool IsQuick = true;
    ScriptRunner* Runner = nullptr;
};

const std::vector<ScriptCommand>& Commands() {
    // Each entry joins a name in the script to a method and its parameters, and "=" gives a
    // default. "Enter Rosa" thus becomes seat -1 without a hat and writes "Rosa-1", while "Enter
    // Ben 2 yes" writes "Ben2 with hat". The vector is static because compiler and runner get a
    // reference to it.
    static const std::vector<ScriptCommand> commands{{"Enter", &Theatre::Enter, {"actor", "seat=-1", "hat=no"}},
                                                     {"Sing", &Theatre::Sing, {}},
                                                     {"Trip", &Theatre::Trip, {}}};
    return commands;
}

class Script : public testing::Test {
protected:
    Script() { _theatre.Runner = &Runner; }

    static ScriptCompiler Compile(std::string_view scene) {
        ScriptCompiler compiler(Commands(), "Play");
        compiler.AddScene("title: Morning\n" + std::string(scene), "Morning", "Morning.script");
        // Jumps are checked after the scene has been added, as their targets must be known by
        // then.
        compiler.CheckJumps();
        return compiler;
    }
    std::string Play(std::string_view scene, int choice = 0) {
        ScriptCompiler compiler = Compile(scene);
        for (const std::string& error : compiler.Errors()) ADD_FAILURE() << error;
        Start(compiler.Project());
        _theatre.Choice = choice;
        Runner.StartDialogue("Morning");
        // Twenty frames are enough for the waits in these scenes, such as the three frames in
        // Sing.
        for (int i = 0; i < 20; ++i) Pass();
        // The diary is emptied while it is returned, so a second Play in the same test starts with
        // a blank one.
        return std::exchange(_theatre.Diary, "");
    }
    void Start(const ScriptProject& project) {
        auto loaded = std::make_shared<ScriptProject>();
        // Taking the detour through the packed form lets the tests that play a scene also notice
        // anything lost in packing.
        Unpack(Pack(project), *loaded);  // as the game gets it
        Played = loaded;
        Runner.SetProject(loaded);
    }
    void Pass() { Frame::Step(1 / 60.0); }

    std::weak_ptr<ScriptProject> Played;  // not kept by the test
    Theatre _theatre;
    // The theatre is passed twice, once as the view and once as the object of the commands. It is
    // declared before the runner and so outlives it.
    ScriptRunner Runner{_theatre, Commands(), _theatre};
};

TEST_F(Script, TheChoiceDecidesWhatIsSaidNextAndLater) {
    constexpr const char* scene = R"(
# comes in
Enter Rosa
Rosa (happy): Good morning, {$Rud}!
-> Open the window
    set $air fresh
    : The curtain flies.
-> Save the pan
    Enter Ben 2 yes
    if $air
        Rosa: Never.
    else
        Rosa: It smells.
if $air fresh
    Rosa: Lovely.
else
    Rosa: Cough.
)";
    Runner.Variables["$Rud"] = "Mia";
    EXPECT_EQ(Play(scene),
              "Rosa-1\nRosa(happy): Good morning, Mia!\n[Open the window][Save the pan]\n: The curtain flies.\n"
              "Rosa: Lovely.\nthe end\n");
    // Variables stay from one story to the next. The first choice set $air to fresh, which would
    // make the second story take the branch with "Never.".
    Runner.Variables.erase("$air");
    EXPECT_EQ(Play(scene, 1),
              "Rosa-1\nRosa(happy): Good morning, Mia!\n[Open the window][Save the pan]\nBen2 with hat\n"
              "Rosa: It smells.\nRosa: Cough.\nthe end\n");
}

TEST_F(Script, AFailingCommandIsForgivenAndAWaitingOneHoldsTheStory) {
    LogCapture log;
    EXPECT_EQ(Play("Trip\nSing\nRosa: Bravo!\nend\nRosa: Unheard."), "la\nlaa\nRosa: Bravo!\nthe end\n");
    EXPECT_TRUE(log.Has("Morning.script:2: Trip"));
}

TEST_F(Script, TheFirstWishCompletesALineAndTheSecondGoesOn) {
    _theatre.IsQuick = false;
    // Nobody asks for the next line here, so the story stands at the first one however many frames
    // pass.
    EXPECT_EQ(Play("Rosa: One.\nRosa: Two."), "Rosa: One.\n");
    Runner.RequestNextLine();
    EXPECT_EQ(_theatre.LastStatus, ScriptLineStatus::Interrupted);
    // A copy is needed because the second line replaces Finished with its own callback.
    auto finished = _theatre.Finished;
    finished();
    EXPECT_EQ(_theatre.LastStatus, ScriptLineStatus::FinishedPresenting);
    Runner.RequestNextLine();
    EXPECT_EQ(_theatre.Diary, "Rosa: Two.\n");
    finished();  // late, and about a line that is gone
    // The first line was dismissed when the second began. Its late callback must neither change
    // that status nor finish the second line.
    EXPECT_EQ(_theatre.LastStatus, ScriptLineStatus::Dismissed);
    Runner.RequestNextLine();
    // Two wishes are enough even if the view never reports the end: the first interrupts the line,
    // the second goes on.
    Runner.RequestNextLine();  // never presented
    EXPECT_EQ(_theatre.Diary, "Rosa: Two.\nthe end\n");
}

TEST_F(Script, AStoppedStorySaysNothingMore) {
    Start(Compile("Sing\nRosa: Bravo!").Project());
    Runner.StartDialogue("Morning");
    // After one frame Sing has said "la" and is waiting. Stopping must end the waiting command as
    // well, or "laa" would follow.
    Pass();
    Runner.Stop();
    for (int i = 0; i < 10; ++i) Pass();
    EXPECT_EQ(_theatre.Diary, "la\n");
}

TEST_F(Script, AStoryThatIsDroppedInTheMiddleOfALineLeavesNothingBehind) {
    _theatre.IsQuick = false;
    Start(Compile("Rosa: Once upon a time").Project());
    Runner.StartDialogue("Morning");
    Pass();
    Runner.Clear();
    // The theatre's callback could itself keep the story alive, so it is let go before the test
    // looks whether the project is gone.
    _theatre.Finished = {};
    Pass();
    EXPECT_TRUE(Played.expired());
}

TEST_F(Script, ATellerWhoGoesInTheMiddleOfALineSaysNothingMore) {
    const ScriptCompiler compiler = Compile("Rosa: Good\nRosa: morning");
    auto teller = std::make_unique<ScriptRunner>(_theatre, Commands(), _theatre);
    // Theatre's Runner points to the fixture's runner, not to this teller, so a quick audience
    // would ask the wrong one for the next line.
    _theatre.IsQuick = false;
    teller->SetProject(std::make_shared<ScriptProject>(compiler.Project()));
    teller->StartDialogue("Morning");
    // The teller goes while its first line is unfinished. Neither the second line nor "the end"
    // may follow.
    teller.reset();
    EXPECT_EQ(_theatre.Diary, "Rosa: Good\n");
}

TEST_F(Script, WhatCannotBePlayedEndsTheStory) {
    LogCapture log;
    ScriptProject project = Compile("Enter Rosa\nRosa: Hello.").Project();
    // The compiler would refuse an unknown command, so it is written into the compiled project to
    // reach the runner's own check.
    project.Scenes["Morning"][0].Words = {"Fly"};
    Start(project);
    Runner.StartDialogue("Morning");
    Runner.StartDialogue("Evening");
    ScriptProject circle = Compile("jump Morning").Project();
    Start(circle);
    Runner.StartDialogue("Morning");
    // An unknown command, a missing scene and a scene that jumps to itself each close the story
    // once. "Hello." after the bad command is not said.
    EXPECT_EQ(_theatre.Diary, "the end\nthe end\nthe end\n");
    EXPECT_TRUE(log.Has("there is no command Fly"));
    EXPECT_TRUE(log.Has("there is no scene Evening"));
    EXPECT_TRUE(log.Has("runs in circles"));
}

TEST_F(Script, TranslationsArePairedAndTheNearestLanguageIsTaken) {
    ScriptCompiler compiler = Compile("Rosa (happy): Hello.\n-> Wait\n    Ben: And?\nRosa: Bye.");
    // Translations have no title line and count from 1, while the original's first line is number
    // 2. Lines are paired by their order and must agree in kind and speaker.
    compiler.AddTranslation("Rosa: Hallo.\n-> Warten\n    Ben: Und?\nRosa: Tschüss.", "Morning", "de",
                            "Morning.de.script");
    compiler.AddTranslation("Rosa: 你好。\n-> 等\nRosa: ?", "Morning", "zh", "Morning.zh.script");
    compiler.AddTranslation("Rosa: Salut.\n-> Attendre", "Morning", "fr", "Morning.fr.script");
    compiler.AddTranslation("Rosa: Hola.\nBen: ?", "Morning", "es", "Morning.es.script");
    EXPECT_EQ(compiler.Errors(), (std::vector<std::string>{
                                     "Morning.zh.script:3: Ben should speak here, as in Morning.script:4",
                                     "Morning.fr.script:2: the translation of Morning.script:4 is missing",
                                     "Morning.es.script:2: an option should stand here, as in Morning.script:3",
                                 }));
    Start(compiler.Project());
    // zh-CN has no text of its own and takes that of zh, whose first line was paired before the
    // mistake further down. For ja there is nothing near, so the original stays.
    for (auto [code, text] : {std::pair{"de", "Hallo."}, {"zh-CN", "你好。"}, {"ja", "Hello."}}) {
        Runner.TextLanguageCode = code;
        EXPECT_EQ(Runner.GetLocalizedLine("line:Morning-2").Text, text);
    }
    EXPECT_EQ(compiler.ReadableText("Morning"),
              "title: Morning\nRosa (happy): Hello. #line:Morning-2\n-> Wait #line:Morning-3\n"
              "    Ben: And? #line:Morning-4\nRosa: Bye. #line:Morning-5\n");
}

TEST_F(Script, MistakesAreReportedWithTheirLine) {
    // The complete list of errors is compared, so a single mistake must not cause follow-up
    // messages.
    for (auto [line, mistake] : {
             std::pair{"Entr Rosa", "there is no command Entr, and nobody speaks here (\"Rosa: …\")"},
             {"Enter", "Enter lacks its actor"},
             {"Enter Rosa left", "Enter wants a whole number as its seat, not left"},
             {"Enter Rosa 1 maybe", "Enter wants yes or no as its hat, not maybe"},
             {"Sing louder", "Sing takes at most 0 words, not 1"},
             {"->", "the option has no text"},
             {"Rosa:", "nothing is said here"},
             {"set air", "set wants a $name and perhaps a value"},
             {"jump Evening", "there is no scene Evening to jump to"},
             {"else", "no condition stands above this else"},
             {"if $air", "nothing stands below this condition"},
             {"    Rosa: Hello", "only what belongs to an option or a condition stands further right"},
         })
        EXPECT_EQ(Compile(line).Errors(), std::vector{"Morning.script:2: " + std::string(mistake)}) << line;
}

}  // namespace
}  // namespace Engine
