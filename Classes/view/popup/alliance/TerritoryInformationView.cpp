/*
 * Lists the players who have lost soldiers to a turret, and shows its defence and the sum of the
 * losses. readDetail makes a record of each entry under "kill" and adds up the dead, and showState
 * writes that sum, so it depends on readDetail having run. A row shows its soldiers by kind when
 * it is open; a tap on it posts the player's uid under the notice that init gave to open. Nothing
 * here runs with the clock.
 */
#include "view/popup/alliance/TerritoryInformationView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "model/WorldCityInfo.h"
#include "view/shapes/ListView.h"

// A row

TerritoryInformationCell* TerritoryInformationCell::create(YuanJunInfo* info)
{
    return createWith<TerritoryInformationCell>(&TerritoryInformationCell::init, info);
}

bool TerritoryInformationCell::init(YuanJunInfo* info)
{
    loadRow();
    setData(info);
    return true;
}

void TerritoryInformationCell::setData(YuanJunInfo* info)
{
    // This height has to equal what getOpenHeight tells the list, or an open row would not fit its
    // slot.
    show(info, getSoldiersHeight(*info));
    m_statusTxt->setString(localText("115484"));
    m_armyNum->setString(localText("108557") + ":" + CC_CMDITOA(info->getNum()));
    if (info->getOpen())
        showSoldiers();
    showPortrait();
}

void TerritoryInformationCell::onTap()
{
    post(tapped, m_info->getUid());
}

// The popup

TerritoryInformationView* TerritoryInformationView::create(const WorldCityInfo& tile)
{
    return createWith<TerritoryInformationView>(&TerritoryInformationView::init, tile);
}

bool TerritoryInformationView::init(const WorldCityInfo& tile)
{
    return open(tile, {.picture = "territory_tower0.png",
                       .pictureScale = 1.2f,
                       .padPictureScale = 1.8f,
                       .rowTapped = TerritoryInformationCell::tapped});
}

std::string TerritoryInformationView::getUsualName(const ValueDict* detail,
                                                   const WorldCityInfo& /*tile*/) const
{
    return localText("115406", {std::to_string(detail->getInt("count"))});
}

void TerritoryInformationView::readDetail(const ValueDict* detail, WorldCityInfo& /*tile*/)
{
    // Reset, or a second record would be added on top of the first.
    m_killTotal = 0;
    for (const ValueDict* entry : detail->records("kill"))
    {
        YuanJunInfo* loser = YuanJunInfo::create();
        loser->setpicVer(entry->getInt("picVer"));
        loser->setUid(entry->getText("uid"));
        loser->setPic(entry->getText("pic"));
        loser->setName(entry->getText("name"));
        ValueArray* soldiers = ValueArray::create();
        int total = 0;
        // An entry without "dead" still becomes a row, with no soldiers and a total of 0.
        if (const ValueDict* dead = entry->getDict("dead"))
            for (const ValueDict::Entry& kind : *dead)
            {
                // The key is the kind of soldier and the value how many died. Two kinds with 3 and
                // 5 dead become two "armyId" and "count" records and a total of 8.
                const int count = dead->getInt(kind.key);
                ValueDict* lost = ValueDict::create();
                lost->set("armyId", kind.key);
                lost->set("count", std::to_string(count));
                soldiers->add(lost);
                total += count;
            }
        loser->setSoldiers(soldiers);
        loser->setNum(total);
        // The kind by which `show` picks the parts of the row.
        loser->setIndex(TerritoryDetailRow::losses);
        m_killTotal += total;
        m_rows.emplace_back(loser);
    }
    // Goes by rows, not by soldiers: a player with no dead to his name still keeps the label
    // hidden.
    m_noDead = m_rows.empty();
}

void TerritoryInformationView::showState(WorldCityInfo& tile, Refresh /*refresh*/)
{
    // Comes before the test of the state, so the label is right in every state.
    m_noDeadLabel->setVisible(m_noDead);
    m_noDeadLabel->setPositionY(m_infoList->getContentSize().height / 2);
    m_noDeadLabel->setString(localText("115486"));
    if (m_state != AAreaState::ungarrisoned) // which a turret is whenever it stands
        return;
    m_statLabel->setString(localText("115409"));
    m_defLabel1->setString(localText("115345", {""}));
    m_defLabel2->setString(CC_ITOA(tile.towerInfo.currentDefence) +
                           ("/" + std::to_string(tile.towerInfo.maxDefence)));
    m_tipsLabel->setString(localText("115485"));
    // With no countdown to show, the time labels hold the losses and the troop line goes.
    m_timeLabel1->setString(localText("115483"));
    m_timeLabel2->setString(CC_CMDITOA(m_killTotal));
    hideTroops();
}

TableViewCell* TerritoryInformationView::fillRow(int index)
{
    return m_list->cell<TerritoryInformationCell>(m_rows[index]);
}

float TerritoryInformationView::getOpenHeight(const YuanJunInfo& row) const
{
    // These rows have no button, so the height is that of the soldiers alone.
    return TerritoryDetailRow::getSoldiersHeight(row);
}
