/*
 * Builds and runs a training panel in which the player turns a drum to choose a kind and then
 * orders a number of it. `load` binds one layout to three objects: the panel, the form `m_form`
 * and the bar `m_bar`. The form holds the kind and the count. Its callback `showCount` passes the
 * time, the price and whether training is possible on to the bar. A turn of the drum, a change of
 * the army or of the resources and each entry to the stage all lead to `refresh`, which redraws
 * the chosen kind. The building has to be read before the form gets its kind, and that before the
 * first `refresh`.
 */
#include "view/popup/army/ProductionSoldiersView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Net/command/LogoutCommand.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/ArcInfo.h"
#include "model/ArmyInfo.h"
#include "model/ResourceInfo.h"
#include "view/guiExt/ArcScrollView.h"
#include "view/popup/army/SoldierInfoView.h"
#include "view/popup/army/TroopLooks.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// The sheet's number takes the place of `%d`, so `arcSheet` gives "Common/Common_4.plist".
constexpr const char* commonSheets = "Common/Common_%d.plist";
constexpr int arcSheet = 4;
// Holds the head icons that the drum shows for buildings other than the fort, whose drum uses body
// icons instead.
constexpr int headSheet = 204;
constexpr int drumPictureSize = 110;
/** The height of the window that the layout is drawn for. */
constexpr float layoutHeight = 852;
} // namespace

ProductionSoldiersView* ProductionSoldiersView::create(int buildKey)
{
    return createWith<ProductionSoldiersView>(&ProductionSoldiersView::load, buildKey);
}

// The form calls back into the panel through the captured `this`, so `showCount` is the one place
// that brings the bar in line with the form.
ProductionSoldiersView::ProductionSoldiersView()
    : m_form(new TrainingForm({.boundsTrapBatch = true}, [this] { showCount(); }))
{
    // `m_form` keeps its own reference, so the one that came with `new` is given back here.
    // Without this the form would never be freed.
    m_form->release();
    // Registered for the panel's whole life and not just for its time on the stage, so the
    // destructor has to remove it by hand.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &ProductionSoldiersView::immediatelyHarvestFinish, ArmyController::troopsHarvest);
}

ProductionSoldiersView::~ProductionSoldiersView()
{
    // The form is reference counted and could outlive the panel, while its callback still points
    // here. That tie is cut before the panel is gone.
    m_form->detach();
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, ArmyController::troopsHarvest);
}

// The layout has to be loaded before anything touches a bound node, and `readBuilding` has to run
// before the kinds, the form and the bar are set up from `m_building`.
bool ProductionSoldiersView::load(int buildKey)
{
    ArcPopupBaseView::init(0);
    setIsHDPanel(true);
    useSheets(this, {arcSheet});
    CCBLoadFile("productionSoldierView", this, this);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    // The backdrop follows once the sheet is there. `AsyLoadRes` hangs it on a node of the form,
    // so the request comes after the layout is bound.
    CCLoadSprite::doLoadResourceAsync(
        commonSheets, ObjectCallback::create(this, &ProductionSoldiersView::AsyLoadRes), arcSheet);

    CCSliderBar* slider = m_form->addControls(300);
    if (!isHD())
    {
        slider->setPosition(-60, -59);
        // Half of the height beyond the drawn one, in whole units: a window 1136 high gives 284 /
        // 2 = 142. The drum and the soldier go up by the same amount, which keeps them in line.
        const int raise = static_cast<int>(window.height - layoutHeight) / 2;
        m_arcNode->moveBy(-40, raise);
        m_form->m_soldierNode->moveBy(0, raise);
    }

    readBuilding(buildKey);
    m_soldierIds = m_building.kinds();
    m_index = m_building.bestOf(m_soldierIds);
    // A building without kinds passes an empty id, because `m_index` would then point into an
    // empty list.
    m_form->setKind(m_building, m_soldierIds.empty() ? "" : m_soldierIds[m_index]);
    m_form->placeOwnedCount(1);
    if (m_building.isFort())
        showFortLimit();
    m_fortHelpBtn->setVisible(m_building.isFort());
    m_bar.setUp(m_building);
    // The costs stay hidden as long as the bar is busy; `update` brings them back.
    if (m_bar.isBusy())
        m_form->m_resNode->setVisible(false);

    // Every soldier who leaves any barracks is told of so: the count that the player has chosen stays.
    observeOnStage(this, ArmyController::updateArmyData, &ProductionSoldiersView::refreshResource);
    observeOnStage(this, ResourceInfo::resourcesUpdate, &ProductionSoldiersView::refreshResource);
    touchesOnStage(this, 3, Swallow::no);
    // Runs the bar's update once now, so that it does not wait for the first frame. The argument
    // is not used.
    update(1);
    return true;
}

// With the key -1 the level and the open arms do not come from a building but are filled in here:
// level 5, and the arms listed in record 423000. The kinds, the best of them and the locks are
// worked out afterwards from these values.
void ProductionSoldiersView::readBuilding(int buildKey)
{
    m_building = TrainingBuilding(buildKey);
    if (buildKey != -1)
        return;
    m_building.level = 5;
    m_building.openArms = CCCommonUtils::getPropById("423000", "open_arms");
    LOG_INFO("error m_buildingId=%d", buildKey);
}

/** The backdrop, mirrored from one quarter. */
void ProductionSoldiersView::AsyLoadRes(RefObject* /*texture*/)
{
    Node* holder = Node::create();
    holder->setPosition(-38, 350);
    m_form->m_soldierNode->addChild(holder, -10);
    // Four copies of one picture meet at x = 0. The left ones are anchored by their right edge and
    // the right ones by their left edge, then flipped. The upper pair is centred on y = 0, while
    // the lower pair stands with its bottom edge at -412.
    for (const bool isLower : {false, true})
    {
        for (const bool isRight : {false, true})
        {
            Sprite* quarter = CCLoadSprite::createSprite("black.png");
            quarter->setAnchorPoint({isRight ? 0.f : 1.f, isLower ? 0.f : 0.5f});
            quarter->setPosition(0, isLower ? -412 : 0);
            quarter->setFlipX(isRight);
            quarter->setFlipY(isLower);
            quarter->setOpacity(0);
            quarter->runAction(FadeIn::create(0.1f));
            holder->addChild(quarter);
        }
    }
}

/** The drum. */
void ProductionSoldiersView::AsyLoadRes2(RefObject* /*texture*/)
{
    // `onEnter` asks for the drum each time the panel comes on the stage, and a second one must
    // not be laid over the first.
    if (m_arcScroll)
        return;
    ValueArray* items = ValueArray::create();
    // Each item carries its position in `m_soldierIds`; `arcButtonClick` uses the drum's index to
    // find the id again, so both have to keep the same order.
    for (int index = 0; index < std::ssize(m_soldierIds); ++index)
    {
        const ArmyInfo& kind = *m_building.record(m_soldierIds[index]);
        const bool isLocked = m_building.isLocked(kind);
        ArcInfo* item = m_building.isFort() ? new ArcInfo(index, kind.getName(), kind.getBodyIcon(), isLocked,
                                                          drumPictureSize, m_building.sheet(), "")
                                            : new ArcInfo(index, kind.getName(), kind.getHeadIcon(), isLocked,
                                                          drumPictureSize, headSheet, kind.armyId);
        // The array holds the item from here on, so the reference from `new` is given back.
        items->add(item);
        item->release();
    }
    m_arcScroll = ArcScrollView::create(items, 2, m_index);
    m_arcScroll->setCallback(this, &ProductionSoldiersView::arcButtonClick);
    m_arcNode->addChild(m_arcScroll);
}

// The name makes no difference: the guide gets the train button, or null while that button is
// disabled.
Node* ProductionSoldiersView::getGuideNode(const std::string& /*name*/)
{
    return m_bar.m_trainBtn->isEnabled() ? m_bar.m_trainBtn.getObject() : nullptr;
}

// Bindings

bool ProductionSoldiersView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // One layout serves three owners. The panel's own members are tried first, and the result is
    // handed to the bar and then to the form.
    return m_form->bind(m_bar.bind(
        bindMembers(this, target, name, node)
            .MEMBERS(m_arcNode, m_btnTitle2, m_fortLimitTxt, m_fortHelpBtn, m_timeText, m_newIcon)));
}

ControlHandler ProductionSoldiersView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onImmediateBtnClick", &ProductionSoldiersView::onImmediateBtnClick)
        .does("onTrainBtnClick", &ProductionSoldiersView::onTrainBtnClick)
        .does("onInfoBtnClick", &ProductionSoldiersView::onInfoBtnClick)
        .does("onFortHelpClick", &ProductionSoldiersView::onFortHelpClick)
        .does("onAddClick", &ProductionSoldiersView::onAddClick)
        .does("onReduceClick", &ProductionSoldiersView::onReduceClick)
        .does("onClearCDClick", &ProductionSoldiersView::onClearCDClick);
}

// On and off the stage

void ProductionSoldiersView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
    // A fort's drum is built at once. Elsewhere it waits for the building's sheet, so
    // `m_arcScroll` may still be null after this method returns.
    if (m_building.isFort())
        AsyLoadRes2(nullptr);
    else
        CCLoadSprite::doLoadResourceAsync(commonSheets,
                                          ObjectCallback::create(this, &ProductionSoldiersView::AsyLoadRes2),
                                          m_building.sheet());
    refresh(Recount::yes);
    scheduleUpdate();
}

void ProductionSoldiersView::onExit()
{
    unscheduleAllSelectors();
    // The building's own sheet is let go here, since `onEnter` asks for it again. A fort never
    // asked for one there, and -1 is no sheet to let go.
    if (!m_building.isFort() && m_building.sheet() != -1)
        CCLoadSprite::doResourceByCommonIndex(m_building.sheet(), false);
    UIComponent::getInstance()->showResourceBar(false);
    m_form->m_waitInterface.remove();
    ArcPopupBaseView::onExit();
}

// Does nothing until the bar's update gives true. Then the costs that were hidden for a busy bar
// are shown again and all popups are closed.
void ProductionSoldiersView::update(float /*seconds*/)
{
    if (!m_bar.update(m_timeText))
        return;
    m_form->m_resNode->setVisible(true);
    PopupViewController::getInstance()->removeAllPopupView();
}

// Data

void ProductionSoldiersView::refresh(Recount recount)
{
    const ArmyInfo& kind = *m_form->getCurArmy();
    // The picture and the fire below are added as new children on every call, so the form is
    // cleared before them.
    m_form->clear();
    placeCosts();
    addSoldierIcon(kind);
    // A locked kind shows its picture and costs but no count, stock or buttons, so the rest is
    // skipped.
    if (m_building.isLocked(kind))
    {
        m_form->showLocked();
        m_form->m_lockTxt->setVisible(true);
        m_bar.showBottomNodes(false);
        return;
    }

    if (m_building.isFort())
        addWorkshopFire(m_form->m_particleNode, {0, 0});
    m_form->showUnlocked();
    m_bar.showBottomNodes(!m_bar.isBusy());
    // Opening the panel or turning the drum presets a new count. News about troops or resources
    // passes `Recount::no`, which just redraws the number.
    if (recount == Recount::yes)
        m_form->presetCount();
    else
        m_form->refreshTrainNumText();
    m_form->showStock();
    if (m_building.isFort())
        showFortLimit();
    if (m_bar.isBusy())
    {
        m_bar.showCDNodes(true);
        m_form->m_resNode->setVisible(false);
    }
}

/** The row closes up where the castle has not opened iron or stone. */
void ProductionSoldiersView::placeCosts()
{
    struct Places
    {
        float rowX[3]; // with none, one and both of them
        Point iron, stoneAlone, stoneBesideIron;
    };
    static constexpr Places phone{{-90, -173, -219}, {282, 0}, {282, 0}, {512, 0}};
    static constexpr Places pad{{232.4f, 72.4f, -94.6f}, {244.8f, 47.5f}, {244.8f, 46.1f}, {571.6f, 46.1f}};
    const Places& places = isHD() ? pad : phone;

    const bool hasIron = m_form->m_ironNode->isVisible();
    const bool hasStone = m_form->m_stoneNode->isVisible();
    // The two flags add up to the index: on a phone iron alone gives 1 and so x = -173, while iron
    // with stone gives 2 and so x = -219, with the stone at 512. The visibility of both nodes has
    // to be settled before this.
    m_form->m_makeResNode->setPositionX(places.rowX[hasIron + hasStone]);
    if (hasIron)
        m_form->m_ironNode->setPosition(places.iron);
    if (hasStone)
        m_form->m_stoneNode->setPosition(hasIron ? places.stoneBesideIron : places.stoneAlone);
}

void ProductionSoldiersView::addSoldierIcon(const ArmyInfo& kind)
{
    const bool isEngine = m_building.type() == FunBuildController::siegeWorkshop;
    // The request from `onEnter` for the same sheet may still be under way, and the picture below
    // needs it now.
    if (!m_building.isFort())
        loadSheets({m_building.sheet()});
    Sprite* picture = CCLoadSprite::createSprite(kind.getBodyIcon());
    if (m_building.isFort())
    {
        picture->setScale(1.5f);
        picture->setPosition(0, 50);
    }
    else
    {
        picture->setScale(isEngine ? 0.85f : 1);
        picture->setPosition(0, isEngine ? 120 : 172);
    }
    m_form->m_soldierIconNode->addChild(picture);
    if (m_building.isLocked(kind))
        CCCommonUtils::setSpriteGray(picture, true);
    m_form->m_soldierBg->setVisible(!isEngine);
}

void ProductionSoldiersView::showFortLimit()
{
    m_fortLimitTxt->setString(localText("102143", {CC_CMDITOA(TrainingBuilding::getStandingForts()),
                                                   CC_CMDITOA(TrainingBuilding::getMaxFort())}));
}

void ProductionSoldiersView::showCount()
{
    const ArmyInfo& kind = *m_form->getCurArmy();
    m_bar.setTrainTime(m_form->getTrainTime());
    m_bar.setImeCostGold(m_form->getImeGold());
    // The mark "1" under the kind's id means that the player has not yet opened its details;
    // `onInfoBtnClick` wipes it.
    m_newIcon->setVisible(!m_building.isLocked(kind) && UserDefaults::shared()->getText(kind.armyId) == "1");
    m_bar.showTrainBtnsEnabled(m_form->canTrain());
}

// Handlers

void ProductionSoldiersView::refreshResource(RefObject* /*unused*/)
{
    refresh(Recount::no);
}

void ProductionSoldiersView::immediatelyHarvestFinish(RefObject* /*unused*/)
{
    m_form->m_waitInterface.remove();
}

void ProductionSoldiersView::arcButtonClick()
{
    const int index = m_arcScroll->m_currentIndex;
    // An index outside the list leaves the form on its former kind; the sound and the redraw still
    // follow.
    if (index >= 0 && index < std::ssize(m_soldierIds))
        m_form->setKind(m_building, m_soldierIds[index]);
    SoundController::sharedSound()->playEffects("ui_confirm");
    refresh(Recount::yes);
}

void ProductionSoldiersView::onImmediateBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A second tap while an order is under way is dropped, so that it is not sent twice.
    if (m_form->m_isTraining)
        return;
    m_form->m_waitInterface.remove();
    m_form->train(TrainingForm::Mode::instant);
    // `train` may return without having started an order, so the flag is read again before the
    // waiting sign covers the button.
    if (m_form->m_isTraining)
        m_form->m_waitInterface.showOn(m_bar.m_immediateBtn);
}

void ProductionSoldiersView::onTrainBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->onTrainBtnClick();
}

void ProductionSoldiersView::onInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    ArmyInfo* kind = m_form->getCurArmy();
    openPanel(SoldierInfoView::create(kind, m_building.key));
    // The mark is written and flushed just once, on the first look at a new kind.
    if (!m_newIcon->isVisible())
        return;
    UserDefaults::shared()->setText(kind->armyId, "");
    UserDefaults::shared()->flush();
    m_newIcon->setVisible(false);
}

void ProductionSoldiersView::onFortHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("102466"), 1));
}

void ProductionSoldiersView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->counter()->add(1);
}

void ProductionSoldiersView::onReduceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->counter()->add(-1);
}

void ProductionSoldiersView::onClearCDClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_bar.ClearCD(m_bar.getQid());
}

// An order that takes too long

void ProductionSoldiersView::startRefreshGame(float /*seconds*/)
{
    // The question needs an order that was sent and no earlier question still open. Either
    // `refreshGame` or `refreshTest` lowers the flag, after which it can be asked again.
    if (!m_form->m_normalSent || m_form->m_restartAsked)
        return;
    YesNoDialog::showVariableTitle(localText("E100048"),
                                   VoidCallback::create(this, &ProductionSoldiersView::refreshGame),
                                   localText("105248"), true);
    m_form->m_restartAsked = true;
}

void ProductionSoldiersView::refreshGame()
{
    m_form->m_restartAsked = false;
    (new LogoutCommand)->sendAndRelease();
}

void ProductionSoldiersView::refreshTest()
{
    m_form->m_restartAsked = false;
}
