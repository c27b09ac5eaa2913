/*
 * Runs the card game from the open preview over the shuffle to the turning of the cards and back
 * to the wheel. Two tables share the window: m_aniList shows the open and the shuffled cards,
 * m_listNode holds the cells that the player turns. Those cells report through notices, which this
 * view answers with the bubble, flying icons, particles and tutorial hints. The game's state lives
 * in the controller's m_actInfo and the user defaults, so it outlasts the window. Timelines drive
 * the changes: their end callbacks build the next table or open the next window.
 */
#include "view/popup/Lottery/LotteryAct2View.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/command/LotteryCommands.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "view/popup/Lottery/LotteryAct2Cell.h"
#include "view/popup/Lottery/LotteryAct2ShowView.h"
#include "view/popup/Lottery/LotteryActView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace
{
LotteryController* lottery()
{
    return LotteryController::shared();
}

LotteryActInfo& game()
{
    return lottery()->m_actInfo;
}

bool isFinished()
{
    // Counts the turned cards in the shared game state, so the answer turns to false as soon as
    // that list is cleared.
    return game().openedCards.size() >= lotteryCards;
}

void forgetDeal()
{
    UserDefaults* saved = UserDefaults::shared();
    // The order under `savedPreview` is not among these; onPlayClick empties that one when the
    // shuffle starts.
    for (const char* key : {LotteryController::savedPreviewRewards, LotteryController::savedPreviewPositions,
                            LotteryController::savedDeal})
        saved->setText(key, "");
    saved->flush();
}

/** How far the tutorial is. After a multiplier its hint shows at 3 and, the second time, at 5. */
enum Step
{
    // The numbers between have no name. A release adds one, so 4 means that the first hint was
    // closed and 6 that the second was.
    introduction = 0,
    pointsAtCard = 1,
    introduced = 2,
    firstFactor = 3,
    secondFactor = 5
};

int guideStep()
{
    return UserDefaults::shared()->getInt(LotteryAct2Cell::guideStep);
}

void setGuideStep(int step)
{
    UserDefaults::shared()->setInt(LotteryAct2Cell::guideStep, step);
    UserDefaults::shared()->flush();
}

float fromMinusOneToOne()
{
    // lrand48 gives 0 to 2147483647, so the result runs from -1 to 1; 1073741824 gives 0.
    return static_cast<float>(2 * static_cast<double>(lrand48()) / 2147483648.0 - 1);
}

float distance(const Point& from, const Point& to)
{
    return std::hypot(to.x - from.x, to.y - from.y);
}
} // namespace

LotteryAct2View* LotteryAct2View::create()
{
    return createWith<LotteryAct2View>(&LotteryAct2View::init);
}

bool LotteryAct2View::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {11});
    loadLayout(this, "LotteryAct2View");
    setTitleName(localText("111107"));
    stretchToScreen();
    CCCommonUtils::setButtonTitle(m_quitBtn, localText("111108"));
    m_bubble.hide();
    for (const auto& button : {m_quitBtn, m_playBtn, m_askBtn})
        button->setTouchPriority(1);
    hideGuide();

    // A game that is under way skips the preview and starts with the cells, whose turned cards
    // carry their prizes.
    m_isPreview = !game().hasOpenedCards;
    CCCommonUtils::setButtonTitle(m_playBtn, localText(m_isPreview ? "111119" : "111131"));
    showTable(m_isPreview);
    if (m_isPreview)
    {
        initAniNode(faceUp);
        // The tutorial starts in openAniCom, when the cards have faded in.
        playTimeline("FadeIn", &LotteryAct2View::openAniCom);
    }
    else
    {
        initListNode();
        // The button comes back when all cards are turned; see notifyCallBack and onDataRenewed.
        m_playBtn->setVisible(false);
    }
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, LotteryAct2Cell::refresh, &LotteryAct2View::notifyCallBack);
    observeOnStage(this, LotteryAct2Cell::showBubble, &LotteryAct2View::displayDesNode);
    observeOnStage(this, LotteryAct2Cell::explainFactor, &LotteryAct2View::guideBack);
    observeOnStage(this, LotteryAct2Cell::flyPrize, &LotteryAct2View::doListAniAct);
    observeOnStage(this, LotteryAct2Cell::burst, &LotteryAct2View::playParticle);
    observeOnStage(this, LogInData::renewed, &LotteryAct2View::onDataRenewed);
    return true;
}

void LotteryAct2View::stretchToScreen()
{
    const int extra = static_cast<int>(getExtendHeight());
    const float ground = m_bg0->getContentSize().height;
    if (extra > 0 && ground > 0)
    {
        m_bg0->setScaleY((ground + static_cast<float>(extra)) / ground);
        m_bg1->setScaleY((ground + static_cast<float>(extra)) / ground);
        // Whole numbers again: with 100 extra, this node goes down by 75 and m_midNode by 50,
        // while a ground of 850 is stretched to 950.
        m_superNode->moveBy(0, -static_cast<float>(3 * extra / 4));
    }
    m_midNode->moveBy(0, -static_cast<float>(extra / 2));
}

bool LotteryAct2View::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_aniList, m_superNode, m_midNode, m_particleNode, m_particleNode2,
                 m_listAniNode, m_infoTTF, m_infoTTF1, m_askBtn, m_quitBtn, m_playBtn, m_viewBtn, m_bg0,
                 m_bg1)
        .as("m_desNode", m_bubble.node)
        .as("m_desName", m_bubble.name)
        .as("m_desLabel", m_bubble.description)
        .as("m_desBg", m_bubble.ground)
        .MEMBERS(m_guideNode0, m_guideTTF0, m_guideBg, m_guideSp0, m_guideSp1, m_guideNode2, m_insideGuide,
                 m_guideTTF, m_guideArrow);
}

ControlHandler LotteryAct2View::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onQuitSuperModeClick", &LotteryAct2View::onQuitSuperModeClick)
        .does("onAskClick", &LotteryAct2View::onAskClick)
        .does("onPlayClick", &LotteryAct2View::onPlayClick)
        .does("onViewClick", &LotteryAct2View::onViewClick);
}

void LotteryAct2View::onEnter()
{
    PopupBaseView::onEnter();
    // Done on each entry, since the diamonds may have changed while the view was off the stage.
    initDiamondTTF();
}

void LotteryAct2View::onExit()
{
    // A finished deal is dropped when the window leaves, so that its nine cards do not count as
    // turned in the next one.
    if (isFinished())
    {
        game().openedCards.clear();
        forgetDeal();
    }
    // Cancels particle removals that are still pending.
    unscheduleAllSelectors();
    PopupBaseView::onExit();
}

// The cards

void LotteryAct2View::showTable(bool isOpen)
{
    m_aniList->setVisible(isOpen);
    m_listNode->setVisible(!isOpen);
}

void LotteryAct2View::initAniNode(Faces faces)
{
    // Prize number `index` goes to place `order[index]`; the places are the tags of the cards.
    const CardOrder order = cardOrder(LotteryController::savedPreview);
    for (int index = 0; index < lotteryCards; ++index)
    {
        LOG_INFO("random pos [%d], index [%d]", order[index], index);
        const TableCard card(m_aniList, order[index]);
        if (!card)
            continue;
        std::vector<std::string> prize;
        lottery()->getRewardInfo(index, prize);
        // A prize without a type stays face down even when the table is to be open.
        const bool isOpen = faces == faceUp && !prize[0].empty();
        card.clearFactor();
        card.front->setVisible(isOpen);
        if (!isOpen)
        {
            card.face->setDisplayFrame(CCLoadSprite::loadResource("Lottery_Card2.png"));
            continue;
        }
        const bool isFactor = LotteryController::isMultiplier(wholeOf(prize[0]));
        card.show(prize[0], prize[1]);
        card.icon->setVisible(true);
        // A multiplier shows its factor in place of an amount.
        card.amountLabel->setVisible(!isFactor);
        card.amountGround->setVisible(!isFactor);
        if (isFactor)
            card.showFactor(prize[0], true);
        LotteryController::addCountInfo(card.icon, prize[0]);
    }
}

void LotteryAct2View::initListNode()
{
    const float scale = byScreen(1, 2.1f);
    for (int place = 0; place < lotteryCards; ++place)
    {
        std::vector<std::string> card;
        lottery()->getReward2Map(place, card);
        LotteryAct2Cell* cell = LotteryAct2Cell::create(card[0], place, card[1]);
        // Three columns, 207 apart, and three rows, 217 apart, before scaling: place 5 is column 2
        // and row 1, so it lies at 207, -60.
        cell->setPosition(static_cast<float>(place % 3 * 207 - 207) * scale,
                          static_cast<float>(157 - place / 3 * 217) * scale);
        cell->setScale(scale);
        // The place becomes the tag by which setDesNode finds the cell again.
        m_listNode->addChild(cell, 0, place);
    }
}

void LotteryAct2View::initDiamondTTF()
{
    m_infoTTF->setString("");
    m_infoTTF1->setString(CC_CMDITOA(GlobalData::shared()->resourceInfo.diamond));
}

/** The cards look for themselves. */
void LotteryAct2View::onDataRenewed(RefObject* /*object*/)
{
    initDiamondTTF();
    // During the preview the button starts the shuffle and must stay visible; afterwards it waits
    // for the last card.
    if (!m_isPreview)
        m_playBtn->setVisible(isFinished());
}

void LotteryAct2View::setDesNode(int place, bool fromPreview)
{
    if (place < 0)
    {
        m_bubble.hide();
        return;
    }
    std::vector<std::string> lines;
    if (!fromPreview)
    {
        // On the cells, the place itself is the key. In the preview below, the order has to be
        // searched for the prize that lies there.
        lottery()->getItemDes(place, lines, false);
    }
    else
    {
        const CardOrder order = keptCardOrder(LotteryController::savedPreview);
        if (const auto card = std::ranges::find(order, place); card != order.end())
            lottery()->getItemDes(static_cast<int>(card - order.begin()), lines, true);
    }
    const Node* cards = fromPreview ? m_aniList : m_listNode;
    m_bubble.show(lines, cards->getChildByTag(place), place);
    m_bubble.node->setZOrder(m_listNode->getChildrenCount());
}

void LotteryAct2View::displayDesNode(RefObject* place)
{
    // A notice without a place gives -1, which hides the bubble.
    setDesNode(numberIn(place, -1), false);
}

// Shuffling

void LotteryAct2View::onPlayClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // After the preview the same button leaves the game, which is why its title changes below.
    if (!m_isPreview)
    {
        onQuitSuperModeClick(nullptr, 0);
        return;
    }
    // Set before the animation, so that touches no longer describe the open cards.
    m_isPreview = false;
    // Emptied before playAnimation, because laying the cards face down asks cardOrder for this key
    // once more.
    UserDefaults::shared()->setText(LotteryController::savedPreview, "");
    UserDefaults::shared()->flush();
    SoundController::sharedSound()->playEffects("ui_shuffle");
    playAnimation();
    CCCommonUtils::setButtonTitle(m_playBtn, localText("111131"));
    m_playBtn->setVisible(false);
}

void LotteryAct2View::playAnimation()
{
    // Set as soon as the shuffle starts, before a card is turned: while it stands, reopening the
    // window leads to the cells and not to a second preview.
    game().hasOpenedCards = true;
    showTable(true);
    initAniNode(faceDown);
    scheduleOnce(&LotteryAct2View::removeParticle, 0.667f);
    playTimeline("Shuffle", &LotteryAct2View::animationComplete);
}

/** The cards fly apart. */
void LotteryAct2View::removeParticle(float /*seconds*/)
{
    // Adds particles, whatever its name says; animationComplete takes them away.
    addParticles(m_particleNode, "ScienceOut_", 8);
}

void LotteryAct2View::animationComplete()
{
    m_particleNode->removeAllChildren();
    // The cells are built while their table is still hidden, and showTable swaps the two at the
    // end.
    initListNode();
    playTimeline("1", nullptr);
    showTable(false);
}

// A card was turned

void LotteryAct2View::doListAniAct(RefObject* prize)
{
    constexpr int mostIcons = 10;
    const ValueDict* flight = CCCommonUtils::castDict(prize);
    const int count = flight->getInt("itemCnt");
    // Icons of an earlier prize that are still flying are cut off here.
    m_listAniNode->removeAllChildren();
    if (isHD())
        m_listAniNode->setScale(1.6f);
    // The cards of the hidden table still mark the places, so they give the start of the flight.
    const Node* card = m_aniList->getChildByTag(flight->getInt("dataId"));
    if (!card)
        return;

    const Point start = card->getPosition();
    const Point end =
        m_listAniNode->convertToNodeSpace(m_superNode->convertToWorldSpace(m_viewBtn->getPosition()));
    // One icon does not scatter and passes through the origin. Two spread by up to 90 each way,
    // three by 180, four or more by 270.
    const float spread = static_cast<float>(std::min(count - 1, 3)) * 90;
    const std::string icon = lottery()->getLotteryIcon(flight->getInt("itemId"));
    // An amount of 250 still makes ten icons; an amount of 0 makes none.
    for (int i = 0; i < std::min(count, mostIcons); ++i)
    {
        const Point scattered(fromMinusOneToOne() * spread, fromMinusOneToOne() * spread);
        Sprite* sprite = CCLoadSprite::createSprite(icon);
        sprite->setPosition(start);
        // Times follow from distances, so the speed stays the same: 1800 a second outwards and
        // 2200 on the way home, where 1100 takes half a second.
        const float home = distance(end, scattered) / 2200;
        sprite->runAction(Sequence::create(
            MoveTo::create(distance(start, scattered) / 1800, scattered), DelayTime::create(0.8f),
            Spawn::create(MoveTo::create(home, end), ScaleTo::create(home, 0.5f)), RemoveSelf::create()));
        m_listAniNode->addChild(sprite);
    }
}

void LotteryAct2View::playParticle(RefObject* place)
{
    const Node* card = place ? m_aniList->getChildByTag(numberIn(place)) : nullptr;
    if (!card)
        return;
    // The card's position belongs to m_aniList, so it goes through world space into that of
    // m_midNode.
    m_particleNode2->setPosition(
        m_midNode->convertToNodeSpace(m_aniList->convertToWorldSpace(card->getPosition())));
    const auto add = [this](const std::string& name, float scale)
    {
        ParticleSystem* particles = ParticleController::createParticle(name);
        // A particle that cannot be made is left out, and the others still play.
        if (!particles)
            return;
        particles->setScale(scale);
        m_particleNode2->addChild(particles);
    };
    for (int part = 1; part <= 8; ++part)
        add("Synthesis_" + std::to_string(part), 3.5f);
    add("LevelUp_1", 1);
    add("LevelUp_7", 1);
    scheduleOnce(&LotteryAct2View::removeParticle2, 0.8f);
}

void LotteryAct2View::removeParticle2(float /*seconds*/)
{
    // Empties the whole node, not just the burst that asked for it.
    m_particleNode2->removeAllChildren();
}

// Back to the wheel

void LotteryAct2View::onQuitSuperModeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::show(localText("111109"), VoidCallback::create(this, &LotteryAct2View::yesDialogBack));
}

void LotteryAct2View::yesDialogBack()
{
    (new LotteryCanCelCmd())->sendAndRelease();
    // The local state changes at once, without waiting for an answer to the command.
    game().type = LotteryActInfo::wheel;
    game().openedCards.clear();
    game().openedRewardKeys.clear();
    forgetDeal();
    // Takes the way of a notice, but with "0", which leads back to the wheel.
    notifyCallBack(BoxedText::create("0"));
}

void LotteryAct2View::notifyCallBack(RefObject* text)
{
    const std::string wish = textIn(text);
    // "1" comes after a change on the cards and refreshes the display; texts other than "1" and
    // "0" have no effect.
    if (wish == "1")
    {
        initDiamondTTF();
        m_playBtn->setVisible(isFinished());
    }
    if (wish != "0")
        return;
    // The fade plays on m_aniList, so its cards are filled again before that table is shown.
    initAniNode(faceUp);
    showTable(true);
    playTimeline("FadeOut", &LotteryAct2View::closeAniCom);
}

void LotteryAct2View::closeAniCom()
{
    // Holds the view, so that closing it does not destroy the object while this method still runs.
    const CCSafeObject<LotteryAct2View> alive = this;
    closeSelf();
    openPanel(LotteryActView::create(true));
}

// Help

void LotteryAct2View::onAskClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text =
        localText("111120") + "\n\n" + localText("111114") + "\n\n" + localText("111115");
    openPopup(TipsView::create(text, 0));
}

void LotteryAct2View::onViewClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(LotteryAct2ShowView::create());
}

void LotteryAct2View::setButtonsEnabled(bool enabled)
{
    m_quitBtn->setEnabled(enabled);
    m_askBtn->setEnabled(enabled);
    m_playBtn->setEnabled(enabled);
}

bool LotteryAct2View::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const int step = guideStep();
    if (step == introduction || step == firstFactor || step == secondFactor)
    {
        // While a text of the tutorial is open, a tap may do nothing but close it.
        // ccTouchCancelled enables the buttons again.
        setButtonsEnabled(false);
        return true;
    }
    // After the shuffle the cells take their own touches and send `showBubble`.
    const int place = m_isPreview ? TableCard::touched(m_aniList, touch) : -1;
    if (place >= 0)
    {
        setDesNode(place, true);
        return true;
    }
    if (step != pointsAtCard)
        return false;
    // The play button stays enabled at this step, so the player can start the shuffle.
    m_quitBtn->setEnabled(false);
    m_askBtn->setEnabled(false);
    return true;
}

void LotteryAct2View::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Read once, so that setGuideStep below does not change the decisions of this release.
    const int step = guideStep();
    if (step == introduction)
    {
        m_guideNode0->setVisible(false);
        m_guideSp0->setVisible(false);
        m_guideSp1->setVisible(true);
        playTimeline("Guide1", nullptr);
    }
    else if (step == pointsAtCard || step == firstFactor || step == secondFactor)
    {
        hideGuide();
    }
    if (step == pointsAtCard)
        playTimeline("Default", nullptr);
    // Steps 0, 1, 3 and 5 move on by one; 2, 4 and 6 stay.
    if (step <= pointsAtCard || step == firstFactor || step == secondFactor)
        setGuideStep(step + 1);
    // Every release ends like a cancelled touch: buttons on, bubble gone.
    ccTouchCancelled(nullptr, nullptr);
}

void LotteryAct2View::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    setButtonsEnabled(true);
    m_bubble.hide();
}

void LotteryAct2View::hideGuide()
{
    m_guideNode0->setVisible(false);
    m_guideNode2->setVisible(false);
    m_guideSp0->setVisible(false);
    m_guideSp1->setVisible(false);
}

void LotteryAct2View::openAniCom()
{
    if (guideStep() == introduction)
    {
        hideGuide();
        m_guideNode0->setVisible(true);
        m_guideTTF0->setString(localText("111127"));
        const float text = m_guideTTF0->getShownSize().height;
        // The box grows with text higher than 140: a height of 200 gives 60 more, so 390 by 245 or
        // 780 by 320. Shorter text keeps the base size.
        const float more = std::max(std::trunc(text - 140), 0.f);
        m_guideBg->setContentSize(byScreen(Size(390, more + 185), Size(780, more + 260)));
        const Size screen = Director::shared()->getVisibleSize();
        LayerColor* shade = LayerColor::create({0, 0, 0, 100}, screen.width, screen.height);
        shade->setPosition(-screen.width / 2, -screen.height / 2 - 30);
        // The negative order draws the shade beneath the guide's parts with a higher one.
        m_guideNode0->addChild(shade, -10);
    }
    playTimeline("Default", nullptr);
}

void LotteryAct2View::guideBack(RefObject* place)
{
    if (!place)
        return;
    struct Hint
    {
        float y;
        float arrowY;
        bool flipX;
        bool flipY;
    };
    // One entry for each place, row by row: a row shares its heights, and its last column is the
    // one without flipY.
    constexpr Hint hints[lotteryCards] = {
        {-30, 80, false, true},    {-30, 80, false, true},    {-30, 80, false, false},
        {-260, -150, false, true}, {-260, -150, false, true}, {-260, -150, false, false},
        {-40, -150, true, true},   {-40, -150, true, true},   {-40, -150, true, false},
    };
    // A place outside the table would read past the hints, so it is moved to the nearest end.
    const int card = std::clamp(numberIn(place), 0, lotteryCards - 1);
    const Hint& hint = hints[card];
    hideGuide();
    m_guideNode2->setVisible(true);
    m_guideTTF->setString(localText("111115"));
    m_insideGuide->setPosition(0, hint.y);
    // The columns 0, 1 and 2 give -140, 0 and 140.
    m_guideArrow->setPosition(static_cast<float>(card % 3 * 140 - 140), hint.arrowY);
    m_guideArrow->setFlipX(hint.flipX);
    m_guideArrow->setFlipY(hint.flipY);
    // The second hint needs a closed first one: step 4 becomes 5, other steps become 3. The next
    // release then adds one.
    setGuideStep(guideStep() == firstFactor + 1 ? secondFactor : firstFactor);
}
