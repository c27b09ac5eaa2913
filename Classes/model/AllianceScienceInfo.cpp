/*
 * Keeps one science's state and its share in the alliance's effects, whose totals lie in
 * ScienceController. SetInfoFromServer stores values without touching the totals, so
 * recountEffects has to follow for them to count; UpdatePushInfo adds the difference by itself.
 * m_counted remembers what this science has added, by effect, so that the share can be taken out
 * again.
 */
#include "model/AllianceScienceInfo.h"

#include "Ext/NumberLists.h"
#include "controller/ScienceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

static float valueOf(const std::string& text)
{
    return static_cast<float>(realOf(text));
}

AllianceScienceInfo::AllianceScienceInfo(ValueDict* row)
{
    id = row->getInt("id");
    name = row->getText("name");
    icon = row->getText("icon");
    description = row->getText("description");
    points = row->getInt("points");
    floor = row->getInt("floor");
    donate = row->getInt("donate");
    hide = row->getInt("hide");
    maxLevel = row->getInt("max_lv");
}

void AllianceScienceInfo::SetInfoFromServer(ValueDict* data, bool optionsOnly)
{
    highRes = data->getInt("highRes");
    highNum = data->getInt("highNum");
    highContribute = data->getInt("highContribute");
    highProgress = data->getInt("highProgress");
    midRes = data->getInt("midRes");
    midNum = data->getInt("midNum");
    midContribute = data->getInt("midContribute");
    midProgress = data->getInt("midProgress");
    lowRes = data->getInt("lowRes");
    lowNum = data->getInt("lowNum");
    lowContribute = data->getInt("lowContribute");
    lowProgress = data->getInt("lowProgress");
    midAvailable = data->getInt("midAvailable");
    highAvailable = data->getInt("highAvailable");
    if (optionsOnly)
        return;
    readProgress(data);
    readValues(data);
}

void AllianceScienceInfo::UpdatePushInfo(ValueDict* data)
{
    readProgress(data);
    // Compared before readValues overwrites para2, and added to the effects of the old para1: with
    // para1 "10;11", a step from 5 to 7.5 adds 2.5 to effects 10 and 11.
    const std::string value = data->getText("para2");
    if (value != para2)
        raiseEffects(valueOf(value) - valueOf(para2));
    readValues(data);
}

void AllianceScienceInfo::readProgress(const ValueDict* data)
{
    level = data->getInt("level");
    currentPro = data->getInt("currentPro");
    needPro = data->getInt("needPro");
    star = data->getInt("star");
    // The server sends milliseconds. Anything below a full second counts as no time, as 999 / 1000
    // is 0, and startTime keeps its earlier value; finishTime works alike.
    if (data->getLong("startTime") / 1000 > 0)
        startTime = worldTimeIn(data, "startTime");
    if (data->getLong("finishTime") / 1000 > 0)
        finishTime = worldTimeIn(data, "finishTime");
}

void AllianceScienceInfo::readValues(const ValueDict* data)
{
    para1 = data->getText("para1");
    para2 = data->getText("para2");
    nextPara2 = data->getText("nextPara2");
}

void AllianceScienceInfo::raiseEffects(float amount)
{
    for (const int effect : numbersOf(para1))
    {
        ScienceController::getInstance()->m_allianceEffects[effect] += amount;
        m_counted[effect] += amount;
    }
}

void AllianceScienceInfo::recountEffects()
{
    // Takes out the recorded shares rather than the old para2, which may be overwritten by now:
    // with 5 counted and para2 at 8, the total falls by 5 and rises by 8.
    for (const auto& [effect, share] : m_counted)
        ScienceController::getInstance()->m_allianceEffects[effect] -= share;
    m_counted.clear();
    raiseEffects(valueOf(para2));
}

void AllianceScienceInfo::withdrawOffers()
{
    highRes = midRes = lowRes = noOffer;
    highNum = midNum = lowNum = 0;
    highContribute = midContribute = lowContribute = 0;
    highProgress = midProgress = lowProgress = 0;
}

void AllianceScienceInfo::reset()
{
    withdrawOffers();
    level = currentPro = needPro = star = 0;
    startTime = finishTime = 0;
    para1.clear();
    para2.clear();
    nextPara2.clear();
    // Forgotten, not subtracted: kept shares would be taken off the emptied totals at the next
    // recountEffects.
    m_counted.clear();
}
