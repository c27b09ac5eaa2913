/*
 * Shows the entrance to the trial and decides from the cached trial state what its button does.
 * With no trial going on, the button opens a confirmation; the controller's start notice then runs
 * a countdown from 3 to 1, after which the board opens. With a trial under way, the button opens
 * the board at once. The cached state is renewed on entering and on the finish and login notices,
 * but not on the start notice.
 */
#include "view/popup/DailyActive/Training1View.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/DailyActive/Training2View.h"
#include "view/popup/DailyActive/TrainingConfirmView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

Training1View* Training1View::create()
{
    return createWith<Training1View>(&Training1View::init);
}

bool Training1View::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {6, 305, 509, 207});
    setContentSize(byScreen(Size(640, 852), Size(1536, 2048)));
    CCBLoadFile("Training1View", this, this);
    setTitleName(localText("137525"));
    // Needs the loaded layout, as it moves and stretches bound parts.
    placeParts();
    m_infoLabel->setString(localText("137526"));
    m_woman->setVisible(true);
    refreshInterface();
    observeOnStage(this, ActivityController::trialStarted, &Training1View::onGetMsgTrialStartSuc);
    observeOnStage(this, ActivityController::trialFinished, &Training1View::onGetMsgTrialFininshSuc);
    // Renewed login data can change the trial state too, so it is handled like a finished trial.
    observeOnStage(this, LogInData::renewed, &Training1View::onGetMsgTrialFininshSuc);
    return true;
}

/** The picture fills what a higher window adds. */
void Training1View::placeParts()
{
    constexpr float titleBar = 75;
    const Size window = Director::shared()->getWinSize();
    // Height beyond the layout's own, in layout units: a window of 960 gives 108, and on the large
    // screen 2732 gives 684 / 2.4 = 285.
    const float extra = byScreen(window.height - 852, (window.height - 2048) / 2.4f);
    m_bg->setPreferredSize(window);
    // The picture goes down by 75 at most, the other parts by the full extra: 75 and 108 for a
    // window of 960.
    m_buildBg->moveBy(0, -std::min(extra, titleBar));
    for (Node* part : partsOf(m_middleNode, m_bottomNode))
        part->moveBy(0, -extra);
    const float height = m_buildBg->getContentSize().height;
    const float room = window.height - titleBar;
    // The picture is only ever stretched, not shrunk. With 960 the room is 885, so a picture 800
    // high at scale 1 gets a scale of about 1.11. The test of the height also keeps the division
    // from zero.
    if (extra > titleBar && height > 0 && height * m_buildBg->getScaleY() < room)
        m_buildBg->setScaleY(room / height);
}

bool Training1View::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_buildBg, m_middleNode, m_infoLabel, m_bottomNode, m_OKBtn, m_countNode, m_woman);
}

ControlHandler Training1View::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOKClick", &Training1View::onOKClick);
}

void Training1View::onEnter()
{
    PopupBaseView::onEnter();
    // The trial may have moved on while another view was in front, so the state is read anew on
    // each entry.
    refreshInterface();
}

void Training1View::refreshInterface()
{
    setMyType();
    setButtonTitle();
}

void Training1View::setMyType()
{
    m_state = ActivityController::getInstance()->getMyTrialState();
}

bool Training1View::canStart() const
{
    return m_state == ActivityController::trialNone || m_state == ActivityController::trialOver ||
           m_state == ActivityController::trialGivenUp;
}

void Training1View::setButtonTitle()
{
    CCCommonUtils::setButtonTitle(m_OKBtn, localText(canStart() ? "137527" : "137528"));
}

void Training1View::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (canStart())
        openPopup(TrainingConfirmView::create(TrainingConfirmView::newTrial));
    else
        openTraining2View();
}

/** What was there before the start decides: the trial itself goes on by now. */
void Training1View::onGetMsgTrialStartSuc(RefObject* /*object*/)
{
    if (!canStart())
        return;
    // Blocks a second click during the countdown; openTraining2View() switches the button on
    // again.
    m_OKBtn->setEnabled(false);
    showCountDown();
}

void Training1View::onGetMsgTrialFininshSuc(RefObject* /*object*/)
{
    refreshInterface();
}

void Training1View::showCountDown()
{
    m_countNode->removeAllChildren();
    std::vector<FiniteTimeAction*> steps;
    for (const char* digit : {"3", "2", "1"})
    {
        steps.push_back(
            ObjectCallback::create(this, &Training1View::setCountLabel, BoxedText::create(digit)));
        // The digit shrinks from 3 to 1 in the first tenth of a second, while the delay holds it
        // for a full second. The board therefore opens about 3 seconds after the start.
        steps.push_back(Spawn::create(ScaleTo::create(0.1f, 1), DelayTime::create(1)));
    }
    steps.push_back(VoidCallback::create(this, &Training1View::openTraining2View));
    steps.push_back(FadeOut::create(0.1f));
    m_countNode->runAction(Sequence::create(steps));
}

void Training1View::setCountLabel(RefObject* digit)
{
    m_countNode->removeAllChildren();
    Sprite* picture = CCLoadSprite::createSprite(CCCommonUtils::format("training_%d.png", numberIn(digit)));
    picture->setAnchorPoint({0.5f, 0.5f});
    // Start size for the ScaleTo that follows in the sequence; the digit "3" shows training_3.png.
    m_countNode->setScale(3);
    m_countNode->addChild(picture);
}

void Training1View::openTraining2View()
{
    // Reached from the countdown and straight from the button, so it clears the last digit and
    // frees the button in either case.
    m_countNode->removeAllChildren();
    m_OKBtn->setEnabled(true);
    openPanel(Training2View::create());
}
