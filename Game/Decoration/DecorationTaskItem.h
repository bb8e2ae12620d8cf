// A task of the home in the list: what to do, and what it costs.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Engine.h"

namespace Game {

class DecorationTaskItem : public UIComponent {
public:
    void Init(const TaskRef& task, Callback confirmed);
    const DecorationTaskEntry* Entry() const { return _task->Entry(); }
    int Id() const { return _task->Id; }  // by which lessons find it

private:
    const char* CheckItemPage() const;
    TaskRef _task;
};

}  // namespace Game
