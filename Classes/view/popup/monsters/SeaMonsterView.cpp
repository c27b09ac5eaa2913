#include "view/popup/monsters/SeaMonsterView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/SeaMonsterCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/monsters/HunterPortrait.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityColor.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

static SeaMonsterController* monsters()
{
    return SeaMonsterController::getInstance();
}

// The list

SeaMonsterView* SeaMonsterView::create()
{
    return createWith<SeaMonsterView>(&SeaMonsterView::init);
}

bool SeaMonsterView::init()
{
    PopupBaseView::init();
    useSheets(this, {11, 1009, 7, 8});
    setTitleName(localText("7100213"));
    loadLayout(this, "seaMonsterView");
    const float added = std::trunc(Director::shared()->getWinSize().height) - 1136;
    m_curCell = SeaMonsterCell::create2(this);
    m_showCurNode->addChild(m_curCell);
    m_showCurNode->setVisible(false);
    const Size listSize = m_listNode->getContentSize();
    m_listNode->setContentSize({std::trunc(listSize.width), std::trunc(listSize.height) + added});
    m_tabView = ListView::in(
        m_listNode, {640, 300}, [this] { return m_cellCount; }, [this](int index) { return cellOf(index); });
    m_tabView->setCellSizes([this](int index) { return index == m_curIndex ? Size() : Size(640, 300); });
    m_tabView->setTouchPriority(1);
    m_downNode->moveBy(0, -added);
    m_waitLabel->setString(localText("7100246"));
    m_waitLabel->setVisible(false); // until the list has come, and is empty
    hideTip();
    (new SeaMonsterOpenPanelCommand)->sendAndRelease();
    return true;
}

bool SeaMonsterView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_timesLabel, m_waitLabel, m_downNode, m_showCurNode, m_nameNode, m_nameLabel);
}

TableViewCell* SeaMonsterView::cellOf(int index)
{
    auto* cell = m_tabView->cell<SeaMonsterCell>(index, this);
    cell->setVisible(index != m_curIndex);
    return cell;
}

void SeaMonsterView::updateInfo()
{
    m_cellCount = monsters()->m_seaMonsterList.size();
    m_curIndex = monsters()->m_showIndex;
    const int attemptsLeft = monsters()->m_krakenMaxCnt - monsters()->m_krakenCnt;
    m_timesLabel->setString(localText("7100235", {std::to_string(attemptsLeft)}));
    m_tabView->reloadInPlace();
    m_waitLabel->setVisible(m_cellCount == 0);
    m_showCurNode->setVisible(m_curIndex != -1);
    if (m_curIndex != -1)
        m_curCell->updateCell(m_curIndex);
}

void SeaMonsterView::showTipItem(const std::string& text)
{
    m_nameNode->setVisible(true);
    m_nameLabel->setString(text);
    m_nameNode->stopAllActions();
    m_nameNode->runAction(
        Sequence::create(DelayTime::create(2), VoidCallback::create(this, &SeaMonsterView::hideTip)));
}

// A monster

SeaMonsterCell* SeaMonsterCell::create(int index, SeaMonsterView* view)
{
    auto* cell = createWith<SeaMonsterCell>(&SeaMonsterCell::init, false, view);
    if (cell)
        cell->updateCell(index);
    return cell;
}

SeaMonsterCell* SeaMonsterCell::create2(SeaMonsterView* view)
{
    return createWith<SeaMonsterCell>(&SeaMonsterCell::init, true, view);
}

bool SeaMonsterCell::init(bool isPanel, SeaMonsterView* view)
{
    m_isPanel = isPanel;
    m_view = view;
    CCBLoadFile(isPanel ? "seaMonsterCell2" : "seaMonsterCell", this, this);
    CCCommonUtils::setButtonTitle(m_btnControl, "title");
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool SeaMonsterCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings bindings = bindMembers(this, target, name, node);
    if (m_isPanel)
        bindings.MEMBERS(m_tuijianLabel);
    return bindings.asFamily("m_node0", m_slots, &Slot::node)
        .asFamily("m_btnAdd0", m_slots, &Slot::emptyMark)
        .asFamily("m_rewardNode", m_rewards, &Reward::node)
        .asFamily("m_rewardItem", m_rewards, &Reward::item)
        .asFamily("m_rewardNum", m_rewards, &Reward::number)
        .MEMBERS(m_bgNode, m_iconNode, m_timeLabel, m_stateLabel, m_nameLabel, m_levelLabel, m_btnControl,
                 m_rewardNode, m_rewardBox);
}

ControlHandler SeaMonsterCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnControl", &SeaMonsterCell::onBtnControl);
}

void SeaMonsterCell::updateCell(int index)
{
    const SeaMonsterInfo* monster = monsters()->getSeaMonsterInfoByIndex(index);
    if (!monster)
        return;
    m_leftTime = static_cast<float>(secondsUntil(monster->fleeTime));
    m_timeLabel->setString(CC_SECTOA(static_cast<int>(m_leftTime)));
    m_levelLabel->setString("Lv " + std::to_string(monster->level + 1));
    m_uid = monster->uid;
    m_nameLabel->setString(localText(monster->name));
    showState(*monster);
    m_nameLabel->setColor(strongColorOf(monster->quality));
    m_rewardBox->setColor(strongColorOf(monster->quality));
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(CCLoadSprite::createSprite(monster->icon + ".png"));
    showHunters(*monster);
    showRewards(*monster);
}

void SeaMonsterCell::showState(const SeaMonsterInfo& monster)
{
    if (monster.state == 0)
    {
        const bool isOwn = monster.uid == monsters()->m_curUuid;
        m_stateLabel->setString(localText(monster.users.empty() ? "7100219" : "7100216"));
        m_timeLabel->setVisible(true);
        schedule(&SeaMonsterCell::updateTime, 0.5f);
        CCCommonUtils::setButtonTitle(m_btnControl, localText(isOwn ? "7100234" : "7100218"));
        m_btnControl->setEnabled(!isOwn);
        if (!isOwn)
            showGlow();
    }
    else if (monster.state == SeaMonsterController::attacked)
    {
        m_stateLabel->setString(localText("7100217"));
        m_timeLabel->setVisible(false);
        unschedule(&SeaMonsterCell::updateTime);
        CCCommonUtils::setButtonTitle(m_btnControl, localText("7100220"));
        m_btnControl->setEnabled(false);
    }
}

/** Round the button of the panel. */
void SeaMonsterCell::showGlow()
{
    constexpr int glowTag = 123321;
    if (!m_isPanel)
        m_btnControl->removeChildByTag(glowTag);
    else if (!m_btnControl->getChildByTag(glowTag))
        if (Node* glow = CCCommonUtils::createGlowRect(Rect({}, m_btnControl->getContentSize())))
            m_btnControl->addChild(glow, 0, glowTag);
}

void SeaMonsterCell::showHunters(const SeaMonsterInfo& monster)
{
    constexpr int hunterTag = 10010;
    for (int i = 0; i < slotCount; ++i)
    {
        const Slot& slot = m_slots[i];
        slot.node->setVisible(i < monster.reqNum);
        slot.node->removeChildByTag(hunterTag);
        const bool isTaken = i < static_cast<int>(monster.users.size());
        slot.emptyMark->setVisible(!isTaken);
        if (!isTaken)
            continue;
        Node* hunter = Node::create();
        addHunter(hunter, monster.users[i]);
        slot.node->addChild(hunter, 0, hunterTag);
    }
    if (m_tuijianLabel)
        m_tuijianLabel->setString(localText(monster.has(player().uid) ? "7100295" : "7100294"));
}

void SeaMonsterCell::addHunter(Node* slot, const SeaMonsterUser& hunter)
{
    slot->addChild(CCLoadSprite::createSprite("touxiang_di.png"));
    if (hunter.uid == player().uid)
    {
        addHunterSparks(slot, 34);
        Sprite* badge = CCLoadSprite::createSprite("pay_di10.png");
        CCLabelQJ* label = CCLabelQJ::create(localText("7100296"), 16);
        badge->setScale(0.5f);
        label->setColor({176, 168, 148});
        for (Node* part : {static_cast<Node*>(badge), static_cast<Node*>(label)})
        {
            part->setPosition(-30, 25);
            slot->addChild(part, 100);
        }
    }
    addHunterPortrait(slot, hunter, 66);
}

void SeaMonsterCell::showRewards(const SeaMonsterInfo& monster)
{
    m_rewardList = monster.rewards;
    for (size_t i = 0; i < std::size(m_rewards); ++i)
    {
        const Reward& shown = m_rewards[i];
        shown.node->setVisible(i < m_rewardList.size());
        if (i >= m_rewardList.size())
            continue;
        const SeaMonsterGoods& goods = m_rewardList[i];
        shown.item->removeAllChildren();
        shown.number->setVisible(!goods.count.empty() && goods.count != "0");
        shown.number->setString(goods.count);
        Sprite* ground = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(goods.color));
        ground->setScale(9 / 22.f);
        shown.item->addChild(ground);
        Sprite* icon = CCLoadSprite::createSprite(goods.icon);
        const float side = std::max(icon->getContentSize().width, icon->getContentSize().height);
        icon->setScale(48 / (side > 0 ? side : 1));
        shown.item->addChild(icon);
    }
}

void SeaMonsterCell::updateTime(float seconds)
{
    m_leftTime -= seconds;
    if (m_leftTime < 0)
    {
        unschedule(&SeaMonsterCell::updateTime);
        monsters()->closeSeaMonster(std::string(m_uid)); // which gives this cell another one
        return;
    }
    m_timeLabel->setString(CC_SECTOA(static_cast<int>(m_leftTime)));
}

void SeaMonsterCell::onBtnControl(RefObject* /*sender*/, unsigned /*event*/)
{
    const char* refusal = nullptr;
    if (monsters()->m_krakenCnt >= monsters()->m_krakenMaxCnt)
        refusal = "7100232";
    else if (!monsters()->m_curUuid.empty() && monsters()->m_curState == SeaMonsterController::attacked)
        refusal = "7100228";
    else if (monsters()->m_nextTime > serverTime())
        refusal = "7100229";
    if (refusal)
    {
        hint(refusal);
        return;
    }
    (new SeaMonsterApplyCommand(m_uid))->sendAndRelease();
    PopupViewController::getInstance()->removeAllPopupView();
    SoundController::sharedSound()->playEffects("seaMonster_select");
}

bool SeaMonsterCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Without monsters the panel is hidden, and rows reach beyond their list.
    if (!isNodeVisible(this) || !isTouchUnclipped(this, touch))
        return false;
    const Point place = m_rewardNode->convertTouchToNodeSpace(touch);
    for (size_t i = 0; i < std::size(m_rewards); ++i)
    {
        const Bound<Node>& slot = m_rewards[i].node;
        if (!Rect(slot->getPosition(), slot->getContentSize()).containsPoint(place))
            continue;
        if (i < m_rewardList.size())
            m_view->showTipItem(localText(m_rewardList[i].nameId) + ": " + localText(m_rewardList[i].descId));
        return true;
    }
    return false;
}
