// Something that is loaded once for all who ask meanwhile. Whoever asks first loads it; the others leave a callback,
// one for each key, and hear when it is there:
//
//     if (!_lobby.OnLoading(false, {{LoadingEnd::Success, "town", ShowLobby}})) return;
//     Fetch() ? _lobby.OnSuccess() : _lobby.OnFailure();
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Game/Engine.h"

namespace Game {

enum class DataLoadingStatus { None, Loading, Success, Failure };
enum class LoadingEnd { Success, Failure };

struct DataLoadingParameter {
    LoadingEnd Type;
    std::string Key;  // empty: one of its own for each kind of callback and moment
    Callback Action;
};

class DataLoadingAttribute {
public:
    virtual ~DataLoadingAttribute() = default;
    DataLoadingStatus Status() const { return _status; }

    // Whether the caller has to load it now. Who forces it does, beside a load that is on its way.
    bool OnLoading(bool isForce = false, const std::vector<DataLoadingParameter>& callbacks = {});
    void OnSuccess();
    void OnFailure();
    void OnNone();  // forgets it, and who waits for it
    void SetSuccessAction(Callback action, std::string key = {});
    void SetFailureAction(Callback action, std::string key = {});

protected:
    virtual void OnNoneExpand() {}
    virtual void OnSuccessExpand() {}
    virtual void OnFailureExpand() {}

private:
    using Waiting = std::vector<std::pair<std::string, Callback>>;
    static void Register(Waiting& waiting, Callback action, std::string key);
    void End(DataLoadingStatus status, Waiting& waiting);

    DataLoadingStatus _status = DataLoadingStatus::None;
    Waiting _forSuccess, _forFailure;
};

}  // namespace Game
