#include "view/guiExt/ArcScrollView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"
#include "model/ArcInfo.h"
#include "view/guiExt/ArcScrollCell.h"
#include "view/guiExt/ScrollTableView.h"

#include <algorithm>

namespace
{
constexpr int circleSheet = 4;
constexpr int touchPriority = 2;
constexpr int rowHeight = 2 * ArcScrollCell::halfRow - 10;
constexpr float padRadius = 800;
constexpr float padScale = 2;
const Size viewSize(640, 852);
const Point arcCentre(-283, 0);

NineSprite* addArea(Node* parent, const char* frame, const Size& size, const Point& place, uint8_t opacity,
                    int z)
{
    NineSprite* area = CCLoadSprite::createScale9Sprite(frame);
    area->setPreferredSize(size);
    area->setPosition(place);
    area->setOpacity(opacity);
    parent->addChild(area, z);
    return area;
}
} // namespace

ArcScrollView* ArcScrollView::create(ValueArray* items, int type, int startIndex)
{
    return createWith<ArcScrollView>(
        static_cast<bool (ArcScrollView::*)(ValueArray*, int, int)>(&ArcScrollView::init), items, type,
        startIndex);
}

ArcScrollView::~ArcScrollView()
{
    // A touch may keep the scroller a little longer.
    if (!m_scroller)
        return;
    m_scroller->setDelegate(nullptr);
    m_scroller->setTouchArea(nullptr);
    m_scroller->setFrameNode(nullptr);
}

bool ArcScrollView::init(ValueArray* items, int type, int startIndex)
{
    if (!items)
        return false;
    m_type = type;
    setContentSize(viewSize);
    if (isHD())
    {
        ArcScrollCell::setRadius(padRadius);
        setScale(padScale);
    }
    CCLoadSprite::doLoadResourceAsync("Common/Common_%d.plist",
                                      ObjectCallback::create(this, &ArcScrollView::packLoaded), circleSheet);
    setCleanFunction([] { CCLoadSprite::doResourceByCommonIndex(circleSheet, false); });

    m_items = ValueArray::create();
    m_items->addAll(items);
    m_items->reverse();
    m_count = m_items->count();
    m_startRow = rowOf(startIndex);
    m_currentIndex = m_count - 1 - m_startRow;

    m_touchArea = addArea(this, "touch999999.png", {450, 600}, {70, 0}, 0, -1000);
    const auto height = static_cast<float>(rowHeight * m_count);
    m_scroller =
        ScrollTableView::create({viewSize.width, std::max(viewSize.height, height)}, rowHeight, m_count);
    m_scroller->setDelegate(this);
    m_scroller->setTouchPriority(1);
    m_scroller->setTouchArea(m_touchArea);
    m_scroller->setPosition(Point(-170, -m_scroller->maxContainerOffset().y));
    m_scroller->setTouchEnabled(m_type != ArcScrollCell::plainType && m_count > 1);
    addChild(m_scroller);
    if (m_type != ArcScrollCell::plainType)
        addFrame();
    return true;
}

void ArcScrollView::addFrame()
{
    m_frame = addArea(this, "rect999999.png", {350, rowHeight}, {160, 0}, 35, 0);
    m_scroller->setFrameNode(m_frame);
    Sprite* arrow = CCLoadSprite::createSprite("arrow.png");
    arrow->setPosition(20, 0);
    addChild(arrow);
}

void ArcScrollView::packLoaded(RefObject* /*texture*/)
{
    ScrollView* window = ScrollView::create(viewSize);
    window->setDirection(ScrollDirection::vertical);
    window->setTouchEnabled(false);
    window->setPosition(-viewSize.width / 2, -viewSize.height / 2);
    addChild(window, -1000);
    Sprite* circle = CCLoadSprite::createSprite("arc_bg_circle.png");
    circle->setAnchorPoint({0, 0});
    circle->setPosition(264, 116);
    circle->setOpacity(0);
    circle->runAction(FadeIn::create(m_type == ArcScrollCell::plainType ? 0.25f : 0.08f));
    window->addChild(circle);
}

int ArcScrollView::rowOf(int index) const
{
    return std::max(0, std::min(m_count - 1 - index, m_count - 1));
}

void ArcScrollView::setCallback(RefObject* target, Handler<> callback)
{
    m_target.set(target);
    m_callback = callback;
}

bool ArcScrollView::getAniState() const
{
    return !m_scroller || m_scroller->isIdle();
}

void ArcScrollView::setShowPos(int index)
{
    m_startRow = rowOf(index);
    m_scroller->setContentOffset(m_scroller->offsetOfRow(m_startRow));
}

void ArcScrollView::moveOneCell(bool up)
{
    m_scroller->moveOneCell(up);
}

Node* ArcScrollView::getShowAreaByPos(int index) const
{
    for (ArcScrollCell* cell : m_cells)
    {
        if (cell->getInfo()->index == index)
            return cell->getShowArea();
    }
    return nullptr;
}

void ArcScrollView::updateInfo()
{
    m_cells.clear();
    m_scroller->removeAllChildren();
    m_centre = convertToWorldSpace(arcCentre);
    m_scroller->setCentre(m_centre);
    const auto placeOf = [](int row) { return Point(0, static_cast<float>(rowHeight * row)); };
    for (int row = 0; row < m_count; ++row)
    {
        ArcScrollCell* cell =
            ArcScrollCell::create(dynamic_cast<ArcInfo*>(m_items->get(row)), m_frame, m_centre, m_type);
        if (!cell)
            continue;
        const bool isStart = row == m_startRow;
        m_cells.emplace_back(cell);
        m_scroller->addChild(cell, isStart ? 100 : 0);
        cell->setAnchorPoint({0.5f, 0.5f});
        cell->setPosition(placeOf(row));
        if (m_type == ArcScrollCell::plainType)
        {
            cell->setScale(0);
            cell->runAction(EaseElasticIn::create(ScaleTo::create(0.2f, 1)));
        }
        else if (isStart)
        {
            cell->setScale(0.1f);
            cell->runAction(ScaleTo::create(0.1f, 1));
        }
        else
        {
            cell->setPosition(placeOf(m_startRow));
            cell->setScale(0.001f);
            cell->runAction(Sequence::create(DelayTime::create(0.15f), ScaleTo::create(0.03f, 1),
                                             MoveTo::create(0.15f, placeOf(row))));
        }
    }
    m_scroller->setContentOffset(m_scroller->offsetOfRow(m_startRow));
}

void ArcScrollView::onEnter()
{
    Node::onEnter();
    if (m_cells.empty())
        updateInfo();
    TouchDispatcher::shared()->addTargetedDelegate(this, touchPriority, false);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &ArcScrollView::onCellClick,
                                                                      ArcScrollCell::clickMessage);
}

void ArcScrollView::onExit()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, ArcScrollCell::clickMessage);
    TouchDispatcher::shared()->removeDelegate(this);
    m_fingerUp = m_fingerUp || m_movedByFinger;
    Node::onExit();
}

void ArcScrollView::draw()
{
    followArc();
}

void ArcScrollView::followArc()
{
    // The popup round it may still be flying in.
    const Point centre = convertToWorldSpace(arcCentre);
    if (centre == m_centre)
        return;
    m_centre = centre;
    m_scroller->setCentre(centre);
    for (ArcScrollCell* cell : m_cells)
        cell->setData(cell->getInfo(), m_frame, centre);
}

void ArcScrollView::scrollViewDidScroll(ScrollView* /*view*/)
{
    m_movedByFinger = !m_fingerUp;
    if (!m_fingerUp)
        return;
    const auto valid =
        std::find_if(m_cells.begin(), m_cells.end(), [](ArcScrollCell* cell) { return cell->checkValide(); });
    if (valid != m_cells.end() && (*valid)->getInfo()->index != m_currentIndex)
        select((*valid)->getInfo()->index);
}

void ArcScrollView::onCellClick(RefObject* index)
{
    select(numberIn(index));
}

void ArcScrollView::select(int index)
{
    KeepAlive keepMe(this);
    m_currentIndex = index;
    KeepAlive keepTarget(m_target.get());
    m_callback(m_target.get());
}

bool ArcScrollView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_fingerUp = m_movedByFinger = false;
    m_touchedInside = isTouchInside(m_touchArea, touch);
    return true;
}

void ArcScrollView::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_fingerUp = false;
}

void ArcScrollView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_fingerUp = true;
    if (m_movedByFinger && m_scroller->isIdle())
        scrollViewDidScroll(m_scroller); // it had come to rest under the finger
}

void ArcScrollView::ccTouchCancelled(Touch* touch, TouchEvent* event)
{
    ccTouchEnded(touch, event);
}
