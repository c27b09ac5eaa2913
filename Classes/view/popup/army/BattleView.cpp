/*
 * Runs the popup in which troops are picked for a march, with their number, their load or the
 * stamina needed, and the travel time. The choice is kept in MarchChoice and TroopsController
 * rather than here, so the popup listens for their notices and redraws from them. init stores the
 * march's parameters first, since the dragons, titles and figures depend on them, then loads the
 * layout and fills it. The target's tile is looked up anew each time, because it may not be
 * loaded.
 */
#include "view/popup/army/BattleView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "controller/TrainDragonController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/army/BattleViewOfDragon.h"
#include "view/popup/army/MarchChoice.h"
#include "view/popup/army/SoldierCell.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <utility>

namespace
{
constexpr int formationsCastleLevel = 15;
constexpr int formationsOn = 2;

/** Null for the marches that have none of their own. */
const char* titleOf(MarchMethodType kind)
{
    // Starting a rally and joining one share a title. An ordinary attack gets null, and
    // showFirstTexts then falls back on its general texts.
    if (kind == MarchMethodType::rally || kind == MarchMethodType::joinRally)
        return "108582";
    return kind == MarchMethodType::reinforce ? "115176" : nullptr;
}
} // namespace

BattleView* BattleView::create(unsigned startIndex, unsigned targetIndex, unsigned haveOwner,
                               float timeFactor, int limitNum, MarchMethodType marchKind, int waitTimeIndex,
                               const std::string& teamId, WorldCityType targetType)
{
    return createWith<BattleView>(&BattleView::init, startIndex, targetIndex, haveOwner, timeFactor, limitNum,
                                  marchKind, waitTimeIndex, teamId, targetType);
}

BattleView::~BattleView()
{
    // The flag and the selected dragon live in shared controllers and would otherwise outlast this
    // popup.
    WorldController::getInstance()->isDeployFromTile = false;
    TrainDragonController::getInstance()->select("");
}

bool BattleView::init(unsigned startIndex, unsigned targetIndex, unsigned haveOwner, float timeFactor,
                      int limitNum, MarchMethodType marchKind, int waitTimeIndex, const std::string& teamId,
                      WorldCityType targetType)
{
    PopupBaseView::init();
    loadResource();
    releaseSheetsWith(this, {8, 7, 504, 105, 305, 1007});
    setIsHDPanel(true);
    m_startIndex = startIndex;
    m_targetIndex = targetIndex;
    m_haveOwner = haveOwner;
    m_timeFactor = timeFactor;
    m_limitNum = limitNum;
    m_marchKind = marchKind;
    m_waitTimeIndex = waitTimeIndex;
    m_teamId = teamId;
    m_targetType = targetType;
    // Who comes from the map has seen an owner; elsewhere the tile's record may be older than the city there.
    const bool wasOwned = haveOwner == 1 && marchKind == MarchMethodType::undecided;
    // Without an owner seen on the map, a tile that is not loaded counts as no target, just like
    // an empty one.
    m_hasTarget = wasOwned || (findTarget() && !isTarget(WorldCityType::empty));
    const bool isChosenOnMap = marchKind == MarchMethodType::undecided || marchKind == MarchMethodType::rally;
    // isTarget is false for a tile that is not loaded, so findTarget cannot be null in the next
    // line.
    if (isChosenOnMap && isTarget(WorldCityType::city))
        m_ownerOfCity = findTarget()->ownerName;
    TroopsController* troops = TroopsController::getInstance();
    // These totals are shared and may still hold an earlier march. They are cleared before the
    // first figures are drawn from them.
    troops->resetGeneralToSend();
    troops->selectedCount = 0;
    troops->totalLoad = 0;

    loadLayout(this, "March02");
    // addDragons needs the node that the layout has just bound, and its result tells fitWindow
    // whether the list may take the dragons' place. The list is added afterwards, when its
    // container has its final size.
    fitWindow(addDragons());
    addList();
    const bool hasFormations = FunBuildController::getInstance()->getMainCityLv() >= formationsCastleLevel &&
                               GlobalData::shared()->troopSwitch == formationsOn;
    m_formationBtn1->setVisible(hasFormations);
    m_formationBtn2->setVisible(hasFormations);
    showFirstTexts();
    setModelLayerOpacity(200);
    generateData();
    m_marchBtn->setPressSound("");
    updateInfo();
    // The list is already filled by the updateInfo above. loadRowSheet fills it again once the
    // rows' sheet is loaded.
    scheduleOnce(&BattleView::loadRowSheet, 0.02f);
    updateLoadInfo(nullptr);
    // This asks whether there is a cost at all, so a cost of 0 counts as one. With a cost,
    // updateLoadInfo has put the stamina icon here; without one it leaves the container alone, and
    // the field's icon stays.
    if (!getStaminaCost() && isTarget(WorldCityType::resource))
        m_iconContainer->addChild(CCLoadSprite::createSprite(
            CCCommonUtils::getResourceIconByType(static_cast<int>(findTarget()->resourceType))));
    SoundController::sharedSound()->playEffects("world_atcbutton");
    startWaitingGuide();

    // Whoever returns to this popup asks for the drill grounds anyway.
    observeOnStage(this, WorldController::troopsBack, &BattleView::updateArmyNumber, Missed::forget);
    // These three only reread the soldiers, while troopsBack also sends a new request to the
    // server.
    for (const char* notice :
         {ArmyController::armyNumChange, WorldController::marchUpdate, LogInData::renewed})
        observeOnStage(this, notice, &BattleView::followSoldiersAtHome);
    observeOnStage(this, TroopsController::battleLoad, &BattleView::updateLoadInfo);
    observeOnStage(this, TroopsController::troopsTime, &BattleView::makeArrTime);
    observeOnStage(this, WorldMarchTroopsCommand::updateTroops, &BattleView::updateCruMarchTroops,
                   Missed::forget);
    return true;
}

void BattleView::loadResource()
{
    loadSheets({8, 7, 504, 105, 305, 1007, 2000});
}

void BattleView::loadRowSheet(float /*delay*/)
{
    loadSheets({204});
    updateInfo();
}

/** Tells whether there are any to choose from. */
bool BattleView::addDragons()
{
    // The selection is cleared even if no dragon is offered below, so none from before can join
    // this march.
    TrainDragonController::getInstance()->select("");
    const bool isAttack = m_marchKind == MarchMethodType::ordinary || m_marchKind == MarchMethodType::hunt ||
                          m_marchKind == MarchMethodType::undecided;
    const bool isEnemy = isTarget(WorldCityType::monster) || isTarget(WorldCityType::city);
    // A rally gets no dragons even against a city, nor does an attack on a resource field.
    if (!isAttack || !isEnemy || BattleViewOfDragon::countFreeDragons() == 0)
        return false;
    m_dragonView = BattleViewOfDragon::create();
    m_dragonNode->addChild(m_dragonView);
    return true;
}

/** The list takes what a higher window adds below, and the dragons' place above. */
void BattleView::fitWindow(bool hasDragons)
{
    const float drawnFor = byScreen(1136, 2048);
    // In a window 1,280 high with a layout drawn for 1,136, extra is 144. The list then grows by
    // 144 with dragons or by 294 without, and the parts below move by -144. A lower window makes
    // extra negative and reverses the move.
    const float extra = std::trunc(Director::shared()->getWinSize().height - drawnFor);
    const float growth = extra + (hasDragons ? 0 : 150);
    for (Node* node : partsOf(m_renderBG, m_infoList))
        node->growBy(0, growth);
    for (Node* node : partsOf(m_renderBG, m_downNode, m_infoList, m_infoNode, m_dibianSprite))
        node->moveBy(0, -extra);
}

void BattleView::addList()
{
    const Size rowSize = byScreen(Size(580, 136), Size(1410, 250));
    // The callbacks read m_soldierIds whenever the list asks, so the list must be reloaded after
    // the ids change. The row callback also goes through m_tableView and can only run once this
    // assignment is done.
    m_tableView = ListView::in(
        m_infoList, rowSize, [this] { return m_soldierIds.size(); },
        [this](int i)
        {
            const std::string& id = m_soldierIds[i];
            auto* row =
                m_tableView->cell<SoldierCell>(id, MarchChoice::getChosen(id), m_marchKind, m_limitNum);
            const Size size = row->getContentSize();
            LOG_INFO("scale = %f,x = %f,y = %f", row->getScaleX(), size.width, size.height);
            return row;
        });
    m_tableView->setTouchPriority(1);
    m_tableView->onTap([this](int i) { gridTouched(i); });
}

void BattleView::showFirstTexts()
{
    CCCommonUtils::setButtonTitle(m_quickBtn, localText("105149"));
    m_timeLabel->setString(CC_SECTOA(0));
    // A rally shows the same text as window title and in m_timeText, and its march button loses
    // its own title. Without a special title two different texts are used, and the button is left
    // as it is.
    const char* title = titleOf(m_marchKind);
    setTitleName(localText(title ? title : "105150"));
    m_timeText->setString(localText(title ? title : "108536"));
    if (title)
        CCCommonUtils::setButtonTitle(m_marchBtn, "");
}

void BattleView::startWaitingGuide()
{
    const std::string step = "3400013";
    // The key holds the player's uid, so accounts on one device keep separate flags. The flag is
    // cleared once the guide starts, so the step runs once for each time it is set.
    const std::string key = player().uid + "guideStep" + step;
    if (!UserDefaults::shared()->getBool(key))
        return;
    GuideController::share()->setGuide(step);
    UserDefaults::shared()->setBool(key, false);
}

// Bindings

bool BattleView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("normalsp", m_slots, &DrillSlot::normal)
        .asFamily("flag", m_slots, &DrillSlot::flag)
        .asFamily("march", m_slots, &DrillSlot::march)
        .asFamily("lock", m_slots, &DrillSlot::lock)
        .asFamily("selected", m_slots, &DrillSlot::selected)
        .MEMBERS(m_marchBtn, m_quickBtn, m_helpBtn, m_formationBtn1, m_formationBtn2, m_addBtn, m_msg1Label,
                 m_msg2Label, m_msg3Label, m_timeLabel, m_timeText, m_hintText, m_hintText1, m_infoList,
                 m_downNode, m_infoNode, m_iconContainer, m_stamineNode, m_alertNode, m_checkBoxContainer,
                 m_dragonNode, m_renderBG, m_dibianSprite, m_addIcon, m_addIcon1);
}

ControlHandler BattleView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickQuickBtn", &BattleView::onClickQuickBtn)
        .does("onClickMarchBtn", &BattleView::onClickMarchBtn)
        .does("onHelpClick", &BattleView::onHelpClick)
        .does("onAddClick", &BattleView::onAddClick)
        .does("onAddStamineClick", &BattleView::onAddStamineClick)
        .does("onFormation1Click", &BattleView::onFormation1Click)
        .does("onFormation2Click", &BattleView::onFormation2Click)
        .does("onButtonCallBack", &BattleView::onButtonCallback);
}

Node* BattleView::getGuideNode(const std::string& name)
{
    if (name == "attack")
        return m_marchBtn;
    if (name == "quick")
        return m_quickBtn;
    // Slots count from 0, so the second queue is index 1.
    if (name == "queue2")
        return m_slots[1].flag;
    return nullptr;
}

// This runs at every entry to the stage, not just the first. It therefore sends the request again,
// loads the sheets and redraws the figures that may have changed in the meantime.
void BattleView::onEnter()
{
    (new WorldMarchTroopsCommand())->sendAndRelease();
    PopupBaseView::onEnter();
    loadResource();
    setAddBtnState();
    updateLoadInfo(nullptr);
}

// The target

const WorldCityInfo* BattleView::findTarget() const
{
    return WorldController::getInstance()->findTile(m_targetIndex);
}

bool BattleView::isTarget(WorldCityType kind) const
{
    // A tile that is not loaded is of no kind, so even a test for empty is false. Whoever must
    // tell the two apart has to ask findTarget.
    const WorldCityInfo* target = findTarget();
    return target && target->cityType == kind;
}

bool BattleView::isBossTarget() const
{
    // Either source is enough: if the caller named a boss, a loaded tile of another kind does not
    // overrule it.
    return m_targetType == WorldCityType::boss || isTarget(WorldCityType::boss);
}

// No value means that the march needs no stamina, which callers treat differently from a cost of
// 0. A boss is checked first and has its own setting.
std::optional<int> BattleView::getStaminaCost() const
{
    constexpr auto otherMonsters = static_cast<WorldCityType>(7);
    const WorldConfig& config = GlobalData::shared()->worldConfig;
    if (isBossTarget())
        return config.bossStaminaCost;
    if (!isTarget(WorldCityType::monster) && !isTarget(WorldCityType::monsterCamp) &&
        !isTarget(otherMonsters))
        return std::nullopt;
    // A monster's own cost goes before the general one, and 0 means that it has none. With a
    // general cost of 10, an own cost of 15 gives 15 and an own cost of 0 gives 10.
    const int own = WorldController::getInstance()->getMonsterUsePower(static_cast<int>(m_targetIndex));
    return own != 0 ? own : config.monsterStaminaCost;
}

int BattleView::getUnitLoad() const
{
    // The tile is used without a null check, so call this only after isTarget has confirmed a
    // resource field. The lower bound of 1 keeps updateLoadInfo from dividing by zero.
    return std::max(CCCommonUtils::getResourceLoadByType(static_cast<int>(findTarget()->resourceType)), 1);
}

bool BattleView::isTreasureTarget() const
{
    return static_cast<int>(m_targetIndex) == WorldTaskController::getInstance()->getTreasurePointIndex();
}

// What it shows

void BattleView::generateData()
{
    // This only sets the ids. The rows appear with the updateInfo that follows in init.
    m_soldierIds = MarchChoice::begin(MarchChoice::Offer::atHome);
    showEmptyHint();
}

void BattleView::showEmptyHint()
{
    m_hintText->setString(m_soldierIds.empty() ? localText("102151") : "");
}

void BattleView::updateInfo()
{
    m_tableView->reloadData();
}

void BattleView::updateLoadInfo(RefObject* /*object*/)
{
    long long carried = integerOf(TroopsController::getInstance()->totalLoad);
    const bool isField = isTarget(WorldCityType::resource);
    if (isField)
    {
        // The load becomes units of the resource, rounded down: 1,000 at a weight of 4 shows
        // "+250". A load of 3 gives 0 and sets off the warning, although soldiers are chosen.
        carried /= getUnitLoad();
        warnOfNoLoad(carried == 0);
    }

    const std::optional<int> stamina = getStaminaCost();
    // The help button and the stamina node exclude each other, and the label between them shows
    // either the cost or the load.
    m_helpBtn->setVisible(!stamina);
    m_stamineNode->setVisible(stamina.has_value());
    if (stamina)
    {
        Sprite* icon = CCLoadSprite::createSprite("Ui_tili.png");
        icon->setScale(0.65f);
        // This method runs at every change of the load, so without clearing the container the
        // icons would pile up.
        m_iconContainer->removeAllChildren();
        m_iconContainer->addChild(icon);
        m_msg2Label->setString(localText("3100112") + "-" + std::to_string(*stamina));
    }
    else
        m_msg2Label->setString((isField ? "+" : "") + CC_CMDITOAL(static_cast<long>(carried)));

    m_msg1Label->setString(std::to_string(MarchChoice::getTotal()) + "/");
    m_msg3Label->setString(CC_ITOA(MarchChoice::getCapacity(m_marchKind, m_limitNum)));
}

void BattleView::warnOfNoLoad(bool carriesNothing)
{
    // An earlier blinking is stopped first, or each call would add another. Stopping can leave the
    // label half faded, hence the full opacity.
    m_msg2Label->stopAllActions();
    m_msg2Label->setOpacity(255);
    m_msg2Label->setColor(carriesNothing ? Color3B{255, 0, 0} : Color3B{255, 255, 255});
    // One round takes 3.2 seconds: 0.6 to fade, 0.6 to return and 2 at rest.
    if (carriesNothing)
        m_msg2Label->runAction(RepeatForever::create(
            Sequence::create(FadeTo::create(0.6f, 127), FadeTo::create(0.6f, 255), DelayTime::create(2))));
}

void BattleView::makeArrTime(RefObject* /*object*/)
{
    int seconds = 0;
    // A speed of 0 gives no travel time to work out, so the label shows zero.
    if (TroopsController::getInstance()->minSpeed != 0)
    {
        const WorldCityInfo* target = findTarget();
        // If the tile is not loaded, the kind given by the caller stands in for it. std::max turns
        // a march kind that sorts below ordinary into ordinary.
        const double time = WorldController::getInstance()->getMarchTime(
            static_cast<int>(m_startIndex), static_cast<int>(m_targetIndex),
            target ? target->cityType : m_targetType, std::max(m_marchKind, MarchMethodType::ordinary), false,
            false);
        // Milliseconds are cut to whole seconds before the factor applies: 90,500 becomes 90, and
        // a factor of 0.5 makes it 45.
        seconds = static_cast<int>(static_cast<float>(std::trunc(time / 1000)) * m_timeFactor);
    }
    m_timeLabel->setString(CC_SECTOA(seconds));
}

void BattleView::updateArmyNumber(RefObject* object)
{
    // The rows are brought up to date with what is known now, without waiting for the answer to
    // the request.
    followSoldiersAtHome(object);
    (new WorldMarchTroopsCommand())->sendAndRelease();
}

void BattleView::followSoldiersAtHome(RefObject* /*object*/)
{
    // std::exchange stores the new ids and returns the old ones, which decide below whether the
    // rows can stay or the list must be rebuilt.
    const std::vector<std::string> before =
        std::exchange(m_soldierIds, MarchChoice::followSoldiers(MarchChoice::Offer::atHome));
    // Choices of soldiers who are gone must go before the rows are redrawn, because each row takes
    // its number from MarchChoice.
    MarchChoice::dropAbsent();
    showEmptyHint();
    if (m_soldierIds == before)
        refreshRows(); // the player may be typing into one, or dragging its slider
    else
        m_tableView->reloadInPlace();
}

void BattleView::setAddBtnState()
{
    MarchChoice::showSizeBonus(this, m_msg3Label, partsOf(m_addBtn, m_addIcon, m_addIcon1));
}

// Handlers

void BattleView::gridTouched(int index)
{
    Touch* touch = m_tableView->tappingTouch();
    auto* row = dynamic_cast<SoldierCell*>(m_tableView->shownCell(index));
    // The row is null if none is shown at this index. A row may reach past the edge of the list,
    // so a touch outside m_infoList is ignored.
    if (row && isTouchInside(m_infoList, touch))
        row->cellTouchEnded(touch);
}

void BattleView::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("102194"), 1));
}

void BattleView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    MarchChoice::openSizeItems();
}

void BattleView::onAddStamineClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(UseResToolView::create(UseResToolView::stamina, "", ""));
}
