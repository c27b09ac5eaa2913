/*
 * Declares a dragon as plain open fields that two setters fill, one from the table and one from
 * the server; each leaves alone what only the other reads.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A dragon that the player owns. */
class DragonInfo : public RefObject
{
public:
    DragonInfo() = default;
    explicit DragonInfo(ValueDict* row);
    void SetInfoFromXml(ValueDict* row);
    void SetInfoFromServer(ValueDict* data);

    int id = 0;
    std::string uuid;
    std::string name;
    int level = 1;
    int exp = 1;
    int star = 1;
    std::string system;
    int gain = 0;
    int sell = 0;
    std::string place;
};
