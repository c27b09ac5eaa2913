/*
 * Fills and drives one page of the training popup: picture, figures, count chooser and costs of a
 * single kind. create() runs init(), setData() and refresh() in that order, since refresh() needs
 * the kind and the m_qid that setData() stores. Later, notifications redraw the page, and a
 * changed count comes back from the form through showCount(), which passes time and gold to the
 * popup's bar. The bar and the fort line are shared, so refresh(), showCount() and showFortLimit()
 * do nothing unless isCurrent() holds.
 */
#include "view/popup/army/ProductionSoldiersView_NewCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/ResourceInfo.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/SoldierInfoView.h"
#include "view/popup/army/TroopLooks.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// The count set for soldiers while the new-player guide runs, in place of the form's own preset.
constexpr int guideBatch = 15;
// Serves both as the widest lock text that keeps the layout's alignment and as the width of the
// box that a wider one is wrapped into.
constexpr float lockTextWidth = 300;
} // namespace

ProductionSoldiersView_NewCell* ProductionSoldiersView_NewCell::create(const std::string& armyId,
                                                                       int buildKey, int buildingLevel,
                                                                       ProductionSoldiersView_New* popup,
                                                                       int pageIndex)
{
    ProductionSoldiersView_NewCell* page =
        createWith<ProductionSoldiersView_NewCell>(&ProductionSoldiersView_NewCell::init, popup);
    page->setData(armyId, buildKey, buildingLevel, pageIndex);
    // Takes effect only if pageIndex is already the current page. With pageIndex 2 while
    // getCurPage() is 0 it returns at once, and the figures stay as the layout has them until
    // refresh() is called again.
    page->refresh(Recount::yes);
    return page;
}

ProductionSoldiersView_NewCell::~ProductionSoldiersView_NewCell()
{
    // The form was given a callback that captures this page. The destructor's body runs before the
    // members are destroyed, so m_form and the bound nodes still exist at this point.
    m_form->detach();
}

bool ProductionSoldiersView_NewCell::init(ProductionSoldiersView_New* popup)
{
    m_popup = popup;
    m_form = new TrainingForm({.hintsAtFullWall = true}, [this] { showCount(); });
    // Gives back the reference that new came with, so that m_form alone keeps the form alive. It
    // must follow the assignment, or the form would be gone before m_form could hold it.
    m_form->release();
    // Loading the layout calls onAssignCCBMemberVariable(), which goes through m_form, so the form
    // has to exist by now.
    const Node* root = CCBLoadFile("productionSoldierView02Cell", this, this);
    // As wide as the window, so that one page fills it. The height is the layout's, or 0 if no
    // root came back.
    setContentSize({Director::shared()->getWinSize().width, root ? root->getContentSize().height : 0});
    m_form->addControls(280)->setTouchPriority(2);
    m_form->placeOwnedCount(0.5f);

    // Every soldier who leaves any barracks is told of so: the count that the player has chosen stays.
    observeOnStage(this, ArmyController::updateArmyData, &ProductionSoldiersView_NewCell::refreshResource);
    observeOnStage(this, ResourceInfo::resourcesUpdate, &ProductionSoldiersView_NewCell::refreshResource);
    observeOnStage(this, ArmyController::armyNumChange, &ProductionSoldiersView_NewCell::armyNumChanged);
    observeOnStage(this, ArmyController::troopsHarvest,
                   &ProductionSoldiersView_NewCell::immediatelyHarvestFinish);
    // Touches are not swallowed, so the popup, which listens to touches too, can still get those
    // that begin on a page.
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

// Bindings

bool ProductionSoldiersView_NewCell::onAssignCCBMemberVariable(RefObject* target, const char* name,
                                                               Node* node)
{
    // The page's bindings are handed on to the form, so that a single layout can fill the members
    // of both.
    return m_form->bind(bindMembers(this, target, name, node)
                            .MEMBERS(m_soldierName, m_attactValue, m_defValue, m_lifeValue)
                            .asFamily("m_infoBtn0", m_featureBtns)
                            .MEMBERS(m_infoBtn, m_jieguSp, m_lockNode, m_costBack, m_progrossBar));
}

ControlHandler ProductionSoldiersView_NewCell::onResolveCCBCCControlSelector(RefObject* target,
                                                                             const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onImmediateBtnClick", &ProductionSoldiersView_NewCell::onImmediateBtnClick)
        .does("onTrainBtnClick", &ProductionSoldiersView_NewCell::onTrainBtnClick)
        .does("onInfoBtnClick", &ProductionSoldiersView_NewCell::onInfoBtnClick)
        .does("onAddClick", &ProductionSoldiersView_NewCell::onAddClick)
        .does("onReduceClick", &ProductionSoldiersView_NewCell::onReduceClick)
        .does("onInfoDetailClick", &ProductionSoldiersView_NewCell::onInfoDetailClick);
}

void ProductionSoldiersView_NewCell::onExit()
{
    // Also drops a setQuestTrainNum() that is still waiting: if the page leaves within 0.15
    // seconds of setData(), the quest's count is not applied.
    unscheduleAllSelectors();
    // The indicator sits on the popup's button and not on this page, so it would not leave
    // together with the page.
    m_form->m_waitInterface.remove();
    TableViewCell::onExit();
}

// Data

void ProductionSoldiersView_NewCell::setData(const std::string& armyId, int buildKey, int buildingLevel,
                                             int pageIndex)
{
    m_building = TrainingBuilding(buildKey);
    // Set before setKind() receives the building, so that the form works with the level the caller
    // gave.
    m_building.level = buildingLevel;
    m_pageIndex = pageIndex;
    m_form->setKind(m_building, armyId);
    m_form->m_isTraining = false;
    // This is the one place that writes m_qid. refresh() and ClearCD() rely on it, so they see a
    // queue as it was when setData() last ran.
    m_qid = m_building.busyQid();
    if (m_qid != QueueController::noQueue)
        m_form->m_resNode->setVisible(false);
    // The delay lets the refresh() that follows in create() set its preset first. Run at once, the
    // quest's count would be overwritten by that preset.
    scheduleOnce(&ProductionSoldiersView_NewCell::setQuestTrainNum, 0.15f);
}

bool ProductionSoldiersView_NewCell::isCurrent() const
{
    return m_pageIndex == m_popup->getCurPage();
}

// Recount::yes replaces the chosen count with the form's preset, while Recount::no keeps the
// choice and renews only its text. A locked kind still gets its figures and a gray picture, but
// leaves before the count is touched.
void ProductionSoldiersView_NewCell::refresh(Recount recount)
{
    if (!isCurrent())
        return;
    const ArmyInfo& kind = *m_form->getCurArmy();
    showFigures(kind);
    m_form->clear();
    addSoldierIcon(kind);
    if (m_building.isLocked(kind))
        return showLocked();

    m_form->showUnlocked();
    m_lockNode->setVisible(false);
    // This comes before the test of recount, so during the guide even a resource update, which
    // asks for Recount::no, sets the count to guideBatch again. Traps are left out of it.
    if (kind.isArmy && GuideController::share()->isInNewGuide())
        m_form->counter()->setCount(guideBatch);
    else if (recount == Recount::yes)
        m_form->presetCount();
    else
        m_form->refreshTrainNumText();
    m_form->showStock();

    // The bottom nodes are switched in both cases, because the bar is shared: a locked page shown
    // before may have hidden them, and an idle page has to bring them back.
    const bool isBusy = m_qid != QueueController::noQueue;
    if (isBusy)
    {
        m_form->m_resNode->setVisible(false);
        m_popup->bar().showCDNodes(true);
    }
    m_popup->bar().showBottomNodes(!isBusy);
    showFortLimit();
}

/** The popup has one line for all pages: the traps of all kinds share the places. */
void ProductionSoldiersView_NewCell::showFortLimit()
{
    // armyNumChanged() calls this without asking which page is shown, so the test of isCurrent()
    // is needed here too. A locked trap leaves the line as it was.
    if (m_building.isFort() && isCurrent() && !m_building.isLocked(*m_form->getCurArmy()))
        m_popup->setFortLimit(localText("102143", {CC_CMDITOA(TrainingBuilding::getStandingForts()),
                                                   CC_CMDITOA(TrainingBuilding::getMaxFort())}));
}

void ProductionSoldiersView_NewCell::showFigures(const ArmyInfo& kind)
{
    m_attactValue->setString(CC_CMDITOA(kind.attack));
    m_defValue->setString(CC_CMDITOA(kind.defen));
    m_lifeValue->setString(CC_CMDITOA(kind.health));
    for (const Bound<Button>& button : m_featureBtns)
    {
        setDetailBtnSkin(button, kind);
        button->setPreferredSize({58, 58});
    }
    const std::string name = kind.getName();
    // The level is the last two digits of the id plus one: 107203 % 100 is 3, so the name ends in
    // " LV.4", and an id ending in 00 gives " LV.1". Traps show the bare name.
    const int tier = wholeOf(kind.armyId) % 100 + 1;
    m_soldierName->setString(kind.isArmy ? name + " LV." + std::to_string(tier) : name);
}

// Adds a picture on each call and removes none, so the icon node must be emptied beforehand or
// pictures would pile up.
void ProductionSoldiersView_NewCell::addSoldierIcon(const ArmyInfo& kind)
{
    // The sheet has to be loaded before the sprite is created from one of its frames. For a fort
    // nothing is loaded here.
    if (!m_building.isFort())
        loadSheets({m_building.sheet()});
    Sprite* picture = CCLoadSprite::createSprite("ico" + kind.getPictureId() + ".png");
    picture->setScale(0.8f);
    if (m_building.isFort())
        picture->setPosition(0, 50);
    else
        picture->setPosition(0, m_building.type() == FunBuildController::siegeWorkshop ? 120 : 100);
    m_form->m_soldierIconNode->addChild(picture);
    if (m_building.isLocked(kind))
        CCCommonUtils::setSpriteGray(picture, true);
}

void ProductionSoldiersView_NewCell::showLocked()
{
    m_form->showLocked();
    const Bound<CCLabelQJ>& text = m_form->m_lockTxt;
    // Only a text wider than 300 is boxed: one of 320 is wrapped to the left inside 300 by 80, one
    // of exactly 300 stays as laid out.
    if (text->getShownSize().width > lockTextWidth)
    {
        text->setHorizontalAlignment(HorizontalAlignment::left);
        text->setVerticalAlignment(VerticalAlignment::center);
        text->setDimensions({lockTextWidth, 80});
    }
    m_popup->bar().showBottomNodes(false);
    // Besides being seen, this makes isTouchInsideSlider() answer false, so a locked page has no
    // slider area.
    m_lockNode->setVisible(true);
}

/** The popup's part of what a count costs. */
void ProductionSoldiersView_NewCell::showCount()
{
    // A count can change on a page that is not shown, for example when its setQuestTrainNum()
    // fires. Without this test that page would overwrite the time and gold of the one on screen.
    if (!isCurrent())
        return;
    TrainingBar& bar = m_popup->bar();
    bar.setTrainTime(getTrainTime());
    bar.setImeCostGold(getImeGold());
    // When training is possible the buttons go on, and when it is not they go off, except in a
    // fort: there they are left in the state they had.
    if (m_form->canTrain() || !m_building.isFort())
        bar.showTrainBtnsEnabled(m_form->canTrain());
}

void ProductionSoldiersView_NewCell::setQuestTrainNum(float /*seconds*/)
{
    const QuestTraining quest = QuestTraining::current();
    // The quest can lower the count but not raise it: a quest for 50 turns a preset of 200 into
    // 50, while a preset of 30 stays 30.
    if (!quest.armyId.empty() && quest.armyId == m_form->getCurArmy()->armyId)
        m_form->counter()->setCount(std::min(quest.count, m_form->counter()->getCount()));
}

void ProductionSoldiersView_NewCell::setBtnsEnabled(bool enabled)
{
    for (const Bound<Button>& button : m_featureBtns)
        button->setEnabled(enabled);
    m_infoBtn->setEnabled(enabled);
}

bool ProductionSoldiersView_NewCell::isTouchInsideSlider(Touch* touch) const
{
    return isTouchInside(m_costBack, touch) && !m_lockNode->isVisible();
}

// Handlers

void ProductionSoldiersView_NewCell::refreshResource(RefObject* /*unused*/)
{
    refresh(Recount::no);
}

void ProductionSoldiersView_NewCell::armyNumChanged(RefObject* /*unused*/)
{
    // Not bound to the current page, since the owned count is drawn on the page itself and not on
    // the shared bar.
    m_form->showOwnedCount();
    showFortLimit();
}

void ProductionSoldiersView_NewCell::immediatelyHarvestFinish(RefObject* /*unused*/)
{
    m_form->m_waitInterface.remove();
}

void ProductionSoldiersView_NewCell::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->counter()->add(1);
}

void ProductionSoldiersView_NewCell::onReduceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->counter()->add(-1);
}

void ProductionSoldiersView_NewCell::onTrainBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_form->onTrainBtnClick();
}

void ProductionSoldiersView_NewCell::onImmediateBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Ignores further taps while training is marked as under way. setData() clears the mark.
    if (m_form->m_isTraining)
        return;
    m_form->m_waitInterface.remove();
    m_form->train(TrainingForm::Mode::instant);
    // train() can return without having started anything, so the indicator goes up only if the
    // form says that it began. immediatelyHarvestFinish() or onExit() takes it away.
    if (m_form->m_isTraining)
        m_form->m_waitInterface.showOn(m_popup->getImmediateBtn());
}

void ProductionSoldiersView_NewCell::ClearCD()
{
    m_popup->bar().ClearCD(m_qid);
}

void ProductionSoldiersView_NewCell::onInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(SoldierInfoView::create(m_form->getCurArmy(), m_building.key));
}

void ProductionSoldiersView_NewCell::onInfoDetailClick(RefObject* sender, unsigned /*event*/)
{
    explainFeature(sender, *m_form->getCurArmy());
}

bool ProductionSoldiersView_NewCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    LOG_INFO("%s %d", __func__, __LINE__);
    m_isTouchMoved = false;
    // Only a touch that begins on m_jieguSp is claimed. For others the false means that neither
    // ccTouchMoved() nor ccTouchEnded() follows.
    if (!isTouchInside(m_jieguSp, touch))
        return false;
    CCCommonUtils::runTouchNodeScale(m_jieguSp);
    return true;
}

void ProductionSoldiersView_NewCell::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/)
{
    LOG_INFO("%s %d", __func__, __LINE__);
    // There is no threshold: a single move event is enough to stop the touch from counting as a
    // tap.
    m_isTouchMoved = true;
}

void ProductionSoldiersView_NewCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    LOG_INFO("%s %d", __func__, __LINE__);
    // Opens the view only if the finger never moved and is still on the sprite when lifted.
    if (!m_isTouchMoved && isTouchInside(m_jieguSp, touch))
        PopupViewController::getInstance()->addPopupView(FireSoldierView::create(m_form->getCurArmy()), false,
                                                         false);
}
