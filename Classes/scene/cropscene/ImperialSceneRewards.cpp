/*
 * Shows the rewards of a claimed quest as a row of cards and then sends the resources on their
 * way. The rewards are first copied to m_taskRewards, cards are built and animated from that copy,
 * and a timer one second later walks the same copy again. Both passes work out places from index
 * and count, so the list must not change between them. Cards remove themselves through a callback
 * at the end of their animation.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QuestInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

#include <cmath>
#include <cstdlib>
#include <utility>

// A claimed quest's rewards rise over the city, and the lord's harvest skill is shown.

namespace
{
// These two types are treated apart: they fly to the corner, and their pictures do not come from
// the table below.
constexpr int experience = 6;
constexpr int item = 7;
constexpr int pictureSize = 96;
constexpr int itemSize = 88;

constexpr const char* pictures[] = {
    "task_zytb1.png", "task_zytb2.png", "task_zytb3.png", "task_zytb4.png", "", "task_zytb5.png"}; // by type

// An item keeps a dictionary under "value" where other types keep the plain number. In that
// dictionary "rewardAdd" wins over "num" when both are there.
int amountOf(const ValueDict* reward)
{
    if (reward->getInt("type") != item)
        return reward->getInt("value");
    const ValueDict* goods = reward->dict("value");
    return goods->getInt(goods->has("rewardAdd") ? "rewardAdd" : "num");
}

Sprite* pictureOf(const ValueDict* reward)
{
    const int type = reward->getInt("type");
    if (type == item)
    {
        const std::string icon = CCCommonUtils::getIcon(reward->dict("value")->getText("id"));
        return CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(icon, true, CCLoadSpriteType::goods), itemSize);
    }
    // The range is tested before the table is read. Type 5 gives the last picture, type 4 has an
    // empty entry and type 6 lies past the end, so those two ask RewardController instead.
    const bool isResource = type >= 0 && type < static_cast<int>(std::size(pictures)) && *pictures[type];
    const std::string picture = isResource ? pictures[type]
                                           : RewardController::getInstance()->getPicByType(
                                                 type, type == experience ? -1 : reward->getInt("value"));
    return CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), pictureSize);
}

// Children are added from back to front: particles, then the framed picture, then the amount, so
// the number stays readable on top.
Node* makeCard(const ValueDict* reward)
{
    Node* card = Node::create();
    card->setAnchorPoint({0.5f, 0.5f});
    addParticles(card, "MallBagUse_", 3);
    Node* picture = Node::create();
    picture->setAnchorPoint({0.5f, 0.5f});
    // The background goes in before the reward's own picture, which would otherwise be covered.
    picture->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("icon_duilie_bg2.png"), pictureSize));
    picture->addChild(pictureOf(reward));
    card->addChild(picture);
    CCLabelQJ* amount = CCLabelQJ::create("+" + std::to_string(amountOf(reward)), "pve_fnt_title.fnt");
    amount->setFontSize(byScreen(18, 48));
    if (isHD())
        amount->setScale(0.5f);
    amount->setAnchorPoint({0.5f, 0.5f});
    amount->setPosition(-10, -35);
    card->addChild(amount);
    return card;
}

/** Side by side across the screen. */
Point placeOf(int index, int count)
{
    const Size window = Director::shared()->getWinSize();
    return {std::trunc(window.width / static_cast<float>(count + 1) * static_cast<float>(index + 1)),
            std::trunc(window.height / 4)};
}
} // namespace

void ImperialScene::onFlyOutPutByTask(RefObject* /*unused*/)
{
    const UIComponent* hud = UIComponent::getInstance();
    const QuestInfo* quest = hud ? hud->m_claimedQuest.getObject() : nullptr;
    // Leaving here keeps the former m_taskRewards untouched and starts no timer.
    if (!quest || !quest->reward)
        return;
    // The server's next word about the quest empties its own list.
    m_taskRewards = ValueArray::create();
    for (RefObject* reward : *quest->reward.getObject())
        m_taskRewards->add(reward);
    // The numbers need the font of the signs, whatever the language.
    const bool lacksFont =
        !CCLabelQJ::canBeSupportedWithBmpFont(LocalController::shared()->getLanguageFileName());
    // Must be on before makeCard creates the labels, and is put back after the loop only if it was
    // changed here, so other labels keep the language's own setting.
    if (lacksFont)
        CCLabelQJ::enableBmFont(true);

    Layer* holder = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    const float height = Director::shared()->getWinSize().height;
    const int count = m_taskRewards->count();
    for (int i = 0; i < count; ++i)
    {
        const auto* reward = CCCommonUtils::castDict(m_taskRewards->get(i));
        const int type = reward->getInt("type");
        Node* card = makeCard(reward);
        card->setPosition(placeOf(i, count));
        // Starts at nothing, so that the first action can make the card grow.
        card->setScale(0);
        holder->addChild(card, 200);
        SoundController::sharedSound()->playEffects("ui_loteryrwd");

        // Receives the card it ran on. An action belongs to one node, so a new callback is made
        // for each card.
        auto* end = NodeCallback::create(this, &ImperialScene::aniComplete);
        if (type == experience || type == item) // to the player's portrait
        {
            const float large = byScreen(1, 1.6f);
            // A Spawn lasts as long as its longest part: the card has shrunk to nothing after 0.4
            // seconds but the move takes 1, so aniComplete comes after 0.3 + 1 + 0.2 + 0.3 + 1 =
            // 2.8 seconds. The target (0, height) is the upper left corner.
            card->runAction(Sequence::create(
                Spawn::create(ScaleTo::create(0.3f, large), FadeIn::create(0.3f)), DelayTime::create(1),
                ScaleTo::create(0.2f, 1.1f), ScaleTo::create(0.3f, 0.8f),
                Spawn::create(ScaleTo::create(0.4f, 0), MoveTo::create(1, {0, height})), end));
        }
        else
        {
            card->runAction(Sequence::create(Spawn::create(ScaleTo::create(0.3f, 1), FadeIn::create(0.3f)),
                                             DelayTime::create(1), ScaleTo::create(0.2f, 1.1f),
                                             ScaleTo::create(0.4f, 0), FadeOut::create(1), end));
        }
    }
    if (lacksFont)
        CCLabelQJ::enableBmFont(false);
    // At one second the cards are still in their pause, which runs from 0.3 to 1.3 seconds, so the
    // resources set off while the cards can be seen.
    scheduleOnce(&ImperialScene::delayFlyOutPut, 1);
}

// Index and count are those used for the cards, so each resource starts from its own card's place,
// moved by a fixed offset. With a height of 1136 the y value is 284 + 100 - 1136 = -752. Without a
// list the count is 0 and nothing is sent.
void ImperialScene::delayFlyOutPut(float /*unused*/)
{
    const int count = m_taskRewards ? m_taskRewards->count() : 0;
    const float height = Director::shared()->getWinSize().height;
    for (int i = 0; i < count; ++i)
        sendTaskResource(CCCommonUtils::castDict(m_taskRewards->get(i))->getInt("type"),
                         placeOf(i, count) + Point(-50, 100 - std::trunc(height)));
}

void ImperialScene::aniComplete(Node* card)
{
    card->removeFromParent();
}
