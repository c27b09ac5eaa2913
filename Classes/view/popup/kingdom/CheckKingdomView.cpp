/*
 * Opens the rulers' panel at once and asks the server for the officers of the kingdom the player
 * is now in. The reply brings the kingdom's name, its offices and the king's portrait. Touches on
 * the gift area and on the king lead on to the gifts and the king's office, the gifts only in the
 * player's own kingdom.
 */
#include "view/popup/kingdom/CheckKingdomView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "model/PlayerInfo.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

CheckKingdomView* CheckKingdomView::create(int /*serverId*/)
{
    return createWith<CheckKingdomView>(&CheckKingdomView::init);
}

bool CheckKingdomView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    addBackground();
    useSheets(this, {307, 310});
    loadPanel("CheckKingdomView");
    setTitleName(localText("110021"));
    if (!player().isInSelfServer())
        m_giftNode->setVisible(false);
    const int raise = byScreen(690, 900);
    addScroll({{m_officalsNode, raise}, {m_servantNode, raise}}, byScreen(1050, 2100));
    addCells(false);
    touchesOnStage(this, 1, Swallow::no);

    auto* command = new KingdomOfficersCommand;
    command->putParam("serverId", player().currentServerId);
    request(this, command).then(&CheckKingdomView::getOfficersData);
    return true;
}

bool CheckKingdomView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return KingdomRulersView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_giftNode);
}

void CheckKingdomView::getOfficersData(ValueDict* reply)
{
    const std::string name = reply->getText("kingdomName");
    // A kingdom without a name goes by its number: server 27 shows as "#27".
    showKingdomName(name.empty() ? "#" + std::to_string(player().currentServerId) : name);
    takeOfficers(reply,
                 [this](const OfficeInfo& office, const ValueDict* /*entry*/)
                 {
                     if (office.id != OfficeInfo::king)
                         return;
                     showKing(office);
                     // A vacant throne still goes through showKing, but there is no portrait to
                     // show.
                     if (!office.holderUid.empty())
                         showPortrait(office.holderPic);
                 });
}

void CheckKingdomView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The home check is needed here besides the hidden gift node, because the touch is tested
    // against m_giftArea. Abroad, a touch there falls through to the test for the king.
    if (player().isInSelfServer() && isTouchInside(m_giftArea, touch))
    {
        playConfirm();
        openGifts();
    }
    else if (isTouchInside(m_kingNode, touch) && getKing())
    {
        playConfirm();
        openKingsOffice();
    }
}
