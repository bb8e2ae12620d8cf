/*
 * Writes a small Content folder with deliberate mistakes, runs the ContentBuilder program on it
 * and searches its output for the expected reports. The constructor lays down a few correct files
 * first, so that a mistake can refer to something that exists. Some tests hand a list of broken
 * files to ExpectReported, which writes them all, builds once and also checks that nothing was
 * packed. Others write their files one by one, call Build and search the text themselves, where
 * needed also for words that must not appear. The line numbers in the expected reports are counted
 * from the texts written here, so a line added to a text moves them.
 */
#include <gtest/gtest.h>

#include <array>
#include <cstdio>
#include <filesystem>

#include "Engine/Data/Files.h"

// What an author hears of a mistake: one of every sort, each in a file of its own.
namespace {

namespace fs = std::filesystem;
using Engine::WriteFile;

// One broken file and the complaint it must cause. File is relative to Content, and Report follows
// it without a gap: A.scene with ":2: ..." is searched as "Content/A.scene:2: ...". A Report that
// starts with ": " concerns the file as a whole and has no line number.
struct Mistake {
    std::string File, Text, Report;  // what the builder says behind "Content/<File>"
};

class Builder : public testing::Test {
protected:
    Builder() {
        // The tests of one process use the same folder name one after another, and an earlier
        // process may have had the same id. Anything left over would be built along and add
        // reports of its own.
        fs::remove_all(_folder);
        // Something right that the mistakes can refer to.
        Write("Good/Colours.pictures", "picture Red box 20x20 fill=#ff0000\n");
        Write("Good/Lid.txt", "object Lid\n    SpriteRenderer Sprite=Good/Red.png\n");
        // The kitchen tests depend on these three parts. A word without a value, such as takes,
        // has to be given by the kitchen's line, while serves=Hall already has one. The food part
        // draws nothing itself; its picture is reached from a pan through $takes->picture.
        Write(Parts,
              "part kitchen pictures\n"
              "    object Background\n"
              "part pan id takes serves=Hall\n"
              "    in Container/Root/WorkTable\n"
              "        object $name\n"
              "            SpriteRenderer Sprite=$pictures/$takes->picture.png\n"
              "part food picture at=0\n");
    }
    ~Builder() override { fs::remove_all(_folder); }

    // The path is relative to Content, so one that starts with ../Game/ lands beside it, where the
    // builder looks for the game's code.
    void Write(const std::string& file, const std::string& text) { WriteFile(_folder + "/Content/" + file, text); }
    std::string Build() const {
        std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "ContentBuilder";
        // All paths are absolute, so no change of directory is needed. Errors go into the same
        // pipe as the normal output, and the result holds both.
        std::string command = program + " " + _folder + "/Content " + _folder + "/Out " + _folder + "/Server 2>&1";
        std::string said;
        // The exit status isn't looked at: a failed build shows in its text and in the missing
        // catalog.json. If popen gave no pipe, there would be nothing to read from.
        FILE* output = popen(command.c_str(), "r");
        std::array<char, 4096> part;
        while (size_t count = fread(part.data(), 1, part.size(), output)) said.append(part.data(), count);
        // Comes after the output was read to its end, because pclose waits for the builder, and a
        // builder with a full pipe would wait for its reader.
        pclose(output);
        return said;
    }
    // The builder names all of them at once.
    void ExpectReported(const std::vector<Mistake>& mistakes) {
        // All files are written before the single build, so the entries of one list lie in the
        // same Content and can see each other. They need different names, and none may supply what
        // another is meant to lack.
        for (const Mistake& mistake : mistakes) Write(mistake.File, mistake.Text);
        std::string said = Build();
        for (const Mistake& mistake : mistakes)
            EXPECT_NE(said.find("Content/" + mistake.File + mistake.Report), std::string::npos)
                << mistake.File << mistake.Report;
        // The whole output is added once, after the loop, rather than with each report that wasn't
        // found.
        if (HasFailure()) ADD_FAILURE() << said;
        // A single mistake must keep the catalog from being written. The constructor emptied the
        // folder, so a catalog found here can only come from this build.
        EXPECT_FALSE(fs::exists(_folder + "/Out/catalog.json"));
    }

    // Work that is still to be done is listed in a file beside Content and isn't counted as a
    // mistake. Without that file the result is empty, and a search in it fails like any other.
    std::string Left() const { return Engine::ReadFile(_folder + "/ContentToDo.txt").value_or(""); }

    // Relative to Content, as Write expects it. A test can write its own parts here, which replace
    // those of the constructor.
    static constexpr const char* Parts = "Assets/Game/Restaurants/Common/Prefabs/Kitchen/Devices.parts";

private:
    std::string _folder = fs::temp_directory_path() / ("ContentMistakes" + std::to_string(getpid()));
};

TEST_F(Builder, FindsWhatIsWrongWithObjects) {
    ExpectReported({
        {"A.scene", "object Camera\nobjectx Glow\n", ":2: \"objectx\" can't stand at the top"},
        {"B.prefab", "object Glow scale=abc\n", ":1: object Glow: scale must be a number"},
        {"C.txt", "object Glow postion=1,2\n", ":1: object knows no postion"},
        {"D.txt", "object Glow\n    Sparkles\n", ":2: no component class is registered as Sparkles"},
        {"E.txt", "object Glow\n    SpriteRenderer Colour=#fff\n", ":2: SpriteRenderer has no field Colour"},
        {"F.txt", "object Glow\n    SpriteRenderer Tint=reddish\n", ":2: SpriteRenderer: Tint must be a colour"},
        {"G.txt", "object Glow\n    SpriteRenderer Sprite=Good/Blue.png\n", ":2: there is no asset Good/Blue.png"},
        {"H.txt", "object Glow\n    SpriteRenderer Sprite=Good/Lid.txt\n", ":2: there is no asset Good/Lid.txt"},
        {"I.txt", "object Glow from=Good/Pot.txt\n", ":1: there is no asset Good/Pot.txt"},
        {"J.txt", "object Glow\n    ContainerGroup _target=Nowhere\n",
         ":2: _target refers to Nowhere, which is no object here"},
        {"K.txt", "object \"Glow\n", ":1: opens a quote that is never closed"},
        {"L.txt", "OderLayout\n", ":1: no class of data objects is registered as OderLayout"},
        {"M.txt", "OrderLayout\n    Entries Id=many\n", ":2: Entries: Id must be a whole number"},
        {"N.mat", "FlowLight ShineWidth=wide\n", ":1: FlowLight: ShineWidth must be a number"},
        {"O.mat", "", ": a material is one line"},
        {"P.mat", "Sparkle ShineWidth=1\n", ":1: there is no shader Sparkle"},
        {"Q.mat", "FlowLight ShineWith=1\n", ":1: FlowLight knows no ShineWith"},
        {"R.mat", "FlowLight keywords=MASK\n", ":1: FlowLight knows no keyword MASK"},
        {"Good/Red.skeleton", "skeleton\n    bone red\n        picture Red Red\n",
         ": has the same name as its picture Red"},
        {"Assets/Game/Save/EnergyProfile.txt", "EnergyProfile Energy=5\n", ":1: EnergyProfile has no field Energy"},
        {"Assets/Game/Save/Currency.txt", "CurrencyProfile\n", ": must be called CurrencyProfile.txt"},
        {"Room.kitchen", "kitchen Room pictures=Good\n\nfood Bun picture=Blue\npan Griddle id=1 takes=Bun\n",
         ":4: there is no asset Good/Blue.png"},
    });
}

TEST_F(Builder, FindsWhatIsWrongWithPicturesAndKitchens) {
    // Makes 22000101 a known device, so that the pans with this id can fail for the reason under
    // test. 22000109 is left out on purpose for F.kitchen.
    Write("Assets/Game/Config/DeviceConfig.txt", "22000101 TextId=A CookTime=1\n");
    const std::string room = "kitchen Room pictures=Good\nfood Bun picture=Red\n";
    // In L.art the word glow is used by Lantern and reaches it through Lamp, which doesn't mention
    // it itself. The report must be about atx, which neither shape uses. In I.kitchen the two
    // foods are one unit apart, at 2,1 and 3,1.
    ExpectReported({
        {"A.pictures", "picture Green box 20x20 fil=#00ff00\n", ":1: picture knows no fil"},
        {"L.art",
         "shape Lantern\n    box size=9 color=$glow\nshape Lamp\n    use Lantern\n"
         "picture L 40x40\n    use Lamp glow=#fff atx=-30,26\n",
         ":6: Lamp knows no atx"},
        {"B.kitchen", room + "pot Griddle\n", ":3: no part is called pot"},
        {"C.kitchen", room + "pan Griddle id=22000101\n", ":3: pan Griddle needs takes="},
        {"D.kitchen", room + "pan Griddle id=22000101 takes=Bun colour=red\n", ":3: pan Griddle knows no colour"},
        {"E.kitchen", room + "pan Griddle id=22000101 takes=Bread\n", ":3: Griddle has takes=Bread, which is no line"},
        {"F.kitchen", room + "pan Griddle id=22000109 takes=Bun\n",
         ":3: pan Griddle has id=22000109, which no table has"},
        {"G.kitchen", room + "food Bun picture=Red\n", ":3: Bun stands here twice"},
        {"I.kitchen", room + "food Egg picture=Red at=2,1\nfood Ham picture=Red at=3,1\n",
         ":4: Ham lies too close to Egg"},
        {"H.kitchen", "food Bun\n", ": must begin with a line such as kitchen"},
        {"K.kitchen", "kitchen Room_35901 like=35007\n", ":1: there is no kitchen 35007"},
        {"J.json", "{\"A\": 1,,}", ": can't be read"},
        {"L.licences", "Soup package=no-soup\n", ":1: there is no licence /usr/share/doc/no-soup/copyright"},
    });
}

TEST_F(Builder, ReportsSizesThatNoPictureAndNoSoundCanHave) {
    // 99999999 times 99999999 is about 10^16, far more than 32 bits hold, so a product of the
    // sides can't be trusted to show that they are too large. The word nan can be read as a
    // number, and scale=0 turns correct sides into nothing. The limit is 2048 for a box in
    // .pictures and 8192 for .art and .painting.
    ExpectReported({
        {"A.pictures", "picture Red box 99999999x99999999 fill=#ff0000\n", ":1: a picture is 1 to 2048 pixels"},
        {"B.pictures", "picture Red box -20x20 fill=#ff0000\n", ":1: a picture is 1 to 2048 pixels"},
        {"C.art", "picture Bun 99999999x99999999\n    box size=9\n", ":1: a picture is 1 to 8192 pixels"},
        {"D.art", "picture Bun nanx20\n    box size=9\n", ":1: picture Bun"},
        {"E.painting", "painting 100x50 scale=0\n", ":1: a picture is 1 to 8192 pixels"},
        {"F.art", "picture Bun_{1..2000000000} 20x20\n", ":1: a series has at most"},
        {"G.sounds", "sound Bell\n    tone string C5 seconds=1e12\n", ":2: a sound ends after a while"},
    });
}

TEST_F(Builder, FindsMeasuresThatNothingHasAndLinesIndentedTooFar) {
    // The reports repeat the value as the author wrote it, so it can be found in the line. An
    // indented line is refused where its parent can't hold it: a box below an ellipse, or a graph
    // below a graph. With scale=1,0 the width stays and the height becomes 0.
    ExpectReported({
        {"A.art", "picture A 40x40\n    box size=-20\n", ":2: size=-20 can't be"},
        {"B.art", "picture B 40x40\n    ellipse size=9 scatter=99999999\n", ":2: scatter=99999999 can't be"},
        {"C.art", "picture C 40x40\n    ellipse size=9\n        box size=5\n", ":3: stands below ellipse"},
        {"D.painting", "painting 100x50\n    box at=1e20,0 size=9\n", ":2: at=1e20,0 can't be"},
        {"E.skeleton", "skeleton\n    drawing Tail\n        line 0,0 5,5 width=1e9\n", ":3: width=1e9 can't be"},
        {"F.ui", "package F\ncomponent A 100x100\n    text T 50x50 font=-5\n", ":3: font=-5 can't be"},
        {"G.ui", "package G\ncomponent A 100x100\n    graph B 9x9 fill=#fff\n        graph C 9x9 fill=#fff\n",
         ":4: stands below graph"},
        {"H.painting", "painting 100x50\n    drawing Roof scale=1,0\n        box size=9\n",
         ":2: scale=1,0 leaves nothing to see"},
        {"I.ui", "package I\ncomponent A 0x100\n", ":2: component can't have the size 0x100"},
        {"J.ui", "package J\ncomponent A 90x90\n    box B -5x9\n", ":3: box can't have the size -5x9"},
        {"K.ui", "package K\ncomponent A 90x90\n    box B 99999999x99999999\n", ":3: box can't have the size"},
    });
}

TEST_F(Builder, FindsQuestionsWithTwoEqualAnswers) {
    // The English texts all differ; only the German ones are equal in pairs. The report therefore
    // names the line of the second translation, 4 for LEAVE and 8 for NEVER, and not the line of
    // the key.
    Write("Assets/Game/Localisation/Common.txt",
          "STAY \"Stay\"\n    German \"Ja\"\nLEAVE \"Leave\"\n    German \"Ja\"\nBUTTON_OK \"OK\"\n    German \"Nein\"\n"
          "NEVER \"Never\"\n    German \"Nein\"\n");
    // Two buttons of one component count as the answers to one question.
    Write("UI/Ask.ui", "package Ask\ncomponent A 90x90\n    button Yes 9x9 key=STAY\n    button No 9x9 key=LEAVE\n");
    // The code names NEVER alone, yet the report must compare it with BUTTON_OK, which no file
    // here mentions as the other answer.
    Write("../Game/Ask.cpp", "Open({.QuitButtonTitle = GetLocalizedString(\"NEVER\")});\n");
    const std::string said = Build();
    EXPECT_NE(said.find("Common.txt:4: LEAVE says the same as STAY"), std::string::npos) << said;
    EXPECT_NE(said.find("Common.txt:8: NEVER says the same as BUTTON_OK"), std::string::npos) << said;
}

TEST_F(Builder, FindsWhatIsNamedInVain) {
    const std::string config = "Assets/Game/Config/", restaurants = "Assets/Game/Restaurants/";
    Write("Tags.txt", "Town UI/Twon/\nserver Village\n");
    Write("Assets/Game/Localisation/Common.txt", "HELLO \"Hello\"\nSUM \"{0} coins\"\n");
    Write("UI/Soup.ui",
          "package Soup\npicture Bowl box 20x20 fill=#ff0000\ncomponent Window 90x90\n    text Sum key=SETTLE_COINZ\n    text Total key=SUM\n    text Left key=SUM\n");
    Write("../Game/Soup/SoupDoors.cpp",
          "REGISTER(GameActivity{Soup});\nauto bowl = \"ui://Soup/Bowl\", spoon = \"ui://Soup/Spoon_\" + level;\n"
          "text = GetLocalizedString(\"GOODBYE\");  // \"ui://Soup/Comment\"\nActivityName = \"soup\";\nNeed(\"Box/Total\")->SetText(sum);\n");
    // A package that doesn't exist at all is work to be done, so this is searched in Left() and
    // not in what the builder says. Spoon_ is a mistake because its package Soup is there.
    Write("../Game/Soup/Later.cpp", "Create(\"ui://Salad/Bowl\");\n");
    Write(config + "RestaurantConfig.txt", "35001 TextId=HELLO Region=1 ComboTime=7 Combo=1,2 GoldRange=50,100 TimeExchangeRate=60\n");
    // Region=1 ties the dish to restaurant 35001. It needs 23000101 and 23000102, but the room
    // written below has an object for the first one only.
    Write(config + "DishConfig.txt", "24001001 Region=1 Cmplx=1 DishGroup=25001002 Ingredients=23000101,23000102\n");
    Write(config + "DeviceConfig.txt", "22000101 TextId=HELLO Region=1 CookTime=1 OverCook=1 Portions=1\n");
    Write(config + "ConsumablesConfig.txt", "12010011 HELLO HELLO Type=ShortcutTool Effect=OrganicFood Lv=1\n");
    Write(restaurants + "Restaurant_35001/Prefabs/RestaurantRoot_35001.txt", "object Room\n    object Bun_23000101\n");
    const std::string said = Build();
    for (const char* report :
         {"Tags.txt:1: Town names UI/Twon/, where nothing lies", "Tags.txt:2: no download is called Village",
          "Soup.ui:4: no file in Localisation has the text SETTLE_COINZ", "Soup.ui:6: nothing fills the {0} in SUM", "SoupDoors.cpp:2: Soup has no Spoon_",
          "SoupDoors.cpp:3: no file in Localisation has the text GOODBYE", "SoupDoors.cpp:4: no ActivityConfig has soup",
          "DishConfig.txt:1: guests order 24001001, but RestaurantRoot_35001.kitchen has no 23000102",
          "DishConfig.txt:1: 24001001 has no plate", "DishConfig.txt:1: 24001001 can't be drawn in orders",
          "ConsumablesConfig.txt:1: 12010011 lies on the toolbar, where nobody handles the effect OrganicFood",
          "DeviceConfig.txt:1: 22000101 can be upgraded, but its kitchen's Textures/ draw no picture for GameSceneRes_1Package/22000101_1"})
        EXPECT_NE(said.find(report), std::string::npos) << report << "\n" << said;
    // The word occurs only in the commented address of SoupDoors.cpp, so finding it would mean
    // that comments are read as code.
    EXPECT_EQ(said.find("Comment"), std::string::npos);
    EXPECT_EQ(said.find("Soup.ui:5"), std::string::npos) << "code sets that one";
    EXPECT_NE(Left().find("Game/Soup/Later.cpp:1: there is no package Salad yet"), std::string::npos);
}

TEST_F(Builder, GivesAKitchenInAnotherDressItsOwnRowsAndPictures) {
    const std::string config = "Assets/Game/Config/", restaurants = "Assets/Game/Restaurants/Restaurant_";
    // Replaces the constructor's parts: here a food needs an id and places an object with it, so
    // the builder can tell which ingredients a kitchen has.
    Write(Parts,
          "part kitchen pictures\n    object Background\n"
          "part food id picture\n"
          "    in Container\n        object Food_$id\n            SpriteRenderer Sprite=$pictures/$picture.png\n");
    Write(config + "RestaurantConfig.txt",
          "each TextId=A ComboTime=7 Combo=1,2 GoldRange=50,100 TimeExchangeRate=60\n"
          "35001 Region=1\n35901 Region=901\n35908 Region=908\n");
    // The other two kitchens get this dish with their region in the numbers. For region 901, dish
    // 24|001|001 becomes 24|901|001 and ingredient 23|0001|02 becomes 23|0901|02; for region 908
    // they are 24908001 and 23090802.
    Write(config + "DishConfig.txt", "24001001 Region=1 Cmplx=1 DishGroup=25001001 Ingredients=23000101,23000102\n");
    Write(config + "IngredientConfig.txt", "23000101 TextId=A Region=1 NotUpgrade=1 Gold=1\n23000102 TextId=A Region=1 NotUpgrade=1 Gold=1\n");
    Write(restaurants + "35001/Textures/Food.pictures", "picture Bun_1 box 20x20 fill=#ff0000\n");
    // Has the Bun but not 23000102. The kitchens that are like this one lack the same ingredient,
    // each under its own number.
    Write(restaurants + "35001/Prefabs/RestaurantRoot_35001.kitchen",
          "kitchen RestaurantRoot_35001 pictures=Assets/Game/Restaurants/Restaurant_35001/Textures\n"
          "food Bun id=23000101 picture=Bun_1\n");
    Write(restaurants + "35901/Prefabs/RestaurantRoot_35901.kitchen", "kitchen RestaurantRoot_35901 like=35001\n");
    Write(restaurants + "35908/Prefabs/RestaurantRoot_35908.kitchen",
          "kitchen RestaurantRoot_35908 like=35001\nfood Egg id=23090801 picture=Egg\n");
    const std::string said = Build();
    for (const char* report :
         {"guests order 24001001, but RestaurantRoot_35001.kitchen has no 23000102",
          "guests order 24901001, but RestaurantRoot_35901.kitchen has no 23090102",
          "guests order 24908001, but RestaurantRoot_35908.kitchen has no 23090802",
          "RestaurantRoot_35908.kitchen:2: there is no asset"})
        EXPECT_NE(said.find(report), std::string::npos) << report << "\n" << said;
    // Bun_1 is drawn for 35001 only. The kitchens that take over its lines must not be blamed
    // under the name of a picture that isn't theirs.
    EXPECT_EQ(said.find("Bun_1"), std::string::npos) << "it is the first kitchen's\n" << said;
}

TEST_F(Builder, FindsPicturesThatAreCutOff) {
    // Bun is 40 wide on a picture 40 wide, so it touches left and right, while its height of 20
    // leaves 10 above and below. Ham leaves 10 on every side. Fence sticks out but says full=yes,
    // and Wallpaper covers the whole picture; neither may be reported.
    Write("Food.art",
          "picture Bun_{1..2} 40x40\n    ellipse size=40x20\n"
          "picture Ham 40x40\n    ellipse size=20\n"
          "picture Fence 40x40 full=yes\n    box size=60x20\n"
          "picture Wallpaper 40x40\n    box size=90 edge=0\n");
    const std::string said = Build();
    EXPECT_NE(said.find("Content/Food.art:1: Bun_1 is cut off (left, right)"), std::string::npos) << said;
    // The series Bun_{1..2} makes two pictures with the same fault, hence 2. The exact number also
    // proves that the other three pictures and the constructor's files cause no report.
    EXPECT_NE(said.find("The content has 2 mistakes"), std::string::npos) << said;
}

TEST_F(Builder, FindsWhatIsWrongWithHowStoriesAreWritten) {
    const std::string folder = "Assets/Game/Dialogue/ScriptProject/Scripts/City_1/MainStreet/";
    ExpectReported({
        {folder + "A.script", "title: A\nShowBakground Bg_Street_01\n", ":2: there is no command ShowBakground"},
        {folder + "B.script", "title: B\nActorEnter Rosa Left happy first\n",
         ":2: ActorEnter wants a whole number as its seat, not first"},
        {folder + "C.script", "title: C\nRosa: Soup!\njump Z\n", ":3: there is no scene Z to jump to"},
        {folder + "C.de.script", "Ben: Suppe!\n", ":1: Rosa should speak here"},
    });
}

// Rosa is painted happy, the stage is the street, and one story begins.
TEST_F(Builder, FindsWhatStoriesNameInVain) {
    const std::string folder = "Assets/Game/Dialogue/ScriptProject/Scripts/City_1/MainStreet/";
    Write("Assets/Game/Config/DialogueActorConfig.txt", "49000001 Name=Rosa ActorType=Sprite\n");
    // Only scene A is begun by the table. That is why J.script, to which no other scene jumps, can
    // be reported as a story nobody reaches.
    Write("Assets/Game/Config/DialogueConfig.txt",
          "3700001 Trigger=BeginCGEnd ScriptProjectFileName=MainStreet FileNode=A\n");
    Write("Dialogue/Prefabs/RoleTexture/Rosa/Moods.pictures", "picture happy box 20x20 fill=#ff0000\n");
    // The package's name follows from the background's: Bg_Street_01 is looked up in
    // DialogueExtendStreet_01Package. Bg_Street_02 in E.script leads to a package 02 that isn't
    // written here.
    Write("UI/DialogueExtendStreet_01Package.ui",
          "package DialogueExtendStreet_01Package\npicture Bg_Street_01 box 20x20 fill=#ff0000\n");
    ExpectReported({
        {folder + "A.script", "title: A\nShowBackground Bg_Street_01\nRosa (happy): Soup!\nRosa (angry): No soup?\n",
         ":4: Rosa has no picture for angry"},
        {folder + "B.script", "title: B\nRossa: Soup!\n", ":2: nobody is called Rossa"},
        {folder + "C.script", "title: C\nActorEnter Rosa left\n", ":2: a side is Left or Right, not left"},
        {folder + "D.script", "title: D\nPlaySound Burp\n", ":2: there is no sound Burp"},
        {folder + "E.script", "title: E\nShowBackground Bg_Street_02\n",
         ":2: Content/UI/DialogueExtendStreet_02Package.ui has no"},
        {folder + "F.script", "title: F\nif $soup\n    Rosa: Good.\n", ":2: nobody sets $soup"},
        {folder + "G.script", "title: G\nChooseReward 13080108_soup\n", ":2: no table has 13080108"},
        {folder + "H.script", "title: H\nSaveNode 3700009\n", ":2: no DialogueConfig has 3700009"},
        {folder + "I.script", "title: I\nJumpScene Moon\n", ":2: there is no scene Moon"},
        {folder + "J.script", "title: J\nRosa: Hello?\n", ":2: no story begins here, and none jumps here"},
    });
}

}  // namespace
