/*
 * Lists the port's reward boxes for time online and lets the player take the next one. The view
 * holds no rewards itself: it and its cells read PortActController, and each rebuild of the list
 * goes through generateData. A frame tick watches for a newly reached level and for a new day,
 * which asks for new data. A cell draws its box, countdown and rewards from its level and the
 * number of levels taken, so it is only as fresh as the last reload, apart from the countdown.
 */
#include "view/popup/city/TimeExchangeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Size cellSize{600, 190};

PortActController* port()
{
    return PortActController::getInstance();
}

/** Levels are taken in their order. */
int takenLevels()
{
    return port()->getLvByTime(port()->m_use);
}

// Levels count from 1 while the table of minutes counts from 0. With minutes of 5 and 15, level 2
// gives 900 seconds; level 0 or 3 lies outside the table and gives 0, so its countdown is over at
// once.
int secondsOf(int level)
{
    const auto& minutes = port()->m_timeDiv;
    return level >= 1 && level <= static_cast<int>(minutes.size()) ? minutes[level - 1] * 60 : 0;
}

void addFitted(Node* holder, Sprite* sprite, int size)
{
    holder->addChild(CCCommonUtils::setSpriteMaxSize(sprite, size));
}
} // namespace

TimeExchangeView* TimeExchangeView::create()
{
    return createWith<TimeExchangeView>(&TimeExchangeView::init);
}

bool TimeExchangeView::init()
{
    useSheets(this, {11});
    loadLayout(this, "TimeExchangeView");
    // The holder takes up the window height beyond 860, so a window 1136 high adds 276. This comes
    // before the list is made in it and before resetTabviewPos measures it.
    m_infoList->growBy(0, Director::shared()->getWinSize().height - 860);
    m_tabView = ListView::in(
        m_infoList, cellSize, [this] { return m_levelCount; },
        [this](int index) { return m_tabView->cell<TimeExchangeCell>(index + 1); });
    m_tabView->setTouchPriority(3);
    m_tabView->onTap(
        [this](int index)
        {
            // The cast gives null when no cell is shown for the row, and the tap is then dropped.
            if (auto* cell = dynamic_cast<TimeExchangeCell*>(m_tabView->shownCell(index)))
                cell->cellTouchEnded(m_tabView->tappingTouch());
        });
    m_infoLabel->setString(localText("105082"));
    // The reached level is noted before the first fill, so that the onEnterFrame call below does
    // not take it for a change and reload the list again.
    m_maxRwdLv = port()->getMaxRwdLv();
    generateData(nullptr);
    onEnterFrame(0);
    observeOnStage(this, PortActController::timeExchange, &TimeExchangeView::generateData);
    observeOnStage(this, "msg_funbuild_open", &TimeExchangeView::requestData);
    tickOnStage(this, &TimeExchangeView::onEnterFrame);
    return true;
}

bool TimeExchangeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_tipBtn, m_infoLabel);
}

ControlHandler TimeExchangeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickTipBtn", &TimeExchangeView::onClickTipBtn);
}

// Each entry scrolls back to the first box not taken. The list has its rows by then, as init
// filled it.
void TimeExchangeView::onEnter()
{
    Node::onEnter();
    resetTabviewPos();
}

// Serves as the answer to requestData and as the plain refill. The count is the number of reward
// entries, and rows turn into levels by adding 1, so the levels must run from 1 without gaps for
// each to be found.
void TimeExchangeView::generateData(RefObject* /*unused*/)
{
    m_dataReady = true;
    m_levelCount = static_cast<int>(port()->m_timeRewards.size());
    m_tabView->reloadInPlace();
}

void TimeExchangeView::requestData(RefObject* /*unused*/)
{
    // Holds onEnterFrame back until the timeExchange notice brings generateData. Without it a new
    // day would send a request on every frame until the reply.
    m_dataReady = false;
    port()->startGetExchangeData(1);
}

void TimeExchangeView::onEnterFrame(float /*seconds*/)
{
    if (!m_dataReady)
        return;
    // Reloads only when the reached level differs from the one last seen, because this runs every
    // frame and a reload redraws the shown cells.
    if (const int reached = port()->getMaxRwdLv(); reached != m_maxRwdLv)
    {
        m_maxRwdLv = reached;
        generateData(nullptr);
    }
    if (port()->isNewDay())
        requestData(nullptr);
}

/** The first box that is not taken comes to the top. */
void TimeExchangeView::resetTabviewPos()
{
    // Negative when the rows are higher than the window, and then the offset that shows the top.
    // With a window of 600 and ten rows, it is 600 - 1900 = -1300; two taken boxes add 380 and
    // give -920. Seven would give 30, which is cut to 0, the end of the list. A list that fits is
    // left alone.
    const float beyond = m_infoList->getContentSize().height - m_tabView->getContentSize().height;
    const float taken = static_cast<float>(takenLevels()) * cellSize.height;
    if (beyond < 0)
        m_tabView->setContentOffset({0, std::min(beyond + taken, 0.f)});
}

void TimeExchangeView::onClickTipBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text = localText("105083") + "\n" + localText("105084") + "\n" + localText("105085");
    openPopup(TipsView::create(text, 0));
}

// A box

TimeExchangeCell* TimeExchangeCell::create(int level)
{
    // The cast picks the init that takes a level. The class also brings in the inherited init, so
    // the bare name would be ambiguous.
    return createWith<TimeExchangeCell>(static_cast<bool (TimeExchangeCell::*)(int)>(&TimeExchangeCell::init),
                                        level);
}

bool TimeExchangeCell::init(int level)
{
    useSheets(this, {11}, {CCLoadSpriteType::goods});
    loadLayout(this, "TimeExchangeCell", cellSize);
    setData(level);
    // A touch on any cell posts this message, so a description open in another cell closes as
    // well.
    observeOnStage(this, TimeExchangeView::hideDescriptions, &TimeExchangeCell::hideDesNode);
    return true;
}

bool TimeExchangeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The layout numbers its two reward places from 1; they are kept as indexes 0 and 1, which
    // m_itemIds uses too.
    auto& [first, second] = m_places;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_nameLabelBg, m_timeLabel, m_picNode, m_rwdBtn)
        .as("m_picNode1", first.picNode)
        .as("m_picNode2", second.picNode)
        .as("m_picBG1", first.picBG)
        .as("m_picBG2", second.picBG)
        .as("m_numBG1", first.numBG)
        .as("m_numBG2", second.numBG)
        .as("m_numLabel1", first.numLabel)
        .as("m_numLabel2", second.numLabel)
        .as("m_touchNode1", first.touchNode)
        .as("m_touchNode2", second.touchNode)
        .MEMBERS(m_desNode, m_desName, m_desLabel);
}

ControlHandler TimeExchangeCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickRwdBtn", &TimeExchangeCell::onClickRwdBtn);
}

// May be called again for another level, so clear comes first and takes away what the former level
// left.
void TimeExchangeCell::setData(int level)
{
    m_level = level;
    clear();
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("105086"));
    m_nameLabel->setString(localText("105087", {std::to_string(level)}));
    m_nameLabel->setColor({255, 233, 190});
    // Measured after the text is set, so the background is 20 wider than the name now shown.
    m_nameLabelBg->setContentSize(
        {m_nameLabel->getShownSize().width + 20, m_nameLabelBg->getContentSize().height});
    showBox();
    showRewards();
}

void TimeExchangeCell::clear()
{
    m_picNode->removeAllChildren();
    for (RewardPlace& place : m_places)
    {
        place.picNode->removeAllChildren();
        place.numLabel->setString("");
        place.numBG->setVisible(false);
        place.picBG->setVisible(false);
    }
    // An id left over from the former level would let a touch describe an item that is no longer
    // shown.
    m_itemIds.clear();
    m_wait.remove();
    hideDesNode(nullptr);
    // A taken box starts no timer of its own, so one still running would overwrite its dashes.
    unschedule(&TimeExchangeCell::onTimer);
}

// With two levels taken, box 3 glows and alone shows the button, which is enabled only once
// getMaxRwdLv reaches 3. Box 4 glows too as soon as the time online reaches its own, but has no
// button until box 3 is taken.
void TimeExchangeCell::showBox()
{
    const int taken = takenLevels();
    const bool isTaken = m_level <= taken;
    const bool isNext = m_level == taken + 1;
    if (isNext || (!isTaken && port()->getOnlineNow() >= secondsOf(m_level)))
        addParticles(m_picNode, "QueueGlow_", 2);
    Sprite* box = CCLoadSprite::createSprite(isTaken ? "Items_baoxiang1.png" : "Items_baoxiang2.png");
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(box, 120, true));
    m_picNode->setVisible(true);
    m_rwdBtn->setVisible(isNext);
    m_rwdBtn->setEnabled(isNext && port()->getMaxRwdLv() >= m_level);
    if (isTaken)
    {
        m_timeLabel->setString("--:--:--");
        return;
    }
    // Scheduled before the first call, because onTimer unschedules itself when no time is left.
    // The other way round, a finished countdown would be started again.
    schedule(&TimeExchangeCell::onTimer, 1);
    onTimer(0);
}

// With two levels taken, boxes 3 and 4 show their rewards and those from 5 on hide them.
bool TimeExchangeCell::isSecret() const
{
    return m_level > takenLevels() + 2;
}

void TimeExchangeCell::showRewards()
{
    const auto level = port()->m_timeRewards.find(m_level);
    const ValueArray* rewards =
        level == port()->m_timeRewards.end() ? nullptr : level->second.reward.getObject();
    // A level without rewards leaves the places as clear left them, and rewards beyond the two
    // places are not shown.
    for (int i = 0; rewards && i < rewards->count() && i < static_cast<int>(std::size(m_places)); ++i)
        showReward(i, CCCommonUtils::castDict(rewards->get(i)));
}

void TimeExchangeCell::showReward(int index, const ValueDict* reward)
{
    RewardPlace& place = m_places[index];
    place.picBG->setVisible(true);
    // Leaves before the reward is read: no amount appears and no item id is stored.
    if (isSecret())
        return addFitted(place.picNode, CCLoadSprite::createSprite("no_iconFlag.png"), 107);

    constexpr int item = 7;
    const int type = reward->getInt("type");
    int amount = reward->getInt("value");
    std::string frame = CCCommonUtils::getToolBgByColor(3);
    Sprite* icon = nullptr;
    // An item carries a dictionary with id and number as its value, and its frame follows the
    // item's colour. Other kinds carry a plain amount and keep the frame of colour 3.
    if (type == item)
    {
        const ValueDict* value = reward->dict("value");
        const std::string id = value->getText("id");
        amount = value->getInt("num");
        frame = CCCommonUtils::getToolBgByColor(toolOf(wholeOf(id)).color);
        icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::goods);
        m_itemIds[index] = id;
    }
    else
        icon = CCLoadSprite::createSprite(RewardController::getInstance()->getPicByType(type, 0));
    // The frame goes in first and is a little larger, 107 against 100, so it shows around the icon
    // that lies above it.
    if (!frame.empty())
        addFitted(place.picNode, CCLoadSprite::createSprite(frame), 107);
    addFitted(place.picNode, icon, 100);
    place.numLabel->setString(CC_CMDITOA(amount));
    place.numBG->setVisible(true);
}

// Changes only the time text, which stops at zero. The button follows when the view sees a new
// reached level and reloads the list.
void TimeExchangeCell::onTimer(float /*seconds*/)
{
    const int left = secondsOf(m_level) - port()->getOnlineNow();
    m_timeLabel->setString(CC_SECTOA(std::max(left, 0)));
    if (left <= 0)
        unschedule(&TimeExchangeCell::onTimer);
}

void TimeExchangeCell::cellTouchEnded(Touch* touch)
{
    // Posted before anything else, so a touch that hits no item still closes the open description,
    // and the one opened below is not closed again.
    post(TimeExchangeView::hideDescriptions);
    if (isSecret())
        return;
    for (int i = 0; i < static_cast<int>(std::size(m_places)); ++i)
        if (isTouchInside(m_places[i].touchNode, touch))
            return setDesNode(i);
}

void TimeExchangeCell::setDesNode(int index)
{
    // Only items have an entry here; a touch on any other reward ends with id 0 and opens nothing.
    const auto entry = m_itemIds.find(index);
    const int id = entry == m_itemIds.end() ? 0 : wholeOf(entry->second);
    if (id == 0)
        return;
    ToolInfo& item = toolOf(id);
    m_desNode->setPositionX(index == 0 ? 160 : 300);
    m_desName->setString(item.getName());
    m_desLabel->setString(localText(item.des));
    m_desNode->setVisible(true);
}

void TimeExchangeCell::hideDesNode(RefObject* /*unused*/)
{
    m_desNode->setVisible(false);
}

void TimeExchangeCell::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The level is checked again at the click, since the button was set up when the cell was last
    // drawn. The waiting sign then stays until clear removes it on the next setData.
    const auto level = port()->m_timeRewards.find(m_level);
    if (level == port()->m_timeRewards.end() || port()->getMaxRwdLv() < m_level)
        return;
    m_wait.showOn(m_rwdBtn);
    port()->startExchange(level->second.level);
}
