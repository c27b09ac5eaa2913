/*
 * Shows how far the alliance has come towards a further fortress, as three conditions with a text,
 * a count and a bar each. init finds the fortress's row in the local tables by its number, and
 * showConditions sets the alliance's present figures against that row and passes each pair to
 * showProgress. The parts of a condition lie at the same index in every bound array, so the order
 * of the conditions table must match the layout.
 */
#include "view/popup/alliance/TerritoryUnlockTipsView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

TerritoryUnlockTipsView* TerritoryUnlockTipsView::create(const std::string& name, int territoryNum)
{
    return createWith<TerritoryUnlockTipsView>(&TerritoryUnlockTipsView::init, name, territoryNum);
}

bool TerritoryUnlockTipsView::init(const std::string& name, int territoryNum)
{
    constexpr int rowBeforeFirst = 6000;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {504});
    loadLayout(this, "TerritoryUnlockTipsView");
    m_titleLabel->setString(withoutMarkup(plainLine(name)));
    m_tipLabel->setString(localText("115398"));
    // The rows are numbered on from 6000, so fortress 3 has the id 6003.
    const std::string id = std::to_string(rowBeforeFirst + territoryNum);
    // Without a row the popup still opens, with its title and tip but no conditions filled in.
    if (const ValueDict* row = LocalController::shared()->DBXMLManager()->findObject(id))
        showConditions(row, territoryNum);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            // A touch inside m_touchNode leaves the popup open; one anywhere else closes it.
            if (!isTouchInside(m_touchNode, touch))
                closeSelf();
        });
    return true;
}

/** The first two fortresses ask for no science. */
void TerritoryUnlockTipsView::showConditions(const ValueDict* row, int territoryNum)
{
    const AllianceInfo& alliance = AllianceInfo::own();
    const bool needsScience = territoryNum != 1 && territoryNum != 2;
    const struct
    {
        double current;
        std::string needed;
        const char* text;
        // The needed amounts stay text, as they are shown just as the table has them, and become
        // numbers only for the bar.
        const char* icon;
    } conditions[conditionCount] = {
        {static_cast<double>(alliance.curMember), row->getText("condition1"), "115395",
         "alliance_currentnum.png"},
        {static_cast<double>(alliance.fightpower), row->getText("condition2"), "115396",
         "alliance_totalforce.png"},
        {static_cast<double>(ScienceController::getInstance()->getTotalAllScPoints()),
         needsScience ? row->getText("condition3") : "1", "115397", "allianceScience.png"},
    };
    // The science entry is filled in even when it is not asked for, with 1 as the amount needed,
    // and its node is hidden after the loop.
    for (int i = 0; i < conditionCount; ++i)
    {
        const auto& condition = conditions[i];
        m_lockLabel[i]->setString(localText(condition.text, {condition.needed}));
        m_conditionLabel[i]->setString(CC_ITOA(condition.current) + ("/" + condition.needed));
        showProgress(i, condition.current, realOf(condition.needed));
        m_icon[i]->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(condition.icon), 80, false));
    }
    if (!needsScience)
        m_node[2]->setVisible(false);
}

void TerritoryUnlockTipsView::showProgress(int condition, double current, double needed)
{
    // Keeps a missing or zero amount from being divided by; the bar then stays as the layout has
    // it.
    if (needed == 0)
        return;
    // With 30 members of 40 the bar is scaled to 0.75; 50 of 40 is held at 1, so it cannot grow
    // past its frame.
    const double share = std::clamp(current / needed, 0.0, 1.0);
    m_bar[condition]->setScaleX(static_cast<float>(share));
    m_lbar[condition]->setVisible(share > 0);
    // The right end appears only on a bar that is practically full, the left one as soon as there
    // is anything to show.
    m_rbar[condition]->setVisible(share > 0.99f);
}

bool TerritoryUnlockTipsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel)
        .asFamily("m_lock1Label", m_lockLabel)
        .asFamily("m_condition1Label", m_conditionLabel)
        .MEMBERS(m_tipLabel)
        .asFamily("m_bar", m_bar)
        .MEMBERS(m_touchNode)
        .asFamily("m_icon", m_icon)
        .asFamily("m_node", m_node)
        .asFamily("m_lbar", m_lbar)
        .asFamily("m_rbar", m_rbar);
}
