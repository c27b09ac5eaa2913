/*
 * Shows the player's bookmarks under four tabs and lets each be visited, edited or deleted. The
 * world controller owns the bookmarks; an update filters and sorts copies of them into the rows,
 * and the table then builds its cells from these. A change of tab, the notice of an added bookmark
 * and the answer to a deletion all lead to that update. A cell slides to the left to uncover its
 * two buttons, and while it slides it stops the table from scrolling, so each touch has to end by
 * turning the table on again.
 */
#include "scene/world/FavoriteList.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/BookmarkCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/TileActions.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
// Where the front of an opened row stands; shut, it stands at 0.
constexpr float openedX = -278;
constexpr float tapLimit = 12;
constexpr float slideHeightLimit = 20;

const char* iconOf(FavoriteType type)
{
    switch (type)
    {
    case FavoriteType::friendly:
        return "world_friend_icon.png";
    case FavoriteType::enemy:
        return "world_enemy_icon.png";
    default:
        return "world_favo_3.png";
    }
}

/** Of that kingdom's map, in tiles. */
int sideOf(int kingdom)
{
    // Reading a bookmark's key and making a tile index both rely on this side, so the two must
    // agree on it.
    return WorldController::getMapXByType(kingdom > lastOrdinaryKingdom ? MapType::serverFight
                                                                        : MapType::normal);
}
} // namespace

FavoriteList* FavoriteList::create()
{
    return createWith<FavoriteList>(&FavoriteList::init);
}

bool FavoriteList::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setTitleName(localText("108521"));
    loadLayout(this, "FavoriteList");
    observeOnStage(this, WorldController::favoriteAdded, &FavoriteList::updateList);

    const std::pair<Button*, const char*> tabs[] = {
        {m_button1, "108522"}, {m_button2, "108505"}, {m_button3, "108506"}, {m_button4, "108520"}};
    for (const auto& [button, title] : tabs)
    {
        if (!button)
            continue;
        CCCommonUtils::setButtonTitle(button, localText(title));
        button->setZoomOnTouchDown(false);
    }
    highlightTab();
    m_noFavoTxt->setString(localText("102378"));

    const float height = getBGHeight();
    m_subNodeBg->setContentSize({byScreen(640.f, 1536.f), height - 60});
    m_subNode->setContentSize(byScreen(Size(620, height - 135), Size(1480, height - 224)));
    m_subNode->moveBy(8, 0);
    // Both functions read the rows when the table calls them, so a change of rows shows only after
    // a reload. The table must exist before the first update below.
    m_table = ListView::in(
        m_subNode, cellSize(), [this] { return m_rows.size(); },
        [this](int i) { return FavoriteListCell::create(m_rows[i], this); });
    m_table->setTouchPriority(1); // ahead of its rows, but not of the panel that edits one
    updateList();
    return true;
}

Size FavoriteList::cellSize()
{
    return byScreen(Size(604, 140), Size(1328.8f, 308));
}

// Bindings

bool FavoriteList::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_subNodeBg, m_button1, m_button2, m_button3, m_button4, m_noFavoTxt, m_subNode);
}

ControlHandler FavoriteList::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickButtonTab", &FavoriteList::onClickButtonTab);
}

void FavoriteList::onExit()
{
    // The marks are cleared on leaving and not on opening, so the badges stay while the list is on
    // show. Bookmarks that the current tab hides lose theirs too.
    for (auto& [key, bookmark] : WorldController::getInstance()->favoriteInfo)
        bookmark.isNew = false;
    UIComponent::getInstance()->setFavoriteIconVisible(false);
    PopupBaseView::onExit();
}

void FavoriteList::closeThis()
{
    PopupViewController::getInstance()->removeAllPopupView();
}

// Data

void FavoriteList::updateList(RefObject*)
{
    // Sorting rebuilds the rows, so it has to come before the reload that makes cells from them.
    sortFavoriteList();
    m_table->setTouchEnabled(true); // a row that is being slid does not live to do it
    m_table->reloadData();
    m_noFavoTxt->setVisible(m_rows.empty());
}

/** New ones, then those of the kingdom on show, then the rest; of each the latest first. */
void FavoriteList::sortFavoriteList()
{
    const int kingdom = player().currentServerId;
    m_rows.clear();
    for (const auto& [key, bookmark] : WorldController::getInstance()->favoriteInfo)
    {
        // A bookmark in a kingdom above the ordinary ones is left out while the current kingdom is
        // below the last ordinary one.
        const bool isOutOfReach = bookmark.server > lastOrdinaryKingdom && kingdom < lastOrdinaryKingdom;
        if (isOutOfReach || (m_tab != allKinds && m_tab != static_cast<int>(bookmark.type)))
            continue;
        // It may have been read while a map of another size was open.
        const double index = key - WorldController::getFavoriteKey(0, bookmark.server);
        // Taking off the key for index 0 leaves the tile's index. It is turned into a point with
        // the side of the bookmark's own kingdom, whichever map is open.
        const int side = sideOf(bookmark.server);
        // The point is corrected in the copy alone; the controller's record keeps what it had.
        m_rows.push_back(bookmark);
        m_rows.back().point = WorldController::getPointByIndex(static_cast<unsigned>(index), side, side);
    }
    // Compared from left to right, greatest first. In kingdom 5, a new one of kingdom 9 made at
    // 100 comes before a new one of kingdom 5 made at 50, then an old one of kingdom 5, then an
    // old one of kingdom 9 whatever its time. The second value is true for every new one, so the
    // kingdom does not split them.
    const auto prominence = [kingdom](const FavoriteTile& bookmark)
    { return std::tuple(bookmark.isNew, bookmark.isNew || bookmark.server == kingdom, bookmark.createTime); };
    // Stable, so bookmarks of equal rank keep the controller's order and do not swap places
    // between updates.
    std::ranges::stable_sort(m_rows, std::greater(), prominence);
}

// The tabs, whose tags are their kinds

void FavoriteList::highlightTab()
{
    for (const Bound<Button>* button : {&m_button1, &m_button2, &m_button3, &m_button4})
        (*button)->setHighlighted((*button)->getTag() == m_tab);
}

void FavoriteList::onClickButtonTab(RefObject* sender, unsigned /*event*/)
{
    const auto* button = dynamic_cast<Button*>(sender);
    if (!button)
        return;
    // Compared before the tab is overwritten. Tapping the current tab sets the highlights again
    // but does not reload.
    const bool isAnother = button->getTag() != m_tab;
    m_tab = button->getTag();
    highlightTab();
    if (isAnother)
        updateList();
}

// A row

FavoriteListCell* FavoriteListCell::create(const FavoriteTile& bookmark, FavoriteList* list)
{
    return createWith<FavoriteListCell, FavoriteListCell, const FavoriteTile&, FavoriteList*>(
        &FavoriteListCell::init, bookmark, list);
}

bool FavoriteListCell::init(const FavoriteTile& bookmark, FavoriteList* list)
{
    m_bookmark = bookmark;
    m_list = list;
    const Size size = FavoriteList::cellSize();
    // Loading the cell's layout binds the labels and nodes, so it comes before anything is written
    // into them.
    if (Node* root = CCBLoadFile("FavoriteCell", this, this))
        root->setPosition(size.width / 2, size.height);
    setContentSize(size);
    // The touch is not swallowed, so a drag that starts on a row can still scroll the table.
    touchesOnStage(this, 2, Swallow::no);
    // Each row on stage hears this notice, including the one that posts it, and moves its front
    // back.
    observeOnStage(this, shutAll, &FavoriteListCell::updateListCellPosition);

    // Kingdoms above the ordinary ones show a text in place of their number.
    const std::string kingdom =
        bookmark.server <= lastOrdinaryKingdom ? std::to_string(bookmark.server) : localText("138038");
    m_position->setString(localText("108763", {kingdom, std::to_string(static_cast<int>(bookmark.point.x)),
                                               std::to_string(static_cast<int>(bookmark.point.y))}));
    m_name->setString(bookmark.name);
    m_deleteLabel->setString(localText("108523"));
    m_editLabel->setString(localText("108524"));
    m_icon->setDisplayFrame(CCLoadSprite::loadResource(iconOf(bookmark.type)));
    if (bookmark.isNew)
        addNewBadge();
    return true;
}

void FavoriteListCell::addNewBadge()
{
    Sprite* badge = CCLoadSprite::createSprite("new_add.png");
    const Size size = badge->getContentSize();
    badge->setPosition(size.width / 2 + 3, getContentSize().height - size.height / 2 - 13.5f);
    addChild(badge);

    CCLabelQJ* label = CCLabelQJ::create(localText("103767"));
    label->setColor({255, 203, 135});
    label->setPosition(badge->getPosition() + Point(-8, 8));
    label->setRotation(-45);
    addChild(label);
    const float scale = byScreen(1, 1.8f);
    badge->setScale(scale);
    label->setScale(scale);
}

bool FavoriteListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_gotoButtonNode, m_gotoTileBG1, m_icon, m_name, m_position, m_editBG, m_editLabel,
                 m_deleteBG, m_deleteLabel);
}

unsigned FavoriteListCell::getTileIndex() const
{
    // The same side with which the point was made from the key, so the index comes back unchanged.
    const int side = sideOf(m_bookmark.server);
    return WorldController::getIndexByPoint(m_bookmark.point, side, side);
}

// Its touches

bool FavoriteListCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // While the list scrolls, its rows take no new touches.
    if (m_list->m_table->isDragging())
        return false;
    const bool isOnButton = isTouchInside(m_editBG, touch) || isTouchInside(m_deleteBG, touch);
    // A touch on an open row beside its buttons shuts it, while one on a button must leave it open
    // so that the tap can land.
    if (m_isOpened && !isOnButton)
    {
        post(shutAll);
        m_isOpened = false;
    }
    // The part of a row that has scrolled out of the list is not there for the player.
    return isTouchInside(m_list->m_subNode, touch) && (isOnButton || isTouchInside(m_gotoTileBG1, touch));
}

void FavoriteListCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    const float sideways = movedX(touch);
    const float upOrDown = movedY(touch);
    // Worked out anew at each move, so a finger that comes back to within 12 of its start counts
    // as a tap again.
    m_isTap = sideways < tapLimit && upOrDown < tapLimit;
    if (m_isTap || m_list->m_table->isDragging() || (upOrDown > tapLimit && upOrDown >= sideways))
        return;
    // From here the touch belongs to the row. 15 sideways and 14 upright gets this far, but 15 and
    // 20 is left to the list. The table stays off until the touch ends.
    m_list->m_table->setTouchEnabled(false);
    if (upOrDown > slideHeightLimit)
        return;

    // Measured from where the touch began, not from the last move, so the front follows the finger
    // without adding up errors.
    const float dx = touch->getLocation().x - touch->getStartLocation().x;
    const float x = m_gotoButtonNode->getPositionX();
    if (dx < 0 && x > openedX)
    {
        // Going left from shut, the front follows the finger but stops when open: -100 puts it at
        // -100, and -400 at -278.
        m_gotoButtonNode->setPositionX(std::max(dx, openedX));
        m_slide = Slide::opening;
        m_isOpened = true;
    }
    else if (dx >= 0 && x < 0)
    {
        // Going right, it starts from the open place: 100 puts it at -178, and 300 would give 22
        // but stops at 0.
        m_gotoButtonNode->setPositionX(std::min(dx + openedX, 0.f));
        m_slide = Slide::closing;
    }
}

void FavoriteListCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Kept before the touch is wound up, which resets the flag to true.
    const bool isTap = m_isTap;
    endTouch();
    if (!isTap)
        return;
    // The front is tested first, so it wins wherever it covers one of the buttons.
    if (isTouchInside(m_gotoTileBG1, touch))
        onGotoFavoriteTile();
    else if (isTouchInside(m_deleteBG, touch))
        onDeleteFavorite();
    else if (isTouchInside(m_editBG, touch))
        onEditFavorite();
}

void FavoriteListCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Winds up just as a normal end does, but acts on nothing.
    endTouch();
}

/** A row that was left half way goes all the way. */
void FavoriteListCell::endTouch()
{
    m_list->m_table->setTouchEnabled(true);
    if (m_slide != Slide::none)
        m_gotoButtonNode->setPositionX(m_slide == Slide::opening ? openedX : 0);
    m_slide = Slide::none;
    // A touch that never moves gets no call in which this could be set, so it must already count
    // as a tap.
    m_isTap = true;
}

void FavoriteListCell::updateListCellPosition(RefObject*)
{
    m_gotoButtonNode->setPositionX(0);
}

// What it does

void FavoriteListCell::onGotoFavoriteTile()
{
    // Closing the popups can release the list and this row with it, yet the bookmark is still read
    // below.
    const KeepAlive keepAlive(this);
    FavoriteList::closeThis();
    // Set before the map is sent there, so that it is in place when the tiles arrive.
    WorldController::getInstance()->openTileAfterLoad = static_cast<int>(getTileIndex());
    if (WorldMapView* map = WorldMapView::instance())
        map->gotoTilePoint(m_bookmark.point, m_bookmark.server, false);
}

void FavoriteListCell::onEditFavorite()
{
    if (WorldMapView* map = WorldMapView::instance())
        map->addPopupView(
            AddFavorite::create(getTileIndex(), m_bookmark.name, m_bookmark.type, m_bookmark.server));
}

/** The row may be gone when the player answers. */
void FavoriteListCell::onDeleteFavorite()
{
    // The answer comes later, so the index and the kingdom are captured as values and the list is
    // held by a safe pointer; the row itself is not captured. Once the deletion is answered, the
    // list is built again from the controller's bookmarks.
    YesNoDialog::show(
        localText("108526"),
        [list = CCSafeObject<FavoriteList>(m_list), index = getTileIndex(), server = m_bookmark.server]
        { request(list, new WorldDelFavoriteCommand(index, server)).then(&FavoriteList::updateList); });
}
