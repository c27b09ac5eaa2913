#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class HttpClient;
class HttpResponse;
class ListView;

/** The game's servers, for the player to choose one. They are asked for once a log-in. */
class LoginServiceView : public PopupBaseView, public LayoutOwner
{
public:
    static LoginServiceView* create(int kind);
    LoginServiceView();
    ~LoginServiceView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void askForServers();
    void onGetServerList(HttpClient* client, HttpResponse* response);
    void showTableView();
    void onNewAccountBtnClick(RefObject* sender, unsigned event);

    std::string m_uid; // who asked for the list
    Bound<Node> m_bg;
    Bound<CCLabelQJ> m_text1;
    Bound<CCLabelQJ> m_text2;
    Bound<Button> m_newAccountBtn;
    Bound<Node> m_listNode;
    Bound<Node> m_recentNode;
    CCSafeObject<ListView> m_tableView;
};
