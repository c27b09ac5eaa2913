/*
 * Draws the pictures, names and numbers that belong to one tile, and takes them off again.
 * addUnderNode first sees to the marks for camps, held zones and fog, then wraps the tile in a
 * TileCanvas and picks a drawing function by its kind. Those functions place their nodes through
 * that canvas in the view's shared batches and layers. delUnderNode later removes the nodes that
 * m_underNodes lists for the tile, so a node that isn't listed there is not taken off by it.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/NumberLists.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "scene/world/ProgressTimeBar.h"
#include "scene/world/TerritoryBuildings.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/TilePictures.h"
#include "scene/world/WaveFlagNode.h"

#include <algorithm>

namespace
{
using Kind = BatchTagType;

constexpr float numberScale = WorldMapView::labelScale * 0.6f;
constexpr float signSkew = 22.5f; // of a number on a sign that stands in a field
constexpr int verifiedUser = 11;

constexpr Color3B ownColour = {255, 192, 0};
constexpr Color3B invaderColour = {255, 0, 0};
constexpr Color3B monsterLevelColour = {255, 235, 180};
constexpr Color3B monsterColour = {244, 187, 105};
constexpr Color3B bossColour = {225, 174, 101};

// Cities

/** Null when the owner wears none, or skins are switched off. */
const ToolCustomSkin* skinOf(const PlayerTileInfo& owner)
{
    // The comparison is strict, so a skin still counts at the very moment that setTime names. The
    // switch defaults to true: skins show for a player who has never set it.
    if (worldTime() > integerOf(owner.setTime) ||
        !UserDefaults::shared()->getBool("WORLD_CASTLE_SKIN_ON", true))
        return nullptr;
    const auto& skins = ToolController::getInstance()->m_customSkins;
    const auto skin = skins.find(owner.sid);
    if (skin == skins.end() || skin->second.worldSkin.empty() || skin->second.worldMd5.empty())
        return nullptr;
    // Points into ToolController's own table, so use it while drawing and don't keep it.
    return &skin->second;
}

/** False when the plain castle has to be drawn. */
bool addSkin(const TileCanvas& on, const PlayerTileInfo& owner)
{
    const ToolCustomSkin* skin = skinOf(owner);
    if (!skin)
        return false;
    // While the pack isn't there yet, the plain castle is drawn in its place. For the player's own
    // city the view also waits for the end of the download, to put the skin on then.
    if (!DynamicResourceController::getInstance()->checkMainCityResource(skin->worldSkin, skin->worldMd5))
    {
        if (owner.relation == WorldRelation::own)
        {
            CCSafeNotificationCenter* notices = CCSafeNotificationCenter::sharedNotificationCenter();
            // Removing first keeps a single registration, however often the tile is drawn before
            // the pack arrives. WorldMapView::onExit takes it off in the end.
            notices->removeObserver(&on.view, DynamicResourceController::downloadFinish);
            notices->addObserver(&on.view, &WorldMapView::setCastleCityCustom,
                                 DynamicResourceController::downloadFinish);
        }
        return false;
    }
    if (SpriteBatch* batch = on.view.getCityBatchNode(skin->worldSkin))
    {
        const std::vector<int> place = numbersOf(skin->outCityPt, ",");
        Point offset = {0, -32};
        // The table's shift is added to the usual one: "10,5" gives (0, -32) + (10, 5) = (10,
        // -27). With fewer than two numbers the usual offset stands.
        if (place.size() >= 2)
            offset += Point(static_cast<float>(place[0]), static_cast<float>(place[1]));
        const std::string frame = rowOf(owner.sid)->getText("castleSkin") + ".png";
        on.addSprite(batch, frame, offset, on.tile.cityIndex)->setTag(on.tile.cityIndex);
    }
    return true;
}

// The player's own city shows a fixed localized text in place of the owner's name. For the suffix,
// srcServer goes before serverId during a cross-kingdom fight: with 12 and 40 the name ends in
// "#12" then, and otherwise in "#40", provided that 40 isn't the player's own server.
std::string cityName(const WorldCityInfo& tile, const PlayerTileInfo& owner)
{
    const GlobalData* global = GlobalData::shared();
    const std::string name = nameWithAlliance(
        owner.allianceShortName, owner.relation == WorldRelation::own ? localText("108678") : tile.ownerName);
    if (tile.srcServer >= 0 && global->crossKingdomFight)
        return name + "#" + std::to_string(tile.srcServer);
    if (!WorldController::isInSelfServer(tile.serverId))
        return name + "#" + std::to_string(tile.serverId);
    return name;
}

Color3B cityNameColour(const WorldCityInfo& tile, const PlayerTileInfo& owner)
{
    if (owner.relation == WorldRelation::own)
        return ownColour;
    // Tested before the invader check, so an ally from another server keeps the ally's colour.
    if (owner.relation == WorldRelation::ally)
        return TileCanvas::allyColour;
    const GlobalData* global = GlobalData::shared();
    const bool isInvader = global->crossKingdomFight && tile.srcServer >= 1 &&
                           tile.srcServer != global->playerInfo.crossFightSrcServerId;
    return isInvader ? invaderColour : TileCanvas::neutralColour;
}

// A skinId of -1 stands for the plain castle. Pole and flag live in different batches, so each is
// looked up by its own tag, and a second call adds just what is missing.
void addCountryFlag(const TileCanvas& on, int level, int skinId)
{
    if (!on.has(on.view.m_tileBatch, on.tagOf(Kind::FlagPole)))
    {
        Sprite* pole = WaveFlagNode::createFlagPole(on.middle, on.tile, level, skinId);
        on.view.m_tileBatch->addChild(pole, on.tile.cityIndex - 1, on.tagOf(Kind::FlagPole));
        on.keep(pole);
    }
    if (!on.has(on.view.m_waveFlagBatch, on.tagOf(Kind::WaveFlag)))
    {
        Sprite* flag = WaveFlagNode::createWaveFlag(on.middle, on.tile, level, skinId);
        on.view.m_waveFlagBatch->addChild(flag, 0, on.tagOf(Kind::WaveFlag));
        on.keep(flag);
    }
}

// Puts the mark 2 units beyond the right end of the name, taking it to be anchored at its middle:
// at x 20 and 100 wide it gives 20 + 50 + 2 = 72. The name must have its final text by now, as its
// width is measured here.
void addVerifiedMark(const TileCanvas& on, CCLabelQJTTF* name)
{
    ValueDict* place = ValueDict::create();
    place->set("x",
               std::to_string(static_cast<int>(name->getPositionX() + name->getContentSize().width / 2 + 2)));
    place->set("y", std::to_string(static_cast<int>(name->getPositionY())));
    on.addItem(Kind::VerifiedMark, place);
}

/** What befalls the city, and what its owner has become. */
void addCityStates(const TileCanvas& on, const PlayerTileInfo& owner)
{
    const double now = WorldController::getInstance()->getTime();
    if (owner.fireTime > now)
        on.addItem(Kind::CityFire);
    // The two shields exclude each other: while the full one runs, the one for resources isn't
    // drawn, even if it lasts longer.
    if (owner.protectTime > now)
        on.addItem(Kind::Protection);
    else if (owner.resourceProtectTime > now)
        on.addItem(Kind::ResourceProtection);
    if (!owner.allianceIcon.empty())
        on.addItem(Kind::AllianceFlag);
    if (!owner.officer.empty())
        for (const Kind kind : {Kind::OfficerTitle, Kind::OfficerBadge, Kind::OfficerParticle})
            on.addItem(kind);
    if (on.tile.crossServer == 1)
        on.addItem(Kind::CrossServerProtection);
    if (GlobalData::shared()->crossKingdomFight && on.tile.winNum > 0)
        on.view.createWinNum(on.index);
}

void addCity(const TileCanvas& on)
{
    if (!on.isMainTile())
        return;
    const PlayerTileInfo& owner = TileCanvas::ownerOf(on.tile);
    // A skin whose pack is still loading counts as none, so the flag is placed for the castle that
    // is really drawn.
    const bool hasSkin = addSkin(on, owner);
    if (!hasSkin)
        on.view.addNewCity(on.middle, on.tile.cityIndex, on.tile, owner.level, -1);

    on.addItem(Kind::LevelPlate);
    on.addNumber(std::to_string(owner.level), numberScale, {90, 20});
    CCLabelQJTTF* name = on.addText(on.view.m_nameLayer, cityName(on.tile, owner), 20,
                                    cityNameColour(on.tile, owner), {20, -15});
    addCountryFlag(on, owner.level, hasSkin ? owner.sid : -1);
    on.addItem(Kind::NamePlate);
    if (owner.userType == verifiedUser)
        addVerifiedMark(on, name);
    if (owner.relation == WorldRelation::own)
        on.addItem(Kind::OwnNamePlate);
    addCityStates(on, owner);
}

// Camps

const MarchInfo* findDigger(int index)
{
    // The march must be bound by reference, because its address is returned. It points into the
    // world's records and lasts no longer than the march does there. The first match wins.
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        if (march.targetType == WorldCityType::camp && march.endPointIndex == index &&
            TilePictures::isDigging(march))
            return &march;
    return nullptr;
}

void addTreasureDig(const TileCanvas& on, const MarchInfo& digger)
{
    const int index = on.tile.cityIndex;
    on.addWorks("WordBuild_treasure", {10, 0});
    on.addItem(Kind::ProgressBarBack);
    // Colours 2 to 5 have a picture, so 3 gives "927_Lv3.png"; other values go without one.
    if (digger.treasureColor >= 2 && digger.treasureColor <= 5)
        on.addSprite(on.view.m_tileBatch, CCCommonUtils::format("927_Lv%d.png", digger.treasureColor),
                     TileCanvas::corner, index + 1)
            ->setAnchorPoint({0, 0});

    const double left = (digger.treasureMapFinishTime - WorldController::getInstance()->getTime()) / 1000;
    // Times are in milliseconds: 90500 left gives 90.5, and then 90 whole seconds. The cap comes
    // before the cast, because converting a double beyond the range of int is undefined.
    const auto seconds = static_cast<int>(std::min<double>(left, INT_MAX));
    ProgressTimeBar* time = ProgressTimeBar::create(CC_SECTOA(seconds), on.view.m_labelBatch, seconds);
    time->setScale(numberScale);
    time->setPosition(on.middle + Point(0, -64));
    on.keep(time);

    constexpr Point sign = {80, -20};
    on.addSprite(on.view.m_buildingBatch, "resbd_level_02.png", sign, index + 2)
        ->setScale(WorldMapView::labelScale * 0.4f);
    // The sign reads two more than the colour, so colour 3 shows "5". The long long operand keeps
    // the sum from overflowing an int.
    on.addNumber(std::to_string(digger.treasureColor + 2LL), WorldMapView::labelScale * 0.8f, sign)
        ->setSkewY(signSkew);

    WorldTaskController* tasks = WorldTaskController::getInstance();
    if (tasks->getTreasurePointIndex() == index)
        tasks->setTreasurePointIndex(-1);
}

void addCamp(const TileCanvas& on)
{
    Node* camp = on.view.addCampNode(on.index);
    // Done before the search for a digger, so that the tile's old construction node goes even when
    // nobody digs here any more.
    on.view.m_constructionLayer->removeChildByTag(on.tile.cityIndex);
    const MarchInfo* digger = findDigger(on.tile.cityIndex);
    if (!digger)
        return;
    if (camp)
        camp->setPosition(on.middle + TileCanvas::corner + Point(35, 10));
    addTreasureDig(on, *digger);
}

// Fields and monsters

void addGroundPicture(const TileCanvas& on)
{
    on.addPicture(on.view.m_tileBatch, WorldMapView::getSpriteName(on.tile), {}, on.tile.cityIndex);
}

void addField(const TileCanvas& on)
{
    addGroundPicture(on);
    on.addItem(Kind::LevelPlate);
    on.addNumber(std::to_string(on.tile.resourceLevel), numberScale, {30, -25})->setSkewY(signSkew);
}

void addMonsterCamp(const TileCanvas& on)
{
    addGroundPicture(on);
    if (on.isMainTile())
        on.addItem(Kind::MonsterCampEffect);
}

void addMonster(const TileCanvas& on, const Color3B& nameColour)
{
    const FieldMonsterInfo& monster = on.tile.fieldMonsterInfo;
    on.addItem(Kind::Shadow);
    // currentHp counts only once isHpChanged is set: a monster with 0 there but no change still
    // stands idle.
    if (!monster.isHpChanged)
        on.addItem(Kind::MonsterIdle);
    else
        on.addItem(monster.currentHp == 0 ? Kind::MonsterDeath : Kind::MonsterAttack);
    on.addItem(Kind::LevelBackground);
    on.addNumber(CCCommonUtils::getPropById(monster.monsterId, "level"), WorldMapView::labelScale, {-45, -55})
        ->setColor(monsterLevelColour);
    on.addText(on.view.m_nameLayer, CCCommonUtils::getNameById(monster.monsterId), 17, nameColour, {-20, -55})
        ->setAnchorPoint({0, 0.5f});
}
} // namespace

void WorldMapView::addUnderNode(unsigned index)
{
    // These five calls come before the early return below, so they also run for a tile whose
    // picture is already there.
    addCampNode(index);
    addMyHoldedNode(index);
    addOtherHoldedNode(index);
    addHoldingNode(index);
    checkAddDenseSprite(index);

    const TileCanvas on(*this, index);
    // A child with the tile's index as tag means that the tile has been drawn, and going on would
    // stack a second set of nodes. To draw it anew, remove the old one first.
    if (on.has(m_tileBatch, on.tile.cityIndex))
        return;
    switch (on.tile.cityType)
    {
    case WorldCityType::fogged:
        return checkAddDenseSprite(index);
    case WorldCityType::city:
        return addCity(on);
    case WorldCityType::camp:
        return addCamp(on);
    case WorldCityType::resource:
        return addField(on);
    case WorldCityType::monsterCamp:
        return addMonsterCamp(on);
    case WorldCityType::monster:
        return addMonster(on, monsterColour);
    case WorldCityType::boss:
        if (on.isMainTile())
            addMonster(on, bossColour);
        return;
    case WorldCityType::fortress:
        return TerritoryBuildings::addFortress(on);
    case WorldCityType::superMine:
        return TerritoryBuildings::addSuperMine(on);
    case WorldCityType::tower:
        return TerritoryBuildings::addTower(on);
    case WorldCityType::warehouse:
        return TerritoryBuildings::addWarehouse(on);
    case WorldCityType::banner:
        return TerritoryBuildings::addBanner(on);
    default:
        return;
    }
}

void WorldMapView::delUnderNode(unsigned index)
{
    const auto found = m_underNodes.find(index);
    if (found == m_underNodes.end())
        return;
    // The entry is popped after its node has left the parent, so the vector still holds the node
    // during that call. The emptied vector stays in the map, and a second call finds nothing to
    // remove.
    for (auto& nodes = found->second; !nodes.empty(); nodes.pop_back())
        nodes.back()->removeFromParent();
}
