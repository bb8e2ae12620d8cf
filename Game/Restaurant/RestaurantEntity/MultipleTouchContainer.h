// Holds several portions of one product. Some taps prepare it; each further one serves a portion.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

struct TouchEvent {
    int TouchNum = 0;
    EventBinding TouchAction;  // with the tap's number, from 0
    RECORD(TouchEvent, TouchNum, TouchAction)
};

class MultipleTouchContainer : public ProductContainer {
public:
    Handle<SceneObject> ElasticTrans;
    bool IsFixedAmount = false;
    int FixedAmount = 0;                     // portions …
    int AmountLinkId = 0;                    // … or as many as this entity's level
    int PrevTouchNum = 0;                    // taps of preparation
    Handle<SkeletalAnimation> SkeletonAnim;  // idle, done; left3, left2 … where pieces are seen
    std::vector<TouchEvent> TouchEvents;     // one for each tap

    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>& ingredients) override;
    bool Serve() override;
    bool OnSingleTapped() override;
    bool OnDoubleTapped() override;
    void RemoveProduct() override;
    void TakePortion() override;
    int PortionsLeft() const { return _saveNum; }

protected:
    void OnStart() override;

private:
    void BeginPortions();
    void RaiseTouchEvent();
    void ShowPortionsLeft();
    int _touchNum = 0;
    int _saveNum = 0;

    CLASS(MultipleTouchContainer, ProductContainer, ElasticTrans, IsFixedAmount, FixedAmount, AmountLinkId,
          PrevTouchNum, SkeletonAnim, TouchEvents)
};

}  // namespace Game
