/*
 * Shows an event's name, description, time and a sample of its rewards in a popup. init fills in
 * what stays the same, while updateTime rewrites the time label on entering and then with every
 * tick. The popup has no way into the event: a touch that ends outside m_clickArea, or the close
 * handler, just closes it.
 */
#include "view/popup/events/ActivityTipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/events/EventParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

ActivityTipView* ActivityTipView::create(ActivityEventObj* event)
{
    return createWith<ActivityTipView>(&ActivityTipView::init, event);
}

bool ActivityTipView::init(ActivityEventObj* event)
{
    PopupBaseView::init();
    m_event = event;
    setIsHDPanel(true);
    useSheets(this, {8, 11}, {CCLoadSpriteType::goods});
    setModelLayerOpacity(160);
    // Binds the labels and nodes, so it has to come before anything is written to them.
    loadLayout(this, "ActivityReadyView", Director::shared()->getWinSize());
    setTitleName(localText("105807"));
    m_txt[0]->setString(event->name);
    m_txt[1]->setString(event->desc);
    m_txt[3]->setString(localText("105847"));
    m_txt[4]->setString(localText("105848"));
    initReward();
    ActivityController::getInstance()->activityRecord(1);
    touchesOnStage(this, 0, Swallow::no);
    tickOnStage(this, &ActivityTipView::updateTime);
    return true;
}

bool ActivityTipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_txt", m_txt)
        .MEMBERS(m_clickArea)
        .asFamily("m_rewardIcon", m_rewardIcon)
        .asFamily("m_rewardTxt", m_rewardTxt)
        .asFamily("m_numTxt", m_numTxt);
}

ControlHandler ActivityTipView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &ActivityTipView::onCloseClick);
}

void ActivityTipView::onEnter()
{
    PopupBaseView::onEnter();
    // Writes the time at once, so that the label needn't wait for the first tick.
    updateTime(0);
}

void ActivityTipView::initReward()
{
    constexpr int iconSize = 94;
    const ValueArray* rewards = m_event->getReward();
    // Without rewards the four places stay empty, the last one included.
    if (!rewards || rewards->count() == 0)
        return;
    const auto addTile = [](const Bound<Node>& place, Sprite* picture)
    {
        // The background goes in first, so that the picture is drawn over it.
        place->addChild(CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(3)));
        place->addChild(picture);
    };
    // Covers the three places that have an amount. An entry that is no dictionary leaves its place
    // empty, and the next ones are still filled.
    for (size_t i = 0; i < m_numTxt.size(); ++i)
    {
        auto* entry = dynamic_cast<ValueDict*>(rewards->get(static_cast<int>(i)));
        if (!entry)
            continue;
        const ShownReward reward = ShownReward::read(entry);
        m_rewardTxt[i]->setString(reward.name());
        m_numTxt[i]->setString(CC_ITOA(reward.amount));
        addTile(m_rewardIcon[i], createRewardPicture(reward, iconSize, true));
    }
    // The fourth place gets a fixed picture and text and no amount, however many rewards there
    // are.
    addTile(m_rewardIcon[3],
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("MonsterAttack_3.png"), iconSize));
    m_rewardTxt[3]->setString(localText("105849"));
}

void ActivityTipView::updateTime(float /*seconds*/)
{
    const auto& time = m_txt[2];
    const int now = worldTime();
    // With now at 1000, a start at 1600 counts down 600 seconds to the start; a start at 900 and
    // an end at 1300 count down 300 to the end. Two zero times get a fixed text, and in other
    // cases the label stays as it was.
    if (m_event->startTime > now)
        time->setString(localText("105804", {CC_SECTOA(m_event->startTime - now)}));
    else if (m_event->endTime > now)
        time->setString(localText("105805", {CC_SECTOA(m_event->endTime - now)}));
    else if (m_event->startTime == 0 && m_event->endTime == 0)
        time->setString(localText("105800"));
}

bool ActivityTipView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims the touch, as ccTouchEnded is called just for claimed ones.
    return true;
}

void ActivityTipView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // What counts is where the finger lifts: a touch that begins inside and ends outside closes
    // the popup too.
    if (!isTouchInside(m_clickArea, touch))
        onCloseClick(nullptr, 0);
}

void ActivityTipView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
