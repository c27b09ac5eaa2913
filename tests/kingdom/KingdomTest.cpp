/*
 * Pushes and replies about the kingdom are fed to the client, and the checks compare the notices,
 * hints and dialogs with the state they leave in the player's data, the server list and the
 * marches. News is told as a table of pushes with their expected notices, and refusals as a table
 * of commands with their expected way of showing. Within a test the pushes work on the same world,
 * so later ones build on earlier ones.
 */
#include "kit/Notices.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "engine/node/Scene.h"

using testing::ElementsAre;

namespace
{
class Kingdom : public World
{
protected:
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    /** The notice that the push brings; "" for none. */
    std::string announce(const std::string& key, const std::string& members)
    {
        // The notices are counted before and after the push. Without the comparison, a push that
        // brings none would seem to repeat the last one. The members are given without the outer
        // braces, which are added here.
        const size_t before = rollingNotices(logged()).size();
        push("push.kingdom." + key, "{" + members + "}");
        const std::vector<std::string> notices = rollingNotices(logged());
        return notices.size() > before ? notices.back() : "";
    }
};
} // namespace

TEST_F(Kingdom, NewsOfTheThroneNameWhomTheyConcern)
{
    // The rows run in this order on one world, and the checks at the end rely on it: server 2 is
    // first named N and then M. For the countdown, 100000 gives "2" and 80000 gives "1", which
    // fits seconds rounded up to days of 86400; 0 gives no notice.
    const struct
    {
        const char* key;
        const char* members;
        std::string notice;
    } news[] = {
        {"king", R"("serverId": 1, "kingName": "K", "allianceName": "A")", localText("110009", {"A", "K"})},
        {"king", R"("serverId": 1, "kingName": "K")", localText("110010", {"K"})},
        {"king", R"("serverId": 2, "kingName": "K", "kingdomName": "N", "allianceName": "A")",
         localText("110012", {"K", "N"})},
        {"name", R"("serverId": 1, "kingName": "K", "name": "N")", localText("110011", {"K", "N"})},
        {"name", R"("serverId": 2, "kingName": "K", "name": "M")", "King K has renamed Kingdom#2 to M."},
        {"banner", R"("kingName": "K", "banner": "FR")", localText("110102", {"K"})},
        {"res", R"("kingName": "K", "resType": 2)", localText("110114", {"K", "Iron", "Iron"})},
        {"throne.pic", R"("kingName": "K")", localText("110103", {"K"})},
        {"throne.owner", R"("name": "P", "allianceName": "A")", localText("110005", {"A"})},
        {"throne.owner", R"("name": "P")", localText("110006", {"P"})},
        {"throne.owner.countdown", R"("allianceName": "A", "countdown": 100000)",
         localText("110007", {"A", "2"})},
        {"throne.owner.countdown", R"("name": "P", "countdown": 80000)", localText("110008", {"P", "1"})},
        {"throne.owner.countdown", R"("name": "P", "countdown": 0)", ""},
        {"winner", R"("allianceId": "oak", "allianceName": "A", "relinquishEndTime": 9000)",
         localText("110096", {"A"})},
        {"winner", R"("allianceId": "elm", "name": "P", "relinquishEndTime": 1)", localText("110097", {"P"})},
        {"winner", R"("allianceId": "")", ""},
    };
    // The list holds servers 2 and 3 but not the player's own, 1. The news must change server 2
    // and leave 3 empty.
    world->serverList.resize(2);
    world->serverList[0].id = 2;
    world->serverList[1].id = 3;
    for (const auto& each : news)
        EXPECT_EQ(announce(each.key, each.members), each.notice) << each.key << " " << each.members;
    const ServerListInfo& theirs = world->serverList[0];
    // The three fields are joined: name M, king K, banner FR. The banner's news has no serverId,
    // yet it ends up at the server whose king is K.
    EXPECT_EQ(theirs.name + theirs.kingName + theirs.banner, "MKFR");
    const ServerListInfo& another = world->serverList[1];
    EXPECT_EQ(another.name + another.kingName + another.banner, "");
    // The 9000 came with the win of "oak". The later win of "elm" brings 1 and must not replace
    // it.
    EXPECT_EQ(player().relinquishEndTime, 9000);
}

TEST_F(Kingdom, TheNewsOfABannerRollsByWithItsFlag)
{
    announce("banner", R"("kingName": "K", "banner": "FR")");
    // The notice needs time to roll into view before its flag can be counted.
    pass(4s);
    picture("NewBanner");
    EXPECT_EQ(spritesShownIn(scene(), "FR.png").size(), 1u);
}

TEST_F(Kingdom, AnOfficeGoesToItsHolderAndHisMarchesAndIsTakenAgain)
{
    constexpr int buildingSpeed = 68;
    MarchInfo& ours = march("a", R"("o": "Ada")");
    MarchInfo& theirs = march("b", R"("o": "Bo", "oType": 2)");
    // The mark is cleared so that only the pushes below can set it again.
    ours.needRedraw = false;
    EXPECT_EQ(announce("officer.add",
                       R"("o": "Ada", "officer": 216000, "relinquishEndTime": 5, "relinquishFlag": 1)"),
              "");
    // The second office replaces the first. This push has neither flag nor end time, so the values
    // from the first one are expected to remain.
    EXPECT_EQ(announce("officer.add", R"("o": "Ada", "officer": 216003)"),
              localText("110079", {"Ada", "Master Builder"}));
    EXPECT_EQ(announce("officer.add", R"("o": "Bo", "officer": 216009)"),
              localText("110080", {"Bo", "Jester"}));
    EXPECT_EQ(CCCommonUtils::getOfficerValueByNum(buildingSpeed), 10);
    EXPECT_TRUE(player().relinquishFlag);
    EXPECT_EQ(player().relinquishEndTime, 5);
    EXPECT_EQ(ours.officer, "216003");
    EXPECT_TRUE(ours.needRedraw);

    // The march is matched by the name Ada, the player by his uid. With a foreign uid the march
    // loses its office and the player keeps his.
    announce("officer.cls", R"("o": "Ada", "uid": "another")");
    EXPECT_EQ(ours.officer, "");
    EXPECT_EQ(player().officer, "216003");
    // Here the uid is the player's own, and it alone is enough. Bo's march is left as it was.
    announce("officer.cls", R"("uid": "ada")");
    EXPECT_EQ(player().officer, "");
    EXPECT_EQ(theirs.officer, "216009");
}

TEST_F(Kingdom, EachRequestShowsItsRefusalInItsOwnWay)
{
    enum Told
    {
        silently,
        inDialog,
        inHint
    };
    const struct
    {
        CommandBase* command;
        Told told;
        // Tells whether the refusal reaches the command's callback; those that show a hint don't
        // call back.
        bool callsBack;
    } requests[] = {
        {new KingdomOfficersCommand(), silently, true},
        {new KingdomExecCommand(), inDialog, true},
        {new KingdomKingChooseCommand("bo"), silently, true},
        {new KingdomCheckNameCommand("Oakmere"), silently, true},
        {new KingdomBannerCommand(), silently, true},
        {new KingsGiftGetInfoCommand(), inHint, false},
        {new KingsGiftPostCommand("bo", "12", "Bo", "Chest"), inHint, false},
        {new GetKingsGiftHistoryCommand(), inHint, false},
        {new GetFightOfKingRecord(1, 2), inDialog, true},
    };
    for (const auto& each : requests)
    {
        // The key is copied out first, because it is still needed after the command has been
        // handed over.
        const std::string key = each.command->getCommand();
        SCOPED_TRACE(key);
        const auto outcome = CommandOutcome::of(each.command);
        reply(key, R"({"errorCode": "102197"})");
        EXPECT_EQ(!outcome->codes.empty(), each.callsBack);
        // Only the record of fights passes data along with its refusal.
        EXPECT_EQ(bool(outcome->data), key == "Get.FightOfKing.Record");
        // Hints and dialogs are both checked for every request, so one that shows its refusal in
        // the wrong way, or in two ways, is noticed.
        EXPECT_EQ(takeHints(), each.told == inHint ? localText("102197") : "");
        EXPECT_EQ(!takeDialog().empty(), each.told == inDialog);
    }
}

TEST_F(Kingdom, AGiftIsConfirmedOrItsReceiverNamed)
{
    auto outcome = CommandOutcome::of(new KingsGiftPostCommand("bo", "12", "Bo", "Chest"));
    reply("Send.King.Present", R"({"errorCode": "110117"})");
    // The receiver's name comes from the command itself, as the reply has nothing but the code.
    EXPECT_EQ(takeHints(), "Bo has already had a gift from the king.");

    outcome = CommandOutcome::of(new KingsGiftPostCommand("cy", "12", "Cy", "Chest"));
    reply("Send.King.Present", "{}");
    EXPECT_EQ(takeHints(), localText("110131"));
    EXPECT_THAT(outcome->codes, ElementsAre(NetResult::success));
    // The id is handed over as the text "12" but must be sent as a number. The last request is
    // looked at, since the refused one was sent before it.
    EXPECT_TRUE(
        JsonItem::isNumber(JsonItem::getItem(server.sent("Send.King.Present").back().json(), "presentId")));
}
