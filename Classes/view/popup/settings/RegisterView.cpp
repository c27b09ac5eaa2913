#include "view/popup/settings/RegisterView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"

RegisterView* RegisterView::create()
{
    return createWith<RegisterView>(&RegisterView::init);
}

bool RegisterView::init()
{
    PopupBaseView::init();
    loadLayout(this, "RegisterDialog");
    CCCommonUtils::setButtonTitle(m_btnOk, localText("confirm"));
    m_account = addBox(300);
    m_account->setInputMode(EditBox::modeEmail);
    m_password = addBox(200);
    m_password->setInputFlag(EditBox::flagPassword);
    m_confirmation = addBox(100);
    m_confirmation->setInputFlag(EditBox::flagPassword);
    return true;
}

EditBox* RegisterView::addBox(float y)
{
    EditBox* box = EditBox::create({320, 60}, CCLoadSprite::createScale9Sprite("num_text_bg.png"));
    box->setAnchorPoint({0, 0.5f});
    box->setPosition(70, y);
    box->setFontSize(20);
    box->setFontColor({255, 255, 255});
    box->setMaxLength(512);
    box->setReturnType(EditBox::returnDone);
    m_subNode->addChild(box);
    return box;
}

bool RegisterView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_btnOk, m_subNode);
}

ControlHandler RegisterView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &RegisterView::onOk)
        .does("keyPressedBtnCancel", &RegisterView::onCloseView);
}

void RegisterView::onOk(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_password->getText() != m_confirmation->getText())
    {
        CCCommonUtils::flyText("password error!");
        return;
    }
    UserDefaults::shared()->setText("custom_uid", m_account->getText());
    UserDefaults::shared()->flush();
    closeSelf();
}

void RegisterView::onCloseView(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
