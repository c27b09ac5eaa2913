/*
 * Declares a row that is both a table cell and its own layout owner, so it binds its nodes and
 * button itself. It is made for a uid and a panel, and setData can later give it another pair.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class InviteForGiftView;
class NineSprite;
class SystemLabel;

/** A player who came by the player's invitation, and what the growth of his city brings. */
class InviteForGiftViewFriendsCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static InviteForGiftViewFriendsCell* create(const std::string& uid, InviteForGiftView* panel);
    void setData(const std::string& uid, InviteForGiftView* panel);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int awards = 3;

    bool init(const std::string& uid, InviteForGiftView* panel);
    void showPicture(const std::string& name);
    void showAwards(int level);
    void onClickGetRewardBtn(RefObject* sender, unsigned event);

    std::string m_uid;
    /* A plain pointer that the row does not own: the panel has to outlive the row, since
       ccTouchBegan uses it unchecked. */
    InviteForGiftView* m_panel = nullptr;
    Bound<Button> m_BtnGetReward;
    /* One for each entry of InviteForGiftView::rewardLevels. */
    Bound<CCLabelQJ> m_downBarTxt[9];
    Bound<SystemLabel> m_LbFriendName;
    Bound<CCLabelQJ> m_LbLevelArrive;
    Bound<Node> m_NodePicImg;
    Bound<NineSprite> m_progressBar;
    Bound<CCLabelQJ> m_pLblInfoLvl;
    Bound<SystemLabel> m_pLblInfoFriWeight;
    Bound<SystemLabel> m_pLblInfoAlliance;
    /* The four arrays share their index: one slot has its node, icon, description and number. */
    Bound<Node> m_pNodeAward[awards];
    Bound<Node> m_pNodeAwardIcon[awards];
    Bound<CCLabelQJ> m_pLblAwardDes[awards];
    Bound<CCLabelQJ> m_pLblAwardNum[awards];
};
