/*
 * Lets the king type a new kingdom name, has the server check it while he types, and sends it
 * after two confirmations. checkName runs on a schedule and compares the field with the last name
 * it asked about, so a request goes out only when the text has changed and its length fits. The
 * answer is kept beside that name. When the change succeeds, the king's office learns the name
 * before the event tells other views.
 */
#include "view/popup/kingdom/KingdomNameChangeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/Utf8Utils.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/OfficeInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

static constexpr int longestName = 10; // in characters

KingdomNameChangeView* KingdomNameChangeView::create(OfficeInfo* king)
{
    return createWith<KingdomNameChangeView>(&KingdomNameChangeView::init, king);
}

// m_king is set first because addNameBox reads the present kingdom name from it as the
// placeholder.
bool KingdomNameChangeView::init(OfficeInfo* king)
{
    m_king = king;
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "KingdomNameChangeView", Director::shared()->getWinSize());
    m_kingTxt->setString(localText("110002"));
    m_tip1->setString(localText("110029"));
    m_tip2->setString(localText("110030") + " " + localText("110169"));
    addNameBox();
    CCCommonUtils::setButtonTitle(m_nameBtn, localText("110031"));
    schedule(&KingdomNameChangeView::checkName);
    checkName(0);
    // Comes after the first check, so the panel opens with the button disabled whatever that check
    // showed.
    m_nameBtn->setEnabled(false);
    closeBeside(this, m_clickArea);
    return true;
}

void KingdomNameChangeView::addNameBox()
{
    m_nameBox = EditBox::create({440, 44}, CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png"));
    m_nameBox->setMaxLength(longestName);
    m_nameBox->setFontSize(24);
    m_nameBox->setFontColor({0, 0, 0});
    m_nameBox->setReturnType(EditBox::returnDone);
    m_nameBox->setInputFlag(EditBox::flagSentenceCapitals);
    m_nameBox->setPlaceHolder(m_king->kingdomName);
    m_inputNode->addChild(m_nameBox);
}

bool KingdomNameChangeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickArea, m_inputNode, m_nameOkNode, m_nameBtn, m_kingTxt, m_tip1, m_tip2);
}

ControlHandler KingdomNameChangeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeNameClick", &KingdomNameChangeView::onChangeNameClick);
}

// Whether the name will do

void KingdomNameChangeView::checkName(float /*seconds*/)
{
    const std::string name = m_nameBox->getText();
    const int length = Utf8Utils::strlen(name.c_str());
    const bool isAcceptable = length >= 1 && length <= longestName;
    // Until the server answers, a name of fitting length counts as usable. For the name asked
    // about last, the stored answer takes over, so clearing the field and typing the same name
    // again needs no new request.
    showVerdict(name == m_checkedName ? m_verdict.value_or(isAcceptable) : isAcceptable);
    if (!isAcceptable || name == m_checkedName)
        return;
    m_checkedName = name;
    // The old answer belongs to the previous name and must not be shown for this one.
    m_verdict.reset();
    request(this, new KingdomCheckNameCommand(name)).then(&KingdomNameChangeView::checkNameCallBack);
}

void KingdomNameChangeView::checkNameCallBack(ValueDict* reply)
{
    // Drops late answers: if the field went from Ava to Aval, the reply for Ava no longer matches
    // m_checkedName and must not judge Aval.
    if (reply->getText("name") != m_checkedName)
        return;
    m_verdict = reply->getBool("success");
    showVerdict(*m_verdict);
}

void KingdomNameChangeView::showVerdict(bool isUsable)
{
    m_nameOkNode->setVisible(true);
    // The picture tagged 1 shows for a usable name, the one tagged 0 for an unusable one; a
    // missing picture is passed over.
    for (const int mark : {0, 1})
        if (Node* picture = m_nameOkNode->getChildByTag(mark))
            picture->setVisible(isUsable == (mark == 1));
    m_nameBtn->setEnabled(isUsable);
}

// The change

void KingdomNameChangeView::onChangeNameClick(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::show(textWithNames("110032", {m_checkedName}),
                      VoidCallback::create(this, &KingdomNameChangeView::confirmFun1));
}

// The first yes only opens the second question; the request is sent from confirmFun2.
void KingdomNameChangeView::confirmFun1()
{
    YesNoDialog::show(localText("110033"), VoidCallback::create(this, &KingdomNameChangeView::confirmFun2));
}

void KingdomNameChangeView::confirmFun2()
{
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::rename);
    command->putParam("name", m_checkedName);
    request(this, command).waitOnScreen().then(&KingdomNameChangeView::modifyNameSuccess);
}

void KingdomNameChangeView::modifyNameSuccess(RefObject* /*result*/)
{
    std::string name = m_checkedName;
    // On the player's own server the server's id is added: Avalon with id 7 becomes Avalon#7.
    if (player().isInSelfServer())
        name += "#" + std::to_string(player().serverId);
    m_kingTxt->setString(localText("110023", {name}));
    // Set before the event, so that whoever hears it can read the new name from the office.
    // Closing comes last.
    m_king->kingdomName = name;
    post(ManagerKingdomView::nameChanged);
    closeSelf();
}
