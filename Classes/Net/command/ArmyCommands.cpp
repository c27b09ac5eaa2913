/*
 * Sends the requests to train, collect, cancel and dismiss soldiers and traps, and writes the
 * replies into the player, the resources, the queues and the army lists. A command keeps the id,
 * and where needed the number, of its request, because the reply is applied to that kind.
 * Collecting depends on shared state: collectedArmyPower holds power that was added before the
 * answer came. A success sets it to 0 and so keeps the power, while a refusal subtracts it again.
 */
#include "Net/command/ArmyCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/TreatInfo.h"
#include "view/popup/army/ProductionSoldiersView_New.h"

void ResultParser::parseResult(const std::string& /*key*/, const std::string& /*id*/, ValueDict* params)
{
    // The text is tested, not the number, so that a balance of 0 is taken while a reply without
    // "gold" leaves the player's gold alone.
    if (!params->getText("gold").empty())
        player().gold = params->getInt("gold");
    GlobalData::shared()->resourceInfo.setResourceData(params);
}

// Beginning

static void takeQueue(const ValueDict* params)
{
    if (ValueDict* queue = params->getDict("queue"))
        QueueController::getInstance()->addQueueInfo(queue, 0);
}

/** The reply tells when the batch ends; how large it is, only the request knows. */
static void beginBatch(ArmyInfo* kind, int num, ValueDict* params)
{
    // Must come before setFinishiTime(), which gets the size of the batch from these same params.
    // For 50 soldiers it finds "train" as "50". An unknown kind is skipped, but its queue is still
    // taken.
    params->set("train", std::to_string(num));
    if (kind)
        kind->setFinishiTime(params);
    takeQueue(params);
}

/** Unless the player has gone on. */
static void closeTrainingPanel()
{
    // Without a popup the cast gives null as well, so nothing closes.
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    if (dynamic_cast<ProductionSoldiersView_New*>(top))
        top->closeSelf();
}

TrainSoldierCommand::TrainSoldierCommand(const std::string& id, int num, bool gold)
    : CommandBase("army.add"), m_id(id), m_num(num)
{
    putParam("id", id);
    putParam("num", num);
    putParam("gold", gold);
}

void TrainSoldierCommand::take(ValueDict* params)
{
    // The cost is booked first; the batch and its queue follow from the same params.
    parseResult(params);
    beginBatch(ArmyController::findSoldiers(m_id), m_num, params);
}

void TrainSoldierCommand::parseResult(ValueDict* params)
{
    takeGold(params, "gold");
    GlobalData::shared()->resourceInfo.setResourceData(params);
}

TrainSoldierWithCommand::TrainSoldierWithCommand(const std::string& id, int num, int max)
    : CommandBase("army.cd"), m_id(id)
{
    putParam("id", id);
    putParam("num", num);
    if (max == 1)
        putParam("max", max);
}

void TrainSoldierWithCommand::take(ValueDict* params)
{
    parseResult(params);
    takeQueue(params);
    post(ArmyController::armyNumChange);
    post(ArmyController::troopsChange);
    post(ArmyController::updateArmyData);
    callSuccess(NetResult::createWithSuccess());
    // Comes last, so it judges by what is on top after the notices and the callback. If one of
    // them has opened another popup, that one stays open.
    closeTrainingPanel();
}

void TrainSoldierWithCommand::refuse(const std::string& code, ValueDict* params)
{
    closeTrainingPanel(); // before the dialog with the reason opens, or that would be the one to close
    CommandBase::refuse(code, params);
}

void TrainSoldierWithCommand::parseResult(ValueDict* params)
{
    // The class name is needed: this class's own parseResult() hides the shared one with three
    // arguments.
    ResultParser::parseResult(getCommand(), m_id, params);
}

FortStartCommand::FortStartCommand(const std::string& id, int num, bool gold)
    : CommandBase("fort.build"), m_id(id), m_num(num)
{
    putParam("id", id);
    putParam("num", num);
    putParam("gold", gold);
}

void FortStartCommand::take(ValueDict* params)
{
    ResultParser::parseResult(getCommand(), m_id, params);
    beginBatch(ArmyController::findTraps(m_id), m_num, params);
    // The queue is already filled here, so the callback can read the running batch.
    callSuccess(NetResult::createWithSuccess());
    post(ArmyController::armyNumChange);
    post(ArmyController::troopsChange);
}

FortStartUseGoldCommand::FortStartUseGoldCommand(const std::string& id, int num, int max)
    : CommandBase("fort.cd"), m_id(id)
{
    putParam("id", id);
    putParam("num", num);
    if (max == 1)
        putParam("max", max);
}

void FortStartUseGoldCommand::take(ValueDict* params)
{
    ResultParser::parseResult(getCommand(), m_id, params);
    takeQueue(params);
}

// Collecting

static void takeBackPower(double& power)
{
    // Reads the pending power and sets it to 0 in one step, so a second refusal subtracts nothing.
    // With a power of 1000 and 40 pending, 960 remain.
    power -= std::exchange(player().collectedArmyPower, 0);
}

TrainSoldiertimeCommand::TrainSoldiertimeCommand(const std::string& id, const std::string& queueUuid,
                                                 int /*buildKey*/)
    : CommandBase("army.complete"), m_id(id)
{
    putParam("id", id);
    putParam("uuid", queueUuid);
}

static void showCollected(const ArmyInfo& soldiers)
{
    const std::string icon = soldiers.getBodyIcon();
    // The icon's sheet is loaded just for the hint and released after it. If the icon was there
    // already, the sheet belongs to someone else's use and is left alone, or their pictures would
    // lose it.
    const bool needsSheet = !CCLoadSprite::getSF(icon);
    if (needsSheet)
        CCLoadSprite::doResourceByCommonIndex(soldiers.getSheetIndex(), true);
    soldiers.showReadyHint(icon, 1);
    if (needsSheet)
        CCLoadSprite::doResourceByCommonIndex(soldiers.getSheetIndex(), false);
}

void TrainSoldiertimeCommand::take(ValueDict* params)
{
    ArmyInfo* soldiers = ArmyController::findSoldiers(m_id);
    if (!soldiers)
        return;
    soldiers->free = params->getInt("free");
    soldiers->finishTime = 0;
    post(ArmyController::armyNumChange);
    post(ArmyController::updateArmyData);
    // An entry without an armyId still gets its numbers and the first two notices, but it has no
    // picture to show.
    if (soldiers->armyId.empty())
        return;
    showCollected(*soldiers);
    post(ArmyController::troopsHarvest);
    // The server has confirmed the power, so it is no longer pending. If it stayed here, the next
    // refusal would subtract it.
    player().collectedArmyPower = 0;
}

void TrainSoldiertimeCommand::refuse(const std::string& code, ValueDict* params)
{
    takeBackPower(player().armyPower);
    CommandBase::refuse(code, params);
}

TrainOneSoldierCommand::TrainOneSoldierCommand(const std::string& armyId, const std::string& queueUuid,
                                               int buildKey, int last)
    : CommandBase("army.push"), m_armyId(armyId), m_buildKey(buildKey)
{
    if (last == 1)
        putParam("last", "1");
    putParam("armyId", armyId);
    putParam("qUuid", queueUuid);
}

void TrainOneSoldierCommand::refuse(const std::string& code, ValueDict* params)
{
    takeBackPower(player().armyPower);
    CommandBase::refuse(code, params);
}

void TrainOneSoldierCommand::take(ValueDict* params)
{
    // The building's type is the key without its last three digits: 400012 / 1000 gives 400. The
    // type leads to the queue, and the queue tells whether the id is looked up among traps or
    // soldiers.
    const int buildingType = m_buildKey / 1000;
    const int queueType = CCCommonUtils::getQueueTypeByBuildType(buildingType);
    const bool areTraps = queueType == QueueInfo::traps;
    ArmyInfo* kind = areTraps ? ArmyController::findTraps(m_armyId) : ArmyController::findSoldiers(m_armyId);
    if (!kind)
        return;
    post(ArmyController::armyNumChange);
    post(ArmyController::updateArmyData);

    const int num = params->getInt("num");
    // Kept for each type of building, not for each single building; a later reply for the same
    // type overwrites it.
    FunBuildController::getInstance()->m_soldiersShown[buildingType] = num;
    // The queue is not asked what it makes: when the last ones come, it is idle or has its next batch.
    if (areTraps || QueueController::getBuildingKeyByQid(queueType) != 0)
    {
        // Traps are always updated, soldiers only if a building belongs to their queue. "free" is
        // the new total, while num is just what this collection brought and what its power is
        // counted from.
        params->read("free", kind->free);
        ArmyController::getInstance()->addCollectedPower(kind, num);
        // Both fields get the number still to come: with a "remain" of 30, train is 30 too, no
        // longer the size of the whole batch.
        kind->train = kind->remain = params->getInt("remain");
    }
    post(ArmyController::resetTrainNum, buildingType);
    if (!areTraps && !kind->armyId.empty())
        post(ArmyController::troopsHarvest);
    player().collectedArmyPower = 0;
}

FortEndCommand::FortEndCommand(const std::string& id, const std::string& queueUuid)
    : CommandBase("fort.build.done"), m_id(id)
{
    putParam("id", id);
    putParam("uuid", queueUuid);
}

void FortEndCommand::refuse(const std::string& code, ValueDict* params)
{
    // The power of traps is part of fortPower, so it is taken back from there and not from
    // armyPower.
    takeBackPower(player().fortPower);
    CommandBase::refuse(code, params);
}

void FortEndCommand::take(ValueDict* params)
{
    if (ArmyInfo* traps = ArmyController::findTraps(m_id))
    {
        traps->finishTime = 0;
        traps->free = params->getInt("free");
        // A kind can borrow the picture of another. If that other is not found, its own icon is
        // shown.
        const ArmyInfo* pictured = ArmyController::findTraps(traps->getPictureId());
        traps->showReadyHint((pictured ? pictured : traps)->getBodyIcon());
    }
    // Done even if the kind is unknown, as are the notices after it.
    ResultParser::parseResult(getCommand(), m_id, params);
    post(ArmyController::armyNumChange);
    post(ArmyController::troopsChange);
    post(ArmyController::troopsHarvest);
    closeTrainingPanel();
    player().collectedArmyPower = 0;
}

// Giving up

fireandcomman::fireandcomman(const std::string& id, int num, const std::string& key) : CommandBase(key)
{
    putParam("id", id);
    putParam("num", num);
}

// A missing reply gives an empty key, which matches none of the three.
bool fireandcomman::checkCmd(ValueDict* reply)
{
    const std::string key = reply ? reply->getText("cmd") : "";
    return key == soldiers || key == traps || key == wounded;
}

bool fireandcomman::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // Kept before the base runs, because take() is called from there and has to know which list
    // the reply is about. The key of this request would not do, as the reply may belong to one of
    // the other two.
    m_answered = reply->getText("cmd");
    return CommandBase::handleRecieve(reply);
}

void fireandcomman::take(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    // Soldiers and traps come as one record with the new total: "fort.destory" with a "free" of 12
    // sets that trap's count to 12. The wounded come as a list; those not in it keep their number.
    if (m_answered != wounded)
    {
        auto& kinds = m_answered == soldiers ? global->armyMap : global->fortMap;
        kinds[params->getText("id")].free = params->getInt("free");
    }
    else
        for (const ValueDict* entry : params->records("hospital"))
            global->treatMap[entry->getText("id")].dead = entry->getInt("dead");
    post(ArmyController::armyNumChange);
    post(ArmyController::troopsChange);
}

ArmyCancelCommand::ArmyCancelCommand(const std::string& id) : CommandBase("army.cancel")
{
    putParam("id", id);
}

// Only the resources are taken here; a cancelled batch of traps goes through ResultParser and can
// change the gold too.
void ArmyCancelCommand::take(ValueDict* params)
{
    GlobalData::shared()->resourceInfo.setResourceData(params);
}

FortCancelCommand::FortCancelCommand(const std::string& id) : CommandBase("fort.cancel"), m_id(id)
{
    putParam("id", id);
}

void FortCancelCommand::take(ValueDict* params)
{
    ResultParser::parseResult(getCommand(), m_id, params);
}

FortDismissCommand::FortDismissCommand(const std::string& id, int num) : CommandBase("fort.destory"), m_id(id)
{
    putParam("id", id);
    putParam("num", num);
}

// Takes gold and resources only. The count of traps is not changed here, unlike in fireandcomman.
void FortDismissCommand::take(ValueDict* params)
{
    ResultParser::parseResult(getCommand(), m_id, params);
}
