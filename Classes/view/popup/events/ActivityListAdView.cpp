/*
 * Shows the current events as banners on pages that lie side by side, turn by themselves and
 * follow a finger. The view owns the horizontal list and moves it, while a page holds one banner,
 * the game's own or the script pack's, as isScripted decides. Banners and view both register for
 * touches without swallowing them, so one touch can reach both: a short one opens the event, a
 * longer one moves the pages. The offset is 0 at the first page and falls from there to a negative
 * minimum, and the page dots are worked out from it.
 */
#include "view/popup/events/ActivityListAdView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/draw/Sprite.h"
#include "view/popup/events/ActivityListCell.h"
#include "view/popup/events/EventParts.h"
#include "view/popup/events/EventWindows.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float turnInterval = 10;
constexpr float turnTime = 0.5f;
// Lies outside the offsets of the pages, which go from 0 downwards, so it cannot be mistaken for
// the start of a drag.
constexpr int notTaken = 9999;
constexpr float padScale = static_cast<float>(EventBanner::padWidth) / EventBanner::width;

int pageWidth()
{
    return byScreen(EventBanner::width, EventBanner::padWidth);
}

Size pageSize()
{
    constexpr int pageHeight = 300;
    return {static_cast<float>(pageWidth()),
            static_cast<float>(byScreen(pageHeight, EventBanner::padHeight))};
}

// Shared by taps and drags so that they exclude each other: where it is 10, a way of 9 is a tap,
// and the pages move only from 11 on.
int dragDistance()
{
    return byScreen(10, 24);
}

bool isTapOnBanner(const Touch* touch)
{
    return movedDistance(touch) < static_cast<float>(dragDistance());
}
} // namespace

// The game's own

ActivityListAdCell* ActivityListAdCell::create(ActivityEventObj* event)
{
    return createWith<ActivityListAdCell>(&ActivityListAdCell::init, event);
}

bool ActivityListAdCell::init(ActivityEventObj* event)
{
    Node* root = CCBLoadFile("ActivityListAdCell", this, this);
    setContentSize(m_bgNode->getContentSize());
    if (isHD())
    {
        setContentSize(pageSize());
        if (root)
            root->setScale(padScale, pageSize().height / 300);
    }
    // Measured on the background itself and not on the page, since the scaled root enlarges the
    // clip node along with it.
    const Size frame = m_bgNode->getContentSize();
    m_clipNode = CCClipNode::create(static_cast<int>(frame.width), static_cast<int>(frame.height));
    m_bgNode->addChild(m_clipNode);
    // Needs the clip node, into which it puts the picture.
    setData(event);
    touchesOnStage(this, 2, Swallow::no);
    tickOnStage(this, &ActivityListAdCell::onGameTick);
    return true;
}

bool ActivityListAdCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_activityAdNode, m_timeLabel1, m_nameTTF, m_infoTTF, m_bgNode);
}

void ActivityListAdCell::setData(ActivityEventObj* event)
{
    m_event = event;
    // Fills in the time at once, or the label would keep the layout's text until the first tick.
    // It reads m_event, which is therefore set before.
    onGameTick(0);
    loadSheets({500, 8});
    m_nameTTF->setString(event->name);
    m_infoTTF->setString(localText(event->desc_info));
    m_nameTTF->setAlignment(HorizontalAlignment::center);
    m_infoTTF->setAlignment(HorizontalAlignment::center);
    // Set outright before enlargeTexts, which multiplies whatever size it finds.
    m_nameTTF->setFontSize(36);
    m_infoTTF->setDimensions({560, 90});
    if (isHD())
        enlargeTexts();
    // Comes last of the text settings, as it replaces the centred alignment, and for a war the
    // text box, by what suits the type of the event.
    placeTexts();

    Sprite* picture = CCLoadSprite::createSprite(event->Advertise_pic + ".png");
    picture->setAnchorPoint({0, 0});
    // Takes out the picture of a former event before the new one goes in.
    m_clipNode->removeAllChildren();
    m_clipNode->addChild(picture);
}

/** As large as before, in a finer font. */
void ActivityListAdCell::enlargeTexts()
{
    for (const auto& label : {m_nameTTF, m_infoTTF, m_timeLabel1})
    {
        // The two changes cancel out on screen: with a padScale of 2, size 36 at scale 1 becomes
        // 72 at 0.5. They build on the present values, so a second run on the same labels would
        // shrink the name, whose font is set back to 36 but whose scale is not.
        label->setFontSize(label->getFontSize() * padScale);
        label->setScale(label->getScaleX() / padScale);
    }
    // The box is scaled down with its label, so it grows by the same factor to wrap at the same
    // width on screen.
    m_infoTTF->setDimensions({560 * padScale, 90 * padScale});
}

void ActivityListAdCell::placeTexts()
{
    // Places and colours for three families of banners. The anchor of 0 makes the alliance texts
    // start at x 40, while the others are centred on their x.
    const struct Look
    {
        Point name;
        Point info;
        Point time;
        Point anchor;
        Color3B nameColor;
        Color3B infoColor;
        HorizontalAlignment alignment;
    } ofAlliance{
        {40, 259}, {40, 217}, {40, 111}, {0, 0.5f}, {255, 219, 117}, {0, 249, 0}, HorizontalAlignment::left},
        ofWar{{205, 252.2f},
              {205, 180.9f},
              {205, 109},
              {0.5f, 0.5f},
              {255, 219, 117},
              {0, 249, 0},
              HorizontalAlignment::center},
        ofOthers{{324, 280.2f},
                 {324, 244.9f},
                 {324, 83.1f},
                 {0.5f, 0.5f},
                 {0, 0, 0},
                 {0, 0, 0},
                 HorizontalAlignment::center};

    const bool isWar = m_event->type == ActivityEventObj::crossServerWar;
    const bool isAlliance =
        m_event->type == ActivityEventObj::monsterSiege || m_event->type == ActivityEventObj::allianceBoss;
    // A type that is neither of the two alliance events nor the war falls to ofOthers, so a new
    // type needs a look of its own only if that one does not fit.
    const Look& look = isAlliance ? ofAlliance : isWar ? ofWar : ofOthers;
    m_nameTTF->setPosition(look.name);
    m_infoTTF->setPosition(look.info);
    m_timeLabel1->setPosition(look.time);
    for (const auto& label : {m_nameTTF, m_infoTTF, m_timeLabel1})
        label->setAnchorPoint(look.anchor);
    m_nameTTF->setColor(look.nameColor);
    m_infoTTF->setColor(look.infoColor);
    m_timeLabel1->setColor({0, 249, 0});
    m_nameTTF->setAlignment(look.alignment);
    m_infoTTF->setAlignment(look.alignment);
    if (isWar)
        m_infoTTF->setDimensions({340, 100});
}

void ActivityListAdCell::onGameTick(float /*seconds*/)
{
    // An event without a picture for its banner leaves the time label untouched.
    if (!m_event || m_event->Advertise_pic.empty())
        return;
    std::string time = countdownOf(m_event);
    // When there is no countdown, text 105800 stands in for it, except for monsterSiege, whose
    // label is left empty.
    if (time.empty() && m_event->type != ActivityEventObj::monsterSiege)
        time = localText("105800");
    m_timeLabel1->setString(time);
}

bool ActivityListAdCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch beside the ad node is refused here, so ccTouchEnded does not come for it.
    return isTouchInside(m_activityAdNode, touch);
}

void ActivityListAdCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTapOnBanner(touch))
        openFromBanner(m_event);
}

// The script pack's

ActivityAdLuaCell* ActivityAdLuaCell::create(ActivityEventObj* event)
{
    return createWith<ActivityAdLuaCell>(&ActivityAdLuaCell::init, event);
}

bool ActivityAdLuaCell::init(ActivityEventObj* event)
{
    m_event = event;
    setContentSize(pageSize()); // the page cuts off what is higher
    addChild(createEventBanner(event, localText(event->desc_info)));
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

bool ActivityAdLuaCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Tests the whole cell, which works because init gave it the size of a page.
    return isTouchInside(this, touch);
}

void ActivityAdLuaCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTapOnBanner(touch))
        openFromScripted(m_event);
}

// A page

ActivityListAdNewCell* ActivityListAdNewCell::create(ActivityEventObj* event)
{
    auto* page = createWith<ActivityListAdNewCell>(&ActivityListAdNewCell::init);
    page->setData(event);
    return page;
}

void ActivityListAdNewCell::setData(ActivityEventObj* event)
{
    // A page holds a single banner, so the former one goes before the new one is chosen.
    removeAllChildren();
    if (isScripted(event))
    {
        addChild(ActivityAdLuaCell::create(event));
        return;
    }
    Node* banner = ActivityListAdCell::create(event);
    banner->moveBy(8, 0);
    addChild(banner);
}

// The pages

ActivityListAdView* ActivityListAdView::create()
{
    return createWith<ActivityListAdView>(&ActivityListAdView::init);
}

bool ActivityListAdView::init()
{
    useSheets(this, {500});
    loadLayout(this, "ActivityListAdView");
    if (isHD())
        setAnchorPoint({0.5f, 0.5f});
    ValueArray* events = ActivityController::getInstance()->m_eventList;
    // An empty array takes the place of a missing list, so the callbacks can count without a test
    // for null.
    m_events = events ? events : ValueArray::create();

    m_pages = ListView::in(
        m_listNode, pageSize(), [this] { return m_events->count(); },
        [this](int i)
        { return m_pages->cell<ActivityListAdNewCell>(static_cast<ActivityEventObj*>(m_events->get(i))); });
    m_pages->setViewSize({m_listNode->getContentSize().width - 1, m_listNode->getContentSize().height});
    m_pages->setDirection(ScrollDirection::horizontal);
    m_pages->setTouchPriority(-1);
    m_pages->setTouchEnabled(false); // this view moves it
    m_pages->reloadData();
    m_actTxt->setString(localText("133103"));
    if (isHD())
        maskNeighbours();
    initPageNode(0);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &ActivityListAdView::onGameTick, turnInterval);
    return true;
}

bool ActivityListAdView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_pageNode, m_listNode, m_actTxt, m_layerNode);
}

/** The window is wider than a page. */
void ActivityListAdView::maskNeighbours()
{
    constexpr float window = 1536;
    const float shown = m_listNode->getContentSize().width * m_listNode->getScaleX();
    // What is left of 1536 is halved for the two sides: with 1200 shown, each gets 168.
    addCurtains(m_layerNode, shown, (window - shown) / 2, -999);
}

void ActivityListAdView::initPageNode(int offsetX)
{
    constexpr int step = 30;
    m_pageNode->removeAllChildren();
    // Even an empty list shows one dot.
    const int count = std::max(m_events->count(), 1);
    const int distance = std::abs(offsetX);
    // Pages count from 0. With a width of 600, a distance of 1200 gives page 2. On a pad, half a
    // page is added first to round to the nearest, so 1190 still gives 2, where the plain division
    // gives 1.
    const int current = isHD() ? (distance + pageWidth() / 2) / pageWidth() : distance / pageWidth();
    // Centres the row on 0: three dots stand at -30, 0 and 30, four at -45, -15, 15 and 45.
    const int first = -(count / 2) * step + (count % 2 == 0 ? step / 2 : 0);
    const auto addDot = [&](const char* picture, int i)
    {
        Node* dot = CCLoadSprite::createSprite(picture);
        dot->setPositionX(static_cast<float>(first + i * step));
        m_pageNode->addChild(dot);
    };
    for (int i = 0; i < count; ++i)
    {
        addDot("Recharge_fanye.png", i);
        // The mark of the current page is laid over the plain dot at the same place.
        if (i == current)
            addDot("Recharge_fanye2.png", i);
    }
}

int ActivityListAdView::minimum() const
{
    return static_cast<int>(m_pages->minContainerOffset().x);
}

int ActivityListAdView::withinEnds(int offset) const
{
    // With a minimum of -1200, an offset of 50 becomes 0 and one of -1300 becomes -1200.
    return std::max(std::min(offset, 0), minimum());
}

void ActivityListAdView::onGameTick(float /*seconds*/)
{
    if (m_events->count() < 2)
        return;
    const float offset = m_pages->getContentOffset().x;
    const int width = pageWidth();
    // Only an offset exactly at the minimum counts as the end and leads back to the first page.
    const bool isLast = offset == m_pages->minContainerOffset().x;
    // Goes one page on and drops the fraction, which lands on the edge of a page: with a width of
    // 600, 0 leads to -600, and -900 leads over -2.5 to -1200.
    const int next =
        static_cast<int>((offset - static_cast<float>(width)) / static_cast<float>(width)) * width;
    const int target = isLast ? 0 : withinEnds(next);
    m_pages->setContentOffsetInDuration({static_cast<float>(target), 0}, turnTime);
    // The dots show the target at once, while the pages still slide.
    initPageNode(target);
}

bool ActivityListAdView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_listNode, touch))
        return false;
    // Stops the automatic turn while the finger is down. A touch outside the list has returned
    // before this, so the timer runs on.
    unschedule(&ActivityListAdView::onGameTick);
    m_dragStart = notTaken;
    return true;
}

void ActivityListAdView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    const int way = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    if (!isTouchInside(m_listNode, touch) || std::abs(way) <= dragDistance())
        return;
    // Read at the first real movement and not when the finger goes down, as a turn still under way
    // may have moved the pages in between.
    if (m_dragStart == notTaken)
        m_dragStart = static_cast<int>(m_pages->getContentOffset().x);
    // Reckoned from the start of the drag, not from the last step: a start of -600 and a way of
    // -50 give -650.
    m_pages->setContentOffset({static_cast<float>(withinEnds(m_dragStart + way)), 0});
}

void ActivityListAdView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // restingPage proposes where to stop, and withinEnds keeps its answer inside the list.
    const int target =
        withinEnds(restingPage(m_pages->getContentOffset().x, touch, pageWidth(), byScreen(20, 40)));
    m_pages->setContentOffset({static_cast<float>(target), 0}, true);
    // With fewer than two pages there is nothing to turn, so the timer stays off.
    if (m_events->count() < 2)
        return;
    initPageNode(target);
    // Begins a full interval anew, so the page that the player chose is not turned away at once.
    schedule(&ActivityListAdView::onGameTick, turnInterval);
}
