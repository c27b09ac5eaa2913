/*
 * Declares a flat record of a piece of equipment, with its prices, one effect and four numbered
 * attributes. It starts with empty texts and zeros, and `parse` fills it.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A piece of equipment as older servers tell it. */
class EquipInfo : public RefObject
{
public:
    void parse(ValueDict* data);

    std::string uid;
    std::string itemId;
    int count = 0;
    std::string general;
    int type = 0;
    int star = 0;
    int price_buy = 0;
    int price_sell = 0;
    std::string effect1;
    int value1 = 0;
    std::string attr1;
    std::string attr2;
    std::string attr3;
    std::string attr4;
    int attrLevel1 = 0;
    int attrLevel2 = 0;
    int attrLevel3 = 0;
    int attrLevel4 = 0;
};
