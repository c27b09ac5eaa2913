/*
 * Runs a notice with one line for experience and one for power, loaded once and shown again as
 * often as needed. `initNotice` loads the layout and hides it; `showGains` and `showPower` fill
 * the lines and end in `play`, which restarts the timeline and plans a burst of particles.
 * `removeSelf` just hides the notice, so it can be used again.
 */
#include "view/guiExt/FlyCBuildNotice.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/text/SystemLabel.h"
#include "view/guiExt/PassingNotice.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

bool FlyCBuildNotice::initNotice(const char* layout)
{
    // The numbers stand in a bitmap font in every language.
    const bool lacksFont =
        !CCLabelQJ::canBeSupportedWithBmpFont(LocalController::shared()->getLanguageFileName());
    // The switch is shared by all labels of this class, so it is on just while the layout loads
    // and is then turned back.
    if (lacksFont)
        CCLabelQJ::enableBmFont(true);
    CCBLoadFile(layout, this, this);
    if (lacksFont)
        CCLabelQJ::enableBmFont(false);

    m_expName->setString(localText("107509"));
    m_powerName->setString(localText("102163"));
    for (Node* line : partsOf(m_expNode, m_powerNode))
        addParticles(line, "UIGlowLoop_", 2);
    for (CCLabelQJ* value : {m_expValue.getObject(), m_powerValue.getObject()})
    {
        if (!value)
            continue;
        value->setString("+999");
        value->setFntFile("pve_fnt_title.fnt");
    }
    setVisible(false);
    observeOnStage(this, PassingNotice::removeAllHint, &FlyCBuildNotice::removeSelf, Missed::forget);
    return true;
}

bool FlyCBuildNotice::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_expItemNode, m_powerItemNode, m_expNode, m_powerNode, m_particleNode, m_expName,
                 m_expValue, m_powerName, m_powerValue);
}

void FlyCBuildNotice::removeSelf(RefObject* /*object*/)
{
    setVisible(false);
}

void FlyCBuildNotice::clearStage()
{
    post(PassingNotice::removeAllHint);
}

void FlyCBuildNotice::showGains(int exp, int power)
{
    m_expItemNode->setVisible(exp > 0);
    // Two lines stand at 30 and -30; a single one moves to the middle at 0.
    m_expItemNode->setPositionY(power > 0 ? 30 : 0);
    m_expValue->setString("+" + CC_CMDITOA(exp));
    m_powerItemNode->setVisible(power > 0);
    m_powerItemNode->setPositionY(exp > 0 ? -30 : 0);
    m_powerValue->setString("+" + CC_CMDITOA(power));
    play();
}

void FlyCBuildNotice::showPower(int power)
{
    m_expItemNode->setVisible(false);
    m_powerItemNode->setVisible(true);
    m_powerItemNode->setPositionY(0);
    // A negative number brings its own sign, so the plus is added from 0 upwards.
    m_powerValue->setString((power < 0 ? "" : "+") + CC_CMDITOA(power));
    play();
}

void FlyCBuildNotice::play()
{
    setVisible(true);
    playTimeline("FadeIn");
    m_particleNode->removeAllChildren();
    // If the notice is shown again within 0.4 seconds, the waiting burst is dropped and the time
    // counts from the latest call.
    unschedule(&FlyCBuildNotice::onPlayBoom);
    scheduleOnce(&FlyCBuildNotice::onPlayBoom, 0.4f);
}

void FlyCBuildNotice::onPlayBoom(float /*seconds*/)
{
    addParticles(m_particleNode.getObject(), "Construction_", 8);
}
