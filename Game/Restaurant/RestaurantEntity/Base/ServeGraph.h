// How food moves through a restaurant: sources offer what they hold to targets. The kitchen's places are both, boxes of
// ingredients only source, the customers as a crowd only target.
//
// A served target records the ingredients at once, starts the source's TransferTo without waiting for it and says true;
// then the source empties itself. The pictures arrive later, with OnReceived.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class IServeSource;

class IServeTarget {
public:
    virtual ~IServeTarget() = default;
    // An offer; true when it was taken. With serveAll a target of several places gives some to each of them.
    virtual bool OnServed(Handle<IServeSource> source, bool serveAll) = 0;
    // Who would take the source's content now; changes nothing.
    virtual Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) = 0;
    virtual void OnReceived(const std::vector<int>& ingredients) = 0;
};

class IServeSource {
public:
    virtual ~IServeSource() = default;
    virtual std::vector<int> Ingredients() const = 0;    // what it would hand over
    virtual std::vector<int> LinkedTargets() const = 0;  // ids that a receiver must hold already
    virtual int LinkedTargetsCount() const = 0;          // how many ingredients it must hold; 0: any number
    virtual bool Serve() = 0;                            // to a target of its own choice; true when one took it
    virtual Task<> TransferTo(Handle<IServeTarget> target) = 0;
    // A target asks to be filled. The answer is who will do it: this source, a part of it, or nobody.
    virtual Handle<IServeSource> OnRequestToServe(Handle<IServeTarget> target) = 0;
    virtual bool CheckReserved(Handle<IServeTarget> target) const = 0;
};

// What reacts to taps on a kitchen object. True: the tap did something.
class ITapResponder {
public:
    virtual ~ITapResponder() = default;
    virtual bool OnSingleTapped() = 0;
    virtual bool OnDoubleTapped() = 0;
};

}  // namespace Game
