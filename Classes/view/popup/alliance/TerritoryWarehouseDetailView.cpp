/*
 * Lists what each member has stored in an alliance warehouse, with the totals above, on top of the
 * frame shared by the territory popups. readDetail turns the server's answer into PlayerResInfo
 * rows and sums, showState writes the sums, and fillRow hands each row to a cell. An empty
 * warehouse gets one placeholder row marked freePlace. A tap on a member's row posts a notice with
 * the uid, while a tap on the placeholder goes on to the popup for storing goods.
 */
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/draw/NineSprite.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/TerritoryWarehouseView.h"
#include "view/shapes/ListView.h"

// A member's goods

PlayerResInfo* PlayerResInfo::create()
{
    auto* made = new PlayerResInfo;
    made->autorelease();
    // Goods come without troops, so the soldiers are an empty list, which nothing here fills.
    made->setSoldiers(ValueArray::create());
    return made;
}

// Adds to totalLoad without clearing it, so it is meant to run once on a new object.
void PlayerResInfo::parse(const ValueDict* data)
{
    setUid(data->getText("uid"));
    setName(data->getText("name"));
    setPic(data->getText("pic"));
    setpicVer(data->getInt("picVer"));
    // The last element is a reference to the member's own field, so setting amount in the loop
    // fills wood, food, stone or iron directly.
    const std::tuple<const char*, int, int&> amounts[] = {
        {"wood", 0, wood}, {"food", 3, food}, {"stone", 1, stone}, {"iron", 2, iron}};
    for (const auto& [key, type, amount] : amounts)
    {
        amount = data->getInt(key);
        // Each kind has its own weight: if wood weighed 1 and iron 5, 200 wood and 30 iron would
        // make a load of 350.
        totalLoad += amount * CCCommonUtils::getResourceLoadByType(type);
    }
}

// A row

TerritoryWarehouseDetailCell* TerritoryWarehouseDetailCell::create(PlayerResInfo* info, int tileIndex)
{
    return createWith<TerritoryWarehouseDetailCell>(&TerritoryWarehouseDetailCell::init, info, tileIndex);
}

// The cell and the popup both take the height from here, so the space for an open row fits what
// the cell draws.
float TerritoryWarehouseDetailCell::getOpenHeight()
{
    return byScreen(105, 200);
}

bool TerritoryWarehouseDetailCell::init(PlayerResInfo* info, int tileIndex)
{
    loadRow();
    setData(info, tileIndex);
    return true;
}

// Sets everything that depends on the member, also whether the goods are visible, so nothing of an
// earlier member remains when the cell is given another.
void TerritoryWarehouseDetailCell::setData(PlayerResInfo* info, int tileIndex)
{
    m_tileIndex = tileIndex;
    show(info, getOpenHeight());
    m_renderBg->setVisible(false);
    m_armyNum->setString(localText("115473", {CC_ITOA_K(static_cast<long>(info->totalLoad))}));
    m_statusTxt->setString(localText("115448"));
    m_tipTxt->setString(localText("115471"));
    m_tipTxt->setColor({120, 120, 120});
    m_resNode->setVisible(info->getOpen());
    m_resNode->setPosition(0, getOpenHeight());
    m_woodTxt->setString(CC_ITOA(info->wood));
    m_foodTxt->setString(CC_ITOA(info->food));
    m_ironTxt->setString(CC_ITOA(info->iron));
    m_stoneTxt->setString(CC_ITOA(info->stone));
    showPortrait();
}

void TerritoryWarehouseDetailCell::onTap()
{
    // freePlace is the mark readDetail puts on the placeholder; any other index is a member's row.
    if (m_info->getIndex() != freePlace)
        return post(tapped, m_info->getUid());
    WorldController* world = WorldController::getInstance();
    // With 3 marches allowed and 2 out, the player may go on; with 3 out he gets the alert
    // instead.
    if (const int most = WorldController::getMaxMarchCount(); world->getCurrentMarchCount() < most)
        attendRally();
    else
        world->showMarchAlert(most);
}

void TerritoryWarehouseDetailCell::attendRally()
{
    PopupViewController* popups = PopupViewController::getInstance();
    // This has to come first, or it would take away the new popup as well.
    popups->removeAllPopupView();
    popups->addPopupInView(TerritoryWarehouseView::create(m_tileIndex, true));
}

// The popup

TerritoryWarehouseDetailView* TerritoryWarehouseDetailView::create(const WorldCityInfo& tile)
{
    return createWith<TerritoryWarehouseDetailView>(&TerritoryWarehouseDetailView::init, tile);
}

bool TerritoryWarehouseDetailView::init(const WorldCityInfo& tile)
{
    // Stored before open, so that it is there for any row fillRow makes from then on.
    m_mainIndex = tile.getMainIndex();
    return open(tile, {.picture = "territory_warehouse0.png",
                       .padPictureScale = 1.5f,
                       .rowTapped = TerritoryWarehouseDetailCell::tapped,
                       .hintsAbroad = true,
                       .removeText = "115459",
                       .removeAgainText = "115460"});
}

std::string TerritoryWarehouseDetailView::getUsualName(const ValueDict* /*detail*/,
                                                       const WorldCityInfo& /*tile*/) const
{
    return AllianceTerritoryInfo::getWarehouseName();
}

/** The player's own row comes first. */
void TerritoryWarehouseDetailView::readDetail(const ValueDict* detail, WorldCityInfo& /*tile*/)
{
    const ValueArray* list = detail->getArray("resourceList");
    // An answer without the list leaves the rows and sums as they are.
    if (!list)
        return;
    m_totalLoad = 0;
    for (const ValueDict* entry : recordsOf(list))
    {
        // An entry without a uid belongs to no member and counts neither as a row nor in the
        // total.
        if (!entry->has("uid"))
            continue;
        PlayerResInfo* member = PlayerResInfo::create();
        member->parse(entry);
        m_totalLoad += member->totalLoad;
        const bool isOwn = member->getUid() == player().uid;
        // Others keep the order of the answer: A, own, B becomes own, A, B.
        m_rows.emplace(isOwn ? m_rows.begin() : m_rows.end(), member);
    }
    // Counted before the placeholder is added, so an empty warehouse shows 0 members although its
    // list has one row.
    m_memberCount = static_cast<int>(m_rows.size());
    if (!m_rows.empty())
        return;
    PlayerResInfo* nobody = PlayerResInfo::create();
    nobody->setIndex(TerritoryDetailRow::freePlace);
    m_rows.emplace_back(nobody);
}

void TerritoryWarehouseDetailView::showState(WorldCityInfo& /*tile*/, Refresh /*refresh*/)
{
    if (m_state != AAreaState::ungarrisoned) // which a warehouse is whenever it stands
        return;
    m_statLabel->setString(localText("115448"));
    m_defLabel1->setString(localText("115469", {""}));
    m_defLabel2->setString(CC_CMDITOA(m_totalLoad));
    m_timeLabel1->setString(localText("115470", {""}));
    m_timeLabel2->setString(CC_ITOA(m_memberCount));
    hideTroops();
    m_tipsLabel->setString(localText("115472"));
}

TableViewCell* TerritoryWarehouseDetailView::fillRow(int index)
{
    // The cast relies on readDetail putting PlayerResInfo objects into m_rows; a row of another
    // type would be misread here.
    return m_list->cell<TerritoryWarehouseDetailCell>(static_cast<PlayerResInfo*>(m_rows[index].getObject()),
                                                      m_mainIndex);
}

float TerritoryWarehouseDetailView::getOpenHeight(const YuanJunInfo& /*row*/) const
{
    // All rows open to the same height, as each shows the same four goods.
    return TerritoryWarehouseDetailCell::getOpenHeight();
}
