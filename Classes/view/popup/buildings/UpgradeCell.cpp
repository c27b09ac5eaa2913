/*
 * Shows one requirement as a row: icon, texts, a tick or a cross, and a button that helps to meet
 * it. refresh() drives the row: read() compares what the player has with what is needed, sets
 * m_isOk and returns a Condition, from which the icon and texts are drawn. A tick then keeps
 * resource amounts and remaining times current, and reports a changed result or removes a finished
 * row. The row's type decides at each stage, so a new type needs a case in reading, showing and
 * touching alike.
 */
#include "view/popup/buildings/UpgradeCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/BatchBuyItemView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr Color3B green{0, 218, 0};
constexpr Color3B red{255, 0, 0};

// These values are compared with QueueInfo::type and passed to QueueController, so they can't be
// renumbered here alone.
enum QueueType
{
    buildQueue = 0,
    researchQueue = 6,
    dragonBuildQueue = 13
};

// Points into the shared map rather than at a copy, so the result is valid only while the entry
// exists. Code that runs later keeps the queue id and looks it up again.
QueueInfo* findQueue(int qid)
{
    auto& queues = GlobalData::shared()->queueMap;
    const auto found = queues.find(qid);
    return found == queues.end() ? nullptr : &found->second;
}

/** The busy one that ends first, or null. */
QueueInfo* findFirstToEnd(int type)
{
    return findQueue(QueueController::getInstance()->getMinTimeQidByType(type));
}

// A building in neither of these states gives an empty text, which leaves the row with the time
// alone.
std::string describeWork(const FunBuildInfo& building)
{
    if (building.state == FunBuildInfo::upgrading)
        return localText("102273", {localText(building.name)});
    if (building.state == FunBuildInfo::constructing)
        return localText("102274", {localText(building.name)});
    return "";
}
} // namespace

// What read() hands to the show methods. Not every type fills all of it: a building carries the
// needed level in `needed`, and research puts its level into the name.
struct UpgradeCell::Condition
{
    std::string name;
    std::string icon;
    int owned = 0;
    int needed = 0;
};

UpgradeCell* UpgradeCell::create(int type, int itemId, int value, bool researchStyle)
{
    return createWith<UpgradeCell>(&UpgradeCell::init, type, itemId, value, researchStyle);
}

bool UpgradeCell::init(int type, int itemId, int value, bool researchStyle)
{
    // Must come before refresh(), which writes to the labels and sprites bound by the layout.
    CCBLoadFile("ResUpCell02", this, this);
    m_type = type;
    m_itemId = itemId;
    m_value = value;
    m_researchStyle = researchStyle;
    refresh();
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &UpgradeCell::onEnterFrame);
    observeOnStage(this, rowsChanged, &UpgradeCell::rectCallBack, Missed::forget);
    return true;
}

// Bindings

bool UpgradeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picNode, m_nameLabel, m_valueLabel, m_value2Label, m_yesSprite, m_noSprite, m_btn,
                 m_rectPic, m_touchBtn, m_btnLabel);
}

// On and off the stage

void UpgradeCell::onEnter()
{
    Node::onEnter();
    // The first entry needs no refresh, as init has just done one. Later entries read everything
    // again, because the data may have changed while the row was off the stage.
    if (m_enterCount > 0)
        refresh();
    ++m_enterCount;
}

// Data

void UpgradeCell::setTouchNode(Node* clipNode, int ownerId, int ownerType)
{
    // Until this is called the clip node is null and ccTouchBegan refuses every touch. An owner id
    // of 0 makes openResourceItems pass on the text from setCreateBuildInfo instead of an id.
    m_clipNode = clipNode;
    m_ownerId = ownerId;
    m_ownerType = ownerType;
}

void UpgradeCell::setCreateBuildInfo(int itemId, int slot)
{
    // Item 12 in slot 3 becomes "12|3".
    m_createInfo = std::to_string(itemId) + "|" + std::to_string(slot);
}

void UpgradeCell::adjustCreateBuildPos()
{
    const auto markX = byScreen(240.f, 576.f);
    const auto buttonX = byScreen(308.f, 740.f);
    m_yesSprite->setPositionX(markX);
    m_noSprite->setPositionX(markX);
    m_btn->setPositionX(buttonX);
    m_touchBtn->setAnchorPoint({0.5f, 0.5f});
    m_touchBtn->setPosition(buttonX, 5);
    m_btnLabel->setPositionX(buttonX);
    // The room from the left edge of the name to 15 short of the mark: with the mark at 240 and
    // the name at 50 it is 175. A value above 0 also switches placeTexts to its narrow branch from
    // now on, so it has to be set before the call below.
    m_narrowWidth = markX - 15 - m_nameLabel->getPositionX();
    // What a builder works on takes two lines here, a little narrowed.
    if (m_type == queue)
        m_nameLabel->setDimensions({m_narrowWidth * 1.3f, 0});
    placeTexts();
}

// Clears the earlier results first, because read() does not set them for every type. The direct
// call of the tick fills in amounts and times at once, so the row doesn't appear without them. For
// a queue that has already ended, that same call takes the row off its parent.
void UpgradeCell::refresh()
{
    m_value2Label->setString("");
    m_isOk = false;
    m_gotoBuildKey = 0;
    const Condition condition = read();
    showIcon(condition.icon);
    showTexts(condition);
    showButton();
    onEnterFrame(0);
    placeTexts();
}

UpgradeCell::Condition UpgradeCell::read()
{
    switch (m_type)
    {
    case resource:
    case gold:
        m_isOk = CCCommonUtils::isEnoughResourceByType(m_itemId, m_value);
        return {CCCommonUtils::getResourceNameByType(m_itemId),
                CCCommonUtils::getResourceIconByType(m_itemId), CCCommonUtils::getCurResourceByType(m_itemId),
                m_value};
    case item:
    {
        ToolInfo& tool = toolOf(m_itemId);
        m_isOk = tool.getCNT() >= m_value;
        return {tool.getName(), tool.icon + ".png", tool.getCNT(), m_value};
    }
    case building:
    case dragonBuilding:
        return readBuilding();
    case queue:
    case dragonQueue:
        return readQueue();
    case research:
    {
        const auto& researches = GlobalData::shared()->scienceInfo.itemMap;
        const auto found = researches.find(m_itemId);
        // A research that is missing from the map counts as not done, as does one below the needed
        // level.
        m_isOk = found != researches.end() && found->second.level >= m_value;
        const std::string name = CCCommonUtils::getNameById(std::to_string(m_itemId));
        return {localText("121989", {name, std::to_string(m_value)}), "book.png"};
    }
    default:
        return {};
    }
}

UpgradeCell::Condition UpgradeCell::readBuilding()
{
    // The id packs type and level: 400005 means type 400000 at level 5.
    const int level = m_itemId % 1000;
    const int type = m_itemId - level;
    const std::string id = std::to_string(type);
    const bool inValley = m_type == dragonBuilding;
    auto* city = FunBuildController::getInstance();
    auto* valley = DragonBuildingController::getInstance();
    // A row for the valley is also satisfied by a building in the city, while a row for the city
    // never asks the valley.
    m_isOk =
        (inValley && valley->isExistBuildByTypeLv(type, level)) || city->isExistBuildByTypeLv(type, level);
    // Where the button will lead. showButton offers no button unless this key is above 0.
    if (!m_isOk)
        m_gotoBuildKey = inValley ? valley->getMaxLvBuildByType(type) : city->getMaxLvBuildByType(type);

    std::string icon = CCCommonUtils::getPropById(id, "pic");
    const int style = GlobalData::shared()->buildingPicStyle;
    // City buildings in style 0 use the bare name, while the valley's always carry the style:
    // "abc" in style 0 gives "abc.png" in the city and "abc_0.png" in the valley.
    if (inValley || style != 0)
        icon += "_" + std::to_string(style);
    return {CCCommonUtils::getNameById(id), m_researchStyle ? "build_icon.png" : icon + ".png", 0, level};
}

// Here m_value is a queue id, not an amount. m_isOk stays false, so the row keeps its cross and
// its button for as long as the work runs. If the queue is gone the time stays 0, and the tick at
// the end of refresh() removes the row.
UpgradeCell::Condition UpgradeCell::readQueue()
{
    m_leftTime = 0;
    m_timeTitle.clear();
    Condition condition{"", "icon_time.png", 0, m_value};
    const QueueInfo* work = findQueue(m_value);
    if (!work)
        return condition;
    m_leftTime = secondsLeft(*work);
    const int key = wholeOf(work->key);
    if (m_type == dragonQueue)
    {
        // Work of another type leaves the title empty, so only the time is shown.
        if (work->type == dragonBuildQueue)
            m_timeTitle = describeWork(DragonBuildingController::getInstance()->getFunbuildById(key));
    }
    else if (work->type == buildQueue)
        m_timeTitle = describeWork(FunBuildController::getInstance()->getFunbuildById(key));
    else if (work->type == researchQueue)
        m_timeTitle = localText(
            "102273", {CCCommonUtils::getNameById(std::to_string(QueueController::getItemId(work->key)))});
    return condition;
}

// What the row shows

void UpgradeCell::showIcon(const std::string& icon)
{
    m_picNode->removeAllChildren();
    if (icon.empty())
        return;
    const bool isLarge =
        m_type == research || (m_researchStyle && (m_type == building || m_type == dragonBuilding));
    Sprite* sprite = CCLoadSprite::createSprite(icon);
    CCCommonUtils::setSpriteMaxSize(sprite, isLarge ? 60 : 40, true);
    m_picNode->addChild(sprite);
}

void UpgradeCell::showTexts(const Condition& condition)
{
    // Resources start green even when they are short, since showAmounts colours the label that
    // matters at the tick. Gold has no such tick and keeps the green.
    const Color3B color = m_isOk || m_type == resource || m_type == gold ? green : red;
    m_nameLabel->setColor(color);
    m_valueLabel->setColor(color);
    m_nameLabel->setString(condition.name);
    m_valueLabel->setString("");

    if (m_type == queue || m_type == dragonQueue || m_type == research)
    {
        m_nameLabel->setFontSize(byScreen(16, 40));
        // These texts can be long, so they get a fixed width to wrap in. On small screens the
        // builder's row is left out here, because placeTexts or adjustCreateBuildPos limits it.
        if (isHD())
            m_nameLabel->setDimensions({510, 0});
        else if (m_type != queue)
            m_nameLabel->setDimensions({210, 0});
    }
    switch (m_type)
    {
    case building:
    case dragonBuilding:
        m_nameLabel->setString(condition.name + " " + localText("102272", {CC_CMDITOA(condition.needed)}));
        break;
    case item:
        m_valueLabel->setString(CC_CMDITOA(condition.owned));
        // A second label, so that the red or green of the owned amount does not spread to the
        // needed one.
        m_value2Label->setString("/" + CC_CMDITOA(condition.needed));
        break;
    case gold:
        m_valueLabel->setString(CC_CMDITOA(condition.needed));
        break;
    default: // The tick fills in amounts of resources and times.
        break;
    }
}

// The text id also decides whether there is a button at all: an empty one hides it, and
// ccTouchBegan ignores a row whose button is hidden. A fulfilled requirement therefore never
// reacts to touches.
void UpgradeCell::showButton()
{
    const char* text = "";
    if (!m_isOk)
    {
        switch (m_type)
        {
        case resource:
        case item:
        case gold:
            text = "102153";
            break;
        case building:
        case dragonBuilding:
            text = m_gotoBuildKey > 0 && !m_researchStyle ? "103658" : "";
            break;
        case queue:
        case dragonQueue:
            text = "104903";
            break;
        default:
            break;
        }
    }
    m_yesSprite->setVisible(m_isOk);
    m_noSprite->setVisible(!m_isOk);
    m_btn->setVisible(*text != '\0');
    m_btnLabel->setString(*text ? localText(text) : "");
    fitLabelWidth(m_btnLabel, byScreen(100, 240));
}

// With 500 owned and 800 needed, the research style shows "500" in the name label and "/800"
// behind it, and colours the 500. The other style leaves the name empty and shows and colours only
// the 800. The texts change width, so they are placed again each time.
void UpgradeCell::showAmounts()
{
    const bool isEnough = CCCommonUtils::isEnoughResourceByType(m_itemId, m_value);
    const std::string needed = CC_CMDITOA(m_value);
    CCLabelQJ* judged = m_researchStyle ? m_nameLabel.operator->() : m_valueLabel.operator->();
    judged->setColor(isEnough ? green : red);
    m_nameLabel->setString(m_researchStyle ? CC_CMDITOA(CCCommonUtils::getCurResourceByType(m_itemId)) : "");
    m_valueLabel->setString(m_researchStyle ? "/" + needed : needed);
    placeTexts();
}

void UpgradeCell::showTime()
{
    m_nameLabel->setString(m_timeTitle + " " + CC_SECTOA(m_leftTime));
    placeTexts();
}

/** Amounts follow the name; that of gold has a place of its own. */
void UpgradeCell::placeTexts()
{
    const float gap = m_type == item ? 5 : 0;
    if (m_narrowWidth > 0)
    {
        constexpr float amountShare = 0.3f; // or large ones would leave the name nothing
        fitLabelWidth(m_valueLabel, m_narrowWidth * amountShare);
        fitLabelWidth(m_value2Label, m_narrowWidth * amountShare);
        // The amounts are fitted first, because the name gets what they leave. In a width of 200
        // each amount may take 60; if both do, an item's name has 200 - 5 - 120 = 75.
        fitLabelWidth(m_nameLabel, m_narrowWidth - gap - m_valueLabel->getShownSize().width -
                                       m_value2Label->getShownSize().width);
    }
    else if (m_type == queue)
        fitLabelWidth(m_nameLabel, 385);
    if (m_type == gold)
        return;
    // Uses the shown size, so the amounts follow the name as it appears after fitting.
    const float x = m_nameLabel->getPositionX() + m_nameLabel->getShownSize().width + gap;
    m_valueLabel->setPositionX(x);
    m_value2Label->setPositionX(x + m_valueLabel->getShownSize().width);
}

void UpgradeCell::onEnterFrame(float /*seconds*/)
{
    if (m_type == resource)
    {
        showAmounts();
        // Comparing with the last result makes the row post only when it changes, in either
        // direction, and not at every tick.
        const bool wasOk = m_isOk;
        m_isOk = CCCommonUtils::isEnoughResourceByType(m_itemId, m_value);
        // The owner drops this row and builds a new one.
        if (m_isOk != wasOk)
            post(QueueController::refreshBuildUpgrade);
    }
    else if (m_type == queue || m_type == dragonQueue)
    {
        const QueueInfo* work = findQueue(m_value);
        // The smaller value wins, so the time can drop but not rise between refreshes. From 90 the
        // count goes to 89; if the queue has only 30 left, it jumps to 30. A queue that has
        // vanished gives 0 and ends the row.
        m_leftTime = std::min(m_leftTime - 1, work ? secondsLeft(*work) : 0); // allies may have helped
        showTime();
        // Nothing may touch the row's members after this, since leaving the parent can free it.
        if (m_leftTime < 1)
            removeFromParent();
    }
}

// Touches

bool UpgradeCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The touch area is a node of its own, apart from the button that is seen and scaled. The clip
    // node keeps buttons that are scrolled out of sight from reacting.
    if (!m_btn->isVisible() || m_type == research || !m_clipNode || !isTouchInside(m_clipNode.get(), touch) ||
        !isTouchInside(m_touchBtn, touch))
        return false;
    m_btn->setScale(1.1f);
    SoundController::sharedSound()->playEffects("ui_confirm");
    return true;
}

void UpgradeCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_btn->setScale(1);
}

void UpgradeCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Done before the tap test, so that a drag also returns the button to its normal size.
    m_btn->setScale(1);
    if (!isTap(touch, 10))
        return;
    switch (m_type)
    {
    case resource:
        openResourceItems();
        break;
    case item:
        openPanel(BatchBuyItemView::create(m_itemId, m_value));
        break;
    case gold:
        openPanel(ConfirmCoinView::create());
        break;
    case building:
        goToBuilding();
        break;
    case dragonBuilding:
        goToDragonBuilding();
        break;
    case queue:
    case dragonQueue:
        askSpeedUp();
        break;
    default:
        break;
    }
}

void UpgradeCell::goToBuilding()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (m_gotoBuildKey <= 0 || !city)
        return;
    constexpr int openUpgrade = 100;
    city->setUnMoveScence(false); // the way to the last one may not have ended
    city->onMoveToBuildAndPlay(m_gotoBuildKey, true, openUpgrade, m_gotoBuildKey);
    // Comes last, after m_gotoBuildKey has been used, because closing the popups may take this row
    // with them.
    PopupViewController::getInstance()->removeAllPopupView();
}

void UpgradeCell::goToDragonBuilding()
{
    DragonScene* valley = DragonScene::instance();
    if (m_gotoBuildKey <= 0 || !valley)
        return;
    valley->onMoveToBuildAndPlay(m_gotoBuildKey, true);
    PopupViewController::getInstance()->removeAllPopupView();
}

void UpgradeCell::openResourceItems()
{
    if (m_ownerId == 0)
        return openPanel(UseResToolView::create(m_itemId, m_createInfo, "ResBuildCreateView"));
    const std::string owner = std::to_string(m_ownerId);
    // Owner and type are copied out of the row before the post below, whose listeners may drop the
    // row.
    const int type = m_itemId;
    if (m_ownerType == buildingOwner)
        return openPanel(UseResToolView::create(type, owner, "ResBuildUpView"));
    post("_science_close");
    openPanel(UseResToolView::create(type, owner, "ResScienceUpView"));
}

// Speeding a queue up for gold

void UpgradeCell::askSpeedUp()
{
    // For ordinary queues the type follows from who owns the row, not from the queue it shows. The
    // work offered is the first of that type to end, which need not be the one in m_value.
    int type = m_ownerType == researchOwner ? researchQueue : buildQueue;
    if (m_type == dragonQueue)
    {
        // The valley's row checks its own queue first and asks nothing if that has ended or is of
        // another type.
        const QueueInfo* mine = findQueue(m_value);
        if (!mine || mine->type != dragonBuildQueue)
            return;
        type = dragonBuildQueue;
    }
    // Holding the row in a CCSafeObject keeps it alive while the dialog is open, even if its list
    // is rebuilt meanwhile. It leaves its parent only when endForGold reports success.
    const auto end = [row = CCSafeObject<UpgradeCell>(this)](const QueueInfo& job, int gold)
    {
        constexpr int fromBuilding = 1;
        if (QueueController::getInstance()->endForGold(job, gold, fromBuilding))
            row->removeFromParent();
    };
    const QueueInfo* work = findFirstToEnd(type);
    if (!work)
        return;
    YesNoDialog* question =
        YesNoDialog::showFinish(localText(type == researchQueue ? "121986" : "102120"), *work, end);
    // Only building work gets the changing price below; research and the valley keep what
    // showFinish has set up.
    if (!question || type != buildQueue)
        return;
    // What is free near the end needs no buff here.
    const auto priceNow = [qid = work->qid]
    {
        const QueueInfo* job = findQueue(qid);
        const int left = job ? secondsLeft(*job) : 0;
        // With 300 seconds free, 250 left cost nothing, while 400 left are priced as the full 400,
        // not as the 100 beyond the limit. A job that is gone counts as 0 left.
        return left <= GlobalData::shared()->freeSpeedUpTime ? 0 : CCCommonUtils::getGoldByTime(left);
    };
    question->costs(priceNow,
                    [qid = work->qid, end](int gold)
                    {
                        // Looked up again at the moment of the answer, as the job may have ended
                        // while the dialog was open; then nothing is spent here.
                        if (const QueueInfo* job = findQueue(qid))
                            end(*job, gold);
                    });
}

// Headings

UpgradeTitleCell* UpgradeTitleCell::create(const std::string& title)
{
    return createWith<UpgradeTitleCell>(&UpgradeTitleCell::init, title);
}

// A heading is set once and has neither tick nor touches, so a changed title needs a new cell.
bool UpgradeTitleCell::init(const std::string& title)
{
    CCBLoadFile("ResUpTitleCell02", this, this);
    m_titleLabel->setString(title);
    return true;
}

bool UpgradeTitleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_titleLabel);
}
