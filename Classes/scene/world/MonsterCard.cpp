/*
 * Carries the common part of a monster popup: load copies the id, main tile and server out of the
 * tile, loads the layout and then fills it from the monster's table row. Subclasses add where the
 * bust stands and what the button does. The ids must be set before the show methods run, and the
 * bound members can be used only after loadLayout. While the card is on stage the map's direction
 * arrow and distance are hidden, and onExit has the map update them again.
 */
#include "scene/world/MonsterCard.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

std::string MonsterCard::bustOf(const std::string& monsterId)
{
    // A row whose "monster" entry is "rock" gives "rock_bust.png".
    return CCCommonUtils::getPropById(monsterId, "monster") + "_bust.png";
}

void MonsterCard::showRandomLine(CCLabelQJ* label, const std::string& monsterId)
{
    const auto lines = CCCommonUtils::splitString(CCCommonUtils::getPropById(monsterId, "description"), ",");
    if (!lines.empty())
        label->setString(localText(lines[lrand48() % lines.size()]));
}

bool MonsterCard::load(const char* layout, const WorldCityInfo& tile)
{
    PopupBaseView::init();
    m_monsterId = tile.fieldMonsterInfo.monsterId;
    m_targetIndex = tile.getMainIndex();
    m_serverId = tile.serverId;

    setIsHDPanel(true);
    useSheets(this, {206}, {CCLoadSpriteType::monsterBust});
    loadLayout(this, layout);
    setModelLayerTouchCallback([this](Touch* touch) { onGroundTouched(touch); });

    // This label is optional for a layout. m_btn, m_iconNode and m_nameAndLvText are used
    // unchecked, so each layout passed to load has to bind them.
    if (m_text)
        showRandomLine(m_text, m_monsterId);
    showBust();
    // A monster on another server can be looked at, but its button stays disabled.
    if (!WorldController::isInSelfServer(m_serverId))
        m_btn->setEnabled(false);
    showDrops();
    m_nameAndLvText->setString(CCCommonUtils::getNameById(m_monsterId) + " LV." + std::to_string(getLevel()));
    return true;
}

bool MonsterCard::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_text, m_btn, m_iconNode, m_descriptionText, m_nameAndLvText, m_dropText)
        .asFamily("m_itemText", m_itemText)
        .asFamily("m_itemPicNode", m_itemPicNode)
        .asFamily("m_itemTouchNode", m_itemTouchNode);
}

ControlHandler MonsterCard::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAttackButton", &MonsterCard::onAttackButton);
}

void MonsterCard::onEnter()
{
    if (const WorldMapView* map = WorldMapView::instance(); map && map->m_directionArrow)
    {
        // The arrow's presence vouches for the label too, so the map has to keep both or neither.
        map->m_directionArrow->setVisible(false);
        map->m_distanceLabel->setVisible(false);
    }
    PopupBaseView::onEnter();
}

void MonsterCard::onExit()
{
    // The map is looked up again and not remembered from onEnter, as it may have gone in the
    // meantime.
    if (WorldMapView* map = WorldMapView::instance())
        map->updateDirection();
    PopupBaseView::onExit();
}

int MonsterCard::getLevel() const
{
    // Needs load to have set an id that has a row in the tables.
    return rowOf(m_monsterId)->getInt("level");
}

void MonsterCard::showBust()
{
    const std::string frame = bustOf(m_monsterId);
    Sprite* bust = CCLoadSprite::createSprite(frame, true, CCLoadSpriteType::monsterBust);
    // The subclass gets the frame name, so it can choose a place to suit each picture.
    bust->setPosition(getBustOffset(frame));
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(bust);
}

void MonsterCard::showDrops()
{
    constexpr int lastSlot = slotCount - 1; // stands for all that is not listed
    const auto items = CCCommonUtils::splitString(CCCommonUtils::getPropById(m_monsterId, "reward"), ",");
    // Of five items the first three fill slots 0 to 2 and the others fall under the fixed picture
    // in slot 3. With two items slot 2 stays as the layout has it.
    for (int slot = 0; slot < lastSlot && slot < std::ssize(items); ++slot)
    {
        const std::string icon = CCCommonUtils::getIcon(items[slot]);
        showDrop(slot, CCLoadSprite::createSprite(icon, true, CCLoadSpriteType::goods),
                 CCCommonUtils::getNameById(items[slot]));
    }
    showDrop(lastSlot, CCLoadSprite::createSprite("MonsterAttack_4.png"), localText("105849"));
}

void MonsterCard::showDrop(int slot, Sprite* icon, const std::string& name)
{
    m_itemPicNode[slot]->addChild(CCCommonUtils::setSpriteMaxSize(icon, 108));
    m_itemText[slot]->setString(name);
}

void MonsterCard::onGroundTouched(Touch* touch)
{
    // The button lies outside the reward slots, so without this check a press on it would also
    // close the card. This holds while it is disabled too, since only its visibility is asked.
    if (m_btn->isVisible() && isTouchInside(m_btn, touch))
        return;
    if (std::ranges::none_of(m_itemTouchNode, [touch](Node* slot) { return isTouchInside(slot, touch); }))
        closeSelf();
}
