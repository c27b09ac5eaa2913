#include "view/popup/equipment/EquipSiteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/queues/JobTime.h"
#include "view/shapes/ClippedBar.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int centre = 2; // places of the row
constexpr int hidden = 5;
constexpr int siteAtTheTop = 4; // when the first site is in the centre
constexpr float moveTime = 0.3f;

struct Place
{
    int z;
    uint8_t grey;
    float scale;
    Point onPhone;
    Point onPad;

    Point point() const { return byScreen(onPhone, onPad); }
};

constexpr Place places[] = {
    {1, 131, 0.8f, {-200, -100}, {-380, 250}}, {3, 183, 1, {-100, -170}, {-200, 50}},
    {5, 255, 1.2f, {0, -300}, {-20, -130}},    {4, 183, 1, {100, -430}, {160, -310}},
    {2, 131, 0.8f, {200, -500}, {340, -510}},  {0, 131, 0, {200, -500}, {340, -510}},
};
} // namespace

EquipSiteView* EquipSiteView::create()
{
    return createWith<EquipSiteView>(&EquipSiteView::init);
}

bool EquipSiteView::init()
{
    PopupBaseView::init();
    useSheets(this, {100, 306});
    setIsHDPanel(true);
    Node* layout = loadLayout(this, "EquipSiteView");
    setTitleName(localText("119008"));
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    else if (layout)
    {
        changeBGHeight(m_buildBG);
        const float extra = std::trunc(getExtendHeight());
        growDownward(m_infoNode, extra);
        m_bottomNode->moveBy(0, -extra);
    }
    EquipmentController::getInstance()->getScrollInfo();
    CCCommonUtils::setButtonTitle(m_btn, localText("120153"));
    m_btn->setTouchPriority(2);
    for (int i = 0; i < siteCount; ++i)
    {
        Site& site = m_sites[i];
        site.label->setString("");
        site.button->setTouchPriority(2);
        site.button->setEnabled(false);
        site.nextPlace = (i + centre) % siteCount;
    }
    m_carouselNode = m_sites[0].node->getParent();
    m_aniNode->setZOrder(siteCount);
    settle();
    m_progressClip = clipBar(m_progrossBar);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &EquipSiteView::onEnterFrame);
    observeOnStage(this, EquipmentController::scrollInfoLoaded, &EquipSiteView::setScroll);
    return true;
}

bool EquipSiteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_site0Node", m_sites, &Site::node)
        .asFamily("m_site0Btn", m_sites, &Site::button)
        .asFamily("m_book0Spr", m_sites, &Site::book)
        .asFamily("m_equip0Label", m_sites, &Site::label)
        .asFamily("m_flag0Spr", m_sites, &Site::flag)
        .MEMBERS(m_infoNode, m_mainNode, m_barNode, m_bottomNode, m_scrollLIstNode, m_guideNode, m_aniNode,
                 m_nameLabel, m_timeText, m_msgLabel, m_progrossBar, m_buildBG, m_btn, m_leftBg, m_rightBg);
}

// On and off the stage

void EquipSiteView::onEnter()
{
    PopupBaseView::onEnter();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(1);
    setScroll(nullptr);
    settle();
    m_leftBg->setOpacity(255);
    m_rightBg->setOpacity(255);
    m_buildBG->setOpacity(255);
    onRefreshStat();
    startToMoveInit();
}

void EquipSiteView::onExit()
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(0);
    unschedule(&EquipSiteView::moveScroll);
    unschedule(&EquipSiteView::moveSNode);
    PopupBaseView::onExit();
}

void EquipSiteView::startToMoveInit()
{
    for (const Site& site : m_sites)
        site.flag->setVisible(false);
    m_guideReady = m_topSite == siteAtTheTop;
}

Node* EquipSiteView::getGuideNode(const std::string& /*key*/)
{
    return m_guideReady ? m_guideNode.operator->() : nullptr;
}

// The row

/** Each site in its place. What still moved, or shrank when a list was opened, is over. */
void EquipSiteView::settle()
{
    m_movingCount = 0;
    for (const Site& site : m_sites)
    {
        const Place& place = places[site.nextPlace];
        site.node->stopAllActions();
        site.node->setPosition(place.point());
        site.node->setScale(place.scale);
        site.node->setZOrder(place.z);
        site.node->setTag(site.nextPlace);
        site.node->setVisible(site.nextPlace != hidden);
        site.book->stopAllActions();
        site.book->setColor({place.grey, place.grey, place.grey});
    }
}

bool EquipSiteView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (m_movingCount > 0)
        return false;
    m_touchStartY = static_cast<int>(touch->getLocation().y);
    m_touchStart = m_carouselNode ? m_carouselNode->convertTouchToNodeSpace(touch) : Point();
    m_swipeArmed = true;
    return true;
}

/** Down and sideways turns the row forward, up turns it back; one step a touch. */
void EquipSiteView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float farEnough = 0.2f; // of the way from one place to the next
    if (!m_carouselNode || !m_swipeArmed)
        return;
    const Point now = m_carouselNode->convertTouchToNodeSpace(touch);
    if (now.distance(m_touchStart) / places[1].point().distance(places[centre].point()) <= farEnough)
        return;
    m_swipeArmed = false;
    move(now.y <= m_touchStart.y);
}

void EquipSiteView::move(bool forward)
{
    if (m_movingCount != 0)
        return;
    const int step = forward ? 1 : siteCount - 1;
    const int entry = forward ? 0 : hidden - 1; // where the hidden one comes out
    const int exit = forward ? hidden : 0;      // where the other one shrinks
    for (Site& site : m_sites)
    {
        site.nextPlace = (site.node->getTag() + step) % siteCount;
        const Place& place = places[site.nextPlace];
        if (site.nextPlace == entry)
        {
            site.node->setPosition(place.point());
            site.node->setVisible(true);
        }
        const Point target = places[site.nextPlace == hidden ? exit : site.nextPlace].point();
        ++m_movingCount;
        site.node->runAction(Sequence::create(MoveTo::create(moveTime, target),
                                              NodeCallback::create(this, &EquipSiteView::moveend)));
        site.node->runAction(ScaleTo::create(moveTime, place.scale));
        site.book->runAction(TintTo::create(moveTime, place.grey, place.grey, place.grey));
    }
    m_topSite = (m_topSite + (forward ? siteCount - 1 : 1)) % siteCount;
    scheduleOnce(&EquipSiteView::onPlaySound, forward ? 0.2f : 0.3f);
}

void EquipSiteView::moveend(Node* node)
{
    for (const Site& site : m_sites)
        if (site.node == node)
        {
            node->setZOrder(places[site.nextPlace].z);
            node->setTag(site.nextPlace);
            node->setVisible(site.nextPlace != hidden);
        }
    --m_movingCount;
}

void EquipSiteView::onPlaySound(float /*seconds*/)
{
    SoundController::sharedSound()->playEffects("ui_slide");
}

void EquipSiteView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int stillATap = 19;
    m_swipeArmed = true;
    if (std::abs(static_cast<int>(touch->getLocation().y) - m_touchStartY) > stillATap)
        return;
    for (int i = 0; i < siteCount; ++i)
        if (m_sites[i].node->getTag() == centre && isTouchInside(m_sites[i].button, touch))
            onPlayClick(i);
    if (m_barNode->isVisible() && isTouchInside(m_btn, touch))
        onClearCDClick();
}

void EquipSiteView::onPlayClick(int site)
{
    SoundController::sharedSound()->playEffects("ui_scroll");
    m_selectedSite = site;
    m_aniNode->setPosition(m_sites[site].node->getPosition());
    playTimeline("Click", &EquipSiteView::onPlayClickEnd);
    for (const Site& each : m_sites)
        each.node->runAction(ScaleTo::create(moveTime, 0));
}

void EquipSiteView::onPlayClickEnd()
{
    const AnimationManager* timelines = getAnimationManager();
    if (!timelines || timelines->getLastCompletedSequenceName() != "Click")
        return;
    openPanel(EquipmentListView::create(m_selectedSite));
    tellGuide("FR1_1");
}

// The job

void EquipSiteView::onRefreshStat()
{
    m_itemId = 0;
    m_qid = QueueController::getInstance()->getMinTimeQidByType(QueueInfo::forging);
    const QueueInfo* job = m_qid == QueueController::noQueue ? nullptr : QueueController::getQueue(m_qid);
    m_barNode->setVisible(job);
    m_scrollLIstNode->setVisible(!job);
    if (!job)
    {
        m_qid = QueueController::noQueue;
        return;
    }
    m_itemId = QueueController::getItemId(job->key);
    const EquipmentInfo& info = EquipmentController::getInstance()->getKind(m_itemId);
    m_nameLabel->setString(localText(info.name) + "   " + localText("102203") + " " +
                           std::to_string(info.level));
    onEnterFrame(0);
}

void EquipSiteView::onEnterFrame(float /*seconds*/)
{
    constexpr float barWidth = 342;
    if (m_qid == QueueController::noQueue)
        return;
    QueueInfo* job = QueueController::getQueue(m_qid);
    const JobTime time = job ? JobTime::of(*job) : JobTime();
    m_timeText->setString(CC_SECTOA(time.left));
    m_progressClip->setContentSize({barWidth * time.done(), m_progrossBar->getContentSize().height});
    if (time.left > 0)
        return;
    // The queues' tick fetches the piece.
    m_qid = QueueController::noQueue;
    m_barNode->setVisible(false);
    m_scrollLIstNode->setVisible(true);
}

void EquipSiteView::onClearCDClick()
{
    if (m_itemId > 0)
        openPanel(EquipmentCreateView::create(m_itemId));
}

// The ticker

static SystemLabel* addTickerLine(Node* parent, const Size& size, const std::string& text,
                                  const Color3B& color)
{
    SystemLabel* label = SystemLabel::create(text, "Helvetica", 20, {440, 0});
    label->setPosition(size.width / 2, size.height / 2);
    label->setColor(color);
    parent->addChild(label);
    return label;
}

void EquipSiteView::setScroll(RefObject* /*object*/)
{
    unschedule(&EquipSiteView::moveScroll);
    unschedule(&EquipSiteView::moveSNode);
    m_scrollLIstNode->removeAllChildren();
    m_tickerRows.clear();
    m_tickerCount = 0;
    m_msgLabel->setString(localText("119010"));
    m_msgLabel->setVisible(false);

    const Size size = m_scrollLIstNode->getContentSize();
    m_tickerView = ScrollView::create(size);
    m_tickerView->setDirection(ScrollDirection::vertical);
    addTickerRows();
    m_scrollLIstNode->addChild(m_tickerView);
    if (m_tickerRows.empty())
        addTickerLine(m_scrollLIstNode, size, localText("119010"), {214, 149, 35});
    else
        schedule(&EquipSiteView::moveScroll, 2);
}

/** The latest three of each kind in turn, and all of that three times, so that the view is never empty. */
void EquipSiteView::addTickerRows()
{
    constexpr int rounds = 3;
    constexpr size_t linesOfAKind = 3;
    const GlobalData* global = GlobalData::shared();
    const struct
    {
        const std::vector<std::string>& lines;
        Color3B color;
    } kinds[] = {{global->equipScrollInfo, {71, 132, 225}},
                 {global->materialScrollInfo, {83, 151, 33}},
                 {global->paryScrollInfo, {193, 129, 72}}};
    const Size size = m_scrollLIstNode->getContentSize();
    for (int round = 0; round < rounds; ++round)
        for (size_t line = 0; line < linesOfAKind; ++line)
            for (const auto& kind : kinds)
            {
                if (line >= kind.lines.size())
                    continue;
                Node* row = Node::create();
                row->setContentSize(size);
                row->setPosition(0, static_cast<float>(m_tickerRows.size()) * size.height);
                addTickerLine(row, size, kind.lines[line], kind.color);
                m_tickerRows.push_back(row);
                m_tickerView->addChild(row);
            }
}

void EquipSiteView::moveScroll(float /*seconds*/)
{
    const float height = m_scrollLIstNode->getContentSize().height;
    m_tickerView->setContentOffsetInDuration({0, -static_cast<float>(m_tickerCount + 1) * height}, 0.5f);
    scheduleOnce(&EquipSiteView::moveSNode, 1);
}

/** The row that has left the view becomes the highest. */
void EquipSiteView::moveSNode(float /*seconds*/)
{
    if (m_tickerRows.empty())
        return;
    Node* row = m_tickerRows[static_cast<size_t>(m_tickerCount) % m_tickerRows.size()];
    row->moveBy(0, static_cast<float>(m_tickerRows.size()) * m_scrollLIstNode->getContentSize().height);
    ++m_tickerCount;
}
