/*
 * Shows how a battle ended, lays out its rewards in a grid and passes them on when it leaves.
 * `init` fills the layout, registers the notice with the `PopupViewController` and keeps both
 * reward areas hidden. `setData` then finds the rewards by `m_mailId`, which must be set by then,
 * and `showRewards` places them. `removeSelf` hands the same list to the `PortActController`
 * before the notice goes. While the notice is on stage, a flag in `GlobalData` tells so.
 */
#include "view/guiExt/FightVictory.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailMonsterInfo.h"
#include "model/StoredMails.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
// Kinds of rewards that are shown in their own way
constexpr int experience = 6;
constexpr int item = 7;
constexpr int captive = 20;

// The grid of rewards
constexpr int columns = 4;
constexpr int rowHeight = 160;
constexpr int frameSize = 102;
// The distance from one column to the next, gap included: 140 or 160, depending on the screen.
int columnWidth()
{
    return frameSize + byScreen(38, 58);
}

// Null if there is no list or its first entry is of another type.
template <class Entry>
Entry* firstOf(ValueArray* list)
{
    return list ? dynamic_cast<Entry*>(list->first()) : nullptr;
}
} // namespace

FightVictory* FightVictory::create(const std::string& content, float /*duration*/, float verticalOffset,
                                   bool /*initFlag*/, bool victory)
{
    return createWith<FightVictory>(&FightVictory::init, content, verticalOffset, victory);
}

bool FightVictory::init(const std::string& content, float verticalOffset, bool victory)
{
    CCBLoadFile("fightvictory", this, this);
    for (const auto* label : {&m_contentText1, &m_contentText2})
        (*label)->setString(content);
    for (const auto* label : {&m_titleTxt1, &m_titleTxt2})
        (*label)->setString(localText("105519"));
    m_rewardTips->setString(localText("114131"));
    useGoodsSheet();

    m_victoryNode->setVisible(victory);
    m_failNode->setVisible(!victory);
    if (!victory)
    {
        m_contentText1->setColor({122, 120, 87});
        m_titleTxt1->setColor({107, 68, 42});
    }
    const Point emblem = victory ? m_victorySprite->getPosition() : m_failSprite->getPosition();
    addParticles(this, victory ? "shengli_" : "shibai_", 3, emblem);
    placeAtTouch(verticalOffset);
    PopupViewController::getInstance()->addPopFightVictory(this);
    m_haveRewardNode->setVisible(false);
    m_noRewardNode->setVisible(false);
    return true;
}

bool FightVictory::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_contentText1, m_contentText2, m_titleTxt1, m_titleTxt2, m_touchNode, m_victorySprite,
                 m_failSprite, m_rewardNode, m_victoryNode, m_failNode, m_haveRewardNode, m_noRewardNode,
                 m_rewardTips, m_captured);
}

void FightVictory::onEnter()
{
    PassingNotice::onEnter();
    GlobalData::shared()->victoryNoticeShown = true;
}

void FightVictory::onExit()
{
    GlobalData::shared()->victoryNoticeShown = false;
    PassingNotice::onExit();
}

// The rewards

void FightVictory::setData(const std::string& huntUid)
{
    if (m_mailId == std::to_string(MailType::monsterHunt))
    {
        // If no such hunt is stored, both reward areas stay hidden as `init` left them.
        if (const MailMonsterInfo* hunt = storedHunt(huntUid))
            showRewards(hunt->rewardList);
        return;
    }
    if (m_mailId == std::to_string(MailType::clearedFog))
    {
        refreshClearDense();
        // A stored mail without a usable first entry leaves both areas hidden, too. If there is no
        // such mail at all, control falls through to the call at the end, which shows the area for
        // no rewards.
        if (auto* mail = dynamic_cast<MailClearDenseCellFogInfo*>(storedMailOfType(MailType::clearedFog)))
        {
            if (auto* fog = firstOf<DenseFogInfo>(mail->getFogList()))
                showRewards(fog->getNormalReward());
            return;
        }
    }
    showRewards(nullptr);
}

void FightVictory::refreshClearDense()
{
    m_captured->setDisplayFrame(CCLoadSprite::loadResource("com1001_clearup.png"));
}

void FightVictory::showRewards(ValueArray* rewards)
{
    // The list is kept for `removeSelf`. A null list and an empty one differ: null shows the area
    // for no rewards, while an empty list shows neither area.
    m_rewards = rewards;
    const int count = rewards ? rewards->count() : 0;
    m_haveRewardNode->setVisible(count > 0);
    m_noRewardNode->setVisible(!rewards);
    if (!rewards)
        return;

    // Centres the first row around 0. With columns of 140, three rewards stand at -140, 0 and 140.
    // With five, the row is full and starts at -210; the fifth goes to -210 again, 160 lower, so
    // later rows are aligned to the left edge and not centred.
    const int left = -columnWidth() / 2 * (std::min(count, columns) - 1);
    bool hasCaptive = false;
    for (int i = 0; i < count; ++i)
    {
        ValueDict* reward = CCCommonUtils::castDict(rewards->get(i));
        hasCaptive = hasCaptive || reward->getInt("type") == captive;
        addReward(reward, static_cast<float>(left + i % columns * columnWidth()),
                  static_cast<float>(-(i / columns) * rowHeight));
    }
    // One captive among the rewards is enough to put this picture in place of the victory emblem.
    m_captured->setVisible(hasCaptive);
    m_victorySprite->setVisible(!hasCaptive);
}

void FightVictory::addReward(ValueDict* reward, float x, float y)
{
    const auto addPicture = [&](const std::string& frame, int size)
    {
        Sprite* picture = CCLoadSprite::createSprite(frame);
        CCCommonUtils::setSpriteMaxSize(picture, size);
        picture->setPosition(x, y - 9);
        m_rewardNode->addChild(picture);
    };
    auto* rewards = RewardController::getInstance();
    const int type = reward->getInt("type");
    // For kinds other than items "value" is a plain number and serves as id and amount alike. For
    // an item it is a dictionary, and both are read anew below.
    int id = reward->getInt("value");
    int amount = id;
    // The frame is added first so that the icon is drawn over it.
    addPicture("icon_kuang.png", frameSize);
    if (type == item)
    {
        ValueDict* goods = reward->dict("value");
        id = goods->getInt("itemId");
        // What was added goes before the total: with "rewardAdd" 5 and "count" 20 the text is
        // "+5"; without "rewardAdd" it is "+20".
        amount = goods->getInt("rewardAdd", goods->getInt("count"));
        Node* icon = Node::create();
        icon->setPosition(x, y - 9);
        m_rewardNode->addChild(icon);
        CCCommonUtils::createGoodsIcon(id, icon, {88, 88});
    }
    else
    {
        if (type == captive)
            addPicture(CCCommonUtils::getToolBgByColor(2), 88);
        // For experience the number is an amount and not an id, so -1 is passed in its place.
        addPicture(rewards->getPicByType(type, type == experience ? -1 : id), 96);
    }
    // The frame reaches down to y - 9 - 51 = y - 60. The name and the amount stand below it, 24
    // apart, and clear of the next row's frame, which begins at y - 118.
    addText(rewards->getNameByType(type, id), {181, 156, 122}, x, y - 73.6f);
    addText("+" + CC_CMDITOA(amount), {0, 255, 18}, x, y - 97.6f);
}

void FightVictory::addText(const std::string& text, const Color3B& color, float x, float y)
{
    CCLabelQJ* label = CCLabelQJ::create(text, byScreen(21.f, 42.f));
    // A font of 42 at half scale looks as large as one of 21.
    label->setScale(byScreen(1, 0.5f));
    label->setColor(color);
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition(x, y);
    m_rewardNode->addChild(label);
    fitLabelWidth(label, static_cast<float>(columnWidth() - 8));
    // Keeps the text from being stretched: its width may be scaled down further than its height,
    // but not the other way round.
    label->setScaleX(std::min(label->getScaleX(), label->getScaleY()));
}

// Coming and going

void FightVictory::show()
{
    unfold(3);
}

void FightVictory::removeSelf(RefObject* /*object*/)
{
    // `removeFromParent` may give up the last reference, yet the notice is still passed to the
    // controller after it.
    const KeepAlive keepAlive(this);
    if (m_rewards && m_rewards->count() > 0)
        PortActController::getInstance()->flyReward(m_rewards, true, true);
    removeFromParent();
    PopupViewController::getInstance()->removePopFightVictory(this);
}

void FightVictory::removeAllSelf(RefObject* /*object*/)
{
    removeSelf(nullptr);
}
