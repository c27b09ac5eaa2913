/*
 * Copies one table row into a statistic's fields and turns two text columns into flags.
 */
#include "model/AttributeInfo.h"

#include "engine/base/ValueDict.h"

AttributeInfo::AttributeInfo(ValueDict* row)
{
    // A row without an id leaves the other fields at their defaults.
    if (!row->read("id", id))
        return;
    area = row->getInt("area");
    type = row->getInt("type");
    effect = row->getText("effect");
    show = row->getInt("show");
    buff = row->getInt("buff");
    name = row->getText("name");
    icon = row->getText("icon");
    description = row->getText("description");
    inMail = row->getText("where").find("mail") != std::string::npos;
    mailOrder = row->getInt("mail_order");
    const std::string sides = row->getText("attack_defend");
    // A text that holds both words sets both flags.
    attack = sides.find("attack") != std::string::npos;
    defend = sides.find("defend") != std::string::npos;
}
