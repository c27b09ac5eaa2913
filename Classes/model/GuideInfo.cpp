/*
 * Copies one row of the tutorial's table into a step, turning the numbers and the `enforce` flag
 * from text.
 */
#include "model/GuideInfo.h"

#include "engine/base/ValueDict.h"

// Assigns every field, so a second row parsed into the same object leaves nothing of the first.
void GuideInfo::parse(ValueDict* attributes)
{
    id = attributes->getText("id");
    interface = attributes->getText("interface");
    order = attributes->getInt("order");
    plot = attributes->getInt("plot");
    arrow = attributes->getInt("arrow");
    area = attributes->getText("area");
    operate = attributes->getInt("operate");
    hide = attributes->getInt("hide");
    fly = attributes->getText("fly");
    display = attributes->getText("display");
    bling = attributes->getText("bling");
    enforce = !attributes->getText("enforce").empty(); // whatever it says, "0" too
    mark = attributes->getText("mark");
    decide = attributes->getText("decide");
    step = attributes->getText("step");
    transition = attributes->getText("transition");
    open = attributes->getText("open");
}
