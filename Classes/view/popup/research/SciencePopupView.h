/*
 * Declares the popup for a single research. It keeps the id and figures worked out from it, while
 * the research itself is looked up by that id whenever it is needed. updateInfo sets the flags and
 * the mode, onUpdateRes derives the price, the rows and the time from them, and onEnterFrame keeps
 * time and price current while the research runs. The Bound members are filled when init loads the
 * layout.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>

class Button;
class CCLabelQJ;
class NineSprite;
class ScienceItemInfo;
class ScrollView;
class Sprite;

/** One research: what its next level gives and needs, and the buttons that start it or speed it up. */
class SciencePopupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** From a row that takes the player elsewhere. */
    static constexpr const char* closeNotice = "_science_close";

    static SciencePopupView* create(int researchId);

    Node* getGuideNode(int researchId);
    Node* getGuideNode(const std::string& researchId) override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    // Claims every touch, so that one outside the visible background can close the popup in
    // ccTouchEnded.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Exactly one holds after each updateInfo. In ready and locked the needs are listed on the big
    // background; researching and maximum use the small one without rows.
    enum class Mode
    {
        ready,
        researching,
        maximum,
        locked
    };

    bool init(int researchId);
    void updateInfo(RefObject* object);
    void showIcon();
    void showCaptions();
    void showValues(const ScienceItemInfo& research);
    void onUpdateRes(Mode mode);
    /** Whether it is met. */
    bool addRow(int kind, int id, int value, bool researchStyle);
    void addResourceRows(const ScienceItemInfo& research);
    /** Whether the researches and buildings are all there. */
    bool addConditionRows(const ScienceItemInfo& research, Mode mode, int duration);
    void onChangeBG(Mode mode);
    void onEnterFrame(float seconds);

    void closeView(RefObject* object);
    void onClickCloseBtn(RefObject* sender, unsigned event);
    void onResearchBtnClick(RefObject* sender, unsigned event);
    void onInstantClick(RefObject* sender, unsigned event);
    // Closes the popup first and then starts the research, paying gold for whatever resources are
    // missing.
    void lastResearch();
    void onOKInstantResearch();
    void onYesCancel();
    int findQueue() const;

    Bound<Button> m_closeBtn;
    Bound<Button> m_instantBtn;
    Bound<Button> m_upBtn;
    Bound<Node> m_picNode;
    Bound<NineSprite> m_bar;
    Bound<NineSprite> m_timeBar;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_barLabel;
    Bound<CCLabelQJ> m_curLabel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_curNumLabel;
    Bound<CCLabelQJ> m_nextNumLabel;
    Bound<Sprite> m_lockSpr;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_mateneeded;
    Bound<NineSprite> m_littleshadow;
    Bound<Node> m_infoNode;
    Bound<Node> m_infoList;
    Bound<Node> m_timeBarNode;
    Bound<CCLabelQJ> m_maxMsgLabel;
    Bound<NineSprite> m_bigBG;
    Bound<NineSprite> m_smallBG;
    Bound<NineSprite> m_listBG;
    Bound<Node> m_btnNode;
    Bound<Node> m_mainNode;
    Bound<Node> m_curNode;
    Bound<Node> m_nextNode;
    Bound<Node> m_bigNode;
    Bound<Node> m_smallNode;
    // Made in init inside m_infoList; its rows are thrown away and built again at each
    // onUpdateRes.
    CCSafeObject<ScrollView> m_scrollView;
    // As the layout has them
    Point m_upBtnPlace;
    Point m_infoPlace;

    // Set in init before the first updateInfo, and not changed after that.
    int m_researchId = 0;
    // Set by updateInfo alone, so the handlers act on the state as of the last notice.
    bool m_isResearching = false;
    bool m_isUnlocked = true;
    int m_gold = 0;               // the level at once, or the rest of a running research
    int m_resourceGold = 0;       // the missing resources alone
    std::map<int, int> m_missing; // by type of resource
    // Seconds, read anew at each tick; below 0 nothing is counted down.
    int m_timeLeft = -1;
    // The research's plain researchTime, the whole against which m_timeBar is drawn.
    int m_totalTime = 0;
    // Goes back to the first row's height at each rebuild and grows by one step per row.
    float m_nextRowY = 0;
};
