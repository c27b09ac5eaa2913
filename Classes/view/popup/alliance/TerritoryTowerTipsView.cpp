/*
 * Explains in a small popup what a tower, a warehouse or a super mine is for, and leads to the
 * alliance that owns it. init picks one of two sets of labels, for the player's own server or
 * another, and keeps the tile's index and the alliance's name. The button uses the name to search
 * for the alliance, and showAllianceInfo uses the index to pick the right one out of the answer
 * and open its panel.
 */
#include "view/popup/alliance/TerritoryTowerTipsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

// A resource outside these four gives an empty title, not an error.
static std::string nameOfMine(WorldResourceType resource)
{
    switch (resource)
    {
    case WorldResourceType::wood:
        return localText("115377");
    case WorldResourceType::stone:
        return localText("115379");
    case WorldResourceType::iron:
        return localText("115378");
    case WorldResourceType::food:
        return localText("115376");
    default:
        return "";
    }
}

TerritoryTowerTipsView* TerritoryTowerTipsView::create(const WorldCityInfo& tile, bool inSelfServer)
{
    return createWith<TerritoryTowerTipsView>(&TerritoryTowerTipsView::init, tile, inSelfServer);
}

bool TerritoryTowerTipsView::init(const WorldCityInfo& tile, bool inSelfServer)
{
    PopupBaseView::init();
    // Only the index and the name are kept, not the tile, since the answer to the search comes
    // later and the tile is then looked up afresh.
    m_mainIndex = tile.getMainIndex();
    m_allianceName = tile.territoryName;
    useSheets(this, {502});
    setIsHDPanel(true);
    // The map's arrow and distance label are hidden while the popup is open; onExit has the map
    // update them.
    if (const WorldMapView* map = WorldMapView::instance())
        CCCommonUtils::setNodeShow(false, 2, map->m_directionArrow, map->m_distanceLabel);
    loadLayout(this, "TerritoryTowerTipsView");
    m_node1->setVisible(inSelfServer);
    m_node2->setVisible(!inSelfServer);
    // Writes to the labels of the node made visible above, so the choice by server is made in one
    // place for all three kinds of building. The title comes as finished text because a mine's
    // name is already translated, the tip as a text number.
    const auto tell = [&](const std::string& title, const char* tip)
    {
        (inSelfServer ? m_TitleLabel1 : m_TitleLabel2)->setString(title);
        (inSelfServer ? m_TipLabel1 : m_TipLabel2)->setString(localText(tip));
    };
    // A tile of some other type keeps the texts of the layout.
    if (tile.cityType == WorldCityType::tower)
        tell(localText("115406", {""}), "115404");
    else if (tile.cityType == WorldCityType::warehouse)
        tell(localText("115364"), "115444");
    else if (tile.cityType == WorldCityType::superMine)
        tell(nameOfMine(tile.superMineInfo.resourceType), "115374");
    m_withdrawLabel->setString(localText("115385"));
    m_withdrawLabel->setColor({219, 207, 197});
    closeBeside(this, m_buildBG);
    return true;
}

bool TerritoryTowerTipsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_node1, m_node2, m_withdrawBtn, m_TipLabel1, m_TipLabel2, m_withdrawLabel,
                 m_TitleLabel1, m_TitleLabel2, m_tipBtn1, m_tipBtn2);
}

ControlHandler TerritoryTowerTipsView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The two nodes have a help button each, and both lead to the same handler.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onWithdrawBtnClick", &TerritoryTowerTipsView::onWithdrawBtnClick)
        .does("onTipBtnClick1", &TerritoryTowerTipsView::onTipBtnClick)
        .does("onTipBtnClick2", &TerritoryTowerTipsView::onTipBtnClick);
}

void TerritoryTowerTipsView::onExit()
{
    if (WorldMapView* map = WorldMapView::instance())
        map->updateDirection();
    PopupBaseView::onExit();
}

/** There is no question for a single alliance: it is looked for by its name. */
void TerritoryTowerTipsView::onWithdrawBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The popup closes before the answer is there, so showAllianceInfo works from m_mainIndex and
    // touches no label.
    closeSelf();
    request(this, new GetAllianceListCommand(m_allianceName, 1, GetAllianceListCommand::search))
        .then(&TerritoryTowerTipsView::showAllianceInfo);
}

void TerritoryTowerTipsView::showAllianceInfo(ValueDict* params)
{
    // The tile may no longer be found by now, hence the check before its owner is read.
    const WorldCityInfo* tile = WorldController::getInstance()->findTile(m_mainIndex);
    const std::string owner = tile ? tile->territoryAllianceId : "";
    for (ValueDict* entry : params->records("list"))
    {
        // A search by name can bring other alliances too, so the owner's uid decides. If none
        // matches, no panel opens.
        if (entry->getText("uid") != owner)
            continue;
        const CCSafeObject<AllianceInfo> alliance = new AllianceInfo;
        // The safe pointer holds its own reference, so the one from new is given back here;
        // otherwise the object would never be freed.
        alliance->release();
        alliance->updateAllianceInfo(entry);
        openPanel(CheckAllianceInfoView::create(alliance));
        return;
    }
}

void TerritoryTowerTipsView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45208");
}
