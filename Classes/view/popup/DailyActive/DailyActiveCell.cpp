/*
 * Shows one task in the grid: title, points, progress, and either a lock or a finished mark.
 * setData may be called again with another task, so it first undoes everything the last one left
 * behind and then shows the lock, the unlocking animation or the mark. When a mark has dropped in,
 * aniComplete tells the enclosing DailyActiveView, which starts its flying points. A tap opens the
 * task's popup, or a tip while the task is locked.
 */
#include "view/popup/DailyActive/DailyActiveCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/QJDailyActiveNode.h"
#include "controller/DailyActiveController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/popup/DailyActive/DailyActiveItemInfoView.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/OnStage.h"

/** Also when something else lies on top of it by now. */
static DailyActiveView* windowOf(Node* cell)
{
    // Running out of parents leaves cell null, and the cast then returns null, so a cell outside
    // the window is no error.
    while (cell && !dynamic_cast<DailyActiveView*>(cell))
        cell = cell->getParent();
    return static_cast<DailyActiveView*>(cell);
}

static DailyActiveItemInfo taskOf(const std::string& id)
{
    const auto& tasks = DailyActiveController::shared()->m_itemInfos;
    const auto found = tasks.find(id);
    return found == tasks.end() ? DailyActiveItemInfo() : found->second;
}

DailyActiveCell* DailyActiveCell::create(const std::string& id)
{
    return createWith<DailyActiveCell>(&DailyActiveCell::init, id);
}

bool DailyActiveCell::init(const std::string& id)
{
    loadLayout(this, "DailyactiveViewCell");
    // Has to happen before setData, which may already start doAniAction and move these children
    // away from their layout places.
    for (const Node* child : m_completeNode->getChildren())
        m_markPlaces.push_back(child->getPosition());
    setData(id);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DailyActiveCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgIcon, m_icon, m_ttfBg, m_titleTTF, m_numTTF, m_comTTF, m_levelTTF, m_lockNode,
                 m_completeNode, m_spineNode, m_ownNode);
}

void DailyActiveCell::setData(const std::string& id)
{
    m_itemId = id;
    const DailyActiveItemInfo task = taskOf(id);
    m_titleTTF->setString(task.name);
    // Undoes the squeeze of an earlier, longer title before the new one is measured.
    m_titleTTF->setScaleY(1);
    const float highest = byScreen(60, 110);
    const float height = m_titleTTF->getShownSize().height;
    // Only the height is squeezed: with a limit of 60, a title 80 high gets a vertical scale of
    // 0.75.
    if (height > highest)
        m_titleTTF->setScaleY(highest / height);
    m_levelTTF->setString("+" + std::to_string(task.point));
    // The share is capped at 1 and a task without a total counts as 0: 1 of 4 gives 25%, 5 of 4
    // gives 100%.
    const float done =
        task.totalTimes > 0
            ? std::min(1.f, static_cast<float>(task.times) / static_cast<float>(task.totalTimes))
            : 0;
    m_numTTF->setString(CCCommonUtils::format("%.0f", done * 100) + "%");
    m_comTTF->setString(localText("133109"));
    m_icon->setDisplayFrame(CCLoadSprite::loadResource(task.icon));
    CCCommonUtils::setSpriteMaxSize(m_icon, byScreen(144, 230), true);

    // Everything below only switches things on, so the old state has to be gone first.
    forgetLastTask();
    // A locked or freshly unlocked task returns here and never reaches the finished mark.
    if (task.locked || task.justUnlocked)
    {
        showLock(task.justUnlocked);
        return;
    }
    m_completeNode->setVisible(task.hasCom);
    if (task.isAnnounced())
        doAniAction();
}

/** Its marks, also those that were still on their way. */
void DailyActiveCell::forgetLastTask()
{
    for (size_t i = 0; i < m_markPlaces.size(); ++i)
    {
        // Places and children are matched by index, so the mark must keep the number and order of
        // children it had in init.
        Node* child = m_completeNode->getChildren()[i];
        child->stopAllActions();
        child->setPosition(m_markPlaces[i]);
        if (ColorProtocol* coloured = child->asColored())
            coloured->setOpacity(255);
    }
    m_completeNode->setVisible(false);
    m_lockNode->setVisible(false);
    m_spineNode->setVisible(false);
    m_spineNode->removeAllChildren();
    setGray(false);
}

void DailyActiveCell::setGray(bool gray)
{
    for (Sprite* sprite : {m_bgIcon.getObject(), m_icon.getObject(), m_ttfBg.getObject()})
    {
        if (sprite)
            CCCommonUtils::setSpriteGray(sprite, gray);
    }
}

void DailyActiveCell::showLock(bool justUnlocked)
{
    setGray(true);
    // During the unlocking animation the lock stays hidden, because the spine node is shown in its
    // place.
    m_lockNode->setVisible(!justUnlocked);
    if (!justUnlocked)
    {
        for (Node* child : m_lockNode->getChildren())
        {
            if (auto* sprite = dynamic_cast<Sprite*>(child))
                CCCommonUtils::setSpriteGray(sprite, true);
        }
        return;
    }
    // Cleared in the controller's map, not in the copy that setData holds, so that the next
    // setData does not play the opening again.
    DailyActiveController::shared()->m_itemInfos[m_itemId].justUnlocked = false;
    QJDailyActiveNode* opening = QJDailyActiveNode::create();
    // The grey set above stays until the animation calls spineCallBack.
    opening->setSpineState("", 0, false, VoidCallback::create(this, &DailyActiveCell::spineCallBack), 1);
    opening->setAnchorPoint({0.5f, 0.5f});
    opening->setScale(0.85f);
    m_spineNode->setVisible(true);
    m_spineNode->addChild(opening);
}

void DailyActiveCell::spineCallBack()
{
    setGray(false);
    m_lockNode->setVisible(false);
    m_spineNode->setVisible(false);
}

/** The mark drops in. */
void DailyActiveCell::doAniAction()
{
    for (Node* child : m_completeNode->getChildren())
    {
        ColorProtocol* coloured = child->asColored();
        if (!coloured)
            continue;
        // Starts transparent and 100 higher, then falls back while fading in: a child at y 20
        // jumps to 120 and is at 20 again after one second.
        coloured->setOpacity(0);
        child->moveBy(0, 100);
        // Every coloured child has its own callback, so one cell can report several times;
        // cellCallBack ignores the repeats.
        child->runAction(Sequence::create(Spawn::create(MoveBy::create(1, {0, -100}), FadeIn::create(1)),
                                          VoidCallback::create(this, &DailyActiveCell::aniComplete)));
    }
}

void DailyActiveCell::aniComplete()
{
    if (DailyActiveView* view = windowOf(this))
        view->cellCallBack();
}

// Touches: only where the window's grid is seen, and while nothing lies above it

Node* DailyActiveCell::getParentPanel()
{
    // Asks for the popup on top, unlike windowOf, so a cell takes no touches while another popup
    // covers the window.
    auto* view = dynamic_cast<DailyActiveView*>(PopupViewController::getInstance()->getCurrentPopupView());
    return view ? view->m_listNode.getObject() : nullptr;
}

bool DailyActiveCell::isTouched(Touch* touch)
{
    Node* panel = getParentPanel();
    // The panel is tested as well because a scrolled cell can reach beyond the visible part of the
    // list.
    return panel && isTouchInside(panel, touch) && isTouchInside(m_bgIcon, touch);
}

bool DailyActiveCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouched(touch))
        return false;
    m_ownNode->setScale(0.9f);
    return true;
}

void DailyActiveCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 10;
    // Restored before the checks, so the cell does not stay shrunk after a drag.
    m_ownNode->setScale(1);
    // Tested again on release, since the finger or the top popup may have changed since the touch
    // began.
    if (movedDistance(touch) > dragDistance || !isTouched(touch))
        return;
    const DailyActiveItemInfo task = taskOf(m_itemId);
    PopupBaseView* popup = nullptr;
    if (task.locked)
        popup = TipsView::create(localText("133108", {std::to_string(task.accept1)}),
                                 static_cast<int>(HorizontalAlignment::center));
    else
        popup = DailyActiveItemInfoView::create(m_itemId);
    openPopup(popup);
}
