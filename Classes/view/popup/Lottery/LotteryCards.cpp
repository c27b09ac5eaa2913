/*
 * Serves a table of nine cards: it grades prizes, decides which prize lies at which place, and
 * fills the cards and the bubble that describes one. An order is drawn at random once, kept as
 * text in the user defaults, and reused for as long as that text still holds a full order.
 * TableCard looks its parts up by tag when it is built, so its const methods change the nodes and
 * not the struct. Test a TableCard before calling show or the factor methods, since a missing card
 * leaves the parts empty.
 */
#include "view/popup/Lottery/LotteryCards.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Ext/NumberedName.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ParticleController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/BitmapLabel.h"

#include <algorithm>

namespace
{
// On a card's front
constexpr int factorTag = 4;
constexpr int glowTag = 6;

// A null holder gives a null member, so one missing node empties the parts below it instead of
// crashing the lookup.
template <class T>
void take(Bound<T>& member, Node* holder, int tag)
{
    member = holder ? dynamic_cast<T*>(holder->getChildByTag(tag)) : nullptr;
}
} // namespace

int lotteryQuality(const std::string& key)
{
    constexpr int chips = 7;
    constexpr int firstItem = 100;
    const int id = wholeOf(key);
    // Multipliers are settled first, so they get 5 without a table row. Only chips and ids from
    // 100 up read their colour from their row; the remaining ids are plain 4.
    if (LotteryController::isMultiplier(id))
        return 5;
    return id == chips || id >= firstItem ? rowOf(key)->getInt("color") : 4;
}

void addMultiplierGlow(Node* holder)
{
    constexpr float edge = 87;
    const auto add = [holder](const std::string& name, const Point& place, float scaleX, float scaleY)
    {
        ParticleSystem* glow = ParticleController::createParticle(name);
        if (!glow)
            return;
        glow->setPosition(place);
        glow->setScaleX(scaleX);
        glow->setScaleY(scaleY);
        holder->addChild(glow);
    };
    // Two sides, two parts and two directions make eight particle systems. A name that yields no
    // system is skipped and the others are still added.
    for (const float side : {edge, -edge})
    {
        for (const char* part : {"1", "3"})
        {
            add(std::string("UIGlow_UD_") + part, {0, side}, 1.5f, 1);
            add(std::string("UIGlow_LR_") + part, {side, 0}, 1, 1.5f);
        }
    }
}

// The order

CardOrder keptCardOrder(const char* name)
{
    const CardOrder order = numbersOf(UserDefaults::shared()->getText(name), ",");
    // Sorting a copy turns the check into a comparison with 0 to 8, which rejects duplicates, gaps
    // and foreign numbers at once. The size is compared first, so the index below stays in range.
    CardOrder sorted = order;
    std::ranges::sort(sorted);
    for (int place = 0; place < lotteryCards; ++place)
        if (sorted.size() != lotteryCards || sorted[place] != place)
            return {};
    return order;
}

CardOrder cardOrder(const char* name)
{
    CardOrder order = keptCardOrder(name);
    if (!order.empty())
        return order;
    CardOrder left = {0, 1, 2, 3, 4, 5, 6, 7, 8};
    std::string text;
    while (!left.empty())
    {
        // Draws from a range a hundred times as wide and divides it down: with 9 left, 0 to 899
        // becomes an index from 0 to 8. Erasing the drawn place keeps the order free of
        // duplicates.
        const int drawn = CCMathUtils::getRandomInt(0, static_cast<int>(left.size()) * 100 - 1) / 100;
        order.push_back(left[drawn]);
        text += (text.empty() ? "" : ",") + std::to_string(left[drawn]);
        left.erase(left.begin() + drawn);
    }
    UserDefaults::shared()->setText(name, text);
    return order;
}

// A card

TableCard::TableCard(Node* table, int place) : card(table->getChildByTag(place))
{
    if (!card)
        return;
    take(front, card, 1);
    take(icon, front, 1);
    take(amountLabel, front, 2);
    take(iconGround, front, 3);
    take(amountGround, front, 5);
    // The rating lies one level deeper than the other parts, as tag 0 inside the card's child 2.
    take(rating, card->getChildByTag(2), 0);
    take(face, card, 3);
}

void TableCard::show(const std::string& key, const std::string& amount) const
{
    const int quality = lotteryQuality(key);
    icon->removeAllChildren();
    face->setDisplayFrame(CCLoadSprite::loadResource("Lottery_Card1.png"));
    // A multiplier has no icon of its own here; showFactor puts its label over the front and hides
    // the icon.
    if (!LotteryController::isMultiplier(wholeOf(key)))
        icon->setDisplayFrame(
            CCLoadSprite::loadResource(LotteryController::shared()->getLotteryIcon(wholeOf(key))));
    iconGround->setDisplayFrame(CCLoadSprite::loadResource(CCCommonUtils::getToolBgByColor(quality)));
    amountLabel->setString(amount);
    // Qualities count from 0 and the pictures from 1, so quality 4 shows Lottery_rating5.png.
    rating->setDisplayFrame(CCLoadSprite::loadResource(numberedName("Lottery_rating%d.png", quality + 1)));
}

void TableCard::showFactor(const std::string& key, bool glows) const
{
    if (glows)
    {
        Node* glow = Node::create();
        addMultiplierGlow(glow);
        front->addChild(glow, 0, glowTag);
    }
    BitmapLabel* factor = LotteryController::shared()->getLabelBMfont(wholeOf(key));
    factor->setScale(2);
    // The tags are what clearFactor finds the label and the glow by.
    front->addChild(factor, 2, factorTag);
    icon->setVisible(false);
}

void TableCard::clearFactor() const
{
    front->removeChildByTag(factorTag);
    front->removeChildByTag(glowTag);
}

int TableCard::touched(Node* table, Touch* touch)
{
    // Places are tags, so a tag without a card is passed over. Child 0 of a card is the area that
    // counts as touched.
    for (int place = 0; place < table->getChildrenCount(); ++place)
    {
        const Node* card = table->getChildByTag(place);
        Node* area = card ? card->getChildByTag(0) : nullptr;
        if (area && isTouchInside(area, touch))
            return place;
    }
    return -1;
}

// The bubble

void CardBubble::hide() const
{
    node->setVisible(false);
}

void CardBubble::show(const std::vector<std::string>& lines, const Node* card, int place) const
{
    constexpr float width = 295;
    node->setVisible(card && lines.size() >= 2);
    if (!node->isVisible())
        return;
    name->setString(lines[0]);
    description->setString(lines[1]);
    const float text = description->getShownSize().height;
    // The ground is 149 high until the text passes 80, then grows with it: a text of 100 gives
    // 169.
    ground->setPreferredSize({width, std::max(text - 80, 0.f) + 149});
    // Places 2, 5 and 8 form the right column, where the bubble is moved left by its own width.
    const bool isRight = place % 3 == 2;
    node->setPosition(card->getPosition() +
                      Point(isRight ? card->getContentSize().width / 2 - width : 147, 0));
}
