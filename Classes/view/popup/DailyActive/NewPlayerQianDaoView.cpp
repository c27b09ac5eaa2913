/*
 * Presents the new player's sign-in twice, as a full window with scrolling text and rules, and as
 * a smaller panel inside another popup. Both load a layout, let NewPlayerDays bind and draw the
 * days, and redraw on notices from the port controller, the day change and the login data. A click
 * on the button goes through NewPlayerDays::claim(), which shows a wait sign; retData() takes it
 * away whether the claim succeeded or failed. A touch on a day opens what that day brings.
 */
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
// The name under which the tutorial asks for the claim button, and the step that is sent with a
// guided claim.
constexpr const char* rewardGuide = "NEW_reward";
constexpr const char* rewardGuideStep = "3130400";
} // namespace

NewPlayerQianDaoView* NewPlayerQianDaoView::create()
{
    return createWith<NewPlayerQianDaoView>(&NewPlayerQianDaoView::init);
}

bool NewPlayerQianDaoView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {11});
    // Loading the layout fills the bound members, so whatever touches them has to come after it.
    loadLayout(this, "NewPlayerQianDaoView");
    setTitleName(localText("106035"));
    GameController::callQMApi("action=newPlayer_7rwd_click");
    m_days.begin();
    drawBackground();
    m_vipLabel->setVisible(!GlobalData::shared()->isXiaoMiPlatForm());
    m_vipLabel->setString(localText("111072"));
    m_tipTxt1->setString(localText("111073"));
    // This text must be set before createBody(), which measures its height.
    m_tipTxt2->setString(localText("106037"));
    createBody();
    refreshData();
    touchesOnStage(this, 1, Swallow::no);
    // Success and failure share one handler, since both end the waiting and call for a redraw.
    observeOnStage(this, PortActController::newPlayerReward, &NewPlayerQianDaoView::retData);
    observeOnStage(this, PortActController::newPlayerRewardFailed, &NewPlayerQianDaoView::retData);
    for (const char* notice : {newDay, LogInData::renewed})
        observeOnStage(this, notice, &NewPlayerQianDaoView::onDataRenewed);
    return true;
}

/** Pairs of tiles, the right one mirrored, from far below the window up to its title. */
void NewPlayerQianDaoView::drawBackground()
{
    constexpr const char* tileName = "bg0.png";
    constexpr float padScale = 2.4f;
    const float window = Director::shared()->getWinSize().height;
    const float tile = CCLoadSprite::createSprite(tileName)->getContentSize().height;
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(tileName)->getTexture());
    const auto addPair = [&](int y)
    {
        Sprite* left = CCLoadSprite::createSprite(tileName);
        left->setAnchorPoint({0, 0});
        left->setPosition(0, static_cast<float>(y));
        batch->addChild(left);
        Sprite* right = CCLoadSprite::createSprite(tileName);
        right->setScaleX(-1);
        // Mirroring turns the tile about its anchor, here the right edge, so it spreads to the
        // right from x = 320, or 768 on the large screen.
        right->setAnchorPoint({1, 0});
        right->setPosition(byScreen(320, 768), static_cast<float>(y));
        batch->addChild(right);
        if (!isHD())
            return;
        left->setScaleX(padScale);
        right->setScaleX(padScale);
    };
    // A window of 852 and tiles of 200 give an end of 1752, so the pairs stand at -1000, -800 and
    // so on up to 1600.
    const int end = static_cast<int>(window - tile + 1100);
    // The test for a height of at least 1 keeps the loop from running forever, as a tile of height
    // 0 would not move y on.
    for (int y = -1000; tile >= 1 && y < end; y = static_cast<int>(static_cast<float>(y) + tile))
        addPair(y);
    // One more pair is laid over the column, with its top edge 300 below the window's height: at
    // 352 for the same numbers.
    addPair(static_cast<int>(window - 300 - tile));
    if (isHD())
        batch->setScale(padScale);
    m_bgNode->addChild(batch);
}

void NewPlayerQianDaoView::createBody()
{
    constexpr float daysHeight = 640;
    // The frame grows before the scroll view is made from it.
    growDownward(m_infoList, getExtendHeight());
    // A tip text 57.8 high makes the content 57 + 640 = 697 high, and the main node then sits at
    // 697 - 580 = 117, or at 107 on the large screen.
    const float height = std::trunc(m_tipTxt2->getShownSize().height) + daysHeight;
    m_scrollView = scrollIn(m_infoList);
    if (m_mainNode)
    {
        // The node only changes its parent, so it is taken out without cleanup and keeps its
        // actions and timers.
        m_mainNode->removeFromParent(false);
        m_mainNode->setPosition(0, height - byScreen(580.f, 590.f));
        m_scrollView->addChild(m_mainNode);
    }
    showFromTop(m_scrollView, height);
    // The view itself listens at priority 1 and swallows nothing, so the list can still be dragged
    // by a touch that began on a day.
    m_scrollView->setTouchPriority(3);
}

bool NewPlayerQianDaoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The bindings need a name of their own because bind() takes them by reference and returns
    // them for the view's own members.
    MemberBindings bindings = bindMembers(this, target, name, node);
    return m_days.bind(bindings).MEMBERS(m_infoList, m_mainNode, m_bgNode, m_tipBtn, m_vipLabel, m_tipTxt1,
                                         m_tipTxt2);
}

ControlHandler NewPlayerQianDaoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickRwdBtn", &NewPlayerQianDaoView::onClickRwdBtn)
        .does("onClickTipBtn", &NewPlayerQianDaoView::onClickTipBtn);
}

void NewPlayerQianDaoView::onExit()
{
    // The view can close while a claim still waits, so the sign is removed here as well.
    m_days.m_waitInterface.remove();
    PopupBaseView::onExit();
}

Node* NewPlayerQianDaoView::getGuideNode(const std::string& name)
{
    if (name == "AC_back")
        return UIComponent::getInstance()->m_popupReturnBtn;
    // A disabled button means that today's reward is claimed; the tutorial then gets no node and
    // the key stays as it was.
    if (name != rewardGuide || !m_days.m_rwdBtn->isEnabled())
        return nullptr;
    // Nothing here clears the key again, so all later claims of this window count as guided.
    m_guideKey = name;
    return m_days.m_rwdBtn;
}

void NewPlayerQianDaoView::refreshData()
{
    m_days.refresh();
    const bool isClaimed = PortActController::getInstance()->m_newPlayerSignIn == 1;
    // NewPlayerDays switches the button on or off but leaves its title alone after begin(), so the
    // window sets the title to match.
    CCCommonUtils::setButtonTitle(m_days.m_rwdBtn, localText(isClaimed ? "101312" : "111052"));
}

void NewPlayerQianDaoView::retData(RefObject* /*object*/)
{
    m_days.m_waitInterface.remove();
    refreshData();
}

/** A claim may still wait for its answer. */
void NewPlayerQianDaoView::onDataRenewed(RefObject* /*object*/)
{
    refreshData();
}

void NewPlayerQianDaoView::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const bool isGuided = !m_guideKey.empty();
    m_days.claim(isGuided ? rewardGuideStep : "");
    // The tutorial is told after the claim has been handed on, and does not wait for the server's
    // answer.
    if (isGuided)
        tellGuide(rewardGuide);
}

void NewPlayerQianDaoView::onClickTipBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    std::string rules = localText("106039");
    for (const char* id : {"106040", "106041", "106042"})
        rules += "\n" + localText(id);
    // The last rule depends on the same condition as m_vipLabel, so the two must change together.
    if (!GlobalData::shared()->isXiaoMiPlatForm())
        rules += "\n" + localText("106043");
    openPopup(TipsView::create(rules, static_cast<int>(HorizontalAlignment::left)));
}

bool NewPlayerQianDaoView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchStartY = static_cast<int>(touch->getLocation().y);
    return true;
}

void NewPlayerQianDaoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The days lie in a scrolling list, so a touch that moved further up or down counts as a drag:
    // from 400 to 419 is a tap, to 420 is not. Sideways movement is not looked at.
    constexpr int longestTap = 19;
    if (std::abs(static_cast<int>(touch->getLocation().y) - m_touchStartY) > longestTap)
        return;
    // dayAt() gives 0 for a touch beside the days, which ends here without effect.
    if (const int day = m_days.dayAt(touch))
        NewPlayerDays::clickShowRD(day);
}

// The panel

NewPlayerQianDaoPopView* NewPlayerQianDaoPopView::create()
{
    return createWith<NewPlayerQianDaoPopView>(&NewPlayerQianDaoPopView::init);
}

bool NewPlayerQianDaoPopView::init()
{
    useSheets(this, {11});
    loadLayout(this, "NewPlayerQianDaoPanel");
    GameController::callQMApi("action=newPlayer_7rwd_pop");
    m_days.begin();
    // Unlike the window, the panel keeps the button title that begin() set, claimed or not.
    m_days.refresh();
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, PortActController::newPlayerReward, &NewPlayerQianDaoPopView::retData);
    observeOnStage(this, PortActController::newPlayerRewardFailed, &NewPlayerQianDaoPopView::retData);
    for (const char* notice : {newDay, LogInData::renewed})
        observeOnStage(this, notice, &NewPlayerQianDaoPopView::onDataRenewed);
    return true;
}

bool NewPlayerQianDaoPopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings bindings = bindMembers(this, target, name, node);
    return m_days.bind(bindings).MEMBERS(m_touchNode, m_mainNode, m_bgNode, m_tipBtn);
}

ControlHandler NewPlayerQianDaoPopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickRwdBtn", &NewPlayerQianDaoPopView::onClickRwdBtn)
        .does("onCloseBtnClick", &NewPlayerQianDaoPopView::onCloseBtnClick);
}

void NewPlayerQianDaoPopView::onExit()
{
    m_days.m_waitInterface.remove();
    Node::onExit();
}

void NewPlayerQianDaoPopView::retData(RefObject* /*object*/)
{
    m_days.m_waitInterface.remove();
    m_days.refresh();
}

void NewPlayerQianDaoPopView::onDataRenewed(RefObject* /*object*/)
{
    // The wait sign is left alone, since this notice is no answer to a claim.
    m_days.refresh();
}

void NewPlayerQianDaoPopView::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The panel offers the tutorial no node, so its claims carry no step.
    m_days.claim("");
}

void NewPlayerQianDaoPopView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The panel is a plain node inside another popup and not a popup itself, so closing goes
    // through the controller and takes down all popups.
    PopupViewController::getInstance()->removeAllPopupView();
}

bool NewPlayerQianDaoPopView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Without true here the touch would not be followed and ccTouchEnded() would not come.
    return true;
}

void NewPlayerQianDaoPopView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The days are asked first. A touch within m_touchNode but on no day does nothing, and one
    // outside it closes the popups.
    if (const int day = m_days.dayAt(touch))
        NewPlayerDays::clickShowRD(day);
    else if (!isTouchInside(m_touchNode, touch))
        PopupViewController::getInstance()->removeAllPopupView();
}
