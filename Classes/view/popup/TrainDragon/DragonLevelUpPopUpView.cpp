/*
 * Shows what a dragon gained with its new level, and plays a change of picture if the level
 * brought a new shape. create just builds the layout; setDate must follow to fill the labels. It
 * compares the table rows of the new level and the one before it, and may add a
 * DragonLevelUpEffect, which a timer removes after two seconds. The popup closes through its own
 * touch handling on the confirm button.
 */
#include "view/popup/TrainDragon/DragonLevelUpPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/TrainDragon/DragonKind.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

// Lets removeLevelupEff find out whether the effect is still there.
static constexpr int effectTag = 1;

DragonLevelUpPopUpView* DragonLevelUpPopUpView::create()
{
    return createWith<DragonLevelUpPopUpView>(&DragonLevelUpPopUpView::init);
}

bool DragonLevelUpPopUpView::init()
{
    useSheets(this, {1007, 104});
    PopupBaseView::init();
    loadLayout(this, "DragonDetailCell", Director::shared()->getWinSize());
    // Touches are not swallowed, so other receivers can get them as well.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DragonLevelUpPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_hpLabel, m_hpAddLabel, m_atkLabel, m_atkAddLabel, m_defLabel, m_defAddLabel, m_lvLabel,
                 m_shapeLabel, m_confirmBtn, m_spriteNode);
}

// If there is no row for the level before, its forces are 0 and the gain equals the full value.
// Attack and defence use the same soldier totals for both levels, so their gain comes from the
// forces alone. With an attack total of 500, going from 1000 to 1200 forces turns 125 into 150 and
// shows "+ 25".
void DragonLevelUpPopUpView::setDate(TrainDragonInfo info)
{
    const DragonLevel level(info.level);
    const DragonLevel former(info.level - 1);
    const DragonKind kind(info.itemid);
    const auto show = [](CCLabelQJ* value, CCLabelQJ* gain, double now, double before)
    {
        value->setString(CC_ITOA(now));
        gain->setString(std::string("+ ") + CC_ITOA(now - before));
    };
    show(m_hpLabel.operator->(), m_hpAddLabel.operator->(), level.forces, former.forces);
    show(m_atkLabel.operator->(), m_atkAddLabel.operator->(), kind.attackWith(level.forces),
         kind.attackWith(former.forces));
    show(m_defLabel.operator->(), m_defAddLabel.operator->(), kind.defenceWith(level.forces),
         kind.defenceWith(former.forces));
    m_lvLabel->setString(localText("180000") + "." + std::to_string(info.level));
    m_shapeLabel->setString(localText(kind.name));
    CCCommonUtils::setButtonTitle(m_confirmBtn, localText("110031"));

    // No effect when the level before has the same shape. If that level has no row there is
    // nothing to compare, and the shape counts as new.
    if (former.exists && former.shape == level.shape)
        return;
    // The old picture is taken as one shape below the new one: reaching shape 3 goes from the
    // picture of shape 2 to that of shape 3.
    DragonLevelUpEffect* effect =
        DragonLevelUpEffect::create(kind.pictureOf(level.shape - 1), kind.pictureOf(level.shape));
    m_spriteNode->addChild(effect, 0, effectTag);
    scheduleOnce(&DragonLevelUpPopUpView::removeLevelupEff, 2);
}

void DragonLevelUpPopUpView::removeLevelupEff(float /*delay*/)
{
    // Empties the whole node, not just the effect, but does so only while the effect is among its
    // children.
    if (m_spriteNode->getChildByTag(effectTag))
        m_spriteNode->removeAllChildren();
}

// Claims just those touches that start on the button. As the end is tested too, sliding off the
// button before letting go leaves the popup open.
bool DragonLevelUpPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_confirmBtn, touch);
}

void DragonLevelUpPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_confirmBtn, touch))
        closeSelf();
}

// The new shape

DragonLevelUpEffect* DragonLevelUpEffect::create(const std::string& oldPicture, const std::string& newPicture)
{
    return createWith<DragonLevelUpEffect>(
        static_cast<bool (DragonLevelUpEffect::*)(const std::string&, const std::string&)>(
            &DragonLevelUpEffect::init),
        oldPicture, newPicture);
}

bool DragonLevelUpEffect::init(const std::string& oldPicture, const std::string& newPicture)
{
    // The layout has to come first: it binds the two sprites that are given their pictures next.
    // The timeline starts last, when both pictures are in place.
    loadLayout(this, "longjinjie", Director::shared()->getWinSize());
    m_dragon1Spr->initWithSpriteFrame(CCLoadSprite::loadResource(oldPicture + ".png"));
    m_dragon2Spr->initWithSpriteFrame(CCLoadSprite::loadResource(newPicture + ".png"));
    playTimeline("upgrade");
    return true;
}

bool DragonLevelUpEffect::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_dragon1Spr, m_dragon2Spr);
}
