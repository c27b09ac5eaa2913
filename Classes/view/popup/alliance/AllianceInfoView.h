#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>
#include <string>
#include <vector>

class AllianceEventInfo;
class AllianceInfo;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class ScrollView;
class Sprite;
class ValueDict;

/**
 * An alliance: who leads it, and below that either its functions under the newest event, or all events. It
 * shows the news, and opens members, mails and settings, of the player's own alliance whichever it is about.
 */
class AllianceInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceInfoView* create(AllianceInfo* alliance);
    /** "sign" is the way to the daily sign-in. */
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(AllianceInfo* alliance);
    void fitWindow();
    bool isOwn() const;
    bool mayEdit() const;

    // The functions
    void initFun();
    void showHeader();
    void showFlag();
    void addFunctions(float height);

    // The news
    bool showsEvents() const;
    void showFunOrEvent(bool functions);
    void getEvents();
    void callMore();
    void getCallData(ValueDict* params);
    Size sizeOfRow(int index);
    AllianceEventInfo* newerThan(int index) const;
    bool tapEvent(Touch* touch);
    void clickEventCell(RefObject* event);
    void openAnnouncement();

    // What others tell
    void changeAllicaneIcon(RefObject* object);
    void updateAnnounce(RefObject* object);
    void updateAllianceEvent(RefObject* object);
    void updateApplyFlag(RefObject* object);
    void playApplyTipAnim();

    void openButton(Touch* touch);
    void onArrowBtnClick(RefObject* sender, unsigned event);
    void onTipBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_membersTxt;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_language;
    Bound<Node> m_announceNode;
    Bound<Node> m_allianceIcon;
    Bound<Node> m_funList;
    Bound<Node> m_bottomNode; // what is there only with the events
    Bound<Button> m_btnArrow;
    Bound<Node> m_EditNode;
    Bound<Node> m_allianceIconClickNode;
    Bound<Node> m_eventNode;
    Bound<NineSprite> m_redBack;
    Bound<Node> m_btnNode;
    Bound<Sprite> m_mailSpr;
    Bound<Sprite> m_inviteSpr;
    Bound<Sprite> m_memberSpr;
    Bound<Sprite> m_managerSpr;
    Bound<CCLabelQJ> m_mailTxt;
    Bound<CCLabelQJ> m_inviteTxt;
    Bound<CCLabelQJ> m_memberTxt;
    Bound<CCLabelQJ> m_managerTxt;
    Bound<Sprite> m_applyFlag;
    Bound<Node> m_applyNode;
    Bound<CCLabelQJ> m_applyTipNum;
    Bound<Node> m_container;
    Bound<CCLabelQJ> m_titleTxt;

    CCSafeObject<AllianceInfo> m_info;
    CCSafeObject<CCLabelQJTTF> m_measureTxt;  // off stage
    std::map<std::string, int> m_textHeights; // each reload asks for all
    CCSafeObject<ListView> m_eventTable;
    CCSafeObject<ScrollView> m_funScroll;
    std::vector<CCSafeObject<AllianceEventInfo>> m_showEvents; // the newest first
    int m_eventNum = 0;                                        // what the server has; 0 until it has told
    Point m_applyNodePos;
};
