/*
 * Points the player to what the recommended quest asks for: a particle glow on a free building
 * site, a glow on buildings that train, and a free-finish hint or button list that comes after a
 * delay. The quest is read afresh on each check, so nothing about it is stored here. Building keys
 * carry their type in the thousands, so key / 1000 is what gets compared with the quest's target.
 */
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/draw/Sprite.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <iterator>

// Where quests show the player what to do.

namespace
{
using enum FunBuildController::Type;

constexpr int trainingTypes[] = {barracks, stable, archeryRange, siegeWorkshop, trapWorkshop};
constexpr int freeFinishTypes[] = {hospital, academy};

// What a quest asks for
enum FunctionType
{
    finishForFree = 2,
    train = 3,
    collect = 5
};

bool isTraining(int type)
{
    return std::ranges::count(trainingTypes, type) > 0;
}

// No quest gives 0, which matches none of the values above, so callers may compare the result
// without a null check of their own.
int functionOf(const QuestInfo* quest)
{
    return quest ? rowOf(quest->id)->getInt("function_type") : 0;
}

QuestInfo* currentQuest()
{
    return QuestController::getInstance()->getRecommendQuestNew();
}
} // namespace

// The place to build on

void ImperialScene::checkTileGlow(RefObject* /*unused*/)
{
    QuestController* quests = QuestController::getInstance();
    FunBuildController* buildings = FunBuildController::getInstance();
    // This return and the next come before removeTileGlow, so a glow already on show stays as it
    // is.
    if (const QuestInfo* newest = quests->getRecommendQuestNew();
        newest && newest->state == QuestInfo::complete)
        return;
    const QuestInfo* quest = quests->getRecommendQuest(false);
    if (quest && !buildings->bigTileOpen(quest->go))
        return;
    removeTileGlow();
    // Only a first building is pointed at: one of this type above level 0 ends the search.
    if (!quest || quest->buildId == 0 || buildings->getMaxLvBuildByType(quest->buildId) > 0)
        return;
    const int slot = findCanBuildTile(quest->go);
    const Node* place = slot < 1 ? nullptr : slotNode(slot);
    if (!place)
        return;
    // Slots 1 to 25 are large. Their offset grows with the scale, (135, 70) * 1.5 = (202.5, 105),
    // while the small offset is used as it stands.
    const bool isLarge = slot < 26;
    const float scale = isLarge ? 1.5f : 1.2f;
    m_tileGlowNode->setScale(scale);
    m_tileGlowNode->setPosition(place->getPosition() + (isLarge ? Point(135, 70) * scale : Point(163, 102)));
    addParticles(m_tileGlowNode, "GuideRegional_", 7);
}

void ImperialScene::removeTileGlow()
{
    m_tileGlowNode->removeAllChildren();
}

// The building to work in

void ImperialScene::checkShowTrainGlowEff()
{
    hideTrainGlowEff();
    const QuestInfo* quest = currentQuest();
    if (quest && isTraining(quest->go) && functionOf(quest) == train)
        showTrainGlowEff(quest->go);
}

void ImperialScene::showTrainGlowEff(int type)
{
    for (const auto& [key, building] : m_buildItems)
    {
        if (isTraining(type) && key / 1000 == type)
            building->showGlowEff();
    }
}

void ImperialScene::hideTrainGlowEff(float /*unused*/)
{
    for (const auto& [key, building] : m_buildItems)
    {
        if (isTraining(key / 1000))
            building->hideGlowEff();
    }
}

/** Its hint that work can be ended for nothing comes again a little later. */
void ImperialScene::checkHideFreePop(int buildKey)
{
    const QuestInfo* quest = currentQuest();
    FunBuild* building = nodeOf(buildKey);
    if (!quest || !building || functionOf(quest) != finishForFree ||
        (!isTraining(quest->go) && std::ranges::count(freeFinishTypes, quest->go) == 0))
        return;
    // The hint on show is taken away before the delayed one is ordered.
    building->setShowFreeState(false);
    building->removeFreeState(buildKey / 1000);
    building->delayShowFreeState(5);
}

/** Its buttons show when the camera has arrived. */
void ImperialScene::checkShowFunList(FunBuild* building)
{
    if (!building || !building->getBuildInfo())
        return;
    const int key = building->getBuildInfo()->itemId;
    QuestController* quests = QuestController::getInstance();
    const bool isAskedFor = quests->getCurQuestIsDoing(finishForFree, key / 1000, nullptr) ||
                            quests->getCurQuestIsDoing(collect, key / 1000, nullptr);
    // Remembered even when the early return below keeps the list from opening.
    m_showFunListBuild = key;
    const bool works = building->showsWork();
    if (!isAskedFor && !works)
        return;
    if (works && functionOf(currentQuest()) == train)
        hint("7100192");
    // The extra 0.05 seconds put the list just after the end of the last camera move.
    building->scheduleOnce(&FunBuild::showFunListDelay, m_lastMoveDuration + 0.05f);
}
