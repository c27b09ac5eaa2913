/*
 * Keeps the state of the lottery in step with the server: the wheel's sectors, the cards of a
 * deal, the opened ones and the prices. Log-in data fills m_actInfo first; after that the replies
 * to spins and card turns change it, and both hand the prizes on to the reward and equipment
 * controllers. A spin that hits the chest starts a deal and switches the mode to cards, and the
 * ninth opened card switches it back to the wheel. The order of a deal is also kept in the user
 * defaults, so that the cards lie in the same places after the next log-in.
 */
#include "controller/LotteryController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "controller/EquipmentController.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/Lottery/LotteryActView.h"

#include <algorithm>

namespace
{
using Card = LotteryActInfo::Card;
using Texts = std::vector<std::string>;

OnlyOne<LotteryController> instance;

constexpr int cardsInDeal = 9;

// Places in a stored card. A card with exactly three fields is open but not yet shown; a fourth
// field marks it as shown.
enum CardField
{
    keyField,
    amountField,
    stepField,
    shownField
};

/** Empty where the server has left it out. */
std::string fieldOf(const Texts& fields, size_t index)
{
    return index < fields.size() ? fields[index] : "";
}

// Steps are stored from 0 and given out from 1, which leaves 0 free to mean a card that is not
// open.
int stepOf(const Card& card)
{
    return wholeOf(fieldOf(card, stepField)) + 1;
}

// Appends two texts in every case, so callers may read both without checking. A missing, empty or
// "0" amount becomes "1".
void appendCard(const std::map<int, Card>& cards, int place, Texts& out)
{
    const auto found = cards.find(place);
    const Card card = found == cards.end() ? Card() : found->second;
    const std::string amount = fieldOf(card, amountField);
    out.push_back(fieldOf(card, keyField));
    out.push_back(amount.empty() || amount == "0" ? "1" : amount);
}

// What was previewed belongs to the former deal, so it is wiped together with the change of the
// cards.
void saveDeal(const std::string& cards)
{
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(LotteryController::savedPreview, "");
    saved->setText(LotteryController::savedPreviewRewards, "");
    saved->setText(LotteryController::savedPreviewPositions, "");
    saved->setText(LotteryController::savedDeal, cards);
    saved->flush();
}

/** A log-in tells the deal in any order; the player keeps the one that he saw. Gaps are empty texts. */
Texts inKnownOrder(const std::string& cards)
{
    const Texts dealt = CCCommonUtils::splitString(cards, "|");
    const std::string saved = UserDefaults::shared()->getText(LotteryController::savedDeal);
    if (saved.empty())
    {
        saveDeal(cards);
        return dealt;
    }

    Texts unmatched = CCCommonUtils::splitString(saved, "|");
    Texts ordered(unmatched.size());
    for (const std::string& card : dealt)
    {
        // Each match is cleared below, so that equal cards take different places. With "a|b|a"
        // saved and "a|a|b" dealt, the first "a" goes to 0, the second to 2 and "b" to 1, which
        // restores "a|b|a".
        const auto known = std::ranges::find(unmatched, card);
        if (known == unmatched.end())
        {
            // A card that the saved deal lacks means that this is another deal, so the server's
            // order is taken and saved instead.
            saveDeal(cards);
            return dealt;
        }
        ordered[known - unmatched.begin()] = card;
        known->clear();
    }
    return ordered;
}

struct Prize
{
    std::string key;
    int amount = 1;
};

/** Of an entry of a reward list. */
Prize prizeOf(const ValueDict* reward)
{
    const int type = reward->getInt("type");
    // For goods the value is a dictionary with the item's id and the number added; for other types
    // the type itself is the key and the value is the amount.
    if (type != RewardController::goods)
        return {std::to_string(type), reward->getInt("value")};
    const ValueDict* item = reward->dict("value");
    return {item->getText("itemId"), item->getInt("rewardAdd")};
}

void give(ValueDict* reward)
{
    ValueArray* list = ValueArray::create();
    list->add(reward);
    GCMRewardController::getInstance()->retReward2(list, false);
}

/** Gives what a card holds. */
Prize takeCard(ValueDict* reward)
{
    // A multiplier gives the player nothing by itself; only its key is reported, with the amount
    // of 1 from Prize.
    if (LotteryController::isMultiplier(reward->getInt("rewardId")))
        return {reward->getText("rewardId")};
    if (reward->getInt("type") != RewardController::equip)
    {
        const Prize prize = prizeOf(reward);
        give(reward);
        return prize;
    }
    ValueArray* pieces = reward->getArray("value");
    if (!pieces || pieces->count() == 0)
        return {};
    // Pieces of equipment come as a list: the first names the whole card and the number of pieces
    // is the amount.
    const Prize prize = {CCCommonUtils::castDict(pieces->first())->getText("itemId"), pieces->count()};
    EquipmentController::getInstance()->addEquip(pieces);
    return prize;
}
} // namespace

LotteryController* LotteryController::shared()
{
    return instance.get([] { return new LotteryController; });
}

void LotteryController::purge()
{
    instance.end();
}

// Log-in data

void LotteryController::parseLotteryData(ValueDict* block)
{
    if (!m_wheelRewards)
        m_wheelRewards = ValueArray::create();
    // Everything is emptied before the block is checked, so an empty block leaves no sectors or
    // cards of an earlier log-in. The array is cleared and not replaced, so those who hold it see
    // the new sectors.
    m_wheelRewards->clear();
    m_actInfo.hasOpenedCards = true;
    m_actInfo.openedCards.clear();
    m_actInfo.cardLayout.clear();
    m_actInfo.openedRewardKeys.clear();
    if (!block || block->count() == 0)
    {
        LOG_INFO("lotteryDataError");
        return;
    }

    const int mode = block->getInt("type");
    m_actInfo.type = mode != 0 ? mode : LotteryActInfo::wheel;
    m_actInfo.times1 = block->getInt("times1");
    m_actInfo.times2 = block->getInt("times2");
    setUpdateTime(block->getDouble("updatetime"));
    LOG_INFO("normal:%s,super:%s,updateTime:%s", block->getText("normal").c_str(),
             block->getText("super").c_str(), block->getText("updatetime").c_str());

    readWheel(block->getText("normal"));
    const Texts layout = inKnownOrder(block->getText("lotteryInfo"));
    for (size_t i = 0; i < layout.size(); ++i)
    {
        const Texts fields = CCCommonUtils::splitString(layout[i], ":");
        // A gap is skipped but still uses up its index, so the cards after it keep their places.
        if (!fields.empty())
            setRewardInfo(static_cast<int>(i), {fields[keyField], fieldOf(fields, amountField)});
    }
    readOpenedCards(block->getText("rewards"));
}

void LotteryController::readWheel(const std::string& sectors)
{
    for (const std::string& sector : CCCommonUtils::splitString(sectors, "|"))
        m_wheelRewards->add(sector);
    if (m_wheelRewards->count() <= 8)
        return;
    // The places are those in the finished wheel, so the inserts must run in ascending order. Nine
    // sectors s0 to s8 become s0 s1 C s2 s3 C s4 s5 s6 C s7 s8, where C is a chest.
    for (const int place : {2, 5, 9})
        m_wheelRewards->insert(place, BoxedText::create("100:1"));
}

/** Each is "key:amount:position", in the order of opening. */
void LotteryController::readOpenedCards(const std::string& cards)
{
    const Texts shown =
        CCCommonUtils::splitString(UserDefaults::shared()->getText(savedPreviewPositions), ",");
    int step = 0;
    for (const std::string& entry : CCCommonUtils::splitString(cards, "|"))
    {
        const Texts fields = CCCommonUtils::splitString(entry, ":");
        // The server's third field is the position. In the stored card that place holds the step,
        // which is counted here from the order of the entries.
        const std::string position = fieldOf(fields, 2);
        Card card = {fieldOf(fields, keyField), fieldOf(fields, amountField), std::to_string(step++)};
        if (std::ranges::find(shown, position) != shown.end())
            card.emplace_back("1");
        m_actInfo.openedRewardKeys.push_back(card[keyField]);
        m_actInfo.openedCards[wholeOf(position)] = card;
    }
    m_actInfo.hasOpenedCards = !cards.empty();
}

void LotteryController::parseLotteryData2(ValueDict* config)
{
    m_spinCost = config->dict("lottery_cost")->getInt("k1");
    const ValueDict* prices = config->dict("lottery_cost2");
    // The same dictionary also holds k10 and k11, which are rates, so the count is capped at nine.
    // Prices k1 to k9 go to the keys 0 to 8.
    for (int i = 0; i < std::min(prices->count(), cardsInDeal); ++i)
        m_cardPrices[i] = prices->getInt("k" + std::to_string(i + 1));
    m_rate = static_cast<float>(prices->getDouble("k10"));
    m_rate2 = static_cast<float>(prices->getDouble("k11"));
}

// The wheel

bool LotteryController::isFirstTime()
{
    // The stored time is in milliseconds and is passed on in seconds.
    return !isToday(getUpdateTime() / 1000);
}

int LotteryController::getLotteryCost1()
{
    return isFirstTime() ? 0 : m_spinCost;
}

void LotteryController::lotteryActCmdBack(RefObject* params)
{
    const ValueDict* reply = CCCommonUtils::castDict(params);
    m_actInfo.type = LotteryActInfo::wheel;
    // The time is taken over before the error check, so it counts even if the reply carries an
    // error code.
    if (reply->has("updatetime"))
    {
        // Must be asked before the new time is set, since that changes the answer.
        const bool wasFree = isFirstTime();
        setUpdateTime(reply->getDouble("updatetime"));
        if (wasFree)
            post(dailyReward);
    }
    if (!reply->getText("errorCode").empty() || reply->count() == 0)
        return;

    ValueDict* rewards = reply->dict("rewards");
    const int rewardId = rewards->getInt("rewardId");
    // 0 marks a plain reward that lies in this dictionary itself, the chest starts a deal, and
    // other ids bring a list of items, of which only the last is shown in the hint.
    if (rewardId == 0)
    {
        give(rewards);
        showPrize(rewards->getInt("type"), rewards->getInt("value"));
    }
    else if (rewardId == chest)
    {
        deal(reply->getText("lottery"));
    }
    else if (ValueArray* items = rewards->getArray("items"); items && items->count() > 0)
    {
        GCMRewardController::getInstance()->retReward2(items, false);
        const Prize last = prizeOf(CCCommonUtils::castDict(items->last()));
        showPrize(wholeOf(last.key), last.amount);
    }
}

/** The wheel's window shows its prizes itself. */
void LotteryController::showPrize(int rewardKey, int amount)
{
    if (dynamic_cast<LotteryActView*>(PopupViewController::getInstance()->getCurrentPopupView()))
        return;
    CCCommonUtils::flyHintWithDefault(getIcon(std::to_string(rewardKey)), "",
                                      localText("104913", {getLotteryName(rewardKey, amount)}));
}

void LotteryController::deal(const std::string& cards)
{
    m_actInfo.openedRewardKeys.clear();
    m_actInfo.openedCards.clear(); // one of the last deal may have come late
    int index = 0;
    for (const std::string& card : CCCommonUtils::splitString(cards, "|"))
        setRewardInfo(index++, CCCommonUtils::splitString(card, ":"));
    m_actInfo.type = LotteryActInfo::cards;
    m_actInfo.hasOpenedCards = false;
    // Replaces the saved order, so the next log-in is matched against this deal.
    saveDeal(cards);
}

// The cards

int LotteryController::getLotteryCost2()
{
    if (m_cardPrices.empty())
        return 0;
    // The number of open cards picks the price: with three open it is entry 3, read from k4.
    // Beyond the last entry the last price stays.
    return m_cardPrices[static_cast<int>(std::min(m_actInfo.openedCards.size(), m_cardPrices.size() - 1))];
}

void LotteryController::setRewardInfo(int index, Card entry)
{
    m_actInfo.cardLayout[index] = std::move(entry);
}

void LotteryController::getRewardInfo(int index, std::vector<std::string>& out)
{
    appendCard(m_actInfo.cardLayout, index, out);
}

void LotteryController::setReward2Map(int position, Card entry)
{
    m_actInfo.openedCards[position] = std::move(entry);
    // The count is of different positions; setting the same one again replaces its card and does
    // not bring the end nearer.
    if (m_actInfo.openedCards.size() < cardsInDeal)
        return;
    // The cards stay until their window closes.
    m_actInfo.type = LotteryActInfo::wheel;
    m_actInfo.openedRewardKeys.clear();
}

void LotteryController::getReward2Map(int position, std::vector<std::string>& out)
{
    appendCard(m_actInfo.openedCards, position, out);
}

int LotteryController::getStepByPos(int position)
{
    const auto card = m_actInfo.openedCards.find(position);
    return card == m_actInfo.openedCards.end() ? 0 : stepOf(card->second);
}

bool LotteryController::getStep(const std::string& rewardKey, const std::string& amount,
                                std::vector<int>& out)
{
    for (auto& [position, card] : m_actInfo.openedCards)
    {
        // Cards that were already shown have a fourth field and are passed over, so two equal
        // cards are found one after the other.
        if (card.size() != shownField || card[keyField] != rewardKey || card[amountField] != amount)
            continue;
        card.emplace_back("1");
        out.push_back(position);
        out.push_back(stepOf(card));
        return true;
    }
    return false;
}

bool LotteryController::isMultiReward(const std::string& rewardKey)
{
    // The maximum keeps the unsigned subtraction from wrapping when no card is open. The check
    // against the list's size then gives false if there are no keys, as after the ninth card.
    const size_t last = std::max<size_t>(m_actInfo.openedCards.size(), 1) - 1;
    return last < m_actInfo.openedRewardKeys.size() && m_actInfo.openedRewardKeys[last] == rewardKey;
}

void LotteryController::lotteryAct2CmdBack(RefObject* params)
{
    const ValueDict* reply = CCCommonUtils::castDict(params);
    ValueDict* rewards = reply->dict("rewards");
    if (!reply->getText("errorCode").empty() || rewards->getInt("rewardId") == 0)
        return;

    // A card is remembered as it was dealt, without the multiplier that went before it.
    const int multiple = std::max(rewards->getInt("multiple"), 1);
    const Prize prize = takeCard(rewards);
    // Goes before setReward2Map, which empties this list on the ninth card; added afterwards, the
    // key would be left over in the next state.
    m_actInfo.openedRewardKeys.push_back(prize.key);
    // The size is read before the card is added, so the first card gets step 0.
    setReward2Map(reply->getInt("position"), {prize.key, std::to_string(prize.amount / multiple),
                                              std::to_string(m_actInfo.openedCards.size())});
}
