#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <map>
#include <string>

class ValueDict;

/** A timed contest of the older sort, which the server pushes. Its aims and prizes depend on a level. */
class ActivityInfo : public RefObject
{
public:
    static ActivityInfo* create();
    virtual bool init() { return true; }
    void parse(ValueDict* activity);

    int level = 0;
    int startTime = 0; // in world seconds, as endTime
    int endTime = 0;
    std::string id;
    int kind = 0;       // there is one of each at a time
    std::string levels; // where the brackets end: "5;10;20"
    std::string rewardFlag;
    std::map<int, int> actions;
    CCSafeObject<ValueArray> scoreRanges; // the score that each stage needs
    CCSafeObject<ValueArray> prizes;      // of {"type", "value", "need"}, stage by stage
    CCSafeObject<ValueArray> board;
    int score = 0;

private:
    size_t getBracket() const;
    void readScoreRanges(const std::string& ofAllBrackets, size_t bracket);
    void readPrizes(const ValueArray* stages);
};
