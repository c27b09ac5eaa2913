/*
 * Plays an attack on the board's monster and then sends it to the server. The click fixes whether
 * this blow ends the trial, which sets the length of the last picture; from that length come the
 * shrinking bar, the falling number and the harm that floats up. These run side by side on their
 * own actions and timer, and share m_ids, m_isUseBuf and the controller's blood value. The last
 * strike sprite carries the request, so m_ids and m_isUseBuf must hold their values until that
 * sprite starts. If the request fails, the board is set free again.
 */
#include "view/popup/DailyActive/Training2View.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/NumberLists.h"
#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/popup/DailyActive/TrainingCell.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

// The strike: from the attack button to the request, which leaves when the picture of the strike has ended.

namespace
{
constexpr float frameTime = 0.07f;
constexpr float finalFrameTime = 0.5f; // of the blow that ends the trial

// A picture series: the name pattern for its frames and how many of them are played.
struct Strike
{
    const char* frames;
    int count;
};

Strike strikeOf(int kind)
{
    switch (kind)
    {
    case TrainingCell::normal:
        return {"ActTrialsAtkNormal_%d.png", 11};
    case TrainingCell::lightning:
        return {"ActTrialsAtkLighting_%d.png", 7};
    case TrainingCell::fire:
        return {"ActTrailsAtkFire_%d.png", 7};
    // Other kinds borrow the normal pictures but play 7 of them instead of 11.
    default:
        return {"ActTrialsAtkNormal_%d.png", 7};
    }
}

ActivityController* trial()
{
    return ActivityController::getInstance();
}
} // namespace

void Training2View::onClickAtkBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isIdsValid() || trial()->getMyTrialState() != ActivityController::trialFighting)
        return;
    m_atkBtn->setEnabled(false);
    m_bufBtn->setEnabled(false);
    // The falling number counts down from the label's own text, so the label has to show the true
    // blood first.
    resetBloodLabel();
    // Ends the trial if one monster is left and the harm is enough for it: 9 of 10 killed, with
    // 320 harm against 300 blood, gives true.
    const bool finalKill = trial()->getKilledMonsterCnt() == trial()->getAllMonsterCnt() - 1 &&
                           getTotalAtkHarm() >= trial()->m_blood;
    // The first id alone decides which strike is shown, whatever the others are.
    showAtkParByType(TrainingCell::kindOf(m_ids.front()), finalKill);
    post(TrainingCell::startAtk, std::to_string(m_ids.size()));
    m_isAtking = true;
    std::vector<FiniteTimeAction*> shakes;
    // Two swellings of the whole board in 0.4 seconds; the last scale must be 1, or the board
    // would stay enlarged.
    for (const float scale : {1.2f, 1.f, 1.2f, 1.f})
        shakes.push_back(EaseSineIn::create(ScaleTo::create(0.1f, scale)));
    m_mainNode->runAction(Sequence::create(shakes));
    noteActivity();
}

void Training2View::showAtkParByType(int kind, bool finalKill)
{
    m_atkParNode->removeAllChildren();
    const Strike strike = strikeOf(kind);
    const int strikes = m_isUseBuf ? 3 : 1;
    const float lastFrameTime = finalKill ? finalFrameTime : frameTime;
    for (int i = 1; i <= strikes; ++i)
    {
        Sprite* sprite = Sprite::create();
        m_atkParNode->addChild(sprite);
        ValueDict* params = ValueDict::create();
        params->set("spr", sprite);
        params->set("name", strike.frames);
        params->set("picCnt", std::to_string(strike.count));
        params->set("type", kind);
        // Earlier strikes keep the quick pace; only the last one may be slowed for the final blow.
        params->set("dt", BoxedFloat::create(i == strikes ? lastFrameTime : frameTime));
        if (i == strikes)
            params->set("isLastLoop", true);
        // The strikes follow one another: with 11 frames they start at 0, 0.77 and 1.54 seconds.
        sprite->runAction(
            Sequence::create(DelayTime::create(static_cast<float>(strike.count * (i - 1)) * frameTime),
                             ObjectCallback::create(this, &Training2View::makeOnceEffectSpr, params)));
    }
    // Counts the changes between frames, one fewer than the frames. A normal strike gives 10
    // steps: 0.7 seconds alone, 1.4 + 0.7 = 2.1 with three strikes, and 1.4 + 5 = 6.4 if the third
    // is the final blow.
    const double steps = strike.count - 1;
    showReduceBloodProcess(
        static_cast<float>(0.07 * steps * (strikes - 1) + steps * (finalKill ? 0.5 : 0.07)));
}

void Training2View::makeOnceEffectSpr(RefObject* object)
{
    const ValueDict* params = CCCommonUtils::castDict(object);
    auto* sprite = dynamic_cast<Sprite*>(params->get("spr"));
    if (!sprite)
        return;
    const int count = params->getInt("picCnt");
    const auto frameDelay = static_cast<float>(params->getDouble("dt"));
    CCCommonUtils::makeOnceEffectSpr(sprite, params->getText("name"), count, 0, frameDelay);
    // Source and destination both count in full, so the picture's light is added to what lies
    // behind it.
    if (params->getInt("type") == TrainingCell::normal)
        sprite->setBlendFunc({1, 1});
    sprite->setScale(4);
    sprite->setAnchorPoint({0.5f, 0.5f});

    // Added light doesn't fade with its opacity, so the strike also hides.
    DelayTime* wait = DelayTime::create(static_cast<float>(count) * frameDelay);
    // Strikes before the last land a little off the centre, x from -100 to 99 and y from -50 to
    // 49, and end without a request. The last one stays in the centre and goes on below.
    if (!params->getBool("isLastLoop"))
    {
        srand48(static_cast<long>(Clock::now()));
        const long x = lrand48() % 200 - 100;
        const long y = lrand48() % 100 - 50;
        sprite->setPosition(static_cast<float>(x), static_cast<float>(y));
        sprite->runAction(Sequence::create(wait, FadeOut::create(0.1f), Hide::create()));
        return;
    }
    // Joins the ids as the command gets them: 3, 7 and 12 become "3|7|12". This runs when the last
    // strike starts, not at the click.
    std::string ids;
    for (const int id : m_ids)
        ids += (ids.empty() ? "" : "|") + std::to_string(id);
    ValueDict* attack = ValueDict::create();
    attack->set("ids", ids);
    attack->set("gold", m_isUseBuf);
    // The request leaves once the frames have been shown, before the fade: after 0.77 seconds for
    // a normal last strike, or 5.5 for a final one.
    sprite->runAction(Sequence::create(wait, ObjectCallback::create(this, &Training2View::sendAtkCmd, attack),
                                       FadeOut::create(0.1f), Hide::create()));
}

void Training2View::sendAtkCmd(RefObject* params)
{
    // Set before the request goes out, so the controller already knows of the attack when an
    // answer arrives.
    trial()->m_atkSending = true;
    request(this, new TrialAtkCmd(CCCommonUtils::castDict(params)))
        .orElse(&Training2View::onAtkFailed)
        .send();
}

/**
 * Only an attack that the server has carried out is told, and only on the stage; after any other end the
 * board is free again, and shows no harm that was never done.
 */
void Training2View::onAtkFailed(RefObject* /*result*/)
{
    // No attack is being shown as running any more, so there is nothing to undo.
    if (!m_isAtking)
        return;
    m_isAtking = false;
    onGetMsgTrialBuySuc(nullptr);
}

// The blood runs out while the strike is shown.

void Training2View::showReduceBloodProcess(float duration)
{
    // With no ids the cell count below would be 0, which would divide by zero and wrap the
    // unsigned repeat count.
    if (m_ids.empty())
        return;
    // Whole steps of roughly one frame, stretched to fill the duration exactly: 3 seconds give 42
    // steps of about 0.0714. At least one step keeps the divisions valid.
    const int steps = std::max(static_cast<int>(duration / frameTime), 1);
    const float stepTime = duration / static_cast<float>(steps);
    ValueDict* step = ValueDict::create();
    step->set("dt", BoxedFloat::create(stepTime));
    step->set("dw", BoxedFloat::create(m_harmClip->getContentSize().width / static_cast<float>(steps)));
    step->set("oneharm", getOneAtkHarm());
    m_harmClip->runAction(RepeatForever::create(Sequence::create(
        DelayTime::create(stepTime), ObjectCallback::create(this, &Training2View::reduceBloodByStep, step))));

    // No more can be taken than the monster has: 320 harm against 300 blood counts as 300 and
    // leaves 0. The label drops by one point per tick, so the tick is the duration divided by the
    // harm.
    const int harm = std::min(getTotalAtkHarm(), trial()->m_blood);
    if (harm > 0)
    {
        ValueDict* count = ValueDict::create();
        count->set("totalHarm", std::to_string(harm));
        count->set("leftBlood", std::to_string(trial()->m_blood - harm));
        m_bloodLabel->runAction(RepeatForever::create(
            Sequence::create(DelayTime::create(duration / static_cast<float>(harm)),
                             ObjectCallback::create(this, &Training2View::cutDownBloodLabel, count))));
    }
    const auto cells = static_cast<unsigned>(m_ids.size());
    // The repeat count leaves out the first run, so four cells give four runs; over 2 seconds they
    // come 0.5 apart.
    schedule(&Training2View::showReduceBlood, duration / static_cast<float>(cells), cells - 1, 0);
}

void Training2View::reduceBloodByStep(RefObject* object)
{
    const ValueDict* params = CCCommonUtils::castDict(object);
    // Cells that do no harm leave the bar as it is.
    if (params->has("oneharm") && params->getInt("oneharm") == 0)
        return;
    const auto width = static_cast<float>(params->getDouble("dw"));
    // A width of 300 with steps of 30 shrinks to 30 and stops there, so it cannot reach zero or
    // less.
    if (m_harmClip->getContentSize().width > width)
        m_harmClip->growBy(-width, 0);
    else
        m_harmClip->stopAllActions();
}

void Training2View::cutDownBloodLabel(RefObject* object)
{
    const ValueDict* params = CCCommonUtils::castDict(object);
    // The label's text is itself the counter: "300/500" is read as 300 and becomes 299. A text
    // with fewer than two numbers gives -1 and ends the count.
    const std::vector<int> parts = numbersOf(m_bloodLabel->getString(), "/");
    const int blood = parts.size() < 2 ? -1 : parts[0] - 1;
    // Stops when the next value would fall below what the attack leaves, so with 120 left the
    // label rests at 120.
    if (blood < 0 || blood < params->getInt("leftBlood"))
        m_bloodLabel->stopAllActions();
    else
        setBloodLabel(blood);
}

/** What one cell takes floats over the monster. */
void Training2View::showReduceBlood(float /*seconds*/)
{
    // This runs on a timer, and the ids may have been emptied since it was set.
    if (m_ids.empty())
        return;
    CCLabelQJBMFont* harm =
        CCLabelQJBMFont::create("-" + std::to_string(getOneAtkHarm()), "pve_fnt_boss.fnt");
    if (!harm)
        return;
    harm->setFontSize(25);
    harm->setAnchorPoint({0.5f, 0.5f});
    // The height for the numbers grows with m_extra; at 0 it is 183 - 60 = 123, so y runs from -61
    // to 61. The minimum of 1 keeps the remainder below from dividing by zero.
    const long range = std::max(static_cast<int>(static_cast<float>(m_extra) + 183.5f) - 60, 1);
    const long x = lrand48() % 420 - 210;
    const long y = lrand48() % range - range / 2;
    harm->setPosition(static_cast<float>(x), static_cast<float>(y));
    m_atkParNode->addChild(harm);
    // Stands for half a second and fades in another half. The faded label stays a child until the
    // next strike empties m_atkParNode.
    harm->runAction(Sequence::create(DelayTime::create(0.5f), FadeOut::create(0.5f)));
}
