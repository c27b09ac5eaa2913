/*
 * Gives the event screens their common parts: running state and countdown, titles, banners, reward
 * pictures and text boxes that scroll when needed. The functions keep no state of their own, but
 * beginExchangeDay changes the refresh data in ActivityController. Banners come from the script
 * pack where it can draw them, with a plain one built here as the fallback.
 */
#include "view/popup/events/EventParts.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/ShownReward.h"

// With a start of 100 and an end of 200 it is true from 101 to 199.
bool isRunning(const ActivityEventObj* event)
{
    const int now = worldTime();
    return event->startTime < now && now < event->endTime;
}

// With a start of 100 and an end of 200 the text counts 10 seconds to the beginning at 90, and 50
// seconds to the end at 150.
std::string countdownOf(const ActivityEventObj* event)
{
    const int now = worldTime();
    if (isRunning(event))
        return localText("105805", {CC_SECTOA(event->endTime - now)});
    return event->startTime > now ? localText("105804", {CC_SECTOA(event->startTime - now)}) : "";
}

std::string titleOf(const ActivityEventInfo& score)
{
    // The current phase may lie past the last one: 6 of 5 is shown as 5 of 5.
    const int phase = std::min(score.curPhase, score.maxPhase);
    return localText("105835", {std::to_string(phase), std::to_string(score.maxPhase)}) + " " + score.name;
}

// Banners

namespace
{
CCLabelQJ* addText(Node* banner, const std::string& text, float y, const Color3B& color, float size,
                   const Size& box)
{
    CCLabelQJ* label = CCLabelQJ::create(text, size, box, HorizontalAlignment::left, VerticalAlignment::top);
    // The anchor is the top left corner, so y is the upper edge and longer texts grow downwards.
    label->setAnchorPoint({0, 1});
    label->setPosition(16, y);
    label->setColor(color);
    banner->addChild(label);
    return label;
}

Node* createPlainBanner(const ActivityEventObj* event, const std::string& text)
{
    constexpr float usualFont = 24;
    Node* banner = Node::create();
    Sprite* picture = CCLoadSprite::createSprite("activity_ad_beiyong.png");
    picture->setAnchorPoint({0, 0});
    banner->addChild(picture);
    addText(banner, event->name, 245, {255, 219, 117}, 36, {});
    addText(banner, text, 201, {0, 249, 0}, usualFont, {300, 0});
    return banner;
}
} // namespace

Node* createEventBanner(ActivityEventObj* event, const std::string& text)
{
    LuaController* scripts = LuaController::getInstance();
    Node* banner = scripts->checkActLuaValid(event) ? scripts->createActivityAdCell(event) : nullptr;
    // A script may return a node with nothing in it. That counts as no banner, otherwise the
    // player would see a blank page.
    if (!banner || banner->getChildrenCount() == 0)
        banner = createPlainBanner(event, text);
    if (isHD())
    {
        using namespace EventBanner;
        banner->setContentSize({});
        // 1156 / 640 and 645 / 357 are both about 1.81, so the picture is enlarged with hardly any
        // distortion.
        banner->setScale(static_cast<float>(padWidth) / width, static_cast<float>(padHeight) / height);
    }
    return banner;
}

void addCurtains(Node* holder, float bannerWidth, float curtainWidth, int touchPriority)
{
    if (!holder)
        return;
    // One ends where the banner begins, the other begins where it ends: for a banner of 1156 and
    // curtains of 200 they cover -200 to 0 and 1156 to 1356.
    for (const float x : {-curtainWidth, bannerWidth})
    {
        CCModelLayerColor* curtain = CCModelLayerColor::create();
        curtain->setContentSize({curtainWidth, EventBanner::padHeight});
        curtain->setAnchorPoint({0, 0});
        curtain->setColor({0, 0, 0});
        curtain->setOpacity(255);
        curtain->setTouchPriority(touchPriority);
        curtain->setPosition(x, 0);
        holder->addChild(curtain);
    }
}

Sprite* createRewardPicture(const ShownReward& reward, int size, bool enlarge)
{
    Sprite* picture = CCLoadSprite::createSprite(reward.picture(), true, CCLoadSpriteType::goods);
    return CCCommonUtils::setSpriteMaxSize(picture, size, enlarge);
}

void beginExchangeDay(const std::string& eventId)
{
    auto* controller = ActivityController::getInstance();
    const auto refresh = controller->m_exchangeRefreshInfos.find(eventId);
    // An unknown event is left alone, and a stamp of today keeps its count. On another day the
    // stamp is renewed along with the count, so a second call that day changes nothing.
    if (refresh == controller->m_exchangeRefreshInfos.end() ||
        controller->checkIsToday(refresh->second.refreshStamp))
        return;
    refresh->second.refreshStamp = serverTime();
    refresh->second.refreshCount = 0;
}

void putTextInBox(Node* box, Node* holder, const CCLabelQJ* text)
{
    if (!box || !holder || !text)
        return;
    const Size size = box->getContentSize();
    const float height = text->getShownSize().height;
    // A node can have only one parent, so the holder has to leave its old one before it is added
    // below. The false keeps its running actions.
    holder->removeFromParent(false);
    if (height <= size.height)
    {
        // A text of 40 in a box of 100 puts the holder at 50 - 20 = 30.
        holder->setPosition(0, size.height / 2 - height / 2);
        box->addChild(holder);
        return;
    }
    ScrollView* view = ScrollView::create(size);
    view->setDirection(ScrollDirection::vertical);
    holder->setPosition(0, 0);
    view->addChild(holder);
    box->addChild(view);
    // Comes last, when the holder is in the view and the view in its box, so that reading begins
    // at the first line.
    showFromTop(view, height);
}
