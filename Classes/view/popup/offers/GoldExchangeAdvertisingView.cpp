/*
 * Shows the advertised packs as a strip of pages, 620 wide, that turns by itself every ten seconds
 * and can be dragged. With two or more packs the strip is a ring: a copy of the last pack stands
 * before the first and a copy of the first after the last, and whoever lands on a copy is moved to
 * its twin without animation. refreshView rebuilds ids, pages and marks. Both kinds of turning end
 * in setButtonState, which sets the current pack, its title and price, and the mark. A light over
 * the buy button is taken away while the strip moves and put back when it rests.
 */
#include "view/popup/offers/GoldExchangeAdvertisingView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/offers/GoldExchangeAdvertisingCommCell.h"
#include "view/popup/offers/GoldExchangeHallweenCell.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int pageWidth = 620;
constexpr int markStep = 30;
constexpr float turnInterval = 10;
constexpr Size pageSize = {pageWidth, 242};

// Offsets run to the left, so -620 is page 1 and -1240 page 2. Rounding up makes -1220 page 2 as
// well, which pageNear relies on for the last page.
int pageAt(float offsetX)
{
    return static_cast<int>(std::ceil(-offsetX / pageWidth));
}

// A pack in its very last second, with 0 left, still counts.
bool isAdvertised(const GoldExchangeItem& pack)
{
    return !pack.bought && secondsUntilEnd(pack) >= 0 && pack.type == "3" && pack.popup_image != "close";
}
} // namespace

// A page

GoldExchangeAdvertisingCell* GoldExchangeAdvertisingCell::create(GoldExchangeItem* pack)
{
    return createWith<GoldExchangeAdvertisingCell>(&GoldExchangeAdvertisingCell::init, pack);
}

bool GoldExchangeAdvertisingCell::init(GoldExchangeItem* pack)
{
    setContentSize(pageSize);
    setData(pack);
    return true;
}

// Also clears what the cell held before, so it can be filled again with another pack. A null pack
// leaves an empty page.
void GoldExchangeAdvertisingCell::setData(GoldExchangeItem* pack)
{
    removeAllChildren();
    // An empty rectangle means that there is no buy button, and addButtonLight then shows no
    // light.
    m_costBtnRect = {};
    if (!pack || pack->type == "5")
        return;
    auto* scripts = LuaController::getInstance();
    PackBanner* banner = nullptr;
    // The seasonal banner goes before a script. A script draws straight into this cell and gives
    // the button's rectangle itself, so banner stays null and the method ends below with that
    // rectangle kept.
    if (GoldExchangeHallweenCell::isSeasonal(pack->popup_image))
        banner = GoldExchangeHallweenCell::create(pack);
    else if (scripts->checkLuaValid(pack->popup_image, pack->md5, pack->type))
        m_costBtnRect = scripts->createExchangeAdvCell(this, pack->toString());
    else
        banner = GoldExchangeAdvertisingCommCell::create(pack);
    if (!banner)
        return;
    addChild(banner);
    m_costBtnRect = banner->getCostBtnRect();
}

// The strip

GoldExchangeAdvertisingView* GoldExchangeAdvertisingView::create()
{
    return createWith<GoldExchangeAdvertisingView>(&GoldExchangeAdvertisingView::init);
}

bool GoldExchangeAdvertisingView::init()
{
    loadLayout(this, "GoldAdvertisingView");
    // The list asks for the number of pages and for each page through these two functions, so a
    // change in m_packIds shows after reloadData. A page is looked up by id at that moment.
    m_tableView = ListView::in(
        m_scrollContainer, pageSize, [this] { return m_packIds.size(); },
        [this](int index)
        {
            return m_tableView->cell<GoldExchangeAdvertisingCell>(
                GoldExchangeController::findPack(m_packIds[index]));
        });
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->setVerticalFillOrder(TableFillOrder::topDown);
    m_tableView->setTouchPriority(-1);
    m_tableView->setTouchEnabled(false); // the strip moves it
    m_getLabel->setString(localText("115073", {""}));
    m_lightNode = Node::create();
    m_lightNode->setVisible(false);
    // The light lies beside the container, not in a cell, and so is placed in the coordinates of
    // the container's parent.
    if (m_scrollContainer)
        m_scrollContainer->getParent()->addChild(m_lightNode);
    else
        addChild(m_lightNode);

    touchesOnStage(this, 0, Swallow::no);
    tickOnStage(this, &GoldExchangeAdvertisingView::onPlayEnterFrame, turnInterval);
    observeOnStage(this, "pay_return", &GoldExchangeAdvertisingView::refreshView);
    observeOnStage(this, goOnScrolling, &GoldExchangeAdvertisingView::recoverScroll, Missed::forget);
    observeOnStage(this, stopScrolling, &GoldExchangeAdvertisingView::stopScroll, Missed::forget);
    tellStoreFailures(this);
    // Has to come after the table and the light node exist, as it uses both.
    refreshView(nullptr);
    return true;
}

/** Packs without a priority come first, by their numbers, then the others, the highest priority first. */
void GoldExchangeAdvertisingView::generateData()
{
    std::vector<const GoldExchangeItem*> packs;
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (isAdvertised(pack))
            packs.push_back(&pack);
    // Numbers 12 and 7 without a priority and two packs with priorities 3 and 9 give 7, 12, 9, 3.
    // Packs of equal priority keep the order in which they were collected.
    std::ranges::stable_sort(packs,
                             [](const GoldExchangeItem* a, const GoldExchangeItem* b)
                             {
                                 if (a->popup == 0 && b->popup == 0)
                                     return wholeOf(a->id) < wholeOf(b->id);
                                 return a->popup == 0 || (b->popup != 0 && a->popup > b->popup);
                             });
    m_packIds.clear();
    for (const GoldExchangeItem* pack : packs)
        m_packIds.push_back(pack->id);
    // A single pack needs no ring and gets no copies.
    if (m_packIds.size() < 2)
        return;
    // Copied before the list grows, because back() would then be the copy of the first. A, B, C
    // becomes C, A, B, C, A.
    const std::string last = m_packIds.back();
    m_packIds.push_back(m_packIds.front());
    m_packIds.insert(m_packIds.begin(), last);
}

void GoldExchangeAdvertisingView::refreshView(RefObject* /*object*/)
{
    addButtonLight(false);
    generateData();
    // No cells yet means that nothing has been shown, so there is no position to keep.
    const bool isFirst = m_tableView->getContainer()->getChildren().empty();
    const float shown = m_tableView->getContentOffset().x;
    m_tableView->reloadData();
    // Keeps the place of the strip, but within its new length: at -2480 with only four pages left,
    // it goes to -1860.
    if (!isFirst)
        m_tableView->setContentOffset(
            {std::min(std::max(shown, m_tableView->minContainerOffset().x), 0.f), 0});
    else if (pages() > 1)
        m_tableView->setContentOffset({-pageWidth, 0});
    // Must come before setButtonState, which moves the mark made here.
    addPageMarks();
    setButtonState(static_cast<int>(m_tableView->getContentOffset().x), false);
    addButtonLight(true);
}

void GoldExchangeAdvertisingView::addPageMarks()
{
    // The two copies get no mark. A single pack, or none, has one.
    const int marks = pages() > 1 ? pages() - 2 : 1;
    // Centres the row: three marks stand at -30, 0 and 30, four at -45, -15, 15 and 45.
    m_firstMarkX = -(marks - 1) * markStep / 2;
    m_pageNode->removeAllChildren();
    for (int i = 0; i < marks; ++i)
    {
        Sprite* mark = CCLoadSprite::createSprite("Recharge_fanye.png");
        mark->setPositionX(static_cast<float>(m_firstMarkX + markStep * i));
        m_pageNode->addChild(mark);
    }
    // Added last, so it lies over the plain marks. It starts at 0, which is already right when
    // there is only one.
    m_currentPageMark = CCLoadSprite::createSprite("Recharge_fanye2.png");
    m_pageNode->addChild(m_currentPageMark);
}

// Takes the offset the strip is heading for, not the present one, so title, price and mark change
// as soon as a turn begins.
void GoldExchangeAdvertisingView::setButtonState(int offsetX, bool byTouch)
{
    if (pages() < 2)
        unschedule(&GoldExchangeAdvertisingView::onPlayEnterFrame);
    if (pages() == 0)
        m_titleLabel->setString(localText("101242"));
    m_bgNode->setVisible(pages() == 0);

    const int page = pageAt(static_cast<float>(offsetX));
    // Stays empty when the offset lies beyond the pages, as with an empty strip.
    m_currentPack.clear();
    if (page >= pages())
        return;
    m_currentPack = m_packIds[page];
    showCurrentPack();
    if (pages() < 2)
        return;

    const int lastMark = pages() - 3;
    // The longer delay lets the half-second turn of onPlayEnterFrame finish before the jump to the
    // twin.
    const float delay = byTouch ? 0.2f : 0.6f;
    // With C, A, B, C, A, page 2 has mark 1. Page 4 is the copy of A and takes mark 0; page 0 is
    // the copy of C and takes mark 2.
    int mark = page - 1;
    if (page == pages() - 1)
    {
        mark = 0;
        scheduleOnce(&GoldExchangeAdvertisingView::generalDataAgain, delay);
    }
    else if (page == 0)
    {
        mark = lastMark;
        scheduleOnce(&GoldExchangeAdvertisingView::generalEndDataAgain, delay);
    }
    m_currentPageMark->setPositionX(static_cast<float>(m_firstMarkX + markStep * mark));
}

// If the pack can no longer be found, the former title and price stay.
void GoldExchangeAdvertisingView::showCurrentPack()
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_currentPack);
    if (!pack)
        return;
    m_titleNode->removeAllChildren();
    m_titleLabel->setString(localText(pack->type == "5" ? "101281" : pack->name));
    m_newPriceLabel->setString(PayController::getInstance()->getDollarText(pack->dollar, pack->product_id));
}

// Turning the pages

int GoldExchangeAdvertisingView::pageNear(float offsetX)
{
    // The cast drops the fraction, so -1300 gives -1240, the page whose place has already been
    // reached.
    const int page = static_cast<int>(offsetX / pageWidth) * pageWidth;
    // A little short of the last one, which still counts as that page; a single page stays where it is.
    const int end = std::min(static_cast<int>(m_tableView->minContainerOffset().x + 20), 0);
    // With five pages the limit is -2480 + 20 = -2460, which pageAt still counts as page 4. The
    // limit is held at 0 or below, as clamp needs it not to exceed its upper bound.
    return std::clamp(page, end, 0);
}

void GoldExchangeAdvertisingView::onPlayEnterFrame(float /*seconds*/)
{
    addButtonLight(false);
    // One page further on: from -620 to -1240.
    const int target = pageNear(m_tableView->getContentOffset().x - pageWidth);
    m_tableView->setContentOffsetInDuration({static_cast<float>(target), 0}, 0.5f);
    // The light returns when the turn is over, since its place is right only for a page at rest.
    scheduleOnce(&GoldExchangeAdvertisingView::showButtonLight, 0.5f);
    setButtonState(target, false);
    if (pages() > 1)
        GoldExchangeController::getInstance()->m_bannerTurned = Clock::running();
}

void GoldExchangeAdvertisingView::jumpTo(int page)
{
    // The packs may have changed between the scheduling and the jump. Without copies there is no
    // twin to go to.
    if (pages() < 2)
        return;
    addButtonLight(false);
    // Not animated: the copy and its twin show the same pack, so the change of place does not
    // catch the eye.
    m_tableView->setContentOffset({static_cast<float>(-pageWidth * page), 0});
    addButtonLight(true);
}

void GoldExchangeAdvertisingView::generalDataAgain(float /*seconds*/)
{
    jumpTo(1);
}

void GoldExchangeAdvertisingView::generalEndDataAgain(float /*seconds*/)
{
    // For C, A, B, C, A this is page 3, the real C.
    jumpTo(pages() - 2);
}

// Taking the timer off first starts the ten seconds afresh, which a touch uses too, so that the
// strip does not turn right after it.
void GoldExchangeAdvertisingView::recoverScroll(RefObject* /*object*/)
{
    unschedule(&GoldExchangeAdvertisingView::onPlayEnterFrame);
    schedule(&GoldExchangeAdvertisingView::onPlayEnterFrame, turnInterval);
}

void GoldExchangeAdvertisingView::stopScroll(RefObject* /*object*/)
{
    unschedule(&GoldExchangeAdvertisingView::onPlayEnterFrame);
}

bool GoldExchangeAdvertisingView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_scrollContainer, touch))
        return false;
    // A light still due from the last turn would otherwise appear in the middle of a drag.
    unschedule(&GoldExchangeAdvertisingView::showButtonLight);
    recoverScroll(nullptr);
    m_isDragging = false;
    return true;
}

void GoldExchangeAdvertisingView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int slackBeforeFirst = 200;
    if (!isTouchInside(m_scrollContainer, touch))
        return;
    const int moved = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    // Up to 10 in either direction counts as a tap and leaves the strip where it is.
    if (std::abs(moved) <= 10)
        return;
    releaseUnder(touch, this);
    addButtonLight(false);
    // Taken once for the whole drag. The distance is measured from the start of the touch, so
    // adding it to the present offset would count it again with each move.
    if (!m_isDragging)
        m_dragStartX = static_cast<int>(m_tableView->getContentOffset().x);
    m_isDragging = true;
    const int end = static_cast<int>(m_tableView->minContainerOffset().x);
    // From -620 a drag by 900 to the right stops at 200. To the left there is no slack beyond the
    // last page.
    const int x = std::max(std::min(m_dragStartX + moved, slackBeforeFirst), end);
    m_tableView->setContentOffset({static_cast<float>(x), 0});
}

void GoldExchangeAdvertisingView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The result is an offset, not a page number; pageNear then keeps it within the strip.
    const int page = restingPage(m_tableView->getContentOffset().x, touch, pageWidth);
    const int target = pageNear(static_cast<float>(page));
    m_tableView->setContentOffset({static_cast<float>(target), 0}, true);
    setButtonState(target, true);
    // Also needed after a mere tap, because ccTouchBegan has cancelled a light that was still due.
    scheduleOnce(&GoldExchangeAdvertisingView::showButtonLight, 0.15f);
}

// The buy buttons

void GoldExchangeAdvertisingView::addButtonLight(bool show)
{
    // Clearing first leaves at most one effect, however often the light is asked for.
    m_lightNode->removeAllChildren();
    if (!show)
        return;
    // The page may have no cell at the moment, and then there is no light.
    auto* cell = dynamic_cast<GoldExchangeAdvertisingCell*>(
        m_tableView->shownCell(pageAt(m_tableView->getContentOffset().x)));
    const Rect button = cell ? cell->getCostBtnRect() : Rect();
    if (button == Rect())
        return;
    m_lightNode->setContentSize(button.size);
    // The rectangle belongs to the cell, so adding the container's position fits only while the
    // page lies exactly in the container. That is why the light is taken off before the strip
    // moves.
    m_lightNode->setPosition(m_scrollContainer->getPosition() + button.origin);
    m_lightNode->addChild(ButtonLightEffect::create(button.size));
    m_lightNode->setVisible(true);
}

void GoldExchangeAdvertisingView::showButtonLight(float /*seconds*/)
{
    addButtonLight(true);
}

void GoldExchangeAdvertisingView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Buys what setButtonState chose last. A copy carries the same id as its twin, so it makes no
    // difference which of them is showing.
    buyPack(m_currentPack, "GoldExchangeView");
}

// Bindings

bool GoldExchangeAdvertisingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_getLabel, m_newPriceLabel, m_titleLabel, m_scrollContainer, m_titleNode, m_bgNode,
                 m_pageNode, m_costBtn);
}

ControlHandler GoldExchangeAdvertisingView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GoldExchangeAdvertisingView::onClickCostBtn);
}
