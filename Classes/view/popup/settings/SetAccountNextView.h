#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class Sprite;
class UserPlatformInfo;
class ValueDict;

/** A platform of the player's list: binds his account to it, removes that, or plays on with its account. */
class SettingAccountButton : public Node
{
public:
    /** Null for a platform that the player can't use. */
    static SettingAccountButton* create(int bindType, int mode);
    void refreshState(RefObject* object);

private:
    bool init(int bindType, int mode);
    UserPlatformInfo* platform() const;
    std::string getIconStr() const;

    void onBtnClick(RefObject* sender, unsigned event);
    void onUnBindBtnClick();
    void onConfirmUnBind();
    void onChangeBtnClick();
    void login();
    void logout(RefObject* platform);

    int m_bindType = 0;
    int m_mode = 0;
    Button* m_btn = nullptr; // these three are children
    Sprite* m_icon = nullptr;
    CCLabelQJ* m_label = nullptr;
};

/**
 * Binds the player's account to one of a platform, or plays on with the account that is bound there. The
 * player logs in to the platform through the shell; the server decides what comes of it.
 */
class SetAccountNextView : public PopupBaseView, public LayoutOwner
{
public:
    enum Mode
    {
        bind = 1,
        switchAccount = 2
    };

    static SetAccountNextView* create(int mode);
    void updateButtonState(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int mode);
    void addPlatforms();
    void showPlatform(const char* name, const char* uidKey, Button* loginButton, Button* boundButton,
                      CCLabelQJTTF* title);
    void choose(const char* uidKey, Handler<> disconnect, Handler<> login);
    void unbind(const char* type);

    // The social network
    void onFacebookClick(RefObject* sender, unsigned event);
    void OpenLoginFB();
    void DisconnectFacebook();
    void FacebookCallback(RefObject* uid);

    // The store's account
    void onGooglePlayClick(RefObject* sender, unsigned event);
    void OpenLoginGP();
    void DisconnectGooglePlay();
    void logingoogleAction(const std::string& uid, const std::string& name);

    // What the shell tells of all platforms but the social network
    void onResponsed_3rdPlatform(RefObject* report);
    void loginOtherAction(float seconds);
    void UserBindCancel(RefObject* platform);

    int m_mode = bind;
    Bound<Button> m_facebookLoginBtn;
    Bound<Button> m_facebookBtn;
    Bound<Button> m_googlePlayLoginBtn;
    Bound<Button> m_googlePlayBtn;
    Bound<CCLabelQJTTF> m_facebookLoginTitle1;
    Bound<CCLabelQJTTF> m_googleLoginTitle1;
    Bound<CCLabelQJ> m_description;
    Bound<Node> m_gpIconNode;
    Bound<Node> m_gNode;
    Bound<Node> m_Listnode;
    Bound<Node> m_viewBg;
    Node* m_buttonList = nullptr; // a child of m_Listnode
    CCSafeObject<ValueDict> m_otherLoginInfo;
};
