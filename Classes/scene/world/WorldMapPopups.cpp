/*
 * Answers a tap on a tile with the popup that fits its type, and closes such popups again.
 * openTilePanel() checks the tap, has createTilePopup() make the view and lays a highlight over
 * the tile; a ring is shown directly, another view through its handler when the highlight has
 * faded. m_clickedTiles works as a lock in between: it is filled while a popup is on its way,
 * refuses further taps, and is emptied by the functions that show the popup. Code that adds a way
 * to open or fail must therefore empty it too.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/PlayerInfo.h"
#include "scene/world/ActBossPopUp.h"
#include "scene/world/BaseTileInfo.h"
#include "scene/world/BlankTile.h"
#include "scene/world/MonsterTile.h"
#include "scene/world/PlayerTile.h"
#include "scene/world/ResourceTile.h"
#include "scene/world/TerritoryBannerTile.h"
#include "scene/world/TerritoryResourceTile.h"
#include "scene/world/TerritoryTile.h"
#include "scene/world/TerritoryTowerTile.h"
#include "scene/world/TerritoryWarehouseTile.h"
#include "scene/world/WildMonsterPopUp.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"

#include <algorithm>

/** What a tap has made. A ring shows at once; the others wait until the tile's highlight has faded. */
struct WorldMapView::TilePopup
{
    // Null means that nothing opens, and then the tile gets no highlight either.
    PopupBaseView* view = nullptr;
    NoticeHandler openLater = nullptr;
};

namespace
{
constexpr int highlightDepth = 9;
constexpr float highlightFade = 0.5f;
constexpr float hidePictureInterval = 0.5f;

void play(const char* sound)
{
    // Null is allowed and silent, for fields without a sound and for rings whose sound has been
    // played already.
    if (sound)
        SoundController::sharedSound()->playEffects(sound);
}

const char* soundOfField(WorldResourceType resource)
{
    constexpr const char* sounds[] = {"city_wood", "city_mithril", "city_iron",
                                      "city_farm", "city_iron",    "city_iron"};
    // The number picks the sound, so the table follows the order of the enum. A type beyond its
    // end gives null.
    const auto type = static_cast<size_t>(resource);
    return type < std::size(sounds) ? sounds[type] : nullptr;
}

/** Iron and stone need a castle of some level; tells the player so. */
bool refuseLockedField(WorldResourceType resource)
{
    if (resource != WorldResourceType::iron && resource != WorldResourceType::stone)
        return false;
    FunBuildController* city = FunBuildController::getInstance();
    const bool isIron = resource == WorldResourceType::iron;
    const int needed = isIron ? city->m_ironOpenLv : city->m_stoneOpenLv;
    // The needed level itself is enough: if 10 is asked, a castle of level 9 gets the hint and one
    // of level 10 gets the field.
    if (city->getMainCityLv() >= needed)
        return false;
    hint("108666", {std::to_string(needed), localText(isIron ? "108641" : "108640")});
    return true;
}

template <class Popup>
bool isOnTop()
{
    // With no popup open the cast of null gives null, so the answer is false.
    return dynamic_cast<Popup*>(PopupViewController::getInstance()->getCurrentPopupView()) != nullptr;
}
} // namespace

void WorldMapView::openTilePanel(unsigned index)
{
    WorldCityInfo* tile = WorldController::getInstance()->findTile(index);
    // -1 for a missing record and for an object that covers a single tile.
    m_tappedMainIndex = tile ? tile->parentCityIndex : -1;
    schedule(&WorldMapView::hidePicture, hidePictureInterval);
    if (NewBaseTileInfo* ring = getOpenRing())
    {
        // With a ring open, a tap on empty land only closes it; a tap on something else goes on to
        // open the next popup.
        ring->closeThis();
        if (tile && tile->cityType == WorldCityType::empty)
            return;
    }
    const auto covers = [index](const auto& change) { return std::ranges::count(change.second, index) > 0; };
    // Refused are tiles without a record or with index 0, any tap while another popup is on its
    // way, and tiles that are just changing.
    if (!tile || tile->cityIndex == 0 || !m_clickedTiles.empty() ||
        std::ranges::any_of(m_changingTiles, covers))
        return;
    m_lastRing = nullptr;

    const TilePopup popup = createTilePopup(*tile);
    if (!popup.view)
        return;
    popup.view->setTag(static_cast<int>(index));
    Sprite* highlight = createHighlight(*tile);
    if (popup.openLater)
    {
        m_clickedTiles.push_back(index);
        // The steps run in this order: half a second of fading, then the handler with the view,
        // then the highlight's removal.
        highlight->runAction(Sequence::create(FadeOut::create(highlightFade),
                                              ObjectCallback::create(this, popup.openLater, popup.view),
                                              RemoveSelf::create()));
        m_particleLayer->addChild(highlight, highlightDepth, fadingHighlightTag);
        return;
    }
    m_lastRing = popup.view;
    highlight->setOpacity(0);
    // Pulses between 0 and 128 of 255, one second a round. The callback at the end of a round
    // empties the lock, so a ring that hasn't done so itself doesn't shut out taps for as long as
    // it is open.
    highlight->runAction(RepeatForever::create(
        Sequence::create(FadeTo::create(highlightFade, 128), FadeTo::create(highlightFade, 0),
                         ObjectCallback::create(this, &WorldMapView::resetClickState))));
    removeTouchEffect();
    m_particleLayer->addChild(highlight, highlightDepth, highlightTag);
}

/** The ring puts itself on the map. */
template <class Ring>
WorldMapView::TilePopup WorldMapView::createRing(WorldCityInfo& tile, const char* sound)
{
    play(sound);
    // Filled before the ring is made, since addPopupView3() empties it when a ring is shown;
    // filled afterwards, it could stay locked. Without a ring nothing would empty it, hence the
    // clearing below.
    m_clickedTiles.push_back(tile.cityIndex);
    Ring* ring = Ring::create(tile);
    if (!ring)
        m_clickedTiles.clear();
    return {ring};
}

WorldMapView::TilePopup WorldMapView::createTilePopup(WorldCityInfo& tile)
{
    switch (tile.cityType)
    {
    case WorldCityType::fogged:
        // Fog that somebody else is clearing gets a hint and no ring.
        if (tile.denseFog.isClearing() && !tile.denseFog.isSelfClearing())
        {
            hint("10005052");
            return {};
        }
        return createRing<BlankTile>(tile, "world_space");
    case WorldCityType::empty:
        return createRing<BlankTile>(tile, "world_space");
    case WorldCityType::city:
    {
        const TilePopup ring = createRing<PlayerTile>(tile, "city_castle");
        if (tile.crossServer == 1 && tile.ownerName != player().name)
            hint("138088");
        return ring;
    }
    case WorldCityType::camp:
        return createRing<PlayerTile>(tile, "world_space");
    case WorldCityType::resource:
        play(soundOfField(tile.resourceType));
        // The sound has been played above, for a locked field as well, so the ring gets none.
        return refuseLockedField(tile.resourceType) ? TilePopup() : createRing<ResourceTile>(tile, nullptr);
    case WorldCityType::monsterCamp:
    {
        const TilePopup popup = createMonsterCampPopup(tile);
        tellGuide("WL_relic");
        return popup;
    }
    case WorldCityType::monster:
    {
        // A popup of this kind on top means that the tap adds no second one.
        if (isOnTop<WildMonsterPopUp>())
            return {};
        play("world_monster");
        const TilePopup popup = {WildMonsterPopUp::create(tile), &WorldMapView::addPopupView1};
        tellGuide("WL_monster");
        return popup;
    }
    case WorldCityType::boss:
        if (isOnTop<ActBossPopUp>())
            return {};
        play("world_monster");
        return {ActBossPopUp::create(tile), &WorldMapView::addPopupView1};
    case WorldCityType::fortress:
        return createRing<TerritoryTile>(tile, "world_space");
    case WorldCityType::superMine:
        return createRing<TerritoryResourceTile>(tile, "world_space");
    case WorldCityType::tower:
    {
        const TilePopup ring = createRing<TerritoryTowerTile>(tile, "world_space");
        // The range has been on its layer all along under the tower's index, and is only made
        // visible.
        if (Node* range = m_towerRangeLayer->getChildByTag(tile.cityIndex))
            range->setVisible(true);
        return ring;
    }
    case WorldCityType::warehouse:
        return createRing<TerritoryWarehouseTile>(tile, "world_space");
    case WorldCityType::banner:
        return createRing<TerritoryBannerTile>(tile, "world_space");
    default:
        return {};
    }
}

/** The player explores one camp at a time. */
WorldMapView::TilePopup WorldMapView::createMonsterCampPopup(WorldCityInfo& tile)
{
    play("city_castle");
    WorldController* world = WorldController::getInstance();
    // Three outcomes: the player's own march at this camp shows its details, no such attack
    // anywhere gives the ring, and an attack elsewhere gives only a message.
    if (world->selfMarchByTile.contains(tile.getMainIndex()))
        return {MonsterAttackDetailView::create(tile.getMainIndex()), &WorldMapView::addPopupView2};
    if (!world->isHasMonsterAttackMarch())
        return createRing<MonsterTile>(tile, nullptr);
    YesNoDialog::showYesDialog(localText("108668"));
    return {};
}

/** Over all the tiles of a large object. */
Sprite* WorldMapView::createHighlight(const WorldCityInfo& tile) const
{
    const bool isLarge = tile.parentCityIndex != -1;
    const float halfWidth = halfTile.x * (isLarge ? 2 : 1);
    Sprite* highlight = CCLoadSprite::createSprite("world_tile_white.png");
    const Size size = highlight->getContentSize();
    highlight->setAnchorPoint({0, 0});
    // The picture is stretched evenly to the object's width. Were halfTile.x 100 and the picture
    // 400 wide, a single tile would give 0.5 and a large object 1.
    highlight->setScale(2 * halfWidth / size.width);
    // The anchor is the lower left corner. The lower edge stays half a tile below the main tile's
    // centre in both sizes, so a large highlight grows upwards and to the sides.
    highlight->setPosition(viewPointOf(tile.getMainIndex(), tile.serverId) - Point(halfWidth, halfTile.y));

    if (tile.getMainIndex() == WorldTaskController::getInstance()->getTreasurePointIndex())
    {
        Sprite* treasure = CCLoadSprite::createSprite("927.png");
        treasure->setOpacity(128);
        // A child's place is counted in the parent's unscaled size, so this is the middle at any
        // scale.
        treasure->setPosition(size.width / 2, size.height / 2);
        highlight->addChild(treasure);
    }
    return highlight;
}

// Showing and closing

void WorldMapView::addPopupView(BaseTileInfo* panel)
{
    if (!panel || !m_infoPopupLayer)
        return;
    m_clickedTiles.clear();
    m_infoPopupLayer->addChild(panel);
}

void WorldMapView::addPopupView1(RefObject* popup)
{
    if (!popup)
        return;
    // The handlers take a RefObject because the callback passes one, and so the view has to be
    // cast back.
    openPopup(dynamic_cast<PopupBaseView*>(popup));
    m_clickedTiles.clear();
}

void WorldMapView::addPopupView2(RefObject* popup)
{
    if (!popup)
        return;
    m_clickedTiles.clear();
    PopupViewController::getInstance()->addPopupInView(dynamic_cast<PopupBaseView*>(popup), false);
}

void WorldMapView::addPopupView3(NewBaseTileInfo* ring)
{
    if (!ring)
        return;
    if (const WorldCityInfo* tile = WorldController::getInstance()->findTile(ring->getTileIndex()))
    {
        // The middle of a large object lies half a tile above the centre of its main tile. Taking
        // off half the ring's size then puts the ring's own middle there.
        const Point lift(0, tile->parentCityIndex == -1 ? 0 : halfTile.y);
        const Size size = ring->getContentSize();
        ring->resetPos(viewPointOf(tile->getMainIndex(), tile->serverId) + lift -
                       Point(size.width, size.height) / 2);
    }
    m_clickedTiles.clear();
    // Keeps to one ring at a time, which getOpenRing() relies on: it looks at the first child
    // only.
    m_ringLayer->removeAllChildren();
    m_ringLayer->addChild(ring);
    m_lastRing = nullptr;
}

void WorldMapView::addPopupView4(NewBaseTileInfo* ring)
{
    if (!ring || !m_infoPopupLayer)
        return;
    m_clickedTiles.clear();
    m_infoPopupLayer->addChild(ring);
    // A panel on the info layer takes the place of an open ring, which goes together with its
    // highlight.
    onCloseTilePopup();
    m_lastRing = nullptr;
}

// The argument is there only to fit the callback of the pulsing highlight.
void WorldMapView::resetClickState(RefObject*)
{
    m_clickedTiles.clear();
}

NewBaseTileInfo* WorldMapView::getOpenRing() const
{
    const std::vector<Node*>& rings = m_ringLayer->getChildren();
    return rings.empty() ? nullptr : dynamic_cast<NewBaseTileInfo*>(rings.front());
}

void WorldMapView::onCloseTilePopup()
{
    m_ringLayer->removeAllChildren();
    removeTouchEffect();
}

/** The records are about to go, so nothing may show a tile any more. */
void WorldMapView::dropTilePopups()
{
    onCloseTilePopup();
    // Its waiting steps go with it, so a popup that hasn't opened yet won't be shown for a record
    // that is gone.
    m_particleLayer->removeChildByTag(fadingHighlightTag);
    if (m_infoPopupLayer)
        m_infoPopupLayer->removeAllChildren();
    m_clickedTiles.clear();
    m_changingTiles.clear();
    m_isFollowing = false;
    m_followMarchId.clear();
    // The ring may be what has asked for this.
    if (m_lastRing)
    {
        // The extra reference is given back only when the autorelease pool is emptied, so the ring
        // outlives the call that led here although the member lets go of it now.
        m_lastRing->retain();
        m_lastRing->autorelease();
        m_lastRing = nullptr;
    }
}

void WorldMapView::clearPopupView()
{
    // With no panel open this leaves the world; otherwise it only closes the panels and frees the
    // camera, and a second call is needed to leave.
    if (!m_infoPopupLayer || m_infoPopupLayer->getChildrenCount() == 0)
        return leaveWorld();
    m_infoPopupLayer->removeAllChildren();
    m_isFollowing = false;
    m_followMarchId.clear();
}
