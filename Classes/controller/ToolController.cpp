#include "controller/ToolController.h"

#include "engine/base/Log.h"

ToolController* ToolController::getInstance()
{
    static auto* instance = new ToolController();
    return instance;
}

void ToolController::purgeData()
{
    PENDING();
}

void ToolController::initToolData(ValueDict* /*data*/)
{
    PENDING();
}

void ToolController::initToolReward(ValueDict* /*data*/)
{
    PENDING();
}

std::vector<ToolRewardInfo>* ToolController::findToolRewards(int /*itemId*/)
{
    PENDING();
    return nullptr;
}

ToolInfo& ToolController::getToolInfoById(int /*itemId*/)
{
    PENDING();
    static ToolInfo none;
    return none;
}

void ToolController::addTool(int /*itemId*/, int /*count*/, const std::string& /*uuid*/)
{
    PENDING();
}

void ToolController::pushAddTool(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::pushDelTool(ValueDict* /*params*/)
{
    PENDING();
}

int ToolController::getTotalCountInBag()
{
    PENDING();
    return 0;
}

int ToolController::getSPDItem(int /*kind*/)
{
    PENDING();
    return -1;
}

int ToolController::getMateCntByType(int /*firstId*/)
{
    PENDING();
    return 0;
}

void ToolController::addToNewGoodsList(int /*itemId*/)
{
    PENDING();
}

void ToolController::removeFromNewGoodsList(int /*itemId*/)
{
    PENDING();
}

bool ToolController::isNewVersionGoods(const std::string& /*version*/)
{
    PENDING();
    return false;
}

bool ToolController::useTool(int /*itemId*/, int /*count*/, bool /*send*/, bool /*skipOverlapCheck*/,
                             bool /*replace*/)
{
    PENDING();
    return false;
}

bool ToolController::checkUseStateTool(int /*itemId*/, VoidCallback* /*onConfirm*/)
{
    PENDING();
    return false;
}

void ToolController::onOkUse()
{
    PENDING();
}

bool ToolController::useItemChnageName(int /*itemId*/, const std::string& /*name*/)
{
    PENDING();
    return true;
}

bool ToolController::useItemChnagePic(int /*itemId*/, const std::string& /*pic*/)
{
    PENDING();
    return true;
}

void ToolController::retUseTool(ValueDict* /*params*/, const std::string& /*dragonUuid*/)
{
    PENDING();
}

bool ToolController::buyTool(int /*itemId*/, int /*count*/, VoidCallback* /*onDone*/, float /*price*/,
                             bool /*quiet*/, bool /*batch*/, const std::string& /*from*/)
{
    PENDING();
    return false;
}

bool ToolController::buyHotTool(int /*itemId*/, int /*count*/, VoidCallback* /*onDone*/, float /*price*/,
                                const std::string& /*from*/)
{
    PENDING();
    return false;
}

bool ToolController::buyLongJingEquip(int /*itemId*/, int /*count*/, VoidCallback* /*onDone*/,
                                      float /*price*/, bool /*quiet*/, bool /*batch*/,
                                      const std::string& /*from*/)
{
    PENDING();
    return true;
}

void ToolController::retBuyTool(ValueDict* /*params*/, bool /*quiet*/, int /*count*/)
{
    PENDING();
}

void ToolController::retBuyLongJingEquip(ValueDict* /*params*/, bool /*quiet*/, int /*count*/)
{
    PENDING();
}

void ToolController::retHotItems(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::flyToolReward(int /*itemId*/)
{
    PENDING();
}

void ToolController::initMerchanteInfo(ValueDict* /*info*/)
{
    PENDING();
}

void ToolController::retMerchantItems(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::saveMerchanteIndex()
{
    PENDING();
}

bool ToolController::sortMerchantItemsByOder(const MerchantToolInfo& /*a*/, const MerchantToolInfo& /*b*/)
{
    PENDING();
    return false;
}

void ToolController::buyMerchantTool(const std::string& /*itemId*/, int /*itemNum*/, int /*price*/,
                                     int /*priceType*/, VoidCallback* /*onDone*/, int /*num*/)
{
    PENDING();
}

void ToolController::retBuyMerchantTool(ValueDict* /*params*/)
{
    PENDING();
}

bool ToolController::getMerchante_animation()
{
    PENDING();
    return false;
}

void ToolController::setMerchante_animation(bool /*playing*/)
{
    PENDING();
}

int ToolController::getMerchante_state()
{
    PENDING();
    return 0;
}

void ToolController::setMerchante_state(int /*state*/)
{
    PENDING();
}

int ToolController::getMerchanteCostTip()
{
    PENDING();
    return 0;
}

bool ToolController::startMakeTool(int /*itemId*/)
{
    PENDING();
    return true;
}

bool ToolController::cancelMakeTool(int /*index*/)
{
    PENDING();
    return true;
}

bool ToolController::addMakeToolQueue(int /*num*/)
{
    PENDING();
    return true;
}

bool ToolController::getMakeTool(const std::string& /*queueUuid*/)
{
    PENDING();
    return true;
}

void ToolController::retMakeTool(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::endCancelMakeTool(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::endAddMakeToolQueue(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::retGetMakeTool(ValueDict* /*params*/)
{
    PENDING();
}

void ToolController::checkMaincityCustom()
{
    PENDING();
}

void ToolController::setMaincityCustom(RefObject* /*packName*/)
{
    PENDING();
}

void ToolController::resetMaincityCustom(float /*seconds*/)
{
    PENDING();
}

void ToolController::cancelCustomSkin()
{
    PENDING();
}

bool ToolController::canChangeSkin()
{
    PENDING();
    return false;
}

std::string ToolController::getMaincitySkin()
{
    PENDING();
    return {};
}

std::string ToolController::getCustomSkinOffPt()
{
    PENDING();
    return {};
}
