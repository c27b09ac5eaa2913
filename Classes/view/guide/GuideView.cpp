/*
 * Filters the player's taps during a tutorial step and shows the arrow, frame and speech that go
 * with it. addCover() sets m_holeRect, and while a cover is attached ccTouchBegan() measures taps
 * against it: the middle of the hole lets them through, elsewhere they are claimed and
 * ccTouchEnded() can send a made-up tap to the middle instead. Speech goes into m_plotLayer. Once
 * it has been read, the playOver notice reaches playPlotOver(), which clears the step and asks
 * GuideController for the next.
 */
#include "view/guide/GuideView.h"

#include "Ext/ArrowAni.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "engine/base/GLThread.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "engine/platform/View.h"
#include "view/guide/GuidePlotView.h"
#include "view/guide/GuideTips.h"
#include "view/guide/NewPlotView.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr int touchPriority = -99; // behind what people say
// Both are relative to m_plotLayer, which is added with the default order.
constexpr int belowPlots = -1;
constexpr int abovePlots = 1;
constexpr float followInterval = 0.05f;
/** What a tap on the target sets off has come by then, or was refused. */
constexpr float patience = 6;

/** Only the middle quarter of the hole lets touches through. */
Rect passZone(const Rect& hole)
{
    // A hole from x 100 with width 80 starts its zone at 100 + 30 = 130 and ends it at 150, evenly
    // round the middle at 140.
    return {hole.origin.x + hole.size.width * 3 / 8, hole.origin.y + hole.size.height * 3 / 8,
            hole.size.width / 4, hole.size.height / 4};
}
} // namespace

GuideView* GuideView::create()
{
    return createWith<GuideView>(&GuideView::init);
}

bool GuideView::init()
{
    m_plotLayer = Node::create();
    addChild(m_plotLayer);
    m_particleLayer = Node::create();
    addChild(m_particleLayer);
    m_tracker = Node::create();
    observeOnStage(this, playOver, &GuideView::playPlotOver, Missed::forget);
    observeOnStage(this, "popup_view_close", &GuideView::removeGuideView);
    observeOnStage(this, "clearArrow", &GuideView::removeGuideView);
    touchesOnStage(this, touchPriority, Swallow::yes);
    keysOnStage(this, this);
    return true;
}

void GuideView::onEnter()
{
    Node::onEnter();
    // The lock is set before the notice goes out, so whoever reacts to it finds the guide locked
    // already.
    GuideController::share()->setGuideLock(true);
    post(entered);
}

void GuideView::onExit()
{
    GuideController::share()->setGuideLock(false);
    post(left);
    // This ends both the following of a node and a pending giveUp(). Entering again does not
    // restart them.
    unscheduleAllSelectors();
    Node::onExit();
}

// The cover

/** Made and attached when it is needed first. */
RenderTexture* GuideView::cover()
{
    if (!m_cover)
    {
        // The size is settled once, when the cover is made. Without a parent the window's size has
        // to do.
        const Size size = getParent() ? getParent()->getContentSize() : Director::shared()->getWinSize();
        const int width = static_cast<int>(size.width);
        const int height = static_cast<int>(size.height);
        m_cover = RenderTexture::create(width, height);
        m_cover->getSprite()->setBlendFunc({});
        m_cover->clear(0, 0, 0, 0.6f);
        m_cover->setPosition(static_cast<float>(width) / 2, static_cast<float>(height) / 2);
    }
    if (!m_cover->getParent())
        addChild(m_cover, belowPlots);
    return m_cover;
}

bool GuideView::hasCover() const
{
    return m_cover && m_cover->isVisible() && m_cover->getParent();
}

/** Touches are told in whole points, and a hole may be too small for one. */
bool GuideView::isBlocking() const
{
    // A hole from x 10 with width 1 has its zone from 10.375 to 10.625. Its middle, 10.5, is cut
    // to 10 and misses the zone, so such a hole counts as none.
    const Point middle(std::trunc(m_holeRect.midX()), std::trunc(m_holeRect.midY()));
    const bool hasHole = m_holeRect.size.width > 0 && passZone(m_holeRect).containsPoint(middle);
    return m_swallowAll || (hasCover() && !hasHole);
}

// Brings back a cover that playPlotOver() has detached, this time above the speech. A later
// cover() leaves it at that height, since it has a parent again.
void GuideView::reattachCoverAbove()
{
    if (m_cover && !m_cover->getParent())
        addChild(m_cover, abovePlots);
}

// Going through cover() makes and attaches one if need be. So even an opacity of 0 starts the
// filtering of taps, because hasCover() asks for visibility and parent, not for opacity.
void GuideView::setModelLayerOpacity(int opacity)
{
    cover()->removeAllChildren();
    cover()->getSprite()->setOpacity(static_cast<uint8_t>(opacity));
}

// Unlike playPlotOver(), this lets go of the cover for good, and the next cover() makes a new one.
// Until then only m_swallowAll can hold taps back.
void GuideView::removeModelLayer()
{
    if (m_cover)
    {
        m_cover->removeAllChildren();
        m_cover->removeFromParent();
        m_cover = nullptr;
    }
    GuideController::share()->setGuideLock(false);
}

void GuideView::addCover(const Rect& hole, int frameType)
{
    m_holeRect = hole;
    // An empty side becomes 1, so that the checks for a width above 0 can tell that a hole was
    // set.
    if (m_holeRect.size.width == 0)
        m_holeRect.size.width = 1;
    if (m_holeRect.size.height == 0)
        m_holeRect.size.height = 1;
    // This call has to come first: it makes sure that m_cover exists and is attached, and the
    // lines below use m_cover directly.
    cover()->removeAllChildren();

    LayerColor* window = LayerColor::create({255, 255, 255, 255});
    window->setContentSize(m_holeRect.size);
    window->setPosition(m_holeRect.origin);
    // In OpenGL's terms the old picture is multiplied by one minus the window's alpha. The window
    // is opaque, so 0.6 × (1 - 1) leaves 0 inside the hole.
    window->setBlendFunc({0, 0x0303}); // nothing of the layer: it only takes away
    m_cover->begin();
    m_cover->drawNode(window);
    m_cover->end();
    m_cover->getSprite()->setOpacity(0);

    if (frameType == fire)
        drawFire(m_holeRect);
    else if (frameType == glow)
        drawGlow(m_holeRect);
}

// The frame

void GuideView::drawFire(const Rect& hole)
{
    const auto add =
        [this](const char* name, int number, float length, const Point& variance, const Point& place)
    {
        SelfParticle* flames = ParticleController::createParticle(name + std::to_string(number), {},
                                                                  static_cast<int>(length / 3));
        if (!flames)
            return;
        flames->setPositionVariance(variance);
        flames->setPosition(place);
        addParticleToBatch(flames);
    };
    const float width = hole.size.width;
    const float height = hole.size.height;
    const Point middle(hole.origin.x + width / 2, hole.origin.y + height / 2);
    // Each effect sits at the middle of its edge and spreads by half the edge to both sides. With
    // a hole from x 100 and width 80 that is 140 ± 40, from corner to corner.
    for (int i = 1; i <= 4; ++i)
    {
        for (const float y : {hole.origin.y, hole.origin.y + height - 7.5f})
            add("ShowFire_", i, width, {width / 2, 0}, {middle.x, y});
    }
    for (int i = 1; i <= 4; ++i)
    {
        for (const float x : {hole.origin.x, hole.origin.x + width})
            add("ShowFireUp_", i, height, {0, height / 2}, {x, middle.y});
    }
}

void GuideView::drawGlow(const Rect& hole)
{
    for (const char* name : {"yx_1", "yx_2"})
    {
        SelfParticle* ring = ParticleController::createParticle(name);
        if (!ring)
            continue;
        // The ring goes by the height alone: a hole 100 high gets a radius of 45, however wide it
        // is. Equal start and end radii keep the particles on the ring.
        const float radius = hole.size.height / 2 * 0.9f;
        ring->setStartRadius(radius);
        ring->setEndRadius(radius);
        ring->setPosition(hole.origin.x + hole.size.width / 2, hole.origin.y + hole.size.height / 2);
        addParticleToBatch(ring);
    }
}

void GuideView::addParticleToBatch(ParticleSystem* particle)
{
    m_particleBatches.add(particle, m_particleLayer);
}

// The arrow

void GuideView::setArrow(int frameType, const Point& corner, int width, int height, int side, bool /*unused*/)
{
    // The arrow is made once and kept. removeGuideView() only detaches it, which is why the parent
    // is checked again after play().
    if (!m_arrow)
    {
        m_arrow = ArrowAni::create(frameType, 0.1f);
        m_arrow->setVisible(false);
        m_plotLayer->addChild(m_arrow);
    }
    m_arrow->play(corner, width, height, side);
    if (!m_arrow->getParent())
        m_plotLayer->addChild(m_arrow);
    m_arrow->setVisible(side != 0 && side != -1);
    // Set for a hidden arrow too, since ccTouchEnded() needs it to act on the hole. It holds until
    // playPlotOver() clears it.
    m_arrowPlaced = true;
}

// Takes away just the arrow; cover, speech and m_arrowPlaced stay as they are. Without an arrow
// nothing happens.
void GuideView::removeGuideView(RefObject* /*unused*/)
{
    if (!m_arrow)
        return;
    m_arrow->stop();
    m_arrow->removeFromParent();
}

// Puts an empty node into the target and remembers where it lies in the world. The overlay is then
// shifted by however far that node has moved: from (100, 50) to (130, 50) gives a position of (30,
// 0). A target without a parent is ignored.
void GuideView::cutUpMoveByNode(Node* target)
{
    if (!m_tracker || !target || !target->getParent())
        return;
    m_tracker->removeFromParent();
    target->addChild(m_tracker);
    m_trackOrigin = m_tracker->convertToWorldSpace({});
    schedule(&GuideView::updateGuideViewPos, followInterval);
}

void GuideView::updateGuideViewPos(float /*unused*/)
{
    // Once the tracker has lost its parent the following stops, and the overlay stays where it was
    // last.
    if (m_tracker && m_tracker->getParent())
        setPosition(m_tracker->convertToWorldSpace({}) - m_trackOrigin);
    else
        unschedule(&GuideView::updateGuideViewPos);
}

// Touches

bool GuideView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // True claims the touch, and with Swallow::yes nothing behind the overlay gets it. False lets
    // it go on to the game.
    if (m_swallowAll)
        return true;
    if (!hasCover())
        return false;
    // While the target hangs in a parent, the touch is converted into the space of the overlay's
    // parent before it is compared with the hole.
    const Node* target = GuideController::share()->m_targetNode;
    const Point place = target && target->getParent() && getParent()
                            ? getParent()->convertToNodeSpace(touch->getLocation())
                            : touch->getStartLocation();
    if (!passZone(m_holeRect).containsPoint({std::trunc(place.x), std::trunc(place.y)}))
        return true;
    // Made-up taps come through here as well, so a tap beside the hole is counted when its
    // replacement arrives, not when it is claimed.
    GuideController* guide = GuideController::share();
    if (guide->m_clickCount < 0) // counted taps lead on by themselves
        scheduleOnce(&GuideView::giveUp, patience);
    guide->doClickCount();
    return false;
}

/** The tap has not ended the step: whatever kept it from that, the player must be able to see to it. */
void GuideView::giveUp(float /*unused*/)
{
    GuideController::share()->clearLock();
}

// Runs for touches that ccTouchBegan() has claimed. With m_swallowAll set, a made-up tap is
// claimed too and is recognised here by its id.
void GuideView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A made-up tap that was claimed itself would come back without end.
    if (m_arrowPlaced && touch->getID() != m_fakeTouchId && m_holeRect.size.width > 0)
        touchBeganDelay(0);
}

/** A tap on the middle of the hole. */
void GuideView::touchBeganDelay(float /*unused*/)
{
    // The view wants frame pixels with y counted from the top. With a window 640 wide and a frame
    // of 1280 by 1920 the scale is 2, so a middle at (100, 200) becomes x 200 and y 1920 - 400 =
    // 1520.
    View* view = Director::shared()->getOpenGLView();
    const Size frame = view->getFrameSize();
    const float scale = frame.width / Director::shared()->getWinSize().width;
    const float x = (m_holeRect.origin.x + m_holeRect.size.width / 2) * scale;
    const float y = frame.height - (m_holeRect.origin.y + m_holeRect.size.height / 2) * scale;
    m_fakeTouchId = static_cast<int>(lrand48());
    // The id is stored before posting, so that ccTouchEnded() knows it when the tap comes back.
    // The values are copied because the members may have changed by the time this runs.
    GLThread::post(
        [view, x, y, id = m_fakeTouchId]
        {
            view->touchesBegin(1, &id, &x, &y);
            view->touchesEnd(1, &id, &x, &y);
        });
}

// What people say

void GuideView::doPlot(const std::string& plotId, bool reattachCover)
{
    // An empty id returns before the cover is touched, so it does not bring the cover back either.
    if (plotId.empty())
        return;
    if (reattachCover)
        reattachCoverAbove();
    NewPlotView* plot = NewPlotView::create(plotId);
    plot->setPositionX((Director::shared()->getWinSize().width - plot->getContentSize().width) / 2);
    m_plotLayer->addChild(plot);
}

void GuideView::doPlot1(const std::string& plotId, bool reattachCover)
{
    if (plotId.empty())
        return;
    if (reattachCover)
        reattachCoverAbove();
    GuidePlotView* plot = GuidePlotView::create(plotId);
    m_plotLayer->addChild(plot);
    // This lays an unseen cover over the battle, so taps are filtered while the line is shown.
    if (plotId == GuidePlotView::endOfBattle)
        setModelLayerOpacity(0);
    else if (plotId == "3110113")
        plot->moveBy(0, 350);
    else if (plotId == "3110114")
        plot->moveBy(0, 210);
}

void GuideView::doTips(const std::string& tipsId)
{
    GuideTips* tips = tipsId.empty() ? nullptr : GuideTips::create(tipsId);
    if (tips)
        m_plotLayer->addChild(tips);
}

// Everything of the old step must be gone before next() is called, or what next() lays into
// m_plotLayer would be cleared with it.
void GuideView::playPlotOver(RefObject* /*unused*/)
{
    if (m_cover)
        m_cover->removeFromParent(false); // it may be needed again
    removeGuideView(nullptr);
    m_arrowPlaced = false;
    m_plotLayer->removeAllChildren();
    GuideController::share()->next();
}

Node* GuideView::getGuideNode()
{
    const auto& children = m_plotLayer->getChildren();
    // Only the first child is looked at. If that is an arrow, a tip or a GuidePlotView, the cast
    // gives null.
    auto* plot = children.empty() ? nullptr : dynamic_cast<NewPlotView*>(children.front());
    return plot ? plot->getGuideNode() : nullptr;
}
