/*
 * Shows a boss's remaining hit points and leads the player on to a rally or to joining an
 * alliance. The panel opens with the numbers that the tapped tile already holds, and on entering
 * the stage it asks the server for fresh ones. The reply comes back through the observer set up in
 * initWithTile and updates both the stored tile and the bar. The attack button then chooses its
 * way by the player's alliance and stamina.
 */
#include "scene/world/ActBossPopUp.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

ActBossPopUp* ActBossPopUp::create(WorldCityInfo& tile)
{
    return createWith<ActBossPopUp>(&ActBossPopUp::initWithTile, tile);
}

bool ActBossPopUp::initWithTile(const WorldCityInfo& tile)
{
    if (!load("ActBossPopUp", tile))
        return false;
    // Kept apart from m_targetIndex: this one finds the stored tile again when the reply comes,
    // while the request, the reply and the rally go by the target.
    m_tappedIndex = tile.cityIndex;
    m_descriptionText->setString(localText("137468"));
    m_dropText->setString(localText("137467"));
    showHitPoints(tile.fieldMonsterInfo.currentHp, tile.fieldMonsterInfo.maxHp);

    const bool isMember = player().isInAlliance();
    CCCommonUtils::setButtonTitle(m_btn, localText(isMember ? "137447" : "7100218"));
    m_joinAllianceTips->setString(isMember ? "" : localText("137448"));

    addParticles(m_fireNode1, "UiFire_", 4);
    addParticles(m_fireNode2, "UiFire_", 4);
    observeOnStage(this, WorldDetailCommand::bossDetail, &ActBossPopUp::onDetailCallback);
    return true;
}

bool ActBossPopUp::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonsterCard::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_joinAllianceTips, m_bar, m_hpLabel, m_fireNode1, m_fireNode2);
}

void ActBossPopUp::onEnter()
{
    MonsterCard::onEnter();
    (new WorldDetailCommand(m_targetIndex, m_serverId))->sendAndRelease();
}

// Only this one picture needs a shift; for the others the offset is zero.
Point ActBossPopUp::getBustOffset(const std::string& frame) const
{
    return frame == "scws_bust.png" ? Point(47, 28) : Point();
}

void ActBossPopUp::showHitPoints(int current, int most)
{
    // With a maximum of 0 the current value stands in for the ratio, which avoids a division by
    // zero: 0 of 0 shows an empty bar, 5 of 0 a full one after the clamp. Ordinarily 50 of 200
    // gives 0.25, for the label and the bar's scale alike.
    const double ratio = most == 0 ? current : static_cast<double>(current) / most;
    const double share = std::clamp(ratio, 0.0, 1.0);
    m_hpLabel->setString(CC_ITOA_Percent(share));
    m_bar->setScaleX(static_cast<float>(share));
}

void ActBossPopUp::onDetailCallback(RefObject* detail)
{
    const auto* params = dynamic_cast<ValueDict*>(detail);
    // The notice may concern another boss or carry no dictionary; either would put wrong numbers
    // on this panel.
    if (!params || params->getInt("point") != m_targetIndex)
        return;
    const int most = params->getInt("mmhp");
    const int current = params->getInt("mchp");
    WorldCityInfo* tile = WorldController::getInstance()->findTile(m_tappedIndex);
    // By now the tile may be gone from the stored ones or hold something else, so it is written
    // only while it is still a boss. The panel shows the new numbers in either case.
    if (tile && tile->cityType == WorldCityType::boss)
    {
        tile->fieldMonsterInfo.maxHp = most;
        tile->fieldMonsterInfo.currentHp = current;
    }
    showHitPoints(current, most);
}

void ActBossPopUp::onAttackButton(RefObject* /*sender*/, unsigned /*event*/)
{
    const GlobalData* global = GlobalData::shared();
    // Membership is checked before stamina, so a player without an alliance is led to join one
    // whatever his stamina. Too little stamina gives a hint and leaves the panel open.
    if (!global->playerInfo.isInAlliance())
    {
        openPanel(JoinAllianceView::create(11));
        closeSelf();
        return;
    }
    if (WorldController::getInstance()->currentStamina < global->worldConfig.bossStaminaCost)
    {
        hint("E100047");
        return;
    }
    AllianceManager::getInstance()->openAllianceMassView(m_targetIndex);
    closeSelf();
}
