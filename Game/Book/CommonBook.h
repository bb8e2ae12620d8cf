// A book that lies open and whose pages turn like paper: the player takes a corner and the sheet follows his finger, or
// code turns it. It knows nothing of what is on the pages; its owner fills one whenever it comes to be seen.
//
//     book->PageRenderer = [this](int page, Handle<UIComponent> paper) { ShowPage(page, paper); };
//     book->SetPageCount(12);
//     book->SetCurrentPage(0);
//
// Its layout has a component "Pages" with two like components "Left" and "Right", side by side, and a component
// "CompHotspot" with the corners that can be taken: "Hotspot_LeftUp", "…LeftDown", "…RightUp" and "…RightDown". All of
// the book's geometry is in the frame of "Pages".
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class Texture;
class UIGraph;
}  // namespace Engine

namespace Game {

enum class PaperType { Soft, Hard };  // hard paper swings around the binding like a board
enum class CornerType { Incalid, LeftUp, LeftDown, RightUp, RightDown };

class CommonBook : public UIComponent {
public:
    std::function<void(int pageIndex, Handle<UIComponent> page)> PageRenderer;

    void SetPageSoftness(PaperType paper) { _pageSoftness = paper; }
    void SetFirstPageInLeft(bool isLeft) { _firstPageInLeft = isLeft; }  // false: page 0 stands alone on the right
    void SetSoftShadowResource(const std::string& url);                  // what lies along the fold

    int PageCount() const { return _pageCount; }
    void SetPageCount(int count);  // even; an odd one is raised. All pages are filled anew
    int CurrentPage() const { return _currentPage; }
    void SetCurrentPage(int page);  // at once; throws std::out_of_range
    bool IsTurning() const { return _turningTarget != NoPage; }

    // With the sheet moving. Beyond either end nothing happens.
    void TurnToPage(int page);
    void TurnNext();
    void TurnPrevious();

    virtual bool IsCanDrag(CornerType) const { return true; }

protected:
    static constexpr int NoPage = -1;
    void Constructed() override;
    void OnDispose() override;
    virtual void OnTurnPageStart() {}
    virtual void OnTurnPageComplete() {}  // also when the page was set

    Handle<UIComponent> _pagesContainer;

private:
    enum Place : size_t { Left, Right, Front, Back };  // the last two are the sides of the sheet that turns
    struct Slot {
        Handle<UIComponent> Page;
        int Index = NoPage;
    };
    struct Spread {
        int Left = NoPage, Right = NoPage;
    };
    struct Fold;

    Spread SpreadOf(int page) const;
    Vec2 CornerPosition(CornerType corner) const;
    void SetupHotspot(const std::string& name, CornerType corner);
    void TouchBegin(UIEvent& event, CornerType corner);
    void TouchMove(UIEvent& event);
    void TouchEnd(UIEvent& event);

    void RenderPages();
    std::array<int, 4> WantedPages();
    void ShowSlot(Slot& slot, int page);
    void SetPageNormal(UIComponent& page, bool isLeft);
    void SetPageSoft(UIComponent& page, Place side);
    void SetPageHard(UIComponent& page, Place side);

    void MoveCorner(Vec2 to);
    void Move(std::function<Vec2(float share)> way, float seconds, bool turns);
    bool FinishTurn();  // that is still moving; false when none is
    void OnTurnComplete(bool hasTurned);
    void PlayHardEffect();
    void PlaySoftEffect();
    bool FoldAt(Vec2 point, Fold& fold) const;

    std::string _pageUrl;
    float _pageWidth = 0, _pageHeight = 0;
    int _pageCount = 0, _currentPage = NoPage, _turningTarget = NoPage;
    PaperType _pageSoftness = PaperType::Soft;
    bool _firstPageInLeft = true;
    std::array<Slot, 4> _slots;
    std::array<Handle<UIGraph>, 2> _masks;   // of the sheet's sides
    std::array<Handle<UIGraph>, 2> _boards;  // hard paper's sides, as pictures
    std::array<std::shared_ptr<Texture>, 2> _boardPictures;
    Handle<UIObject> _softShadow;

    CornerType _draggingCorner = CornerType::Incalid;
    int _touchId = -1;
    double _touchDownTime = 0;
    Vec2 _dragPoint;
    float _turningAmount = 0;
    Tween _turning;
};

}  // namespace Game
