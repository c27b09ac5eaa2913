/*
 * A node whose whole content is one tip bubble with the text 161006, its animation started before
 * the bubble is added as a child.
 */
#include "view/titans/QBTitansBuildingPopUI.h"

#include "controller/LocalController.h"
#include "view/popup/alliance/AllianceIntroTip.h"

QBTitansBuildingPopUI* QBTitansBuildingPopUI::create()
{
    return createWith<QBTitansBuildingPopUI>(&QBTitansBuildingPopUI::init);
}

bool QBTitansBuildingPopUI::init()
{
    AllianceIntroTip* tip = AllianceIntroTip::createAutoAdjust(tipAbove, localText("161006"), 0, 0);
    tip->setAnimationAndPlay(3, 5);
    addChild(tip, 0, 9);
    return true;
}
