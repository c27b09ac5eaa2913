/*
 * Rolls one line of text, with an icon before it if wanted, through a clipped window a set number
 * of times. The icon and the label sit in one container, and only that container moves. Its way is
 * the window's width plus the line's, which gives both the end points and the time of a roll. A
 * callback after each roll counts it and removes the node after the last.
 */
#include "view/guiExt/FlyRollingText.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace
{
constexpr float iconRoom = 80;
constexpr int iconSheet = 208;

// When the frame is not at hand, the common sheet is switched on just while the sprite is made and
// off again right after.
Sprite* createIcon(const std::string& name)
{
    if (CCLoadSprite::getSF(name))
        return CCLoadSprite::createSprite(name);
    CCLoadSprite::doResourceByCommonIndex(iconSheet, true);
    Sprite* icon = CCLoadSprite::createSprite(name);
    CCLoadSprite::doResourceByCommonIndex(iconSheet, false);
    return icon;
}
} // namespace

FlyRollingText* FlyRollingText::create(const std::string& text, float width, float fontSize,
                                       const Color3B& color, float speed, int repeatCount,
                                       const std::string& iconName)
{
    return createWith<FlyRollingText>(&FlyRollingText::init, text, width, fontSize, color, speed, repeatCount,
                                      iconName);
}

bool FlyRollingText::init(const std::string& text, float width, float fontSize, const Color3B& color,
                          float speed, int repeatCount, const std::string& iconName)
{
    m_width = width;
    m_speed = speed;
    m_repeatCount = repeatCount;

    std::string line = text;
    // The label has to stay on one line, as its width decides the length of the roll. Nothing is
    // put in place of a break: "a\nb" becomes "ab".
    std::erase(line, '\n');
    CCLabelQJTTF* label = CCLabelQJTTF::create(line, fontSize);
    label->setColor(color);
    label->setAnchorPoint({0, 0});
    m_lineSize = label->getContentSize();
    m_container = Node::create();
    m_container->addChild(label);
    if (!iconName.empty())
    {
        Sprite* icon = createIcon(iconName);
        // No taller than the text, and never above 80. The icon's right edge lies at 72 and the
        // text begins at 80, which leaves a gap of 8.
        CCCommonUtils::setSpriteMaxSize(icon, static_cast<int>(std::min(iconRoom, m_lineSize.height)));
        icon->setAnchorPoint({1, 0});
        icon->setPosition(iconRoom - 8, 0);
        m_container->addChild(icon);
        label->setPositionX(iconRoom);
        // The icon counts as part of the line; otherwise the roll would end with the tail of the
        // text still in the window.
        m_lineSize.width += iconRoom;
    }

    CCClipNode* clip = CCClipNode::create(static_cast<int>(width), static_cast<int>(m_lineSize.height));
    clip->setPosition(-width / 2, -m_lineSize.height / 2);
    clip->addChild(m_container);
    addChild(clip);
    rollText();
    return true;
}

/** Enters where reading begins: at the right, in Arabic at the left. */
void FlyRollingText::rollText()
{
    // A line of 280 points in a window of 320 goes from 320 to -280. That is 600 points, or 10
    // seconds at a speed of 60.
    Point from(m_width, 0);
    Point to(-m_lineSize.width, 0);
    if (LocalController::shared()->getLanguageFileName() == "ar")
        std::swap(from, to);
    m_container->runAction(
        RepeatForever::create(Sequence::create(Place::create(from), MoveTo::create(timeOfOneRoll(), to),
                                               VoidCallback::create(this, &FlyRollingText::stopAction))));
}

void FlyRollingText::stopAction()
{
    // With a repeat count of 0 the counter is already 1 at the first check and has passed it, so
    // the rolling goes on.
    if (++m_rollsDone != m_repeatCount)
        return;
    m_container->stopAllActions();
    removeFromParent();
}
