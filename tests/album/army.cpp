/*
 * Shows how soldiers are trained, healed, dismissed and sent out, and what the watchtower tells of
 * enemies on their way. Most pages look up a building by its type and create the view for it. Some
 * first change the shared data that the view reads: the end of a training, the wounded, or the
 * enemies, which are fed in as if the server had announced them. The last page plays in the world
 * and lets its controller open the march.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "controller/EnemyInfoController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "model/ArmyInfo.h"
#include "model/FunBuildInfo.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/EnemyInfoMoreView.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/army/HealthingView.h"
#include "view/popup/army/MakingSoldierView.h"
#include "view/popup/army/MarchFormationView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/army/ProductionSoldiersView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/SoldierInfoView.h"
#include "view/popup/army/TroopsView.h"
#include "view/popup/army/WatchtowerView.h"

namespace
{
// These four are types, not keys of buildings: they go through Album::building, which finds the
// player's first building of that type.
constexpr int barracks = 423;
constexpr int workshop = 416;
constexpr int hospital = 411;
constexpr int tower = 417;

// The pointer leads into the shared map, so what a page changes through it is what the views read.
// An unknown id makes at() throw.
ArmyInfo* soldiers(const char* id)
{
    return &GlobalData::shared()->armyMap.at(id);
}

/** Arrives in ten minutes. */
void comes(const std::string& uuid, int type, const std::string& members)
{
    // The factor is a long long because the milliseconds since 1970 do not fit into 32 bits.
    const long long now = serverTime() * 1000LL;
    // The question marks take uuid, type, now and the arrival in this order, and the dots at the
    // end take members, which is a piece of JSON without braces. With now at 1,000,000 the arrival
    // would be 1,600,000.
    EnemyInfoController::getInstance()->pushEnemyData(
        serverData(json(R"({"uuid": ?, "type": ?, "defType": 1, "marchTime": 900000,
            "xy": 609326, "attXy": 609326, "defXy": 612931, "createTime": ?, "arrivalTime": ?, ...})",
                        uuid, type, now, now + 600'000, members)));
}

/** Their details need a high tower. */
void enemiesCome()
{
    // Comes before the check below, so that the tower is raised at each call, even when the
    // enemies are there already.
    GlobalData::shared()->buildingMap.at(Album::building(tower)).paras[1] =
        "1;2;3;4;5;6;7;8;9;10;11;12;13;14";
    // Three pages call this, and several may run in the same log-in. The enemies are added only to
    // an empty list, so none appears twice.
    if (!EnemyInfoController::getInstance()->m_enemyInfos.empty())
        return;
    // The total agrees with the soldiers listed: 1600 and 850 make 2450. The uuid and the type 0
    // return in the page that opens this attack, and have to match.
    comes("attack", 0, R"("uid": "1000044", "name": "Grumble", "abbr": "WLF", "pic": "g015", "level": 14,
        "totalTroops": 2450, "power": 61300,
        "soldiers": [{"armyId": "107001", "count": 1600}, {"armyId": "107100", "count": 850}],
        "science": [{"id": 731000, "level": 2}, {"id": 750000, "level": 4}])");
    comes("scouts", 1, R"("uid": "1000045", "name": "Bran the Cautious", "pic": "g044", "level": 9)");
    // Leader and companion each have a total of their own, 900 for Hugo and 1200 for Ilse; the
    // leader's does not include hers.
    comes("rally", 4, R"("uid": "1000046", "name": "Hugo", "abbr": "WLF", "pic": "g008", "level": 17,
        "totalTroops": 900, "soldiers": [{"armyId": "107101", "count": 900}],
        "team": [{"name": "Ilse", "level": 11, "pic": "g008", "totalTroops": 1200,
            "soldiers": [{"armyId": "107201", "count": 1200}]}])");
}

const Album::Pages pages = {
    {"ProductionSoldiersView_New",
     [](Album& a) { a.openPanel<ProductionSoldiersView_New>(a.building(424)); }},
    {"ProductionSoldiersView_New traps",
     [](Album& a) { a.openPanel<ProductionSoldiersView_New>(a.building(workshop)); }},
    {"ProductionSoldiersView", [](Album& a) { a.openPanel<ProductionSoldiersView>(a.building(workshop)); }},
    {"ProductionSoldiersView soldiers",
     [](Album& a) { a.openPanel<ProductionSoldiersView>(a.building(barracks)); }},
    {"MakingSoldierView",
     [](Album& a)
     {
         // The soldiers' record must say when they are done before the view is created: nine
         // minutes from now, so that the training is seen under way.
         soldiers("107000")->finishTime = worldTime() + 540;
         a.openPanel<MakingSoldierView>("107000", QueueController::getInstance()->getQueueQidByUuid("q3"),
                                        a.building(barracks));
     }},
    {"SoldierInfoView",
     [](Album& a)
     {
         a.openPanel<ProductionSoldiersView>(a.building(barracks)); // has loaded the soldiers' pictures
         a.openPanel<SoldierInfoView>(soldiers("107001"), a.building(barracks));
     }},
    {"FireSoldierView",
     [](Album&)
     {
         // Added by hand, because open passes its arguments to create and has no place for these
         // two flags.
         PopupViewController::getInstance()->addPopupView(FireSoldierView::create(soldiers("107001")), false,
                                                          false);
     }},
    {"TroopsView", [](Album& a) { a.openPanel<TroopsView>(0); }},
    {"NewTroopsView", [](Album& a) { a.openPanel<NewTroopsView>(); }},
    {"MarchFormationView", [](Album& a) { a.openPanel<MarchFormationView>(1); }},
    {"CityDefenseView", [](Album& a) { a.openPanel<CityDefenseView>(a.building(400)); }},
    {"BuildingHospitalPopUpView", [](Album& a)
     { a.openPanel<BuildingHospitalPopUpView>(GlobalData::shared()->buildingMap.at(a.building(hospital))); }},
    {"HealthingView",
     [](Album& a)
     {
         FunBuildInfo& building = GlobalData::shared()->buildingMap.at(a.building(hospital));
         Node* wounded = a.openPanel<BuildingHospitalPopUpView>(building);
         a.pass(1s);
         // The healing is ordered from the hospital's own window, as a player would do it, and
         // only after a second's wait does the view of the healing open for the same building.
         a.tap(wounded, "m_healthBtn");
         a.wait(1s);
         a.openPanel<HealthingView>(a.building(hospital));
     }},
    {"WatchtowerView",
     [](Album& a)
     {
         enemiesCome();
         a.openPanel<WatchtowerView>(a.building(tower));
     }},
    {"NewEnemyInfoMoreView",
     [](Album& a)
     {
         enemiesCome();
         a.openPanel<NewEnemyInfoMoreView>("attack", a.building(tower), 0);
     }},
    {"NewEnemyInfoMoreView rally",
     [](Album& a)
     {
         enemiesCome();
         a.openPanel<NewEnemyInfoMoreView>("rally", a.building(tower), 4);
     }},
    {"EnemyInfoMoreView", [](Album& a) { a.openPanel<EnemyInfoMoreView>(0, a.building(tower)); }},
    {"BattleView",
     [](Album&)
     {
         WorldController* world = WorldController::getInstance();
         // The controller turns the point into an index and opens the window itself, so nothing is
         // created here.
         world->openMarchDeploy(WorldController::getIndexByPoint({423, 511}), 0, 5000,
                                MarchMethodType::ordinary);
     },
     SceneController::sceneWorld},
};

const Album::Chapter chapter("army", pages);
} // namespace
