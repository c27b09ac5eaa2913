#include "controller/DynamicResourceController.h"

#include "engine/base/Log.h"

DynamicResourceController* DynamicResourceController::getInstance()
{
    static auto* instance = new DynamicResourceController;
    return instance;
}

std::string DynamicResourceController::getDownloadPath()
{
    PENDING();
    return {};
}

void DynamicResourceController::initServerFightInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initGoodsInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initMonsterInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initThorneInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initMonsterLayerInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initMinimapViewInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initHDCCBInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::initHDResourceInfo(ValueDict* /*params*/)
{
    PENDING();
}

void DynamicResourceController::sendGetCommonCMD()
{
    PENDING();
}

void DynamicResourceController::initCommonInfo(RefObject* /*packs*/)
{
    PENDING();
}

bool DynamicResourceController::checkGoodsResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkMonsterResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkThorneResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkServerFightResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkMinimapViewResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkMonsterLayerRes()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkHDCCB()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkHDResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkMainCityResource(const std::string& /*skinName*/,
                                                      const std::string& /*md5*/)
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkCommonResource(const std::string& /*sheetStem*/)
{
    PENDING();
    return false;
}

void DynamicResourceController::checkSoundResource()
{
    PENDING();
}

void DynamicResourceController::downloadSoundResource(const std::string& /*packName*/)
{
    PENDING();
}

void DynamicResourceController::downLoadAllCommon()
{
    PENDING();
}

void DynamicResourceController::loadNameTypeResource(const std::string& /*name*/, bool /*release*/)
{
    PENDING();
}

void DynamicResourceController::initMainCityConfig(const std::string& /*skinName*/,
                                                   std::map<std::string, std::string>& /*configuration*/)
{
    PENDING();
}
