/*
 * Shows the achievements as a scrolling list with one row per series, and lets the player claim
 * finished ones. AchieveNodeView holds only the series keys; each row looks its data up in
 * AchievementController through info(), so the controller stays the one source. Its change events
 * lead to refreshView, which renews the keys and reloads the list. In a row, ccTouchBegan notes
 * whether the touch lies in the list, and onRewardClick relies on that before it sends a claim.
 * The claim's wait sign goes when setData or claimFailed runs.
 */
#include "view/popup/achievement/AchieveNodeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AchievementController.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

namespace
{
// The star sprites carry the tags 0 to 4 under m_starNode. The glow holder is their sibling, so
// its tag 5 must stay outside that range.
constexpr int stars = 5;
constexpr int glowTag = 5;
// The two reward slots under m_top2Node are tagged 11 and 12, in the order of the rewards.
constexpr int firstSlotTag = 11;
constexpr int firstLevelText = 137054; // those of the other levels follow

AchievementController* achievements()
{
    return AchievementController::getInstance();
}

/** Players may show their friends how far they have come in these. */
void share(const AchievementInfo& info)
{
    const auto id = integerOf(info.id);
    // The bounds are inclusive: 9218 still gives medal2 and 9219 gives medal3. An id outside 9213
    // to 9228 has no medal, and nothing is posted.
    const char* medal = id >= 9213 && id <= 9218   ? "medal2"
                        : id >= 9219 && id <= 9223 ? "medal3"
                        : id >= 9224 && id <= 9228 ? "medal4"
                                                   : nullptr;
    if (!medal)
        return;
    // The words are told apart by their place alone: medal, level, then para1.
    ValueArray* words = ValueArray::create();
    words->add(medal);
    words->add(CC_ITOA(info.level));
    words->add(CCCommonUtils::getPropById(info.id, "para1"));
    ActivityController::getInstance()->facebookPostMethod("achievement", words);
}
} // namespace

// The list

AchieveNodeView* AchieveNodeView::create()
{
    return createWith<AchieveNodeView>(&AchieveNodeView::init);
}

bool AchieveNodeView::init()
{
    useSheets(this, {305});
    // The height beyond the base layout, in whole units. With the base of 1136, a window 1200 high
    // gives 64 and a container of 704; a lower window gives a negative number and a shorter
    // container.
    const float extra = std::trunc(Director::shared()->getWinSize().height - byScreen(1136.f, 2048.f));
    setContentSize(byScreen(Size(640, 660), Size(1536, 1350)));
    m_containerNode = Node::create();
    m_containerNode->setAnchorPoint({0, 1});
    m_containerNode->setContentSize(byScreen(Size(640, extra + 640), Size(1536, extra + 1685)));
    if (isHD())
    {
        setAnchorPoint({0.5f, 0.5f});
        // 1350 is this view's own height on HD. As the container is anchored at its top left, its
        // top meets the view's top and any extra height grows downwards.
        m_containerNode->setPosition(0, 1350);
    }
    addChild(m_containerNode);
    // Both callbacks read m_seriesKeys when the list asks, so the keys must be up to date before
    // reloadData. The row size must agree with rowHeight in refreshView.
    m_tableView = ListView::in(
        m_containerNode, byScreen(Size(640, 350), Size(1536, 695)), [this] { return m_seriesKeys.size(); },
        [this](int i) { return m_tableView->cell<AchieveNodeViewCell>(m_seriesKeys[i]); });

    // The object sent with either event becomes goesToReward, so an event with an object jumps to
    // a reward and one without keeps the scroll position.
    observeOnStage(this, AchievementController::achievementVisibleChange, &AchieveNodeView::refreshView);
    observeOnStage(this, AchievementController::achievementStateChange, &AchieveNodeView::refreshView);
    // Loaded data is shown at once; the text "1" is never read, it only has to be non-null.
    // Otherwise the data is requested, and the rows come with a later event.
    if (achievements()->m_dataLoaded)
        refreshView(BoxedText::create("1"));
    else
        getData();
    return true;
}

void AchieveNodeView::getData()
{
    achievements()->getDataFromServer();
}

// Rebuilds the rows, then either restores the scroll position or, if the argument isn't null,
// scrolls to the first series with a reward to claim.
void AchieveNodeView::refreshView(RefObject* goesToReward)
{
    // Taken before the keys are cleared; on the first fill there is no earlier position worth
    // restoring.
    const bool hadRows = !m_seriesKeys.empty();
    const ValueArray* visible = achievements()->getVisbleAchievement();
    m_seriesKeys.clear();
    for (int i = 0; i < visible->count(); ++i)
        m_seriesKeys.push_back(visible->getText(i));
    // Read before the reload, which may move the list.
    const Point offset = m_tableView->getContentOffset();
    m_tableView->reloadData();
    if (!goesToReward && hadRows)
        m_tableView->setContentOffset(offset);
    const auto waits = [](const std::string& series)
    { return achievements()->m_achievementMap[series].state == AchievementInfo::finished; };
    const auto first = std::ranges::find_if(m_seriesKeys, waits);
    // If the first row is the one that waits, or none does, the position after the reload is left
    // alone.
    if (!goesToReward || first == m_seriesKeys.end() || first == m_seriesKeys.begin())
        return;
    const float rowHeight = byScreen(350, 695);
    const auto rowsFromThere = static_cast<float>(m_seriesKeys.end() - first);
    // The offset places the bottom of the content, so the rows from the found one down are
    // measured against the container. With a height of 640, rows of 350 and the third of five
    // rows, three rows remain: 640 - 1050 = -410 brings that row to the top.
    const float y = m_containerNode->getContentSize().height - rowsFromThere * rowHeight;
    m_tableView->setContentOffset({offset.x, y});
}

// A row

AchieveNodeViewCell* AchieveNodeViewCell::create(const std::string& series)
{
    return createWith<AchieveNodeViewCell>(&AchieveNodeViewCell::init, series);
}

bool AchieveNodeViewCell::init(const std::string& series)
{
    loadLayout(this, "AchieveNodeViewCell");
    CCCommonUtils::setButtonTitle(m_rewardbBtn, localText("107516"));
    setData(series);
    // Touches aren't swallowed, so the list below can still scroll and the button still gets its
    // tap.
    touchesOnStage(this, 0, Swallow::no);
    observeOnStage(this, AchievementController::rewardFailed, &AchieveNodeViewCell::claimFailed);
    return true;
}

bool AchieveNodeViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_progress, m_top2Node, m_starNode, m_proNode, m_speStarNode, m_speStarTTF, m_rdMsgLabel,
                 m_titleLabel, m_progressTxt, m_rewardbBtn, m_comLabel, m_rewardNode0, m_rewardNode1);
}

ControlHandler AchieveNodeViewCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRewardClick", &AchieveNodeViewCell::onRewardClick);
}

void AchieveNodeViewCell::onEnter()
{
    TableViewCell::onEnter();
    // Starts the blinking and the glow afresh each time the row comes on stage. Repeating it does
    // no harm, because the old effects are cleared first.
    resetStarNode();
}

// Never fails: an unknown series gives a shared empty entry. The result refers into the
// controller's map, so copy it if it must outlast a change there.
const AchievementInfo& AchieveNodeViewCell::info() const
{
    static const AchievementInfo none;
    const auto found = achievements()->m_achievementMap.find(m_series);
    return found == achievements()->m_achievementMap.end() ? none : found->second;
}

// Puts a series into the row and undoes what a claim left behind, the wait sign and the disabled
// button. The state picks what is seen: the button when finished, the progress bar when in
// progress, the closing label and no rewards when taken.
void AchieveNodeViewCell::setData(const std::string& series)
{
    m_series = series;
    m_waitInterface.remove();
    const AchievementInfo& shown = info();
    // Level 1 uses text 137054 and level 3 uses 137056.
    m_titleLabel->setString(shown.name + " " + localText(std::to_string(firstLevelText - 1 + shown.level)));
    m_rdMsgLabel->setString(shown.desc);
    m_rewardbBtn->setEnabled(true);
    m_rewardbBtn->setVisible(shown.state == AchievementInfo::finished);
    m_proNode->setVisible(shown.state == AchievementInfo::inProgress);
    const bool isTaken = shown.state == AchievementInfo::taken;
    m_rewardNode0->setVisible(!isTaken);
    m_rewardNode1->setVisible(!isTaken);
    m_comLabel->setVisible(isTaken);
    m_comLabel->setString(localText("137404"));
    m_progressTxt->setString(reachedText(shown.num, shown.para1));
    m_progress->setScaleX(reachedShare(shown.num, shown.para1));
    showRewards();
    resetStarNode();
}

// Each row on stage hears this event, not just the one that claimed. The wait sign goes in any
// case, but the button works again only if the answer was lost; after another failure it stays off
// until setData.
void AchieveNodeViewCell::claimFailed(RefObject* result)
{
    m_waitInterface.remove();
    if (isLostAnswer(result))
        m_rewardbBtn->setEnabled(true);
}

// Its rewards

void AchieveNodeViewCell::showRewards()
{
    // Both slots are hidden first, so that no earlier reward stays visible when there are fewer
    // now, or none.
    for (const int tag : {firstSlotTag, firstSlotTag + 1})
    {
        if (Node* slot = m_top2Node->getChildByTag(tag))
            slot->setVisible(false);
    }
    const AchievementInfo& shown = info();
    if (shown.state == AchievementInfo::taken || !shown.reward)
        return;
    for (int i = 0; i < shown.reward->count(); ++i)
    {
        Node* slot = m_top2Node->getChildByTag(firstSlotTag + i);
        if (!slot)
            break; // there is only room for two
        displayReward(ShownReward::read(shown.reward->get(i)), slot);
        slot->setVisible(true);
    }
}

/** An amount tells what it is worth: the table knows the value of each item and resource. */
void AchieveNodeViewCell::displayReward(const ShownReward& reward, Node* slot)
{
    // In a slot, tag 0 is the picture and tag 1 the amount. The cast gives null for a missing or
    // different child, and that part is then skipped.
    if (auto* icon = dynamic_cast<Sprite*>(slot->getChildByTag(0)))
    {
        icon->setDisplayFrame(CCLoadSprite::loadResource(reward.picture()));
        // Back to natural size first, so that the fitting doesn't build on the scale of an earlier
        // picture.
        icon->setScale(1);
        CCCommonUtils::setSpriteMaxSize(icon, CCCommonUtils::getIsHDViewPort() ? 90 : 50);
    }
    // An item is looked up by its own id, anything else by its type. The label shows amount times
    // worth: 3 pieces with a para of 1000 read as 3000.
    const int id = reward.isItem() ? reward.id : reward.type;
    const auto worth = rowOf(id)->getLong("para");
    if (auto* label = dynamic_cast<CCLabelQJ*>(slot->getChildByTag(1)))
        label->setString(std::to_string(static_cast<long>(reward.amount * worth)) + " " +
                         localText("107518"));
}

void AchieveNodeViewCell::onRewardClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The button can lie in a row that reaches beyond the list's edge; a touch that began out
    // there claims nothing.
    if (!m_touchInside)
        return;
    // Switched off before the request goes out, so a second tap can't claim again while the answer
    // is pending.
    m_rewardbBtn->setEnabled(false);
    m_waitInterface.showOn(m_rewardbBtn);
    // A copy, not a reference: getReward may change the entry, and share has to tell the level
    // that was claimed.
    const AchievementInfo claimed = info();
    achievements()->getReward(claimed.id);
    share(claimed);
}

// Its stars

void AchieveNodeViewCell::resetStarNode()
{
    const AchievementInfo& shown = info();
    // Just these two series switch to a counter beyond the stars; the others keep five stars at
    // any level.
    const bool isLongSeries = shown.seriesNum == 1 || shown.seriesNum == 2;
    // Level 6 in progress still fits, as five lit stars. Level 6 taken, or level 7 in any state,
    // needs the counter.
    const bool isBeyondStars =
        shown.level > stars + 1 || (shown.level == stars + 1 && shown.state == AchievementInfo::taken);
    if (isLongSeries && isBeyondStars)
        initSpeStarNode();
    else
        initNormalStarNode();
}

void AchieveNodeViewCell::initSpeStarNode()
{
    const AchievementInfo& shown = info();
    m_starNode->setVisible(false);
    m_speStarNode->setVisible(true);
    // A level counts once its reward is taken: level 7 in progress shows X6, and level 7 taken
    // shows X7.
    const int finished = shown.state == AchievementInfo::taken ? shown.level : shown.level - 1;
    m_speStarTTF->setString("X" + std::to_string(finished));
}

void AchieveNodeViewCell::initNormalStarNode()
{
    const AchievementInfo& shown = info();
    m_starNode->setVisible(true);
    m_speStarNode->setVisible(false);
    Node* glow = m_starNode->getChildByTag(glowTag);
    // Without this, each new call would stack more particles on the old ones.
    if (glow)
        glow->removeAllChildren();
    for (int i = 0; i < stars; ++i)
    {
        auto* star = dynamic_cast<Sprite*>(m_starNode->getChildByTag(i));
        if (!star)
            continue;
        // The blink may have been caught half faded, so the action is stopped and full opacity
        // restored.
        star->stopAllActions();
        star->setOpacity(255);
        const bool isCurrent = i == shown.level - 1;
        // Levels count from 1 and stars from 0. At level 3 in progress, stars 0 and 1 are lit;
        // once it is finished, star 2 is lit too and blinks until the reward is taken.
        const bool isLit = i < shown.level - 1 || (isCurrent && shown.state != AchievementInfo::inProgress);
        star->setDisplayFrame(
            CCLoadSprite::loadResource(isLit ? "icon_xingxing01.png" : "icon_xingxing02.png"));
        if (isCurrent && shown.state == AchievementInfo::finished)
            addGlow(star, glow);
    }
}

void AchieveNodeViewCell::addGlow(Node* star, Node* holder)
{
    // One round takes two seconds, one out and one in. It runs even if there is no holder for the
    // particles.
    star->runAction(RepeatForever::create(Sequence::create(FadeOut::create(1), FadeIn::create(1))));
    if (!holder)
        return;
    // Star and holder share the parent m_starNode, so the position can be copied without
    // conversion.
    holder->setPosition(star->getPosition());
    for (int i = 1; i <= 2; ++i)
    {
        Node* particles = ParticleController::createParticle(CCCommonUtils::format("UIGlowLoop_%d", i));
        if (!particles)
            continue;
        particles->setAnchorPoint({0.5f, 0.5f});
        holder->addChild(particles);
    }
}

// Touches count only where the list is seen, not on rows behind the window's edges.

Node* AchieveNodeViewCell::getParentTouchNode()
{
    auto* window =
        dynamic_cast<AchievementNewView*>(PopupViewController::getInstance()->getCurrentPopupView());
    // Null when another popup is on top; ccTouchBegan then turns the touch down.
    return window ? window->m_achieveView->m_containerNode.getObject() : nullptr;
}

bool AchieveNodeViewCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    Node* area = getParentTouchNode();
    if (!area)
        return false;
    // Stored for onRewardClick, which comes later in the same touch. A touch outside the area is
    // accepted too, but marked as outside.
    m_touchInside = isTouchInside(area, touch);
    return true;
}
