/*
 * Shows one talent tree of a lord as a scrolling grid of skill cells, with summed bonuses and a
 * button that resets the skills or, if the tree is not yet his, chooses it. Changes arrive as
 * notices that set m_savePending; saveData() sends the levels later, on a tab tap or on leaving. A
 * reset runs from question to request to resetSuccess(), whose animation ends with the notice that
 * redraws the tree. After init() the lord is looked up by his id, and each step copes with his
 * being gone.
 */
#include "view/popup/lord/GeneralSkillListPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/LordCommands.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralSkillCell.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int columns = 3;
constexpr float rowHeight = 240;
constexpr const char* treeIds[] = {"50000", "50001", "50002"};

Size window()
{
    return Director::shared()->getWinSize();
}

// Sums over all the trees listed above and not just the one on show, because a reset clears them
// all. A lord who cannot be found counts as 0.
int learnedPoints(const std::string& lordUid)
{
    GeneralInfo* lord = GeneralManager::findGeneral(lordUid);
    int points = 0;
    for (const char* treeId : treeIds)
        points += lord ? lord->getUsePoint(treeId) : 0;
    return points;
}

std::vector<std::string> listOf(const std::string& id, const char* key, const char* separator)
{
    return CCCommonUtils::splitString(CCCommonUtils::getPropById(id, key), separator);
}
} // namespace

GeneralSkillListPopUpView* GeneralSkillListPopUpView::create(GeneralInfo* lord, const std::string& treeId,
                                                             const std::string& buffSourceId,
                                                             const std::string& /*text*/)
{
    return createWith<GeneralSkillListPopUpView>(&GeneralSkillListPopUpView::init, lord, treeId,
                                                 buffSourceId);
}

bool GeneralSkillListPopUpView::init(GeneralInfo* lord, const std::string& treeId,
                                     const std::string& buffSourceId)
{
    if (!lord)
        return false;
    PopupBaseView::init();
    m_lordUid = lord->uuid;
    m_treeId = treeId;
    m_buffSourceId = buffSourceId;
    setIsHDPanel(true);
    useSheets(this, {100, 4, 7, 105});
    setContentSize(window());
    // Binds the labels and m_container. The steps below depend on it: createScrollView() measures
    // and fills the container, and the first drawing puts its cells into the layer made there.
    CCBLoadFile("Generaltianfu_02.ccbi", this, this);
    m_expTxt->setString(localText("7100366"));
    m_itemNum->setString(localText("7100370"));
    createScrollView();
    onTabClick(nullptr, 0);
    refreshBuff();
    setAniCompleteCallback([this] { m_isGuideReady = true; });

    observeOnStage(this, GeneralManager::generalSkillUpdate, &GeneralSkillListPopUpView::generalSkillChange);
    observeOnStage(this, GeneralSkillUpdatePopUpView::skillFinished, &GeneralSkillListPopUpView::unLockSkill);
    observeOnStage(this, GeneralManager::saveSkillSuccess, &GeneralSkillListPopUpView::refreshPoint);
    observeOnStage(this, GeneralManager::saveSkillFailed, &GeneralSkillListPopUpView::refreshPoint);
    observeOnStage(this, LogInData::renewed, &GeneralSkillListPopUpView::onDataRenewed);
    return true;
}

void GeneralSkillListPopUpView::createScrollView()
{
    m_scrollContainer = Node::create();
    m_cellLayer = Node::create();
    m_scrollContainer->addChild(m_cellLayer);
    // The width is read before the container gets its new size two statements on. The height is
    // provisional, as setScrollViewOffSet() replaces it once there are cells.
    m_scrollContainer->setContentSize({m_container->getContentSize().width, window().height - 300});
    const Size viewSize = {window().width, window().height - 150};
    m_container->setContentSize(viewSize);
    m_scrollView = ScrollView::create(viewSize, m_scrollContainer);
    m_scrollView->setDirection(ScrollDirection::vertical);
    // The same priority as the cells use; since they do not swallow touches, a finger on a cell
    // can also scroll.
    m_scrollView->setTouchPriority(3);
    m_scrollView->setContentSize(viewSize);
    m_container->addChild(m_scrollView);
}

bool GeneralSkillListPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_container, m_bNode, m_resetBtn, m_btnReseValue, m_parNode, m_expTxt, m_itemNum)
        .asFamily("m_proper", m_proper)
        .MEMBERS(m_aniContainer);
}

ControlHandler GeneralSkillListPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The three tab names share one handler, which ignores its sender: each of them saves and
    // redraws the tree on show.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSkillReset", &GeneralSkillListPopUpView::onSkillReset)
        .does("onTabClick1", &GeneralSkillListPopUpView::onTabClick)
        .does("onTabClick2", &GeneralSkillListPopUpView::onTabClick)
        .does("onTabClick3", &GeneralSkillListPopUpView::onTabClick);
}

void GeneralSkillListPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
}

void GeneralSkillListPopUpView::onExit()
{
    // The last chance to send levels changed since the previous save.
    saveData();
    PopupBaseView::onExit();
}

Node* GeneralSkillListPopUpView::getGuideNode(const std::string& /*name*/)
{
    // Null until the opening animation has ended, since the cell is not in its final place before,
    // and also if the tree on show has no such skill.
    GeneralSkillCell* cell = m_isGuideReady ? getCell("600100") : nullptr;
    return cell ? cell->getGuideNode() : nullptr;
}

GeneralInfo* GeneralSkillListPopUpView::getLord() const
{
    return GeneralManager::findGeneral(m_lordUid);
}

// Decides between two modes: an owned tree shows the lord's real skills and can be reset, any
// other is drawn from its configuration and can be chosen.
bool GeneralSkillListPopUpView::isOwned() const
{
    const GeneralInfo* lord = getLord();
    return lord && lord->trees.contains(m_treeId);
}

// The picture of the tree

void GeneralSkillListPopUpView::refreshView()
{
    loadSheets({105});
    // addCell() lowers this to the smallest y of the cells, a negative number, so it has to start
    // from 0 on each drawing.
    m_lowest = 0;
    m_scrollContainer->stopAllActions();
    m_cellLayer->removeAllChildren();
    if (isOwned())
    {
        int index = 0;
        for (const auto& [id, skill] : getLord()->trees.at(m_treeId))
            addCell(skill, index++);
    }
    else
        showOfferedTree();
    if (m_cellLayer->getChildrenCount() == 0)
        return;
    // Turns the depth into a height: seven skills fill three rows, the lowest at -720, which makes
    // 720.
    m_lowest = -m_lowest;
    setScrollViewOffSet();
}

// Builds temporary skills of level 0 from lists that run in parallel: entry i of each belongs to
// skill i. A list that is too short gives a default item or leaves the position unset.
void GeneralSkillListPopUpView::showOfferedTree()
{
    const std::vector<std::string> skills = listOf(m_treeId, "skill", "|");
    const std::vector<std::string> places = listOf(m_treeId, "position", "|");
    const std::vector<std::string> items = listOf(m_treeId, "itemid", "|");
    // A skill without links has an empty entry, which must keep its place.
    const ValueArray* relations = CCCommonUtils::split(CCCommonUtils::getPropById(m_treeId, "relation"), "|");
    for (int i = 0; i < std::ssize(skills); ++i)
    {
        const std::string item = i < std::ssize(items) ? items[i] : "0000";
        GeneralSkillInfo* skill = GeneralSkillInfo::create(skills[i], 0, "", m_treeId, item);
        const std::vector<int> place = numbersOf(i < std::ssize(places) ? places[i] : "");
        // The configuration has the two numbers the other way round: an entry of 3 and 1 becomes
        // position 1, 3. An entry with fewer than two numbers is passed over.
        if (place.size() >= 2)
        {
            skill->position[0] = place[1];
            skill->position[1] = place[0];
        }
        CCCommonUtils::splitString(relations->getText(i), ";", skill->links);
        addCell(skill, i);
    }
}

void GeneralSkillListPopUpView::addCell(GeneralSkillInfo* skill, int index)
{
    GeneralInfo* lord = getLord();
    if (!lord)
        return;
    GeneralSkillCell* cell = GeneralSkillCell::create(skill, lord, m_aniContainer);
    cell->setPosition(getPointByIndex(index));
    // The skill's id as a number is the cell's tag, by which getCell() finds it again. Cells lie
    // at depth 2, over the connecting lines at 1.
    m_cellLayer->addChild(cell, 2, wholeOf(skill->skillId));
    m_lowest = std::min(m_lowest, static_cast<int>(cell->getPositionY()));
    addLineByIndex(index);
}

// Fills rows of three from the left, downwards from the top of the cell layer. With a window 640
// wide, index 4 is column 1 of row 1, at about 233, -480. The first row already lies one row
// height down, because a cell extends upwards from its position.
Point GeneralSkillListPopUpView::getPointByIndex(int index) const
{
    return {window().width * static_cast<float>(index % columns) / columns + 20,
            -rowHeight - rowHeight * static_cast<float>(index / columns)};
}

// Joins a cell to its left neighbour; the first of a row has none. The line follows the grid and
// not the skill's links. For index 1 in a window 640 wide it is about 213 long and centred near
// 207, -120, the added 80 and 120 leading from the cells' corners towards their middles.
void GeneralSkillListPopUpView::addLineByIndex(int index)
{
    if (index % columns == 0)
        return;
    const Point from = getPointByIndex(index - 1);
    const Point to = getPointByIndex(index);
    NineSprite* line = CCLoadSprite::createScale9Sprite("tongyong_lianjiedi.png");
    line->setContentSize({std::abs(to.x - from.x), line->getContentSize().height});
    line->setPosition((from.x + to.x) / 2 + 80, (from.y + to.y) / 2 + 120);
    m_cellLayer->addChild(line, 1);
}

// Makes the content at least as high as the view and scrolls to its top. The layer is raised by
// the full height, so that the cells' negative positions fall inside the content. With 1200 of
// content and 986 shown the offset is -214; a short tree is stretched to 986 and gets 0.
void GeneralSkillListPopUpView::setScrollViewOffSet()
{
    const float shown = m_container->getContentSize().height;
    const Size size = {window().width, std::max(static_cast<float>(m_lowest), shown)};
    m_cellLayer->setContentSize(size);
    m_scrollContainer->setContentSize(size);
    m_cellLayer->setPosition(0, size.height);
    m_scrollView->setContentSize(size);
    m_scrollView->setContentOffset({0, shown - size.height});
}

GeneralSkillCell* GeneralSkillListPopUpView::getCell(const std::string& skillId) const
{
    return dynamic_cast<GeneralSkillCell*>(m_cellLayer->getChildByTag(wholeOf(skillId)));
}

void GeneralSkillListPopUpView::refreshBuff()
{
    // For a tree that is not his the button means choosing, so it stays enabled even without
    // learned points.
    m_resetBtn->setEnabled(!isOwned() || learnedPoints(m_lordUid) > 0);
    const std::vector<std::string> names = listOf(m_buffSourceId, "abtxt", ";");
    const std::vector<std::string> groups = listOf(m_buffSourceId, "absk", ";");
    // Each name belongs to the group of skills at the same index; if the counts differ, the labels
    // are left as they are.
    if (names.size() != groups.size())
        return;
    for (size_t i = 0; i < std::size(m_proper); ++i)
    {
        m_proper[i]->setVisible(i < names.size());
        if (i >= names.size())
            continue;
        double value = 0;
        // A bonus is the sum over its group of the add value, in hundredths, times the level. An
        // add of 150 at level 4 gives 1.5 * 4, shown as +6%. Skills that are not found add
        // nothing.
        for (const std::string& id : CCCommonUtils::splitString(groups[i], "|"))
            if (const auto* skill = GeneralManager::getInstance()->getGeneralSkillInfo(m_treeId, id))
                value += rowOf(id)->getInt("add") / 100.0 * skill->level;
        m_proper[i]->setString(localText(names[i]) + ": " + CCCommonUtils::format("+%.0f%%", value));
    }
}

// What happens to the skills

void GeneralSkillListPopUpView::onTabClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Comes before the redraw, so that pending levels go out for the tree they were changed in.
    saveData();
    refreshView();
}

void GeneralSkillListPopUpView::saveData()
{
    // The levels that are being unlearned would reach the server behind the order, and be learned again.
    if (NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "skill.clear", nullptr))
        return;
    // The flag is cleared here even if the tree turns out not to be owned. It is left standing
    // when the queue check above returns early, so the save is made up for on the next call.
    if (!std::exchange(m_savePending, false) || !isOwned())
        return;
    // Skills at level 0 are left out, so after a reset the set that is sent is empty.
    ValueDict* levels = ValueDict::create();
    for (const auto& [id, skill] : getLord()->trees.at(m_treeId))
        if (skill->level != 0)
            levels->set(id, skill->level);
    (new GeneralSkillSaveCommand(m_lordUid, m_treeId, levels, false, ""))->sendAndRelease();
    GeneralManager::getInstance()->resetGeneralSkillEffectValue();
}

void GeneralSkillListPopUpView::generalSkillChange(RefObject* /*object*/)
{
    m_savePending = true;
    refreshView();
}

// The object is the id of the finished skill. Its linked skills that are still at level 0 play
// their effect, and the redraw waits 1.3 seconds, because it removes the cells in which the effect
// runs. Without an object there is neither effect nor redraw, just the mark to save.
void GeneralSkillListPopUpView::unLockSkill(RefObject* object)
{
    m_savePending = true;
    if (!object)
        return;
    if (const GeneralSkillCell* cell = getCell(textIn(object)))
        for (const std::string& link : cell->getSkill()->links)
            if (GeneralSkillCell* linked = getCell(link); linked && linked->getSkill()->level <= 0)
                linked->showUnLockEffect(0);
    // A second skill finished within that time starts the wait afresh instead of letting the first
    // redraw cut its effect short.
    unschedule(&GeneralSkillListPopUpView::playUnLockEnd);
    schedule(&GeneralSkillListPopUpView::playUnLockEnd, 1.3f);
}

void GeneralSkillListPopUpView::playUnLockEnd(float /*seconds*/)
{
    // The timer repeats, so it has to be stopped by its first call.
    unschedule(&GeneralSkillListPopUpView::playUnLockEnd);
    refreshView();
}

/** An answer may have been lost. Whoever reads on stays where he is. */
void GeneralSkillListPopUpView::onDataRenewed(RefObject* /*object*/)
{
    // Read before the redraw, which scrolls back to the top.
    const Point place = m_scrollView->getContentOffset();
    refreshView();
    refreshBuff();
    m_scrollView->setContentOffset(place);
}

void GeneralSkillListPopUpView::refreshPoint(RefObject* /*object*/)
{
    refreshBuff();
}

// Unlearning them

void GeneralSkillListPopUpView::onSkillReset(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isOwned())
        return chooseTree();
    if (learnedPoints(m_lordUid) == 0) // a layout may not name the button
        return;
    VoidCallback* onYes = VoidCallback::create(this, &GeneralSkillListPopUpView::confirmResetSkill);
    // Owning a reset item decides which question is asked: with one there is no price, without one
    // the gold cost is passed along and the button gets its own text.
    const int owned = toolOf(ItemId::talentReset).getCNT();
    YesNoDialog* question =
        owned > 0 ? YesNoDialog::show(localText("105453"), onYes)
                  : YesNoDialog::show(localText("105453"), onYes, GlobalData::shared()->abilityResetCost);
    if (!question)
        return;
    if (owned <= 0)
        question->setYesText(localText("105447"));
    // About what is learned now, for the price that it names.
    question->about(
        [lord = m_lordUid, hasItem = owned > 0, points = learnedPoints(m_lordUid)]
        { return (toolOf(ItemId::talentReset).getCNT() > 0) == hasItem && learnedPoints(lord) == points; });
}

void GeneralSkillListPopUpView::chooseTree()
{
    GeneralInfo* lord = getLord();
    if (!lord)
        return;
    const auto offered = std::ranges::find(lord->offeredTrees, m_treeId);
    if (offered == lord->offeredTrees.end())
        return;
    // The server is told the tree's place among the offers, so it has to be worked out before the
    // list is cleared below.
    const int index = static_cast<int>(offered - lord->offeredTrees.begin());
    (new GeneralAbilityChooseCommand(m_lordUid, index, m_treeId))->sendAndRelease();
    // Entered locally without waiting for an answer. Clearing the offers afterwards means that a
    // second call finds nothing to choose.
    GeneralManager::getInstance()->addGeneralAbility(*lord, m_treeId);
    lord->offeredTrees.clear();
    PopupViewController::getInstance()->goBackPopupView();
}

void GeneralSkillListPopUpView::confirmResetSkill()
{
    // Looked up again, as the stock may have changed since the question. An empty id stands for
    // payment in gold, which then has to be there before the request goes out.
    const std::string item = toolOf(ItemId::talentReset).getCNT() > 0 ? toolOf(ItemId::talentReset).uuid : "";
    if (item.empty() && !hasGold(GlobalData::shared()->abilityResetCost))
        return;
    request(this, new GeneralSkillResetCommand(m_lordUid, m_treeId, item))
        .then(&GeneralSkillListPopUpView::resetSuccess);
}

void GeneralSkillListPopUpView::resetSuccess(ValueDict* /*data*/)
{
    GeneralInfo* lord = getLord();
    if (!lord)
        return;
    // The order matters: the cells copy their levels on this notice and the balls below are
    // counted from the points in use, so both have to happen before the levels become 0.
    post(GeneralSkillCell::resetEffect);
    for (const char* treeId : treeIds)
        if (m_aniContainer)
            playResetAni(lord->getUsePoint(treeId));
    for (const char* treeId : treeIds)
        if (const auto tree = lord->trees.find(treeId); tree != lord->trees.end())
            for (const auto& [id, skill] : tree->second)
                skill->level = 0;
    // Follows the zeroing, so that the effects are worked out from the cleared levels before
    // others are told of the change.
    GeneralManager::getInstance()->resetGeneralSkillEffectValue();
    post(GeneralManager::enchantmentChange);
    refreshBuff();
    // The cells keep their old figures meanwhile. The pulse begins after 0.9 seconds and lasts
    // 0.05 + 4 * 0.2 + 0.3, so the redraw comes after about 2.05 seconds.
    scheduleOnce(&GeneralSkillListPopUpView::delayPlayAni, 0.9f);
}

/** A ball for each point, up to the title. */
void GeneralSkillListPopUpView::playResetAni(int points)
{
    constexpr int mostBalls = 35;
    constexpr int manyBalls = 30;
    // Fifty points still give 35 balls, which bounds the number of nodes for each tree. The
    // smaller step keeps the length alike: 30 balls end after 1.2 + 29 * 0.08 = 3.52 seconds, 35
    // after 1.2 + 34 * 0.07 = 3.58.
    const int balls = std::min(points, mostBalls);
    const float step = balls > manyBalls ? 0.07f : 0.08f;
    // The world's origin, the lower left corner of the screen, in the container's coordinates.
    const Point start = m_aniContainer->convertToNodeSpace({0, 0});
    // As the balls leave together, they start hidden and fade in after 0.2 seconds; the longer
    // flights pull them apart on the way.
    for (int i = 0; i < balls; ++i)
        GeneralSkillCell::flyBall(
            m_aniContainer, start, 1.2f + step * static_cast<float>(i),
            Spawn::create(
                Sequence::create(DelayTime::create(0.2f), FadeIn::create(0.1f), ScaleTo::create(0.5f, 0.3f)),
                Sequence::create(DelayTime::create(0.2f), FadeIn::create(0.1f), FadeOut::create(0.5f))),
            true);
}

void GeneralSkillListPopUpView::delayPlayAni(float /*seconds*/)
{
    auto* pulse = Sequence::create(ScaleTo::create(0.1f, 1.2f, 1.1f), ScaleTo::create(0.1f, 1));
    m_expTxt->runAction(Sequence::create(DelayTime::create(0.05f), Repeat::create(pulse, 4),
                                         DelayTime::create(0.3f),
                                         VoidCallback::create(this, &GeneralSkillListPopUpView::onPulseEnd)));
}

void GeneralSkillListPopUpView::onPulseEnd()
{
    // This popup listens to the notice itself: generalSkillChange() then redraws the cells with
    // their cleared levels and marks them to be saved.
    post(GeneralManager::generalSkillUpdate);
}
