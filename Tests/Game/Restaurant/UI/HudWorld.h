// A running level with its real display, without a kitchen. What the level counts comes from messages.
//
// SAVE_PICTURES=/tmp TestGame --gtest_filter=Hud* writes what Save was asked for; the content must have been built
// then.
#pragma once

#include <filesystem>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Data/Files.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Text/TextLayout.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/GameTarget/ComboPlayer.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {

// Builds the smallest world in which the display of a level can run: configuration rows, a
// LevelInfo, a camera and a canvas. The constructor prepares what lasts for the whole test; Play
// then adds a LevelManager and its display for one LevelEntry and fills Level and Hud, which are
// empty before. The LevelManager is switched off, so its clock moves when a test changes the
// statistics or calls PassLevelTime. Display templates come from the sources, or from the built
// content if SAVE_PICTURES is set, since Save needs real pictures.
class HudWorld : public ContentWorld {
protected:
    // These ids have to match the rows given to ConsumablesConfig in the constructor.
    static constexpr int Chocolate = 12010011, Cake = 12010021, Recipe = 12010091, Freezer = 12010241,
                         Organic = 12020031, SafePan = 12020051, Hourglass = 12030111, SecondChance = 12030131;

    HudWorld() {
        if (SavesPictures()) {
            LoadEnglish();
            // The built content lies beside the test program, found through its link in /proc, so
            // the working directory does not matter here.
            Phone.ContentFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Content";
            AssetPackage::Default().Start({}).Detach();
            Font::Register("Round", Font::Open("Round", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"));
        } else {
            Template::SetResolver(FindSource);
            // These two are placed into the content by hand, in addition to what the resolver
            // finds. The path is relative to the working directory, and value() throws if a file
            // cannot be read.
            for (const char* name : {"Target/Combo.txt", "Effect_TimeFreezing.txt"})
                AddContent(Prefabs + name, ReadFile("Content/" + Prefabs + name).value());
        }
        Use<CurrencyConfig>("1100301 Type=CityCoin\n1100100 Type=Gem");
        Use<CityConfig>("34001 CityCoinId=1100301");
        Use<RestaurantConfig>("35001 Region=1 CityId=34001 ComboTime=6 Combo=2,3,4");
        // The tests rely on some of these numbers: EffectParam=10 is the time an hourglass adds,
        // EffectParam=3 the uses of 12020081, and -1 belongs to a buff shown without a counter.
        Use<ConsumablesConfig>(R"(
            12010011 Effect=RecoverCustomer Type=ShortcutTool Price=8 MinLevel=21001002
            12010021 Effect=RecoverAllCustomer Type=ShortcutTool MinLevel=21001001
            12010091 Effect=RecoverOrder Type=ShortcutTool MinLevel=21001001
            12010241 Effect=TimeFreezer EffectParam=5 Type=ShortcutTool MinLevel=21001001
            12020031 Effect=OrganicFood Type=RestaurantTool
            12020051 Effect=NoBurnt EffectParam=-1 Type=RestaurantTool
            12020081 Effect=NoThrowAway EffectParam=3 DurationTime=3 CostType=CostCount Type=RestaurantTool
            12030111 Effect=AddTime EffectParam=10 Type=OneMoreChance
            12030131 Effect=OneMoreTime Type=OneMoreChance)");
        Use<LevelConfig>("21001001 Region=1 CityId=34001 CityLvl=1\n21001002 Region=1 CityId=34001 CityLvl=2");
        Info = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Info);

        Eye = SceneObject::Create("Camera")->Add<Camera>();
        // Makes the view 15.36 units high, which is 100 pixels per unit on a screen of 1536
        // pixels.
        Eye->HalfHeight = 7.68f;
        Handle<SceneObject> canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
        Medium = SceneObject::Create("Medium", canvas);
        auto room = Medium->Add<CanvasRect>();
        // Anchors in opposite corners and no size of its own stretch Medium over the whole canvas.
        room->AnchorMin = {0, 0};
        room->AnchorMax = {1, 1};
        room->Size = {};
        Frame::Step(0.02);
    }
    ~HudWorld() override {
        // Stage and touch lock are shared by the whole process; without this a test would hand its
        // objects or a locked screen to the next one.
        Stage::Clear();
        UITouchController::Reset();
    }

    // The three values are the goals for one, two and three stars. Without seconds the timer stays
    // 0.
    static LevelEntry Row(LevelGoal goal, std::vector<int> values, int seconds = 0) {
        LevelEntry row;
        row.Id = 21001001;
        row.Region = 1;
        row.CityId = 34001;
        row.Goal.Type = goal;
        row.Goal.Value = std::move(values);
        row.Limits.Timer = seconds;
        row.Orders.FixedOrders = {{{1}}};
        return row;
    }
    // The entry goes into Info before the level exists, and Hud is initialized only after Level
    // knows it and its statistics are ready. The status comes last, when everything is there to
    // follow it. A display from an earlier call is not removed.
    void Play(LevelEntry row) {
        Info->SetLevelEntry(std::make_shared<LevelEntry>(std::move(row)));
        Level = SceneObject::Create("Level")->Add<LevelManager>();
        Level->SetEnabled(false);
        Level->LevelStatistics->Initialize();
        Level->WorkTable = SceneObject::Create("WorkTable");
        Handle<SceneObject> display = Make("TargetHud");
        Hud = display->Get<NormalTargetHud>();
        Level->TargetHud = Hud;
        Hud->Initialize();
        Level->ChangeStatus(LevelStatus::Running, true);
    }
    Handle<SceneObject> Make(const std::string& name) {
        auto made = std::dynamic_pointer_cast<Template>(
            SavesPictures() ? AssetPackage::Default().LoadNow(Prefabs + "Target/" + name + ".txt", typeid(Template))
                            : FindSource(Prefabs + "Target/" + name + ".txt", typeid(Template)));
        // Errors in a template fail the test but do not stop it, so they are all listed.
        for (const std::string& error : made->Errors()) ADD_FAILURE() << error;
        Handle<SceneObject> object = made->Instantiate(Medium);
        object->SetName(name);
        return object;
    }
    Handle<SceneObject> Part(std::string_view path) { return Hud->GetObject().Find(path); }
    std::string TextOf(std::string_view path) { return Hud->GetObject().Need<CanvasText>(path)->Text; }

    // Does by hand what the disabled LevelManager leaves undone, in steps of 0.02 seconds: one
    // second is 50 steps. The bound of 0.001 keeps a rounding rest from adding another step.
    void PassLevelTime(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.02f) {
            Level->LevelStatistics->AddIntervalTime(0.02f);
            Hud->OnUpdateHud();
            Frame::Step(0.02);
        }
    }
    // Sets the stock rather than adding to it.
    static void Own(int booster, int count) { Profile<ConsumablesProfile>()->GetOrCreateEntry(booster)->Count = count; }
    static int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }

    void Save(const std::string& name, Vec2 size = {1664, 768}) {
        if (!SavesPictures()) return;
        // This frame passes only when pictures are saved, so time limits in tests need a little
        // room around a Save.
        Frame::Step(0.02);
        OffscreenDevice device(static_cast<int>(size.X), static_cast<int>(size.Y));
        auto target = Texture::Target(static_cast<int>(size.X), static_cast<int>(size.Y));
        Eye->RenderInto(*target, Color::Bytes(255, 217, 138));
        OffscreenDevice::Save(target->Read(), name);
    }
    // The variable merely has to exist; its content is not looked at here.
    static bool SavesPictures() { return std::getenv("SAVE_PICTURES") != nullptr; }

    std::shared_ptr<LevelInfo> Info;
    Handle<Camera> Eye;
    Handle<SceneObject> Medium;
    Handle<LevelManager> Level;
    Handle<NormalTargetHud> Hud;

private:
    static inline const std::string Prefabs = "Assets/Game/Restaurants/Common/Prefabs/";
};

}  // namespace Game
