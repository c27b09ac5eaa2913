/*
 * Runs the exchange with the server during a titans fight: reports tell the titan's blood and the
 * player's energy, and the replies taken here go into `QBTitansModel` before any notice is posted.
 * Attack and award remember which blows had been told when they were built, because the fight can
 * go on while the server answers. The reply to opening, good or bad, also leads to the tutorial or
 * the tip of the day.
 */
#include "Net/command/TitansCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/FailureNotice.h"
#include "controller/FriendsController.h"
#include "controller/GuideController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Layer.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansPopupView.h"
#include "view/titans/QBTitansTipView.h"

namespace
{
constexpr const char* firstGuideStep = "3080001";
constexpr const char* accountNotBound = "10017004";

QBTitansModel* model()
{
    return QBTitansModel::shared();
}

std::string dayOfMonth(long time)
{
    // Counts on a text laid out like "2024-03-15", where two characters from position 8 give "15".
    return CCCommonUtils::timeStampToDHM(time).substr(8, 2);
}

bool isTipDue()
{
    // Nothing stored means that the tip was never shown, so it is due. Otherwise the days of the
    // month are compared: shown on the 15th, it is due on the 16th.
    const std::string shown = UserDefaults::shared()->getText(QBTitansTipView::shownKey);
    return shown.empty() || dayOfMonth(integerOf(shown)) != dayOfMonth(serverTime());
}

/** Whom the panel meets first: the tutorial, or the tip of the day. */
void welcome()
{
    const Layer* popups = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPanel);
    auto* panel = popups
                      ? dynamic_cast<QBTitansPopupView*>(popups->getChildByTag(QBTitansPopupView::panelTag))
                      : nullptr;
    // The reply may come when the panel is not open, and then there is nobody to welcome.
    if (!panel)
        return;
    const bool isTutorial = model()->getIsFirst() != 0 && model()->getCurrentLv() == 1;
    if (isTutorial)
        GuideController::share()->setGuide(firstGuideStep);
    panel->setInTutorial(isTutorial);
    // The order of the tests matters: the flag is set only once the tip is really due and no
    // tutorial runs, so a tutorial doesn't use it up. A second reply for the same panel finds it
    // set and opens nothing.
    if (!isTutorial && isTipDue() && !std::exchange(panel->m_wasTipShown, true))
        openPopup(QBTitansTipView::create());
}
} // namespace

QBTitansReportCommand::QBTitansReportCommand(const char* key, int blood, int energy)
    : CommandBase(key, hinted)
{
    // A blood of 250 goes out as it is; for 0 the model's hp is sent, and if that is -30, then 0.
    // Numbers below 1 need the model's titan and player to exist already.
    putParam("blood", blood < 1 ? std::max(model()->getMosterVO()->hp, 0) : blood);
    putParam("energy", energy < 1 ? model()->getPlayerVO()->energy : energy);
    // Happens on construction, not on sending, so a report should be built only to be sent.
    model()->noteTold();
}

QBTitansOpenCommand::QBTitansOpenCommand() : CommandBase("killTitan.open", hinted)
{
    // Read while the request is being built, so the config is there before a reply reaches
    // `setup`.
    model()->readConfig();
}

void QBTitansOpenCommand::take(ValueDict* params)
{
    model()->setup(params);
    if (params->has("canInvite"))
        FriendsController::getInstance()->canInvite = params->getInt("canInvite") != 0;
    callSuccess(NetResult::createWithSuccess(params));
    post(TitansNotices::opened);
    // Comes last, because it reads the first-time flag and the level that `setup` has just taken
    // from the reply.
    welcome();
}

void QBTitansOpenCommand::refuse(const std::string& code, ValueDict* params)
{
    CommandBase::refuse(code, params);
    post(TitansNotices::notOpened);
    // A refusal doesn't touch the model, so the choice rests on what it held before.
    welcome();
}

QBTitansAttackCommand::QBTitansAttackCommand(int blood, int energy)
    : QBTitansReportCommand("killTitan.attack", blood, energy), m_told(model()->getTold())
{
}

void QBTitansAttackCommand::take(ValueDict* params)
{
    // Blows may have been struck since the report, so the model gets the reply together with what
    // had been told by then.
    model()->setupSince(m_told, params);
}

void QBTitansStartCommand::take(ValueDict* params)
{
    model()->setup(params);
    model()->setIsSartStatus(true);
    callSuccess(NetResult::createWithSuccess(params));
    post(TitansNotices::started);
}

void QBTitansStartCommand::refuse(const std::string& code, ValueDict* params)
{
    // A missing binding brings its own notice in place of the error hint. The base's `refuse` is
    // not called, so the fail callback has to be called here; `stopped` is posted in both cases.
    const bool isUnbound = code == accountNotBound;
    if (!isUnbound)
        showError(code, textHint);
    callFail(NetResult::createWithFail(params));
    post(QBTitansModel::stopped);
    if (isUnbound)
        post(TitansNotices::needsBinding);
}

void QBTitansStartCommand::handleNoReply()
{
    QBTitansReportCommand::handleNoReply();
    // The panel hears the same notice as after a refusal, since the start was not confirmed either
    // way.
    post(QBTitansModel::stopped);
}

QBTitansLevelUPCommand::QBTitansLevelUPCommand(int blood, int energy)
    : QBTitansReportCommand("killTitan.levelup", blood, energy)
{
    // The level is read before the reply's `setup` can change it, so it is that of the fallen
    // titan.
    putParam("lv", model()->getCurrentLv());
    setFailCallback(postWhenFailed(TitansNotices::noLevelUp));
}

void QBTitansLevelUPCommand::take(ValueDict* params)
{
    model()->setup(params);
    post(TitansNotices::levelUp);
}

// This is no report: it sends neither blood nor energy and leaves the model's record of told blows
// as it was.
QBTitansAwardCommand::QBTitansAwardCommand()
    : CommandBase("killTitan.award", hinted), m_told(model()->getTold())
{
}

void QBTitansAwardCommand::take(ValueDict* params)
{
    model()->setupSince(m_told, params);
    post(TitansNotices::awarded);
}
