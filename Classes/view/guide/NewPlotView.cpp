/*
 * Shows a line of dialogue with one or two speakers and tells GuideView when it is over. init()
 * fills the layout and shifts its parts aside, onEnter() slides them back and starts a timer, and
 * canClick() then opens the line for taps or closes it at once. Whichever way it ends, the
 * playOver notice is posted, and GuideView removes this view and moves on. The plot id picks the
 * row with text and figures, while the step id picks timing and touch behaviour.
 */
#include "view/guide/NewPlotView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/guide/GuideView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int portraitSheet = 307;
// playMove() finds the single speaker's portrait by this tag in order to fade it in.
constexpr int portraitTag = 1000;
constexpr const char* ownPortrait = "1";
constexpr const char* attackPlot = "3080110";

using Steps = std::initializer_list<std::string_view>;
// In these steps touches are not swallowed, so what lies behind the dialogue gets them too.
const Steps sharingTouches = {"3070100", "3070200", "3070300", "3070400", "3070500", "3070600"};
// canClick() ends these when their time is up, and taps do not.
const Steps closingThemselves = {"3070200", "3070300", "3070400", "3070500"};
// Neither touches nor keys are registered for this step, so the tap handlers below do not run.
constexpr const char* deafStep = "3077000";

// How far two speakers come in from both sides.
constexpr float portraitWay = 600;
constexpr float textWay = 700;

bool isOneOf(const std::string& step, const Steps& steps)
{
    return std::ranges::find(steps, step) != steps.end();
}

/** Seconds until the line can be closed: there is something to be seen. */
float readingTime(const std::string& step)
{
    if (step == "3070400")
        return 3;
    return isOneOf(step, closingThemselves) ? 2 : 1;
}

/** How far the text slides in. */
float slideWay()
{
    return byScreen(700, 1600);
}

// The way is relative, so it has to be the exact opposite of the shift made while the line was
// filled in. Waiting and moving take 0.6 seconds together.
void slideIn(Node* node, float way)
{
    if (node)
        node->runAction(Sequence::create(DelayTime::create(0.3f), MoveBy::create(0.3f, {way, 0})));
}
} // namespace

NewPlotView* NewPlotView::create(const std::string& plotId)
{
    return createWith<NewPlotView>(&NewPlotView::init, plotId);
}

bool NewPlotView::init(const std::string& plotId)
{
    m_plotId = plotId;
    m_stepId = GuideController::share()->getCurGuideID();
    loadLayout(this, "PlotViewCCB");
    CCCommonUtils::setButtonTitle(m_atkBtn, localText("3000006"));
    // Hidden before refreshWord(), which shows it again for attackPlot alone.
    m_atkBtn->setVisible(false);
    refreshWord();
    SoundController::sharedSound()->playEffects("ui_guide");
    if (m_stepId != deafStep)
    {
        touchesOnStage(this, -100, isOneOf(m_stepId, sharingTouches) ? Swallow::no : Swallow::yes);
        keysOnStage(this, this);
    }
    return true;
}

// What is said

void NewPlotView::refreshWord()
{
    const auto read = [this](const char* key) { return CCCommonUtils::getPropById(m_plotId, key); };
    m_hasTwoSpeakers = false;
    // The number of parts in the name picks the layout: "a" is one speaker, "a|b" two. Any other
    // number fills in nothing. The names themselves are not shown.
    const size_t speakers = CCCommonUtils::splitString(read("name"), "|").size();
    if (speakers == 1)
        showOne(read("content"), read("figure"));
    else if (speakers == 2)
        showTwo(read("content"), read("figure"));
    m_canClick = false;
}

void NewPlotView::showOne(const std::string& content, const std::string& figure)
{
    m_main2Node->setVisible(false);
    m_nameText->setString("");
    m_contentText->setString(localText(content));
    const std::string seat = CCCommonUtils::getPropById(m_plotId, "seat");
    // Seat 1 raises the line by 100, seat 3 lowers it by 100, and any other value leaves it in
    // place.
    if (seat == "1" || seat == "3")
        m_mainNode->moveBy(0, seat == "1" ? 100 : -100);
    m_leftArr->setVisible(true);
    m_rightArr->setVisible(false);
    if (CCCommonUtils::getPropById(m_plotId, "at") != "2")
        m_txtNode->moveBy(slideWay(), 0);

    // This figure stands for the player, whose picture comes from the player's own data; its sheet
    // is loaded before the sprite is made.
    if (figure == ownPortrait)
    {
        useSheets(this, {portraitSheet});
        addPortrait(m_iconNode, CCLoadSprite::createSprite(player().getBodyPic()));
    }
    else
    {
        // Other figures name a picture without its ending: "guide_woman" becomes
        // "guide_woman.png", or "guide_archer.png" on the one channel tested here.
        const bool isReplaced =
            figure == "guide_woman" && GlobalData::shared()->publishChannel == "cafebazaar";
        addPortrait(m_iconNode, CCLoadSprite::createSprite((isReplaced ? "guide_archer" : figure) + ".png"));
    }

    // With the button visible, ccTouchEnded() no longer closes the line on a tap just anywhere;
    // the tap must hit the button.
    if (m_plotId == attackPlot)
    {
        m_atkBtn->setVisible(true);
        CCCommonUtils::setButtonTitle(m_atkBtn, localText("3000010"));
    }
    if (m_plotId == attackPlot || m_plotId == "3070510")
        m_nextNode->setVisible(false);
}

void NewPlotView::showTwo(const std::string& content, const std::string& figure)
{
    m_hasTwoSpeakers = true;
    // Portraits start 600 to the left and texts 700 to the right of their places. playMove() takes
    // them back by the same amounts.
    for (Node* icon : partsOf(m_iconNode, m_icon2Node))
        icon->moveBy(-portraitWay, 0);
    for (Node* text : partsOf(m_txtNode, m_txt2Node))
        text->moveBy(textWay, 0);
    m_leftArr->setVisible(true);
    m_rightArr->setVisible(false);
    m_mainNode->moveBy(0, 170);

    m_nameText->setString("");
    m_name2Text->setString("");
    const std::vector<std::string> lines = CCCommonUtils::splitString(content, "|");
    // "101|102" gives 101 to the first speaker and 102 to the second. With fewer than two parts
    // the layout's own texts stay, and parts beyond the second are ignored.
    if (lines.size() >= 2)
    {
        m_contentText->setString(localText(lines[0]));
        m_content2Text->setString(localText(lines[1]));
    }
    const std::vector<std::string> figures = CCCommonUtils::splitString(figure, "|");
    if (figures.size() >= 2)
    {
        for (const auto& [holder, name] :
             {std::pair(m_iconNode.getObject(), figures[0]), {m_icon2Node.getObject(), figures[1]}})
        {
            Sprite* portrait = CCLoadSprite::createSprite(name + ".png");
            portrait->setAnchorPoint({0, 0});
            if (holder)
                holder->addChild(portrait);
        }
    }
    m_main2Node->setVisible(true);
}

void NewPlotView::addPortrait(Node* holder, Sprite* portrait)
{
    portrait->setAnchorPoint({0, 0});
    if (holder)
        holder->addChild(portrait, 0, portraitTag);
}

// On stage

void NewPlotView::onEnter()
{
    CCAniNode::onEnter();
    playTimeline("Loop");
    playMove();
}

void NewPlotView::playMove()
{
    if (!m_hasTwoSpeakers)
    {
        // The figure is compared with the one remembered at the last tap, so a speaker who goes on
        // talking does not fade in again.
        const bool isNewSpeaker =
            CCCommonUtils::getPropById(m_plotId, "figure") != GuideController::share()->getCurrentFigure();
        auto* portrait = dynamic_cast<Sprite*>(m_iconNode->getChildByTag(portraitTag));
        if (portrait && isNewSpeaker)
        {
            portrait->stopAllActions();
            portrait->setOpacity(0);
            portrait->runAction(FadeIn::create(0.3f));
        }
        slideIn(m_txtNode, -slideWay());
    }
    else
    {
        for (Node* icon : partsOf(m_iconNode, m_icon2Node))
            slideIn(icon, portraitWay);
        for (Node* text : partsOf(m_txtNode, m_txt2Node))
            slideIn(text, -textWay);
    }
    // The shortest reading time is 1 second, so the slide of 0.6 seconds is over before the line
    // can be closed.
    scheduleOnce(&NewPlotView::canClick, readingTime(m_stepId));
}

void NewPlotView::canClick(float /*unused*/)
{
    m_canClick = true;
    if (isOneOf(m_stepId, closingThemselves))
        onCloseClick(nullptr, 0);
}

// Touches

bool NewPlotView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    // From here on the touch is claimed even while m_canClick is false: an early tap is used up
    // without effect.
    if (!getParent() || !isVisible())
        return false;
    if (m_canClick && m_atkBtn->isVisible() && isTouchInside(m_atkBtn, touch))
        m_atkBtn->ccTouchBegan(touch, event);
    return true;
}

void NewPlotView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (!m_canClick)
        return;
    // Remembered before the notice goes out, because the next line compares its own figure with
    // this one in playMove().
    GuideController::share()->setCurrentFigure(CCCommonUtils::getPropById(m_plotId, "figure"));
    // The timer closes these steps. A second notice from here would make GuideView call next()
    // twice.
    if (isOneOf(m_stepId, closingThemselves))
        return;
    if (!m_atkBtn->isVisible())
        onCloseClick(nullptr, 0);
    else if (isTouchInside(m_atkBtn, touch))
        m_atkBtn->ccTouchEnded(touch, event);
}

// GuideView takes this view off its layer in answer to the notice, so posting is the last thing
// done on each way here.
void NewPlotView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    post(GuideView::playOver);
}

void NewPlotView::onAtkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    post(GuideView::playOver);
}

// Prefers the attack button while it is shown. Step 3070500 gives null, so there is nothing to
// point at.
Node* NewPlotView::getGuideNode()
{
    if (m_atkBtn && m_atkBtn->isVisible())
        return m_atkBtn;
    return m_stepId == "3070500" ? nullptr : m_mainNode.getObject();
}

// Bindings

bool NewPlotView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Nodes of the layout reach the members through this list, so a new Bound member needs an
    // entry here.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_main2Node, m_iconNode, m_icon2Node, m_txtNode, m_txt2Node, m_contentText,
                 m_content2Text, m_nameText, m_name2Text, m_nextNode, m_next2Node, m_leftArr, m_rightArr,
                 m_closeBtn, m_atkBtn);
}

ControlHandler NewPlotView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &NewPlotView::onCloseClick)
        .does("onAtkClick", &NewPlotView::onAtkClick);
}
