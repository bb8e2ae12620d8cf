// The room that a part of a canvas takes. Its anchors are points of the parent's rectangle, as shares from the lower
// left corner; between them it stretches, and Position and Size count from there. The object's own local position stays
// free to use: whoever moves the object moves the rectangle.
#pragma once

#include <optional>

#include "Engine/Stage/Component.h"

namespace Engine {

class CanvasGroup;
class CanvasLayout;
class CanvasText;

class CanvasRect : public Component {
public:
    // The fill of a progress bar is moved by its AnchorMax.
    Vec2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};
    Vec2 Pivot{0.5f, 0.5f};        // the point of the rectangle where the object stands
    Vec2 Position;                 // of the pivot, from where it would lie between the anchors
    Vec2 Size{100, 100};           // added to the room between the anchors
    std::optional<Vec2> PlacedAt;  // the local position that all this came to; kept by the canvas

    Vec2 ActualSize() const;
    float Width() const { return ActualSize().X; }
    float Height() const { return ActualSize().Y; }
    void SetWidth(float width) { Size.X += width - Width(); }
    void SetHeight(float height) { Size.Y += height - Height(); }
    Rect Box() const;  // around the object, in its own units, y up
    Rect WorldBox() const;

    // How far each edge is moved inwards from the anchors.
    void Inset(float left, float bottom, float right, float top);

    // With all groups above it.
    float Alpha() const { return _alpha; }
    bool IsInteractable() const { return _interactable; }
    bool TakesTouches() const { return _takesTouches; }

protected:
    void OnCreate() override;

private:
    friend class CanvasLoop;
    friend class CanvasGroup;
    friend class CanvasLayout;
    friend class CanvasText;
    Vec2 SizeIn(Vec2 parent) const { return parent * (AnchorMax - AnchorMin) + Size; }
    void PlaceIn(Vec2 parentSize, Vec2 parentPivot);
    void PlaceAt(Vec2 local);

    // What else stands on the object, so that nobody has to search for it in every frame.
    Handle<CanvasGroup> _group;
    Handle<CanvasLayout> _layout;
    Handle<CanvasText> _text;
    float _alpha = 1;
    bool _interactable = true, _takesTouches = true;

    CLASS(CanvasRect, Component, AnchorMin, AnchorMax, Pivot, Position, Size, PlacedAt)
};

// Holds for everything at and below its object.
class CanvasGroup : public Component {
public:
    float Alpha = 1;
    bool Interactable = true;   // buttons react
    bool BlocksTouches = true;  // off: fingers reach what lies behind
    CLASS(CanvasGroup, Component, Alpha, Interactable, BlocksTouches)

protected:
    void OnCreate() override;
};

ENUM(CanvasFlow, Row, Column, Grid)

// Sets out the active children of its object one after the other, from the top left.
class CanvasLayout : public Component {
public:
    CanvasFlow Flow = CanvasFlow::Row;
    Vec2 CellSize{100, 100};  // of a grid; in rows and columns each child keeps its own size
    Vec2 Spacing;
    int Columns = 0;           // of a grid; 0: as many as fit
    Vec4 Padding;              // left, top, right, bottom
    Vec2 Align{0, 0};          // where the whole stands in the room that is left: 0,0 top left to 1,1 bottom right
    bool FitsContent = false;  // the rectangle takes the size of what it holds

    void SettleNow();
    CLASS(CanvasLayout, Component, Flow, CellSize, Spacing, Columns, Padding, Align, FitsContent)

protected:
    void OnCreate() override;

private:
    friend class CanvasLoop;
    Vec2 SetOut(Vec2 room, bool measureOnly) const;  // answers the size of the content
};

}  // namespace Engine
