/*
 * Shows the player's own milestones among those of all players, as a scrolling timeline in a
 * popup. Only when the fade-in has ended are the player's times requested. setScrollData merges
 * them with the fixed rows of the events table into m_milestones, newest first, and showTimeline
 * stacks pictures and texts upwards in that order. On the way getStringByDialog also stores the
 * player's own texts in m_shareTexts, which the share request sends later. Closing plays the
 * fade-out first, and its end removes the popup.
 */
#include "view/popup/events/AnniversaryInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/EventCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
/** What happened, by its text. The player's own have a type from 1. */
struct Event
{
    // A text id that is also the key by which getStringByDialog finds the row again, so no two
    // rows may share one.
    const char* text;
    const char* picture;
    int type = 0;
    int time = 0; // of what happened to all
};
// The rows of type 0 must stay sorted newest first: setScrollData copies them in this order, and
// insertIntoArr relies on it to find its place. The other rows are looked up by type and may stand
// anywhere.
constexpr Event events[] = {
    {"150006", "ann_pic_boss.png", 0, 1433952000},
    {"150005", "ann_pic_zhuanpan.PNG", 0, 1425916800},
    {"150004", "ann_pic_shijie.PNG", 0, 1413993600},
    {"150003", "ann_pic_xianshihuodong.PNG", 0, 1409760000},
    {"150002", "ico107000.png", 0, 1404144000},
    {"150007", "ann_pic_xincheng.PNG", 1},
    {"150008", "ann_pic_gongji.PNG", 2},
    {"150010", "ann_pic_beigongji.PNG", 3},
    {"150011", "ann_pic_jijie.PNG", 4},
};
constexpr const char* fadeIn = "FadeIn";
constexpr const char* fadeOut = "FadeOut";
constexpr Color3B ink{81, 48, 13};
} // namespace

AnniversaryInfoView* AnniversaryInfoView::create()
{
    return createWith<AnniversaryInfoView>(&AnniversaryInfoView::init);
}

bool AnniversaryInfoView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 200});
    CCBLoadFile("AnniversaryInfoView", this, this);
    m_titleTxt->setString(localText("150013"));
    m_headTxt->setString(player().name);
    m_scrollView = scrollIn(m_scrollNode);
    touchesOnStage(this, 1, Swallow::yes);
    keysOnStage(this, this);
    return true;
}

bool AnniversaryInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nodeBG, m_scrollNode, m_titleTxt, m_headTxt, m_sprSubBg);
}

// Opening and closing

void AnniversaryInfoView::onEnter()
{
    PopupBaseView::onEnter();
    playTimeline(fadeIn, &AnniversaryInfoView::AnimationCallback);
}

// Serves both timelines and tells them apart by the name of the sequence that ended. The callback
// is cleared first; close sets it again through playTimeline.
void AnniversaryInfoView::AnimationCallback()
{
    getAnimationManager()->setAnimationCompletedCallback(nullptr, {});
    const std::string ended = getAnimationManager()->getLastCompletedSequenceName();
    if (ended == fadeIn)
    {
        m_sprSubBg->setOpacity(150);
        request(this, new AnniversaryGetCommand).then(&AnniversaryInfoView::setScrollData);
    }
    else if (ended == fadeOut)
    {
        removeFromParent();
    }
}

bool AnniversaryInfoView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch on the panel is left unclaimed for others; one beside it closes the popup.
    if (isTouchInside(m_nodeBG, touch))
        return false;
    close();
    return true;
}

void AnniversaryInfoView::close()
{
    m_scrollView->setVisible(!m_scrollView->isVisible());
    playTimeline(fadeOut, &AnniversaryInfoView::AnimationCallback);
}

// The milestones

void AnniversaryInfoView::setScrollData(ValueDict* times)
{
    // Names must be set before showTimeline, which puts them into the texts. The language is kept
    // for the share request.
    m_lang = LocalController::shared()->getLanguageFileName();
    m_ownName = player().name;
    m_atkName = times->getText("atkName");
    m_milestones.clear();
    for (const Event& event : events)
        if (event.type == 0)
            m_milestones.push_back({event.text, event.time});
    int type = 0;
    // The order of the keys gives the types: regTime is 1, teamAtkTime is 4. The type counts on
    // even where a time is 0 and nothing is inserted, so the later keys keep their numbers.
    for (const char* key : {"regTime", "atkTime", "defTime", "teamAtkTime"})
        insertIntoArr(times->getDouble(key), ++type);
    showTimeline();
}

/** Behind those of the same second. */
void AnniversaryInfoView::insertIntoArr(double milliseconds, int type)
{
    if (milliseconds == 0)
        return;
    // The division comes before the cast because the milliseconds would not fit an int. For
    // example, 1420000000000 becomes 1420000000, which goes after the row of 1425916800 and before
    // that of 1413993600.
    const auto time = static_cast<int>(milliseconds / 1000);
    const auto* event = std::ranges::find(events, type, &Event::type);
    const auto older =
        std::ranges::find_if(m_milestones, [time](const Milestone& other) { return time > other.time; });
    m_milestones.insert(older, {event->text, time});
}

std::string AnniversaryInfoView::getStringByDialog(int index)
{
    const Milestone& milestone = m_milestones[index];
    const auto* event = std::ranges::find(events, std::string_view(milestone.text),
                                          [](const Event& one) { return std::string_view(one.text); });
    m_picName = event->picture;
    // The arguments go by position: the date, then the player's name for types from 1, then
    // m_atkName for type 2 alone. A row of type 0 passes just the date.
    std::vector<std::string> arguments = {CCCommonUtils::timeStampToYMD(milestone.time)};
    if (event->type > 0)
        arguments.push_back(m_ownName);
    if (event->type == 2)
        arguments.push_back(m_atkName);
    std::string text = localText(milestone.text, arguments);
    // Type 1 goes to index 0, type 4 to index 3. A milestone without a time never gets here, so
    // its text stays empty.
    if (event->type > 0)
        m_shareTexts[event->type - 1] = text;
    return text;
}

bool AnniversaryInfoView::isShareOffered()
{
    const GlobalData* global = GlobalData::shared();
    // With the switch on, the version plays no part. With it off, a value of 100 offers sharing
    // from version 101 on, and a negative value rules it out.
    if (global->anniversarySwitch)
        return GlobalData::isGoogle();
    const int version = wholeOf(CCDevice::getVersionCode());
    LOG_INFO("k_vers:%d,versionStr:%d", global->anniversaryValue, version);
    return GlobalData::isGoogle() && global->anniversaryValue >= 0 && global->anniversaryValue < version;
}

/** Gives the height. */
float AnniversaryInfoView::addText(const std::string& text, float size, float width, float x, float y)
{
    SystemLabel* label = SystemLabel::create(text, "Helvetica", size, {width, 0}, HorizontalAlignment::left);
    label->setAnchorPoint({0, 0});
    label->setPosition(x, y);
    label->setColor(ink);
    m_scrollView->addChild(label);
    return label->getContentSize().height;
}

/** From the bottom up: the newest lies lowest. */
void AnniversaryInfoView::showTimeline()
{
    constexpr float axisWidth = 27;
    const Size view = m_scrollNode->getContentSize();
    // The lower edge of whatever is placed next. Each block adds its own height and a gap, so
    // blocks have to be built in the order they are stacked.
    float y = 50;
    if (isShareOffered())
    {
        Button* share = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
        share->setPreferredSize({300, 64});
        CCCommonUtils::setButtonTitle(share, localText("107098"));
        share->setAnchorPoint({0, 0});
        share->setPosition(view.width / 2 - 150, y);
        share->addTargetWithActionForControlEvents(this, &AnniversaryInfoView::fbShare,
                                                   ControlEvent::touchUpInside);
        m_scrollView->addChild(share);
        y += share->getContentSize().height + 10;
    }
    y += addText(localText("150012", {m_ownName}), 20, 450, 10, y) + 20;

    // Added before the dots, so that they are drawn over it. Its place and length follow after the
    // loop, when the heights of the milestones are known.
    NineSprite* axis = CCLoadSprite::createScale9Sprite("anniversay_zhou.png");
    axis->setAnchorPoint({0.5f, 0});
    m_scrollView->addChild(axis);
    float axisStart = 0;
    for (int i = 0; i < std::ssize(m_milestones); ++i)
    {
        // Must run before the picture is created, since it also sets m_picName for this milestone.
        const std::string text = getStringByDialog(i);
        Sprite* picture = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(m_picName), 360, false);
        picture->setAnchorPoint({0, 0});
        picture->setPosition(60, y);
        m_scrollView->addChild(picture);
        // The content size ignores scaling, so the height on screen needs the factor.
        y += picture->getContentSize().height * picture->getScaleY() + 5;
        y += addText(text, 22, 400, 60, y);
        if (i == 0)
            axisStart = y;
        Sprite* dot = CCLoadSprite::createSprite("anniversay_dian.png");
        dot->setPosition(10, y - 30);
        m_scrollView->addChild(dot);
        y += 15;
    }
    // Runs from the first dot to 30 above the last one. With axisStart 300 and y 900 it reaches
    // from 270 to 885, and the last dot sits at 855.
    axis->setPosition(10, axisStart - 30);
    axis->setPreferredSize({axisWidth, y - axisStart + 15});

    const std::string closing =
        localText("150000", {m_ownName, m_ownName, m_ownName}) + "\n" + localText("150001");
    y += addText(closing, 20, 450, 10, y) + 15;
    m_scrollView->setContentSize({m_scrollView->getContentSize().width, y});
    // Aligns the upper end of the content with the upper edge of the view: content 1500 high in a
    // view of 700 gives an offset of -800. The popup thus opens at the closing text and the oldest
    // milestones.
    m_scrollView->setContentOffset({0, view.height - y});
}
