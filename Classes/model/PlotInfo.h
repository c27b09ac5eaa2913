#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** A scripted scene of the tutorial: who says what, and from where. */
class PlotInfo : public RefObject
{
public:
    /** Adds to the lists: each plot needs a record of its own. */
    void parse(ValueDict* attributes);

    std::string id;
    int order = 0;
    int cover = 0;
    std::vector<std::string> figures;
    std::vector<std::string> seats;
    std::vector<std::string> contents;
    std::vector<std::string> names;
};
