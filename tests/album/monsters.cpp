/*
 * Shows the popups about monsters: hunting them, their attack on the city, and the exploring of a
 * camp. The data comes from hand-written server messages that go through the usual controllers.
 * Times in them are counted from serverTime, so the countdowns look alike whenever the album runs;
 * it gives seconds and the messages want milliseconds, hence the factor 1000. The chapter stores
 * the report of a won hunt before its pages.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "controller/WorldController.h"
#include "view/popup/monsters/FieldMonsterView.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"
#include "view/popup/monsters/SeaMonsterView.h"
#include "view/popup/monsters/ZombieAttackWin.h"
#include "view/popup/monsters/ZombieAttack_new.h"

namespace
{
void monstersCome()
{
    // The wolves arrive 300 seconds from now. The LL makes the product 64 bits wide, since
    // milliseconds since 1970 do not fit into a long of 32 bits.
    EnemyInfoController::getInstance()->pushEnemyData(serverData(
        json(R"({"uuid": "z", "uid": "700401", "name": "Wolves", "type": 9, "pic": "tile_pop_icon21",
            "xy": 600500, "attXy": 610500, "zombieTotalPower": 12000, "arrivalTime": ?})",
             (serverTime() + 300) * 1000LL)));
}

/** The report of a hunt that was won. */
void reportHunt(Album&)
{
    MailController::getInstance()->addMail(
        serverData(
            R"({"uid": "hunts", "type": 18, "createTime": 2000000000000, "monster": [{"uid": "h1",
            "def": {"id": "700401", "mchp": 0, "mmhp": 100}, "att": {"exp": 1000},
            "rateReward": [{"type": 0, "value": 5000}, {"type": 3, "value": 1000},
                {"type": 7, "value": {"itemId": "200201", "count": 2, "rewardAdd": 3}}]}]})"),
        false, true, MailController::noDelay);
}

/** His troops are half through the camp. */
void explore(Album& a)
{
    const unsigned camp = WorldController::getIndexByPoint({426, 508});
    const long now = serverTime();
    // Links the march to the camp's tile before the view is created, so that it can find the
    // player's troops there.
    WorldController::getInstance()->selfMarchByTile[camp] = "m1";
    // Has to precede the view, whose request then stays open until the reply is given by hand
    // below.
    Server::holds("world.get.detail");
    PopupViewController::getInstance()->addPopupInView(MonsterAttackDetailView::create(camp), false);
    // The march started 600 seconds ago and ends in 600, so half of its 1200 seconds are over.
    // Item 200201 is found twice, with another one in between.
    a.server.replies("world.get.detail", json(R"({"point": ?, "st": ?, "et": ?, "erp": [
        {"t": 1, "itemId": "200201"}, {"t": 1, "itemId": "200301"}, {"t": 1, "itemId": "200201"}]})",
                                              camp, (now - 600) * 1000LL, (now + 600) * 1000LL));
}

const Album::Pages pages = {
    {"HuntMonsterView", [](Album& a) { a.openPanel<HuntMonsterView>(); }},
    {"SeaMonsterView", [](Album& a) { a.openPanel<SeaMonsterView>(); }},
    {"FieldMonsterView", [](Album& a) { a.open<FieldMonsterView>("700201"); }},
    {"ZombieAttackWin", [](Album& a) { a.open<ZombieAttackWin>(); }},
    {"ZombieAttack_new countdown",
     [](Album&)
     {
         // The attacker has to be known before the hint is called for, or there would be nothing
         // to count down to.
         monstersCome();
         ZombieAttack_new::static_FlyHint(1);
     }},
    {"ZombieAttack_new result", [](Album&) { ZombieAttack_new::static_FlyHint(0); }},
    {"MonsterAttackDetailView", explore, SceneController::sceneWorld},
};

const Album::Chapter chapter("monsters", pages, {.begin = reportHunt});
} // namespace
