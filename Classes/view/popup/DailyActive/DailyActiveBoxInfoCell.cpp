/*
 * Draws one entry on a strip of boxes, or the plain start of that strip when the id is empty. A
 * box keeps just its id and reads its state from DailyActiveController whenever it needs it, so
 * updateInfo can redraw it at init and again on each dailyQuestBoxInit notice. The state decides
 * glow, picture, scale and grey. A touch shrinks the picture, the release restores it, and a tap
 * then gives a hint for a claimed box or opens DailyActiveBoxInfoView for the others.
 */
#include "view/popup/DailyActive/DailyActiveBoxInfoCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DailyActiveController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "view/popup/DailyActive/DailyActiveBoxInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

namespace
{
constexpr float claimedScale = 0.8f;
constexpr float fullScale = 0.6f;
constexpr float pressedScale = 0.5f;
} // namespace

DailyActiveBoxInfoCell* DailyActiveBoxInfoCell::create(const std::string& id)
{
    return createWith<DailyActiveBoxInfoCell>(&DailyActiveBoxInfoCell::init, id);
}

bool DailyActiveBoxInfoCell::init(const std::string& id)
{
    loadLayout(this, "DailyActiveBoxInfoCell");
    setAnchorPoint({0.5f, 0.5f});
    m_btnTTF->setVisible(false);
    m_btnTTF->setString(localText("133107"));
    m_boxId = id;
    const bool isBox = !id.empty();
    m_particleNode->setVisible(isBox);
    m_spr->setVisible(isBox);
    m_pointTTF->setString(std::to_string(box().point));
    // The start returns before touches and the observer are set up, so it neither reacts to a
    // finger nor gets updateInfo.
    if (!isBox)
    {
        m_rewardSp->setVisible(false);
        m_pointTTF->setPositionX(-22);
        return true;
    }
    updateInfo(nullptr);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, DailyActiveController::dailyQuestBoxInit, &DailyActiveBoxInfoCell::updateInfo);
    return true;
}

bool DailyActiveBoxInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_particleNode, m_particleNode2, m_rewardSp, m_pointTTF, m_btnTTF, m_spr);
}

DailyActiveBoxInfo DailyActiveBoxInfoCell::box() const
{
    const auto& boxes = DailyActiveController::shared()->m_boxInfos;
    const auto found = boxes.find(wholeOf(m_boxId));
    // An id that the controller does not list yields a default-built info, so callers need no
    // check for a missing box.
    return found == boxes.end() ? DailyActiveBoxInfo() : found->second;
}

void DailyActiveBoxInfoCell::scaleBox(float onPhone)
{
    // The second value is twice the first: pressedScale gives 0.5 or 1.0.
    m_rewardSp->setScale(byScreen(onPhone, 2 * onPhone));
}

void DailyActiveBoxInfoCell::updateInfo(RefObject* /*unused*/)
{
    m_particleNode->removeAllChildren();
    m_particleNode2->removeAllChildren();
    m_btnTTF->setVisible(false);
    const int state = box().state;
    m_rewardSp->stopAllActions();
    if (state == DailyActiveBoxInfo::claimable)
    {
        addParticles(m_particleNode, {"Feedback_3", "Feedback_4"});
    }
    else
        playTimeline("Default");
    if (state == DailyActiveBoxInfo::claimed)
    {
        m_rewardSp->setDisplayFrame(CCLoadSprite::loadResource("quest_box.png"));
        scaleBox(claimedScale);
    }
    // Passing false for the other states also takes away the grey of an earlier closed state.
    CCCommonUtils::setSpriteGray(m_rewardSp, state == DailyActiveBoxInfo::closed);
}

bool DailyActiveBoxInfoCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_rewardSp, touch))
        return false;
    scaleBox(pressedScale);
    return true;
}

void DailyActiveBoxInfoCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 10;
    const bool isClaimed = box().state == DailyActiveBoxInfo::claimed;
    // Comes before the drag check, so a drag that opens nothing still undoes the pressed scale.
    scaleBox(isClaimed ? claimedScale : fullScale);
    if (movedDistance(touch) > dragDistance)
        return;
    if (isClaimed)
        hint("133192");
    else
        openPopup(DailyActiveBoxInfoView::create(m_boxId, getTag()));
}
