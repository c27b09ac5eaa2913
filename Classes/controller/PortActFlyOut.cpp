/*
 * Shows rewards as pictures that grow in a row on the popup layer, rest, then shrink away into a
 * corner. Plain rewards and item lists become gains and meet in flyGains, where one cover serves
 * the whole row; a battle's loot is built here from the raw records, with a cover for each
 * picture. Both ways use enter for the place and the growth, then run a sequence that removes the
 * cover and, last, the picture itself.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/items/Gain.h"

namespace
{
constexpr int glowOrder = 101;
constexpr int gainOrder = 200;
// Seconds at rest between the two flights. A plain gain lasts 0.5 + 1.25 + 0.5 = 2.25 s; a
// battle's lasts 1 + 1.25 + 1 = 3.25 s, because its fade of 1 s outlasts the growth of 0.5 s.
constexpr float holdTime = 1.25f;

Node* stage()
{
    return SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
}

/** The longer the row, the lower it lies. */
Point placeInRow(int index, int places)
{
    const Size window = Director::shared()->getWinSize();
    // One more gap than places leaves a margin at both ends and keeps the divisor above zero for
    // an empty row. In a window of 640 by 960, three places give x = 160, 320 and 480 and y = 960
    // / 4 / 4 + 150 = 210; a single one gives x = 320 and y = 270.
    const auto gaps = static_cast<float>(places + 1);
    return {std::trunc(window.width / gaps * static_cast<float>(index + 1)),
            std::trunc(window.height / gaps / 4 + 150)};
}

/** The three particle systems whose names begin so, around a gain's picture. */
void addSparks(Node* parent, const std::string& name, int order)
{
    for (const char* number : {"1", "2", "3"})
        if (Node* sparks = ParticleController::createParticle(name + number))
        {
            sparks->setPosition(0, gainPictureY);
            parent->addChild(sparks, order);
        }
}

/** Puts the gain on the stage, too small to see, and gives the action that lets it grow. */
FiniteTimeAction* enter(Node* gain, const Point& place)
{
    gain->setScale(0);
    gain->setPosition(place);
    stage()->addChild(gain, gainOrder);
    SoundController::sharedSound()->playEffects("ui_loteryrwd");
    const float scale = byScreen(1, 1.6f);
    // The gain already stands at its place, so the move covers no distance and only the growth is
    // seen.
    return Spawn::create(EaseBackOut::create(ScaleTo::create(0.5f, scale)),
                         EaseBackOut::create(MoveTo::create(0.5f, place)));
}

FiniteTimeAction* flyToCorner(float duration)
{
    const Point corner(0, std::trunc(Director::shared()->getWinSize().height));
    return Spawn::create(EaseBackIn::create(ScaleTo::create(duration, 0)),
                         EaseBackIn::create(MoveTo::create(duration, corner)));
}

/** A battle tells what it brought, never a total. */
Node* createLoot(const ValueDict* reward)
{
    Node* picture = Node::create();
    const auto add = [picture](Sprite* sprite, int size)
    { picture->addChild(CCCommonUtils::setSpriteMaxSize(sprite, size)); };
    add(CCLoadSprite::createSprite("icon_duilie_bg2.png"), 96);
    const int type = reward->getInt("type");
    if (type != RewardController::goods)
    {
        const int amount = reward->getInt("value");
        const int pictureId = type == RewardController::experience ? -1 : amount;
        add(CCLoadSprite::createSprite(RewardController::getInstance()->getPicByType(type, pictureId)), 96);
        return createGain(picture, amount);
    }
    const ValueDict* item = reward->dict("value");
    // An item that m_toolInfos lacks gets no icon, only the background and its number.
    if (const int id = item->getInt("itemId"); ToolController::getInstance()->m_toolInfos.contains(id))
    {
        const std::string icon = CCCommonUtils::getIcon(std::to_string(id));
        add(CCLoadSprite::createSprite(icon, true, CCLoadSpriteType::goods), 88);
    }
    // With rewardAdd 5 and count 40 the loot shows 5; the count is used only when rewardAdd is
    // absent.
    return createGain(picture, item->getInt("rewardAdd", item->getInt("count")));
}
} // namespace

void PortActController::flyReward(ValueArray* rewards, bool particles, bool battle)
{
    // The choice goes into a new array, so the caller's own keeps all its records; kinds other
    // than the four below do not fly.
    ValueArray* kept = ValueArray::create();
    for (ValueDict* reward : recordsOf(rewards))
    {
        const int type = reward->getInt("type");
        if (type == RewardController::soldiers || type == RewardController::goods ||
            type == RewardController::alliancePoint || type == RewardController::honor)
            kept->add(reward);
    }
    if (battle)
        flyBattleVictoryReward(kept, particles);
    else
        flyToolReward(kept, particles);
}

void PortActController::flyToolReward(ValueArray* rewards, bool particles)
{
    if (rewards)
        flyGains(gainsOf(rewards), rewards->count(), particles);
}

void PortActController::flyItems(const std::vector<std::string>& itemIds, const std::vector<int>& counts,
                                 bool particles)
{
    std::vector<Gain> gains;
    // Stops at the shorter list, while the row is laid out for all ids: three ids with two counts
    // fill the first two of three places.
    for (size_t i = 0; i < itemIds.size() && i < counts.size(); ++i)
        gains.push_back({rowOf(itemIds[i])->getInt("type"), itemIds[i], counts[i]});
    flyGains(gains, static_cast<int>(itemIds.size()), particles);
}

void PortActController::flyGains(const std::vector<Gain>& gains, int places, bool particles)
{
    // Only a gain that has flown takes the cover away again.
    if (gains.empty() || !stage())
        return;
    // One cover for all gains: their sequences are equally long, so it goes when the row has
    // reached the corner.
    Node* cover = addGainCover(stage(), 125);
    if (particles)
    {
        Node* glow = Node::create();
        // The height depends on the number of places alone, so index 0 serves for the whole row.
        // As a child of the cover, the glow goes away with it.
        glow->setPosition(cover->getContentSize().width / 2, placeInRow(0, places).y);
        addSparks(glow, "MallBag_", 0);
        cover->addChild(glow, glowOrder);
    }
    for (int i = 0; i < std::ssize(gains); ++i)
    {
        Node* gain = createGain(gains[i]);
        FiniteTimeAction* grow = enter(gain, placeInRow(i, places));
        // The node ends the sequence when it goes: it goes last.
        gain->runAction(
            Sequence::create(grow, DelayTime::create(holdTime), flyToCorner(0.5f),
                             ObjectCallback::create(this, &PortActController::removeLayerColor, cover),
                             NodeCallback::create(this, &PortActController::aniComplete)));
    }
}

void PortActController::flyBattleVictoryReward(ValueArray* rewards, bool particles)
{
    if (!rewards || !stage())
        return;
    for (int i = 0; i < rewards->count(); ++i)
    {
        Node* cover = addGainCover(stage(), 0);
        Node* loot = createLoot(CCCommonUtils::castDict(rewards->get(i)));
        // The sparks hang on the loot, so they grow, move and shrink with it; the order -1 draws
        // them behind its picture.
        if (particles)
            addSparks(loot, "MallBagUse_", -1);
        FiniteTimeAction* grow = enter(loot, placeInRow(i, rewards->count()));
        loot->runAction(Sequence::create(
            Spawn::create(FadeIn::create(1), grow), DelayTime::create(holdTime), flyToCorner(1),
            ObjectCallback::create(this, &PortActController::removeLayerColor, cover),
            NodeCallback::create(this, &PortActController::aniComplete)));
    }
}

void PortActController::aniComplete(Node* node)
{
    if (node)
        node->removeFromParent();
}

void PortActController::removeLayerColor(RefObject* layer)
{
    // An object that is no node becomes null in the cast, and aniComplete accepts null.
    aniComplete(dynamic_cast<Node*>(layer));
}
