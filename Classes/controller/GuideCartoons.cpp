/*
 * Plays the shows that a step names in its "cartoon" column. playCartoon builds a short-lived
 * Cartoons object, which looks the name up in a table, checks that the city or the map is there if
 * the entry asks for it, and calls the entry's method. The methods start something in the scene or
 * post a notification, often under a cover from the controller. Some settle when the step ends, by
 * a delay to next or by a notification that comes back to checkUserAction; others leave that open.
 */
#include "controller/GuideController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"
#include "view/guide/GuideView.h"

#include <algorithm>
#include <string_view>

// The shows that a step of the tutorial plays in the city or on the map.

class GuideController::Cartoons
{
public:
    explicit Cartoons(GuideController& guide) : m_guide(guide) {}
    void play(const std::string& name);

private:
    // Methods of entries with a place use m_city or m_map without a test, because play has made
    // it; the others must test the pointer themselves.
    struct Cartoon
    {
        std::string_view name;
        void (Cartoons::*play)(const std::string& name);
        enum
        {
            anywhere,
            inCity,
            onMap
        } place = anywhere; // elsewhere nothing happens
    };
    static const Cartoon all[];

    void beginBattle(const std::string& name);
    void sendTroops(const std::string& name);
    void bringTroopsBack(const std::string& name);
    void showVehicle(const std::string& name);
    void harvest(const std::string& name);
    void lookAtRadar(const std::string& name);
    void goBackToCity(const std::string& name);
    void showReinforcements(const std::string& name);
    void letTroopsIn(const std::string& name);
    void lookAtCargo(const std::string& name);
    void followMarch(const std::string& name);
    void followZombies(const std::string& name);
    void leaveZombies(const std::string& name);
    void sendCommander(const std::string& name);

    void coverForShow();

    GuideController& m_guide;
    // City and map are looked up when the object is made, and either may be null. The object lives
    // for a single call of play and doesn't keep them longer.
    ImperialScene* const m_city = shownCity();
    WorldMapView* const m_map = WorldMapView::instance();
};

// An entry without a third value gets Cartoon::anywhere from the default.
const GuideController::Cartoons::Cartoon GuideController::Cartoons::all[] = {
    {"begin1", &Cartoons::beginBattle},
    {"begin2", &Cartoons::beginBattle},
    {"begin3", &Cartoons::beginBattle},
    {"begin4", &Cartoons::beginBattle},
    {"songbing1", &Cartoons::sendTroops},
    {"songbing2", &Cartoons::bringTroopsBack, Cartoon::inCity},
    {"tank_appear", &Cartoons::showVehicle},
    {"ka_appear", &Cartoons::showVehicle},
    {"fengshou1", &Cartoons::harvest},
    {"moveto_radar", &Cartoons::lookAtRadar, Cartoon::inCity},
    {"backto_city", &Cartoons::goBackToCity},
    {"backup_troops", &Cartoons::showReinforcements, Cartoon::inCity},
    {"backup_troops2", &Cartoons::letTroopsIn, Cartoon::inCity},
    {"get_cargo", &Cartoons::lookAtCargo},
    {"followmarch", &Cartoons::followMarch},
    {"watchZombie", &Cartoons::followZombies},
    {"watchZombieEnd", &Cartoons::leaveZombies, Cartoon::onMap},
    {"CommanderShow", &Cartoons::sendCommander, Cartoon::inCity}};

void GuideController::playCartoon(const std::string& name)
{
    Cartoons(*this).play(name);
}

void GuideController::Cartoons::play(const std::string& name)
{
    const Cartoon* cartoon = std::ranges::find(all, name, &Cartoon::name);
    // doGuide passes on the column even when it is empty; a name that isn't in the table does
    // nothing.
    if (cartoon == std::end(all) || (cartoon->place == Cartoon::inCity && !m_city) ||
        (cartoon->place == Cartoon::onMap && !m_map))
        return;
    (this->*cartoon->play)(name);
}

/** The screen isn't given back after the usual time. */
void GuideController::Cartoons::coverForShow()
{
    m_guide.coverScreen();
    // Drops the timer that doGuide sets for a step without texts; watchCover goes on counting.
    m_guide.unschedule(&GuideController::clearLock);
}

void GuideController::Cartoons::beginBattle(const std::string& name)
{
    coverForShow();
    // coverForShow has removed the old timer, so this one decides: 1 s for begin2, 10 s for the
    // others. clearLock stops it after the first run.
    m_guide.schedule(&GuideController::clearLock, name == "begin2" ? 1 : 10);
    post("guide_" + name);
}

void GuideController::Cartoons::sendTroops(const std::string& /*name*/)
{
    // The map is optional here: without it the guide data are still added and the step ends after
    // 5 s.
    if (m_map)
        m_map->gotoTilePoint(WorldController::getInstance()->selfCityPoint, player().serverId, false);
    WorldController::getInstance()->addGuideData();
    m_guide.coverScreen();
    m_guide.nextAfter(5);
}

void GuideController::Cartoons::bringTroopsBack(const std::string& /*name*/)
{
    m_city->playGuideTroopsReturn();
    m_guide.coverScreen();
    m_guide.nextAfter(4);
}

void GuideController::Cartoons::showVehicle(const std::string& name)
{
    m_guide.coverScreen();
    if (name == "ka_appear")
        UserDefaults::shared()->setText("GuideLockClick", "Lock");
    post(name);
}

void GuideController::Cartoons::harvest(const std::string& /*name*/)
{
    // In the city the cover also swallows taps. Elsewhere the popups are closed and the map, if
    // there is one, is left; neither way sets a delay for next.
    if (m_city)
    {
        m_guide.coverScreen();
        m_guide.m_gView->m_swallowAll = true;
        m_guide.scheduleOnce(&GuideController::removeGuidView, 1);
        m_city->makeCanPlayArrowPoint();
        return;
    }
    PopupViewController::getInstance()->removeAllPopupView();
    if (m_map)
        m_map->leaveWorld();
}

void GuideController::Cartoons::lookAtRadar(const std::string& /*name*/)
{
    m_guide.coverScreen();
    m_city->moveToWatchTowerCrash();
    m_guide.nextAfter(1);
}

void GuideController::Cartoons::goBackToCity(const std::string& name)
{
    m_guide.coverScreen();
    // checkUserAction compares this text with the step's "cartoon" column, finds the same name and
    // calls next, so the step ends through its own notification.
    post(guideIndexChange, name);
}

void GuideController::Cartoons::showReinforcements(const std::string& /*name*/)
{
    m_guide.coverScreen();
    m_guide.scheduleOnce(&GuideController::removeGuidView, 3);
    m_city->showBackupTroopCartoon();
}

void GuideController::Cartoons::letTroopsIn(const std::string& /*name*/)
{
    m_guide.coverScreen();
    m_city->troopsEnterCity();
}

void GuideController::Cartoons::lookAtCargo(const std::string& /*name*/)
{
    if (m_city)
    {
        m_city->onMoveToPos(2618, 1143, 2, 0.5f, 1, true);
        PopupViewController::getInstance()->removeAllPopupView();
    }
    // Set without the city too, or the tutorial would stand still here.
    m_guide.nextAfter(0.6f);
}

void GuideController::Cartoons::followMarch(const std::string& /*name*/)
{
    // Sets no delay, so the step lasts until something else calls next or setGuide.
    coverForShow();
}

void GuideController::Cartoons::followZombies(const std::string& /*name*/)
{
    m_guide.coverScreen();
    // coverScreen has to come first, as it makes the view that this line uses.
    m_guide.m_gView->m_swallowAll = true;
    if (m_map)
        m_map->autoFollowZombieMarch();
    m_guide.nextAfter(2);
    UserDefaults::shared()->setText("guideHuntMonster", "1");
}

void GuideController::Cartoons::leaveZombies(const std::string& name)
{
    m_map->removeFollowZombieMarch();
    // Ends the step the way goBackToCity does.
    post(guideIndexChange, name);
}

/** The drill ground's commander walks off his place. */
void GuideController::Cartoons::sendCommander(const std::string& /*name*/)
{
    // Without a drill ground the walk is left out, but the camera still moves and next still comes
    // after 2.2 s.
    if (auto* ground = dynamic_cast<FunBuild*>(m_city->getBuildById(FunBuildController::drillGround)))
    {
        SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_cammander1.plist");
        ground->ifShowCommand(false);
        ground->ifShowWalkCommand(true);
        ground->playTimeline("Loop");
        ground->unLockShowDrillCommander();
    }
    m_guide.nextAfter(2.2f);
    m_city->setUnMoveScence(false);
    m_city->onMoveToBuild(FunBuildController::drillGround, 1.5f, 1, false);
}
