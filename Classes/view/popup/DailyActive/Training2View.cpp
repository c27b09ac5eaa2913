/*
 * Shows the trial's board of sixteen cells, lets the player draw a chain through neighbouring
 * cells of one kind and previews on the blood bar what that chain would take. Cells report touches
 * as messages; the handlers here grow or shorten m_ids and its wires and answer with messages that
 * mark the cells. The figures come from ActivityController, and refreshInterface redraws the view
 * from them after a strike, a purchase, a reward or renewed data. Where the chain has to go, it
 * and the flags are cleared before that redraw, since the buttons and the bar read them. After a
 * pause a hand demonstrates a possible link.
 */
#include "view/popup/DailyActive/Training2View.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/DailyActive/TrainingCell.h"
#include "view/popup/DailyActive/TrainingConfirmView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int columns = 4;
constexpr int cellCount = 16;
constexpr float pictureHeight = 183.5f; // of the monster, in the lowest window
constexpr int boxTag = 89758;
constexpr int boxAreaTag = 89757;
constexpr int harmTag = 123;

ActivityController* trial()
{
    return ActivityController::getInstance();
}

Point placeOf(int id)
{
    // Ids run from 1, row by row from the top left. Id 6 gives column 1 and row 1, so (146, 264);
    // id 16 gives (438, 0).
    const int column = (id - 1) % columns;
    const int row = (id - 1) / columns;
    return {146 * static_cast<float>(column), 396 - 132 * static_cast<float>(row)};
}

bool hasChest()
{
    return !trial()->m_rewardMonster.empty();
}

/** Of the monster's full blood. */
float shareOf(int blood)
{
    // A maximum of zero or less yields 0, so the bar is drawn empty instead of dividing by zero.
    return trial()->m_maxBlood > 0 ? static_cast<float>(blood) / static_cast<float>(trial()->m_maxBlood) : 0;
}
} // namespace

Training2View* Training2View::create()
{
    return createWith<Training2View>(&Training2View::init);
}

bool Training2View::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {206}, {CCLoadSpriteType::monsterBust});
    setContentSize(byScreen(Size(640, 852), Size(1536, 2048)));
    // Loading the layout fills the bound members, so it comes before placeParts and
    // createBloodBar, which use them at once. placeParts also sets m_extra, which refreshInterface
    // needs for the size of the monster or the chest.
    CCBLoadFile("Training2View", this, this);
    placeParts();
    createBloodBar();

    m_fixedWireNode = Node::create();
    m_bNode->addChild(m_fixedWireNode, 1);
    m_atkParNode = createWith<CCAniNode>(&Node::init);
    m_parNode->addChild(m_atkParNode);
    m_handSpr = CCLoadSprite::createSprite("UI_hand.png");
    m_handSpr->setAnchorPoint({0, 0});
    m_handSpr->setRotation(-12);
    m_handSpr->setVisible(false);
    m_handNode->addChild(m_handSpr);
    // isLegalNeighbor measures distances in this grid of whole columns and rows, not in the uneven
    // steps of placeOf. Id 6 is stored as (1, 1).
    for (int id = 1; id <= cellCount; ++id)
        m_idPosMap[id] = {static_cast<float>((id - 1) % columns), static_cast<float>((id - 1) / columns)};
    refreshInterface();

    // The cells register with 1 and this view with 2, so a cell that is hit has already started
    // its chain and set m_isLining when ccTouchBegan here looks at that flag.
    touchesOnStage(this, 2, Swallow::no);
    observeOnStage(this, TrainingCell::touchBegan, &Training2View::onGetMsgCellTouchBegan);
    observeOnStage(this, TrainingCell::touchMoved, &Training2View::onGetMsgCellTouchMoved);
    observeOnStage(this, TrainingCell::touchEnded, &Training2View::onGetMsgCellTouchEnded);
    observeOnStage(this, TrainingCell::boom, &Training2View::onGetMsgCellBoom);
    observeOnStage(this, ActivityController::trialAttacked, &Training2View::onGetMsgGetAtkData);
    observeOnStage(this, ActivityController::trialAttacksBought, &Training2View::onGetMsgTrialBuySuc);
    observeOnStage(this, ActivityController::trialRewarded, &Training2View::onGetMsgTrialRwdSuc);
    observeOnStage(this, refreshTrial, &Training2View::onGetMsgTrialRefresh);
    observeOnStage(this, LogInData::renewed, &Training2View::onDataRenewed);
    tickOnStage(this, &Training2View::onEnterFrame);
    return true;
}

/** The board lies at the lower edge; what a higher window adds is the monster's. */
void Training2View::placeParts()
{
    // In the small layout a window 960 high gives an extra of 108: the nodes below go down by 108
    // and the particle node by half of that, 54. The large layout measures against 2048 and
    // divides by 2.4 first.
    const Size window = Director::shared()->getWinSize();
    m_extra = isHD() ? static_cast<int>(static_cast<float>(static_cast<int>(window.height - 2048)) / 2.4f)
                     : static_cast<int>(window.height - 852);
    const auto extra = static_cast<float>(m_extra);
    m_buildBG->setPreferredSize(window);
    for (Node* node : partsOf(m_buildBG, m_bottomNode, m_tNode, m_midNode1, m_midNode2))
        node->moveBy(0, -extra);
    for (const auto& [one, other, height] :
         {std::tuple{&m_leftBg1, &m_rightBg1, 506.f}, std::tuple{&m_leftBg2, &m_rightBg2, extra + 520}})
    {
        (*one)->setPreferredSize({(*one)->getContentSize().width, height});
        (*other)->setPreferredSize({(*other)->getContentSize().width, height});
    }
    // Wires and hand are placed with placeOf just as the cells are, so their parents must lie at
    // the height of m_tNode. It has to be read after the loop above has moved it.
    m_bNode->setPositionY(m_tNode->getPositionY());
    m_handNode->setPositionY(m_tNode->getPositionY());
    // The picture is stretched where it is too small but never shrunk: a width of 320 scales by 2,
    // a width of 800 stays at 1. One without a size is left alone, which avoids a division by
    // zero.
    if (const Size size = m_monsterBg->getContentSize(); size.width > 0 && size.height > 0)
        m_monsterBg->setScale(std::max(640 / size.width, 1.f), std::max((extra + 220) / size.height, 1.f));
    m_parNode->moveBy(0, -static_cast<float>(m_extra / 2));
}

void Training2View::createBloodBar()
{
    m_bloodClip = CCClipNode::create(m_proBar->getContentSize());
    m_bloodClip->setAnchorPoint({0, 0.5f});
    m_harmClip = CCClipNode::create(0, 0);
    m_harmClip->setAnchorPoint({0, 0.5f});
    // The parent is fetched before the bar is taken out of it, because both clips go where the bar
    // was and the bar then moves into m_bloodClip. From there on the width of the clip, not of the
    // bar, decides how much blood is seen.
    Node* parent = m_proBar->getParent();
    if (!parent)
        return;
    parent->addChild(m_bloodClip);
    parent->addChild(m_harmClip);
    m_proBar->removeFromParent();
    m_bloodClip->addChild(m_proBar, 0);
    m_proBar->setAnchorPoint({0, 0});
    m_proBar->setPosition(0, 0);
}

bool Training2View::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_leftBg1, m_leftBg2, m_rightBg1, m_rightBg2, m_proBar, m_monsterBg, m_goldSpr,
                 m_bloodLabel, m_leftCntLabel, m_killedMonCntLabel, m_leftLabel, m_rightLabel,
                 m_rightNumLabel, m_cancelBufLabel, m_atkBtn, m_bufBtn, m_bottomNode, m_btnNode, m_bNode,
                 m_tNode, m_parNode, m_monsterNode, m_mainNode, m_midNode1, m_midNode2, m_handNode);
}

ControlHandler Training2View::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are the names by which the layout asks for its handlers, so renaming a method
    // must leave them as they are.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAtkBtn", &Training2View::onClickAtkBtn)
        .does("onClickBufBtn", &Training2View::onClickBufBtn);
}

void Training2View::onEnter()
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showPopupView(HudModes::ownTitle, true);
    noteActivity();
    PopupBaseView::onEnter();
    m_mainNode->setScale(1.2f);
    m_mainNode->runAction(EaseSineIn::create(ScaleTo::create(0.1f, 1)));
    offerAttacks();
}

void Training2View::noteActivity()
{
    // Restarts the wait after which onEnterFrame shows the hand.
    m_lastTouchTime = serverTime();
}

/** To who is out of them while the monster stands. */
void Training2View::offerAttacks()
{
    if (trial()->getMyTrialState() == ActivityController::trialOutOfAttacks)
        openPopup(TrainingConfirmView::create(TrainingConfirmView::moreAttacks));
}

// What it shows

Training2View::Board Training2View::boardNow()
{
    // onDataRenewed compares these five values with m_shown to decide whether to rebuild. A value
    // that is shown but missing here does not cause a rebuild by itself.
    return {trial()->m_screen, trial()->m_monster, trial()->m_rewardMonster, trial()->m_blood,
            trial()->m_freeAtk};
}

void Training2View::refreshInterface()
{
    // The snapshot is taken together with the redraw, so that m_shown matches what is on the
    // screen. The chain is not dropped here; callers that need it gone clear it first.
    m_shown = boardNow();
    noteActivity();
    refreshCells();
    refreshBtnState();
    refreshMonster();
}

void Training2View::refreshCells()
{
    // Cells read their kind and whether they may be touched when they are created, so a changed
    // board gets new cells instead of updated ones.
    m_tNode->removeAllChildren();
    for (int id = 1; id <= cellCount; ++id)
    {
        TrainingCell* cell = TrainingCell::create(id);
        cell->setPosition(placeOf(id));
        m_tNode->addChild(cell, 0, id);
    }
}

void Training2View::refreshBtnState()
{
    // A waiting chest blocks both buttons even if attacks are left, since there is no monster to
    // strike until it is opened.
    const bool canAttack = trial()->m_freeAtk > 0 && !hasChest();
    m_atkBtn->setEnabled(canAttack);
    m_bufBtn->setEnabled(canAttack);
    m_leftLabel->setString(localText("103600"));
    m_leftCntLabel->setString(localText("137532", {std::to_string(trial()->m_freeAtk)}));
    m_rightLabel->setString(localText("137533"));
    m_rightNumLabel->setString(CC_ITOA(trial()->getBigStrengthGold()));
    m_cancelBufLabel->setString(localText("cancel_btn_label"));
    // The button shows either its price with the gold icon or the cancel text, depending on
    // m_isUseBuf. Whoever changes that flag must call this method again.
    m_cancelBufLabel->setVisible(m_isUseBuf);
    m_rightLabel->setVisible(!m_isUseBuf);
    m_rightNumLabel->setVisible(!m_isUseBuf);
    m_goldSpr->setVisible(!m_isUseBuf);
}

void Training2View::refreshMonster()
{
    // An action still running on the label could go on changing it after the new number is set, so
    // it is stopped first.
    m_bloodLabel->stopAllActions();
    resetBloodLabel();
    refreshBlood();
    m_monsterNode->removeAllChildren();
    if (hasChest())
        showRewardBox();
    else
        showMonster();
    // The count names the monster being fought, hence the 1 added to those killed: 3 killed of 10
    // shows "4/10". With all 10 killed the smaller value keeps it at "10/10".
    const int all = trial()->getAllMonsterCnt(); // the last one's chest has no monster behind it
    m_killedMonCntLabel->setString(std::to_string(std::min(trial()->getKilledMonsterCnt() + 1, all)) + "/" +
                                   std::to_string(all));
}

void Training2View::showRewardBox()
{
    Sprite* box = CCLoadSprite::createSprite("BaozhangBox_1.png");
    const Size size = box->getContentSize();
    // The chest fills the height that is free but grows to 1.5 times its size at most. With no
    // extra height a picture 200 high gets 183.5 / 200, about 0.92, while one 100 high would get
    // 1.835 and is held at 1.5.
    const float scale = std::min((static_cast<float>(m_extra) + pictureHeight) / size.height, 1.5f);
    box->setAnchorPoint({0.5f, 1});
    box->setScale(scale);
    m_monsterNode->addChild(box, 0, boxTag);
    for (int i = 2; i <= 4; ++i)
    {
        Node* glitter = ParticleController::createParticle("Feedback_" + std::to_string(i));
        if (!glitter)
            continue;
        glitter->setScale(2 * scale);
        glitter->setPositionY(box->getPositionY() - size.height * scale * 0.5f);
        m_monsterNode->addChild(glitter);
    }
    // An empty node with the size of the scaled chest takes the touch. ccTouchEnded finds it by
    // its tag, so tag and size must follow the picture.
    Node* area = Node::create();
    area->setAnchorPoint({0.5f, 1});
    area->setPositionY(box->getPositionY());
    area->setContentSize({size.width * scale, size.height * scale});
    m_monsterNode->addChild(area, 0, boxAreaTag);
}

void Training2View::showMonster()
{
    const std::string picture = CCCommonUtils::getPropById(trial()->m_monster, "monster") + "_bust.png";
    Sprite* monster = CCLoadSprite::createSprite(picture, true, CCLoadSpriteType::monsterBust);
    if (!monster || monster->getContentSize().height <= 0)
        return;
    monster->setAnchorPoint({0.5f, 1});
    // The monster hangs from its upper edge and ends up m_extra + 223.5 high whatever its picture
    // measures. With no extra height a picture 447 high is scaled by 0.5.
    monster->setScale((static_cast<float>(m_extra) + pictureHeight + 40) / monster->getContentSize().height);
    m_monsterNode->addChild(monster);
}

/** The bar ends where the chain would leave the blood, and what it would take shines behind that. */
void Training2View::refreshBlood()
{
    m_harmClip->stopAllActions();
    // Harm is capped at the blood that is left, so an overlong chain empties the bar and no more.
    // With 600 of 1000 blood, a harm of 200 and a bar 500 wide at scale 1, left is 200 and the
    // harm clip covers the next 100.
    const int harm = std::min(getTotalAtkHarm(), trial()->m_blood);
    const Size size = m_proBar->getContentSize();
    const float scaleX = m_proBar->getScaleX();
    const float scaleY = m_proBar->getScaleY();
    const float left = size.width * shareOf(trial()->m_blood - harm) * scaleX;
    m_bloodClip->setContentSize({left, size.height * scaleY});
    m_harmClip->setPositionX(left);
    m_harmClip->setContentSize({size.width * std::max(shareOf(harm), 0.f) * scaleX, size.height * scaleY});

    // The strip is made on the first call and found by its tag afterwards; later calls only move
    // it.
    Node* strip = m_harmClip->getChildByTag(harmTag);
    if (!strip)
    {
        Sprite* made = CCLoadSprite::createSprite("training_xutiao1.png");
        made->setAnchorPoint({0, 0});
        made->setColor({0, 255, 255});
        made->setScale(scaleX, scaleY);
        made->setBlendFunc({1, 1});
        m_harmClip->addChild(made, 0, harmTag);
        strip = made;
    }
    // The clip starts at left, so the strip is shifted back by the same amount. Its picture thus
    // stays in line with the whole bar, and the clip cuts out the part that would be lost.
    strip->setPosition(-left, 0);
    setBloodLabel(trial()->m_blood - harm);
}

void Training2View::setBloodLabel(int blood)
{
    // std::clamp needs a lower bound that does not exceed the upper one, so a negative maximum
    // counts as 0 here. A blood of -50 with a maximum of 1000 shows "0/1000".
    const int most = std::max(trial()->m_maxBlood, 0);
    m_bloodLabel->setString(std::to_string(std::clamp(blood, 0, most)) + "/" +
                            std::to_string(trial()->m_maxBlood));
}

void Training2View::resetBloodLabel()
{
    setBloodLabel(trial()->m_blood);
}

// The chain

int Training2View::getOneAtkHarm() const
{
    if (m_ids.empty())
        return 0;
    // The kind of the first cell stands for the whole chain, as cells of one kind are linked. The
    // kind is also the index into the harms, and one without an entry does no harm.
    const std::vector<int>& harms = trial()->m_trialAtkHurts;
    const int kind = TrainingCell::kindOf(m_ids.front());
    if (kind < 0 || kind >= std::ssize(harms))
        return 0;
    return harms[kind] * (m_isUseBuf ? trial()->m_bigStrengthMultiple : 1);
}

int Training2View::getTotalAtkHarm() const
{
    // Each cell strikes equally hard. With a harm of 30, a multiple of 5 switched on and four
    // cells, that is 150 for one and 600 in total.
    return getOneAtkHarm() * static_cast<int>(m_ids.size());
}

bool Training2View::isLegalNeighbor(int a, int b) const
{
    const auto one = m_idPosMap.find(a);
    const auto other = m_idPosMap.find(b);
    if (one == m_idPosMap.end() || other == m_idPosMap.end() ||
        TrainingCell::kindOf(a) != TrainingCell::kindOf(b))
        return false;
    // Beside or above gives 1 and a diagonal about 1.41, so both pass. The same cell gives 0 and
    // one two columns away gives 2, so both fail.
    const float distance = one->second.distance(other->second);
    return distance > 0.5f && distance < 1.5f;
}

bool Training2View::isHasTouched(int id) const
{
    return std::ranges::find(m_ids, id) != m_ids.end();
}

bool Training2View::isIdsValid() const
{
    // Checks the chain against the board as it is now: each id must lie on it and share the first
    // one's kind, touch the one before it and not occur earlier. The search covers only the ids
    // before this one, so finding nothing returns id itself; in 1, 2, 1 the last is found at the
    // front and the chain is refused. An empty chain is not valid either.
    for (auto id = m_ids.begin(); id != m_ids.end(); ++id)
    {
        if (*id > std::ssize(trial()->m_screen) ||
            TrainingCell::kindOf(*id) != TrainingCell::kindOf(m_ids.front()))
            return false;
        if (id != m_ids.begin() &&
            (!isLegalNeighbor(*std::prev(id), *id) || std::find(m_ids.begin(), id, *id) != id))
            return false;
    }
    return !m_ids.empty();
}

std::vector<int> Training2View::getTwoLegalNeighbor() const
{
    // Steps that leave a row or the board need no check of their own. From 4 a step of 1 leads to
    // 5, which lies at the left of the next row, too far away, and ids above 16 are missing from
    // m_idPosMap.
    for (int id = 1; id < cellCount; ++id)
        for (const int step : {1, columns + 1, columns}) // right, down to the right, down
            if (isLegalNeighbor(id, id + step))
                return {id, id + step};
    return {};
}

void Training2View::addOneFixedWire()
{
    // The new cell must already be the last in m_ids. A single cell has no wire, which is why
    // onGetMsgCellTouchBegan announces the first one itself.
    if (m_ids.size() < 2)
        return;
    const Point end = placeOf(m_ids.back());
    const Point way = placeOf(m_ids[m_ids.size() - 2]) - end;
    NineSprite* wire = CCLoadSprite::createScale9Sprite("training_line2.png");
    wire->setAnchorPoint({0, 0.5f});
    wire->setInsets({10, 10, 10, 10});
    wire->setPreferredSize({std::hypot(way.x, way.y), 30});
    wire->setPosition(end);
    // The wire starts at the new cell and points back to the one before. Rotation counts clockwise
    // in degrees while atan2 counts the other way in radians, hence the minus. From 1 to 5 the way
    // is (0, 132), so the wire is 132 long and turned by -90, straight up.
    wire->setRotation(-std::atan2(way.y, way.x) * 180 / static_cast<float>(M_PI));
    m_fixedWireNode->addChild(wire);
    m_fixedWires.push_back(wire);

    ValueDict* link = ValueDict::create();
    link->set("idx", std::to_string(m_ids.back()));
    // The position counts from 1 and comes back in TrainingCell::boom to name the wire that burns.
    link->set("pos", std::to_string(m_ids.size()));
    post(TrainingCell::added, link);
}

void Training2View::removeFixedWireToIdx(int id)
{
    // Without this check the loop would empty the chain in search of an id that is not there and
    // then read the back of an empty vector.
    if (!isHasTouched(id))
        return;
    // The cell gone back to stays in the chain: returning to 2 in 1, 2, 3, 4 drops 4 and then 3,
    // each with its wire. If it is the last one already, nothing happens.
    while (m_ids.back() != id)
    {
        if (!m_fixedWires.empty())
        {
            m_fixedWireNode->removeChild(m_fixedWires.back());
            m_fixedWires.pop_back();
        }
        post(TrainingCell::removed, m_ids.back());
        m_ids.pop_back();
    }
}

void Training2View::removeAllFixedWire()
{
    // The cells are told so that they lose their glow and can be touched again. forgetChain alone
    // is for callers that replace the cells right after.
    post(TrainingCell::allRemoved);
    forgetChain();
}

void Training2View::forgetChain()
{
    // m_fixedWires holds plain pointers to children of m_fixedWireNode, so the two are emptied
    // together.
    m_ids.clear();
    m_fixedWireNode->removeAllChildren();
    m_fixedWires.clear();
}

void Training2View::onGetMsgCellTouchBegan(RefObject* id)
{
    // The old chain goes before startLining is posted. Its removal makes the cells touchable
    // again, which in the other order would undo the limit to one kind.
    if (!m_ids.empty())
        removeAllFixedWire();
    m_isLining = true;
    const int first = numberIn(id);
    post(TrainingCell::startLining, TrainingCell::kindOf(first));
    m_ids.push_back(first);
    ValueDict* link = ValueDict::create();
    link->set("idx", std::to_string(first));
    link->set("pos", "1");
    post(TrainingCell::added, link);
    refreshBlood();
    hideHandAction();
}

void Training2View::onGetMsgCellTouchMoved(RefObject* where)
{
    // A finger may still be moving after a reply has dropped the chain; then there is no last cell
    // to compare with.
    if (m_ids.empty() || !m_isLining)
        return;
    const int id = CCCommonUtils::castDict(where)->getInt("m_idx");
    // Moving over a linked cell shortens the chain to it, a free neighbour of the last cell
    // extends it, and anything else leaves chain and bar as they are.
    if (isHasTouched(id))
    {
        removeFixedWireToIdx(id);
    }
    else if (isLegalNeighbor(id, m_ids.back()))
    {
        m_ids.push_back(id);
        addOneFixedWire();
    }
    else
    {
        return;
    }
    refreshBlood();
}

/** The wire from the exploding cell to the next one burns away. */
void Training2View::onGetMsgCellBoom(RefObject* position)
{
    const int place = numberIn(position);
    if (place < 1)
        return;
    // Wire k - 1 in the list leads from cell k to the next. A chain of four has three wires, so
    // the fourth cell finds none and clears the list. Until then removed wires keep their entries,
    // because erasing one would shift the places of those after it.
    if (place > std::ssize(m_fixedWires))
        m_fixedWires.clear();
    else
        m_fixedWireNode->removeChild(m_fixedWires[place - 1]);
}

// Touches come here after the cells have had them.

bool Training2View::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Taking the touch is what brings ccTouchEnded, where the chest is opened.
    if (hasChest())
        return true;
    noteActivity();
    if (m_isAtking)
        return false;
    m_isTouching = true;
    // A touch beside the cells throws away the chain drawn before. One on a cell has already begun
    // a new chain, which must survive this.
    if (!m_isLining)
    {
        removeAllFixedWire();
        refreshBlood();
    }
    return true;
}

void Training2View::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/)
{
    noteActivity();
}

void Training2View::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!hasChest())
    {
        // Lifting the finger ends the drawing, but m_ids stays, and with it the chain on the board
        // and its preview on the bar.
        m_isTouching = false;
        m_isLining = false;
        noteActivity();
        return;
    }
    Node* area = m_monsterNode->getChildByTag(boxAreaTag);
    if (!area || !isTouchInside(area, touch))
        return;
    request(this, new TrialRwdCmd).waitOnScreen().send();
}

// The hand

void Training2View::onEnterFrame(float /*seconds*/)
{
    constexpr int patience = 4;
    if (serverTime() - m_lastTouchTime >= patience)
        playHandAction();
}

void Training2View::playHandAction()
{
    // The hand appears only while the monster can be fought and the player is doing nothing: no
    // chain, no finger down, no strike under way.
    if (hasChest() || !m_ids.empty() || serverTime() - m_lastTouchTime <= 2 || m_isAtking || m_isLining ||
        m_isTouching || trial()->getMyTrialState() != ActivityController::trialFighting)
        return;
    const std::vector<int> pair = getTwoLegalNeighbor();
    if (pair.empty())
        return;
    // The last run ended faded out, so scale, opacity and place are all set again before the new
    // one.
    m_handSpr->stopAllActions();
    m_handSpr->setScale(0);
    m_handSpr->setPosition(placeOf(pair[0]));
    m_handSpr->setVisible(true);
    m_handSpr->setOpacity(255);
    m_handSpr->runAction(Sequence::create(ScaleTo::create(0.35f, 1.2f), ScaleTo::create(0.21f, 0.8f),
                                          ScaleTo::create(0.21f, 1), DelayTime::create(0.7f),
                                          MoveTo::create(0.84f, placeOf(pair[1])), DelayTime::create(0.07f),
                                          FadeOut::create(1.05f)));
    // The time is set ahead, so without a touch the next showing comes no sooner than 8 after this
    // one, while the actions take 3.43 seconds in all.
    m_lastTouchTime = serverTime() + 4; // while it moves
}

void Training2View::hideHandAction()
{
    m_handSpr->setVisible(false);
}

// Buttons and replies

void Training2View::onClickBufBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isAtking)
        return;
    noteActivity();
    if (trial()->m_freeAtk <= 0)
    {
        m_atkBtn->setEnabled(false);
        m_bufBtn->setEnabled(false);
        return;
    }
    // Gold is asked for only when switching on; switching off is possible at any balance.
    if (!m_isUseBuf && !hasGold(trial()->getBigStrengthGold()))
        return;
    // The flag changes first, because the labels, the harm on the bar and the message to the cells
    // all depend on it.
    m_isUseBuf = !m_isUseBuf;
    refreshBtnState();
    refreshBlood();
    post(m_isUseBuf ? TrainingCell::startUseBuf : TrainingCell::cancelUseBuf);
}

void Training2View::onGetMsgGetAtkData(RefObject* /*harm*/)
{
    // The flag falls before the rebuild, so that touches and renewed data count again. Attacks are
    // offered last, when the board behind the window is up to date.
    m_isAtking = false;
    onGetMsgTrialBuySuc(nullptr);
    offerAttacks();
}

void Training2View::onGetMsgTrialBuySuc(RefObject* /*object*/)
{
    // Chain and flags are reset before the redraw, which reads them for the bar and the button.
    // The cells need no message, as refreshInterface replaces them.
    forgetChain();
    m_isLining = false;
    m_isTouching = false;
    m_isUseBuf = false;
    refreshInterface();
}

/** A strike that is under way brings its own board, and a chain stays on a board that is still right. */
void Training2View::onDataRenewed(RefObject* /*object*/)
{
    if (m_isAtking || m_shown == boardNow())
        return;
    onGetMsgTrialBuySuc(nullptr);
    // If the confirm window is already in front, a second one is not opened over it.
    if (!dynamic_cast<TrainingConfirmView*>(PopupViewController::getInstance()->getCurrentPopupView()))
        offerAttacks();
}

void Training2View::onGetMsgTrialRwdSuc(RefObject* /*object*/)
{
    refreshInterface();
}

void Training2View::onGetMsgTrialRefresh(RefObject* /*object*/)
{
    switch (trial()->getMyTrialState())
    {
    case ActivityController::trialOutOfAttacks:
        offerAttacks();
        break;
    case ActivityController::trialOver:
        // The open popups are closed before the new panel is opened, as it would otherwise be at
        // risk of going with them.
        PopupViewController::getInstance()->removeAllPopupView();
        openPanel(Training1View::create());
        break;
    default:
        refreshInterface();
        break;
    }
}
