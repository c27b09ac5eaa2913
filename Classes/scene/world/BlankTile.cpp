/*
 * Offers what can be done with a tile where nobody lives: move the city there, send a march,
 * invite a member or clear fog. init chooses the set of buttons by the tile's type and its server,
 * then disables what the terrain forbids. Each handler plays the confirming sound, checks its own
 * conditions and passes the work to a popup or to the world controller. A refused tap leaves the
 * ring open; an accepted one closes it.
 */
#include "scene/world/BlankTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/control/Button.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/CrossServerMoveCityPopUpView.h"
#include "scene/world/TileActions.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"

namespace
{
constexpr int firstInvitingRank = 3;
constexpr int firstCommandingRank = 4;
constexpr int pickMemberToInvite = 1;
} // namespace

bool BlankTile::init()
{
    NewBaseTileInfo::init(false, false);
    m_title->setString(localText(m_cityInfo->terrainName));
    if (m_cityInfo->cityType == WorldCityType::fogged)
        addFogButton();
    else
        addButtons();
    // Works on buttons by place, so it has to follow their creation.
    setBtnState();
    addToParent();
    return true;
}

void BlankTile::addButtons()
{
    // In another kingdom moving there is the only choice, and it takes the first place.
    if (!WorldController::isInSelfServer(m_cityInfo->serverId))
    {
        setButtonCount(1);
        return setButton(1, "108719", TileButtonTeleport, &BlankTile::onClickTeleport);
    }

    const GlobalData* game = GlobalData::shared();
    // Rank 0 stands for a player without an alliance and lies below both thresholds.
    const int rank = game->playerInfo.isInAlliance() ? AllianceInfo::own().rank : 0;
    const bool invites = rank >= firstInvitingRank;
    // Takes the prominent place away from inviting: it needs rank 4, a running fight between
    // kingdoms and a current server above the ordinary ones.
    const bool commandsBattle = rank >= firstCommandingRank && game->crossKingdomFight &&
                                game->playerInfo.currentServerId > lastOrdinaryKingdom;
    // On the alliance's own ground inviting takes the prominent place.
    const bool invitesFirst = invites && !commandsBattle && m_cityInfo->holdZoneInfo.isSelfHolded();
    const bool hasTreasure =
        WorldTaskController::getInstance()->getTreasurePointIndex() == m_cityInfo->cityIndex;

    setButtonCount(invites ? 3 : 2);
    // Marching and inviting trade places while teleporting stays at 2. A player of rank 3 on his
    // alliance's ground gets marching at 1 and inviting at 3; elsewhere it is marching at 3 and
    // inviting at 1. Below rank 3 only places 3 and 2 are set.
    setButton(invitesFirst ? 1 : 3, hasTreasure ? "133136" : "108797",
              hasTreasure ? TileButtonTreasure : TileButtonOccupy, &BlankTile::onClickOccupy);
    setButton(2, "108719", TileButtonTeleport, &BlankTile::onClickTeleport);
    if (invites)
        setButton(invitesFirst ? 3 : 1, "115285", TileButtonInviteTeleport,
                  &BlankTile::onClickInviteTeleport);
}

void BlankTile::addFogButton()
{
    setButtonCount(1);
    setButton(1, m_cityInfo->denseFog.isSelfClearing() ? "108572" : "10005036", TileButtonClearFog,
              &BlankTile::onClickClearDenseFog);
}

void BlankTile::setBtnState()
{
    // In the player's own kingdom marching stands at 3 or 1, depending on addButtons, so both
    // places are disabled and teleporting at 2 is left alone.
    if (canOccupy())
        return;
    setButtonEnable(3, false);
    setButtonEnable(1, false);
}

bool BlankTile::canOccupy() const
{
    const WorldCityInfo& tile = *m_cityInfo;
    // Terrain matters only for the empty type: a tile of another type passes whatever its terrain.
    return tile.cityType != WorldCityType::empty ||
           (tile.terrainType != "stop" && tile.terrainType != "neutrally");
}

BaseTileInfo* BlankTile::getFavoriteView()
{
    return AddFavorite::create(getTileIndex(), localText(m_cityInfo->terrainName), FavoriteType::plain);
}

// Handlers

void BlankTile::onClickTeleport(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    const bool isAtHome = WorldController::isInSelfServer(m_cityInfo->serverId);
    const bool isNewcomer = MoveCityPopUpView::isNewcomer();
    // The area is checked first, so a newcomer gets this text both at home and abroad. After it
    // only the distance counts: abroad, a player who is no newcomer is turned away, and at home
    // everyone goes on.
    if (isNewcomer && WorldController::isInFresherForbidenArea(m_cityInfo->cityIndex, false))
        return CCCommonUtils::flyText(localText(isAtHome ? "108878" : "104948"));
    if (!isAtHome && !isNewcomer)
        return hint("108751");

    openPopup(isAtHome ? MoveCityPopUpView::create(MoveCityType::city, 0)
                       : CrossServerMoveCityPopUpView::create());
    closeThis();
}

void BlankTile::onClickOccupy(RefObject* sender, unsigned /*event*/)
{
    playConfirm();
    // Checked here too, so the rule does not depend on the state of the button.
    if (!canOccupy())
        return hint("108799");
    // One tap is enough; a second could open the march twice before the ring is gone.
    if (auto* button = dynamic_cast<Button*>(sender))
        button->setEnabled(false);
    noteFightIntent(*m_cityInfo);
    WorldController::getInstance()->openMarchDeploy(getTileIndex(), 0);
    closeThis();
}

void BlankTile::onClickInviteTeleport(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // The member list is not told about the tile, so the index is left with the manager before the
    // list opens.
    AllianceManager::getInstance()->invitePointIndex = m_cityInfo->cityIndex;
    openPanel(AllianceInfoMembersView::create(AllianceInfo::own().uid, false, pickMemberToInvite));
    closeThis();
}

void BlankTile::onClickClearDenseFog(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    // Fog that the player is already clearing means calling the march home, which has to be
    // confirmed first. Otherwise a new march for clearing is prepared.
    if (m_cityInfo->denseFog.isSelfClearing())
        YesNoDialog::show(localText("110098"), VoidCallback::create(this, &BlankTile::onClearDenseGoHome));
    else
        WorldController::getInstance()->openMarchDeploy(getTileIndex(), 0, 0, MarchMethodType::clearFog);
    closeThis();
}

void BlankTile::onClearDenseGoHome()
{
    // Looks for the player's own clearing march to this very tile and stops at the first. One
    // without an id ends the search as well, with nothing recalled.
    for (const auto& [key, march] : WorldController::getInstance()->marchInfo)
    {
        if (!march.isOwn() || march.marchType != MarchMethodType::clearFog ||
            march.endPointIndex != m_cityInfo->cityIndex)
            continue;
        if (!march.uuid.empty())
            recallMarch(march.uuid);
        return;
    }
}
