/*
 * Draws the kingdoms as a map that can be dragged and zoomed, and takes the player to the one that
 * is tapped. With no list yet, init asks the server and doWhenDataBack runs on the notice;
 * otherwise it runs at once. It works out the size of the map, makes the viewport if there is none
 * and queues the kingdoms by their distance from home. update then draws a few of them each frame,
 * joins neighbours with paths and hides labels and banners far off the screen. A tap scrolls to
 * the kingdom, and gotoWorld follows when the scroll ends.
 */
#include "scene/world/ServerListPopUpView.h"

#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberedName.h"
#include "Ext/ZVViewport.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/input/TouchDispatcher.h"
#include "model/GlobalData.h"
#include "scene/world/KingdomMaps.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int columnWidth = 500;
// Drawing is spread over frames, so that a long list does not hold up the opening of the panel.
constexpr int kingdomsPerFrame = 9;
// Measured on the screen. Only a node's position is tested, so the margin keeps those whose middle
// is outside but whose edge still shows.
constexpr float cullingMargin = 300;

// Three cells by three make a block of two columns, in which each has a place of its own.
constexpr int blockSide = 1000;
// Ordered by placeInBlock, row by row: the cell with x % 3 = 1 and y % 3 = 1 is number 4 and lies
// at {590, 376}.
constexpr Point blockOffsets[] = {{190, 22},  {486, 74},  {880, 164}, {76, 446}, {590, 376},
                                  {866, 358}, {202, 694}, {538, 794}, {918, 668}};
/** From each of these places the path to the right, and then from each the path upward. */
constexpr Point pathOffsets[] = {{0, 20}, {0, 0},   {0, -64}, {0, -28}, {0, -28}, {0, 0},
                                 {0, 24}, {0, -50}, {0, -52}, {-47, 0}, {65, 0},  {-10, 0},
                                 {60, 0}, {-10, 0}, {44, 0},  {34, 0},  {-30, 0}, {-10, 0}};

int placeInBlock(int x, int y)
{
    // Gives 0 to 8. The cell (4, 5) has the remainders 1 and 2, so its place is 2 * 3 + 1 = 7.
    return y % 3 * 3 + x % 3;
}

const std::vector<ServerListInfo>& kingdoms()
{
    // This is the controller's own list and not a copy, so pointers into it should not be kept
    // from one frame to the next.
    return WorldController::getInstance()->serverList;
}

int homeId()
{
    return player().serverId;
}

CCLabelQJ* addLabel(Node* parent, const std::string& text, float size, const Point& position,
                    const Color3B& colour = {})
{
    CCLabelQJ* label = CCLabelQJ::create(text, size);
    label->setAnchorPoint({0.5f, 0.5f});
    label->setAlignment(HorizontalAlignment::center);
    label->setVerticalAlignment(VerticalAlignment::center);
    label->setColor(colour);
    label->setPosition(position);
    parent->addChild(label);
    return label;
}
} // namespace

ServerListPopUpView* ServerListPopUpView::create()
{
    return createWith<ServerListPopUpView>(&ServerListPopUpView::init);
}

bool ServerListPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerDisplay(false);
    useSheets(this, {10, 208});
    setContentSize(Director::shared()->getWinSize());

    m_container = Node::create();
    addChild(m_container);
    const auto layer = [this](auto* node, int z)
    {
        m_container->addChild(node, z);
        return node;
    };
    // A batch draws from a single texture, so pictures from other sheets need layers of their own.
    // The numbers put the background under the paths, the banners behind the castles, and the
    // labels and the home mark on top.
    m_backgroundBatch = layer(createBatchOf("BD_1.png"), 1);
    m_pathBatch = layer(createBatchOf("BD_1.png"), 2);
    m_poleBatch = layer(createBatchOf("flag_banner.png"), 3);
    m_bannerNode = layer(Node::create(), 4);
    m_kingdomBatch = layer(createBatchOf("BD_1.png"), 5);
    m_labelNode = layer(Node::create(), 6);
    m_homeMarkNode = layer(Node::create(), 7);
    m_backSprite = addBackButton(this);

    if (kingdoms().empty())
    {
        showBG();
        WorldController::getInstance()->getServerList();
    }
    else
        doWhenDataBack();
    addTitle();

    lockWorldMapOnStage(this);
    observeOnStage(this, WorldController::serverListBack, &ServerListPopUpView::doWhenDataBack);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void ServerListPopUpView::addTitle()
{
    const Size window = Director::shared()->getWinSize();
    const Point centre(window.width / 2, window.height - byScreen(40, 80));
    addTitleFrame(this, centre, byScreen(0.45f, 1));
    addLabel(this, localText("108746"), byScreen(24, 48), centre, {220, 180, 90});
}

void ServerListPopUpView::showBG()
{
    // When the list arrives late, the background is drawn twice, first at the start and again once
    // the size of the map is known, so the old tiles have to go.
    m_backgroundBatch->removeAllChildren();
    const Size tile = CCLoadSprite::createSprite("BD_1.png")->getContentSize();
    if (!CCLoadSprite::getSF("BD_1.png")) // it would take millions of the stand-in for a missing picture
        return;
    const auto side = static_cast<float>(m_columns * columnWidth);
    // The step is cut to a whole number, so tiles of a broken width overlap slightly instead of
    // leaving a seam: 255.5 wide, they stand 255 apart.
    for (float x = 0; x < side; x += std::trunc(tile.width))
        for (float y = 0; y < side; y += std::trunc(tile.height))
            addSpriteAt(m_backgroundBatch, "BD_1.png", {x, y})->setAnchorPoint({0, 0});
}

void ServerListPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    scheduleUpdate();
}

void ServerListPopUpView::onExit()
{
    unscheduleAllSelectors();
    PopupBaseView::onExit();
}

// The list

void ServerListPopUpView::doWhenDataBack(RefObject* /*reply*/)
{
    const double blocks = std::ceil(static_cast<double>(kingdoms().size()) / 9);
    // A block of nine cells covers two columns by two, so four squares per block are needed, and
    // four more columns are added as a margin. A hundred kingdoms make 12 blocks; the root of 48
    // rounds up to 7, which gives 11.
    const int side = static_cast<int>(std::ceil(std::sqrt(4 * blocks))) + 4;
    // Rounded up to an even number, here 12, so that whole blocks fit across and columns * 3 / 2
    // has no remainder.
    m_columns = (side + 1) / 2 * 2;
    if (!m_viewPort)
    {
        createViewport();
        showBG();
    }
    if (isHD())
    {
        m_container->setScale(1.2f);
        m_viewPort->setZoomLimitationMin(0.8f);
        m_viewPort->setZoomLimitationMax(1.5f);
    }
    queueKingdoms();
    // Draws the first kingdoms right away instead of in the next frame.
    update(0);
}

void ServerListPopUpView::createViewport()
{
    const int side = m_columns * columnWidth;
    m_viewPort = ZVViewport::create();
    m_viewPort->setViewPortTarget(m_container);
    m_viewPort->setSceneSize(side, side);
    m_viewPort->setZoomLimitationMin(0.5f);
    m_viewPort->setZoomLimitationMax(1.25f);
    m_viewPort->setWorldBound({0, 0, static_cast<float>(side), static_cast<float>(side)});
    m_viewPort->setTouchDelegate(this);
    addChild(m_viewPort);
}

void ServerListPopUpView::queueKingdoms()
{
    // If the home kingdom is not in the list, distances are counted from (0, 0).
    const ServerListInfo* home = findKingdom(homeId());
    const Cell origin = home ? Cell{home->x, home->y} : Cell{0, 0};
    std::vector<const ServerListInfo*> byDistance;
    for (const ServerListInfo& kingdom : kingdoms())
        byDistance.push_back(&kingdom);
    // Distance is the steps across plus the steps up: from home at (4, 5), a kingdom at (6, 4) is
    // 3 away. Kingdoms equally far keep the order of the list.
    std::ranges::stable_sort(byDistance, {},
                             [&](const ServerListInfo* kingdom)
                             { return std::abs(kingdom->x - origin.x) + std::abs(kingdom->y - origin.y); });

    // Ids are kept rather than pointers, because the list can be replaced while the queue is still
    // being drawn.
    m_pendingIds.clear();
    for (const ServerListInfo* kingdom : byDistance)
        m_pendingIds.push_back(kingdom->id);
    // The nearest goes to the end, where refreshServerList takes it off without moving the rest.
    std::ranges::reverse(m_pendingIds);
}

// Drawing

void ServerListPopUpView::update(float /*seconds*/)
{
    // With an empty list this does not hold, so nothing is drawn before there is a viewport to
    // scroll.
    if (m_drawnCount < std::ssize(kingdoms()))
        refreshServerList(kingdomsPerFrame);

    const Size window = Director::shared()->getWinSize();
    const Rect near(-cullingMargin, -cullingMargin, window.width + 2 * cullingMargin,
                    window.height + 2 * cullingMargin);
    for (const Node* layer : partsOf(m_labelNode, m_bannerNode))
    {
        const Affine toScreen = layer->nodeToWorldTransform();
        for (Node* child : layer->getChildren())
            child->setVisible(near.containsPoint(toScreen.apply(child->getPosition())));
    }
}

void ServerListPopUpView::refreshServerList(int count)
{
    const int enough = m_drawnCount + count;
    const size_t cellsBefore = m_drawnCells.size();
    while (!m_pendingIds.empty() && m_drawnCount < enough)
    {
        const ServerListInfo* kingdom = findKingdom(m_pendingIds.back());
        m_pendingIds.pop_back();
        // A kingdom that has left the list since it was queued is passed over and does not count
        // towards the limit.
        if (kingdom)
            addServerCell(*kingdom);
    }
    // Paths need another look only when a new cell has been filled.
    if (m_drawnCells.size() != cellsBefore)
        addLines();
}

void ServerListPopUpView::addServerCell(const ServerListInfo& kingdom)
{
    // The tag is the kingdom's id, so one that is queued again after a new answer is not drawn
    // twice.
    if (m_kingdomBatch->getChildByTag(kingdom.id))
        return;
    const Cell cell{kingdom.x, kingdom.y};
    const Point place = getRealPt(cell);
    const bool isHome = kingdom.id == homeId();
    // Jumps there without animation, so that the map opens on the player's own kingdom.
    if (isHome)
        m_viewPort->scrollTo(centring(place), nullptr, false);
    m_drawnCells.insert(getIndexByPt(cell, m_columns));

    Sprite* picture =
        addSpriteAt(m_kingdomBatch, numberedName("server_%d.png", kingdom.pictureNumber), place);
    // onSingleTouchEnd reads the kingdom's id back from this tag.
    picture->setTag(kingdom.id);
    const Point namePlace = place - Point(0, 70);
    const float halfPlate =
        addSpriteAt(m_kingdomBatch, "BD_servername.png", namePlace, 1)->getContentSize().height / 2;
    const CCLabelQJ* name = addLabel(m_labelNode, kingdom.name, 24, namePlace, {255, 253, 227});

    // The king's plate hangs 2 below the name's. With the name at y = 100 and half a plate of 20,
    // that is 100 - 20 - 2 = 78 for its top and 58 for its middle.
    const Point kingPlace(place.x, std::trunc(namePlace.y - halfPlate - 2) - halfPlate);
    addSpriteAt(m_kingdomBatch, "BD_servername.png", kingPlace, 1)->setScaleY(1.2f);
    const std::string king = kingdom.kingName.empty() ? localText("108714") : kingdom.kingName;
    addLabel(m_labelNode, localText("110025", {king}), 24, kingPlace, {255, 254, 165});

    // The banner is the king's, so a kingdom without a king shows none.
    if (!kingdom.banner.empty() && !kingdom.kingName.empty() && CCCommonUtils::isShowFlagForChinese())
        addBanner(kingdom, picture);
    if (isHome)
    {
        Sprite* mark = addSpriteAt(m_homeMarkNode, "world_occupy_self.png",
                                   place + Point(0, picture->getContentSize().height / 2 + 5));
        mark->setAnchorPoint({0.5f, 0});
        mark->setScale(0.7f);
    }
    if (kingdom.hot)
    {
        Sprite* mark = addSpriteAt(m_kingdomBatch, "BD_new.png", namePlace, 1);
        const float nameWidth = name->getShownSize().width;
        mark->setPositionX(std::trunc(namePlace.x + nameWidth + mark->getContentSize().width / 2 + 5));
        addLabel(m_labelNode, localText("108753"), 18, mark->getPosition());
    }
    m_drawnCount++;
}

void ServerListPopUpView::addBanner(const ServerListInfo& kingdom, const Sprite* picture)
{
    const float inset = kingdom.pictureNumber <= 2 ? 15 : 25;
    const Point top = picture->getPosition() + Point(picture->getContentSize().width / 2 - inset, 20);
    addSpriteAt(m_poleBatch, "flag_banner.png", top)->setAnchorPoint({0, 1});

    const std::string code = flagCodeOf(kingdom.banner);
    SpriteFrame* frame = CCLoadSprite::getSF(code + ".png");
    // A banner without a picture is logged and gets a general flag in its place.
    if (!frame)
    {
        LOG_INFO("have no banner = %s", code.c_str());
        frame = CCLoadSprite::loadResource("UN.png");
    }
    Sprite* banner = CCFlagWaveSprite::create(frame);
    banner->setAnchorPoint({0, 1});
    banner->setScale(0.25f);
    banner->setPosition(top + Point(0, 3));
    m_bannerNode->addChild(banner);
}

void ServerListPopUpView::addLines()
{
    // All drawn cells are gone through, not just the new ones, since a new cell may be the far end
    // of a path from an older one. addPath skips those that exist.
    for (const int index : m_drawnCells)
    {
        const Cell from = getPointByIndex(index);
        addPath(index, {from.x, from.y + 1}, true);
        addPath(index, {from.x + 1, from.y}, false);
    }
}

void ServerListPopUpView::addPath(int fromIndex, const Cell& to, bool isUpward)
{
    const int toIndex = getIndexByPt(to, m_columns);
    // Joins both ends in one number, which stays unique while indexes are below 10000: the path
    // from 1 to 2 has the tag 10002.
    const int tag = fromIndex * 10000 + toIndex;
    if (!m_drawnCells.contains(toIndex) || m_pathBatch->getChildByTag(tag))
        return;
    const Cell from = getPointByIndex(fromIndex);
    // Paths to the right are numbered 1 to 9 and those upward 10 to 18, in the order of
    // pathOffsets. Upward from place 4 is 14, which takes path_14.png and the offset {-10, 0}.
    const int kind = placeInBlock(from.x, from.y) + (isUpward ? 10 : 1);
    Sprite* path =
        addSpriteAt(m_pathBatch, numberedName("path_%d.png", kind), getRealPt(from) + pathOffsets[kind - 1]);
    // The picture starts at its cell, so an upward path is held by the middle of its bottom edge
    // and one to the right by the middle of its left edge.
    path->setAnchorPoint(isUpward ? Point(0.5f, 0) : Point(0, 0.5f));
    path->setTag(tag);
}

// The grid

Point ServerListPopUpView::getRealPt(const Cell& cell)
{
    // Whole division finds the block: the cell (4, 5) is in block (1, 1), and its place 7 adds
    // {538, 794}, which gives (1538, 1794).
    const Point block(static_cast<float>(cell.x / 3), static_cast<float>(cell.y / 3));
    return block * blockSide + blockOffsets[placeInBlock(cell.x, cell.y)];
}

int ServerListPopUpView::getIndexByPt(const Cell& cell, int columns)
{
    // Cells count from 1 and indexes from 0, and two columns hold three cells. With 12 columns a
    // row has 18 cells, so (4, 5) becomes 4 * 18 + 3 = 75.
    return (cell.y - 1) * (columns * 3 / 2) + cell.x - 1;
}

ServerListPopUpView::Cell ServerListPopUpView::getPointByIndex(int index) const
{
    // Undoes getIndexByPt, and so must use the same number of columns: 75 gives 75 % 18 + 1 = 4
    // and 75 / 18 + 1 = 5.
    const int cellsAcross = m_columns * 3 / 2;
    return {index % cellsAcross + 1, index / cellsAcross + 1};
}

Point ServerListPopUpView::centring(const Point& point) const
{
    // Gives the container's position, not the point's. At a scale of 1.2, bringing (1000, 500) to
    // a centre of (320, 480) puts the container at (-880, -120).
    return Director::shared()->getWinCentre() - point * m_container->getScale();
}

// Touches

void ServerListPopUpView::onSingleTouchEnd(const Point& point)
{
    const std::vector<Node*>& drawn = m_kingdomBatch->getChildren();
    const auto hit =
        std::ranges::find_if(drawn, [&](const Node* node) { return coversUnscaled(node, point); });
    // Name plates and marks lie in the same batch but carry no id, so a tap on one of them leads
    // nowhere.
    if (hit == drawn.end() || (*hit)->getTag() == invalidTag)
        return;
    SoundController::sharedSound()->playEffects("city_castle");
    m_selectedId = (*hit)->getTag();
    TouchDispatcher::shared()->removeDelegate(m_viewPort); // a second tap would lead elsewhere
    if (WorldMapView* map = WorldMapView::instance())
        map->addCover();
    // This time the scroll is animated, and the panel leaves for the kingdom only when it has
    // finished.
    m_viewPort->scrollTo(centring((*hit)->getPosition()),
                         VoidCallback::create(this, &ServerListPopUpView::gotoWorld), true);
}

void ServerListPopUpView::gotoWorld()
{
    leaveForKingdom(m_selectedId);
}

bool ServerListPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Once a kingdom is chosen the way back is closed, so that the panel does not go away while it
    // scrolls there.
    return m_selectedId == -1 && isTouchInside(m_backSprite, touch);
}

void ServerListPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_backSprite, touch))
        return;
    playConfirm();
    PopupViewController::getInstance()->goBackPopupView();
    UIComponent::getInstance()->showPopupView(HudModes::minimap, true);
}
