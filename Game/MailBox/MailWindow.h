// The mailbox: the letters on the left, the chosen one on the right. It may be empty, and without the server it stays
// closed.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIButton;
class UIList;
}  // namespace Engine

namespace Game {

class Granted;
class MailContent;
struct Letter;

class MailListItem : public UIComponent {
public:
    void Init(std::shared_ptr<Letter> mail);
    void SetSelected(bool selected);

private:
    void RefreshStatus();
    std::shared_ptr<Letter> _mail;
};

class MailWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

protected:
    void OnShown() override;

private:
    Task<> ShowMails();
    void OnMailItemClick(int index);
    Task<> Refresh();
    Task<std::optional<Granted>> Claim(std::vector<int> ids, std::vector<int> unread);
    Task<> ClaimMail();
    Task<> ClaimAllMail();
    Task<bool> Delete(std::vector<int> ids);
    Task<> DeleteAllReadMail();
    std::shared_ptr<Letter> SelectedMail() const;

    Handle<UIComponent> _root;
    Handle<UIList> _listMails;
    Handle<MailContent> _mailContent;
    Handle<UIButton> _buttonClaimAll, _buttonDeleteAllRead;
    int _selectedId = -1;
    Task<bool> _arriving;
    bool _hasBeenShown = false;
    WINDOW(MailWindow)
};

}  // namespace Game
