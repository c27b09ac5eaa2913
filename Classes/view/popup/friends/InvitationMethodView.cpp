/*
 * Shows the given text inside a localized message and offers a button that leads to the game's
 * Twitter page. The base class loads the layout and handles touches beside the panel, while this
 * class binds the nodes, fills them and answers the button.
 */
#include "view/popup/friends/InvitationMethodView.h"

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"

InvitationMethodView* InvitationMethodView::create(const std::string& text)
{
    return createWith<InvitationMethodView>(&InvitationMethodView::init, text);
}

bool InvitationMethodView::init(const std::string& text)
{
    // `load` has to come first, since it binds the labels that are filled below.
    if (!load("InvitationMethodView"))
        return false;
    m_infoLabel1->setString(localText("105368", {text}));
    m_infoLabel2->setString(localText("105063"));
    CCCommonUtils::setButtonTitle(m_goTwitterBtn, localText("105061"));
    // Hides the button together with its icon and caption, so that no part of the Twitter offer
    // remains on this platform.
    if (GlobalData::shared()->isChinaPlatForm())
    {
        m_twitterIcon->setVisible(false);
        m_goTwitterBtn->setVisible(false);
        m_infoLabel2->setVisible(false);
    }
    return true;
}

bool InvitationMethodView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoLabel1, m_infoLabel2, m_goTwitterBtn, m_touchNode, m_twitterIcon);
}

ControlHandler InvitationMethodView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoTwitterClick", &InvitationMethodView::onGoTwitterClick);
}

void InvitationMethodView::onGoTwitterClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GameController::getInstance()->goTurntoUrl(BuildSettings::twitterUrl);
    closeSelf();
}
