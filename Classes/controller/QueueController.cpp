#include "controller/QueueController.h"

#include "engine/base/Log.h"

QueueController* QueueController::getInstance()
{
    static auto* instance = new QueueController();
    return instance;
}

void QueueController::purgeData()
{
    PENDING();
}

void QueueController::initQueueData(ValueDict* /*data*/)
{
    PENDING();
}

void QueueController::initLoginFinishQueues(ValueDict* /*data*/)
{
    PENDING();
}

void QueueController::initMarchQueueData()
{
    PENDING();
}

std::string QueueController::getLoginFinishQueueUuId(int /*type*/)
{
    PENDING();
    return {};
}

std::string QueueController::addQueueInfo(ValueDict* /*entry*/, int /*buildKey*/)
{
    PENDING();
    return {};
}

void QueueController::updateQueueInfo(int /*qid*/, double /*finishTime*/, int /*buildKey*/)
{
    PENDING();
}

void QueueController::openQueue(ValueDict* /*entry*/)
{
    PENDING();
}

void QueueController::removeQueue(int /*qid*/)
{
    PENDING();
}

void QueueController::removeQueueByType(int /*type*/)
{
    PENDING();
}

int QueueController::getQID(int /*type*/)
{
    PENDING();
    return 0;
}

std::string QueueController::getKey(int /*itemId*/, int /*type*/)
{
    PENDING();
    return {};
}

int QueueController::getItemId(const std::string& /*key*/)
{
    PENDING();
    return 0;
}

int QueueController::getBuildingKeyByQid(int /*type*/)
{
    PENDING();
    return 0;
}

int QueueController::getQueueNumByType(int /*type*/)
{
    PENDING();
    return 0;
}

int QueueController::canMakeItemByType(int /*type*/, int /*seconds*/)
{
    PENDING();
    return 0x7fff;
}

int QueueController::getMinTimeQidByType(int /*type*/, const std::string& /*key*/)
{
    PENDING();
    return 0x7fff;
}

int QueueController::getCanRecQidByType(int /*type*/)
{
    PENDING();
    return 0x7fff;
}

int QueueController::getQidByType(int /*type*/)
{
    PENDING();
    return 0x7fff;
}

int QueueController::getQueueQidByKey(const std::string& /*key*/)
{
    PENDING();
    return 0;
}

int QueueController::getQueueQidByUuid(const std::string& /*uuid*/)
{
    PENDING();
    return 0;
}

double QueueController::getFinishTimeByKey(const std::string& /*key*/)
{
    PENDING();
    return 0;
}

void QueueController::updateFreeState(int /*qid*/, bool /*shown*/)
{
    PENDING();
}

bool QueueController::getFreeState(int /*qid*/)
{
    PENDING();
    return false;
}

void QueueController::startOpenQueue(const std::string& /*uuid*/)
{
    PENDING();
}

void QueueController::endOpenQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::startCCDQueue(int /*qid*/, const std::string& /*itemId*/, bool /*finishNow*/,
                                    int /*gold*/, const std::string& /*mark*/, int /*source*/,
                                    const std::string& /*guideStep*/, int /*itemCount*/)
{
    PENDING();
}

void QueueController::endCCDQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::speedUpQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::startFinishQueue(int /*qid*/, bool /*send*/)
{
    PENDING();
}

void QueueController::endFinishQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::startCancelQueue(int /*qid*/)
{
    PENDING();
}

void QueueController::endCancelQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::rentQueue(int /*qid*/, int /*seconds*/, bool /*dedupe*/)
{
    PENDING();
}

int QueueController::getMarchQueueQid(const std::string& /*marchUuid*/)
{
    PENDING();
    return 0;
}

void QueueController::addMarchQueueInfo(const std::string& /*marchUuid*/)
{
    PENDING();
}

void QueueController::updateMarchQueueInfo(const std::string& /*marchUuid*/)
{
    PENDING();
}

bool QueueController::checkMarchStatus()
{
    PENDING();
    return false;
}

void QueueController::refreshMateQueue(int /*buildKey*/)
{
    PENDING();
}

void QueueController::endRefreshMateQueue(ValueDict* /*params*/)
{
    PENDING();
}

void QueueController::collectSolider(int /*qid*/, int /*buildKey*/)
{
    PENDING();
}

void QueueController::collectOneSoldier(int /*qid*/, int /*buildKey*/, int /*last*/)
{
    PENDING();
}

void QueueController::autoHavestEquip(int /*qid*/, int /*forgeKey*/)
{
    PENDING();
}

void QueueController::autoHavestMateTool(int /*qid*/, int /*buildKey*/)
{
    PENDING();
}

void QueueController::pushQueueNotify(int /*qid*/, int /*seconds*/, const std::string& /*text*/)
{
    PENDING();
}

void QueueController::ResetNoticeParam(int /*on*/, int /*audio*/)
{
    PENDING();
}
