/*
 * Lays pages side by side in a layer that moves as a whole: page i stands at i times the pitch,
 * and the layer goes to minus that to show it. A touch becomes a slide once it has moved far
 * enough sideways; the layer then follows the finger, and the end of the touch picks a page.
 * moveToPage glides there and tells the delegate on arrival, while selectPage jumps and tells
 * nobody. Both change m_currentScreen at once, not when the movement ends.
 */
#include "Ext/GUI/CCScrollLayer.h"

#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float moveSeconds = 0.3f;
// Lets a new move, a jump or a slide stop the running page move without touching other actions of
// the layer.
constexpr int moveTag = 0x5c7a9e;
constexpr float dotRadius = 2;
constexpr float dotDistance = 8;

// The parts run from 0 to 255 here, not from 0 to 1: 300 becomes 255, and 0.5 becomes 0.
Color4B bytesOf(const Color4F& color)
{
    const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.f, 255.f)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

/** Standing on a corner. */
Quad dotAt(const Point& centre, const Color4B& color)
{
    Quad dot;
    dot.bottomLeft = {centre.x - dotRadius, centre.y, 0, color, 0, 0};
    dot.bottomRight = {centre.x, centre.y - dotRadius, 0, color, 0, 0};
    dot.topLeft = {centre.x, centre.y + dotRadius, 0, color, 0, 0};
    dot.topRight = {centre.x + dotRadius, centre.y, 0, color, 0, 0};
    return dot;
}
} // namespace

CCScrollLayer* CCScrollLayer::nodeWithLayers(ValueArray* pages, float widthOffset)
{
    return createWith<CCScrollLayer>(&CCScrollLayer::initWithLayers, pages, widthOffset);
}

bool CCScrollLayer::initWithLayers(ValueArray* pages, float widthOffset)
{
    Layer::init();
    // An empty list is logged but accepted, as pages can be added later; only null makes the setup
    // fail.
    if (!pages || pages->count() == 0)
        LOG_ERROR("%s function:%s line:%d", "Ext/GUI/CCScrollLayer", "initWithLayers", __LINE__);
    if (!pages)
        return false;
    setTouchMode(TouchMode::oneByOne);
    setTouchPriority(1);
    // Others can get the same touch too, until a slide begins and takes it from them if
    // m_stealsTouches is set.
    setSwallowsTouches(false);
    setTouchEnabled(true);
    m_marginOffset = Director::shared()->getWinSize().width;
    m_indicatorPosition = {getContentSize().width * 0.5f, std::ceil(getContentSize().height / 8)};
    m_widthOffset = widthOffset;
    // A list of its own, so that adding and removing pages leaves the caller's array as it was.
    m_pages = ValueArray::create();
    m_pages->addAll(pages);
    updatePages();
    return true;
}

int CCScrollLayer::getTotalScreens() const
{
    return m_pages ? m_pages->count() : 0;
}

float CCScrollLayer::pitch() const
{
    // A width of 480 and an offset of 80 put the pages 400 apart.
    return getContentSize().width - m_widthOffset;
}

void CCScrollLayer::updatePages()
{
    for (int i = 0; i < getTotalScreens(); ++i)
    {
        auto* page = dynamic_cast<Node*>(m_pages->get(i));
        if (!page)
            break;
        page->setAnchorPoint({0, 0});
        page->setContentSize(Director::shared()->getWinSize());
        page->setPosition(static_cast<float>(i) * pitch(), 0);
        // Pages from an earlier call already have a parent and are only placed again.
        if (!page->getParent())
            addChild(page);
    }
}

void CCScrollLayer::addPage(Layer* page)
{
    addPage(page, getTotalScreens());
}

// A place outside the list is moved to its nearest end. The current number stays, not the page:
// with page 1 shown, an insertion at 0 brings the former page 0 into view.
void CCScrollLayer::addPage(Layer* page, int at)
{
    if (!page || !m_pages)
        return;
    m_pages->insert(std::clamp(at, 0, getTotalScreens()), page);
    updatePages();
    moveToPage(m_currentScreen);
}

void CCScrollLayer::removePage(Layer* page)
{
    if (!m_pages || !m_pages->contains(page))
        return;
    removeChild(page, true);
    m_pages->remove(page);
    updatePages();
    // Removing the last of three pages while it is shown makes page 1 current. With no page left
    // the number is 0.
    m_currentScreen = std::max(0, std::min(m_currentScreen, getTotalScreens() - 1));
    moveToPage(m_currentScreen);
}

void CCScrollLayer::removePageWithNumber(int page)
{
    if (isPage(page))
        removePage(dynamic_cast<Layer*>(m_pages->get(page)));
}

Point CCScrollLayer::positionForPageWithNumber(int page) const
{
    return {static_cast<float>(-page) * pitch(), 0};
}

// Goes by the layer's own position, whatever is passed; the callers here pass just that.
int CCScrollLayer::pageNumberForPosition(const Point& /*position*/) const
{
    if (pitch() == 0)
        return m_currentScreen;
    // Half way is still the page before.
    const float pages = -getPositionX() / pitch();
    // With a pitch of 400, x -600 is 1.5 pages and gives 1, while -601 gives 2. The inner clamp
    // keeps the value within what the cast to int can hold.
    const auto nearest = static_cast<int>(std::ceil(std::clamp(pages, -1.f, 1e6f) - 0.5f));
    return std::max(0, std::min(nearest, getTotalScreens() - 1));
}

void CCScrollLayer::moveToPage(int page)
{
    if (!isPage(page))
    {
        LOG_WARN("CCScrollLayer::moveToPage: %d - wrong page number, out of bounds.", page);
        return;
    }
    // The old move would pull against the new one. Its callback goes with it, so the delegate
    // hears only of a move that reached its end.
    stopActionByTag(moveTag);
    Action* move = runAction(Sequence::create(MoveTo::create(moveSeconds, positionForPageWithNumber(page)),
                                              VoidCallback::create(this, &CCScrollLayer::didMoveToPage)));
    move->setTag(moveTag);
    m_currentScreen = page;
}

void CCScrollLayer::selectPage(int page)
{
    if (!isPage(page))
    {
        LOG_WARN("CCScrollLayer::selectPage: %d - wrong page number, out of bounds.", page);
        return;
    }
    stopActionByTag(moveTag);
    setPosition(positionForPageWithNumber(page));
    m_currentScreen = page;
}

void CCScrollLayer::didMoveToPage()
{
    if (m_delegate)
        m_delegate->scrollLayerDidMoveToPage(this, m_currentScreen);
}

bool CCScrollLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // One finger at a time: a second touch is turned away until the first has ended or been
    // cancelled.
    if (m_scrollTouch)
        return false;
    m_scrollTouch = touch;
    m_swipeStart = touch->getLocation().x;
    m_sliding = false;
    return true;
}

void CCScrollLayer::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    if (touch != m_scrollTouch)
        return;
    const float x = touch->getLocation().x;
    if (!m_sliding && std::fabs(x - m_swipeStart) >= m_lengthToSlide)
    {
        m_sliding = true;
        // Counting starts anew where the slide begins; otherwise the page would jump by the
        // distance that was needed to start it.
        m_swipeStart = x;
        stopActionByTag(moveTag);
        if (m_stealsTouches)
            cancelAndStoleTouch(touch, event);
        if (m_delegate)
            m_delegate->scrollLayerDidBeginSliding(this);
    }
    if (!m_sliding)
        return;
    // Counted from the resting place of the current page: page 1 at a pitch of 400 and a finger 60
    // to the left give -460.
    const float desired = positionForPageWithNumber(m_currentScreen).x + x - m_swipeStart;
    const int page = pageNumberForPosition(getPosition());
    const float pageX = positionForPageWithNumber(page).x;
    const float offset = desired - pageX;
    const float window = Director::shared()->getWinSize().width;
    // Pulling the first page to the right or the last one to the left.
    const bool isBeyondEnd = (page == 0 && offset > 0) || (page == getTotalScreens() - 1 && offset < 0);
    // Beyond an end the way is scaled by m_marginOffset over the window's width. The initial
    // margin is the full width, so nothing slows down; a margin of 160 in a window of 320 turns a
    // pull of 40 into 20.
    setPositionX(isBeyondEnd && window > 0 ? pageX + offset * m_marginOffset / window : desired);
}

void CCScrollLayer::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (touch != m_scrollTouch)
        return;
    m_scrollTouch = nullptr;
    int selected = m_currentScreen;
    const float way = touch->getLocation().x - m_swipeStart;
    if (std::fabs(way) >= m_lengthToChangePage)
    {
        selected = pageNumberForPosition(getPosition());
        // A long enough swipe turns one page even if it hasn't passed half way; a finger going
        // left means the next page. If the layer is already nearer to another page, that one is
        // taken as it is.
        const int next = selected + (way < 0 ? 1 : -1);
        if (selected == m_currentScreen && isPage(next))
            selected = next;
    }
    // Runs even when the page stays the same, to bring a shifted layer back. So a mere tap also
    // ends in a call to the delegate.
    moveToPage(selected);
}

void CCScrollLayer::ccTouchCancelled(Touch* touch, TouchEvent* /*event*/)
{
    // While the layer takes the touch from the others, the cancel it sends out itself must not end
    // its own slide.
    if (m_stealing || touch != m_scrollTouch)
        return;
    m_scrollTouch = nullptr;
    selectPage(m_currentScreen);
}

void CCScrollLayer::onExit()
{
    // The end of the touch won't be heard any more.
    if (m_scrollTouch)
        ccTouchCancelled(const_cast<Touch*>(m_scrollTouch), nullptr);
    Layer::onExit();
}

void CCScrollLayer::cancelAndStoleTouch(Touch* touch, TouchEvent* /*event*/)
{
    m_stealing = true;
    TouchDispatcher::shared()->touchesCancelled({touch});
    m_stealing = false;
    // Claimed again after the cancel, so that the rest of the touch still comes to this layer.
    claimTouch(touch);
}

void CCScrollLayer::claimTouch(Touch* touch)
{
    TouchHandler* handler = TouchDispatcher::shared()->findHandler(this);
    if (!handler)
        return;
    std::vector<Touch*>& claimed = handler->claimed;
    if (std::find(claimed.begin(), claimed.end(), touch) == claimed.end())
        claimed.push_back(touch);
    else
        LOG_WARN("CCScrollLayer::claimTouch is already claimed!");
}

void CCScrollLayer::visit()
{
    Layer::visit();
    // In the parent's space: the dots stay while the pages move.
    if (isVisible() && m_showsIndicator)
        drawIndicator();
}

void CCScrollLayer::drawIndicator()
{
    std::vector<Quad> dots;
    const int count = getTotalScreens();
    for (int i = 0; i < count; ++i)
    {
        // Centres the row: three dots stand at -8, 0 and 8 from the middle, four at -12, -4, 4 and
        // 12.
        const float place = static_cast<float>(i) - static_cast<float>(count - 1) * 0.5f;
        dots.push_back(dotAt(m_indicatorPosition + Point(place * dotDistance, 0),
                             bytesOf(i == m_currentScreen ? m_highlightColor : m_normalColor)));
    }
    if (!dots.empty())
        Renderer::shared()->addQuads({}, dots.data(), count);
}
