/*
 * Builds two kinds of rows: a function of the alliance with an icon and a count, and a piece of
 * news in a coloured bubble. For a function, init loads the layout and listens for changed counts;
 * updateNum takes the number from waiting, and a tap passes from ccTouchEnded to clickHandle,
 * which opens the popup for m_type. For a piece of news, setData and showCell choose the text and
 * hand it to show, which dresses the cell by the event's type and ends in layOut.
 */
#include "view/popup/alliance/AllianceInfoRows.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceEventInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/chat/ChatView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

// A function

AllianceFunCell* AllianceFunCell::create(const std::string& title, AllianceInfo* info,
                                         const std::string& iconName, Node* touchArea, int type)
{
    return createWith<AllianceFunCell>(&AllianceFunCell::init, title, info, iconName, touchArea, type);
}

bool AllianceFunCell::init(const std::string& title, AllianceInfo* info, const std::string& iconName,
                           Node* touchArea, int type)
{
    m_allianceInfo = info;
    m_touchArea = touchArea;
    m_type = type;
    loadLayout(this, "AllianceFunCell");
    m_nameTxt->setString(title);
    m_iconNode->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(iconName);
    if (isHD())
    {
        icon->setPosition(67.7f, 33.1f);
        icon->setScale(2);
    }
    m_iconNode->addChild(icon);
    // The other pictures are as small as a telephone shows them, and a tablet doubles them.
    CCCommonUtils::setSpriteMaxSize(icon, type == territory ? byScreen(80, 160) : 80, false);
    releaseSheetsWith(this, {7, 205});
    // The touch is not swallowed, so others can see it too; a tap therefore has to be told from a
    // drag in ccTouchEnded.
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, AllianceManager::militaryNumChange, &AllianceFunCell::updateNum);
    observeOnStage(this, AllianceManager::helpNumChange, &AllianceFunCell::updateNum);
    return true;
}

bool AllianceFunCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_iconNode, m_renderBG, m_helpNumNode, m_helpNumTxt);
}

void AllianceFunCell::onEnter()
{
    Node::onEnter();
    loadSheets({7, 205});
    // init leaves the badge alone, so the number is first worked out here, and again at each
    // entry.
    updateNum(nullptr);
}

void AllianceFunCell::updateNum(RefObject* /*object*/)
{
    const int count = waiting();
    m_helpNumNode->setVisible(count > 0);
    if (count > 0)
        m_helpNumTxt->setString(CC_ITOA(count));
}

/** Only the own alliance has anything for the player. */
int AllianceFunCell::waiting() const
{
    const AllianceInfo& own = AllianceInfo::own();
    if (!player().isInAlliance() || own.uid != m_allianceInfo->uid)
        return 0;
    // A 0 here counts as a sign-in still to be made and adds one to the badge: with
    // allianceWageNum 2, allianceContributionRewardNum 1 and no tax reward, it shows 4.
    const bool canSignIn = PortActController::getInstance()->m_isValid == 0;
    switch (m_type)
    {
    case help:
        return own.helpcount + AllianceManager::getInstance()->staminaRequests;
    case war:
        return own.militaryNum;
    case signIn:
        return own.allianceWageNum + own.allianceContributionRewardNum + (canSignIn ? 1 : 0) +
               own.hasTaxReward;
    default:
        return 0;
    }
}

bool AllianceFunCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The touch must also lie in the area handed to create, so a part of the row outside it does
    // not respond.
    return isTouchInside(m_renderBG, touch) && isTouchInside(m_touchArea, touch);
}

void AllianceFunCell::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // A vertical move of 29 still counts as a tap, one of 30 does not. ccTouchBegan is asked again
    // so that the finger also has to be lifted on the row.
    if (movedY(touch) >= 30 || !ccTouchBegan(touch, event))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    clickHandle();
}

void AllianceFunCell::clickHandle()
{
    PopupViewController* popups = PopupViewController::getInstance();
    switch (m_type)
    {
    case war:
        popups->addPopupInView(AllianceWarView::create(0));
        break;
    case signIn:
        popups->addPopupInView(AllianceSignView::create(0));
        break;
    case science:
        popups->addPopupInView(AllianceScienceView::create());
        break;
    case shop:
        popups->addPopupInView(AllianceShopView::create(0, 1));
        break;
    case help:
        popups->addPopupInView(AllianceHelpView::create());
        break;
    case commentBoard:
        popups->addPopupInView(ChatView::create(3, m_allianceInfo->uid, 0), false);
        break;
    case territory:
        popups->addPopupInView(AllianceTerritoryView::createAtCity());
        break;
    }
}

// A piece of news

namespace
{
struct Look
{
    const char* arrow;
    const char* bubble;
    Color3B text;
    bool hasBubble;
};
constexpr Look attack{"Alliance_info_Red_02.png", "Alliance_info_Red.png", {122, 60, 57}, true};
constexpr Look research{"Alliance_info_blue_01.png", "Alliance_info_blue.png", {29, 101, 131}, true};
constexpr Look other{"Alliance_info_green_01.png", "Alliance_info_green.png", {90, 119, 57}, false};

// Types other than the two attacks and research, unknown ones included, get the green look, whose
// bubble stays hidden.
const Look& lookOf(int type)
{
    return type == AllianceEventInfo::gathererAttacked || type == AllianceEventInfo::cityAttacked ? attack
           : type == AllianceEventInfo::research                                                  ? research
                                                                                                  : other;
}

// Indexed by the event's type, from 0 to 10, so the order must follow the type numbers, and a
// further type needs a further entry.
constexpr const char* icons[] = {"event_fail.png",     "event_fail.png",      "event_science.png",
                                 "event_add.png",      "event_exit.png",      "event_announce.png",
                                 "event_announce.png", "tile_pop_icon21.png", "tile_pop_icon21.png",
                                 "event_announce.png", "event_announce.png"};

const char* iconOf(int type)
{
    return type >= 0 && type < std::ssize(icons) ? icons[type] : "";
}

/** Of today only the hour. */
std::string timeText(int time)
{
    // The first ten characters are compared as the date, so this depends on timeStampToDHM
    // beginning with a date ten wide, in the manner of 2024-05-01.
    constexpr size_t date = 10;
    const std::string full = CCCommonUtils::timeStampToDHM(time);
    const std::string now = CCCommonUtils::timeStampToDHM(serverTime());
    return full.compare(0, date, now, 0, date) == 0 ? CCCommonUtils::timeStampToHour(time) : full;
}
} // namespace

AllianceEventCell* AllianceEventCell::create(AllianceEventInfo* event, AllianceEventInfo* newer)
{
    return createWith<AllianceEventCell>(&AllianceEventCell::init, event, newer);
}

bool AllianceEventCell::init(AllianceEventInfo* event, AllianceEventInfo* newer)
{
    loadSheets({7});
    loadLayout(this, "AllianceEventCell");
    setData(event, newer);
    return true;
}

bool AllianceEventCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickBg, m_moveNode, m_icon, m_cellBg, m_arrow, m_timeTxt, m_contentTxt, m_node1, m_node2);
}

std::string AllianceEventCell::textOf(AllianceEventInfo* event)
{
    const std::string text = event->getContent();
    return text.empty() && event->type == AllianceEventInfo::announcement ? localText("115087") : text;
}

int AllianceEventCell::heightOf(const CCLabelQJTTF* text)
{
    // The content size does not include the label's scale, so that is applied here. A scaled
    // height of 40 gives 46 and is raised to 56 on a telephone, while 70.5 gives 76, the fraction
    // being cut off.
    const int height = static_cast<int>(text->getContentSize().height * text->getOriginScaleY() + 6);
    return std::max(height, byScreen(56, 112));
}

bool AllianceEventCell::hasTime(const AllianceEventInfo* event, const AllianceEventInfo* newer)
{
    constexpr int sameTime = 600;
    // Events close together share one time: a newer one 599 later hides it, one 600 later does
    // not, and without a newer one it is shown. Only neighbours are compared, so a long run of
    // close events has its time at the newest.
    return !newer || newer->time - event->time >= sameTime;
}

void AllianceEventCell::setData(AllianceEventInfo* event, AllianceEventInfo* newer)
{
    loadSheets({7});
    m_eventInfo = event;
    m_node2->setVisible(hasTime(event, newer));
    show(textOf(event));
}

void AllianceEventCell::showCell(AllianceEventInfo* event)
{
    constexpr int longest = 50;
    m_eventInfo = event;
    const std::string text = textOf(event);
    // Cut by characters, so no letter of several bytes is split: a text of 50 is shown whole, one
    // of 51 loses its last character and gets the dots.
    const std::string beginning = CCCommonUtils::subStrByUtf8(text, 0, longest);
    show(beginning.size() < text.size() ? beginning + "..." : text);
}

void AllianceEventCell::show(const std::string& text)
{
    m_contentTxt->setString(text);
    // The cell may be filled more than once, and without this the icons would pile up.
    m_icon->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(iconOf(m_eventInfo->type));
    icon->setScale(50 / icon->getContentSize().width);
    icon->setPositionY(-8);
    m_icon->addChild(icon);

    const Look& look = lookOf(m_eventInfo->type);
    m_arrow->setDisplayFrame(CCLoadSprite::loadResource(look.arrow));
    m_cellBg->setSpriteFrame(CCLoadSprite::loadResource(look.bubble));
    m_contentTxt->setColor(look.text);
    m_arrow->setVisible(look.hasBubble);
    m_cellBg->setVisible(look.hasBubble);
    m_timeTxt->setColor({143, 143, 143});
    m_timeTxt->setString(timeText(m_eventInfo->time));
    // Comes last, since the height is measured from the text set above.
    layOut();
}

void AllianceEventCell::layOut()
{
    // On a telephone the bubble follows the text: a height of 100 puts m_moveNode at 48 and
    // m_node2 at 90. A tablet uses fixed sizes and places. The anchors at the bottom make the
    // backgrounds grow upwards.
    const auto height = static_cast<float>(heightOf(m_contentTxt));
    m_cellBg->setContentSize(byScreen(Size{534, height}, Size{1370, 112}));
    m_cellBg->setAnchorPoint({0.5f, 0});
    m_moveNode->setPositionY(byScreen(height - 52, 0));
    m_node2->setPositionY(byScreen(height - 10, 97.2f));
    m_clickBg->setContentSize(byScreen(Size{534, height}, Size{1530, 120}));
    m_clickBg->setAnchorPoint({0.5f, 0});
}

bool AllianceEventCell::checkIsEventInSide(Touch* touch) const
{
    return isTouchInside(m_clickBg, touch) && isTouchUnclipped(m_clickBg, touch);
}

void AllianceEventCell::flash(RefObject* target, NoticeHandler then)
{
    // A second call during the flash drops the first one's pending callback, so it runs once, 0.45
    // seconds after the last call.
    m_clickBg->stopAllActions();
    m_clickBg->runAction(Sequence::create(FadeTo::create(0.25f, 100), FadeTo::create(0.15f, 2),
                                          DelayTime::create(0.05f),
                                          ObjectCallback::create(target, then, m_eventInfo)));
}
