/*
 * Gives single buildings their special looks: the enchanting mark over one whose ability skill is
 * learnt, the show of new traps dropping into the fort, and the swelling picture during a speed-up
 * touch. The mark passes a chain of checks, isFuMoBuild inside isFuMoEff inside addFuMoUIEffect,
 * before a node is made. The trap show is fed by a pending text in the shared GlobalData, which it
 * also uses up.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "model/ArmyInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <cstdlib>

// Marks of single building types, and the look while a building is tapped to speed up.

void FunBuild::setSpeedUpNodePoint(Point& top, Point& bottom)
{
    // Without a picture, both points keep the values that the caller gave them.
    if (!m_spr)
        return;
    const Point centre = m_spr->getPosition();
    // The points lie 15 beyond the upper and lower edges of the unscaled picture. A height of 200
    // gives a reach of 115, so a centre at y 300 yields 415 and 185.
    const float reach = m_spr->getContentSize().height / 2 + 15;
    top = Point(centre.x, centre.y + reach);
    bottom = Point(centre.x, centre.y - reach);
}

void FunBuild::showTouchBeganSpeedUpAct()
{
    if (!m_spr)
        return;
    // Quick taps can arrive while the last scaling still runs. Stopping it and starting again from
    // m_buildSprScale keeps the growth from adding up.
    m_spr->stopAllActions();
    m_spr->setScale(m_buildSprScale);
    m_spr->runAction(ScaleTo::create(0.12f, m_buildSprScale * 1.05f));
    const Size size = m_spr->getContentSize();
    for (const char* name : {"d_1", "d_2"})
    {
        if (ParticleSystem* sparks =
                ParticleController::createParticle(name, Point(size.width / 2, size.height / 2)))
        {
            // Finished sparks remove themselves, so no member has to keep track of them.
            sparks->setAutoRemoveOnFinish(true);
            m_spr->addChild(sparks);
        }
    }
}

void FunBuild::showTouchEndSpeedUpAct()
{
    if (!m_spr)
        return;
    m_spr->stopAllActions();
    // Starts from the full swollen size even if the touch ended before the 0.12 seconds of growth
    // were over.
    m_spr->setScale(m_buildSprScale * 1.05f);
    m_spr->runAction(ScaleTo::create(0.2f, m_buildSprScale));
}

bool FunBuild::isFuMoBuild()
{
    return !isPlace() && !rowOf(type())->getText("abid").empty();
}

/** Whether the lord has learnt the first skill of the type's ability. */
bool FunBuild::isFuMoEff()
{
    if (!isFuMoBuild())
        return false;
    const std::string ability = rowOf(type())->getText("abid");
    const std::vector<std::string> skills =
        CCCommonUtils::splitString(CCCommonUtils::getPropById(ability, "skill"), "|");
    // An ability without skills gives an empty list, and front() must not be called on that.
    const GeneralSkillInfo* skill =
        skills.empty() ? nullptr
                       : GeneralManager::getInstance()->getGeneralSkillInfo(ability, skills.front());
    return skill && skill->level > 0;
}

void FunBuild::addFuMoUIEffect(RefObject* /*unused*/)
{
    if (!isFuMoEff() || !m_upLayer)
        return;
    if (!m_fuMoNode)
    {
        m_fuMoNode = Node::create();
        m_fuMoNode->setPosition(corner() +
                                Point(static_cast<float>(m_mainNodeW / 2), static_cast<float>(m_mainNodeH)));
        m_upLayer->addChild(m_fuMoNode, m_zOrder);
    }
    // The node outlives a call, so its children show whether the mark is already there. Repeated
    // notices then add no second one.
    if (m_fuMoNode->getChildrenCount() > 0)
        return;
    if (Node* mark = CCBLoadFile("BuildEnchanting", m_fuMoNode, nullptr))
        mark->setScale(2.8f);
}

/** What the lord's skill has made of traps flies into the fort. */
void FunBuild::playFortSkillEffect(RefObject* /*unused*/)
{
    // This is a reference, so the clear() at the end empties the shared text itself. The parts are
    // copies and stay usable until then.
    std::string& pending = GlobalData::shared()->fortSkillEffectName;
    const std::vector<std::string> parts = CCCommonUtils::splitString(pending, "|");
    // Returning here leaves the text pending, so a building of another type does not use up what
    // is meant for the trap workshop.
    if (type() != FunBuildController::trapWorkshop || parts.size() != 2)
        return;
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
    {
        city->setUnMoveScence(false);
        city->onMoveToBuildAndOpen(m_buildingKey, 1, 0.25f, false, false);
    }
    addParticles(m_centerNode, "Light_", 2, {-10, 460});
    addParticles(m_centerNode,
                 {"CollectionOut_1", "CollectionOut_2", "CollectionOut_3", "CollectionOut_6",
                  "CollectionOut_7", "CollectionOut_8", "CollectionOut_9"},
                 {0, -30});
    addParticles(m_centerNode, {"Harvest_10"}, {-5, -55});

    // The text is "id|amount". With 10 free traps, "id|5" makes 15, and a negative sum is held at
    // 0. An id that is not in the map changes no count, but the show still plays.
    auto& traps = GlobalData::shared()->fortMap;
    if (const auto trap = traps.find(parts[0]); trap != traps.end())
        trap->second.free = std::max(0, trap->second.free + wholeOf(parts[1]));

    Sprite* icon = CCLoadSprite::createSprite("ico" + parts[0] + ".png");
    icon->setPosition(0, 350);
    icon->setOpacity(0);
    m_centerNode->addChild(icon);
    icon->runAction(Sequence::create(DelayTime::create(0.15f), FadeIn::create(0.2f),
                                     MoveTo::create(0.4f, Point(0, 100)), FadeOut::create(0.25f),
                                     RemoveSelf::create()));
    CCCommonUtils::flyUiResText("+" + parts[1], m_upEffectNode, Point(130, 120), {0, 255, 0},
                                FloatingTypeEnum::shortRise, 28);
    // An empty text no longer splits into two parts, so another call neither adds the traps again
    // nor repeats the show.
    pending.clear();
}

BuildNode::BoostGlow FunBuild::boostGlow() const
{
    return {8, 1.3f, corner() + Point(-20, -10), m_zOrder * 10000, {80, 90}};
}
