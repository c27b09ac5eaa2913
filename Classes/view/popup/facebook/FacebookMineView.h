/*
 * Declares the mine's popup and the small cell that fills one place in its row of workers. The
 * popup keeps arrays for friends and workers, while counts and times live in the controller. Two
 * scheduled methods drive it, one that looks for friends and one that keeps the clock. Its widgets
 * are bound by name when init loads the layout, so the other methods rely on init having run.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "model/FBFriendInfo.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class ScrollView;
class Sprite;
class ValueDict;

/** A worker of the mine, or a place that waits for one. */
class FBWorkderCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static FBWorkderCell* create();
    bool init() override;
    // Can be called again on the same cell; the old content is removed first.
    void setData(FBFriendInfo* info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    // The cell handles no later touch event, and init asks for touches not to be swallowed.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    Bound<Node> m_head;
    Bound<CCLabelQJ> m_nameTxt;
};

/** The player's own gold mine, where he works himself. With a worker at every place it can be dug. */
class FacebookMineView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static FacebookMineView* create();
    FacebookMineView();
    ~FacebookMineView() override;
    void afterGetFriendsInfo(RefObject* friends);
    void updateWorkers(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    // Has to be true, as a touch that isn't claimed here would not reach ccTouchEnded.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void arrange(int added);
    void addLists();
    void setTexts();

    // The friends' row
    void checkFriendsData(float seconds);
    // Leaves the reload of the row to the caller.
    void takeFriends(const ValueArray* friends);

    // The workers
    void sendWorker();
    // Also run after a failure, with an empty dictionary.
    void getWorkersFromServer(ValueDict* params);
    void workerNotSent(RefObject* told);
    void parseWorker(const std::string& helpInfo);
    void freshWorker();
    // Places count from 0, each workerWidth to the right of the one before.
    void addWorker(FBFriendInfo* info, int place);
    void showPlaces();
    void updateLine();

    // Every second
    void checkCall(float seconds);
    void speak(bool isRunning);
    void showRunning(int secondsLeft);
    void showIdle(const std::string& timeline);
    void showWorkerCount();
    void showSendButton();
    void smoke();

    void onBtnSendClick(RefObject* sender, unsigned event);
    void digMineSuccess(ValueDict* params);
    void digFailed(RefObject* told);
    void onLVInfoBtnClick(RefObject* sender, unsigned event);
    void onFBInfoBtnClick(RefObject* sender, unsigned event);
    void onCallHelpClick(RefObject* sender, unsigned event);
    void onRecordClick(RefObject* sender, unsigned event);

    CCSafeObject<ListView> m_tabView;
    CCSafeObject<ScrollView> m_workerScroll;
    CCSafeObject<ValueArray> m_friendData = ValueArray::create();  // FBFriendInfo; the row, with places
    // Built from the last "helpInfo"; its size can differ from the controller's miner, as it holds
    // only the entries for the player.
    CCSafeObject<ValueArray> m_workerData = ValueArray::create();  // FBFriendInfo
    CCSafeObject<ValueArray> m_installData = ValueArray::create(); // FBFriendInfo; only friends
    bool m_isSendSelf = false;                                     // his arrival is still to be shown
    // How far arrange moved the mine's background down, 230 at most; it lengthens the rope by as
    // much.
    int m_bgOffset = 0;
    // Counted in calls of checkCall, so the extra call after a reply to digging shortens it by
    // one.
    int m_dialogCount = 5; // seconds until the bubble comes or goes
    // Set back to 0 when a run ends.
    int m_tickCount = 0;   // seconds of rest

    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_lvTxt;
    Bound<CCLabelQJ> m_workerNum;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_btnTime;
    Bound<CCLabelQJ> m_btnSendTxt;
    Bound<Button> m_btnSend;
    Bound<Node> m_friendNode;
    Bound<Node> m_moveNode;
    Bound<Node> m_workerNode;
    Bound<Node> m_buttomNode;
    Bound<NineSprite> m_progress;
    Bound<CCLabelQJ> m_dialogTxt;
    // Hangs 42 below the end of m_goldGouLine, and updateLine moves the two together.
    Bound<Sprite> m_gouGlod;
    Bound<NineSprite> m_goldGouLine;
    // Emptied by showPlaces on each redraw, so nothing lasting should be put in it.
    Bound<Node> m_mineNode;
    Bound<Node> m_bgNode;
    Bound<CCLabelQJ> m_goldTxt;
    Bound<Node> m_btnNode;
    Bound<Node> m_dialogNode;
    Bound<Node> m_dialogArea;
    // Holds the fire during a run and is emptied on each idle tick.
    Bound<Node> m_frieNode;
    Bound<Button> m_LVInfoBtn;
    Bound<Button> m_FBInfoBtn;
    Bound<Node> m_par1;
    Bound<Node> m_par2;
    Bound<Node> m_smokingNode;
    Bound<Button> m_btnCallHelp;
    Bound<Button> m_btnRecord;
};
