/*
 * Keeps the state of one load and two lists of keyed callbacks, one for each way it can end.
 * OnLoading puts askers on the lists and tells whether the caller has to fetch; OnSuccess or
 * OnFailure then sets the state, empties both lists and calls the fitting one.
 */
#include "Game/Guild/DataLoadingAttribute.h"

#include <algorithm>

#include "Engine/Core/Frame.h"

namespace Game {

void DataLoadingAttribute::Register(Waiting& waiting, Callback action, std::string key) {
    if (!action) return;
    // The made-up key joins the clock and the callback's type, so the same lambda registered twice
    // at one clock reading is kept once.
    if (key.empty()) key = std::to_string(Clock::UnscaledTime()) + action.target_type().name();
    if (std::ranges::find(waiting, key, &Waiting::value_type::first) == waiting.end())
        waiting.emplace_back(std::move(key), std::move(action));
}
void DataLoadingAttribute::SetSuccessAction(Callback action, std::string key) {
    Register(_forSuccess, std::move(action), std::move(key));
}
void DataLoadingAttribute::SetFailureAction(Callback action, std::string key) {
    Register(_forFailure, std::move(action), std::move(key));
}

bool DataLoadingAttribute::OnLoading(bool isForce, const std::vector<DataLoadingParameter>& callbacks) {
    const bool isLoading = _status == DataLoadingStatus::Loading;
    // A new load starts with empty lists: callbacks set before it began are dropped here, those
    // set during it stay.
    if (!isLoading) {
        _forSuccess.clear();
        _forFailure.clear();
    }
    for (const auto& [end, key, action] : callbacks)
        Register(end == LoadingEnd::Success ? _forSuccess : _forFailure, action, key);
    _status = DataLoadingStatus::Loading;
    return !isLoading || isForce;
}

// Whoever is called may begin the next load.
void DataLoadingAttribute::End(DataLoadingStatus status, Waiting& waiting) {
    _status = status;
    // Moved out first, because a callback that calls OnLoading changes the very list the loop
    // would be walking.
    const Waiting called = std::move(waiting);
    _forSuccess.clear();
    _forFailure.clear();
    for (const auto& [key, action] : called) action();
}
void DataLoadingAttribute::OnSuccess() {
    End(DataLoadingStatus::Success, _forSuccess);
    OnSuccessExpand();
}
void DataLoadingAttribute::OnFailure() {
    End(DataLoadingStatus::Failure, _forFailure);
    OnFailureExpand();
}
void DataLoadingAttribute::OnNone() {
    _status = DataLoadingStatus::None;
    _forSuccess.clear();
    _forFailure.clear();
    OnNoneExpand();
}

}  // namespace Game
