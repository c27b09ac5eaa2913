/*
 * Declares the panel on which a social account is bound and the gold for it collected. Two buttons
 * of the layout and the login notice drive it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ValueDict;

/** Binds an account of the social network and gives gold for it once; then the player's own gold mine
 * follows. */
class FacebookCollectView : public PopupBaseView, public LayoutOwner
{
public:
    static FacebookCollectView* create();
    /* Registers FacebookCallback for the login notice; the destructor takes it off again. */
    FacebookCollectView();
    ~FacebookCollectView() override;
    void FacebookCallback(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void showState();
    /* Runs a moment after the login notice, once. The elapsed time is not used. */
    void delayUseData(float seconds);
    void openMine();
    /* Handles the reply to the command that onCollectClick sends, and then leads to openMine. */
    void collectCallback(ValueDict* params);
    void onFacebookClick(RefObject* sender, unsigned event);
    void onCollectClick(RefObject* sender, unsigned event);

    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_buttonTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<CCLabelQJ> m_rewardTxt;
    Bound<Button> m_loginBtn;
    Bound<Button> m_collectBtn;
    Bound<Node> m_facebookNode;
    Bound<Node> m_goldNode;
};
