#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A way to train generals. */
class TrainInfo : public RefObject
{
public:
    explicit TrainInfo(ValueDict* row);
    void updateTrainInfo(ValueDict* data);

    std::string id;
    std::string genUid; // who is being trained
    double finish = -1; // in milliseconds of the world map's clock, as the next; -1 until known
    double end = -1;
    std::string name;
    int cost = 0;
    std::string icon;
    int rateExp = 0;
    int totalTime = 0;
    int spending = 0;
    int suddenly = 0;
    double entryTime = 0;
    bool available = false;
};
