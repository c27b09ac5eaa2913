/*
 * Fills a task from its table row and then lays the server's progress over it, deciding whether
 * the task is finished.
 */
#include "model/DailyActiveItemInfo.h"

#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

void DailyActiveItemInfo::initData(ValueDict* attributes)
{
    attributes->read("id", id);
    attributes->read("accept1", accept1);
    if (attributes->read("name", name))
        name = localText(name);
    attributes->read("desc", desc);
    attributes->read("desc2", desc2);
    attributes->read("target", target);
    attributes->read("point", point);
    attributes->read("gotype", gotype);
    attributes->read("go", go);
    if (attributes->read("pic", pic))
        pic += ".png";
    // Only a name just read gets the ending; the default icon has it already.
    if (attributes->read("icon", icon))
        icon += ".png";
    attributes->read("show", show);
}

void DailyActiveItemInfo::initData(const std::string& taskId)
{
    initData(rowOf(taskId));
}

void DailyActiveItemInfo::updateData(ValueDict* task, bool fromPush)
{
    task->read("num", num);
    task->read("totalNum", totalNum);
    task->read("times", times);
    task->read("totalTimes", totalTimes);
    // When the server says it outright, the counts aren't compared and justCompleted isn't
    // touched.
    if (task->read("hasCom", hasCom))
        return;
    // 3 of 3 is finished, 2 of 3 is not.
    hasCom = times >= totalTimes;
    if (hasCom && fromPush)
        justCompleted = true;
}
