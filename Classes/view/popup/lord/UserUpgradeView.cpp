/*
 * Celebrates a new level, shows what it adds and which gifts it brings, and orders those gifts as
 * it closes. init fixes the level once in m_level, and the gains, the gift table and the order all
 * go by it. onEnter starts a chain of playLvAnim, playLvParticle, playGiftAnim and
 * playGiftEndAnim, in which two counters match each firework with its ending. A touch on the view
 * and a finished share both lead to onRewardBtnClick, which sends the order if it is still needed
 * and then closes.
 */
#include "view/popup/lord/UserUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/QuestCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "controller/TalentController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/TableViewCell.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyRewardPic.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int itemReward = 7;
constexpr int markTag = 1000; // of a reward's frame; fireworks count up from it
constexpr int iconTag = 999;

const ValueDict* rowOfLevel(int level)
{
    // Level 1 has the row 100100 and level 6 the row 100105.
    return rowOf(100099 + level);
}

// The table holds totals, so the gain is the difference from the level before: 500 at level 5
// after 420 at level 4 gives "+80". For levels 1 and 2 nothing is subtracted.
std::string gainAt(int level, const char* key)
{
    const int before = level > 2 ? rowOfLevel(level - 1)->getInt(key) : 0;
    return "+" + std::to_string(rowOfLevel(level)->getInt(key) - before);
}

/** Particles "Name_1" to the last, drawn together. Null while there are none. */
ParticleBatchNode* createBatch(const char* format, int count)
{
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    // "Capacity_" with a count of 6 asks for "Capacity_1" to "Capacity_6". A particle that cannot
    // be made is left out and the others still join the batch; without a batch none is made at
    // all.
    for (int i = 1; batch && i <= count; ++i)
        if (Node* particle = ParticleController::createParticle(CCCommonUtils::format("%s%d", format, i)))
        {
            particle->setAnchorPoint({0, 0});
            batch->addChild(particle);
        }
    return batch;
}

void showBatch(Node* holder, ParticleBatchNode* batch)
{
    // Emptied even when there is no new batch, so effects do not pile up when the view is entered
    // again.
    holder->removeAllChildren();
    if (batch)
        holder->addChild(batch);
}

// Views alive at present, counted by constructor and destructor. A number and not a flag, so that
// a second view made before the first is gone keeps isUnderWay true.
int views = 0;
} // namespace

UserUpgradeView* UserUpgradeView::create()
{
    return createWith<UserUpgradeView>(&UserUpgradeView::init);
}

bool UserUpgradeView::isUnderWay()
{
    return views > 0;
}

UserUpgradeView::UserUpgradeView()
{
    ++views;
    loadSheets({104, 502});
    releaseSheetsWith(this, {104});
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &UserUpgradeView::shareSuccess,
                                                                      FBUtilies::feedDialogResult);
}

UserUpgradeView::~UserUpgradeView()
{
    --views;
    // Pairs with the constructor, not with onEnter and onExit, so the share's result is heard for
    // the view's whole life. Left registered, the observer would point to a deleted view.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, FBUtilies::feedDialogResult);
}

bool UserUpgradeView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    TalentController::getInstance()->makeEndowment();
    loadLayout(this, "UserUpgradeView", Director::shared()->getWinSize());
    // A touch inside the view collects the gifts, as the end of a share does. The handler uses
    // neither sender nor event, so null and 0 will do.
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (isTouchInside(this, touch))
                onRewardBtnClick(nullptr, 0);
        });
    m_hatAnimNode->moveBy(0, 40);

    // The next level whose gifts are due, not always the player's present one: with gifts received
    // up to level 7 and the player at 9, this view is for 8.
    m_level = GlobalData::shared()->levelUpRewardLevel + 1;
    showGains(m_level);
    m_fbTxt->setString(localText("107098"));
    showRewards(m_level);
    return true;
}

void UserUpgradeView::showGains(int level)
{
    m_lvLabel->setString(level >= GlobalData::shared()->maxPlayerLevel
                             ? localText("102183")
                             : localText("113185", {std::to_string(level)}));
    m_powLabel->setString(localText("105034"));
    m_powNumLabel->setString(gainAt(level, "power"));
    m_skillLabel->setString(localText("105035"));
    m_skillNumLabel->setString(gainAt(level, "endowment"));
    // Has to come after the texts are set, as it measures one of the labels.
    placeSkillNumber();
}

void UserUpgradeView::placeSkillNumber()
{
    const float left = m_skillLabel->getPositionX();
    float width = m_skillLabel->getContentSize().width;
    if (!isHD())
    {
        // Keeps the two numbers in one column unless the label is too long for that. A label at
        // 100 with a width of 150 needs 270: a power number at 300 leaves this one at 300, while
        // one at 250 moves it out to 270.
        m_skillNumLabel->setPositionX(std::max(m_powNumLabel->getPositionX(), left + width + 20));
        return;
    }
    const std::string language = LocalController::shared()->getLanguageFileName();
    // For a language without a bitmap font a fixed width replaces the measured one. With 165, a
    // label at 50 and a scale of 1, the number lands at 235.
    if (!CCLabelQJ::canBeSupportedWithBmpFont(language))
        width = language == "pt" ? 255 : 165;
    m_skillNumLabel->setPositionX(left + m_skillLabel->getOriginScaleX() * width + 20);
}

void UserUpgradeView::showRewards(int level)
{
    const std::string items = rowOfLevel(level)->getText("level_item");
    LOG_INFO("///i///%s", items.c_str());
    // The ids stand in one text, split at each bar: "201|202" gives two gifts.
    m_rewardIds = CCCommonUtils::splitString(items, "|");
    if (m_rewardIds.empty())
        return;
    LOG_INFO("///n///%s", m_rewardIds.front().c_str());
    m_rewardTable = ListView::in(
        m_rewardlist, byScreen(Size{140, 132}, Size{250, 230}), [this] { return m_rewardIds.size(); },
        [this](int i) { return createRewardCell(i); });
    m_rewardTable->setColumns(byScreen(3, 4));
    m_rewardTable->setTouchPriority(1);
    // The table takes no touches of its own, so a tap on a gift counts as a tap on the view and
    // collects them.
    m_rewardTable->setTouchEnabled(false);
    m_rewardTable->reloadData();

    // Players like to share this one: coming back from there is no new log-in.
    constexpr int sharedLevel = 6;
    // Goes by the player's present level, not by m_level. onExit takes the flag back.
    if (player().level == sharedLevel)
        GlobalData::shared()->externalPageOpen = true;
}

TableViewCell* UserUpgradeView::createRewardCell(int index)
{
    const std::string& id = m_rewardIds[index];
    auto* cell = TableViewCell::create();
    Node* holder = Node::create();
    holder->setPosition(byScreen(Point{70, 70}, Point{120, 130}));
    // playGetRewardAnim finds the icon again through these tags, markTag for the holder in the
    // cell and iconTag inside the holder. Change them in both places together.
    cell->addChild(holder, markTag, markTag);

    NineSprite* frame = CCLoadSprite::createScale9Sprite("icon_kuang.png");
    frame->setContentSize(byScreen(Size{98, 98}, Size{150, 150}));
    holder->addChild(frame);

    CCLabelQJ* name =
        CCLabelQJ::create(CCCommonUtils::getNameById(id), byScreen(16, 35), {byScreen(140.f, 250.f), 0},
                          HorizontalAlignment::center, VerticalAlignment::top);
    name->setAnchorPoint({0.5f, 1});
    name->setColor({249, 244, 225});
    name->setPosition(0, byScreen(-50, -80));
    holder->addChild(name);

    constexpr float iconWidth = 94;
    NineSprite* icon = CCLoadSprite::createScale9Sprite(
        RewardController::getInstance()->getPicByType(itemReward, wholeOf(id)));
    // Shrinks wide icons to 94 and never enlarges narrow ones: a width of 188 gives 0.5, one of 60
    // gives 1. The other screen size takes half as much again, so 0.5 becomes 0.75.
    const float scale = std::min(iconWidth / icon->getContentSize().width, 1.0f);
    icon->setScale(byScreen(scale, scale * 1.5f));
    holder->addChild(icon, iconTag, iconTag);
    // playGetRewardAnim pairs the cell at each place here with the id at the same place in
    // m_rewardIds. That holds as long as every cell is made once and in order.
    m_rewardCells.emplace_back(cell);
    return cell;
}

bool UserUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_lvLabel, m_powLabel, m_powNumLabel, m_skillLabel, m_skillNumLabel, m_rewardlist,
                 m_hatAnimNode, m_LvAnimNode, m_buildBG, m_likeNode, m_fbTxt, m_fbShareBtn);
}

ControlHandler UserUpgradeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onShareBtnClick", &UserUpgradeView::onShareBtnClick);
}

void UserUpgradeView::onEnter()
{
    PopupBaseView::onEnter();
    if (AnimationManager* timelines = getAnimationManager())
        timelines->runAnimationsForSequenceNamed("Default Timeline", 1);
    playLvAnim();
}

void UserUpgradeView::onExit()
{
    // Set by showRewards or by a share; cleared here whichever it was, so it does not outlast the
    // view.
    GlobalData::shared()->externalPageOpen = false;
    // Otherwise the remaining fireworks would stay scheduled for a view that has left the stage.
    unschedule(&UserUpgradeView::playGiftAnim);
    PopupBaseView::onExit();
}

// The celebration

void UserUpgradeView::playLvAnim()
{
    // The scale at which the numbers come to rest. They swing through 1.3, 0.9 and 1.1 times this
    // value and settle after 0.625 seconds, while the particles start at 0.15.
    const float size = byScreen(1, 2);
    for (Node* number :
         {static_cast<Node*>(m_powNumLabel.operator->()), static_cast<Node*>(m_skillNumLabel.operator->())})
        number->runAction(
            Sequence::create(ScaleTo::create(0.125f, 1.3f * size), ScaleTo::create(0.125f, 0.9f * size),
                             ScaleTo::create(0.125f, 1.1f * size), ScaleTo::create(0.25f, size)));
    runAction(Sequence::create(DelayTime::create(0.15f),
                               VoidCallback::create(this, &UserUpgradeView::playLvParticle)));
}

void UserUpgradeView::playLvParticle()
{
    ParticleController::initParticle();
    showBatch(m_LvAnimNode, createBatch("Capacity_", 6));
    playhatParticle();
    SoundController::sharedSound()->playEffects("ui_levelup");
    // Both counters must start from 0 together, before the first firework, since they are turned
    // into the tags that link a start with its end.
    m_startedFireworks = 0;
    m_finishedFireworks = 0;
    unschedule(&UserUpgradeView::playGiftAnim);
    // Five repeats follow the first run, which makes six fireworks 0.2 seconds apart.
    schedule(&UserUpgradeView::playGiftAnim, 0.2f, 5, 0);
}

void UserUpgradeView::playhatParticle()
{
    showBatch(m_hatAnimNode, createBatch("LevelUp_", 7));
}

void UserUpgradeView::playGiftAnim(float /*seconds*/)
{
    ++m_startedFireworks;
    if (ParticleBatchNode* batch = createBatch("Fireworks_", 4))
    {
        const Size window = Director::shared()->getWinSize();
        GlobalData* random = GlobalData::shared();
        batch->setPosition(static_cast<float>(random->getRand(0, static_cast<int>(window.width))),
                           static_cast<float>(random->getRand(0, static_cast<int>(window.height))));
        // Each firework gets its own tag: the third one is 1003, which the third call of
        // playGiftEndAnim looks up.
        addChild(batch, markTag, markTag + m_startedFireworks);
    }
    // The end comes 0.35 seconds after the start, later than the next firework at 0.2, so several
    // overlap and one counter would not do. It is queued even if no batch was made, which keeps
    // both counters in step.
    runAction(Sequence::create(DelayTime::create(0.35f),
                               VoidCallback::create(this, &UserUpgradeView::playGiftEndAnim)));
}

void UserUpgradeView::playGiftEndAnim()
{
    ++m_finishedFireworks;
    // Finds nothing if this firework had no batch; the count has still moved on for the next one.
    if (Node* batch = getChildByTag(markTag + m_finishedFireworks))
        addParticles(batch, {"Fireworks_5"});
}

// The gifts

void UserUpgradeView::onRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_level > GlobalData::shared()->levelUpRewardLevel) // else an earlier order's answer has brought them
    {
        // A level without gifts skips the flight, but its command is sent all the same.
        if (!m_rewardIds.empty())
            playGetRewardAnim();
        (new UserLevelRewardCommand(m_level))->sendAndRelease();
    }
    closeSelf();
}

void UserUpgradeView::playGetRewardAnim()
{
    std::vector<float> delays;
    // One delay for each cell, 0.1 seconds apart. With three cells, 0.1, 0.2 and 0.3 are shuffled
    // below, so the pictures leave in random order but not at the same moment.
    for (size_t i = 1; i <= m_rewardCells.size(); ++i)
        delays.push_back(0.1f * static_cast<float>(i));
    for (int left = static_cast<int>(delays.size()); left > 1; --left)
        std::swap(delays[left - 1], delays[GlobalData::shared()->getRand(0, left)]);
    for (size_t i = 0; i < m_rewardCells.size(); ++i)
    {
        const Node* holder = m_rewardCells[i]->getChildByTag(markTag);
        const Node* icon = holder ? holder->getChildByTag(iconTag) : nullptr;
        if (!icon)
            continue;
        // The icon's position counts from its holder, so it is turned into world coordinates for a
        // flight that starts outside this view's own nodes.
        FlyRewardPic::addFlyRewardAnim(
            "goods", holder->convertToWorldSpace(icon->getPosition()),
            RewardController::getInstance()->getPicByType(itemReward, wholeOf(m_rewardIds[i])), delays[i]);
        SoundController::sharedSound()->playEffects("ui_collect");
    }
}

// Sharing

void UserUpgradeView::onShareBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GlobalData* global = GlobalData::shared();
    const int level = global->playerInfo.level;
    m_fbShareBtn->setEnabled(false);
    global->externalPageOpen = true;

    // These texts stand if there is no "level_up" entry among the share settings; an entry
    // replaces them all.
    std::string name = "Dulm II";
    std::string caption = localText("107088");
    std::string description = localText("107087");
    std::string link, picture, ref, linkDescription;
    const auto config = global->facebookShareConfigs.find("level_up");
    if (config != global->facebookShareConfigs.end() && config->second)
    {
        const ValueDict* share = config->second;
        name = localText(share->getText("name"));
        caption = localText(share->getText("caption"));
        // Kept as the key of the text, while the description is its translation with the level
        // filled in. The key goes to the share log, which so does not vary with the language.
        linkDescription = share->getText("linkDescription");
        description = localText(linkDescription, {std::to_string(level)});
        picture = share->getText("pictureUrl");
        link = share->getText("link");
        ref = share->getText("ref");
    }
    FBUtilies::fbPublishFeedDialog(name, caption, description, link, picture, 1, ref);
    FBUtilies::appEventShareLog(std::to_string(global->playerInfo.serverId), level,
                                FunBuildController::getInstance()->getMainCityLv(), linkDescription);
    FBUtilies::appEventLevelUp(level);
    m_waitInterface.showOn(m_fbShareBtn);
}

// The result in the notice is not read; its arrival alone starts the closing. The short delay lets
// the notice finish before the view goes away.
void UserUpgradeView::shareSuccess(RefObject* /*object*/)
{
    scheduleOnce(&UserUpgradeView::delayClose, 0.12f);
}

void UserUpgradeView::delayClose(float /*seconds*/)
{
    // Taken off before the view closes; onShareBtnClick had put it over the button.
    m_waitInterface.remove();
    onRewardBtnClick(nullptr, 0);
}
