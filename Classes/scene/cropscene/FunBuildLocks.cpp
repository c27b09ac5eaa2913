/*
 * Decides when a building may be unlocked, shows that with a jumping lock, and removes the lock
 * once it is opened. onOpenLock compares the main city's level with the building's own opening
 * level or, for drill slots, with the table in drillOpeningLevel. playOpenLock then drops the lock
 * node and shows the level. The wishing well's tip and the soldiers of the ghost building are
 * handled here as well.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/ShaderUtils.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Texture.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/OtherAloneConfig.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "view/popup/alliance/AllianceIntroTip.h"

#include <algorithm>
#include <cstdlib>

// Places that open, and buildings that the player or the main city's level unlocks.

namespace
{
// Lets isTouchInTip find the tip again among the children of m_tipsNode.
constexpr int tipTag = 9;
} // namespace

int FunBuild::drillOpeningLevel(int slot)
{
    // Indexed by slot - 21, so the five entries serve slots 21 to 25: slot 23 reads levels[2],
    // which is 10. A new drill slot needs an entry here.
    constexpr int levels[] = {1, 1, 10, 15, 20};
    return isDrillSlot(slot) ? levels[slot - 21] : 0;
}

std::string FunBuild::getDrillsCCBName(int slot)
{
    if (!isDrillSlot(slot))
        return "";
    // Without m_info the place counts as locked. Slot 23 gives "pic502000_2_1" while locked and
    // "pic502000_2_2" once unlocked.
    const bool isUnlocked = m_info && m_info->isUnlocked;
    return "pic" + std::to_string(500000 + (slot - 21) * 1000) + "_2_" + (isUnlocked ? "2" : "1");
}

bool FunBuild::isDrillsLockShow()
{
    // Without m_info there is no lock to show, although getDrillsCCBName would then name the
    // locked picture.
    return m_info && !m_info->isUnlocked;
}

bool FunBuild::isDrillsLockJumpShow()
{
    return isDrillsLockShow() && isDrillSlot(slot()) &&
           FunBuildController::getInstance()->getMainCityLv() >= drillOpeningLevel(slot());
}

void FunBuild::onOpenLock()
{
    if (!m_lockNode || !m_info || m_info->isUnOpen())
        return;
    const bool isDue = FunBuildController::getInstance()->getMainCityLv() >= m_info->open;
    const bool isWell = type() == FunBuildController::wishingWell && !m_info->isUnlocked;
    // Slots 20 to 25 do not open on m_info->open alone. A drill slot gets its jumping lock through
    // isDrillsLockJumpShow, and a wishing well that is still locked qualifies in whichever slot it
    // stands.
    const bool opensByTap = slot() < 20 || slot() > 25;
    if (isDrillsLockJumpShow() || (isDue && (isWell || opensByTap)))
    {
        playLockJump();
        m_isLockJump = true;
    }
}

void FunBuild::playLockJump()
{
    if (!m_lockNode)
        return;
    // The still lock, or an earlier jumping one, has to go first, or two would lie on top of each
    // other.
    m_lockNode->removeAllChildren();
    CCBLoadFile("Building_Lock", m_lockNode, nullptr);
}

void FunBuild::playOpenLock()
{
    m_isLockJump = false;
    if (m_lockNode)
        m_lockNode->removeFromParent();
    // With the node cleared, later calls of onOpenLock and playLockJump return at once.
    m_lockNode = nullptr;
    showLevel(true);
}

void FunBuild::unLockDrills(RefObject* /*unused*/)
{
    onHideParticle();
    playOpenLock();
}

void FunBuild::unLockShowDrillCommander()
{
    scheduleOnce(&FunBuild::scheduleShowCommander, 2.01f);
}

void FunBuild::scheduleShowCommander(float /*unused*/)
{
    ifShowCommand(true);
}

// The well's tip

void FunBuild::addTips()
{
    // The tip is for an unlocked well that is idle. An existing m_tipsNode ends the call, so
    // repeated calls do not stack tips.
    if (type() != FunBuildController::wishingWell || m_tipsNode || m_buildState || !m_upLayer || !m_info ||
        !m_info->isUnlocked)
        return;
    AllianceIntroTip* tip = AllianceIntroTip::createAutoAdjust(tipAbove, localText("115062"), 0, 0);
    if (!tip)
        return;
    tip->setAnimationAndPlay(3, 5);
    m_tipsNode = Node::create();
    m_tipsNode->addChild(tip, 0, tipTag);
    m_tipsNode->setPosition(static_cast<float>(m_parentX + m_mainNodeW / 2),
                            static_cast<float>(m_parentY + m_mainNodeH));
    m_upLayer->addChild(m_tipsNode, m_zOrder);
}

void FunBuild::removeTips()
{
    if (m_tipsNode)
        m_tipsNode->removeFromParent();
    m_tipsNode = nullptr;
}

bool FunBuild::isTouchInTip(Touch* touch)
{
    // Without a tip, the cast yields null and the touch counts as outside.
    auto* tip = m_tipsNode ? dynamic_cast<AllianceIntroTip*>(m_tipsNode->getChildByTag(tipTag)) : nullptr;
    return tip && tip->isTouched(touch);
}

// The soldiers of the ghost building

void FunBuild::doGhostBuildAnimation(RefObject* /*unused*/)
{
    int count = 0;
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
    {
        const int number = wholeOf(id);
        // The soldiers of these ids are added up over the whole army, and a negative number counts
        // as none.
        if (number >= 107400 && number <= 107499)
            count += std::max(0, soldiers.free);
    }
    // The timelines are named "0" to "5". No soldiers give 0, 1 to 249 give 1, 250 gives 2, and
    // from 1000 on it stays at 5.
    const int stage = count == 0 ? 0 : std::min(5, count / 250 + 1);
    playTimeline(std::to_string(stage));

    // A boost turns them to gold for as long as it lasts.
    float plain[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    const bool isBoosted = CCCommonUtils::hasSpeedEffect(ToolInfo::soldierLookStatus);
    // The result is held in a variable because matrix merely points into it and must stay valid
    // through the loop. Without a boost, the identity matrix in plain gives the soldiers back
    // their own colours.
    const auto golden = isBoosted ? OtherAloneConfig::getGoldSoldierColorMatrix() : nullptr;
    float* matrix = isBoosted ? golden.get() : plain;
    for (Sprite* soldier : m_ghosts)
    {
        if (!soldier || !matrix)
            continue;
        // Chosen for each soldier by its own texture, since one with a separate alpha texture
        // needs the other variant of the shader.
        const bool hasAlphaApart = soldier->getTexture() && soldier->getTexture()->getAlphaTexture();
        ShaderUtils::applyShaderProgram(soldier,
                                        ShaderUtils::getColorMatrixShaderGLProgram(matrix, hasAlphaApart));
    }
}
