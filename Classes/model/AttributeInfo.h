#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A row of the statistics in a lord's profile. */
class AttributeInfo : public RefObject
{
public:
    AttributeInfo() = default;
    /** From a row of the table "lordDetails". */
    explicit AttributeInfo(ValueDict* row);

    int id = 0;
    int area = 0;       // the panel that it stands in
    int type = 0;       // its place there
    std::string effect; // a figure of the player's record, or effect numbers
    int show = 0;       // how the value is written
    int buff = 0;       // the sign before it
    std::string name;   // a text id, as `description`
    std::string icon;
    std::string description;
    bool inMail = false;
    int mailOrder = 0;
    bool attack = false; // on which side of a fight it counts, as the next
    bool defend = false;
};
