/*
 * Shows one dragon in a popup, with its level, values, skills and three bars, and feeds it items
 * from a list that changes with the chosen tab. A DragonToolsCell posts isFed, a light flies to
 * the bar, and when it lands the item is sent to the server. Notices about used tools or loaded
 * dragons lead to updateInfo(), which copies the dragon again and gives the bars new targets; a
 * timer then moves them there. m_feedType selects the tab, the list and the bar alike, and
 * m_isBusy locks the tabs from the start of a feeding until the bar of that type has arrived.
 */
#include "view/popup/TrainDragon/TrainDragonView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/ItemCommands.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/TrainDragonController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/text/BitmapLabel.h"
#include "model/ServerTime.h"
#include "view/popup/TrainDragon/DragonKind.h"
#include "view/popup/TrainDragon/DragonToolsCell.h"
#include "view/popup/TrainDragon/TipView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
using Dragons = TrainDragonController;
constexpr float pageHeight = 1060;

Dragons* dragons()
{
    return Dragons::getInstance();
}

std::string whole(double number)
{
    return CC_ITOA(number);
}

std::string ofLimit(double value, double limit)
{
    return whole(value) + "/" + whole(limit);
}

/** A bar without a limit is full. */
float shareOf(double value, double limit)
{
    // The division is done in double, so 50 of 200 gives 0.25.
    return limit > 0 ? static_cast<float>(value / limit) : 1;
}

void showIcon(Node* holder, const std::string& picture, const Point& anchor = {0.5f, 0.5f})
{
    holder->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(picture + ".png");
    icon->setAnchorPoint(anchor);
    holder->addChild(icon);
}
} // namespace

TrainDragonView* TrainDragonView::create(int index)
{
    return createWith<TrainDragonView>(static_cast<bool (TrainDragonView::*)(int)>(&TrainDragonView::init),
                                       index);
}

bool TrainDragonView::init(int index)
{
    PopupBaseView::init();
    // Being static, it can be used without a capture by the clean function below, which runs long
    // after init() has returned.
    static constexpr const char* pictures = "Titans/Titans.plist";
    loadSheets({305, 11, 502, 507});
    SpriteFrameCache::shared()->addSpriteFramesWithFile(pictures);
    releaseSheetsWith(this, {305, 11, 507});
    // Ties the picture frames to the life of the layout's root, whose sprites draw from them.
    if (Node* root = loadLayout(this, "DragonDetail"))
        root->setCleanFunction([] { SpriteFrameCache::shared()->removeSpriteFramesFromFile(pictures); });
    if (CCCommonUtils::isPad())
    {
        for (Node* part : partsOf(m_infoNode, m_barNode, m_toolNodePosition))
            part->moveBy(0, 92);
    }

    m_index = index;
    takeDragon();
    // The uuid is taken once and names the dragon in the cells, the requests and showSkill().
    // takeDragon() finds the dragon by its place in the list.
    m_uuid = m_info.uuid;
    m_revivalEnd = m_info.last_dead_time;
    m_deadBar->setScaleX(0);
    // Both callbacks read the controller's list and m_feedType when they are called, so a change
    // of tab only has to refill the list and reload the table. The table must exist before
    // updateInfo(), which reloads it.
    m_toolTable = ListView::in(
        m_listNode, {120, 120}, [] { return dragons()->m_feedTools.size(); },
        [this](int i) { return m_toolTable->cell<DragonToolsCell>(i, m_uuid, m_feedType); });
    m_toolTable->setDirection(ScrollDirection::horizontal);
    m_toolTable->setTouchPriority(1);
    addTips();
    m_deadNode->setVisible(m_info.dead);
    updateInfo(nullptr);
    // The double cast drops the fraction, so the page is moved by whole units: 87.6 becomes 87.
    addPage(static_cast<float>(static_cast<int>(getExtendHeight())));

    // Touches are not swallowed, so the scrolling page and the item list under the same finger
    // still receive them.
    touchesOnStage(this, 2, Swallow::no);
    // The countdown runs just for a dragon that is dead when the popup opens. It needs
    // m_revivalTime, which updateInfo() has set above through showKind().
    if (m_info.dead)
        tickOnStage(this, &TrainDragonView::onSetRecoveryTime);
    observeOnStage(this, Dragons::useDragonTools, &TrainDragonView::updateInfo);
    observeOnStage(this, Dragons::dragonsLoaded, &TrainDragonView::updateInfo);
    observeOnStage(this, DragonToolsCell::isFed, &TrainDragonView::createTrainParticle, Missed::forget);
    observeOnStage(this, amountAdded, &TrainDragonView::playAddEffect);
    return true;
}

void TrainDragonView::addTips()
{
    // The tips are written once, from the dragon as it is at opening; updateInfo() does not renew
    // them.
    m_forceTip = TipView::create(TipView::forces, m_info);
    m_energyTip = TipView::create(TipView::energy, m_info);
    m_proNode1->addChild(m_forceTip);
    m_proNode2->addChild(m_energyTip);
    for (TipView* tip : {m_forceTip.getObject(), m_energyTip.getObject()})
    {
        tip->setVisible(false);
        tip->setAnchorPoint({0.5f, 0.5f});
    }
}

/** The page scrolls where the screen is lower than it, and hangs from the top where it is higher. */
void TrainDragonView::addPage(float extraHeight)
{
    growDownward(m_scrollMainNode, extraHeight);
    const Size frame = m_scrollMainNode->getContentSize();
    // With a frame of 800 the content is 1060 high, the page sits at 0 and the offset of -260
    // shows its top. With a frame of 1200 the content is 1200 high and the page is raised by 140,
    // so the spare room lies below it.
    const float height = std::max(pageHeight, frame.height);
    m_scrollView = scrollIn(m_scrollMainNode);
    // This reference keeps the page alive between leaving its old parent and joining the scroll
    // view.
    const CCSafeObject<Node> page = m_rootNode.getObject();
    if (page)
    {
        page->removeFromParent(false);
        page->setPositionY(height - pageHeight);
        m_scrollView->addChild(page);
    }
    m_scrollView->setContentSize({frame.width, height});
    m_scrollView->setContentOffset({0, frame.height - height});
}

// Bindings

bool TrainDragonView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // m_feeds is indexed by feed type elsewhere, so the order of these three names must match the
    // values of TrainDragonController::Feed.
    auto& [experience, forces, energy] = m_feeds;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_toolNode, m_property1, m_property2)
        .as("m_expBar", experience.bar)
        .as("m_stamineBar", forces.bar)
        .as("m_energyBar", energy.bar)
        .as("m_expText", experience.text)
        .as("m_stamineText", forces.text)
        .as("m_energyText", energy.text)
        .as("m_particleNode1", experience.light)
        .as("m_particleNode2", forces.light)
        .as("m_particleNode3", energy.light)
        .as("m_btnFeed", experience.tab)
        .as("m_btnTreat", forces.tab)
        .as("m_btnEnergy", energy.tab)
        .MEMBERS(m_levelText, m_nextLevelText, m_hpText, m_nextHpText, m_attackText, m_nextAttackText,
                 m_defenceText, m_nextDefenceText, m_powerText, m_pNodeUnfoldBtn, m_pic)
        .asFamily("m_skill1Node", m_skillNodes)
        .MEMBERS(m_tips, m_noToolstip, m_touchNode1, m_touchNode2, m_touchNode3, m_proNode1, m_proNode2,
                 m_numEffectNode, m_mainNode, m_infoNode, m_barNode, m_toolNodePosition, m_scrollMainNode,
                 m_rootNode, m_deadNode, m_iconNode, m_deadBar, m_deadTimeLabel);
}

ControlHandler TrainDragonView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFeedBtnClick", &TrainDragonView::onFeedBtnClick)
        .does("onTreatBtnClick", &TrainDragonView::onTreatBtnClick)
        .does("onEnergyBtnClick", &TrainDragonView::onEnergyBtnClick)
        .does("onclickInfoBtn", &TrainDragonView::onclickInfoBtn);
}

// Data

void TrainDragonView::takeDragon()
{
    dragons()->initDragonVector();
    const std::vector<TrainDragonInfo>& list = dragons()->m_dragonList;
    // Places count from 1. If the place is no longer in the list, m_info keeps the last known
    // dragon.
    if (m_index >= 1 && m_index <= static_cast<int>(list.size()))
        m_info = list[m_index - 1];
}

void TrainDragonView::setFeedType()
{
    // Refills m_feedTools, which the next line and the table's callbacks read, so it has to come
    // before the reload.
    dragons()->getToolsByType(m_feedType);
    m_noToolstip->setVisible(dragons()->m_feedTools.empty());
    m_toolTable->reloadData();
}

void TrainDragonView::updateInfo(RefObject* /*object*/)
{
    // The argument is not used, which is why init() can pass null and two different notices can
    // share this method.
    setFeedType();
    takeDragon();
    m_noToolstip->setString(localText("180024"));
    const DragonKind kind(m_info.itemid);
    const DragonLevel level(m_info.level);
    showLevel(kind);
    showKind(kind, level);
    m_powerText->setString(localText("180017") + ": " + CC_ITOA(m_info.power));
    showGrowth(level.shape);
    constexpr const char* tabs[feedCount] = {"180004", "180005", "180006"};
    for (int i = 0; i < feedCount; ++i)
        CCCommonUtils::setButtonTitle(m_feeds[i].tab, localText(tabs[i]));
    showIcon(m_iconNode.operator->(), "icon_hospital");
    aimBars();
}

/** What the dragon is worth now, and what the next level adds. */
void TrainDragonView::showLevel(const DragonKind& kind)
{
    const std::string prefix = localText("180000") + ": ";
    m_levelText->setString(prefix + std::to_string(m_info.level));
    m_nextLevelText->setString(prefix + std::to_string(m_info.level + 1));
    m_nextLevelText->setColor(m_info.canLevelUp ? Color3B(205, 184, 157) : Color3B(255, 0, 0));

    // Forces come from the level alone, while attack and defence are worked out by the kind from
    // those forces. The gain is the difference: 1200 now and 1350 at the next level show "+ 150".
    const int now = DragonLevel(m_info.level).forces;
    const int next = DragonLevel(m_info.level + 1).forces;
    const auto show = [](CCLabelQJ* value, CCLabelQJ* gain, double current, double future)
    {
        value->setString(whole(current));
        gain->setString("+ " + whole(future - current));
    };
    show(m_hpText.operator->(), m_nextHpText.operator->(), now, next);
    show(m_attackText.operator->(), m_nextAttackText.operator->(), kind.attackWith(now),
         kind.attackWith(next));
    show(m_defenceText.operator->(), m_nextDefenceText.operator->(), kind.defenceWith(now),
         kind.defenceWith(next));
}

void TrainDragonView::showKind(const DragonKind& kind, const DragonLevel& level)
{
    // For an unknown kind the title, picture, icons and revival time stay as they were.
    if (!kind.exists)
        return;
    m_revivalTime = kind.revivalTime;
    setTitleName(localText(kind.name));
    if (const std::string picture = kind.pictureOf(level.shape); !picture.empty())
        m_pic->initWithSpriteFrame(CCLoadSprite::loadResource(picture + ".png"));
    showIcon(m_property1.operator->(), kind.elementIcon);
    showIcon(m_property2.operator->(), kind.modeIcon);
    for (int i = 0; i < skillCount; ++i)
    {
        // A kind may list fewer icons than there are skill places, so the index is checked before
        // the read. The names are kept because showSkill() needs them for its popup.
        m_featureIcons[i] = i < static_cast<int>(kind.featureIcons.size()) ? kind.featureIcons[i] : "";
        showIcon(m_skillNodes[i].operator->(), m_featureIcons[i], {0, 0});
    }
}

void TrainDragonView::showGrowth(int shape)
{
    constexpr int grown = 2;
    // Counts the levels left in this shape: a limit of 30 at level 12 gives 18. Without a limit in
    // the table the label is left alone.
    const std::string limit = CCCommonUtils::getPropById("grow_" + std::to_string(shape), "lv_limit");
    if (!limit.empty())
        m_tips->setString(
            localText(shape == grown ? "180035" : "180034", {std::to_string(wholeOf(limit) - m_info.level)}));
}

void TrainDragonView::aimBars()
{
    auto& [experience, forces, energy] = m_feeds;
    // The table holds total experience, so the end of the previous level is where this one begins.
    // With 300 and 500 as the totals, 380 experience shows as 80/200 and fills 0.4 of the bar.
    // Level 1 has no level before it and begins at 0.
    const int begin = m_info.level >= 2 ? DragonLevel(m_info.level - 1).value : 0;
    const int span = DragonLevel(m_info.level).value - begin;
    experience.text->setString(ofLimit(m_info.exp - static_cast<float>(begin), span));
    forces.text->setString(ofLimit(m_info.forces, m_info.limit_forces));
    energy.text->setString(ofLimit(m_info.energy, m_info.limit_energy));
    // Whole points count for the bar; a fraction of a point is cut off before the division.
    experience.target = shareOf(static_cast<int>(m_info.exp - static_cast<float>(begin)), span);
    forces.target = shareOf(m_info.forces, m_info.limit_forces);
    energy.target = shareOf(m_info.energy, m_info.limit_energy);
    // Sets up fresh glows, hidden until updateProcessbar() finds that their bar has some way to
    // go.
    for (const Feed& feed : m_feeds)
        addProcessBarParticle(feed.light.operator->());
    schedule(&TrainDragonView::updateProcessbar, 0.01f);
}

void TrainDragonView::updateProcessbar(float /*seconds*/)
{
    bool hasArrived = false;
    for (int i = 0; i < feedCount; ++i)
    {
        const Feed& feed = m_feeds[i];
        const float share = feed.bar->getScaleX();
        // A bar grows by 0.01 per call but drops at once: after a level-up, 0.9 with a target of
        // 0.1 jumps back to 0.1. Forces and energy with a full target are also set directly, while
        // experience climbs all the way.
        const bool isThere = share >= feed.target || (i != Dragons::experience && feed.target >= 1);
        // A step may pass the target by less than 0.01. The next call then sets the exact value:
        // 0.395 becomes 0.405, then 0.4.
        feed.bar->setScaleX(isThere ? feed.target : share + 0.01f);
        feed.light->setVisible(!isThere);
        // Keeps the glow at the growing end: a bar at 50 with a width of 200 and a scale of 0.4
        // puts it at 130.
        feed.light->setPositionX(feed.bar->getPositionX() +
                                 feed.bar->getContentSize().width * feed.bar->getScaleX());
        hasArrived = hasArrived || (isThere && i == m_feedType);
    }
    // The bar of the chosen feed type decides when the movement ends and the tabs are free again.
    if (!hasArrived)
        return;
    m_isBusy = false;
    unschedule(&TrainDragonView::updateProcessbar);
}

void TrainDragonView::onSetRecoveryTime(float /*seconds*/)
{
    const int left = std::max(secondsUntil(m_revivalEnd), 0);
    if (left == 0)
    {
        unschedule(&TrainDragonView::onSetRecoveryTime);
        m_deadNode->setVisible(false);
    }
    m_deadTimeLabel->setString(CC_SECTOA(left));
    // The bar fills as the wait runs out: with 900 of 3600 seconds left it stands at 0.75. The
    // lower bound of 1 avoids a division by zero, and capping the share at 1 keeps the scale from
    // going negative.
    const float share = static_cast<float>(left) / static_cast<float>(std::max(m_revivalTime, 1));
    m_deadBar->setScaleX(1 - std::min(share, 1.f));
}

// Feeding

/** Something flies from the item to the bar that it fills. */
void TrainDragonView::createTrainParticle(RefObject* index)
{
    constexpr const char* lights[feedCount] = {"shan_red_", "shan_green_", "shan_blue_"};
    const int item = numberIn(index);
    // Locks the tabs, so that m_feedType and the item's place in the list keep their meaning while
    // the light is in the air.
    m_isBusy = true;
    // The table may have no cell on show at this place; the light then starts from this view's
    // origin.
    const auto* cell = dynamic_cast<DragonToolsCell*>(m_toolTable->shownCell(item));
    // The cell and the bar have different parents, and the page scrolls, so both places go through
    // world coordinates into those of this view, where the light lives.
    const auto placeOf = [this](const Node* node)
    { return node ? convertToNodeSpace(node->convertToWorldSpace({})) : Point(); };

    Node* light = Node::create();
    light->setAnchorPoint({0.5f, 0.5f});
    light->setPosition(placeOf(cell ? cell->getPicNode() : nullptr));
    light->setScale(3);
    addParticles(light, lights[m_feedType], 2);
    addChild(light);
    // The request leaves when the light lands after half a second. The light stays 0.2 seconds
    // longer and is then removed.
    light->runAction(Sequence::create(
        MoveTo::create(0.5f, placeOf(m_feeds[m_feedType].light)),
        ObjectCallback::create(this, &TrainDragonView::playParticleEnd, BoxedInt::create(item)),
        DelayTime::create(0.2f), NodeCallback::create(this, &TrainDragonView::removeParticle)));
}

void TrainDragonView::playParticleEnd(RefObject* index)
{
    const std::vector<ToolInfo>& tools = dragons()->m_feedTools;
    const int item = numberIn(index);
    // The list may have been refilled by updateInfo() during the flight, so the place is checked
    // again before it is used.
    if (item >= 0 && item < static_cast<int>(tools.size()))
        request(this, new ToolUseCommand("item.use", tools[item].uuid, 1, m_uuid, false))
            .orElse(&TrainDragonView::feedEnded)
            .send();
}

/** Refused or lost: the tabs are free once the bars show what the dragon has. */
void TrainDragonView::feedEnded(RefObject* /*result*/)
{
    // This works from the m_info already held, so a bar at rest is at its target and the first
    // call of updateProcessbar() clears m_isBusy.
    aimBars();
}

void TrainDragonView::removeParticle(Node* node)
{
    node->removeAllChildren();
    node->removeFromParent();
}

void TrainDragonView::playAddEffect(RefObject* amount)
{
    // Removes the number still on show first, so that two quick feedings do not print over each
    // other.
    m_numEffectNode->removeAllChildren();
    const long gain = numberIn(amount);
    if (gain <= 0)
        return;
    BitmapLabel* label = BitmapLabel::create(std::string("+") + CC_ITOA_K(gain), "titans_fnt.fnt");
    if (!label)
        return;
    label->setPositionY(100);
    m_numEffectNode->addChild(label);
    label->runAction(MoveTo::create(0.5f, {0, 200}));
    // Runs alongside the rise. The fade ends after 0.45 seconds and the label removes itself then,
    // just before the half second of the movement is over.
    label->runAction(Sequence::create(DelayTime::create(0.25f), FadeOut::create(0.2f), RemoveSelf::create()));
}

void TrainDragonView::addProcessBarParticle(Node* node)
{
    constexpr float faint = 100 / 255.f;
    constexpr float warm = 200 / 255.f;
    const Color4F colors[] = {{1, warm, faint, faint}, {1, warm, 0, faint}, {1, 1, 1, faint}};
    node->removeAllChildren();
    int number = 0;
    for (const Color4F& color : colors)
        if (SelfParticle* glow = ParticleController::createParticle("Loading_" + std::to_string(++number)))
        {
            glow->setStartColor(color);
            glow->setEndColor({0, 0, 0, 0});
            node->addChild(glow);
        }
    node->setVisible(false);
}

// The buttons

void TrainDragonView::chooseFeed(int feedType)
{
    // Offset 0 shows the lower end of the page, whereas addPage() starts at its top.
    m_scrollView->setContentOffset({0, 0});
    m_feedType = feedType;
    setFeedType();
}

void TrainDragonView::onFeedBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // An item in flight is known only by its place in the list. Changing the tab now would refill
    // that list, and the place would stand for another item.
    if (m_isBusy)
        return;
    chooseFeed(Dragons::experience);
    tellGuide("TD_feed");
}

void TrainDragonView::onTreatBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isBusy)
        chooseFeed(Dragons::forces);
}

void TrainDragonView::onEnergyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isBusy)
        chooseFeed(Dragons::energy);
}

void TrainDragonView::onclickInfoBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("180021"), 0));
}

Node* TrainDragonView::getGuideNode(const std::string& name)
{
    if (name == "feed")
        return m_feeds[Dragons::experience].tab;
    // The first item can be pointed at only while its cell is on show; otherwise, and for other
    // names, the result is null.
    const auto* cell =
        name == "feeduse" ? dynamic_cast<DragonToolsCell*>(m_toolTable->shownCell(0)) : nullptr;
    return cell ? cell->getTouchNode() : nullptr;
}

// Touches

int TrainDragonView::skillUnder(Touch* touch) const
{
    for (int i = 0; i < skillCount; ++i)
        if (isTouchInside(m_skillNodes[i], touch))
            return i;
    return -1;
}

bool TrainDragonView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The button and the skills are claimed here but act elsewhere: a skill waits for the release,
    // to tell a tap from a scroll. The tips below appear as soon as the finger is down.
    if (isTouchInside(m_pNodeUnfoldBtn, touch) || skillUnder(touch) >= 0)
        return true;
    const auto show = [](TipView* tip, const Node* holder, const Point& offset)
    {
        tip->setPosition(holder->getPosition() + offset);
        tip->setVisible(true);
        return true;
    };
    if (isTouchInside(m_touchNode2, touch))
        return show(m_forceTip, m_proNode1.operator->(), {-275, 30});
    if (isTouchInside(m_touchNode3, touch))
        return show(m_energyTip, m_proNode2.operator->(), {-260, 100});
    return false;
}

void TrainDragonView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const int skill = skillUnder(touch);
    const bool onForces = isTouchInside(m_touchNode2, touch);
    const bool onEnergy = isTouchInside(m_touchNode3, touch);
    // A release outside all the touch areas hides both tips, so a tip does not stay open when the
    // finger slides away from it.
    const bool isBeside = !onForces && !onEnergy && skill < 0 && !isTouchInside(m_pNodeUnfoldBtn, touch);
    if (onForces || isBeside)
        m_forceTip->setVisible(false);
    if ((onEnergy && !onForces) || isBeside)
        m_energyTip->setVisible(false);
    // The page can scroll under the same finger, so the skill opens only if the touch passes as a
    // tap, with 10 as the allowance.
    if (skill >= 0 && isTap(touch, 10))
        showSkill(skill);
}

void TrainDragonView::showSkill(int skill)
{
    const auto found = dragons()->m_dragonMap.find(m_uuid);
    const int itemId = found == dragons()->m_dragonMap.end() ? 0 : found->second.itemid;
    // Skills are split by "|" and the two texts of a skill by ";". From "a;b|c;d", skill 1 gives c
    // as the title and d as the description.
    const std::vector<std::string> skills = CCCommonUtils::splitString(
        CCCommonUtils::getPropById("dragon_" + std::to_string(itemId), "featuredescription"), "|");
    std::vector<std::string> texts;
    if (skill < static_cast<int>(skills.size()))
        texts = CCCommonUtils::splitString(skills[skill], ";");
    // Makes sure that both reads below are in range when a skill has no entry or just one text;
    // what is missing becomes an empty string.
    texts.resize(2);
    openPopup(
        UnlockItemInfoView::create(localText(texts[0]), localText(texts[1]), m_featureIcons[skill] + ".png"));
}
