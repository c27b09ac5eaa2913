/*
 * Lets the king replace his kingdom's banner. The reply to the first request names the banner in
 * use, which canChange compares with the selected one. A change then runs from the question
 * through the command to changeSuccess, which announces the new banner and closes the view.
 */
#include "view/popup/kingdom/CountryChooseFlagView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/shapes/Request.h"

// The base class gets this name in init, and getFlagSuccess posts the banner in use under it.
static constexpr const char* chosen = "select_banner_cell";

CountryChooseFlagView* CountryChooseFlagView::create()
{
    return createWith<CountryChooseFlagView>(&CountryChooseFlagView::init);
}

bool CountryChooseFlagView::init()
{
    if (!FlagChoiceView::init("110091", chosen))
        return false;
    request(this, new KingdomBannerCommand).then(&CountryChooseFlagView::getFlagSuccess);
    return true;
}

void CountryChooseFlagView::getFlagSuccess(ValueDict* reply)
{
    m_inUse = reply->getText("banner");
    if (!m_inUse.empty())
        post(chosen, m_inUse);
}

void CountryChooseFlagView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The flag is copied when the question is asked, so the condition turns false if the selection
    // moves on meanwhile.
    YesNoDialog::show(localText("110092"), VoidCallback::create(this, &CountryChooseFlagView::confirmFun))
        ->about([this, flag = m_selectFlag] { return m_selectFlag == flag && canChange(); });
}

void CountryChooseFlagView::confirmFun()
{
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::changeBanner);
    command->putParam("banner", m_selectFlag);
    request(this, command).waitOnScreen().then(&CountryChooseFlagView::changeSuccess);
}

void CountryChooseFlagView::changeSuccess(RefObject* /*result*/)
{
    post(ManagerKingdomView::bannerChanged, m_selectFlag);
    closeSelf();
}
