/*
 * Guards the move to another kingdom with questions before the world map carries it out. A
 * newcomer's click opens the alert, whose OK button posts a notice; the panel listens for it and
 * then runs the click handling that it inherits. The move's data is stored in a member, since a
 * warning about food and wood may come between, and is handed to the map at the end. After that
 * the panel closes.
 */
#include "scene/world/CrossServerMoveCityPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/shapes/OnStage.h"

CrossServerMoveCityPopUpView* CrossServerMoveCityPopUpView::create()
{
    return createWith<CrossServerMoveCityPopUpView>(&CrossServerMoveCityPopUpView::init);
}

CrossServerMoveCityPopUpView::~CrossServerMoveCityPopUpView() = default;

bool CrossServerMoveCityPopUpView::init()
{
    if (!MoveCityPopUpView::init(MoveCityType::city, 0))
        return false;
    // The alert knows nothing of this panel. The notice is their one link, so the inherited click
    // handling starts from here and not from the button.
    observeOnStage(this, CrossServerAlertPopUpView::confirmed, &CrossServerMoveCityPopUpView::doClick,
                   Missed::forget);
    return true;
}

void CrossServerMoveCityPopUpView::onMoveCityClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Anyone but a newcomer gets a hint and the move stops there; no alert opens.
    if (isNewcomer())
        openPopup(CrossServerAlertPopUpView::create());
    else
        hint("108751");
}

void CrossServerMoveCityPopUpView::doWhenUseMoney(ValueDict* /*move*/)
{
    onUseTool();
}

/** Only so much food and wood goes along. */
void CrossServerMoveCityPopUpView::doWhenHasItem(ValueDict* move)
{
    // Stored before the branch, because the last step takes no argument and reads the move from
    // here, with or without a warning in between.
    m_move = move;
    const AccountConfig& config = GlobalData::shared()->accountConfig;
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    const int limit = config.k6;
    // The warning needs k5 to be 1 and one stock above the limit. With a limit of 1000, food of
    // 1001 and no wood warns, while exactly 1000 of both goes straight on.
    if (config.k5 == 1 && (stock.food > limit || stock.wood > limit))
        YesNoDialog::marchAlertShow(localText("104959", {CC_ITOA(limit)}),
                                    VoidCallback::create(this, &CrossServerMoveCityPopUpView::alertShow),
                                    nullptr);
    else
        alertShow();
}

void CrossServerMoveCityPopUpView::alertShow()
{
    // Without a world map nothing is moved, but the panel closes all the same.
    if (WorldMapView* map = WorldMapView::instance())
        map->afterCrossCityMove(m_move);
    closeSelf();
}

// The alert

CrossServerAlertPopUpView* CrossServerAlertPopUpView::create()
{
    return createWith<CrossServerAlertPopUpView>(&CrossServerAlertPopUpView::init);
}

bool CrossServerAlertPopUpView::init()
{
    PopupBaseView::init();
    // Loading the layout fills the bound members, so the texts can be set only after it.
    loadLayout(this, "crossserveralert");
    m_title->setString(localText("105261"));
    m_hintText->setString(localText("108750"));
    CCCommonUtils::setButtonTitle(m_confirmBtn, localText("confirm"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("cancel_btn_label"));
    return true;
}

bool CrossServerAlertPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_title, m_hintText, m_confirmBtn, m_cancelBtn);
}

ControlHandler CrossServerAlertPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are the names by which the layout asks for its handlers. Renaming a method is
    // free, but its string has to match the layout.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickOKBtn", &CrossServerAlertPopUpView::onClickOKBtn)
        .does("onClickCancelBtn", &CrossServerAlertPopUpView::onClickCancelBtn);
}

void CrossServerAlertPopUpView::onClickOKBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    post(confirmed);
    closeSelf();
}

void CrossServerAlertPopUpView::onClickCancelBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
