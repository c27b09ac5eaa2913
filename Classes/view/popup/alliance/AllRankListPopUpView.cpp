/*
 * Leads from a popup through groups to single rankings. The popup adds a cell for alliances and
 * one for players, each cell fills a scroll view with one row per category, and a tap on a row
 * opens the ranking's own view. The category number is all that a row is given: its name comes
 * from it, and its range decides between the player and the alliance view.
 */
#include "view/popup/alliance/AllRankListPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AchievementController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceRankView.h"
#include "view/popup/alliance/PlayerRankListView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr float rowHeight = 70;
}

AllRankListPopUpView* AllRankListPopUpView::create()
{
    return createWith<AllRankListPopUpView>(&AllRankListPopUpView::init);
}

bool AllRankListPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({6, 7, 8, 1003, 2000});
    releaseSheetsWith(this, {6, 8, 1003, 7});
    loadLayout(this, "AllRankListView");
    setTitleName(localText("108100"));

    // The height that the ground gains goes to the list, and m_totalNode moves down by as much to
    // keep its place below it.
    const float added = stretchBG(m_buildBG);
    growDownward(m_infoList, added);
    m_totalNode->moveBy(0, -added);

    const bool isGoogle = GlobalData::isGoogle();
    CCCommonUtils::setButtonTitle(m_gameCenterBtn, localText(isGoogle ? "137051" : "111083"));
    m_hintText->setString(localText(isGoogle ? "137052" : "111084"));
    if (isGoogle)
        m_facebookIcon->setDisplayFrame(CCLoadSprite::loadResource("icon_google-play.png"));
    refresh();
    return true;
}

bool AllRankListPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_infoList, m_totalNode, m_IOSNode, m_gameCenterBtn, m_hintText, m_facebookIcon);
}

ControlHandler AllRankListPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGameCenterClick", &AllRankListPopUpView::onGameCenterClick);
}

void AllRankListPopUpView::refresh()
{
    const int height = static_cast<int>(m_infoList->getContentSize().height);
    // Centres both groups as one block. With the first number of each byScreen(), a list 850 high
    // gives (850 - 250) / 2 = 300, so the alliances stand at 300 and the players at 300 + 305 =
    // 605.
    const auto y = static_cast<float>((height - byScreen(250, 1850)) / 2);
    m_IOSNode->setVisible(false);
    // refresh() can be called again, so the old groups go before new ones are added.
    m_infoList->removeAllChildren();
    for (const int group : {AllRankListCell::ofAlliances, AllRankListCell::ofPlayers})
    {
        AllRankListCell* cell = AllRankListCell::create(group);
        m_infoList->addChild(cell);
        cell->setScale(byScreen(1, 2.2f));
        const float above = byScreen(305, 671);
        cell->setPositionY(group == AllRankListCell::ofPlayers ? y + above : y);
    }
}

void AllRankListPopUpView::addIosShowBtn()
{
    // refresh() hides this node, and init() calls refresh(), so call this after either of them.
    m_IOSNode->setVisible(true);
}

void AllRankListPopUpView::onGameCenterClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The button does nothing on other platforms.
    if (GlobalData::isGoogle())
        AchievementController::getInstance()->doOpenGooglePlay();
}

// A group

AllRankListCell* AllRankListCell::create(int groupType)
{
    return createWith<AllRankListCell>(&AllRankListCell::init, groupType);
}

bool AllRankListCell::init(int groupType)
{
    // Binds the label, the list and the grounds that the switch below works on, so it has to come
    // first.
    CCBLoadFile("AllRankListCell", this, this);
    switch (groupType)
    {
    case ofPlayers:
        m_nameLabel->setString(localText("108101") + " " + localText("108100"));
        // As many rows are shown as are added, so this group has nothing to scroll.
        fitList(4);
        addRows({1, 2, 3, 4});
        break;
    case ofAlliances:
        m_nameLabel->setString(localText("108102") + " " + localText("108100"));
        fitList(2);
        addRows({20, 21});
        break;
    default:
        m_nameLabel->setString(localText("108100"));
        // Six rows of 70 need 420. A window lower than 940 shows five of them, 350 high, and the
        // sixth is reached by scrolling.
        fitList(Director::shared()->getWinSize().height - 40 < 900 ? 5 : 6);
        addRows({20, 21, 1, 2, 3, 4});
    }
    return true;
}

void AllRankListCell::fitList(int shownRows)
{
    const Size drawn = m_listNode->getContentSize();
    const float height = rowHeight * static_cast<float>(shownRows);
    // What the drawn list has too much. Drawn 500 high and with 4 rows, it becomes 280, so the
    // spare 220 is taken off the grounds and m_top2 comes down by it. With a list drawn too low
    // the value is negative, and the same lines raise and grow the parts.
    const float spare = drawn.height - height;
    m_listNode->setContentSize({drawn.width, height});
    m_top2->moveBy(0, -spare);
    for (Node* ground : partsOf(m_bg1, m_bg2))
        ground->growBy(0, -spare);
}

void AllRankListCell::addRows(const std::vector<int>& categories)
{
    m_scrollView = scrollIn(m_listNode, 1);
    const float height = rowHeight * static_cast<float>(categories.size());
    // Starts at the upper edge and drops by a row before each is placed: four rows start from 280
    // and stand at 210, 140, 70 and 0, so the first category is on top.
    float y = height;
    for (const int category : categories)
    {
        AllRankListSmallCell* row = AllRankListSmallCell::create(category);
        row->setPosition(30, y -= rowHeight);
        m_scrollView->addChild(row);
    }
    showFromTop(m_scrollView, height);
}

bool AllRankListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_listNode, m_nodeContent, m_top2, m_bg1, m_bg2);
}

ControlHandler AllRankListCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onMoreBtnClick", &AllRankListCell::onMoreBtnClick);
}

/** On by a row. */
void AllRankListCell::onMoreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Moves the content up by one row to uncover the next one. The maximum stops it at the end of
    // the list; the minimum is applied last, so it wins should the two bounds cross.
    Point offset = m_scrollView->getContentOffset();
    offset.y = std::min(offset.y + rowHeight, m_scrollView->maxContainerOffset().y);
    offset.y = std::max(offset.y, m_scrollView->minContainerOffset().y);
    m_scrollView->setContentOffset(offset, true);
}

// A ranking

AllRankListSmallCell* AllRankListSmallCell::create(int type)
{
    return createWith<AllRankListSmallCell>(&AllRankListSmallCell::init, type);
}

bool AllRankListSmallCell::init(int type)
{
    m_type = type;
    CCBLoadFile("AllRankListSmallCell", this, this);
    m_cellBG2->setVisible(false);
    m_nameLabel->setString(RankingCategory::nameOf(type));
    // Touches are not swallowed, so that a drag which begins on a row can still scroll the list.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool AllRankListSmallCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_desLabel, m_cellBG, m_cellBG2);
}

bool AllRankListSmallCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row may be scrolled out of the visible part of the list and must not react there.
    return isTouchInside(m_cellBG, touch) && isTouchUnclipped(this, touch);
}

void AllRankListSmallCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A drag of the list may end on a row too, so the touch must have stayed within the limit of a
    // tap and still be on the row.
    if (!isTap(touch, 20) || !isTouchInside(m_cellBG, touch))
        return;
    PopupViewController* popups = PopupViewController::getInstance();
    // A category outside both ranges opens nothing.
    if (m_type >= 1 && m_type <= RankingCategory::dragons)
        popups->addPopupInView(PlayerRankListView::create(m_type));
    else if (m_type >= RankingCategory::firstOfAlliances && m_type <= RankingCategory::lastOfAlliances)
        popups->addPopupInView(AllianceRankView::create(m_type - RankingCategory::firstOfAlliances + 1));
}
