/*
 * Runs a speech bubble on notices. A show notice names the speaker; onShow puts the bubble over
 * it, writes a line and starts a timer, and onHide ends the bubble or makes it blink. The kind
 * picks a row of talks, which gives the lines, the two notice names and the offset. While the
 * bubble is visible, the frame tick keeps it beside the speaker. m_next is the cursor into the
 * lines, shared by showing, blinking and nextLine.
 */
#include "scene/cropscene/TalkNoticeCell.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"
#include "model/GlobalData.h"
#include "scene/cropscene/CommodityCCB.h"
#include "scene/cropscene/Person.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr float shownFor = 5;
constexpr float width = 240;

struct Talk
{
    std::vector<const char*> lines;
    const char* showNotice;
    const char* removeNotice;
    Point offset; // from the speaker
};

// Indexed by kind, so the rows must keep the order of the Kind enum.
const Talk talks[] = {
    {{"105829", "105830", "105831", "105832", "105833"}, Person::talks, Person::leaves, {40, 50}},
    {{"138040"}, Person::talksOfCrossServer, Person::leaves, {40, 50}},
    {{"151012"}, CommodityCCB::talks, CommodityCCB::leaves, {40, 150}}};

/** Until the next war between kingdoms; 0 when none is planned. */
int secondsToWar()
{
    const int now = worldTime();
    const ValueArray* events = ActivityController::getInstance()->m_eventList;
    for (int i = 0; events && i < events->count(); ++i)
    {
        const auto* event = dynamic_cast<ActivityEventObj*>(events->get(i));
        // The first match in list order counts; later events are not compared with it.
        if (event && event->type == ActivityEventObj::crossServerWar && event->startTime > now)
            return event->startTime - now;
    }
    return 0;
}
} // namespace

TalkNoticeCell* TalkNoticeCell::create(int kind)
{
    return createWith<TalkNoticeCell>(&TalkNoticeCell::initTalkNoticeCell, kind);
}

bool TalkNoticeCell::initTalkNoticeCell(int kind)
{
    // Has to come before the lookup, since kind is used as an index into talks.
    if (kind < citizen || kind > merchant)
        return false;
    const Talk& talk = talks[kind];
    m_kind = kind;
    m_lines = talk.lines;
    CCBLoadFile("TalkNoticeCell", this, this);
    if (kind == merchant)
        m_msgLabel->setString(localText(m_lines[0]));
    observeOnStage(this, talk.showNotice, &TalkNoticeCell::onShow);
    observeOnStage(this, talk.removeNotice, &TalkNoticeCell::onRemove);
    tickOnStage(this, &TalkNoticeCell::onEnterFrame, 0);
    return true;
}

bool TalkNoticeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_bg9Spr, m_msgLabel, m_touchNode);
}

std::string TalkNoticeCell::nextLine() const
{
    // While a war lies ahead, the countdown replaces the line. Otherwise m_next must be below the
    // number of lines.
    const int left = m_kind == crossServerWar ? secondsToWar() : 0;
    return left > 0 ? localText("105804", {CC_SECTOA(left)}) : localText(m_lines[m_next]);
}

void TalkNoticeCell::say(const std::string& line)
{
    m_msgLabel->setString(line);
    // A label 80 high gives 80 * 0.75 + 10 = 70 and a background of 90. One 40 high would give 40,
    // so 60 applies and the background is 80.
    const float height = std::max(m_msgLabel->getContentSize().height * 0.75f + 10, 60.f);
    m_bg9Spr->setContentSize({width, height + 20});
    m_msgLabel->setPositionY(m_bg9Spr->getPositionY() + (height + 20) / 2);
}

void TalkNoticeCell::onShow(RefObject* speaker)
{
    // A bubble that is already up ignores further notices, so it stays with its speaker.
    if (isVisible() || (m_kind == crossServerWar && !ServerWar::isDue()))
        return;
    if (m_kind != citizen && m_next >= m_lines.size())
        m_next = 0;
    // Only citizens get here: after their fifth line m_next is 5, and the next notice stops the
    // talking.
    if (m_next >= m_lines.size())
    {
        post(Person::stopTalk);
        return;
    }
    m_target = dynamic_cast<Node*>(speaker);
    if (!m_target)
        return;
    setPosition(m_target->getPosition() + Point(0, 90));
    setVisible(true);
    // A timer from an earlier show would cut this one short. The war's timer repeats, because each
    // call of onHide is one step of its blinking.
    unschedule(&TalkNoticeCell::onHide);
    if (m_kind == crossServerWar)
        schedule(&TalkNoticeCell::onHide, shownFor);
    else
        scheduleOnce(&TalkNoticeCell::onHide, shownFor);
    say(nextLine());
    ++m_next;
}

/** The war's bubble blinks, with the time that is left. */
void TalkNoticeCell::onHide(float /*unused*/)
{
    ++m_blinks;
    if (m_kind != crossServerWar)
    {
        setVisible(false);
        m_target = nullptr;
        return;
    }
    // Odd counts hide and even counts show, so the first step after creation hides the bubble.
    setVisible(m_blinks % 2 == 0 && ServerWar::isDue());
    if (!isVisible())
        return;
    // nextLine needs a valid index in case no time is left. Afterwards the cursor goes to the end,
    // from where onShow starts over.
    m_next = 0;
    say(nextLine());
    m_next = m_lines.size();
}

void TalkNoticeCell::onRemove(RefObject* speaker)
{
    // Notices about anyone but the current speaker are ignored.
    if (m_target && speaker == static_cast<RefObject*>(m_target))
        onHide(0);
}

void TalkNoticeCell::onEnterFrame(float /*unused*/)
{
    if (isVisible() && m_target)
        setPosition(m_target->getPosition() + talks[m_kind].offset);
}

bool TalkNoticeCell::ccTouchBegan(Touch* touch)
{
    const Node* holder = m_touchNode->getParent();
    return holder && m_touchNode->boundingBox().containsPoint(holder->convertTouchToNodeSpace(touch));
}
