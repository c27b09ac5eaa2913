#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/ZVViewport.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

// Where quests show the player what to do.

namespace
{
constexpr int trainingTypes[] = {FunBuildController::barracks, FunBuildController::stable,
                                 FunBuildController::archeryRange, FunBuildController::siegeWorkshop, 416000};
constexpr int freeFinishTypes[] = {FunBuildController::hospital, FunBuildController::academy};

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

int functionOf(const QuestInfo* quest)
{
    return quest ? std::atoi(CCCommonUtils::getPropById(quest->id, "function_type").c_str()) : 0;
}

QuestInfo* currentQuest()
{
    return QuestController::getInstance()->getRecommendQuestNew();
}

/** The building that the next level of the main city waits for; 0 when none does. */
int findHindrance()
{
    const ValueDict* row = nullptr;
    if (const ValueDict* group = LocalController::shared()->DBXMLManager()->getGroupByKey("building"))
        row = CCCommonUtils::castDict(group->get("400000"));
    if (!row)
        return 0;
    const int cityLevel = FunBuildController::getInstance()->getMainCityLv();
    const auto& buildings = GlobalData::shared()->buildingMap;
    for (const std::string& entry : CCCommonUtils::splitString(row->getText("guard"), "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ",");
        if (parts.size() < 2 || std::atoi(parts[0].c_str()) != cityLevel)
            continue;
        for (const std::string& text : CCCommonUtils::splitString(parts[1], ";"))
        {
            const int wanted = std::atoi(text.c_str());
            const int key = wanted / 1000 * 1000;
            const auto building = buildings.find(key);
            if (building != buildings.end() && building->second.level < wanted - key)
                return key;
        }
        return 0;
    }
    return 0;
}
} // namespace

// The place to build on

void ImperialScene::checkTileGlow(RefObject* /*unused*/)
{
    QuestController* quests = QuestController::getInstance();
    FunBuildController* buildings = FunBuildController::getInstance();
    if (const QuestInfo* newest = quests->getRecommendQuestNew(); newest && newest->state == QuestInfo::complete)
        return;
    const QuestInfo* quest = quests->getRecommendQuest(false);
    if (quest && !buildings->bigTileOpen(quest->go))
        return;
    removeTileGlow();
    if (!quest || quest->buildId == 0 || buildings->getMaxLvBuildByType(quest->buildId) > 0)
        return;
    const int slot = findCanBuildTile(quest->go);
    const Node* place = slot < 1 ? nullptr : slotNode(slot);
    if (!place)
        return;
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
    m_showFunListBuild = key;
    const bool works = building->showsWork();
    if (!isAskedFor && !works)
        return;
    if (works && functionOf(currentQuest()) == train)
        CCCommonUtils::flyHint("", "", localText("7100192"), 3);
    building->scheduleOnce(&FunBuild::showFunListDelay, m_lastMoveDuration + 0.05f);
}

// What needs attention

void ImperialScene::showAttention()
{
    int& wanted = GlobalData::shared()->attentionGuideStep;
    if (!UserDefaults::shared()->getText("guideStep").empty())
    {
        wanted = -1;
        return;
    }
    if (wanted != -1)
    {
        onMoveToBuild(wanted, false);
        wanted = -1;
        return;
    }
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.state == FunBuildInfo::constructing || building.state == FunBuildInfo::upgrading)
        {
            onMoveToBuild(key, false);
            return;
        }
    }
    const int hindrance = findHindrance();
    if (hindrance == 0 || !isGeneralOnFormationBuilding(hindrance) || !nodeOf(hindrance))
        return;
    m_attentionZoomStep = 0;
    m_viewPort->applyZoom(1);
    onMoveToBuild(hindrance, false);
    m_touchLayer->runAction(Sequence::create(DelayTime::create(1.05f),
                                             VoidCallback::create(this, &ImperialScene::showAttention1)));
}

/** One step of a smooth way nearer. */
void ImperialScene::showAttention1()
{
    const float scale = m_touchLayer->getScale();
    if (scale > 1.35f)
        return;
    if (m_attentionZoomStep == 0)
    {
        const Size window = Director::shared()->getWinSize();
        const Point centre(window.width / 2, window.height / 2);
        m_viewPort->setNSZoomCenter(centre - m_touchLayer->getPosition());
        m_viewPort->setWSZoomCenter(centre);
    }
    ++m_attentionZoomStep;
    m_viewPort->applyZoom(scale + 0.04f);
    m_touchLayer->runAction(Sequence::create(DelayTime::create(0.01f),
                                             VoidCallback::create(this, &ImperialScene::showAttention1)));
}

void ImperialScene::playWatchGlow()
{
    Sprite* beam = CCLoadSprite::createSprite("watch_golw.png");
    beam->setAnchorPoint({0, 0.5f});
    beam->setScale(15, 3);
    beam->setPosition(1462, 1745);
    m_touchLayer->addChild(beam, 3001);
    beam->runAction(RepeatForever::create(Sequence::create(RotateTo::create(2, 180), RotateTo::create(2, 360),
                                                           RotateTo::create(0, 0))));
    beam->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, 200), FadeTo::create(0.5f, 100))));
}
