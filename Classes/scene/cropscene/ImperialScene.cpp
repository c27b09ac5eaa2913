#include "scene/cropscene/ImperialScene.h"

#include "engine/base/Log.h"

ImperialScene* ImperialScene::create()
{
    PENDING();
    return nullptr;
}

AnimationManager* ImperialScene::getAnimationManager()
{
    PENDING();
    return nullptr;
}

void ImperialScene::setAnimationManager(AnimationManager* /*manager*/)
{
    PENDING();
}

void ImperialScene::setUnMoveScence(bool /*locked*/)
{
    PENDING();
}

bool ImperialScene::getUnMoveScence()
{
    PENDING();
    return false;
}

void ImperialScene::onMoveToPos(float /*x*/, float /*y*/, int /*anchorType*/, float /*duration*/,
                                float /*scale*/, bool /*bound*/)
{
    PENDING();
}

void ImperialScene::onMoveToPosCenter(float /*x*/, float /*y*/, float /*duration*/)
{
    PENDING();
}

void ImperialScene::onMoveToBuildAndOpen(int /*buildKey*/, int /*anchorType*/, float /*duration*/,
                                         bool /*bound*/, bool /*open*/)
{
    PENDING();
}

void ImperialScene::onMoveToBuildAndPlay(int /*buildKey*/, bool /*hand*/, int /*upgrade*/, int /*upgradeKey*/)
{
    PENDING();
}

void ImperialScene::onMoveToSpeBuildAndPlay(int /*id*/, bool /*hand*/)
{
    PENDING();
}

void ImperialScene::onMoveToBigTile(int /*zoneId*/)
{
    PENDING();
}

void ImperialScene::setEndMoveSavePos(bool /*save*/)
{
    PENDING();
}

Point ImperialScene::onGetSceenPt(float /*x*/, float /*y*/)
{
    PENDING();
    return {};
}

void ImperialScene::hideFlyArrow(float /*unused*/)
{
    PENDING();
}

FunBuild* ImperialScene::getFunBuildByType(int /*type*/)
{
    PENDING();
    return nullptr;
}

FunBuild* ImperialScene::getFunBuildById(int /*buildKey*/)
{
    PENDING();
    return nullptr;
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

Point ImperialScene::getTileCenterPos(int /*buildKey*/)
{
    PENDING();
    return {};
}

int ImperialScene::findCanBuildTile(int /*slot*/)
{
    PENDING();
    return -1;
}

void ImperialScene::showTmpBuild(int /*slot*/, int /*type*/)
{
    PENDING();
}

void ImperialScene::hideTmpBuild(int /*slot*/)
{
    PENDING();
}

void ImperialScene::clickWorkshop(int /*buildKey*/)
{
    PENDING();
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

bool ImperialScene::speedUPHandShow()
{
    PENDING();
    return false;
}

void ImperialScene::onShowTalkView(RefObject* /*object*/)
{
    PENDING();
}

void ImperialScene::onEnterFrame(float /*seconds*/)
{
    PENDING();
}

void ImperialScene::showBuildBtns(int /*buildKey*/)
{
    PENDING();
}

void ImperialScene::onShowBtnsView(int /*x*/, int /*y*/, int /*buildKey*/, float /*scale*/)
{
    PENDING();
}

void ImperialScene::onShowSpeBtnsView(int /*x*/, int /*y*/, int /*id*/)
{
    PENDING();
}

bool ImperialScene::isShowBtnView(int /*buildKey*/)
{
    PENDING();
    return false;
}

void ImperialScene::hideAllBuildBtnTips()
{
    PENDING();
}

void ImperialScene::stopShadow(int /*buildKey*/)
{
    PENDING();
}

void ImperialScene::onResetLastBuildId()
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

void ImperialScene::onFlyOutPut(int /*buildKey*/, int /*value*/, int /*mode*/)
{
    PENDING();
}

void ImperialScene::onFlyClickTxt(int /*buildKey*/, const std::string& /*text*/)
{
    PENDING();
}

void ImperialScene::onFlyOutPutZombie(Node* /*zombie*/, int /*buildType*/, int /*value*/)
{
    PENDING();
}

void ImperialScene::onFlyOutPutZombieToBuild(Node* /*zombie*/, int /*slot*/, int /*buildType*/, int /*value*/)
{
    PENDING();
}

void ImperialScene::flyBall(int /*buildKey*/, int /*mode*/, bool /*unused*/)
{
    PENDING();
}

void ImperialScene::onFlyTroopParticle(int /*x*/, int /*y*/, int /*kind*/)
{
    PENDING();
}

void ImperialScene::onPlayMoveTroops(int /*buildKey*/)
{
    PENDING();
}

int ImperialScene::getCurQuickTouchId()
{
    PENDING();
    return -1;
}

int ImperialScene::getLastTouchBuildId()
{
    PENDING();
    return -1;
}

int ImperialScene::getShowListBuildId()
{
    PENDING();
    return -1;
}

bool ImperialScene::isListShow()
{
    PENDING();
    return false;
}

void ImperialScene::showSpeedUpNode()
{
    PENDING();
}

void ImperialScene::hideSpeedUpNode()
{
    PENDING();
}

void ImperialScene::showResSpeedUp()
{
    PENDING();
}

void ImperialScene::refreshQueueNode(int /*qid*/)
{
    PENDING();
}

void ImperialScene::refreshResSpeedUp()
{
    PENDING();
}

void ImperialScene::doTouchSpeedUp(Touch* /*touch*/)
{
    PENDING();
}

void ImperialScene::showSpeedUpTouchEffect(const Point& /*point*/)
{
    PENDING();
}

CCBatchNode* ImperialScene::createCustomBatchLayer(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void ImperialScene::removeCustomBatchLayer()
{
    PENDING();
}
