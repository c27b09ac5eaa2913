#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "engine/text/SystemLabel.h"

#include <initializer_list>
#include <string>

class CCLabelQJ;
class FunBuildInfo;
class PopupBaseView;

/**
 * The buttons of a tapped building, up to six. Each kind of ring says which it has and what they do. In the
 * city a ring shows twice, from one layout: the head-up display's copy (mode 0) has the buttons, the city's
 * own (mode 1) stands at the building with its name.
 */
class BuildBtnsView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    virtual void onHide();
    /** Hides at once, and ends the building's highlight; `forget` makes the next tap on it a new one. */
    virtual void onHideShadow(bool forget);
    void onHideBtn();
    /** Whether it shows for that building. */
    bool isShow(int buildKey) { return buildKey == m_buildKey && isVisible(); }
    /** The last one shown; 0 before the first. */
    int getBuildId() { return m_buildKey; }
    /** For the tutorial; the next press then counts for that button. */
    virtual Node* getGuideNode(const std::string& name);
    virtual Node* getBtnNode(const std::string& name);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    struct Slot
    {
        Bound<Button> button;
        Bound<Node> container; // a visible one is a button that shows
        Bound<Node> icon;
        Bound<CCLabelQJ> title;
        CCSafeObject<Node> placeholder;
        CCSafeObject<Button> greyButton;
    };

    void load(const char* layout, int touchPriority, int buttonPriority);
    void showButton(int number, bool show);
    /** Replaces the button's icon; "" only takes it away. */
    Sprite* setIcon(int number, const std::string& frame);
    void setTitle(int number, const std::string& text);
    /** The buttons that show take the first places, in that order, grey ones the rest. */
    void fillRow(std::initializer_list<int> order);
    static Point placeInRow(int place);
    /** A touch that is not on the ring. */
    virtual void touchBeside(Touch* /*touch*/) {}

    virtual void onBtn1Click(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onBtn2Click(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onBtn3Click(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onBtn4Click(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onBtn5Click(RefObject* /*sender*/, unsigned /*event*/) {}
    virtual void onBtn6Click(RefObject* /*sender*/, unsigned /*event*/) {}
    /** The tutorial waits for one button: whichever is pressed, that one counts. */
    bool isPressRedirected();
    void onGuidClick();
    void closeForPress();
    void openDetails(PopupBaseView* panel, const char* guideStep);

    // The job that is done to the building or in it, and the item that hurries it
    /** Null when the building is gone. */
    virtual FunBuildInfo* record() const { return nullptr; }
    bool isBusy() const;
    int getSPDTypeByBuildingState() const;
    void refreshJob();
    void refreshItem();
    static void endForGold(const QueueInfo& job, int gold);
    void askToFinish();
    /** Offers an item on button 5, with 0 one that hurries the job. */
    virtual bool onUpdateToolBtn(int /*type*/) { return false; }
    bool offerItem(int itemId, const std::string& icon);
    /** Button 5 has gone. */
    virtual void placeWithoutItem(bool /*wasSpeedUp*/) {}

    int m_buildKey = 0;
    int m_buildType = 0;
    int m_showMode = 0;
    bool m_canClick = false; // it has appeared
    int m_qid = QueueController::noQueue;
    int m_speedGold = 0;        // ends the job that is followed
    int m_toolItemId = 0;       // on button 5
    std::string m_guideBtnName; // what the tutorial asked for

    Slot m_slots[6];
    Bound<Node> m_toolNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_spdNode;
    Bound<CCLabelQJ> m_goldLabel;
    Bound<CCLabelQJ> m_msg5;
    Bound<CCLabelQJ> m_msgV5;
    Bound<Node> m_IncreasedNode;
    Bound<Sprite> m_IncreasedGold;
    Bound<CCLabelQJ> m_IncreasedGlodTxt;
    Bound<CCLabelQJ> m_IncreasedTime;
    // In the city only
    Bound<Node> m_npcTipNode;
    Bound<Sprite> m_npcPic;
    Bound<SystemLabel> m_npcText;
    Bound<Node> m_container;
    CCSafeObject<Node> m_NodeHireFriend;

private:
    void animationFunc();
};
