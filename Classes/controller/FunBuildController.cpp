#include "controller/FunBuildController.h"

#include "engine/base/Log.h"

FunBuildController* FunBuildController::getInstance()
{
    static auto* instance = new FunBuildController();
    return instance;
}

void FunBuildController::purgeData()
{
    PENDING();
}

void FunBuildController::retDataFromServer(ValueDict* /*data*/)
{
    PENDING();
}

void FunBuildController::getDataFromServer()
{
    PENDING();
}

void FunBuildController::retSetData(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::onCreateOrUpError()
{
    PENDING();
}

FunBuildInfo* FunBuildController::initSetUpBuildingInfo(ValueDict* /*data*/)
{
    PENDING();
    return nullptr;
}

void FunBuildController::buildUpSetData(ValueDict* /*data*/, std::map<int, FunBuildInfo>* /*buildings*/)
{
    PENDING();
}

void FunBuildController::checkFreeTime(bool /*flag*/)
{
    PENDING();
}

int FunBuildController::getBuildKey(int itemId, int pos)
{
    PENDING();
    return pos + itemId * 1000;
}

FunBuildInfo& FunBuildController::getFunbuildById(int /*buildKey*/)
{
    PENDING();
    static FunBuildInfo none;
    return none;
}

FunBuildInfo* FunBuildController::getFunbuildById_2(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}

int FunBuildController::getMainCityLv()
{
    PENDING();
    return 1;
}

int FunBuildController::getBuildNumByType(int /*type*/)
{
    PENDING();
    return 0;
}

int FunBuildController::getBuildNumByTypeLevel(int /*type*/, int /*level*/)
{
    PENDING();
    return 0;
}

int FunBuildController::getMaxLvBuildByType(int /*type*/)
{
    PENDING();
    return 0;
}

int FunBuildController::getCanUpgradeBuildByType(int /*type*/, int /*level*/)
{
    PENDING();
    return 0;
}

bool FunBuildController::isExistBuildByTypeLv(int /*type*/, int /*level*/)
{
    PENDING();
    return false;
}

int FunBuildController::getUpRoCrtNum()
{
    PENDING();
    return 0;
}

std::string FunBuildController::getBuildByPos(int /*pos*/)
{
    PENDING();
    return {};
}

int FunBuildController::getBuildIdByPos(int /*pos*/)
{
    PENDING();
    return 0;
}

std::string FunBuildController::getBuildUuidByPos(int /*pos*/)
{
    PENDING();
    return {};
}

int FunBuildController::getBuildStateByPos(int /*pos*/)
{
    PENDING();
    return -1;
}

std::string FunBuildController::getBuildItemIdByPos(int /*pos*/)
{
    PENDING();
    return {};
}

bool FunBuildController::startOpenFunBuild(int /*itemId*/, int /*pos*/, int /*gold*/, bool /*resourcesOnly*/,
                                           int /*rentSeconds*/, int /*rentGold*/)
{
    PENDING();
    return false;
}

void FunBuildController::onYesRent()
{
    PENDING();
}

bool FunBuildController::startUpFunBuild(int /*buildKey*/, int /*gold*/, bool /*resourcesOnly*/,
                                         int /*upStar*/)
{
    PENDING();
    return false;
}

bool FunBuildController::startDestroyBuild(int /*buildKey*/)
{
    PENDING();
    return false;
}

bool FunBuildController::costCD(int /*buildKey*/, const std::string& /*itemId*/, int /*gold*/, int /*count*/)
{
    PENDING();
    return false;
}

void FunBuildController::cancelBuildState(int /*buildKey*/)
{
    PENDING();
}

int FunBuildController::getCanBoostBuild(int /*type*/)
{
    PENDING();
    return 0;
}

void FunBuildController::endOpenFunBuild(ValueDict* /*params*/, int /*goldMode*/)
{
    PENDING();
}

void FunBuildController::endUpFunBuild(ValueDict* /*params*/, int /*goldMode*/)
{
    PENDING();
}

void FunBuildController::endDestroyBuild(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::retCostCD(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::pushBuildQueue(ValueDict* /*data*/)
{
    PENDING();
}

bool FunBuildController::completeUpOrCreate(int /*buildKey*/, bool /*isCreate*/)
{
    PENDING();
    return true;
}

bool FunBuildController::completeDestroy(int /*buildKey*/)
{
    PENDING();
    return false;
}

bool FunBuildController::startFinish(int /*buildKey*/)
{
    PENDING();
    return true;
}

void FunBuildController::clearUpBuildingInfo(int /*buildKey*/)
{
    PENDING();
}

void FunBuildController::updateDataAboutBuild(int /*buildKey*/)
{
    PENDING();
}

int FunBuildController::getOutPut(int /*buildKey*/)
{
    PENDING();
    return 0;
}

float FunBuildController::getOutPutPerSecond(int /*buildKey*/)
{
    PENDING();
    return 0;
}

int FunBuildController::getMaxOutPut(int /*buildKey*/)
{
    PENDING();
    return 0;
}

bool FunBuildController::isFullOutPut(int /*buildKey*/)
{
    PENDING();
    return false;
}

bool FunBuildController::canShowOutPut(int /*buildKey*/)
{
    PENDING();
    return false;
}

int FunBuildController::getFullCostTime(int /*buildKey*/)
{
    PENDING();
    return 0;
}

bool FunBuildController::canHavest(int /*buildKey*/)
{
    PENDING();
    return false;
}

int FunBuildController::getOutPutPreH(int /*buildKey*/)
{
    PENDING();
    return 0;
}

int FunBuildController::getStrory(int /*buildKey*/)
{
    PENDING();
    return 0;
}

void FunBuildController::updateAllOutPut()
{
    PENDING();
}

void FunBuildController::addOutPut(int /*seconds*/)
{
    PENDING();
}

void FunBuildController::updateResPreSed(float /*seconds*/)
{
    PENDING();
}

bool FunBuildController::startGetFunBuildProduct(int /*buildKey*/)
{
    PENDING();
    return false;
}

void FunBuildController::endGetFunBuildProduct(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::refreshResTime(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::updateHavestPush(int /*buildKey*/)
{
    PENDING();
}

void FunBuildController::initOpenTile(const std::string& /*zones*/)
{
    PENDING();
}

bool FunBuildController::startOpenTile(int /*zone*/, int /*resourceGold*/, int /*gold*/)
{
    PENDING();
    return false;
}

void FunBuildController::endOpenTile(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::testOpenTile(int /*zone*/)
{
    PENDING();
}

bool FunBuildController::bigTileOpen(int /*position*/)
{
    PENDING();
    return false;
}

void FunBuildController::initUnlockTileNumLimit()
{
    PENDING();
}

bool FunBuildController::isTileInnerCity(int /*zone*/)
{
    PENDING();
    return false;
}

bool FunBuildController::isNumLimitTile(int /*zone*/)
{
    PENDING();
    return false;
}

bool FunBuildController::allInnerCityNumLimitTileUnlock()
{
    PENDING();
    return false;
}

bool FunBuildController::canUnlockInnerCityTile(int /*zone*/)
{
    PENDING();
    return false;
}

int FunBuildController::recommandUnLockTile()
{
    PENDING();
    return -1;
}

int FunBuildController::getDelayOpenTileID()
{
    PENDING();
    return 0;
}

void FunBuildController::setDelayOpenTileID(int /*zone*/)
{
    PENDING();
}

void FunBuildController::startDelayOpenTile()
{
    PENDING();
}

void FunBuildController::delayOpenTile(float /*seconds*/)
{
    PENDING();
}

void FunBuildController::delayAddAllianceShip(float /*seconds*/)
{
    PENDING();
}

void FunBuildController::OpenMoveBuild()
{
    PENDING();
}

void FunBuildController::SetMoveBuildPos(int /*pos*/)
{
    PENDING();
}

void FunBuildController::CancelLastSetPos()
{
    PENDING();
}

void FunBuildController::CancelMoveBuild()
{
    PENDING();
}

void FunBuildController::StartMoveBuild(int /*gold*/)
{
    PENDING();
}

void FunBuildController::EndMoveBuild(ValueDict* /*params*/)
{
    PENDING();
}

int FunBuildController::getCurrDrillNums()
{
    PENDING();
    return 0;
}

int FunBuildController::getCurrDrillNumsCanHaveSoldier()
{
    PENDING();
    return 0;
}

std::vector<FunBuildInfo> FunBuildController::getCurDrillInfo(int /*type*/)
{
    PENDING();
    return {};
}

std::vector<CurDrillsInfo> FunBuildController::getCurMarchDrillsInfo()
{
    PENDING();
    return {};
}

void FunBuildController::updateCurMarchDrillsData(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::setSchoolEff(ValueDict* /*effect*/)
{
    PENDING();
}

int FunBuildController::getSchoolEffById(const std::string& /*uuid*/)
{
    PENDING();
    return 0;
}

void FunBuildController::initPosPath()
{
    PENDING();
}

int FunBuildController::findBdRoPos()
{
    PENDING();
    return 0;
}

std::string FunBuildController::orderBuild(const std::string& /*types*/)
{
    PENDING();
    return {};
}

std::string FunBuildController::getTalkTips()
{
    PENDING();
    return {};
}

bool FunBuildController::isFirstClickBuild(int /*id*/)
{
    PENDING();
    return false;
}

void FunBuildController::saveFirstClickBuild(int /*id*/)
{
    PENDING();
}

void FunBuildController::onShowMarkLineNotice(RefObject* /*object*/)
{
    PENDING();
}

bool FunBuildController::checkIsGuideBuild()
{
    PENDING();
    return false;
}

void FunBuildController::makeGuideBuildData(int /*type*/, int /*position*/, int /*value*/)
{
    PENDING();
}

void FunBuildController::onYesGoto()
{
    PENDING();
}
