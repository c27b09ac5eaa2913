/*
 * Answers the presses on the ring of buttons round a building: upgrading, ending a job for gold,
 * opening panels, using items, and the changing roles of button 6. A handler first checks through
 * isUpToDate, directly or by way of takesPress, that the building still exists and is as busy as
 * when the ring opened. It then works from m_buildInfo, m_buildKey and m_qid, which the showing
 * code filled in. The boost for gold goes through a dialog, so its callback checks the record and
 * the gold once more. The last part chooses the friend's picture and the text of the figure beside
 * the buttons.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "controller/AllianceManager.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/EffectId.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QBFriendsGarrisonInfo.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/YuanJunDetailView.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/HealthingView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/ChooseUnlockBigTile.h"
#include "view/popup/buildings/FunBuildView.h"
#include "view/popup/city/MainCityView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/friends/QBFriendsGarrisonView.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/popup/research/ScienceView.h"

// What the buttons of the ring do.

namespace
{
using enum FunBuildController::Type;

constexpr int noQueue = QueueController::noQueue;
// A queue type, not a building type. The hospital looks for a running job under it, and the
// figure's text counts the jobs under it.
constexpr int healingQueue = 3;
constexpr const char* speedUpStep = "3073900";
constexpr const char* enchantStep = "3160901";
// The tree and the skill are looked up as a pair in checkGuideFuMo, so they have to change
// together.
constexpr const char* enchantTree = "50000";
constexpr const char* enchantSkill = "600100";

// Ties a type of resource building to the item that boosts its output and to the number under
// which getResourceNameByType knows the resource.
struct Boost
{
    int type;
    int itemId;
    // Counts in its own order: wood 0, stone 1, iron 2, food 3. It can't be derived from the
    // building type.
    int resource;
};
constexpr Boost boosts[] = {{lumberMill, ItemId::woodBoost, 0},
                            {quarry, ItemId::stoneBoost, 1},
                            {ironMine, ItemId::ironBoost, 2},
                            {farm, ItemId::foodBoost, 3}};

// The result points into the constant table, so it stays valid and nobody has to free it. A type
// without a row gives null, which callers test for.
const Boost* boostOf(int type)
{
    for (const Boost& boost : boosts)
    {
        if (boost.type == type)
            return &boost;
    }
    return nullptr;
}

/** Where the tutorial is over, popups may wait for their turn. */
bool isTutorialOver()
{
    return PopupViewController::getInstance()->m_canShowPushPop;
}

/** The first row of a type counts. */
void readByBuild(const char* group, const char* column, std::map<int, std::string>& out)
{
    // Emplace leaves a key that is already there alone. Without the clearing, a second read would
    // keep the old texts instead of taking the new ones.
    out.clear();
    for (const ValueDict* row : rowsOf(group))
        out.emplace(row->getInt("Build"), row->getText(column));
}
} // namespace

bool FunBuildBtnsView::takesPress()
{
    // The order matters: isUpToDate fetches the record anew and may close the ring, so it is not
    // reached while clicks are barred. After a true result m_buildInfo is not null, and the
    // handlers use it without another test.
    return m_canClick && isUpToDate() && !isPressRedirected();
}

// Upgrade, or the end of the running job for gold

void FunBuildBtnsView::onBtn1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!takesPress())
        return;
    // The code below still reads m_buildInfo, m_buildKey and m_qid, so closing the ring has to
    // leave them as they are.
    closeForPress();
    // Idle means that neither the building itself is being worked on nor a job runs in its queue.
    // Barracks that train soldiers are not busy but have a queue id, so they go on to the
    // finishing branches. There, once the tutorial is over, a queue job asks first in any case,
    // while building work asks only if it costs gold; otherwise the job ends at once.
    if (!isBusy() && m_qid == noQueue)
    {
        // A building at the highest level gets a hint instead of the upgrade view. With a maximum
        // of 30, level 29 still opens the view and level 30 does not.
        if (m_buildInfo->level < GlobalData::shared()->maxBuildingLevel)
        {
            post(ImperialScene::savePosition);
            if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
                city->onMoveToBuildAndOpen(m_buildKey, 6, 0.25f, false, false);
            openDetails(BuildUpgradeView::create(m_buildKey, 0), "BU_%d_up");
        }
        else
            hint("102103");
    }
    else if (isTutorialOver() && (!isBusy() || m_speedGold > 0))
        askToFinish();
    else
        finishWithGold();
}

// Building work and queue jobs end through different controllers. isBusy decides, so when both
// could apply, the building work comes first.
void FunBuildBtnsView::finishWithGold()
{
    if (isBusy())
    {
        FunBuildController::getInstance()->costCD(m_buildKey, "", m_speedGold, 0);
        return;
    }
    if (!hasGold(m_speedGold))
        return;
    // The step is handed on only when the tutorial is running and stands exactly at it.
    const bool isStep = !isTutorialOver() && GuideController::share()->getCurrentId() == speedUpStep;
    // m_qid names a real job here: onBtn1Click has already dealt with the case that the building
    // is not busy and has no queue id.
    QueueController::getInstance()->startCCDQueue(m_qid, "", false, m_speedGold, "", 1,
                                                  isStep ? speedUpStep : "", 0);
}

void FunBuildBtnsView::onBtn2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!takesPress())
        return;
    closeForPress();
    post(ImperialScene::savePosition);
    // The city scene may be absent. The details open all the same, just without the camera moving
    // to the building.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onMoveToBuildAndOpen(m_buildKey, 6, 0.25f, false, false);
    openDetails(FunBuildView::create(m_buildKey), "BU_%d_detail");
}

// The building's own function

void FunBuildBtnsView::onBtn3Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!takesPress())
        return;
    closeForPress();
    openFunction();
}

// Runs after onBtn3Click has closed the ring, so a type without a case merely ends with the ring
// closed.
void FunBuildBtnsView::openFunction()
{
    switch (m_buildType)
    {
    case watchTower:
        return openPanel(WatchtowerView::create(m_buildKey));
    case mainCity:
        return openPanel(MainCityView::create(m_buildKey));
    case wall:
        // The defence view gets the key of the main city, not that of the wall that was pressed.
        return openPanel(CityDefenseView::create(FunBuildController::mainCityKey));
    case market:
        return AllianceManager::getInstance()->openMarketView();
    case academy:
        return openResearch();
    case forge:
        return openDetails(EquipSiteView::create(), "BU_%d_forge");
    case embassy:
        return openPanel(AllianceHelpView::create());
    case hallOfWar:
        return openPanel(AllianceWarView::create(0));
    case wishingWell:
        return openPanel(SacrificePopUpView::create());
    case hospital:
        // Without a healing job the hospital opens the view for choosing whom to heal, built from
        // the record. With one it opens the view of the running job, which needs just the key.
        if (QueueController::getInstance()->getMinTimeQidByType(healingQueue) == noQueue)
            return openPanel(BuildingHospitalPopUpView::create(*m_buildInfo));
        return openPanel(HealthingView::create(m_buildKey));
    case quarry:
    case lumberMill:
    case ironMine:
    case farm:
        return offerBoost();
    case trapWorkshop:
    case barracks:
    case stable:
    case archeryRange:
    case siegeWorkshop:
        post(ImperialScene::savePosition);
        return openDetails(ProductionSoldiersView_New::create(m_buildKey), "BU_%d_soldier");
    default:
        return;
    }
}

void FunBuildBtnsView::openResearch()
{
    // Sorts the research categories by the position their row gives. If two share a position, the
    // later one replaces the earlier.
    for (const int category : ScienceController::getInstance()->m_scienceTypes)
    {
        const int position = rowOf(category)->getInt("position");
        // Positions outside 1 to 4 have no place in the map, so a category at position 5 is left
        // out.
        if (position >= 1 && position <= 4)
            m_scienceMap[position] = category;
    }
    // The view opens on the category in the first position, or on 0 if nothing has claimed it.
    const auto first = m_scienceMap.find(1);
    const int category = first == m_scienceMap.end() ? 0 : first->second;
    openPanel(ScienceView::create(m_buildKey, category));
    tellGuide("SC1_", category);
}

void FunBuildBtnsView::offerBoost()
{
    const Boost* boost = boostOf(m_buildType);
    // No row means there is nothing to boost, and a boost that still runs is not offered again.
    if (!boost || boostSecondsLeft() > 0)
        return;
    YesNoDialog::showButtonAndGold(
        localText("102294", {CCCommonUtils::getResourceNameByType(boost->resource)}),
        VoidCallback::create(this, &FunBuildBtnsView::yesUseIncreated), localText("confirm"), boostPrice(),
        "")
        ->about(
            [key = m_buildKey] // an earlier one whose answer was lost may show only now
            {
                // The condition holds the key and not the record, because the record may be gone
                // by the time the dialog shows. It is looked up again, and the question stays
                // valid only while the building exists and no boost runs.
                const FunBuildInfo* field = FunBuildController::getInstance()->getFunbuildById_2(key);
                return field && field->effectTime <= worldTime();
            });
}

// The price is entry 3 of the building's parameters, kept as text: "50" gives 50. A missing entry
// gives 0. showBoostDetails displays the same entry, so the two must read the same key.
int FunBuildBtnsView::boostPrice() const
{
    const auto price = m_buildInfo->paras.find(3);
    return price == m_buildInfo->paras.end() ? 0 : wholeOf(price->second);
}

void FunBuildBtnsView::yesUseIncreated()
{
    // The answer may come long after the question. isUpToDate has to stand first, since boostPrice
    // reads the record that it has just renewed.
    if (isUpToDate() && hasGold(boostPrice()))
        FunBuildController::getInstance()->startBoost(*m_buildInfo, "");
}

void FunBuildBtnsView::onBtn4Click(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!takesPress())
        return;
    // For these buildings button 4 leads to the tapping tip instead of a panel: resource buildings
    // at any time, the wall and the troop buildings while their queue has a job.
    if (isResourceBuilding() || (checkHouYouType() && hasQueueCurBuild()))
    {
        // Slots count from 0, so index 3 is button 4. Its enabled state matters for resource
        // buildings alone; the others have already passed by then.
        if (!isResourceBuilding() || m_slots[3].button->isEnabled())
            showClickTips();
        return;
    }
    // The bar disappears before the panel opens. The ring as a whole closes at the end, also for a
    // type that has no panel here.
    m_toolNode->setVisible(false);
    if (m_buildType == mainCity)
    {
        openPanel(ItemStatusView::create());
        FBUtilies::appEventCityEffectLog(FunBuildController::getInstance()->getMainCityLv(), player().level);
    }
    else if (m_buildType == embassy)
        openPanel(YuanJunDetailView::create());
    else if (m_buildType == forge)
        openPanel(EquipmentBagView::create(false));
    else if (m_buildType == watchTower)
        openPanel(HuntMonsterView::create());
    onHideShadow(true);
}

// Items

void FunBuildBtnsView::onBtn5Click(RefObject* /*sender*/, unsigned /*event*/)
{
    // onShow sets the item to 0, so a number below 1 means that button 5 has nothing to offer.
    if (!takesPress() || m_toolItemId < 1)
        return;
    ToolInfo& item = toolOf(m_toolItemId);
    // Type 2 hurries a job and opens a view for that, which makes sense only with a queue id.
    // Other items are used up on the spot.
    if (item.type == 2)
    {
        if (m_qid != noQueue)
            PropSpeedupView::show(getSPDTypeByBuildingState(), m_buildKey, m_qid);
    }
    else if (item.getCNT() > 0)
    {
        // The item's own id pays for this boost. yesUseIncreated starts the same boost without
        // one, after checking the gold.
        FunBuildController::getInstance()->startBoost(*m_buildInfo, item.uuid);
        // The count drops at once, so the next look at the item already sees the new number. The
        // test above keeps it from falling below 0: 1 becomes 0, and the next press does nothing.
        item.setCNT(item.getCNT() - 1);
        CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(m_toolItemId)), "",
                                          localText("104909", {item.getName()}), 3, 0, 0);
    }
    closeForPress();
}

/** Offers an item on button 5: of a resource building its boost, with 0 what hurries the running job. */
bool FunBuildBtnsView::onUpdateToolBtn(int type)
{
    if (type == 0)
        return offerItem(ToolController::getInstance()->getSPDItem(getSPDTypeByBuildingState()),
                         "jiasu_icon.png");
    // False tells the caller that button 5 got no item, here because the type has no boost.
    const Boost* boost = boostOf(type);
    return boost && offerItem(boost->itemId, CCCommonUtils::getResourceAddIcon(boost->itemId));
}

// Button 6

void FunBuildBtnsView::onBtn6Click(RefObject* sender, unsigned /*event*/)
{
    // A call without a sender stands for a press on button 6 itself.
    const Node* button = sender ? dynamic_cast<Node*>(sender) : m_slots[5].button.getObject();
    // Button 6 serves several purposes, and its tag says which one the showing code gave it last.
    // With no button, or a building that has changed, the role is 0.
    const int role = button && isUpToDate() ? button->getTag() : 0;
    if (role == unlockLand)
    {
        // The state is asked again at the time of the press: the main city has to be idle, and -1
        // means that no zone can be recommended. The ring closes either way.
        const int zone = m_buildType == mainCity && m_buildInfo->state == FunBuildInfo::idle
                             ? FunBuildController::getInstance()->recommandUnLockTile()
                             : -1;
        if (zone != -1)
            openPanel(ChooseUnlockBigTile::create(zone));
        onHideShadow(true);
    }
    else if (role == tapToSpeedUp)
        showClickTips();
    else if (role == enchant)
    {
        const ValueDict* building = rowOf(m_buildType);
        const std::string level = building->getText("ablevel");
        // If the row asks for level 10, a main city of level 9 gets the hint and the ring stays
        // open, while level 10 goes on.
        if (FunBuildController::getInstance()->getMainCityLv() < wholeOf(level))
        {
            hint("133108", {level});
            return;
        }
        const std::string tree = building->getText("abid");
        if (!tree.empty() && GeneralManager::getLord())
        {
            openPanel(GeneralSkillListPopUpView::create(GeneralManager::getLord(), tree,
                                                        std::to_string(m_buildType), ""));
            // The guide is told only when it waits for this very step, after the panel has been
            // opened.
            if (GuideController::share()->getCurrentId() == enchantStep)
                tellGuide("FU_MO_BTN");
        }
        onHideShadow(true);
    }
}

// Turns button 6 into the enchanting button for types whose row names a skill tree; others keep
// what they had. showIdle calls this after showEntries, so it overrides an earlier role, and a
// later showClickSpeedUp overrides it in turn.
void FunBuildBtnsView::checkFuMo()
{
    if (rowOf(m_buildType)->getText("abid").empty())
        return;
    setTitle(6, localText("7100366"));
    setIcon(6, "build_enchanting_icon.png");
    showButton(6, true);
    m_slots[5].button->setTag(enchant);
    checkGuideFuMo();
}

void FunBuildBtnsView::checkGuideFuMo()
{
    const int level = rowOf(m_buildType)->getInt("ablevel");
    // The tutorial step belongs to the barracks and needs a lord and the same main city level that
    // onBtn6Click asks for. Otherwise the guide would point at a button that answers with a hint.
    if (m_buildType != barracks || !GeneralManager::getLord() ||
        FunBuildController::getInstance()->getMainCityLv() < level)
        return;
    GeneralManager* generals = GeneralManager::getInstance();
    const GeneralSkillInfo* skill = generals->getGeneralSkillInfo(enchantTree, enchantSkill);
    // The step starts only while the skill is unlearned and there are points to spend on it.
    if (skill && skill->level <= 0 && generals->getCanUseSkillPoint(enchantTree, enchantSkill) > 0)
        GuideController::share()->setGuide(enchantStep);
}

// A friend who garrisons the building

void FunBuildBtnsView::onClickBtnHireFriend(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_canClick || !isUpToDate())
        return;
    // setFriendsmallpic shows this node only if a friend is assigned, so its visibility doubles as
    // that test.
    if (checkHouYouType() && m_NodeHireFriend && m_NodeHireFriend->isVisible())
        doTouchZhenShouIcon();
    closeForPress();
}

void FunBuildBtnsView::doTouchZhenShouIcon()
{
    openPanel(QBFriendsGarrisonView::create(m_buildInfo));
}

void FunBuildBtnsView::setFriendsmallpic()
{
    if (!m_NodeHireFriend)
        return;
    // Types that can't have a garrison are not looked up at all, and the node is hidden for them
    // as for a building without a friend.
    const QBFriendsGarrisonInfo* friendInfo =
        checkHouYouType() ? QBFriendsGarrisonController::getInstance()->getFriendByBuild(m_buildInfo)
                          : nullptr;
    m_NodeHireFriend->setVisible(friendInfo != nullptr);
    if (!friendInfo || !m_ImgFriendPic)
        return;
    // A friend whose time has run out keeps the node visible but loses the portrait to the default
    // frame. An end time equal to now counts as over.
    const bool isThere = friendInfo->endTime > worldTime();
    m_ImgFriendPic->setDisplayFrame(isThere ? CCLoadSprite::loadResource(friendInfo->pic + ".png")
                                            : m_defaultFriendFrame.getObject());
    // The two pictures need different scales, so the scale has to be set on each change of frame.
    m_ImgFriendPic->setScale(isThere ? 0.5f : 1.8f);
}

// What the figure beside the buttons says

void FunBuildBtnsView::initNpcPic()
{
    // The names come without an ending; onShowInfo appends it when it loads the picture.
    readByBuild("BuildPlot", "figure", m_npcPicMap);
}

void FunBuildBtnsView::initNpcText()
{
    readByBuild("BuildDefaultText", "content", m_npcTextMap);
}

void FunBuildBtnsView::showNpcText(const std::string& text)
{
    m_npcText->setString(text);
    m_npcText->setVisible(true);
}

void FunBuildBtnsView::setNpcText()
{
    // A type without a row and a row with an empty text both fall back to the general sentence.
    const auto text = m_npcTextMap.find(m_buildType);
    showNpcText(localText(text == m_npcTextMap.end() || text->second.empty() ? "7100310" : text->second));
}

void FunBuildBtnsView::setNpcTextSpe()
{
    // Chooses a text by what the building is doing. If no branch fits, the label keeps the text it
    // had.
    const GlobalData* game = GlobalData::shared();
    const std::string name = localText(m_buildInfo->name);
    // This range relies on the troop buildings having consecutive type numbers.
    if (m_buildType >= barracks && m_buildType <= siegeWorkshop)
        showNpcText(localText("7100254", {name}));
    else if (m_buildType == trapWorkshop)
        showNpcText(localText("7100255", {name}));
    else if (m_buildType == academy)
        showNpcText(localText("7100256", {name}));
    else if (m_buildType == wall)
    {
        const FunBuildInfo* wall =
            FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey);
        // The full defence is the wall's own value plus the bonus, cut to a whole number: 1000 and
        // 250.5 give 1250. Without a wall record only the bonus counts.
        const int most = static_cast<int>(static_cast<float>(wall ? wall->para2 : 0) +
                                          CCCommonUtils::getEffectValueByNum(EffectId::wallDefence));
        // Fire comes before damage: a burning wall that is also below full defence shows the text
        // about the fire.
        const bool isBurning = game->cityFireEndTime > WorldController::getInstance()->getTime();
        showNpcText(localText(isBurning ? "7100259" : game->cityDefenceValue < most ? "7100260" : "7100310"));
    }
    else if (m_buildType == watchTower)
    {
        const int alarm = EnemyInfoController::getInstance()->currentAlertKind;
        // 0 is one of the kinds that raise the alarm, so the kind can't be tested as a plain yes
        // or no.
        const bool isDanger = alarm == 0 || alarm == 4 || alarm == 8 || alarm == 9;
        showNpcText(localText(isDanger ? "7100258" : "7100310"));
    }
    else if (m_buildType == hospital && QueueController::getInstance()->getQueueNumByType(healingQueue) > 0)
        showNpcText(localText("7100257"));
}
