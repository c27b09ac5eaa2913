/*
 * Shows the reward for the kills of a trial, split over up to three tiers, and finishes the trial
 * when the button is pressed. init accepts only the two states that have a text here and needs the
 * reward bands before it builds any row. addRows decides how many tiers were reached, and each
 * TrainingRwdCell works out its own share from the same kills and bands. The shares of all rows
 * therefore add up to the kills.
 */
#include "view/popup/DailyActive/TrainingRwdView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "model/ToolInfo.h"
#include "view/popup/DailyActive/Fireworks.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int tiers = 3;
// Used for the panel as well as for spacing the rows, so the two stay in step.
constexpr float rowHeight = 110;

ActivityController* events()
{
    return ActivityController::getInstance();
}
} // namespace

TrainingRwdView* TrainingRwdView::create()
{
    return createWith<TrainingRwdView>(&TrainingRwdView::init);
}

bool TrainingRwdView::init()
{
    // The panel comes first, because the lines below use the nodes that its layout binds.
    if (!initPanel(rowHeight))
        return false;
    m_dragDistance = 10;
    useSheets(this, {502});
    m_congratuTTF->setString(localText("107502"));
    m_titleTTF->setString("");

    const int state = events()->getMyTrialState();
    const int kills = events()->getKilledMonsterCnt();
    if (state == ActivityController::trialOutOfAttacks)
        m_rwdInfoLabel->setString(localText("137538"));
    else if (state == ActivityController::trialChest)
        m_rwdInfoLabel->setString(localText("137537", {std::to_string(kills)}));
    else
        return false;
    // Must stand before addRows, which, like the cells, indexes the bands without checking their
    // number.
    if (events()->m_trialRewardBands.size() < tiers)
        return false;
    addRows(kills);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("137539"));
    addParticle();
    return true;
}

void TrainingRwdView::addRows(int kills)
{
    constexpr float columnHeight = 340;
    const std::vector<int>& bands = events()->m_trialRewardBands;
    // A band's upper end still belongs to it. With bands of 10 and 20, 10 kills give one row, 25
    // give two and 31 give three; no kills still give one row.
    const int rows = kills <= bands[0] ? 1 : kills <= bands[0] + bands[1] ? 2 : tiers;
    // Spreads what the rows leave of the column evenly above, between and below them: two rows
    // leave 340 - 220 = 120, so three gaps of 40; three rows leave gaps of 2.5.
    const float gap = (columnHeight - rowHeight * static_cast<float>(rows)) / static_cast<float>(rows + 1);
    for (int tier = 1; tier <= rows; ++tier)
    {
        // Counts the rows under this one, so that the first tier is on top: with two rows, tier 1
        // has one below it and stands at 110 + 2 * 40 = 190, tier 2 at 40.
        const auto below = static_cast<float>(rows - tier);
        TrainingRwdCell* row = TrainingRwdCell::create(tier, kills);
        row->setPosition(0, below * rowHeight + (below + 1) * gap);
        m_listNode->addChild(row);
    }
}

bool TrainingRwdView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Only the name of the extra label is bound here; other names go on to the base panel.
    return bindMembers(this, target, name, node).MEMBERS(m_rwdInfoLabel) ||
           BoxInfoPanel::onAssignCCBMemberVariable(target, name, node);
}

void TrainingRwdView::addParticle()
{
    addParticles(m_particleNode1, "DailyActivity_", 3);
    addParticles(m_particleNode2, {"DailyActivity_4", "DailyActivity_5", "DailyActivity_6"});
    // Repeats at short intervals for a limited number of times, so the fireworks end by
    // themselves.
    schedule(&TrainingRwdView::playGiftAnim, 0.2f, 5, 0);
    SoundController::sharedSound()->playEffects("daily_active_effect");
}

void TrainingRwdView::playGiftAnim(float /*seconds*/)
{
    addFirework(this);
}

void TrainingRwdView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    request(this, new TrialFinishCmd).waitOnScreen().send();
}

// A row

TrainingRwdCell* TrainingRwdCell::create(int tier, int kills)
{
    return createWith<TrainingRwdCell>(&TrainingRwdCell::init, tier, kills);
}

bool TrainingRwdCell::init(int tier, int kills)
{
    // Indexed by tier - 1, so a further tier would need an item here too.
    constexpr int items[tiers] = {209183, 209184, 209185};
    constexpr int iconSize = 100;
    CCBLoadFile("TrainingRwdCell", this, this);
    const std::vector<int>& bands = events()->m_trialRewardBands;
    int count = kills;
    // Takes off what the lower tiers have used up. With bands of 10 and 20 and 45 kills, tier 3 is
    // left with 45 - 10 - 20 = 15.
    for (int before = 1; before < tier; ++before)
        count -= bands[before - 1];
    // The last tier has no upper limit and takes the whole rest; in the same example tier 2 has 35
    // left and is cut to 20.
    if (tier < tiers)
        count = std::min(count, bands[tier - 1]);

    const int item = items[tier - 1];
    m_numLabel->setString("×" + std::to_string(count));
    m_infoLabel->setString(toolOf(item).getName());
    events()->createGoodsIcon(m_iconNode, std::to_string(item), iconSize);
    return true;
}

bool TrainingRwdCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoLabel, m_numLabel, m_iconNode);
}
