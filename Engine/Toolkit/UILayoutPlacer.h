// Turns the words of a layout ("center in Panel", "below Title", "row bottom") into places and relations. What has no
// place is arranged by itself: titles and close buttons on the panel's edge, buttons in a row at the bottom, the rest
// in between.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Toolkit/UILayoutSource.h"
#include "Engine/Toolkit/UIRelations.h"

namespace Engine {

// What the placer must know of a thing before it has a place.
struct UILayoutShape {
    Vec2 Size;                            // as wide and high as it likes to be
    bool GrowsX = false, GrowsY = false;  // takes the room that there is
    bool Floats = false;                  // a mark without a body: it stays out of rows and columns
    Vec4 Pad;                             // room that it keeps free around what is placed in it
    bool IsPanel = false, IsButton = false, IsTitle = false, IsClose = false;
    Vec2 Outside;  // how far it stands out of the edge at which it is placed
    Vec2 Inset;    // its usual margins, left and right, above and below
};

class UILayoutPlacer {
public:
    struct Relation {
        std::string Other;  // a sibling; empty: the parent
        UIRelation Kind;
    };
    struct Thing {
        const UILayoutNode* Node = nullptr;  // none for arrangements that the placer made
        UILayoutShape Shape;
        Rect Place;
        std::vector<Relation> Relations;
        bool IsRow = false;  // row, column or grid: no object of its own
    };

    UILayoutPlacer(Rect area, Vec4 pad) : _area(area), _pad(pad) {}
    // In written order; rows with their members after them.
    int Add(const UILayoutNode& node, const UILayoutShape& shape, int row = -1);
    void PlaceAll();
    const Thing& operator[](int index) const { return _all[static_cast<size_t>(index)].Result; }

    static bool IsSize(std::string_view word, Vec2* size = nullptr);

private:
    enum class Side { Start, Middle, End, Stretch, Free };
    struct Box {
        Thing Result;
        int Row = -1;
        std::vector<int> Members;
        std::string Arrangement = "row";
        bool HasPlace = false, HasWidth = false, HasHeight = false, IsOuter = false;
        Side X = Side::Middle, Y = Side::Middle;
        std::string In, NextTo, Way;
        bool IsAboveButtons = false, IsDone = false, IsBusy = false;
    };
    void ReadWords(Box& box);
    void ArrangeRest();
    int MakeRow(std::string arrangement, std::vector<int> members, Side x, Side y, int panel);
    void Resolve(int index);
    void PlaceIn(Box& box, Rect area);
    void PlaceNextTo(Box& box);
    void PlaceMembers(int row);
    void PlaceInGrid(const Box& grid);
    void PlaceInLine(const Box& line);
    void PlaceMember(int index, Rect place, std::vector<Relation> relations);
    Vec2 SizeOfRow(Box& row);
    void Relate(Box& box, const std::string& other);
    int Find(std::string_view name) const;
    float GapOf(const Box& box) const;

    Rect _area;
    Vec4 _pad;
    std::vector<Box> _all;
};

}  // namespace Engine
