/*
 * Fits the general choice of buildings to the dragon valley. The base view asks its questions
 * through the overrides, and the answers come from the valley's controller and the row of each
 * type. A type under consideration is shown on the plot in the scene, and the one chosen is handed
 * to the upgrade view together with the plot.
 */
#include "view/dragonView/DragonBuildListView.h"

#include "controller/DragonBuildingController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBuildUpgradeView.h"

#include <algorithm>

static DragonBuildingController* valley()
{
    return DragonBuildingController::getInstance();
}

DragonBuildListView* DragonBuildListView::create(int slot)
{
    return createWith<DragonBuildListView>(&DragonBuildListView::init, slot);
}

std::string DragonBuildListView::typesFor(int pos) const
{
    return valley()->orderBuild(valley()->getBuildByPos(pos));
}

int DragonBuildListView::getAllowed(int type) const
{
    return rowOf(type)->getInt("num");
}

int DragonBuildListView::getBuilt(int type) const
{
    return valley()->getBuildNumByType(type);
}

/** The hatchery's level limits them, and all lairs together. */
int DragonBuildListView::getPlaces(int type) const
{
    // A limit of 0 or less means that just the type's own number counts. With a limit of 10, 8
    // used, 1 of this type built and 5 allowed, 2 are left and the result is min(5, 3) = 3. The
    // max keeps an overfull valley from counting below what is built.
    const int limit = valley()->getLimitNum(type);
    const int left = std::max(limit - valley()->getCurTotalNum(type), 0);
    return limit > 0 ? std::min(getAllowed(type), getBuilt(type) + left) : getAllowed(type);
}

bool DragonBuildListView::hasBuilding(int type, int level) const
{
    return valley()->isExistBuildByTypeLv(type, level);
}

std::string DragonBuildListView::getLimitText(int type) const
{
    return valley()->bReachLimit(type) ? localText("valleyFull") : "";
}

void DragonBuildListView::moveCamera()
{
    if (DragonScene* scene = DragonScene::instance())
        scene->onMoveToBuildAndOpen(m_pos, 1, 0.25f, false);
}

void DragonBuildListView::preview(int type)
{
    DragonScene* scene = DragonScene::instance();
    if (!scene)
        return;
    // The old preview goes first, so changing the type doesn't leave two on one plot.
    scene->hideTmpBuild(m_pos);
    if (type > 0)
        scene->showTmpBuild(m_pos, type);
}

PopupBaseView* DragonBuildListView::createStart(int type)
{
    return DragonBuildUpgradeView::create(type, m_pos);
}

void DragonBuildListView::onInitEnd(float seconds)
{
    BuildChoiceView::onInitEnd(seconds);
    const QuestInfo* quest = QuestController::getInstance()->getRecommendQuest(false);
    // The timeline plays for two particular quests, and just on plots 17 to 51.
    if (quest && (quest->id == "2201001" || quest->id == "2102601") && m_pos > 16 && m_pos <= 51)
        playTimeline("Show");
}
