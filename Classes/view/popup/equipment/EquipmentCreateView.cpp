/*
 * Runs the popup that forges one piece: it fills the slots from the player's stock, shows the odds
 * of the colours, sends the order and follows the running job. Much turns on m_qid: while it is
 * none the player may choose inputs, and once findJob sets it, onEnterFrame drives the bar. Inputs
 * go from onGenerateMateData, which counts the stock, to onShowMates, which takes from those
 * counts, and then to onMakeCrtPro and showErrorInfo, which read the slots. An order ends in
 * updateCrtRet or requestFailed, and the job's end leads back to fresh inputs.
 */
#include "view/popup/equipment/EquipmentCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Net/LogInData.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/node/Layer.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/ConfirmLackSilverView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipColorCell.h"
#include "view/popup/equipment/EquipmentSelCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

// What goes into the forge and what comes out. The choice of a slot's content and the effects have files of
// their own.

namespace
{
// Set in showSlot so that pulseSlots can find the icon among a holder's children. The grey icons
// of showMissing go without it and do not pulse.
constexpr int iconTag = 1;
constexpr int none = QueueController::noQueue;
constexpr Color3B white{255, 255, 255};
constexpr Color3B red{255, 0, 0};

EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}

/** The busy forge's queue, or `noQueue`. */
int forgingQid()
{
    return QueueController::getInstance()->getMinTimeQidByType(QueueInfo::forging);
}

// One round takes a second, half of it down to opacity 120 and half back to 255. It has no end of
// its own: it goes on until the icon is removed or its actions are stopped.
void pulse(Node* icon)
{
    icon->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, 120), FadeTo::create(0.5f, 255))));
}
} // namespace

EquipmentCreateView* EquipmentCreateView::create(int itemId)
{
    return createWith<EquipmentCreateView>(&EquipmentCreateView::init, itemId);
}

// Looked up by m_itemId on each call, so init has to set that field before anything asks for the
// kind.
const EquipmentInfo& EquipmentCreateView::kind() const
{
    return equipment()->getKind(m_itemId);
}

// The order matters: m_itemId before kind(), the layout before the bound nodes are used, the
// colour cells before onMakeCrtPro fills them, and findJob before the choice between the stock and
// the job's inputs.
bool EquipmentCreateView::init(int itemId)
{
    PopupBaseView::init();
    auto* buildings = FunBuildController::getInstance();
    const int forge = buildings->getMaxLvBuildByType(FunBuildController::forge);
    if (forge == 0)
        return false;
    // A copy, so the empty entries that operator[] adds for absent figures do not end up in the
    // building's own record.
    std::map<int, std::string> figures = buildings->getFunbuildById(forge).paras;
    // Both figures are percentages. A speed bonus of 25 turns 1000 seconds into 1000 * 100 / 125 =
    // 800 on the time label; the cut comes off the price in showCost.
    const int speedBonus = wholeOf(figures[1]);
    const int costCut = wholeOf(figures[2]);

    setIsHDPanel(true);
    useSheets(this, {100, 305, 306}, {CCLoadSpriteType::goods, CCLoadSpriteType::equipment});
    m_itemId = itemId;
    Node* layout = loadLayout(this, "EquipmentCreateView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    else if (layout)
        stretch();
    m_parLayer = Layer::create();
    m_popParLayer = Layer::create();
    m_particleNode->addChild(m_parLayer);
    m_selNode->setVisible(false);
    // Both callbacks read the members at the time of the call, so one grid serves materials and
    // pieces alike. The count is looked up for materials; a piece, or a material with none left,
    // is given 0.
    m_gridView = ListView::in(
        m_infoList, EquipmentSelCell::gridSize(), [this] { return m_gridItems.size(); },
        [this](int i)
        {
            const std::string& id = m_gridItems[i];
            const auto count = m_mateCounts.find(wholeOf(id));
            const bool has = m_selKind == EquipmentSelCell::material && count != m_mateCounts.end();
            return m_gridView->cell<EquipmentSelCell>(id, m_selKind, has ? count->second : 0);
        });
    m_gridView->setColumns(6);
    m_gridView->setTouchPriority(3);
    m_gridView->onTap([this](int index) { gridTouched(index); });
    m_getMoreBtn->setVisible(false);
    CCCommonUtils::setButtonTitle(m_getMoreBtn, localText("119039"));
    CCCommonUtils::setButtonTitle(m_equipCrtBtn, localText("119006"));
    setTitleName(localText("119012"));

    m_equipLabel->setString(localText(kind().name) + "   " + localText("102203") + " " +
                            std::to_string(kind().level));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                              CCLoadSpriteType::equipment);
    m_newEIconNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 130, true));
    addColourCells();
    showCost(costCut);
    // Only to show: the server times the job.
    m_timeLabel->setString(CC_SECTOA(static_cast<int>(kind().time * 100.0 / (speedBonus + 100))));

    if (findJob())
        showParticle();
    // A job may be known while what it used up is not. The slots are then filled from the stock,
    // and m_qid still makes the bar run.
    if (m_qid == none || equipment()->m_curCreateCost.empty())
    {
        onGenerateMateData();
        onShowMates(0);
    }
    else
    {
        showJobInputs();
        onMakeCrtPro(true);
    }
    // Once by hand, so that a running job shows its bar in place of the cost without waiting for
    // the first tick.
    onEnterFrame(0);
    showErrorInfo();
    m_guide1Node->setVisible(false);
    m_guide2Node->setVisible(false);

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, EquipmentSelCell::picked, &EquipmentCreateView::afterRefreshData, Missed::forget);
    observeOnStage(this, EquipmentController::createEnd, &EquipmentCreateView::updateCrtRet);
    observeOnStage(this, EquipmentController::createFailed, &EquipmentCreateView::requestFailed);
    observeOnStage(this, LogInData::renewed, &EquipmentCreateView::onDataRenewed);
    tickOnStage(this, &EquipmentCreateView::onEnterFrame);
    return true;
}

// Building the view

/** In a higher window. */
void EquipmentCreateView::stretch()
{
    // Whole units throughout: an extra height of 101 moves four nodes down by 50 and the bottom
    // middle one up by 25. The pillars must cover the full 101, the walls 50.
    const int extra = static_cast<int>(getExtendHeight());
    const auto half = static_cast<float>(extra / 2);
    m_middleNode->moveBy(0, -half);
    m_bottomNode->moveBy(0, -half);
    m_fireBG->moveBy(0, -half);
    m_titleNode->moveBy(0, -half);
    m_btmMidNode->moveBy(0, static_cast<float>(extra / 4));
    addPillars(extra);
    addWalls(extra / 2);
}

/** Downward on both sides, one more than the height needs. */
static void addPairs(const Bound<Node>& holder, const char* frame, int pieceHeight, int height,
                     const std::function<void(Sprite* left, Sprite* right, float down)>& place)
{
    // A batch draws from a single texture, which holds here because both sides are made from the
    // same frame.
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    holder->addChild(batch);
    // The test follows the adding, which gives the spare pair: pieces of 62 over a height of 100
    // go to 0, -62 and -124. Even a height of 0 gets two pairs.
    for (int down = 0;; down += pieceHeight)
    {
        Sprite* left = CCLoadSprite::createSprite(frame);
        Sprite* right = CCLoadSprite::createSprite(frame);
        place(left, right, static_cast<float>(-down));
        batch->addChild(left);
        batch->addChild(right);
        if (down > height)
            return;
    }
}

void EquipmentCreateView::addPillars(int height)
{
    addPairs(m_bgNode, "Forging_wall_zhu3.png", 62, height,
             [](Sprite* left, Sprite* right, float y)
             {
                 // One frame serves both sides, so the left pillar is its mirror image.
                 left->setFlipX(true);
                 left->setAnchorPoint({0.5f, 1});
                 right->setAnchorPoint({0.5f, 1});
                 left->setPosition(0, y);
                 right->setPosition(573, y);
             });
}

// Unlike the pillars, the first pair starts one piece lower, at -90. The anchors put the outer
// edges of the pieces at 0 and 640.
void EquipmentCreateView::addWalls(int height)
{
    addPairs(m_midBgNode, "wall_01.png", 90, height,
             [](Sprite* left, Sprite* right, float y)
             {
                 left->setFlipY(true);
                 right->setFlipY(true);
                 left->setAnchorPoint({0, 0.5f});
                 right->setAnchorPoint({1, 0.5f});
                 left->setPosition(0, y - 90);
                 right->setPosition(640, y - 90);
             });
}

void EquipmentCreateView::addColourCells()
{
    // The same step as in the position of m_rectSpr in onRefreshEquipInfo. Change both together,
    // or the frame no longer meets the cells.
    const float step = byScreen(100, 240);
    for (int colour = 0; colour < colours; ++colour)
    {
        m_colorCells[colour] = EquipColorCell::create(colour);
        m_colorCells[colour]->setPosition(step * static_cast<float>(colour), 0);
        m_colorBarNode->addChild(m_colorCells[colour]);
    }
}

// The cut is rounded down, so the price is rounded up: 99 with a cut of 10 per cent loses 9, not
// 9.9, and costs 90. A cost that is not exactly a type and an amount leaves m_needRes at 0, and no
// price is shown.
void EquipmentCreateView::showCost(int costCut)
{
    m_costNode->setVisible(true);
    m_barNode->setVisible(false);
    const std::vector<int> cost = numbersOf(kind().cost);
    if (cost.size() != 2)
        return;
    const int amount = cost[1];
    m_needRes = amount - static_cast<int>(static_cast<double>(amount) * costCut / 100.0);
    m_resType = cost[0];
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(m_resType));
    m_resIconNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 48));
    m_costLabel->setString("/" + CC_CMDITOA(m_needRes));
    showResource();
}

// To be called again after the player's stock of the resource has changed. The price label begins
// where the amount ends, so it has to be placed after the new amount is set, whose width differs
// with its digits.
void EquipmentCreateView::showResource()
{
    const int current = CCCommonUtils::getCurResourceByType(m_resType);
    m_resNumLabel->setString(CC_CMDITOA(current));
    m_resNumLabel->setColor(current < m_needRes ? red : white);
    m_costLabel->setPositionX(m_resNumLabel->getPositionX() + m_resNumLabel->getShownSize().width);
}

// The job

/** Whether the forge makes a piece of this family. */
bool EquipmentCreateView::findJob()
{
    // Reset first, so that a search without success leaves the view with no job and the stock in
    // charge of the slots.
    m_infoNode->setVisible(false);
    m_qid = none;
    const int qid = forgingQid();
    const QueueInfo* job = qid == none ? nullptr : QueueController::getQueue(qid);
    // Ids that differ in the last digit alone are one family: 1203 and 1205 both give 120, so a
    // job for either counts as this view's own, while 1210 gives 121 and does not.
    if (!job || QueueController::getItemId(job->key) / 10 != m_itemId / 10)
        return false;
    m_qid = qid;
    m_btnMsgLabel->setString(localText("104903"));
    // showErrorInfo leaves the button alone during a job, so the empty title stays until
    // onEnterFrame sets it back at the end.
    CCCommonUtils::setButtonTitle(m_equipCrtBtn, "");
    m_infoNode->setVisible(true);
    return true;
}

/** What the job has used up: the piece, if it needs one, then the materials. */
void EquipmentCreateView::showJobInputs()
{
    // The entries are told apart by their order alone. For a kind that needs a piece, "1203|51|52"
    // gives 1203 to the piece and 51 and 52 to the first two slots; for another kind 1203 would go
    // to the first slot.
    const auto inputs = CCCommonUtils::splitString(equipment()->m_curCreateCost, "|");
    size_t next = 0;
    if (kind().son_equipment > 0 && !inputs.empty())
    {
        // An item id this time. The flag goes to MakeEquipmentPro along with it, which must know
        // how to read the string.
        m_equipUuid = inputs[next++];
        m_equipIsUuid = false;
        m_noEquip->setVisible(false);
        m_equipAddSpr->setVisible(true);
        const int itemId = wholeOf(m_equipUuid);
        showSlot(m_resEIconNode, itemId, equipment()->getKind(itemId).color, true, 70);
    }
    for (Slot& slot : m_slots)
    {
        // With fewer inputs than slots the rest stay as they are, which is why onDataRenewed
        // empties them before it calls this.
        if (next == inputs.size())
            break;
        slot.material = wholeOf(inputs[next++]);
        slot.placeholder->setVisible(false);
        showSlot(slot.content, slot.material, toolOf(slot.material).color, false, 60);
    }
    pulseSlots();
}

void EquipmentCreateView::showSlot(const Bound<Node>& holder, int itemId, int colour, bool isPiece, int size)
{
    Sprite* icon =
        CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                   isPiece ? CCLoadSpriteType::equipment : CCLoadSpriteType::goods);
    if (addOnGround(holder, colour, size, icon))
        icon->setTag(iconTag);
}

void EquipmentCreateView::pulseSlots()
{
    const auto pulseIn = [](const Bound<Node>& holder)
    {
        // An empty holder gives null here and is passed over.
        if (auto* icon = dynamic_cast<Sprite*>(holder->getChildByTag(iconTag)))
            pulse(icon);
    };
    pulseIn(m_resEIconNode);
    for (const Slot& slot : m_slots)
        pulseIn(slot.content);
}

// Bindings

bool EquipmentCreateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Four of the families fill different fields of the same m_slots, so the parts of a slot come
    // together here.
    return bindMembers(this, target, name, node)
        .asFamily("m_mateNode", m_slots, &Slot::content)
        .asFamily("m_mateLabel", m_slots, &Slot::count)
        .asFamily("m_mate1BG", m_slots, &Slot::background)
        .asFamily("m_mateSpr", m_slots, &Slot::placeholder)
        .asFamily("m_msg1Label", m_msgLabels)
        .asFamily("m_par1Node", m_parNodes)
        .MEMBERS(m_helpBtn, m_equipCrtBtn, m_getMoreBtn, m_middleNode, m_bottomNode, m_btmMidNode,
                 m_titleNode, m_particleNode, m_guide1Node, m_guide2Node, m_midBgNode, m_bgNode,
                 m_newEIconNode, m_colorBarNode, m_mateNode, m_resEIconNode, m_equipAddSpr, m_selNode,
                 m_infoList, m_flyNode, m_costNode, m_resIconNode, m_barNode, m_infoNode, m_popNode,
                 m_equipLabel, m_costLabel, m_timeLabel, m_mateLabel, m_noMateLabel, m_selTitleLabel,
                 m_selBottomLabel, m_resNumLabel, m_barLabel, m_btnMsgLabel, m_inBtnGoldNum, m_errorLabel,
                 m_buildBG, m_fireBG, m_resEquipBG, m_itemBg, m_timeBar, m_rectSpr, m_noEquip, m_arrowSpr);
}

ControlHandler EquipmentCreateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // m_equipCrtBtn has no handler among these: ccTouchEnded calls onClickEquipCrtBtn itself.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickGetMore", &EquipmentCreateView::onClickGetMore)
        .does("onHelpBtnClick", &EquipmentCreateView::onHelpBtnClick);
}

// On and off the stage

void EquipmentCreateView::onEnter()
{
    PopupBaseView::onEnter();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(1);
    // For the first entry init has just filled the slots. Before a later one the stock may have
    // changed elsewhere, so the inputs are counted again, unless a job is on show.
    if (++m_enterCount > 1 && m_qid == none)
        offerInputsAnew(false);
    playTimeline(m_qid == none ? "FadeIn" : "Start");
}

void EquipmentCreateView::onExit()
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(0);
    PopupBaseView::onExit();
}

// Asking for one of the two hint nodes also makes it visible, and it stays so until ccTouchEnded
// sees a tap on it. An unknown key gives null.
Node* EquipmentCreateView::getGuideNode(const std::string& key)
{
    if (key == "FR3_3")
        return m_equipCrtBtn;
    Node* node = nullptr;
    if (key == "FR3_1")
        node = m_guide1Node;
    else if (key == "FR3_2")
        node = m_guide2Node;
    if (node)
        node->setVisible(true);
    return node;
}

void EquipmentCreateView::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftFAQ("45202");
}

// What goes in

void EquipmentCreateView::offerInputsAnew(bool keepMaterials)
{
    // The choice closes and the flight ends before the stock is counted, and the count comes
    // before onShowMates, which takes from it.
    m_selNode->setVisible(false);
    land();
    onGenerateMateData();
    // The piece may have been worn or broken down meanwhile.
    onShowMates(equipment()->m_bagEquips.contains(m_equipUuid) ? 1 : 0, keepMaterials);
    onMakeCrtPro(true);
    showErrorInfo();
}

/**
 * The job of an order whose answer was lost is there. One that is known goes on by the tick, and an order
 * that is under way ends with its answer.
 */
void EquipmentCreateView::onDataRenewed(RefObject* /*object*/)
{
    if (m_qid != none || m_isOrdered)
        return;
    if (!findJob())
    {
        // Read before offerInputsAnew hides the node, so that an open choice can be opened again
        // for the same slot with the new stock.
        const bool isChoosing = m_selNode->isVisible();
        offerInputsAnew(true);
        if (isChoosing)
            changeData(m_selSlot);
        return;
    }
    m_selNode->setVisible(false);
    land();
    if (!equipment()->m_curCreateCost.empty())
    {
        // showSlot adds to its holder without clearing it, so the old icons have to go first or
        // they would lie under the new ones.
        m_resEIconNode->removeAllChildren();
        emptySlots();
        showJobInputs();
        onMakeCrtPro(true);
    }
    m_errorLabel->setString("");
    m_equipCrtBtn->setEnabled(true);
    showResource();
    showParticle();
    playTimeline("Start");
    onEnterFrame(0);
}

void EquipmentCreateView::onGenerateMateData()
{
    // Builds the stock from which onShowMates takes. Run it before each call of that method:
    // taking lowers the counts, and emptySlots gives nothing back, so old counts would make
    // materials look used up.
    m_mateCounts.clear();
    auto* tools = ToolController::getInstance();
    for (const int id : tools->m_materials)
        if (const int count = tools->getToolInfoById(id).getCNT(); count > 0)
            m_mateCounts[id] = count;
    if (kind().son_equipment >= 1)
        m_equipCandidates = equipment()->FindEquipmentsByLv(kind().son_equipment, kind().level);
}

/** Fills the slots with the best materials there are, or first with those that lie there. */
void EquipmentCreateView::onShowMates(int keepEquip, bool keepMaterials)
{
    // Copied before emptySlots sets the materials to 0. Without keepMaterials these stay 0 and the
    // best colour wins.
    std::array<int, slotCount> kept{};
    for (int i = 0; keepMaterials && i < slotCount; ++i)
        kept[i] = m_slots[i].material;
    m_equipIsUuid = true;
    // Any other value than 0 leaves the piece and its icon in place; the caller has to know that
    // the piece still exists.
    if (keepEquip == 0)
    {
        m_resEIconNode->removeAllChildren();
        m_equipUuid.clear();
    }
    emptySlots();
    if (kind().son_equipment > 0)
    {
        m_noEquip->setVisible(false);
        m_equipAddSpr->setVisible(true);
    }
    // Bounded by both sizes, so a kind with fewer materials leaves the last slots empty, and a
    // longer list cannot run past the array.
    for (size_t i = 0; i < std::min<size_t>(kind().materials.size(), slotCount); ++i)
    {
        const std::string& entry = kind().materials[i];
        // The id stands before the first ';'. An entry without one is taken whole, since substr
        // accepts npos as a length.
        const std::string base = entry.substr(0, entry.find(';'));
        if (base.empty())
            continue;
        Slot& slot = m_slots[i];
        const int first = wholeOf(base);
        slot.placeholder->setVisible(false);
        // Does nothing once the slot is filled or when none of this id is left, so the calls below
        // can simply follow one another and the first that succeeds wins.
        const auto take = [&](int id)
        {
            const auto count = m_mateCounts.find(id);
            if (slot.material != 0 || count == m_mateCounts.end() || count->second <= 0)
                return;
            slot.material = id;
            --count->second;
        };
        take(kept[i]);
        // From the best colour down: a first id of 2001 tries 2006 to 2001. If two slots want this
        // family and the stock is one 2006 and one 2003, the earlier slot gets 2006 and the later
        // one 2003, because the count falls with each taking.
        for (int id = first + colours - 1; id >= first; --id)
            take(id);
        if (slot.material == 0)
        {
            showMissing(slot, first);
            continue;
        }
        showSlot(slot.content, slot.material, toolOf(slot.material).color, false, 60);
        slot.count->setString("1/1");
        slot.count->setColor({175, 164, 150});
    }
    onMakeCrtPro(true);
    showErrorInfo();
}

// Neither returns the materials to m_mateCounts nor touches the placeholders; both are left to the
// caller.
void EquipmentCreateView::emptySlots()
{
    for (Slot& slot : m_slots)
    {
        slot.material = 0;
        slot.content->removeAllChildren();
        slot.count->setString("");
    }
}

// The slot's material stays 0, so chosenMaterials comes out short and the forge button stays
// disabled. The icon is that of the family's lowest id.
void EquipmentCreateView::showMissing(Slot& slot, int materialId)
{
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(materialId)), true,
                                              CCLoadSpriteType::goods);
    CCCommonUtils::setSpriteGray(icon, true);
    icon->setOpacity(180);
    slot.content->addChild(CCCommonUtils::setSpriteMaxSize(icon, 60, true));
    slot.count->setString("0/1");
    slot.count->setColor(red);
}

// In the order of the slots, with gaps left out: 51, 0, 53, 0 gives {51, 53}. onMakeCrtPro and
// showErrorInfo compare its size with the kind's list, so one empty slot is enough to hold back
// the odds and the order.
std::vector<int> EquipmentCreateView::chosenMaterials() const
{
    std::vector<int> chosen;
    for (const Slot& slot : m_slots)
        if (slot.material != 0)
            chosen.push_back(slot.material);
    return chosen;
}

void EquipmentCreateView::showErrorInfo()
{
    // During a job the button offers to finish it for gold, and the state of the slots must not
    // disable it.
    if (m_qid != none)
        return;
    m_errorLabel->setString("");
    m_equipCrtBtn->setVisible(true);
    // A piece need not be chosen yet, a candidate is enough: the button then works, and
    // onClickEquipCrtBtn opens the choice of the piece.
    const bool isReady = (kind().son_equipment == 0 || !m_equipCandidates.empty()) &&
                         chosenMaterials().size() == kind().materials.size();
    m_equipCrtBtn->setEnabled(isReady);
    CCCommonUtils::setButtonTitle(m_equipCrtBtn, localText(isReady ? "119006" : "119020"));
}

// What comes out

void EquipmentCreateView::onMakeCrtPro(bool animate)
{
    const std::vector<int> chosen = chosenMaterials();
    // Six zeros, which stay if a needed piece or a material is missing.
    std::vector<float> odds(colours);
    if ((!m_equipUuid.empty() || kind().son_equipment == 0) && chosen.size() == kind().materials.size())
        odds = equipment()->MakeEquipmentPro(m_equipUuid, m_equipUuid, chosen, m_equipIsUuid);
    for (int colour = 0; colour < colours; ++colour)
        m_colorCells[colour]->setData(colour, odds[colour]);
    // max_element returns the first maximum, so equal odds frame the lower colour and six zeros
    // frame colour 0. Odds of 0, 20, 50, 30, 0, 0 frame colour 2.
    onRefreshEquipInfo(static_cast<int>(std::ranges::max_element(odds) - odds.begin()), animate);
}

/** Frames a colour and shows what a piece of it would give. */
void EquipmentCreateView::onRefreshEquipInfo(int color, bool animate)
{
    static constexpr Color3B texts[colours] = {{177, 172, 168}, {109, 188, 15}, {25, 175, 197},
                                               {142, 55, 203},  {204, 127, 44}, {198, 176, 28}};
    const auto place = static_cast<float>(color);
    // Colour 2 lies at x = -248 + 200 = -48 on the small screen and at 175 + 480 = 655 on the
    // large one.
    m_rectSpr->setPosition(byScreen(Point(-248 + 100 * place, -88), Point(175 + 240 * place, 911)));
    if (animate)
    {
        // A tap while the frame still grows would otherwise leave two actions setting its scale at
        // once.
        m_rectSpr->stopAllActions();
        m_rectSpr->setScale(byScreen(0.1f, 0.25f));
        m_rectSpr->runAction(ScaleTo::create(0.5f, screenZoom()));
        scheduleOnce(&EquipmentCreateView::resetRectSpr, 0.5f);
    }
    else
        resetRectSpr(0);

    for (auto& label : m_msgLabels)
        label->setColor(texts[color]);
    // Looks through the family from m_itemId downward: 1205 tries 1205 to 1200 and stops at the
    // first kind of this colour. An id of 0 marks a kind that does not exist. If none fits, the
    // lines keep their former text.
    for (int id = m_itemId; id > m_itemId - colours; --id)
        if (const EquipmentInfo& info = equipment()->getKind(id); info.id != 0 && info.color == color)
            return showProperties(info);
}

void EquipmentCreateView::resetRectSpr(float /*seconds*/)
{
    m_rectSpr->setScale(screenZoom());
}

void EquipmentCreateView::showProperties(const EquipmentInfo& info)
{
    // Chosen by the number of filled lines, from none to four, and centred near -60: two lines lie
    // at -47 and -73. With none, no label is moved.
    static const std::vector<float> heights[] = {
        {}, {-60}, {-47, -73}, {-33, -60, -87}, {-20, -47, -73, -99}};
    size_t count = 0;
    for (int i = 0; i < slotCount; ++i)
    {
        const Bound<CCLabelQJ>& label = m_msgLabels[i];
        const std::string line = info.propertyLine(i + 1);
        // Lines are counted but not closed up. The first labels get the heights, so this relies on
        // empty lines coming after the filled ones.
        count += line.empty() ? 0 : 1;
        label->setString(line);
        // Each colour's line anew: it must not become narrower with every look.
        if (isHD())
            label->setScaleX(label->getScaleY() * 900 / std::max(label->getContentSize().width, 900.f));
        else
            label->setMaxScaleXByWidth(520);
    }
    for (size_t i = 0; i < heights[count].size(); ++i)
        m_msgLabels[i]->setPositionY(heights[count][i]);
}

// Touches

bool EquipmentCreateView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    // While the choice is open the touch is declined, so that what lies behind does not react.
    // Outside the list it also closes the choice and frames the likeliest colour again.
    if (m_selNode->isVisible())
    {
        if (!isTouchInside(m_infoList, touch))
        {
            m_selNode->setVisible(false);
            onMakeCrtPro(false);
        }
        return false;
    }
    // The button is handed its touches from here and from ccTouchEnded, so both calls have to stay
    // in step.
    if (isTouchInside(m_equipCrtBtn, touch))
        m_equipCrtBtn->ccTouchBegan(touch, event);
    return true;
}

void EquipmentCreateView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    const auto isOn = [&](Node* node) { return isTouchInside(node, touch); };
    const auto leaveGuide = [](Node* hint, const char* step)
    {
        hint->setVisible(false);
        tellGuide(step);
    };
    if (isOn(m_resEquipBG) ||
        std::ranges::any_of(m_slots, [&](const Slot& slot) { return isOn(slot.background); }))
        SoundController::sharedSound()->playEffects("ui_confirm");
    // Hints are tested before the slots, so a tap where the two overlap goes to the guide and does
    // not open a choice. From here on the first match returns, and one tap has one effect.
    if (m_guide1Node->isVisible() && isOn(m_guide1Node))
        return leaveGuide(m_guide1Node, "FR3_1");
    if (m_guide2Node->isVisible() && isOn(m_guide2Node))
        return leaveGuide(m_guide2Node, "FR3_2");
    if (isOn(m_resEquipBG) && !m_noEquip->isVisible())
        return changeData(equipmentSlot);
    // Choices count the materials from 1, since 0 is the piece: the background of m_slots[2] opens
    // choice 3. A visible placeholder marks a slot that is not in use, and its tap opens nothing.
    for (int i = 0; i < slotCount; ++i)
        if (isOn(m_slots[i].background) && !m_slots[i].placeholder->isVisible())
            return changeData(i + 1);
    for (int colour = 0; colour < colours; ++colour)
        if (m_colorCells[colour]->isTouchIn(touch))
        {
            SoundController::sharedSound()->playEffects("ui_jewel");
            return onRefreshEquipInfo(colour, true);
        }
    if (isOn(m_equipCrtBtn) && m_equipCrtBtn->isVisible() && m_equipCrtBtn->isEnabled())
    {
        m_equipCrtBtn->ccTouchEnded(touch, event);
        onClickEquipCrtBtn();
    }
}

// Forging

static void finishForGold(const QueueInfo& job, int gold)
{
    constexpr int forTheForge = 5;
    QueueController::getInstance()->endForGold(job, gold, forTheForge);
}

// The checks return one after another: this view's own job, another job in the forge, a piece
// still to be chosen, the player's level, then the piece to be used up. An order can thus go out
// only from an idle forge.
void EquipmentCreateView::onClickEquipCrtBtn()
{
    tellGuide("FR3_3");
    if (m_qid != none)
    {
        if (const QueueInfo* job = QueueController::getQueue(m_qid))
            YesNoDialog::showFinish(localText("102283"), *job, finishForGold);
        return;
    }
    const int busy = forgingQid();
    if (const QueueInfo* job = busy == none ? nullptr : QueueController::getQueue(busy))
    {
        YesNoDialog::showFinish(localText("119034"), *job, finishForGold);
        return;
    }
    // With no candidates this is passed over; showErrorInfo has then disabled the button for a
    // kind that needs a piece.
    if (m_equipUuid.empty() && !m_equipCandidates.empty() && kind().son_equipment > 0)
        return onTipAddEquip();
    auto* goOn = VoidCallback::create(this, &EquipmentCreateView::onOKCreateEquip);
    // At most one of the two questions is asked, as both lead straight to onOKCreateEquip.
    if (player().level < kind().level)
    {
        YesNoDialog::show(localText("119041"), goOn);
        return;
    }
    if (m_equipUuid.empty())
        return onOKCreateEquip();
    const EquipmentInfo& used = equipment()->getPiece(m_equipUuid);
    YesNoDialog::show(localText("119050", {CCCommonUtils::getColorName(used.color), localText(used.name),
                                           std::to_string(used.level)}),
                      goOn);
}

// Does nothing if the choice of the piece is already open, so repeated taps on the button do not
// build it again.
void EquipmentCreateView::onTipAddEquip()
{
    if (!m_selNode->isVisible() || m_selSlot != equipmentSlot)
        changeData(equipmentSlot);
}

void EquipmentCreateView::onOKCreateEquip()
{
    constexpr int steel = 4; // whose price holds for every resource
    // Cleared first, so that the price of an earlier shortage does not go out with an order that
    // has enough.
    m_resGold = 0;
    // With 850 needed and 600 there, 250 are missing and are priced in gold; the order then waits
    // for the player's consent. At 0 or below it goes out at once.
    const int missing = m_needRes - CCCommonUtils::getCurResourceByType(m_resType);
    if (missing <= 0)
        return startCreateEquipment();
    m_resGold = CCCommonUtils::getResGlodByType(steel, missing);
    openPopup(ConfirmLackSilverView::create(missing, m_resGold, this,
                                            &EquipmentCreateView::startCreateEquipment, localText("111671"),
                                            localText("102349")));
}

void EquipmentCreateView::startCreateEquipment()
{
    // Disabled before the order is sent, so that a second tap cannot send another. If none went
    // out, showErrorInfo below sets the button again; otherwise the answer decides.
    m_equipCrtBtn->setEnabled(false);
    m_isOrdered = equipment()->startCreateEquipment(m_equipUuid, std::to_string(m_itemId), chosenMaterials(),
                                                    m_resGold);
    if (!m_isOrdered)
        showErrorInfo();
}

/** After a refusal the button waits until the view is entered again. */
void EquipmentCreateView::requestFailed(RefObject* result)
{
    // Also lets onDataRenewed act again, which holds back while an order is under way.
    m_isOrdered = false;
    if (isLostAnswer(result))
        showErrorInfo();
}

void EquipmentCreateView::updateCrtRet(RefObject* /*object*/)
{
    m_isOrdered = false;
    // Usable again at once, since during the job the same button finishes it for gold.
    m_equipCrtBtn->setEnabled(true);
    m_selNode->setVisible(false);
    showParticle();
    playStartCrtParticle();
    playTimeline("Start");
    scheduleOnce(&EquipmentCreateView::playCrtSound, 0);
    // Sets m_qid, without which the call of onEnterFrame below would return at once and the cost
    // would stay in place of the bar.
    findJob();
    showResource();
    pulseSlots();
    onEnterFrame(0);
}

void EquipmentCreateView::onEnterFrame(float /*seconds*/)
{
    if (m_qid == none)
        return;
    QueueInfo* job = QueueController::getQueue(m_qid);
    const double now = worldTime();
    // Written into the queue's own record. With a start of 0 the total would be counted from the
    // beginning of time, and the bar would look almost full from the start.
    if (job && job->startTime == 0)
        job->startTime = now;
    // At least 1, because it is a divisor below. A job that has vanished has 0 seconds left and is
    // treated as finished.
    m_totalTime = job ? std::max(static_cast<int>(job->updateTime - job->startTime), 1) : 1;
    m_leftTime = job ? std::max(secondsLeft(*job), 0) : 0;
    if (m_leftTime > 0)
    {
        m_barNode->setVisible(true);
        m_costNode->setVisible(false);
        // With 30 of 120 seconds left this is 0.25 and the bar stands at 0.75. The cap keeps the
        // scale from going below 0 when more is left than the total.
        const auto left = static_cast<float>(std::min(1.0, static_cast<double>(m_leftTime) / m_totalTime));
        m_timeBar->setScaleX(1 - left);
        m_barLabel->setString(CC_SECTOA(m_leftTime));
        m_inBtnGoldNum->setString(CC_ITOA(QueueController::getGoldToEnd(*job)));
        return;
    }
    // The queues' tick fetches the piece.
    m_qid = none;
    m_barNode->setVisible(false);
    m_infoNode->setVisible(false);
    m_costNode->setVisible(true);
    CCCommonUtils::setButtonTitle(m_equipCrtBtn, localText("119006"));
    // m_qid has to be none by now, or showErrorInfo, called from onShowMates, would return early
    // and not judge the new inputs. The piece is dropped with the 0, since the job has used it up.
    onGenerateMateData();
    onShowMates(0);
    m_parBatches.clear();
    playTimeline("End");
    playCrtEndParticle();
}
