/*
 * Shows the time left for the event, renewed once a second, and posts RepayController::infoInit
 * when none is left; the glow is switched separately through showPartical.
 */
#include "view/popup/offers/RepayIcon.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/RepayController.h"
#include "model/ServerTime.h"
#include "view/shapes/Particles.h"

RepayIcon* RepayIcon::create()
{
    return createWith<RepayIcon>(&RepayIcon::init);
}

bool RepayIcon::init()
{
    loadLayout(this, "RepayIcon");
    onTimer(0);
    schedule(&RepayIcon::onTimer, 1);
    return true;
}

void RepayIcon::onTimer(float seconds)
{
    const int left = secondsUntil(RepayController::getInstance()->getEndTime());
    m_lblTime->setString(CC_SECTOA(left));
    // The direct call from init passes 0 and so just sets the text; an event that has ended is
    // announced by the scheduled calls, after the icon has been made.
    if (left > 0 || seconds == 0)
        return;
    const KeepAlive keepAlive(this); // the display takes it away
    post(RepayController::infoInit);
}

void RepayIcon::showPartical(bool on)
{
    if (!on)
        return m_aniNode->removeAllChildren();
    // Switching on twice must not stack a second set of particles.
    if (m_aniNode->getChildrenCount() > 0)
        return;
    addParticles(m_aniNode, {"Rose_3", "VIPGlow_3"});
}

bool RepayIcon::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_lblTime, m_aniNode);
}
