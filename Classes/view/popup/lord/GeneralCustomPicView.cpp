/*
 * Offers two sources for a custom picture and passes the chosen one to the upload controller. A
 * tap stores the button's tag, asks for consent if an earlier upload still waits, and then starts
 * the upload. The popup stays open until the notice about the head picture arrives, which closes
 * it.
 */
#include "view/popup/lord/GeneralCustomPicView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/UploadImageController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/ChangePicPopupView.h"
#include "view/shapes/OnStage.h"

#include <cmath>

GeneralCustomPicView* GeneralCustomPicView::create()
{
    return createWith<GeneralCustomPicView>(&GeneralCustomPicView::init);
}

bool GeneralCustomPicView::init()
{
    PopupBaseView::init();
    loadLayout(this, "GeneralCustomPicView", Director::shared()->getWinSize());
    // The panel takes up the extra screen height in whole units and moves down by half of it:
    // 151.6 becomes 151, and the shift is 75.5.
    const float extra = std::trunc(getExtendHeight());
    m_bgColor->growBy(0, extra);
    m_bgColor->moveBy(0, -extra / 2);
    CCCommonUtils::setButtonTitle(m_pictureBtn, localText("4100002"));
    CCCommonUtils::setButtonTitle(m_cemaraBtn, localText("4100001"));

    // The ban that a refused picture brings grows with each.
    constexpr double day = 86400;
    const GlobalData* data = GlobalData::shared();
    // One is added to the count because the text names the ban that would come next. With one ban
    // so far and a value of 50000 seconds, 2 * 50000 / 86400 is about 1.16, which is rounded up to
    // 2 days. A negative result is shown as 0.
    const double days = (data->playerInfo.picBanCount + 1) * data->generalConfig.customPicValue / day;
    m_alertTTF->setString(localText("105779", {std::to_string(integerOf(std::ceil(std::max(days, 0.0))))}));

    closeBeside(this, m_touchNode);
    observeOnStage(this, FBUtilies::headImgUrl, &GeneralCustomPicView::onGetPicBack);
    return true;
}

bool GeneralCustomPicView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_resetNode, m_pictureBtn, m_cemaraBtn, m_alertTTF, m_bgColor);
}

ControlHandler GeneralCustomPicView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetCustomPicClick", &GeneralCustomPicView::onGetCustomPicClick);
}

void GeneralCustomPicView::onGetCustomPicClick(RefObject* sender, unsigned /*event*/)
{
    // Stored before the question, since doGetPicAction() takes no argument and may run much later,
    // when the dialog is answered.
    if (const auto* button = dynamic_cast<Node*>(sender))
        m_source = button->getTag();
    if (ChangePicPopupView::haveUpload())
        YesNoDialog::showYesDialog(localText("105749"), false,
                                   VoidCallback::create(this, &GeneralCustomPicView::doGetPicAction));
    else
        doGetPicAction();
}

void GeneralCustomPicView::doGetPicAction()
{
    UploadImageController::shared()->onUploadImage(m_source);
    // Both sources are shut off once the request is out, so that a second tap cannot start another
    // upload while the popup waits for its notice.
    m_pictureBtn->setEnabled(false);
    m_cemaraBtn->setEnabled(false);
}

void GeneralCustomPicView::onGetPicBack(RefObject* /*unused*/)
{
    closeSelf();
}
