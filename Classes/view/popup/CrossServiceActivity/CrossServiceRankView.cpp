/*
 * Lists the standing and the first-rank rewards of the war, for kingdoms or players, in a
 * scrolling panel. init moves the tab content from the layout into the scroll view and asks for
 * rewards if ActivityController has none; the scores come from that controller, where an earlier
 * reply left them. refreshData writes the chosen tab and calls showRewards, which also sizes the
 * scroll area. The window handles taps itself, and ccTouchEnded decides by position what was
 * tapped.
 */
#include "view/popup/CrossServiceActivity/CrossServiceRankView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CrossServerCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/alliance/AllianceActivityRewardCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

CrossServiceRankView* CrossServiceRankView::create(ActivityEventObj* event)
{
    return createWith<CrossServiceRankView>(&CrossServiceRankView::init, event);
}

bool CrossServiceRankView::init(ActivityEventObj* event)
{
    if (!event)
        return false;
    PopupBaseView::init();
    m_event = event;
    setIsHDPanel(true);
    loadLayout(this, "CrossServiceRankView", Director::shared()->getWinSize());
    m_titleTxt->setString(m_event->name);
    m_tab1Txt1->setString(localText("138004"));
    m_tab2Txt1->setString(localText("138005"));
    m_tipTxt2->setString(localText("133029"));
    CCCommonUtils::setButtonTitle(m_rewardBtn, localText("138016"));
    CCCommonUtils::setButtonTitle(m_kingdomBtn, localText("138015"));
    CCCommonUtils::setButtonTitle(m_playerBtn, localText("138017"));
    for (Button* button : {m_rewardBtn.getObject(), m_kingdomBtn.getObject(), m_playerBtn.getObject(),
                           m_infoBtn.getObject(), m_btnClose.getObject()})
        if (button)
            button->setTouchPriority(2); // behind the window, which looks where the finger was

    m_scrollView = scrollIn(m_scNode);
    m_tabNode1->removeFromParent(false);
    m_tabNode1->setPosition(275, 370);
    m_scrollView->addChild(m_tabNode1);
    m_btnNode->removeFromParent(false);

    // Priority 1 comes before the buttons' 2, and swallowing keeps touches from them, so a new
    // button does nothing until ccTouchEnded handles it.
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &CrossServiceRankView::updateTime);
    updateTime(0);
    // The rewards are requested when the controller has none; refreshData below fills the tab
    // meanwhile, and getData2 draws it again.
    if (ActivityController::getInstance()->getCkfMemberReward()->count() == 0)
        request(this, new CKFRewardInfoCommand()).waitOn(m_scNode).then(&CrossServiceRankView::getData2);
    refreshData(kingdoms);
    return true;
}

bool CrossServiceRankView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnClose, m_infoBtn, m_titleTxt, m_timeTxt, m_tab1Txt1, m_tab2Txt1, m_tipTxt1, m_tipTxt2,
                 m_tab1, m_tab2, m_clickArea, m_txt1, m_txt2, m_txt3, m_rewardBtn, m_kingdomBtn, m_playerBtn,
                 m_btnNode, m_tabRewardNode1, m_tabNode1, m_scNode);
}

void CrossServiceRankView::getData2(ValueDict* reply)
{
    ServerWar::keepRewards(reply);
    // The player may have changed tabs since the request, so the current one is drawn, not the
    // first.
    refreshData(m_tabIndex);
}

void CrossServiceRankView::refreshData(int tab)
{
    constexpr Color3B chosen(252, 192, 129);
    constexpr Color3B other(128, 78, 35);
    ActivityController* events = ActivityController::getInstance();
    const bool isOfKingdoms = tab == kingdoms;
    m_tabIndex = tab;
    m_tab1Txt1->setColor(isOfKingdoms ? chosen : other);
    m_tab2Txt1->setColor(isOfKingdoms ? other : chosen);
    if (isOfKingdoms)
    {
        m_txt1->setString(localText("138008", {CC_CMDITOAD(events->m_ckfKingdomScore)}));
        m_txt2->setString(localText("138009", {CC_CMDITOA(events->m_ckfKingdomRank)}));
        m_txt3->setString(localText("138010", {"1"}));
        m_tipTxt1->setString(localText("138006"));
        showRewards(events->getCkfKingdomReward());
    }
    else
    {
        m_txt1->setString(localText("138012", {CC_CMDITOAD(events->m_ckfUserScore)}));
        m_txt2->setString(localText("138013", {CC_CMDITOA(events->m_ckfUserRank)}));
        m_txt3->setString(localText("138011", {"1"}));
        m_tipTxt1->setString(localText("138005"));
        showRewards(events->getCkfMemberReward());
    }
}

/** Of the first range only. */
void CrossServiceRankView::showRewards(const ValueArray* ranges)
{
    // From the second call on, the buttons sit in the node about to be emptied, so they are taken
    // out first and put back below the list.
    m_btnNode->removeFromParent(false);
    m_tabRewardNode1->removeAllChildren();
    int y = 0;
    if (const std::vector<ValueDict*> all = recordsOf(ranges); !all.empty())
        y = AllianceActivityRewardCell::addList(m_tabRewardNode1, all[0]->getArray("reward"), -25,
                                                "kuafuzhan-3.png", 84);
    y -= 10;
    m_btnNode->setPosition(267, static_cast<float>(y));
    m_tabRewardNode1->addChild(m_btnNode);

    // A longer list gives a taller page: one ending at -200 puts the buttons at -210, the height
    // at 810 and the content at 610. The offset, 500 - 810 = -310 in a view of 500, shows the top
    // of the page first.
    const auto height = static_cast<float>(600 - y);
    const Size view = m_scNode->getContentSize();
    m_tabNode1->setPosition(275, height - 200);
    m_scrollView->setContentSize({view.width, height});
    m_scrollView->setContentOffset({0, view.height - height});
}

void CrossServiceRankView::updateTime(float /*seconds*/)
{
    m_timeTxt->setString(ServerWar::timeText(*m_event));
}

bool CrossServiceRankView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch outside closes the window; returning false keeps ccTouchEnded from being called for
    // it afterwards.
    if (isTouchInside(m_clickArea, touch))
        return true;
    closeSelf();
    return false;
}

void CrossServiceRankView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 30;
    const auto isIn = [touch](Node* node) { return isTouchInside(node, touch); };
    // Close, info and tabs answer wherever the finger came from; the buttons below scroll with the
    // page, so a finger that moved 30 or more counts as a drag and triggers none of them. The
    // first node that contains the finger wins.
    if (isIn(m_btnClose))
        closeSelf();
    else if (isIn(m_infoBtn))
        ServerWar::openScoreTable();
    else if (isIn(m_tab1))
        refreshData(kingdoms);
    else if (isIn(m_tab2))
        refreshData(players);
    else if (movedDistance(touch) >= tapDistance)
        return;
    else if (isIn(m_rewardBtn))
        ServerWar::openRewards(m_tabIndex == kingdoms);
    else if (isIn(m_kingdomBtn))
        ServerWar::openRanking(true);
    else if (isIn(m_playerBtn))
        ServerWar::openRanking(false);
}
