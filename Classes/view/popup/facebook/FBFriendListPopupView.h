/*
 * Declares a popup that lists friends in a table, and the cell that draws one row of it. The
 * number given to create picks one of two modes, inviting friends or passing energy between them.
 * The lists come in from outside through public methods that take a bare RefObject, and the popup
 * keeps them in three arrays, one for each type of record. A cell has a matching field for each of
 * these types.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableViewCell.h"
#include "model/FBFriendInfo.h"
#include "model/FriendEnergyInfo.h"
#include "model/FriendInfo.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class Sprite;

/** Who can be invited to the titans, a friend who can get energy, or energy that one has sent. */
class FBFriendListCell : public TableViewCell, public LayoutOwner
{
public:
    /** Exactly one record is given. */
    static FBFriendListCell* create(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift);
    // Takes the same three pointers as create, since a row that the table uses again may change
    // from a friend to a gift. The two that do not apply are null.
    void setData(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift);
    void showName(const std::string& name);
    void showPicture(const std::string& pic);
    void onBtnClick(RefObject* sender, unsigned event);
    void onGetBtnClick(RefObject* sender, unsigned event);

    // Which of the three is set tells the kind of row, so code that reads one has to expect null.
    CCSafeObject<FBFriendInfo> m_social;
    CCSafeObject<FriendInfo> m_friend;
    CCSafeObject<FriendEnergyInfo> m_gift;
    // The Bound members are filled while the layout loads, through onAssignCCBMemberVariable, and
    // must not be used before that.
    Bound<Node> m_picNode;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_addNumber;
    Bound<Button> m_btn;
    Bound<Sprite> m_energyPic;
    Bound<Button> m_getBtn;
    Bound<Node> m_getNode;
    Bound<Node> m_normalNode;
};

/**
 * The titans' friends: whom the player can invite, or energy that goes from friend to friend. Who opens it
 * has asked for the lists.
 */
class FBFriendListPopupView : public PopupBaseView, public LayoutOwner
{
public:
    // Travels as a plain int through create, init and m_mode, so the compiler does not stop a
    // number outside these two.
    enum Mode
    {
        invite = 0,
        energy = 1
    };

    static FBFriendListPopupView* create(int mode);
    void afterGetFriendsInfo(RefObject* friends);
    void afterGetGameFriendInfo(RefObject* object);
    void updateInviteAllBtnState(RefObject* object);
    void afterGetEnergyList(RefObject* gifts);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int mode);
    void arrange();
    // Has to agree with rowAt on the order of the arrays. With gifts above the friends, index 3 in
    // a list with 2 gifts means the friend at index 1.
    size_t countRows() const;
    TableViewCell* rowAt(int index);
    // Has the signature of a scheduled callback; the argument is elapsed time.
    void checkFriendData(float seconds);
    void readInvitable();
    void takeInvitable(const ValueArray* friends);
    void showInvitable();
    void onInviteAllBtnClick(RefObject* sender, unsigned event);
    void onCloseClick(RefObject* sender, unsigned event);
    void onGetAllBtnClick(RefObject* sender, unsigned event);
    void onSendAllBtnClick(RefObject* sender, unsigned event);

    int m_mode = invite;
    CCSafeObject<ListView> m_table;
    // The arrays exist from construction on, so rows can be counted before a list has arrived.
    // Their elements are untyped: the type noted beside each is the one to cast to.
    CCSafeObject<ValueArray> m_socialFriends = ValueArray::create(); // FBFriendInfo
    CCSafeObject<ValueArray> m_gameFriends = ValueArray::create();   // FriendInfo
    CCSafeObject<ValueArray> m_gifts = ValueArray::create();         // FriendEnergyInfo; above the friends
    Bound<Node> m_infoList;
    Bound<Node> m_subNode;
    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_tip;
    Bound<Button> m_inviteAllBtn;
    Bound<Node> m_nodeWait;
    Bound<Button> m_getAllBtn;
    Bound<Button> m_sendAllBtn;
    Bound<CCLabelQJ> m_tips;
    Bound<Node> m_mainNode;
};
