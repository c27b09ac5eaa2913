/*
 * Lets the player type a code, sends it to the server and shows the answer as a hint. The view
 * handles touches itself: one that ends outside the background closes the popup, and one on the
 * enabled button sends the code. The reply comes back to getRewardCallBack, which closes the popup
 * whatever the result was.
 */
#include "view/popup/settings/CDkeyPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/SettingsCommands.h"
#include "controller/LocalController.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

CDkeyPopUpView* CDkeyPopUpView::create()
{
    return createWith<CDkeyPopUpView>(&CDkeyPopUpView::init);
}

bool CDkeyPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "CDkey", Director::shared()->getWinSize());
    m_codeBox = EditBox::create({510, 48}, CCLoadSprite::createScale9Sprite("UI_chat_text.png"));
    m_codeBox->setMaxLength(30);
    m_codeBox->setFontSize(22);
    m_codeBox->setFontColor({0, 0, 0});
    m_codeBox->setReturnType(EditBox::returnDone);
    m_codeBox->setInputFlag(EditBox::flagSentenceCapitals);
    m_codeBox->setPlaceHolder(localText("101273"));
    m_editNode->addChild(m_codeBox);
    CCCommonUtils::setButtonTitle(m_btnOk, localText("101274"));
    m_titleTxt->setString(localText("101272"));
    m_descTxt->setString(localText("101280"));
    // The box is polled, so the button follows the text without a notice from the box.
    schedule(&CDkeyPopUpView::checkCanUse);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool CDkeyPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_background, m_titleTxt, m_descTxt, m_btnOk, m_editNode);
}

void CDkeyPopUpView::checkCanUse(float /*seconds*/)
{
    m_btnOk->setEnabled(!m_codeBox->getText().empty());
}

bool CDkeyPopUpView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Each touch is accepted, since where it ends decides between closing and sending.
    return true;
}

void CDkeyPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_background, touch))
        closeSelf();
    else if (isTouchInside(m_btnOk, touch) && m_btnOk->isEnabled())
        onBtnOkClick();
}

void CDkeyPopUpView::onBtnOkClick()
{
    // The text is checked again because the button's state is only as fresh as the last run of
    // checkCanUse.
    if (const std::string code = m_codeBox->getText(); !code.empty())
        request(this, new CDkeyRewardCommand(code)).then(&CDkeyPopUpView::getRewardCallBack);
}

void CDkeyPopUpView::getRewardCallBack(ValueDict* params)
{
    constexpr const char* answers[] = {"101279", "101276", "101278", "101277", "101299", "113013"};
    // The result is an index into answers: 2 shows "101278". A missing or unknown result gives no
    // hint.
    const int result = params->getInt("result", -1);
    if (result >= 0 && result < static_cast<int>(std::size(answers)))
        hint(answers[result]);
    closeSelf();
}
