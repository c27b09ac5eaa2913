#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "controller/QueueController.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"

#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class NineSprite;
class QueueInfo;
class SpriteFrame;
class SystemLabel;

/**
 * What can be done with a building: a row of up to six buttons. It shows twice, from one layout: the head-up
 * display's copy (mode 0) has the buttons, the city's own (mode 1) stands at the building with its name.
 *
 * Its bodies: FunBuildBtnsView.cpp the choice of buttons, FunBuildBtnsActions.cpp what they do,
 * FunBuildBtnsTips.cpp the refresh, touches, tips and the tutorial.
 */
class FunBuildBtnsView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static FunBuildBtnsView* create();
    bool init() override;
    void onShow(int buildKey, float scale, int mode);
    void onHide();
    /** Hides at once, and ends the building's highlight; `forget` makes the next tap on it a new one. */
    void onHideShadow(bool forget);
    void onHideBtn();
    /** Whether it shows for that building. */
    bool isShow(int buildKey);
    /** The last one shown; 0 before the first. */
    int getBuildId() { return m_buildKey; }
    virtual bool getIsInHideState() { return m_isInHideState; }
    virtual void setIsInHideState(bool hidden) { m_isInHideState = hidden; }

    // Tips and the tutorial
    void hideAllBuildBtnTips();
    bool speedUPHandShow();
    Node* getGuideNode(const std::string& name);
    Node* getBtnNode(const std::string& name);

    // Buttons
    void onBtn1Click(RefObject* sender, unsigned event);
    void onBtn2Click(RefObject* sender, unsigned event);
    void onBtn3Click(RefObject* sender, unsigned event);
    void onBtn4Click(RefObject* sender, unsigned event);
    void onBtn5Click(RefObject* sender, unsigned event);
    void onBtn6Click(RefObject* sender, unsigned event);
    void onClickBtnHireFriend(RefObject* sender, unsigned event);
    void yesUseIncreated();

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    /** What button 6 does, by its tag. */
    enum Role
    {
        tapToSpeedUp = 1,
        enchant = 2,
        unlockLand = 3
    };
    struct Slot // a button of the row
    {
        CCSafeObject<Button> button;
        CCSafeObject<Node> container; // a visible one is a button that shows
        CCSafeObject<Node> icon;
        CCSafeObject<Node> placeholder;
        CCSafeObject<Button> greyButton;
    };

    // The choice of buttons
    void initPointMap();
    void showEntries();
    void showBoostDetails(Node* icon);
    void onShowInfo();
    void showBusy();
    void showIdle();
    void showWorking();
    void placeNamePlate();
    void setNodesPosition();
    void hideBubbles(bool hide);
    void animationFunc();
    void showButton(int number, bool show);
    Sprite* setIcon(int number, const std::string& frame);
    void chkShowSpeedUpBtn();
    void showClickSpeedUp();
    bool hasQueue() const;
    bool hasQueueCurBuild() const;
    bool isResourceBuilding() const;
    bool checkHouYouType() const;
    bool onChkAddZhenShowIcon(FunBuildInfo* /*building*/) const { return false; }
    double boostSecondsLeft() const;
    int getSPDTypeByBuildingState() const;

    // What buttons offer and do
    bool onUpdateToolBtn(int type);
    void checkFuMo();
    void checkGuideFuMo();
    void setFriendsmallpic();
    void initNpcPic();
    void initNpcText();
    void setNpcText();
    void setNpcTextSpe();
    void showNpcText(const std::string& text);
    bool takesPress();
    bool isPressRedirected();
    void doTouchZhenShouIcon();
    void askToFinish();
    void finishWithGold();
    void openDetails(class PopupBaseView* panel, const char* guideStep);
    void openFunction();
    void openResearch();
    void offerBoost();

    // Refresh, tips and the tutorial
    void onEnterFrame(float seconds);
    bool isUpToDate();
    void onPopupIn(RefObject* unused);
    void priceJob(const QueueInfo& queue);
    void refreshJob();
    void refreshItem();
    std::vector<int> orderWithoutItem(bool wasSpeedUp) const;
    void checkShowSpeedUpTips();
    void addFunctionTips();
    void showItemOrPressTip();
    void showClickTips();
    void hideClickTips();
    Point getTouchPosition();
    void onGuidClick();

    FunBuildInfo* m_buildInfo = nullptr;
    bool m_wasBusy = false; // when its buttons were chosen
    int m_toolItemId = 0;   // on button 5
    int m_buildKey = 0;
    int m_buildType = 0;
    int m_speedGold = 0; // ends the job that is followed
    int m_qid = QueueController::noQueue;
    int m_leftTime = 0;
    std::string m_guideBtnName; // what the tutorial asked for
    float m_scale = 1;
    bool m_isInHideState = false;
    bool m_canClick = false; // it has appeared
    int m_btnCount = 2;
    int m_showMode = 0;
    bool m_speedupOpen = false;
    CCSafeObject<SpriteFrame> m_defaultFriendFrame;
    std::map<int, std::vector<Point>> m_posMap; // the places of a row of so many buttons
    std::vector<Node*> m_showNodes;             // the buttons that show, from the left
    std::map<int, int> m_scienceMap;            // categories by position
    std::map<int, std::string> m_npcPicMap;     // by building type, as the next one
    std::map<int, std::string> m_npcTextMap;

    Slot m_slots[6];
    Bound<Node> m_toolNode;
    Bound<CCLabelQJ> m_name1; // of button 2; the next one is of button 1
    Bound<CCLabelQJ> m_name2;
    Bound<CCLabelQJ> m_name3;
    Bound<CCLabelQJ> m_name4;
    Bound<CCLabelQJ> m_name5;
    Bound<CCLabelQJ> m_msg5;
    Bound<CCLabelQJ> m_msgV5;
    Bound<CCLabelQJ> m_name6;
    Bound<Node> m_spdNode;
    Bound<CCLabelQJ> m_goldLabel;
    Bound<Node> m_IncreasedNode;
    Bound<Sprite> m_IncreasedGold;
    Bound<CCLabelQJ> m_IncreasedGlodTxt;
    Bound<CCLabelQJ> m_IncreasedTime;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Sprite> m_nameBgSpr;
    Bound<Node> m_npcTipNode;
    Bound<Sprite> m_npcPic;
    Bound<SystemLabel> m_npcText;
    CCSafeObject<Node> m_NodeHireFriend;
    CCSafeObject<Sprite> m_ImgFriendPic;
    CCSafeObject<Button> m_BtnHireFriend;
    Bound<Node> m_touchNode;
    Bound<Node> m_container;
    Bound<Node> m_clickTipsNode;
    Bound<SystemLabel> m_contentText;
    Bound<NineSprite> m_clickBackTips;
    Bound<Node> m_trainTips;
    Bound<Node> m_buildUpTips;
    Bound<Node> m_clickUpTips;
    Bound<Node> m_useSpeedToolTips;
};
