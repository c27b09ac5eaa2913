/*
 * Shows rewards near the last touch for a few seconds, then lets them fly off and removes itself.
 * init loads the layout, chooses the place and registers the window with PopupViewController;
 * setData fills the grid from the stored rewards, and show puts the window on the notice layer and
 * starts its timed course. That course ends in removeSelf, which also takes back the registration.
 */
#include "view/popup/events/OpenBigTileReward.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/node/Layer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/RewardGrid.h"

OpenBigTileReward* OpenBigTileReward::create(ValueArray* rewards, const std::string& line)
{
    using Init = bool (OpenBigTileReward::*)(ValueArray*, const std::string&);
    // The header's using declaration brings in the base's init as well, so the cast has to name
    // the overload that is meant.
    return createWith<OpenBigTileReward>(static_cast<Init>(&OpenBigTileReward::init), rewards, line);
}

/** Without the base's, which dims and locks what lies behind. */
bool OpenBigTileReward::init(ValueArray* rewards, const std::string& line)
{
    m_rewards = rewards;
    m_line = line;
    CCBLoadFile("OpenBigTileReward", this, this);
    // Pairs with the call in the clean function, which passes true for the same "goods"; change
    // the two together.
    DynamicResourceController::getInstance()->loadNameTypeResource("goods", false);
    setCleanFunction([] { DynamicResourceController::getInstance()->loadNameTypeResource("goods", true); });
    touchesOnStage(this, 1, Swallow::yes);

    const Size window = Director::shared()->getWinSize();
    const float aboveTouch = PopupViewController::getInstance()->getTouchPoint().y + 140;
    // Normally 140 above the touch, but 140 below it near the upper edge. In a window 1136 high
    // the limit is 906: a touch at 500 gives 640, one at 800 gives 940 and so 660.
    setPosition(window.width / 2, aboveTouch > window.height - 230 ? aboveTouch - 280 : aboveTouch);
    PopupViewController::getInstance()->addPopOpenBigTileReward(this);
    m_tips->setString(localText("7100210"));
    return true;
}

bool OpenBigTileReward::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_rewardNode, m_touchNode, m_tips);
}

void OpenBigTileReward::show()
{
    constexpr int noticeTag = 19999;
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice))
        layer->addChild(this, 1000, noticeTag);
    // Starts flat and unfolds in 0.2 seconds, stays for 3, then folds to a tenth of its height in
    // 0.4. removeSelf thus runs after about 3.6 seconds.
    setScaleY(0);
    runAction(Sequence::create(EaseExponentialIn::create(ScaleTo::create(0.2f, 1, 1)), DelayTime::create(3),
                               EaseExponentialIn::create(ScaleTo::create(0.4f, 1, 0.1f)),
                               ObjectCallback::create(this, &OpenBigTileReward::removeSelf)));
}

void OpenBigTileReward::setData()
{
    RewardGrid grid;
    // Captives are written in the same colour as the other names.
    grid.captivesColor = grid.nameColor;
    grid.fill(m_rewardNode, m_rewards);
}

void OpenBigTileReward::removeSelf(RefObject* /*unused*/)
{
    // The flight and the hint use members of this window, so they come before it leaves its
    // parent, which may give up the last hold on it.
    PortActController::getInstance()->flyReward(m_rewards, true, false);
    CCCommonUtils::flyHint("", "", m_line);
    removeFromParent();
    PopupViewController::getInstance()->removeOpenBigTileReward(this);
}

bool OpenBigTileReward::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Refuses touches beside the window, so that swallowing doesn't keep them from what lies
    // behind.
    return isTouchInside(m_touchNode, touch);
}
