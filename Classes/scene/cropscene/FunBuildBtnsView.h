/*
 * Declares the view that offers six buttons for one building, on top of BuildBtnsView, whose hooks
 * it overrides for clicks, layout, refresh and node lookup. onShow takes the key of the building.
 * The record kept in m_buildInfo is what record() hands to the base class, so both halves work on
 * the same building.
 */
#pragma once

#include "scene/cropscene/BuildBtnsView.h"

#include <map>
#include <string>
#include <vector>

// Only named here, since the members hold them through Bound and CCSafeObject; a source file that
// calls their methods has to include their headers itself.
class NineSprite;
class SpriteFrame;

/**
 * What can be done with a building of a slot.
 *
 * Its bodies: FunBuildBtnsView.cpp the choice of buttons, FunBuildBtnsActions.cpp what they do,
 * FunBuildBtnsTips.cpp the refresh, touches, tips and the tutorial.
 */
class FunBuildBtnsView : public BuildBtnsView
{
public:
    static FunBuildBtnsView* create();
    bool init() override;
    void onShow(int buildKey, float scale, int mode);
    void onHide() override;
    void onHideShadow(bool forget) override;
    virtual bool getIsInHideState() { return m_isInHideState; }
    // Stores the flag and nothing more: setting it neither hides nor shows the view.
    virtual void setIsInHideState(bool hidden) { m_isInHideState = hidden; }

    // Tips and the tutorial
    void hideAllBuildBtnTips();
    bool speedUPHandShow();
    Node* getGuideNode(const std::string& name) override;
    Node* getBtnNode(const std::string& name) override;

    // Buttons
    void onBtn1Click(RefObject* sender, unsigned event) override;
    void onBtn2Click(RefObject* sender, unsigned event) override;
    void onBtn3Click(RefObject* sender, unsigned event) override;
    void onBtn4Click(RefObject* sender, unsigned event) override;
    void onBtn5Click(RefObject* sender, unsigned event) override;
    void onBtn6Click(RefObject* sender, unsigned event) override;
    void onClickBtnHireFriend(RefObject* sender, unsigned event);
    void yesUseIncreated();

    void onExit() override;
    // The CocosBuilder reader calls this for the named nodes of the layout and the next one for
    // its named control actions, so a name changed in the layout must be changed in the code as
    // well.
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    /** What button 6 does, by its tag. */
    enum Role
    {
        // Counting starts at 1, so a tag of 0 matches none of these roles.
        tapToSpeedUp = 1,
        enchant = 2,
        unlockLand = 3
    };

    // The choice of buttons
    void showEntries();
    void showBoostDetails(Node* icon);
    void onShowInfo();
    void showBusy();
    void showIdle();
    void showWorking();
    void placeNamePlate();
    // The list gives the order in the row, not the numbers of buttons in use: button 1 comes
    // fifth, just before button 6.
    void setNodesPosition() { fillRow({2, 3, 4, 5, 1, 6}); }
    void hideBubbles(bool hide);
    void chkShowSpeedUpBtn();
    void showClickSpeedUp();
    bool hasQueue() const;
    bool hasQueueCurBuild() const;
    bool isResourceBuilding() const;
    bool checkHouYouType() const;
    // Answers no for each building, so a branch that depends on it is not taken.
    bool onChkAddZhenShowIcon(FunBuildInfo* /*building*/) const { return false; }
    double boostSecondsLeft() const;

    // What buttons offer and do
    FunBuildInfo* record() const override { return m_buildInfo; }
    bool onUpdateToolBtn(int type) override;
    void checkFuMo();
    void checkGuideFuMo();
    void setFriendsmallpic();
    void initNpcPic();
    void initNpcText();
    void setNpcText();
    void setNpcTextSpe();
    void showNpcText(const std::string& text);
    bool takesPress();
    void doTouchZhenShouIcon();
    void finishWithGold();
    void openFunction();
    void openResearch();
    void offerBoost();
    int boostPrice() const; // in gold

    // Refresh, tips and the tutorial
    void onEnterFrame(float seconds);
    bool isUpToDate();
    void onPopupIn(RefObject* unused);
    std::vector<int> orderWithoutItem(bool wasSpeedUp) const;
    void placeWithoutItem(bool wasSpeedUp) override;
    void touchBeside(Touch* touch) override;
    void checkShowSpeedUpTips();
    void addFunctionTips();
    void showItemOrPressTip();
    void showClickTips();
    void hideClickTips();
    Point getTouchPosition();

    // A plain pointer, unlike the wrapped nodes below: holding it does not keep the record alive.
    FunBuildInfo* m_buildInfo = nullptr;
    bool m_wasBusy = false; // when its buttons were chosen
    float m_scale = 1;
    bool m_isInHideState = false;
    int m_btnCount = 2;
    bool m_speedupOpen = false;
    CCSafeObject<SpriteFrame> m_defaultFriendFrame;
    std::map<int, int> m_scienceMap;        // categories by position
    std::map<int, std::string> m_npcPicMap; // by building type, as the next one
    std::map<int, std::string> m_npcTextMap;

    Bound<Sprite> m_nameBgSpr;
    CCSafeObject<Sprite> m_ImgFriendPic;
    CCSafeObject<Button> m_BtnHireFriend;
    Bound<Node> m_clickTipsNode;
    Bound<SystemLabel> m_contentText;
    Bound<NineSprite> m_clickBackTips;
    Bound<Node> m_trainTips;
    Bound<Node> m_buildUpTips;
    Bound<Node> m_clickUpTips;
    Bound<Node> m_useSpeedToolTips;
};
