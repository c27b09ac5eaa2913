/*
 * Reads the row whose id is m_taskCompleteId into a plain stage, which later compares its end with
 * the number of completed quests.
 */
#include "view/popup/achievement/QuestStage.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/base/ValueDict.h"

QuestStage QuestStage::current()
{
    const std::string id = std::to_string(QuestController::getInstance()->m_taskCompleteId);
    const ValueDict* row = LocalController::shared()->DBXMLManager()->findObject(id);
    // An id without a row gives a stage with an empty icon, which isShown() turns down.
    if (!row)
        return {};
    return {row->getText("icon"), row->getInt("reward"), row->getInt("para0"), row->getInt("para1")};
}

bool QuestStage::isShown() const
{
    return !icon.empty() && CCCommonUtils::isTestPlatformAndServer("quest_stage");
}

bool QuestStage::isReached() const
{
    return QuestController::getInstance()->m_taskCompleteNum >= end;
}
