/*
 * Shows a short text in a bubble with an arrow, either from a layout file with a given arrow
 * place, or built in code with a bubble sized to its text. In the second form a change of text
 * measures the label, resizes the bubble and lays out all parts again, the touch area included.
 * The tip can also blink, and swap its text at random while it is hidden; this takes two separate
 * loops of actions that stay in step only because their periods are equal.
 */
#include "view/popup/alliance/AllianceIntroTip.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace
{
constexpr float fadeTime = 0.3f;
// Marks the loop that changes the text, so that a later call can find and replace it.
constexpr int changeTextTag = 1;
} // namespace

// The direction and the text are set before initAutoAdjust because it reads both. A width of 0 or
// less lets the bubble fit the text; a positive one fixes the bubble's width and wraps the text.
AllianceIntroTip* AllianceIntroTip::createAutoAdjust(AllianceIntroTip_Direction direction,
                                                     const std::string& text, int width, int arrowOffset)
{
    auto* tip = new AllianceIntroTip;
    tip->autorelease();
    tip->m_direction = direction;
    tip->m_text = text;
    return tip->initAutoAdjust(width, arrowOffset) ? tip : nullptr;
}

AllianceIntroTip* AllianceIntroTip::create(bool arrowUp, const Point& arrowPoint, const std::string& text)
{
    auto* tip = new AllianceIntroTip;
    tip->autorelease();
    tip->m_arrowUp = arrowUp;
    tip->m_arrowPoint = arrowPoint;
    tip->m_text = text;
    return tip->init() ? tip : nullptr;
}

bool AllianceIntroTip::init()
{
    loadLayout(this, "AllianceIntroTip");
    m_tip->setString(m_text);
    m_arrow->setRotation(m_arrowUp ? 90 : -90);
    m_arrow->setPosition(m_arrowPoint);
    return true;
}

bool AllianceIntroTip::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bg, m_arrow, m_tip);
}

// The order of adding is the order of drawing: the arrow lies over the bubble, and the text over
// both.
bool AllianceIntroTip::initAutoAdjust(int width, int arrowOffset)
{
    m_touchNode = Node::create();
    addChild(m_touchNode);
    m_bg = CCLoadSprite::createScale9Sprite("feedback_head.png");
    m_bg->setInsets({30, 30, 30, 30});
    m_bg->setAnchorPoint({0.5f, 0.5f});
    addChild(m_bg);
    m_arrow = CCLoadSprite::createSprite("feedback_head1.png");
    addChild(m_arrow);
    m_tip = CCLabelQJ::create(m_text);
    m_tip->setColor({108, 58, 25});
    m_tip->setAnchorPoint({0.5f, 0.5f});
    addChild(m_tip);

    // A text of 200 by 30 without a width gives a bubble of 245 by 75. With a width of 300 the
    // text wraps at 270, and if it is then 60 high the bubble is 300 by 80. The wrapping width
    // must be set before the label is measured.
    if (width <= 0)
    {
        m_tip->setAlignment(HorizontalAlignment::center);
        const Size text = m_tip->getShownSize();
        m_bg->setContentSize({text.width + 45, text.height + 45});
    }
    else
    {
        const auto wide = static_cast<float>(width);
        m_tip->setDimensions({wide - 30, 0});
        m_bg->setContentSize({wide, m_tip->getShownSize().height + 20});
    }
    // The offset slides the arrow along the side of the bubble it sits on. autoAjustLayout turns
    // and mirrors the arrow but does not move it, so the offset outlives a change of text.
    const auto offset = static_cast<float>(arrowOffset);
    if (m_direction == tipLeft || m_direction == tipRight)
        m_arrow->setPositionY(offset);
    else
        m_arrow->setPosition(offset, -5);
    autoAjustLayout();
    m_isAutoAdjust = true;
    return true;
}

// The arrow stays near the origin and the bubble is moved away from it, overlapping a little so
// that no gap shows. With an arrow of 40 by 20 and a bubble of 200 by 80, the centre of the bubble
// goes to 42 above, or 115 to the left.
void AllianceIntroTip::autoAjustLayout()
{
    const Size bubble = m_bg->getContentSize();
    const Size arrow = m_arrow->getContentSize();
    const float above = 0.35f * arrow.height + 0.5f * bubble.height - 5;
    const struct
    {
        float arrowRotation;
        Point arrowScale;
        Point bubblePlace;
    } layouts[] = {{0, {1, 1}, {0, above}},
                   {180, {-1, 1}, {0, -above}},
                   {-90, {-1, 1}, {-(0.5f * arrow.width + 0.5f * bubble.width - 5), 0}},
                   {-90, {1, -1}, {0.3f * arrow.width + 0.5f * bubble.width - 5, 0}}};
    // The direction is the index into the table, so its rows must keep the order of the enum. A
    // value outside the range is laid out as tipAbove.
    const bool known = m_direction >= tipAbove && m_direction <= tipRight;
    const auto& layout = layouts[known ? m_direction : tipAbove];

    m_arrow->setRotation(layout.arrowRotation);
    m_arrow->setScale(layout.arrowScale.x, layout.arrowScale.y);
    m_bg->setPosition(layout.bubblePlace);
    m_tip->setPosition(layout.bubblePlace);
    if (m_direction == tipLeft || m_direction == tipRight)
        setContentSize({bubble.width + arrow.width, bubble.height});
    else
        setContentSize({bubble.width, bubble.height + arrow.height});
    refreshTouchNode();
}

// The bubble is placed by its centre and the touch node by its lower left corner, hence the half
// size taken off. A bubble of 200 by 80 at (0, 42) gives (-100, 2).
void AllianceIntroTip::refreshTouchNode()
{
    const Size bubble = m_bg->getContentSize();
    m_touchNode->setContentSize(bubble);
    m_touchNode->setPosition(m_bg->getPosition() - Point(bubble.width / 2, bubble.height / 2));
}

// In a tip from the layout file only the text changes and the bubble keeps its size.
void AllianceIntroTip::setText(const std::string& text)
{
    m_tip->setString(text);
    if (!m_isAutoAdjust)
        return;
    const Size size = m_tip->getShownSize();
    m_bg->setContentSize({size.width + 45, size.height + 45});
    autoAjustLayout();
}

void AllianceIntroTip::setAnimationAndPlay(int hiddenSeconds, int shownSeconds)
{
    m_hiddenSeconds = hiddenSeconds;
    m_shownSeconds = shownSeconds;
    playAnimation();
}

// An action runs on a single node, so each part gets a loop of its own; started together, they
// fade together. Shown for 5 and hidden for 3 seconds, one round takes 8.6 with the two fades.
void AllianceIntroTip::playAnimation()
{
    for (Node* part : partsOf(m_arrow, m_bg, m_tip))
    {
        part->stopAllActions();
        part->runAction(RepeatForever::create(Sequence::create(
            DelayTime::create(static_cast<float>(m_shownSeconds)), FadeOut::create(fadeTime),
            DelayTime::create(static_cast<float>(m_hiddenSeconds)), FadeIn::create(fadeTime))));
    }
}

void AllianceIntroTip::setAutoChangeText(const std::vector<std::string>& keys, int hiddenSeconds,
                                         int shownSeconds)
{
    m_keys = keys;
    changeText();
    setAnimationAndPlay(hiddenSeconds, shownSeconds);

    // Changes while the bubble is hidden.
    const float afterFade = fadeTime + 1;
    // With 5 seconds shown and 3 hidden, the bubble is gone from 5.3 to 8.3 and the text changes
    // at 6.3. The last delay of 2.3 fills the round up to 8.6, the same as in playAnimation. This
    // needs at least 1 hidden second; with 0 the delay is cut off at 0 and the two loops drift
    // apart.
    auto* change = RepeatForever::create(Sequence::create(
        DelayTime::create(static_cast<float>(shownSeconds) + afterFade),
        VoidCallback::create(this, &AllianceIntroTip::changeText),
        DelayTime::create(std::max(0.f, static_cast<float>(hiddenSeconds) + 2 * fadeTime - afterFade))));
    // This loop runs on the tip itself, so playAnimation, which stops only the actions of the
    // parts, does not end it. Without this a second call would leave two loops changing the text.
    stopActionByTag(changeTextTag);
    change->setTag(changeTextTag);
    runAction(change);
}

bool AllianceIntroTip::isTouched(Touch* touch) const
{
    return isNodeVisible(m_bg) && isTouchInside(m_touchNode, touch);
}

void AllianceIntroTip::changeText()
{
    if (m_keys.empty())
        return;
    // Draws from a range a thousand times as wide and divides: with 3 keys a draw of 2417 gives
    // index 2, and the highest, 2999, does too. The same key may come up twice in a row.
    const int count = static_cast<int>(m_keys.size());
    setText(localText(m_keys[CCMathUtils::getRandomInt(0, count * 1000 - 1) / 1000]));
}

void AllianceIntroTip::onExit()
{
    // Without keys changeText does nothing, so the text stays as it is from here on. A tip that
    // comes back on stage needs a new call of setAutoChangeText to blink and change again.
    m_keys.clear();
    for (Node* part : partsOf(m_arrow, m_bg, m_tip))
        part->stopAllActions();
    Node::onExit();
}
