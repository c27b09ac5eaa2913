/*
 * Lays the prizes of the deal open on a table and marks those already won with the turn in which
 * they came. The layout is loaded first, since the cards and the touches rely on its bound nodes.
 * The places of won prizes are read from the user defaults, completed while the cards are filled
 * and then written back, so the next opening can use them. Holding a card shows its description,
 * and letting go outside the ground closes the window.
 */
#include "view/popup/Lottery/LotteryAct2ShowView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr int notWon = -1;

/** Where on the table each prize of the deal was turned, or `notWon`. */
std::vector<int> wonPlaces()
{
    std::vector<int> places =
        numbersOf(UserDefaults::shared()->getText(LotteryController::savedPreviewPositions), ",");
    // A list too short for the table is dropped whole, so that there is an entry to index for each
    // prize.
    if (places.size() < lotteryCards)
        places.assign(lotteryCards, notWon);
    return places;
}

/** As which card it was won, from 1; at most 0 when it was not. Remembers its place. */
int stepOf(const std::vector<std::string>& prize, int& place)
{
    LotteryController* lottery = LotteryController::shared();
    // A known place leads straight to its step. Otherwise the controller searches by prize and
    // fills `found` with the place, then the step.
    if (place != notWon)
        return lottery->getStepByPos(place);
    std::vector<int> found;
    if (!lottery->getStep(prize[0], prize[1], found))
        return notWon;
    // The reference points into the caller's list, which initAniNode saves afterwards.
    place = found[0];
    return found[1];
}

/** Shows a sign of the card, with this text. */
void showSign(const Node* card, int tag, const std::string& text)
{
    Node* sign = card->getChildByTag(tag);
    auto* label = sign ? dynamic_cast<CCLabelQJ*>(sign->getChildByTag(1)) : nullptr;
    // Without a label at tag 1 the sign is left as it was.
    if (!label)
        return;
    sign->setVisible(true);
    label->setString(text);
}
} // namespace

LotteryAct2ShowView* LotteryAct2ShowView::create()
{
    return createWith<LotteryAct2ShowView>(&LotteryAct2ShowView::init);
}

bool LotteryAct2ShowView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "LotteryAct2ShowView", Director::shared()->getWinSize());
    // The halving is done in whole numbers: an extra height of 101 moves the node by 50.
    m_midNode->moveBy(0, static_cast<float>(static_cast<int>(getExtendHeight()) / 2));
    m_titleTTF->setString(localText("111121"));
    m_bubble.hide();
    initAniNode();
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool LotteryAct2ShowView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_aniList, m_midNode)
        .as("m_desNode", m_bubble.node)
        .as("m_desName", m_bubble.name)
        .as("m_desLabel", m_bubble.description)
        .as("m_desBg", m_bubble.ground)
        .MEMBERS(m_titleTTF, m_bg);
}

void LotteryAct2ShowView::initAniNode()
{
    constexpr int wonTag = 4;
    constexpr int stepTag = 5;
    const CardOrder order = cardOrder(LotteryController::savedPreviewRewards);
    std::vector<int> places = wonPlaces();
    for (int index = 0; index < lotteryCards; ++index)
    {
        // `order[index]` is the place where prize number `index` lies, whereas `places` is sorted
        // by prize.
        const TableCard card(m_aniList, order[index]);
        if (!card)
            continue;
        std::vector<std::string> prize;
        LotteryController::shared()->getRewardInfo(index, prize);
        card.clearFactor();
        card.front->setVisible(!prize[0].empty());
        if (prize[0].empty())
            continue;
        card.show(prize[0], prize[1]);
        CCCommonUtils::setSpriteMaxSize(card.icon, 140);
        // stepOf may fill in `places[index]` here; steps of 0 and below get no signs.
        if (const int step = stepOf(prize, places[index]); step > 0)
        {
            showSign(card.card, wonTag, localText("101312"));
            showSign(card.card, stepTag, localText("111130", {CC_ITOA(step)}));
        }
        if (LotteryController::isMultiplier(wholeOf(prize[0])))
            card.showFactor(prize[0], false);
        LotteryController::addCountInfo(card.icon, prize[0]);
    }

    std::string text;
    for (int index = 0; index < lotteryCards; ++index)
        text += (index > 0 ? "," : "") + std::to_string(places[index]);
    UserDefaults::shared()->setText(LotteryController::savedPreviewPositions, text);
    UserDefaults::shared()->flush();
}

void LotteryAct2ShowView::setDesNode(int place)
{
    std::vector<std::string> lines;
    const CardOrder order = keptCardOrder(LotteryController::savedPreviewRewards);
    // The order leads from prize to place, so this looks backwards: if `order[2]` is 7, touching
    // place 7 describes prize 2. For -1 the lines stay empty.
    if (const auto card = std::ranges::find(order, place); place >= 0 && card != order.end())
        LotteryController::shared()->getItemDes(static_cast<int>(card - order.begin()), lines, true);
    m_bubble.show(lines, m_aniList->getChildByTag(place), place);
}

bool LotteryAct2ShowView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchIndex = TableCard::touched(m_aniList, touch);
    // A touch on the bare ground is not claimed. One outside is, so that its release can close the
    // window.
    if (m_touchIndex < 0)
        return !isTouchInside(m_bg, touch);
    setDesNode(m_touchIndex);
    return true;
}

void LotteryAct2ShowView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Where the finger is lifted decides: a touch that began on a card closes the window, too, if
    // it ends outside.
    if (!isTouchInside(m_bg, touch))
        closeSelf();
    else
        ccTouchCancelled(touch, nullptr);
}

void LotteryAct2ShowView::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_touchIndex = -1;
    setDesNode(m_touchIndex);
}
