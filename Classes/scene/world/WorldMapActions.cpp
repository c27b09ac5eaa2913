/*
 * Turns the player's choices on the world map into commands for the server: marches, moves of the
 * city, items put on the map and bookmarks. The methods that start with "after" read a dictionary
 * filled in by the caller, build one command from it and send it. The callbacks then bring the
 * local data up to date and, where it is shown, the map. Stamina is the exception to that order,
 * since it is taken off before the march is sent.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ZVViewport.h"
#include "Net/NetResult.h"
#include "Net/command/BookmarkCommands.h"
#include "Net/command/GiveBack.h"
#include "Net/command/WorldMarchCommand.h"
#include "Net/command/WorldMarchCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/AllianceManager.h"
#include "controller/EnemyInfoController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MoveCityPopUpView.h"
#include "view/shapes/Particles.h"

#include <optional>

namespace
{
constexpr const char* firstMarchStep = "3030800"; // of the tutorial

/** Stars fly from the HUD's gauge to the middle of the screen, where the cost rises. */
void showStaminaSpent(int cost)
{
    Layer* level = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    const Point centre = Director::shared()->getWinCentre();
    // 50 from the left and 50 below the top: with a centre at y 320 the window is 640 high and the
    // gauge is at y 590.
    const Point gauge(50, 2 * centre.y - 50);
    const Point bend(50, 0);

    Node* stars = Node::create();
    stars->setRotation(165);
    stars->setPosition(gauge);
    addParticles(stars, "Collection_Star_", 4);
    // Both control points lie 50 to the right of the curve's ends, so the stars swing out sideways
    // and still stop exactly at the centre.
    stars->runAction(Sequence::create(BezierTo::create(0.6f, {gauge + bend, centre + bend, centre}),
                                      RemoveSelf::create()));
    level->addChild(stars);

    Sprite* icon = CCLoadSprite::createSprite("Ui_tili.png");
    icon->setScale(0.6f);
    CCLabelQJ* amount = CCLabelQJ::create("-" + std::to_string(cost), 24);
    amount->setColor({255, 0, 0});
    amount->setAnchorPoint({0, 0.5f});
    amount->setPositionX(icon->getContentSize().width / 2);
    Node* notice = Node::create();
    notice->addChild(icon);
    notice->addChild(amount);
    notice->setPosition(centre);
    // The notice blinks once in 1.2 seconds, rises by 150 in half a second and then removes
    // itself, so nobody has to keep a pointer to it.
    notice->runAction(
        Sequence::create(Blink::create(1.2f, 1), MoveBy::create(0.5f, {0, 150}), RemoveSelf::create()));
    level->addChild(notice);
}

/** In advance: a refusal of the march gives it back. */
bool spendStamina(int cost)
{
    WorldController* world = WorldController::getInstance();
    // Having exactly the cost is enough. On a shortage nothing is taken off, and the popups are
    // closed before checkPopUseEnery runs, as closing them afterwards would also hit whatever that
    // call opens.
    if (world->currentStamina < cost)
    {
        PopupViewController::getInstance()->removeAllPopupView();
        SpeedUpControl::getInstance()->checkPopUseEnery();
        hint("137490");
        return false;
    }
    // Taken off before the post, so that whoever listens to staminaChange reads the new value.
    world->currentStamina -= cost;
    post(WorldController::staminaChange);
    showStaminaSpent(cost);
    return true;
}

/** A random move is no way out of a fight, and leaves no troops behind. Null when nothing forbids it. */
const char* obstacleToMove(const std::string& itemUuid)
{
    const auto& items = ToolController::getInstance()->m_toolInfos;
    const auto item = items.find(ItemId::randomMove);
    // The rules below hold for the random move alone. Another item, or a random move that the
    // player does not own, passes here without a look at marches or threats.
    if (item == items.end() || item->second.uuid != itemUuid)
        return nullptr;
    if (WorldController::getInstance()->getCurrentMarchCount() != 0)
        return "108744";
    const auto threat = static_cast<MarchMethodType>(EnemyInfoController::getInstance()->currentAlertKind);
    return threat == MarchMethodType::ordinary || threat == MarchMethodType::rally ? "108745" : nullptr;
}
} // namespace

// Marches

bool WorldMapView::afterMarchDeploy(ValueDict* troops, MarchMethodType method, const std::string& text,
                                    WorldCityType targetKind)
{
    const int target = troops->getInt("targetIndex");
    // Empty when the target is no hunt. The check comes before any command is built, so a shortage
    // of stamina returns false with nothing sent.
    const std::optional<int> cost = WorldMarchCommand::getHuntCost(target, targetKind);
    if (cost && !spendStamina(*cost))
        return false;
    // An undecided method becomes a hunt as soon as there is a cost at all, even one of 0, because
    // the optional is tested and not its number. A method chosen by the caller stays as it is.
    if (method == MarchMethodType::undecided)
        method = cost ? MarchMethodType::hunt : MarchMethodType::ordinary;

    // Above 1 it is no flag, but one more than the choice of how long a camp is explored.
    const auto owner = static_cast<unsigned>(troops->getInt("haveOwner"));
    // With haveOwner 3 the command gets 0 as the flag and 2 as the choice; with 0 or 1 it gets
    // that value and -1. The text has two uses as well: a number for a rally, and an unchanged
    // string for joining one.
    auto* command = new WorldMarchCommand(
        target, method, m_uuid, owner > 1 ? 0 : owner, troops->getDict("soldier"), nullptr,
        owner > 1 ? static_cast<int>(owner - 1) : -1, troops->getArray("generals"),
        method == MarchMethodType::rally ? wholeOf(text) : -1,
        method == MarchMethodType::joinRally ? text : "");
    // The command has to know what was paid to give it back on a refusal; 0 means that nothing
    // was.
    command->setStaminaPaid(cost.value_or(0));
    if (GuideController::share()->getCurGuideID() == firstMarchStep)
        command->putParam("guideStep", firstMarchStep);
    // Everything must be set on the command by now, since it is not ours to touch after this call.
    command->sendAndRelease();

    gotoHomeTile(WorldController::getInstance()->selfCityPoint);
    return true;
}

/** A refused scout may have been sent to something that is no longer there. */
void WorldMapView::onMarchCallback(RefObject* result)
{
    auto* outcome = dynamic_cast<NetResult*>(result);
    // Success and failures other than a server error leave the map alone; only a refusal can mean
    // that the tile shown is out of date.
    if (!outcome || outcome->getErrorCode() != NetResult::serverError)
        return;
    if (const auto* data = dynamic_cast<ValueDict*>(outcome->getData()))
        m_map->updateDynamicMap(WorldController::getPointByIndex(data->getInt("point")));
}

namespace
{
// The item counts as used before the server has agreed, so the callback that gives it back is set
// before sending. Without an item above 0 there is nothing to return and no callback is set.
void sendWithItem(CommandBase* command, const ValueDict* data)
{
    if (const int item = data->getInt(takenItem); item > 0)
        command->setFailCallback(giveBackWhenRefused(item));
    command->sendAndRelease();
}
} // namespace

void WorldMapView::afterMarchSpeedUp(ValueDict* data)
{
    sendWithItem(new WorldMarchSpeedUpCommand(data->getText("marchId"), data->getText("itemId"),
                                              data->getInt(takenItem)),
                 data);
}

void WorldMapView::afterMarchCancel(ValueDict* data)
{
    sendWithItem(new WorldMarchCancelCommand(data->getText("marchId"), data->getText("goodsId")), data);
}

// The city's moves

void WorldMapView::afterCityMove(ValueDict* data)
{
    const std::string item = data->getText("goodsId");
    // Checked before the command exists, so a forbidden move costs no request and ends with the
    // hint.
    if (const char* obstacle = obstacleToMove(item))
        return hint(obstacle);
    auto* command = new WorldCityMoveCommand(data->getInt("point"), item);
    if (data->has("mailUid"))
        command->addMailUid(data->getText("mailUid"));
    // Only these two kinds of alliance move are passed on; with any other value the command keeps
    // its default.
    const int type = data->getInt("alMoveType");
    if (type == AllianceManager::moveToLeader || type == AllianceManager::moveToTerritory)
        command->setAlMovType(type);
    command->sendAndRelease();
}

void WorldMapView::onCityMoveCallback(RefObject* point)
{
    const auto* index = dynamic_cast<BoxedValue*>(point);
    if (!index)
        return;
    WorldController* world = WorldController::getInstance();
    // The data is changed first and whether or not the map is open. The lines below read
    // selfCityPoint again, so they need the new place.
    world->moveOwnCity(index->intValue());
    WorldMapView* view = shownMap();
    if (!view)
        return;
    view->m_selfViewPoint = view->m_map->getViewPointByTilePoint(world->selfCityPoint);
    view->gotoHomeTile(world->selfCityPoint);
}

/** The map stands still until the move fails, or the player is logged in over there. */
void WorldMapView::afterCrossCityMove(ValueDict* data)
{
    (new WorldCrossCityMoveCommand(data->getInt("point"), data->getText("goodsId"), player().currentServerId))
        ->sendAndRelease();
    // Set together after sending: the lock stops the view port, and the flag records the reason
    // for it.
    m_viewPort->moveLocked = true;
    m_isCrossMoving = true;
}

// Items that are put on the map

void WorldMapView::gotoAddWorldItems(int itemId)
{
    if (!player().isInSelfServer())
        return CCCommonUtils::flyText(localText("104948"));
    // With the map open, the popup can be shown at once. Otherwise the world has to be loaded
    // first, and what is to be opened there is left in the controllers.
    if (shownMap())
    {
        PopupViewController* popups = PopupViewController::getInstance();
        popups->removeAllPopupView();
        popups->setTouchPos(Director::shared()->getWinCentre());
        popups->addPopupView(MoveCityPopUpView::create(MoveCityType::item, itemId));
        return;
    }
    WorldController* world = WorldController::getInstance();
    const int city = WorldController::getIndexByPoint(world->selfCityPoint);
    // Must be stored before gotoScene, which starts the loading that this value is meant for.
    world->openTileAfterLoad = city;
    AllianceManager::getInstance()->alMoveType = itemId;
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, city);
}

void WorldMapView::afterAddWorldItems(ValueDict* data)
{
    (new WorldAddItemCommand(data->getInt("point"), data->getText("goodsId")))->sendAndRelease();
}

// Bookmarks

void WorldMapView::addFavorite(const std::string& name, unsigned index, unsigned type)
{
    const WorldCityInfo* tile = WorldController::getInstance()->findTile(index);
    // A tile that is unknown, or whose cityIndex is 0, cannot tell its kingdom, so the bookmark
    // gets the server the player is on now.
    const int kingdom = tile && tile->cityIndex != 0 ? tile->serverId : player().currentServerId;
    (new WorldAddFavoriteCommand(name, index, type, kingdom))->sendAndRelease();
}

void WorldMapView::onAddFavoriteCallback(ValueDict* bookmark)
{
    // Stored before the post, so that listeners already find the new bookmark.
    WorldController::getInstance()->storeFavorite(bookmark, true);
    post(WorldController::favoriteAdded);
}
