#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** One level of a series of achievements, with how far the player has come in it. */
class AchievementInfo
{
public:
    enum State
    {
        inProgress = 0,
        finished = 1, // its reward waits
        taken = 2
    };

    // From its row of the table
    void initData(ValueDict* attributes) { setXmlData(attributes); }
    void initData(const std::string& itemId) { setXmlData(itemId); }
    void setXmlData(ValueDict* attributes);
    void setXmlData(const std::string& itemId);

    /** From the server; the table is read again too. */
    void updateData(ValueDict* entry);
    /** Only the progress. */
    void updateNumData(ValueDict* entry);
    /** True when `visible` has changed. */
    bool refreshVisibleFlag();

    std::string series;
    std::string id;
    int state = inProgress;
    double para1 = 1; // the target
    double num = 0;   // what is reached of it
    int show = 0;     // the castle's level from which it is visible
    int level = 0;    // in its series
    int seriesNum = 0;
    std::string medal; // that its series counts for
    std::string name;
    std::string desc;
    std::string iconMain;
    std::string iconSub;
    CCSafeObject<ValueArray> reward;
    bool visible = false;
    double startTime = 0; // in server seconds
    double endTime = 0;
};
