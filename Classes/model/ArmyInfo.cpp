/*
 * Keeps the figures of a unit, follows its training and looks up its name, texts and pictures by
 * armyId. setArmyInfo and setFinishiTime store finishTime and train, the number under way;
 * setEndTime with 0 ends the training and, unless silent, moves train into free. isArmy picks the
 * texts of the hint and whether a sheet is asked for.
 */
#include "model/ArmyInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Scheduler.h"
#include "model/ServerTime.h"

ArmyInfo::ArmyInfo(ValueDict* data) : isArmy(true)
{
    setArmyInfo(data);
    // The last two digits: 107903 gives 3. Later calls of setArmyInfo do not work it out again.
    grade = wholeOf(armyId) % 100;
}

void ArmyInfo::setArmyInfo(ValueDict* data)
{
    data->read("range", range);
    data->read("id", armyId);
    data->read("heal_silver", healSilver);
    data->read("heal_res", healRes);
    data->read("heal_time", healTime);
    data->read("time", time);
    data->read("free", free);
    data->read("upkeep", upkeep);
    data->read("defen", defen);
    data->read("move", move);
    data->read("attack", attack);
    data->read("pve", pve);
    data->read("wood", wood);
    data->read("food", food);
    data->read("silver", silver);
    data->read("iron", iron);
    data->read("stone", stone);
    data->read("level", level);
    data->read("load", load);
    data->read("speed", speed);
    data->read("march", march);
    data->read("health", health);
    data->read("power", power);
    data->read("train", train);
    if (data->has("finish"))
    {
        // Set to 0 first, since setFinishiTime returns early on an empty finish, which thus ends
        // as no training.
        finishTime = 0;
        setFinishiTime(data);
    }
}

void ArmyInfo::setFinishiTime(ValueDict* data)
{
    if (data->getText("finish").empty())
        return;
    finishTime = worldTimeIn(data, "finish");
    train = data->getInt("train");
}

void ArmyInfo::setEndTime(double endTime, bool silent)
{
    Scheduler::shared()->unscheduleAll(this);
    // free must grow before train is cleared below: 100 free and 50 in training become 150 and 0.
    // When silent, train is dropped, free stays 100 and no hint appears.
    if (endTime == 0 && !silent)
    {
        free += train;
        if (isArmy)
            CCLoadSprite::doResourceByCommonIndex(getSheetIndex(), true);
        showReadyHint(getBodyIcon());
        if (isArmy)
            CCLoadSprite::doResourceByCommonIndex(getSheetIndex(), false);
    }
    if (endTime == 0)
        train = 0;
    finishTime = static_cast<int>(endTime);
}

void ArmyInfo::showReadyHint(const std::string& icon, int iconSizeKind) const
{
    CCCommonUtils::flyHint(icon, localText(isArmy ? "103673" : "103675"),
                           localText(isArmy ? "103674" : "103676", {getName()}), 3, 0, false, 0, "",
                           iconSizeKind);
}

std::string ArmyInfo::getName() const
{
    return CCCommonUtils::getNameById(armyId);
}

std::string ArmyInfo::getDesc() const
{
    return localText(CCCommonUtils::getPropById(armyId, "description"));
}

std::string ArmyInfo::getIcon() const
{
    return CCCommonUtils::getPropById(armyId, "icon") + ".png";
}

std::string ArmyInfo::getHeadIcon() const
{
    return CCCommonUtils::getPropById(armyId, "icon") + "_small.png";
}

std::string ArmyInfo::getPictureId() const
{
    const int id = wholeOf(armyId);
    // Five tiers share the picture of the first: 107913 gives 107910, while 107905 is outside and
    // stays itself.
    for (const int firstTier : {107900, 107910, 107920})
        if (id >= firstTier && id <= firstTier + 4)
            return std::to_string(firstTier);
    return armyId;
}

int ArmyInfo::getSheetIndex() const
{
    // 107903 / 100 is 1079, which gives sheet 209; the tier is lost in the division.
    return wholeOf(armyId) / 100 - 1070 + 200;
}

/** "" beyond the ends. */
static std::string fieldOf(const std::string& list, const char* separator, int index)
{
    const std::vector<std::string> fields = CCCommonUtils::splitString(list, separator);
    return index >= 0 && index < std::ssize(fields) ? fields[index] : "";
}

std::string ArmyInfo::getAttrIcon(int index) const
{
    return fieldOf(CCCommonUtils::getPropById(armyId, "featureicon"), ";", index);
}

void ArmyInfo::getAttrDesc(int index, std::vector<std::string>& texts) const
{
    // Bars part the features and semicolons the two texts of one: "a;b|c;d" at index 1 gives c and
    // d. Two texts are added even when the index is beyond the end, then both empty.
    const std::string feature = fieldOf(CCCommonUtils::getPropById(armyId, "featuredescription"), "|", index);
    texts.push_back(fieldOf(feature, ";", 0));
    texts.push_back(fieldOf(feature, ";", 1));
}
