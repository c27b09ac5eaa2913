#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class AllianceInfo;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ScrollView;
class ValueDict;

/** An alliance as outsiders see it, and their ways into it. */
class CheckAllianceInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CheckAllianceInfoView* create(AllianceInfo* alliance);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(AllianceInfo* alliance);
    void arrange();
    void addFlag();
    void addIntroduction();
    void showMembershipButtons();
    void initFun();
    void showIntroduction();
    bool isOwn() const;
    bool isOfHomeServer() const;
    /** Too weak for what a closed alliance asks. */
    bool isRestricted() const;
    static void addBtnPar(Button* button);
    static void removeBtnPar(Button* button);

    void joinAlliacne(RefObject* sender, unsigned event);
    void joinSuccess(ValueDict* params);
    void applyAlliacne(RefObject* sender, unsigned event);
    void success(ValueDict* params);
    void revokeAlliacne(RefObject* sender, unsigned event);
    void cancelApply(ValueDict* params);
    void onMailClick(RefObject* sender, unsigned event);
    void onMemberClick(RefObject* sender, unsigned event);
    void onCommentClick(RefObject* sender, unsigned event);
    void checkComment(ValueDict* params);
    void openComments();

    Bound<Node> m_viewBg;
    Bound<Node> m_container;
    Bound<Node> m_allianceIcon;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<CCLabelQJ> m_membersTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_language;
    Bound<Node> m_middleNode;
    Bound<Node> m_zhandouNode;
    Bound<Node> m_renshuNode;
    Bound<Node> m_funList;
    Bound<Node> m_textNode;
    Bound<CCLabelQJTTF> m_announceTxt;
    Bound<Node> m_bottomNode;
    Bound<Button> m_joinAlliance;
    Bound<Button> m_applyBtn;
    Bound<Button> m_RestrictApply;
    Bound<Button> m_rovkeBtn;
    Bound<Button> m_btnMail;
    Bound<Button> m_btnMember;
    Bound<Button> m_btnComment;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;

    CCSafeObject<AllianceInfo> m_alliance;
    CCSafeObject<ScrollView> m_scrollView;
};
