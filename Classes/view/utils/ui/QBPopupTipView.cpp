/*
 * Shows a message with a picture and two buttons, and takes the touches for the whole view itself.
 * `init` loads the layout first and then fills the members bound by it. The start of a touch is
 * only passed on to the button under it; the end of a touch also calls that button's click method.
 * Both click methods run their callback, if there is one, and then take the view off its parent.
 */
#include "view/utils/ui/QBPopupTipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"

QBPopupTipView* QBPopupTipView::create(VoidCallback* closeCallback, const std::string& okTitle,
                                       VoidCallback* okCallback, const std::string& name,
                                       const std::string& content, int picVer, const std::string& uid)
{
    return createWith<QBPopupTipView>(&QBPopupTipView::init, closeCallback, okTitle, okCallback, name,
                                      content, picVer, uid);
}

bool QBPopupTipView::init(VoidCallback* closeCallback, const std::string& okTitle, VoidCallback* okCallback,
                          const std::string& name, const std::string& content, int picVer,
                          const std::string& uid)
{
    m_closeCallback = closeCallback;
    m_okCallback = okCallback;
    m_name = name;
    m_content = content;
    // Loading binds the members through `onAssignCCBMemberVariable`, so whatever uses a label,
    // button or node has to come after it.
    CCBLoadFile("PopupTipView", this, this);
    LOG_INFO("content:%s", content.c_str());
    refreshView();
    CCCommonUtils::setButtonTitle(m_pOkBtn, okTitle);
    // The player's own picture is fetched by player and version; otherwise a fixed sprite takes
    // its place.
    if (CCCommonUtils::isUseCustomPic(picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(m_pNodeIcon, CCCommonUtils::getCustomPicUrl(uid, picVer), 1,
                                                 80, true, {1, -1});
    else
        m_pNodeIcon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("g044.png"), 95));
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

bool QBPopupTipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_pNodeIcon, m_pOkBtn, m_pCloseBtn, m_pLabelName, m_pLabelInfo);
}

void QBPopupTipView::onEnter()
{
    CCAniNode::onEnter();
    // Sets the text again whenever the view enters, after `init` has set it once.
    refreshView();
}

void QBPopupTipView::refreshView()
{
    m_pLabelInfo->setString(m_content);
}

// It takes all touches, and hands its buttons theirs.

bool QBPopupTipView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    for (Button* button : {m_pOkBtn.getObject(), m_pCloseBtn.getObject()})
        if (isTouchInside(button, touch))
            button->ccTouchBegan(touch, event);
    // Claims the touch outside the buttons as well; with `Swallow::yes` it goes no further to what
    // lies beneath.
    return true;
}

void QBPopupTipView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // A click method removes the view from its parent, which can drop the last reference while the
    // second button is still to be tested.
    const KeepAlive keepAlive(this);
    SoundController::sharedSound()->playEffects("city_building");
    // The place where the finger lifts decides; where the touch began is not asked.
    if (isTouchInside(m_pOkBtn, touch))
    {
        m_pOkBtn->ccTouchEnded(touch, event);
        onOkBtnClick();
    }
    if (isTouchInside(m_pCloseBtn, touch))
    {
        m_pCloseBtn->ccTouchEnded(touch, event);
        onCloseBtnClick();
    }
}

void QBPopupTipView::onOkBtnClick()
{
    // The callback runs before the view removes itself; without one the button just closes.
    if (m_okCallback)
        m_okCallback->execute();
    removeSelf(0);
}

void QBPopupTipView::onCloseBtnClick()
{
    if (m_closeCallback)
        m_closeCallback->execute();
    removeSelf(0);
}

// Removes at once, whatever time is passed.
void QBPopupTipView::removeSelf(float /*seconds*/)
{
    removeFromParent();
}
