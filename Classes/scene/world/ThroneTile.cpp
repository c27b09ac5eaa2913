/*
 * Chooses the buttons for the ring of the throne, or of a trebuchet, from the state of the war for
 * the throne and from who holds the building. `init` picks one set of buttons, and their presses
 * then open a panel, a rally, a scouting or the choice of troops. `TrebuchetTile` takes the same
 * path but replaces the test for the holder and the set for peace. The holder also decides the
 * owner flag that goes along with an attack.
 */
#include "scene/world/ThroneTile.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/OfficeInfo.h"
#include "model/PlayerInfo.h"
#include "scene/world/TileActions.h"
#include "scene/world/TroopInformationView.h"
#include "scene/world/WarBuildInfoPopUpView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/kingdom/CheckKingdomView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"

bool ThroneTile::init()
{
    const WorldController* world = WorldController::getInstance();
    NewBaseTileInfo::init(false, false);
    m_title->setString(localText(m_cityInfo->terrainName));
    const auto war = world->worldActivities.find(WorldActivityType::throne);
    // The kingdom is tested first, so the war found above has no say over a throne elsewhere,
    // which gets the peace set. At home, no entry for the war means no buttons at all.
    if (!WorldController::isInSelfServer(m_cityInfo->serverId))
        setPeaceTimeButtons();
    else if (war == world->worldActivities.end())
        setButtonCount(0);
    else if (war->second.state == WorldActivityState::none ||
             war->second.state == WorldActivityState::announced)
        setNotOpenTimeButtons();
    else if (war->second.state == WorldActivityState::open)
        setPeaceTimeButtons();
    else if (isSelfBuild())
        setDefenderWarTimeButtons();
    else
        setAttackerWarTimeButtons();
    addToParent();
    return true;
}

std::string ThroneTile::getShowText() const
{
    const KingActivityBuildInfo& holder = m_cityInfo->kingActivityBuildInfo;
    return holder.allianceId.empty() ? holder.ownerUid : holder.allianceId;
}

bool ThroneTile::isSelfBuild() const
{
    return WorldController::isSelfThrone(*m_cityInfo);
}

bool ThroneTile::isOwnKingdom() const
{
    // Being a king isn't enough: at a throne of another server the same player gets the visitor's
    // text and panel.
    return WorldController::isInSelfServer(m_cityInfo->serverId) && OfficeInfo::isKing(player().officer);
}

// The buttons

void ThroneTile::setNotOpenTimeButtons()
{
    setButtonCount(1);
    setButton(1, "110076", TileButtonDetails, &ThroneTile::onInfoClick);
}

void ThroneTile::setPeaceTimeButtons()
{
    setButtonCount(2);
    setButton(2, "110076", TileButtonDetails, &ThroneTile::onInfoClick);
    setButton(3, isOwnKingdom() ? "110066" : "110021", TileButtonKingdom, &ThroneTile::onClickKing);
}

void ThroneTile::setDefenderWarTimeButtons()
{
    // Count 4 is used for three buttons: place 3 stays free here, as place 4 does for the
    // attacker.
    setButtonCount(4);
    setButton(2, "110076", TileButtonDetails, &ThroneTile::onInfoClick);
    setButton(4, "110067", TileButtonRally, &ThroneTile::onClickRally);
    setButton(5, "108724", TileButtonTroops, &ThroneTile::onTroopClick);
}

void ThroneTile::setAttackerWarTimeButtons()
{
    setButtonCount(4);
    setButton(2, "110076", TileButtonDetails, &ThroneTile::onInfoClick);
    setButton(3, "108723", TileButtonAttack, &ThroneTile::onClickOccupy);
    setButton(5, "108722", TileButtonScout, &ThroneTile::onClickScout);
}

void ThroneTile::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    openPopup(WarBuildInfoPopUpView::create(*m_cityInfo));
    closeThis();
}

void ThroneTile::onClickKing(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    PopupViewController::getInstance()->removeAllPopupView();
    if (isOwnKingdom())
        openPanel(ManagerKingdomView::create());
    else
        openPanel(CheckKingdomView::create(0));
    closeThis();
}

void ThroneTile::onTroopClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // A later match overwrites an earlier one, so the last own march in the order of the map wins.
    // With none, the view is made with an empty uuid.
    std::string last;
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        if (march.isOwn() && march.endPointIndex == m_cityInfo->getMainIndex())
            last = uuid;
    if (WorldMapView* map = WorldMapView::instance())
        map->addPopupView(TroopInformationView::create(last));
}

// Going there

void ThroneTile::march(unsigned ownerFlag)
{
    playConfirm();
    WorldController::getInstance()->openMarchDeploy(m_cityInfo->getMainIndex(), ownerFlag);
    closeThis();
}

void ThroneTile::onClickOccupy(RefObject* /*sender*/, unsigned /*event*/)
{
    // The flag is 0 when nobody holds the building and 1 when an alliance or a player does.
    march(getOwnerFlag());
}

void ThroneTile::onClickSurpport(RefObject* /*sender*/, unsigned /*event*/)
{
    march(1);
}

void ThroneTile::onClickRally(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // The question may be answered after this method has returned, so the callback holds the ring
    // itself, and closing is left to `openRally`.
    if (player().isInAlliance())
        return askIfShielded([ring = CCSafeObject<ThroneTile>(this)] { ring->openRally(); });
    hint("115218");
    closeThis();
}

void ThroneTile::openRally()
{
    AllianceManager::getInstance()->openAllianceMassView(m_cityInfo->getMainIndex());
    closeThis();
}

void ThroneTile::onClickScout(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // Only the index goes into the callback, so the ring can close at once while the question is
    // still open.
    askIfShielded([index = m_cityInfo->getMainIndex()] { openScoutPanel(index); });
    closeThis();
}

// A trebuchet

std::string TrebuchetTile::getShowText() const
{
    const TrebuchetInfo& holder = m_cityInfo->trebuchetInfo;
    return holder.allianceId.empty() ? holder.ownerUid : holder.allianceId;
}

bool TrebuchetTile::isSelfBuild() const
{
    return WorldController::isSelfTrebuchet(*m_cityInfo);
}

void TrebuchetTile::setPeaceTimeButtons()
{
    // Without the kingdom button the details move from place 2 to place 1, where a single button
    // sits.
    setButtonCount(1);
    setButton(1, "110076", TileButtonDetails, &TrebuchetTile::onInfoClick);
}
