/*
 * Declares the popup that offers matched players and the row for one of them. The popup passes its
 * action type and dragon uuid to each row it creates, and a row keeps its own copies with the
 * target's uid and point. A tap on a row's button therefore needs nothing from the popup or from
 * the user record.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class MatchedUserInfo;
class Sprite;

/** Chooses whom a dragon robs or helps. The server finds them meanwhile. */
class DragonActionView : public PopupBaseView, public LayoutOwner
{
public:
    DragonActionView();
    ~DragonActionView() override;
    /** The type is a `DragonTurntableController::Kind`. */
    static DragonActionView* create(int type, const std::string& dragonUuid);

    // Decides whether a request to close is held back for a question.
    bool staysToAsk() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    using PopupBaseView::init;
    // An overload beside the inherited init without arguments, not an override of it; create has
    // to select it explicitly.
    virtual bool init(int type, const std::string& dragonUuid);
    void refreshTableView(RefObject* object);
    void onBtnClose(RefObject* sender, unsigned event);
    void giveUp();

    Bound<Node> m_mainNode;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_tips; // when there is nobody
    CCSafeObject<ListView> m_list;
    int m_actionType = 0;
    std::string m_dragonUuid;
    // Set just before the confirmed close and never reset, since the popup is not used again after
    // that.
    bool m_isGivenUp = false;
};

/** One of them. */
class DragonActionCell : public TableViewCell, public LayoutOwner
{
public:
    static DragonActionCell* create(MatchedUserInfo* user, int type, const std::string& dragonUuid);
    void setData(MatchedUserInfo* user, int type, const std::string& dragonUuid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    using TableViewCell::init;
    virtual bool init(MatchedUserInfo* user, int type, const std::string& dragonUuid);
    void onBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_allianceName;
    Bound<CCLabelQJ> m_distance;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<Node> m_iconNode;
    Bound<Button> m_btn;
    Bound<Node> m_rewardNode1;
    Bound<Node> m_rewardNode2;
    Bound<Sprite> m_arrowSpr;
    Bound<Node> m_node2;
    std::string m_dragonUuid;
    // Empty until setData has received a user; the button relies on that.
    std::string m_targetUid;
    int m_targetPointId = 0;
    int m_actionType = 0;
};
