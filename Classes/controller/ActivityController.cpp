#include "controller/ActivityController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

ActivityController* ActivityController::getInstance()
{
    static auto* instance = new ActivityController();
    return instance;
}

void ActivityController::paraseEventObj(ValueArray* /*events*/)
{
    PENDING();
}

void ActivityController::initViewConfig(ValueDict* /*popRate*/)
{
    PENDING();
}

void ActivityController::parseActConfig(ValueDict* /*config*/)
{
    PENDING();
}

void ActivityController::parseActConfig2(ValueDict* /*config*/)
{
    PENDING();
}

void ActivityController::parseTrialInfo(ValueDict* /*trial*/)
{
    PENDING();
}

void ActivityController::loginEventData()
{
    PENDING();
}

ActivityEventObj* ActivityController::getActObj(const std::string& /*id*/)
{
    PENDING();
    return nullptr;
}

bool ActivityController::isHasAct(const std::string& /*id*/)
{
    PENDING();
    return false;
}

void ActivityController::createRwdViewByActId(const std::string& /*id*/)
{
    PENDING();
}

void ActivityController::updateCurrentEvent(ValueDict* /*scoreAct*/)
{
    PENDING();
}

void ActivityController::addActivity(ValueArray* /*activities*/)
{
    PENDING();
}

void ActivityController::addActivity(ValueDict* /*activity*/)
{
    PENDING();
}

std::string ActivityController::getActivityInfo()
{
    PENDING();
    return {};
}

void ActivityController::openActivityView()
{
    PENDING();
}

void ActivityController::showEnterView()
{
    PENDING();
}

void ActivityController::showDailyRwd(RefObject* /*unused*/)
{
    PENDING();
}

void ActivityController::enterGameOpenView(int /*kind*/)
{
    PENDING();
}

bool ActivityController::checkIsToday(long /*time*/)
{
    PENDING();
    return false;
}

void ActivityController::facebookPostMethod(const std::string& /*kind*/, ValueArray* /*args*/)
{
    PENDING();
}

void ActivityController::createGoodsIcon(Node* parent, const std::string& itemId, float size)
{
    constexpr int iconTag = 888;
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(itemId), true, CCLoadSpriteType::goods);
    CCCommonUtils::setSpriteMaxSize(icon, static_cast<int>(size), true);
    parent->addChild(icon, 0, iconTag);
    const auto& items = ToolController::getInstance()->m_toolInfos;
    const auto item = items.find(atoi(itemId.c_str()));
    if (item != items.end() && item->second.type == ToolInfo::resource && !item->second.getPara().empty())
        CCCommonUtils::addGoodsAmount(item->second, parent, {size, size});
}

bool ActivityController::checkOpenDragonBattle()
{
    PENDING();
    return false;
}

void ActivityController::openCrossServerActivity()
{
    PENDING();
}

void ActivityController::leaveCKFServer(ValueDict* /*leaveData*/)
{
    PENDING();
}
