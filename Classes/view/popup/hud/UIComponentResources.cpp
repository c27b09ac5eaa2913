/*
 * Writes the player's figures into their labels and lets changes of the resources float beside
 * them. updateResStatus redraws the figures and then remembers the four basic resources, so
 * onCityResoureceUpdate has to compare with the remembered ones before it calls that method.
 * setUserData chooses between writing the power at once and counting up to it, and asks for the
 * next level when the experience overflows. The rest shows effects and tips, some of them after a
 * wait.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Net/command/QuestCommands.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/text/SystemLabel.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/flyAddExp.h"
#include "scene/cropscene/flyAddPower.h"
#include "view/popup/hud/UIComponentGold.h"
#include "view/popup/hud/UIComponentLongJing.h"

#include <algorithm>

// The player's figures

static constexpr int expEffectTag = 100000;
static constexpr int powerEffectTag = 100001;
/** The server may take its time; more questions would not hurry it. */
static constexpr int mostLevelUpRequests = 4;

void UIComponent::updateGold(int gold)
{
    player().gold = gold;
    updateResStatus();
}

void UIComponent::updateLongJing(int crystal)
{
    player().crystal = crystal;
    updateResStatus();
}

void UIComponent::refreshLevel()
{
    const GlobalData* data = GlobalData::shared();
    const int level = data->playerInfo.level;
    const int most = data->maxPlayerLevel; // 0 before the log-in data are there
    // Below the top level the number is shown, at the top a text: level 30 of 30 gives the text,
    // level 30 with a top of 0 still the number.
    const std::string text = level < most || most == 0 ? CC_ITOA(level) : localText("102183");
    if (m_level->getString() != text)
        m_levelUpRequests = 0; // the next level is asked for anew
    m_level->setString(text);
}

void UIComponent::updateResStatus()
{
    const GlobalData* data = GlobalData::shared();
    const ResourceInfo& resources = data->resourceInfo;
    refreshLevel();
    m_gold->setString(CC_CMDITOA(data->playerInfo.gold));
    if (m_goldCounter)
        m_goldCounter->setGoldValue(data->playerInfo.gold);
    if (m_longJingCounter)
        m_longJingCounter->setGoldValue(data->playerInfo.crystal);
    m_wood->setString(CC_ITOA_K(static_cast<long>(resources.wood)));
    m_iron->setString(CC_ITOA_K(static_cast<long>(resources.iron)));
    m_food->setString(CC_ITOA_K(static_cast<long>(resources.food)));
    m_stone->setString(CC_ITOA_K(static_cast<long>(resources.stone)));
    m_dragonGold->setString(CC_ITOA_K(static_cast<long>(resources.dragonGold)));
    m_dragonFood->setString(CC_ITOA_K(static_cast<long>(resources.dragonFood)));
    // Makes the figures shown now the base of the next comparison. A call of updateResStatus
    // between a change and its floatChange would therefore swallow the change.
    setOldResource();
}

// Remembers only the resources that float; the dragon resources are not among them.
void UIComponent::setOldResource()
{
    const ResourceInfo& resources = GlobalData::shared()->resourceInfo;
    m_oldWood = resources.wood;
    m_oldIron = resources.iron;
    m_oldFood = resources.food;
    m_oldStone = resources.stone;
}

void UIComponent::setUserData()
{
    refreshLevel();
    refreshVIPStatus(0.F);

    // Starts from what the label shows. Its commas have to go before it can be read as a number:
    // 12,500 becomes 12500.
    std::string shown = m_power->getString();
    std::erase(shown, ',');
    player().powerAfterUpdate = player().getTotalPower();
    const double total = player().powerAfterUpdate;
    // With nothing shown yet, or without a gain, the total is written at once: from 12,500 to
    // 12,300 it jumps, to 12,800 it counts.
    if (integerOf(shown) == 0 || total <= player().powerBeforeUpdate)
    {
        m_isPowerAni = false;
        unschedule(&UIComponent::playPowerAni); // it would go on from below
        // Stopping the pulses also drops the callback that would clear m_isPowerAni, and may leave
        // the label enlarged; hence the flag above and the scale below.
        m_power->stopAllActions();
        m_power->setScale(1);
        m_power->setString(CC_CMDITOAL(static_cast<long>(std::max(total, 0.0))));
        player().powerBeforeUpdate = total;
    }
    else if (!m_isPowerAni)
    {
        controllerPowerAni();
    }

    if (!m_expTimer)
    {
        m_expTimer = ProgressTimer::create(CCLoadSprite::createSprite("UI_UserExp_Bar.png"));
        m_expTimer->setRotation(-45);
        m_expBarNode->addChild(m_expTimer);
        if (m_topDecNode && m_topDecNode->getParent())
            m_topDecNode->setZOrder(100);
    }
    // Without a maximum the bar is full, which also avoids a division by 0. 150 of 200 gives 75
    // per cent, and more than the maximum stays at 100.
    const float share = player().maxExp > 0 ? static_cast<float>(player().exp) / player().maxExp : 1;
    m_expTimer->setPercentage(100 * std::min(share, 1.F));
    // Experience equal to the maximum is not enough. Requests stop after four, until refreshLevel
    // sees a new text and sets the counter back to 0.
    if (player().exp > player().maxExp && m_levelUpRequests < mostLevelUpRequests)
    {
        ++m_levelUpRequests;
        (new UserLevelCommand())->sendAndRelease();
    }
}

void UIComponent::onCityResoureceUpdate(RefObject* object)
{
    // A boxed bool asks for a quiet redraw; null or another object lets the changes float.
    if (!dynamic_cast<BoxedBool*>(object))
    {
        const ResourceInfo& now = GlobalData::shared()->resourceInfo;
        const FunBuildController* builds = FunBuildController::getInstance();
        // Indexes of storageLimits, which start at 1 and put food before wood.
        enum Store
        {
            food = 1,
            wood,
            iron,
            stone
        };
        setFoodColor();
        floatChange(now.wood - m_oldWood, builds->m_woodMade, now.storageLimits[wood] - now.wood, m_wood);
        floatChange(now.food - m_oldFood, builds->m_foodMade, now.storageLimits[food] - now.food, m_food);
        floatChange(now.iron - m_oldIron, builds->m_ironMade, now.storageLimits[iron] - now.iron, m_iron);
        floatChange(now.stone - m_oldStone, builds->m_stoneMade, now.storageLimits[stone] - now.stone,
                    m_stone);
    }
    updateResStatus();
}

/** A gain that found no room tells that the storage is full. */
void UIComponent::floatChange(int change, int made, int room, Node* label)
{
    if ((change == 0 && made == 0) || !m_UserNode->isVisible() || !label || !label->getParent())
        return;
    const bool isLoss = change < 0;
    std::string text = (isLoss ? "" : "+") + std::to_string(change);
    if (change == 0 && room <= 0)
        text = localText("102286");
    // Only the x follows the label; the height is fixed, at 0 for a loss, which falls, and at -30
    // for the rest, which rise.
    const Point place = label->getParent()->convertToWorldSpace(label->getPosition());
    CCCommonUtils::flyUiResText(text, m_flyTextNode,
                                {m_flyTextNode->convertToNodeSpace(place).x, isLoss ? 0.F : -30.F},
                                isLoss ? Color3B(255, 0, 0) : Color3B(0, 255, 0),
                                isLoss ? FloatingTypeEnum::fall : FloatingTypeEnum::shortRise, 20);
}

void UIComponent::onUpdateStamine(RefObject* /*object*/)
{
    const auto most = static_cast<float>(GlobalData::shared()->worldConfig.staminaMax);
    const auto now = static_cast<float>(WorldController::getInstance()->currentStamina);
    // 30 of 120 gives 0.25. A value beyond the maximum fills the bar, and a maximum of 0 leaves it
    // empty.
    m_stamineBar->setScaleX(most > 0 ? std::clamp(now / most, 0.F, 1.F) : 0);
}

void UIComponent::updateEquipTips(RefObject* /*object*/)
{
    const bool show = EquipmentController::getInstance()->isShowEquipTips(-1);
    if (show)
        LOG_INFO("ShowEquipTips(-1)");
    m_equipGlowNode->setVisible(show);
}

// What flies up from a finished building

void UIComponent::flyAddExpEffect(RefObject* /*object*/)
{
    const auto fly = [&](CCAniNode* effect, int tag)
    {
        if (!effect)
            return;
        effect->setPosition(Director::shared()->getWinCentre());
        effect->playTimeline("FadeIn");
        addChild(effect, 0, tag);
    };
    // Kind 1 shows the experience, 2 the power, 3 both; another kind shows nothing.
    if (m_flyEffectKind == 1 || m_flyEffectKind == 3)
        fly(FlyAddExp::create(), expEffectTag);
    if (m_flyEffectKind == 2 || m_flyEffectKind == 3)
        fly(FlyAddPower::create(), powerEffectTag);
}

void UIComponent::removeFlyEffect(RefObject* /*object*/)
{
    for (const int tag : {expEffectTag, powerEffectTag})
        if (getChildByTag(tag))
            removeChildByTag(tag);
}

// Tips that come later

void UIComponent::showCommonTips(RefObject* object)
{
    ValueDict* tip = CCCommonUtils::castDict(object);
    Node* clock = Node::create();
    clock->setUserObject(tip); // keeps it
    addChild(clock);
    // The clock holds the dictionary for as long as the callback needs it, and goes only after the
    // callback has run.
    clock->runAction(Sequence::create(DelayTime::create(static_cast<float>(tip->getDouble("delayTime"))),
                                      NodeDataCallback::create(this, &UIComponent::showCommonHintTips, tip),
                                      RemoveSelf::create()));
}

void UIComponent::showCommonHintTips(Node* /*node*/, void* data)
{
    auto* tip = static_cast<ValueDict*>(data);
    if (tip->getText("type") != "ghostType")
        return;
    const std::string id = tip->getText("itemId");
    const int count = tip->getInt("num");
    // The second number in the text comes from the last two digits of the id: 107003 gives 3 + 1 =
    // 4.
    CCCommonUtils::flyHint(
        "item788.png", localText("7100088"),
        localText("7100089", {std::to_string(count), std::to_string(integerOf(id) % 100 + 1)}), 3, 0, false,
        0.3F, "", 1);
    GlobalData* game = GlobalData::shared();
    const auto soldiers = game->armyMap.find(id);
    // An id missing from the army map has had its hint by now, but adds no power.
    if (soldiers == game->armyMap.end())
        return;
    // 20 soldiers of 5 power each add 100. This has to come before the count, which reads the
    // total as it starts.
    game->playerInfo.armyPower += count * soldiers->second.power;
    controllerPowerAni();
}

void UIComponent::updateNewChatNews(int /*count*/) {}
