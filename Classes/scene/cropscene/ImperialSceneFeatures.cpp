/*
 * Defines the city's entry points for tutorial steps, arrows and alarms, with bodies that call
 * PENDING() and read none of their parameters.
 */
#include "engine/base/Log.h"
#include "scene/cropscene/ImperialScene.h"

// What the tutorial shows in the city, and where it leads the player.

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

Node* ImperialScene::getBuildNameById(int /*buildKey*/, const std::string& /*name*/)
{
    // The result is null for every key and name, so a caller must check it before use.
    PENDING();
    return nullptr;
}

void ImperialScene::removeTileGlow()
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

void ImperialScene::startGuide(float /*unused*/)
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

void ImperialScene::refreshWorldTaskData(RefObject* /*unused*/)
{
    PENDING();
}

void ImperialScene::initFeedbackBoard()
{
    PENDING();
}

void ImperialScene::stopArrowClick(float /*unused*/)
{
    // The arrow is hidden before PENDING() is reached, so this much happens on each call, whatever
    // the macro does.
    hideFlyArrow();
    PENDING();
}
