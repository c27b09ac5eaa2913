/*
 * Sets up what the phase panels share and fills in the texts and icon of a state. A subclass calls
 * initPanel first and showState after it, because showState reads m_phase and the nodes that the
 * layout has bound.
 */
#include "view/popup/quests/PhaseQuestPanel.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/PhasedQuestInfo.h"
#include "view/shapes/Sheets.h"

bool PhaseQuestPanel::initPanel(PhasedQuestInfo* phase, const char* layout, const std::vector<int>& sheets)
{
    if (!phase)
        return false;
    PopupBaseView::init();
    m_phase = phase;
    setIsHDPanel(true);
    setModelLayerOpacity(180);
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, sheets);
    // Binds the members through bindPanel, so the picture can't be set any earlier.
    CCBLoadFile(layout, this, this);
    m_picSpr->setDisplayFrame(CCLoadSprite::loadResource(phase->pic));
    CCCommonUtils::setSpriteMaxSize(m_picSpr, 350);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_touchNode, touch))
                closeSelf();
        });
    return true;
}

// The state is used directly as an index into the phase's titles, descriptions and icons, so it
// must be one that they have.
void PhaseQuestPanel::showState(int state)
{
    m_titleLabel->setString(localText(m_phase->titles[state]));
    m_descLabel->setString(localText(m_phase->descriptions[state]));
    m_iconSpr->setDisplayFrame(CCLoadSprite::loadResource(m_phase->icons[state]));
}

// Returns the bindings unfinished, so that a subclass can chain its own members to them.
MemberBindings PhaseQuestPanel::bindPanel(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picSpr, m_iconSpr, m_titleLabel, m_descLabel, m_touchNode);
}

void PhaseQuestPanel::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
