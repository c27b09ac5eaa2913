/*
 * Shows the layout jiasu_guang, which is loaded into the node as it is created.
 */
#include "scene/cropscene/InnerRiskCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

InnerRiskCCB* InnerRiskCCB::create()
{
    return createWith<InnerRiskCCB>(&InnerRiskCCB::initInnerRiskCCB);
}

bool InnerRiskCCB::initInnerRiskCCB()
{
    CCBLoadFile("jiasu_guang", this, this);
    return true;
}
