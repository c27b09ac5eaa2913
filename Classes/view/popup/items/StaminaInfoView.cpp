/*
 * Offers two ways to more stamina: buying it for gold or asking the alliance for help. The texts
 * and buttons are filled from GlobalData's staminaHelp when the dialog is made, and again when
 * updateStaminaInfo is announced. Either button sends its command or opens another view instead,
 * and closes the dialog.
 */
#include "view/popup/items/StaminaInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/StaminaCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

StaminaInfoView* StaminaInfoView::create()
{
    return createWith<StaminaInfoView>(&StaminaInfoView::init);
}

bool StaminaInfoView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(220);
    useSheets(this, {11, 507});
    loadLayout(this, "StaminaConfirmDialog");
    m_TitleTips->setString(localText("7100193"));
    m_tips1->setString(localText("7100198"));
    m_tips2->setString(localText("7100199"));
    // Has to follow loadLayout, since it writes to the bound labels. The argument isn't used.
    updateInfo(nullptr);
    closeBeside(this, m_touchNode);
    observeOnStage(this, StaminaInfoCommand::updateStaminaInfo, &StaminaInfoView::updateInfo);
    return true;
}

bool StaminaInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_btnBuy, m_btnHelp, m_TitleTips, m_tips1, m_tips2, m_costNum, m_buyRestNums,
                 m_helpRestNums, m_buyTips, m_helpTips);
    return true;
}

ControlHandler StaminaInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are the names used by the layout, so the spelling with a small k has to stay
    // even though the method begins with a capital.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnBuy", &StaminaInfoView::keyPressedBtnBuy)
        .does("keyPressedBtnHelp", &StaminaInfoView::KeyPressedBtnHelp);
}

void StaminaInfoView::updateInfo(RefObject* /*object*/)
{
    const StaminaHelp& offers = GlobalData::shared()->staminaHelp;
    // With a maximum of 5 and 2 already bought, 3 are left; at 0 the button is disabled.
    const int purchasesLeft = offers.buy_stamina_max_cnt - offers.cur_stamina_cnt;
    m_buyTips->setString(localText("7100194", {CC_ITOA(offers.stamina)}));
    m_buyRestNums->setString(localText("7100196", {CC_ITOA(purchasesLeft)}));
    m_costNum->setString(CC_ITOA(offers.cost));
    m_btnBuy->setEnabled(purchasesLeft > 0);

    const int requestsLeft = offers.max_help_cnt - offers.cur_help_cnt;
    m_helpTips->setString(localText("7100195"));
    // A request that is still waiting blocks another one, even if some are left. The label then
    // shows its progress, such as 3/10, in place of the remaining number.
    m_btnHelp->setEnabled(!offers.iswaithelp && requestsLeft > 0);
    if (offers.iswaithelp)
        m_helpRestNums->setString(localText("7100204") +
                                  CCCommonUtils::format("  %d/%d", offers.nowcount, offers.maxcount));
    else
        m_helpRestNums->setString(localText("7100197", {CC_ITOA(requestsLeft)}));
}

void StaminaInfoView::keyPressedBtnBuy(RefObject* /*sender*/, unsigned /*event*/)
{
    // Gold equal to the cost is enough. With less, no command is sent and ConfirmCoinView takes
    // this dialog's place.
    if (player().gold < GlobalData::shared()->staminaHelp.cost)
    {
        closeSelf();
        openPopup(ConfirmCoinView::create());
        return;
    }
    (new StaminaBuyCommand)->sendAndRelease();
    closeSelf();
}

void StaminaInfoView::KeyPressedBtnHelp(RefObject* /*sender*/, unsigned /*event*/)
{
    // The reference keeps the object alive up to closeSelf at the end, even if it has been taken
    // off the stage by then.
    const CCSafeObject<StaminaInfoView> alive = this; // a panel that opens closes dialogs
    if (player().isInAlliance())
        (new StaminaAllianceHelpCommand)->sendAndRelease();
    else
    {
        openPanel(JoinAllianceView::create(11));
        hint("7100205");
    }
    closeSelf();
}
