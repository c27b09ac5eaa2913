/*
 * Plays the announcement scene, moves its content up to make room for the buttons, and on a button
 * press flies the prize to its place. The end of the scene or an early tap leads to moveDownToTop,
 * and endShow then reveals the rest. The flight ends in closeSelf, which removes the panel and
 * runs the callback. That callback and the target point have to be set from outside before a
 * button is pressed.
 */
#include "view/popup/dragons/DragonGetUnLockTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

DragonGetUnLockTile* DragonGetUnLockTile::create()
{
    return createWith<DragonGetUnLockTile>(&DragonGetUnLockTile::init);
}

bool DragonGetUnLockTile::init()
{
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {1006});
    CCBLoadFile("SecDayDragonEggMB", this, this);
    CCCommonUtils::setButtonTitle(m_getBtn, localText("7100176"));
    m_tips->setString(localText("7100175"));
    m_hideNode->setVisible(false);
    m_mask->setVisible(false);
    SoundController::sharedSound()->playEffects("ui_buildfinish");
    // When the scene has played out, the panel settles by itself; without an animation manager a
    // tap is needed.
    if (AnimationManager* animation = getAnimationManager())
        animation->setAnimationCompletedCallback(this, &DragonGetUnLockTile::moveDownToTop);
    runAction(Sequence::create(DelayTime::create(1),
                               VoidCallback::create(this, &DragonGetUnLockTile::setBClickTrue)));
    touchesOnStage(this, -200, Swallow::no);
    return true;
}

bool DragonGetUnLockTile::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tips, m_clostBtn, m_getBtn, m_flyNode, m_hideNode, m_effNode, m_allContainer, m_mask);
}

ControlHandler DragonGetUnLockTile::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseBtnClick", &DragonGetUnLockTile::onCloseBtnClick)
        .does("onGetBtnClick", &DragonGetUnLockTile::onGetBtnClick);
}

Node* DragonGetUnLockTile::getGuideNode(const std::string& /*name*/)
{
    return m_getBtn;
}

bool DragonGetUnLockTile::hasSettled() const
{
    // The mask doubles as the state: init hides it and endShow shows it for good.
    return m_mask->isVisible();
}

void DragonGetUnLockTile::setCallBack(VoidCallback* callback)
{
    m_callback = callback;
}

// The scene

bool DragonGetUnLockTile::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (m_canClick)
        moveDownToTop();
    return true;
}

/** A tap on what lies dimmed behind it would lead the tutorial on below the panel. */
bool DragonGetUnLockTile::covers(Touch* /*touch*/)
{
    return isNodeVisible(m_mask) && GuideController::share()->isInTutorial();
}

void DragonGetUnLockTile::moveDownToTop()
{
    // The finished animation and any number of taps can all lead here. Without this guard each
    // would move the container up by another 180.
    if (m_isSettling)
        return;
    m_isSettling = true;
    m_allContainer->runAction(Sequence::create(MoveBy::create(0.8f, {0, 180}),
                                               VoidCallback::create(this, &DragonGetUnLockTile::endShow)));
    playTimeline("timeEnd", nullptr);
}

void DragonGetUnLockTile::endShow()
{
    addParticles(m_effNode, "MallBagLoop_", 3);
    m_hideNode->setVisible(true);
    m_mask->setVisible(true);
}

// The flight

void DragonGetUnLockTile::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    runGetAct();
}

void DragonGetUnLockTile::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    runGetAct();
}

void DragonGetUnLockTile::runGetAct()
{
    // The flight ends by running the callback, so it isn't started without one.
    if (!m_callback)
        return;
    m_effNode->setVisible(false);
    m_hideNode->setVisible(false);
    const Node* parent = m_flyNode->getParent();
    // MoveTo works in the coordinates of the parent, so the world point is converted first.
    const Point goal = parent ? parent->convertToNodeSpace(m_flyWorldPoint) : m_flyWorldPoint;
    // The move and the scaling run together for 0.4 seconds, and only then does the panel close.
    m_flyNode->runAction(Sequence::create(Spawn::create(MoveTo::create(0.4f, goal), ScaleTo::create(0.4f, 1)),
                                          VoidCallback::create(this, &DragonGetUnLockTile::closeSelf)));
}

void DragonGetUnLockTile::closeSelf()
{
    // Removing the panel runs cleanup, which clears m_callback, and may free the panel itself. The
    // local reference keeps the callback alive, and nothing after the removal touches a member.
    const CCSafeObject<VoidCallback> callback = m_callback;
    removeFromParent();
    callback->execute();
}

void DragonGetUnLockTile::cleanup()
{
    CCAniNode::cleanup();
    m_callback = nullptr; // it holds the display, which holds this panel
}
