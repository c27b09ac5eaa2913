/*
 * Draws one tile of the alliance's zone as a row with an icon, its coordinates and who is on it,
 * and leads to the tile when the button is pressed. init loads the layout and sets the fixed
 * texts, and setData fills in what depends on the tile and keeps it in m_info for onBtnClick.
 */
#include "view/popup/alliance/AllianceZoneCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceZoneInfo.h"
#include "view/popup/alliance/AllianceZonePopView.h"
#include "view/popup/world/GoToTile.h"

namespace
{
// The first match wins, and a tile that is none of the four resources gets 0044.png.
const char* getTileIcon(const AllianceZoneInfo& tile)
{
    if (tile.isWood())
        return "0017.png";
    if (tile.isFood())
        return "0020.png";
    if (tile.isIron())
        return "0019.png";
    return tile.isStone() ? "0018.png" : "0044.png";
}

// "ABC" becomes "( ABC )"; an empty name gives no brackets at all.
std::string inBrackets(const std::string& alliance)
{
    return alliance.empty() ? "" : "( " + alliance + " )";
}

// Gathering is tested first and names the tile's owner. Holding is looked at for tiles without a
// resource, and names the holder instead. A resource tile that is held but not gathered on
// therefore gets the last text, which AllianceZonePopView also uses to label its idle count.
std::string getZoneInfo(const AllianceZoneInfo& tile)
{
    if (tile.iscollecting())
        return localText("105863", {tile.ownerName, inBrackets(tile.allianceName)});
    if (!tile.isResTile() && tile.isHolding())
        return localText("105862",
                         {tile.massive.holdingUserName, inBrackets(tile.massive.holdingAllianceName)});
    return localText("105865");
}
} // namespace

AllianceZoneCell* AllianceZoneCell::create(AllianceZoneInfo* info)
{
    return createWith<AllianceZoneCell>(&AllianceZoneCell::init, info);
}

// Defined here, where AllianceZoneInfo is a complete type; the header merely declares it.
AllianceZoneCell::~AllianceZoneCell() = default;

bool AllianceZoneCell::init(AllianceZoneInfo* info)
{
    loadLayout(this, "NewAllianceTerritoryCell");
    CCCommonUtils::setButtonTitle(m_goBtn, localText("108525"));
    m_zone->setString(localText("105857"));
    setData(info);
    return true;
}

void AllianceZoneCell::setData(AllianceZoneInfo* info)
{
    m_info = info;
    m_pos->setString(CCCommonUtils::format("X:%d Y:%d", info->x, info->y));
    // The cell may be showing another tile already, whose icon has to go first.
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(CCLoadSprite::createSprite(getTileIcon(*info)));
    m_zoneinfo->setString(getZoneInfo(*info));
}

bool AllianceZoneCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_zone, m_pos, m_zoneinfo, m_goBtn);
}

ControlHandler AllianceZoneCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onBtnClick", &AllianceZoneCell::onBtnClick);
}

/** Closing the popup may be this row's end. */
void AllianceZoneCell::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Copied before the popup closes, because m_info may be gone afterwards.
    const Point tile(static_cast<float>(m_info->x), static_cast<float>(m_info->y));
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    // The list is closed if it is the popup on top; with another one there, or none, the cast
    // gives null and nothing is closed.
    if (auto* list = dynamic_cast<AllianceZonePopView*>(top))
        list->closeSelf();
    goToTileAndOpenIt(WorldController::getIndexByPoint(tile), tile);
}
