/*
 * Shows a siege event's rewards in three tabs, with a running time line above them. The reward
 * lists live in ActivityController and are requested only when the alliance list is empty;
 * otherwise the goals tab is drawn at once. Each tab switch empties the page and rebuilds it from
 * the top down, with y passed from block to block, and the final y sets the scroll height. The
 * window swallows touches and finds out by itself, when the finger lifts, which tab or button was
 * meant.
 */
#include "view/popup/alliance/AllianceActivityRewardView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/RomanNumeral.h"
#include "Net/command/MonsterSiegeCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Alignment.h"
#include "view/popup/alliance/AllianceActivityRewardCell.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// A touch that moved this far or further counts as a scroll, not as a tap.
constexpr float tapDistance = 30;
constexpr Color3B brown(95, 33, 6);
constexpr Color3B white(255, 255, 255);
constexpr Color3B red(255, 0, 0);

ActivityController& events()
{
    return *ActivityController::getInstance();
}

// A reference into the controller, so each call sees its current values.
const AllianceActivityInfo& siege()
{
    return events().m_monsterSiege;
}

std::string withValue(const char* textId, const std::string& value)
{
    return localText(textId) + " " + value;
}

/** The server counts places only so far down. */
std::string rankText(int rank, const char* beyond)
{
    // Places start at 1; 0 or less means that there is no exact place to show. With a rank of 12
    // the number appears, with 0 the given text such as "100+" once the event has begun, and a
    // separate text before that.
    if (rank > 0)
        return CC_CMDITOA(rank);
    const bool hasBegun = worldTime() > siege().activityST;
    return hasBegun ? beyond : localText("133089");
}

// The cases are tried in order, and the first that fits wins. No start time gives a fixed text;
// then come the countdown to the start, the one to rewardTime and the one to activityET, and at
// last the text for when that has passed.
std::string timeText()
{
    const double now = worldTime();
    const auto counting = [now](const char* textId, double time)
    { return localText(textId, {CC_SECTOA(static_cast<int>(time - now))}); };
    const AllianceActivityInfo& times = siege();
    // A siegeST above 0 skips the countdown to the start, even if activityST is still ahead. With
    // activityST at 1000 and a time of 940, a siegeST of 0 shows 60 seconds to the start, while a
    // set one moves on to the later cases.
    const bool isCalled = times.siegeST > 0;
    if (times.activityST <= 0)
        return localText("105800");
    if (now <= times.activityST && !isCalled)
        return counting("105804", times.activityST);
    // Holds only from siegeET to rewardTime, both included; outside that span the countdown to
    // activityET applies.
    if (isCalled && now <= times.rewardTime && now >= times.siegeET)
        return counting("133082", times.rewardTime);
    return now < times.activityET ? counting("105805", times.activityET) : localText("133083");
}

// Replaces the contents in place, so the controller keeps the same array object. A list absent
// from the reply leaves the earlier contents as they were.
void refill(ValueArray* kept, const ValueArray* told)
{
    if (!told)
        return;
    kept->clear();
    kept->addAll(told);
}
} // namespace

AllianceActivityRewardView* AllianceActivityRewardView::create()
{
    return createWith<AllianceActivityRewardView>(&AllianceActivityRewardView::init);
}

bool AllianceActivityRewardView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 500});
    setModelLayerOpacity(0);
    loadLayout(this, "AllianceActivityRewardView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    m_titleTxt->setString(localText("133003"));
    m_tab1Txt1->setString(localText("133017"));
    m_tab2Txt1->setString(localText("133009"));
    m_tab3Txt1->setString(localText("133063"));
    m_tipTxt->setString(localText("133029"));

    // The page is moved from the layout into the scroll view, so that it scrolls. Its position
    // here is provisional: showRewardByTab sets it anew from the height of the content.
    m_scrollView = scrollIn(m_scNode);
    m_tabNode1->removeFromParent(false);
    m_tabNode1->setPosition(275, 370);
    m_scrollView->addChild(m_tabNode1);
    // Taken off the page for now; only addFirstRange hangs it in again. Whether it has a parent
    // later tells ccTouchEnded if its buttons are on show.
    m_btnNode->removeFromParent(false);
    for (const auto& told : {m_tipTxt1, m_tipTxt2, m_tipTxt3, m_tipTxt4})
        told->setString("");

    // Lower numbers get a touch earlier: the close button at 0 comes before the window at 1, and
    // the three buttons at 2 come after it.
    m_btnClose->setTouchPriority(0);
    for (Button* button : {m_rewardBtn.getObject(), m_playerBtn.getObject(), m_allianceBtn.getObject()})
        if (button)
            button->setTouchPriority(2); // behind the window, which looks where the finger was
    CCCommonUtils::setButtonTitle(m_rewardBtn, localText("105823"));
    CCCommonUtils::setButtonTitle(m_playerBtn, localText("133085"));
    CCCommonUtils::setButtonTitle(m_allianceBtn, localText("133086"));

    // Together with ccTouchBegan returning true, this keeps touches from whatever lies behind
    // priority 1.
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &AllianceActivityRewardView::scheduleHandle);
    scheduleHandle(0);
    // The lists outlast this window in the controller, so opening it again usually needs no
    // request. The alliance list alone decides this, standing for all three.
    if (events().m_siegeAllianceRewards->count() == 0)
        request(this, new MonsterSiegeRewardInfoCommand())
            .waitOnScreen()
            .then(&AllianceActivityRewardView::callBack);
    else
        showRewardByTab(goals);
    return true;
}

bool AllianceActivityRewardView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickArea, m_titleTxt, m_timeTxt, m_btnClose, m_tab1, m_tab2, m_tab3, m_tab1Txt1,
                 m_tab2Txt1, m_tab3Txt1, m_selectBg, m_tipTxt, m_infoBtn, m_scNode, m_tabNode1,
                 m_tabRewardNode1, m_tipTxt1, m_tipTxt2, m_tipTxt3, m_tipTxt4, m_btnNode, m_rewardBtn,
                 m_playerBtn, m_allianceBtn);
}

ControlHandler AllianceActivityRewardView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &AllianceActivityRewardView::onCloseClick);
}

// A reply without "msReward" leaves the stored lists alone, and the goals tab is drawn from
// whatever they hold.
void AllianceActivityRewardView::callBack(ValueDict* reply)
{
    if (const ValueDict* rewards = reply->getDict("msReward"))
    {
        refill(events().m_siegeAllianceRewards, rewards->getArray("allianceKill"));
        refill(events().m_siegeGoalRewards, rewards->getArray("gole"));
        refill(events().m_siegeMemberRewards, rewards->getArray("memberKill"));
    }
    showRewardByTab(goals);
    scheduleHandle(0);
}

void AllianceActivityRewardView::scheduleHandle(float /*seconds*/)
{
    m_timeTxt->setString(timeText());
}

// The page

void AllianceActivityRewardView::showRewardByTab(int tab)
{
    m_tab = tab;
    // Stops scrolling that is still under way, which could otherwise move the new page away from
    // the offset set below.
    m_scrollView->stopAllActions();
    m_scrollView->unscheduleAllSelectors();
    m_scrollView->getContainer()->stopAllActions();
    m_scrollView->getContainer()->unscheduleAllSelectors();
    // Has to come off before removeAllChildren, so that it is not torn down with the rows and can
    // be used again.
    m_btnNode->removeFromParent(false);
    showHeader();
    m_tabRewardNode1->removeAllChildren();

    const int end = tab == goals ? addGoals() : addFirstRange();
    // y falls as the page grows, so a lower end gives a taller page: an end of -226 makes 526.
    const auto height = static_cast<float>(300 - end);
    const Size view = m_scNode->getContentSize();
    // Keeps the page's origin 200 below the top of the content, whatever the height: at 526 it
    // lies at 326.
    m_tabNode1->setPosition(275, height - 200);
    m_scrollView->setContentSize({view.width, height});
    // Aligns the top of the content with the top of the view. With a view 400 high and content of
    // 526 the offset is -126; content shorter than the view gives a positive one and still starts
    // at the top.
    m_scrollView->setContentOffset({0, view.height - height});
    m_selectBg->setPosition(tab == goals ? -182.9f : tab == alliances ? 3 : 188.6f, 243);
}

void AllianceActivityRewardView::showHeader()
{
    constexpr Color3B chosen(229, 202, 175);
    constexpr Color3B other(177, 151, 125);
    m_tab1Txt1->setColor(m_tab == goals ? chosen : other);
    m_tab2Txt1->setColor(m_tab == alliances ? chosen : other);
    m_tab3Txt1->setColor(m_tab != goals && m_tab != alliances ? chosen : other);

    // Own kills appear on the goals and players tabs, the alliance's kills on goals and alliances,
    // so both texts are made up front.
    const std::string ownKills = withValue("133007", CC_CMDITOA(siege().userKill));
    const std::string allKills = withValue("133008", CC_CMDITOA(siege().allKill));
    const auto write = [this](const char* heading, const std::string& first, const std::string& second)
    {
        m_tipTxt1->setString(localText(heading));
        m_tipTxt2->setString(first);
        m_tipTxt3->setString(second);
    };
    if (m_tab == goals)
        write("133017", ownKills, allKills);
    else if (m_tab == alliances)
        write("133026", allKills, withValue("133028", rankText(siege().allRank, "100+")));
    else
        write("133062", ownKills, withValue("133010", rankText(siege().userRank, "5000+")));
    m_tipTxt4->setString("");
}

// Each goal begins where the one before it ended; without goals the start height of 60 comes back
// unchanged.
int AllianceActivityRewardView::addGoals()
{
    int y = 60;
    for (const ValueDict* goal : recordsOf(events().m_siegeGoalRewards))
        y = addGoal(goal, y);
    return y;
}

int AllianceActivityRewardView::addGoal(const ValueDict* goal, int y)
{
    constexpr int line = 30;
    // The stored rank counts from 0, so rank 0 is shown as I.
    const std::string level = romanNumeral(goal->getInt("rank") + 1);
    const auto place = static_cast<float>(y);
    const CCLabelQJ* title = addLabel(localText("133019", {level}), {0, place}, brown);
    // Both calls are made before the results are combined. Put directly into the && below, the
    // second would be skipped when the first fails, and its line would be missing from the page.
    const bool isOwnReached = addNeed("133018", goal->getInt("memberKill"), siege().userKill, y - line);
    const bool isAllReached = addNeed("133027", goal->getInt("allianceKill"), siege().allKill, y - 2 * line);
    // The state stands 30 behind the title but no further right than 350: a title 200 wide puts it
    // at 230, one of 400 at 350.
    const int behindTitle = static_cast<int>(title->getShownSize().width + 30);
    addLabel(localText(isOwnReached && isAllReached ? "133087" : "133088"),
             {static_cast<float>(std::min(behindTitle, 350)), place}, brown);
    // From y = 60 the title is at 60, the two needs at 30 and 0, and the first reward at -90. The
    // result is where the next goal starts.
    return AllianceActivityRewardCell::addList(m_tabRewardNode1, goal->getArray("reward"), y - 2 * line - 90,
                                               "com500_jianglikuang.png", 88);
}

// Writes one condition with a tick or a cross behind it. Reaching exactly the needed number is
// enough: 50 of 50 gives white text and a tick, 49 red text and a cross.
bool AllianceActivityRewardView::addNeed(const char* textId, int needed, int reached, int y)
{
    const bool isReached = reached >= needed;
    const CCLabelQJ* text =
        addLabel(withValue(textId, CC_ITOA(needed)), {0, static_cast<float>(y)}, isReached ? white : red);
    Sprite* mark = CCLoadSprite::createSprite(isReached ? "green_yes.png" : "red_no.png");
    // Needs the label's final width, so it is read after addLabel has set the text. A text 100
    // wide puts the mark at 130, and 520 is the limit.
    const int behindText = static_cast<int>(text->getShownSize().width + 30);
    mark->setScale(0.6f);
    mark->setPosition(static_cast<float>(std::min(behindText, 520)), static_cast<float>(y + 10));
    m_tabRewardNode1->addChild(mark);
    return isReached;
}

// Shows only the first range of places; the full list opens through m_rewardBtn. With 2 rewards
// the label is at 60, the rows at -30 and -113, the buttons at -166, and -466 is returned.
int AllianceActivityRewardView::addFirstRange()
{
    const bool isOfAlliances = m_tab == alliances;
    int y = 60;
    const std::vector<ValueDict*> ranges =
        recordsOf(isOfAlliances ? events().m_siegeAllianceRewards : events().m_siegeMemberRewards);
    // Without ranges no label or rows are added, and the buttons move up to 60.
    if (!ranges.empty())
    {
        const std::string rank = std::to_string(ranges[0]->getInt("rank") + 1);
        addLabel(withValue(isOfAlliances ? "133009" : "133011", rank), {0, static_cast<float>(y)}, brown);
        y = AllianceActivityRewardCell::addList(m_tabRewardNode1, ranges[0]->getArray("reward"), y - 90,
                                                "com500_jianglikuang.png", 84);
    }
    m_btnNode->setPosition(267, static_cast<float>(y));
    m_tabRewardNode1->addChild(m_btnNode);
    // Leaves room of 300 under the buttons, so that they can be scrolled fully into view.
    return y - 300;
}

CCLabelQJ* AllianceActivityRewardView::addLabel(const std::string& text, const Point& place,
                                                const Color3B& color)
{
    CCLabelQJ* label = CCLabelQJ::create("", 20);
    // Borrows the anchor of a label from the layout, so that the rows line up like the texts
    // placed there.
    label->setAnchorPoint(m_tipTxt4->getAnchorPoint());
    label->setString(text);
    label->setColor(color);
    label->setPosition(place);
    m_tabRewardNode1->addChild(label);
    return label;
}

// Touches

void AllianceActivityRewardView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// Claims every touch, since ccTouchEnded is what decides what it was for.
bool AllianceActivityRewardView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// The order matters. Tabs and the info button are tested first, whatever distance the finger
// moved; the distance check then keeps a scroll from closing the window or pressing one of the
// lower buttons.
void AllianceActivityRewardView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const auto isIn = [touch](Node* node) { return isTouchInside(node, touch); };
    if (isIn(m_tab1))
        return showRewardByTab(goals);
    if (isIn(m_tab2))
        return showRewardByTab(alliances);
    if (isIn(m_tab3))
        return showRewardByTab(players);
    // Must lie in the scroll area as well, so a part of the button outside it does not react.
    if (isIn(m_scNode) && isIn(m_infoBtn))
        return openPopup(TipsView::create(localText("133015"), static_cast<int>(HorizontalAlignment::left)));
    if (movedDistance(touch) >= tapDistance)
        return;
    if (!isIn(m_clickArea))
        return closeSelf();
    // Off the page on the goals tab, where its buttons must not answer.
    if (!m_btnNode->getParent())
        return;
    // The goals tab never gets this far, so the other choice here is the players' list.
    if (isIn(m_rewardBtn))
        openPopup(m_tab == alliances ? ActivityRewardView::create(events().m_siegeAllianceRewards,
                                                                  ActivityRewardView::siegeAlliances)
                                     : ActivityRewardView::create(events().m_siegeMemberRewards,
                                                                  ActivityRewardView::siegeMembers));
    else if (isIn(m_playerBtn))
        openPopup(ActivityHistoryView::create(ActivityHistoryView::siegeAlliances));
    else if (isIn(m_allianceBtn))
        openPopup(ActivityHistoryView::create(ActivityHistoryView::siegePlayers));
}
