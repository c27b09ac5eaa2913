#include "engine/base/Log.h"
#include "scene/cropscene/ImperialScene.h"

// What lives in the city besides its buildings: weather, people, ships, zones, the tutorial's scenes.

void ImperialScene::onMoveToSpeBuildAndPlay(int /*id*/, bool /*hand*/)
{
    PENDING();
}

void ImperialScene::onMoveToBigTile(int /*zoneId*/)
{
    PENDING();
}

void ImperialScene::onMoveToBigTileAndPlay(int /*zoneId*/)
{
    PENDING();
}

SpeBuild* ImperialScene::getSpeBuildById(int /*id*/)
{
    PENDING();
    return nullptr;
}

Node* ImperialScene::getBuildNameById(int /*buildKey*/, const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void ImperialScene::updateMonthCardState()
{
    PENDING();
}

void ImperialScene::onRemoveSpeBuild()
{
    PENDING();
}

void ImperialScene::removeTileGlow()
{
    PENDING();
}

void ImperialScene::addAllianceShip(bool /*atPier*/)
{
    PENDING();
}

void ImperialScene::onShowTalkView(RefObject* /*object*/)
{
    PENDING();
}

void ImperialScene::playGuideTroopsReturn()
{
    PENDING();
}

void ImperialScene::makeCanPlayArrowPoint()
{
    PENDING();
}

void ImperialScene::moveToWatchTowerCrash()
{
    PENDING();
}

void ImperialScene::showBackupTroopCartoon()
{
    PENDING();
}

void ImperialScene::troopsEnterCity()
{
    PENDING();
}

void ImperialScene::callForZombie(float /*unused*/)
{
    PENDING();
}

void ImperialScene::showBuildGuideEffect(int /*id*/)
{
    PENDING();
}

void ImperialScene::hideBuildGuideEffect()
{
    PENDING();
}

void ImperialScene::showAlarmLight(const Point& /*point*/)
{
    PENDING();
}

void ImperialScene::onPlayMoveTroops(int /*buildKey*/)
{
    PENDING();
}

void ImperialScene::startGuide(float /*unused*/)
{
    PENDING();
}

void ImperialScene::onPlayBattle()
{
    PENDING();
}

void ImperialScene::checkDayTime(bool /*now*/)
{
    PENDING();
}

void ImperialScene::changeDayOrNight(bool /*isNight*/, bool /*animated*/)
{
    PENDING();
}

void ImperialScene::stepWeather(int /*tick*/)
{
    PENDING();
}

void ImperialScene::scheduleHarvestEffect(float /*unused*/)
{
    PENDING();
}

void ImperialScene::initBigTile()
{
    PENDING();
}

void ImperialScene::initSpeBuild()
{
    PENDING();
}

void ImperialScene::refreashTile()
{
    PENDING();
}

void ImperialScene::initMc2()
{
    PENDING();
}

void ImperialScene::hideCommander(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::createCityZombie()
{
    PENDING();
}

void ImperialScene::getFriendsData()
{
    PENDING();
}

void ImperialScene::recordGaid()
{
    PENDING();
}

void ImperialScene::addDefenseFailEffect()
{
    PENDING();
}

void ImperialScene::unLockTile(RefObject* /*zone*/)
{
    PENDING();
}

void ImperialScene::guideEnd(RefObject* /*step*/)
{
    PENDING();
}

void ImperialScene::checkTileGlow(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::showHarvestEffect(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::showFirework(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::unLockDrills(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::playDoorOpenAni(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::playTroopsReturn(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::playDoorCloseAni(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::refreshCommandAvataor(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::doGhostNumChange(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::onFlyOutPutByTask(RefObject* /*task*/)
{
    PENDING();
}

void ImperialScene::refreshWorldTaskData(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::openBigTileFunction(RefObject* /*zone*/)
{
    PENDING();
}

void ImperialScene::openBigTileReward(RefObject* /*zone*/)
{
    PENDING();
}

void ImperialScene::onAddAllianceShip(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::onRemoveAllianceShip(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::playDragonFlyOutCity(RefObject* /*unused*/)
{
    PENDING();
}
