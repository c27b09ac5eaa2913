#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A step of the tutorial, as its table has it. */
class GuideInfo : public RefObject
{
public:
    void parse(ValueDict* attributes);

    std::string id;
    std::string interface;
    int order = 0;
    int plot = 0; // its id
    int arrow = 0;
    std::string area;
    int operate = 0;
    int hide = 0;
    std::string fly;
    std::string display;
    std::string bling;
    bool enforce = false;
    std::string mark;
    std::string decide;
    std::string step;
    std::string transition;
    std::string open;
};
