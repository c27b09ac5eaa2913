/*
 * Loads its layout and fills it from the controller's current phased quest: picture, required
 * level and, for a reached phase, the "complete" timeline.
 */
#include "view/popup/quests/PhasedQuestIcon.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PhasedQuestController.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/Sheets.h"

PhasedQuestIcon* PhasedQuestIcon::create()
{
    return createWith<PhasedQuestIcon>(&PhasedQuestIcon::initPhasedQuestIcon);
}

bool PhasedQuestIcon::initPhasedQuestIcon()
{
    useSheets(this, {1005});
    CCBLoadFile("PhasedQuestIcon", this, this);
    // Comes after the layout, which binds the sprite and the label that are filled here.
    questStatusUpdate(PhasedQuestController::getInstance()->getCurrentQuestInfo());
    return true;
}

bool PhasedQuestIcon::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_hintLabel, m_iconSpr);
}

void PhasedQuestIcon::questStatusUpdate(RefObject* phase)
{
    // Null or an object of another type clears m_phase, while the picture and the text stay as
    // they were.
    m_phase = dynamic_cast<PhasedQuestInfo*>(phase);
    if (!m_phase)
        return;
    m_iconSpr->setDisplayFrame(CCLoadSprite::loadResource(m_phase->btnIcon));
    m_hintLabel->setString(localText("7100092", {std::to_string(m_phase->requireLevel)}));
    if (m_phase->state == PhasedQuestInfo::reached)
        playTimeline("complete");
}
