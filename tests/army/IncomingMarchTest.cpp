/*
 * Puts one incoming march into the watch tower's data, opens the popup that describes it and
 * compares the texts on screen with what the tower reveals. reportMarch fills the shared
 * EnemyInfoController and look shows the result in a new popup, so the march must be reported
 * before a view is created for its uuid "e1". Expected texts are the labels joined by "|". Later
 * tests go the other way, from touches and server replies back to the controller's list, the
 * stored ignore list and the map.
 */
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "kit/Listener.h"
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "controller/EnemyInfoController.h"
#include "engine/files/UserDefaults.h"
#include "model/FunBuildInfo.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace
{
constexpr int tower = 417000005;
const std::string army = R"("totalTroops": 30, "soldiers": [{"armyId": "107000", "count": 30}],
    "science": [{"id": 731000, "level": 2}])";
// Continues the members of army; both are fragments without outer braces, because reportMarch
// splices them into an object.
const std::string rally = army + R"(, "team": [{"name": "Cid", "level": 7, "pic": "g008", "totalTroops": 12,
    "soldiers": [{"armyId": "107101", "count": 12}]}])";

/** Bob comes from (418, 507) to (430, 520), a quarter of his way done. */
void reportMarch(const std::string& reveals, int type, const std::string& members)
{
    GlobalData::shared()->buildingMap[tower].paras[1] = reveals;
    // A tile's index is y * 1201 + x + 1: 507 * 1201 + 418 + 1 = 609326 and 520 * 1201 + 430 + 1 =
    // 624951.
    EnemyInfoController::getInstance()->m_enemyInfos = {EnemyInfo(serverData(
        json(R"({"uuid": "e1", "uid": "700205", "name": "Bob", "abbr": "WLF", "level": 4, "pic": "g015",
        "marchTime": 440000, "attXy": 609326, "defXy": 624951, "type": ?, ...})",
             type, members)))};
    // The arrival is in seconds, marchTime in milliseconds: with 330 of 440 seconds left, 110 /
    // 440 = 0.25 of the way is done.
    EnemyInfoController::getInstance()->m_enemyInfos[0].arrivalTime = worldTime() + 330;
}

class IncomingMarch : public World
{
protected:
    NewEnemyInfoMoreView* look(const std::string& reveals, int type, const std::string& members)
    {
        closeAll();
        reportMarch(reveals, type, members);
        auto* view = NewEnemyInfoMoreView::create("e1", tower, type);
        PopupViewController::getInstance()->addPopupInView(view);
        pass(300ms);
        return view;
    }
};
} // namespace

TEST_F(IncomingMarch, TheListTellsWhatTheTowerReveals)
{
    const std::string monsters = R"("monsterCount": 1, "team": [{"monsterId": "700203",
        "soldiers": [{"id": "107000", "armyId": "107002", "count": 9}]}])";
    const std::string soldier = CCCommonUtils::getNameById("107000");
    // "4" gives only the sum, 30 + 12 = 42, while "5" also splits a rally by member. Monsters and
    // trade are listed although nothing is revealed, and a resource of amount 0 gets no line.
    const std::tuple<const char*, int, std::string, std::string> cases[] = {
        {"1;2;3", 0, army, ""},
        {"4", 4, rally, "Troops|42"},
        {"5", 0, army, "Troops|30"},
        {"5", 4, rally, "Troops|42|(WLF)Bob  Lv. 4|30|Cid  Lv. 7|12"},
        {"7", 0, army, "Troops|30|" + soldier},
        {"8", 0, army, "Troops|30|" + soldier + "|30"},
        {"8", 1, army, ""},
        {"9;10", 1, army, "Skills|Research|" + CCCommonUtils::getNameById("731000") + "|2"},
        {"", 8, monsters, "Troops|9|Stone Giant  Lv. 4|9|Soldiers|9"},
        {"", 3, R"("tradeRes": [{"t": 0, "v": 0}, {"t": 3, "v": 500}])", "Resources|500"}};
    for (const auto& [reveals, type, members, shown] : cases)
    {
        EXPECT_EQ(shownTexts(node(look(reveals, type, members), "m_infoList")), shown) << reveals;
        picture("Incoming_" + std::to_string(type) + "_" + std::string(reveals, 0, 1));
    }
}

TEST_F(IncomingMarch, TheArrivalIsToldByKindAndTarget)
{
    // Only the beginnings are compared, since the seconds after "00:05:" keep running down from
    // 330.
    const std::tuple<const char*, int, const char*, const char*> cases[] = {
        {"3", 4, R"("defType": 1)", "Attacks your city in 00:05:"},
        {"13", 7, R"("defType": 3)", "Coming to reinforce your gatherers"},
        {"3", 0, R"("defType": 20, "allianceId": "oak")", "Reaches the tower in 00:05:"},
        {"3", 0, R"("defType": 20, "allianceId": "elm")", "00:05:"},
        {"", 0, R"("defType": 14, "allianceId": "elm")", "Time of arrival unknown"},
        {"", 1, R"("defType": 14, "allianceId": "elm")", "Scouts are on their way"},
        {"", 8, R"("defType": 1)", "00:05:"},
        {"", 9, R"("defType": 1)", "Time of arrival unknown"}};
    for (const auto& [reveals, type, members, shown] : cases)
        EXPECT_THAT(shownTexts(node(look(reveals, type, members), "m_progressText")), StartsWith(shown));

    Node* view = look("3", 0, army);
    EXPECT_NEAR(node(view, "m_progress")->getScaleX(), 0.25f, 0.005f);
    EXPECT_EQ(shownTexts(node(view, "m_nodeEnemy")), "");
    // Has to listen before the march is removed: the popup then closes by itself and must announce
    // the change exactly once.
    Listener list({NewEnemyInfoMoreView::watchTowerChange});
    EnemyInfoController::getInstance()->m_enemyInfos.clear();
    pass(100ms);
    EXPECT_EQ(list.heard.size(), 1u);
    EXPECT_FALSE(top());
}

TEST_F(IncomingMarch, ItIsIgnoredOnceAndHelpCanBeSentHome)
{
    UserDefaults::shared()->setText("adaWTIgnoreList", "e0");
    // Two touches in each of two popups try to add "e1" four times. The second popup can know of
    // it only from what is stored, so the stored text is checked for duplicates, too.
    for (int visit = 0; visit < 2; ++visit)
    {
        Node* view = look("", 0, army);
        EXPECT_FALSE(node(view, "m_goHomeBtn")->isVisible());
        touch(node(view, "m_ignoreBtn"));
        touch(node(view, "m_ignoreBtn"));
    }
    EXPECT_EQ(UserDefaults::shared()->getText("adaWTIgnoreList"), "e0|e1");

    touch(node(look("1", 5, R"("teamId": "t7")"), "m_goHomeBtn"));
    EXPECT_EQ(server.sent("al.ref.return").at(0)["teamId"], "t7");
    // The march leaves the list as soon as the request is sent, before any answer; the refusal
    // below brings it back.
    EXPECT_TRUE(EnemyInfoController::getInstance()->m_enemyInfos.empty());
    server.replies("al.ref.return", R"({"errorCode": "E100000"})");
    pass(100ms);
    EXPECT_EQ(EnemyInfoController::getInstance()->m_enemyInfos.size(), 1u) << "a refused one is still coming";
}

using IncomingMarchOnMap = OnMap;

TEST_F(IncomingMarchOnMap, ItsCoordinatesLeadToTheTileOnceTheyAreRevealed)
{
    reportMarch("1", 0, army);
    // Without the target's coordinates being revealed, the touch must neither close the popup nor
    // move the map.
    touch(node(openPanel<NewEnemyInfoMoreView>("e1", tower, 0), "m_coordTextNode2"));
    ASSERT_EQ(popups(), 1);
    closeAll();

    reportMarch("1;2;3;8;9", 4, rally + R"(, "defType": 1)");
    auto* view = openPanel<NewEnemyInfoMoreView>("e1", tower, 4);
    EXPECT_THAT(shownTexts(view), HasSubstr("(WLF)Bob|Lv. 4| x:418, y:507|Rally| x:430, y:520"));
    touch(node(view, "m_coordTextNode2"));
    EXPECT_EQ(popups(), 0);
    EXPECT_NEAR(onScreen({430, 520}).x, 320, 10);
}
