/*
 * Shows one war of the alliance as a list row, in one of three layouts: a territory under attack,
 * a rally with rows of heads, or a single march with two persons. setData chooses the layout from
 * m_info, fills it and starts a countdown if time is left. updateTime then rewrites the times
 * every second and posts teamOver when they have run out. A tap leads to a place on the map or,
 * for a rally, to the detail view. A blank territory shows no layout, takes no taps and posts
 * nothing.
 */
#include "view/popup/alliance/AllianceWarCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceTeamInfo.h"
#include "model/NameAndPortrait.h"
#include "model/WorldTypes.h"
#include "model/YuanJunInfo.h"
#include "scene/world/TilePictures.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

using WarPlaces::coordinatesOf;

namespace
{
constexpr Color3B attackColor = {230, 32, 0};
constexpr Color3B defenceColor = {0, 175, 205};
constexpr const char* attackIcon = "icon_Allance_team_attack01.png";
constexpr const char* defenceIcon = "icon_Allance_team_defense02.png";
constexpr const char* monsterPicture = "tile_pop_icon21.png";
constexpr const char* bossPicture = "scws.png";
constexpr size_t mostHeads = 5;
constexpr int nameLength = 14;
constexpr int targetLength = 12;

std::string portraitOf(const std::string& pic)
{
    return portraitOrDefault(pic) + ".png";
}

bool isBoss(const AllianceTeamInfo& info)
{
    return static_cast<WorldCityType>(info.getTargetType()) == WorldCityType::boss;
}

// The boss picture needs the monster type to load, so frame names that may be bossPicture go
// through here and not straight to createSprite.
Sprite* pictureOf(const std::string& frame)
{
    return frame == bossPicture ? CCLoadSprite::createSprite(frame, true, CCLoadSpriteType::monster)
                                : CCLoadSprite::createSprite(frame);
}

// A missing list counts as 0.
std::string countOf(const ValueArray* troops)
{
    return std::to_string(troops ? troops->count() : 0);
}
} // namespace

// A head

AllianceWarHeadCell* AllianceWarHeadCell::create(const std::string& pic, const std::string& uid, int picVer)
{
    return createWith<AllianceWarHeadCell>(&AllianceWarHeadCell::init, pic, uid, picVer);
}

bool AllianceWarHeadCell::init(const std::string& pic, const std::string& uid, int picVer)
{
    loadLayout(this, "AllianceWarHeadCell");
    m_iconNode->removeAllChildren();
    Sprite* picture = pictureOf(pic);
    // The free place is drawn at full size, portraits at 60 percent.
    picture->setScale(pic == freePlace ? 1 : 0.6f);
    m_iconNode->addChild(picture);
    // The ordinary picture is already in place, so the head is not empty while a custom one is on
    // its way.
    if (CCCommonUtils::isUseCustomPic(picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(m_iconNode, CCCommonUtils::getCustomPicUrl(uid, picVer), 1,
                                                 61, false);
    return true;
}

bool AllianceWarHeadCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_bg);
}

void AllianceWarHeadCell::onExit()
{
    CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::monsterBust);
    Node::onExit();
}

// A war

AllianceWarCell* AllianceWarCell::create(AllianceTeamInfo* info)
{
    return createWith<AllianceWarCell>(&AllianceWarCell::init, info);
}

bool AllianceWarCell::init(AllianceTeamInfo* info)
{
    useSheets(this, {504, 7, 500});
    m_ccbNode = CCBLoadFile("NewAllianceWarCell", this, this);
    // Only the horizontal place is fixed. The vertical one depends on the kind of war, so setData
    // sets it at each refill.
    if (m_ccbNode)
        m_ccbNode->setPositionX(byScreen(323, 776));
    setData(info);
    touchesOnStage(this, 3, Swallow::yes);
    tickOnStage(this, &AllianceWarCell::updateTime);
    return true;
}

bool AllianceWarCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickNode, m_downNode, m_signNode, m_sAttNode, m_sDefNode)
        .asFamily("m_head", m_head)
        .asFamily("m_signSpr", m_signSpr)
        .MEMBERS(m_sStatusTxt, m_sTitleTxt, m_sTimeTxt, m_sTxt1, m_sTxt2, m_sTxt3, m_sTxt4)
        .asFamily("m_signClick", m_signClick)
        .MEMBERS(m_teamNode2, m_posNode2, m_teamTitleTxt, m_teamStatusTxt, m_teamTimeTxt, m_targetTitle,
                 m_teamTargetPosTxt1, m_teamTargetTxt, m_cityIconNode)
        .asFamily("m_teamAction", m_teamAction)
        .MEMBERS(m_teamTxt1, m_teamTxt2, m_teamTxt3, m_teamTxt4)
        .asFamily("m_teamHeadNode", m_teamHeadNode)
        .MEMBERS(m_teamAttNode, m_teamDefNode, m_teamAttNode2, m_teamDefNode2, m_territoryNode, m_tTargetTxt,
                 m_tCoordTxt, m_tNameTxt, m_tHeadNode2, m_tPicNode, m_tNumTxt, m_tTitleTxt, m_tStatusTxt,
                 m_tTimeTxt, m_tPosNode);
}

void AllianceWarCell::onEnter()
{
    TableViewCell::onEnter();
    // Brings the times up to date at once when the row comes back to the stage, without the wait
    // for the next tick.
    updateTime(0);
}

// What the record tells

bool AllianceWarCell::isRally() const
{
    return m_info->getBattleType() == AllianceTeamInfo::ourRally ||
           m_info->getBattleType() == AllianceTeamInfo::theirRally;
}

bool AllianceWarCell::isTerritory() const
{
    return m_info->getTerritoryFlag() == "true";
}

// Only a depleting territory gets the territory layout. In other known states a territory goes
// through showSides like a city, which is why the methods below it still ask isTerritory().
bool AllianceWarCell::isDefence() const
{
    return isTerritory() && static_cast<AAreaState>(m_info->getTerritoryStat()) == AAreaState::depleting;
}

bool AllianceWarCell::isBlank() const
{
    return isTerritory() && static_cast<AAreaState>(m_info->getTerritoryStat()) == AAreaState::unknown;
}

bool AllianceWarCell::weAttack() const
{
    // Any value other than 1 counts as defending.
    return m_info->getMySide() == 1;
}

bool AllianceWarCell::isOfMonsters() const
{
    // Inside a territory a monster count is ignored.
    return !isTerritory() && m_info->getMonsterCount() > 0;
}

// The id at the end becomes the side's tile, which showSides turns into coordinates.
AllianceWarCell::Side AllianceWarCell::attacker() const
{
    return {m_info->getAttackUid(), nameWithAlliance(m_info->getAttackAAbb(), m_info->getAttackName()),
            m_info->getAttackPic(), m_info->getAttackPicVer(), m_info->getAttackId()};
}

AllianceWarCell::Side AllianceWarCell::target() const
{
    return {m_info->getTargetUid(), nameWithAlliance(m_info->getTargetAAbbr(), m_info->getTargetName()),
            m_info->getTargetPic(), m_info->getTargetPicVer(), m_info->getTargetId()};
}

// Showing it

void AllianceWarCell::setData(AllianceTeamInfo* info)
{
    m_info = info;
    // Assumes that the rally is still gathering; the methods called below correct this when they
    // know the times.
    m_waitPending = true;
    if (m_ccbNode)
        m_ccbNode->setPositionY(isRally() ? byScreen(170, 460) : byScreen(120, 300));
    // A tapped rally may still be bouncing. Its last step opens the detail view for m_info, which
    // is a different war from here on, so the animation has to be cancelled with its callback.
    m_teamNode2->stopAllActions();
    m_teamNode2->setScale(screenZoom());
    // Heads are added and never replaced, so those of the former war must go before new ones come.
    for (Node* holder : partsOf(m_head, m_teamHeadNode, m_tHeadNode2))
        holder->removeAllChildren();
    // All layouts are hidden first and at most one is shown again; a blank war leaves the row
    // empty.
    m_signNode->setVisible(false);
    m_teamNode2->setVisible(false);
    m_territoryNode->setVisible(false);
    m_downNode->setZOrder(m_teamTitleTxt->getZOrder());

    if (isDefence())
        showDefence();
    else if (!isBlank())
        showSides();
}

void AllianceWarCell::showDefence()
{
    m_territoryNode->setVisible(true);
    m_tCoordTxt->setString(coordinatesOf(m_info->getTargetId()));
    m_tTitleTxt->setString(localText("115311"));
    for (CCLabelQJ* label : {m_tTitleTxt.getObject(), m_tStatusTxt.getObject(), m_tTimeTxt.getObject()})
        if (label)
            label->setColor(defenceColor);
    m_tNameTxt->setString(attacker().name);
    m_tTargetTxt->setString(
        cutName(nameWithAlliance(m_info->getTerritoryAlAbbr(), m_info->getTerritoryName()), targetLength, 1));

    // Members are shown only while the crash time lies ahead. Once it has passed, the row starts
    // from an empty list, whatever the record holds.
    const bool isRunning = m_info->getTerritoryCrashTime() > serverTime();
    Heads heads = isRunning ? headsOf(m_info->getMember()) : Heads();
    // Counts at most five heads against the capacity. Eight heads with a capacity of 5 give 5 < 5,
    // so no room; with a capacity of 10 they give 5 < 10, so the fifth place becomes a free one.
    const bool hasRoom =
        static_cast<double>(std::min(heads.size(), mostHeads)) < AllianceWarDetailView::getCapacity();
    heads = withFreePlace(std::move(heads), hasRoom, true);
    addHeads(m_tHeadNode2, heads, true);
    m_tNumTxt->setString(std::to_string(static_cast<int>(heads.size()) - 1));

    const char* building =
        m_info->getTerritoryType() == "flag" ? "territory_tower0.png" : "territory_building_lv0.png";
    m_tPicNode->removeAllChildren();
    m_tPicNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(building), 120));
    if (isRunning)
        startCountdown();
    else
        m_waitPending = false;
}

void AllianceWarCell::showSides()
{
    // Our side always comes first, whether it attacks or defends: own fills m_teamTxt1 and
    // m_sTxt3, other fills m_teamTxt3 and m_sTxt4. ccTouchEnded relies on the same order when it
    // picks the tile for a tapped position.
    const Side own = weAttack() ? attacker() : target();
    const Side other = weAttack() ? target() : attacker();
    (isRally() ? m_teamNode2 : m_signNode)->setVisible(true);
    m_targetTitle->setString(localText("115224"));
    m_sTxt3->setString(coordinatesOf(own.tile));
    m_sTxt4->setString(coordinatesOf(other.tile));
    m_teamTargetPosTxt1->setString(coordinatesOf(m_info->getTargetId()));
    for (CCLabelQJ* label :
         {m_sTitleTxt.getObject(), m_sStatusTxt.getObject(), m_sTimeTxt.getObject(),
          m_teamTitleTxt.getObject(), m_teamStatusTxt.getObject(), m_teamTimeTxt.getObject()})
        if (label)
            label->setColor(weAttack() ? attackColor : defenceColor);
    m_teamTxt1->setString(own.name);
    m_teamTxt3->setString(other.name);
    m_teamAction[0]->setDisplayFrame(CCLoadSprite::loadResource(weAttack() ? attackIcon : defenceIcon));
    m_teamAction[1]->setDisplayFrame(CCLoadSprite::loadResource(weAttack() ? defenceIcon : attackIcon));
    m_sTitleTxt->setString(localText(weAttack() ? "115220" : "115221"));
    m_teamTitleTxt->setString(localText(weAttack() ? "108582" : "115221"));
    m_teamAttNode->setVisible(weAttack());
    m_teamAttNode2->setVisible(weAttack());
    m_teamDefNode->setVisible(!weAttack());
    m_teamDefNode2->setVisible(!weAttack());

    showTarget();
    if (isRally())
        showRally();
    else
        showSingle();

    // Both times are measured by worldTime(), while a territory's crash time is measured by
    // serverTime(). updateTime uses the same pairs, and mixing them would shift the countdown.
    const double wait = m_info->getWaitTime() - worldTime();
    if (wait > 0 || m_info->getMarchTime() - worldTime() > 0)
    {
        // Stays true only while the gathering goes on, so that updateTime can notice the moment it
        // ends.
        m_waitPending = wait > 0;
        startCountdown();
    }
    const int kind = m_info->getBattleType();
    // For attacking monsters the attacker's uid is the id of a name, not a player. This must come
    // after showSingle and the team texts above, because it overwrites what they wrote.
    if (isOfMonsters() && (kind == AllianceTeamInfo::theirMarch || kind == AllianceTeamInfo::theirRally))
    {
        const std::string monster = CCCommonUtils::getNameById(m_info->getAttackUid());
        m_sTxt2->setString(monster);
        m_teamTxt3->setString(monster);
    }
}

void AllianceWarCell::showTarget()
{
    m_cityIconNode->removeAllChildren();
    if (isTerritory())
    {
        m_teamTargetTxt->setString(cutName(m_info->getTerritoryName(), targetLength, 1));
        m_cityIconNode->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("territory_building_lv1.png"), 136));
        // A territory has a building and no castle, so the drawing below is skipped.
        return;
    }
    // A boss gets a fixed text in place of the target's name; either is cut to 12.
    m_teamTargetTxt->setString(
        cutName(isBoss(*m_info) ? localText("111300") : m_info->getTargetName(), targetLength, 1));
    addCastle();
}

/** In four quarters, as on the map. */
void AllianceWarCell::addCastle()
{
    // Each piece stands at its quarter's point plus toCorner plus its own offset. For quarter 0
    // that is (256, 64) + (-293, -144) = (-37, -80) before the offset.
    constexpr Point quarters[] = {{256, 64}, {128, 128}, {256, 192}, {384, 128}};
    constexpr Point toCorner = {-128 - 165, -64 - 80};
    // Shifted by half its size, so the 136 by 136 window lies centred on the icon node and cuts
    // off what the castle draws beyond it.
    CCClipNode* frame = CCClipNode::create(136, 136);
    frame->setPosition(-68, -68);
    m_cityIconNode->addChild(frame);
    Node* castle = Node::create();
    castle->setScale(0.8f);
    frame->addChild(castle);
    // Later children are drawn over earlier ones. Going from 3 down to 0 puts quarter 0, the
    // lowest on the screen, in front.
    for (int quarter = 3; quarter >= 0; --quarter)
    {
        const ValueArray* pieces =
            WorldMapView::getCityPicArr(quarter, m_info->getTargetCityLevel(), false, -1);
        for (const TilePictures::Piece& piece : TilePictures::read(pieces))
        {
            Sprite* part = CCLoadSprite::createSprite(piece.frame);
            part->setAnchorPoint({0, 0});
            part->setPosition(quarters[quarter] + toCorner + piece.offset);
            castle->addChild(part);
        }
    }
    if (!isBoss(*m_info))
        return;
    Sprite* boss = pictureOf(bossPicture);
    boss->setScale(1.4f);
    // Half the scaled width, with fractions dropped twice: a width of 101 gives 141.4, then 141,
    // then 70. The same number serves for both directions.
    const auto middle = static_cast<float>(static_cast<int>(boss->getContentSize().width * 1.4f) / 2);
    boss->setPosition(middle, middle);
    castle->addChild(boss);
}

void AllianceWarCell::showSingle()
{
    const bool isOurs = m_info->getBattleType() == AllianceTeamInfo::ourMarch;
    m_sAttNode->setVisible(isOurs);
    m_sDefNode->setVisible(!isOurs);
    // Position 0 belongs to our side. The last argument says whether that person is the target,
    // which showPerson cannot tell from the position: in our march the target stands at 1,
    // otherwise at 0.
    showPerson(0, isOurs ? attacker() : target(), !isOurs);
    showPerson(1, isOurs ? target() : attacker(), isOurs);
    m_signSpr[0]->setDisplayFrame(CCLoadSprite::loadResource(isOurs ? attackIcon : defenceIcon));
    m_signSpr[1]->setDisplayFrame(CCLoadSprite::loadResource(isOurs ? defenceIcon : attackIcon));
}

void AllianceWarCell::showPerson(size_t position, const Side& side, bool isTarget)
{
    constexpr int size = 108;
    // A territory's target without a uid is no player, so the building and the territory's name
    // stand in for portrait and name.
    const bool isBuilding = isTerritory() && isTarget && side.uid.empty();
    // Only the attacker of their single march can be a monster here; showSides writes its name
    // afterwards.
    const bool isMonster =
        isOfMonsters() && !isTarget && m_info->getBattleType() == AllianceTeamInfo::theirMarch;
    const std::string name =
        isBuilding ? nameWithAlliance(m_info->getTerritoryAlAbbr(), m_info->getTerritoryName()) : side.name;
    (position == 0 ? m_sTxt1 : m_sTxt2)->setString(cutName(name, nameLength, 1));

    // Of its own, so that a late avatar does not come to the next war of this row.
    Node* holder = Node::create();
    // The holder belongs to this war alone and goes with the others when setData empties m_head.
    m_head[position]->addChild(holder);
    if (isBuilding || isMonster)
    {
        const char* building =
            m_info->getTerritoryType() == "flag" ? "territory_tower0.png" : "territory_building_lv0.png";
        holder->addChild(CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(isMonster ? monsterPicture : building), size));
        return;
    }
    Sprite* portrait = CCLoadSprite::createSprite(portraitOf(side.pic));
    if (!isTerritory() && isTarget && m_info->getBattleType() == AllianceTeamInfo::theirMarch)
        portrait->setScale(0.8f);
    else
        CCCommonUtils::setSpriteMaxSize(portrait, size);
    holder->addChild(portrait);
    if (CCCommonUtils::isUseCustomPic(side.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            holder, CCCommonUtils::getCustomPicUrl(side.uid, side.picVer), 1, size, true);
}

void AllianceWarCell::showRally()
{
    const int reinforcements = m_info->getReinforce() ? static_cast<int>(m_info->getReinforce()->count()) : 0;
    // The attacked player defends too, so 3 reinforcements make 4 defenders of a city. A territory
    // has no such person and keeps 3. defenderHeads follows the same rule.
    const std::string defenders = std::to_string(reinforcements + (isTerritory() ? 0 : 1));
    // Equal numbers of soldiers mean that no more help fits in.
    const bool hasRoomForHelp = m_info->getMaxSoldiers() != m_info->getCurrSoldiers();
    if (m_info->getBattleType() == AllianceTeamInfo::ourRally)
    {
        const Heads rallied = ralliedHeads();
        const bool hasRoom =
            static_cast<double>(std::min(rallied.size(), mostHeads)) < AllianceWarDetailView::getCapacity();
        addHeads(m_teamHeadNode[0], withFreePlace(rallied, hasRoom, true));
        // Tells everybody who rallied, not only the heads that fit: with eight, the row shows five
        // places and the text 8.
        m_teamTxt2->setString(std::to_string(rallied.size()));
        addHeads(m_teamHeadNode[1], withFreePlace(defenderHeads(), false, false));
        m_teamTxt4->setString(defenders);
        return;
    }
    // Our own row comes first and may end with a free place. The opposite row passes false for
    // isShownBehind, so a short row of enemies gets none.
    addHeads(m_teamHeadNode[0], withFreePlace(defenderHeads(), hasRoomForHelp, true));
    m_teamTxt2->setString(defenders);
    if (isOfMonsters())
    {
        // One equal head for each monster, up to the limit. Three monsters give three pictures;
        // seven give four pictures and a free place, while the text still says 7.
        addHeads(m_teamHeadNode[1],
                 withFreePlace(Heads(m_info->getMonsterCount(), {monsterPicture, "", 0}), true, false));
        m_teamTxt4->setString(std::to_string(m_info->getMonsterCount()));
        return;
    }
    addHeads(m_teamHeadNode[1], withFreePlace(headsOf(m_info->getMember()), hasRoomForHelp, false));
    m_teamTxt4->setString(countOf(m_info->getMember()));
}

// Heads

AllianceWarCell::Heads AllianceWarCell::headsOf(const ValueArray* troops)
{
    Heads heads;
    if (troops)
        for (RefObject* entry : *troops)
        {
            // The cast is not checked, so the array must hold nothing but YuanJunInfo.
            const auto* person = static_cast<YuanJunInfo*>(entry);
            heads.push_back({portraitOf(person->getPic()), person->getUid(), person->getpicVer()});
        }
    return heads;
}

/** Who comes too late does not go along. */
AllianceWarCell::Heads AllianceWarCell::ralliedHeads() const
{
    // The result can change when the waiting time ends, which is why updateTime counts again at
    // that moment.
    return headsOf(AllianceWarDetailView::arrivedOf(*m_info));
}

AllianceWarCell::Heads AllianceWarCell::defenderHeads() const
{
    Heads heads = headsOf(m_info->getReinforce());
    // In a territory only the reinforcements defend; elsewhere the target is put in front of them.
    if (isTerritory())
        return heads;
    const std::string& pic = m_info->getTargetPic();
    // A boss may come without a portrait, or with "0" for one. In our rally it then gets the boss
    // picture, which must not pass through portraitOf.
    const bool isUnknownBoss = isBoss(*m_info) && m_info->getBattleType() == AllianceTeamInfo::ourRally &&
                               (pic.empty() || pic == "0");
    heads.insert(heads.begin(), {isUnknownBoss ? bossPicture : portraitOf(pic), m_info->getTargetUid(),
                                 m_info->getTargetPicVer()});
    return heads;
}

// Limits a row to five places. Seven heads with room become four and a free place, without room
// the first five. Three heads with room become four places if isShownBehind is set, and stay three
// if not.
AllianceWarCell::Heads AllianceWarCell::withFreePlace(Heads heads, bool hasRoom, bool isShownBehind)
{
    const Head freePlace{AllianceWarHeadCell::freePlace, "", 0};
    if (heads.size() >= mostHeads)
    {
        heads.resize(mostHeads);
        // A full row gives up its fifth head so that the free place can still be seen.
        if (hasRoom)
            heads.back() = freePlace;
    }
    else if (hasRoom && isShownBehind)
        heads.push_back(freePlace);
    return heads;
}

void AllianceWarCell::addHeads(Node* row, const Heads& heads, bool inOneRow)
{
    if (!row)
        return;
    for (size_t i = 0; i < heads.size(); ++i)
    {
        AllianceWarHeadCell* head = AllianceWarHeadCell::create(heads[i].pic, heads[i].uid, heads[i].picVer);
        const auto place = static_cast<float>(i);
        // One row starts at -35 and steps by 72.2. Otherwise the first three stand at -130, -40
        // and 50, and the next two below them at -85 and 5, halfway between those above.
        if (inOneRow)
            head->setPosition(place * 72.2f - 35, -35);
        else if (i < 3)
            head->setPosition(place * 90 - 130, 0);
        else
            head->setPosition(place * 90 - 355, -80);
        row->addChild(head);
    }
}

// The time that is left

void AllianceWarCell::startCountdown()
{
    // Removed before it is added, so a refilled row does not depend on the state its former
    // countdown was left in. The direct call then writes the times without waiting a second.
    unschedule(&AllianceWarCell::updateTime);
    schedule(&AllianceWarCell::updateTime, 1);
    updateTime(0);
}

void AllianceWarCell::updateTime(float /*seconds*/)
{
    if (isDefence())
    {
        const double left = m_info->getTerritoryCrashTime() - serverTime();
        // With no time left, control falls through to the end of the method, where the war is
        // reported as over.
        if (left > 0)
            return showTime(m_tStatusTxt, m_tTimeTxt, "115311", left);
    }
    else if (!isBlank())
    {
        const double wait = m_info->getWaitTime() - worldTime();
        const double march = m_info->getMarchTime() - worldTime();
        // The waiting time comes before the march. With 30 and 90 seconds left the row shows 30;
        // 31 seconds later waiting stands at -1 and it shows 59 for the march.
        if (wait > 0 || march >= 0)
        {
            // Runs once, on the first tick after the gathering has ended, because the flag is
            // cleared right below. The number then leaves out those who came too late; the heads
            // stay as they are.
            if (wait <= 0 && m_waitPending && m_info->getBattleType() == AllianceTeamInfo::ourRally)
                m_teamTxt2->setString(std::to_string(ralliedHeads().size()));
            if (wait <= 0)
                m_waitPending = false;
            const char* text = wait > 0 ? "115130" : "115131";
            showTime(m_sStatusTxt, m_sTimeTxt, text, wait > 0 ? wait : march);
            showTime(m_teamStatusTxt, m_teamTimeTxt, text, wait > 0 ? wait : march);
            return;
        }
    }
    // Stops before the post, not after it: a listener may refill this row, and its new countdown
    // must not be removed.
    unschedule(&AllianceWarCell::updateTime);
    // The list would never drop a blank one, and the two would go on for ever.
    if (!isBlank())
        post(AllianceWarView::teamOver);
}

void AllianceWarCell::showTime(CCLabelQJ* status, CCLabelQJ* time, const char* text, double seconds)
{
    // Either label may be missing from the layout and is then skipped. Fractions of a second are
    // dropped, so 59.9 shows as 59.
    if (status)
        status->setString(localText(text, {""}));
    if (time)
        time->setString(CC_SECTOA(static_cast<int>(seconds)));
}

// Taps

bool AllianceWarCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_moved = false;
    const bool isInside = isTouchInside(m_clickNode, touch) ||
                          (isRally() && isTouchInside(m_posNode2, touch)); // it reaches lower
    // Blank wars are refused here, so ccTouchEnded need not consider them.
    return !isBlank() && isInside && isTouchUnclipped(this, touch);
}

void AllianceWarCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    // Once set, this holds until the next touch begins: a finger that went more than 30 and came
    // back is still no tap.
    if (movedY(touch) > 30)
        m_moved = true;
}

void AllianceWarCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (m_moved)
        return;
    if (isDefence())
    {
        // In this layout only the position reacts; a tap elsewhere on the row does nothing.
        if (isTouchInside(m_tPosNode, touch))
            goTo(m_info->getTargetId(), m_tPosNode);
    }
    else if (isRally())
    {
        // The position is asked first, because everywhere else on a rally opens the detail view.
        if (isTouchInside(m_posNode2, touch))
            return goTo(m_info->getTargetId(), m_posNode2);
        const float scale = screenZoom();
        m_teamNode2->stopAllActions();
        // Only the height changes, to 1.2, 0.8 and 1 times its size. The detail view follows after
        // 0.21 seconds, the short pause included.
        m_teamNode2->runAction(Sequence::create(
            ScaleTo::create(0.05f, scale, scale * 1.2f), ScaleTo::create(0.07f, scale, scale * 0.8f),
            ScaleTo::create(0.04f, scale, scale), DelayTime::create(0.05f),
            VoidCallback::create(this, &AllianceWarCell::playScaleAniEnd)));
    }
    else if (isTouchInside(m_signClick[1], touch))
    {
        m_secondPosTapped = false;
        // Our own tile, the one whose coordinates showSides wrote into m_sTxt3; the other branch
        // takes the opposite one.
        goTo(weAttack() ? m_info->getAttackId() : m_info->getTargetId(), m_signClick[1]);
    }
    else if (isTouchInside(m_signClick[3], touch))
    {
        m_secondPosTapped = true;
        goTo(weAttack() ? m_info->getTargetId() : m_info->getAttackId(), m_signClick[3]);
    }
}

void AllianceWarCell::goTo(int tile, Node* place)
{
    // The war and the tile are stored because goToWorld runs only after the flash, when setData
    // may already have put another war into m_info.
    m_tapped = m_info;
    m_gotoIndex = tile;
    WarPlaces::flashThen(place, this, &AllianceWarCell::goToWorld);
}

void AllianceWarCell::goToWorld()
{
    if (static_cast<MarchMethodType>(m_tapped->getmarchType()) == MarchMethodType::blackKnight &&
        m_secondPosTapped)
        WarPlaces::followMarch(std::string(m_tapped->getmarchId()));
    else
        WarPlaces::showTile(m_gotoIndex);
}

void AllianceWarCell::playScaleAniEnd()
{
    m_teamNode2->setScale(screenZoom());
    // Can use m_info directly: setData cancels the animation that leads here, so it is still the
    // war that was tapped.
    PopupViewController::getInstance()->addPopupInViewWithAnim(AllianceWarDetailView::create(m_info));
}
