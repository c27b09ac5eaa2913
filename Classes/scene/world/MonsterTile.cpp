/*
 * Sets up the buttons round a monster camp and answers them. On the player's own server there are
 * details and explore, joined by a siege button while such an event is listed; on other servers
 * there are only details. findSiege is asked when the ring is built and again when the button is
 * pressed, as the event may have left the list by then.
 */
#include "scene/world/MonsterTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/ActivityEventObj.h"
#include "model/GlobalData.h"
#include "scene/world/AddFavorite.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/dialogs/TipsWithPicView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/events/AllianceActivityView.h"

namespace
{
/** Null when none is listed. */
ActivityEventObj* findSiege()
{
    if (const ValueArray* events = ActivityController::getInstance()->m_eventList)
        for (RefObject* entry : *events)
        {
            // Entries of another class come out as null and are skipped; the first siege wins.
            auto* event = dynamic_cast<ActivityEventObj*>(entry);
            if (event && event->type == ActivityEventObj::monsterSiege)
                return event;
        }
    return nullptr;
}
} // namespace

bool MonsterTile::init()
{
    NewBaseTileInfo::init(false, false);
    m_title->setString(localText(m_cityInfo->terrainName));
    if (WorldController::isInSelfServer(m_cityInfo->serverId))
    {
        const bool isSiegeListed = findSiege();
        setButtonCount(isSiegeListed ? 3 : 2);
        if (isSiegeListed)
        {
            setButton(1, "133003", TileButtonMonsterSiege, &MonsterTile::onAllianceActClick);
            adjustBackSize(1);
        }
        // These two keep places 2 and 3 whether or not the siege button takes place 1.
        setButton(2, "108730", TileButtonDetails, &MonsterTile::onInfoClick);
        setButton(3, "108731", TileButtonExplore, &MonsterTile::onClickOccupy);
    }
    else
    {
        setButtonCount(1);
        setButton(1, "108730", TileButtonDetails, &MonsterTile::onInfoClick);
    }
    addToParent();
    return true;
}

BaseTileInfo* MonsterTile::getFavoriteView()
{
    return AddFavorite::create(getTileIndex(), localText(m_cityInfo->terrainName), FavoriteType::plain);
}

void MonsterTile::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsWithPicView::create("Monster"));
    closeThis();
}

void MonsterTile::onClickOccupy(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::flyHint("", "", localText("102192"), 3, 0, true);
}

void MonsterTile::onAllianceActClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Players without an alliance are asked whether they want to join one, and yes leads to
    // yesFun. For members the event opens if it is still listed.
    if (!player().isInAlliance())
        YesNoDialog::showVariableTitle(localText("133032"), VoidCallback::create(this, &MonsterTile::yesFun),
                                       localText("115001"));
    else if (ActivityEventObj* siege = findSiege())
        openPopup(AllianceActivityView::create(siege));
    // Closes the ring in each case, even when the event has gone and nothing was opened.
    closeThis();
}

void MonsterTile::yesFun()
{
    // Runs from the dialog, after the ring was told to close, so it uses none of the ring's state.
    openPanel(JoinAllianceView::create(11));
}
