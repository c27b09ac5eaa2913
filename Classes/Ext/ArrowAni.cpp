/*
 * Shows an arrow that bounces at one side of a target, with an optional frame round that target.
 * The frame mode given at creation decides what init builds; each play then places frame and arrow
 * anew and starts an endless move between two points. Calls to stop end that move but leave both
 * pictures on stage.
 */
#include "Ext/ArrowAni.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

namespace
{
constexpr int usualLength = 100;   // of a target that tells no size
constexpr float circleWidth = 128; // of the round frame as laid out
constexpr float bounce = 50;       // points
constexpr float bounceTime = 0.5f; // one way

bool isOnLargeScreen()
{
    return isHD() && CCCommonUtils::getIsHDViewPort();
}
} // namespace

ArrowAni* ArrowAni::create(int frameMode, float)
{
    auto* arrow = new ArrowAni(frameMode);
    if (arrow->init())
    {
        arrow->autorelease();
        return arrow;
    }
    arrow->release();
    return nullptr;
}

ArrowAni::ArrowAni(int frameMode) : m_frameMode(frameMode) {}

ArrowAni::~ArrowAni() = default;

bool ArrowAni::init()
{
    if (m_frameMode == rectangle)
        m_frame = CCLoadSprite::createScale9Sprite("rect.png");
    else if (m_frameMode == circle)
    {
        m_frame = Node::create();
        CCBLoadFile("yuanxingtexiaokuang", m_frame, nullptr);
    }
    // Without a frame mode, or with an unknown one, there is no frame, so play asks for it as
    // well.
    if (m_frame)
        addChild(m_frame);

    m_arrow = CCLoadSprite::createSprite("guide_arrow_new.png");
    addChild(m_arrow);
    if (isOnLargeScreen())
        m_arrow->setScale(2);
    return true;
}

void ArrowAni::play(const Point& corner, int width, int height, int side)
{
    // A side of 0 or less counts as below; one greater than 4 reaches the default case and hides
    // the arrow.
    m_side = std::max<int>(side, below);
    m_corner = corner;
    width = width ? width : usualLength;
    height = height ? height : usualLength;
    // Integer halves: a width of 75 gives 37, not 37.5.
    const Point middle(static_cast<float>(width / 2), static_cast<float>(height / 2)); // whole points
    // The former bounce must end first, or two endless moves would pull the arrow between
    // different points.
    stop();

    if (m_frame)
    {
        // Placed before the switch moves m_corner, which makes room for the arrow only.
        m_frame->setPosition(m_corner + middle);
        if (m_frameMode == rectangle)
            m_frame->setContentSize(Size(static_cast<float>(width), static_cast<float>(height)));
        else
            m_frame->setScale(static_cast<float>(width) / circleWidth);
    }

    const Size arrow = m_arrow->getContentSize();
    // The content size leaves out the arrow's own scale, so the doubled arrow needs half its
    // height more as distance.
    const float further = isOnLargeScreen() ? arrow.height / 2 : 0;
    float rotation = 0;
    Point far; // where it starts and returns to
    Point near;
    switch (m_side)
    {
    case below:
        m_corner.y -= further;
        // With an arrow 80 high and the corner at y 200, near is at 160 and far at 110, without
        // the extra distance for large screens.
        near = m_corner + Point(middle.x, -arrow.height / 2);
        far = near - Point(0, bounce);
        break;
    case above:
        m_corner.y += further;
        rotation = 180;
        near = m_corner + Point(middle.x, arrow.height / 2 + static_cast<float>(height));
        far = near + Point(0, bounce);
        break;
    case right:
        m_corner.x += further;
        rotation = -90;
        // Right and left start at the point closer to the target and bounce outwards, the reverse
        // of below and above.
        far = m_corner + Point(middle.x + arrow.width, middle.y);
        near = far + Point(bounce, 0);
        break;
    case left:
        m_corner.x -= further;
        rotation = 90;
        far = m_corner + Point(-arrow.width / 2, middle.y);
        near = far - Point(bounce, 0);
        break;
    default:
        m_arrow->setVisible(false);
        return;
    }
    // An earlier call with an unknown side may have hidden it.
    m_arrow->setVisible(true);
    m_arrow->setRotation(rotation);
    m_arrow->setPosition(far);
    m_arrow->runAction(RepeatForever::create(
        Sequence::create({MoveTo::create(bounceTime, near), MoveTo::create(bounceTime, far)})));
}

void ArrowAni::stop()
{
    m_arrow->stopAllActions();
}
