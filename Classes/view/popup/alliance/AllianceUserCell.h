#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/alliance/AllianceInviteView.h"

class CCLabelQJTTF;
class Sprite;

/** A player who can be picked; a tap does what the list is for. */
class AllianceUserCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** It takes taps that end inside the area. */
    static AllianceUserCell* create(AllianceInfoMember* player, Node* area,
                                    const AllianceInviteView::Choice& choice);
    void setData(AllianceInfoMember* player, Node* area, const AllianceInviteView::Choice& choice);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** He shrinks away: his uid. */
    static constexpr const char* playRemoval = "msg_play_remove_invite_ani";

    bool init(AllianceInfoMember* player, Node* area, const AllianceInviteView::Choice& choice);
    bool canGivePack(bool tellWhyNot) const;
    void askGift();
    void askOffice();
    void askPack();
    void askInvitation();
    void choose();

    void inviteCallBack();
    void appointedSuccess(ValueDict* params);
    void inviteSuccess(RefObject* result);
    void sureToDonate();
    void playInviteAni(RefObject* uid);
    void postionMSG();

    Node* m_root = nullptr; // a child
    CCSafeObject<AllianceInfoMember> m_player;
    CCSafeObject<AllianceInfoMember> m_asked; // whom the dialog names, while the list may go on
    Node* m_area = nullptr;                   // an ancestor
    AllianceInviteView::Choice m_choice;
    std::string m_invitedUid;
    Bound<Node> m_headIcon;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_offLineTime;
    Bound<CCLabelQJ> m_powerValue;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<Sprite> m_titleFlag;
    Bound<Sprite> m_flagBg;
    Bound<Node> m_clickNode1;
    Bound<Node> m_clickNode2;
    Bound<Node> m_onLineBg;
    Bound<Node> m_nodeHide1;
    Bound<Node> m_nodeHide2;
};
