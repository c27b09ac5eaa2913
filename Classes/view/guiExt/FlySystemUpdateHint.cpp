/*
 * Shows server announcements as a banner that unfolds, lets its line roll by once and folds up
 * again. A tick counts the seconds down to the end time, decides when the banner shows and removes
 * it when the time is up. Showing is a sequence of actions that can be started anew at each
 * reminder, and the rolling line is built afresh every time. A message between banners makes an
 * older one leave when a new one is created.
 */
#include "view/guiExt/FlySystemUpdateHint.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "model/ServerTime.h"
#include "view/guiExt/FlyRollingText.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
/** Seconds before the server's stop at which players are reminded. */
constexpr int reminders[] = {900, 600, 300, 60};

// Four swings of 60 degrees there and back take 0.8 seconds, then comes a second of rest.
Action* createShaking()
{
    auto* swing = RotateBy::create(0.1f, 60);
    return RepeatForever::create(
        Sequence::create(Repeat::create(Sequence::create(swing, swing->reverse()), 4), DelayTime::create(1)));
}
} // namespace

FlySystemUpdateHint* FlySystemUpdateHint::create(double endTime, bool showAtOnce, const std::string& text,
                                                 FlyHintType type, const std::string& iconName)
{
    if (type == FlyHintType::shaking)
        LOG_HERE("shakealliance!");
    else if (ChatServiceGlintbox::isChatShowing)
    {
        ChatServiceGlintbox::flySystemUpdateHint(
            secondsUntil(endTime / 1000), type == FlyHintType::maintenance, showAtOnce, text, iconName);
        return nullptr;
    }
    return createWith<FlySystemUpdateHint>(&FlySystemUpdateHint::init, endTime, showAtOnce, text, type,
                                           iconName);
}

bool FlySystemUpdateHint::init(double endTime, bool showAtOnce, const std::string& text, FlyHintType type,
                               const std::string& iconName)
{
    // Only another countdown to the stop takes the place of one.
    post(removeHint, type == FlyHintType::maintenance ? this : nullptr);
    m_endTime = endTime;
    m_remaining = secondsUntil(endTime / 1000);
    m_showAtOnce = showAtOnce;
    m_type = type;
    m_iconName = iconName;
    // A kingdom announcement without an icon stands twice in the line, so one roll lets it be read
    // twice.
    m_text = type == FlyHintType::kingdom && iconName.empty() ? text + std::string(10, ' ') + text : text;

    CCBLoadFile("FlySystemUpdateHint", this, this);
    m_shakeSp->setVisible(type == FlyHintType::shaking);
    if (type == FlyHintType::shaking)
        m_shakeSp->runAction(createShaking());
    // This line is made only to be measured and is never added to a node. showOnce needs the time
    // before the real line exists.
    m_rollTime = createLine(m_text, m_iconName)->getRollingTime();
    // Folded flat and thus unseen until showOnce unfolds it.
    setScaleY(0);
    // Comes after the post at the top of init, so the banner does not hear its own message and
    // leave at once.
    observeOnStage(this, removeHint, &FlySystemUpdateHint::onRemoveHint, Missed::forget);
    tickOnStage(this, &FlySystemUpdateHint::loop);
    return true;
}

bool FlySystemUpdateHint::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_container, m_shakeSp);
}

FlyRollingText* FlySystemUpdateHint::createLine(const std::string& text, const std::string& iconName) const
{
    return FlyRollingText::create(text, 320, 24, {245, 233, 215}, 60, 1, iconName);
}

void FlySystemUpdateHint::loop(float /*seconds*/)
{
    // While a store covers the game no second is counted.
    const int before = m_remaining;
    // The clock can lower the count but never raise it. After a pause it may drop from 700 to 500
    // in one tick; the test below looks for a mark anywhere between the two values, so the
    // reminder at 600 still comes.
    m_remaining = std::min(before, secondsUntil(m_endTime / 1000) + 1);
    if (m_remaining <= 0)
        return removeFromParent();
    const bool isMaintenance = m_type == FlyHintType::maintenance;
    if (isMaintenance &&
        std::ranges::any_of(reminders, [&](int mark) { return m_remaining <= mark && mark <= before; }))
        showOnce();
    else if (m_showAtOnce)
    {
        m_showAtOnce = false;
        showOnce();
        if (isMaintenance)
            playTimeline("flash");
    }
    // Puts the count below a mark that was just met, so the next tick does not find the same mark
    // again.
    --m_remaining;
}

void FlySystemUpdateHint::showOnce()
{
    const float size = isHD() && CCCommonUtils::getIsHDViewPort() ? 2 : 1;
    // A show that is still under way is dropped, or two sequences would scale the banner at once.
    stopAllActions();
    // Unfolding and folding take 0.2 and 0.4 seconds, the 0.6 that getRollTime adds to the roll.
    // The banner ends flat but stays on the stage for the next reminder.
    runAction(Sequence::create(ScaleTo::create(0.2f, size, size),
                               VoidCallback::create(this, &FlySystemUpdateHint::rollText),
                               DelayTime::create(m_rollTime), ScaleTo::create(0.4f, size, 0)));
}

void FlySystemUpdateHint::rollText()
{
    // After a restarted show the former line may still be rolling here.
    m_container->removeAllChildren();
    if (m_type != FlyHintType::maintenance)
    {
        m_container->addChild(createLine(m_text, m_iconName));
        return;
    }
    // Runs 0.2 seconds after showOnce, when loop has already taken one off. At the mark of 900 the
    // count is 899 by now; without the added one the text would say 14 minutes instead of 15.
    const int seconds = m_remaining + 1;
    m_container->addChild(createLine(seconds > 59 ? localText("105324", {std::to_string(seconds / 60)})
                                                  : localText("105325", {std::to_string(seconds)}),
                                     ""));
}

void FlySystemUpdateHint::onRemoveHint(RefObject* countdown)
{
    // Null comes from a banner of another kind: a countdown to the stop ignores it, all others
    // leave.
    if (countdown || m_type != FlyHintType::maintenance)
        removeFromParent();
}
