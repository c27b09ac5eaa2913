/*
 * Fills a popup with the monster's name, its level and the rewards of the newest fight, which it
 * takes from ZombieAttack_new::newestFight. The fight's result decides the rest: a kill fills the
 * reward grid, and a monster that survived makes the popup close itself again.
 */
#include "view/popup/monsters/ZombieAttackWin.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/TalentController.h"
#include "engine/director/Director.h"
#include "model/MailMonsterInfo.h"
#include "view/popup/monsters/ZombieAttack_new.h"
#include "view/shapes/RewardGrid.h"
#include "view/shapes/Sheets.h"

ZombieAttackWin* ZombieAttackWin::create()
{
    return createWith<ZombieAttackWin>(&ZombieAttackWin::init);
}

// setData comes last because it writes to m_nameLV and m_rewardNode, which are bound while the
// layout loads.
bool ZombieAttackWin::init()
{
    PopupBaseView::init();
    TalentController::getInstance()->makeEndowment();
    useSheets(this, {102, 305, 206, 509});
    loadLayout(this, "ZombieAttackGift", Director::shared()->getWinSize());
    setModelLayerTouchCallback([this](Touch* /*touch*/) { closeSelf(); });
    setData();
    return true;
}

bool ZombieAttackWin::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLV, m_rewardNode);
}

void ZombieAttackWin::setData()
{
    // The true skips a first-kill entry, so the rewards come from the second entry of that report.
    // Without a fight the popup stays open as the layout made it.
    const MailMonsterInfo* fight = ZombieAttack_new::newestFight(true);
    if (!fight)
        return;
    if (fight->resultKind == MailMonsterInfo::monsterSurvived)
        scheduleOnce(&ZombieAttackWin::closeLater, 0);
    else if (fight->resultKind == MailMonsterInfo::monsterKilled)
        RewardGrid{.step = 140,
                   .fontSize = 18,
                   .nameColor = {58, 97, 127},
                   .amountColor = {23, 142, 0},
                   .captivesColor = {58, 97, 127},
                   .captivesQuality = RewardGrid::noGround,
                   .hasItemBadge = false}
            .fill(m_rewardNode, fight->rewardList);
    // The name is set for any result, even when the popup is about to close or no grid was filled.
    m_nameLV->setString(CCCommonUtils::getNameById(fight->monsterId) + " Lv." +
                        CCCommonUtils::getPropById(fight->monsterId, "level"));
}

/** It can be closed only after it has been shown. */
void ZombieAttackWin::closeLater(float /*seconds*/)
{
    closeSelf();
}
