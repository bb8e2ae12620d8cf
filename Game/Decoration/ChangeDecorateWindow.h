// The skins of a piece of furniture. The room shows each one that is tapped; what the piece hasn't worn yet costs gems
// or an advert. Whoever opens it gets one answer, however it ends:
//
//     co_await Windows().Open<ChangeDecorateWindow>({.Piece = id, .Preview = …, .Answer = …});
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
struct DecorationEntry;

struct ChangeDecorateWindowData {
    int Piece = 0;
    int SkinIndex = 0;       // that it has now
    std::string SkinSuffix;  // of its icons
    bool IsFree = false;     // a task pays for it
    std::function<void(int skin)> Preview;
    std::function<void(std::optional<int> skin)> Answer;  // none: all stays as it was
};

class ChangeDecorateWindow : public Window<ChangeDecorateWindowData>, public IClosableWindow {
public:
    Task<> Initialize(ChangeDecorateWindowData data) override;
    void CloseWindow() override;
    WINDOW(ChangeDecorateWindow)

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    enum class Price { None, Money, Advert };
    Price PriceOf(int skin) const;
    enum class Lesson { None, Skins, Button };
    void Teach(Lesson part);
    void Choose(int skin);
    void Accept();
    void End(std::optional<int> skin);
    void Answer(std::optional<int> skin);  // once

    ChangeDecorateWindowData _data;
    const DecorationEntry* _entry = nullptr;
    Lesson _lesson = Lesson::None;
    int _chosen = 0;
    Price _offer = Price::None;  // that the player sees
};

}  // namespace Game
