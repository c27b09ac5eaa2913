/*
 * Shows the treasure maps of one colour, a page at a time, with a sketch of the site, stars and a
 * button that leads there. refreshData is the hub: it runs from init and again on each
 * treasureChange, refills m_maps and goes on to waitForMaps, showPage or closeSelf. The arrows,
 * the page box and refreshData all change the page through showPage, which keeps m_index and the
 * picture together. The layout must be loaded and the page box made before the first refreshData,
 * since that uses both.
 */
#include "view/popup/world/TreasureMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TreasureMapCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
// Star i bears the tag 5001 + i, by which showStars finds those it has already added.
constexpr int firstStarTag = 5001;

void setTitle(Button* button, const std::string& title)
{
    setButtonTitle(button, title.c_str(), 0.9f, 0.75f, false);
}

/** Its last two digits, from 0 to 0.99. */
float fractionOf(float coordinate)
{
    // For 437 this gives 37 / 100 = 0.37.
    return static_cast<float>(static_cast<int>(coordinate) % 100) / 100;
}

// Cuts both lengths to whole units: 0.33 of a way of 74 is 24.42 and becomes 24.
Point wholeShare(const Point& way, double share)
{
    return {static_cast<float>(std::trunc(way.x * share)), static_cast<float>(std::trunc(way.y * share))};
}

// Raises each axis on its own, so x may come from one point and y from the other.
Point atLeast(const Point& way, const Point& least)
{
    return {std::max(way.x, least.x), std::max(way.y, least.y)};
}
} // namespace

TreasureMapView* TreasureMapView::create(int colour, int itemId)
{
    return createWith<TreasureMapView>(&TreasureMapView::init, colour, itemId);
}

bool TreasureMapView::init(int colour, int itemId)
{
    PopupBaseView::init();
    m_colour = colour;
    m_itemId = itemId;
    useSheets(this, {306, 508});
    loadLayout(this, "TreasureMapView");
    createPageBox();
    CCCommonUtils::setSpriteGray(m_marchIcon, true);
    setTitle(m_btnDestroy, localText("111507"));
    refreshData();

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, WorldController::treasureChange, &TreasureMapView::refreshData);
    return true;
}

// Needs m_editBoxNode from the layout. The "0" stands there until showPage writes the first real
// page label.
void TreasureMapView::createPageBox()
{
    NineSprite* background = CCLoadSprite::createScale9Sprite("treasure_shuru.png");
    background->setInsets({1, 1, 1, 1});
    const Size size = m_editBoxNode->getContentSize();
    m_pageBox = EditBox::create(size, background);
    m_pageBox->setFontColor({226, 175, 102});
    m_pageBox->setInputMode(EditBox::modeDigits);
    m_pageBox->setText("0");
    m_pageBox->setDelegate(this);
    m_pageBox->setTouchPriority(1);
    m_pageBox->setReturnType(EditBox::returnDone);
    m_pageBox->setPosition(size.width / 2, size.height / 2);
    m_editBoxNode->addChild(m_pageBox);
}

bool TreasureMapView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_preBtn, m_nextBtn, m_nodeTouch, m_btnDestroy, m_btnPoint, m_marchIcon, m_lblTitle,
                 m_editBoxNode)
        .asFamily("m_nodePos", m_nodePos)
        .asFamily("m_starSpr", m_starSpr)
        .asFamily("m_mineSpr", m_mineSpr)
        .asFamily("m_boxSpr", m_boxSpr)
        .MEMBERS(m_sprPos, m_nodeItem, m_nodeTip);
}

ControlHandler TreasureMapView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onNextBtnClick", &TreasureMapView::onNextBtnClick)
        .does("onPreBtnClick", &TreasureMapView::onPreBtnClick)
        .does("onPointBtnClick", &TreasureMapView::onPointBtnClick)
        .does("onDestroyBtnClick", &TreasureMapView::onDestroyBtnClick)
        .does("onCloseBtnClick", &TreasureMapView::onCloseBtnClick);
}

void TreasureMapView::onExit()
{
    // The sign may still be up if the view closes before an answer has come.
    m_wait.remove();
    PopupBaseView::onExit();
}

// The maps

void TreasureMapView::refreshData(RefObject* /*nothing*/)
{
    m_wait.remove();
    m_maps.clear();
    WorldController::getInstance()->getTreasureList(m_colour, m_maps);
    // No maps after some were shown means the last one is gone, so the view closes. No maps before
    // that means they may not have been fetched yet.
    if (m_maps.empty())
        return m_hasShownMap ? closeSelf() : waitForMaps();

    if (!m_hasShownMap)
    {
        m_hasShownMap = true;
        enableControls(true);
        // A map that has come into the bag gets its site when it is first asked for.
        auto& items = ToolController::getInstance()->m_toolInfos;
        // With 3 maps in the bag and 2 sites in the list, one site is still missing and is asked
        // for. This sits under m_hasShownMap, so that the refresh which follows an answer does not
        // ask again.
        if (const auto item = items.find(m_itemId); item != items.end() && item->second.getCNT() > count())
            WorldController::getInstance()->sendGetTreasureCMD(m_itemId);
    }
    const std::string page = m_pageBox->getText();
    // The page is kept where possible: if the last of 3 maps goes, m_index 2 becomes 1.
    showPage(std::min(m_index, count() - 1));
    // showPage has just overwritten the box with a label such as "2/5", so the half-typed number
    // is put back. The flag alone would not do, as it stays set after editBoxReturn until the next
    // touch.
    if (m_isEditing && page.find('/') == std::string::npos) // the player is typing it
        m_pageBox->setText(page);
}

/** It asks once: an answer without maps comes here again. */
void TreasureMapView::waitForMaps()
{
    enableControls(false);
    // The flag is set by the very call that tests it, so the request goes out once in the view's
    // life. Without it, each empty answer would lead through refreshData to another request.
    if (std::exchange(m_hasAsked, true))
        return;
    WorldController::getInstance()->sendGetTreasureCMD(m_itemId);
    // The last entry is the whole sketch; the sign is moved by half its size to stand in the
    // middle.
    const Bound<Node>& sketch = m_nodePos.back();
    const Size size = sketch->getContentSize();
    if (Node* sign = m_wait.showOn(sketch))
        sign->moveBy(size.width / 2, size.height / 2);
}

void TreasureMapView::enableControls(bool enabled)
{
    for (const Bound<Button>& button : {m_btnDestroy, m_btnPoint, m_nextBtn, m_preBtn})
        button->setEnabled(enabled);
    m_pageBox->setEnabled(enabled);
}

// The index must lie from 0 to count() - 1, as m_maps is read with it unchecked; callers wrap or
// clamp it first.
void TreasureMapView::showPage(int index)
{
    m_index = index;
    addTreasureNode();
}

void TreasureMapView::addTreasureNode()
{
    const TreasureInfo& map = m_maps[m_index];
    const Point site = WorldController::getPointByIndex(map.targetId);
    showPointButton(map, site);
    showStars();
    drawSketch(site);
    m_pageBox->setText(CCCommonUtils::format("%d/%d", m_index + 1, count()));
}

// While an own march is heading for the site, the grey march icon replaces the destroy button, and
// the point button loses its coordinates, is disabled and moves level with the icon. Otherwise it
// stands 90 above the destroy button.
void TreasureMapView::showPointButton(const TreasureInfo& map, const Point& site)
{
    const bool isUnderWay = isMarch(map.targetId);
    m_marchIcon->setVisible(isUnderWay);
    m_btnDestroy->setVisible(!isUnderWay);
    m_btnPoint->setEnabled(!isUnderWay);
    m_btnPoint->setPositionY(isUnderWay ? m_marchIcon->getPositionY() : m_btnDestroy->getPositionY() + 90);
    setTitle(m_btnPoint, isUnderWay ? " " : CCCommonUtils::format("%.f,%.f", site.x, site.y));
}

void TreasureMapView::showStars()
{
    // A colour higher than the number of star places fills them all and no more.
    for (int i = 0; i < std::min<int>(m_colour, m_starSpr.size()); ++i)
    {
        // This runs for each page shown, so stars already there are kept and not added twice.
        if (m_nodeItem->getChildByTag(firstStarTag + i))
            continue;
        Sprite* star = CCLoadSprite::createSprite("treasuremap_star.png");
        star->setPosition(m_starSpr[i]->getPosition());
        m_nodeItem->addChild(star, 0, firstStarTag + i);
    }
}

/** The site's digits scatter the landmarks, so that each map looks like itself every time. */
void TreasureMapView::drawSketch(const Point& site)
{
    // A site at 437,512 gives the shares 0.37 and 0.12, which serve as the example below.
    const Point share(fractionOf(site.x), fractionOf(site.y));
    const auto across = [&](const Bound<Node>& part)
    { return Point(part->getContentSize().width * share.x, part->getContentSize().height * share.y); };
    // The mark uses the whole sketch: 400 wide, it puts the mark 0.37 * 400 = 148 from the left
    // edge of that part's position.
    m_sprPos->setPosition(m_nodePos.back()->getPosition() + wholeShare(across(m_nodePos.back()), 1));
    m_sprPos->setVisible(true);

    // The first part's size is used for all four parts.
    const Point way = across(m_nodePos.front());
    // The lower limits keep landmarks apart when the shares are small. In a part 200 wide the way
    // is 74: near would be 24 and is raised to 30, far would be 74 and is raised to 130, and
    // between is 48.
    const Point near = atLeast(wholeShare(way, 0.33), {30, 30});
    const Point far = atLeast(wholeShare(way, 1), near + Point(100, 80));
    const Point between = wholeShare(way, 0.65);
    const float sum = share.x + share.y;
    // The example's sum is 0.49, so nothing is swapped. From 1 on, the part with two landmarks and
    // the part with one change places.
    const bool isSwapped = sum >= 1;
    const auto scatter = [&](const std::array<Bound<Sprite>, 3>& landmarks, size_t firstPart)
    {
        const Point ofTwo = m_nodePos[firstPart + (isSwapped ? 1 : 0)]->getPosition();
        const Point ofOne = m_nodePos[firstPart + (isSwapped ? 0 : 1)]->getPosition();
        landmarks[0]->setPosition(ofTwo + near);
        landmarks[1]->setPosition(ofTwo + far);
        landmarks[2]->setPosition(ofOne + between);
    };
    // The mines take parts 0 and 1, the boxes parts 2 and 3, both in the same pattern.
    scatter(m_mineSpr, 0);
    scatter(m_boxSpr, 2);

    // At most one box is hidden. Below a sum of 0.35 it is the first, from there to 0.7 the
    // second, and from 0.7 to 1 both show; once swapped, the limits are 1.2 and 1.4. The example's
    // 0.49 hides the second.
    const bool lacksFirst = sum < (isSwapped ? 1.2 : 0.35);
    const bool lacksSecond = !lacksFirst && sum < (isSwapped ? 1.4 : 0.7);
    m_boxSpr[0]->setVisible(!lacksFirst);
    m_boxSpr[1]->setVisible(!lacksSecond);
}

bool TreasureMapView::isMarch(int targetIndex)
{
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
    {
        // The march must end at the tile, be the player's own and still have its queue in
        // queueMap; a march without one does not count.
        if (march.endPointIndex == targetIndex && march.isOwn() &&
            GlobalData::shared()->queueMap.contains(QueueController::getInstance()->getMarchQueueQid(uuid)))
            return true;
    }
    return false;
}

// Paging

void TreasureMapView::onNextBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_maps.empty())
        showPage((m_index + 1) % count());
}

void TreasureMapView::onPreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Adding count() first keeps the number from going below zero: on page 0 of 5 it gives 4 % 5,
    // the last page.
    if (!m_maps.empty())
        showPage((m_index + count() - 1) % count());
}

void TreasureMapView::editBoxEditingDidBegin(EditBox* box)
{
    m_isEditing = true;
    const std::string text = box->getText();
    // Leaves "2" of "2/5" to edit; a text without a slash is kept whole.
    box->setText(text.substr(0, text.find('/')));
}

void TreasureMapView::editBoxTextChanged(EditBox* box, const std::string& text)
{
    // A slash means the view's own label. Filtering it would turn "2/5" into page 25.
    if (text.find('/') != std::string::npos)
        return;
    std::string digits = text;
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    box->setText(digits);
}

void TreasureMapView::editBoxReturn(EditBox* box)
{
    const std::string text = box->getText();
    if (m_maps.empty() || text.empty() || text.find('/') != std::string::npos)
        return;
    const long page = integerOf(text);
    // Any number lands on a real page: with 5 maps, 0 leads to index 0 and 9 to index 4. The clamp
    // is done on the long, before the cast to int.
    showPage(static_cast<int>(std::clamp<long>(page, 1, count())) - 1);
}

// Buttons and touches

void TreasureMapView::onPointBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_maps.empty())
        return;
    // Holds the view until this method ends, as closeSelf is still called on it after the journey
    // has begun.
    const CCSafeObject<Node> kept = this; // a change of scene closes the view
    goToTileAndOpenIt(m_maps[m_index].targetId);
    closeSelf();
    PopupViewController::getInstance()->removeAllPopupView();
}

void TreasureMapView::onDestroyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_maps.empty())
        return;
    // The uuid is copied into the callback, so the answer concerns the map shown when the question
    // was put, even if m_maps is refilled or the page changes meanwhile.
    YesNoDialog::show(localText("111501"), [uuid = m_maps[m_index].uuid]
                      { (new WorldTreasureMapDestroyCommand(uuid))->sendAndRelease(); });
}

void TreasureMapView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void TreasureMapView::onClickTip()
{
    CCCommonUtils::showHelpShiftSingleFAQ("45211");
}

/** The touch that closes the keyboard does nothing else. */
bool TreasureMapView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return !std::exchange(m_isEditing, false);
}

void TreasureMapView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Tested first: a touch that ends off the panel closes the view, even if it began on it.
    if (!isTouchInside(m_nodeTouch, touch))
        closeSelf();
    else if (isTouchInside(m_nodeTip, touch))
        onClickTip();
}
