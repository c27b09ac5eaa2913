/*
 * Takes the player to the place where a quest is done, and answers small questions about quests
 * for the display. goToQuestTarget chooses the way by the quest's gotype. From the world map or
 * the dragon valley the city has to be shown first: leaveWorldFirst keeps the quest in
 * m_goTargetAfterWorld and returns home, and a second call with fromCityEnter set clears that
 * memory and finishes the way. Targets that are slots pass through goToPosition, which may choose
 * a free neighbour instead.
 */
#include "controller/QuestController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "Net/command/HuntCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"

#include <algorithm>

namespace
{
// Text ids in the order of the quest types: getTypeName uses the type as the index, so their order
// matters.
constexpr const char* typeNames[] = {"107501", "107517", "107504", "107502", "107506", "107505", "107503"};
constexpr const char* rateAppQuest = "2900101";
constexpr const char* likePageQuest = "2900102";

/** The slots of these types, and those of the troops' buildings, are as good as their free neighbours. */
constexpr int typesOfManySlots[] = {FunBuildController::lumberMill,  FunBuildController::farm,
                                    FunBuildController::ironMine,    FunBuildController::quarry,
                                    FunBuildController::drillGround, FunBuildController::barracks};
constexpr int firstTroopSlot = 9;
constexpr int lastTroopSlot = 13;

bool isZone(int position)
{
    // 9000 itself is no zone, while 9001 and 9999 are. goToPosition sends the camera to zones by
    // another call than to buildings.
    return position > 9000 && position <= 9999;
}

ImperialScene* cityScene()
{
    return SceneController::getInstance()->getImperialScene();
}

void moveToBuilding(ImperialScene* city, int buildKey)
{
    if (city->getUnMoveScence())
        return;
    city->onMoveToBuildAndPlay(buildKey, false, 0, 0);
    city->setEndMoveSavePos(true);
}

bool goToUpgrade(const QuestInfo* quest)
{
    const int buildKey =
        FunBuildController::getInstance()->getCanUpgradeBuildByType(quest->go, quest->goLevel);
    // Keys start at 1; anything lower means that no building of this type can be upgraded, and the
    // camera stays.
    if (buildKey < 1)
        return false;
    moveToBuilding(cityScene(), buildKey);
    return true;
}

bool isBuildingOneOf(const std::vector<int>& types)
{
    // The type is the building's key without its last three digits: key 400003 gives 400. Only a
    // first construction counts, not an upgrade.
    return std::ranges::any_of(GlobalData::shared()->buildingMap,
                               [&types](const auto& entry)
                               {
                                   return entry.second.state == FunBuildInfo::constructing &&
                                          std::ranges::count(types, entry.first / 1000) > 0;
                               });
}

/** Whether any free slot of this one's group is meant: not while the player builds what can stand there. */
bool meansFreeSlot(int position)
{
    FunBuildController* buildings = FunBuildController::getInstance();
    // The types that may stand on this slot. With exactly one, it must be among typesOfManySlots;
    // a troop slot qualifies whatever its list holds.
    const std::vector<int> types = numbersOf(buildings->orderBuild(buildings->getBuildByPos(position)));
    const bool isTroopSlot = position >= firstTroopSlot && position <= lastTroopSlot;
    const bool isOneOfMany = types.size() == 1 && std::ranges::count(typesOfManySlots, types[0]) > 0;
    return position < 1000 && (isTroopSlot || isOneOfMany) && !isBuildingOneOf(types);
}

bool goToPosition(ImperialScene* city, int position)
{
    // Settled before the position is replaced, because the glow depends on the slot that the quest
    // names and not on the free one found for it.
    const bool glows = meansFreeSlot(position);
    if (glows)
        position = city->findCanBuildTile(position);
    // No free slot was found, so there is nowhere to go.
    if (position == -1)
        return false;
    if (!isZone(position))
    {
        moveToBuilding(city, position);
    }
    else if (!city->getUnMoveScence())
    {
        city->onMoveToBigTileAndPlay(position);
        city->setEndMoveSavePos(true);
    }
    if (glows)
        city->checkTileGlow(nullptr);
    return true;
}

void findNextMonster()
{
    PopupViewController::getInstance()->removeAllPopupView();
    // One above the strongest beaten so far: after level 7 the search is for level 8.
    const int level = WorldController::getInstance()->maxMonsterLevelKilled + 1;
    (new GetNextlvMonsterCommand(level))->sendAndRelease();
}
} // namespace

bool QuestController::goToQuestTarget(QuestInfo* quest, bool fromCityEnter)
{
    // Cleared before the quest is checked, so that the way is not taken up again at the next
    // arrival.
    if (fromCityEnter)
        m_goTargetAfterWorld = nullptr;
    if (!quest)
        return false;
    // The scene's number changes only when the city stands.
    const auto isOnWorld = [this, quest, fromCityEnter] { return !fromCityEnter && leaveWorldFirst(quest); };
    switch (quest->gotype)
    {
    // isOnWorld has to be asked first: it also starts the return to the city. Once it has, the
    // answer is false and the scene is not touched until the city calls again.
    case QuestInfo::toPosition:
        return !isOnWorld() && cityScene() && goToPosition(cityScene(), quest->go);
    case QuestInfo::toUpgrade:
    case QuestInfo::toUpgradeInCity:
        return !isOnWorld() && cityScene() && goToUpgrade(quest);
    case QuestInfo::toMonster:
        // The search needs no city, so an arrival there must not start it a second time.
        if (!fromCityEnter)
            findNextMonster();
        return false;
    case QuestInfo::toSpecialBuilding:
        if (!isOnWorld() && cityScene())
            cityScene()->onMoveToSpeBuildAndPlay(quest->go, false);
        return false;
    default:
        return false;
    }
}

/** True when the world map or the dragon valley was shown: the city takes up the way once it stands. */
bool QuestController::leaveWorldFirst(QuestInfo* quest)
{
    const int scene = SceneController::getInstance()->currentSceneId;
    const bool isAway = scene == SceneController::sceneWorld || scene == SceneController::sceneDragonValley;
    // When the city is already shown this drops an older target, which would otherwise be taken up
    // at a later return.
    m_goTargetAfterWorld = isAway ? quest : nullptr;
    if (!isAway)
        return false;
    PopupViewController::getInstance()->removeAllPopupView();
    returnToCity();
    return true;
}

void QuestController::confirmGotoWorld()
{
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
}

bool QuestController::getCurQuestIsDoing(int functionType, int targetId, int* outFunctionType)
{
    const QuestInfo* quest = getRecommendQuestNew();
    if (!quest || quest->state == QuestInfo::complete)
        return false;
    const ValueDict* row = rowOf(quest->id);
    const int asked = row->getInt("function_type");
    // Written before the comparison, so the caller learns the kind of work also when the answer is
    // false. Without an open recommended quest it is left untouched.
    if (outFunctionType)
        *outFunctionType = asked;
    if (asked != functionType)
        return false;
    // A row with forceshowtips set to "1" fits whatever building type is asked about.
    return row->getText("forceshowtips") == "1" || quest->go == targetId;
}

bool QuestController::onCheckSpeTask(const std::string& id)
{
    if (id != rateAppQuest && id != likePageQuest)
        return false;
    const QuestInfo* quest = find(m_currentQuests, id);
    // A quest that is complete but not yet claimed no longer counts as open here.
    return quest && quest->state == QuestInfo::inProgress;
}

std::string QuestController::getTypeName(int type)
{
    // Type 0 gives the first name and type 6 the last; a number outside the table gives an empty
    // text.
    return type >= 0 && type < std::ssize(typeNames) ? localText(typeNames[type]) : "";
}

std::string QuestController::getTypeIcon(int type)
{
    return CCCommonUtils::format("quest_icon_%d.png", type);
}
