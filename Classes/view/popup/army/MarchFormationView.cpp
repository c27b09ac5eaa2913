/*
 * Edits two saved formations in a list of soldier rows with sliders. Opening it starts a new
 * shared choice, loads the slot into m_formationCounts and applies that to the choice. The two
 * differ on purpose: m_formationCounts is what the formation should contain, the shared choice
 * only what the soldiers on offer can fill, and getCountsToSave joins them for saving. A row
 * reports the player's change by a notification, which updates m_formationCounts and enables the
 * save button; news about the armies renews the offer and applies the formation again.
 */
#include "view/popup/army/MarchFormationView.h"

#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/SavedFormation.h"
#include "view/popup/army/MarchChoice.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
/** The largest one: a formation is for any march. */
std::string getFormationDrill()
{
    const std::vector<DrillsArmyInfo>& grounds = GlobalData::shared()->drillsArmy;
    // max_element may be dereferenced only because an empty list has been answered before.
    return grounds.empty() ? "" : std::ranges::max_element(grounds, {}, &DrillsArmyInfo::troops)->uuid;
}

bool fitsMarch(const SavedFormation& formation)
{
    return formation.getTotal() <= TroopsController::getInstance()->getMaxSoilder();
}
} // namespace

// A row

MarchFormationCell* MarchFormationCell::create(const std::string& soldierId, int num)
{
    return createWith<MarchFormationCell>(&MarchFormationCell::init, soldierId, num);
}

bool MarchFormationCell::init(const std::string& soldierId, int num)
{
    // The layout and the picker must exist before setData, which fills them.
    build({.trackCentre = {123, 31},
           .trackSize = {252, 25},
           .progress = "huadongtiao4.png",
           .progressWidth = 248});
    useSheets(this, {204});
    setData(soldierId, num);
    return true;
}

void MarchFormationCell::setData(const std::string& soldierId, int num)
{
    // showSoldier goes first, since showCount works with the id and the maximum that it sets.
    CCCommonUtils::setSpriteMaxSize(showSoldier(soldierId), 110, false);
    showCount(num);
}

int MarchFormationCell::getCapacity() const
{
    return TroopsController::getInstance()->getMaxSoilder();
}

std::string MarchFormationCell::getDrillUuid() const
{
    return getFormationDrill();
}

void MarchFormationCell::onCountChanged()
{
    // Only the id is sent; the view reads the count from the shared choice. It comes from the
    // player's changes in valueChange, not from setData, so filling a row does not count as an
    // edit.
    post(formationChange, m_soldierId);
}

// The view

MarchFormationView* MarchFormationView::create(int formationIndex)
{
    return createWith<MarchFormationView>(&MarchFormationView::init, formationIndex);
}

bool MarchFormationView::init(int formationIndex)
{
    PopupBaseView::init();
    m_formationIndex = formationIndex;
    setIsHDPanel(true);
    useSheets(this, {8, 7, 504});
    fitWindow(CCBLoadFile("MarchFormationView", this, this));
    // Both functions read m_soldierIds when they are called, so a replaced list takes effect with
    // the next reload.
    m_tableView = ListView::in(
        m_infoList, byScreen(Size(600, 150), Size(1410, 250)), [this] { return m_soldierIds.size(); },
        [this](int i)
        {
            const std::string& id = m_soldierIds[i];
            return m_tableView->cell<MarchFormationCell>(id, MarchChoice::getChosen(id));
        });
    m_tableView->setTouchPriority(3);
    CCCommonUtils::setButtonTitle(m_quickBtn, localText("108572"));
    CCCommonUtils::setButtonTitle(m_marchBtn, localText("115035"));
    m_forTipsTxt->setString(localText("103690"));
    m_marchBtn->setPressSound("");

    TroopsController::getInstance()->totalLoad = 0;
    // The order matters: generateData lists the ids, getFormationDetail sets the choice for them,
    // and the rows built by reloadData read that choice.
    generateData();
    showSlot();
    getFormationDetail();
    m_tableView->reloadData();
    updateLoadInfo(nullptr);
    setModelLayerOpacity(200);
    scheduleOnce(&MarchFormationView::loadRowSheet, 0.02f);
    SoundController::sharedSound()->playEffects("world_atcbutton");
    // The enabled state doubles as the mark of unsaved edits, which onEnter reads. A formation
    // just loaded has none.
    m_marchBtn->setEnabled(false);

    touchesOnStage(this, 2, Swallow::yes);
    observeOnStage(this, WorldController::troopsBack, &MarchFormationView::updateArmyNumber);
    observeOnStage(this, MarchFormationCell::formationChange, &MarchFormationView::updateFormationChange,
                   Missed::forget);
    observeOnStage(this, TroopsController::battleLoad, &MarchFormationView::updateLoadInfo);
    return true;
}

void MarchFormationView::fitWindow(const Node* root)
{
    const Size window = Director::shared()->getWinSize();
    if (isHD())
        return setContentSize(window);
    if (root)
        setContentSize(root->getContentSize());
    // At a window height of 852 nothing changes. At 1136 the extra is 284: both grounds grow by
    // 284, m_renderBG sinks by 142 and m_downNode by 284.
    const float extra = std::trunc(window.height - 852);
    for (Node* ground : partsOf(m_bg, m_renderBG))
        ground->growBy(0, extra);
    m_renderBG->moveBy(0, -std::trunc(extra / 2));
    m_downNode->moveBy(0, -extra);
    growDownward(m_infoList, extra);
}

void MarchFormationView::loadRowSheet(float /*delay*/)
{
    loadSheets({204});
}

bool MarchFormationView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_marchBtn, m_quickBtn, m_helpBtn, m_formationBtn1, m_formationBtn2, m_addBtn, m_addIcon,
                 m_addIcon1, m_msg1Label, m_msg2Label, m_msg3Label, m_hintText, m_hintText1, m_forTipsTxt,
                 m_infoList, m_downNode, m_forbidenNode, m_iconContainer, m_alertNode, m_bg, m_renderBG);
}

ControlHandler MarchFormationView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickQuickBtn", &MarchFormationView::onClickQuickBtn)
        .does("onClickMarchBtn", &MarchFormationView::onClickMarchBtn)
        .does("onHelpClick", &MarchFormationView::onHelpClick)
        .does("onAddClick", &MarchFormationView::onAddClick)
        .does("onFormation1Click", &MarchFormationView::onFormation1Click)
        .does("onFormation2Click", &MarchFormationView::onFormation2Click);
}

void MarchFormationView::onEnter()
{
    loadSheets({105});
    releaseSheetsWith(this, {105, 8});
    showSlot();
    setAddBtnState();
    // The march may have grown while another panel was open, so a formation that was too large is
    // tried again. If the player has meanwhile begun to compose a new one, loading would wipe out
    // those edits, so it is left alone.
    const bool hasBegunAnother = m_marchBtn->isEnabled();
    if (m_isTooLarge && !hasBegunAnother && fitsMarch(SavedFormation(m_formationIndex)))
    {
        getFormationDetail();
        m_tableView->reloadData();
    }
    updateLoadInfo(nullptr);
    PopupBaseView::onEnter();
}

/** Keeps touches from the rows that have scrolled beneath the buttons. */
bool MarchFormationView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const std::initializer_list<Node*> covers = {m_quickBtn, m_marchBtn, m_formationBtn1, m_formationBtn2,
                                                 m_forbidenNode};
    return std::ranges::any_of(covers, [touch](Node* node) { return isTouchInside(node, touch); });
}

// Data

void MarchFormationView::generateData()
{
    // Soldiers on the march count as available too, since a formation is kept for later use.
    m_soldierIds = MarchChoice::begin(MarchChoice::Offer::withMarching);
    showEmptyHint();
}

void MarchFormationView::showEmptyHint()
{
    m_hintText->setString(m_soldierIds.empty() ? localText("102151") : "");
}

void MarchFormationView::showSlot()
{
    const bool isFirst = m_formationIndex == 1;
    setTitleName(localText(isFirst ? "103688" : "103689"));
    m_formationBtn1->setHighlighted(isFirst);
    m_formationBtn2->setHighlighted(!isFirst);
}

void MarchFormationView::getFormationDetail()
{
    // Counts left over from the other slot would still be part of getTotal and take room from the
    // formation loaded here.
    unselectAll();
    m_formationCounts.clear();
    // Listed kinds that the formation lacks stand at 0, so chooseFormation and saving cover them
    // as well.
    for (const std::string& id : m_soldierIds)
        m_formationCounts[id] = 0;
    const SavedFormation formation(m_formationIndex);
    // A formation above the capacity is not loaded in part: all counts stay 0, a hint appears, and
    // the flag lets onEnter try again.
    m_isTooLarge = !fitsMarch(formation);
    if (m_isTooLarge)
        return MarchChoice::showHint(localText("103693"));
    // Unused places are skipped. Kinds that are not on offer now are stored all the same, so that
    // saving does not lose them.
    for (const auto& pair : formation.getPairs())
        if (pair)
            m_formationCounts[pair->soldierId] = pair->count;
    chooseFormation();
}

/** As far as its soldiers are fit. */
void MarchFormationView::chooseFormation()
{
    // The counts are a finished copy, so choosing in the loop does not disturb them. What the
    // controller accepts is not written back, and m_formationCounts keeps the full wish.
    for (const auto& [id, count] : getCountsToSave())
        MarchChoice::choose(id, count, getFormationDrill());
}

/** Whoever is in hospital keeps his place, unless it has been given to others. */
std::map<std::string, int> MarchFormationView::getCountsToSave() const
{
    std::map<std::string, int> counts = m_formationCounts;
    // Room is what the capacity leaves beside the chosen soldiers. It must not be negative,
    // because clamp needs an upper bound that is not below 0.
    int room = std::max(TroopsController::getInstance()->getMaxSoilder() - MarchChoice::getTotal(), 0);
    for (auto& [id, count] : counts)
    {
        const int fit = MarchChoice::getChosen(id);
        // Say the capacity is 1000, A wants 500 and has 300 chosen, B wants 600 and has 500. Room
        // is 200; A takes all of it and is saved as 500, B gets none and is saved as 500. Earlier
        // ids are thus served first, and a wish below the chosen count adds nothing.
        const int absent = std::clamp(count - fit, 0, room);
        count = fit + absent;
        room -= absent;
    }
    return counts;
}

void MarchFormationView::unselectAll()
{
    for (const std::string& id : m_soldierIds)
        MarchChoice::choose(id, 0, getFormationDrill());
}

void MarchFormationView::setAddBtnState()
{
    MarchChoice::showSizeBonus(this, m_msg3Label, partsOf(m_addBtn, m_addIcon, m_addIcon1));
}

void MarchFormationView::updateLoadInfo(RefObject* /*object*/)
{
    TroopsController* troops = TroopsController::getInstance();
    m_helpBtn->setVisible(true);
    m_msg2Label->setString(CC_CMDITOAL(static_cast<long>(integerOf(troops->totalLoad))));
    m_msg1Label->setString(std::to_string(MarchChoice::getTotal()) + "/");
    m_msg3Label->setString(CC_ITOA(troops->getMaxSoilder()));
}

void MarchFormationView::updateFormationChange(RefObject* soldierId)
{
    const std::string id = textIn(soldierId);
    // The player's number replaces the wish, absent soldiers included: if 500 were saved, 300 are
    // fit and the slider goes to 250, then 250 is saved.
    m_formationCounts[id] = MarchChoice::getChosen(id);
    m_marchBtn->setEnabled(true);
}

void MarchFormationView::updateArmyNumber(RefObject* /*object*/)
{
    // followSoldiers corrects the remainders, dropAbsent relies on them, and only then can
    // chooseFormation fill places again with soldiers who have come back. m_formationCounts is not
    // touched, so unsaved edits survive.
    const std::vector<std::string> before =
        std::exchange(m_soldierIds, MarchChoice::followSoldiers(MarchChoice::Offer::withMarching));
    MarchChoice::dropAbsent();
    chooseFormation();
    showEmptyHint();
    // Row numbers are positions in m_soldierIds, so a different list needs the whole table
    // renewed; with the same list only the counts in the visible rows change.
    if (m_soldierIds != before)
        return m_tableView->reloadInPlace();
    for (int i = 0; i < static_cast<int>(m_soldierIds.size()); ++i) // the player may be dragging a slider
        if (auto* row = dynamic_cast<MarchFormationCell*>(m_tableView->shownCell(i)))
            row->setData(m_soldierIds[i], MarchChoice::getChosen(m_soldierIds[i]));
}

// Handlers

void MarchFormationView::onClickMarchBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Saves the joined counts rather than the bare choice, or soldiers in hospital would drop out
    // of the formation. Disabling the button then marks the edits as saved.
    SavedFormation(m_formationIndex).save(getCountsToSave());
    MarchChoice::showHint(localText("103683", {localText(m_formationIndex == 1 ? "103681" : "103682")}));
    m_marchBtn->setEnabled(false);
}

void MarchFormationView::onClickQuickBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}

void MarchFormationView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    MarchChoice::openSizeItems();
}

void MarchFormationView::onFormation1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    switchTo(1);
}

void MarchFormationView::onFormation2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    switchTo(2);
}

void MarchFormationView::switchTo(int formationIndex)
{
    // Tapping the slot that is already open keeps unsaved edits; going to the other one discards
    // them, as its own counts are loaded.
    const bool isOther = std::exchange(m_formationIndex, formationIndex) != formationIndex;
    showSlot(); // a button loses its light when it is let go
    if (!isOther)
        return;
    getFormationDetail();
    m_tableView->reloadData();
    m_marchBtn->setEnabled(false);
}
