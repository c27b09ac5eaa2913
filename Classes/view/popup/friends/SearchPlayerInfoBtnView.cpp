/*
 * Shows a small popup with two actions for a found player, viewing his details or writing him a
 * mail. Each action closes the popup first and then opens the next view, while a touch that begins
 * and ends outside the background just closes it. The player is held by reference count from
 * init() on, so he does not depend on the search results staying in memory.
 */
#include "view/popup/friends/SearchPlayerInfoBtnView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/PlayerSearchInfo.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/OnStage.h"

SearchPlayerInfoBtnView* SearchPlayerInfoBtnView::create(PlayerSearchInfo* player)
{
    return createWith<SearchPlayerInfoBtnView>(&SearchPlayerInfoBtnView::init, player);
}

bool SearchPlayerInfoBtnView::init(PlayerSearchInfo* player)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "SearchPlayerInfoBtnView", Director::shared()->getWinSize());
    m_player = player;
    CCCommonUtils::setButtonTitle(m_viewBtn, localText("105309"));
    CCCommonUtils::setButtonTitle(m_mailBtn, localText("105308"));
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool SearchPlayerInfoBtnView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_bg, m_viewBtn, m_mailBtn);
}

ControlHandler SearchPlayerInfoBtnView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickViewBtn", &SearchPlayerInfoBtnView::onClickViewBtn)
        .does("onClickMailBtn", &SearchPlayerInfoBtnView::onClickMailBtn);
}

bool SearchPlayerInfoBtnView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Touches on the background are not claimed here and remain a matter for the buttons.
    return !isTouchInside(m_bg, touch);
}

void SearchPlayerInfoBtnView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Checked again at the end, so a finger that goes down outside and slides onto the background
    // leaves the popup open.
    if (!isTouchInside(m_bg, touch))
        close();
}

void SearchPlayerInfoBtnView::close()
{
    closeSelf();
}

void SearchPlayerInfoBtnView::onClickViewBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // close() may destroy this view and m_player with it, so a local reference keeps the player
    // alive for the next call. No member may be used after close().
    const CCSafeObject<PlayerSearchInfo> player = m_player;
    close();
    RoleInfoView::createInfoByUid(player->uid);
}

void SearchPlayerInfoBtnView::onClickMailBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Needed for the same reason as in onClickViewBtn(): both the name and the uid are read after
    // closing.
    const CCSafeObject<PlayerSearchInfo> player = m_player;
    close();
    MailController::getInstance()->openMailDialogViewFirst(player->name, player->uid, "", 0);
}
