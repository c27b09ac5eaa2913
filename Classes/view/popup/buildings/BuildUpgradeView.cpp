/*
 * Builds the upgrade panel of a city building and handles swipes on its strip of unlocked things.
 * init() loads the layout, which binds the labels and nodes through onAssignCCBMemberVariable(),
 * and only then can the scroll view and the texts be set up. The touch methods share m_iconStartX,
 * the strip's offset at the start of a touch, and use the widths that showUnlocks() has stored.
 */
#include "view/popup/buildings/BuildUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
/** The light on the building in the middle of the screen. */
constexpr int arcType = 2;
} // namespace

BuildUpgradeView* BuildUpgradeView::create(int buildId, int pos)
{
    // The cast picks the overload with two numbers, since the class also brings in the init()
    // methods of ArcPopupBaseView.
    return createWith<BuildUpgradeView>(
        static_cast<bool (BuildUpgradeView::*)(int, int)>(&BuildUpgradeView::init), buildId, pos);
}

bool BuildUpgradeView::init(int buildId, int pos)
{
    ArcPopupBaseView::init(arcType);
    setIsHDPanel(true);
    m_buildId = buildId;
    m_pos = pos;
    loadLayout(this, "Upgrade", Director::shared()->getWinSize());

    initPanel(byScreen(10, 19.4f));
    // Takes its size from m_iconList, so the layout must be loaded by now.
    m_iconScroll = ScrollView::create(m_iconList->getContentSize());
    m_iconScroll->setDirection(ScrollDirection::horizontal);
    m_iconScroll->setTouchEnabled(false);
    m_iconList->addChild(m_iconScroll);
    m_unlockLable->setString("");
    m_arrowNode->setVisible(false);
    // A new building has no present level to compare with. For a standing one the figures come
    // first, because the unlocks may replace them.
    if (!isNew())
        updateParasInfo();
    onShowNextUnlockItem();
    addFunctionTips();
    adjustPadScreen();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

// Bindings

bool BuildUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Gives the four parameter rows names for the binding below. The number of names must match
    // the array's size, or this does not compile.
    auto& [first, second, third, fourth] = m_parameters;
    return bindPanel(target, name, node)
        .MEMBERS(m_curLevel, m_topNode)
        .as("m_para1Node", first.node)
        .as("m_para1Name", first.name)
        .as("m_para1Name2", first.name2)
        .as("m_para1Num", first.now)
        .as("m_next1Num", first.next)
        .as("m_para2Node", second.node)
        .as("m_para2Name", second.name)
        .as("m_para2Name2", second.name2)
        .as("m_para2Num", second.now)
        .as("m_next2Num", second.next)
        .as("m_para3Node", third.node)
        .as("m_para3Name", third.name)
        .as("m_para3Name2", third.name2)
        .as("m_para3Num", third.now)
        .as("m_next3Num", third.next)
        .as("m_para4Node", fourth.node)
        .as("m_para4Name", fourth.name)
        .as("m_para4Name2", fourth.name2)
        .as("m_para4Num", fourth.now)
        .as("m_next4Num", fourth.next)
        .MEMBERS(m_iconList, m_unlockLable, m_arrowNode, m_lArrow, m_rArrow, m_nextBuildInfoLabel);
}

void BuildUpgradeView::onEnterTransitionDidFinish()
{
    BuildStartView::onEnterTransitionDidFinish();
    // The node is to stand 300 below the window's upper edge, but its position counts in the
    // parent's space, so the point is converted first.
    if (Node* parent = m_topNode->getParent())
        m_topNode->setPositionY(
            parent->convertToNodeSpace({0, Director::shared()->getWinSize().height - 300}).y);
}

void BuildUpgradeView::showLevels(const std::string& level, int next)
{
    m_curLevel->setString(level);
    // A new building has no level of its own, so both level texts stay empty. The width is fitted
    // last, as it depends on the text just set.
    m_lvLabel->setString(isNew() ? "" : level);
    m_nextLvLabel->setString("");
    m_nextLabel->setString(isNew() ? "" : localText("102272", {std::to_string(next)}));
    fitLabelWidth(m_nextLabel, byScreen(140, 290));
}

/** The quest of the moment may ask for this very upgrade. */
void BuildUpgradeView::addFunctionTips()
{
    constexpr int buildingQuest = 2;
    if (!QuestController::getInstance()->getCurQuestIsDoing(buildingQuest, m_buildId / 1000))
        return;
    const Size& button = m_upBtn->getContentSize();
    if (Node* glow = CCCommonUtils::createGlowRect({0, 0, button.width, button.height}))
        m_upBtn->addChild(glow);
}

// The strip of unlocked things

bool BuildUpgradeView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // The strip may move under the finger, so the swipe is later counted from this offset and not
    // from where the drag left it.
    m_iconStartX = static_cast<int>(m_iconScroll->getContentOffset().x);
    return true;
}

/** A swipe turns the strip of unlocked things by one. */
void BuildUpgradeView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_arrowNode->isVisible())
        return;
    const int moved = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    // A move of 10 or less gives 0 and brings the strip back to where it began.
    const int direction = (moved > 10) - (moved < -10);
    const int wanted = m_iconStartX + m_iconCellWidth * direction;
    // Keeps the last cell in reach and the first at the edge. With three cells of 180 the offset
    // stays between -360 and 0: a swipe to the left from -180 goes to -360, and another one stays
    // there. An empty strip ends at 0.
    const int x = std::min(std::max(wanted, m_iconCellWidth - m_iconTotalWidth), 0);
    m_iconScroll->setContentOffset({static_cast<float>(x), 0}, true);
    const int offset = abs(static_cast<int>(m_iconScroll->getContentOffset().x));
    // The left arrow needs more than half a cell scrolled away, the right one at least a cell and
    // a half remaining. Of 540, an offset of 180 leaves 360 and shows both; an offset of 360
    // leaves 180 and hides the right one.
    m_lArrow->setVisible(offset > m_iconCellWidth / 2);
    m_rArrow->setVisible(static_cast<float>(m_iconTotalWidth - offset) >=
                         1.5f * static_cast<float>(m_iconCellWidth));
}
