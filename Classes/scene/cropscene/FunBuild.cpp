#include "scene/cropscene/FunBuild.h"

#include "engine/base/Log.h"

FunBuild* FunBuild::create(int /*buildKey*/, CCLabelBatchNode* /*labels*/)
{
    PENDING();
    return nullptr;
}

bool FunBuild::initFunBuild(int /*buildKey*/, CCLabelBatchNode* /*labels*/)
{
    PENDING();
    return false;
}

void FunBuild::setNamePos(int /*x*/, int /*y*/, Node* /*effectLayer*/, Node* /*bubbleLayer*/,
                          Node* /*lockBatch*/, Node* /*buildBatch*/, int /*zOrder*/, Node* /*blendBatch*/)
{
    PENDING();
}

void FunBuild::setTileBatch(int /*x*/, int /*y*/, Node* /*buildBatch*/, int /*zOrder*/)
{
    PENDING();
}

void FunBuild::onBuildDelete()
{
    PENDING();
}

void FunBuild::hideBuilding(bool /*visible*/)
{
    PENDING();
}

void FunBuild::changeBg()
{
    PENDING();
}

void FunBuild::showTmpBuild(int /*type*/)
{
    PENDING();
}

void FunBuild::hideTmpBuild()
{
    PENDING();
}

FunBuildInfo* FunBuild::getBuildInfo()
{
    PENDING();
    return nullptr;
}

float FunBuild::getBuildSprScale()
{
    PENDING();
    return 0;
}

Node* FunBuild::getTouchNode()
{
    PENDING();
    return nullptr;
}

int FunBuild::getCurPos()
{
    PENDING();
    return -1;
}

bool FunBuild::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void FunBuild::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}

bool FunBuild::touchInTouchNode(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void FunBuild::onSetClickType()
{
    PENDING();
}

void FunBuild::onClickThis(float /*unused*/)
{
    PENDING();
}

void FunBuild::showFunList()
{
    PENDING();
}

void FunBuild::showFunListDelay(float /*unused*/)
{
    PENDING();
}

void FunBuild::showBuildBtnsViewForGuide()
{
    PENDING();
}

void FunBuild::clickState()
{
    PENDING();
}

void FunBuild::playShadow()
{
    PENDING();
}

void FunBuild::stopShadow()
{
    PENDING();
}

void FunBuild::setGary()
{
    PENDING();
}

void FunBuild::setWhite()
{
    PENDING();
}

bool FunBuild::isUnlockThis()
{
    PENDING();
    return false;
}

Node* FunBuild::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void FunBuild::setTime(int /*secondsLeft*/, bool /*force*/)
{
    PENDING();
}

void FunBuild::onPlayUpEnd(bool /*afterMove*/)
{
    PENDING();
}

void FunBuild::onUpdateUpIcon(float /*unused*/)
{
    PENDING();
}

void FunBuild::refreshArrSprite(float /*unused*/)
{
    PENDING();
}

void FunBuild::canShowState()
{
    PENDING();
}

void FunBuild::addFunBuildState()
{
    PENDING();
}

void FunBuild::removeFunBuildState()
{
    PENDING();
}

void FunBuild::hideFreeState(bool /*hide*/)
{
    PENDING();
}

void FunBuild::removeFreeState(int /*type*/)
{
    PENDING();
}

void FunBuild::delayShowFreeState(float /*seconds*/)
{
    PENDING();
}

bool FunBuild::getShowFreeState()
{
    PENDING();
    return false;
}

void FunBuild::setShowFreeState(bool /*show*/)
{
    PENDING();
}

void FunBuild::addDragonCDBar(int /*endTime*/)
{
    PENDING();
}

void FunBuild::showFixBubble()
{
    PENDING();
}

void FunBuild::canPlayAttackAni()
{
    PENDING();
}

void FunBuild::checkIncreasedStatus()
{
    PENDING();
}

void FunBuild::showGlowEff()
{
    PENDING();
}

void FunBuild::hideGlowEff()
{
    PENDING();
}

void FunBuild::onOpenLock()
{
    PENDING();
}

void FunBuild::unLockDrills(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::doGhostBuildAnimation(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::ifShowCommand(bool /*show*/)
{
    PENDING();
}

void FunBuild::setCommanderAvataor(int /*type*/, const std::string& /*pic*/, int /*withEffect*/)
{
    PENDING();
}

void FunBuild::checkChangeAvataor(int /*endTime*/)
{
    PENDING();
}

void FunBuild::showTouchBeganSpeedUpAct()
{
    PENDING();
}

void FunBuild::showTouchEndSpeedUpAct()
{
    PENDING();
}

void FunBuild::setSpeedUpNodePoint(Point& /*top*/, Point& /*bottom*/)
{
    PENDING();
}

void FunBuild::flyTxt(const std::string& /*text*/, Node* /*parent*/)
{
    PENDING();
}

void FunBuild::onFlyClickTxt(const std::string& /*text*/, Node* /*parent*/)
{
    PENDING();
}

void FunBuild::onFlyOutPut(float /*unused*/)
{
    PENDING();
}

void FunBuild::onFlyOutPutByValue(int /*value*/)
{
    PENDING();
}
