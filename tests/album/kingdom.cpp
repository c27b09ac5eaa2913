/*
 * Shows the kingdom's popups as its king sees them: offices held and vacant, the name, flag and
 * palace, mails and gifts. The chapter makes the player the king through the officer id at the
 * end. Some pages need more than one step: they open a panel and press one of its buttons, or lay
 * a second view over it.
 */
#include "album/Album.h"

#include "Net/command/KingdomCommands.h"
#include "kit/ServerData.h"
#include "model/OfficeInfo.h"
#include "view/popup/kingdom/CheckKingdomView.h"
#include "view/popup/kingdom/CountryChooseFlagView.h"
#include "view/popup/kingdom/GiftGiveHistoryView.h"
#include "view/popup/kingdom/KingChangePalaceView.h"
#include "view/popup/kingdom/KingdomAppointView.h"
#include "view/popup/kingdom/KingdomMailView.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/popup/kingdom/KingdomRemoveAppointView.h"
#include "view/popup/kingdom/KingsGiftView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"

namespace
{
/** As the king sees it; "{}" is a vacant one. */
void openOffice(Album& a, int id, const char* holder)
{
    const Offices offices = readOffices();
    OfficeInfo* office = findOffice(offices, id);
    // On failure this returns from openOffice, which therefore has to be void; an id that is not
    // among the offices opens nothing.
    ASSERT_TRUE(office);
    // Overrides the holder for this page, so the picture does not depend on who was appointed
    // before.
    takeHolder(*office, serverData(holder));
    // Comes first so that it lies beneath the view of the office.
    a.openPanel<ManagerKingdomView>();
    a.open<KingdomRemoveAppointView>(office, true);
}

const Album::Pages pages = {
    {"ManagerKingdomView", [](Album& a) { a.openPanel<ManagerKingdomView>(); }},
    {"KingdomRemoveAppointView held", [](Album& a)
     { openOffice(a, 216001, R"({"uid": "1000002", "name": "Mirela", "pic": "g008", "abbr": "OAK"})"); }},
    {"KingdomRemoveAppointView vacant", [](Album& a) { openOffice(a, 216002, "{}"); }},
    {"KingdomNameChangeView",
     [](Album& a)
     {
         auto* panel = a.openPanel<ManagerKingdomView>();
         // The panel gets a second to settle before its handler is called by name.
         a.pass(1s);
         a.press(panel, "onChangeNameClick");
     }},
    {"CountryChooseFlagView", [](Album& a) { a.openPanel<CountryChooseFlagView>(); }},
    {"KingChangePalaceView", [](Album& a) { a.openPanel<KingChangePalaceView>("301"); }},
    {"KingdomAppointView", [](Album& a) { a.openPanel<KingdomAppointView>("1000002", "Mirela"); }},
    {"KingdomMailView",
     [](Album& a) { a.openPanel<KingdomMailView>("g008_middle.png", "Oakenhold", "Maud"); }},
    {"KingsGiftView", [](Album& a) { a.openPanel<KingsGiftView>(); }},
    {"GiftGiveHistoryView",
     [](Album& a)
     {
         (new KingsGiftPostCommand("1000002", "1", "Mirela", "110201"))->sendAndRelease();
         (new KingsGiftPostCommand("1000044", "2", "Grumble", "110202"))->sendAndRelease();
         // Both gifts have to be sent before the history is opened, or they would be missing from
         // it.
         a.pass(6s); // until nothing tells of it any more
         a.press(a.openPanel<KingsGiftView>(), "onHistoryClick");
     }},
    {"CheckKingdomView", [](Album& a) { a.openPanel<CheckKingdomView>(0); }},
};

const Album::Chapter chapter("kingdom", pages, {.player = R"({"user": {"officer": "216000"}})"});
} // namespace
