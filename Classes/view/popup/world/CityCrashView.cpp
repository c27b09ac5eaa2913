/*
 * Blocks the running scene after the loss of the city until a new place for it is known. That news
 * comes either as the answer to the rebuild command or with renewed log-in data, and both ways end
 * in the same step, which closes the popups, takes the player to the new city and removes the
 * view. The position held by the world controller is what they share, so it must be set before
 * that step. A failed command gives the button back for another try.
 */
#include "view/popup/world/CityCrashView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr int touchPriority = -1;
/** Those above are the kingdoms of the fights between servers. */
constexpr int lastOrdinaryServer = 4999;

// A weak reference: the scene owns the view, and this serves to find it again.
WeakRef<CityCrashView> shown;

void showCityOnMap(WorldMapView* map, int index)
{
    GlobalData* global = GlobalData::shared();
    // During a fight between servers, a player whose current server is 4999 or lower is still on
    // an ordinary map, so the fight's world scene is loaded instead. From 5000 on, the map at hand
    // is moved to the city.
    if (global->crossKingdomFight && global->playerInfo.currentServerId <= lastOrdinaryServer)
    {
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, index,
                                                  MapType::serverFight);
        return;
    }
    WorldController* world = WorldController::getInstance();
    world->freshResourceTile = index;
    map->m_selfViewPoint = map->m_map->getViewPointByTilePoint(world->selfCityPoint);
    map->gotoHomeTile(world->selfCityPoint, true);
}

void enterWorldAt(int index)
{
    putOffIntroduction();
    WorldController::getInstance()->freshResourceTile = index;
    goToTile(index);
}
} // namespace

CityCrashView* CityCrashView::create()
{
    return createWith<CityCrashView>(&CityCrashView::init);
}

void CityCrashView::show()
{
    Scene* running = Director::shared()->getRunningScene();
    // A view left in an earlier scene does not count, because its parent is not the running one; a
    // new one is then made.
    if (!running || (shown && shown->getParent() == running))
        return;
    CityCrashView* view = create();
    shown = view;
    if (view)
        running->addChild(view);
}

void CityCrashView::dismiss()
{
    if (shown)
        shown->removeFromParent();
}

bool CityCrashView::init()
{
    loadLayout(this, "CityCrashView", Director::shared()->getWinSize());
    m_info->setString(localText(GlobalData::shared()->crossKingdomFight ? "138112" : "108679"));
    // The text wraps at a width of 580, and a height of 0 lets it take as many lines as it needs.
    m_info->setDimensions({580, 0});
    CCCommonUtils::setButtonTitle(m_buttonRebuild, localText("108680"));
    // The view swallows the touches it gets, so the button's number is one lower, which puts it
    // ahead of the view.
    m_buttonRebuild->setTouchPriority(touchPriority - 1);
    touchesOnStage(this, touchPriority, Swallow::yes);
    observeOnStage(this, LogInData::renewed, &CityCrashView::onDataRenewed);
    return true;
}

bool CityCrashView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buttonRebuild, m_info);
}

ControlHandler CityCrashView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickButtonRebuild", &CityCrashView::onClickButtonRebuild);
}

void CityCrashView::onClickButtonRebuild(RefObject* /*sender*/, unsigned /*event*/)
{
    // Disabled and greyed until the answer comes, so that a second tap cannot send another
    // command; onRebuildCallback undoes both on failure.
    m_buttonRebuild->setEnabled(false);
    m_buttonRebuild->setColor({166, 166, 166});
    auto* command = new RebuildCommand;
    command->setCallback(ObjectCallback::create(this, &CityCrashView::onRebuildCallback));
    command->sendAndRelease();
}

void CityCrashView::onRebuildCallback(RefObject* object)
{
    auto* result = dynamic_cast<NetResult*>(object);
    // An object of another type, or none, counts as a failure just like an error code.
    if (result && result->getErrorCode() == NetResult::success)
    {
        rebuilt(CCCommonUtils::castDict(result->getData()));
        return;
    }
    if (!getParent()) // the log-in data have shown the new city meanwhile
        return;
    m_buttonRebuild->setEnabled(true);
    m_buttonRebuild->setColor({255, 255, 255});
    CCCommonUtils::flyText("Network error , please try again!");
}

void CityCrashView::rebuilt(const ValueDict* city)
{
    GlobalData* global = GlobalData::shared();
    // showNewCity reads the position from the world controller, so the move comes first.
    WorldController::getInstance()->moveOwnCity(city->getInt("point"));
    global->cityDefenceValue = city->getInt("cityDefValue");
    global->lastCityDefTime = city->getDouble("lastCityDefTime");
    // The new city does not burn: both times of the fire are cleared together.
    global->cityFireEndTime = global->cityFireBaseTime = 0;
    global->cityGridType = 2;
    showNewCity();
}

void CityCrashView::onDataRenewed(RefObject* /*nothing*/)
{
    // Renewed data can arrive while there is still no city. The position is then (-1, -1), and the
    // view stays up.
    if (WorldController::getInstance()->selfCityPoint != Point(-1, -1))
        showNewCity();
}

void CityCrashView::showNewCity()
{
    // Position and index are copied first, as the steps below change the scene and the last line
    // still needs the position.
    const Point place = WorldController::getInstance()->selfCityPoint;
    const int index = WorldController::getIndexByPoint(place);
    PopupViewController::getInstance()->removeAllPopupView();
    // With a world map on show, that map is used or exchanged; from elsewhere the world has to be
    // entered first.
    if (WorldMapView* map = shownMap())
        showCityOnMap(map, index);
    else
        enterWorldAt(index);
    removeAllChildren();
    removeFromParent(); // the callback keeps it until its end

    // The format drops the decimals, so a city at (312, 640) is announced as "X:312 Y:640".
    const std::string where = BoxedText::createWithFormat("X:%.f Y:%.f", place.x, place.y)->toText();
    hint("108877", {where});
}
