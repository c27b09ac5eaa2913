/*
 * Shows screens that are drawn by a downloaded pack of scripts. The begin step fetchPack makes the
 * server offer the pack, logs in again and waits until the client holds a valid copy; the pages
 * rely on that and check nothing themselves. Some pages go on from the opened screen by touching a
 * member of its script layout through touchIn, and one has the server push a chat message instead
 * of opening anything.
 */
#include "album/Album.h"

#include "controller/ActivityController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "engine/script/ScriptLayout.h"
#include "kit/Find.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/ActivityView.h"
#include "view/popup/offers/RechargeACTVCell.h"

// What the scripts of the downloadable pack show: `shell/server/scripts/`.
namespace
{
constexpr const char* feastId = "9012";

bool isPackHere()
{
    // Null until the server has offered the pack. Being offered is not enough: the check that
    // takes the md5 must pass too.
    const GoldExchangeItem* feast = GoldExchangeController::findPack(feastId);
    return feast && LuaController::getInstance()->checkLuaValid(feast->popup_image, feast->md5, feast->type);
}

/** The server offers its scripts from the next log-in on. */
void fetchPack(Album& a)
{
    Server::tell(R"({"do": "packs", "offered": true})");
    a.logInAgain();
    // At most 100 waits of 100 ms, so ten seconds, and fewer as soon as the pack is there.
    for (int i = 0; i < 100 && !isPackHere(); ++i)
        a.pass(100ms);
    ASSERT_TRUE(isPackHere());
    // Not null here, as the assertion above has just found the pack.
    GoldExchangeController::findPack(feastId)->popup = 9;
}

/** In a page that the player has seen for a while. */
void touchIn(Album& a, const std::string& member)
{
    a.pass(1s);
    a.beginsHere();
    const auto* layout = findIn<ScriptLayout>(a.top());
    ASSERT_TRUE(layout) << member;
    a.touch(layout->getMember(member));
    a.pass(1s);
}

void openMarket(Album& a)
{
    a.openPanel<ActivityView>(ActivityController::getInstance()->getActObj("57004"));
    a.pass(1s);
}

const Album::Pages pages = {
    {"RechargeACTVCell script", [](Album& a) { a.open<RechargeACTVCell>(12); }},
    {"AllianceInviteView gift",
     [](Album& a)
     {
         a.open<RechargeACTVCell>(12);
         touchIn(a, "m_giftBtn");
     }},
    {"GoldExchangeMoreListView script",
     [](Album& a)
     {
         a.open<RechargeACTVCell>(12);
         touchIn(a, "m_moreBtn");
     }},
    {"ActivityListView script", [](Album& a) { a.openPanel<ActivityListView>(); }},
    {"ActivityView script", openMarket},
    {"ActivityRwdView script",
     [](Album& a)
     {
         openMarket(a);
         touchIn(a, "m_rewardBtn");
     }},
    {"UIComponent script",
     [](Album&)
     {
         Server::tell(R"({"do": "push", "cmd": "push.chat", "params": {"senderUid": "ada", "type": 0,
             "senderName": "Ada", "post": 6, "msg": "Long live the king!", "seqId": 9}})");
     }},
};

const Album::Chapter chapter("scripts", pages, {.begin = fetchPack});
} // namespace
