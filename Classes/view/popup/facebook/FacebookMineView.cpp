/*
 * Runs the gold mine popup on the state in SocialController: replies write the counts and times
 * there, and the drawing methods read them back. checkCall, run each second, compares mineTime
 * with the world time and switches between the running and the idle look. The send button either
 * digs or sends the player as a worker, and a failed reply refreshes the view just as a good one
 * does. Friends arrive by a notice or from a stored text that is polled, and both ways go through
 * takeFriends. The lists must exist before anything reloads them, so init builds them early.
 */
#include "view/popup/facebook/FacebookMineView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/SocialAccount.h"
#include "Ext/SocialFriends.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SocialController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/facebook/FBFriendCell.h"
#include "view/popup/facebook/FBHelpRecordView.h"
#include "view/popup/facebook/FriendParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr float workerWidth = 70;
constexpr int shortestRope = 60;

SocialController* mine()
{
    return SocialController::getInstance();
}

// xml_miner is the number of places and miner the number taken: 3 of 5 leaves room, 5 of 5
// doesn't. The free cell in the row and the bubble's choice of text depend on this.
bool hasFreePlace()
{
    return mine()->miner < mine()->xml_miner;
}

void showTip(const char* textId)
{
    openPopup(TipsView::create(localText(textId), 0));
}

// Setting the flag is enough, since FBWorkderCell::setData tests it first and leaves before it
// reads a name or a picture.
FBFriendInfo* freePlace()
{
    FBFriendInfo* place = FBFriendInfo::create();
    place->isPlaceholder = true;
    return place;
}

void addSprite(Node* holder, const char* frame, const Point& place)
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    sprite->setPosition(place);
    holder->addChild(sprite);
}
} // namespace

// A worker

FBWorkderCell* FBWorkderCell::create()
{
    return createWith<FBWorkderCell>(&FBWorkderCell::init);
}

bool FBWorkderCell::init()
{
    loadLayout(this, "FBWorkerCell");
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

bool FBWorkderCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_nameTxt);
}

void FBWorkderCell::setData(FBFriendInfo* info)
{
    // Both parts are emptied first, so a cell that is filled again keeps nothing old, and a
    // placeholder stays without a name.
    m_head->removeAllChildren();
    m_nameTxt->setString("");
    if (info->isPlaceholder)
    {
        m_head->addChild(CCLoadSprite::createSprite("icon_facebook_jiahao.png"));
        return;
    }
    addWebPicture(m_head, info->pictureUrl, 1);
    m_nameTxt->setString(cutName(info->name, 5));
}

// The view

FacebookMineView* FacebookMineView::create()
{
    return createWith<FacebookMineView>(&FacebookMineView::init);
}

FacebookMineView::FacebookMineView()
{
    // This observer lasts as long as the object, not just while it is on stage. The destructor has
    // to remove it, or the centre would call an object that is gone.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &FacebookMineView::afterGetFriendsInfo, FBUtilies::friendsList);
}

FacebookMineView::~FacebookMineView()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, FBUtilies::friendsList);
}

bool FacebookMineView::init()
{
    PopupBaseView::init();
    useSheets(this, {207});
    loadLayout(this, "FacebookMineView");
    setTitleName(localText("107000"));
    // arrange also sets m_bgOffset, from which updateLine works out the length of the rope, so it
    // has to run before that call.
    arrange(static_cast<int>(stretchBG(m_viewBg)));
    addLists();
    setTexts();
    m_dialogNode->setVisible(false);
    // checkCall tells a change of state by the name of the running timeline. Starting with "Sleep"
    // keeps a mine at rest from looking like one whose run has just ended, which would make
    // showIdle send a worker request.
    playTimeline("Sleep");
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, "sendSelfToWork", &FacebookMineView::updateWorkers);
    (new FBMineFriendsCommand(""))->sendAndRelease();
    schedule(&FacebookMineView::checkCall, 1);
    checkCall(0);
    updateLine();
    return true;
}

// Moves the parts down by the height the background has gained. The bottom and the dialog take all
// of it, the mine's background at most 230: with 300 added they move 300 and 230, with 150 added
// they all move 150.
void FacebookMineView::arrange(int added)
{
    m_friendNode->moveBy(0, -20);
    for (Node* part : partsOf(m_buttomNode, m_dialogNode))
        part->moveBy(0, -static_cast<float>(added));
    m_bgOffset = std::min(added, 230);
    m_bgNode->moveBy(0, -static_cast<float>(m_bgOffset));
}

void FacebookMineView::addLists()
{
    // Both functions read m_friendData at the time of the call, so the list follows its content,
    // but a change shows only after reloadData. The second one also needs m_tabView itself, which
    // is why the first reload waits until it is assigned.
    m_tabView = ListView::in(
        m_friendNode, {110, 155}, [this] { return m_friendData->count(); },
        [this](int i)
        {
            return m_tabView->cell<FBFriendCell>(static_cast<FBFriendInfo*>(m_friendData->get(i)),
                                                 m_friendNode.getObject());
        });
    m_tabView->setDirection(ScrollDirection::horizontal);
    m_tabView->setTouchPriority(1);
    // The row shows placeholders until the first friends come.
    SocialFriends::addPlaceholders(m_friendData);
    m_tabView->reloadData();

    m_workerScroll = scrollIn(m_workerNode, 3);
}

void FacebookMineView::setTexts()
{
    m_btnTime->setString("");
    CCCommonUtils::setButtonTitle(m_btnSend, localText("107009"));
    CCCommonUtils::setButtonTitle(m_btnCallHelp, localText("107057"));
    m_lvTxt->setString(localText("107005", {std::to_string(mine()->getShownLevel())}));
    // A full bar is 250 wide, so a share of 0.4 gives 100.
    m_progress->setContentSize({250 * mine()->getExpShare(), 22});
    m_goldTxt->setString(localText("107010", {CC_ITOA(mine()->xml_gold)}));
    showWorkerCount();
}

void FacebookMineView::showWorkerCount()
{
    m_workerNum->setString(
        localText("107008", {std::to_string(mine()->miner), std::to_string(mine()->xml_miner)}));
}

bool FacebookMineView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_lvTxt, m_workerNum, m_timeTxt, m_btnTime, m_btnSendTxt, m_btnSend, m_friendNode,
                 m_moveNode, m_workerNode, m_buttomNode, m_progress, m_dialogTxt, m_gouGlod, m_goldGouLine,
                 m_mineNode, m_bgNode, m_goldTxt, m_btnNode, m_dialogNode, m_dialogArea, m_frieNode,
                 m_LVInfoBtn, m_FBInfoBtn, m_par1, m_par2, m_smokingNode, m_btnCallHelp, m_btnRecord);
}

ControlHandler FacebookMineView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnSendClick", &FacebookMineView::onBtnSendClick)
        .does("onLVInfoBtnClick", &FacebookMineView::onLVInfoBtnClick)
        .does("onFBInfoBtnClick", &FacebookMineView::onFBInfoBtnClick)
        .does("onCallHelpClick", &FacebookMineView::onCallHelpClick)
        .does("onRecordClick", &FacebookMineView::onRecordClick);
}

void FacebookMineView::onEnter()
{
    PopupBaseView::onEnter();
    // This test has to come before checkFriendsData, which overwrites friendsInfo with the stored
    // text.
    if (GlobalData::shared()->friendsInfo.empty())
        FBUtilies::getFBFriendList();
    schedule(&FacebookMineView::checkFriendsData, 1);
    checkFriendsData(0);
}

// The friends' row

/** The shell posts its notice without the list, which is looked for until it has come. */
void FacebookMineView::checkFriendsData(float /*seconds*/)
{
    std::string& text = GlobalData::shared()->friendsInfo;
    text = UserDefaults::shared()->getText(SocialFriends::installedKey);
    // The count is that of an earlier pass. The tick after friends were found therefore stops the
    // schedule, yet still takes the list one last time below.
    if (m_installData->count() > 0)
        unschedule(&FacebookMineView::checkFriendsData);
    const ValueArray* friends = SocialFriends::installed(text, false);
    // Without a list the row stays as it is and the next tick tries again.
    if (!friends)
        return;
    takeFriends(friends);
    if (m_installData->count() > 0)
        m_tabView->reloadData();
}

void FacebookMineView::afterGetFriendsInfo(RefObject* friends)
{
    const auto* list = dynamic_cast<ValueArray*>(friends);
    if (!list)
        return;
    takeFriends(list);
    m_tabView->reloadData();
    LOG_INFO("friends count=%d", list->count());
}

// Keeps the plain friends in m_installData and rebuilds the row as those friends followed by
// placeholders. The row's array is emptied and refilled, not replaced, and the list isn't reloaded
// here: that is left to the callers.
void FacebookMineView::takeFriends(const ValueArray* friends)
{
    m_installData = SocialFriends::infosOf(friends);
    m_friendData->clear();
    m_friendData->addAll(m_installData);
    SocialFriends::addPlaceholders(m_friendData);
}

// The workers

void FacebookMineView::onBtnSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A full mine that isn't resting is dug. Otherwise the player goes to work himself, provided
    // that the wait until helpTime is over; during the wait a press does nothing.
    if (mine()->isFull() && !mine()->isResting())
    {
        request(this, new FBMineDigCommand())
            .orElse(&FacebookMineView::digFailed)
            .then(&FacebookMineView::digMineSuccess);
    }
    else if (mine()->helpTime <= worldTime())
    {
        // Set before the request, because the reply handler uses it to tell the player's own press
        // from the request that showIdle makes.
        m_isSendSelf = true;
        sendWorker();
    }
}

void FacebookMineView::digMineSuccess(ValueDict* /*params*/)
{
    // The reply itself isn't read. checkCall looks at mineTime again, so the view needn't wait for
    // the next tick.
    checkCall(0);
}

void FacebookMineView::digFailed(RefObject* /*told*/)
{
    checkCall(0);
}

// Serves two callers: a press on the button, and showIdle when a run has ended. Both get the same
// redraw, but the arrival is shown only for the press.
void FacebookMineView::sendWorker()
{
    request(this, new FBSendWorkerCommand())
        .orElse(&FacebookMineView::workerNotSent)
        .then(&FacebookMineView::getWorkersFromServer);
}

void FacebookMineView::workerNotSent(RefObject* /*told*/)
{
    // With the flag cleared there is no arrival to show. The empty dictionary has no "helpInfo",
    // so the known workers are kept and merely drawn again.
    m_isSendSelf = false;
    getWorkersFromServer(ValueDict::create());
}

// Stores the reply in the controller first, since the button, the counter and the pictures are all
// drawn from there. The list of workers is replaced only if the reply has "helpInfo".
void FacebookMineView::getWorkersFromServer(ValueDict* params)
{
    readWorldTime(params, "helpTime", mine()->helpTime);
    params->read("miner", mine()->miner);
    if (params->has("helpInfo"))
        parseWorker(params->getText("helpInfo"));
    showSendButton();
    // This has to come before the particles: it empties m_mineNode by way of showPlaces and would
    // take them away again.
    freshWorker();
    if (m_isSendSelf)
    {
        const int newest = m_workerData->count() - (hasFreePlace() ? 1 : 0);
        addParticles(m_mineNode, "Appear_", 4, {static_cast<float>(newest) * workerWidth, 0});
    }
    // Cleared after use, so that a later refresh doesn't show the same arrival again.
    m_isSendSelf = false;
}

/** "0" stands for the player himself; others are not shown. */
void FacebookMineView::parseWorker(const std::string& helpInfo)
{
    // The text is a list parted by "|". "0|8812|0" leaves two entries, both with the player's
    // bound account, and a text without "0" leaves none.
    m_workerData->clear();
    for (const std::string& worker : CCCommonUtils::splitString(helpInfo, "|"))
        if (worker == "0")
            m_workerData->add(FBFriendInfo::create(SocialAccount::boundId(), SocialAccount::boundName()));
}

// Draws the whole row anew from m_workerData. With two workers the cells stand at 0 and 70, and a
// free place, if there is one, follows at 140. The pictures and the rope depend on the counts in
// the controller, so they are brought up to date along with it.
void FacebookMineView::freshWorker()
{
    m_workerScroll->getContainer()->removeAllChildren();
    showWorkerCount();
    int place = 0;
    for (RefObject* worker : *m_workerData)
        addWorker(static_cast<FBFriendInfo*>(worker), place++);
    if (hasFreePlace())
        addWorker(freePlace(), place);
    showPlaces();
    updateLine();
}

void FacebookMineView::addWorker(FBFriendInfo* info, int place)
{
    FBWorkderCell* cell = FBWorkderCell::create();
    cell->setData(info);
    cell->setPosition(static_cast<float>(place) * workerWidth, 0);
    m_workerScroll->addChild(cell);
}

/** A picture for each worker, and lines that join them. */
void FacebookMineView::showPlaces()
{
    // The number comes from miner, not from m_workerData. Three workers give pictures at 0, 37 and
    // 74, joining lines at 20 and 55, and the closing line at 3 * 35 + 19 = 124. Without workers
    // the node stays empty.
    m_mineNode->removeAllChildren();
    const int workers = mine()->miner;
    for (int k = 0; k < workers; ++k)
    {
        const auto place = static_cast<float>(k);
        addSprite(m_mineNode, "UI_facebook_picture_03.png", {place * 37, 0});
        if (k < workers - 1)
            addSprite(m_mineNode, "UI_facebook_line_02.png", {place * 35 + 20, 6});
    }
    if (workers > 0)
        addSprite(m_mineNode, "UI_facebook_line_03.png", {static_cast<float>(workers) * 35 + 19, -11});
}

void FacebookMineView::updateWorkers(RefObject* /*object*/)
{
    // Shows the friends selected in the row instead of the workers, with a free place at the end
    // whatever the counts say. m_workerData isn't touched, so the next freshWorker brings the
    // workers back.
    m_workerScroll->getContainer()->removeAllChildren();
    int place = 0;
    for (RefObject* entry : *m_friendData)
        if (auto* info = static_cast<FBFriendInfo*>(entry); info->selected)
            addWorker(info, place++);
    addWorker(freePlace(), place);
}

/** The rope with the gold gets shorter with each worker. */
void FacebookMineView::updateLine()
{
    constexpr float time = 0.8f;
    // The rope runs from its full length down to shortestRope. With an offset of 230 the range is
    // 350; at a share of 0.5 that leaves 175, and the rope is 235 long. At a share of 1 just 60
    // remain.
    const int range = m_bgOffset + 180 - shortestRope;
    const int length = static_cast<int>(static_cast<float>(range) * (1 - mine()->getMinerShare()));
    const auto rope = static_cast<float>(length + shortestRope);
    const float scale = rope / m_goldGouLine->getContentSize().height;
    const Point hook(m_gouGlod->getPositionX(), m_goldGouLine->getPositionY() - rope - 42);
    // A call may come while the last movement still runs, and two movements at once would pull the
    // same parts to different ends.
    m_goldGouLine->stopAllActions();
    m_gouGlod->stopAllActions();
    // Only a rope shorter than the picture is reached by scaling, with the gold moving alongside
    // in the same time. Otherwise the picture is resized at once, and later calls measure against
    // that new height.
    if (scale > 0 && scale < 1)
    {
        m_goldGouLine->runAction(ScaleTo::create(time, 1, scale));
        m_gouGlod->runAction(MoveTo::create(time, hook));
        return;
    }
    m_goldGouLine->setScaleY(1); // it may have been shorter
    m_goldGouLine->setContentSize({11, rope});
    m_gouGlod->setPositionY(hook.y);
}

// Every second

void FacebookMineView::checkCall(float /*seconds*/)
{
    showWorkerCount();
    AnimationManager* timelines = getAnimationManager();
    // Without timelines the name counts as "Sleep", so showIdle doesn't take each tick for the end
    // of a run.
    const std::string timeline = timelines ? timelines->getRunningSequenceName() : "Sleep";
    const int left = static_cast<int>(mine()->mineTime - worldTime());
    const bool isRunning = left > 0;
    CCCommonUtils::setNodeShow(!isRunning, 3, m_btnNode.getObject(), m_workerNode.getObject(),
                               m_mineNode.getObject());
    speak(isRunning);
    m_workerNum->setVisible(!isRunning);
    if (!isRunning)
        return showIdle(timeline);
    m_timeTxt->setString(localText("107017", {CC_SECTOA(left)}));
    // The fire is lit once, at the change to running; later ticks only renew the time left.
    if (timeline == "WakeUp" || !timelines)
        return;
    playTimeline("WakeUp");
    m_frieNode->removeAllChildren();
    addParticles(m_frieNode, {"FlagFire_3"});
}

void FacebookMineView::speak(bool isRunning)
{
    constexpr int shownSeconds = 5;
    constexpr int hiddenSeconds = 60;
    // The counter drops by one with each call and the bubble flips when it is used up. Starting
    // from 5, the bubble appears at the sixth call, goes at the eleventh and is back at the
    // seventy-first.
    if (m_dialogCount <= 0)
    {
        const bool isShown = !m_dialogNode->isVisible();
        m_dialogNode->setVisible(isShown);
        m_dialogCount = isShown ? shownSeconds : hiddenSeconds;
        // Each state has its own range of texts, both ends given: running, at rest with a free
        // place, and at rest with none.
        const auto [first, last] = isRunning        ? std::pair(107026, 107027)
                                   : hasFreePlace() ? std::pair(107021, 107023)
                                                    : std::pair(107024, 107025);
        if (isShown)
            m_dialogTxt->setString(localText(std::to_string(CCMathUtils::getRandomInt(first, last))));
    }
    --m_dialogCount;
}

void FacebookMineView::showIdle(const std::string& timeline)
{
    m_frieNode->removeAllChildren();
    m_timeTxt->setString("");
    showSendButton();
    // Any other timeline means that a run has just ended. Playing "Sleep" keeps the next tick from
    // coming here again, so the request isn't repeated every second.
    if (timeline != "Sleep")
    {
        playTimeline("Sleep");
        sendWorker();
        m_tickCount = 0;
    }
    smoke();
}

// The countdown is shown only while a place is free, because a full mine is dug without regard to
// helpTime. With 90 seconds left and a free place the title gives way to the time; with none left
// it returns.
void FacebookMineView::showSendButton()
{
    const int left = static_cast<int>(mine()->helpTime - worldTime());
    const bool isWaiting = !mine()->isFull() && left > 0;
    m_btnTime->setString(isWaiting ? CC_SECTOA(left) : "");
    m_btnSendTxt->setString(isWaiting ? localText("107015") : "");
    CCCommonUtils::setButtonTitle(m_btnSend, isWaiting          ? ""
                                             : mine()->isFull() ? localText("107016")
                                                                : localText("107009"));
}

void FacebookMineView::smoke()
{
    ++m_tickCount;
    // Ticks 4 and 8 add a breath and tick 10 clears them. Tick 20 divides by both numbers, but the
    // test for 4 comes first, so it adds one, and the next clearing is at 30.
    if (m_tickCount % 4 == 0)
    {
        if (Node* breath = ParticleController::createParticle("Breath"))
        {
            breath->setScale(180);
            m_smokingNode->addChild(breath);
        }
    }
    else if (m_tickCount % 10 == 0)
    {
        m_smokingNode->removeAllChildren();
    }
}

// Touches

void FacebookMineView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // What counts is where the finger is lifted, not where it was put down.
    if (isTouchInside(m_dialogArea, touch))
        showTip("107020");
}

void FacebookMineView::onLVInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showTip("107007");
}

void FacebookMineView::onFBInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showTip("107014");
}

void FacebookMineView::onCallHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    FBUtilies::fbPublishFeedDialog("name", "caption", "linkDescription", "", "", 0, "");
}

void FacebookMineView::onRecordClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(FBHelpRecordView::create());
}
