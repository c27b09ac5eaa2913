#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class AllianceInfo;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class ScrollView;
class ValueDict;

/**
 * An alliance as outsiders see it, and their ways into it. The finder's page and the search's differ in form,
 * and in what they ask before they let the player act.
 */
class AlliancePage : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    AlliancePage();
    ~AlliancePage() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    /** The record is kept, and shows where the player has applied. */
    bool init(AllianceInfo* alliance);
    void load(const char* layout);
    void addIntroduction();
    bool isOwn() const;
    static void addBtnPar(Button* button);
    static void removeBtnPar(Button* button);

    /** True when the player has been told that he can't act now. */
    virtual bool refusesToAct() { return false; }
    virtual bool isOfHomeServer() const = 0;
    virtual void showIntroduction() = 0;
    /** Once: then they follow what the player does here. */
    virtual void showMembershipButtons() = 0;

    virtual void joinAlliacne(RefObject* sender, unsigned event);
    void joinSuccess(ValueDict* params);
    void applied(ValueDict* params);
    virtual void applyAlliacne(RefObject* sender, unsigned event);
    virtual void success(ValueDict* params);
    virtual void revokeAlliacne(RefObject* sender, unsigned event);
    virtual void cancelApply(ValueDict* params);

    CCSafeObject<AllianceInfo> m_alliance;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<NineSprite> m_viewBg;
    Bound<Node> m_funList;
    Bound<Node> m_textNode;
    Bound<CCLabelQJTTF> m_announceTxt;
    Bound<Node> m_bottomNode;
    Bound<Button> m_joinAlliance;
    Bound<Button> m_applyBtn;
    Bound<Button> m_rovkeBtn;
    Bound<Button> m_btnMail;
    Bound<Button> m_btnMember;

private:
    void initFun();
    void onMailClick(RefObject* sender, unsigned event);
    void onMemberClick(RefObject* sender, unsigned event);
    void onCommentClick(RefObject* sender, unsigned event);
    void checkComment(ValueDict* params);
    void openComments();

    Bound<Node> m_allianceIcon;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<CCLabelQJ> m_membersTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_language;
    Bound<Button> m_btnComment;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
};
