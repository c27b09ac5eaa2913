#include "view/popup/settings/EvaluationView.h"

#include "Ext/CCDevice.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/EvaluationCmd.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"

EvaluationView* EvaluationView::create()
{
    return createWith<EvaluationView>(&EvaluationView::init);
}

bool EvaluationView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    const Size window = Director::shared()->getWinSize();
    if (const Node* root = CCBLoadFile("EvaluationView.ccbi", this, this))
    {
        const Size size = root->getContentSize();
        m_infoNode->setPositionY((window.height - size.height) / 2);
        if (isHD())
            m_infoNode->setPositionX((window.width - size.width) / 2);
    }
    setContentSize(window);
    m_titileTTF->setString(localText("113989"));
    m_infoTTF->setString(localText("113990"));
    m_btnTTF[never]->setString(localText("113992"));
    m_btnTTF[close]->setString(localText("113993"));
    m_btnTTF[rate]->setString(localText("113994"));
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool EvaluationView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titileTTF, m_infoTTF)
        .asFamily("m_btnTTF0", m_btnTTF)
        .MEMBERS(m_touchNode)
        .asFamily("m_touchNode0", m_choiceNodes)
        .MEMBERS(m_infoNode);
}

bool EvaluationView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void EvaluationView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedDistance(touch) > byScreen(10, 20))
        return;
    if (!isTouchInside(m_touchNode, touch))
        return closeSelf();
    for (const int choice : {never, close, rate})
        if (isTouchInside(m_choiceNodes[choice], touch))
            return onBtnClick(choice);
}

void EvaluationView::onBtnClick(int choice)
{
    if (choice == never)
    {
        sendCmd();
    }
    else if (choice == rate)
    {
        CCDevice::updateVersion(GlobalData::shared()->updateUrl);
        GlobalData::shared()->ratePromptOn = false;
    }
    closeSelf();
}

void EvaluationView::sendCmd()
{
    (new EvaluationCmd)->sendAndRelease();
    GlobalData::shared()->ratePromptOn = false;
}
