// Every window, on every kind of screen: fingers and eyes find what they need, and nothing of it lies where a phone has
// its notch or listens for its own swipe, in every language. A failure names the window's part and says what to do. For
// translators: LANGUAGES="French Spanish" TestGame --gtest_filter='*Looks*'
#include <map>
#include <set>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/WholeCalendar.h"
#include "Tests/Game/EveryWindow.h"
#include "Tests/Game/Letters.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

constexpr float Diagonal = 152.4f, Finger = 8.5f, Capital = 1.4f;  // millimetres, on phones of six inches

constexpr const char *UnsafeEdge = "the screen's unsafe edge", *LostEdge = "loses its edge";

struct Screen {
    const char* Name;
    Vec2 Size;
    Vec4 Unsafe;  // left, top, right, bottom
    bool IsPhone;
};
constexpr Screen Screens[] = {{"4x3", {1440, 1080}, {}, false},
                              {"16x9", {1920, 1080}, {}, true},
                              {"19x9", {2796, 1290}, {177, 0, 177, 63}, true},
                              {"21x9", {2520, 1080}, {105, 0, 0, 0}, true}};
constexpr float Shorter = 1.04f;  // than a 20:9 phone a 21:9 one is; letters are judged on the former

// What may be small or close, by the end of its name.
constexpr const char* Excepted[] = {
    "BundleThing", "GuildThing",        // only tell what a thing is
    "BtnPetListUp", "BtnPetListDown",   // the list beside them can be dragged as well
    "ColorButton",                      // a neighbour's colour is taken back with one touch
    "BtnMandatoryPartsItem",            // only opens a tab, as the tabs themselves do
    "BtnOutfitSkin/BtnBuy",             // beside it the same thing is tried on
    "CompCities/BtnHide",               // reaches out to its other side
    "GuildGiftCard/BtnBuy/DiscountText", "BtnBuy/OldPrizeText/title",  // the price itself is large
    "PlaceOfGift/CompGift", "CompPictureItem/TextIntroduce",           // a touch shows the picture with its words large
    "LoadingAdsText",   // the hourglass over it says the same
    "TipBubble/Text",   // as its red does
    "RankItem", "CompRoleItem", "CompSelfItem",  // a touch only shows another player
    "CompRight/BtnArrow",                        // folds the list that it lies on
    "LeftListBtn/BtnRank", "LeftListBtn/BtnMailbox", "LeftListBtn/BtnClothingStore", "LeftListBtn/BtnPet",
    "CompLeft/BtnCollect",  // on the lowest phones five stand above another
    "BtnPetInteraction", "BtnRandomFace",  // the pet is touched wherever it can be seen
};

struct Seen {
    std::string Path;
    Handle<UIObject> Object;
    Rect Box;  // in pixels, what can be seen of it
    bool IsWhole = true;
    float Top = 0;           // of a button's picture, which may reach beyond it
    Rect Plate = {};         // of a text: the ribbon, button or sign that it stands on; none when it stands on the window
    std::string PlateName = {};
};

// What is in sight, in the order in which it is drawn; what something else hides is left out.
class Sight {
public:
    // Also what the screen's top cuts off: there a window that is too high loses its title and its cross.
    Sight(const Handle<UIComponent>& window, Vec2 screen) {
        Look(window, "", 1, {0, -screen.Y, screen.X, screen.Y * 2});
        for (auto* seen : {&Buttons, &Texts})
            std::erase_if(*seen, [](const Seen& part) { return part.Box.Bottom() <= 0; });
    }
    std::vector<Seen> Buttons, Texts;

private:
    // What is hardly higher than the letters in its middle was drawn to carry them.
    const Seen* PlateOf(const Rect& ink) const {
        constexpr float Higher = 3.2f, Middle = 0.2f;
        auto carries = [&](const Rect& plate) {
            const Vec2 off = ink.Center() - plate.Center();
            return std::abs(off.X) < plate.Width * Middle && std::abs(off.Y) < plate.Height / 2 &&
                   plate.Height < ink.Height * Higher && plate.Width > plate.Height * 1.3f;
        };
        for (auto picture = _pictures.rbegin(); picture != _pictures.rend(); ++picture)
            if (carries(picture->Box)) return &*picture;
        return nullptr;
    }
    // A bar grows with its value, and its words stand on all of it.
    static bool IsWholePicture(const UIObject& object) {
        if (object.Name() == "bar") return false;
        if (auto* image = dynamic_cast<const UIImage*>(&object)) return image->GetSprite() && image->FillAmount() >= 1;
        if (auto* loader = dynamic_cast<const UILoader*>(&object)) return loader->GetSprite() && loader->FillAmount() >= 1;
        return false;
    }
    static Rect OnScreen(const UIObject& object, const Rect& local) {
        UIRoot& root = UIRoot::Get();
        Rect box = object.ToRoot(local);
        Vec2 start = root.RootToScreen(box.Position()), end = root.RootToScreen({box.Right(), box.Bottom()});
        return {start.X, start.Y, end.X - start.X, end.Y - start.Y};
    }
    void Look(const Handle<UIComponent>& parent, const std::string& path, float alpha, Rect clip) {
        if (parent->Scroll()) clip = clip.Intersect(OnScreen(*parent, {0, 0, parent->Width(), parent->Height()}));
        for (const Handle<UIObject>& child : parent->Children()) {
            const float shown = alpha * child->Alpha();
            if (!child->IsShown() || shown < 0.1f) continue;
            const std::string name = path + (path.empty() ? "" : "/") + child->Name();
            const Rect whole = OnScreen(*child, {0, 0, child->Width(), child->Height()}), box = whole.Intersect(clip);
            if (auto text = child.As<UIText>()) {
                const Rect letters = Letters::Box(*text);
                Rect ink = OnScreen(*text, letters).Intersect(clip);
                if (letters.Empty() || ink.Empty()) continue;
                Texts.push_back({name, child, ink});
                if (const Seen* plate = PlateOf(ink)) {
                    Texts.back().Plate = plate->Box;
                    Texts.back().PlateName = plate->Object->Name();
                }
                continue;
            }
            if (auto inner = child.As<UIComponent>()) {
                if (box.Empty() && inner->Scroll()) continue;
                if (child.As<UIButton>() && child->IsTouchable() && !box.Empty()) {
                    Handle<UIObject> back = inner->Find("back");
                    Buttons.push_back({name, child, box, box == whole, back ? OnScreen(*back, {0, 0, 1, 1}).Y : box.Y});
                }
                Look(inner, name, shown, clip);
                continue;
            }
            if (shown > 0.5f && IsWholePicture(*child)) _pictures.push_back({name, child, whole});
            if (shown > 0.95f && (child->Width() > 300 && child->Height() > 100)) {
                std::erase_if(Texts, [&](const Seen& text) {
                    return box.X <= text.Box.X && box.Y <= text.Box.Y && box.Right() >= text.Box.Right() &&
                           box.Bottom() >= text.Box.Bottom();
                });
            }
        }
    }
    std::vector<Seen> _pictures;
};

bool IsWithin(Handle<UIObject> object, const Handle<UIObject>& outer) {
    while (object && object != outer) object = object->Host();
    return static_cast<bool>(object);
}

class Looks : public EveryWindow {
protected:
    Looks() {
        Profile<RestaurantProfile>()->LevelId = 21002005;  // most features have opened
        AnnounceCalendar(BuiltContent());
    }
    ~Looks() override { ShowOn({1920, 1080}); }

    void Say(const Seen& part, const std::string& problem) {
        if (std::ranges::any_of(Excepted, [&](std::string_view end) { return part.Path.ends_with(end); }) &&
            !problem.ends_with(UnsafeEdge) && !problem.starts_with(LostEdge))
            return;
        if (_said.emplace(part.Path, problem.substr(0, 12)).second)
            ADD_FAILURE() << GetParam().Name << " " << part.Path << " " << problem << " (" << _where << ")";
    }
    void Judge(const Handle<UIWindowView>& window, const Screen& screen, const std::string& language) {
        _where = std::string(screen.Name) + ", " + language;
        const Sight sight(window->Content(), screen.Size);
        const Rect safe = Phone.SafeArea;
        const float millimetres = Diagonal / screen.Size.Length();
        auto keepsClear = [&](const Rect& box) {
            return box.X >= safe.X - 4 && box.Y >= safe.Y - 4 && box.Right() <= safe.Right() + 4 &&
                   box.Bottom() <= safe.Bottom() + 4;
        };
        for (const Seen& button : sight.Buttons) {
            const Vec2 middle = button.Box.Center();
            if (!IsWithin(Hit(middle), button.Object)) continue;  // something lies over it
            const bool isEverywhere = button.Box.Width > screen.Size.X * 0.7f && button.Box.Height > screen.Size.Y * 0.7f;
            if (!isEverywhere && !keepsClear(button.Box)) Say(button, std::string("reaches into ") + UnsafeEdge);
            if (!isEverywhere && button.Top < safe.Y) Say(button, "loses its upper rim");
            if (!screen.IsPhone || !button.IsWhole) continue;
            const float reach = Finger * 0.48f / millimetres;
            for (Vec2 way : {Vec2{-reach, 0}, {reach, 0}, {0, -reach}, {0, reach}}) {
                Handle<UIObject> other = Hit(middle + way);
                while (other && !other.As<UIButton>()) other = other->Host();
                if (other && !IsWithin(other, button.Object) && !IsWithin(button.Object, other))
                    Say(button, "is too small or too close for a finger, which touches " + other->Name());
            }
        }
        for (const Seen& text : sight.Texts) {
            if (!keepsClear(text.Box)) Say(text, std::string("has letters in ") + UnsafeEdge);
            // A window's head has thick, round ends.
            const float border = text.PlateName == "head" ? text.Plate.Height * 0.2f
                                                          : std::min(text.Plate.Height * 0.1f, screen.Size.Y * 0.01f);
            if (!text.Plate.Empty() &&
                (text.Box.X < text.Plate.X + border || text.Box.Right() > text.Plate.Right() - border))
                Say(text, "is wider than its " + text.PlateName + ": \"" + text.Object->Text() + "\"");
            float height = 1000;
            const float pixels = (text.Object->ToRoot(Vec2{0, 1}) - text.Object->ToRoot(Vec2{})).Length() * Root.PixelsPerUnit();
            for (const TextLayout::Glyph& glyph : Letters::Of(*text.Object.As<UIText>()))
                if (std::string_view("ABDEFHIKLMNPRTUVWXYZ0123456789").find(static_cast<char>(glyph.Letter)) !=
                        std::string_view::npos && glyph.Letter < 128)
                    height = std::min(height, glyph.Box.Height * pixels * millimetres);
            if (screen.Size.X > screen.Size.Y * 2.3f) height *= Shorter;
            if (screen.IsPhone && height < Capital * 0.92f)
                Say(text, "has letters of " + std::to_string(height).substr(0, 4) + " mm: \"" + text.Object->Text() + "\"");
        }
        for (size_t i = 0; i < sight.Texts.size(); ++i)
            for (size_t other = 0; other < i; ++other) {
                if (sight.Texts[i].Object->Text() == sight.Texts[other].Object->Text()) continue;  // its own shadow
                const Rect a = sight.Texts[i].Box, b = sight.Texts[other].Box, both = a.Intersect(b);
                const float lower = std::min(a.Height, b.Height),
                            gap = std::max(a.X, b.X) - std::min(a.Right(), b.Right());
                if (gap > -6 && gap < std::min(lower * 0.3f, screen.Size.Y * 0.01f) &&
                    std::min(a.Bottom(), b.Bottom()) - std::max(a.Y, b.Y) > lower * 0.7f)
                    Say(sight.Texts[i], "\"" + sight.Texts[i].Object->Text() + "\" touches \"" +
                                            sight.Texts[other].Object->Text() + "\"");
                if (both.Width > 6 && both.Height > 0.25f * std::min(a.Height, b.Height))
                    Say(sight.Texts[i], "\"" + sight.Texts[i].Object->Text() + "\" lies over \"" +
                                            sight.Texts[other].Object->Text() + "\"");
            }
    }
    // Letters shrink a little to fit their place; beyond that nobody can read them.
    void JudgeRoom(const Handle<UIComponent>& parent, const std::string& path, const std::string& language) {
        constexpr float Smallest = 0.62f, Tolerance = 6;
        _where = language;
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown()) continue;
            const std::string name = path + (path.empty() ? "" : "/") + child->Name();
            if (auto inner = child.As<UIComponent>()) JudgeRoom(inner, name, language);
            // No finger can bring what reaches beyond a list's side into view.
            if (const UIScrollPane* list = child.As<UIComponent>() ? parent->Scroll() : nullptr) {
                const Vec2 view = list->ViewSize(), range = list->Range();
                if ((range.X == 0 && child->Width() > view.X + Tolerance) ||
                    (range.Y == 0 && child->Height() > view.Y + Tolerance))
                    Say({name, child, {}}, "is larger than its list");
                // Nobody drags a list for the edge of its last thing.
                for (const auto& [hidden, size] : {std::pair(range.X, child->Width()), {range.Y, child->Height()}})
                    if (hidden > 1 && hidden < size * 0.12f)
                        Say({name, child, {}},
                            std::string(LostEdge) + ": its list is too small by " + std::to_string(hidden));
            }
            auto text = child.As<UIText>();
            if (!text || text->Text().empty()) continue;
            TextStyle style = text->Style();
            if (style.Sizing == TextSizing::Both || style.Sizing == TextSizing::Height) continue;
            const Vec2 box = text->Size();
            if (style.Sizing == TextSizing::Shrink) style.Size *= Smallest;
            style.Sizing = TextSizing::Fixed;
            TextLayout layout;
            layout.Set(text->Text(), style, {style.SingleLine ? 0 : box.X, 0}, text->HasMarkup());
            if (layout.Size().X > box.X + Tolerance || layout.Size().Y > box.Y + Tolerance)
                Say({name, child, {}}, "has too little room: \"" + text->Text() + "\"");
        }
    }

private:
    Handle<UIObject> Hit(Vec2 pixel) { return Root.ObjectAt(Root.ScreenToRoot(pixel)); }
    std::set<std::pair<std::string, std::string>> _said;
    std::string _where;
};

TEST_P(Looks, FitEveryScreen) {
    const char* asked = std::getenv("LANGUAGES");
    std::istringstream languages(asked ? asked
                                       : "English German French Spanish Portuguese Italian Japanese Korean Chinese "
                                         "TraditionalChinese");
    for (std::string language; languages >> language;) {
        Speak(language);
        Handle<UIWindowView> window = OpenIt();
        ASSERT_TRUE(window);
        Pass(2);
        if (Windows().GetTopWindow() != window) {  // the town had something to tell first
            GetsOut();
            ASSERT_TRUE(window = OpenIt());
            Pass(2);
        }
        JudgeRoom(window->Content(), "", language);
        for (const Screen& screen : Screens) {
            ShowOn(screen.Size, screen.Unsafe);
            ASSERT_TRUE(window) << "went away by itself";
            Judge(window, screen, language);
            Photograph(GetParam().Name + "_" + screen.Name + "_" + language);
        }
        Windows().DestroyAllWindows();
        Pass(0.5);
    }
    Localization::SetLanguage("English");
}

INSTANTIATE_TEST_SUITE_P(All, Looks, testing::ValuesIn(EveryWindow::OfPlayers()), EveryWindow::NameOf);

}  // namespace
}  // namespace Game
